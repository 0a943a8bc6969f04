// From the title to the lobby against the real server, and all that can go wrong on the way.
#include "Script/Network/Messages/Login.h"
#include "Script/App/ClientWindow.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"
#include "Script/Platform/StandIns/Faults.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Events/LinkedPromotionMainUI.h"
#include "Script/UI/Framework/ExceptionHandler.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/SceneAwning.h"
#include "Script/UI/Framework/WaitingNetwork.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Leagues/NewSeasonReset.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyEntry.h"
#include "Script/UI/Lobby/UserLevelUp.h"
#include "Script/UI/Login/LoadingUI.h"
#include "Script/UI/Login/LoginUI.h"
#include "Script/UI/Notices/EULAPopup.h"
#include "Script/UI/Notices/NoticePopup.h"
#include "Script/UI/Notices/PopupBan.h"
#include "Script/UI/Notices/PopupCS.h"
#include "Script/UI/Notices/PopupGetBetterAds.h"
#include "Script/UI/Notices/PopupNPC.h"
#include "Script/UI/Options/PopupDeleteAccount.h"
#include "Script/UI/Search/PvP_Match.h"
#include "engine/render/Display.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "server/GameServer.h"
#include "server/Transaction.h"
#include "tests/Script/UI/Client.h"

namespace {

constexpr int LongerThanAnyLimit = 3000;  // frames

int64_t AccountIdx() { return ServerInfo::Instance()->AccountIdx; }

bool UntilMatch(TestClient& client) {
    return client.Until([] { return KXGameEngineKXT::Living() && !Single::Scene()->IsLoading(); }, 100000);
}

void PassBeyond(TestClient& client, DateTime time) {
    const DateTime after = time + TimeSpan::Seconds(5);
    client.site->server->SetTime(after);
    ServerClock::Instance().Fix(after);
    client.Steps(60);
}

// A site whose player has been in the lobby once, and whose account has been changed since.
std::shared_ptr<TestSite> VisitedSite(const std::function<void(Server::Call&)>& change) {
    const auto site = std::make_shared<TestSite>();
    int64_t account = 0;
    {
        TestClient first(site);
        EXPECT_TRUE(first.ReachLobby());
        account = AccountIdx();
    }
    site->server->Game().Transact([&](Server::Transaction& transaction) { change(*transaction.Open(account)); });
    return site;
}

// Waits for the error popup, checks its text and presses a button.
void AnswerError(TestClient& client, eString text, std::string_view button) {
    const auto isOpen = [] { return PopupManager::Instance()->IsOpenPopupType(PopupType::Type5_ErrorMsg); };
    ASSERT_TRUE(client.Until(isOpen, LongerThanAnyLimit));
    client.Steps(TestClient::SettleFrames);
    const std::string& message = PopupManager::Instance()->m_pShown->strMsg;
    EXPECT_NE(message.find(Extensions::Get(text)), message.npos) << message;
    client.host->online = true;
    client.Press(*PopupManager::Instance(), button);
}

template<class T> void AnswerNotice(TestClient& client, std::string_view button) {
    ASSERT_TRUE(client.Until(TestClient::Shows<T>));
    client.Steps(TestClient::SettleFrames);
    client.Press(*client.Screen<T>(), button);
}

void LoseConnection(TestClient& client) {
    client.host->online = false;
    client.host->Cut();
}

Network::PacketError ErrorOf(Network::PacketErrorType type) {
    Network::PacketError error;
    error.error_type = type;
    return error;
}

}  // namespace

