// Purchases in the test store, against the real game server.
#include "Script/Data/Options/DebugOptions.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Platform/StandIns/TestStore.h"
#include "Script/Records/GameConfig.h"
#include "server/Economy/PiggyBank.h"
#include "server/GameServer.h"
#include "server/Transaction.h"
#include "tests/Script/Platform/PlatformGame.h"

using namespace Tcp::Session::Game;

namespace {

using Ended = std::function<bool()>;

// The purchase starts when Buy is called, as the capture is initialised then. The function it
// returns merely polls the outcome, so it can be asked once per step.
template<class Ack> Ended Buy(const std::string& product) {
    return [outcome = PlatformGame::Bridge().Purchase<Ack>(product)] { return outcome.Done(); };
}

// Ignores the name, because the package on sale depends on what the server offered at login. It
// buys the first offer priced in cash and throws if there is none, so the row cannot pass without
// a purchase.
Ended BuyOfferedPackage(const std::string&) {
    for (const auto& offer : ServerInfo::Instance()->m_ConnectAck->package_infos) {
        const auto* package = TableOf<ShopInfoTable>().Get_PackageData(offer->package_idn);
        if (package->CurrencyType == eGoodsType::CASH) return Buy<PurchaseIAPPackageAck>(package->InAppID());
    }
    throw std::runtime_error("The sample account is offered no package");
}

// A plain function pointer rather than a std::function allows the table to be constexpr and lets a
// test compare which kind of purchase a row makes.
struct Product {
    const char* name;
    Ended (*buy)(const std::string& product);
};
constexpr Product Products[] = {
    {"gems_2", Buy<PurchaseIAPItemAck>},
    {"package", BuyOfferedPackage},
    {"pass_platinum", Buy<PurchaseSeasonPassIAPAck>},
    {"fund_level", Buy<PurchaseGrowthFundIAPAck>},
    {"piggy_1", Buy<PurchasePiggyBankIAPAck>},
    {"shards_weekly", Buy<PurchaseWeeklyShopAck>},
};

// Three points along one purchase: paid but not yet granted, granted but not yet answered, and
// answered but not yet finished in the store.
NAMED_ENUM(eBreak, None = 0, BeforeTheReport, AfterTheCommit, BeforeTheFinish)

// A server, and the folder of one player's device.
struct Shop {
    static constexpr int64_t AccountIdx = 1;

    explicit Shop(bool testStore = true)
        : server({.testStore = testStore, .dev = true, .sampleAccounts = true}, TestContent()) {}
    PlatformGame::Options Device() { return {.server = &server, .folder = folder.path}; }
    // Changes the stored account directly in a transaction on the server, without a message from
    // the game.
    void Edit(const std::function<void(Server::Call&)>& change) {
        server.Game().Transact([&](Server::Transaction& transaction) { change(*transaction.Open(AccountIdx)); });
    }
    // Flattens what a purchase can change into one text, so two states compare with a single ==.
    // Cards count as a total of copies; their levels are left out.
    std::string Possessions() {
        const Server::Account account = server.Game().Store().Load(AccountIdx).value();
        std::string text = Format("pass {0} {1}, fund {2}", account.pass.is_platinumpass, account.pass.score_point,
                                  account.user.GrowthfundLv);
        for (const auto& [type, amount] : account.goods) text += Format(", {0} {1}", type, amount);
        int64_t copies = 0;
        for (const Server::OwnedCard& card : account.cards) copies += card.copies;
        return text + Format(", {0} copies, event {1}", copies, ToJson(account.events, JsonForm::Log));
    }
    // Reads the file the test store keeps on the device, so it also works once the game that paid
    // is gone. The file must exist, or value() throws.
    size_t PaymentsOnFile() {
        return JsonValue::Parse(AsText(ReadFile(folder.path / TestStore::FileName).value())).Count();
    }

