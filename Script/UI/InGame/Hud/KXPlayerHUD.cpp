#include "Script/UI/InGame/Hud/KXPlayerHUD.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/Hud/KXUIDecisionManager.h"
#include "Script/UI/InGame/Hud/KXUIGameStateBarManager.h"
#include "Script/UI/InGame/Hud/KXUIPlayerHUDController.h"

bool KXPlayerHUD::IsWanted() const {
    return IsStep(GameSteps::BallInPlay | StepSet{eGameStep::GroundRuleDoublePlay}) ||
           KXUIGameStateBarManager::IsCheat();
}

// A shout stands where the tags would be.
bool KXPlayerHUD::IsCalled() {
    const auto* pCalls = KXUIManager::Instance()->GetUI<KXUIDecisionManager>();
    return pCalls && (pCalls->IsActiveUnit(eDecisionUnit::Out) || pCalls->IsActiveUnit(eDecisionUnit::Safe));
}

// After the players have moved.
void KXPlayerHUD::OnLate() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    m_iUsed = 0;
    if (pEngine && pEngine->TeamUser() && pEngine->TeamOpponent() && !IsCalled()) {
        Add(*pEngine->GetTeamToAttack());
        Add(*pEngine->GetTeamToDefense());
    }
    for (size_t i = 0; i < m_arrHUD.size(); ++i) m_arrHUD[i]->Object().SetActive(i < m_iUsed);
}
void KXPlayerHUD::Add(const KXTeam& cTeam) {
    constexpr float TopOfCap = 1.7f, Clear = 28;  // metres, units
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    const bool tagsAll = KXUIGameStateBarManager::IsCheat();
    for (const auto& [eWho, pActor] : cTeam.m_dicActorToEnter) {
        if (!pActor || !(tagsAll ? pActor->IsActiveActor() : pActor->IsActiveHUD()) || m_iUsed == m_arrHUD.size())
            continue;
        KXUIPlayerHUDController& cHUD = *m_arrHUD[m_iUsed];
        const Vec3 vFeet = pActor->GetPosition(true);
        const bool bSeen =
            cTeam.m_bIsAttacker ? cHUD.Follow(vFeet, -Clear) : cHUD.Follow(vFeet + Axis::Up * TopOfCap, Clear);
        if (!bSeen || IsCovered(cHUD)) continue;
        ++m_iUsed;
        const bool bFlies = pBall && pBall->IsState(eBallState::HitToFly);
        cHUD.Set(*pActor->Info(), cTeam.m_bIsAttacker ? eStatType::RunSpeed
                                  : bFlies            ? eStatType::Defend
                                                      : eStatType::Throwing);
    }
}
// Whether it would lie on a tag that has been placed before it.
bool KXPlayerHUD::IsCovered(const KXUIPlayerHUDController& cHUD) const {
    constexpr Vec2 TagSize{128, 48};
    for (size_t i = 0; i < m_iUsed; ++i) {
        const Vec3 vApart = m_arrHUD[i]->Place().LocalPosition() - cHUD.Place().LocalPosition();
        if (Abs(vApart.x) < TagSize.x && Abs(vApart.y) < TagSize.y) return true;
    }
    return false;
}

INGAME_UI(KXPlayerHUD)
