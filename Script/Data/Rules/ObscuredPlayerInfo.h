#pragma once
// The server's record of a card and its ten stats, as a player model keeps them. Not obscured, despite the name.
#include "Script/Records/Cards.h"

namespace ClientGameData {

struct ObscuredPlayerStatData : PacketData::pd_PlayerStatData {
    ObscuredPlayerStatData() = default;
    ObscuredPlayerStatData(const PacketData::pd_PlayerStatData& stats) : pd_PlayerStatData(stats) {}
};

}  // namespace ClientGameData

struct ObscuredPlayerInfo {
    std::shared_ptr<PacketData::pd_PlayerData> Data;
    std::shared_ptr<ClientGameData::ObscuredPlayerStatData> Stats;

    ObscuredPlayerInfo() = default;
    ObscuredPlayerInfo(const PacketData::pd_PlayerInfo& info)  // shares the data, copies the stats
        : Data(info.Data),
          Stats(info.Stats ? std::make_shared<ClientGameData::ObscuredPlayerStatData>(*info.Stats) : nullptr) {}
};
