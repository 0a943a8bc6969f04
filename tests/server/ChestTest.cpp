// Chests keep their word: what they hold, how long they take and what they cost.
#include "Script/Data/Tables/RewardBoxTable.h"
#include "server/Economy/ChestSlots.h"
#include "tests/server/TestServer.h"

namespace Server {
namespace {

// Checks chests from two sides: as rows of the reward table, drawn many times inside a
// transaction, and as things that a player buys, queues and opens through requests. The table
// tests sort each Loot by grade and compare it with the row's own counts and chances. The player
// tests compare answers with the stored account. In the queue test each step builds on the slots
// and the clock that the previous one left, so its lines cannot be reordered.
constexpr eCardGrade Grades[] = {eCardGrade::Common, eCardGrade::Rare, eCardGrade::Epic, eCardGrade::Legendary};

// Adds up copies, not different cards: two rare cards with 3 and 4 copies give 7. A grade that is
// absent gives 0.
int CopiesOf(const Loot& loot, eCardGrade grade) {
    int copies = 0;
    for (const auto& [idn, count] : loot.cards)
        if (CardRow(idn).CardGrade == grade) copies += count;
    return copies;
}

}  // namespace

TEST(Chest, EveryRowGivesItsCertainCards) {
    TestServer server;
    server.Game().Transact([](Transaction&) {
        for (const StaticData::sd_RewardChest& chest : Table<RewardBoxTable>().m_Data)
            for (int draw = 0; draw < 10; ++draw) {
                // Names the row in a failure, which the values alone would not reveal in a loop
                // over the whole table.
                SCOPED_TRACE(chest.ChestIDN);
                Loot loot;
                loot.AddChest(chest, 1);
                EXPECT_FALSE(loot.cards.Empty() && loot.goods.Empty());
                EXPECT_GE(loot.goods.Get(eGoodsType::GOLD), chest.GoldMin);
                EXPECT_LE(loot.goods.Get(eGoodsType::GOLD), chest.GoldMax);
                EXPECT_LE(loot.cards.Size(), 7u);
                for (const auto& [idn, copies] : loot.cards) EXPECT_GT(copies, 0);
                // A draw can go either way for a grade, so its copies must equal one of the row's
                // two counts; a number in between fails.
                for (eCardGrade grade : Grades) {
                    const int copies = CopiesOf(loot, grade);
                    EXPECT_TRUE(copies == chest.GetAcquireCardCount(grade, true) ||
                                copies == chest.GetAcquireCardCount(grade, false));
                }
            }
    });
}

TEST(Chest, DrawsFollowTheChances) {
    constexpr int Draws = 100000;
    TestServer server;
    server.Game().Transact([](Transaction&) {
        for (int idn : {2001, 4005, 15010}) {
            const StaticData::sd_RewardChest& chest = Table<RewardBoxTable>().Get_RewardBoxInfo(idn);
            std::map<eCardGrade, int> hits;
            int gems = 0;
            for (int draw = 0; draw < Draws; ++draw) {
                Loot loot;
                loot.AddChest(chest, chest.ConditionLeague);
                // Adds 1 for a draw with gems, however many it holds, because the chance concerns
                // the draw and not the amount.
                gems += loot.goods.Has(eGoodsType::GEM);
                for (eCardGrade grade : Grades) hits[grade] += CopiesOf(loot, grade) > 0;
            }
            // Chances are in 100000ths. A chance of 25000 gives p = 0.25, so 25000 hits are
            // expected, give or take 4 * sqrt(100000 * 0.25 * 0.75), about 548. Four standard
            // deviations let a fair draw fail about once in 16000 checks. For a chance of 0 or
            // 100000 the margin is 0 and the count must match exactly.
            const auto expectNear = [&](int count, int chance) {
                const double p = chance / 100000.0;
                EXPECT_NEAR(count, Draws * p, 4 * std::sqrt(Draws * p * (1 - p))) << idn << " at " << chance;
            };
            expectNear(gems, chest.DiaPer);
            for (eCardGrade grade : Grades) expectNear(hits[grade], chest.GetRate(grade));
        }
    });
}

TEST(Chest, SurplusCopiesBecomeShardsAndAnOwnedLookItsPrice) {
    TestServer server;
    TestPlayer ann(server);
    ann.Edit([](Call& call) {
        call.account.cards[0].level = 12;  // a common card with one of the 1300 copies that it can still use
        // The card holds 1 copy and has room for 1300, so 1299 of the 1304 count and the other 5
        // turn into shards. These show in over_exp and in the new balance, but not in add_goods.
        // The uniform is owned already and brings 100 gems instead.
        const Result result = call.GrantMerged({{pe_ItemType::Player, 102, 1304}, {pe_ItemType::Uniform, 1}});
        const pd_PlayerReward& card = *result->add_players.at(0);
        EXPECT_EQ(std::pair(card.player_exp, card.over_exp), std::pair(1299, 5));
        EXPECT_EQ(AmountOf(result->result_goods, eGoodsType::SHARD), 5);
        EXPECT_EQ(AmountOf(result->add_goods, eGoodsType::SHARD), 0);
        EXPECT_EQ(AmountOf(result->add_goods, eGoodsType::GEM), 100);
        EXPECT_TRUE(result->add_appearance.empty());
        // Shards stop at 500000; the rest of the grant is dropped.
        EXPECT_EQ(AmountOf(call.GrantMerged({{eGoodsType::SHARD, 600000}})->result_goods, eGoodsType::SHARD), 500000);
    });
}

TEST(Chest, AChanceChestSwapsThreeTimesAndGrantsWhatItShows) {
    TestServer server({.sampleAccounts = true});
    TestPlayer ann(server);
    // Comes before the balance is read, so that the purchase must take exactly 1200.
    ann.Give({{eGoodsType::GEM, 1200}});
    const int64_t gems = ann.Holds(eGoodsType::GEM);
    const auto chest = ann.Ask(Make<ChanceRewardPurchase>("item_idn: 5")).pd_ChanceRewardInfo;
    const int64_t seq = chest->reward_data->reward_idn;
    EXPECT_EQ(ann.Holds(eGoodsType::GEM), gems - 1200);

    // Begins with the cards on offer and never forgets one, so each swap must bring a card not
    // seen before, not even one swapped out earlier.
    std::set<int> shown;
    for (const auto& slot : chest->reward_players) shown.insert(slot->player_idn);
    const auto swap = Make<ChanceRewardReplace>("reward_idx: {0}, replace_slot_idn: 1", seq);
    for (int left = 2; left >= 0; --left) {
        const ChanceRewardReplaceAck swapped = ann.Ask(swap);
        EXPECT_EQ(swapped.remain_refresh_count, left);
        EXPECT_TRUE(shown.insert(swapped.replace_player_idn).second);
    }
    EXPECT_EQ(ann.Outcome(swap), "ChanceRewardExeededTheNumberOfChanges");

    ann.LogInAgain();
    std::map<int, int> promised, granted;
    // Asked for after the swaps and a new login, since the purchase answer still lists the card
    // that was swapped out.
    const auto resumed = ann.Ask(UnfinishedChanceRewardInfo()).pd_ChanceRewardInfos.at(0);
    for (const auto& slot : resumed->reward_players) promised[slot->player_idn] = slot->player_count;
    const Result result = ann.Ask(Make<ChanceRewardComplete>("reward_idx: {0}", seq)).result;
    // Usable and surplus copies together make up what was granted, whatever the card had room for.
    for (const auto& card : result->add_players) granted[card->player_idn] = card->player_exp + card->over_exp;
    EXPECT_EQ(granted, promised);
}

TEST(Chest, TheQueueTheBoostAndThePriceOfOpeningEarly) {
    const DateTime friday = DateTime::Of(2027, 1, 1, 23);  // an hour before the month's boost
    TestServer server({.date = friday});
    TestPlayer ann(server);
    const auto fill = [&](std::vector<int> chests) {
        ann.Edit([&](Call& call) {
            for (int idn : chests) PutChestInSlot(call, idn);
        });
    };
    const auto start = [&](int slot) { ann.Ask(Make<RewardSlotStart>("slot_idn: {0}", slot)); };
    // Gems found in the chest would hide part of the price, so they are added back: with 1000
    // before, 20 found and 1008 after, the price is 12.
    const auto open = [&](int slot) {  // the price
        const int64_t before = ann.Holds(eGoodsType::GEM);
        const Result result = ann.Ask(Make<RewardSlotEnd>("slot_idn: {0}, use_goods: true", slot)).result;
        return before + AmountOf(result->add_goods, eGoodsType::GEM) - AmountOf(result->result_goods, eGoodsType::GEM);
    };
    const auto ends = [&] {  // in hours from Friday 23:00; 0: not started
        std::vector<double> hours;
        for (const auto& slot : ann.Stored().chestSlots)
            hours.push_back(slot.is_progress ? (slot.complete_at - friday).TotalHours() : 0);
        return hours;
    };
    using Hours = std::vector<double>;
    ann.Give({{eGoodsType::GEM, 1000}});
    // Even a chest that takes seconds costs 1. Opening it also frees the first slot for the chests
    // below.
    EXPECT_EQ(open(1), 1);
    fill({3001, 4001, 5001, 6001, 3001});  // 3, 8, 12 and 24 hours
    // Four chests fill the free slots; the fifth finds no place, although the list has a fifth
    // entry.
    EXPECT_EQ(ann.Stored().chestSlots[4].chest_idn, 0);

    // Without a pass nothing can queue, so the second start changes nothing.
    start(1), start(2);
    EXPECT_EQ(ends(), (Hours{3, 0, 0, 0, 0}));
    ann.Give({{pe_ItemType::GoldPassTicket, 0}});
    // The gold pass lets one chest queue, and the later start holds that place: slot 3 ends at 3 +
    // 12 = 15.
    start(2), start(3);
    EXPECT_EQ(ends(), (Hours{3, 0, 15, 0, 0}));
    ann.Give({{pe_ItemType::PlatinumPassTicket, 0}});
    fill({3001});
    // With the platinum pass two can queue. Slot 2 goes in ahead of slot 3: 3 + 8 = 11, then 11 +
    // 12 = 23.
    start(2);
    EXPECT_EQ(ends(), (Hours{3, 11, 23, 0, 0}));

    server.Pass(TimeSpan::Hours(1));  // chests keep the time that they were queued with
    // Slot 4 takes the last place from slot 3. It is queued during the boost, so its 24 hours
    // count as 12: 11 + 12 = 23.
    ann.Ask(Make<RewardSlotStartPlatinumOnly>("slot_idn: 4"));
    EXPECT_EQ(ends(), (Hours{3, 11, 0, 23, 0}));
    // The queued chests trade places but keep their lengths: slot 4 ends at 3 + 12 = 15, slot 2 at
    // 15 + 8 = 23.
    ann.Ask(RewardSlotReserveSwap());
    EXPECT_EQ(ends(), (Hours{3, 23, 0, 15, 0}));
    EXPECT_EQ(open(3), 36);  // waiting, at half of 12 hours
    EXPECT_EQ(open(4), 72);  // queued, at half of 24 hours
    EXPECT_EQ(ends(), (Hours{3, 11, 0, 0, 0}));
    // At hour 1 two hours are left, at 6 gems an hour. Slot 2 then starts at once and, with its
    // unhalved 8 hours, ends at hour 9.
    EXPECT_EQ(open(1), 12);
    EXPECT_EQ(ends(), (Hours{0, 9, 0, 0, 0}));

    // Each ten minutes begun cost a gem, so 601 seconds cost 2 and 600 cost 1. The last two
    // seconds are free.
    server.SetTime(friday + TimeSpan::Hours(9) - TimeSpan::Seconds(601));
    EXPECT_EQ(open(2), 2);
    for (const auto& [secondsLeft, price] : {std::pair(600, 1), {3, 1}, {2, 0}}) {
        fill({3001});
        start(1);
        // Counts back from the stored end, so the test need not know how long the boosted chest
        // takes.
        server.SetTime(ann.Stored().chestSlots[0].complete_at - TimeSpan::Seconds(secondsLeft));
        EXPECT_EQ(open(1), price);
    }
}

}  // namespace Server
