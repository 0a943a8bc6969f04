#include "Script/Match/Action/KXActionDefender_PvPAI.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/States/DefenderSets.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Records/Play.h"

using PacketData::pd_JudgeDecision;

// He catches at the first of the two clients' reports; the second one clears the note of the first.
bool KXActionDefender_PvPAI::CheckAIToCatchBall() {
    const bool catches = KXActionDefender_PvPMN::CheckAIToCatchBall();
    if (!Replays()) return catches;
    auto& reports = Single::GameState()->PvPEarlyCatch;
    const bool peerCaught = reports.Get(GetDefensePos());
    if (peerCaught) {
        reports.Remove(GetDefensePos());
    } else if (catches) {
        reports.Set(GetDefensePos(), false);
    }
    return catches || peerCaught;
}

// The other client's fielder may have dived for a ball that this one tries to catch on his feet: then it was out of
// reach, and nobody is blamed.
void KXActionDefender_PvPAI::BlameForFumble() {
    if (!Replays()) return KXActionDefender_PvPMN::BlameForFumble();
    m_bAwaitsBlame = !m_eReportedMotion;
    if (m_bAwaitsBlame) return;
    const bool outOfReach = DefenderSets::StateToSlidingCatch.Has(*m_eReportedMotion) ||
                            DefenderSets::StateToDiveCatch.Has(*m_eReportedMotion);
    if (outOfReach) Single::Judge()->ForgetCatchError();
    else KXActionDefender_PvPMN::BlameForFumble();
}
void KXActionDefender_PvPAI::HearCatchMotion(eStateToDefender reported) {
    m_eReportedMotion = reported;
    if (m_bAwaitsBlame) BlameForFumble();
}
void KXActionDefender_PvPAI::ForgetCatchMotion() {
    m_eReportedMotion.reset();
    m_bAwaitsBlame = false;
}

bool KXActionDefender_PvPAI::SetAnimToCatchedAction(Decision catchedAction, CatchedActionFlags flags) {
    if (!Replays() || !flags.bPvPPass) return KXActionDefender_PvPMN::SetAnimToCatchedAction(catchedAction, flags);
    auto& received = KXPvPMgr::Instance()->m_listKxCathedInfo;
    bool hasArrived = false, hasActed = false;
    for (;;) {
        const auto next = std::ranges::find(received, Info()->PlayerSeq, &KXPvPMgr::KXCatchedAction::iPlayerSeqID);
        if (next == received.end()) break;
        const KXPvPMgr::KXCatchedAction mine = *next;
        received.erase(next);
        hasArrived = true;
        hasActed |= SetAnimToCatchedAction(
            mine.pCatchedAction,
            {.bIsNoIdle = mine.bIsNoIdle, .bIsNoThrowToHold = mine.bIsNoThrowToHold, .bPvPPass = false});
    }
    if (!hasArrived && !flags.bNotStop) {
        Single::GameState()->bWaitCatch = true;
        SetAnimIdle(eDefenderAimToWait::PvPCatchedBall);
    }
    return hasActed;
}

// ---- throws

bool KXActionDefender_PvPAI::IsNotThrow(const Decision& catchedAction, bool passesIdle) {
    return Replays() ? !catchedAction.bIsPvPNowThrow : KXActionDefender_PvPMN::IsNotThrow(catchedAction, passesIdle);
}

ThrowStart KXActionDefender_PvPAI::SetAnimThrow(eStateToDefender throwMotion, Vec3 throwPos, eBASE throwBase,
                                                eThrowAim aim, eDefensePosition receiverPosition) {
    if (!Replays())
        return KXActionDefender_PvPMN::SetAnimThrow(throwMotion, throwPos, throwBase, aim, receiverPosition);
    const ThrowStart start = SetPvPThrowSync();
    if (!start.bStarted) Single::Engine()->Pause(true, ePauseReason::PeerThrow);
    return start;
}

void KXActionDefender_PvPAI::SetPvPThrow() {
    if (!Single::Engine()->IsPausedFor(ePauseReason::PeerThrow)) return;
    Single::Engine()->Pause(false, ePauseReason::PeerThrow);
    SetPvPThrowSync();
}

ThrowStart KXActionDefender_PvPAI::SetPvPThrowSync() {
    auto& received = KXPvPMgr::Instance()->m_listKxThrowInfo;
    const auto next = std::ranges::find(received, Info()->PlayerSeq, &KXPvPMgr::KxThrowInfo::iPlayerSeqID);
    if (next == received.end()) return {};
    const KXPvPMgr::KxThrowInfo sent = *next;
    received.erase(next);

    const ThrowActionInfo& info = sent.pThrowInfo;
    ReadyToThrowCatcher(info.m_vThrowCatchPos, info.m_eThrowCatchDefPos);
    if (info.m_bIsError) Single::Engine()->GetActorToPitcher()->Info()->SkillRecordInfo.SetErrorBuff();
    const ThrowStart start =
        StartThrow({.eMotion = IsStateToIdle() ? ThrowChoice::GetBaseThrowMotion(sent.eDefender) : sent.eDefender,
                    .eBase = info.m_eThrowBase,
                    .eAim = info.m_eAim,
                    .eCatcher = info.m_eThrowCatchDefPos,
                    .vCatchPos = info.m_vThrowCatchPos,
                    .aim = {.vPos = info.m_vThrowPos,
                            .iDelayTic = info.m_iDelayTic,
                            .bError = sent.bError,
                            .bHard = info.m_bIsError},
                    .fSpeed = info.m_fThrowSpeed,
                    .iWaitTic = sent.iDelayTic});
    m_pThrowInfo.m_fThrowHigh = info.m_fThrowHigh;
    m_pThrowInfo.m_SyncTic = sent.iSyncTic;
    return start;
}

// ---- the umpire's calls: where he would make one, he asks for the other client's

ePvPJudgeDecision KXActionDefender_PvPAI::OutDecision(Decision& catchedAction) {
    if (!Replays()) return KXActionDefender_PvPMN::OutDecision(catchedAction);
    if (catchedAction.bIsDirectForceOut) {
        PvPJudgeDecision(catchedAction.eRunnerOfForceOut);
        catchedAction.bCatchIdleToStand = true;
    }
    return ePvPJudgeDecision::None;
}

pd_JudgeDecision KXActionDefender_PvPAI::SetActionDataToTargetRunStop() {
    const pd_JudgeDecision decision = KXActionDefender_PvPMN::SetActionDataToTargetRunStop();
    if (Replays()) PvPJudgeDecision(decision);
    return decision;
}

ePvPJudgeDecision KXActionDefender_PvPAI::TaggingDecision() {
    if (!Replays()) return KXActionDefender_PvPMN::TaggingDecision();
    const eEnterOrder safeID = Single::GameState()->GetPlayerToSafeBase(m_pBaseTagInfo.m_eTagBase);
    PvPJudgeDecision(safeID != eEnterOrder::NONE ? safeID : m_pBaseTagInfo.m_eTagRunner);
    return ePvPJudgeDecision::None;
}

void KXActionDefender_PvPAI::JudgeDecisionOfCatchBall(KXBall* ball, Vec3 actorPos, bool isOut, bool byStateBefore) {
    if (!Replays()) return KXActionDefender_PvPMN::JudgeDecisionOfCatchBall(ball, actorPos, isOut, byStateBefore);
    pd_JudgeDecision decision;
    decision.eDefender = GetDefensePos();
    if (CheckFlyOut(ball, isOut, byStateBefore, decision)) PvPJudgeDecision(decision);
    if (OtherJudgeDecisionOfCatchBall(actorPos, decision)) PvPJudgeDecision(decision);
}
