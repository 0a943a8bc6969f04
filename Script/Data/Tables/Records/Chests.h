#pragma once

// Rows of the tables of chests, quests, achievements and trophies.

#include "Script/Game.h"
#include "Script/Records/ProvideItem.h"

namespace StaticData {

// One reward chest with its gold, gem and card contents.
struct sd_RewardChest : Record {
    static constexpr int32_t Certain = 100000, RatePerPercent = 1000;  // chances are thousandths of a percent

    int32_t ChestIDN{};
    std::string ChestType;      // the name of an eChestType member
    int32_t ConditionLeague{};  // league tier for which the chest is given
    int32_t CoolTime{};         // opening time in seconds
    int32_t GoldMin{};          // least gold
    int32_t GoldMax{};          // most gold
    int32_t DiaPer{};           // chance of gems
    int32_t DiaMin{};           // least gems
    int32_t DiaMax{};           // most gems
    int32_t CommonPer{};        // chance of Common cards
    int32_t RarePer{};          // chance of Rare cards, on the same scale
    int32_t EpicPer{};          // chance of Epic cards, on the same scale
    int32_t LegendaryPer{};     // chance of Legendary cards, on the same scale
    int32_t CommonCount{};      // number of Common cards
    int32_t RareCount{};        // number of Rare cards
    int32_t EpicCount{};        // number of Epic cards
    int32_t LegendaryCount{};   // number of Legendary cards
    bool FixedReward{};         // the chest draws no cards by chance
    std::string PlayerList;     // ids of cards that it gives without drawing: "[101,102]"
    std::string PlayerCount;    // copies of each, by its grade from common to legendary
    FIELDS(ChestIDN, ChestType, ConditionLeague, CoolTime, GoldMin, GoldMax, DiaPer, DiaMin, DiaMax, CommonPer, RarePer,
           EpicPer, LegendaryPer, CommonCount, RareCount, EpicCount, LegendaryCount, FixedReward, PlayerList,
           PlayerCount)

    int32_t GetRate(eCardGrade grade) const;
    int32_t GetAcquireCardCount(eCardGrade grade, bool fixed) const;  // fixed: 0 unless such cards are certain
    int32_t GetCardCount_FixedPlayer(eCardGrade grade) const;         // from PlayerCount
};

// The price of creating a quest in one league.
struct sd_QuestCreate : Record {
    int32_t League_condition{};
    int32_t Create_cost{};  // price
    FIELDS(League_condition, Create_cost)
};

// One price rule for replacing a quest.
struct sd_QuestReplace : Record {
    std::string ReplaceType;
    int32_t DailyFreeReplaceCount{};  // free replacements a day
    eGoodsType ReplaceCurrent{};      // currency of a paid replacement
    int32_t ReplaceCost{};            // price of a paid replacement
    FIELDS(ReplaceType, DailyFreeReplaceCount, ReplaceCurrent, ReplaceCost)
};

// One step of an achievement.
struct sd_Achievement : Record {
    int32_t AchieveIDN{};            // the step's key
    std::string AchieveID;           // localization key of the title
    eAchievementType AchieveType{};  // group of the achievement, shown by its icon
    bool AchieveVisible{};           // false keeps the row out of the achievement list
    bool AchieveActive{};
    int32_t AchieveOrder{};             // the achievement that the step belongs to
    eAchievementCondition Condition{};  // what is counted
    int32_t ConditionCount{};           // the count to reach
    std::string Thumb;                  // sprite name of the achievement's icon
    pe_ItemType RewardType{};
    eGoodsType RewardID{};    // which goods, if the reward is goods
    int32_t RewardCardInt{};  // else the id of the item
    int32_t RewardCount{};    // amount of the reward
    std::string RewardIcon;   // sprite name of the reward's icon, for the other kinds of reward
    FIELDS(AchieveIDN, AchieveID, AchieveType, AchieveVisible, AchieveActive, AchieveOrder, Condition, ConditionCount,
           Thumb, RewardType, RewardID, RewardCardInt, RewardCount, RewardIcon)
};

// One reward on a league's trophy road, reached at a trophy score.
struct sd_TrophyReward : Record {
    int32_t RewardIDN{};  // names the reward when it is claimed and in the player's list of rewards taken
    int32_t SeasonLP{};   // trophy score from which the reward can be claimed
    std::string RewardLeague;
    pe_ItemType ItemType{};  // kind of reward
    std::string RewardType;  // what is given
    int32_t RewardCount{};   // amount of the reward
    FIELDS(RewardIDN, SeasonLP, RewardLeague, ItemType, RewardType, RewardCount)
};

// One time window of upper-league trophy rewards.
struct sd_TrophyRewardSet : Record {
    int32_t SetIDN{};  // the set's key
    std::string RewardIdnList;
    DateTime StartDate;  // first moment of the window
    DateTime EndDate;    // last moment of the window
    FIELDS(SetIDN, RewardIdnList, StartDate, EndDate)
};

// The reward of one day of the attendance book.
struct sd_AttendanceRewardInfo : PacketData::AProvideItem {
    int32_t Day{};                   // the day's number, counted from 1
    int32_t League_Condition{};      // the league that a returning-user row is for
    pe_ItemType ProvideItem_Type{};  // kind of the reward item
    std::string ProvideItem_IDN, ProvideItem_Count;
    FIELDS_AFTER(PacketData::AProvideItem, Day, League_Condition, ProvideItem_Type, ProvideItem_IDN, ProvideItem_Count)

    std::string GetFiledName_Type() const override { return "ProvideItem_Type"; }
    std::string GetFiledName_Idn() const override { return "ProvideItem_IDN"; }
    std::string GetFiledName_Count() const override { return "ProvideItem_Count"; }
    int32_t GetTypeCount() const override { return 1; }
};

// One step of the rewarded-advert sequence outside matches.
struct sd_OutGameAdsReward : Record {
    int32_t RewardIDN{};         // the row's key
    int32_t SlotNo{};            // the step's number
    pe_ItemType ItemType{};      // kind of the reward
    std::string ItemDetailType;  // for a Chest reward, the name of an eChestType member
    FIELDS(RewardIDN, SlotNo, ItemType, ItemDetailType)
};

struct sd_ChestCycle : Record {
    FIELDS()
};

struct sd_ChestPoint : Record {
    FIELDS()
};

// For sheets that the game does not read.
struct sd_KFSDefaultData : Record {
    FIELDS()
};

struct sd_QuestReward : Record {
    FIELDS()
};

struct sd_ShopInfoData : Record {
    FIELDS()
};

}  // namespace StaticData
