#pragma once
// A developer's key: how fast a simulated match runs. One of three looks shows the speed, and a tap takes the next.
#include "engine/ui/Control.h"

class KXUIGameStateBar_SpeedButton : public engine::Control {
public:
    static constexpr int Fastest = 3;

    void OnEnable() override { SetGameSpeed(m_iSpeed); }
    void SetGameSpeed(int speed);  // a request, which a simulation applies after its next event
    void SetActiveButton(int speed);
    void OnEventToNextSpeed() { SetGameSpeed(m_iSpeed % Fastest + 1); }

    Ref<SceneObject> m_pButtonX1, m_pButtonX2, m_pButtonX3;
    int m_iSpeed = 1;
    FIELDS_AFTER(engine::Control, m_pButtonX1, m_pButtonX2, m_pButtonX3)
    METHODS(OnEventToNextSpeed)
};
