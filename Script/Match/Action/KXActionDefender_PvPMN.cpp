#include "Script/Match/Action/KXActionDefender_PvPMN.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Peer/PacketDataExtensions.h"
#include "Script/Match/Peer/Roles.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Records/Play.h"

using namespace Tcp::PVP;

// ---- runs

Vec3 KXActionDefender_PvPMN::SetTargetPos(Vec3 pos) {
    const Vec3 before = KXActionDefender::SetTargetPos(pos);
    if (!Sends() || before == pos) return before;
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    DefenderTargetPos target;
    target.iSeqId = Info()->PlayerSeq;
    target.vTargetPos = pos;
    target.iTargetIndex = IsHaveBall() ? 1 : 0;
    target.vSyncPos = ball && ball->IsHitFlyBall() ? Roles::NoSyncPosition : Actor->GetPosition(true);
    Actor->Network->AddDefenderTargetPos(target);
    return before;
}

void KXActionDefender_PvPMN::OnRunAimEnded() {
    if (!Sends() || IsFlowAction()) return;
    FlowActionToSlowStopRunAim stop;
    stop.iSeqID = Info()->PlayerSeq;
    stop.eDefender = GetDefensePos();
    stop.vPos = Actor->GetPosition(true);
    stop.vRotate = Actor->GetRotation().ToEuler();
    Actor->Network->AddFlowActionToSlowStopRunAim(stop);
}

// ---- catches and throws

void KXActionDefender_PvPMN::OnCatchMotionChosen(eStateToDefender motion) {
    if (!Sends() || m_bFakeCatch) return;
    C2C_CatchMotion message;
    message.ePosition = GetDefensePos();
    message.eMotion = NameOf(motion);
    Send(message);
}

bool KXActionDefender_PvPMN::CheckAIToCatchBall() {
    if (!KXActionDefender::CheckAIToCatchBall()) return false;
    C2C_Catch message;
    message.ePosition = GetDefensePos();
    if (Sends()) Send(message);
    return true;
}

bool KXActionDefender_PvPMN::SetAnimToCatchedAction(Decision catchedAction, CatchedActionFlags flags) {
    if (!Sends()) return KXActionDefender::SetAnimToCatchedAction(catchedAction, flags);
    bool hasActed = false, hasRuled = false;
    if (catchedAction.bCheckOK) {
        const ePvPJudgeDecision call = OutDecision(catchedAction);
        SendCall(call, catchedAction.eRunnerOfForceOut, catchedAction.eForceOutBase);
        hasRuled = call != ePvPJudgeDecision::None;
        hasActed = CatchedAction(catchedAction, flags);
    }
    if (flags.bNotStop && !hasActed && !hasRuled) return false;
    catchedAction.bIsPvPNowThrow = hasActed && m_pThrowInfo.m_bIsRealThrow;
    C2C_CatchedAction message;
    message.iSeqID = Info()->PlayerSeq;
    message.bIsNoIdle = flags.bIsNoIdle;
    message.bIsNoThrowToHold = flags.bIsNoThrowToHold;
    message.pCatchedAction = PacketDataExtensions::ToPacketData(catchedAction);
    Send(message);
    return hasActed;
}

ThrowStart KXActionDefender_PvPMN::SetAnimThrow(eStateToDefender throwMotion, Vec3 throwPos, eBASE throwBase,
                                                eThrowAim aim, eDefensePosition receiverPosition) {
    const ThrowStart start = KXActionDefender::SetAnimThrow(throwMotion, throwPos, throwBase, aim, receiverPosition);
    if (!Sends() || !start.bStarted) return start;
    C2C_ThrowInfo message;
    message.ThrowMotion = NameOf(throwMotion);
    message.iWaitTic = start.bError ? -start.iWaitTic : start.iWaitTic;  // the sign only repeats bError
    message.bError = start.bError;
    message.bSavesBatter = start.bSavesBatter;
    message.skillValue = Info()->SkillRecordInfo.nSkillStateValue;
    message.skillBuffValue = Info()->SkillRecordInfo.listSkillStateBuffValue;
    message.ThrowInfo = PacketDataExtensions::ToPacketData(m_pThrowInfo);
    message.m_iPlayerSeq = Info()->PlayerSeq;
    Send(message);
    return start;
}

eDefensePosition KXActionDefender_PvPMN::ChangeCatcher(bool startsThrow, bool always, int changeCatcher) {
    const eDefensePosition receiverPosition = KXActionDefender::ChangeCatcher(startsThrow, always, changeCatcher);
    const auto& last = m_cbeforeChangeCatcherInfo;
    if (!Sends() || (last && last->bStartThrow == startsThrow && last->bPass == always &&
                     last->eCatcher == receiverPosition && last->iChangeCatcher == changeCatcher))
        return receiverPosition;
    C2C_ChangeCatcher& message = *(m_cbeforeChangeCatcherInfo = std::make_shared<C2C_ChangeCatcher>());
    message.bStartThrow = startsThrow;
    message.bPass = always;
    message.eDefender = GetDefensePos();
    message.eCatcher = receiverPosition;
    message.iChangeCatcher = changeCatcher;
    Send(message);
    return receiverPosition;
}

// ---- the umpire's calls

void KXActionDefender_PvPMN::SendCall(ePvPJudgeDecision call, eEnterOrder runnerID, eBASE base) {
    if (!Sends() || call == ePvPJudgeDecision::None) return;
    C2C_JudgeDecision message;
    pd_JudgeDecision& decision = *(message.pDecision = std::make_shared<pd_JudgeDecision>());
    decision.eDecision = call;
    decision.eOrder = runnerID;
    decision.eBase = base;
    decision.eDefender = GetDefensePos();
    if (const KXActionHitter* player = Single::Engine()->GetActionToAttacker(runnerID))
        decision.eRunnerGained = player->m_eBaseOfSafe();
    if (const KXActor* batter = Single::Engine()->GetActorToNowHitter(false))
        decision.eBatterGained = batter->RecordToHitter.eSafeBase;
    Send(message);
}

pd_JudgeDecision KXActionDefender_PvPMN::SetActionDataToTargetRunStop() {
    const pd_JudgeDecision decision = KXActionDefender::SetActionDataToTargetRunStop();
    SendCall(decision.eDecision, decision.eOrder, eBASE::BASE_NONE);
    return decision;
}

void KXActionDefender_PvPMN::RuleTagOut(eEnterOrder runnerID, eBASE base) {
    SendCall(ePvPJudgeDecision::TagOut, runnerID, base);
    KXActionDefender::RuleTagOut(runnerID, base);
}

ePvPJudgeDecision KXActionDefender_PvPMN::TaggingDecision() {
    const BaseTagActionInfo tag = m_pBaseTagInfo;
    const eEnterOrder safeID = Single::GameState()->GetPlayerToSafeBase(tag.m_eTagBase);
    const ePvPJudgeDecision call = KXActionDefender::TaggingDecision();
    SendCall(call, safeID != eEnterOrder::NONE ? safeID : tag.m_eTagRunner, tag.m_eTagBase);
    return call;
}

void KXActionDefender_PvPMN::JudgeDecisionOfCatchBall(KXBall* ball, Vec3 actorPos, bool isOut, bool byStateBefore) {
    pd_JudgeDecision fly, atBase;
    CheckFlyOut(ball, isOut, byStateBefore, fly);
    SendCall(fly.eDecision, fly.eOrder, fly.eBase);
    OtherJudgeDecisionOfCatchBall(actorPos, atBase);
    SendCall(atBase.eDecision, atBase.eOrder, atBase.eBase);
}
