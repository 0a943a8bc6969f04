#pragma once

// The season pass and its trophy boosts.

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/ProvideItem.h"

namespace PacketData {
struct pd_TrophyBoostDetailInfo;
}

namespace PacketData {

// A season-pass season (design-table row).
struct pd_SeasonPassInfo : Record {
    int32_t SeasonIDN{};  // the season's key
    std::string SeasonID;
    DateTime SeasonStartTime, SeasonEndTime;
    std::string ChangeReward, ChangeBonusReward;
    int32_t BonusRewardRoopCount{};  // how many times the pairs of ChangeBonusReward are repeated
    float Price{};                   // price of the pass
    float PricePlatinum{};           // price of the platinum pass
    std::string AosInappID;          // store product id of the pass on Android, which is the record's InAppID
    std::string IosInappID;          // store product id of the pass on iOS
    std::string AosPlatinumInappID;
    std::string IosPlatinumInappID;  // store product id of the platinum pass on iOS
    bool CheckNewSeasonPassVersion{};
    FIELDS(SeasonIDN, SeasonID, SeasonStartTime, SeasonEndTime, ChangeReward, ChangeBonusReward, BonusRewardRoopCount,
           Price, PricePlatinum, AosInappID, IosInappID, AosPlatinumInappID, IosPlatinumInappID,
           CheckNewSeasonPassVersion)

    const std::string& InAppID() const { return AosInappID; }

    // Not called by the game itself.
    const std::string& InAppID_Platinum() const { return AosPlatinumInappID; }
};

// The user's season pass.
struct pd_SeasonPassData : Record {
    int32_t seasonpass_idn{};
    bool is_goldenpass{}, is_platinumpass{};
    eSeasonPassRewardFlag seasonpass_progress_idn{}, goldenpass_progress_idn{}, platinumpass_progress_idn{};
    int32_t plus_rewarded_count{}, score_point{}, skip_count{}, season_best_elo{};
    bool is_new{};
    FIELDS(seasonpass_idn, is_goldenpass, is_platinumpass, seasonpass_progress_idn, goldenpass_progress_idn,
           platinumpass_progress_idn, plus_rewarded_count, score_point, skip_count, season_best_elo, is_new)

    // Not called by the game itself.
    int32_t CompareSeason(int32_t season) const { return (seasonpass_idn > season) - (seasonpass_idn < season); }
};

// A season-pass reward row (design-table row, also sent by RefreshData).
struct pd_SeasonPassNewRewardInfo : AProvideItem {
    int32_t IDN{};                   // the step's key, as named by a season's ChangeReward
    int32_t Sequence{};              // the step's place on the track
    bool IsNeedGoldenPass{};         // the step's reward needs the golden pass
    bool IsNeedPlatinumPass{};       // the step's reward needs the platinum pass
    bool IsHighlight{};              // the step is shown among the highlighted rewards
    int32_t SeasonLP{};              // season-pass points at which the step is reached
    pe_ItemType ProvideItem_Type{};  // kind of the item given
    std::string ProvideItem_IDN;     // id of the item given
    int32_t ProvideItem_Count{};     // how many are given
    std::string Desc;
    bool IsBonusReward{};
    FIELDS_AFTER(AProvideItem, IDN, Sequence, IsNeedGoldenPass, IsNeedPlatinumPass, IsHighlight, SeasonLP,
                 ProvideItem_Type, ProvideItem_IDN, ProvideItem_Count)
    MORE_FIELDS(Desc, IsBonusReward)

    std::string GetFiledName_Type() const override { return "ProvideItem_Type"; }
    std::string GetFiledName_Idn() const override { return "ProvideItem_IDN"; }
    std::string GetFiledName_Count() const override { return "ProvideItem_Count"; }
    int32_t GetTypeCount() const override { return 1; }
    pd_SeasonPassNewRewardInfo() = default;
    pd_SeasonPassNewRewardInfo(const pd_SeasonPassNewRewardInfo& row, int32_t idn) : pd_SeasonPassNewRewardInfo(row) {
        IDN = idn;
    }
    eSeasonPassRewardType RewardType() const;
};

// A bonus reward row (design-table row).
struct pd_SeasonPassBonusRewardInfo : Record {
    int32_t IDN{};                   // the bonus's key
    int32_t MinScorePoint{};         // season-pass points of the first bonus step
    int32_t NeedScorePoint{};        // season-pass points from one bonus step to the next
    pe_ItemType ProvideItem_Type{};  // kind of the item that each step gives
    std::string ProvideItem_IDN;
    int32_t ProvideItem_Count{};  // how many
    FIELDS(IDN, MinScorePoint, NeedScorePoint, ProvideItem_Type, ProvideItem_IDN, ProvideItem_Count)
};

// A bonus chest's content row (design-table row).
struct pd_SeasonPassBounsRewardDetailInfo : Record {
    int32_t IDN{};
    std::string BonusID;
    pe_ItemType Item_Type{};
    int32_t ConditionLeague{}, GoldPer{}, GoldMin{}, GoldMax{}, DiaPer{}, DiaMin{}, DiaMax{}, PlayerBundleMin{},
        PlayerBundleMax{}, CommonPer{}, RarePer{}, EpicPer{}, LegendaryPer{}, CommonCount{}, RareCount{}, EpicCount{},
        LegendaryCount{}, TotalRewardPer{};
    FIELDS(IDN, BonusID, Item_Type, ConditionLeague, GoldPer, GoldMin, GoldMax, DiaPer, DiaMin, DiaMax, PlayerBundleMin,
           PlayerBundleMax, CommonPer, RarePer, EpicPer, LegendaryPer, CommonCount, RareCount, EpicCount,
           LegendaryCount)
    MORE_FIELDS(TotalRewardPer)
};

// A trophy-boost row (design-table row).
struct pd_TrophyBoostInfo : Record {
    int32_t IDN{};        // the season's number
    std::string League1;  // a JSON array of three integers
    std::string League2, League3, League4, League5, League6, League7, League8, League9, League10, League11, League12,
        League13, League14, League15, League16, League17, League18, League19, League20;
    std::vector<std::shared_ptr<pd_TrophyBoostDetailInfo>> DetailList;
    FIELDS(IDN, League1, League2, League3, League4, League5, League6, League7, League8, League9, League10, League11,
           League12, League13, League14, League15, League16, League17, League18, League19, League20)
    MORE_FIELDS(DetailList)
};

// The trophy boost of one league.
struct pd_TrophyBoostDetailInfo : Record {
    int32_t LeagueIDN{}, TrophyBoostReward{}, PlayTrophyBoostEffect{};
    FIELDS(LeagueIDN, TrophyBoostReward, PlayTrophyBoostEffect)

    pd_TrophyBoostDetailInfo() = default;
    pd_TrophyBoostDetailInfo(int32_t league, int32_t reward, int32_t effect) { Set(league, reward, effect); }
    explicit pd_TrophyBoostDetailInfo(const std::vector<int32_t>& three);  // all 0 unless there are three
    void Set(int32_t league, int32_t reward, int32_t effect);
};

// The user's boost state.
struct pd_TrophyBoostData : Record {
    int32_t season_idn{}, prev_season_idn{}, prev_elo_point{}, current_boost_count{}, max_boost_count{};
    FIELDS(season_idn, prev_season_idn, prev_elo_point, current_boost_count, max_boost_count)
};

}  // namespace PacketData
