// Carries out what was decided about a caught ball: the first of a decision's parts that is set.
#include "Script/Framework/Single.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/HeldBallChoice.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using namespace FielderHelpers;

// Turns a finished Decision into the fielder's next motion. The entry points ask HeldBallChoice
// what to do, set the throw and run-control flags, and pass the answer on; an unchecked decision
// is dropped, a direct force out is settled first, and then CatchedAction starts the first part
// that is set. A throw to a base takes one more step through ThrowOrWait, because its receiver may
// not be there yet. SetCathedAction feeds the same path with decisions received through KXPvPMgr
// instead of chosen here.
bool KXActionDefender::SetAnimToCatchedAction() {
    m_bThrowAction = !HeldBallChoice(*this).CheckAIToBookingThrow();
    m_bRunControll = true;
    return SetAnimToCatchedAction(HeldBallChoice(*this).CheckAIToCatchedAction(), {});
}
void KXActionDefender::SetAnimToOutFieldCatchedAction() {
    m_bThrowAction = !HeldBallChoice(*this).CheckAIToBookingThrow();
    m_bRunControll = true;
    SetAnimToCatchedAction(HeldBallChoice(*this).CheckAIToOverRunOfOutField(false), {});
}
bool KXActionDefender::SetAnimToCatchedAction(Decision catchedAction, CatchedActionFlags flags) {
    if (!catchedAction.bCheckOK) return false;
    // Has to run before CatchedAction: for a direct force out it also sets bCatchIdleToStand in
    // this copy, so a decision with no other part still ends in the waiting idle, unless the flags
    // forbid idling.
    OutDecision(catchedAction);
    return CatchedAction(catchedAction, flags);
}
ePvPJudgeDecision KXActionDefender::OutDecision(Decision& catchedAction) {
    if (!catchedAction.bIsDirectForceOut) return ePvPJudgeDecision::None;
    Single::Judge()->SetForceOut(catchedAction.eRunnerOfForceOut, GetDefensePos(), catchedAction.eForceOutBase);
    SetDecision(eDecisionUnit::Out, catchedAction.eRunnerOfForceOut, catchedAction.eForceOutBase);
    catchedAction.bCatchIdleToStand = true;
    return ePvPJudgeDecision::ForceOut;
}
// A fielder who already idles isn't made to wait again unless passesIdle is set. With a wait of 12
// tics he waits when he comes out of a catch motion, but from an idle without passesIdle the
// answer is false and ThrowOrWait goes on to IsRealThrow.
bool KXActionDefender::IsNotThrow(const Decision& catchedAction, bool passesIdle) {
    return (!IsStateToIdle() || passesIdle) &&
           ThrowChoice(*this).GetThrowWaitTic(catchedAction.eCatcherOfThrow, catchedAction.eBaseToThrow,
                                              catchedAction.eThrowMotion) != 0;
}

void KXActionDefender::ThrowOrWait(const Decision& decision, bool passesIdle) {
    // Cleared before either branch, so the mark of an earlier throw isn't carried into this one.
    m_pThrowInfo.m_bIsRealThrow = false;
    if (IsNotThrow(decision, passesIdle)) {  // nobody would be there: he looks to the base and asks again
        if (decision.bIsBookingThrow) Single::GameState()->m_eBookingThrowBase = decision.eBaseToThrow;
        m_fAnimFadeValue = 0.5f;
        SetLookToBase(decision.eBaseToThrow);
        SetAnimIdle(eDefenderAimToWait::CatchedBall);
    } else if (IsRealThrow(decision)) {
        SetAnimThrowToBase(decision.eThrowMotion, decision.eBaseToThrow, decision.eAimToThrow,
                           decision.eCatcherOfThrow);
    }
}

