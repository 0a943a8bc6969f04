#pragma once

// Rows of the tables of events, clubs, leagues and rankings.

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/ProvideItem.h"

namespace StaticData {

// One event mode with its time window, its lives, its mission condition and its rewards.
struct sd_EventMode : Record {
    int32_t EventIDN{};
    DateTime StartAt, EndAt;
    eEventModeType EventType{};
    int32_t LifeCount{};  // a lost match costs one
    eEventModeCondition Condition{};
    std::string Rewards;  // "[[1,Gold,500],[2,Common_Chest,1]]": wins, kind, amount
    FIELDS(EventIDN, StartAt, EndAt, EventType, LifeCount, Condition, Rewards)
};

// The player cards that may not be fielded in one event mode.
struct sd_EventModeBanPlayer : Record {
    eEventModeType EventType{};
    std::string BanPlayerIDN;  // the banned cards' ids, separated by commas, with "[" and "]" around them
    std::vector<int32_t> m_BanPlayerIDN;
    FIELDS(EventType, BanPlayerIDN)
    MORE_FIELDS(m_BanPlayerIDN)

    void Restructure();  // fills m_BanPlayerIDN after loading
};

// One mission of an event promotion.
struct sd_EventPromotionQuest : Record {
    int32_t QuestIDN{};     // the mission's key
    std::string QuestID;    // localization key of the mission's text
    bool IsDefaultQuest{};  // nothing reads it
    int32_t LeagueConMin{}, LeagueConMax{};
    int32_t QuestDurationDay{};  // days until a claimed mission comes back
    std::string Condition;       // the mission's type
    std::string ConditionItemType, ConditionParam1;
    int32_t ConditionCount{};  // the count to reach
    std::string Thumb, FixRewardType, RewardIDN;
    int32_t RewardValue{};  // amount of the normal reward
    std::string Reward2IDN;
    int32_t Reward2Value{};  // amount of the rare reward
    FIELDS(QuestIDN, QuestID, IsDefaultQuest, LeagueConMin, LeagueConMax, QuestDurationDay, Condition,
           ConditionItemType, ConditionParam1, ConditionCount, Thumb, FixRewardType, RewardIDN, RewardValue, Reward2IDN,
           Reward2Value)

    int32_t GetRewardCount(bool normal) const { return normal ? RewardValue : Reward2Value; }
};

// One league tier of the club league.
struct sd_ClubLeague : Record {
    int32_t ClubLeagueUIDN{};  // the row's key
    int32_t ClubLeagueIDN{};
    std::string ClubLeague;     // league and tier: "Bronze3"
    int32_t CutLine{};          // lowest league-point total of the tier
    int32_t AddTrophy1st{};     // league points for finishing 1st
    int32_t AddTrophy2nd{};     // league points for finishing 2nd
    int32_t AddTrophy3rd{};     // league points for finishing 3rd
    int32_t AddTrophy4th{};     // league points for finishing 4th
    int32_t AddTrophy5th{};     // league points for finishing 5th
    int32_t AddTrophyWins{};    // league points per win
    bool NonReservedPenalty{};  // nothing reads it
    int32_t Tire{};             // the tier
    eClubLeague League{};
    FIELDS(ClubLeagueUIDN, ClubLeagueIDN, ClubLeague, CutLine, AddTrophy1st, AddTrophy2nd, AddTrophy3rd, AddTrophy4th,
           AddTrophy5th, AddTrophyWins, NonReservedPenalty)
    MORE_FIELDS(Tire, League)

