#pragma once
// A side's line to the other client and to the server. A side without a peer has none.
#include "Script/Framework/MatchEnums.h"
#include "Script/Game.h"

namespace Network {
struct TcpGroupC2C;

class KXNetworkController {
public:
    virtual ~KXNetworkController() = default;
    virtual void Send(const TcpGroupC2C& packet) = 0;
    virtual void BatterRecord(int64_t iPlayerSeq, eWriteRecordToBatter eRecord, int iVolume) = 0;
    virtual void PitcherRecord(int64_t iPlayerSeq, eWriteRecordToPitcher eRecord, int iVolume) = 0;

    int64_t AccountIdx = 0;
};
}  // namespace Network
