#pragma once
// Runs its handlers in every frame while its button is held, once the press has lasted long enough.
#include "engine/ui/Button.h"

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
