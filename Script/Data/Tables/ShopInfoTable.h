#pragma once
// What the shop sells: packages, items, passes and products of the store, each with its store ids and default price.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Shop.h"
#include "Script/Records/Shop.h"

class ShopInfoTable : public KXFileTable<ShopInfoTable> {
public:
    using Packages = OrderedMap<int, StaticData::sd_ShopInfoPackageData>;  // by PackageIDN

    ShopInfoTable() : KXFileTable("ShopInfo") {}
    void Read(KXTableFile& file);

    const StaticData::sd_ShopInfoPackageData* Get_PackageData(int key) { return Get_PackageDictionary().Find(key); }
    // By Android store id. Several packages may share one: that of the promotion goes first. 0: no promotion.
    const StaticData::sd_ShopInfoPackageData* Get_PackageData(std::string_view inappid, int promotionIDN);
    const Packages& Get_PackageDictionary();
    bool IsPackageItem(std::string_view inappid) { return Get_PackageData(inappid, 0); }

    const PacketData::pd_ShopItemInfo* Get_ShopItemData(int shopItemIDN);
    const PacketData::pd_ShopItemInfo* Get_ShopItemData(std::string_view inappid);  // by Android store id
    const std::vector<PacketData::pd_ShopItemInfo>& Get_ShopItemList();
    void Set_ShopItemData(std::vector<PacketData::pd_ShopItemInfo> list);  // from a server answer
    const PacketData::pd_ShopItemInfo* GetEventPromotionItemData(std::string_view shopItemID);

    const StaticData::sd_ShopInfoPassItem* Get_PassItem(std::string_view inAppID);  // by either store id
    const StaticData::sd_ShopInfoPassItem* Get_PassItem(PacketData::ePassCategory passCategory);
    const std::vector<StaticData::sd_ShopInfoPassItem>& Get_PassItemList() const { return *mPassProdcutData; }
    const StaticData::sd_ExternalPackage* Get_ExternalPackage(std::string_view inAppID);  // by either store id
    const StaticData::sd_ExternalPackage* Get_ExternalPackage(int idn);                   // none for 0
    const std::vector<StaticData::sd_ExternalPackage>& Get_ExternalPackageList() const { return *mExternalPackage; }

    std::string Get_InAppProductName(std::string_view inAppID, int promotionIDN);

    TableRows<Packages> mPackageData;
    RowList<PacketData::pd_ShopItemInfo> mShopItemData, mEventShopItemData;
    RowList<StaticData::sd_ShopInfoPassItem> mPassProdcutData;
    RowList<StaticData::sd_ExternalPackage> mExternalPackage;
    RowList<PacketData::pd_ShopPromotion> m_Sales;  // the client gets the running ones from the server

private:
    std::vector<RowList<PacketData::pd_ShopItemInfo>> m_listReplaced;  // screens may still show their rows

public:
    // Not called by the game itself.
    float Get_InAppDefaultPrice(std::string_view inAppID);  // 0 when nothing has that store id
};
