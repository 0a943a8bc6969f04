#pragma once
// The billboards of the other advertising SDK, which change sides so that the pitcher never covers them. The local SDK
// serves no adverts, so they stay bare.
#include "Script/Platform/Ads/BillboardPlatform.h"

namespace Platform {

class AnzuPlatform : public BillboardPlatform {
public:
    AnzuPlatform() : BillboardPlatform("InGame/Prefab/AD/Anzu_AD") {}

    void Release() override;
    void InitGameAD() override;  // only once the SDK has started
    void SetEnable(bool isEnable) override;
    void SetDebugMode(bool debugMode) override { ShowState = debugMode; }
    bool IsDebugMode() const override { return ShowState; }

    // The SDK's hook "anzu.quillbar": it tells what an impression has earned.
    void OnUri(const OrderedMap<std::string, std::string>& arguments) const;

private:
    using Objects = std::vector<Ref<SceneObject>>;
    Routine<> StartSdk();
    void OnCameraChanged() override;
    Objects Named(std::span<const std::string_view> names) const;

    RoutineHandle m_starting;
    bool m_sdkReady = false;
    bool ShowState = false;
    Objects CamerasTypePos1, CamerasTypePos2;  // the places beside a right-handed and a left-handed pitcher
    Objects AdType1;                           // the billboards that move to those places
};

}  // namespace Platform
