#pragma once
// All players of the match, by sequence number. Filled by whoever sets up a match, each side after its TeamData.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace PacketData {
struct CustomTeam;
}

class PlayerInfoTable : public KXBaseTable {
public:
    using ServerPlayers = std::vector<std::shared_ptr<PacketData::pd_PlayerInfo>>;
    using OwnedCards = std::vector<std::shared_ptr<PacketData::pd_PlayerData>>;

    void Initialize() override { m_Data.Clear(); }
    bool IsLoadTable() const override { return !m_Data.Empty(); }

    // Each throws when a number is registered already or stands twice in the list; nobody of the list is registered
    // then.
    bool AddPlayers(const ServerPlayers& players, int64_t teamUID, int userLevel);
    bool AddPlayers(const OwnedCards& players, int64_t teamUID, int userLevel, int16_t minLevel, int16_t maxLevel);
    bool AddPlayers(const PacketData::CustomTeam& customTeam);
    void AddExerciesPlayer(const OwnedCards& players, int64_t teamUID, int userLevel, bool isMe);

    std::shared_ptr<KXPlayerInfo> GetPlayerInfoData(int64_t playerSeq) const;  // throws when absent
    OrderedMap<int64_t, std::shared_ptr<KXPlayerInfo>>& Get_PlayerInfoDic() { return m_Data; }

private:
    void Register(std::vector<std::shared_ptr<KXPlayerInfo>> players);
    OrderedMap<int64_t, std::shared_ptr<KXPlayerInfo>> m_Data;

public:
    // Not called by the game itself.
    void AddPlayerInfoData(int64_t playerSeq, std::shared_ptr<KXPlayerInfo> info);
};
