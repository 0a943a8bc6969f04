#pragma once
// One player card: an owned one, which PlayersBaseInfo holds, or one that is made only to be shown.
#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Rules/ObscuredPlayerInfo.h"
#include "Script/Data/Tables/Records/PlayerCards.h"

namespace ClientGameData {

class PlayerInfo {
public:
    PlayerInfo();
    void SetUserPlayer(std::shared_ptr<PacketData::pd_PlayerData> playerData, int userLevel);  // another user's

    const StaticData::sd_PlayerCard* Table() const;  // none for an id that the card table lacks
    eCardGrade Grade() const { return Table() ? Table()->CardGrade : eCardGrade::Invalid; }
    int OriginLevel() const { return std::min<int>(m_pd_PlayerData->player_level, TopCardLevel); }  // without boost
    int Level() const { return isBoost() ? m_boostLevel : OriginLevel(); }
    bool isBoost() const { return m_boostLevel != 0; }
    void SetBoostLevel(int level);  // has effect only while a boost runs for this card
    int64_t SavedShard() const { return m_owned ? m_owned->saved_shard : 0; }

    // `copies` count as if the card held them in addition to its own.
    int RemainCardCount(int copies = 0) const;  // copies wanted up to the top level; negative for a surplus
    bool IsEnableLevelUp(int copies = 0) const;
    bool IsMaxLevel() const { return OriginLevel() == TopCardLevel; }
    bool IsShardUpgardeLevel() const { return OriginLevel() >= ShardLevel; }
    bool IsMaxCardCount() const;  // the next upgrade needs no more copies

    std::shared_ptr<PacketData::pd_PlayerData> m_pd_PlayerData;  // never none
    bool m_IsNew = false;

private:
    friend class PlayersBaseInfo;
    void Own(std::shared_ptr<PacketData::pd_PlayerInfo> record);
    void SetUnowned(int cardID, int level, int copies);
    const StaticData::sd_CardUpgrade* UpgradeRow() const;

    std::shared_ptr<PacketData::pd_PlayerInfo> m_owned;  // its entry in the login answer; none when not owned
    ObscuredPlayerStatData m_unownedStat;
    int m_boostLevel = 0;
    mutable std::optional<const StaticData::sd_PlayerCard*> m_table;

public:
    // Not called by the game itself.
    void SetTutorial(int cardID);
    ObscuredPlayerStatData Stat() const;
};

}  // namespace ClientGameData