TEST(Login, LeadsFromAnEmptyFolderToTheLobbyAndNeedsNoTouchTheSecondTime) {
    const auto site = std::make_shared<TestSite>();
    site->region = "FR";  // where the consent to adverts is asked for
    int64_t account = 0;
    {
        TestClient client(site);
        ASSERT_TRUE(client.UntilPrompt());
        client.Steps(100);
        ASSERT_TRUE(Single::Scene()->IsCurrentScene(eSceneType::Login));
        client.Press(*client.Screen<LoginUI>(), "GoTouchToScreen");
        AnswerNotice<PopupGetBetterAds>(client, "Other");
        ASSERT_TRUE(client.UntilLobby());
        EXPECT_TRUE(ServerInfo::Instance()->m_ConnectAck->is_signup);
        account = AccountIdx();
    }
    TestClient again(site);
    ASSERT_TRUE(again.UntilLobby());
    EXPECT_EQ(AccountIdx(), account);
    EXPECT_FALSE(again.Shows<LoginUI>());

    // A practice begins behind the loading screen and leaves the account alone.
    const std::string name = ServerInfo::Instance()->MyTeamName;
    Lobby::StartPractice();
    ASSERT_TRUE(again.Until(TestClient::Shows<LoadingUI>));
    again.Steps(40);
    EXPECT_FALSE(KXGameEngineKXT::Living() && Single::Engine()->m_bIsStartEngin);
    ASSERT_TRUE(again.Until([] { return !Single::Scene()->IsLoading(); }, 100000));
    EXPECT_FALSE(again.Shows<LoadingUI>());
    EXPECT_TRUE(Single::GameInfo()->IsUserTeam(account));
    KXUIManager::Instance()->OnUIEventGoToOutGame();
    ASSERT_TRUE(again.UntilLobby());
    EXPECT_EQ(AccountIdx(), account);
    EXPECT_EQ(ServerInfo::Instance()->MyTeamName, name);
}

// It may also have been told just before, with the notice still open.
TEST(Login, TheSeasonsEndIsToldAfterThePracticeInWhichItCame) {
    for (const bool isToldBefore : {true, false}) {
        TestClient client;
        ASSERT_TRUE(client.ReachLobby());
        const DateTime end = ClientGameData::Model<ClientGameData::SeasonInfo>().SeasonPassEndAt;
        if (isToldBefore) PassBeyond(client, end);
        EXPECT_EQ(client.Shows<PopupManager>(), isToldBefore);
        Lobby::StartPractice();
        ASSERT_TRUE(UntilMatch(client));
        if (!isToldBefore) PassBeyond(client, end);
        EXPECT_FALSE(client.Shows<PopupManager>());
        KXUIManager::Instance()->OnUIEventGoToOutGame();
        ASSERT_TRUE(client.Until(TestClient::Shows<PopupManager>));
        EXPECT_EQ(PopupManager::Instance()->m_pShown->strMsg, Extensions::Get(eString::SeasonPass_Lobby_Endpopup_Desc));
        client.Steps(TestClient::SettleFrames);
        client.Press(*PopupManager::Instance(), "Main");
        EXPECT_TRUE(client.PassTitle(TestClient::Shows<NewSeasonReset>));
    }
}

TEST(Login, TheSeasonsEndIsToldAgainAfterAnErrorThatTookItsPlace) {
    TestClient client;
    ASSERT_TRUE(client.ReachLobby());
    PassBeyond(client, ClientGameData::Model<ClientGameData::SeasonInfo>().SeasonPassEndAt);
    PopupManager::Instance()->Open_Popup(PopupType::Type5_ErrorMsg, "Title", "Text");
    for (const std::string& text : {std::string("Text"), Extensions::Get(eString::SeasonPass_Lobby_Endpopup_Desc)}) {
        client.Steps(TestClient::SettleFrames);
        ASSERT_TRUE(client.Shows<PopupManager>());
        EXPECT_EQ(PopupManager::Instance()->m_pShown->strMsg, text);
        client.Press(*PopupManager::Instance(), "Main");
    }
    EXPECT_TRUE(client.PassTitle(TestClient::Shows<NewSeasonReset>));
}

// An offer opens by itself only once, and would count as seen.
TEST(Login, NoPopupFollowsTheOneOverWhichTheWindowIsClosed) {
    TestClient client(std::make_shared<TestSite>(Server::ServerOptions{.testStore = true, .sampleAccounts = true}));
    ASSERT_TRUE(client.ReachLobby());
    PlayerPrefsInfo::DeleteKeyByAccount(LinkedPromotionMainUI::FirstTimeKey);
    PassBeyond(client, ClientGameData::Model<ClientGameData::SeasonInfo>().SeasonPassEndAt);
    client.Press(*PopupManager::Instance(), "Main");
    ASSERT_TRUE(client.PassTitle(TestClient::Shows<NewSeasonReset>));
    CloseScreens();
    EXPECT_FALSE(client.Shows<LinkedPromotionMainUI>());
}

