#include "Script/App/KXLoginScene.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Tutorial/TutorialMatch.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/NetworkErrors.h"
#include "Script/Platform/Ads/IronSourcePlatform.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Analytics/AppsFlyerPlatform.h"
#include "Script/Platform/Analytics/FirebasePlatform.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/Consent/DorlePlatform.h"
#include "Script/Platform/Consent/RequestAuth.h"
#include "Script/Platform/LiveLog.h"
#include "Script/Platform/Login/GameLogin.h"
#include "Script/Platform/Login/SNSLoginManager.h"
#include "Script/Platform/Notifications/NotificationObject.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ExceptionHandler.h"
#include "Script/UI/Login/LoginUI.h"
#include "Script/UI/Notices/EULAPopup.h"
#include "Script/UI/Notices/PopupBan.h"
#include "Script/UI/Options/PopupDeleteAccount.h"
#include "engine/app/Machine.h"
#include "engine/data/Preferences.h"
#include "engine/scene/Assets.h"

using namespace Platform;

namespace {

constexpr double PriceTimeOut = 5;       // seconds
constexpr double DeletionGraceDays = 7;  // a deletion that lies further ahead stops the login

std::string TextOf(const std::exception_ptr& error) {
    using namespace Network;
    if (ErrorAs<TimeoutException>(error)) return Extensions::Get(eString::Common_Network_ConnectTimedOutAndReconnect);
    const std::string reason = ErrorAs(error)->what();
    if (ErrorAs<SocketException>(error))
        return Extensions::Get(eString::Common_Network_Popup_LoginFailed) + "\n" + reason;
    LogError(reason);  // not as an exception, whose popup would end the game instead of offering another try
    return Extensions::Get(eString::Common_Network_LoginFailed) + "\n" + reason;
}

void ReportFirstLogin() {
    auto cache = PlayerPrefsInfo::GetInfoByAccount<PlayerPrefsInfo::AccountCaching>().value_or(
        PlayerPrefsInfo::AccountCaching());
    if (std::exchange(cache.SEND_AF_LOGIN, true)) return;
    PlayerPrefsInfo::SetInfoByAccout(cache);
    Analytics::SendEvent("af_login");
}

// Without one of its tables the game would show empty screens or stop in the middle of a match.
bool AreTablesRead() {
    const auto& tables = Single::TableData()->Tables();
    return std::all_of(tables.begin(), tables.end(),
                       [](const auto& table) { return !table->GetPreparation() || table->IsLoadTable(); });
}

}  // namespace

void KXLoginScene::Init() {
    Log("Application.systemLanguage " + TheMachine().language);
    Log(Format("CurrentCulture : {0}, CurrentUICulture : {0}", TheMachine().language));
    ServerInfo::Disconnect("Init");
    KXUIManager::Instance()->AllClearUI(true);
    ClientGameData::GameDataManager::ClearData();
    ReleaseUnused();

    Single::Sound()->Initialize();
    GameData::Instance().Clear();
    GameData::Instance().Init();
    KXGamePlayData& game = *Single::GameInfo();
    game.m_eGameMode = PacketData::eGameMode::None;

    m_LoginUI = KXUIManager::Instance()->OpenUI<LoginUI>();
    PlatformManager::Instance()->Init();
    Single::ResourceData()->PreparePersist();
}

Routine<> KXLoginScene::OnEnter() {
    while (!PlatformManager::Instance()->CheckInitComplete()) co_await NextFrame();
    ServerInfo::Instance()->OnCompleteDisconnect.Add(Call<&KXLoginScene::OnCompleteDisconnect>(this));
    if (!ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync())) co_return;
    m_LoginUI->StartLogin(Call<&KXLoginScene::LoginToGameServer>(this), Call<&KXLoginScene::OnFinishAnimation>(this));
    while (!m_aniFinish) co_await NextFrame();
    m_signIn = Run(Login());
}

Routine<> KXLoginScene::OnRelease() {
    for (RoutineHandle* routine : {&m_signIn, &m_login, &m_retry}) routine->Stop();
    m_LoginUI = nullptr;
    ServerInfo::Instance()->OnCompleteDisconnect.Remove(Call<&KXLoginScene::OnCompleteDisconnect>(this));
    KXUIManager::Instance()->AllClearUI(false);
    ReleaseUnused();
    co_return;
}

// ---- the platform's sign-in

Routine<> KXLoginScene::Login() {
    const Answer<bool> signedIn;
    GameLogin::Login({this, "OnSignIn", [signedIn](const std::string&, const std::string&) { signedIn.Set(true); }});
    co_await signedIn;
    m_LoginUI->UpdateNation();
    Single::Data()->LoadBackground();
    co_await Single::Data()->LoadTableTask;
    if (!AreTablesRead()) co_return ExceptionHandler::SetTableException("Resource Load Fail");
    co_await LumoSDKObject::Instance()->ISetNationAndRegionbyIP();

    if (!GameLogin::IsAutoLogin()) co_return;  // the developer starts the login from his panel
    if (GameLogin::IsGuest() && !PlayerPrefsInfo::HasKey(LumoSDKObject::GuestKey)) {
        m_LoginUI->OpenGuestPopup(Call<&KXLoginScene::OnGuestAnswer>(this));
    } else {
        LoginToGameServer();
    }
}

void KXLoginScene::OnGuestAnswer(bool asGuest) {
    if (asGuest) return LoginToGameServer();
    m_signIn = Run(Login());
}

// ---- the game server's login

