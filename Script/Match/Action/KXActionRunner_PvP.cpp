// Runs that another client has decided, carried out here.
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionRunner.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/RunnerPass.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Network/Messages/Peer.h"

using enum eBASE;

void KXActionRunner::PvPRenewToTargetDest2(int passPoint, eBASE nextBase, eBASE goalBase) {
    m_eBaseOfDest(goalBase);
    m_eBaseOfNext(nextBase);
    if (nextBase != BASE_HOME) MNCtrlCheckRunToSafeBase(nextBase);
    if (passPoint == RunnerPass::Stopped) {
        m_eBaseOfDest(nextBase);
        return;
    }
    SendEventToSafe(nextBase);
    if (passPoint == RunnerPass::HoldsBase) HoldBase(nextBase);
    if (passPoint == RunnerPass::RanOn) RunOnFrom(nextBase);
}
void KXActionRunner::PvPCheckIdleToSafeBase(eBASE base) {
    if (Actor->RecordToHitter.IsHitOut() || GetBaseToSafeOfGameState() == base) return;
    const bool forced = IsSafeAdvance();
    WriteRecordToSafe(base);
    SendEventToSafe(base);
    if (forced && IsActiveRunner()) HoldBase(base);
}
bool KXActionRunner::SetPvPAnimToTurn(const Tcp::PVP::C2C_RunUturn& turn) {
    if (!CheckExceptionToAnimTurn(turn.eTurnBase)) return false;
    TimeScale = 0.8f;
    m_bIsLineToTurn = turn.bIsLineToTurn;
    m_vDirection(turn.vDirection);
    m_eBaseOfTurn(turn.eTurnBase);
    m_fDecreaseSpeedAtRunning = turn.fDecreaseSpeedAtRunning;
    ChangeToState(eStateToRunner::Run_Uturn, 0.15f);
    return true;
}
