#include "Script/UI/Shop/ItemSale.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/ShopPromotion.h"
#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/KFSLocalization.h"

using namespace ClientGameData;

std::optional<ItemSale> ItemSale::Of(const PacketData::pd_ShopItemInfo& item) {
    const ShopPromotion& sales = Model<ShopPromotion>();
    const auto record = sales.GetShopItemData(item.ShopItemIDN);
    const auto promotion = record ? sales.GetShopPromotion(record->promotion_idx) : nullptr;
    return promotion ? std::optional(ItemSale{*promotion, record->bought_count}) : std::nullopt;
}

OfferPrice ItemSale::PriceOf(const PacketData::pd_ShopItemInfo& item) {
    OfferPrice price = OfferPrice::Of(item);
    if (const auto sale = Of(item); sale && sale->LowersPrice())
        price.amount = SalePrice(price.amount, sale->promotion.ScopeFactor);
    return price;
}

int64_t ItemSale::Bonus(const PacketData::pd_ShopItemInfo& item) const {
    return SaleBonus(item.GiveItemCount, promotion.ScopeFactor);
}

std::string ItemSale::BonusText(const PacketData::pd_ShopItemInfo& item) const {
    return Format("+{0:n0} {1}", Bonus(item), KFSLocalization::GetGoods(item.GiveItemType));
}
