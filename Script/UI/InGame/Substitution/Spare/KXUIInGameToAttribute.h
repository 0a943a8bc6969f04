#pragma once
// A slot for one of a player's attributes. Attributes have no pictures, so it only keeps the id.
#include "Script/Game.h"
#include "engine/ui/Sprite.h"

class KXUIInGameToAttribute : public engine::Control {
public:
    int AttributeID() const { return m_iAttributeID; }
    void SetAbility(int id);
    void SetActive(bool active);  // hiding empties the slot

    Ref<Sprite> m_pIcon, m_pGrade;
    FIELDS_AFTER(engine::Control, m_pIcon, m_pGrade)

private:
    int m_iAttributeID = 0;
};
