#include "Script/Platform/Analytics/QUPellarkPlatform.h"

#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Platform/Ads/AD.h"
#include "Script/Platform/Ads/AdvertyPlatform.h"
#include "Script/Platform/Ads/AnzuPlatform.h"
#include "Script/Platform/Ads/DefaultADPlatform.h"
#include "Script/Platform/Ads/IronSourcePlatform.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Analytics/PellarkRecord.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Platform/PlatformScreens.h"
#include "Script/Records/LoginRecord.h"

namespace Platform {

namespace {

using namespace Quillbar;
using namespace Quillbar::PellarkEvents;

constexpr std::string_view UserQuit = "user_quit";

PellarkBusinessLayer& Layer() { return PellarkBusinessLayer::Instance(); }

void LogStep(const std::string& text) { Log("-------[QUPellarkPlatform]  " + text); }

}  // namespace

void QUPellarkPlatform::SetUser(const std::string& id) {
    if (!m_pellark) m_pellark = std::make_unique<QUPellarkEvent>();
    Layer().IsSetup() ? Layer().SetDelegate(m_pellark.get()) : SetUpLibrary();
    LogStep("SetUser " + id);
    Layer().SetUserId(id);
    Pellark::Instance().OnUserProperty.Add(Call<&QUPellarkPlatform::OnUserProperty>(this));

    const LumoSDKObject& bridge = *LumoSDKObject::Instance();
    if (const auto& ack = Single::Login()->m_ConnectAck; ack && ack->is_signup && !bridge.IsGuest) {
        LogStep("ExIDUpdate ");
        Analytics::CustomEvent("ExIDUpdate", bridge.LumoSDKMemberID, "google_gamer");
    }
}

void QUPellarkPlatform::SetUpLibrary() {
    LogStep("Init ");
    const auto& ack = Single::Login()->m_ConnectAck;
    const bool isLive = ack && ack->service_type == "Live";
    const std::string environment = isLive ? "production" : "staging";
    LogStep("GetEnvironmentProperties " + environment);
    PellarkLogger& logger = Pellark::Instance().Logger;
    logger.LogErrors = logger.LogWarnings = logger.LogInfo = !isLive;
    Layer().Setup(EnvironmentsDefinition::GetEnvironmentProperties(environment).value(), m_pellark.get(), "");
}

void QUPellarkPlatform::OnUserProperty(const UserProperty& property) {
    Log(Format("MessageSubscriberCallBack : {0} : [{1}, {2}]", property.Active, property.Name, property.Value));
    if (!property.Active) return;
    if (property.Name == "rewarded_videos_2") {
        using enum IronSourcePlatform::eState;
        if (auto* video = PlatformManager::Find<IronSourcePlatform>())
            video->m_State = property.Value == "A"   ? Enable_ShowReward
                             : property.Value == "B" ? Enable_HideReward
                                                     : Disable;
        PlatformScreens::Now().RefreshRewardAdButton();
    } else if (property.Name == "ads_panel") {
        Log("MessageSubscriberCallBack-------------");
        AD::ActiveAD(property.Value == "Adverty" ? typeid(AdvertyPlatform)
                     : property.Value == "Anzu"  ? typeid(AnzuPlatform)
                                                 : typeid(DefaultADPlatform),
                     false);
    }
}

void QUPellarkPlatform::CustomEvent(std::string_view key, const EventArguments& arg) {
    Log(Format("CustomEvent   {0}", key));
    // Only a warning: every login sends its first events before it names the user.
    if (!m_pellark) return LogWarning("[CustomEvent] m_pellark is null.");
    if (!FollowMatch(key, arg)) QueueRecord(key, arg);
}

bool QUPellarkPlatform::FollowMatch(std::string_view key, const EventArguments& arg) {
    const auto valueAt = [&arg](size_t index) { return index < arg.size() ? arg[index].Value() : JsonValue(); };
    if (key == "MatchStart") {
        match = true;
        Layer().OnMatchStart(valueAt(0).Text());
    } else if (key == "SetLineup") {
        m_pellark->TakeLineups();
    } else if (key == "AdjustLineUp") {
        m_pellark->RemoveFromLineups(valueAt(0), valueAt(1));
    } else if (key == "MatchEnd") {
        if (!std::exchange(match, false)) return true;
        // Without a result nothing is reported, but the match ends all the same: else the next one would be ignored.
        if (const auto* ack = arg.empty() ? nullptr : arg[0].As<Tcp::PVP::EndGameAck>()) m_pellark->TakeResult(*ack);
        Layer().OnMatchEnd();
    } else if (key == "GameEnd") {
        if (!std::exchange(match, false)) return true;
        m_pellark->TakeAbandonment(arg.empty() ? std::string(UserQuit) : valueAt(0).Text());
        Layer().OnMatchEnd();
    } else if (key == "ExerciseEnd") {
        m_pellark->TakePractice();
        Layer().OnMatchEnd();
    } else {
        return false;
    }
    return true;
}

void QUPellarkPlatform::SendAdRevenue(const AdImpression& impressionData) {
    PellarkRecord record("VideoAd");
    record.Set("Step", "viewed").Set("Network", impressionData.adNetwork);
    if (impressionData.revenue) record.Set("AdValue", *impressionData.revenue);
    record.Queue();
}

void QUPellarkPlatform::OnApplicationPause(bool pauseStatus) {
    if (!Layer().IsSetup()) return;
    Layer().OnPause(pauseStatus);
    pauseStatus ? Pellark::Instance().Stop() : Pellark::Instance().Start();
}

void QUPellarkPlatform::OnApplicationQuit() {
    if (!m_pellark) return;
    LogStep("OnApplicationQuit");
    if (match) CustomEvent("GameEnd", {UserQuit});
    Layer().OnQuit();
    Pellark::Instance().Stop();
}

}  // namespace Platform
