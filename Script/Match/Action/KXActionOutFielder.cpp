#include "Script/Match/Action/KXActionOutFielder.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eDefensePosition;

void KXActionOutFielder::SetStealPlay() {
    KXActionDefender::SetStealPlay();
    BackUpBase(m_eBase);
}
void KXActionOutFielder::SetCheckPlay() {
    KXActionDefender::SetCheckPlay();
    BackUpBase(m_eBase);
}
void KXActionOutFielder::SetPitchErrorPlay() {
    KXActionDefender::SetPitchErrorPlay();
    BackUpBase(m_eBase);
}
void KXActionOutFielder::OnFixedUpdateToIdleOfWithOutBall(int iStateID) {
    KXActionDefender::OnFixedUpdateToIdleOfWithOutBall(iStateID);
    if (!MayLookAround(iStateID) || GetCoverBase() != eBASE::BASE_NONE) return;
    KXGameState& cState = *Single::GameState();
    if (CheckToDefenderBackUp()) {
        const CatchBallInfo* pCatch = FielderHelpers::PlannedCatch(*this);
        if (pCatch && pCatch->m_iTicToStatOfWait <= 0) {
            cState.DelBaseBackUp(Info()->eOrderID);
            return;
        }
    }
    if (GoToCover(m_pTagRunInfo.m_eStartBase)) return;
    CheckAIToBaseBackUp(m_pTagRunInfo.m_eDestBase);
    CheckAIToBaseBackUp(m_eBase);
    const eBASE eClaimed = cState.GetBaseBackUp(Info()->eOrderID);
    CoverOrBackUp(eClaimed, eClaimed);
}

bool KXActionOutFielder::CheckToDefenderBackUp() {
    const KXGameState& cState = *Single::GameState();
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (!pBall || !pBall->IsHitFlyBall() || pBall->IsDecision(eDecisionToHit::HomeRun) ||
        pBall->IsDecision(eDecisionToHit::NodoubtHomeRun) || m_pBackUpInfo.m_eDefenderOfBackUp != NONE)
        return false;
    const eDefensePosition eMine = GetDefensePos();
    eDefensePosition eHelped = NONE;  // who goes for the ball beside him
    if (eMine == FIELDER_CENTER) {
        for (eDefensePosition eCorner : {FIELDER_LEFT, FIELDER_RIGHT})
            if (cState.IsCatchBallToFirster(eCorner)) eHelped = eCorner;
    } else if (cState.IsCatchBallToFirster(FIELDER_CENTER)) {
        const KXActionDefender* pOther =
            Single::Engine()->GetActionToDefender(eMine == FIELDER_LEFT ? FIELDER_RIGHT : FIELDER_LEFT);
        const Vec3 vCatch = cState.GetCatchPosOfFirster();
        if (!pOther || Distance(Actor->GetPosition(), vCatch) < Distance(pOther->Actor->GetPosition(), vCatch))
            eHelped = FIELDER_CENTER;
    }
    if (eHelped != NONE) {
        SetAnimRunToDefenderBackUP(eHelped);
        return true;
    }
    // A ball through the infield on his side: he comes in for it.
    const float fAngle = KXPhysicsKXT::GetAngleToPosition(pBall->GetBoundPos(0));
    const float fLeft = eMine == FIELDER_LEFT ? -90 : eMine == FIELDER_CENTER ? -15 : 15;
    if (fAngle <= fLeft || fAngle >= (eMine == FIELDER_CENTER ? 15 : fLeft + 75)) return false;
    for (eDefensePosition ePosition : KXHardKXT::GetListToInFielder()) {
        const KXActionDefender* pInfielder = Single::Engine()->GetActionToDefender(ePosition);
        if (!pInfielder || !pInfielder->m_pRunInfo.IsAimRun(eDefenderAimToRun::TrackingBall)) continue;
        SetAnimRunToTarget(eDefenderTypeToRun::None, eDefenderAimToRun::TrackingBall,
                           &Single::Engine()->GetCurrentBall()->tTransform(), {}, 0, {});
        return true;
    }
    return false;
}
