#pragma once
// Rewarded videos. It keeps three flags for the screens: a video is ready, a video is showing, its reward was earned.
#include "Script/Data/Options/DebugOptions.h"
#include "Script/Platform/BasePlatform.h"
#include "Script/Platform/Capabilities.h"
#include "Script/Platform/StandIns/TestAdvertSdk.h"

namespace Platform {

class IronSourcePlatform : public BasePlatform, public IRequestAuth {
public:
    using eState = eRewardAdState;
    static constexpr std::string_view mPlacementName = "ProgressiveRewards";

    void Init() override;
    void Release() override;
    void StartSDK();  // after the privacy settings
    void OnApplicationPause(bool paused);

    eState State() const;  // the console's choice, else the remote one
    bool IsEnable() const { return true; }
    bool IsAvailabel_RewardVideo() const { return TestAdvertSdk::Instance().IsRewardedVideoAvailable(); }
    bool IsCapped_RewardVideo() const { return TestAdvertSdk::Instance().IsPlacementCapped(); }

    void LoadAD() { TestAdvertSdk::Instance().LoadRewardedVideo(); }
    void ShowAD();
    Routine<bool> IShowAd();  // until the video has closed; whether it earned the reward
    void ClearCondition();    // a video counts as ready, its reward as not earned

    // Listeners hear when a video becomes ready or unready, fails or closes.
    void AddHandler_ReloadAD(Callback<> action) { OnReloadAD.Add(std::move(action)); }
    void RemoveHandler_ReloadAD(const Callback<>& action) { OnReloadAD.Remove(action); }
    void AddEventOnShow(Callback<> action) { OnShowStart = std::move(action); }

    void SetPrivacyInfo(eTypeTargetAD typeTargetAD, bool isBetterAD, eConsent /*privcyType*/) override {
        SetMetaData(typeTargetAD, isBetterAD);
    }
    void SetMetaData(eTypeTargetAD type, bool agree);

    bool IsReadyAD = false, IsReward = false, IsShow = false;
    eState m_State = eState::None;

private:
    void OnSdkEvent(TestAdvertSdk::eEvent event);
    void OnImpression(const AdImpression& impression);

    bool mTestMode = true;
    Callback<> OnShowStart;
    Event<> OnReloadAD;
};

}  // namespace Platform