    Server::MemoryServer server;
    TemporaryFolder folder;
};

// Buys the product, loses the game at the break, starts it again and retries. What the account then owns.
std::string BuyWithBreak(const Product& product, eBreak when) {
    SCOPED_TRACE(Format("{0}, break: {1}", product.name, when));
    Shop shop;
    {
        // The end of this block destroys the game while the server and folder live on; that is the
        // break itself.
        PlatformGame game(shop.Device());
        shop.Edit([](Server::Call& call) {
            constexpr int WinsToFill = 20, ShardShopLevel = 13;
            for (int win = 0; win < WinsToFill; ++win) Server::FillPiggyBank(call);
            call.account.cards.front().level = ShardShopLevel;
        });
        // Taken after the edits above, so from here on a difference comes from the purchase.
        const std::string before = shop.Possessions();
        if (when == eBreak::BeforeTheFinish) Faults::Inject(eStandIn::Finish);
        const Ended ended = product.buy(product.name);
        game.StepUntil([&] {
            // Each break has its own sign: an unfinished payment in the store, a changed account
            // on the server, or the outcome reaching the game. BeforeTheFinish waits for the
            // outcome as None does, but the fault injected above keeps the payment on file.
            return when == eBreak::BeforeTheReport  ? TestStore::Instance().UnfinishedCount() > 0
                   : when == eBreak::AfterTheCommit ? shop.Possessions() != before
                                                    : ended();
        });
        // Only a break before the report leaves the account as it was; in the other cases the
        // grant has already happened.
        EXPECT_EQ(shop.Possessions() == before, when == eBreak::BeforeTheReport);
        // A purchase that ran through has cleared its payment. After any break one is left, and
        // the retry below works from it.
        EXPECT_EQ(shop.PaymentsOnFile(), when == eBreak::None ? 0u : 1u);
        EXPECT_FALSE(game.Logged("TEST-"));
    }
    PlatformGame game(shop.Device());
    game.Finish(game.Bridge().Retry_Purcahse_Item());
    // The player is told of a recalled purchase when the retry is what grants it. If the grant
    // came before the break, nothing is shown, and a weekly shop purchase stays silent even when
    // recalled.
    const bool isAnnounced = when == eBreak::BeforeTheReport && product.buy != Buy<PurchaseWeeklyShopAck>;
    EXPECT_EQ(game.screens->TakeShown(), isAnnounced ? "recalled" : "");
    EXPECT_EQ(shop.PaymentsOnFile(), 0u);
    return shop.Possessions();
}

}  // namespace

// The run without a break is the yardstick for the other three. With six products that makes 24
// runs, each on a new server and folder, so every run starts from the same account.
TEST(Purchase, APaymentIsGrantedOnceWhereverTheGameBreaksOff) {
    for (const Product& product : Products) {
        const std::string unbroken = BuyWithBreak(product, eBreak::None);
        for (const eBreak when : {eBreak::BeforeTheReport, eBreak::AfterTheCommit, eBreak::BeforeTheFinish})
            EXPECT_EQ(BuyWithBreak(product, when), unbroken) << product.name << " " << NameOf(when);
    }
}

TEST(Purchase, AStoreFailureIsToldAndReachesNoServer) {
    Shop shop;
    PlatformGame game(shop.Device());
    const std::string before = shop.Possessions();
    const std::string cancelled = KFSLocalization::Get("Purchase_NE_USER_CANCEL");
    // The toast shows the reason where there is one and the code otherwise: 400 with reason 20030
    // ends in "[20030]", a bare 900 in "[900]". Reason 20000 reads as a cancel and shows no
    // number.
    const struct {
        Fault fault;
        std::string toast;
    } cases[] = {
        {{.code = 500, .times = 0}, cancelled},  // the player's own Cancel
        {{.code = 400, .reason = 20000}, cancelled},
        {{.code = 400, .reason = 20030}, KFSLocalization::Get("Purchase_NE_UNKNOWN") + "[20030]"},
        {{.code = 900}, KFSLocalization::Get("Purchase_NE_UNKNOWN") + "[900]"},
        {{.code = 100}, KFSLocalization::Get("Purchase_NE_TIMEOUT")},
    };
    // Answering no to the store's confirmation is what cancels the first case; its fault has times
    // 0 and just supplies the code to expect.
    game.screens->answer = false;
    for (const auto& c : cases) {
        Faults::Inject(eStandIn::Purchase, c.fault);
        const auto outcome = game.Finish(game.Bridge().Purchase<PurchaseIAPItemAck>("gems_1"));
        // The outcome keeps the code, not the reason: the case that shows "[20030]" still ends
        // with 400.
        EXPECT_EQ(outcome.code, ResponseCode{c.fault.code});
        EXPECT_EQ(game.screens->TakeShown(), "toast " + c.toast);
    }
    // Compared once after all five failures, so a grant by any of them would show here.
    EXPECT_EQ(shop.Possessions(), before);
    EXPECT_EQ(TestStore::Instance().UnfinishedCount(), 0u);
}

