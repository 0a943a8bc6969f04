// What repeated purchases cost, and what they bring.
#include "server/Economy/Events.h"
#include "tests/server/TestServer.h"

namespace Server {
namespace {

class Price : public testing::Test {
protected:
    Price() {
        ann.PlayFirstMatches();
        ann.Give({{eGoodsType::GEM, 100000}});
    }

    // The gems that a request takes, apart from those that it brings.
    template<class M> int64_t GemsFor(const M& request) {
        const auto unspent = [&] {
            const Account account = ann.Stored();
            return account.goods.Get(eGoodsType::GEM) -
                   account.achievements.counts.Get(eAchievementCondition::EarnGems);
        };
        const int64_t before = unspent();
        ann.Ask(request);
        return before - unspent();
    }

    TestServer server{{.date = DateTime::Of(2026, 12, 5)}};
    TestPlayer ann{server};
};

}  // namespace

TEST_F(Price, ASaleAppliesAsOftenAsItSays) {
    const auto gold = Make<ShopItemPurchase>("item_idn: 11");
    EXPECT_EQ(AmountOf(ann.Ask(gold).result->add_goods, eGoodsType::GOLD), 1500);
    EXPECT_EQ(AmountOf(ann.Ask(gold).result->add_goods, eGoodsType::GOLD), 1000);
    EXPECT_EQ(ann.Ask(ShopInfoRequest()).purchased_promotion_data.at(0)->bought_count, 1);
    server.SetTime(DateTime::Of(2026, 12, 25));
    for (int price : {63, 63, 63, 90}) EXPECT_EQ(GemsFor(Make<ShopItemPurchase>("item_idn: 2")), price);
    EXPECT_EQ(GemsFor(Make<ShopItemPurchase>("item_idn: 1")), 30);
}

TEST_F(Price, QuestsAreBoughtThreeTimesADayAndChangedOnceForFree) {
    for (int day = 0; day < 2; ++day, server.Pass(TimeSpan::Days(1))) {
        for (bool allowed : {true, true, true, false}) {
            ann.Edit([](Call& call) { call.account.quests.slots.clear(); });
            EXPECT_EQ(GemsFor(QuestCreate()) > 0, allowed);
        }
        ann.Edit([](Call& call) { call.account.quests.nextFreeAt = call.now; });
        ann.Ask(QuestInfoReload());
        for (int price : {0, 10, 10}) {
            const pd_QuestSlot old = ann.Stored().quests.slots.at(0);
            EXPECT_EQ(GemsFor(Make<QuestSlotChange>("quest_seq: {0}", old.quest_seq)), price);
            EXPECT_NE(ann.Stored().quests.slots.at(0).quest_idn, old.quest_idn);
        }
    }
    ann.Edit([](Call& call) {
        call.account.quests.slots.clear();
        GameConfig::SetValue("QuestCreateLimit", "0");  // none
    });
    EXPECT_GT(GemsFor(QuestCreate()), 0);
}

TEST_F(Price, NamesPassStepsAndLivesCostWhatTheSettingsSay) {
    EXPECT_EQ(GemsFor(Make<UserNicknameChange>("change_nickname: 'Bees', cash_change: true")), 0);
    EXPECT_EQ(GemsFor(Make<UserNicknameChange>("change_nickname: 'Wasps', cash_change: true")), 100);

    ann.Edit([](Call& call) { call.account.pass.score_point = 4; });
    for (int score : {6, 9}) {
        EXPECT_EQ(GemsFor(SeasonpassSkip()), 100);
        EXPECT_EQ(ann.Stored().pass.score_point, score);
    }
    for (int price : {100, 150, 200}) {
        ann.Edit([](Call& call) { EventModeProgress(call.account, 1).failed_count = 3; });
        EXPECT_EQ(GemsFor(Make<EventModeFailedCountReset>("event_idn: 1")), price);
    }
}

TEST_F(Price, CharacterPackagesComeInTurnWithARestBetween) {
    ann.Give({{pe_ItemType::Player, 10059}, {pe_ItemType::Player, 10039}});
    for (const auto& [package, card, price, copies] : {std::tuple(351, 10059, 1500, 6), {352, 10039, 700, 21}}) {
        ann.LogInAgain();
        ASSERT_TRUE(ann.login.character_package);
        EXPECT_EQ(GemsFor(Make<PurchaseEventPackage>("package_idn: {0}, package_type: 'Character'", package)), price);
        EXPECT_EQ(ann.Stored().Card(card)->copies, copies);
        server.Pass(TimeSpan::Hours(95));
        ann.LogInAgain();
        EXPECT_FALSE(ann.login.character_package);
        server.Pass(TimeSpan::Hours(1));
    }
}

TEST_F(Price, AMissionComesBackAndTokensEndWithTheirEvent) {
    const auto claim = Make<EventPromotionQuestComplete>("quest_idn: 11");
    const auto winAndClaim = [&] {
        ann.Edit([](Call& call) { call.Count(eQuestCondition::Wins, 3); });
        return ann.Outcome(claim) == "Ack";
    };
    server.SetTime(DateTime::Of(2026, 12, 12, 18));
    EXPECT_TRUE(winAndClaim());
    server.Pass(TimeSpan::Hours(23));
    EXPECT_FALSE(winAndClaim());
    server.Pass(TimeSpan::Hours(1));
    EXPECT_TRUE(winAndClaim());
    ann.Ask(Make<ShopItemPurchase>("item_idn: 41"));
    EXPECT_EQ(ann.Ask(EventPromotionPurchaseChest()).result->unique_value, 8001);
    ann.LogInAgain();
    EXPECT_EQ(ann.login.event_promotion_data->normal_value, 10 + 10 + 20 - 30);

    server.SetTime(DateTime::Of(2027, 1, 12));
    ann.LogInAgain();
    EXPECT_EQ(std::pair(ann.login.event_promotion_data->promotion_idn, ann.login.event_promotion_data->normal_value),
              std::pair(2, int64_t{0}));
}

}  // namespace Server
