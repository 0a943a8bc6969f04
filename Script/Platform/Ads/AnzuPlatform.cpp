#include "Script/Platform/Ads/AnzuPlatform.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/PlatformSettings.h"
#include "Script/Platform/RunningMatch.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"

namespace Platform {

namespace {

// Objects of the template.
constexpr std::string_view RightHandedPlaces[] = {"PlatformA", "FrameA"};
constexpr std::string_view LeftHandedPlaces[] = {"PlatformB", "FrameB"};
constexpr std::string_view MovingBillboards[] = {"Moving"};

}  // namespace

void AnzuPlatform::Release() {
    BillboardPlatform::Release();
    SetEnable(false);
}

void AnzuPlatform::SetEnable(bool isEnable) {
    m_isEnable = isEnable;
    if (!isEnable) {
        m_starting.Stop();
        m_sdkReady = false;
    } else if (!m_sdkReady && !m_starting.Running()) {
        m_starting = Run(StartSdk());
    }
}

Routine<> AnzuPlatform::StartSdk() {
    Log("Init Anzu");
    AnalyticsSink::Add(AnalyticsSink::eService::Billboards, "init",
                       {{"app_key", PlatformSettings::Current().anzuKey}, {"hook", "anzu.quillbar"}});
    co_await NextFrame();
    m_sdkReady = true;
}

void AnzuPlatform::InitGameAD() {
    if (!m_sdkReady) return;
    BillboardPlatform::InitGameAD();
    CamerasTypePos1 = Named(RightHandedPlaces);
    CamerasTypePos2 = Named(LeftHandedPlaces);
    AdType1 = Named(MovingBillboards);
    if (cloneAD) OnUri({{"placement", cloneAD->name}});  // without a price: a test advert earns nothing
}

AnzuPlatform::Objects AnzuPlatform::Named(std::span<const std::string_view> names) const {
    Objects objects;
    for (const std::string_view name : names)
        if (SceneObject* object = cloneAD ? cloneAD->Below(name) : nullptr) objects.emplace_back(object);
    return objects;
}

void AnzuPlatform::OnCameraChanged() {
    const std::optional<RunningMatch> match = RunningMatch::Now();
    if (!match || !match->isPitcherLeftHanded.has_value()) return;
    const Objects& shown = *match->isPitcherLeftHanded ? CamerasTypePos2 : CamerasTypePos1;
    for (const Objects* places : {&CamerasTypePos1, &CamerasTypePos2})
        for (const Ref<SceneObject>& place : *places)
            if (place) place->SetActive(places == &shown);
    for (size_t i = 0; i < std::min(AdType1.size(), shown.size()); ++i) {
        if (!AdType1[i] || !shown[i]) continue;
        AdType1[i]->place.SetPosition(shown[i]->place.Position());
        AdType1[i]->place.SetRotation(shown[i]->place.Rotation());
    }
}

void AnzuPlatform::OnUri(const OrderedMap<std::string, std::string>& arguments) const {
    std::string text = "UriSchemaCallbackManager.RegisterHook\n";
    for (const auto& [key, value] : arguments) text += Format("{0} : {1}\n", key, value);
    KXUtil::Log("{0}", text);
    if (const std::optional<double> price = ReadFloat(arguments.Get("price"))) Analytics::SendAdRevenue("anzu", *price);
}

}  // namespace Platform
