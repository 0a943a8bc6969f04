// What a login finds: a new account, the sample account, and the same account again.
#include "Script/Data/Rules/Economy.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Records/Common.h"
#include "Script/Records/GameConfig.h"
#include "tests/server/TestServer.h"

namespace Server {

TEST(Account, ANewPlayerHasATeamAChestAndQuestsButSeesNoOffers) {
    TestServer server;
    TestPlayer ann(server);
    // A reference, not a copy: after LogInAgain the same name reads the new answer, which the last
    // checks rely on.
    const ConnectAck& login = ann.login;
    EXPECT_TRUE(login.is_signup && login.is_new_user && login.is_eula_confirm && login.facebook_confirm);
    EXPECT_EQ(login.user_info->NickName, "Team" + pd_Common::GetTag(1));
    EXPECT_EQ(AmountOf(login.goods_info, eGoodsType::GEM), 100);
    EXPECT_EQ(login.players.size(), 10u);
    // Each lineup goes back unchanged, so what the server hands out must also pass when a player
    // sets it.
    for (const auto& lineup : login.lineup) {
        LineupSet set;
        set.lineup = lineup;
        EXPECT_EQ(ann.Outcome(set), "Ack");
    }
    EXPECT_EQ(login.reward_slot->slot_data.at(0)->chest_idn, 21001);
    EXPECT_EQ(login.quest_info->slots.at(2)->quest_idn, 903);
    EXPECT_EQ(login.daily_shop_infos->slot_info.size(), 7u);
    EXPECT_EQ(login.daily_shop_infos->emoji_uniform_data.size(), 8u);
    EXPECT_EQ(static_cast<int>(login.out_game_ads_infos->progress_state), 2185);
    EXPECT_EQ(login.attendance_reward->returning_user_reward_received, eAttendanceReward::All);
    EXPECT_FALSE(login.is_achievement_notify);
    EXPECT_EQ(ann.Ask(ClubLobby()).club_idx, 0);

    // Loads the settings that came with the login before the checks below read them. Three hours
    // cost 18, which is one for each ten minutes.
    GameConfig::SetData(login.GameConfigData);
    EXPECT_EQ(GetChestCostByTime(TimeSpan::Hours(3)), 18);
    EXPECT_FALSE(GameConfig::IsDevOption() || GameConfig::IsPVPLog());

    // Counts afresh at each call: four numbers come from the latest login, the fifth from a new
    // shop request. So one lambda serves both before and after the matches.
    const auto offers = [&] {
        return std::vector<size_t>{login.package_infos.size(), login.bp_data.size(),
                                   login.linkedpromotion_active_list.size(), login.event_promotion_quest_data.size(),
                                   ann.Ask(ShopInfoRequest()).promote_info.size()};
    };
    EXPECT_EQ(offers(), std::vector<size_t>(5, 0));
    ann.PlayFirstMatches();
    ann.LogInAgain();
    EXPECT_FALSE(login.is_signup || login.is_new_user || login.facebook_confirm);
    EXPECT_EQ(offers(), (std::vector<size_t>{1, 1, 1, 8, 1}));
}

TEST(Account, TheFirstChestAllowsTheSwapAndALevelUpAndAllIsThereAfterARestart) {
    // Declared before the server, so that it is destroyed after it and outlives the database kept
    // inside.
    const TemporaryFolder folder;
    TestServer server({.database = ServerOptions::DatabaseIn(folder.path)});
    TestPlayer ann(server);
    ann.Ask(Make<RewardSlotStart>("slot_idn: 1"));
    // The opening below does not offer to pay, so the chest's time must have run out, counted from
    // the start request.
    server.Pass(TimeSpan::Seconds(5));
    const Result chest = ann.Ask(Make<RewardSlotEnd>("slot_idn: 1")).result;
    ASSERT_EQ(chest->add_players.size(), 2u);
    EXPECT_EQ(chest->add_players[1]->player_idn, 10029);
    EXPECT_EQ(chest->update_quests.at(0)->progress_count, 1);

    LineupSet swap;
    swap.lineup = ann.login.lineup[0];
    // Both orders name cards by seq, so the new card has to replace 10034 in each; changing one
    // alone would leave them at odds.
    for (auto* order : {&swap.lineup->slot_player_seqs, &swap.lineup->hitter_player_seqs})
        std::replace(order->begin(), order->end(), ann.Stored().Card(10034)->seq, chest->add_players[1]->player_seq);
    ann.Ask(swap);
    const auto raised = ann.Ask(Make<PlayerLevelUp>("player_seq: {0}, player_idn: 106, player_now_level: 1",
                                                    chest->add_players[0]->player_seq));
    EXPECT_EQ(raised.result_player->Data->player_exp, 0);
    EXPECT_EQ(AmountOf(raised.result_goods, eGoodsType::GOLD), 595);
    EXPECT_EQ(std::pair(raised.user_level, raised.user_exp), std::pair(1, 4));

    server.Restart();
    TestPlayer resumed(server, TestPlayer::NoLogin());
    // A new account has 10 players and the chest listed two, yet the total is 11: one of the two
    // was owned already.
    EXPECT_EQ(resumed.Ask(ann.Resumption()).players.size(), 11u);
    ann.LogInAgain();
    EXPECT_EQ(ann.login.lineup[0]->slot_player_seqs, swap.lineup->slot_player_seqs);
}

TEST(Account, TheSampleAccountShowsEveryState) {
    TestServer server({.sampleAccounts = true});
    TestPlayer ann(server);
    const ConnectAck& login = ann.login;
    // A set keeps each level once, so fifty cards of the same level would not do.
    std::set<int> levels;
    for (const auto& card : login.players) levels.insert(card->Data->player_level);
    EXPECT_GE(login.players.size(), 50u);
    EXPECT_GE(levels.size(), 6u);
    EXPECT_GT(login.user_info->UserLevel, 5);
    EXPECT_FALSE(login.is_new_user || login.season_change_info->is_new);

    const auto& slots = login.reward_slot->slot_data;
    // The slots show a finished chest, a running one, one that ends after it, and one that is
    // filled but not started.
    EXPECT_LT(slots[0]->complete_at, server.Time());
    EXPECT_GT(slots[1]->complete_at, server.Time());
    EXPECT_GT(slots[2]->complete_at, slots[1]->complete_at);
    EXPECT_TRUE(slots[3]->chest_idn != 0 && !slots[3]->is_progress);
    EXPECT_EQ(login.quest_info->slots.size(), 3u);
    EXPECT_TRUE(login.seasonpass_new_info->is_goldenpass);
    EXPECT_NE(login.seasonpass_new_info->goldenpass_progress_idn, eSeasonPassRewardFlag::None);
    EXPECT_EQ(login.is_gift_notify, GiftNotiType::Gift);
    EXPECT_TRUE(login.character_package && login.is_achievement_notify && !login.package_infos.empty());
}

}  // namespace Server
