#include "Script/Platform/Bridge/LumoSDKObject.h"

#include "Script/Data/Options/DebugOptions.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Platform/PlatformScreens.h"
#include "Script/Platform/PlatformSettings.h"
#include "Script/Platform/Sdk/PropertyBuilder.h"
#include "Script/Platform/Sdk/ZPPlugController.h"
#include "Script/Platform/Sdk/ZormaPlusSettings.h"
#include "Script/Platform/Secrets.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "engine/net/Http.h"

DESCRIBE(LumoSDKObject::IPLocationInfo)
DESCRIBE(LumoSDKObject::PushMessage)

namespace {

using namespace ZormaPlus::Corex;
using Platform::PlatformScreens;
using Platform::PlatformSettings;

constexpr double SignInDelays[] = {0.5, 1, 2, 4};  // seconds before each further try
constexpr double LocationLimitSeconds = 5;
constexpr std::string_view LocationKey = "LOCATION_INFO ";  // the blank is part of the key

// The SDK's notices that the bridge logs.
constexpr std::pair<std::string_view, ZPPlugController::Notice ZPPlugController::*> LoggedNotices[] = {
    {"OnViewClose", &ZPPlugController::OnViewClose},
    {"OnViewError", &ZPPlugController::OnViewError},
    {"OnRetryPurchase", &ZPPlugController::OnRetryPurchase},
    {"OnRetryUnfinishedPurchaseStart", &ZPPlugController::OnRetryUnfinishedPurchaseStart},
    {"OnRetryUnfinishedPurchaseEnd", &ZPPlugController::OnRetryUnfinishedPurchaseEnd},
    {"OnReceiveNotification", &ZPPlugController::OnReceiveNotification},
    {"OnFinishPurchase", &ZPPlugController::OnFinishPurchase},
};

ZPPlugController& Sdk() { return ZPPlugController::Instance(); }

Routine<> NoticeAndQuit(std::string title, std::string message) {
    co_await PlatformScreens::Now().Notice(std::move(title), std::move(message));
    KXUtil::Quit();
}

Routine<> LogOut(Callback<> onDone) {
    const ZPPlugController::Result result = co_await Sdk().Ask("LogoutWithGooglePlay");
    if (result.success) co_return onDone();
    co_await NoticeAndQuit("로그아웃 실패", Platform::Secrets::MaskedText(result.text));
}

}  // namespace

void LumoSDKObject::OnInitialize() {
    SetDontDestroy();
    for (const auto& [name, notice] : LoggedNotices)
        (Sdk().*notice).Add({this, name, [name = name](const std::string& text) {
                                 Log(Format("{0} {1}", name, Platform::Secrets::MaskedText(text)));
                             }});
}

void LumoSDKObject::InitLumoSDK() {
    dic_shopitem.Clear();
    m_storeCurrency.clear();
    IsGuest = false;
    RegNation.clear();
    IPLocation = {};
    LumoSDKMemberID = "Build";
    AccessToken.clear();

    ZormaPlusSettings& settings = ZormaPlusSettings::Instance();
    settings.TargetServer = Constants::TargetServer::LUMO_LIVE;
    settings.LogLevel = Constants::LogLevel::ERROR;
    PropertyBuilder properties(settings.ZormaAppId, settings.ZormaAppKey, settings.ZormaAppSecret);
    properties.Set("TargetServer", settings.TargetServer)
        .Set("LogLevel", settings.LogLevel)
        .Set("ShareUdid", true)
        .Set("AndroidUseImei", true)
        .Set("UseAnalytics", true)
        .Set("UseRetryUnfinishedPurchaseOnLogin", true)
        .Set("AndroidMarket", settings.AndroidMarket)
        .Set("AndroidScreenOrientation", settings.AndroidScreenOrientation)
        .Set("AndroidCsboardOrientation", settings.AndroidCSBoardOrientation);
    Sdk().Run("Initialize", {properties.ToJSON()});
}

bool LumoSDKObject::LumoPayment() { return !DebugOptions::Current().testPurcahse; }

// ---- sign-in

void LumoSDKObject::Login(OnLogin afterLogin) {
    AccessToken.clear();
    PlayerPrefsInfo::HasKey(GuestKey) ? LoginByGlobalGuest(std::move(afterLogin))
                                      : LoginByGamePlayIdGuest(std::move(afterLogin));
}

void LumoSDKObject::LoginByGamePlayIdGuest(OnLogin afterLogin) {
    Start(SignIn("LoginByGamePlayIdGuest", std::move(afterLogin)));
}

void LumoSDKObject::LoginByGlobalGuest(OnLogin afterLogin) {
    Start(SignIn("LoginByGlobalGuest", std::move(afterLogin)));
}

