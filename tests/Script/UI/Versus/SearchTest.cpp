// The search screens and the friendly room's, against the real server.
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Cards/CardMenu.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Search/PvPFriendlyCreateRoom.h"
#include "Script/UI/Search/PvPFriendlyJoinGame.h"
#include "Script/UI/Search/PvP_Match.h"
#include "Script/UI/Search/SampleMatch.h"
#include "Script/UI/Search/VexorLeague_Match.h"
#include "engine/net/MemoryNetwork.h"
#include "engine/ui/Clipboard.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "tests/Script/UI/Lobby.h"

namespace {

constexpr int UntilComputerJoins = 30 * 25;  // frames

bool MatchBegins(TestLobby& lobby) {
    return lobby.Until([] { return Single::Scene()->IsCurrentScene(eSceneType::InGame); }, UntilComputerJoins);
}

}  // namespace

TEST(Search, EveryWayOutLeavesTheQueue) {
    const std::pair<const char*, void (*)(TestLobby&, PvP_Match&)> ways[] = {
        {"cancel", [](TestLobby& lobby, PvP_Match& search) { lobby.Press(*search.btn_Cancel); }},
        {"back key", [](TestLobby& lobby, PvP_Match&) { lobby.PressBack(); }},
        {"pause", [](TestLobby&, PvP_Match& search) { search.OnAppPause(true); }}};
    TestLobby lobby;
    for (const auto& [name, leave] : ways) {
        SCOPED_TRACE(name);
        PvP_Match& search = lobby.Open<PvP_Match>();
        search.Show();
        search.OnClick_Back();  // too early to count
        lobby.Steps(65);
        EXPECT_EQ(search.label_processTime->Text(), "00:02");
        leave(lobby, search);
        EXPECT_TRUE(lobby.Until([&] { return !search.IsOpen(); }, 10));
        EXPECT_FALSE(MatchBegins(lobby));
    }
}

TEST(Search, GoesOnAfterAnotherScreenHasCoveredItsBeginning) {
    TestLobby lobby;
    lobby.Open<PvP_Match>().Show();
    lobby.Open<CardMenu>().Hide();
    EXPECT_TRUE(MatchBegins(lobby));
}

TEST(Search, ARefusedSearchClosesItsScreen) {
    TestLobby lobby;  // it has no ranked squad
    lobby.errorsWanted = true;
    VexorLeague_Match& search = lobby.Open<VexorLeague_Match>();
    search.Show();
    EXPECT_TRUE(
        lobby.Until([&] { return !search.IsOpen() || search.matchFlag == SearchScreen::eMatchStep::Fail; }, 30));
}

TEST(Search, TheRankedSearchFailsWhenTheServerEndsItAndCanBeRepeated) {
    TestLobby lobby;
    SampleMatch::PrepareRankedSquad();
    VexorLeague_Match& search = lobby.Open<VexorLeague_Match>();
    search.Show();
    EXPECT_EQ(search.label_processTime->Text(), "01:00");
    lobby.Steps(TestLobby::SettleFrames);
    for (int i = 0; i < 3; ++i) {
        const std::string tip = search.label_tooltip->Text();
        lobby.Press(search, "Plate");
        EXPECT_NE(search.label_tooltip->Text(), tip);
    }
    EventManager::Instance().TriggerEvent(OnMatchCancelEvent());
    EXPECT_FALSE(MatchBegins(lobby));
    lobby.Press(search, "Again");
    EXPECT_TRUE(MatchBegins(lobby));
}

TEST(Search, ARankedSearchTakesASlowRelay) {
    TestLobby lobby;
    SampleMatch::PrepareRankedSquad();
    MemoryHost& phone = dynamic_cast<MemoryHost&>(TheTransport());
    phone.up.delay = phone.down.delay = 0.35;
    lobby.Open<VexorLeague_Match>().Show();
    EXPECT_TRUE(MatchBegins(lobby));
}

TEST(Search, NoRankedSearchWithoutARelayThatAnswers) {
    TestLobby lobby;
    SampleMatch::PrepareRankedSquad();
    Single::Login()->m_ConnectAck->pvp_server_list.at(0)->port += 1;
    VexorLeague_Match& search = lobby.Open<VexorLeague_Match>();
    search.Show();
    ASSERT_TRUE(lobby.Until([&] { return lobby.Shows<PopupManager>(); }));
    PopupManager::Instance()->OnClick_OK();
    EXPECT_FALSE(search.IsOpen());
    EXPECT_FALSE(MatchBegins(lobby));
}

TEST(Search, TheRankedCommentChangesEveryTenSeconds) {
    using enum eString;
    const std::pair<float, eString> cases[] = {{90, Vexor_Lobby_Matching_Loading5},
                                               {50.1f, Vexor_Lobby_Matching_Loading5},
                                               {50, Vexor_Lobby_Matching_Loading4},
                                               {10.1f, Vexor_Lobby_Matching_Loading1},
                                               {0, Vexor_Lobby_Matching_Loading}};
    for (const auto& [left, comment] : cases) EXPECT_EQ(VexorLeague_Match::SearchComment(left), comment) << left;
}

TEST(FriendlyRoom, ItClosesAfterTenMinutes) {
    TestLobby lobby;
    auto& room = lobby.Open<PvPFriendlyCreateRoom>();
    room.Set(false);
    lobby.Press(*room.m_Button_CreateRoom);
    ASSERT_TRUE(lobby.Until([&] { return room.room->ActiveSelf(); }));
    ServerClock::Instance().Fix(ServerInfo::ServerTime() + TimeSpan::Seconds(599));
    EXPECT_FALSE(lobby.Until([&] { return !room.IsOpen(); }, 40));
    ServerClock::Instance().Fix(ServerInfo::ServerTime() + TimeSpan::Seconds(1));
    EXPECT_TRUE(lobby.Until([&] { return !room.IsOpen(); }, 40));
}

TEST(FriendlyRoom, OnlyANumberCanBeSent) {
    TestLobby lobby;
    auto& join = lobby.Open<PvPFriendlyJoinGame>();
    for (const auto& [pasted, isValid] : {std::pair("", false), {"12a", false}, {"012345\n", true}}) {
        TheClipboard().SetText(pasted);
        lobby.Press(join, "Paste");
        EXPECT_EQ(join.m_button->Enabled(), isValid) << pasted;
    }
    EXPECT_EQ(join.m_input->Value(), "012345");
}
