#include "Script/Match/Peer/KXNetworkController.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "engine/net/Transport.h"

using namespace Tcp::PVP;

namespace Network {

namespace {
constexpr double mIntervalPingTime = 3;  // seconds

KXPvPMgr& Relay() { return *KXPvPMgr::Instance(); }
}  // namespace

bool KXNetworkController::IsItPossibleSend() {
    return Relay().IsReadyToSend() && !Relay().bPause && Single::GameStep()->GetCurrentStep() < eGameStep::EndGame;
}

void KXNetworkController::Send(const TcpGroupC2C& packet) {
    if (!IsItPossibleSend()) return;
    const auto stamped = std::dynamic_pointer_cast<TcpGroupC2C>(DeepCopyOf(packet));
    stamped->sendFiexdFrame = Single::Engine()->m_lFixedUpdateCount;
    stamped->SendPing = Relay().GetPing();
    stamped->sendindex = iSendIndex++;
    Relay().GroupPVP->Send(AccountIdx, stamped);
}

// ---- batches

void KXNetworkController::AddDefenderTargetPos(const DefenderTargetPos& target) {
    if (AccountIdx >= 0) m_DefenderTargetPos.push_back(std::make_shared<DefenderTargetPos>(target));
}
void KXNetworkController::AddFlowActionToSlowStopRunAim(const FlowActionToSlowStopRunAim& stop) {
    m_FlowActionToSlowStopRunAim.push_back(std::make_shared<FlowActionToSlowStopRunAim>(stop));
}
void KXNetworkController::BatterRecord(int64_t playerSeq, eWriteRecordToBatter record, int amount) {
    if (AccountIdx >= 0) record_by_hitter[playerSeq][record] += amount;
}
void KXNetworkController::PitcherRecord(int64_t playerSeq, eWriteRecordToPitcher record, int amount) {
    if (AccountIdx >= 0) record_by_pitcher[playerSeq][record] += amount;
}

void KXNetworkController::Flush() {
    FlushFielders();
    FlushStatistics();
    SendPing();
}

void KXNetworkController::FlushFielders() {
    const auto flush = [this](auto message, auto& batch) {
        message.list = std::exchange(batch, {});
        message.IgnoreFrame = true;
        Send(message);
    };
    if (!m_DefenderTargetPos.empty()) flush(C2C_DefenderTargetPos(), m_DefenderTargetPos);
    if (!m_FlowActionToSlowStopRunAim.empty()) flush(C2C_FlowActionToSlowStopRunAim(), m_FlowActionToSlowStopRunAim);
}

void KXNetworkController::FlushStatistics() {
    if (record_by_hitter.Empty() && record_by_pitcher.Empty()) return;
    // What is counted while the match is held belongs to a play that the relay's record undoes.
    if (!Relay().IsReadyToSend() || Single::GameStep()->IsCurrentStep(eGameStep::TimeOutWait))
        return ForgetStatistics();
    // The opponent reports his own players. If he drops out, this client does it, for the whole play.
    const bool isHisToReport = !KXHardKXT::IsSinglePvPMode() && !Relay().IsOpponentDelay();
    if (isHisToReport && !Single::GameInfo()->IsUserTeam(AccountIdx)) return;
    const auto send = [this](auto message) {
        message.account_idx = AccountIdx;
        message.record_by_hitter = std::exchange(record_by_hitter, {});
        Relay().GroupPVP->Send(std::move(message));
    };
    // Of an opponent who drops out as the sides change, his pitcher's last out is still to be sent.
    if (Single::Engine()->IsAttackToTeam(AccountIdx) && record_by_pitcher.Empty()) return send(C2S_RecordAddAttacker());
    C2S_RecordAddDefender message;
    message.record_by_pitcher = std::exchange(record_by_pitcher, {});
    send(std::move(message));
}

void KXNetworkController::ForgetStatistics() {
    record_by_hitter.Clear();
    record_by_pitcher.Clear();
}

void KXNetworkController::SendPing() {
    const KXGamePlayData& match = *Single::GameInfo();
    const bool showsPing = match.FriendlyMode || match.m_eGameMode == eGameMode::VexorLeague;
    if (!showsPing || !Relay().IsReadyToSend() || !match.IsUserTeam(AccountIdx)) return;
    const double now = TheTransport().Now();
    Relay().Facts.userPing = Relay().GetPingTime();
    if (mLastPingTime && now - *mLastPingTime <= mIntervalPingTime) return;
    mLastPingTime = now;
    C2C_Ping message;
    message.ping = Relay().GetPingTime();
    Send(message);
}

}  // namespace Network
