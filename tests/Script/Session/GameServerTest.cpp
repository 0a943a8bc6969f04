// The session against the real game server.
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "server/MemoryServer.h"
#include "tests/Test.h"

using namespace Tcp::Session::Game;

namespace {

Routine<> LogIn(NetAddress server) {
    ServerInfo& session = *ServerInfo::Instance();
    session.ServiceType = "IP";
    session.ServerURL = server.Text();
    ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync());
    co_await session.LoginToServer(std::string(64, 'a'), "member", LoginPlatform::Guest);
}

}  // namespace

TEST(WithTheGameServer, ASessionSurvivesACutAndYieldsToASecondDevice) {
    Server::MemoryServer server({}, TestContent());
    const auto pass = [&](TestGame& game) {
        for (int tick = 0; tick < 150; ++tick) {
            game.Step();
            server.Step();
        }
    };
    TestGame first;
    first.errorsWanted = true;  // it loses its connection twice
    const auto phone = server.AddClient();
    phone->up = phone->down = {.delay = 0.05, .jitter = 0.02};
    UseTransport(phone);
    engine::Run(LogIn(server.Address()));
    pass(first);
    ASSERT_TRUE(ServerInfo::CanSend());

    phone->Cut();
    first.Step();
    bool answered = false;
    ServerInfo::C2S_SendSession(EulaConfirm(), {.apply = [&](const auto&) { answered = true; }});
    pass(first);
    EXPECT_TRUE(answered && !ServerInfo::IsWaiting());

    {
        TestGame second(2);
        UseTransport(server.AddClient());
        engine::Run(LogIn(server.Address()));
        pass(second);
        ASSERT_TRUE(ServerInfo::CanSend());
        EXPECT_TRUE(ServerInfo::Instance()->m_ConnectAck->is_eula_confirm);
    }
    pass(first);
    EXPECT_FALSE(ServerInfo::CanSend());
    EXPECT_EQ(PopupManager::Instance()->m_pShown.value().strMsg,
              Extensions::Get(eString::Common_Network_Duplicatelogin));
}