    void SetLeagueInfo();  // League and Tire from the name, after loading
};

// The factor by which a player's own league tier scales the card counts of the club-league reward chest.
struct sd_ClubLeagueReward : Record {
    int32_t LeagueIDN{};         // the player's league tier
    float UserLeagueMultiply{};  // factor on the chest's card counts
    FIELDS(LeagueIDN, UserLeagueMultiply)
};

// How a club's final place scales its members' club-league reward chest.
struct sd_ClubRankReward : Record {
    int32_t ClubLeagueRank{};              // the club's place
    float RankRewardMultiply{};            // factor on the chest's card counts
    int32_t RankRewardLegendaryPercent{};  // added to the chest's legendary chance, on the chest's scale
    FIELDS(ClubLeagueRank, RankRewardMultiply, RankRewardLegendaryPercent)
};

// One season of the ranked league with its start, calculation and end times.
struct sd_VexorLeagueSeason : Record {
    int32_t VexorLeagueSeasonIDN{};
    std::string VexorLeagueSeasonID;
    DateTime VexorLeagueSeasonStartTime;
    DateTime VexorLeagueCalculateTime;  // calculation time of the season
    DateTime VexorLeagueSeasonEndTime;
    eVexorLeagueSeasonType VexorLeagueSeasonType{};
    int32_t DetailSeq{};
    FIELDS(VexorLeagueSeasonIDN, VexorLeagueSeasonID, VexorLeagueSeasonStartTime, VexorLeagueCalculateTime,
           VexorLeagueSeasonEndTime, VexorLeagueSeasonType, DetailSeq)
};

// The matchmaking settings of one band of ranking points in the ranked league. Of its times and search values only
// MatchingTimeMax and MaxSearchCount are read.
struct sd_VexorLeagueMatching : Record {
    int32_t VexorLeagueUIDN{};
    int32_t AccumulateVLMP{};  // lowest ranking-point total of the band
    int32_t MatchingWaitTime{}, RegionMatchingTime{}, MatchingTimeMin{};
    int32_t MatchingTimeMax{};  // seconds; the search lasts MaxSearchCount times as long
    int32_t SearchValue{}, SearchMin{}, SearchMax{}, MaxSearchCount{};
    FIELDS(VexorLeagueUIDN, AccumulateVLMP, MatchingWaitTime, RegionMatchingTime, MatchingTimeMin, MatchingTimeMax,
           SearchValue, SearchMin, SearchMax, MaxSearchCount)
};

// One bench slot of the ranked-league line-up.
struct sd_VexorLeagueSlotInfo : Record {
    int32_t SlotIDN{};  // the row's key
    eVexorLeagueBenchSlotType SlotType{};
    eGoodsType GoodsType{};  // currency of the price that opens the slot
    int32_t GoodsValue{};    // that price
    FIELDS(SlotIDN, SlotType, GoodsType, GoodsValue)
};

// One bracket of the ranked league's ranking rewards, with up to two reward items.
struct sd_VexorReward : PacketData::AProvideItem {
    int32_t IDN{};              // the row's key
    int32_t Rank{};             // last place of the bracket
    bool IsPercent{};           // Rank is a percentage, shown with "%" after it
    pe_ItemType ItemType1{};    // kind of the first item
    std::string GiveItemType1;  // the first item's id
    std::string ItemValue1;     // the first item's count
    pe_ItemType ItemType2{};    // the same for the second item
    std::string GiveItemType2, ItemValue2;
    std::string RankTierLocal;  // localization key of the bracket's rank-tier name
    FIELDS_AFTER(PacketData::AProvideItem, IDN, Rank, IsPercent, ItemType1, GiveItemType1, ItemValue1, ItemType2,
                 GiveItemType2, ItemValue2, RankTierLocal)

    std::string GetFiledName_Type() const override { return "ItemType{0}"; }
    std::string GetFiledName_Idn() const override { return "GiveItemType{0}"; }
    std::string GetFiledName_Count() const override { return "ItemValue{0}"; }
    int32_t GetTypeCount() const override { return 2; }
};

// The rewards of one band of world-ranking places, with up to four items.
struct sd_WorldClassRankRewardInfo : PacketData::AProvideItem {
    int32_t RewardIDN{};      // the row's key
    int32_t RankRangeMin{};   // first place of the band
    int32_t RankRangeMax{};   // last place of the band, included
    pe_ItemType Item1Type{};  // kind of the first item
    std::string Item1IDN;     // the first item's id
    std::string Item1Count;   // the first item's count
    pe_ItemType Item2Type{};  // the same for the second item
    std::string Item2IDN, Item2Count;
    pe_ItemType Item3Type{};  // the third
    std::string Item3IDN, Item3Count;
    pe_ItemType Item4Type{};  // the fourth
    std::string Item4IDN, Item4Count;
    FIELDS_AFTER(PacketData::AProvideItem, RewardIDN, RankRangeMin, RankRangeMax, Item1Type, Item1IDN, Item1Count,
                 Item2Type, Item2IDN, Item2Count, Item3Type, Item3IDN, Item3Count, Item4Type, Item4IDN, Item4Count)

    std::string GetFiledName_Type() const override { return "Item{0}Type"; }
    std::string GetFiledName_Idn() const override { return "Item{0}IDN"; }
    std::string GetFiledName_Count() const override { return "Item{0}Count"; }
    int32_t GetTypeCount() const override { return 4; }
};

// One stadium that the world ranking gives as a reward.
struct sd_WorldClassStadiumInfo : Record {
    int32_t StadiumIDN{};  // the row's key
    std::string StadiumName;
    std::string Icon;  // sprite name of the stadium's icon
    FIELDS(StadiumIDN, StadiumName, Icon)
};

}  // namespace StaticData

// One club gift.
struct sd_ClubGiftData : Record {
    int32_t ID{};
    std::string ProductID, PackageID;
    eClubGiftType Category{};
    eGoodsType RewardType{};
    int32_t RewardValue{};
    FIELDS(ID, ProductID, PackageID, Category, RewardType, RewardValue)
};
