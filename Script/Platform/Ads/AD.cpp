#include "Script/Platform/Ads/AD.h"

#include "Script/Platform/Ads/BillboardPlatform.h"
#include "Script/Platform/PlatformManager.h"

namespace Platform {

namespace {

template<class F> void ToEnabled(F call) {
    PlatformManager::ForEach<IAD>([&](IAD& adapter) {
        if (adapter.IsEnable()) call(adapter);
    });
}

}  // namespace

void AD::InitGameAD() {
    ToEnabled([](IAD& adapter) {
        Log("AD " + FullName(typeid(adapter)) + " Activated");
        adapter.InitGameAD();
    });
}

void AD::SetGameAD(eCameraStep camera) {
    ToEnabled([camera](IAD& adapter) { adapter.SetGameAD(camera); });
}

void AD::ReleaseGameAD() {
    PlatformManager::ForEach<IAD>([](IAD& adapter) { adapter.ReleaseGameAD(); });
}

IAD* AD::GetCurrentAD() {
    IAD* current = nullptr;
    ToEnabled([&current](IAD& adapter) { current = current ? current : &adapter; });
    return current;
}

std::vector<Billboard*> AD::ShownBillboards() {
    const auto* current = dynamic_cast<const BillboardPlatform*>(GetCurrentAD());
    return current ? current->Billboards() : std::vector<Billboard*>();
}

void AD::SetADPlatformsBlock(std::type_index type) {
    SetReleaseADPlatformsBlock(type);
    State().mADPlatformsBlocked.push_back(type);
}

void AD::SetReleaseADPlatformsBlock(std::type_index type) { std::erase(State().mADPlatformsBlocked, type); }

void AD::ActiveAD(std::type_index ad, bool initAD) {
    if (std::ranges::count(State().mADPlatformsBlocked, ad) > 0) return;
    PlatformManager::ForEach<IAD>([&](IAD& adapter) {
        const bool isChosen = ad == typeid(adapter);
        adapter.SetEnable(isChosen);
        if (initAD) isChosen ? adapter.InitGameAD() : adapter.ReleaseGameAD();
    });
}

void AD::SetAD_DebugMode(bool activeDebug) {
    ToEnabled([activeDebug](IAD& adapter) { adapter.SetDebugMode(activeDebug); });
}

bool AD::GetAD_DebugMode() {
    const IAD* current = GetCurrentAD();
    return current && current->IsDebugMode();
}

}  // namespace Platform
