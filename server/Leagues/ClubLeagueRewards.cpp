// The chest that a member gets for a club-league week. He sees its cards first, may swap one for each of his wins, and
// then confirms them. Several may wait; requests concern the oldest.
#include "Script/Data/Rules/ClubLeagueChest.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Network/Messages/Matches.h"
#include "server/Economy/ChanceChests.h"
#include "server/Handlers.h"
#include "server/World/WorldRules.h"

namespace Server {
namespace {

using Info = pd_ClubLeagueReward;

constexpr std::pair<int32_t Info::*, int32_t Info::*> Slots[] = {
    {&Info::slot1_player_idn, &Info::slot1_player_count}, {&Info::slot2_player_idn, &Info::slot2_player_count},
    {&Info::slot3_player_idn, &Info::slot3_player_count}, {&Info::slot4_player_idn, &Info::slot4_player_count},
    {&Info::slot5_player_idn, &Info::slot5_player_count}, {&Info::slot6_player_idn, &Info::slot6_player_count},
    {&Info::slot7_player_idn, &Info::slot7_player_count}, {&Info::slot8_player_idn, &Info::slot8_player_count},
    {&Info::slot9_player_idn, &Info::slot9_player_count}, {&Info::slot10_player_idn, &Info::slot10_player_count},
};

// The client lets cards be swapped only in a chance chest, and reads nothing but the type from this row.
const StaticData::sd_RewardChest& ShownChest(const LeagueReward& reward) {
    return Table<RewardBoxTable>().Get_RewardBoxInfo(KXUtil::GetClubLeagueChestType(reward.rank), 1);
}

pd_ChanceRewardInfo Draw(const LeagueReward& reward, int league) {
    const ClubLeagueTable& table = Table<ClubLeagueTable>();
    const auto chest = ClubLeagueChest(
        Table<RewardBoxTable>().Get_ClubLeagueRewardBoxInfo(reward.clubLeague), *table.Get_RankReward(reward.rank),
        *table.Get_LeagueReward(std::min(league, TheWorldRules().LeagueRewardTopLeague)));
    return DrawChanceContent(chest, league, reward.wins);
}

Info Describe(const LeagueReward& reward) {
    Info info;
    info.club_idx = reward.club;
    info.clubleague_idx = reward.week;
    info.chest_idn = ShownChest(reward).ChestIDN;
    info.rank = reward.rank;
    info.reward_state = eClubLeagueReward::Selection;
    info.win_count = reward.wins;
    info.remain_refresh_count = reward.content->reward_data->remain_refresh_count;
    info.exclude_player = reward.content->reward_data->exclude_player;
    const auto& cards = reward.content->reward_players;
    for (size_t i = 0; i < std::min(cards.size(), std::size(Slots)); ++i) {
        info.*Slots[i].first = cards[i]->player_idn;
        info.*Slots[i].second = cards[i]->player_count;
    }
    return info;
}

LeagueReward* DrawnReward(Call& call) {
    std::vector<LeagueReward>& waiting = call.account.club.leagueRewards;
    return !waiting.empty() && waiting.front().content ? &waiting.front() : nullptr;
}

ClubLeagueRewardRequestAck Handle(Call& call, const ClubLeagueRewardRequest&) {
    ClubLeagueRewardRequestAck ack;
    if (call.account.club.leagueRewards.empty() || call.IsBanned()) return ack;
    LeagueReward& reward = call.account.club.leagueRewards.front();
    if (!reward.content) reward.content = Draw(reward, call.account.League());
    ack.reward = Shared(Describe(reward));
    return ack;
}

ClubLeagueRewardSlotReloadAck Handle(Call& call, const ClubLeagueRewardSlotReload& request) {
    LeagueReward* reward = DrawnReward(call);
    if (!reward || reward->content->reward_data->remain_refresh_count <= 0) throw Bad("No swap is left");
    ClubLeagueRewardSlotReloadAck ack;
    ack.reload_player_idn = SwapChanceCard(*reward->content, request.reload_slot_idn, call.account.League());
    ack.remain_refresh_count = reward->content->reward_data->remain_refresh_count;
    return ack;
}

ClubLeagueRewardConfirmAck Handle(Call& call, const ClubLeagueRewardConfirm&) {
    Loot loot;
    if (const LeagueReward* reward = DrawnReward(call)) {
        loot = LootOf(*reward->content, ShownChest(*reward));
        call.account.club.leagueRewards.erase(call.account.club.leagueRewards.begin());
    }
    ClubLeagueRewardConfirmAck ack;
    ack.result = call.GrantLoot(loot);
    return ack;
}

}  // namespace

void AddClubLeagueRewardHandlers(HandlerTable& table) {
    table.Add<ClubLeagueRewardRequest>(Handle);
    table.Add<ClubLeagueRewardSlotReload>(Handle);
    table.Add<ClubLeagueRewardConfirm>(Handle);
}

}  // namespace Server
