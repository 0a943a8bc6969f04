#include "server/Economy/DailyShop.h"

#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Network/Messages/Shop.h"
#include "server/Economy/Cards.h"
#include "server/Economy/Payments.h"
#include "server/Economy/Shop.h"
#include "server/Handlers.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

// ---- the free chest

TimeSpan FreeChestPeriod() { return TimeSpan::Hours(Rules().FreeChestHours); }

std::shared_ptr<pd_DailyFreeChestInfo> FreeChestInfo(const ShopState& shop) {
    auto info = std::make_shared<pd_DailyFreeChestInfo>();
    info->chest_list.assign(static_cast<size_t>(shop.freeChests), eChestType::Free_Chest);
    info->next_regen_chest = eChestType::Free_Chest;
    info->next_refresh_time = shop.nextFreeChestAt;
    return info;
}

PurchaseDailyFreeChestAck Handle(Call& call, const PurchaseDailyFreeChest&) {
    ShopState& shop = call.account.shop;
    Items chest;
    if (shop.freeChests > 0) {
        --shop.freeChests;
        chest.emplace_back(eChestType::Free_Chest);
    }
    PurchaseDailyFreeChestAck ack;
    ack.result_chest = call.GrantMerged(chest);
    ack.freechest_info = FreeChestInfo(shop);
    return ack;
}

// ---- the day's cards and looks

void DrawCards(Account& account) {
    std::vector<pd_DailySlotInfo>& slots = account.shop.cards = {};
    for (const DailyCardRow& row : RuleSheets().dailyCards) {
        std::vector<int> pool = CardPool(row.Grade, std::max(account.League(), row.NeedLeague));
        for (const pd_DailySlotInfo& earlier : slots) std::erase(pool, earlier.card_idn);
        pd_DailySlotInfo& slot = slots.emplace_back();
        slot.slot_idn = static_cast<int32_t>(slots.size());
        slot.card_idn = TakeRandom(pool);
        slot.card_count = row.Copies;
        slot.need_league = row.NeedLeague;
        slot.price_type = row.Currency;
        slot.price_value = int64_t{row.CopyPrice} * row.Copies;
    }
}

void DrawLooks(Account& account, pe_ItemType type, std::vector<int32_t> pool) {
    std::erase_if(pool, [&](int32_t idn) { return account.Owns(type, idn); });
    for (int drawn = 0; drawn < Rules().DailyLooks && !pool.empty(); ++drawn) {
        pd_DailyShopUniformEmojiData& slot = account.shop.looks.emplace_back();
        slot.slot_idn = static_cast<int32_t>(account.shop.looks.size());
        slot.item_type = type;
        slot.item_idn = TakeRandom(pool);
        slot.item_count = 1;
        const pd_Goods price = PriceOfLook(type, slot.item_idn).value();
        slot.price_type = price.goods_idn;
        slot.price_value = price.goods_value;
    }
}

PurchaseShopRefreshAck Handle(Call& call, const PurchaseShopRefresh& request) {
    if (request.slot_refresh) RenewDailyShop(call);
    PurchaseShopRefreshAck ack;
    ack.daily_shop_infos = DailyShopInfo(call.account);
    ack.slot_refresh_at = call.account.nextDayAt;
    return ack;
}

template<class Slot> Result SellSlot(Call& call, Slot& slot, const Item& item) {
    if (std::exchange(slot.is_purchased, true)) throw Stale();
    call.Pay(slot.price_type, slot.price_value);
    return call.GrantMerged({item});
}

PurchaseDailyItemAck Handle(Call& call, const PurchaseDailyItem& request) {
    ShopState& shop = call.account.shop;
    auto* card = FindBy(shop.cards, &pd_DailySlotInfo::slot_idn, request.slot_idn);
    auto* look = FindBy(shop.looks, &pd_DailyShopUniformEmojiData::slot_idn, request.slot_idn);
    PurchaseDailyItemAck ack;
    if (card && request.item_type == pe_ItemType::Player) {
        if (call.account.League() < card->need_league) throw Stale();
        ack.result = SellSlot(call, *card, {pe_ItemType::Player, card->card_idn, card->card_count});
        ack.purchased_item = Shared(*card);
    } else if (look && request.item_type == look->item_type) {
        if (call.account.Owns(look->item_type, look->item_idn)) throw Stale();
        ack.result = SellSlot(call, *look, {look->item_type, look->item_idn});
        ack.purchased_emoji_uniform = Shared(*look);
    } else {
        throw Bad("The daily shop has no such slot");
    }
    return ack;
}

// ---- shard items

using ShardItem = std::shared_ptr<pd_ShopRefreshWithDetails>;

OrderedMap<int32_t, int32_t>& PurchasesOf(ShopState& shop, eSalesType period) {
    return period == eSalesType::Daily ? shop.boughtToday : shop.boughtThisWeek;
}

std::vector<ShardItem> ShardItems(ShopState& shop, eSalesType period) {
    std::vector<ShardItem> items;
    for (const pd_ShopRefreshData& row : RuleSheets().shardItems) {
        pd_ShopRefreshWithDetails item;
        item.shopItemInfo = Shared(*Table<ShopInfoTable>().Get_ShopItemData(row.ShopItemIDN));
        item.ShopItemIDN = row.ShopItemIDN;
        item.MaxQuantity = row.MaxQuantity;
        item.AvailableQuantity = row.MaxQuantity - PurchasesOf(shop, period).Get(row.ShopItemIDN);
        item.IsActive = true;
        if (item.shopItemInfo->SalesType == period) items.push_back(Shared(item));
    }
    return items;
}

