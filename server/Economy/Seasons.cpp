#include "server/Economy/Seasons.h"

#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/Common.h"
#include "Script/Records/GameConfig.h"
#include "server/Economy/Gifts.h"
#include "server/Handlers.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

using PassStep = pd_SeasonPassNewRewardInfo;
using TrophyReward = TrophyRewardTable::Reward;

NewSeasonPassTable::Steps TrackOf(const pd_SeasonPassData& pass, eSeasonPassRewardType track) {
    auto steps = Table<NewSeasonPassTable>().Get_NewSeasonPassList(pass.seasonpass_idn);
    std::erase_if(steps, [&](const auto& step) { return step->RewardType() != track; });
    return steps;
}

eSeasonPassRewardFlag FlagOf(const PassStep& step) { return NewSeasonPassTable::GetRewardFlag(step.Sequence); }

eSeasonPassRewardFlag& TakenFlags(pd_SeasonPassData& pass, eSeasonPassRewardType track) {
    return track == eSeasonPassRewardType::Platinum ? pass.platinumpass_progress_idn
           : track == eSeasonPassRewardType::Golden ? pass.goldenpass_progress_idn
                                                    : pass.seasonpass_progress_idn;
}

// The step that the request names, when it is not taken yet. Bonus steps are taken in their order.
std::shared_ptr<const PassStep> UntakenStep(pd_SeasonPassData& pass, const SeasonpassNewRewardGet& request) {
    const auto track = TrackOf(pass, request.reward_type);
    if (request.reward_type == eSeasonPassRewardType::Bonus) {
        const bool isNext = request.plus_rewarded_count == pass.plus_rewarded_count + 1;
        return isNext && pass.plus_rewarded_count < std::ssize(track)
                   ? track[static_cast<size_t>(pass.plus_rewarded_count)]
                   : nullptr;
    }
    for (const auto& step : track)
        if (FlagOf(*step) == request.reward_slot &&
            !HasBits(TakenFlags(pass, request.reward_type), request.reward_slot))
            return step;
    return nullptr;
}

bool IsWithinReach(const pd_SeasonPassData& pass, const PassStep& step) {
    return pass.score_point >= step.SeasonLP && (pass.is_goldenpass || !step.IsNeedGoldenPass) &&
           (pass.is_platinumpass || !step.IsNeedPlatinumPass);
}

void MarkTaken(Call& call, const PassStep& step) {
    pd_SeasonPassData& pass = call.account.pass;
    if (step.IsBonusReward) {
        ++pass.plus_rewarded_count;
        return;
    }
    SetBits(TakenFlags(pass, step.RewardType()), FlagOf(step));
    if (step.RewardType() != eSeasonPassRewardType::Default) return;
    for (const auto& free : TrackOf(pass, eSeasonPassRewardType::Default))
        if (!HasBits(pass.seasonpass_progress_idn, FlagOf(*free))) return;
    call.Count(eAchievementCondition::SeasonpassDefaultComplete);
    call.Count(eAchievementCondition::SeasonpassYearComplete, ++call.account.achievements.passesCompletedThisYear);
}

// The account loses its pass with the season, but not what it has reached there.
void PayUnclaimedSteps(Call& call) {
    const pd_SeasonPassData& pass = call.account.pass;
    Items rewards;
    int bonusSteps = 0;  // they are taken in order, so their number tells which
    for (const auto& step : Table<NewSeasonPassTable>().Get_NewSeasonPassList(pass.seasonpass_idn)) {
        const bool isTaken = step->IsBonusReward
                                 ? bonusSteps++ < pass.plus_rewarded_count
                                 : HasBits(TakenFlags(call.account.pass, step->RewardType()), FlagOf(*step));
        if (isTaken || !IsWithinReach(pass, *step)) continue;
        MarkTaken(call, *step);
        for (const Item& item : ItemsOf(*step, eChanceBuyType::SeasonPass)) rewards.push_back(item);
    }
    SendPassRewards(call, rewards);
}

