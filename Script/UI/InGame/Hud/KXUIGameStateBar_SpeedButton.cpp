#include "Script/UI/InGame/Hud/KXUIGameStateBar_SpeedButton.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTimerKXT.h"

void KXUIGameStateBar_SpeedButton::SetGameSpeed(int iSpeed) {
    m_iSpeed = iSpeed;
    Single::Timer()->SetGameSpeed(static_cast<float>(iSpeed));
    SetActiveButton(iSpeed);
}

void KXUIGameStateBar_SpeedButton::SetActiveButton(int iSpeed) {
    const bool bShown = Single::GameInfo()->m_eSimulMode != eSimulationMode::AllSkip;  // which has a speed of its own
    m_pButtonX1->SetActive(bShown && iSpeed == 1);
    m_pButtonX2->SetActive(bShown && iSpeed == 2);
    m_pButtonX3->SetActive(bShown && iSpeed == 3);
}

DESCRIBE(KXUIGameStateBar_SpeedButton)
