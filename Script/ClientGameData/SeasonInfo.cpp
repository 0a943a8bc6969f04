#include "Script/ClientGameData/SeasonInfo.h"

#include "Script/ClientGameData/ModelEvents.h"
#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/GameConfig.h"
#include "engine/data/Preferences.h"

namespace ClientGameData {

using namespace PacketData;

void SeasonInfo::SetData(ConnectAck& answer) {
    SeasonPassEndAt = answer.seasonpass_end_at;
    Require(answer.season_change_info);
    SeasonChangeData = answer.season_change_info;
    WorldClassReward = answer.wc_seasonchange_reward;
    TrophyBoostCount = answer.trophyboost_count;
    if (answer.seasonpass_new_info) Update_SeasonPasData(answer.seasonpass_new_info, false, false);

    // After a reconnection the before-values stay, so that the lobby can animate what the match has brought.
    if (!std::exchange(m_isFilled, true) || SeasonChangeData->is_new) Update_BeforeElo();
    if (SeasonChangeData->is_new) BeginNewSeason();

    m_calculationStart.Set(SeasonCalcurateEndAt(), Call<&SeasonInfo::OnCalculationStarted>(this));
    m_seasonEnd.Set(SeasonPassEndAt, Call<&SeasonInfo::OnSeasonEnded>(this));
    Notify();
}

void SeasonInfo::BeginNewSeason() {
    std::erase_if(TrophyRewardedList(), [](int id) { return TableOf<TrophyRewardTable>().IsUpperRewardIDN(id); });
    if (!SeasonPassData) return;
    ThePreferences().Set(NewSeasonKey, SeasonPassData->seasonpass_idn);
    ThePreferences().Save();
}

// ---- leagues

pd_MatchInfo* SeasonInfo::MatchInfo() const { return Login().match_info.get(); }

const StaticData::sd_LeagueInfo* SeasonInfo::Get_MyLeague() const {
    return TableOf<LeagueInfoTable>().Get_League(EloPoint());
}

int SeasonInfo::Get_MyLeagueTier() const {
    return MatchInfo() ? TableOf<LeagueInfoTable>().Get_LeagueTier(EloPoint()) : 1;
}

int SeasonInfo::Get_MyHighLeagueTier() const {
    return MatchInfo() ? TableOf<LeagueInfoTable>().Get_LeagueTier(HighestEloPoint()) : 1;
}

int SeasonInfo::Get_MyRewardTier(bool highest) const {
    return Clamp(highest ? Get_MyHighLeagueTier() : Get_MyLeagueTier(), 1, RewardTiers);
}

const StaticData::sd_LeagueInfo* SeasonInfo::Get_MyBeforeSeasonHighLeague() const {
    return TableOf<LeagueInfoTable>().Get_League(BeforeSeasonBestElo);
}

int SeasonInfo::TrophyReward_EloPoint() const {
    return TrophyRewardEloPoint(EloPoint(), HighestEloPoint(), SeasonPassData ? SeasonPassData->season_best_elo : 0,
                                GameConfig::SeasonResetEloCutline());
}

int SeasonInfo::TrophyReward_BeforeEloPoint() const {
    return TrophyRewardEloPoint(BeforeEloPoint, BeforeHighestEloPoint, BeforeSeasonBestElo,
                                GameConfig::SeasonResetEloCutline());
}

std::vector<int32_t>& SeasonInfo::TrophyRewardedList() const { return Login().trophy_rewarded_list; }

DateTime SeasonInfo::SeasonCalcurateEndAt() const {
    return SeasonPassEndAt - TimeSpan::Minutes(GameConfig::WorldClassBufferBeforeCalculateMinute());
}

void SeasonInfo::Update_BeforeElo() {
    BeforeEloPoint = EloPoint();
    BeforeHighestEloPoint = HighestEloPoint();
    MyHighTire_BeforeInGamePlay = Get_MyHighLeagueTier();
}

// ---- the season pass

int SeasonInfo::ConvertScoreToSeasonTier(int score) const {
    constexpr int TierOfNoPoints = 2;
    return std::min(score / ScoreThreshold + TierOfNoPoints, static_cast<int>(seasonPassRewardList.size()));
}

bool SeasonInfo::IsCompleteSeasonReward(int score, bool premium) const {
    const auto last = std::find_if(seasonPassRewardList.rbegin(), seasonPassRewardList.rend(),
                                   [&](const auto& step) { return step->IsNeedGoldenPass == premium; });
    return last != seasonPassRewardList.rend() && score >= (*last)->SeasonLP;
}

bool SeasonInfo::IsReceivedAllPlusRewards() const {
    return SeasonPassData && SeasonPassData->plus_rewarded_count ==
                                 TableOf<NewSeasonPassTable>().GetBonusRewardCount(SeasonPassData->seasonpass_idn);
}

Shop_BuyChoicePass* SeasonInfo::OpenShopBuyChoice() const {
    const OnOpenShopBuyChoice request;
    EventManager::Instance().TriggerEvent(request);
    return request.popup;
}

void SeasonInfo::Update_SeasonPasData(std::shared_ptr<pd_SeasonPassData> seasonPassData, bool initBefore, bool isNoti) {
    if (!seasonPassData) throw std::invalid_argument("The season pass data is missing");
    const bool isSamePass = SeasonPassData && SeasonPassData->seasonpass_idn == seasonPassData->seasonpass_idn;
    if (!isSamePass) {
        seasonPassRewardList = TableOf<NewSeasonPassTable>().Get_NewSeasonPassList(seasonPassData->seasonpass_idn);
    } else if (seasonPassData->is_platinumpass && !IsPlatinumPass()) {
        IsPlay_PlatinumAddSlot = true;
    } else if (seasonPassData->is_goldenpass && !IsGoldenPass()) {
        IsPlay_GoldenAddQueue = true;
    }

    if (initBefore || !SeasonPassData) SeasonPassData = seasonPassData;
    Update_BeforeScorePoint();
    Login().seasonpass_new_info = SeasonPassData = std::move(seasonPassData);
    if (isNoti) Notify();
}

void SeasonInfo::Update_BeforeScorePoint() {
    if (!SeasonPassData) return;
    BeforeScorePoint = SeasonPassData->score_point;
    BeforeSeasonBestElo = SeasonPassData->season_best_elo;
    BeforeBallScore = BeforeScorePoint % ScoreThreshold;
}

}  // namespace ClientGameData
