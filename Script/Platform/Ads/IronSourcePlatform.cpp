#include "Script/Platform/Ads/IronSourcePlatform.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/PlatformScreens.h"
#include "Script/Platform/PlatformSettings.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"

namespace Platform {

using enum AnalyticsSink::eService;

void IronSourcePlatform::Init() {
    mTestMode = IsReward = false;
    Log("IronSource.Agent Init!!");
    TestAdvertSdk::Instance().OnEvent.Add(Call<&IronSourcePlatform::OnSdkEvent>(this));
    TestAdvertSdk::Instance().OnImpression.Add(Call<&IronSourcePlatform::OnImpression>(this));
    m_Init = true;
}

void IronSourcePlatform::Release() {
    TestAdvertSdk::Instance().OnEvent.RemoveOwner(this);
    TestAdvertSdk::Instance().OnImpression.RemoveOwner(this);
}

void IronSourcePlatform::StartSDK() {
    const PlatformSettings& settings = PlatformSettings::Current();
    AnalyticsSink::Add(RewardedVideo, "start",
                       {{"app_key", mTestMode ? settings.rewardedVideoTestKey : settings.rewardedVideoKey}});
    TestAdvertSdk::Instance().Start();
}

void IronSourcePlatform::OnApplicationPause(bool paused) {
    AnalyticsSink::Add(RewardedVideo, "pause", {{"paused", paused}});
}

IronSourcePlatform::eState IronSourcePlatform::State() const {
    const eState forced = DebugOptions::Current().mTestState;
    return forced != eState::None ? forced : m_State;
}

void IronSourcePlatform::ShowAD() {
    if (std::exchange(IsShow, true)) return;
    IsReward = false;  // each video earns its own
    TestAdvertSdk::Instance().ShowRewardedVideo(std::string(mPlacementName));
}

Routine<bool> IronSourcePlatform::IShowAd() {
    Log(Format("IsAvailabel_RewardVideo : {0}\nIsCapped_RewardVideo : {1}", IsAvailabel_RewardVideo(),
               IsCapped_RewardVideo()));
    ShowAD();
    while (IsShow) co_await NextFrame();
    co_return IsReward;
}

void IronSourcePlatform::ClearCondition() {
    IsReadyAD = true;
    IsReward = false;
}

void IronSourcePlatform::SetMetaData(eTypeTargetAD type, bool agree) {
    if (type == eTypeTargetAD::OptIn_QuillBar) AnalyticsSink::Add(RewardedVideo, "consent", {{"consent", agree}});
    // A player who has opted out of better ads has asked that his data not be sold.
    if (type == eTypeTargetAD::OptOut_QuillBar)
        AnalyticsSink::Add(RewardedVideo, "metadata", {{"do_not_sell", Format("{0}", !agree)}});
}

void IronSourcePlatform::OnSdkEvent(TestAdvertSdk::eEvent event) {
    using enum TestAdvertSdk::eEvent;
    switch (event) {
    case Opened: return OnShowStart();
    case Rewarded: IsReward = true; return;
    case Available: IsReadyAD = true; break;
    case Unavailable: IsReadyAD = false; break;
    case Closed: IsShow = false; break;
    case ShowFailed:
        PlatformScreens::Now().Toast(Extensions::Get(eString::Lobby_AD_PopupAD_impossibility_Msg));
        IsReadyAD = true;
        IsShow = false;
        break;
    }
    OnReloadAD.Raise();
}

void IronSourcePlatform::OnImpression(const AdImpression& impression) {
    JsonValue json;
    json.Set("adNetwork", impression.adNetwork);
    json.Set("adFormat", impression.adFormat);
    json.Set("placement", impression.placement);
    json.Set("country", impression.country);
    if (impression.revenue) json.Set("revenue", *impression.revenue);
    Log(json.Json());
    Analytics::SendAdRevenue(impression);
}

}  // namespace Platform
