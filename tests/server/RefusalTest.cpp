// A refused request changes nothing, and nothing can be claimed twice.
#include "server/Economy/Cards.h"
#include "server/Economy/Events.h"
#include "server/Economy/Gifts.h"
#include "tests/server/TestServer.h"

namespace Server {
namespace {

using Preparation = std::function<void(Call&)>;
using Request = std::function<std::shared_ptr<Record>(const Account&)>;

// An event mode runs on this day, an event promotion at the default time.
const DateTime ModeRuns = DateTime::Of(2026, 12, 3, 12);
const std::string OutOfDate = "UnpurchasableStatus", Quiet = "Ack";

template<class M> Request Fixed(std::string members = {}) {
    return [members](const Account&) { return Shared(Make<M>(members)); };
}
// `members` has a place for a number that depends on the account.
template<class M> Request With(std::string members, std::function<int64_t(const Account&)> number) {
    return [=](const Account& account) { return Shared(Make<M>(members, number(account))); };
}
Request Lineup(std::function<void(pd_Lineup&, const Account&)> spoil) {
    return [spoil](const Account& account) {
        LineupSet request;
        request.lineup = Shared(account.SelectedLineup());
        spoil(*request.lineup, account);
        return Shared(request);
    };
}
void ReplaceCatcher(pd_Lineup& lineup, int64_t seq) { lineup.slot_player_seqs[1] = lineup.hitter_player_seqs[0] = seq; }

int64_t Pitcher(const Account& account) { return account.Card(102)->seq; }
int64_t FirstQuest(const Account& account) { return account.quests.slots.at(0).quest_seq; }
int64_t LastGift(const Account& account) { return account.gifts.back().gift_seq; }
int64_t FirstChanceChest(const Account& account) { return account.chanceChests.at(0).seq; }

const Preparation AsNew = [](Call&) {};
const Preparation Penniless = [](Call& call) { call.account.goods.Clear(); };
Preparation Giving(Items items) {
    return [items](Call& call) { call.Grant(items); };
}
const Preparation Rich = Giving({{eGoodsType::GEM, 100000}, {eGoodsType::GOLD, 100000}, {eGoodsType::SHARD, 1000}});
Preparation PitcherAt(int level, int copies = 0) {
    return [=](Call& call) {
        OwnedCard& card = OwnCard(call.account, Pitcher(call.account));
        card.level = level;
        card.copies = copies;
    };
}
Preparation Both(Preparation first, Preparation second) {
    return [=](Call& call) { first(call), second(call); };
}
Preparation Counted(eQuestCondition condition) {
    return [condition](Call& call) { call.Count(condition, 1000); };
}
Preparation Trophies(int points) {
    return [points](Call& call) { call.account.match.elo_point = points; };
}
Preparation Level(int level) {
    return [level](Call& call) { call.account.user.UserLevel = level; };
}
Preparation ModeRecord(int wins, int losses) {
    return [=](Call& call) {
        EventModeProgress(call.account, 1).success_count = wins;
        EventModeProgress(call.account, 1).failed_count = losses;
    };
}
const Preparation ChanceChestWaits = Giving({Item(eChestType::ChanceChest_Gold)});

struct Case {
    Preparation setup;
    Request request;
    std::string outcome;  // of the request, or of its repeat
    DateTime time = MemoryServer::DefaultTime();
};

template<class F> void ForEach(const std::vector<Case>& cases, F check) {
    TestServer server({.date = ModeRuns});
    for (size_t i = 0; i < cases.size(); ++i) {
        server.SetTime(cases[i].time);
        TestPlayer player(server, std::to_string(i));
        player.PlayFirstMatches();
        player.Edit(cases[i].setup);
        const auto request = cases[i].request(player.Stored());
        SCOPED_TRACE(Format("case {0}: {1} {2}", i, Network::PacketUtil::PacketName(*request),
                            Network::PacketUtil::ToJson(*request)));
        check(player, request, cases[i].outcome);
    }
}

void ExpectNoChange(TestPlayer& player, const std::shared_ptr<Record>& request, const std::string& outcome) {
    const Bytes before = player.StoredBytes();
    EXPECT_EQ(player.Outcome(request), outcome);
    EXPECT_TRUE(player.StoredBytes() == before);
}

}  // namespace

TEST(Refusal, ChangesNothing) {
    const std::string levelUp = "player_seq: {0}, player_idn: 102, player_now_level: ";
    ForEach(
        {
            {AsNew, Fixed<TutorialProgressUpdate>("tutorial_progress: 20"), "Bad"},
            {AsNew, Fixed<AlertErrorException>("error_code: 'NotEnoughGold'"), "Bad"},
            {AsNew, Fixed<OpponentInfo>("opponent_idx: 9999"), "Bad"},
            {AsNew, Fixed<PlatformRegist>("platform: 'Facebook', platform_id: 'short'"), "Bad"},
            {AsNew, Fixed<PlatformAccountSelect>("account_idx: 1"), "PlatformAccountSelectError"},
            {AsNew, Fixed<FacebookConnectComplete>("nickname: 'Unlinked'"), Quiet},
            {AsNew, Fixed<Cheat>("executes: ['Account', 'Goods', 'GEM', '1000']"), "Bad"},

            {AsNew, Fixed<LineupSet>(), "Bad"},
            {AsNew, Lineup([](auto& l, auto&) { l.lineup_idn = eLineupType::None; }), "Bad"},
            {AsNew, Lineup([](auto& l, auto&) { l.hitter_player_seqs.pop_back(); }), "Bad"},
            {AsNew, Lineup([](auto& l, auto&) { ReplaceCatcher(l, 1); }), "InvaildPlayerCard"},  // the first account's
            {AsNew, Lineup([](auto& l, auto&) { ReplaceCatcher(l, l.slot_player_seqs[2]); }), "DuplicatePlayerExist"},
            {AsNew, Lineup([](auto& l, auto& a) { ReplaceCatcher(l, a.Card(104)->seq); }), "SlotNotMatchedPosition"},
            {AsNew, Fixed<LineupSelect>("lineup_idn: 'VexorLeague'"), "Bad"},
            {AsNew, With<PlayerLevelUp>("player_seq: {0}, player_idn: 104, player_now_level: 1", Pitcher),
             "InvaildPlayerCard"},
            {AsNew, With<PlayerLevelUp>(levelUp + "1", Pitcher), "NotEnoughCard"},
            {Both(PitcherAt(1, 2), Penniless), With<PlayerLevelUp>(levelUp + "1", Pitcher), "NotEnoughGold"},
            {Both(PitcherAt(13), Rich), With<PlayerLevelUp>(levelUp + "13", Pitcher), "NotEnoughCard"},
            {Both(PitcherAt(14), Rich), With<PlayerLevelUp>(levelUp + "14", Pitcher), OutOfDate},
            {Rich, With<PlayerShardSave>("player_seq: {0}", Pitcher), OutOfDate},
            {PitcherAt(13), With<PlayerShardSave>("player_seq: {0}", Pitcher), OutOfDate},
            {AsNew, Fixed<UserLevelUp>(), Quiet},
            {AsNew, Fixed<UserLevelRewardGet>("reward_idn: 115"), "Bad"},
            {AsNew, Fixed<UserLevelRewardGet>("reward_idn: 102"), "NotEnoughGrowthFundLevel"},
            {Level(2), Fixed<UserLevelRewardGet>("reward_idn: 202"), "DidNotBuyTheGrowthFundLevel"},
            {AsNew, Fixed<UserNicknameChange>("change_nickname: 'FifteenLetters1'"), Quiet},
            {AsNew, Fixed<UserNicknameChange>("change_nickname: 'cPu07'"), Quiet},
            {AsNew, Fixed<UserNicknameChange>("change_nickname: 'a|b'"), Quiet},
            {[](Call& c) { c.account.user.bSetNickname = true; }, Fixed<UserNicknameChange>("change_nickname: 'Bees'"),
             OutOfDate},
            {AsNew, Fixed<UserIconChange>("icon_idn: 20001"), "Bad"},
            {AsNew, Fixed<UserFrameChange>("frame_idn: 20002"), "Bad"},
            {AsNew, Fixed<UserUniformChange>("uniform_idn: 3"), "Bad"},
            {AsNew, Fixed<EmojiSet>("equip_emoji: [2, 2]"), "Bad"},
            {Giving({{pe_ItemType::Emoji, 5}}), Fixed<EmojiSet>("equip_emoji: [1, 2, 3, 4, 5]"), "Bad"},
            {Rich, Fixed<UserAppearanceUnlock>("appearance_type: 'Icon', appearance_idn: 10031"), "Bad"},
            {Rich, Fixed<UserAppearanceUnlock>("appearance_type: 'Emoji', appearance_idn: 5"), "Bad"},
            {AsNew, Fixed<UserAppearanceUnlock>("appearance_type: 'Uniform', appearance_idn: 13"), "NotEnoughGold"},

            {AsNew, Fixed<RewardSlotStart>("slot_idn: 2"), Quiet},
            {AsNew, Fixed<RewardSlotStartPlatinumOnly>("slot_idn: 1"), Quiet},
            {AsNew, Fixed<RewardSlotReserveSwap>(), Quiet},
            {AsNew, Fixed<RewardSlotEnd>("slot_idn: 1"), OutOfDate},
            {Penniless, Fixed<RewardSlotEnd>("slot_idn: 1, use_goods: true"), "NotEnoughZem"},
            {Rich, Fixed<ChanceRewardPurchase>("item_idn: 4"), "Bad"},
            {AsNew, Fixed<ChanceRewardReplace>("reward_idx: 1, replace_slot_idn: 1"), "ChanceRewardNotFound"},
            {ChanceChestWaits, With<ChanceRewardReplace>("reward_idx: {0}, replace_slot_idn: 11", FirstChanceChest),
             "Bad"},

            {Rich, Fixed<QuestCreate>(), Quiet},
            {AsNew, With<QuestSlotChange>("quest_seq: {0}", FirstQuest), OutOfDate},
            {AsNew, With<QuestSlotComplete>("quest_seq: {0}", FirstQuest), OutOfDate},
            {AsNew, Fixed<AchievementComplete>("achievement_idn: 11"), OutOfDate},
            {Trophies(600), Fixed<AchievementComplete>("achievement_idn: 12"), OutOfDate},
            {AsNew, Fixed<AttendanceRewardReceive>("attendance_type: 'All', receive_reward_day: 'Day1'"), "Bad"},
            {AsNew, Fixed<AttendanceRewardReceive>("attendance_type: 'NewUser', receive_reward_day: 'All'"), "Bad"},
            {AsNew, Fixed<AttendanceRewardReceive>("attendance_type: 'NewUser', receive_reward_day: 'Day2'"),
             OutOfDate},
            {AsNew, Fixed<AttendanceRewardReceive>("attendance_type: 'ReturningUser', receive_reward_day: 'Day1'"),
             OutOfDate},
            {Trophies(14), Fixed<TrophyRewardGet>("reward_idn: 1010"), "NotEnoughSeasonFundTrophy"},
            {Trophies(99), Fixed<TrophyRewardGet>("reward_idn: 2010"), "DidNotBuyTheGrowthFundTrophy"},
            {Trophies(4000), Fixed<TrophyRewardGet>("reward_idn: 4110"), OutOfDate},
            {AsNew, Fixed<SeasonpassNewRewardGet>("reward_type: 'Golden', reward_slot: 'Reward1'"), Quiet},
            {AsNew, Fixed<SeasonpassNewRewardGet>("reward_slot: 'Reward2'"), Quiet},
            {[](Call& c) { c.account.pass.score_point = 204; }, Fixed<SeasonpassSkip>(), OutOfDate},
            {AsNew, Fixed<OutGameAdsProgressComplete>("change_progress_status: 'Step_2_Received'"), Quiet},

            {Rich, Fixed<ShopItemPurchase>("item_idn: 21"), "Bad"},
            {Rich, Fixed<ShopItemPurchase>("item_idn: 31"), "Bad"},
            {Rich, Fixed<ShopItemPurchase>("item_idn: 5"), "Bad"},
            {Rich, Fixed<ShopItemPurchase>("item_idn: 11, is_promotion_request: true"), OutOfDate},
            {Rich, Fixed<ShopItemPurchase>("item_idn: 41"), OutOfDate, ModeRuns},
            {AsNew, Fixed<ShopItemPurchase>("item_idn: 3"), "NotEnoughZem"},
            {AsNew, Fixed<PurchaseShopRefresh>("slot_refresh: true, freechest_refresh: true"), Quiet},
            {Rich, Fixed<PurchaseDailyItem>("item_type: 'Player', slot_idn: 7"), OutOfDate},
            {Rich, Fixed<PurchaseDailyItem>("item_type: 'Emoji', slot_idn: 1"), "Bad"},
            {Rich, Fixed<PurchaseDailyShop>("shop_item_idn: 31"), OutOfDate},
            {PitcherAt(13), Fixed<PurchaseDailyShop>("shop_item_idn: 33"), "Bad"},
            {PitcherAt(13), Fixed<PurchaseWeeklyShop>("shop_item_idn: 37"), Quiet},
            {Rich, Fixed<PurchaseEventPackage>("package_idn: 361, package_type: 'Goods'"), OutOfDate},
            {Rich, Fixed<PurchaseEventPackage>("package_idn: 351, package_type: 'Character'"), OutOfDate},
            {AsNew, Fixed<LinkedPromotionFreeRewardGet>("linkedpromotion_idn: 1, reward_idn: 103"), OutOfDate},
            {[](Call& c) { c.account.offers.chainSteps[1] = 1; },
             Fixed<LinkedPromotionFreeRewardGet>("linkedpromotion_idn: 1, reward_idn: 102"), OutOfDate},
            {AsNew, Fixed<BundlePackageCompleteRewardRequest>("bundle_package_idn: 3, reward_package_idn: 39"),
             OutOfDate},
            {AsNew, Fixed<EventPromotionQuestComplete>("quest_idn: 11"), OutOfDate},
            {AsNew, Fixed<EventPromotionQuestComplete>("quest_idn: 11"), Quiet, DateTime::Of(2026, 12, 27)},
            {AsNew, Fixed<EventPromotionPurchaseChest>(), OutOfDate},
            {ModeRecord(2, 0), Fixed<EventModeRewardRequest>("event_idn: 1, reward_slot: 'Slot3'"), OutOfDate,
             ModeRuns},
            {ModeRecord(2, 0), Fixed<EventModeRewardRequest>("event_idn: 1, reward_slot: 'Slot1'"), OutOfDate},
            {ModeRecord(0, 2), Fixed<EventModeFailedCountReset>("event_idn: 1"), OutOfDate, ModeRuns},
            {ModeRecord(0, 3), Fixed<EventModeFailedCountReset>("event_idn: 1"), OutOfDate,
             DateTime::Of(2026, 12, 7, 23, 31)},
        },
        ExpectNoChange);
}

TEST(Refusal, AClaimWorksOnce) {
    const DateTime saturday = DateTime::Of(2026, 12, 19, 12), packageDay = DateTime::Of(2026, 12, 20, 12);
    const Preparation legendFound = [](Call& call) {
        call.account.match.elo_point = call.account.match.highest_elo_point = 300;
        call.Grant({{pe_ItemType::Player, "Legendary", 1}});
    };
    const Preparation bonusReached =
        Both(Giving({{pe_ItemType::GoldPassTicket, 0}}), [](Call& c) { c.account.pass.score_point = 300; });
    ForEach(
        {
            {PitcherAt(1, 9), With<PlayerLevelUp>("player_seq: {0}, player_idn: 102, player_now_level: 1", Pitcher),
             OutOfDate},
            {Both(PitcherAt(13), Rich), With<PlayerShardSave>("player_seq: {0}", Pitcher), OutOfDate},
            {Level(2), Fixed<UserLevelRewardGet>("reward_idn: 102"), Quiet},
            {AsNew, Fixed<UserNicknameChange>("change_nickname: 'Bees'"), Quiet},
            {Rich, Fixed<UserAppearanceUnlock>("appearance_type: 'Icon', appearance_idn: 10030"), OutOfDate},
            {AsNew, Fixed<RewardSlotStart>("slot_idn: 1"), Quiet},
            {AsNew, Fixed<RewardSlotEnd>("slot_idn: 1, use_goods: true"), OutOfDate},
            {Rich, Fixed<ChanceRewardPurchase>("item_idn: 5"), "ChanceRewardUnfinishedRewardsExist"},
            {ChanceChestWaits, With<ChanceRewardComplete>("reward_idx: {0}", FirstChanceChest), "ChanceRewardNotFound"},
            {Counted(eQuestCondition::Hit), With<QuestSlotComplete>("quest_seq: {0}", FirstQuest), OutOfDate},
            {Giving({{eGoodsType::QUEST, 15}}), Fixed<QuestRewardChestComplete>(), Quiet},
            {Trophies(100), Fixed<AchievementComplete>("achievement_idn: 11"), Quiet},
            {AsNew, Fixed<AttendanceRewardReceive>("attendance_type: 'NewUser', receive_reward_day: 'Day1'"), Quiet},
            {Trophies(15), Fixed<TrophyRewardGet>("reward_idn: 1010"), Quiet},
            {Trophies(4000), Fixed<TrophyRewardGet>("reward_idn: 3110"), Quiet},
            {AsNew, Fixed<SeasonpassNewRewardGet>("reward_slot: 'Reward1'"), Quiet},
            {bonusReached, Fixed<SeasonpassNewRewardGet>("reward_type: 'Bonus', plus_rewarded_count: 1"), Quiet},
            {AsNew, Fixed<OutGameAdsProgressComplete>("change_progress_status: 'Step_1_Received'"), Quiet},
            {AsNew, With<GiftUse>("gift_seq: {0}", LastGift), Quiet},
            {[](Call& c) {
                 SendHostGift(c, {pe_ItemType::PlatinumPassTicket, 0});
             },
             With<GiftUse>("gift_seq: {0}", LastGift), Quiet},
            {Rich, Fixed<ShopItemPurchase>("item_idn: 11, is_promotion_request: true"), OutOfDate,
             DateTime::Of(2026, 12, 5)},
            {AsNew, Fixed<PurchaseDailyFreeChest>(), Quiet},
            {Rich, Fixed<PurchaseDailyItem>("item_type: 'Player', slot_idn: 1"), OutOfDate},
            {Rich, Fixed<PurchaseDailyItem>("item_type: 'Emoji', slot_idn: 5"), OutOfDate},
            {PitcherAt(13), Fixed<PurchaseDailyShop>("shop_item_idn: 31"), OutOfDate},
            {Both(PitcherAt(13), Rich), Fixed<PurchaseWeeklyShop>("shop_item_idn: 34"), OutOfDate},
            {Rich, Fixed<PurchaseEventPackage>("package_idn: 371, package_type: 'Goods'"), OutOfDate, saturday},
            {Rich, Fixed<PurchaseEventPackage>("package_idn: 401, package_type: 'Uniform'"), OutOfDate, packageDay},
            {Rich, Fixed<PurchaseEventPackage>("package_idn: 403, package_type: 'Emoji'"), OutOfDate,
             packageDay.AddMonths(2)},
            {legendFound,
             With<CustomPackageFreeRewardGet>("custom_seq: {0}, reward_idn: 11",
                                              [](auto& a) { return a.offers.custom.at(0).seq; }),
             OutOfDate},
            {AsNew, Fixed<LinkedPromotionFreeRewardGet>("linkedpromotion_idn: 1, reward_idn: 101"), OutOfDate},
            {[](Call& c) {
                 c.account.offers.bundleProducts[3] = {31, 32, 33};
             },
             Fixed<BundlePackageCompleteRewardRequest>("bundle_package_idn: 3, reward_package_idn: 39"), OutOfDate},
            {Counted(eQuestCondition::Wins), Fixed<EventPromotionQuestComplete>("quest_idn: 11"), OutOfDate},
            {Giving({{eGoodsType::EVENT_TOKEN_RARE, 9}}), Fixed<EventPromotionPurchaseChest>("is_rare_chest: true"),
             OutOfDate},
            {ModeRecord(2, 0), Fixed<EventModeRewardRequest>("event_idn: 1, reward_slot: 'Slot2'"), OutOfDate,
             ModeRuns},
            {Both(ModeRecord(0, 3), Rich), Fixed<EventModeFailedCountReset>("event_idn: 1"), OutOfDate, ModeRuns},
        },
        [](TestPlayer& player, const std::shared_ptr<Record>& request, const std::string& repeatOutcome) {
            const Bytes before = player.StoredBytes();
            EXPECT_EQ(player.Outcome(request), "Ack");
            EXPECT_TRUE(player.StoredBytes() != before);
            ExpectNoChange(player, request, repeatOutcome);
        });
}

TEST(Refusal, AFailedCommitSendsOnlyAnError) {
    TestServer server;
    TestPlayer ann(server);
    ann.Edit([](Call& call) { call.Count(eAchievementCondition::Wins, 1); });
    ann.Notices<S2C_AchievementNotify>();
    // A deferred foreign key is checked only by COMMIT, after everything else has gone well.
    Database& db = server.Game().Store().Db();
    db.Run("PRAGMA foreign_keys=ON");
    db.Run("CREATE TABLE trap(idx REFERENCES accounts DEFERRABLE INITIALLY DEFERRED)");
    db.Run("CREATE TRIGGER spring AFTER UPDATE ON accounts BEGIN INSERT INTO trap VALUES(0); END");

    const auto purchase = Shared(Make<ShopItemPurchase>("item_idn: 11"));
    ExpectNoChange(ann, purchase, "Bad");
    EXPECT_TRUE(ann.Notices<Record>().empty());
    TestPlayer usurper(server, TestPlayer::NoLogin());
    EXPECT_EQ(usurper.Outcome(BareClient::ConnectAs("ann")), "Bad");

    db.Run("DROP TRIGGER spring");
    EXPECT_EQ(ann.Outcome(purchase), "Ack");
    EXPECT_EQ(ann.Holds(eGoodsType::GOLD), 1500);
}

}  // namespace Server
