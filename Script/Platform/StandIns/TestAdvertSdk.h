#pragma once
// Stands in for the SDK that serves rewarded videos. Its only video is a card that counts down.
#include "Script/Platform/Analytics/EventArgument.h"

namespace Platform {

class TestAdvertSdk : public Tracked {
public:
    static constexpr float AdvertSeconds = 5;

    enum class eEvent { Opened, Available, Unavailable, Rewarded, ShowFailed, Closed };

    static TestAdvertSdk& Instance() { return Runtime::Current().Service<TestAdvertSdk>(); }

    void Start();
    void LoadRewardedVideo() { Run(Load()); }
    // Raises Opened, Unavailable, the impression, Rewarded unless it is closed early, Closed and Available, in this
    // order; or ShowFailed alone.
    void ShowRewardedVideo(std::string placement) { Run(Show(std::move(placement))); }
    bool IsRewardedVideoAvailable() const { return m_available; }
    bool IsPlacementCapped() const { return false; }  // the server's reward ladder is the only limit

    Event<eEvent> OnEvent;
    Event<const AdImpression&> OnImpression;

private:
    Routine<> Load();
    Routine<> Show(std::string placement);
    void SetAvailable(bool available);

    bool m_started = false, m_available = false;
};

}  // namespace Platform
