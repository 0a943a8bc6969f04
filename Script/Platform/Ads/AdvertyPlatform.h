#pragma once
// The billboards of an advertising SDK. No SDK is connected, so they stay bare.
#include "Script/Platform/Ads/BillboardPlatform.h"

namespace Platform {

class AdvertyPlatform : public BillboardPlatform {
public:
    AdvertyPlatform() : BillboardPlatform("InGame/Prefab/AD/Adverty_AD") {}
};

}  // namespace Platform
