// Two whole clients in one club, against the real server.
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Club/ClubChatListItem_Chat.h"
#include "Script/UI/Club/ClubChatListItem_FriendlyMatch.h"
#include "Script/UI/Club/ClubInfo.h"
#include "Script/UI/Club/ClubListItem.h"
#include "Script/UI/Club/Club_Open.h"
#include "Script/UI/Club/Club_Recommand.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Search/PvPFriendlyCreateRoom.h"
#include "engine/ui/Label.h"
#include "tests/Script/UI/Club/ClubPlayer.h"
#include "tests/Script/UI/Versus/TouchPlayer.h"

using namespace ClubTests;
using namespace ClubUI;

namespace {

// The guest is the newer game, and so the current one wherever AsHost doesn't say otherwise.
struct TwoMembers : testing::Test {
    // The host founds its club before the guest exists, so the guest can later pick that club out
    // by club_idx.
    void SetUp() override {
        ASSERT_TRUE(host.ReachLobby());
        const int64_t clubIdx = host.FoundClub("Teapots");
        const auto secondDevice = std::make_shared<TestSite>();
        // The two devices keep separate sites but share one server; this is set before the guest
        // is built from its site.
        secondDevice->server = host.site->server;
        guest.emplace(secondDevice);
        ASSERT_TRUE(guest->ReachLobby());
        guest->Tap<Lobby>("ClubDoor");
        guest->Tap<Club_Open>("Next");
        guest->Press(guest->Await<Club_Recommand>(), "Suggest");
        guest->Press(guest->Find<ClubListItem>(*guest->Await<Club_Recommand>().m_GridRecommand,
                                               [=](auto& row) { return row.m_ClubInfo->club_idx == clubIdx; }));
        guest->Tap<ClubInfo>("ButtonJoin");
        guest->PassGreeting();
    }
    // Makes the host's runtime the current one while `use` lives, so calls such as Single::Scene()
    // inside `action` answer for the host. The guest is current again on return.
    template<class Action> auto AsHost(Action action) {
        const Runtime::Use use(host.runtime);
        return action();
    }
    // Steps both games until `done` holds in each.
    bool UntilBoth(const std::function<bool()>& done, int mostFrames) {
        // Each call steps the host once, while the guest's Until steps the guest. `done` must run
        // in both games on each call, because callers put work such as Play() into it; so the
        // guest's done() stands left of the && and isn't skipped when the host is not ready.
        const auto stepBoth = [&] {
            const bool isHostDone = AsHost([&] { return host.Step(), done(); });
            return done() && isHostDone;
        };
        return guest->Until(stepBoth, mostFrames);
    }

    NewPlayer host;
    // Empty until SetUp has a server to share. Declared after the host, so it is destroyed first.
    std::optional<Player<TestClient>> guest;
};

}  // namespace

TEST_F(TwoMembers, AFriendlyMatchIsJoinedFromTheFeed) {
    AsHost([&] {
        host.Press(*host.Await<Club_Main>().m_GoFriendlyMatch);
        host.Press(*host.Await<PvPFriendlyCreateRoom>().m_Button_CreateRoom);
        host.Steps(30);
    });
    guest->Press(guest->Find<ClubChatListItem_FriendlyMatch>(*guest->Await<Club_Main>().m_TableChat), "Join");
    const auto isInMatch = [] {
        return Single::Scene()->IsCurrentScene(eSceneType::InGame) && !Single::Scene()->IsLoading();
    };
    ASSERT_TRUE(UntilBoth(isInMatch, 2000));
    EXPECT_EQ(Single::GameInfo()->m_eGameMode, PacketData::eGameMode::ClubFriendly);
    // Keyed by runtime because `done` runs in both games: each gets its own TouchPlayer, made by
    // operator[] at its first call.
    std::map<Runtime*, TouchPlayer> players;
    ASSERT_TRUE(
        UntilBoth([&] { return players[&Runtime::Current()].Play(), TestClient::Shows<KXUIEndGameManager>(); }, 60000));
    guest->Steps(30);
    guest->Press(*guest->Screen<KXUIEndGameManager>()->button_exit);
    ASSERT_TRUE(guest->UntilLobby());
    if (!TestClient::Shows<Club_Main>()) guest->Tap<Lobby>("ClubDoor");
    const auto& row = guest->Find<ClubChatListItem_FriendlyMatch>(*guest->Await<Club_Main>().m_TableChat);
    EXPECT_EQ(NameOf(row.GetInfo<Tcp::Club::FriendlyMatch>()->RoomState), "GameEnd");
}

TEST_F(TwoMembers, AnOpenHomeCatchesUpAfterALostConnection) {
    guest->errorsWanted = true;
    Club_Main& home = guest->Await<Club_Main>();
    // Counted before the cut, so the missed line must give rows + 1 and the next one rows + 2; a
    // line shown twice would break the sum.
    const size_t rows = home.m_TableChat->Count();
    const auto say = [&](const char* line) {
        AsHost([&] {
            host.Write(*host.Await<Club_Main>().m_InputChat, line);
            host.PressReturn();
        });
    };
    // This `host` is the guest's own member, not the fixture's other player. The cut comes before
    // the first line is sent, so that line has to be caught up on.
    guest->host->Cut();
    say("While you were away");
    // The address is compared first, so `home` isn't read unless it is still the screen shown. A
    // newly opened home would not pass.
    ASSERT_TRUE(
        guest->Until([&] { return guest->Screen<Club_Main>() == &home && home.m_TableChat->Count() == rows + 1; }));

    say("Welcome back");
    EXPECT_EQ(guest->Await<Club_Main>().m_TableChat->Count(), rows + 2);
    EXPECT_EQ(home.m_TableChat->RowOf<ClubChatListItem_Chat>(Joined().List_Chat.back())->m_LabelChat->Text(),
              "Welcome back");
    EXPECT_EQ(home.m_LabelOnlineCount->Text(), "2/2");
    EXPECT_TRUE(TestClient::Shows<ClubInfo>());
}
