#include "Script/UI/InGame/Entrance/KXUIClubInfomationManager.h"

#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/UI/InGame/Entrance/IntroCard.h"

void KXUIClubInfomationManager::OnEnable() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !engine->TeamUser() || !engine->TeamOpponent()) return;
    go_myteam->Set(*engine->TeamUser());
    go_adversaryteam->Set(*engine->TeamOpponent());
    m_fPassed = 0;
    Put();
}
void KXUIClubInfomationManager::OnFrame() {
    m_fPassed += Time().UnscaledDelta();
    Put();
}
void KXUIClubInfomationManager::Put() const {
    constexpr float ComesIn = 0.3f, FarOut = 1100;  // seconds, units
    const float remaining = 1 - Clamp01(m_fPassed / ComesIn), out = apart + remaining * remaining * FarOut;
    go_myteam->Place().SetLocalPosition({-out, 0, 0});
    go_adversaryteam->Place().SetLocalPosition({out, 0, 0});
}

DESCRIBE(KXUIClubInfomationManager)
