#include "Script/UI/InGame/Hud/KXUIGameStateBar_SpeedButton.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTimerKXT.h"

void KXUIGameStateBar_SpeedButton::SetGameSpeed(int speed) {
    m_iSpeed = speed;
    Single::Timer()->SetGameSpeed(static_cast<float>(speed));
    SetActiveButton(speed);
}

void KXUIGameStateBar_SpeedButton::SetActiveButton(int speed) {
    const bool shown = Single::GameInfo()->m_eSimulMode != eSimulationMode::AllSkip;  // which has a speed of its own
    m_pButtonX1->SetActive(shown && speed == 1);
    m_pButtonX2->SetActive(shown && speed == 2);
    m_pButtonX3->SetActive(shown && speed == 3);
}

DESCRIBE(KXUIGameStateBar_SpeedButton)
