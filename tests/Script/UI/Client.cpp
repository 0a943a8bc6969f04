#include "tests/Script/UI/Client.h"

#include <thread>

#include "Script/App/ClientStart.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Tutorial/TutorialMatch.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Banners/NewCharacterInfoPopup.h"
#include "Script/UI/Banners/PopupUniformPromotion.h"
#include "Script/UI/Events/LinkedPromotionMainUI.h"
#include "Script/UI/Framework/SceneAwning.h"
#include "Script/UI/Lobby/LobbyEntry.h"
#include "Script/UI/Login/LoginUI.h"
#include "Script/UI/Pass/BundlePackageMain.h"
#include "Script/UI/Pass/PopupNewSeason_new.h"
#include "Script/UI/Shop/PackagePopup.h"
#include "Script/UI/Tutorial/KXUITutorialController.h"
#include "engine/app/Machine.h"
#include "engine/base/Secrets.h"

namespace {

constexpr int MostFrames = 2000;

bool ShowsPrompt() {
    const LoginUI* title = TestClient::Screen<LoginUI>();
    return title && title->m_TouchToScreen.gameObject->ActiveInTree();
}

// The offers that the lobby's banners open by themselves would hold up its chain of popups.
template<class... Offer> void CloseOffers() {
    (KXUIManager::Instance()->ExcuteFunction<Offer>([](BaseUI* offer) { offer->Hide(); }), ...);
}

bool IsInLobby() {
    CloseOffers<BundlePackageMain, PopupNewSeason_new, PackagePopup, PopupUniformPromotion, NewCharacterInfoPopup,
                LinkedPromotionMainUI>();
    return Single::Scene()->IsCurrentScene(eSceneType::Lobby) && !Single::Scene()->IsLoading() &&
           LobbyEntry::IsDone() && !TestClient::Shows<SceneAwning>();
}

bool IsInTutorial() { return TestClient::Shows<KXUITutorialController>() && !Single::Scene()->IsLoading(); }

void SkipTutorial() {
    const auto login = Single::Login()->m_ConnectAck;
    if (login && login->user_info->TutorialProgress == 0 && ServerInfo::CanSend())
        SendTutorialProgress(eTutorialStep::a99_iT_skip);
}

}  // namespace

TestSite::TestSite(Server::ServerOptions options)
    : server(std::make_shared<Server::MemoryServer>(std::move(options), TestContent())) {}

TestClient::TestClient(std::shared_ptr<TestSite> given)
    : AtTestSite{std::move(given)}, TestLobby(NoAccount(), site->folder.path), host(site->server->AddClient()) {
    UseTransport(host);
    if (!site->playsTutorial) TheLoop().input.Add({nullptr, "SkipTutorial", SkipTutorial});
    TheMachine().region = site->region;
    TheMachine().language = "English";
    // The login reads the tables on a worker. Read beforehand, they cost the same number of frames in every run.
    Single::Data()->LoadBackground();
    while (Single::Data()->LoadTableTask.Running()) {
        std::this_thread::yield();
        Step();
    }
    // Only now: the wait above takes as many frames as the machine needs, and the server's clock must not follow it.
    TheLoop().input.Add({nullptr, "StepServer", [server = site->server.get()] { server->Step(); }});
    ClientStart{.serverAddress = site->server->Address().Text(), .developerLogin = site->developerLogin}.Begin();
    ServerClock::Instance().Fix(site->server->Time());
}

bool TestClient::UntilPrompt() { return Until(ShowsPrompt, MostFrames); }
bool TestClient::UntilLobby() { return Until(IsInLobby, MostFrames); }

bool TestClient::ReachLobby() { return PassTitle(IsInLobby); }
bool TestClient::ReachTutorial() { return PassTitle(IsInTutorial); }

bool TestClient::PassTitle(bool (*arrived)()) {
    Until([arrived] { return ShowsPrompt() || arrived(); }, MostFrames);
    if (ShowsPrompt()) Press(*Screen<LoginUI>()->m_TouchToScreen.m_GoTouchToScreen);
    return Until(arrived, MostFrames);
}

void TestClient::LoseAnswer() {
    const auto cutBeforeAnswers = [this] {
        constexpr double Delay = 5;
        host->down.delay = Delay;
        Steps(SettleFrames);
        host->down.delay = 0;
        host->Cut();
    };
    errorsWanted = true;  // the cuts are logged
    cutBeforeAnswers();
    Until([] { return !ServerInfo::CanSend(); });
    Until(ServerInfo::CanSend);
    cutBeforeAnswers();
    Steps(120);
}
