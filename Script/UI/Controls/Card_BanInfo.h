#pragma once
// The mark of a card that may not play in an event mode.
#include "Script/Game.h"
#include "engine/ui/Control.h"

class Card_BanInfo : public Control {
public:
    Ref<SceneObject> m_normalCover, m_statCover;  // the second leaves the info side readable
    FIELDS_AFTER(Control, m_normalCover, m_statCover)

    bool isActive() const { return Object().ActiveSelf(); }
    void Set(bool banned) { Object().SetActive(banned); }
    void SetCover(bool isStat);
};