void KXLoginScene::LoginToGameServer() {
    m_login.Stop();
    m_login = Run(RunLogin());
}

Routine<> KXLoginScene::RunLogin() {
    co_await SNSLoginManager::Instance()->InitApple();
    IGameLogin& signIn = *PlatformManager::Find<IGameLogin>();
    const std::string token = signIn.GetAccessToken(), loginID = signIn.GetLoginID();
    const PacketData::LoginPlatform platform = signIn.GetLoginPlatformType();
    co_await AskForNotifications(loginID);
    GameData::Instance().SetRegion();

    const auto answer = co_await ServerInfo::Instance()->LoginToServer(token, loginID, platform);
    Analytics::SendEvent("af_fileload_2");
    if (!answer) co_return;  // the failure has its own popup
    m_LoginUI->UpdateLoginState(KFSLocalization::Get("Title_Entering"));
    LumoSDKObject& sdk = *LumoSDKObject::Instance();
    co_await sdk.Get_PriceLocalizationAsync(sdk.GetProductList(), PriceTimeOut);
    PlatformManager::Instance()->m_onLogin(loginID);

    if (!co_await MayPlay(answer)) co_return;
    co_await StartServices(loginID);
    ReportFirstLogin();
    LeaveForNextScene();
}

// Asks once for each login id on this device.
Routine<> KXLoginScene::AskForNotifications(std::string loginID) {
    const std::string askedKey = Format("PRIVATE_POLICY_{0}", loginID);
    GameData::Instance().InitAdvertisePolicy();
    NotificationObject& notifications = *NotificationObject::Instance();
    if (ThePreferences().Has(askedKey)) co_return;
    LumoSDKObject::SetLocalPush(true);
    Platform::LogLive(eLOG_TITLE::Notification, "CALL RequestNotificationPermissionAsync");
    const bool allowed = co_await notifications.Platform.RequestNotificationPermissionAsync();
    GameData::Instance().SetAdvertisePolicy(allowed, allowed);
    ThePreferences().Set(askedKey, 1);
}

// False after a ban, a deletion or refused terms: the game is quitting, or a popup shows that ends it.
Routine<bool> KXLoginScene::MayPlay(std::shared_ptr<ConnectAck> answer) {
    if (co_await PopupBan::QuitIfBanned()) co_return false;
    if (answer->account_deleted_reserve &&
        answer->account_deleted_at - ServerInfo::ServerTime() > TimeSpan::Days(DeletionGraceDays)) {
        KXUIManager::Instance()->OpenUI<PopupDeleteAccount>()->Show(PopupDeleteAccount::eType::InDelete);
        co_return false;
    }
    if (answer->is_eula_confirm) co_return true;

    const Answer<bool> accepted;
    KXUIManager::Instance()->OpenUI<EULAPopup>()->m_result = accepted;
    if (!co_await accepted) {
        KXUtil::Quit();
        co_return false;
    }
    ServerInfo::C2S_Send(Tcp::Session::Game::EulaConfirm());
    co_return true;
}

// Analytics and adverts start only after the terms and the consent.
Routine<> KXLoginScene::StartServices(std::string loginID) {
    co_await PlatformManager::Find<FirebasePlatform>()->StartSDKAsync();
    DorlePlatform& consent = *PlatformManager::Find<DorlePlatform>();
    consent.Init_ADInfo();
    if (!LumoSDKObject::IsMobileService() || !LumoSDKObject::IsPrivacyPolicy()) co_await m_LoginUI->CheckTermPrivacy();

    co_await consent.LoadConsentAsync();
    const bool betterAds = co_await consent.RequestConsetAsync(true);
    consent.Save_ADInfo(betterAds);
    RequestAuth::SetPrivacyInfo(consent.Type_TargetAD(), betterAds, consent.GetConsentMode());
    PlatformManager::Find<IronSourcePlatform>()->StartSDK();
    PlatformManager::Find<AppsFlyerPlatform>()->StartSDK();
    Analytics::SetUser(loginID);
}

// A match that the server still holds is rejoined. A new player begins with the tutorial.
void KXLoginScene::LeaveForNextScene() {
    if (const auto match = ServerInfo::Instance()->m_ConnectAck->pvp_server_connect_info)
        return KXPvPMgr::Instance()->Rejoin(match);
    const bool isNew = ServerInfo::Instance()->Comparison_TutorialStep(eTutorialStep::a00_InGameTutorial);
    if (isNew) PrepareTutorialMatch();
    else Analytics::SendEvent("af_fileload_3");
    Single::Scene()->GoTo(isNew ? eSceneType::InGame : eSceneType::Lobby);
}

// ---- a failed or lost connection

void KXLoginScene::OnCompleteDisconnect(std::exception_ptr error) {
    const bool isLeaving = !Single::Scene()->IsCurrentScene(eSceneType::Login);  // the next scene tells the player
    if (error && !isLeaving && !m_retry.Running()) m_retry = Run(OfferRetry(error));
}

Routine<> KXLoginScene::OfferRetry(std::exception_ptr error) {
    co_await NextFrame();  // the login may be the caller: let it reach its end or a wait before it is stopped
    m_login.Stop();
    if (!co_await ServerInfo::AskUntilAnswered(TextOf(error))) co_return;
    Log("OnCompleteDisconnect : Connect");
    if (!ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync())) co_return;
    m_retry = {};  // the new run may fail before this routine has ended
    LoginToGameServer();
}

SCENE(Login, KXLoginScene, None)