// The order of the tests is the priority of the parts. A decision with both a base to cover and a
// base to throw to makes him run, not throw. False means that no part was set, or that the flags
// suppressed the ones that were; callers may then choose an idle themselves.
bool KXActionDefender::CatchedAction(const Decision& decision, CatchedActionFlags flags) {
    using AimRun = eDefenderAimToRun;
    constexpr eEnterOrder Nobody = eEnterOrder::NONE;
    if (decision.eRunnerOfBaseTag != Nobody) {
        WaitAnimToTag(decision.eDirectionToBaseTag, decision.eBaseToTag, decision.eRunnerOfBaseTag,
                      decision.iWaitTagTic);
    } else if (decision.eRunnerOfStandTag != Nobody) {
        // StandTagCheck takes no runner, so the target goes into the member before the call.
        m_eStandTagTargetPlayer = decision.eRunnerOfStandTag;
        StandTagCheck();
    } else if (const KXActionHitter* target = GetRunnerAction(decision.eTagRunTarget)) {
        // Reached only when GetRunnerAction finds the runner; with null the decision falls through
        // to its later parts.
        m_pTagRunInfo = {decision.eStartBase, decision.eDestBase, decision.eTagRunTarget};
        const Vec3 velocity = target->Actor->GetDirection() * target->Info()->GetStatToRunSpeedOfRunner();
        SetAnimRunToTarget(eDefenderTypeToRun::Normal, AimRun::TagRun, &target->Actor->m_tTransform, {}, 0, velocity);
        SetLookTargetToRunning(decision.eTagRunTarget);
    } else if (decision.eBaseToDefense != eBASE::BASE_NONE) {
        SetAnimRunToBaseCover(decision.eBaseToDefense, {}, 0);
        SetLookTargetToRunning(decision.eRunnerOfBaseDefense);
    } else if (decision.eBaseToThrow != eBASE::BASE_NONE) {
        ThrowOrWait(decision, flags.bIdlePass);
    } else if (!(decision.vRelayToThrow == Vec3{})) {
        // A relay goes to a point on the field, so no base is named. The zero vector stands for
        // "no point" here and in the next test.
        SetAnimThrow(decision.eThrowMotion, decision.vRelayToThrow, eBASE::BASE_NONE, eThrowAim::Relay,
                     decision.eCatcherOfThrow);
    } else if (!(decision.vOutFielderInGroundPos == Vec3{})) {
        SetAnimRunToPosition(eDefenderTypeToRun::Slow, AimRun::SlowTuzlama, decision.vOutFielderInGroundPos, {}, 0,
                             NoAngle);
    } else if (decision.bThrowToHold && !flags.bIsNoThrowToHold) {
        if (ThrowChoice::GetStateGroupToThrow(GetNowState()) == eThrowGroup::ThrowA) {
            SetAnimThrowToHold();
        } else {
            SetAnimThrowToHoldOfLerp();
        }
    } else if (decision.bCatchIdleToStand && !flags.bIsNoIdle) {
        SetAnimIdle(eDefenderAimToWait::CatchedBall);
    } else {
        return false;
    }
    return true;
}

void KXActionDefender::SetCathedAction() {
    // Either mark is enough to go on: the match waits for this catch, or he holds the ball.
    // Otherwise the received decisions stay in the list for a later call.
    if (!Single::GameState()->bWaitCatch && !IsHaveBall()) {
        if (m_bCathchingAction) SetAnimSpeed(CatchUpSpeed);  // the catch has to end first
        return;
    }
    Single::GameState()->bWaitCatch = false;
    auto& all = KXPvPMgr::Instance()->m_listKxCathedInfo;
    std::vector<KXPvPMgr::KXCatchedAction> ownActions;
    // His entries are copied out and erased before any is carried out, so whatever the actions do
    // to the shared list can't disturb the loop below. Entries of other players stay, and his own
    // keep their order.
    std::erase_if(all, [&](const KXPvPMgr::KXCatchedAction& received) {
        if (received.iPlayerSeqID != Info()->PlayerSeq) return false;
        ownActions.push_back(received);
        return true;
    });
    for (const KXPvPMgr::KXCatchedAction& action : ownActions)
        SetAnimToCatchedAction(action.pCatchedAction, {.bIsNoIdle = action.bIsNoIdle,
                                                       .bIsNoThrowToHold = action.bIsNoThrowToHold,
                                                       .bPvPPass = false,
                                                       .bNotStop = true});
}
