#pragma once
// Buttons whose looks are objects of their own, of which one shows.
#include "engine/ui/Button.h"

namespace engine {
class Toggle;
}

class KXUIButtonToActive : public engine::Control {
public:
    Ref<engine::TouchBox> m_pCollider;
    Ref<SceneObject> m_pTargetToNormal, m_pTargetToPress, m_pTargetToDisable;
    bool m_bIsEnableToReset = true;
    FIELDS_AFTER(engine::Control, m_pCollider, m_pTargetToNormal, m_pTargetToPress, m_pTargetToDisable,
                 m_bIsEnableToReset)
    METHODS(OnEventToPress, OnEventToRelease)

    void SetState(engine::ButtonState eState);
    engine::ButtonState eState() const { return m_eState; }
    void SetReset();
    void SetActive(bool bIsActive);
    bool IsActive() const { return Object().ActiveInTree(); }
    void SetEnableCollider(bool bIsEnable);

    void OnEventToPress() { SetState(engine::ButtonState::Pressed); }
    void OnEventToRelease() { SetState(engine::ButtonState::Normal); }
    void OnEnable() override { SetReset(); }

private:
    engine::ButtonState m_eState = engine::ButtonState::Normal;
};

// The same for a toggle: on, off, locked.
class KXUIToggleToActive : public engine::Control {
public:
    Ref<engine::Toggle> m_pToggleComponent;
    Ref<engine::TouchBox> m_pCollider;
    Ref<SceneObject> m_pTargetToOn, m_pTargetToOff, m_pTargetToLock;
    bool m_bIsEnableToReset = true;
    FIELDS_AFTER(engine::Control, m_pToggleComponent, m_pCollider, m_pTargetToOn, m_pTargetToOff, m_pTargetToLock,
                 m_bIsEnableToReset)

    void SetState(engine::ButtonState eState);  // Disabled stays until another is set
    void SetReset();                            // as its template has it
    void SetEnableCollider(bool bIsEnable);
    bool GetToggleState() const;
    void SetActiveToLockTarget(bool bIsActive);
    void SetActiveToOnTarget(bool bIsActive);
    void SetActiveToOffTarget(bool bIsActive);

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    engine::ButtonState m_eToggleState = engine::ButtonState::Normal;
    bool m_bStartsOn = false;
};
