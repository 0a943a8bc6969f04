#include "Script/UI/InGame/MatchEnd/MatchOutcome.h"

#include "Script/ClientGameData/Achievement.h"
#include "Script/ClientGameData/ClubLeague.h"
#include "Script/ClientGameData/EventMode.h"
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Analytics/EventRecords.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Common.h"
#include "Script/Records/Play.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/Teams.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Rewards/ChestSlots.h"
#include "engine/data/Preferences.h"

using namespace Tcp::PVP;
using ClientGameData::Model;
using Platform::Analytics;

namespace MatchOutcome {

namespace {

std::string MatchGuid(const EndGameAck& result) { return pd_Common::CreatePvPGuid(result.group_idx).Text(); }
bool IsWon(const EndGameAck& result) { return result.game_result == pe_GameResult::Win; }
// The server gives nothing for the runs of who has broken off the match, nor for those of a match that both have left.
bool CountsForPass(const EndGameAck& result) {
    const bool hasBrokenOff = result.giveup_type == GameGiveupType::Giveup && !IsWon(result);
    return (result.game_mode == eGameMode::PvP || result.game_mode == eGameMode::ClubLeague) && !hasBrokenOff &&
           result.giveup_type != GameGiveupType::BothTimeout;
}

std::optional<eChestType> TypeOf(const pd_RewardChest& chest) {
    try {
        const auto& row = TableOf<RewardBoxTable>().Get_RewardBoxInfo(chest.idn);
        return KXUtil::StringToEnum<eChestType>(row.ChestType);
    } catch (const std::out_of_range&) {
        LogError(Format("The match's result names the unknown chest {0}", chest.idn));
        return std::nullopt;
    }
}

// A victory brings a chest when there is a place for it.
bool LacksChestSlot(const EndGameAck& result) {
    const auto& slots = Single::Login()->m_ConnectAck->reward_slot->slot_data;
    return result.game_mode == eGameMode::PvP && IsWon(result) && result.result_chest.empty() &&
           std::ranges::none_of(
               slots, [](const auto& slot) { return ChestSlotFacts::Of(*slot).State() == eSlotState::Empty; });
}

void StoreChest(const EndGameAck& result) {
    const auto type = result.result_chest.empty() ? std::nullopt : TypeOf(*result.result_chest.front());
    if (!type) return;
    ThePreferences().Set("Sound_GetBoxOfVictory", static_cast<int>(*type));
    auto& slots = Single::Login()->m_ConnectAck->reward_slot->slot_data;
    const auto isFree = [](const auto& slot) { return slot->chest_idn < 1; };
    const auto freeSlots = static_cast<int>(std::ranges::count_if(slots, isFree));
    if (freeSlots == 0) return;

    auto& slot = *std::ranges::find_if(slots, isFree);
    ServerInfo::Instance()->EndGameGetBoxID = slot->slot_idn;
    slot = std::make_shared<pd_RewardSlotData>();
    slot->slot_idn = ServerInfo::Instance()->EndGameGetBoxID;
    slot->chest_idn = result.result_chest.front()->idn;
    slot->origin = Format("{0}_{1}", result.group_idx, result.unique_value);
    const std::string name = Format("{0}_{1}", Lower(Replace(NameOf(*type), "_Chest", "")),
                                    Model<ClientGameData::SeasonInfo>().Get_MyRewardTier(false));
    Analytics::CustomEvent("victory_chest_interaction", "collect", name, freeSlots, MatchGuid(result),
                           Format("{0}", result.unique_value));
}

void ReportPassPoints(const EndGameAck& result, int runs) {
    const auto& pass = Model<ClientGameData::SeasonInfo>().SeasonPassData;
    if (!CountsForPass(result) || runs <= 0 || !pass) return;
    Platform::SeasonPointFlow flow;
    flow.PointsEarned = runs;
    flow.PointsTotal = pass->score_point + runs;
    flow.Rank = Model<ClientGameData::SeasonInfo>().ConvertScoreToSeasonTier(flow.PointsTotal);
    flow.Context = "match";
    flow.RefID = MatchGuid(result);
    flow.SeasonID = Format("{0}", pass->seasonpass_idn);
    flow.CompletedSeason = Model<ClientGameData::SeasonInfo>().IsCompleteSeasonReward(
        flow.PointsTotal, Model<ClientGameData::SeasonInfo>().IsGoldenPass());
    Analytics::CustomEvent("season_point_flow", flow);
}

void ReportGoods(const EndGameAck& result) {
    const auto& goods = result.reward_goods;
    if (!goods || (goods->goods_idn != eGoodsType::GEM && goods->goods_idn != eGoodsType::GOLD)) return;
    Analytics::CustomEvent(goods->goods_idn == eGoodsType::GEM ? "source_gem" : "source_gold",
                           result.game_mode == eGameMode::ClubLeague ? "club_league" : "match_result",
                           goods->goods_value, MatchGuid(result));
}

void ReportPlayCount() {
    constexpr int FirstMatches = 4, TenthMatch = 10;
    const auto& login = *Single::Login()->m_ConnectAck;
    const int played = login.user_info->TotalPlayCount;
    const bool isEarly = played >= 1 && played <= FirstMatches;
    if (isEarly && login.is_new_user) Analytics::SendEvent(Format("Play_0{0}_end", played));
    if (isEarly || played == TenthMatch) Analytics::SendEvent(Format("af_play_{0}", played));
}

}  // namespace

int RunsOf(const EndGameAck& result, int64_t account) {
    const auto score = result.ScoreInfo.Get(account);
    return score ? score->Runs : 0;
}

std::vector<Reward> RewardsOf(const EndGameAck& result, int runs, int trophiesBefore) {
    using enum Reward::Kind;
    std::vector<Reward> rewards;
    for (const auto& chest : result.result_chest)
        if (const auto type = TypeOf(*chest))
            rewards.push_back({CHEST, KXUtil::Get_BoxSpriteName(*type), KFSLocalization::GetChest(*type), 1});
    if (LacksChestSlot(result))
        rewards.push_back({CHEST, KXUtil::Get_BoxSpriteName(eChestType::Common_Chest),
                           KFSLocalization::Get(eString::Common_ChestSlotFull), 0});
    if (CountsForPass(result) && runs > 0) rewards.push_back({BALL, "icon_item_42", Format("+{0}", runs), runs});
    if (result.game_mode == eGameMode::PvP && result.game_result != pe_GameResult::Draw) {
        const int change = result.elo_point - trophiesBefore;
        rewards.push_back({LP, "icon_item_41", Format(change > 0 ? "+{0}" : "{0}", change), change});
    }
    if (result.game_mode == eGameMode::ClubLeague && IsWon(result))
        rewards.push_back(
            {CLUBLEAGUE, "icon_item_43", Format(KFSLocalization::Get(eString::Common_Ingame_Result_Win), 1), 1});
    if (const auto& goods = result.reward_goods)
        rewards.push_back({GOODS, KXUtil::Get_GoodsSpriteName(goods->goods_idn),
                           Format("{0:n0} {1}", goods->goods_value, KFSLocalization::GetGoods(goods->goods_idn)),
                           goods->goods_value});
    return rewards;
}

int GoldBonusOf(const EndGameAck& result) {
    constexpr int GoldBonusSkill = 110064;
    if (result.game_mode != eGameMode::PvP || !IsWon(result) || !result.reward_goods) return 0;
    int bonus = 0;
    for (const auto& skill : result.result_skill_data)
        if (skill->skill_idn == GoldBonusSkill) bonus = skill->skill_value1;
    return bonus > 1 ? bonus : 0;
}

bool ApplyProgress(const EndGameAck& result) {
    using ClientGameData::EventPromotion;
    ServerInfo::Instance()->UpdateQuestInfo(result.update_quests);
    bool isCompleted = false;
    const Callback<EventPromotion::QuestIDs> listener(nullptr, "OnCompleteMission", [&](const auto& missions) {
        isCompleted = true;
        for (const int mission : missions) KXUtil::Log("Complete Event Missons : {0}", mission);
    });
    EventPromotion& promotion = Model<EventPromotion>();
    promotion.AddHandler_CompleteMission(listener);
    promotion.Add_PromotionMission(result.progress_list);
    promotion.RemoveHandler_CompleteMission(listener);
    return isCompleted;
}

void ApplyRewards(const EndGameAck& result) {
    using namespace ClientGameData;
    switch (result.game_mode) {
    case eGameMode::PvP: Model<Achievement>().UpdateLeagueWinCount(IsWon(result)); break;
    case eGameMode::FullCount: Model<EventMode>().UpdateEndGame(result); break;
    case eGameMode::ClubLeague: Model<ClubLeague>().Update_EndGame(result); break;
    default: break;
    }
    const int runs = RunsOf(result, Single::Login()->AccountIdx);
    pd_UserInfo& user = *Single::Login()->m_ConnectAck->user_info;
    user.ScoreProgress += runs;
    if (IsWon(result)) ++user.TotalWinCount;
    ++user.TotalPlayCount;
    user.ScoreChestPoint = result.score_chest_point;
    user.ScoreChestCount = result.score_chest_count;

    StoreChest(result);
    ReportPassPoints(result, runs);
    ReportGoods(result);
    ReportPlayCount();
}

}  // namespace MatchOutcome
