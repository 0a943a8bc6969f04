#pragma once
// A package that the server lists for the account, on the shop's shelf or in a popup. Shop_Packages.h has its kinds.
#include "Script/Data/Tables/Records/Shop.h"
#include "Script/Records/Shop.h"
#include "Script/UI/Shop/OfferItem.h"
#include "Script/UI/Shop/PackageCard.h"
#include "Script/UI/Shop/Purchases.h"

class Shop_Package : public PackageCard {
public:
    using Row = StaticData::sd_ShopInfoPackageData;

    static Shop_Package* MakeFor(const Row& row, SceneObject& parent, std::string_view layout);  // not filled yet
    static std::string_view NameOf(const Row& row);  // the last part of its ResourceName
    // As OfferItem::PosterOf; `featured` is the player or uniform of the account's own package, or 0.
    static std::string PictureOf(const Row& row, int featured = 0);

    void Set(const PacketData::pd_ShopPackageItemInfo& entry, const Row& row);
    void OnClick_Buy() override;
    void OnClick_PakageInfo();

    Callback<> OnCompleteBuy;

protected:
    virtual void Set(const Row& row);
    virtual std::vector<OfferItem> Contents() const;
    Offer NewOffer();  // runs OnCompleteBuy after the purchase

    const Row* m_ShopInfoPackageData = nullptr;
    PacketData::pd_ShopPackageItemInfo m_pd_ShopPackageItemInfo;
};
