/*
 * Holds the current state and the three objects that picture it. Press and release handlers, bound
 * by name, feed SetState, and so does each enabling of the object, through SetReset.
 */
#pragma once
// A button whose looks (normal, pressed, disabled) are three objects, of which one is shown.
#include "engine/ui/Button.h"

class KXUIButtonToActive : public engine::Control {
public:
    Ref<engine::TouchBox> m_pCollider;
    Ref<SceneObject> m_pTargetToNormal, m_pTargetToPress, m_pTargetToDisable;
    // When false, the state outlives hiding and showing the object, and SetReset does nothing.
    bool m_bIsEnableToReset = true;
    FIELDS_AFTER(engine::Control, m_pCollider, m_pTargetToNormal, m_pTargetToPress, m_pTargetToDisable,
                 m_bIsEnableToReset)
    METHODS(OnEventToPress, OnEventToRelease)

    void SetState(engine::ButtonState state);
    engine::ButtonState eState() const { return m_eState; }
    void SetReset();
    void SetActive(bool isActive);
    // False also while a parent is hidden.
    bool IsActive() const { return Object().ActiveInTree(); }
    // Leaves the state as it is; the next change to a state other than Hover sets the touch box
    // again.
    void SetEnableCollider(bool enabled);

    void OnEventToPress() { SetState(engine::ButtonState::Pressed); }
    void OnEventToRelease() { SetState(engine::ButtonState::Normal); }
    void OnEnable() override { SetReset(); }

private:
    engine::ButtonState m_eState = engine::ButtonState::Normal;
};
