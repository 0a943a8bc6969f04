#include "Script/Platform/StandIns/TestAdvertSdk.h"

#include "Script/Platform/PlatformScreens.h"
#include "Script/Platform/StandIns/Faults.h"
#include "engine/app/Machine.h"

namespace Platform {

void TestAdvertSdk::Start() {
    m_started = true;
    LoadRewardedVideo();
}

Routine<> TestAdvertSdk::Load() {
    co_await NextFrame();
    SetAvailable(m_started);
}

Routine<> TestAdvertSdk::Show(std::string placement) {
    co_await NextFrame();
    if (!m_available || Faults::Take(eStandIn::Advert)) co_return OnEvent.Raise(eEvent::ShowFailed);
    OnEvent.Raise(eEvent::Opened);
    SetAvailable(false);
    OnImpression.Raise({"test", "rewarded_video", placement, TheMachine().region, std::nullopt});
    if (co_await PlatformScreens::Now().ShowTestAdvert(AdvertSeconds)) OnEvent.Raise(eEvent::Rewarded);
    OnEvent.Raise(eEvent::Closed);
    co_await Load();
}

void TestAdvertSdk::SetAvailable(bool available) {
    m_available = available;
    OnEvent.Raise(available ? eEvent::Available : eEvent::Unavailable);
}

}  // namespace Platform
