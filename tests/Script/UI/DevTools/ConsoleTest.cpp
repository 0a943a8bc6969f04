/*
 * Works the developers' console from opening it to playing matches with its switches on. Options
 * are found by name across the categories and their read, write or run is called directly, while a
 * few tests go through the rows on screen. Tests with a TestClient log in to a test server first,
 * because the commands act on a loaded account, and then wait or step until the answer has
 * arrived. What a match or a server may refuse is tried as well.
 */
#include "Script/App/MatchRun.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/PlayerInfo.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Options/DebugOptions.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/DevTools/Console/DebugConsole.h"
#include "Script/DevTools/Console/DebugEntries.h"
#include "Script/DevTools/Console/DevTool.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ConnectInput.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Search/PvP_Match.h"
#include "engine/data/Preferences.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "tests/Script/UI/Client.h"

namespace {

// The first entry of that name wins, in the order of the categories, and an unknown name throws,
// so a renamed option stops its test. The entry is returned by value and can be kept for later, as
// the relay test does across the start of a match.
DevEntry EntryNamed(std::string_view name) {
    for (const DebugCategory& category : DebugCategories())
        for (const DevEntry& entry : category.entries())
            if (entry.name == name) return entry;
    throw std::runtime_error(Format("No option {0}", name));
}

// Goes by the text shown on the row, not by the entry behind it. It is the way to wait for rows
// that appear later, since RowNamed throws when the row isn't there yet.
bool HasRow(const DebugConsole& console, std::string_view name) {
    return std::ranges::any_of(console.rows->column->Object().AllDown<DevEntryRow>(),
                               [&](const DevEntryRow* row) { return row->name->Text() == name; });
}
DevEntryRow& RowNamed(const DebugConsole& console, std::string_view name) {
    for (DevEntryRow* row : console.rows->column->Object().AllDown<DevEntryRow>())
        if (row->name->Text() == name) return *row;
    throw std::runtime_error(Format("No row {0}", name));
}

// Hands the key straight to the console's handler, so no step of the game is needed before the
// result can be checked.
void PressF12() {
    WindowEvent key{};
    key.kind = WindowEvent::KeyDown;
    key.id = ConsoleKey;
    OnConsoleKey(key);
}

TEST(Console, OpensOnlyForDevelopers) {
    TestLobby lobby;
    // The stored value has to be exactly 1; a 2 is no better than a 0.
    for (const int stored : {0, 2}) {
        ThePreferences().Set("IsDevOption", stored);
        PressF12();
        EXPECT_FALSE(lobby.Shows<DebugConsole>());
    }
    ThePreferences().Set("IsDevOption", 1);
    PressF12();
    EXPECT_TRUE(lobby.Shows<DebugConsole>());
    PressF12();
    EXPECT_FALSE(lobby.Shows<DebugConsole>());
}

TEST(Console, ALoginThatForbidsItClosesIt) {
    TestClient client;
    ThePreferences().Set("IsDevOption", 1);  // by the last server
    // The stored flag is enough to open the console before any login. That it is open is asserted,
    // because the last check would prove nothing about the login otherwise.
    PressF12();
    ASSERT_TRUE(client.Shows<DebugConsole>());
    ASSERT_TRUE(client.ReachLobby());
    EXPECT_FALSE(client.Shows<DebugConsole>());
}

// Covers the two ways in which a row changes an option: a press on an on/off row, and text ended
// by the return key. Both are checked in DebugOptions, so a row that merely looked changed would
// fail.
TEST(Console, RowsEditOptionsByTouchAndTyping) {
    TestLobby lobby;
    DebugConsole& console = lobby.Open<DebugConsole>();
    console.ShowCategory("InApp Test");
    lobby.Steps(30);
    lobby.Press(*RowNamed(console, "TestPurchase").more);
    EXPECT_TRUE(DebugOptions::Current().testPurcahse);

    InputField& field = *RowNamed(console, "Finish_Pay_id").field;
    lobby.Press(field);
    field.Enter("pay-7");
    field.Key('\r');
    EXPECT_EQ(DebugOptions::Current().Pay_id, "pay-7");
}

TEST(Console, OptionsKeepWhatTheyAccept) {
    struct Case {
        const char *option, *written, *read;
    };
    // Name, text written, text read back. Text that doesn't parse leaves the old value, as "no
    // date" and "twelve" do, whereas "None" is kept for the stadium and "End" is not. The cases
    // share one lobby and run in this order, so a later one sees what the earlier ones wrote.
    constexpr Case Cases[] = {
        {"FixStadium", "End", "ST_001"},
        {"FixStadium", "None", "None"},
        {"Time_PromotionPurchase", "no date", "03/21/2024 08:22:30"},
        {"Time_PromotionPurchase", "12/24/2026 18:00:00", "12/24/2026 18:00:00"},
        {"PromotionIdn", "twelve", "3"},
        {"DampenStrength", "5", "5"},
        {"StopDampenStrength", "2", "5"},
        {"AllUseUniform", "true", "false"},
        {"IsHomeRun", "false", "true"},  // any write turns it
        {"IsFinishPurcahse", "false", "false"},
        {"Type_TargetAD", "OptOut", "OptOut"},
    };
    TestLobby lobby;
    for (const Case& one : Cases) {
        EntryNamed(one.option).write(one.written);
        EXPECT_EQ(EntryNamed(one.option).read(), one.read) << one.option;
    }
}

// Left out: what raises an exception on purpose, and the test requests, whose refusal is a fair result.
TEST(Console, EveryCommandOfTheOptionsRunsAgainstADevelopersServer) {
    for (const DebugCategory& category : DebugCategories()) {
        SCOPED_TRACE(category.name);
        // A new client and server for each category, so that a command which drops the link or
        // changes the account can't spoil the next category.
        TestClient client(std::make_shared<TestSite>(Server::ServerOptions{.testStore = true, .dev = true}));
        ASSERT_TRUE(client.ReachLobby());
        // Set after the lobby is reached, so the login gets no such allowance.
        client.errorsWanted = true;
        for (const DevEntry& entry : category.entries()) {
            // An entry may lack read or run, so both are tested before they are called. The
            // entries that raise an exception are still read, just not run.
            if (entry.read) entry.read();
            const bool raisesException = category.name == "Net" || entry.name.starts_with("SetServerException");
            if (entry.run && !raisesException) entry.run();
            client.Steps(3);
        }
    }
}

TEST(Console, TheServersCommandsAreChosenStepByStep) {
    TestClient client(std::make_shared<TestSite>(Server::ServerOptions{.dev = true}));
    ASSERT_TRUE(client.ReachLobby());
    client.errorsWanted = true;  // the link is dropped, so that the resumed session renews the account
    using namespace ClientGameData;
    // Opens the console on its server page and presses one choice after another. A page's rows can
    // come later than the press that asked for them, so each choice is awaited. A failed ASSERT
    // leaves just this lambda; the checks after it still run.
    const auto run = [&](std::initializer_list<std::string> path) {
        DebugConsole& console = client.Open<DebugConsole>();
        client.Press(console, "ServerPage");
        for (const std::string& choice : path) {
            ASSERT_TRUE(client.Until([&] { return HasRow(console, choice); })) << choice;
            client.Press(*RowNamed(console, choice).run);
        }
    };
    const auto gems = [] { return Model<Goods>().GetGoodsValue(eGoodsType::GEM); };
    const int64_t before = gems();
    run({"Account: Goods", "GEM", "1000"});
    // The gems change when the renewed account arrives, not when the key is pressed, so the new
    // amount is awaited.
    EXPECT_TRUE(client.Until([&] { return gems() == before + 1000; }));

    // Looks the card up again at each call, because a pointer taken before the account was renewed
    // could show the old level.
    const auto card = [] { return Model<PlayersBaseInfo>().GetPlayerDataByIdn(102)->m_pd_PlayerData; };
    // The row for card 102 carries the player's name in the current language, so the test builds
    // the same text from the tables.
    run({"Account: Card level",
         KFSLocalization::Get(TableOf<PlayerCardTable>().Get_BasePlayerCardData(102)->PlayerName), "7"});
    EXPECT_TRUE(client.Until([&] { return card()->player_level == 7; }));

    run({"Account: Trophies", "1000 (league 5)"});  // and back through the login
    ASSERT_TRUE(client.Until([] { return Single::Scene()->IsCurrentScene(eSceneType::Login); }));
    // The console is still on screen in the login scene, and is put away before the client logs in
    // again.
    client.Screen<DebugConsole>()->Hide();
    ASSERT_TRUE(client.ReachLobby());
    EXPECT_EQ(Model<SeasonInfo>().MatchInfo()->elo_point, 1000);
}

TEST(Console, TheChainsTestRequestGoesOnStepByStep) {
    TestClient client(
        std::make_shared<TestSite>(Server::ServerOptions{.testStore = true, .dev = true, .sampleAccounts = true}));
    ASSERT_TRUE(client.ReachLobby());
    for (int step = 1; step <= 3; ++step) {  // free, paid, free
        EntryNamed("SendLinkedPromotionReward").run();
        client.Steps(5);
        // The next request goes to the entry after the one just answered: 2 after the first step,
        // 4 after the third.
        EXPECT_EQ(DebugOptions::Current().linked_promotion_idn, step + 1);
    }
}

TEST(Console, AReplayedPurchaseGivesWhatTheServerGrantsAndNothingMore) {
    TestClient client(
        std::make_shared<TestSite>(Server::ServerOptions{.testStore = true, .dev = true, .sampleAccounts = true}));
    ASSERT_TRUE(client.ReachLobby());
    client.errorsWanted = true;
    DebugOptions::Current().testPurcahse = true;
    const auto gems = [] { return ClientGameData::Model<ClientGameData::Goods>().GetGoodsValue(eGoodsType::GEM); };
    const int64_t before = gems();
    // Three runs of one purchase: the first must add gems, the second is for a bundle already
    // sold, and the third has its answer dropped one step after the command. The last two must
    // leave the amount as the first run left it.
    EntryNamed("PromotionPurcahse").run();
    client.Steps(60);
    const int64_t after = gems();
    EXPECT_GT(after, before);

    EntryNamed("PromotionPurcahse").run();  // the bundle sells it once
    client.Steps(60);
    EXPECT_EQ(gems(), after);
    EntryNamed("PromotionPurcahse").run();
    client.Steps(1);
    client.LoseAnswer();
    client.Steps(60);
    EXPECT_EQ(gems(), after);
}

TEST(Console, TheTestMatchLeavesTheAccountAlone) {
    TestClient client;
    ASSERT_TRUE(client.ReachLobby());
    const int64_t account = Single::Login()->AccountIdx;
    EntryNamed("StartSingleMode").run();
    // Living is asked first, as there is no engine to look at until the match scene has made one.
    // Loading takes a while, hence the limit of 2000.
    ASSERT_TRUE(client.Until([] { return KXGameEngineKXT::Living() && Single::Engine()->m_bIsStartEngin; }, 2000));
    client.Steps(100);
    EntryNamed("GoOutGame").run();
    ASSERT_TRUE(client.UntilLobby());
    EXPECT_EQ(Single::Login()->AccountIdx, account);
}

TEST(Console, AMatchOverTheRelayTakesNoSwitchAndIsLeftToAWorkingLobby) {
    TestClient client;  // its server doesn't allow cheats
    ASSERT_TRUE(client.ReachLobby());
    // Kept from before the match on purpose: the same entry takes the write in the lobby, reads
    // "false" once the match runs, and then ignores a second write. The check is made at each use,
    // not when the entry is fetched.
    const DevEntry homeRuns = EntryNamed("IsHomeRun");
    homeRuns.write("true");
    EXPECT_EQ(homeRuns.read(), "true");
    client.Open<PvP_Match>().Show();
    ASSERT_TRUE(client.Until([] { return KXGameEngineKXT::Living() && Single::Engine()->m_bIsStartEngin; }, 2000));
    EXPECT_EQ(homeRuns.read(), "false");
    homeRuns.write("true");
    EXPECT_EQ(homeRuns.read(), "false");
    client.Steps(100);
    EntryNamed("GoOutGame").run();
    ASSERT_TRUE(client.UntilLobby());
    EXPECT_TRUE(ServerInfo::CanSend());
}

TEST(Console, TheHomeRunSwitchMakesEveryHitAHomeRun) {
    MatchOrder order{.iSeed = 7, .iInnings = 1};
    // The switch is set from inside PlayMatch, so that it falls on the match being played.
    order.adjust = [] { EntryNamed("IsHomeRun").write("true"); };
    const BoxScore score = PlayMatch(TestContent(), order);
    // Without a single hit the next line would compare 0 with 0 and pass for nothing.
    EXPECT_GT(score.Away.iHits, 0);
    EXPECT_EQ(score.Away.iHits, score.Away.iHomeruns);
}

TEST(Console, EveryToolOpensAndRunsItsCommandsWithAndWithoutAMatch) {
    // A tool is opened in a match, in the test scene and in its own. The set drops doubles, so one
    // whose own scene is among the first two runs twice and any other three times.
    for (const ToolStart& start : ToolStart::All())
        for (const ToolStart::Scene scene : std::set{ToolStart::Scene::Match, ToolStart::Scene::Test, start.scene}) {
            SCOPED_TRACE(Format("{0} in scene {1}", start.name, static_cast<int>(scene)));
            const TestSite site;
            TestScreens game(1, TestContent(), site.folder.path);
            // A copy of the start with the scene replaced; the tool's own scene would be entered
            // otherwise.
            ToolStart{start.name, scene, start.open}.EnterScene();
            start.open(start.name);
            game.Steps(5);
            const Ref<DevTool> tool = DevTool::Get(start.name);
            ASSERT_TRUE(tool);
            // A tool that refuses to work in this scene is just opened, and its rows are left
            // alone.
            for (const DevEntry& entry : tool->Refusal().empty() ? tool->Entries() : DevEntries()) {
                entry.run ? entry.run() : void(entry.read());
                game.Steps(3);
            }
        }
}

}  // namespace
