#include "server/Leagues/WorldClass.h"

#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/GameConfig.h"
#include "server/Economy/Seasons.h"
#include "server/Handlers.h"
#include "server/Leagues/Rankings.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

// Badge and stadium follow from the rank by themselves; only the frame is a possession.
std::optional<int32_t> FrameOf(int32_t rewardIdn) {
    if (const auto* reward = Table<WorldClassTable>().Get_RankRewardInfo(rewardIdn))
        for (const Item& item : ItemsOf(*reward))
            if (item.type == pe_ItemType::Frame) return static_cast<int32_t>(ReadInt(item.id).value());
    return std::nullopt;
}

WorldRanking RunningRanking(Call& call) {
    return WorldRanking::Of(call.transaction, SeasonAt(call.Horizon()).SeasonIDN);
}

int64_t RankIn(const WorldRanking& ranking, const Call& call) {
    const WorldRanking::Entry* own = PlaceIn(ranking, call.account.idx);
    return own ? own->rank : 0;
}

std::shared_ptr<pd_WorldClassSeasonRankData> Page(const Call& call, const WorldRanking& ranking, int64_t firstRank,
                                                  int64_t count) {
    auto page = std::make_shared<pd_WorldClassSeasonRankData>();
    page->my_rank = RankIn(ranking, call);
    page->prev_my_rank = call.account.worldRank.wc_prev_rank;
    page->wc_prev_reward = call.account.worldRank.wc_prev_reward;
    for (const WorldRanking::Entry& entry : ranking.entries)
        if (WorldRanking::IsListed(entry) && entry.rank >= firstRank && std::ssize(page->wc_rank_data) < count)
            page->wc_rank_data.push_back(Shared(entry));
    return page;
}

WorldClassRankingGetAck Handle(Call& call, const WorldClassRankingGet& request) {
    WorldClassRankingGetAck ack;
    ack.wc_data = Page(call, RunningRanking(call), request.start_rank, request.rank_count);
    return ack;
}

WorldClassRankingHistoryGetAck Handle(Call& call, const WorldClassRankingHistoryGet& request) {
    const auto frozen = call.transaction.World().FindResult<WorldRanking>(request.season_idn);
    WorldClassRankingHistoryGetAck ack;
    ack.wc_data = Page(call, frozen.value_or(WorldRanking()), request.start_rank, request.rank_count);
    return ack;
}

// The listed entries around the sender; the last ones when he is not listed.
WorldClassRaningRangeGetAck Handle(Call& call, const WorldClassRaningRangeGet&) {
    const WorldRanking ranking = RunningRanking(call);
    const int64_t count = GameConfig::WorldClassMainUserLimitCount(), rank = RankIn(ranking, call);
    const int64_t lastStart = std::ranges::count_if(ranking.entries, WorldRanking::IsListed) - count + 1;
    WorldClassRaningRangeGetAck ack;
    ack.wc_data = Page(call, ranking, rank == 0 ? lastStart : std::min(rank - count / 2, lastStart), count);
    return ack;
}

WorldClassFramePlayersInfosAck Handle(Call& call, const WorldClassFramePlayersInfos& request) {
    if (request.account_idx.size() > request.PodiumPlaces) throw Bad("The hall of fame has three places");
    WorldClassFramePlayersInfosAck ack;
    for (int64_t idx : request.account_idx)
        if (const std::optional<Account> account = call.transaction.Store().Load(idx))
            ack.players[idx] = account->SelectedCardInfos();
    return ack;
}

}  // namespace

int64_t WorldRankOf(Call& call) {
    return call.account.match.elo_point < WorldRanking::LeastTrophies() ? 0 : RankIn(RunningRanking(call), call);
}

std::shared_ptr<pd_WorldClassRewardResult> RenewWorldReward(Call& call) {
    Account& account = call.account;
    if (const auto frame = FrameOf(std::exchange(account.worldRank, {}).wc_prev_reward)) {
        std::erase(account.looks, *frame);
        if (account.user.UseFrameIDN == *frame) account.user.UseFrameIDN = Rules().StartFrame;
    }

    const pd_SeasonPassInfo* before = FindSeason(SeasonOf(account).SeasonStartTime - TimeSpan::Seconds(1));
    const auto ranking = before ? call.transaction.World().FindResult<WorldRanking>(before->SeasonIDN) : std::nullopt;
    const WorldRanking::Entry* place = ranking ? PlaceIn(*ranking, account.idx) : nullptr;
    if (!place || !WorldRanking::IsListed(*place)) return nullptr;
    const auto* reward = Table<WorldClassTable>().Get_RankRewardInfoByRank(place->rank);
    if (!reward) return nullptr;

    account.worldRank.wc_prev_rank = place->rank;
    account.worldRank.wc_prev_reward = reward->RewardIDN;
    if (const auto frame = FrameOf(reward->RewardIDN)) call.Grant({{pe_ItemType::Frame, *frame}});
    auto result = std::make_shared<pd_WorldClassRewardResult>();
    result->reward_idn = reward->RewardIDN;
    result->rank = static_cast<int32_t>(place->rank);
    result->elo_point = place->elo_point;
    return result;
}

void AddWorldClassHandlers(HandlerTable& table) {
    table.Add<WorldClassRankingGet>(Handle);
    table.Add<WorldClassRankingHistoryGet>(Handle);
    table.Add<WorldClassRaningRangeGet>(Handle);
    table.Add<WorldClassFramePlayersInfos>(Handle);
}

}  // namespace Server
