#include "server/Economy/Shop.h"

#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Shop.h"
#include "server/Economy/Offers.h"
#include "server/Handlers.h"

namespace Server {
namespace {

std::vector<const pd_ShopPromotion*> RunningSales(const Call& call) {
    std::vector<const pd_ShopPromotion*> sales;
    if (call.account.IsNewUser()) return sales;
    for (const pd_ShopPromotion& sale : Table<ShopInfoTable>().m_Sales)
        if (call.IsRunning(sale.StartedAt, sale.ExpiredAt)) sales.push_back(&sale);
    return sales;
}

pd_PromotionData& PurchasesOf(ShopState& shop, const pd_ShopPromotion& sale, int32_t itemIdn) {
    for (pd_PromotionData& purchases : shop.salePurchases)
        if (purchases.promotion_idx == sale.PromotionIDN && purchases.shop_idn == itemIdn) return purchases;
    pd_PromotionData& purchases = shop.salePurchases.emplace_back();
    purchases.promotion_idx = sale.PromotionIDN;
    purchases.shop_idn = itemIdn;
    return purchases;
}

// A sale on chests lowers the price; one on gold or gems adds to the pack.
bool LowersPrice(const pd_ShopPromotion& sale) { return sale.CategoryType == "Box"; }

int64_t BonusOf(const pd_ShopItemInfo& item, const pd_ShopPromotion* sale) {
    return sale && !LowersPrice(*sale) ? SaleBonus(item.GiveItemCount, sale->ScopeFactor) : 0;
}

ShopInfoRequestAck Handle(Call& call, const ShopInfoRequest&) {
    ShopInfoRequestAck ack;
    for (const pd_ShopPromotion* sale : RunningSales(call)) {
        ack.promote_info.push_back(Shared(*sale));
        for (const pd_PromotionData& purchases : call.account.shop.salePurchases)
            if (purchases.promotion_idx == sale->PromotionIDN)
                ack.purchased_promotion_data.push_back(Shared(purchases));
    }
    ack.package_infos = PackagesOnOffer(call);
    return ack;
}

ShopItemPurchaseAck Handle(Call& call, const ShopItemPurchase& request) {
    ShopInfoTable& table = Table<ShopInfoTable>();
    const pd_ShopItemInfo* item = table.Get_ShopItemData(request.item_idn);
    if (!item) item = FindRow(table.mEventShopItemData, &pd_ShopItemInfo::ShopItemIDN, request.item_idn);
    if (!item || item->CurrencyType == eGoodsType::CASH || item->SalesType != eSalesType::None || IsChanceItem(*item))
        throw Bad("That item is not sold this way");
    const pd_ShopPromotion* sale = UseSale(call, *item);
    if (request.is_promotion_request && !sale) throw Stale();

    ShopItemPurchaseAck ack;
    ack.promotion_added_value = static_cast<int32_t>(BonusOf(*item, sale));
    PayForItem(call, *item, sale);
    ack.result = GrantItem(call, *item, sale);
    return ack;
}

}  // namespace

bool IsChanceItem(const pd_ShopItemInfo& item) {
    return item.ShopItemType == pe_ItemType::Chest && IsChanceChest(ValueOf<eChestType>(item.ShopItem).value());
}

const pd_ShopPromotion* UseSale(Call& call, const pd_ShopItemInfo& item) {
    for (const pd_ShopPromotion* sale : RunningSales(call)) {
        if (!Contains(KXUtil::Get_StringtoList(sale->IncludeItem), item.ShopItemIDN)) continue;
        pd_PromotionData& purchases = PurchasesOf(call.account.shop, *sale, item.ShopItemIDN);
        if (purchases.bought_count >= sale->BuyCount) continue;
        ++purchases.bought_count;
        return sale;
    }
    return nullptr;
}

void PayForItem(Call& call, const pd_ShopItemInfo& item, const pd_ShopPromotion* sale) {
    const auto price = static_cast<int64_t>(item.Price);
    call.Pay(item.CurrencyType, sale && LowersPrice(*sale) ? SalePrice(price, sale->ScopeFactor) : price);
}

Result GrantItem(Call& call, const pd_ShopItemInfo& item, const pd_ShopPromotion* sale) {
    Items items = {item.ShopItemType == pe_ItemType::Chest
                       ? Item(pe_ItemType::Chest, item.ShopItem, item.GiveItemCount)
                       : Item(item.GiveItemType, item.GiveItemCount + BonusOf(item, sale))};
    if (item.BonusItemCount > 0) items.emplace_back(item.BonusItemType, item.BonusItemCount);
    return call.GrantMerged(items);
}

void AddShopHandlers(HandlerTable& table) {
    table.Add<ShopInfoRequest>(Handle);
    table.Add<ShopItemPurchase>(Handle);
}

}  // namespace Server
