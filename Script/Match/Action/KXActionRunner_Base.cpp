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

bool KXActionRunner::SendEventToSafe(eBASE safeBase) {
    if (safeBase == BASE_NONE) return false;
    const bool advances = safeBase != m_eBaseOfSafe();
    m_eBaseOfSafe(safeBase);
    EventToSafe.CallBack({safeBase, m_eBaseOfMainSafe(), Info()->eOrderID, advances});
    ResetSafeAdvance();
    InitRunnerToSafeBase();
    return true;
}
bool KXActionRunner::SendEventToLeave(eBASE base) {
    if (base == BASE_NONE) return false;
    EventToLeave.CallBack({base, BASE_NONE, Info()->eOrderID, false});
    return true;
}
bool KXActionRunner::SendEventToLeave() { return SendEventToLeave(GetBaseToMainSafeOfGameState()); }
bool KXActionRunner::SendEventToAdd(eBASE safeBase) {
    if (safeBase == BASE_NONE) return false;
    EventToAdd.CallBack({safeBase, BASE_NONE, Info()->eOrderID, false});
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

void KXActionRunner::SetMainSafeBase(eBASE mainBase) {
    m_eBaseOfMainSafe(mainBase);
    InitRunnerToMainSafeBase();
}
void KXActionRunner::SetSafeBaseInfo(eBASE safeBase) {
    m_eBaseOfSafe(safeBase);
    SetMainSafeBase(safeBase);
}
void KXActionRunner::HoldBase(eBASE base) {
    SetMainSafeBase(base);
    Single::GameState()->SetMainSafeBase(base, Info()->eOrderID);
}
bool KXActionRunner::IsHeldByOther(eBASE base) const { return base != BASE_HOME && IsSafeRunner(base); }

void KXActionRunner::AddRunner(eBASE base) {
    SetSafeBaseInfo(base);
    AddRunnerToGroundRuleDouble(base);
}
void KXActionRunner::AddRunnerToGroundRuleDouble(eBASE base) {
    SendEventToAdd(base);
    SendEventToSafe(base);
}
void KXActionRunner::DelRunner() {
    DelAIChecker(eRunnerTypeToAI::All);
    SendEventToDel();
}

// ---- safe on a base

SendReNewTargetDestInfo KXActionRunner::RenewToTargetDest() {
    SendReNewTargetDestInfo result;
    if (!IsArrivePos(m_vTarget())) return result;
    const eBASE base = result.eBaseOfNext = m_eBaseOfNext();
    if (base != BASE_HOME) MNCtrlCheckRunToSafeBase(base);
    if (!CheckSafeToTagUp(base) || IsHeldByOther(base)) {  // nobody runs past the runner ahead
        m_eBaseOfDest(base);
        result.iPass = RunnerPass::Stopped;
        return result;
    }
    SendEventToSafe(base);
    result.iPass = RunnerPass::Safe;
    if (IsSafeAdvance()) {
        HoldBase(base);
        result.iPass = RunnerPass::HoldsBase;
    }
    if (IsStopCheck() && IsLineRunner(KXHardKXT::GetPreviousBase(m_eBaseOfDest()))) return result;

    result.iPass = RunnerPass::RanOn;
    RunOnFrom(base);
    result.bReturnValue = true;
    return result;
}
void KXActionRunner::RunOnFrom(eBASE base) {
    SendEventToLeave(base);
    m_eBaseOfNext(GetNextBaseToDest(base, m_eBaseOfDest(), m_eDir()));
    m_vTarget(GetPosToBase(m_eBaseOfNext()));
    if (m_vDirection() == Vec3{}) m_vDirection(GetDirectionToTarget(m_vTarget()));  // he set out on that very point
    m_iDeviationTic(0);
}

namespace {
// Carries out the other client's calls that have come and wait for their moment: the one on this runner, and those that
// end the half, after which nobody gains a base. Answers whether he is out.
bool CarryOutCalls(eEnterOrder runnerID) {
    using enum ePvPJudgeDecision;
    const auto calls = Single::GameState()->PvPDicJudgeDecision;  // a fielder who carries one out may change the list
    const auto IsRunnerOut = [](const auto& call) {
        return !call->bCheck && (call->eDecision == TagOut || call->eDecision == ForceOut);
    };
    int outs = Single::GameState()->m_iOutCount;
    for (const auto& [calledID, call] : calls) outs += IsRunnerOut(call);
    bool isOut = false;
    for (const auto& [calledID, call] : calls) {
        KXActionDefender* fielder = Single::Engine()->GetActionToDefender(call->eDefender);
        const bool isRunnerOut = IsRunnerOut(call);
        if (!fielder || call->bCheck || (calledID != runnerID && !(isRunnerOut && outs >= 3))) continue;
        fielder->PvPJudgeDecisionOfCatchBall(call.get());
        call->bCheck = true;
        isOut |= isRunnerOut || call->eDecision == FlyOut;
    }
    return isOut;
}
}  // namespace

void KXActionRunner::MNCtrlCheckRunToSafeBase(eBASE base) {
    if (!CheckExceptionToActive() || !CheckSafeToTagUp(base) || IsHeldByOther(base) ||
        GetBaseToSafeOfGameState() != BASE_NONE)
        return;
    WriteRecordToSafe(base);
    if (IsSafeAdvance()) HoldBase(base);
}
void KXActionRunner::SafeBase(eBASE base) {
    if (!CheckSafeToTagUp(base)) {
        if (base == BASE_HOME) SetAnimToStandIdle();
        return;
    }
    if (IsHeldByOther(base) || GetBaseToSafeOfGameState() != BASE_NONE || CarryOutCalls(Info()->eOrderID)) return;
    const bool forced = IsSafeAdvance();  // being there ends the advance
    WriteRecordToSafe(base);
    SendEventToSafe(base);
    if (forced) HoldBase(base);
}
bool KXActionRunner::CheckIdleToSafeBase(bool checksPeer) {
    if (!IsActiveRunner()) return false;
    const eBASE base = GetInBase();
    if (base == BASE_NONE || GetBaseToSafeOfGameState() == base || IsHeldByOther(base) || !CheckSafeToTagUp(base))
        return false;
    if (checksPeer && CarryOutCalls(Info()->eOrderID)) return false;
    const bool forced = IsSafeAdvance();
    WriteRecordToSafe(base);
    SendEventToSafe(base);
    if (forced && IsActiveRunner()) HoldBase(base);
    return true;
}

void KXActionRunner::WriteRecordToSafe(eBASE base) {
    KXActionHitter* batter = Single::Engine()->GetActionToNowHitter(false);
    if (batter == this) {
        batter->SetHitterSafeBase(base);
    } else if (batter && base != m_eBaseOfMainSafe()) {
        batter->SetSacrificeBunt();
    }
}
