#include "Script/App/SampleAccount.h"

#include <thread>

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Ads/IronSourcePlatform.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/Consent/DorlePlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/ServerInfo.h"
#include "engine/app/Machine.h"
#include "engine/scene/Loop.h"
#include "server/GameServer.h"
#include "server/MemoryServer.h"
#include "server/Transaction.h"
#include "server/World/SampleScenes.h"

using namespace Platform;

namespace {

struct SampleHost : Tracked {
    SampleHost() : server(Options()) {
        UseTransport(server.AddClient());
        TheLoop().input.Add(Call<&SampleHost::Step>(this));
    }
    static Server::ServerOptions Options() {
        Server::ServerOptions options;
        options.testStore = options.sampleAccounts = true;
        return options;
    }
    void Step() { server.Step(); }

    Server::MemoryServer server;
};

Routine<> OpenSession() {
    IGameLogin& signIn = *PlatformManager::Find<IGameLogin>();
    co_await ServerInfo::Instance()->LoginToServer(signIn.GetAccessToken(), signIn.GetLoginID(),
                                                   signIn.GetLoginPlatformType());
}

// The login scene's steps, without its screens and questions.
Routine<> LogIn() {
    PlatformManager::Instance()->Init();
    ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync());
    IGameLogin& signIn = *PlatformManager::Find<IGameLogin>();
    signIn.Login({});
    while (signIn.GetAccessToken().empty()) co_await NextFrame();
    LumoSDKObject& sdk = *LumoSDKObject::Instance();
    co_await sdk.ISetNationAndRegionbyIP();
    GameData::Instance().Init();
    GameData::Instance().SetAdvertisePolicy(true, true);

    co_await OpenSession();
    co_await sdk.Get_PriceLocalizationAsync(sdk.GetProductList(), 1);
    PlatformManager::Find<DorlePlatform>()->Init_ADInfo();
    PlatformManager::Find<IronSourcePlatform>()->StartSDK();
}

void RunLogin(Routine<> (*steps)()) {
    ServerClock::Instance().Fix(SampleServer().Time());
    for (const RoutineHandle login = Run(steps()); login.Running();) TheLoop().Step();
    if (!ServerInfo::Instance()->m_ConnectAck) throw std::runtime_error("The sample account can't log in");
}

void EnterSampleWorld(SampleWorld::Scene scene) {
    Server::StageSampleScene(SampleServer(), ServerInfo::Instance()->AccountIdx, scene);
    RunLogin(OpenSession);
}

}  // namespace

Server::MemoryServer& SampleServer() { return Runtime::Current().Service<SampleHost>().server; }

void LoadSampleAccount() {
    Single::Data()->Load(eSceneType::Lobby);
    while (!Single::Data()->IsLoadComplate()) {
        std::this_thread::yield();  // a worker reads the tables
        TheLoop().Step();
    }
    TheMachine().region = "US";  // the same consents and units on every machine
    ServerInfo& session = *ServerInfo::Instance();
    session.ServiceType = "IP";
    session.ServerURL = SampleServer().Address().Text();
    Runtime::Current().Service<SampleWorld>().enter = EnterSampleWorld;
    RunLogin(LogIn);
}

void ChangeSampleAccount(std::optional<DateTime> day, const std::function<void(Server::Call&)>& change) {
    ServerInfo& session = *ServerInfo::Instance();
    const int64_t accountIdx = session.AccountIdx;
    session.Disconnect_Tcp();
    ClientGameData::GameDataManager::ClearData();  // the models' timers must not see the calendar jump
    if (day) SampleServer().SetTime(*day);
    if (change) SampleServer().Game().Transact([&](Server::Transaction& work) { change(*work.Open(accountIdx)); });
    RunLogin(OpenSession);
}

void EndSamplePass() {
    ChangeSampleAccount({}, [](Server::Call& call) { call.account.pass.is_goldenpass = false; });
}
