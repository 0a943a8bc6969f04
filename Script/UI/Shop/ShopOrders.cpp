/*
 * Turns each kind of shop offer into a purchase. A function sets the price, and often an end time
 * or a check, on the caller's Offer, builds a request unless the price is cash, and passes it all
 * to Purchases::Buy with callbacks for the answer. The apply callbacks write the answer into the
 * stored login answer and the client's models, the present callbacks show the gain, and two denied
 * callbacks correct the client's lists. Callbacks hold copies, since an answer can come after the
 * caller's references have gone. Whatever they need from the offer is copied before the offer is
 * moved.
 */
#include "Script/UI/Shop/ShopOrders.h"

#include "Script/ClientGameData/ClientData_Shop.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/ShopPromotion.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Account.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/SeasonPass.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Money/GoodsInfoController.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Shop/ItemSale.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;
using Platform::Analytics;

namespace ShopOrders {
namespace {

// The values of eUpdateItem are combined as bits here, so one update covers both the goods and the
// appearance notice.
constexpr auto GoodsAndAppearance =
    static_cast<eUpdateItem>(static_cast<int>(eUpdateItem::UpdateGoods) | static_cast<int>(eUpdateItem::NotiApperance));

// Looked up at each use, since a reconnection replaces the lists of the login answer.
pd_DailyShopInfo& DailyShop() { return Require(GameDataManager::StoredAnswer().daily_shop_infos); }
// The end of the daily shop comes from the user's data, not from the shop lists, and serves each
// daily slot for which the caller gave no end.
DateTime DailyShopEnd() { return Model<UserInfo>().Data().DailyShopExpiredAt; }

void Apply(const KXUtil::Result& result) { KXUtil::Update_PurchaseItem(result, eUpdateItem::Default); }

// The currency bar shows the price as paid at once, and the gain when it has been presented.
void Present(const KXUtil::Result& result, eGoodsType paidIn, Callback<> onPresented = {}) {
    // With None as currency, or with no bar open, only the presentation runs. The free chest uses
    // this, as nothing is paid for it.
    if (MoneyUI* bar = MoneyUI::Find(); bar && paidIn != eGoodsType::None) {
        const auto gain = FindRecord(result->add_goods, &pd_Goods::goods_idn, paidIn);
        // The stored amount must already include the answer, so the gain is taken off again for
        // display. With 500 held, a price of 100 and a gain of 300, the store holds 700 and the
        // bar shows 400. A result without goods of the paid currency counts as a gain of 0.
        const int64_t held = Model<Goods>().GetGoodsValue(paidIn);
        bar->Display(paidIn).Refresh_DisplayData(held - (gain ? gain->goods_value : 0));
    }
    KXUtil::Play_PurchaseItem(result, std::move(onPresented));
}

// The slot number alone isn't enough: type and item must match too, or another look in the same
// slot would pass for the one the player saw.
bool IsOnSale(const pd_DailyShopUniformEmojiData& look) {
    return std::ranges::any_of(DailyShop().emoji_uniform_data, [&](const auto& slot) {
        return slot->slot_idn == look.slot_idn && slot->item_type == look.item_type && slot->item_idn == look.item_idn;
    });
}

// Shared by cards and looks, whose slot records have the same fields for number and price. The
// caller supplies the callbacks, and this adds the price, the end and the request.
template<class Slot>
void BuyDailySlot(const Slot& slot, pe_ItemType type, Offer offer, Delivery<PurchaseDailyItemAck> delivery) {
    PurchaseDailyItem request;
    request.item_type = type;
    request.slot_idn = slot.slot_idn;
    offer.price = {slot.price_type, slot.price_value};
    // An end that is already set is kept. BuyDailyLook relies on this to pass an offer that has
    // run out.
    if (!offer.endsAt) offer.endsAt = DailyShopEnd();
    delivery.request = Purchases::Request(request);
    Purchases::Buy(std::move(offer), std::move(delivery));
}

// Buys a picture, frame or uniform at the price of its row.
template<class Row> void Unlock(const Row& row, pe_ItemType type, int id, eUpdateItem update, Offer offer) {
    UserAppearanceUnlock request;
    request.appearance_type = type;
    request.appearance_idn = id;
    offer.price = {row.GoodsType, row.GoodsValue};
    // The answer brings only the new goods, so the result that Update_PurchaseItem expects is put
    // together by hand, with the id taken from the request. The row is copied because its
    // reference may not last until the answer.
    const auto apply = [request, row, update](const UserAppearanceUnlockAck& answer) {
        const auto result = std::make_shared<pd_GetItemResult>();
        result->result_goods = answer.res_goods;
        result->add_appearance.push_back(std::make_shared<pd_AppearanceWithType>());
        result->add_appearance.back()->appearance_idn = request.appearance_idn;
        KXUtil::Update_PurchaseItem(result, update);
        Analytics::CustomEvent_BuyItem(&request, &row);
    };
    // No present callback is given, so showing the new look is left to the caller, for instance
    // through the offer's onEnd.
    Purchases::Buy<UserAppearanceUnlockAck>(std::move(offer), {Purchases::Request(request), apply});
}

// Raises the client's own count for this item in the promotion model. The purchase callbacks call
// it after an answer, so an attempt that fails is not counted.
void CountSale(const pd_ShopItemInfo& item) { Model<ShopPromotion>().ShopItemPromotion_Increase(item.ShopItemIDN); }

// The price has been set by BuyShopItem. There is no request here, because the answer is that of a
// store payment, and the callbacks are all this has to add.
void BuyCashItem(const pd_ShopItemInfo& item, Offer offer) {
    const auto apply = [item](const PurchaseIAPItemAck& answer) {
        CountSale(item);
        Apply(answer.purchased_item);
    };
    const auto present = [](const PurchaseIAPItemAck& answer) { KXUtil::Play_PurchaseGoods(answer.purchased_item); };
    Purchases::Buy<PurchaseIAPItemAck>(std::move(offer), {.apply = apply, .present = present});
}

// Its cards are granted, and its price shows, when the player has confirmed them in the chest's presentation.
void BuyChanceChest(const pd_ShopItemInfo& item, Offer offer) {
    ChanceRewardPurchase request;
    request.item_idn = item.ShopItemIDN;
    // The price is copied into the callback here, before the offer is moved away below. Nothing is
    // added to the player's goods or cards at this point; only the sale is counted and, for a
    // price in gems, the spending reported.
    const auto apply = [item, price = offer.price](const ChanceRewardPurchaseAck& /*answer*/) {
        CountSale(item);
        if (price.currency != eGoodsType::GEM) return;
        Analytics::CustomEvent("sinked_gems", "replace_chest", static_cast<int>(price.amount), item.ShopItemID);
        Analytics::CustomEvent("VirtualCurrencyPurchase", item.ShopItemID, "gem", static_cast<double>(price.amount),
                               "chest");
    };
    const auto present = [](const ChanceRewardPurchaseAck& answer) {
        // The answer holds chance reward data instead of a finished result, so a result is built
        // around it. The chest type has to be set by hand, as the presentation gets nothing else
        // to tell it which chest this is.
        const auto chest = std::make_shared<pd_GetItemResult>();
        chest->add_chanceReward = answer.pd_ChanceRewardInfo;
        chest->chestType = eChestType::ChanceChest_Legendary;
        KXUtil::Play_PurchaseItem(chest, {});
    };
    Purchases::Buy<ChanceRewardPurchaseAck>(std::move(offer), {Purchases::Request(request), apply, present});
}

// The daily and the weekly list differ only in their request type and in the ClientData_Shop
// method that stores the changed entry. The caller must pass the two that belong together, as
// BuyRefreshItem does.
template<class Request> void BuyListedItem(const pd_ShopRefreshWithDetails& entry, Offer offer,
                                           void (ClientData_Shop::*update)(const ClientData_Shop::Item&)) {
    using Ack = typename Request::Ack;
    Request request;
    request.shop_item_idn = entry.ShopItemIDN;
    // The entry in the list is replaced by the server's copy after the result has been applied, so
    // the remaining quantity is the server's and is not counted down here. A cash purchase is left
    // out of this analytics event.
    const auto apply = [entry, update, isCash = offer.price.IsCash()](const Ack& answer) {
        Apply(answer.result);
        (GameDataManager::GetData<ClientData_Shop>()->*update)(answer.updated_item);
        if (!isCash) Analytics::CustomEvent_BuyItem(&answer, &entry);
    };
    const auto present = [](const Ack& answer) { KXUtil::Play_PurchaseGoods(answer.result); };
    // A denied purchase still brings the current entry. It is stored first, so that the listener,
    // which is the same one as for a successful purchase, reads the new state. The listener is
    // copied because the offer is moved in the next statement.
    const auto denied = [update, onCompleteBuy = offer.onBought](const Ack& answer) {
        (GameDataManager::GetData<ClientData_Shop>()->*update)(answer.updated_item);
        onCompleteBuy();
    };
    Purchases::Buy<Ack>(std::move(offer), {Purchases::Request(request), apply, present, denied});
}

// A package can stand in any of three places of the stored login answer, and the caller need not
// know which: the number is looked for in all of them. Without this the shop would find a sold
// package again when it next reads the lists.
void ForgetPackage(int packageIDN) {
    ConnectAck& account = GameDataManager::StoredAnswer();
    const auto isBought = [packageIDN](const auto& entry) { return entry->package_idn == packageIDN; };
    std::erase_if(account.package_infos, isBought);
    std::erase_if(account.event_package, isBought);
    if (account.character_package && isBought(account.character_package)) account.character_package = nullptr;
}

// What differs between packages sold for goods. The row stays null for event packages, whose price
// comes from the entry itself, and the chest type is set only for character packages.
struct GoodsPackage {
    int packageIDN;
    ePackageType type;
    const sd_ShopInfoPackageData* row = nullptr;
    std::optional<eChestType> chestType = {};  // in which the goods are presented
    Callback<> onPresented = {};
};

// The caller must have set price and end on the offer. This adds the request, the mark for a
// single sale and the callbacks.
void BuyPackageForGoods(GoodsPackage package, Offer offer) {
    PurchaseEventPackage request;
    request.package_idn = package.packageIDN;
    request.package_type = package.type;
    offer.isSoldOnce = true;
    const auto apply = [package](const PurchaseEventPackageAck& answer) {
        // The chest type is written through the answer's pointer, so the present callback, which
        // reads the same result, sees it too.
        if (package.chestType) answer.result_chest->chestType = *package.chestType;
        ForgetPackage(package.packageIDN);
        Apply(answer.result_chest);
        Analytics::CustomEvent_BuyItem(&answer, package.row);
    };
    // The currency is read from the offer while it is still whole; Present needs it to show the
    // price as paid before the gain arrives.
    const auto present = [package, currency = offer.price.currency](const PurchaseEventPackageAck& answer) {
        Present(answer.result_chest, currency, package.onPresented);
    };
    Purchases::Buy<PurchaseEventPackageAck>(std::move(offer), {Purchases::Request(request), apply, present});
}

}  // namespace

// ---- the sections

void TakeFreeChest(Offer offer) {
    // The answer's chest record replaces the stored one, so the shop's next look at the free chest
    // finds its new state.
    const auto apply = [](const PurchaseDailyFreeChestAck& answer) {
        DailyShop().free_chest_data = answer.freechest_info;
        Apply(answer.result_chest);
        Analytics::CustomEvent_Result(&answer);
    };
    const auto present = [](const PurchaseDailyFreeChestAck& answer) {
        Present(answer.result_chest, eGoodsType::None);
    };
    Purchases::Buy<PurchaseDailyFreeChestAck>(std::move(offer),
                                              {Purchases::Request(PurchaseDailyFreeChest()), apply, present});
}

void BuyDailyCard(const pd_DailySlotInfo& slot, Offer offer, Callback<int> onBought) {
    const auto apply = [slotIDN = slot.slot_idn](const PurchaseDailyItemAck& answer) {
        // The slot is looked up again by its number, as the list may have been replaced since the
        // purchase began. If the slot is gone, there is nothing to mark.
        if (const auto sold = FindRecord(DailyShop().slot_info, &pd_DailySlotInfo::slot_idn, slotIDN))
            sold->is_purchased = true;
        KXUtil::Update_PurchaseItem(answer.result, eUpdateItem::All);
        Analytics::CustomEvent_BuyItem(&answer);
    };
    // The gain is not played here but handed to the caller, who shows it on the card. The surplus
    // is read from the first card of the result, and a result without cards counts as no surplus.
    const auto present = [onBought](const PurchaseDailyItemAck& answer) {
        const auto& cards = answer.result->add_players;
        onBought(cards.empty() ? 0 : cards.front()->over_exp);
    };
    BuyDailySlot(slot, pe_ItemType::Player, std::move(offer), {.apply = apply, .present = present});
}

void BuyDailyLook(const pd_DailyShopUniformEmojiData& slot, eUpdateItem update, Offer offer) {
    const auto apply = [slot, update](const PurchaseDailyItemAck& answer) {
        // Slot number and type are compared together, so a uniform and an emoji with the same slot
        // number are not both marked as sold.
        for (const auto& sold : DailyShop().emoji_uniform_data)
            if (sold->slot_idn == slot.slot_idn && sold->item_type == slot.item_type) sold->is_purchased = true;
        KXUtil::Update_PurchaseItem(answer.result, update);
        if (answer.purchased_emoji_uniform) Analytics::CustomEvent_BuyItem(&answer);
    };
    // The request names only the slot, which sells another look on the next day.
    if (!IsOnSale(slot)) offer.endsAt = ServerTime();
    // BuyDailySlot fills in an end only where there is none, so a look that has left the shop
    // keeps the present moment as its end and counts as expired.
    BuyDailySlot(slot, slot.item_type, std::move(offer), {.apply = apply});
}

void BuyShopItem(const pd_ShopItemInfo& item, Offer offer) {
    // Sale and price are read together at the start. Whether a sale was on is then fixed for both
    // the request and the callback, even if the sale ends before the answer comes.
    const std::optional<ItemSale> sale = ItemSale::Of(item);
    offer.price = ItemSale::PriceOf(item);
    // Cash comes first, as it needs no request. The chance chest is picked out next by its name,
    // because it has a message and a presentation of its own; everything else takes the common
    // path below.
    if (offer.price.IsCash()) return BuyCashItem(item, std::move(offer));
    if (item.ShopItem == NameOf(eChestType::ChanceChest_Legendary)) return BuyChanceChest(item, std::move(offer));

    ShopItemPurchase request;
    request.item_idn = item.ShopItemIDN;
    request.is_promotion_request = sale.has_value();
    const auto apply = [item, isOnSale = sale.has_value()](const ShopItemPurchaseAck& answer) {
        // A purchase made under a known sale uses up one of its counts. Without a known sale, an
        // added value in the answer shows that the server applied one.
        if (isOnSale) {
            CountSale(item);
        } else if (answer.promotion_added_value > 0) {  // a sale has begun that the client doesn't know yet
            Model<ShopPromotion>().Req_ShopInfo(false);
        }
        Apply(answer.result);
        Analytics::CustomEvent_BuyItem(&answer, &item);
    };
    const auto present = [currency = item.CurrencyType](const ShopItemPurchaseAck& answer) {
        Present(answer.result, currency);
    };
    Purchases::Buy<ShopItemPurchaseAck>(std::move(offer), {Purchases::Request(request), apply, present});
}

// The item's details must be present, since the price is read from them without a test.
void BuyRefreshItem(const pd_ShopRefreshWithDetails& entry, Offer offer) {
    offer.price = OfferPrice::Of(*entry.shopItemInfo);
    // The weekly list decides: an entry found there is bought as weekly, and any other is treated
    // as daily.
    if (Model<ClientData_Shop>().Find_WeeklyItem(entry.ShopItemIDN)) {
        BuyListedItem<PurchaseWeeklyShop>(entry, std::move(offer), &ClientData_Shop::Update_WeeklyItem);
    } else {
        BuyListedItem<PurchaseDailyShop>(entry, std::move(offer), &ClientData_Shop::Update_DailyItem);
    }
}

void BuyAppearance(const StaticData::sd_Appearance& appearance, Offer offer) {
    // The record's own type goes into the request, so pictures and frames share this path. The
    // update covers the appearance as well as the goods, unlike that for uniforms.
    Unlock(appearance, appearance.ProfileType, appearance.ProfileIDN, GoodsAndAppearance, std::move(offer));
}

void BuyUniform(const StaticData::sd_UniformInfo& uniform, Offer offer) {
    Unlock(uniform, pe_ItemType::Uniform, uniform.UniformIDN, eUpdateItem::UpdateGoods, std::move(offer));
}

// ---- packages

void BuyPackage(const pd_ShopPackageItemInfo& entry, const sd_ShopInfoPackageData& row, Offer offer,
                Callback<> onPresented) {
    const int packageIDN = row.PackageIDN;
    offer.price = OfferPrice::Of(row);
    // The end always comes from the entry and replaces any that the caller has set.
    offer.endsAt = entry.disabled_at;
    if (!offer.price.IsCash())
        return BuyPackageForGoods({packageIDN, ePackageType::Goods, &row, {}, onPresented}, std::move(offer));

    // The promotion's number stands in different parameters. For an EventPromotion or
    // PromotionUniform package it is parameter_1, and for any other condition parameter_2.
    const bool firstParameterNamesPromotion = row.Condition == eShopPackageCondition::EventPromotion ||
                                              row.Condition == eShopPackageCondition::PromotionUniform;
    offer.promotionIDN = firstParameterNamesPromotion ? entry.parameter_1 : entry.parameter_2;
    // The check holds only the number, so it looks at the package as it stands when it is run and
    // not as it was at the click.
    offer.check = [packageIDN] { return Purchases::CheckPackage(packageIDN); };
    offer.isSoldOnce = true;
    const auto apply = [packageIDN](const PurchaseIAPPackageAck& answer) {
        ForgetPackage(packageIDN);
        KXUtil::Update_PurchaseItem(answer.purchased_item, eUpdateItem::Default);
    };
    const auto present = [onPresented](const PurchaseIAPPackageAck& answer) {
        KXUtil::Play_PurchaseItem(answer.purchased_item, onPresented);
    };
    // A denied package is also taken from the lists. That must come before the two notices, or a
    // listener that rebuilds the shelf would find it there again.
    const auto denied = [packageIDN, onCompleteBuy = offer.onBought](const PurchaseIAPPackageAck& /*answer*/) {
        ForgetPackage(packageIDN);
        onCompleteBuy();
        Purchases::OffersChanged();
    };
    Purchases::Buy<PurchaseIAPPackageAck>(std::move(offer), {.apply = apply, .present = present, .denied = denied});
}

void BuyCharacterPackage(const pd_CharacterPackageInfo& entry, const sd_ShopInfoPackageData& row, Offer offer) {
    // The chest row is needed only for its type, which decides how the goods are presented. The
    // price still comes from the package row.
    const auto& chest = TableOf<RewardBoxTable>().Get_RewardBoxInfo(entry.chest_idn);
    offer.price = OfferPrice::Of(row);
    offer.endsAt = entry.disabled_at;
    BuyPackageForGoods(
        {row.PackageIDN, ePackageType::Character, &row, KXUtil::StringToEnum<eChestType>(chest.ChestType)},
        std::move(offer));
}

void BuyEventPackage(const pd_EventPackage& entry, Offer offer) {
    // An event package carries its price in the entry, so there is no table row to pass on.
    offer.price = {entry.price_type, entry.price_value};
    offer.endsAt = entry.disabled_at;
    BuyPackageForGoods({entry.package_idn, entry.package_type}, std::move(offer));
}

// ---- passes

std::optional<OfferPrice> PriceOfPass(ePassCategory category) {
    // A missing row gives no price instead of a price of zero, and callers use that to disable a
    // button or close a popup.
    const auto* pass = TableOf<ShopInfoTable>().Get_PassItem(category);
    return pass ? std::optional(OfferPrice::InStore(pass->AosInappID)) : std::nullopt;
}

void BuySeasonPass(OfferPrice price, Offer offer, bool marksNotice) {
    offer.price = std::move(price);
    offer.endsAt = Model<SeasonInfo>().SeasonPassEndAt;
    // Runs through Purchases with the caller's mark for the notice, which the season pass popup
    // sets and the choice popup leaves off.
    offer.check = [marksNotice] { return Purchases::CheckSeasonPass(marksNotice); };
    offer.isSoldOnce = true;
    // An answer without pass data changes nothing and shows nothing; both callbacks test for it.
    // Otherwise the season's data is updated before the items that came with the pass.
    const auto apply = [](const PurchaseSeasonPassIAPAck& answer) {
        if (!answer.seasonpass_data) return;
        Model<SeasonInfo>().Update_SeasonPasData(answer.seasonpass_data, false, true);
        KXUtil::Update_PurchaseItem(answer.purchased_item, eUpdateItem::Default);
    };
    const auto present = [](const PurchaseSeasonPassIAPAck& answer) {
        if (answer.seasonpass_data)
            KXUtil::Play_PurchaseSeasonPass({}, answer.seasonpass_data->is_platinumpass, answer.purchased_item);
    };
    Purchases::Buy<PurchaseSeasonPassIAPAck>(std::move(offer), {.apply = apply, .present = present});
}

}  // namespace ShopOrders
