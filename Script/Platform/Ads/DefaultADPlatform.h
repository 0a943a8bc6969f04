#pragma once
// The game's own billboards, for when no advertising SDK serves any.
#include "Script/Platform/Ads/BillboardPlatform.h"

namespace Platform {

class DefaultADPlatform : public BillboardPlatform {
public:
    DefaultADPlatform() : BillboardPlatform("InGame/Prefab/AD/Default_AD") { m_isEnable = true; }

    void InitGameAD() override;

    // Which of the five signs a billboard named like "Wall_D_3" gets: A, B and C the first three, D the fourth when
    // its number is odd, else the fifth. None for any other name.
    static std::optional<int> SignOf(std::string_view name);
};

}  // namespace Platform
