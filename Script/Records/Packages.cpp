#include "Script/Records/Packages.h"

#include <algorithm>

#include "Script/Data/Tables/Records/Shop.h"
#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_CharacterPackageInfo)
DESCRIBE(PacketData::pd_CharacterPackage)
DESCRIBE(PacketData::pd_EventPackage)
DESCRIBE(PacketData::pd_EventpackageData)
DESCRIBE(PacketData::pd_PlayerPackage)
DESCRIBE(PacketData::pd_BundlePackageInfo)
DESCRIBE(PacketData::pd_BundlePackageData)
DESCRIBE(PacketData::pd_CustomPackageData)
DESCRIBE(PacketData::pd_LinkedPromotion)
DESCRIBE(PacketData::pd_PiggyBankInfo)
DESCRIBE(PacketData::pd_PiggyBankData)
DESCRIBE(PacketData::pd_PurchaseIap)
DESCRIBE(PacketData::pd_PurchaseIapResult)

namespace PacketData {

void pd_CustomPackageData::SetListRewardedIndex(bool clear) {
    if (!clear && !ListRewardedIndex.empty()) return;
    ListRewardedIndex.clear();
    size_t begin = reward_data.find('['), end = reward_data.rfind(']');
    if (begin == std::string::npos || end == std::string::npos || end < begin) return;
    for (std::string_view part : Split(std::string_view(reward_data).substr(begin + 1, end - begin - 1), ','))
        if (auto index = ReadInt(part)) ListRewardedIndex.push_back(static_cast<int32_t>(*index));
}

void pd_CustomPackageData::AddRewardIndex(int32_t reward) {
    ListRewardedIndex.push_back(reward);
    if (Table && ListRewardedIndex.size() == Table->ListRewardInfo.size()) is_allpurchased = true;
}

int32_t pd_CustomPackageData::IsEnableBuy(int32_t reward) const {
    int32_t place = -1;
    if (Table) {
        const auto& steps = Table->ListRewardInfo;
        auto at = std::find(steps.begin(), steps.end(), reward);
        if (at != steps.end()) place = static_cast<int32_t>(at - steps.begin());
    }
    auto taken = static_cast<int32_t>(ListRewardedIndex.size());
    return (place < taken) - (taken < place);
}

}  // namespace PacketData
