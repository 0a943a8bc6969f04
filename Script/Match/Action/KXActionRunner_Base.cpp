// The runner's bases. The match keeps the maps of who holds, stands on and has left which base; a runner reports to it
// through his four events and remembers his own view.
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/RunnerPass.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Records/Play.h"

using enum eBASE;

// ---- what the match is told

bool KXActionRunner::SendEventToSafe(eBASE eSafeBase) {
    if (eSafeBase == BASE_NONE) return false;
    const bool bAdvance = eSafeBase != m_eBaseOfSafe();
    m_eBaseOfSafe(eSafeBase);
    EventToSafe.CallBack({eSafeBase, m_eBaseOfMainSafe(), Info()->eOrderID, bAdvance});
    ResetSafeAdvance();
    InitRunnerToSafeBase();
    return true;
}
bool KXActionRunner::SendEventToLeave(eBASE eBase) {
    if (eBase == BASE_NONE) return false;
    EventToLeave.CallBack({eBase, BASE_NONE, Info()->eOrderID, false});
    return true;
}
bool KXActionRunner::SendEventToLeave() { return SendEventToLeave(GetBaseToMainSafeOfGameState()); }
bool KXActionRunner::SendEventToAdd(eBASE eSafeBase) {
    if (eSafeBase == BASE_NONE) return false;
    EventToAdd.CallBack({eSafeBase, BASE_NONE, Info()->eOrderID, false});
    return true;
}
bool KXActionRunner::SendEventToDel() {
    EventToDel.CallBack({BASE_NONE, BASE_NONE, Info()->eOrderID, false});
    return true;
}
void KXActionRunner::ResetSafeAdvance() {  // once he is there
    if (KXHardKXT::GetFirstBaseToCompare(m_eBaseOfSafe(), m_eBaseOfSafeAdvance()) == m_eBaseOfSafe())
        m_eBaseOfSafeAdvance(BASE_NONE);
}
eBASE KXActionRunner::GetBaseToSafeOfGameState() const {
    return Single::GameState()->GetBaseToSafePlayer(Info()->eOrderID);
}
eBASE KXActionRunner::GetBaseToMainSafeOfGameState() const {
    return Single::GameState()->GetBaseToMainSafePlayer(Info()->eOrderID);
}

// ---- his own view

void KXActionRunner::SetMainSafeBase(eBASE eMainBase) {
    m_eBaseOfMainSafe(eMainBase);
    InitRunnerToMainSafeBase();
}
void KXActionRunner::SetSafeBaseInfo(eBASE eSafeBase) {
    m_eBaseOfSafe(eSafeBase);
    SetMainSafeBase(eSafeBase);
}
void KXActionRunner::HoldBase(eBASE eBase) {
    SetMainSafeBase(eBase);
    Single::GameState()->SetMainSafeBase(eBase, Info()->eOrderID);
}
bool KXActionRunner::IsHeldByOther(eBASE eBase) const { return eBase != BASE_HOME && IsSafeRunner(eBase); }

void KXActionRunner::AddRunner(eBASE eBase) {
    SetSafeBaseInfo(eBase);
    AddRunnerToGroundRuleDouble(eBase);
}
void KXActionRunner::AddRunnerToGroundRuleDouble(eBASE eBase) {
    SendEventToAdd(eBase);
    SendEventToSafe(eBase);
}
void KXActionRunner::DelRunner() {
    DelAIChecker(eRunnerTypeToAI::All);
    SendEventToDel();
}

// ---- safe on a base

