#pragma once
// The account's player cards, and the show list: a copy of their data that lags behind while rewards are presented.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/PlayerInfo.h"

namespace ClientGameData {

class PlayersBaseInfo : public BaseData {
public:
    using PlayerInfo = ClientGameData::PlayerInfo;
    using Card = std::shared_ptr<PlayerInfo>;

    void SetData(ConnectAck& answer) override;

    Card GetPlayerDataBySeq(int64_t seq) const;  // or none
    // A temporary card stands in for one that isn't owned: at the base level of its grade, without copies.
    Card GetPlayerDataByIdn(int cardID, bool isTemporaryCreate = false) const;
    std::vector<Card> GetPlayerDataByPosition(eGroupPosition group) const;
    bool IsNewCard() const;
    void MarkNew(PlayerInfo& card, bool isNew) const;  // outlasts a restart
    bool IsOpenShardShop() const;

    Card RecruitPlayer(const PacketData::pd_PlayerReward& reward);
    Card LevelUp(const PacketData::pd_PlayerInfo& result);  // none for a card that isn't owned
    void SetShard(int64_t playerSeq, int64_t count);

    void CopyShowList();
    std::shared_ptr<PacketData::pd_PlayerData> GetPlayerDataByShowList(int cardID) const;  // or none
    std::shared_ptr<PacketData::pd_PlayerData> RecruitPlayerByShowList(const PacketData::pd_PlayerReward& reward);

    void ApplyBoosts();  // gives every card the level of the boosts that run now

    std::vector<Card> mList;

private:
    void KeepUpWith(const PlayerInfo& card);

    Records<PacketData::pd_PlayerData> m_showList;
};

}  // namespace ClientGameData
