#pragma once
// A toggle whose looks (on, off, locked) are three objects, of which one is shown.
#include "engine/ui/Button.h"

namespace engine {
class Toggle;
}  // namespace engine

class KXUIToggleToActive : public engine::Control {
public:
    Ref<engine::Toggle> m_pToggleComponent;
    Ref<engine::TouchBox> m_pCollider;
    Ref<SceneObject> m_pTargetToOn, m_pTargetToOff, m_pTargetToLock;
    bool m_bIsEnableToReset = true;
    FIELDS_AFTER(engine::Control, m_pToggleComponent, m_pCollider, m_pTargetToOn, m_pTargetToOff, m_pTargetToLock,
                 m_bIsEnableToReset)

    void SetState(engine::ButtonState state);  // Disabled stays until another is set
    void SetReset();                           // as its template has it
    void SetEnableCollider(bool enabled);
    bool GetToggleState() const;
    void SetActiveToLockTarget(bool isActive);
    void SetActiveToOnTarget(bool isActive);
    void SetActiveToOffTarget(bool isActive);

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    engine::ButtonState m_eToggleState = engine::ButtonState::Normal;
    bool m_bStartsOn = false;
};