SendReNewTargetDestInfo KXActionRunner::RenewToTargetDest() {
    SendReNewTargetDestInfo result;
    if (!IsArrivePos(m_vTarget())) return result;
    const eBASE eBase = result.eBaseOfNext = m_eBaseOfNext();
    if (eBase != BASE_HOME) MNCtrlCheckRunToSafeBase(eBase);
    if (!CheckSafeToTagUp(eBase) || IsHeldByOther(eBase)) {  // nobody runs past the runner ahead
        m_eBaseOfDest(eBase);
        result.iPass = RunnerPass::Stopped;
        return result;
    }
    SendEventToSafe(eBase);
    result.iPass = RunnerPass::Safe;
    if (IsSafeAdvance()) {
        HoldBase(eBase);
        result.iPass = RunnerPass::HoldsBase;
    }
    if (IsStopCheck() && IsLineRunner(KXHardKXT::GetPreviousBase(m_eBaseOfDest()))) return result;

    result.iPass = RunnerPass::RanOn;
    RunOnFrom(eBase);
    result.bReturnValue = true;
    return result;
}
void KXActionRunner::RunOnFrom(eBASE eBase) {
    SendEventToLeave(eBase);
    m_eBaseOfNext(GetNextBaseToDest(eBase, m_eBaseOfDest(), m_eDir()));
    m_vTarget(GetPosToBase(m_eBaseOfNext()));
    if (m_vDirection() == Vec3{}) m_vDirection(GetDirectionToTarget(m_vTarget()));  // he set out on that very point
    m_iDeviationTic(0);
}

namespace {
// Carries out the other client's calls that have come and wait for their moment: the one on this runner, and those that
// end the half, after which nobody gains a base. Answers whether he is out.
bool CarryOutCalls(eEnterOrder eRunner) {
    using enum ePvPJudgeDecision;
    const auto dicCall = Single::GameState()->PvPDicJudgeDecision;  // a fielder who carries one out may change the list
    const auto IsRunnerOut = [](const auto& pCall) {
        return !pCall->bCheck && (pCall->eDecision == TagOut || pCall->eDecision == ForceOut);
    };
    int iOuts = Single::GameState()->m_iOutCount;
    for (const auto& [eCalled, pCall] : dicCall) iOuts += IsRunnerOut(pCall);
    bool bOut = false;
    for (const auto& [eCalled, pCall] : dicCall) {
        KXActionDefender* pFielder = Single::Engine()->GetActionToDefender(pCall->eDefender);
        const bool bRunnerOut = IsRunnerOut(pCall);
        if (!pFielder || pCall->bCheck || (eCalled != eRunner && !(bRunnerOut && iOuts >= 3))) continue;
        pFielder->PvPJudgeDecisionOfCatchBall(pCall.get());
        pCall->bCheck = true;
        bOut |= bRunnerOut || pCall->eDecision == FlyOut;
    }
    return bOut;
}
}  // namespace

void KXActionRunner::MNCtrlCheckRunToSafeBase(eBASE eBase) {
    if (!CheckExceptionToActive() || !CheckSafeToTagUp(eBase) || IsHeldByOther(eBase) ||
        GetBaseToSafeOfGameState() != BASE_NONE)
        return;
    WriteRecordToSafe(eBase);
    if (IsSafeAdvance()) HoldBase(eBase);
}
void KXActionRunner::SafeBase(eBASE eBase) {
    if (!CheckSafeToTagUp(eBase)) {
        if (eBase == BASE_HOME) SetAnimToStandIdle();
        return;
    }
    if (IsHeldByOther(eBase) || GetBaseToSafeOfGameState() != BASE_NONE || CarryOutCalls(Info()->eOrderID)) return;
    const bool bForced = IsSafeAdvance();  // being there ends the advance
    WriteRecordToSafe(eBase);
    SendEventToSafe(eBase);
    if (bForced) HoldBase(eBase);
}
bool KXActionRunner::CheckIdleToSafeBase(bool bPvPCheck) {
    if (!IsActiveRunner()) return false;
    const eBASE eBase = GetInBase();
    if (eBase == BASE_NONE || GetBaseToSafeOfGameState() == eBase || IsHeldByOther(eBase) || !CheckSafeToTagUp(eBase))
        return false;
    if (bPvPCheck && CarryOutCalls(Info()->eOrderID)) return false;
    const bool bForced = IsSafeAdvance();
    WriteRecordToSafe(eBase);
    SendEventToSafe(eBase);
    if (bForced && IsActiveRunner()) HoldBase(eBase);
    return true;
}

void KXActionRunner::WriteRecordToSafe(eBASE eBase) {
    KXActionHitter* pBatter = Single::Engine()->GetActionToNowHitter(false);
    if (pBatter == this) {
        pBatter->SetHitterSafeBase(eBase);
    } else if (pBatter && eBase != m_eBaseOfMainSafe()) {
        pBatter->SetSacrificeBunt();
    }
}
