#pragma once
// Base of the HUDs that a scene object can carry for tests: a copy of a template that floats over a point of the field.
#include "Script/Game.h"

class FloatingHUD : public Component {
public:
    void OnLate() override;
    void OnDisable() override;
    SceneObject* Child() const { return m_goChild.Get(); }  // none while nothing is shown

    Ref<SceneObject> root;        // of the screen on which it is drawn; without one nothing is shown
    Ref<SceneObject> m_trTarget;  // none: its own object
    FIELDS(root, m_trTarget)

protected:
    // Replaces what floats, `metres` above the target and `units` higher on the screen. None without a root.
    SceneObject* Float(std::string_view templateName, float metres, float units);

private:
    Ref<SceneObject> m_goChild;
    float m_metres = 0, m_units = 0;
};
