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
void KXActionOutFielder::OnFixedUpdateToIdleOfWithOutBall(int stateID) {
    KXActionDefender::OnFixedUpdateToIdleOfWithOutBall(stateID);
    if (!MayLookAround(stateID) || GetCoverBase() != eBASE::BASE_NONE) return;
    KXGameState& state = *Single::GameState();
    if (CheckToDefenderBackUp()) {
        const CatchBallInfo* catchInfo = FielderHelpers::PlannedCatch(*this);
        if (catchInfo && catchInfo->m_iTicToStatOfWait <= 0) {
            state.DelBaseBackUp(Info()->eOrderID);
            return;
        }
    }
    if (GoToCover(m_pTagRunInfo.m_eStartBase)) return;
    CheckAIToBaseBackUp(m_pTagRunInfo.m_eDestBase);
    CheckAIToBaseBackUp(m_eBase);
    const eBASE claimedBase = state.GetBaseBackUp(Info()->eOrderID);
    CoverOrBackUp(claimedBase, claimedBase);
}

bool KXActionOutFielder::CheckToDefenderBackUp() {
    const KXGameState& state = *Single::GameState();
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball || !ball->IsHitFlyBall() || ball->IsDecision(eDecisionToHit::HomeRun) ||
        ball->IsDecision(eDecisionToHit::NodoubtHomeRun) || m_pBackUpInfo.m_eDefenderOfBackUp != NONE)
        return false;
    const eDefensePosition ownPosition = GetDefensePos();
    eDefensePosition helpedPosition = NONE;  // who goes for the ball beside him
    if (ownPosition == FIELDER_CENTER) {
        for (eDefensePosition corner : {FIELDER_LEFT, FIELDER_RIGHT})
            if (state.IsCatchBallToFirster(corner)) helpedPosition = corner;
    } else if (state.IsCatchBallToFirster(FIELDER_CENTER)) {
        const KXActionDefender* other =
            Single::Engine()->GetActionToDefender(ownPosition == FIELDER_LEFT ? FIELDER_RIGHT : FIELDER_LEFT);
        const Vec3 catchPos = state.GetCatchPosOfFirster();
        if (!other || Distance(Actor->GetPosition(), catchPos) < Distance(other->Actor->GetPosition(), catchPos))
            helpedPosition = FIELDER_CENTER;
    }
    if (helpedPosition != NONE) {
        SetAnimRunToDefenderBackUP(helpedPosition);
        return true;
    }
    // A ball through the infield on his side: he comes in for it.
    const float angle = KXPhysicsKXT::GetAngleToPosition(ball->GetBoundPos(0));
    const float leftAngle = ownPosition == FIELDER_LEFT ? -90 : ownPosition == FIELDER_CENTER ? -15 : 15;
    if (angle <= leftAngle || angle >= (ownPosition == FIELDER_CENTER ? 15 : leftAngle + 75)) return false;
    for (eDefensePosition position : KXHardKXT::GetListToInFielder()) {
        const KXActionDefender* infielder = Single::Engine()->GetActionToDefender(position);
        if (!infielder || !infielder->m_pRunInfo.IsAimRun(eDefenderAimToRun::TrackingBall)) continue;
        SetAnimRunToTarget(eDefenderTypeToRun::None, eDefenderAimToRun::TrackingBall,
                           &Single::Engine()->GetCurrentBall()->tTransform(), {}, 0, {});
        return true;
    }
    return false;
}
