#include "Script/Platform/PlatformManager.h"

#include "Script/Platform/Ads/AdvertyPlatform.h"
#include "Script/Platform/Ads/AnzuPlatform.h"
#include "Script/Platform/Ads/DefaultADPlatform.h"
#include "Script/Platform/Ads/IronSourcePlatform.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Analytics/AppsFlyerPlatform.h"
#include "Script/Platform/Analytics/CorexPlatform.h"
#include "Script/Platform/Analytics/FirebasePlatform.h"
#include "Script/Platform/Analytics/QUPellarkPlatform.h"
#include "Script/Platform/Consent/DorlePlatform.h"
#include "Script/Platform/Login/DevLoginPlatform.h"
#include "Script/Platform/Login/FacebookPlatform.h"
#include "Script/Platform/PlatformSettings.h"

namespace Platform {

namespace {

template<class T> std::unique_ptr<BasePlatform> Make() { return std::make_unique<T>(); }

std::unique_ptr<BasePlatform> MakeLogin() {
    return PlatformSettings::Current().developerLogin ? Make<DevLoginPlatform>() : Make<LumoLoginPlatform>();
}

struct Definition {
    std::string_view name;
    std::unique_ptr<BasePlatform> (*make)();
};

// In load order.
constexpr Definition Definitions[] = {
    {"corex", Make<BasePlatform>},
    {"CorexPlatform", Make<CorexPlatform>},
    {"qupellark", Make<QUPellarkPlatform>},
    {"adverty", Make<AdvertyPlatform>},
    {"defaultad", Make<DefaultADPlatform>},
    {"anzu", Make<AnzuPlatform>},
    {"appsflyer", Make<AppsFlyerPlatform>},
    {"FirebasePlatform", Make<FirebasePlatform>},
    {"IronSourcePlatform", Make<IronSourcePlatform>},
    {"FacebookPlatform", Make<FacebookPlatform>},
    {"DorlePlatform", Make<DorlePlatform>},
    {"lumo", MakeLogin},
};

}  // namespace

void PlatformManager::OnInitialize() { SetDontDestroy(); }

void PlatformManager::Init() {
    if (mInit || !m_lstPlatform.empty()) return;
    mInit = true;
    for (const Definition& definition : Definitions) LoadPlatform(definition.name, false);
    for (BasePlatform* platform : GetPlatformAll<BasePlatform>()) InitPlatform(*platform);
}

void PlatformManager::LoadPlatform(std::string_view name, bool init) {
    const auto definition = std::ranges::find(Definitions, name, &Definition::name);
    if (definition == std::end(Definitions)) return LogError(Format("There is no platform {0}", name));
    // A name that is not its class's own stands for a stored definition.
    Log(Format("{0} Platform - {1}    ", name.ends_with("Platform") ? "Create" : "Instantiate", name));
    AddPlatform(name, definition->make(), init);
}

void PlatformManager::AddPlatform(std::string_view name, std::unique_ptr<BasePlatform> platform, bool init) {
    platform->PlatformName = name;
    BasePlatform& added = *m_lstPlatform.emplace_back(std::move(platform));
    if (init) InitPlatform(added);
}

bool PlatformManager::CheckInitComplete() const { return std::ranges::all_of(m_lstPlatform, &BasePlatform::CheckInit); }

bool PlatformManager::ContainBasePlatform(std::string_view name) const {
    return std::ranges::count(m_lstPlatform, name, &BasePlatform::PlatformName) > 0;
}

void PlatformManager::Release() {
    while (!m_lstPlatform.empty()) Release(m_lstPlatform.front()->PlatformName);
    mInit = false;
}

void PlatformManager::Release(std::string_view name) {
    const auto found = std::ranges::find(m_lstPlatform, name, &BasePlatform::PlatformName);
    if (found == m_lstPlatform.end()) return;
    const std::unique_ptr<BasePlatform> platform = std::move(*found);
    m_lstPlatform.erase(found);
    Try(*platform, [&] { platform->Release(); });
}

void PlatformManager::OnAppPause(bool paused) {
    Analytics::OnApplicationPause(paused);
    if (auto* video = GetPlatform<IronSourcePlatform>()) video->OnApplicationPause(paused);
}

void PlatformManager::OnQuit() {
    Analytics::OnApplicationQuit();
    MonoSingleton::OnQuit();
}

bool PlatformManager::Try(const BasePlatform& platform, const std::function<void()>& call) {
    try {
        call();
        return true;
    } catch (const std::exception& e) {
        // An error line only: a logged exception would end the session, which no outside service may do.
        LogError(Format("The platform {0} failed: {1}", platform.PlatformName, e.what()));
        return false;
    }
}

void PlatformManager::InitPlatform(BasePlatform& platform) {
    if (!Try(platform, [&] { platform.Init(); })) SwitchOff(platform);
    if (!platform.CheckInit()) Start(LimitInit(&platform));
}

Routine<> PlatformManager::LimitInit(Ref<BasePlatform> platform) {
    co_await RealSeconds(InitLimitSeconds);
    if (!platform || platform->CheckInit()) co_return;
    LogError(Format("The platform {0} did not start in time", platform->PlatformName));
    SwitchOff(*platform);
}

void PlatformManager::SwitchOff(BasePlatform& platform) { platform.m_Init = platform.m_off = true; }

}  // namespace Platform

template class MonoSingleton<Platform::PlatformManager>;
