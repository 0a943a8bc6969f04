#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/DevTools/Console/DebugEntries.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Platform/Ads/AD.h"
#include "Script/Platform/Ads/AdvertyPlatform.h"
#include "Script/Platform/Ads/AnzuPlatform.h"
#include "Script/Platform/Ads/DefaultADPlatform.h"
#include "Script/Platform/Ads/IronSourcePlatform.h"
#include "Script/Platform/Analytics/Pellark.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/Consent/DorlePlatform.h"
#include "Script/Platform/Login/FacebookPlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Platform/PlatformScreens.h"
#include "Script/Platform/StandIns/DorleCorex.h"
#include "Script/Records/Packages.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "engine/data/Preferences.h"
#include "engine/render/Texture.h"

using namespace Platform;

namespace {

// ---- purchases

// Takes "03/21/2024 08:22:30" and "2024-03-21 08:22:30".
std::optional<DateTime> ReadPurchaseTime(const std::string& text) {
    int month = 0, day = 0, year = 0, length = 0;
    if (std::sscanf(text.c_str(), "%2d/%2d/%4d%n", &month, &day, &year, &length) < 3) return DateTime::Parse(text);
    return DateTime::Parse(
        Format("{0:D4}-{1:D2}-{2:D2}{3}", year, month, day, text.substr(static_cast<size_t>(length))));
}

void SetPurchaseTime(const std::string& text) {
    if (ReadPurchaseTime(text)) Options()._Time_PromotionPurchase = text;
}

void ReplayPromotionPurchase() {
    using Ack = Tcp::Session::Game::PurchaseIAPPackageAck;
    if (!ServerInfo::CanSend()) return;
    Purchase_Respone purchase(Options()._PromtionInAppID);
    purchase.SetUserPayload(Options()._PromtionIdn);
    purchase.payInfo.purchased_time =
        std::to_string(ReadPurchaseTime(Options()._Time_PromotionPurchase)->ToUnix() * 1000);
    Log(purchase.payInfo.purchased_time);
    const auto deliver = [](std::shared_ptr<Ack> answer) {
        if (!answer || !answer->purchase_iap_result->is_success) return Log("The server has not granted it");
        KXUtil::Update_PurchaseItem(answer->purchased_item, eUpdateItem::Default);
        KXUtil::Play_PurchaseItem(answer->purchased_item, {});
        ServerInfo::Instance()->m_ConnectAck->package_infos = answer->package_infos;
    };
    LumoSDKObject::Instance()->Purchase_Item_Test<Ack>(std::move(purchase), {nullptr, "deliver", deliver},
                                                       {nullptr, "log", [](ResponseCode code) { Log(NameOf(code)); }});
}

// ---- adapters

// A remote setting of the partner's analytics, whose service would send it.
DevEntry RemoteSetting(std::string name, std::string value) {
    return DevEntry::Command(Format("{0} = {1}", name, value), [name, value] {
        Quillbar::Pellark::Instance().OnUserProperty.Raise({name, value});
    });
}

template<class Adapter> DevEntry Calls(std::string name, std::function<void(Adapter&)> call) {
    return DevEntry::Command(std::move(name), [call] {
        if (Adapter* adapter = PlatformManager::Find<Adapter>()) call(*adapter);
    });
}

template<class Adapter, class T> DevEntry Logs(std::string name, T (Adapter::*fact)() const, std::string label = {}) {
    if (label.empty()) label = name;
    return Calls<Adapter>(std::move(name),
                          [=](Adapter& adapter) { Log(Format("{0} : {1}", label, (adapter.*fact)())); });
}

template<class E> DevEntry StoredChoice(std::string name, std::string key) {
    return DevEntry::Value(
        std::move(name), [key] { return static_cast<E>(ThePreferences().Int(key)); },
        [key](E value) { ThePreferences().Set(key, static_cast<int>(value)); });
}

DevEntry Location(std::string name, std::string LumoSDKObject::IPLocationInfo::*field) {
    return DevEntry::Value(
        name, [field] { return LumoSDKObject::Instance()->IPLocation.*field; },
        [name, field](const std::string& text) {
            Options().OnValueChanged(name, text);
            LumoSDKObject::Instance()->IPLocation.*field = text;
        });
}

void SetRewardAdState(eRewardAdState state) {
    Options().mTestState = state;
    PlatformScreens::Now().RefreshRewardAdButton();
}

constexpr std::string_view TargetKey = "State_TargetAD ";

void SetTarget(eTypeTargetAD target) {
    ThePreferences().Set(TargetKey, NameOf(target));
    Options().OnValueChanged("Type_TargetAD ", target);
}

void SetBillboards(eDebugInGameAD kind) {
    Log(NameOf(kind));
    Platform::AD::ActiveAD(kind == eDebugInGameAD::Anzu      ? typeid(AnzuPlatform)
                           : kind == eDebugInGameAD::Adverty ? typeid(AdvertyPlatform)
                                                             : typeid(DefaultADPlatform),
                           true);
    Options()._InGameADType = kind;
    Options().OnValueChanged("InGameAD", kind);
}

// The result holds the user's id, which is a secret: only its outcome is logged.
void LogInToTheSocialNetwork(FacebookPlatform& network) {
    network.LogInWithReadPermissions({nullptr, "log", [](const LocalSocialNetwork::LoginResult& result) {
                                          LocalSocialNetwork::LogOutcome(result);
                                      }});
}

void LogSocialName(FacebookPlatform& network) {
    if (LocalSocialNetwork::Instance().IsLoggedIn())
        network.GetFacebookName({nullptr, "log", [](const std::string& name) { Log(JsonText(name)); }});
}

void LogSocialPicture(FacebookPlatform& network) {
    const auto log = [](std::shared_ptr<Texture> picture) { Log(picture ? "A picture has come" : "No picture"); };
    network.GetUserPic(LocalSocialNetwork::Instance().UserId(), {nullptr, "log", log});
}

void LogSocialProfile(FacebookPlatform& network) {
    Log(LocalSocialNetwork::Instance().IsLoggedIn() ? "Profile: " + network.FacebookName : "No profile");
}

}  // namespace

