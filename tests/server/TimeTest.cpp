// What the clock brings: each reset once, every next time ahead, and a calendar that never runs dry.
#include <bit>

#include "Script/Data/Tables/EventTables.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/YearlyRows.h"
#include "Script/Records/GameConfig.h"
#include "server/Economy/Gifts.h"
#include "server/Economy/Offers.h"
#include "tests/server/TestServer.h"

namespace Server {
namespace {

void ExpectNextTimesAhead(const ConnectAck& login) {
    std::vector<DateTime> times = {login.questslot_add_at,
                                   login.user_info->DailyShopExpiredAt,
                                   login.user_info->WeeklyShopExpiredAt,
                                   login.out_game_ads_infos->expired_at,
                                   login.seasonpass_end_at,
                                   login.boost_info->expired_at,
                                   login.piggybank_info->expired_time,
                                   login.daily_shop_infos->free_chest_data->next_refresh_time};
    for (const auto& package : login.package_infos) times.push_back(package->disabled_at);
    for (const auto& mode : login.event_mode_schedule) times.push_back(mode->ended_at);
    for (const auto& quest : login.quest_info->slots)
        times.push_back(Table<QuestInfoTable>().Get_Questinfo(quest->quest_idn)->QuestAvailableEnd);
    for (size_t i = 0; i < times.size(); ++i) EXPECT_GT(times[i], login.ServerTime + TimeSpan::Seconds(2)) << i;
}

// Takes all that time gives for free, and says how much that was.
struct Harvest {
    int freeChests = 0, quests = 0, adverts = 0, attendanceDays = 0, seasons = 0;
    bool operator==(const Harvest&) const = default;
};
void PrintTo(const Harvest& h, std::ostream* out) {
    *out << Format("{0} chests, {1} quests, {2} adverts, {3} days, {4} seasons", h.freeChests, h.quests, h.adverts,
                   h.attendanceDays, h.seasons);
}

Harvest Reap(TestPlayer& player) {
    player.LogInAgain();
    ExpectNextTimesAhead(player.login);
    Harvest harvest;
    harvest.seasons = player.login.season_change_info->is_new;
    harvest.quests = static_cast<int>(player.login.quest_info->slots.size());
    player.Edit([](Call& call) { call.account.quests.slots.clear(); });
    while (player.Ask(PurchaseDailyFreeChest()).result_chest->chestType != eChestType::None) ++harvest.freeChests;
    for (int step = 1; step <= 4; ++step)
        harvest.adverts +=
            player.Ask(Make<OutGameAdsProgressComplete>("change_progress_status: 'Step_{0}_Received'", step))
                .isUpdateSuccess;
    EXPECT_EQ(player.Ask(OutGameAdsInfoGet()).out_game_ads_infos->progress_state, eOutGameAdsStatusType::Ads_Received);
    const auto daysTaken = [&player] {
        const pd_AttendanceReward state = player.Stored().attendance;
        return std::popcount(static_cast<unsigned>(state.new_user_reward_received)) +
               std::popcount(static_cast<unsigned>(state.returning_user_reward_received));
    };
    const int takenBefore = daysTaken();
    for (const char* book : {"NewUser", "ReturningUser"})
        for (int day = 1; day <= 7; ++day)
            player.Outcome(
                Make<AttendanceRewardReceive>("attendance_type: '{0}', receive_reward_day: 'Day{1}'", book, day));
    harvest.attendanceDays = daysTaken() - takenBefore;
    return harvest;
}

}  // namespace

TEST(Time, EachResetHappensOnce) {
    const DateTime midnight = DateTime::Of(2026, 12, 17);
    const auto seconds = TimeSpan::Seconds(1.0), hours = TimeSpan::Hours(1);
    const auto after = [&](TimeSpan unit, int count) { return midnight + TimeSpan{unit.ticks * count}; };
    TestServer server({.date = after(hours, -4)});
    TestPlayer ann(server);
    ann.PlayFirstMatches();
    const std::pair<DateTime, Harvest> jumps[] = {
        {after(hours, -4), {1, 3, 4, 1, 0}},
        {after(seconds, -3), {}},
        {after(seconds, -1), {1, 0, 4, 1, 0}},
        {after(seconds, 1), {}},
        {after(hours, 4), {1, 1, 0, 0, 0}},
        {after(hours, 28), {2, 3, 4, 1, 0}},
        {after(hours, -4), {}},
        {after(hours, 28), {}},
        {after(hours, 41 * 24), {2, 3, 4, 4 + 1, 1}},  // the first book's rest, and a day of the returning player's
        {after(hours, 28), {}},
        {after(hours, 41 * 24), {}},
        {DateTime::Of(2027, 2, 1) - seconds, {2, 3, 4, 5, 1}},
        {DateTime::Of(2027, 2, 1), {}},
    };
    for (const auto& [time, harvest] : jumps) {
        SCOPED_TRACE(time.ToIso());
        server.SetTime(time);
        EXPECT_EQ(Reap(ann), harvest);
    }
}

TEST(Time, TheDailyShopSellsWhatItShowedUntilTheClientAsksAgain) {
    TestServer server;
    TestPlayer ann(server);
    server.Pass(TimeSpan::Days(1));
    const auto firstSlot = Make<PurchaseDailyItem>("item_type: 'Player', slot_idn: 1");
    EXPECT_EQ(ann.Ask(firstSlot).result->add_players.at(0)->player_idn,
              ann.login.daily_shop_infos->slot_info[0]->card_idn);
    EXPECT_EQ(ann.Holds(eGoodsType::GOLD), 300);
    EXPECT_GT(ann.Ask(Make<PurchaseShopRefresh>("slot_refresh: true")).slot_refresh_at, server.Time());
    EXPECT_EQ(ann.Outcome(firstSlot), "Ack");
}

TEST(Time, AGiftIsGivenToAClaimThatWasOnItsWayWhenItEnded) {
    TestServer server;
    TestPlayer ann(server);
    for (const auto& [late, outcome] : {std::pair(1.5, "Ack"), {2.5, "UnpurchasableStatus"}}) {
        int64_t seq = 0;
        ann.Edit([&, seconds = late](Call& call) {
            seq = SendHostGift(call, Item(eGoodsType::GOLD, 100));
            call.account.gifts.back().created_at =
                call.now - TimeSpan::Days(GameConfig::GiftExpireDay()) - TimeSpan::Seconds(seconds);
        });
        EXPECT_EQ(ann.Outcome(Make<GiftUse>("gift_seq: {0}", seq)), outcome) << late;
    }
}

TEST(Time, ANewSeasonComesWithTheNextConnect) {
    TestServer server;
    TestPlayer ann(server);
    ann.Edit([](Call& call) {
        call.account.match.elo_point = 4000;
        call.account.trophyRewardsTaken = {1010, 3110};
        call.Grant({{pe_ItemType::GoldPassTicket, 0}});
    });
    const size_t looks = ann.login.appearance_info.size();
    server.SetTime(DateTime::Of(2027, 1, 1));
    EXPECT_FALSE(ann.Ask(Make<SeasonpassNewRewardGet>("reward_slot: 'Reward1'")).result);
    EXPECT_EQ(ann.Outcome(Make<TrophyRewardGet>("reward_idn: 4110")), "UnpurchasableStatus");
    EXPECT_EQ(TestPlayer(server, TestPlayer::NoLogin()).Outcome(ann.Resumption()), "SessionExpired");

    ann.LogInAgain();
    const pd_SeasonChangeInfo change = *ann.login.season_change_info;
    EXPECT_EQ(std::tuple(change.elo_point, ann.login.match_info->elo_point, change.season_reward_chest),
              std::tuple(4000, 3500, 7013));
    EXPECT_EQ(change.extra_goods->goods_value, 11 * 1000 + 5000);
    EXPECT_TRUE(ann.login.seasonpass_new_info->is_new && !ann.login.seasonpass_new_info->is_goldenpass);
    EXPECT_EQ(ann.login.trophy_rewarded_list, std::vector{1010});
    // Two steps of the old pass were within reach and unclaimed: gold, and a uniform that no gift can hold.
    const pd_GiftInfo gift = ann.Stored().gifts.back();
    EXPECT_EQ(std::tuple(gift.title, gift.item_type, gift.item_value), std::tuple("Pass", pe_ItemType::Goods, 300));
    EXPECT_EQ(ann.login.is_gift_notify, GiftNotiType::Gift);
    EXPECT_EQ(ann.login.appearance_info.size(), looks + 1);
    // The client adds the chest itself.
    EXPECT_EQ(ann.login.players.size(), 10u);
    EXPECT_EQ(AmountOf(ann.login.goods_info, eGoodsType::GOLD), 500 + 16000);
    EXPECT_EQ(ann.Holds(eGoodsType::GOLD), 500 + 16000 + AmountOf(change.chest_info->add_goods, eGoodsType::GOLD));
    EXPECT_GT(ann.Stored().cards.size(), 10u);
}

TEST(Time, AConnectedPlayerIsToldWhatOpensMovesAndRunsOut) {
    TestServer server({.adjustRules = [](ServerRules& rules) { rules.AdvanceEverySeconds = 1; }});
    TestPlayer ann(server);
    ann.PlayFirstMatches();
    ann.LogInAgain();
    EXPECT_TRUE(ann.Notices<Record>().empty());

    ann.Edit([](Call& call) { call.account.match.elo_point = 100; });
    EXPECT_TRUE(ann.Notices<S2C_AchievementNotify>().at(0)->is_notify);
    EXPECT_EQ(ann.Notices<S2C_Notify>().at(0)->activate_package.size(), 2u);
    ann.Ask(Make<AchievementComplete>("achievement_idn: 11"));
    EXPECT_FALSE(ann.Notices<S2C_AchievementNotify>().at(0)->is_notify);
    ann.Ask(PurchaseDailyFreeChest());
    const auto missions = ann.Notices<S2C_EventPromotionQuest>().at(0)->progress_list;
    EXPECT_EQ(std::pair(missions.at(0)->quest_idn, missions.at(0)->progress_value), std::pair(16, 1));
    ann.Notices<Record>();

    server.SetTime(DateTime::Of(2026, 12, 24));
    server.Step(1);
    EXPECT_EQ(ann.Notices<S2C_Notify>().at(0)->activate_package.size(), 1u + 5u);  // the event's, and the year's end
    EXPECT_GT(ann.Notices<S2C_PiggyBankUpdate>().at(0)->piggybank_info->expired_time, server.Time());
    server.Step(1);
    EXPECT_TRUE(ann.Notices<Record>().empty());
}

TEST(Time, EveryMonthHasItsOffersAndNamesOnlyWhatTheTablesKnow) {
    TestServer server;
    const auto& seasons = Table<NewSeasonPassTable>().GetListSeason();
    ASSERT_EQ(seasons.back().SeasonStartTime.Year(), LastCalendarYear);
    EXPECT_EQ(Table<TrophyRewardTable>().m_UpperTrophyRewardSet->back().EndDate.Year(), LastCalendarYear);
    EXPECT_EQ(Table<VexorLeagueTable>().m_Seasons->back().VexorLeagueSeasonEndTime.Year(), LastCalendarYear);
    for (const pd_SeasonPassInfo& season : seasons) {
        SCOPED_TRACE(season.SeasonIDN);
        server.SetTime(season.SeasonStartTime);
        TestPlayer player(server, season.SeasonID);
        EXPECT_EQ(player.login.seasonpass_new_info->seasonpass_idn, season.SeasonIDN);
        player.PlayFirstMatches();
        std::set<std::string> seen;
        for (int day : {1, 8, 15, 25}) {
            server.SetTime(season.SeasonStartTime + TimeSpan::Days(day - 1));
            player.LogInAgain();
            const ConnectAck& login = player.login;
            if (season.SeasonIDN != seasons.back().SeasonIDN) ExpectNextTimesAhead(login);
            for (const auto& package : login.package_infos)
                EXPECT_TRUE(Table<ShopInfoTable>().Get_PackageData(package->package_idn));
            for (const auto& bundle : login.bp_data)
                EXPECT_TRUE(Table<BundlePackageTable>().GetBundlePackage(bundle->bp_idn));
            for (int chain : login.linkedpromotion_active_list)
                EXPECT_TRUE(Table<LinkedPromotionTable>().IsContain(chain));
            if (Table<PromotionTable>().PromotionPlayer().Has(login.promotion_idn)) seen.insert("cards");
            if (Table<EventPromotionTable>().Get_EventPromotion(login.event_promotion_info->EventIDN))
                seen.insert("event");
            if (day == 1 && login.event_mode_schedule.at(0)->started_at == server.Time()) seen.insert("mode");
            if (!login.resale_promotion.empty()) seen.insert("resale");
            if (!player.Ask(ShopInfoRequest()).promote_info.empty()) seen.insert("sale");
        }
        if (season.SeasonIDN >= 202701)
            EXPECT_EQ(seen, (std::set<std::string>{"cards", "event", "mode", "resale", "sale"}));
    }
}

TEST(Time, EveryRewardRowCanBeGrantedInEveryLeague) {
    TestServer server;
    Items items;
    const auto addRow = [&](const AProvideItem& row) {
        for (const Item& item : ItemsOf(row)) items.push_back(item);
    };
    const auto addAll = [&](const auto& rows) {
        for (const auto& row : rows) items.emplace_back(row.ItemType, row.RewardType, row.RewardCount);
    };
    const auto& road = Table<TrophyRewardTable>();
    addAll(road.m_TrophyRewardData), addAll(road.m_SpecialTrophyRewardData), addAll(road.m_UpperTrophyRewardData);
    addAll(Table<UserLevelRewardTable>().m_Normal), addAll(Table<UserLevelRewardTable>().m_Special);
    for (const auto& row : Table<AttendanceTable>().mNew) addRow(row);
    for (const auto& row : Table<AttendanceTable>().mReturning) addRow(row);
    for (const auto& step : Table<NewSeasonPassTable>().Get_NewSeasonPassList(202612)) addRow(*step);
    for (const auto& step : Table<NewSeasonPassTable>().list_SeasonReward) addRow(*step);
    for (const auto& [idn, row] : Table<BundlePackageTable>().bundlePackageProducts) addRow(row);
    for (const auto& [idn, row] : Table<LinkedPromotionTable>().m_RewardInfos) addRow(row);
    for (const auto& row : Table<CustomPackageTable>().m_ListRewardInfo) addRow(row);
    for (const auto& row : Table<OutGameAdsTable>().mReward) items.emplace_back(row.ItemType, row.ItemDetailType, 1);
    for (const auto& row : Table<QuestInfoTable>().m_QuestList)
        items.emplace_back(row.FixRewardType, row.RewardIDN, row.RewardValue);
    for (const auto& [idn, row] : Table<AchievementTable>().m_Data)
        if (row.RewardType != pe_ItemType::Goods) items.emplace_back(row.RewardType, row.RewardCardInt);

    for (const auto& league : Table<LeagueInfoTable>().m_Data) {
        SCOPED_TRACE(league.LeagueIDN);
        TestPlayer player(server, league.League);
        player.PlayFirstMatches();
        player.Edit([&](Call& call) {
            call.account.match.elo_point = league.CutLine;
            for (const Item& item : items) {
                const Result result = call.GrantMerged({item});
                if (result->add_chanceReward) continue;
                EXPECT_GT(result->add_goods.size() + result->add_players.size() + result->add_appearance.size() +
                              result->add_emojis.size(),
                          0u)
                    << item.id;
            }
            for (const auto& [idn, row] : Table<ShopInfoTable>().Get_PackageDictionary()) {
                pd_ShopPackageItemInfo& offer = call.account.offers.packages.emplace_back();
                offer.package_idn = idn;
                offer.parameter_1 = row.Condition == eShopPackageCondition::PromotionUniform ? 19 : 102;
                EXPECT_FALSE(DeliverPackage(call, idn).value().empty()) << idn;
            }
        });
        player.Edit([](Call& call) {
            call.account.user.DailyShopExpiredAt = call.now;
            call.account.quests.slots.clear();
            call.account.quests.given = {901, 902, 903, 904, 905};
            call.account.quests.nextFreeAt = call.now - TimeSpan::Days(1);
        });
        player.LogInAgain();
        EXPECT_EQ(player.login.quest_info->slots.size(), 3u);
        EXPECT_EQ(player.login.daily_shop_infos->slot_info.size(), 7u);
    }
}

}  // namespace Server
