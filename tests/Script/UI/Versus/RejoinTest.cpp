#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/LoginRecord.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager.h"
#include "Script/UI/Lobby/Lobby.h"
#include "server/Account.h"
#include "server/GameServer.h"
#include "server/Store/AccountStore.h"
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

// The result screen adds the win, the runs and the chest to what the login has brought.
TEST(Rejoin, AResultThatTheLastStartMissedIsCountedOnce) {
    constexpr int MatchFrames = 60000;
    for (const bool isSettled : {false, true}) {
        SCOPED_TRACE(isSettled ? "settled before the login" : "settled after it");
        const auto site = std::make_shared<TestSite>(Server::ServerOptions{.testStore = true, .sampleAccounts = true});
        int64_t idx = 0;
        const auto stored = [&] { return site->server->Game().Store().Load(idx).value(); };
        const auto hasEnded = [] { return KXPvPMgr::Instance()->IsEnding(); };
        TouchPlayer player;
        {
            TestClient killed(site);
            ASSERT_TRUE(killed.ReachLobby());
            idx = Single::Login()->AccountIdx;
            killed.Press(*killed.Screen<::Lobby>(), "Main");
            killed.host->up.delay = killed.host->down.delay = 0.3;
            ASSERT_TRUE(killed.Until([&] { return player.Play(), hasEnded(); }, MatchFrames));
            if (isSettled) ASSERT_TRUE(killed.Until([&] { return !stored().runningMatch; }));
            ASSERT_FALSE(KXPvPMgr::Instance()->Facts.pEndGame);
            killed.host->Cut();
        }

        TestClient client(site);
        if (isSettled) {
            ASSERT_TRUE(client.ReachLobby());
        } else {
            ASSERT_TRUE(client.PassTitle([] { return KXPvPMgr::Instance()->IsRestart; }));
            ASSERT_TRUE(client.Until([&] { return player.Play(), client.Shows<KXUIEndGameManager>(); }, MatchFrames));
            ASSERT_TRUE(client.UntilLobby());
        }
        const Server::Account account = stored();
        const auto& login = *Single::Login()->m_ConnectAck;
        EXPECT_EQ(login.user_info->TotalWinCount, account.user.TotalWinCount);
        EXPECT_EQ(login.user_info->ScoreProgress, account.user.ScoreProgress);
        EXPECT_EQ(login.user_info->TotalPlayCount, account.user.TotalPlayCount);
    }
}
