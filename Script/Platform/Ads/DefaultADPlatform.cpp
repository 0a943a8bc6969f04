#include "Script/Platform/Ads/DefaultADPlatform.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Platform/Ads/Billboard.h"

namespace Platform {

void DefaultADPlatform::InitGameAD() {
    BillboardPlatform::InitGameAD();
    for (Billboard* billboard : Billboards())
        if (const std::optional<int> sign = SignOf(billboard->Object().name))
            billboard->text = KFSLocalization::Get(Format("Billboard_{0}", *sign + 1));
}

std::optional<int> DefaultADPlatform::SignOf(std::string_view name) {
    constexpr std::string_view Letters = "ABCD";
    const std::vector<std::string_view> parts = Split(name, '_');
    if (parts.size() < 3 || parts[1].size() != 1) return {};
    const size_t letter = Letters.find(parts[1]);
    const std::optional<int64_t> number = ReadInt(parts[2]);
    if (letter == Letters.npos || !number) return {};
    return static_cast<int>(letter) + (parts[1] == "D" && *number % 2 == 0);
}

}  // namespace Platform
