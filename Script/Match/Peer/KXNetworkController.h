#pragma once
// A team's sender in a match over the relay. It lets a message through only while sending makes sense, stamps the
// peer messages, and gathers the small messages of a tick into one of each kind. Without a room it sends nothing.
#include "Script/Framework/MatchEnums.h"
#include "Script/Game.h"

namespace Tcp::PVP {
struct DefenderTargetPos;
struct FlowActionToSlowStopRunAim;
}  // namespace Tcp::PVP

namespace Network {

struct TcpGroupC2C;

class KXNetworkController {
public:
    explicit KXNetworkController(int64_t accountIdx) : AccountIdx(accountIdx) {}

    // Whether peer messages and ordinary messages for the relay may leave now. Statistics and the end of the match
    // are not subject to this.
    static bool IsItPossibleSend();
    void Send(const TcpGroupC2C& packet);

    // ---- gathered until the next flush. The computer's team, whose account is negative, reports only slow stops.
    void AddDefenderTargetPos(const Tcp::PVP::DefenderTargetPos& target);
    void AddFlowActionToSlowStopRunAim(const Tcp::PVP::FlowActionToSlowStopRunAim& stop);
    void BatterRecord(int64_t playerSeq, eWriteRecordToBatter record, int amount);
    void PitcherRecord(int64_t playerSeq, eWriteRecordToPitcher record, int amount);

    void FrameMove() { Flush(); }
    void Flush();
    void ForgetStatistics();

    const int64_t AccountIdx;

private:
    void FlushFielders();
    void FlushStatistics();
    void SendPing();

    int iSendIndex = 0;
    std::vector<std::shared_ptr<Tcp::PVP::DefenderTargetPos>> m_DefenderTargetPos;
    std::vector<std::shared_ptr<Tcp::PVP::FlowActionToSlowStopRunAim>> m_FlowActionToSlowStopRunAim;
    OrderedMap<int64_t, OrderedMap<eWriteRecordToPitcher, int32_t>> record_by_pitcher;
    OrderedMap<int64_t, OrderedMap<eWriteRecordToBatter, int32_t>> record_by_hitter;
    std::optional<double> mLastPingTime;  // seconds of the transport's clock
};

}  // namespace Network
