#pragma once
// The world ranking: this season's list, past seasons' lists, the top rankers' line-ups and the account's own ranks.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Rankings.h"
#include "Script/Session/PlayerPrefsInfo.h"

namespace ClientGameData {

class WorldClass : public BaseData {
public:
    using Ranking = std::shared_ptr<PlayerPrefsInfo::WorldClassRanking>;
    using Lineup = Records<PacketData::pd_PlayerInfo>;
    static constexpr int NoRank = INT32_MAX;
    static constexpr int CurrentSeason = 0;  // in place of a season id

    void SetData(ConnectAck& answer) override;

    // ---- the lists
    Ranking Set_Ranking(const PacketData::pd_WorldClassSeasonRankData& page, int seasonID = CurrentSeason);
    void Update_Ranking(int64_t myRank) { WorldClassRankData->my_rank = myRank; }
    // An empty record when none is held. With isPrevSeason, season 0 means the previous season.
    Ranking Get_RankData(int seasonID, bool isPrevSeason = false) const;
    std::shared_ptr<PacketData::pd_WorldClassRankingData> Get_SeasonRankingInfo(int64_t rank,
                                                                                int seasonID = CurrentSeason) const;
    // Whether these ranks of a past season are held, in memory or on this device.
    bool Load_PrevSeasonRank(int seasonID, int64_t firstRank, int64_t count);
    bool IsRefreshRankingList() const;
    void UpdateRefreshTime();

    // ---- the hall of fame
    const Lineup* Get_TopRankerLineup(int64_t accountIdx) const { return m_lineups.Find(accountIdx); }
    void Add_RankerLineup(const OrderedMap<int64_t, Lineup>& lineups);
    bool isAlramHallOfFame() const { return WorldClassSaveData && WorldClassSaveData->Show_HallOfFame != PrevSeason; }
    void Set_AlramHallOfFame();

    // Moves the match to the stadium that the better of the two players earned last season, if he earned one. The
    // owner's name changes only when that is the account.
    void ChangeStadium(int64_t opponentPrevRank, eStadium& stadium, std::string& ownerName) const;

    int Season = 0;
    int PrevSeason = 0;  // 0 in the ranking's first season
    int PrevSeasonMyRank = NoRank;
    const Ranking WorldClassRankData = std::make_shared<PlayerPrefsInfo::WorldClassRanking>();
    std::optional<PlayerPrefsInfo::WorldClassSaveData> WorldClassSaveData;  // whoever changes it saves it

private:
    bool IsCurrent(int seasonID) const { return seasonID == CurrentSeason || seasonID == Season; }

    OrderedMap<int, Ranking> m_pastSeasons;
    OrderedMap<int64_t, Lineup> m_lineups;
    std::optional<DateTime> m_refreshedAt;

public:
    // Not called by the game itself.
    PlayerPrefsInfo::WorldClassRanking::Entries ListRankData() const { return WorldClassRankData->RankList(); }
};

struct WorldClassExtension {
    // Writes the account's present picture, frame, club and social id into its own entry.
    static void UpdateMyRankData(PacketData::pd_WorldClassRankData& entry);
};

}  // namespace ClientGameData