SeasonpassNewRewardGetAck Handle(Call& call, const SeasonpassNewRewardGet& request) {
    SeasonpassNewRewardGetAck ack;
    const auto step = UntakenStep(call.account.pass, request);
    if (step && IsWithinReach(call.account.pass, *step) && !HasSeasonEnded(call)) {
        MarkTaken(call, *step);
        ack.result = call.GrantMerged(ItemsOf(*step, eChanceBuyType::SeasonPass));
    }
    ack.seasonpass_data = Shared(call.account.pass);
    return ack;
}

SeasonpassSkipAck Handle(Call& call, const SeasonpassSkip&) {
    pd_SeasonPassData& pass = call.account.pass;
    const auto steps = Table<NewSeasonPassTable>().Get_NewSeasonPassList(pass.seasonpass_idn);
    const auto isAhead = [&](const auto& step) {
        return (pass.is_goldenpass || !step->IsBonusReward) && step->SeasonLP > pass.score_point;
    };
    if (HasSeasonEnded(call) || std::none_of(steps.begin(), steps.end(), isAhead)) throw Stale();
    call.Pay(eGoodsType::GEM, GameConfig::SeasonpassSkipNewCost());
    pass.score_point += Rules().PassStepPoints - pass.score_point % Rules().PassStepPoints;
    ++pass.skip_count;
    SeasonpassSkipAck ack;
    ack.seasonpass_data = Shared(pass);
    return ack;
}

TrophyRewardGetAck Handle(Call& call, const TrophyRewardGet& request) {
    TrophyRewardTable& table = Table<TrophyRewardTable>();
    Account& account = call.account;
    const TrophyReward* reward = nullptr;
    for (const TrophyReward* running : table.GetDataAll())
        if (running->RewardIDN == request.reward_idn) reward = running;
    // The upper rewards that run outside the account's season are those of another season.
    const bool inSeason = call.now >= SeasonOf(account).SeasonStartTime && !HasSeasonEnded(call);
    if (!reward || (table.IsUpperReward(reward) && !inSeason)) throw Stale();
    if (TrophyRewardEloPoint(account.match.elo_point, account.match.highest_elo_point, account.pass.season_best_elo,
                             GameConfig::SeasonResetEloCutline()) < reward->SeasonLP)
        throw Refusal(PacketErrorCode::NotEnoughSeasonFundTrophy);
    if (table.IsSpecialReward(reward) && !account.user.GrowthfundTrophy)
        throw Refusal(PacketErrorCode::DidNotBuyTheGrowthFundTrophy);
    Items items;  // none for a second claim: a client that has lost the first one's answer still offers the reward
    if (!Contains(account.trophyRewardsTaken, reward->RewardIDN)) {
        account.trophyRewardsTaken.push_back(reward->RewardIDN);
        items.emplace_back(reward->ItemType, reward->RewardType, reward->RewardCount);
    }
    TrophyRewardGetAck ack;
    ack.result = call.GrantMerged(items);
    return ack;
}

}  // namespace

const pd_SeasonPassInfo* FindSeason(DateTime time) {
    for (const pd_SeasonPassInfo& season : Table<NewSeasonPassTable>().GetListSeason())
        if (season.SeasonStartTime <= time && time < season.SeasonEndTime) return &season;
    return nullptr;
}

const pd_SeasonPassInfo& SeasonAt(DateTime time) {
    if (const pd_SeasonPassInfo* season = FindSeason(time)) return *season;
    const auto& seasons = Table<NewSeasonPassTable>().GetListSeason();
    throw std::runtime_error(Format("No season runs on {0:yyyy-MM-dd}. Check the system's clock, or give --date a day "
                                    "from {1:yyyy-MM-dd} to {2:yyyy-MM-dd}.",
                                    time, seasons.at(0).SeasonStartTime,
                                    seasons.back().SeasonEndTime - TimeSpan::Days(1)));
}

