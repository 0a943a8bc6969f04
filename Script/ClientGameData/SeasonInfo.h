#pragma once
// The account's trophies and season pass, and their values from before the last match, from which the screens animate
// to the present ones.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"
#include "Script/Records/Account.h"
#include "Script/Records/SeasonPass.h"

class Shop_BuyChoicePass;
namespace PacketData {
struct pd_WorldClassRewardResult;
}
namespace StaticData {
struct sd_LeagueInfo;
}

namespace ClientGameData {

class SeasonInfo : public BaseData {
public:
    static constexpr int ScoreThreshold = 3;  // pass points for one tier
    static constexpr int BonusRewardStartTier = 70;
    static constexpr std::string_view NewSeasonKey = "NEW_SEASONPASS_ID";  // holds the pass id until its popup is shown

    void SetData(ConnectAck& answer) override;

    // ---- leagues
    PacketData::pd_MatchInfo* MatchInfo() const;  // or none; the session may replace it: don't keep the pointer
    const StaticData::sd_LeagueInfo* Get_MyLeague() const;
    int Get_MyLeagueTier() const;
    int Get_MyHighLeagueTier() const;
    int Get_MyRewardTier(bool highest) const;  // 1 to 10
    const StaticData::sd_LeagueInfo* Get_MyBeforeSeasonHighLeague() const;
    int TrophyReward_EloPoint() const;                 // the score by which the trophy road's rewards are measured
    std::vector<int32_t>& TrophyRewardedList() const;  // the rewards claimed; the trophy road appends to it
    DateTime SeasonCalcurateEndAt() const;             // from here on the world ranking is being calculated
    void Update_BeforeElo();

    // ---- the season pass
    bool IsGoldenPass() const { return SeasonPassData && SeasonPassData->is_goldenpass; }
    bool IsPlatinumPass() const { return SeasonPassData && SeasonPassData->is_platinumpass; }
    int ConvertScoreToSeasonTier(int score) const;
    int CurrentTier() const { return ConvertScoreToSeasonTier(ScorePoint()); }
    int BeforeTier() const { return ConvertScoreToSeasonTier(BeforeScorePoint); }
    bool IsCompleteSeasonReward(int score, bool premium) const;  // the score reaches that track's last step
    bool IsCompleteSeasonReward() const { return IsCompleteSeasonReward(ScorePoint(), IsGoldenPass()); }
    Shop_BuyChoicePass* OpenShopBuyChoice() const;  // the caller runs its Set; none when it can't be opened
    // initBefore: the screens have nothing to animate, so the before-values are taken from the new data.
    void Update_SeasonPasData(std::shared_ptr<PacketData::pd_SeasonPassData> seasonPassData, bool initBefore,
                              bool isNoti);
    void Update_BeforeScorePoint();

    void AddHandler_EndSeasonPass(Callback<> action) { m_seasonEnded.Add(std::move(action)); }
    void AddHandler_CalcurateSeason(Callback<> action) { m_calculationStarted.Add(std::move(action)); }

    std::shared_ptr<PacketData::pd_SeasonPassData> SeasonPassData;  // or none
    std::vector<std::shared_ptr<const PacketData::pd_SeasonPassNewRewardInfo>> seasonPassRewardList;
    DateTime SeasonPassEndAt;
    // Never none; the lobby clears is_new once it has shown the change.
    std::shared_ptr<PacketData::pd_SeasonChangeInfo> SeasonChangeData =
        std::make_shared<PacketData::pd_SeasonChangeInfo>();
    std::shared_ptr<PacketData::pd_WorldClassRewardResult> WorldClassReward;  // or none
    int TrophyBoostCount = 0;

    int32_t BeforeEloPoint = 0, BeforeHighestEloPoint = 0;
    int MyHighTire_BeforeInGamePlay = 0;
    int32_t BeforeScorePoint = 0, BeforeSeasonBestElo = 0, BeforeBallScore = 0;
    bool IsPlay_PlatinumAddSlot = false, IsPlay_GoldenAddQueue = false;  // the lobby plays the unlock and clears them

private:
    int EloPoint() const { return MatchInfo() ? MatchInfo()->elo_point : 0; }
    int HighestEloPoint() const { return MatchInfo() ? MatchInfo()->highest_elo_point : 0; }
    int ScorePoint() const { return SeasonPassData ? SeasonPassData->score_point : 0; }
    void BeginNewSeason();
    void OnSeasonEnded() { m_seasonEnded.Raise(); }
    void OnCalculationStarted() { m_calculationStarted.Raise(); }

    bool m_isFilled = false;
    ServerAlarm m_seasonEnd, m_calculationStart;
    Event<> m_seasonEnded{this}, m_calculationStarted{this};

public:
    // Not called by the game itself.
    int TrophyReward_BeforeEloPoint() const;
    bool IsReceivedAllPlusRewards() const;
};

}  // namespace ClientGameData
