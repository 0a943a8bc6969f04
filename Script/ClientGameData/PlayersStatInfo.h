#pragma once
// The stats of the owned cards, with boosts and the bonus of the account's level.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Rules/ObscuredPlayerInfo.h"

namespace ClientGameData {

class PlayersStatInfo : public BaseData {
public:
    void SetData(ConnectAck& /*answer*/) override { Recompute(); }

    void Recompute();  // of every card; notifies

private:
    void Compute();

    OrderedMap<int64_t, ObscuredPlayerStatData> m_stats;
    int m_userLevel = 0;  // for which they were computed

public:
    // Not called by the game itself.
    ObscuredPlayerStatData GetStat(int64_t playerSeq);  // all 0 for a card that isn't owned
};

}  // namespace ClientGameData
