#include "Script/Data/Tables/Records/Shop.h"

#include <array>

#include "engine/reflect/Describe.h"

DESCRIBE(StaticData::sd_ShopInfoPackageData)
DESCRIBE(StaticData::sd_ShopInfoPassItem)
DESCRIBE(StaticData::sd_ExternalPackage)
DESCRIBE(StaticData::sd_PiggyBank)
DESCRIBE(StaticData::sd_PromotionPlayer)
DESCRIBE(StaticData::sd_PromotionUniform)
DESCRIBE(StaticData::sd_ResalePlayer)
DESCRIBE(StaticData::sd_PurchaseError)
DESCRIBE(StaticData::sd_CustomPackageInfo)
DESCRIBE(StaticData::sd_CustomPackageRewardInfo)
DESCRIBE(sd_BundlePackage)
DESCRIBE(sd_BundlePackageProduct)
DESCRIBE(sd_LinkedPromotionReward)
DESCRIBE(sd_LinkedPromotionInfo)

namespace StaticData {

namespace {
void ReadItems(const sd_ShopInfoPackageData& row, std::string ids, std::string counts,
               OrderedMap<std::string, int32_t>& items) {
    for (std::string* text : {&ids, &counts}) *text = Replace(Replace(*text, "[", ""), "]", "");
    std::vector<std::string_view> idParts = Split(ids, ','), countParts = Split(counts, ',');
    items.Clear();
    for (size_t i = 0; i < idParts.size(); ++i) {
        std::string id(idParts[i]);
        if (id == "None" || id.empty()) continue;
        auto count = i < countParts.size() ? ReadInt(countParts[i]) : std::nullopt;
        if (!count || !items.Add(id, static_cast<int32_t>(*count)))
            LogError(Format("package {0}: item \"{1}\" has no amount or stands twice", row.PackageIDN, id));
    }
}
}  // namespace

void sd_ShopInfoPackageData::Restructure() {
    ReadItems(*this, ProvideItem1_IDN, ProvideItem1_Count, Dic_ProvideItem1);
    ReadItems(*this, ProvideItem2_IDN, ProvideItem2_Count, Dic_ProvideItem2);
    ReadItems(*this, ProvideItem3_IDN, ProvideItem3_Count, Dic_ProvideItem3);
    ReadItems(*this, ProvideItem4_IDN, ProvideItem4_Count, Dic_ProvideItem4);
}

const OrderedMap<std::string, int32_t>* sd_ShopInfoPackageData::GetProvideItem(pe_ItemType type) const {
    if (ProvideItem1_Type == type) return &Dic_ProvideItem1;
    if (ProvideItem2_Type == type) return &Dic_ProvideItem2;
    if (ProvideItem3_Type == type) return &Dic_ProvideItem3;
    return ProvideItem4_Type == type ? &Dic_ProvideItem4 : nullptr;
}

int32_t sd_ShopInfoPackageData::GetProvideItemCount(eGoodsType goods) const {
    const std::array types = {ProvideItem1_Type, ProvideItem2_Type, ProvideItem3_Type, ProvideItem4_Type};
    const std::array maps = {&Dic_ProvideItem1, &Dic_ProvideItem2, &Dic_ProvideItem3, &Dic_ProvideItem4};
    for (size_t i = 0; i < types.size(); ++i) {
        if (types[i] != pe_ItemType::Goods) continue;
        if (const int32_t* count = maps[i]->Find(NameOf(goods))) return *count;
    }
    return 0;
}

}  // namespace StaticData
