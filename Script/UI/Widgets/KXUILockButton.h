#pragma once
// Buttons and time.
#include "engine/ui/Button.h"

// Takes no touches for a while after a click.
class KXUILockButton : public engine::Control, public engine::Touchable {
public:
    float m_fLockTime = 0.5f;
    FIELDS_AFTER(engine::Control, m_fLockTime)

    void OnLockButton();
    void ActiveCollider() { SetTouched(true); }
    void InActiveCollider() { SetTouched(false); }

    void TouchClick() override { OnLockButton(); }
    void OnEnable() override { ActiveCollider(); }
    void OnDisable() override;

private:
    void SetTouched(bool bTouched);
};

// Repeats while its button is held, once that has lasted long enough.
class KXButtonPressDelayCall : public engine::Control {
public:
    float m_fDelaySecond = 0;
    Ref<engine::Button> m_pButton;
    engine::HandlerList onPress;
    FIELDS_AFTER(engine::Control, m_fDelaySecond, m_pButton, onPress)

    void OnFrame() override;

private:
    double m_dPressed = -1;  // since when
};