DevEntries DebugEntries::PromotionPackage() {
    return {
        DevEntry::Value(
            "Time_PromotionPurchase", [] { return Options()._Time_PromotionPurchase; }, SetPurchaseTime),
        Option("PromotionIdn", &DebugOptions::_PromtionIdn),
        Option("PromtionInAppID", &DebugOptions::_PromtionInAppID),
        DevEntry::Command("PromotionPurcahse", ReplayPromotionPurchase),
    };
}

DevEntries DebugEntries::InApp() {
    return {
        Option("TestPurchase", &DebugOptions::testPurcahse, "TestPurchase"),
        DevEntry::Value(
            "IsFinishPurcahse", [] { return DebugOptions::IsFinishPurcahse(); },
            [](bool on) { DebugOptions::IsFinishPurcahse(on); }),
        Option("Finish_Pay_id", &DebugOptions::Pay_id, "Finish_Pay_id "),
    };
}

DevEntries DebugEntries::RewardAD() {
    return {
        DevEntry::Value(
            "State_RewardAD", [] { return Options().mTestState; }, SetRewardAdState),
        Option("IsTimeOutDay", &DebugOptions::mIsTimeOutDay, "IsTimeOutDay"),
        Option("IsRetryFail", &DebugOptions::mIsRetryFail, "IsRetryFail"),
        Location("TestRegionIP", &LumoSDKObject::IPLocationInfo::Region),
        Location("TestNationIP", &LumoSDKObject::IPLocationInfo::Nation),
        DevEntry::Value(
            "Check_TermPrivacy", [] { return DebugOptions::Check_TermPrivacy(); },
            [](bool on) { DebugOptions::Check_TermPrivacy(on); }),
        DevEntry::Value(
            "Type_TargetAD",
            [] {
                return ValueOf<eTypeTargetAD>(ThePreferences().Text(TargetKey, "None")).value_or(eTypeTargetAD::None);
            },
            SetTarget),
        StoredChoice<eDebugFlag>("IsTestAD", "RV_AD_TEST"),
        Calls<IronSourcePlatform>("Show_RewardAD", &IronSourcePlatform::ShowAD),
        Calls<IronSourcePlatform>("Load_RewardAD", &IronSourcePlatform::LoadAD),
        Logs("IsAvailabel_RewardVideo", &IronSourcePlatform::IsAvailabel_RewardVideo),
        Logs("IsCapped_RewardVideo", &IronSourcePlatform::IsCapped_RewardVideo),
        RemoteSetting("rewarded_videos_2", "A"),
        RemoteSetting("rewarded_videos_2", "B"),
        RemoteSetting("rewarded_videos_2", "Off"),
    };
}

DevEntries DebugEntries::AD() {
    return {
        Option("CheckADCamera", &DebugOptions::isCheckCamera),
        DevEntry::Value(
            "InGameADType", [] { return Options()._InGameADType; }, SetBillboards),
        DevEntry::Value("InGameShowState", Platform::AD::GetAD_DebugMode, Platform::AD::SetAD_DebugMode),
        RemoteSetting("ads_panel", "Adverty"),
        RemoteSetting("ads_panel", "Anzu"),
        RemoteSetting("ads_panel", "Off"),
    };
}

DevEntries DebugEntries::Dorle() {
    return {
        DevEntry::Value(
            "ConsentRequired", [] { return DorleCorex::Instance().required; },
            [](bool on) { DorleCorex::Instance().required = on; }),
        Calls<DorlePlatform>("ManangeConsent", &DorlePlatform::ManageConsent),
        Calls<DorlePlatform>("LoadConset", &DorlePlatform::LoadConset),
        Calls<DorlePlatform>("RequestConset", &DorlePlatform::RequestConset),
        Logs("RequestCoGetConsentStatusnset", &DorlePlatform::GetConsentStatus, "GetConsentStatus"),
        Logs("GetPrivacyOptionsRequirementStatus", &DorlePlatform::GetPrivacyOptionsRequirementStatus),
    };
}

// The stand-in for the social network has one kind of login.
DevEntries DebugEntries::Facebook() {
    return {
        StoredChoice<eDebugFacebookExpire>("FacebookExpriteTime", "TestFacebookExprie"),
        Calls<FacebookPlatform>("LoginLimitedFacebook", LogInToTheSocialNetwork),
        Calls<FacebookPlatform>("LoginFacebook", LogInToTheSocialNetwork),
        Calls<FacebookPlatform>("GetNameFacebook", LogSocialName),
        Calls<FacebookPlatform>("GetImgUrl", LogSocialPicture),
        Calls<FacebookPlatform>("GetProfileFacebook", LogSocialProfile),
    };
}
