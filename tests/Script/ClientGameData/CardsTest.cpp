/*
 * Follows cards from the server's answers into the models: recruiting, levels and boosts, the
 * lineups that use them, and purchases that touch several models at once. LogIn loads answer, the
 * tests then call the models, and the results are read from the models, from Stored and, after
 * Settle, from the requests in Sent. PlayersBaseInfo keeps the real cards beside a show list that
 * lags behind until it is copied or told of the gain itself. Cards go by two numbers: player_seq
 * for the owned card, player_idn for its kind.
 */
#include "Script/Network/Messages/Cards.h"
#include "Models.h"
#include "Script/ClientGameData/AccountQueries.h"
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/OwnedCardStats.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/PlayersBoost.h"
#include "Script/ClientGameData/Spare/KXTeamOrderSave.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/ClientGameData/VexorLeagueLineUp.h"
#include "Script/Data/Tables/EventTables.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Records/Quests.h"
#include "Script/Records/Rewards.h"
#include "Script/Session/ServerInfo.h"
#include "tests/TemporaryFolder.h"

namespace {

using Seqs = std::vector<int64_t>;

// The copies of a card travel as player_exp. The tests use the result both for cards that are won,
// where they are added, and for the outcome of a level-up, where they are the new total.
std::shared_ptr<pd_PlayerReward> Reward(int64_t seq, int cardID, int16_t level, int copies) {
    return Make<pd_PlayerReward>([&](auto& reward) {
        reward.player_seq = seq;
        reward.player_idn = cardID;
        reward.player_level = level;
        reward.player_exp = copies;
    });
}

std::shared_ptr<pd_Goods> Gold(int64_t amount) {
    return Make<pd_Goods>([&](auto& goods) { goods.goods_idn = eGoodsType::GOLD, goods.goods_value = amount; });
}

}  // namespace

TEST_F(Models, RecruitsReachTheShowListLaterAndSurviveAReconnection) {
    LogIn();
    PlayersBaseInfo& cards = Model<PlayersBaseInfo>();
    // With true, a card that isn't owned is made up for display, at level 9 without copies. It
    // doesn't join the collection, as the next check shows.
    const auto standIn = cards.GetPlayerDataByIdn(609, true);
    EXPECT_EQ(std::tuple(standIn->Level(), standIn->m_pd_PlayerData->player_exp), std::tuple(9, 0));
    EXPECT_FALSE(cards.GetPlayerDataByIdn(609));

    const auto card = cards.RecruitPlayer(*Reward(900, 609, 9, 1));
    EXPECT_EQ(card->Stat().Power, standIn->Stat().Power);
    // Puts equal but new objects in place, as a reconnection would. Refill must keep the card
    // object that others already hold.
    Stored().players = DeepCopy(Stored()).players;
    Refill();
    EXPECT_EQ(cards.GetPlayerDataByIdn(609), card);
    EXPECT_TRUE(cards.IsNewCard());

    EXPECT_EQ(PlayerPrefsInfo::GetInfoByAccount<PlayerPrefsInfo::NewItem>()->ListPlayer, std::vector<int64_t>{900});
    // A second model, filled from the same data, stands for a restart: the new card is remembered
    // in the preferences, not in the model.
    PlayersBaseInfo afterRestart;
    afterRestart.SetData(Stored());
    EXPECT_TRUE(afterRestart.IsNewCard());

    // Brings the show list up to date with 1 copy. The next two copies make 3 in the real data,
    // while the show list stays at 1 until RecruitPlayerByShowList adds them there too.
    cards.CopyShowList();
    cards.RecruitPlayer(*Reward(900, 609, 9, 2));
    EXPECT_FALSE(cards.IsNewCard());
    EXPECT_EQ(Stored().players.back()->Data->player_exp, 3);
    EXPECT_EQ(cards.GetPlayerDataByShowList(609)->player_exp, 1);
    EXPECT_EQ(cards.RecruitPlayerByShowList(*Reward(900, 609, 9, 2))->player_exp, 3);
}

