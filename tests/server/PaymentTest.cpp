// A payment is granted once, whatever breaks.
#include "server/Economy/PiggyBank.h"
#include "tests/server/TestServer.h"

namespace Server {
namespace {

std::string PaymentId(int number) { return "TEST-" + Md5(std::to_string(number)); }

// Makes the report of the payment with that id.
using Report = std::function<std::shared_ptr<Record>(const std::string& id)>;
template<class M> Report ReportOf(std::string members) {
    return [members](const std::string& id) {
        M report = Make<M>(members);
        if constexpr (requires { report.iap_info; }) {
            report.iap_info = std::make_shared<pd_PurchaseIap>();
            report.iap_info->transaction_id = report.iap_info->pay_id = id;
        } else if constexpr (requires { report.pay_id; }) {
            report.transaction_id = report.pay_id = id;
        }
        return Shared(report);
    };
}

// Wherever the answer's class keeps it.
pd_PurchaseIapResult VerdictOn(TestPlayer& player, const std::shared_ptr<Record>& report) {
    const JsonValue answer = JsonValue::Parse(ToJson(*player.Exchange(report)));
    const JsonValue& verdict = answer.Has("iap_result")            ? answer["iap_result"]
                               : answer.Has("purchase_iap_result") ? answer["purchase_iap_result"]
                                                                   : answer;
    return FromJson<pd_PurchaseIapResult>(verdict.Json()).value();
}

// Has everything on offer that money buys.
TestPlayer Customer(TestServer& server, const std::string& name) {
    TestPlayer player(server, name);
    player.PlayFirstMatches();
    player.Edit([](Call& call) {
        call.account.match.elo_point = call.account.match.highest_elo_point = 300;
        call.account.cards[0].level = 13;
        call.Grant({{pe_ItemType::Player, 10059}});
        call.account.offers.custom.at(0).seq = 5000;
        call.account.offers.custom.at(0).stepsTaken = call.account.offers.chainSteps[1] = 1;
        for (int win = 0; win < 20; ++win) FillPiggyBank(call);
    });
    return player;
}

struct Product {
    Report report;
    std::function<int64_t(const Account&)> measure;
    int64_t after;
    std::string secondPayment = "REFUND_ITEM_ERROR";
};

std::vector<Product> Products() {
    const auto holds = [](eGoodsType type) {
        return [type](const Account& account) { return account.goods.Get(type); };
    };
    const auto chests = [](const Account& account) {
        return account.achievements.counts.Get(eAchievementCondition::ChestOpen);
    };
    return {
        {ReportOf<PurchaseIAPItem>("item_id: 'gems_2'"), holds(eGoodsType::GEM), 100 + 500 + 150,
         "SUCCESS"},  // in a sale
        {ReportOf<PurchaseIAPPackage>("item_id: 'package_league_2'"), chests, 3},
        {ReportOf<PurchaseIAPPackage>("item_id: 'package_tokens'"), [](auto& a) { return a.events.tokens.rare_value; },
         30},
        {ReportOf<PurchaseIAPPackage>("item_id: 'bundle_rainyday_1', promotion_idn: 3"), chests, 2},
        {ReportOf<PurchaseIAPPackage>("item_id: 'bundle_rainyday_all', promotion_idn: 3"), chests, 6},
        {ReportOf<PurchaseIAPPackage>("item_id: 'linked_washingline_1', promotion_idn: 1"), holds(eGoodsType::GEM),
         220},
        {ReportOf<PurchaseIAPPackage>("item_id: 'custom_1_1', promotion_idn: 5000"),
         [](auto& a) { return a.Card(10059)->copies; }, 3},
        {ReportOf<PurchaseSeasonPassIAP>("item_id: 'pass_golden'"), [](auto& a) { return a.pass.is_goldenpass; }, 1},
        {ReportOf<PurchaseSeasonPassIAP>("item_id: 'pass_platinum'"), [](auto& a) { return a.pass.score_point; }, 60},
        {ReportOf<PurchaseGrowthFundIAP>("item_id: 'fund_level', type: 'Trophy'"),
         [](auto& a) { return a.user.GrowthfundLv; }, 1},
        {ReportOf<PurchasePiggyBankIAP>("store_id: 'piggy_1'"), holds(eGoodsType::GOLD), 500 + 16000},
        {ReportOf<PurchaseWeeklyShop>("shop_item_idn: 37"), holds(eGoodsType::SHARD), 4000, "WEEKLY_ITEM_ERROR"},
    };
}

}  // namespace

TEST(Payment, EveryKindIsGrantedOnceWhereverTheConnectionBreaks) {
    enum Break { BeforeTheReport, AfterTheCommit, BeforeTheFinish };
    TestServer server({.testStore = true});
    int payments = 0;
    for (const Product& product : Products())
        for (Break where : {BeforeTheReport, AfterTheCommit, BeforeTheFinish}) {
            const std::string id = PaymentId(++payments);
            const auto report = product.report(id);
            SCOPED_TRACE(Format("break {0} of {1}", static_cast<int>(where), ToJson(*report, JsonForm::Log)));
            TestPlayer player = Customer(server, id);
            if (where == AfterTheCommit) player.Send(report);
            if (where == BeforeTheFinish) EXPECT_TRUE(VerdictOn(player, report).is_first_purchase);
            server.Step();
            player.LogInAgain();

            const pd_PurchaseIapResult retry = VerdictOn(player, report);
            EXPECT_TRUE(retry.is_success);
            EXPECT_EQ(retry.is_duplicated, where != BeforeTheReport);
            EXPECT_EQ(std::pair(retry.transaction_id, retry.pay_id), std::pair(id, id));
            EXPECT_EQ(product.measure(player.Stored()), product.after);
            EXPECT_EQ(VerdictOn(player, product.report(PaymentId(-payments))).result_message, product.secondPayment);
        }
}

TEST(Payment, ARefusalIsAnAnswerThatNamesItsReasonAndGrantsNothing) {
    const Report gems = ReportOf<PurchaseIAPItem>("item_id: 'gems_1'");
    const Report package = ReportOf<PurchaseIAPPackage>("item_id: 'package_league_2'");
    const std::string fresh = PaymentId(1), bobs = PaymentId(2);
    const struct {
        Report report;
        std::string id, message;
        ServerOptions options{.testStore = true};
        double hoursLater = 0;
    } cases[] = {
        {gems, bobs, "DUPLICATED"},
        {gems, "GPA." + fresh.substr(4), "FAILURE"},
        {gems, fresh + "0", "FAILURE"},
        {gems, "", "FAILURE"},
        {gems, fresh, "FAILURE", {}},
        {ReportOf<PurchaseIAPItemDev>("item_id: 'gems_1'"), "", "FAILURE"},
        {ReportOf<PurchaseIAPItemDev>("item_id: 'gems_1'"), "", "FAILURE", {.dev = true}},
        {ReportOf<PurchaseIAPItemDev>("item_id: 'gems_1'"), "", "SUCCESS", {.testStore = true, .dev = true}},
        {ReportOf<PurchaseIAPItem>("item_id: 'none'"), fresh, "NOTEXIST"},
        {ReportOf<PurchaseIAPItem>("item_id: 'shards_weekly'"), fresh, "NOTEXIST"},
        {ReportOf<PurchaseIAPPackage>("item_id: 'none'"), fresh, "NOTEXIST"},
        {ReportOf<PurchaseIAPPackage>("item_id: 'package_league_9'"), fresh, "REFUND_ITEM_ERROR"},
        {ReportOf<PurchaseIAPPackage>("item_id: 'linked_washingline_2', promotion_idn: 1"), fresh, "REFUND_ITEM_ERROR"},
        {ReportOf<PurchaseIAPPackage>("item_id: 'bundle_picnic_1', promotion_idn: 3"), fresh, "REFUND_ITEM_ERROR"},
        {ReportOf<PurchaseSeasonPassIAP>("item_id: 'pass_platinum_upgrade'"), fresh, "REFUND_ITEM_ERROR"},
        {ReportOf<PurchasePiggyBankIAP>("store_id: 'piggy_3'"), fresh, "REFUND_ITEM_ERROR"},
        {ReportOf<PurchasePiggyBankIAP>("store_id: 'piggy_1'"), fresh, "SUCCESS", {.testStore = true}, 7 * 24 + 23},
        {package, fresh, "SUCCESS", {.testStore = true}, 72 + 23},
        {package, fresh, "REFUND_ITEM_ERROR", {.testStore = true}, 72 + 25},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(&row - cases);
        TestServer server(row.options);
        TestPlayer ann = Customer(server, "ann"), bob(server, "bob");
        VerdictOn(bob, gems(bobs));
        server.Pass(TimeSpan::Hours(row.hoursLater));
        ann.Ask(QuestInfoReload());

        const Bytes before = ann.StoredBytes();
        const pd_PurchaseIapResult verdict = VerdictOn(ann, row.report(row.id));
        EXPECT_EQ(verdict.result_message, row.message);
        EXPECT_EQ(verdict.is_success, row.message == "SUCCESS");
        EXPECT_EQ(ann.StoredBytes() != before, verdict.is_success);
    }
}

TEST(Payment, ALateOneForAPiggyBankKeepsWhatHasBeenGatheredSince) {
    TestServer server({.testStore = true});
    TestPlayer ann = Customer(server, "ann");
    server.Pass(TimeSpan::Days(7) + TimeSpan::Hours(1));
    ann.Ask(QuestInfoReload());
    ann.Edit([](Call& call) { FillPiggyBank(call); });
    const int64_t gathered = ann.Stored().offers.piggyBank.points;
    EXPECT_GT(gathered, 0);
    EXPECT_TRUE(VerdictOn(ann, ReportOf<PurchasePiggyBankIAP>("store_id: 'piggy_1'")(PaymentId(1))).is_success);
    EXPECT_EQ(ann.Stored().offers.piggyBank.points, gathered);
}

TEST(Payment, APromotionsPackagesGiveWhatTheyFeature) {
    TestServer server({.testStore = true, .date = DateTime::Of(2028, 12, 8, 12)});  // a repeat of December 2027
    TestPlayer ann(server);
    ann.PlayFirstMatches();
    ann.Notices<S2C_Notify>();
    const auto buy = [&](const char* product) {
        const auto report = ReportOf<PurchaseIAPPackage>(Format("item_id: '{0}'", product))("TEST-" + Md5(product));
        return *std::dynamic_pointer_cast<PurchaseIAPPackageAck>(ann.Exchange(report));
    };

    // Finding the featured card opens the next package, and the answer's list has it without a notice.
    const PurchaseIAPPackageAck first = buy("package_event_1");
    const pd_PlayerReward card = *first.purchased_item.at(0)->add_players.at(0);
    EXPECT_EQ(card.player_idn, 10067);
    EXPECT_EQ(first.package_infos.at(0)->package_idn, 301);
    EXPECT_TRUE(ann.Notices<S2C_Notify>().empty());
    const int copies = buy("package_newcard").purchased_item.at(0)->add_players.at(0)->player_exp;
    EXPECT_EQ(copies, CardRow(10067).CardGrade == eCardGrade::Legendary ? 2 : 10);

    server.SetTime(DateTime::Of(2028, 12, 18));
    const Results uniformPackage = buy("package_uniform").purchased_item;
    ASSERT_EQ(uniformPackage.size(), 4u);  // three chests, then the rest
    EXPECT_EQ(uniformPackage[3]->add_appearance.at(0)->appearance_idn, 26);
    for (size_t i = 1; i < uniformPackage.size(); ++i)
        EXPECT_EQ(AmountOf(uniformPackage[i]->result_goods, eGoodsType::GOLD),
                  AmountOf(uniformPackage[i - 1]->result_goods, eGoodsType::GOLD) +
                      AmountOf(uniformPackage[i]->add_goods, eGoodsType::GOLD));
}

}  // namespace Server