ShardItem FindShardItem(ShopState& shop, eSalesType period, int32_t idn) {
    for (const ShardItem& item : ShardItems(shop, period))
        if (item->ShopItemIDN == idn) return item;
    return nullptr;
}

bool CanBuy(const Account& account, const ShardItem& item) {
    return item->AvailableQuantity > 0 && account.HighestCardLevel() >= ShardLevel;
}

Result Deliver(Call& call, const ShardItem& item) {
    --item->AvailableQuantity;
    ++PurchasesOf(call.account.shop, item->shopItemInfo->SalesType)[item->ShopItemIDN];
    return GrantItem(call, *item->shopItemInfo, nullptr);
}

template<class Ack> Ack SellForGoods(Call& call, eSalesType period, int32_t idn) {
    Ack ack;
    const ShardItem item = ack.updated_item = FindShardItem(call.account.shop, period, idn);
    if (!item || item->shopItemInfo->CurrencyType == eGoodsType::CASH) throw Bad("That item is not sold this way");
    if (!CanBuy(call.account, item)) throw Stale();
    PayForItem(call, *item->shopItemInfo, nullptr);
    ack.result = Deliver(call, item);
    return ack;
}

DailyShopGetAck Handle(Call& call, const DailyShopGet&) {
    DailyShopGetAck ack;
    ack.daily_shop_infos = ShardItems(call.account.shop, eSalesType::Daily);
    ack.next_daily_shop_refresh_date = call.account.nextDayAt;
    return ack;
}

WeeklyShopGetAck Handle(Call& call, const WeeklyShopGet&) {
    WeeklyShopGetAck ack;
    ack.weekly_shop_infos = ShardItems(call.account.shop, eSalesType::Weekly);
    ack.next_weekly_shop_refresh_date = call.account.user.WeeklyShopExpiredAt;
    return ack;
}

PurchaseDailyShopAck Handle(Call& call, const PurchaseDailyShop& request) {
    return SellForGoods<PurchaseDailyShopAck>(call, eSalesType::Daily, request.shop_item_idn);
}

PurchaseWeeklyShopAck Handle(Call& call, const PurchaseWeeklyShop& request) {
    const ShardItem item = FindShardItem(call.account.shop, eSalesType::Weekly, request.shop_item_idn);
    const bool forMoney = item && item->shopItemInfo->CurrencyType == eGoodsType::CASH;
    if (!forMoney && !request.iap_info)
        return SellForGoods<PurchaseWeeklyShopAck>(call, eSalesType::Weekly, request.shop_item_idn);

    PurchaseWeeklyShopAck ack;
    ack.updated_item = item;
    ack.iap_result =
        Shared(TakePayment(call, ProofIn(request.iap_info), forMoney ? item->shopItemInfo->InAppID() : "", [&] {
            if (!forMoney) return ePurchaseError::NOTEXIST;
            if (!CanBuy(call.account, item)) return ePurchaseError::WEEKLY_ITEM_ERROR;
            ack.result = Deliver(call, item);
            return ePurchaseError::None;
        }));
    return ack;
}

}  // namespace

void StartDailyShop(Call& call) {
    call.account.shop.freeChests = 1;
    call.account.shop.nextFreeChestAt = call.now + FreeChestPeriod();
    RenewDailyShop(call);
}

void AdvanceFreeChests(Call& call) {
    ShopState& shop = call.account.shop;
    const int64_t chests = shop.freeChests + call.PassPeriods(shop.nextFreeChestAt, FreeChestPeriod());
    shop.freeChests = static_cast<int32_t>(std::min<int64_t>(chests, Rules().FreeChestsWaiting));
}

void RenewDailyShop(Call& call) {
    Account& account = call.account;
    if (!call.IsDue(account.user.DailyShopExpiredAt)) return;
    account.user.DailyShopExpiredAt = account.nextDayAt;
    DrawCards(account);

    std::vector<int32_t> uniforms, emojis;
    for (const auto* uniform : Table<UniformTable>().Get_UniformInfoList(false))
        if (uniform->ShopAppearance) uniforms.push_back(uniform->UniformIDN);
    for (const auto& [idn, emoji] : Table<EmojiTable>().Data())
        if (emoji->ShopAppearance) emojis.push_back(idn);
    account.shop.looks.clear();
    DrawLooks(account, pe_ItemType::Uniform, uniforms);
    DrawLooks(account, pe_ItemType::Emoji, emojis);
}

std::shared_ptr<pd_DailyShopInfo> DailyShopInfo(const Account& account) {
    auto info = std::make_shared<pd_DailyShopInfo>();
    info->free_chest_data = FreeChestInfo(account.shop);
    info->slot_info = SharedList(account.shop.cards);
    info->emoji_uniform_data = SharedList(account.shop.looks);
    return info;
}

void AddDailyShopHandlers(HandlerTable& table) {
    table.Add<PurchaseDailyFreeChest>(Handle);
    table.Add<PurchaseShopRefresh>(Handle);
    table.Add<PurchaseDailyItem>(Handle);
    table.Add<DailyShopGet>(Handle);
    table.Add<WeeklyShopGet>(Handle);
    table.Add<PurchaseDailyShop>(Handle);
    table.Add<PurchaseWeeklyShop>(Handle);
}

}  // namespace Server