TEST_F(Models, ACardLevelsUpWithCopiesAndAtLastWithShards) {
    struct Case {
        int16_t level;
        int copies, extra, shards;
        bool canLevelUp, opensShardShop;
        // Of 13 further copies, how many no level can use any more.
        int surplusOf13More;
    };
    // At level 7, 149 copies are one short and the extra one makes it enough. At level 12, 1290 +
    // 13 is 3 more than the 1300 that the last step by copies takes. From 13 on copies are
    // useless: 799 shards are too few and 800 enough, and at 14 nothing helps.
    const Case cases[] = {
        {7, 149, 0, 0, false, false, 0},   {7, 149, 1, 0, true, false, 0},  {12, 1290, 0, 800, false, false, 3},
        {13, 0, 99, 799, false, true, 13}, {13, 0, 0, 800, true, true, 13}, {14, 0, 99, 800, false, true, 13},
    };
    LogIn();
    for (const Case& c : cases) {
        SCOPED_TRACE(Format("level {0}, {1} copies, {2} shards", c.level, c.copies, c.shards));
        pd_PlayerInfo result;
        result.Data = Reward(3, 106, c.level, c.copies);
        // Overwrites the same card, seq 3, with the row's level and copies, so each case starts
        // afresh.
        const auto card = Model<PlayersBaseInfo>().LevelUp(result);
        Model<PlayersBaseInfo>().SetShard(3, c.shards);
        EXPECT_EQ(card->IsEnableLevelUp(c.extra), c.canLevelUp);
        EXPECT_EQ(Model<PlayersBaseInfo>().IsOpenShardShop(), c.opensShardShop);
        EXPECT_EQ(KXUtil::GetShardCount(106, 13), c.surplusOf13More);
    }
}

TEST_F(Models, ABoostFollowsTheHighestCardFromItsStartToItsEnd) {
    answer->player_level_boosting_schedule = {Make<pd_PlayerLevelBoosting>([](auto& boost) {
        boost.player_idn = 103;
        boost.started_at = Noon + TimeSpan::Hours(1);
        boost.boosting_day = 1;
    })};
    LogIn();
    const auto card = Model<PlayersBaseInfo>().GetPlayerDataByIdn(103);
    // The card's own level must stay 4 throughout, while the stats must follow the boosted one.
    // The user's level is read anew each time because it changes below.
    const auto expectLevel = [&](int level) {
        const int userLevel = Model<UserInfo>().Data().UserLevel;
        EXPECT_EQ(std::tuple(card->Level(), card->OriginLevel()), std::tuple(level, 4));
        EXPECT_EQ(card->Stat().Velocity, CalcStatPlayer(*card->Table(), level, userLevel).Velocity);
    };
    expectLevel(4);
    Pass(TimeSpan::Hours(1));
    // 9 is the level of the highest card at this moment, not a fixed bonus.
    expectLevel(9);
    pd_PlayerInfo raised;
    raised.Data = Reward(3, 106, 12, 0);
    // Raising another card to 12 lifts the boosted one along with it.
    Model<PlayersBaseInfo>().LevelUp(raised);
    EXPECT_EQ(GetBoostLevel(103), 12);
    // The user's level goes into the stats as well, so they must be worked out again.
    ServerInfo::Instance()->Set_UserInfo(14, 0);
    expectLevel(12);

    EXPECT_TRUE(Model<PlayersBoost>().IsNewLevelBoost());
    Model<PlayersBoost>().SetNewLevelBoost();
    EXPECT_FALSE(Model<PlayersBoost>().IsNewLevelBoost());
    // The boost lasts one day from its start, an hour after Noon, so this lands exactly on its
    // end.
    Pass(TimeSpan::Days(1));
    expectLevel(4);
}

TEST_F(Models, OnlyLineupsThatCannotTakeTheFieldAreRepaired) {
    // firstCards is what a broken lineup is replaced with; sound is a valid one that must come
    // through unchanged.
    const Seqs firstCards{1, 2, 3, 4, 5, 6, 7, 8, 9}, sound{10, 16, 13, 4, 5, 6, 14, 8, 9};
    const struct {
        const char* what;
        Seqs slots, order, expected;
    } cases[] = {
        {"another batting order", sound, {9, 8, 14, 6, 5, 4, 13, 16, 10}, sound},
        {"an outfielder catches", {10, 15, 13, 4, 5, 6, 14, 8, 9}, {10, 15, 13, 4, 5, 6, 14, 8, 9}, firstCards},
        {"one bats twice", sound, {10, 10, 13, 4, 5, 6, 14, 8, 9}, firstCards},
        {"one fields twice", {10, 16, 4, 4, 5, 6, 14, 8, 9}, {10, 16, 4, 4, 5, 6, 14, 8, 9}, firstCards},
        {"a card that isn't owned", {99, 16, 13, 4, 5, 6, 14, 8, 9}, {99, 16, 13, 4, 5, 6, 14, 8, 9}, firstCards},
        {"empty", {}, {}, firstCards},
    };
    // Each case logs in again with its own fielders and batting order. A different batting order
    // is no reason to repair, but a card that bats twice is, even when the fielders are sound.
    for (const auto& c : cases) {
        answer->lineup[0]->slot_player_seqs = c.slots;
        answer->lineup[0]->hitter_player_seqs = c.order;
        LogIn();
        EXPECT_EQ(Model<LineUpInfo>().GetLineup(eLineupType::League1)->slot_player_seqs, c.expected) << c.what;
    }
    // Repairs stay on the client and are not sent to the server.
    EXPECT_TRUE(Sent<LineupSet>().empty());
}

