#include "Script/Data/Tables/Records/Shop.h"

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

std::array<sd_ShopInfoPackageData::Item, 4> sd_ShopInfoPackageData::Items() const {
    return {{{ProvideItem1_Type, Dic_ProvideItem1},
             {ProvideItem2_Type, Dic_ProvideItem2},
             {ProvideItem3_Type, Dic_ProvideItem3},
             {ProvideItem4_Type, Dic_ProvideItem4}}};
}

const OrderedMap<std::string, int32_t>* sd_ShopInfoPackageData::GetProvideItem(pe_ItemType type) const {
    for (const Item& item : Items())
        if (item.type == type) return &item.counts;
    return nullptr;
}

int32_t sd_ShopInfoPackageData::GetProvideItemCount(eGoodsType goods) const {
    for (const Item& item : Items()) {
        if (item.type != pe_ItemType::Goods) continue;
        if (const int32_t* count = item.counts.Find(NameOf(goods))) return *count;
    }
    return 0;
}

}  // namespace StaticData