TEST(Login, TheSeasonsEndIsToldAfterTheMatchForWhichAnOpponentWasSought) {
    TestClient client;
    ASSERT_TRUE(client.ReachLobby());
    client.Open<PvP_Match>().Show();
    PassBeyond(client, ClientGameData::Model<ClientGameData::SeasonInfo>().SeasonPassEndAt);
    ASSERT_TRUE(UntilMatch(client));
    EXPECT_FALSE(client.Shows<PopupManager>());
    KXPvPMgr::Instance()->GoOutGame();
    ASSERT_TRUE(client.Until(TestClient::Shows<PopupManager>));
    EXPECT_EQ(PopupManager::Instance()->m_pShown->strMsg, Extensions::Get(eString::SeasonPass_Lobby_Endpopup_Desc));
}

TEST(Login, ADayThatBeginsDuringAMatchRenewsTheShopAfterIt) {
    TestClient client;
    ASSERT_TRUE(client.ReachLobby());
    client.Open<PvP_Match>().Show();
    ASSERT_TRUE(UntilMatch(client));
    const DateTime midnight = ClientGameData::Model<ClientGameData::UserInfo>().Data().DailyShopExpiredAt;
    PassBeyond(client, midnight);  // an error line would fail the test
    KXPvPMgr::Instance()->GoOutGame();
    ASSERT_TRUE(client.UntilLobby());
    EXPECT_GT(ClientGameData::Model<ClientGameData::UserInfo>().Data().DailyShopExpiredAt, midnight);
}

TEST(Login, ReportsWhereItLeads) {
    const auto wasSent = [](std::string_view name) {
        const auto& events = Platform::AnalyticsSink::Instance().Entries();
        return std::ranges::any_of(events, [&](const auto& event) { return event.name == name; });
    };
    for (const bool toTutorial : {true, false}) {
        const auto site = std::make_shared<TestSite>();
        site->playsTutorial = toTutorial;
        TestClient client(site);
        ASSERT_TRUE(client.PassTitle([] { return Single::Scene()->IsBeforeScene(eSceneType::Login); }));
        EXPECT_EQ(wasSent("iT_loading_in"), toTutorial);
        EXPECT_EQ(wasSent("af_fileload_3"), !toTutorial);
    }
}

TEST(Login, TheTitlesSignFollowsTheWindow) {
    TestClient client;
    client.Steps(30);
    const LoginUI& title = *client.Screen<LoginUI>();
    const Transform& place = title.backgroundPlace->Below("Login_logo")->place;
    const Vec3 before = place.Position();
    TheDisplay().Resize(960, 720);
    client.Steps(3);
    EXPECT_NE(place.Position().x, before.x);
    EXPECT_EQ(title.m_CommonUI.m_goTitle->place.Position(), place.Position());
}

TEST(Login, TheDeveloperChoosesHisId) {
    const auto site = std::make_shared<TestSite>(Server::ServerOptions{.dev = true});
    site->developerLogin = true;
    TestClient client(site);
    client.Steps(30);
    const LoginUI& title = *client.Screen<LoginUI>();
    for (const char* unfit : {"", "Enter Your ID", " anna"}) {
        title.m_CustomLogin.m_InputID->Set(unfit);
        client.Press(title, "Login");
        ASSERT_TRUE(PopupManager::Instance()->IsOpenPopupType(PopupType::Type1_OneBtn)) << unfit;
        client.Press(*PopupManager::Instance(), "Main");
    }
    title.m_CustomLogin.m_InputID->Set("anna");
    client.Press(title, "Login");
    EXPECT_TRUE(client.UntilLobby());
}

TEST(Login, TheChainWaitsForItsPopupUncoveredAndEndsWithTheScene) {
    const auto site = VisitedSite([](Server::Call& call) {
        call.account.user.TotalPlayCount = 20;
        call.account.user.UserExp = 60;  // enough for the second level
    });
    TestClient client(site);
    ASSERT_TRUE(client.Until(TestClient::Shows<NoticePopup>));
    client.Steps(30);
    EXPECT_FALSE(client.Shows<SceneAwning>());
    EXPECT_FALSE(LobbyEntry::IsDone());
    Single::Scene()->Reload();
    client.Steps(30);
    EXPECT_FALSE(ServerInfo::Instance()->m_ConnectAck->facebook_confirm);

    AnswerNotice<NoticePopup>(client, "Main");
    ASSERT_TRUE(client.Until(TestClient::Shows<LinkedPromotionMainUI>));
    client.PressBack();
    ASSERT_TRUE(client.Until(TestClient::Shows<::UserLevelUp>));
    client.Steps(30);
    EXPECT_FALSE(LobbyEntry::IsDone());
    auto& popup = *client.Screen<::UserLevelUp>();
    popup.Set(3);  // contact stays as it was at the second level
    popup.OnClick_Next();
    client.Steps(1);
    std::string gains;
    for (auto* row : popup.Object().AllDown<UserLevelUpRow>(false)) gains += row->stat->Text() + row->gain->Text();
    EXPECT_EQ(gains, "Power+1Control+1");
    client.PressBack();
    ASSERT_TRUE(client.UntilLobby());
    EXPECT_EQ(ServerInfo::Instance()->m_ConnectAck->user_info->UserLevel, 2);
}

