#pragma once
// The leagues: by trophies, by ranking points with their seasons, and the ranking of the world.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/Data/Tables/Records/PlayerCards.h"

class LeagueInfoTable : public KXFileTable<LeagueInfoTable> {
public:
    LeagueInfoTable() : KXFileTable("League") {}
    void Read(KXTableFile& file);
    const std::vector<StaticData::sd_LeagueInfo>& Get_LeagueInfoList();
    const StaticData::sd_LeagueInfo* Get_League(int trophies);  // below the first league: the last
    int Get_LeagueTier(int trophies);
    const StaticData::sd_LeagueInfo* Get_LeagueByIDN(int leagueIDN) const;  // or none
    RowList<StaticData::sd_LeagueInfo> m_Data;                              // by rising cut line, without hidden ones
};

class VexorLeagueTable : public KXFileTable<VexorLeagueTable> {
public:
    VexorLeagueTable() : KXFileTable("VexorLeague") {}
    void Read(KXTableFile& file);
    const std::vector<StaticData::sd_VexorReward>& Rewards();
    const StaticData::sd_VexorLeagueSeason* GetSeason(DateTime now) const;  // the running or else the next one, or none
    const StaticData::sd_VexorLeagueSeason* GetSeasonByNext_State_Change_at(DateTime nextStateChangeAt) const;
    const StaticData::sd_VexorReward* GetReward(int idx) const {
        return FindRow(m_Rewards, &StaticData::sd_VexorReward::IDN, idx);
    }
    const StaticData::sd_VexorReward* RewardFor(int64_t rank, int64_t members) const;  // none: that rank earns nothing
    static int64_t TopPercent(int64_t rank, int64_t members);                          // rounded up; 0 without members
    const StaticData::sd_VexorLeagueMatching* GetMatching(int rankingPoint) const;     // below the first rule: the last
    const StaticData::sd_VexorLeagueSlotInfo* FindSlot(int slotIDN) const {
        return FindRow(m_Slots, &StaticData::sd_VexorLeagueSlotInfo::SlotIDN, slotIDN);
    }
    const StaticData::sd_VexorLeagueSlotInfo* NextOpenSlot(std::span<const int> openSlot,
                                                           eVexorLeagueBenchSlotType slotType) const;

    int GetRewardPercent = 0;  // the last percentage of the ranking that is rewarded
    RowList<StaticData::sd_VexorReward> m_Rewards;
    RowList<StaticData::sd_VexorLeagueMatching> m_Matchings;  // by rising points
    RowList<StaticData::sd_VexorLeagueSeason> m_Seasons;      // by start
    RowList<StaticData::sd_VexorLeagueSlotInfo> m_Slots;
};

class WorldClassTable : public KXFileTable<WorldClassTable> {
public:
    using RewardInfo = StaticData::sd_WorldClassRankRewardInfo;

    WorldClassTable() : KXFileTable("WorldClass") {}
    void Read(KXTableFile& file);
    const std::vector<RewardInfo>& Get_RankRewardInfoList();
    const RewardInfo* Get_RankRewardInfo(int id) const {
        return FindRow(mListRankRewardInfo, &RewardInfo::RewardIDN, id);
    }
    const RewardInfo* Get_RankRewardInfoByRank(int64_t rank) const;
    std::vector<const RewardInfo*> Get_RankRewardInfoByReward(pe_ItemType itemType, std::string_view itemIdn) const;
    std::string Get_StadiumName(int id) const;
    static eStadium Get_Stadium(int id);
    std::string Get_StadiumIcon(int id) const;
    std::string Get_RewardName(const RewardInfo& rewardInfo, int index, bool isRankText) const;
    static std::string ToString_RankInfo(const RewardInfo& rewardInfo);  // "#4~10"
    static std::string ToString_RankInfo(const std::vector<const RewardInfo*>& rewards);
    RowList<RewardInfo> mListRankRewardInfo;
    RowList<StaticData::sd_WorldClassStadiumInfo> mListStadiumInfo;
};
