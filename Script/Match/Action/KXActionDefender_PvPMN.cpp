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

Vec3 KXActionDefender_PvPMN::SetTargetPos(Vec3 vPos) {
    const Vec3 before = KXActionDefender::SetTargetPos(vPos);
    if (!Sends() || before == vPos) return before;
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    DefenderTargetPos target;
    target.iSeqId = Info()->PlayerSeq;
    target.vTargetPos = vPos;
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

ThrowStart KXActionDefender_PvPMN::SetAnimThrow(eStateToDefender eThrowMotion, Vec3 vThrowPos, eBASE eThrowBase,
                                                eThrowAim eAim, eDefensePosition eCatcher) {
    const ThrowStart start = KXActionDefender::SetAnimThrow(eThrowMotion, vThrowPos, eThrowBase, eAim, eCatcher);
    if (!Sends() || !start.bStarted) return start;
    C2C_ThrowInfo message;
    message.ThrowMotion = NameOf(eThrowMotion);
    message.iWaitTic = start.bError ? -start.iWaitTic : start.iWaitTic;
    message.bError = start.bError;
    message.bSavesBatter = start.bSavesBatter;
    message.skillValue = Info()->SkillRecordInfo.nSkillStateValue;
    message.skillBuffValue = Info()->SkillRecordInfo.listSkillStateBuffValue;
    message.ThrowInfo = PacketDataExtensions::ToPacketData(m_pThrowInfo);
    message.m_iPlayerSeq = Info()->PlayerSeq;
    Send(message);
    return start;
}

eDefensePosition KXActionDefender_PvPMN::ChangeCatcher(bool bStartThrow, bool bPass, int iChangeCatcher) {
    const eDefensePosition catcher = KXActionDefender::ChangeCatcher(bStartThrow, bPass, iChangeCatcher);
    const auto& last = m_cbeforeChangeCatcherInfo;
    if (!Sends() || (last && last->bStartThrow == bStartThrow && last->bPass == bPass && last->eCatcher == catcher &&
                     last->iChangeCatcher == iChangeCatcher))
        return catcher;
    C2C_ChangeCatcher& message = *(m_cbeforeChangeCatcherInfo = std::make_shared<C2C_ChangeCatcher>());
    message.bStartThrow = bStartThrow;
    message.bPass = bPass;
    message.eDefender = GetDefensePos();
    message.eCatcher = catcher;
    message.iChangeCatcher = iChangeCatcher;
    Send(message);
    return catcher;
}

// ---- the umpire's calls

void KXActionDefender_PvPMN::SendCall(ePvPJudgeDecision call, eEnterOrder runner, eBASE base) {
    if (!Sends() || call == ePvPJudgeDecision::None) return;
    C2C_JudgeDecision message;
    pd_JudgeDecision& decision = *(message.pDecision = std::make_shared<pd_JudgeDecision>());
    decision.eDecision = call;
    decision.eOrder = runner;
    decision.eBase = base;
    decision.eDefender = GetDefensePos();
    if (const KXActionHitter* player = Single::Engine()->GetActionToAttacker(runner))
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

void KXActionDefender_PvPMN::RuleTagOut(eEnterOrder eRunner, eBASE eBase) {
    SendCall(ePvPJudgeDecision::TagOut, eRunner, eBase);
    KXActionDefender::RuleTagOut(eRunner, eBase);
}

ePvPJudgeDecision KXActionDefender_PvPMN::TaggingDecision() {
    const BaseTagActionInfo tag = m_pBaseTagInfo;
    const eEnterOrder safe = Single::GameState()->GetPlayerToSafeBase(tag.m_eTagBase);
    const ePvPJudgeDecision call = KXActionDefender::TaggingDecision();
    SendCall(call, safe != eEnterOrder::NONE ? safe : tag.m_eTagRunner, tag.m_eTagBase);
    return call;
}

void KXActionDefender_PvPMN::JudgeDecisionOfCatchBall(KXBall* pBall, Vec3 vActorPos, bool bOut, bool bBeforeBallState) {
    pd_JudgeDecision fly, atBase;
    CheckFlyOut(pBall, bOut, bBeforeBallState, fly);
    SendCall(fly.eDecision, fly.eOrder, fly.eBase);
    OtherJudgeDecisionOfCatchBall(vActorPos, atBase);
    SendCall(atBase.eDecision, atBase.eOrder, atBase.eBase);
}