// ---- a login that fails

namespace {

enum class End { Lobby, Quit };
struct Failure {
    const char* name;
    End end;
    void (*play)(TestClient& client);
    void (*changeAccount)(Server::Call& call) = nullptr;  // set: the player has logged in before
};

const Failure Failures[] = {
    {"RefusedTwiceThenReached", End::Lobby,
     [](TestClient& client) {
         client.host->online = false;
         ASSERT_TRUE(client.Until(TestClient::Shows<PopupManager>));
         PopupManager::Instance()->OnClick_OK();
         AnswerError(client, eString::Common_Network_Popup_LoginFailed, "Main");
     }},
    {"RefusedAndGivenUp", End::Quit,
     [](TestClient& client) {
         client.host->online = false;
         AnswerError(client, eString::Common_Network_Popup_LoginFailed, "Other");
     }},
    {"NoAnswer", End::Lobby,
     [](TestClient& client) {
         client.host->down.delay = 1000;
         ASSERT_TRUE(client.Until(TestClient::Shows<PopupManager>, LongerThanAnyLimit));
         client.host->down.delay = 0;
         AnswerError(client, eString::None, "Main");
     }},
    {"ErrorCode", End::Lobby,
     [](TestClient& client) {
         ASSERT_TRUE(client.UntilPrompt());
         client.exceptionsWanted = true;
         ServerInfo::OnPacketError(ErrorOf(Network::PacketErrorType::Normal));
         AnswerError(client, eString::None, "Main");
     }},
    {"Refund", End::Lobby,
     [](TestClient& client) {
         ASSERT_TRUE(client.UntilPrompt());
         client.exceptionsWanted = true;
         LumoSDKObject::Instance()->LastPayInfo.emplace().transaction_id = "TEST-1";
         ServerInfo::OnPacketError(ErrorOf(Network::PacketErrorType::Refund));
         AnswerNotice<PopupCS>(client, "Main");
     }},
    {"DamagedTable", End::Quit,
     [](TestClient& client) {
         client.exceptionsWanted = true;
         TableOf<EmojiTable>().Initialize();  // as after a load that failed
         AnswerError(client, eString::None, "Main");
     }},
    {"Maintenance", End::Quit,
     [](TestClient& client) {
         ASSERT_TRUE(client.Until([] { return ServerInfo::Instance()->m_ConnectAck != nullptr; }));
         ServerInfo::OnPacketError(ErrorOf(Network::PacketErrorType::Maintenance));
         AnswerNotice<PopupNPC>(client, "Main");
     }},
    {"LostAtTheQuestionBeforeAMatch", End::Lobby,
     [](TestClient& client) {
         ASSERT_TRUE(client.ReachLobby());
         ServerInfo::Instance()->MaintenanceStartDate = ServerInfo::ServerTime() + TimeSpan::Minutes(10);
         client.Press(*client.Screen<Lobby>(), "Main");
         ASSERT_TRUE(client.Until(TestClient::Shows<PopupNPC>));
         LoseConnection(client);
         AnswerError(client, eString::Common_Network_ServerDisconnected, "Main");
     }},
    {"SilentPriceRequest", End::Lobby,
     [](TestClient&) { Platform::Faults::Inject(Platform::eStandIn::Prices, {.silent = true}); }},
    {"LostAtThePrompt", End::Lobby,
     [](TestClient& client) {
         ASSERT_TRUE(client.UntilPrompt());
         LoseConnection(client);
         AnswerError(client, eString::None, "Main");
     }},
    {"LostDuringTheLoadOfAMatch", End::Lobby,
     [](TestClient& client) {
         ASSERT_TRUE(client.ReachLobby());
         Lobby::StartPractice();
         ASSERT_TRUE(client.Until(TestClient::Shows<LoadingUI>));
         LoseConnection(client);
         AnswerError(client, eString::Common_Network_ServerDisconnected, "Main");
     }},
    {"LostBehindAnotherNotice", End::Lobby,
     [](TestClient& client) {
         ASSERT_TRUE(client.ReachLobby());
         PopupManager::Instance()->Open_Popup(PopupType::Type5_ErrorMsg, "", "Slow");
         LoseConnection(client);
         const auto isReplaced = [] { return PopupManager::Instance()->m_pShown->strMsg != "Slow"; };
         ASSERT_TRUE(client.Until(isReplaced, LongerThanAnyLimit));
         AnswerError(client, eString::Common_Network_ServerDisconnected, "Main");
     }},
    {"RoomGoneBeforeTheEntry", End::Lobby,
     [](TestClient& client) {
         ASSERT_TRUE(client.ReachLobby());
         KXPvPMgr::Instance()->Rejoin(client.site->server->Game().Matches().ConnectInfo(999));
         AnswerError(client, eString::Common_Network_NotFoundGroup, "Main");
     }},
    {"TermsRefused", End::Quit, [](TestClient& client) { AnswerNotice<EULAPopup>(client, "Other"); },
     [](Server::Call& call) { call.account.access.termsAccepted = false; }},
    {"TermsAccepted", End::Lobby, [](TestClient& client) { AnswerNotice<EULAPopup>(client, "Main"); },
     [](Server::Call& call) { call.account.access.termsAccepted = false; }},
    {"Banned", End::Quit, [](TestClient& client) { AnswerNotice<PopupBan>(client, "Main"); },
     [](Server::Call& call) { call.account.access.bannedUntil = call.now + TimeSpan::Hours(1); }},
    {"DeletionInOverAWeek", End::Quit, [](TestClient& client) { AnswerNotice<PopupDeleteAccount>(client, "Main"); },
     [](Server::Call& call) { call.account.access.deletedAt = call.now + TimeSpan::Days(7) + TimeSpan::Seconds(1); }},
    {"DeletionInAWeek", End::Lobby, [](TestClient&) {},
     [](Server::Call& call) { call.account.access.deletedAt = call.now + TimeSpan::Days(7); }},
};

class FailingLogin : public testing::TestWithParam<size_t> {};

}  // namespace

