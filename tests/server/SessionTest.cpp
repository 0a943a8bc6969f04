// Logins, links and bans: who gets which account, and who gets none.
#include "Script/Data/Tables/YearlyRows.h"
#include "Script/Records/Cheats.h"
#include "server/HostCommands.h"
#include "tests/server/TestServer.h"

namespace Server {
namespace {

using Tcp::Session::Common::Disconnect;
constexpr TestPlayer::NoLogin NoLogin;

const std::string LinkCode = "0123-4567-89AB-cdef-0123-4567-89ab-cdef";
PlatformRegist LinkRequest() { return Make<PlatformRegist>("platform: 'Facebook', platform_id: '{0}'", LinkCode); }

std::string StartFailure(ServerOptions options) {
    try {
        MemoryServer server(std::move(options), TestContent());
    } catch (const std::runtime_error& e) {
        return e.what();
    }
    return "started";
}

#define EXPECT_SAYS(text, part) EXPECT_PRED_FORMAT2(testing::IsSubstring, part, text)

}  // namespace

TEST(Session, ASecondLoginWinsAndAReconnectReplacesItsOwnConnection) {
    TestServer server;
    TestPlayer first(server), second(server);
    EXPECT_EQ(second.login.account_idx, first.login.account_idx);
    EXPECT_EQ(first.Notices<Disconnect>().at(0)->type, pe_DisconnectType::Duplicated);
    EXPECT_TRUE(first.link->Ended());

    TestPlayer third(server, NoLogin);
    EXPECT_EQ(third.Outcome(first.Resumption()), "SessionExpired");
    EXPECT_EQ(second.Outcome(GiftListGet()), "Ack");
    EXPECT_EQ(third.Outcome(second.Resumption()), "Ack");
    EXPECT_TRUE(second.Notices<Disconnect>().empty());
    EXPECT_TRUE(second.link->Ended());

    server.Restart();
    EXPECT_EQ(third.Notices<Disconnect>().at(0)->type, pe_DisconnectType::Maintenance);
}

TEST(Session, TheDeveloperLoginNeedsDevAndLoopback) {
    for (const auto& [dev, address, outcome] :
         {std::tuple(false, "127.0.0.1", "Bad"), {true, "10.0.0.2", "Bad"}, {true, "127.0.0.1", "Ack"}}) {
        TestServer server({.dev = dev});
        EXPECT_EQ(TestPlayer(server, NoLogin, address).Outcome(Make<Connect>("platform: 'DevID', platform_id: 'dev'")),
                  outcome);
    }
}

TEST(Session, SilenceEndsAConnectionUnlessTheClientHasAnnouncedIt) {
    TestServer server;
    const auto survives = [&](const std::function<void(TestPlayer&)>& announce, double seconds) {
        const auto host = server.AddClient();
        TestPlayer player(server, *host);
        player.Ask(BareClient::ConnectAs("ann"));
        announce(player);
        server.Step();
        host->up.stalledUntil = host->Now() + 1000;
        for (int second = 0; second < seconds; ++second) server.Step(1);
        return server.Game().ConnectionOf(1) != nullptr;
    };
    const auto pause = [](TestPlayer& player) { player.Send(Shared(Make<C2S_Delay>("delay: true"))); };
    const auto advert = [](TestPlayer& player) { player.Ask(ClientTimeOutUpdate()); };
    EXPECT_FALSE(survives([](TestPlayer&) {}, 12));
    EXPECT_TRUE(survives(advert, 110));
    EXPECT_FALSE(survives(advert, 125));
    EXPECT_FALSE(survives([&](TestPlayer& player) { advert(player), player.Ask(ClientTimeOutReset()); }, 12));
    EXPECT_TRUE(survives(pause, 590));
    EXPECT_FALSE(survives(pause, 605));
}

// Its client has given up by then, and offers the player to buy again.
TEST(Session, APurchaseThatTheServerReachesTooLateIsNotMade) {
    TestServer server;
    TestPlayer player(server);
    player.Ask(ClientTimeOutUpdate());  // the link outlasts the server's pause
    for (const auto& [seconds, gems] : {std::pair(20, 30), {40, 0}}) {
        player.Give({{eGoodsType::GEM, 100}});
        const int64_t before = player.Holds(eGoodsType::GEM);
        player.Send(Shared(Make<ShopItemPurchase>("item_idn: 1")));
        server.Step(seconds);
        EXPECT_EQ(before - player.Holds(eGoodsType::GEM), gems) << seconds;
    }
}

TEST(Session, AnAddressIsLimitedInConnectionsAccountsAndGuesses) {
    TestServer server;
    std::vector<TestPlayer> crowd;
    std::map<std::string, int> outcomes;
    for (int i = 0; i < 10; ++i)
        ++outcomes[crowd.emplace_back(server, NoLogin, "10.0.0.2").Outcome(BareClient::ConnectAs(std::to_string(i)))];
    EXPECT_EQ(outcomes, (std::map<std::string, int>{{"Ack", 5}, {"Bad", 3}, {"Closed", 2}}));

    TestPlayer guesser(server, NoLogin, "10.0.0.3");
    for (int token = 0; token < 20; ++token)
        EXPECT_EQ(guesser.Outcome(Make<Reconnect>("account_idx: 1, access_token: {0}", token)), "SessionExpired");
    EXPECT_EQ(guesser.Outcome(BareClient::ConnectAs("0")), "Bad");
    EXPECT_EQ(TestPlayer(server, NoLogin, "10.0.0.4").Outcome(BareClient::ConnectAs("0")), "Ack");
    server.Step(3601);
    EXPECT_EQ(TestPlayer(server, NoLogin, "10.0.0.3").Outcome(BareClient::ConnectAs("0")), "Ack");
}

TEST(Session, ALinkCodeLeadsASecondDeviceToTheAccountItChooses) {
    TestServer server;
    TestPlayer phone(server, "phone"), tablet(server, "tablet"), laptop(server, "laptop");
    const int64_t first = phone.login.account_idx;
    EXPECT_TRUE(phone.Ask(LinkRequest()).get_reward);
    EXPECT_EQ(phone.Ask(LinkRequest()).result, pe_PlatformResult::Success) << "sent again, since the answer was lost";
    EXPECT_TRUE(phone.Ask(FacebookConfirm()).get_reward);
    phone.Ask(Make<UserIconChange>("icon_idn: 10022"));
    for (const char* name : {"Ann", "Other"}) phone.Ask(Make<FacebookConnectComplete>("nickname: '{0}'", name));
    EXPECT_EQ(phone.Ask(PlatformRevoke()).now_icon_idn, 10001);
    EXPECT_FALSE(phone.Ask(LinkRequest()).get_reward);

    EXPECT_EQ(tablet.Ask(LinkRequest()).account->nickname, "Ann");
    EXPECT_EQ(tablet.Outcome(Make<PlatformAccountSelect>("account_idx: {0}", laptop.login.account_idx)),
              "PlatformAccountSelectError");
    tablet.Ask(Make<PlatformAccountSelect>("account_idx: {0}", first));
    tablet.LogInAgain();
    EXPECT_EQ(tablet.login.account_idx, first);
    EXPECT_EQ(tablet.login.activated_platform.back()->platform, LoginPlatform::Facebook);

    laptop.Ask(LinkRequest());
    laptop.Ask(Make<PlatformAccountSelect>("account_idx: {0}", laptop.login.account_idx));
    EXPECT_TRUE(tablet.Stored().access.linkHash.empty());
    EXPECT_FALSE(laptop.Stored().access.linkHash.empty());
}

TEST(Session, OthersSeeTheTeamUntilTheAccountIsErased) {
    TestServer server;
    TestPlayer ann(server), bob(server, "bob");
    ann.Ask(Make<TutorialProgressUpdate>("tutorial_progress: 19"));
    const auto aboutAnn = Make<OpponentInfo>("opponent_idx: {0}", ann.login.account_idx);
    const OpponentInfoAck seen = bob.Ask(aboutAnn);
    EXPECT_EQ(seen.players.size(), 9u);
    EXPECT_EQ(seen.user_info->NickName, ann.login.user_info->NickName);
    EXPECT_EQ(seen.user_info->TutorialProgress, 0);
    for (const char* report : {"report_type: 'Nickname', idx_value: 1", "report_type: 'Thumbnail', idx_value: 1",
                               "idx_value: 77", "report_type: 'ClubName', idx_value: 1"})  // there is no club 1
        bob.Send(Shared(Make<C2S_ReportNotice>(report)));
    server.Step();
    EXPECT_EQ(server.Game().Store().Db().Number("SELECT sum(kinds + target * 100) FROM reports"), 112);

    EXPECT_TRUE(ann.Ask(AccountDelete()).request_success);
    ann.link->Close("Gone for good");
    server.Step();
    EXPECT_EQ(bob.Outcome(aboutAnn), "ClubMemeberDoesNotExists");
    ann.LogInAgain();
    EXPECT_TRUE(ann.login.is_signup);
    EXPECT_EQ(ann.login.account_idx, 3);
}

// Also when the owner never comes back, and when the server was not running on that day.
TEST(Session, ADeletedAccountIsErasedOnItsDay) {
    const TemporaryFolder folder;
    TestServer server({.database = ServerOptions::DatabaseIn(folder.path),
                       .adjustRules = [](ServerRules& rules) { rules.DeletionDays = 3; }});
    TestPlayer ann(server), bob(server, "bob"), carl(server, "deletedAt");
    carl.Edit([](Call& call) { call.account.user.NickName = "deletedAt"; });
    const auto areLeft = [&] {
        constexpr double HousekeepingSeconds = 3600;
        server.Step(HousekeepingSeconds);
        server.Step();
        AccountStore& store = server.Game().Store();
        std::vector<int64_t> left;
        for (int64_t idx : {1, 2, 3})
            if (store.LoadRecord(idx) && WorldStore(store.Db()).FindPerson(idx)) left.push_back(idx);
        return left;
    };
    EXPECT_EQ(ann.Ask(AccountDelete()).deleted_at, server.Time() + TimeSpan::Days(3));
    server.Pass(TimeSpan::Days(2));
    bob.Ask(AccountDelete());
    EXPECT_EQ(areLeft(), (std::vector<int64_t>{1, 2, 3}));
    server.Pass(TimeSpan::Days(1));
    EXPECT_EQ(areLeft(), (std::vector<int64_t>{2, 3}));
    server.Pass(TimeSpan::Days(2));
    server.Restart();
    EXPECT_EQ(areLeft(), std::vector<int64_t>{3});
}

TEST(Session, TheHostGivesAndBans) {
    TestServer server;
    TestPlayer ann(server);
    const auto host = [&](const std::string& line) { return RunHostCommand(server.Game(), line); };
    for (const char* wrong : {"gift 2 Goods GEM 5", "gift 1 Goods CASH 5", "gift 1 Player 99999", "gift 1 Chest Tin",
                              "gift 1 Goods GEM -5", "ban 1 soon", "dance"})
        EXPECT_NE(host(wrong), "done\n") << wrong;
    EXPECT_EQ(host("gift #" + ann.login.user_info->NickName.substr(4) + " Chest Epic_Chest 2"), "done\n");
    const auto gifts = ann.Ask(GiftListGet()).gift_list;
    ASSERT_EQ(gifts.size(), 2u);
    EXPECT_EQ(std::pair(gifts[1]->title, gifts[1]->item_idn), (std::pair<std::string, std::string>("A gift", "5001")));

    EXPECT_EQ(host("ban 1 3"), "done\n");
    EXPECT_EQ(ann.Notices<Disconnect>().at(0)->type, pe_DisconnectType::Invalid);
    ann.LogInAgain();
    EXPECT_EQ(ann.login.ban_info->updated_at, server.Time() + TimeSpan::Days(3));
    const auto use = Make<GiftUse>("gift_seq: {0}", gifts[1]->gift_seq);
    server.Pass(TimeSpan::Days(1));
    EXPECT_EQ(ann.Outcome(AchievementDataRequest()), "Ack");
    EXPECT_EQ(ann.Outcome(use), "Bad");
    server.Pass(TimeSpan::Days(2));
    EXPECT_EQ(ann.Ask(use).result.size(), 2u);
}

TEST(Session, ADevelopersServerTakesCommands) {
    TestServer server({.dev = true});
    TestPlayer ann(server);
    const auto run = [&](const std::string& path) { return ann.Ask(Make<Cheat>("executes: [{0}]", path)).success; };
    const int64_t gems = ann.Holds(eGoodsType::GEM);
    EXPECT_TRUE(run("'Account', 'Goods', 'GEM', '1000'"));
    EXPECT_TRUE(run("'Account', 'Trophies', '1000'"));
    const auto cards = ann.Ask(Make<RequestCheatParamInfo>("executes: ['Account', 'Card level']")).param_list;
    ASSERT_EQ(cards.size(), ann.Stored().cards.size());
    EXPECT_TRUE(run(Format("'Account', 'Card level', '{0}', '7'", cards.back()->name)));
    const Bytes changed = ann.StoredBytes();
    for (const char* wrong : {"", "'Account', 'Goods'", "'Account', 'Goods', 'GEM', '1001'", "'Account', 'Dance'",
                              "'Account', 'Card level', '99', '7'", "'Account', 'Goods', 'GEM', '1000', '1000'"})
        EXPECT_FALSE(run(wrong)) << wrong;
    EXPECT_TRUE(ann.StoredBytes() == changed);
    EXPECT_EQ(ann.Holds(eGoodsType::GEM), gems + 1000);
    EXPECT_EQ(ann.Stored().match.highest_elo_point, 1000);
    EXPECT_EQ(ann.Stored().cards.back().level, 7);

    server.Game().FixTime({});
    EXPECT_TRUE(run("'Server', 'Clock forward', '24'"));
    ann.LogInAgain();
    EXPECT_GE(ann.login.ServerTime, server.Time() + TimeSpan::Days(1));
}

TEST(Session, TheDatabaseHoldsNoSecret) {
    const TemporaryFolder folder;
    std::vector<std::string> secrets = {BareClient::TokenOf("ann"), LinkCode, Lower(Replace(LinkCode, "-", ""))};
    {
        TestServer server({.database = folder.path / "db"});
        TestPlayer ann(server);
        ann.Ask(LinkRequest());
        secrets.push_back(std::to_string(ann.login.access_token));
        secrets.emplace_back(reinterpret_cast<const char*>(&ann.login.access_token), sizeof(int64_t));
    }
    const Bytes file = ReadFile(folder.path / "db").value();
    EXPECT_NE(AsText(file).find(Sha256(secrets[0])), std::string::npos);
    for (const std::string& secret : secrets) EXPECT_EQ(AsText(file).find(secret), std::string::npos);
}

TEST(Session, AnUnusableDatabaseOrDateStopsTheStartWithItsReason) {
    const TemporaryFolder folder;
    const std::filesystem::path file = folder.path / "db";
    {
        TestServer running({.database = file});
        EXPECT_SAYS(StartFailure({.database = file}), "is in use");
        running.Game().Store().Db().Run("PRAGMA user_version=1000");
    }
    EXPECT_SAYS(StartFailure({.database = file}), "newer version");
    Bytes bytes = ReadFile(file).value();
    std::fill(bytes.begin() + std::ssize(bytes) / 2, bytes.end(), std::byte{0xAB});
    for (const Bytes& damaged : {bytes, AsBytes(std::string(5000, 'x'))}) {
        WriteFile(file, damaged);
        EXPECT_SAYS(StartFailure({.database = file}), "is damaged");
        EXPECT_TRUE(ReadFile(file) == damaged);
    }
    EXPECT_SAYS(StartFailure({.date = DateTime::Of(LastCalendarYear + 1, 1, 1)}), "No season runs");
}

TEST(Session, ACopyPutBackBesideAnotherFilesLogIsNotHarmed) {
    const TemporaryFolder folder;
    const std::filesystem::path file = folder.path / "db", log = folder.path / "db-wal";
    Bytes copy, leftLog;
    for (int session = 0; session < 3; ++session) {
        TestServer server({.database = file});
        for (int player = 0; player < 10; ++player) TestPlayer(server, Format("{0} {1}", session, player));
        leftLog = ReadFile(log).value();                  // what a killed server leaves
        if (session == 1) copy = ReadFile(file).value();  // as the first session has left it
    }
    WriteFile(file, copy);
    WriteFile(log, leftLog);
    EXPECT_SAYS(StartFailure({.database = file}), "together with " + log.string());
    EXPECT_TRUE(ReadFile(file) == copy);
    std::filesystem::remove(log);
    EXPECT_TRUE(TestServer({.database = file}).Game().Store().Load(10));
}

TEST(Session, ADamagedRecordRefusesItsLoginAndIsKept) {
    TestServer server;
    TestPlayer ann(server);
    Bytes cut = ann.StoredBytes();
    cut.resize(cut.size() / 2);
    for (const Bytes& damaged : {cut, Bytes{std::byte{5}, {}, {}, {}, {}}}) {
        server.Game().Store().Save(1, damaged);
        EXPECT_EQ(TestPlayer(server, NoLogin).Outcome(BareClient::ConnectAs("ann")), "Bad");
        EXPECT_TRUE(ann.StoredBytes() == damaged);
    }
    EXPECT_EQ(TestPlayer(server, "bob").login.account_idx, 2);
}

}  // namespace Server
