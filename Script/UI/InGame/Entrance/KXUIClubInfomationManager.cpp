#include "Script/UI/InGame/Entrance/KXUIClubInfomationManager.h"

#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/UI/InGame/Entrance/IntroCard.h"

void KXUIClubInfomationManager::OnEnable() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!pEngine || !pEngine->TeamUser() || !pEngine->TeamOpponent()) return;
    go_myteam->Set(*pEngine->TeamUser());
    go_adversaryteam->Set(*pEngine->TeamOpponent());
    m_fPassed = 0;
    Put();
}
void KXUIClubInfomationManager::OnFrame() {
    m_fPassed += Time().UnscaledDelta();
    Put();
}
void KXUIClubInfomationManager::Put() const {
    constexpr float ComesIn = 0.3f, FarOut = 1100;  // seconds, units
    const float fLeft = 1 - Clamp01(m_fPassed / ComesIn), fOut = apart + fLeft * fLeft * FarOut;
    go_myteam->Place().SetLocalPosition({-fOut, 0, 0});
    go_adversaryteam->Place().SetLocalPosition({fOut, 0, 0});
}

DESCRIBE(KXUIClubInfomationManager)