TEST(Purchase, AServerThatSellsNothingSaysSoBeforeAnybodyPays) {
    Shop shop(false);
    PlatformGame game(shop.Device());
    EXPECT_EQ(game.Bridge().GetPriceText("gems_1"), "NOT SOLD");
    game.Finish(game.Bridge().Purchase<PurchaseIAPItemAck>("gems_1"));
    EXPECT_EQ(game.screens->TakeShown(), "toast " + KFSLocalization::Get("Purchase_AE_SUPPORTED"));
    EXPECT_EQ(TestStore::Instance().UnfinishedCount(), 0u);
}

TEST(Purchase, ARefusedPaymentIsShownThreeTimesAndThenCountsAsRefunded) {
    Shop shop(false);
    PlatformGame game(shop.Device());
    // Set after the login, this makes the game believe the store is open while the server still
    // sells nothing. The payment then gets as far as the server, which refuses it.
    GameConfig::SetValue("TestStore", "True");
    const auto outcome = game.Finish(game.Bridge().Purchase<PurchaseIAPItemAck>("gems_1"));
    // An answer did arrive and says no. That differs from a lost answer, where ack is empty.
    EXPECT_TRUE(outcome.ack && !outcome.delivered && !outcome.ack->iap_result->is_success);
    EXPECT_EQ(game.screens->TakeShown(), "support FAILURE");
    // The purchase has already shown the support screen once. Three retries show it again, and the
    // fourth is silent.
    for (const char* shown : {"support FAILURE", "support FAILURE", "support FAILURE", ""}) {
        game.Finish(game.Bridge().Retry_Purcahse_Item());
        EXPECT_EQ(game.screens->TakeShown(), shown);
    }
    // The showings share one stored record; a retry does not add another.
    EXPECT_EQ(PlayerPrefsInfo::GetInfoByAccount<PlayerPrefsInfo::CS_Info>().value().List_CS.size(), 1u);
}

TEST(Purchase, EndsOnceWhenItsAnswerIsLostAndRefusesASecondMeanwhile) {
    Shop shop;
    PlatformGame game(shop.Device());
    const std::string before = shop.Possessions();
    // Holds back what the server sends, so the account changes while the first purchase is still
    // waiting. That leaves a gap in which its answer can be lost.
    game.host->down.delay = 0.5;
    const auto first = game.Bridge().Purchase<PurchaseIAPItemAck>("gems_1");
    // The first purchase is still open, so the second one ends with LOGIC_FAIL instead of queueing
    // behind it.
    EXPECT_EQ(game.Finish(game.Bridge().Purchase<PurchaseIAPItemAck>("gems_2")).code, ResponseCode::LOGIC_FAIL);
    game.StepUntil([&] { return shop.Possessions() != before; });
    game.host->Cut();
    EXPECT_FALSE(game.Finish(first).ack);

    const std::string granted = shop.Possessions();
    // Drops the events so far, so the check at the end sees those of the retry alone.
    game.TakeEvents();
    game.Finish(game.Bridge().Retry_Purcahse_Item());
    // The server has granted this payment already, so the retry adds nothing to the account, yet
    // it still clears the payment from the file.
    EXPECT_EQ(shop.Possessions(), granted);
    EXPECT_EQ(shop.PaymentsOnFile(), 0u);
    EXPECT_EQ(game.TakeEvents(), "");  // a duplicate is not reported
}

TEST(Purchase, ADevelopersPurchaseSkipsTheStore) {
    Shop shop;
    PlatformGame game(shop.Device());
    DebugOptions::Current().testPurcahse = true;
    // A no would cancel a purchase in the store, as the failure test shows. Being delivered all
    // the same proves that the confirmation was not consulted.
    game.screens->answer = false;
    game.TakeEvents();
    EXPECT_TRUE(game.Finish(game.Bridge().Purchase<PurchaseIAPItemAck>("gems_1")).delivered);
    EXPECT_NE(game.TakeEvents().find("'context':'in_app_purchase'"), std::string::npos);
    // The product has to fit the kind of purchase: a pass bought as a growth fund gets no answer
    // from the server.
    EXPECT_FALSE(game.Finish(game.Bridge().Purchase<PurchaseGrowthFundIAPAck>("pass_golden")).ack);
}
