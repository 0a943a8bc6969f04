#include "Script/Data/Tables/ShopInfoTable.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/YearlyRows.h"
#include "Script/Framework/Ids/eString.h"

void ShopInfoTable::Read(KXTableFile& file) {
    auto packages = file.Sheet<StaticData::sd_ShopInfoPackageData>("DefaultPackage");
    for (StaticData::sd_ShopInfoPackageData& package : packages) package.Restructure();
    mPackageData = RowsByKey(std::move(packages), &StaticData::sd_ShopInfoPackageData::PackageIDN);

    std::vector<PacketData::pd_ShopItemInfo> items, eventItems;
    for (PacketData::pd_ShopItemInfo& item : file.Sheet<PacketData::pd_ShopItemInfo>("ShopItem"))
        (item.ShopItemType == pe_ItemType::EventPromotion ? eventItems : items).push_back(std::move(item));
    mShopItemData = std::move(items);
    mEventShopItemData = std::move(eventItems);

    mPassProdcutData = file.Sheet<StaticData::sd_ShopInfoPassItem>("PassItem");
    mExternalPackage = file.Sheet<StaticData::sd_ExternalPackage>("ExternalPackage");
    using Sale = PacketData::pd_ShopPromotion;
    m_Sales = RepeatYearly(file.Sheet<Sale>("Promotion"), &Sale::PromotionIDN, &Sale::StartedAt, &Sale::ExpiredAt);
    file.Drop({"ShopCategory", "DailyDealsSlotPer", "DailyDealsCount", "DailyDealsPrice", "DailyDealsMyCard",
               "DailyDealsMyCardCondition", "DailyDealsUniformEmoji", "ShopDailySet", "ShopWeeklySet"});
}

const ShopInfoTable::Packages& ShopInfoTable::Get_PackageDictionary() { return *mPackageData; }

const StaticData::sd_ShopInfoPackageData* ShopInfoTable::Get_PackageData(std::string_view inappid, int promotionIDN) {
    if (promotionIDN != 0) {
        const auto* promotion = TableOf<PromotionTable>().PromotionPlayer().Find(promotionIDN);
        const auto* found = promotion ? mPackageData->Find(promotion->PackageIDN) : nullptr;
        if (found && found->AosInappID == inappid) return found;
    }
    for (const auto& [idn, package] : mPackageData)
        if (package.AosInappID == inappid) return &package;
    return nullptr;
}

const PacketData::pd_ShopItemInfo* ShopInfoTable::Get_ShopItemData(int shopItemIDN) {
    return FindRow(mShopItemData, &PacketData::pd_ShopItemInfo::ShopItemIDN, shopItemIDN);
}

const PacketData::pd_ShopItemInfo* ShopInfoTable::Get_ShopItemData(std::string_view inappid) {
    return FindRow(mShopItemData, &PacketData::pd_ShopItemInfo::AosInappID, inappid);
}

const std::vector<PacketData::pd_ShopItemInfo>& ShopInfoTable::Get_ShopItemList() { return *mShopItemData; }

void ShopInfoTable::Set_ShopItemData(std::vector<PacketData::pd_ShopItemInfo> list) {
    m_listReplaced.push_back(std::exchange(mShopItemData, std::move(list)));
}

const PacketData::pd_ShopItemInfo* ShopInfoTable::GetEventPromotionItemData(std::string_view shopItemID) {
    return FindRow(mEventShopItemData, &PacketData::pd_ShopItemInfo::ShopItemID, shopItemID);
}

const StaticData::sd_ShopInfoPassItem* ShopInfoTable::Get_PassItem(std::string_view inAppID) {
    for (const auto& pass : mPassProdcutData)
        if (pass.AosInappID == inAppID || pass.IosInappID == inAppID) return &pass;
    return nullptr;
}

const StaticData::sd_ShopInfoPassItem* ShopInfoTable::Get_PassItem(PacketData::ePassCategory passCategory) {
    using enum PacketData::ePassCategory;
    // The season's passes of the first five numbers are sold no more.
    const bool isSeason =
        passCategory == SeasonPass || passCategory == PlatinumPass || passCategory == PlatinumPassUpgrade;
    for (const auto& pass : mPassProdcutData)
        if (pass.Category == passCategory && (!isSeason || pass.PassIDN > 5)) return &pass;
    return nullptr;
}

const StaticData::sd_ExternalPackage* ShopInfoTable::Get_ExternalPackage(std::string_view inAppID) {
    for (const auto& package : mExternalPackage)
        if (package.AosInappID == inAppID || package.IosInappID == inAppID) return &package;
    return nullptr;
}

const StaticData::sd_ExternalPackage* ShopInfoTable::Get_ExternalPackage(int idn) {
    if (idn == 0) return nullptr;
    return FindRow(mExternalPackage, &StaticData::sd_ExternalPackage::PackageIDN, idn);
}

float ShopInfoTable::Get_InAppDefaultPrice(std::string_view inAppID) {
    if (const auto* package = Get_PackageData(inAppID, 0)) return package->Price;
    if (const auto* pass = Get_PassItem(inAppID)) return pass->Price;
    if (const auto* item = Get_ShopItemData(inAppID)) return item->Price;
    const auto* external = Get_ExternalPackage(inAppID);
    return external ? external->Price : 0;
}

std::string ShopInfoTable::Get_InAppProductName(std::string_view inAppID, int promotionIDN) {
    if (const auto* package = Get_PackageData(inAppID, promotionIDN)) return KFSLocalization::Get(package->PackageID);
    if (const auto* pass = Get_PassItem(inAppID)) {
        switch (pass->Category) {
        case PacketData::ePassCategory::SeasonPass:
            return KFSLocalization::Get(eString::Seasonpass_Buypopup_Info_Title);
        case PacketData::ePassCategory::PlatinumPass:
            return KFSLocalization::Get(eString::Seasonpass_Plat_Info_Popup_Plat_Title);
        case PacketData::ePassCategory::PlatinumPassUpgrade:
            return KFSLocalization::Get(eString::Seasonpass_Plat_Info_Popup_PlatUP_Title);
        default: return {};
        }
    }
    if (const auto* item = Get_ShopItemData(inAppID)) return KFSLocalization::Get(item->ShopItemID);
    const auto* external = Get_ExternalPackage(inAppID);
    return external ? KFSLocalization::Get(external->PackageID) : std::string();
}
