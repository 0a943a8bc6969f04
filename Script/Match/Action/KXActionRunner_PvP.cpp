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

void KXActionRunner::PvPRenewToTargetDest2(int iPass, eBASE eNext, eBASE eDest) {
    m_eBaseOfDest(eDest);
    m_eBaseOfNext(eNext);
    if (eNext != BASE_HOME) MNCtrlCheckRunToSafeBase(eNext);
    if (iPass == RunnerPass::Stopped) {
        m_eBaseOfDest(eNext);
        return;
    }
    SendEventToSafe(eNext);
    if (iPass == RunnerPass::HoldsBase) HoldBase(eNext);
    if (iPass == RunnerPass::RanOn) RunOnFrom(eNext);
}
void KXActionRunner::PvPCheckIdleToSafeBase(eBASE eInBase) {
    if (Actor->RecordToHitter.IsHitOut() || GetBaseToSafeOfGameState() == eInBase) return;
    const bool bForced = IsSafeAdvance();
    WriteRecordToSafe(eInBase);
    SendEventToSafe(eInBase);
    if (bForced && IsActiveRunner()) HoldBase(eInBase);
}
bool KXActionRunner::SetPvPAnimToTurn(const Tcp::PVP::C2C_RunUturn& pUtrun) {
    if (!CheckExceptionToAnimTurn(pUtrun.eTurnBase)) return false;
    TimeScale = 0.8f;
    m_bIsLineToTurn = pUtrun.bIsLineToTurn;
    m_vDirection(pUtrun.vDirection);
    m_eBaseOfTurn(pUtrun.eTurnBase);
    m_fDecreaseSpeedAtRunning = pUtrun.fDecreaseSpeedAtRunning;
    ChangeToState(eStateToRunner::Run_Uturn, 0.15f);
    return true;
}