TEST_P(FailingLogin, EndsInTheLobbyOrInAQuit) {
    const Failure& failure = Failures[GetParam()];
    TestClient client(failure.changeAccount ? VisitedSite(failure.changeAccount) : std::make_shared<TestSite>());
    client.errorsWanted = true;
    failure.play(client);
    if (failure.end == End::Quit) {
        client.Steps(60);
        EXPECT_TRUE(client.runtime.QuitAsked());
        EXPECT_TRUE(Single::Scene()->IsCurrentScene(eSceneType::Login));
        return;
    }
    client.Steps(30);
    ASSERT_TRUE(client.ReachLobby());
    EXPECT_FALSE(client.runtime.QuitAsked() || ExceptionHandler::ShouldStop());
    EXPECT_FALSE(client.Logged("A login is running already"));
    EXPECT_TRUE(ServerInfo::CanSend());
    EXPECT_TRUE(TestClient::Reach(*client.Screen<Lobby>()->Object().Below("Main"))) << "the lobby is covered";
}
INSTANTIATE_TEST_SUITE_P(, FailingLogin, testing::Range<size_t>(0, std::size(Failures)),
                         [](const auto& info) { return Failures[info.param].name; });

TEST(Failures, AnExceptionKeepsItsOwnKindWhenTwoComeInOneFrame) {
    TestClient client;
    ASSERT_TRUE(client.ReachLobby());
    client.exceptionsWanted = true;
    ExceptionHandler::SetServerException(ErrorOf(Network::PacketErrorType::Normal));
    ExceptionHandler::SetException("a broken rule");
    client.Steps(TestClient::SettleFrames);
    EXPECT_EQ(PopupManager::Instance()->m_pShown->strTitle, "Exception");
    client.Press(*PopupManager::Instance(), "Main");
    EXPECT_TRUE(client.runtime.QuitAsked());
}