const pd_SeasonPassInfo& SeasonOf(const Account& account) {
    const pd_SeasonPassInfo* season = Table<NewSeasonPassTable>().GetSeasonPassInfo(account.pass.seasonpass_idn);
    if (!season) throw std::out_of_range(Format("There is no season {0}", account.pass.seasonpass_idn));
    return *season;
}

bool HasSeasonEnded(const Call& call) { return call.IsDue(SeasonOf(call.account).SeasonEndTime); }

void StartSeason(Call& call) {
    Account& account = call.account;
    account.hotZones = {};
    account.pass = {};
    account.pass.seasonpass_idn = account.match.season = SeasonAt(call.Horizon()).SeasonIDN;
    account.pass.season_best_elo = account.match.elo_point;
}

std::shared_ptr<pd_SeasonChangeInfo> ChangeSeason(Call& call) {
    PayUnclaimedSteps(call);
    Account& account = call.account;
    const int oldPoints = account.match.elo_point, oldLeague = account.League();
    const int oldYear = SeasonOf(account).SeasonStartTime.Year();
    const int cutLine = GameConfig::SeasonResetEloCutline();
    const bool worldClass = Table<LeagueInfoTable>().Get_League(oldPoints)->IsWorldLeague();
    account.boostedWins = Table<BoostTable>().Get_TrophyBoost(account.pass.seasonpass_idn, oldLeague).TrophyBoostReward;
    account.match.previous_elo_point = oldPoints;
    account.match.elo_point = pd_Common::ResetEloPoint(
        oldPoints, worldClass ? GameConfig::WorldClassUserSeasonResetEloPoint() : cutLine, worldClass);
    StartSeason(call);
    if (SeasonOf(account).SeasonStartTime.Year() != oldYear)
        account.achievements.passesCompletedThisYear = account.achievements.passesBoughtThisYear = 0;
    std::erase_if(account.trophyRewardsTaken, [](int32_t idn) {
        return FindRow(Table<TrophyRewardTable>().m_UpperTrophyRewardData, &TrophyReward::RewardIDN, idn);
    });

    const int gold = pd_Common::ResetReward(account.League(), oldPoints, cutLine);
    call.Grant({{eGoodsType::GOLD, gold}});
    auto change = std::make_shared<pd_SeasonChangeInfo>();
    change->is_new = true;
    change->elo_point = oldPoints;
    change->extra_goods = Shared(Goods(eGoodsType::GOLD, gold));
    change->season_reward_chest =
        Table<RewardBoxTable>().Get_RewardBoxInfo(eChestType::League_Chest, oldLeague).ChestIDN;
    return change;
}

void OpenSeasonChest(Call& call, pd_SeasonChangeInfo& change) {
    change.chest_info = call.GrantMerged({{pe_ItemType::Chest, change.season_reward_chest}});
}

bool CanGetPass(const Call& call, pe_ItemType ticket) {
    const pd_SeasonPassData& pass = call.account.pass;
    return !HasSeasonEnded(call) &&
           !(ticket == pe_ItemType::PlatinumPassTicket ? pass.is_platinumpass : pass.is_goldenpass);
}

void GrantPass(Call& call, pe_ItemType ticket) {
    if (!CanGetPass(call, ticket)) throw Stale();
    pd_SeasonPassData& pass = call.account.pass;
    if (!std::exchange(pass.is_goldenpass, true)) {
        call.Count(eAchievementCondition::SeasonpassPurchased);
        call.Count(eAchievementCondition::SeasonpassYearPurchased, ++call.account.achievements.passesBoughtThisYear);
    }
    if (ticket != pe_ItemType::PlatinumPassTicket) return;
    pass.is_platinumpass = true;
    pass.score_point += Rules().PlatinumPassPoints;
}

void AddSeasonHandlers(HandlerTable& table) {
    table.Add<SeasonpassNewRewardGet>(Handle);
    table.Add<SeasonpassSkip>(Handle);
    table.Add<TrophyRewardGet>(Handle);
}

}  // namespace Server
