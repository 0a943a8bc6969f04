#pragma once
#include "engine/ui/Control.h"

// A check box of a button and of what shows while it is on.
class KXUICheckBoxComponent : public engine::Control {
public:
    Ref<SceneObject> m_goButton, m_goON;
    FIELDS_AFTER(engine::Control, m_goButton, m_goON)
    METHODS(On_Click)

    bool IsActive() const { return m_goButton && m_goButton->ActiveSelf(); }
    bool IsChecked() const { return m_goON && m_goON->ActiveSelf(); }
    void On_Click() { SetCheck(!IsChecked()); }
    void SetButtonActive(bool isActive);
    void SetCheck(bool isActive);
};