Routine<> LumoSDKObject::SignIn(std::string operation, OnLogin afterAct) {
    for (size_t tries = 0;; ++tries) {
        const ZPPlugController::Result result = co_await Sdk().Ask(operation);
        Log(Platform::Secrets::MaskedText(result.text));
        if (result.success) {
            LoginSucess(result.json);
            co_return afterAct(AccessToken, LumoSDKMemberID);
        }
        const auto code = static_cast<ResponseCode>(result.json["response_code"].Int());
        const bool mayPass = code == ResponseCode::TIMEOUT || code == ResponseCode::HTTP_STATUS_FAIL;
        if (!mayPass || tries == std::size(SignInDelays))
            co_return co_await NoticeAndQuit(Extensions::Get(eString::Common_Notice_Title),
                                             Format("{0}\n[Lumo ErrorCode : {1}]",
                                                    Extensions::Get(eString::Popup_Option_loginFail),
                                                    static_cast<int>(code)));
        co_await RealSeconds(SignInDelays[tries]);
    }
}

void LumoSDKObject::LoginSucess(const JsonValue& answer) {
    const JsonValue& member = answer["value"]["member"];
    AccessToken = answer["value"]["access_token"].Text();
    LumoSDKMemberID = member["member_id"].Text();
    IsGuest = member["is_guest_login"].Text() == "true";
    RegNation = member["reg_nation"].Text();
}

void LumoSDKObject::logoutWithGooglePlay(Callback<> whenDone) { Start(LogOut(std::move(whenDone))); }

// ---- consents and pages

std::string LumoSDKObject::GetAdvertisingID() { return Sdk().Run("GetAdvertisingID").Text(); }

void LumoSDKObject::SetAdvertisePolicy(bool agreesToTerms, bool agreesAtNight) {
    constexpr bool ShowConfirmation = false;
    Sdk().Run("SetAdvertisePolicy", {agreesToTerms, agreesAtNight, ShowConfirmation});
}

bool LumoSDKObject::IsAdvertiseTerm() { return Sdk().Run("IsAdvertiseTerm").Flag(); }
bool LumoSDKObject::IsAdvertiseNightTerm() { return Sdk().Run("IsAdvertiseNightTerm").Flag(); }
void LumoSDKObject::SetLocalPush(bool allow) { Sdk().Run("SetLocalPushAllow", {allow}); }
bool LumoSDKObject::IsLocalPush() { return Sdk().Run("IsLocalPushAllow").Flag(); }
void LumoSDKObject::SetPublisherPolicy(bool agree) { Sdk().Run("SetPublisherPolicy", {agree}); }
bool LumoSDKObject::IsMobileService() { return Sdk().Run("IsMobileService").Flag(); }
bool LumoSDKObject::IsPrivacyPolicy() { return Sdk().Run("IsPrivacyPolicy").Flag(); }

Routine<bool> LumoSDKObject::CheckPublisherPolicy() {
    const ZPPlugController::Result result = co_await Sdk().Ask("CheckPublisherPolicy");
    co_return result.json["value"].Text() == "true";
}

void LumoSDKObject::SetPush(int alarmID, int64_t intervalTime, const PushMessage& message) {
    Sdk().Run("RegisterAlarm", {alarmID, intervalTime, ToJson(message, JsonForm::LogAll)});
}

std::string LumoSDKObject::HelpUrl() {
    return PlatformSettings::Current().supportSite +
           "/hc/en-us/requests/new?ticket_form_id=360000000001&tf_360000000002=in-game_yes"
           "&tf_360000000003=channel_mobile&tf_360000000004=%5BTWODIGITCOUNTRYCODE%5D&tf_360000000005=%5BOSCODE%5D"
           "&tf_360000000006=%5BOSVERSION%5D&tf_360000000007=%5BGAMEVERSION%5D&tf_360000000008=" +
           std::to_string(Single::Login()->AccountIdx);
}

void LumoSDKObject::LumoHelp() { PlatformScreens::Now().ShowPage(HelpUrl()); }

void LumoSDKObject::TermOfService() {
    PlatformScreens::Now().ShowPage(PlatformSettings::Current().partnerSite + "/terms");
}

void LumoSDKObject::PrivacyPolicy() {
    PlatformScreens::Now().ShowPage(PlatformSettings::Current().partnerSite + "/privacy");
}

void LumoSDKObject::PersonalCollect() {
    PlatformScreens::Now().ShowPage(PlatformSettings::Current().sdkSite + "/api/mobile/global/personal");
}

// ---- location

Routine<bool> LumoSDKObject::ISetNationAndRegionbyIP() {
    if (const std::string service = PlatformSettings::Current().locationService; !service.empty()) {
        const HttpAnswer answer = co_await HttpGet(service + "/", LocationLimitSeconds);
        const JsonValue found = answer.Good() ? ReadJson(answer.body).value_or(nullptr) : nullptr;
        if (const JsonValue& country = found["country"]; !country["code"].Text().empty()) {
            IPLocation.Nation = country["code"].Text();
            IPLocation.Region = country["region"].Text();
            PlayerPrefsInfo::SetInfo(LocationKey, IPLocation);
            co_return true;
        }
        LogWarning(Format("The location service gave no country: {0} {1}", answer.status, answer.error));
    }
    if (const auto stored = PlayerPrefsInfo::GetInfo<IPLocationInfo>(LocationKey)) {
        IPLocation = *stored;
    } else {
        IPLocation.Nation = RegNation;
        if (RegNation == "US") IPLocation.Region = "CA";  // the state with the strictest rules
    }
    co_return false;
}

template class MonoSingleton<LumoSDKObject>;