TEST_F(Models, AMissingLineupIsCopiedAndSentOnce) {
    LogIn();
    LineUpInfo& lineups = Model<LineUpInfo>();
    constexpr auto FullCount = eLineupType::EventMode_FullCount;
    EXPECT_FALSE(lineups.GetLineup(FullCount));
    // With true the missing lineup is made as a copy, which here brings along a card that this
    // mode bans.
    EXPECT_TRUE(IsBanPlayer(FullCount, *lineups.GetLineup(FullCount, true)));  // card 109
    // Changes the copy before Settle, so the one request goes out after the banned card has been
    // replaced.
    lineups.GetLineup(FullCount, true)->slot_player_seqs[4] = 13;
    Settle();
    EXPECT_FALSE(IsBanPlayer(FullCount, *lineups.GetLineup(FullCount)));
    // League1 still has the card: the copy doesn't share its slots with the original.
    EXPECT_TRUE(lineups.IsContainLineupByIdn(eLineupType::League1, 109));
    ASSERT_EQ(Sent<LineupSet>().size(), 1u);
    EXPECT_EQ(Sent<LineupSet>()[0]->lineup->lineup_idn, FullCount);
}

TEST(SavedLineups, AreKeptOnTheDeviceBySlot) {
    // Declared before the runtime that writes into it, and therefore removed after it.
    const TemporaryFolder folder;
    Runtime runtime(Content::None(), 1, folder.path);
    const Runtime::Use use(runtime);
    using enum KXTeamOrderSave::eSlot;
    KXTeamOrderSave::SavedLineup saved;
    saved.Name = "Fast";
    saved.Lineup = Make<pd_Lineup>([](auto& lineup) { lineup.hitter_player_seqs = {8, 4, 7}; });
    saved.Power = 412;
    EXPECT_TRUE(KXTeamOrderSave::Save(Slot2, saved));
    EXPECT_FALSE(KXTeamOrderSave::Exists(Slot1) || KXTeamOrderSave::Load(Slot1));
    const auto loaded = KXTeamOrderSave::Load(Slot2);
    ASSERT_TRUE(loaded);
    // Compared as JSON, since the lineup is held by pointer and comparing pointers would say
    // nothing about its contents.
    EXPECT_EQ(ToJson(*loaded), ToJson(saved));
    EXPECT_TRUE(KXTeamOrderSave::Delete(Slot2));
    EXPECT_FALSE(KXTeamOrderSave::Load(Slot2));
}

TEST_F(Models, ACardWonAfterTheLoginPlaysInTheNextMatch) {
    LogIn();
    Model<PlayersBaseInfo>().RecruitPlayer(*Reward(900, 10029, 3, 1));
    const auto lineup = Model<LineUpInfo>().GetLineup(eLineupType::League1);
    // Card 9 gives way in the field and in the batting order alike; the two lists must name the
    // same cards.
    std::ranges::replace(lineup->slot_player_seqs, 9, 900);
    std::ranges::replace(lineup->hitter_player_seqs, 9, 900);
    TableOf<TeamTable>().CreateTeam(0, 1, 14, {}, {}, nullptr, {});
    // The table of the match must know a card that was not there at the login.
    EXPECT_TRUE(TableOf<PlayerInfoTable>().Get_PlayerInfoDic().Has(900));
}

