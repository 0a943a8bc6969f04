#include "Script/Match/Action/KXActionHitterMN.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/RunnerPass.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/PacketDataExtensions.h"
#include "Script/Match/Peer/Roles.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"

using namespace Tcp::PVP;

bool KXActionHitterMN::Sends() const { return m_eHitterCtrlMode == eActionCtrlMode::PvPMN && Roles::IsRunnersStep(); }

bool KXActionHitterMN::SetAnimToRun(const RunParam& runParam) {
    if (!Sends() || !IsActiveRunner()) return KXActionHitter::SetAnimToRun(runParam);
    C2C_Run message;
    message.RunParam = PacketDataExtensions::ToPacketData(runParam);
    if (!KXActionHitter::SetAnimToRun(runParam)) return false;  // the other client's runner might not refuse it
    message.iSeqId = Info()->PlayerSeq;
    message.bHitStep = Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay);
    message.vPos = Actor->GetPosition();
    Send(message);
    return true;
}

bool KXActionHitterMN::SetAnimToTurn(eBASE turnBase) {
    if (!KXActionHitter::SetAnimToTurn(turnBase)) return false;
    C2C_RunUturn message;
    message.iSeqId = Info()->PlayerSeq;
    message.bIsLineToTurn = m_bIsLineToTurn;
    message.vDirection = m_vDirection();
    message.eTurnBase = m_eBaseOfTurn();
    message.fDecreaseSpeedAtRunning = m_fDecreaseSpeedAtRunning;
    message.vPos = Actor->GetPosition(true);
    if (Sends()) Send(message);
    return true;
}

void KXActionHitterMN::SetAnimToStop(eRunnerTypeToRun runType, eRunnerTypeToStop stopType) {
    if (Sends() && IsActiveRunner()) {
        C2C_RunStop message;
        message.iSeqId = Info()->PlayerSeq;
        message.eRun = NameOf(m_eRunType());
        message.eStop = NameOf(stopType);
        message.vPos = Actor->GetPosition();
        Send(message);
    }
    KXActionHitter::SetAnimToStop(runType, stopType);
}

void KXActionHitterMN::SendArrival(int pass, eBASE base, eBASE destination) {
    if (!Sends()) return;
    C2C_RunPos place;
    place.listPos.Set(Info()->PlayerSeq, Actor->GetPosition(true));
    Send(place);
    C2C_RenewDest message;
    message.iPass = pass;
    message.eNext = base;
    message.eDest = destination;
    message.eOrder = Info()->eOrderID;
    Send(message);
}

SendReNewTargetDestInfo KXActionHitterMN::RenewToTargetDest() {
    const SendReNewTargetDestInfo result = KXActionHitter::RenewToTargetDest();
    if (result.iPass != RunnerPass::NotThere) SendArrival(result.iPass, result.eBaseOfNext, m_eBaseOfDest());
    return result;
}

bool KXActionHitterMN::CheckIdleToSafeBase(bool checksPeer) {
    if (!Sends()) return KXActionHitter::CheckIdleToSafeBase(checksPeer);
    const eBASE base = GetInBase();
    if (!KXActionHitter::CheckIdleToSafeBase(true)) return false;
    SendArrival(RunnerPass::StandingSafe, base, eBASE::BASE_NONE);
    return true;
}

void KXActionHitterMN::AcrobaticsPlateSafeBase() {
    if (!Sends() || Single::GameState()->IsRunner(Info()->eOrderID) || std::exchange(m_bAcrobaticsPlateSafeBase, true))
        return;
    SendArrival(RunnerPass::StandingSafe, eBASE::BASE_HOME, eBASE::BASE_NONE);
}

bool KXActionHitterMN::CheckIdleToTagUp() {
    if (!KXActionHitter::CheckIdleToTagUp()) return false;
    C2C_PossibleTagUp message;
    message.iSeqId = Info()->PlayerSeq;
    if (Sends()) Send(message);
    return true;
}
