#pragma once
// Makes a button ignore touches for a while after each click.
#include "engine/ui/Button.h"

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
    void SetTouched(bool takesTouches);
};
