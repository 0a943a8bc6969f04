#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/InGame/KXUIEndGameManager.h"
#include "Script/UI/Lobby/Lobby.h"
#include "server/GameServer.h"
#include "tests/Script/UI/Client.h"
#include "tests/Script/UI/Versus/TouchPlayer.h"

TEST(Rejoin, TheTitleLeadsBackIntoTheMatchThatTheLastStartLeft) {
    constexpr int MatchFrames = 60000;
    const auto site = std::make_shared<TestSite>(Server::ServerOptions{.testStore = true, .sampleAccounts = true});
    const auto choosesPitch = [] {
        return Single::GameStep() && Single::GameStep()->IsCurrentStep(eGameStep::SelectBallType);
    };
    TouchPlayer player;
    {
        TestClient killed(site);
        ASSERT_TRUE(killed.ReachLobby());
        killed.Press(*killed.Screen<::Lobby>(), "Main");
        const auto isOneOut = [&] { return choosesPitch() && Single::GameState()->m_iOutCount > 0; };
        ASSERT_TRUE(killed.Until([&] { return player.Play(), isOneOut(); }, MatchFrames));
        killed.host->Cut();
    }
    TestClient client(site);
    ASSERT_TRUE(client.PassTitle(choosesPitch));
    EXPECT_TRUE(KXPvPMgr::Instance()->IsRestart);
    EXPECT_GT(Single::GameState()->m_iOutCount, 0);

    ASSERT_TRUE(client.Until([&] { return player.Play(), client.Shows<KXUIEndGameManager>(); }, MatchFrames));
    EXPECT_TRUE(client.UntilLobby());
    EXPECT_EQ(site->server->Game().Matches().Tally().repairs, 0);
}