TEST_F(Models, AnAutomaticSquadTakesTheHighestCardsAndOnlyChangesAreSent) {
    LogIn();
    VexorLeagueLineUp& squad = Model<VexorLeagueLineUp>();
    VexorLeagueLobbyAck lobby;
    lobby.play_count = 4;
    // Slots 6 and 7 are missing here, so the bench below must skip them and go on with 8.
    lobby.available_bench_slots = {1, 2, 3, 4, 5, 8};
    squad.SetData(lobby);
    EXPECT_TRUE(squad.IsEmptyBenchSlot() && squad.IsEmptyStartPitcher());

    pd_Lineup& lineup = *Model<LineUpInfo>().GetLineup(eLineupType::VexorLeague, true);
    squad.AutoCreateLineupAll(lineup);
    Settle();
    EXPECT_EQ(squad.LineUp->slot_pitcher_seqs, (Seqs{1, 10, 12}));
    EXPECT_EQ(squad.StartPitchIerSeq(), 10);
    using Bench = OrderedMap<int32_t, int64_t>;
    EXPECT_EQ(squad.GetBenchPlayerSeqs(), (Bench{{1, 11}, {2, 20}, {3, 16}, {4, 13}, {5, 17}, {8, 18}}));

    // Starts from what was sent for the automatic squad, so that just the edits below can make a
    // difference.
    VexorLeagueLineUpSetAll request = *Sent<VexorLeagueLineUpSetAll>().at(0);
    request.benche_pitcher_seqs = {{2, 20}, {1, 11}};  // the same, listed in another order
    squad.SetLineup(request, lineup);
    // Slot 8 goes from 18 to 14, a real change. With the request of the automatic squad that makes
    // the two requests expected below.
    request.benche_outfield_seqs.Set(8, 14);
    squad.SetLineup(request, lineup);
    Settle();
    EXPECT_EQ(Sent<VexorLeagueLineUpSetAll>().size(), 2u);
    EXPECT_EQ(squad.GetBenchPlayerSeqs().Get(8), 14);
}

TEST_F(Models, ResultsAreAppliedToEveryModel) {
    // One token from the login and four from the purchase make the 5 expected at the end.
    Require(answer->event_promotion_data).rare_value = 1;
    answer->quest_info->slots = {Make<pd_QuestSlot>([](auto& slot) { slot.quest_seq = 5; })};
    On<CustomPackageAllDataGet>([](auto&, auto& ack) {
        ack.custom_package_data = {Make<pd_CustomPackageData>([](auto& offer) {
            offer.custom_seq = 77;
            offer.custom_idn = 1;
            offer.target_idn = 609;
            offer.expired_at = Noon + TimeSpan::Days(3);
        })};
    });
    LogIn();
    GameDataManager::AddHandle<Goods>(Note("goods"));
    const auto chest = Make<pd_GetItemResult>([](auto& result) {
        result.result_goods = {Gold(100)};
        result.add_players = {Reward(3, 106, 7, 10), Reward(900, 609, 9, 1)};
        result.update_quests = {
            Make<pd_QuestResultData>([](auto& quest) { quest.quest_seq = 5, quest.progress_count = 2; })};
    });
    const auto loose = Make<pd_GetItemResult>([](auto& result) {
        result.result_goods = {Gold(300)};
        result.add_appearance = {Make<pd_AppearanceWithType>([](auto& look) { look.appearance_idn = 40; })};
        result.add_emojis = {9};
        result.add_event_tokens = {
            Make<pd_EventToken>([](auto& token) { token.token_type = eEventTokenType::Rare, token.token_value = 4; })};
    });
    // Three results in one purchase. The last is empty, so each part of a result must be optional.
    KXUtil::Update_PurchaseItem({chest, loose, std::make_shared<pd_GetItemResult>()}, eUpdateItem::Default);
    Settle();

    // Goods arrive as totals, not as gains: the later 300 replaces the 100 and isn't added to it.
    EXPECT_EQ(Model<Goods>().GetGoodsValue(eGoodsType::GOLD), 300);
    EXPECT_EQ(Heard(), "");  // the presentation counts the bar up
    // The card had 162 copies and gains 10. The show list stays at 162, so that the gain can still
    // be shown.
    EXPECT_EQ(Model<PlayersBaseInfo>().GetPlayerDataByIdn(106)->m_pd_PlayerData->player_exp, 172);
    EXPECT_EQ(Model<PlayersBaseInfo>().GetPlayerDataByShowList(106)->player_exp, 162);
    EXPECT_EQ(Stored().quest_info->slots[0]->now_progress, 2);
    EXPECT_EQ(Stored().appearance_info.back()->appearance_idn, 40);
    EXPECT_EQ(Stored().emoji_info->emoji_idns, std::vector{9});
    EXPECT_TRUE(ServerInfo::Instance()->NewItem().IsAlramUniform() && ServerInfo::Instance()->NewItem().IsAlramEmoji());
    EXPECT_EQ(Model<EventPromotion>().Get_PromotionGoods(eEventTokenType::Rare), 5);
    // The offer is for card 609, which the chest has just brought.
    EXPECT_EQ(Model<CustomPackage>().ShowLobbyPackage_Unlock, 77);
}
