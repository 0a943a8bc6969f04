/*
 * Shows one offer at a time and sells it. Each entry method resets the popup, fills the layout and
 * calls Sell, which keeps the order and its end; emojis shown only for confirmation go to
 * Set_Confirm instead. OnClick_Buy runs the kept order, and OnPurchaseEnd decides whether the
 * popup stays, plays an effect or closes. The counter m_showing rises with every reset and loss of
 * focus, so callbacks that compare it do nothing once their offer is no longer on display.
 */
#include "Script/UI/Shop/Shop_BuyPopup.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Records/Account.h"
#include "Script/Records/SeasonPass.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Controls/ChestSummary.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/Control_RewardCard.h"
#include "Script/UI/Framework/KXCoroutine_Extension.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Money/MoveItemController.h"
#include "Script/UI/Shop/EmojiRow.h"
#include "Script/UI/Shop/GoldenPassIcon.h"
#include "Script/UI/Shop/ItemSale.h"
#include "Script/UI/Shop/Popup_PlatinumpassInfo.h"
#include "Script/UI/Shop/ShopOrders.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "Script/UI/Widgets/WriteOnPill.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;
using namespace PacketData;

namespace {

constexpr std::string_view PlainTile = "pack_slot_img_etc";
constexpr float RewardCardScale = 1.2f, SecondsBetweenFlights = 0.15f;

// The result can be empty, when the player doesn't have the card, and must be tested before use.
PlayersBaseInfo::Card OwnedCard(int cardID) { return Model<PlayersBaseInfo>().GetPlayerDataByIdn(cardID); }

// The result 0 means that no further step exists, and ShowCopies then shows a full bar with the
// word for the maximum.
int CopiesWanted(eCardGrade grade, int level) {
    const auto* step = TableOf<CardUpgradeTable>().Get_CardUpgradeInfo(grade, level);
    return step ? step->UpgCondition : 0;
}

eSoundID PurchaseSoundOf(eCardGrade grade) {
    switch (grade) {
    case eCardGrade::Rare: return eSoundID::Soundeffect_buy_rare_card_01;
    case eCardGrade::Epic: return eSoundID::Soundeffect_buy_epic_card_01;
    case eCardGrade::Legendary: return eSoundID::Soundeffect_buy_legendary_card_01;
    default: return eSoundID::Soundeffect_buy_common_card_01;
    }
}

std::string_view BackTileOf(eGoodsType goods) {
    return goods == eGoodsType::GEM    ? "pack_slot_img_gem"
           : goods == eGoodsType::GOLD ? "pack_slot_img_gold"
                                       : PlainTile;
}

DateTime DailyShopEnd() { return Model<UserInfo>().Data().DailyShopExpiredAt; }

}  // namespace

// ---- entries

void Shop_BuyPopup::Set(const pd_DailySlotInfo& slot, Callback<> onConfirmBuy) {
    const auto* row = TableOf<PlayerCardTable>().Get_BasePlayerCardData(slot.card_idn);
    // A card that the table doesn't know can't be shown, so the popup closes before anything is
    // reset.
    if (!row) return Hide();
    Reset(ePopupType::PlayerCard, PlainTile);
    // Reset clears this callback, so it has to be set afterwards. The same holds in the other
    // entry methods.
    OnConfirmBuy = std::move(onConfirmBuy);
    m_title->SetText(KFSLocalization::GetPlayerName(row->PlayerName));
    m_text->SetText(Format("{0} x{1:n0}", KFSLocalization::GetCardGrade(row->CardGrade, false), slot.card_count));
    ShowCards(*row, slot.card_count);

    const PlayersBaseInfo::Card owned = OwnedCard(slot.card_idn);
    // The bar stays for a card the player doesn't have yet, which counts as 0 copies at level 0.
    // It is hidden for a card at a level that is raised with shards, where copies say nothing.
    m_expBar->Object().SetActive(!owned || !owned->IsShardUpgardeLevel());
    ShowCopies(owned ? static_cast<float>(owned->m_pd_PlayerData->player_exp) : 0,
               CopiesWanted(row->CardGrade, owned ? owned->OriginLevel() : 0));

    // Copies exchanged for shards don't fill the bar: of 20 bought with a surplus of 5, only 15
    // are counted up. If another offer is on display by then, the effect is left out.
    const auto onBought = [this, slot, showing = m_showing](int surplus) {
        if (showing == m_showing) Start(FillExpBar(slot.card_idn, slot.card_count - surplus));
    };
    const auto order = [slot, fill = Callback<int>(this, "FillExpBar", onBought)](Offer offer) {
        ShopOrders::BuyDailyCard(slot, std::move(offer), fill);
    };
    Sell({slot.price_type, slot.price_value}, order, DailyShopEnd());
}

void Shop_BuyPopup::Set(const pd_ShopItemInfo& item) {
    const std::optional<ItemSale> sale = ItemSale::Of(item);
    if (item.ShopItemType == pe_ItemType::Goods) {
        ShowGoods(item);
    } else {
        // The contents of a chest depend on the player's league, so the summary is looked up for
        // the present tier.
        const int league = Model<SeasonInfo>().Get_MyLeagueTier();
        Reset(ePopupType::Box, PlainTile);
        m_title->SetText(KFSLocalization::Get(item.ShopItemID));
        m_prize->sprite = item.Thumb;
        m_summary->Set(
            TableOf<RewardBoxTable>().Get_RewardBoxInfo(KXUtil::StringToEnum<eChestType>(item.ShopItem), league));
    }
    // Only a sale gives this offer an end; without one the timer stays hidden.
    Sell(
        ItemSale::PriceOf(item), [item](Offer offer) { ShopOrders::BuyShopItem(item, std::move(offer)); },
        sale ? std::optional(sale->promotion.ExpiredAt) : std::nullopt);
    // Sell has just written the plain price on the button. This writes it again with the regular
    // price beside it, and so must come after Sell.
    if (sale && sale->LowersPrice()) ItemSale::PriceOf(item).ShowOn(*m_buy, OfferPrice::Of(item).Text());
}

void Shop_BuyPopup::Set(const pd_ShopRefreshWithDetails& entry, Callback<> onConfirmBuy) {
    ShowGoods(*entry.shopItemInfo);
    // ShowGoods resets the popup, so the callback is set after it and takes the new counter. The
    // caller is told first and may open another offer in doing so; the popup then stays open for
    // that one. A denied purchase of a listed item calls this too.
    OnConfirmBuy = {this, "OnCompleteBuy", [this, onConfirmBuy, showing = m_showing] {
                        onConfirmBuy();
                        if (showing == m_showing) Hide();
                    }};
    // With none left, the order does nothing and a click has no effect.
    const auto order = [entry](Offer offer) {
        if (entry.AvailableQuantity > 0) ShopOrders::BuyRefreshItem(entry, std::move(offer));
    };
    Sell(OfferPrice::Of(*entry.shopItemInfo), order,
         entry.shopItemInfo->SalesType == eSalesType::Weekly ? Model<UserInfo>().Data().WeeklyShopExpiredAt
                                                             : DailyShopEnd());
    // Sell sets this from the price, so it can only be changed here. A failed cash payment then
    // doesn't by itself close the popup.
    m_closesOnFailure = false;
}

// Buys a listed item without filling the popup, so the caller passes the callbacks that
// OnClick_Buy would otherwise supply.
void Shop_BuyPopup::BuyItem(const pd_ShopRefreshWithDetails& entry, Callback<> onCompleteBuy, Callback<> onClickBack) {
    if (entry.AvailableQuantity > 0)
        ShopOrders::BuyRefreshItem(entry, {.beforeShop = std::move(onClickBack), .onBought = std::move(onCompleteBuy)});
}

void Shop_BuyPopup::Set_Emoji(const pd_DailyShopUniformEmojiData& slot, Callback<> onConfirmBuy) {
    Reset(ePopupType::Emoji, "pack_slot_img_emoji");
    OnConfirmBuy = std::move(onConfirmBuy);
    ShowEmojis({slot.item_idn});
    Sell(
        {slot.price_type, slot.price_value},
        [slot](Offer offer) { ShopOrders::BuyDailyLook(slot, eUpdateItem::All, std::move(offer)); }, DailyShopEnd());
}

// Shows emojis with only a confirm button, as there is nothing to pay.
void Shop_BuyPopup::Set_Emoji(const std::vector<int32_t>& emojiIDNs) {
    Reset(ePopupType::Emoji, "pack_slot_img_emoji");
    ShowEmojis(emojiIDNs);
    Set_Confirm();
}

Answer<bool> Shop_BuyPopup::Set_AppearanceAsync(const StaticData::sd_Appearance& appearance) {
    const bool isFrame = appearance.ProfileType == pe_ItemType::Frame;
    Reset(isFrame ? ePopupType::Frame : ePopupType::Icon, PlainTile);
    // Made after Reset, which answers a waiting caller with false and drops the source. In the
    // opposite order the new answer would be ended at once.
    const Answer<bool> result = completionSource.emplace();
    m_title->SetText(KFSLocalization::Get(isFrame ? "Shop_Frame" : "Shop_Picture"));
    m_text->SetText(KFSLocalization::Get("Shop_ForProfile"));
    Borrow<Control_RewardCard>(*m_itemGrid).Set(appearance, RewardCardScale);
    m_itemGrid->Get<Grid>()->Reposition();
    Sell({appearance.GoodsType, appearance.GoodsValue}, [appearance](Offer offer) {
        // Replaces the callback set by OnClick_Buy, so that all modeless popups are cleared before
        // the shop opens and not just this one.
        offer.beforeShop = {nullptr, "ClearModeless", [] { KXUIManager::Instance()->ClearModeless(); }};
        ShopOrders::BuyAppearance(appearance, std::move(offer));
    });
    return result;
}

Answer<bool> Shop_BuyPopup::Set_EventPackage(const pd_EventPackage& package) {
    const bool isEmoji = package.package_type == ePackageType::Emoji;
    Reset(ePopupType::EventPackage, isEmoji ? "pack_slot_img_emoji" : "pack_slot_img_uniform");
    const Answer<bool> result = completionSource.emplace();
    // An emoji package shows all its items, a uniform package only the first. If the table lacks
    // that uniform, the cleared texts and picture stay.
    if (isEmoji) {
        ShowEmojis(package.item_id);
    } else if (const auto* uniform = TableOf<UniformTable>().Get_UniformInfo(package.item_id.at(0))) {
        m_title->SetText(KFSLocalization::GetUniformName(uniform->UniformName));
        m_text->SetText(Extensions::Get(eString::Package_Uniform_UnifromDesc));
        m_prize->sprite = UniformTable::GetBigSpriteName(*uniform);
    }
    Sell(
        {package.price_type, package.price_value},
        [package](Offer offer) { ShopOrders::BuyEventPackage(package, std::move(offer)); }, package.disabled_at);
    return result;
}

void Shop_BuyPopup::Set_SeasonPass(Callback<> onConfirmBuy, bool directBuy) {
    const SeasonInfo& season = Model<SeasonInfo>();
    const auto price = ShopOrders::PriceOfPass(ePassCategory::SeasonPass);
    // Both the price and the season's name are needed below, so without either the popup closes
    // before it is reset.
    if (!price || !season.SeasonPassData) return Hide();
    Reset(ePopupType::GoldenPass, "pack_slot_img_pass");
    OnConfirmBuy = std::move(onConfirmBuy);
    m_title->SetText(Extensions::Get(eString::Seasonpass_Buypopup_Info_Title));
    m_text->SetText(Extensions::Format(eString::Seasonpass_Buypopup_Info_perks,
                                       KFSLocalization::GetSeasonpassName(season.SeasonPassData->seasonpass_idn)));
    m_passIcon->Set();
    Sell(
        *price, [price](Offer offer) { ShopOrders::BuySeasonPass(*price, std::move(offer), true); },
        season.SeasonPassEndAt);
    // A direct purchase uses the same order as a click, which is why everything is filled in
    // first. If the popup is no longer open at this point, nothing is bought.
    if (!directBuy || !IsOpen()) return;
    OnClick_Buy();
    Hide();
}

// ---- showing

void Shop_BuyPopup::Reset(ePopupType layout, std::string_view backTile) {
    // The counter goes up before anything is cleared, so callbacks of the previous offer are
    // already out of date when its answer is given.
    ++m_showing;
    StopRoutines();
    ReturnControls();
    // The source is taken out of the member before it is answered, so code that runs on the answer
    // can't find it and answer it twice.
    if (completionSource) std::exchange(completionSource, std::nullopt)->Set(false);
    m_UIType = layout;
    mTaskResult = false;
    OnConfirmBuy = {};
    // Only chests and the golden pass have a look of their own. All other layouts use that of
    // goods.
    SetLookIfAny(Object(), layout == ePopupType::Box || layout == ePopupType::GoldenPass ? NameOf(layout) : "Goods");
    m_picture->sprite = backTile;
    m_prize->sprite = "None";
    m_text->SetText("");
    m_emojis->Set({});
    WriteOnPill(*m_bonus, "");
    for (SceneObject* part : {m_shards.Get(), m_clubGift.Get(), &m_expBar->Object()}) part->SetActive(false);
    m_buy->SetEnabled(true);
    m_buy->SetStyle(ButtonStyle::Sun);
}

// The last step of an entry method for something on sale. It keeps the order for the click and
// undoes what Set_Confirm may have hidden.
void Shop_BuyPopup::Sell(const OfferPrice& price, std::function<void(Offer)> order, std::optional<DateTime> endsAt) {
    m_order = std::move(order);
    m_endsAt = endsAt;
    // After a failed cash payment the popup closes; after a failed purchase for goods it stays for
    // another try, unless OnPurchaseEnd finds another reason.
    m_closesOnFailure = price.IsCash();
    m_confirm->Object().SetActive(false);
    m_leave->SetActive(true);
    m_buy->Object().SetActive(true);
    price.ShowOn(*m_buy);
    m_ends->Object().SetActive(endsAt.has_value());
    if (endsAt) m_ends->Play(*endsAt, Call<&Shop_BuyPopup::OnOfferEnded>(this));
}

void Shop_BuyPopup::Set_Confirm() {
    // Without an order, OnClick_Buy returns at once, so nothing can be bought twice from the
    // confirm state.
    m_order = nullptr;
    for (SceneObject* part : {&m_buy->Object(), m_leave.Get(), &m_ends->Object()}) part->SetActive(false);
    m_confirm->Object().SetActive(true);
}

void Shop_BuyPopup::ShowGoods(const pd_ShopItemInfo& item) {
    Reset(ePopupType::Goods, BackTileOf(item.GiveItemType));
    m_title->SetText(KFSLocalization::Get(item.ShopItemID));
    m_text->SetText(Format("{0:n0} {1}", item.GiveItemCount, KFSLocalization::GetGoods(item.GiveItemType)));
    m_clubGift->SetActive(TableOf<ClubGiftTable>().Get(item.AosInappID) != nullptr);
    Borrow<Control_RewardCard>(*m_itemGrid).Set(item, RewardCardScale);
    // The bonus of a sale gets a card of its own, made from a copy of the item with another count.
    // An item of 100 with a bonus of 50 shows two cards, 100 and 50.
    if (const auto sale = ItemSale::Of(item)) {
        WriteOnPill(*m_bonus, sale->BonusText(item));
        pd_ShopItemInfo bonus = item;
        bonus.GiveItemCount = static_cast<int32_t>(sale->Bonus(item));
        Borrow<Control_RewardCard>(*m_itemGrid).Set(bonus, RewardCardScale);
    }
    // The grid is laid out once all cards are in it.
    m_itemGrid->Get<Grid>()->Reposition();
}

void Shop_BuyPopup::ShowEmojis(const std::vector<int32_t>& emojiIDNs) {
    m_title->SetText(Extensions::Get(eString::Package_Uniform_EmojiBody));
    m_text->SetText(Extensions::Get(eString::Package_Uniform_EmojiDesc));
    m_emojis->Set(emojiIDNs);
    m_emojis->Play(true);
}

// The slots are drawn back to front, so the last one holds the card with the count.
void Shop_BuyPopup::ShowCards(const StaticData::sd_PlayerCard& row, int count) {
    constexpr int CardWidth = 256;
    const std::vector<SceneObject*>& slots = m_cardSlots->Children();
    const int shards = KXUtil::GetShardCount(row.CardUID, count);
    // If there are five slots, three copies go to slots 4, 3 and 2. With more copies than slots,
    // every slot is filled and the count on the front card tells the rest.
    for (int i = 0; i < std::min(count, static_cast<int>(slots.size())); ++i) {
        auto& card = Borrow<Control_PlayerCard>(*slots[slots.size() - 1 - static_cast<size_t>(i)]);
        card.SetWidth(CardWidth);
        i == 0 ? card.Set_Buy(row, count) : card.Set_Normal(row);
        if (i == 0 && shards > 0) card.m_ShardChange().SetActive(true);
    }
    m_shards->SetActive(shards > 0);
    m_shardAmount->SetText(Format("+{0:n0}", shards));
}

void Shop_BuyPopup::ShowCopies(float copies, int wanted) {
    // With nothing wanted the part is 1, which also avoids a division by zero.
    const float part = wanted > 0 ? copies / static_cast<float>(wanted) : 1;
    m_expBar->SetValue(part);
    // While the bar fills, the number of copies is a fraction and is rounded up: 7.2 of 20 reads
    // 8/20, with the bar at 0.36.
    m_expBar->Object().GetDown<Label>(true)->SetText(wanted > 0 ? Format("{0}/{1}", ToInt(std::ceil(copies)), wanted)
                                                                : Extensions::Get(eString::Common_Count_Max));
    m_upgradeReady->SetActive(wanted > 0 && part >= 1);
}

// Each control taken from the pool is noted in the list, so that ReturnControls can give it back.
// A control fetched in another way would stay behind in its slot.
template<class T> T& Shop_BuyPopup::Borrow(SceneObject& parent) {
    T* control = Control_Base::Get<T>(&parent);
    mListRetrunPool.emplace_back(control);
    return *control;
}

void Shop_BuyPopup::ReturnControls() {
    // The list is emptied before the controls go back, so each is returned once even if this is
    // called again. Entries whose control no longer exists are skipped.
    for (const auto& control : std::exchange(mListRetrunPool, {}))
        if (control) control->ReturnPool();
}

// ---- buying

void Shop_BuyPopup::OnClick_Buy() {
    if (!m_order) return;
    // The result counts only for the showing in which the click was made.
    const auto onEnd = [this, showing = m_showing](PurchaseEnd end) {
        if (showing == m_showing) OnPurchaseEnd(end);
    };
    const auto order = m_order;  // the purchase may end within the call and take the order away
    // The price is left out, since the ShopOrders functions set it themselves.
    order({.endsAt = m_endsAt,
           .beforeShop = Call<&Shop_BuyPopup::Hide>(this),
           .onBought = OnConfirmBuy,
           .owner = this,
           .onEnd = onEnd});
}

void Shop_BuyPopup::OnPurchaseEnd(PurchaseEnd end) {
    // A refusal changes nothing, and the player can click again.
    if (end == PurchaseEnd::Refused) return;
    mTaskResult = end == PurchaseEnd::Bought;
    if (end == PurchaseEnd::Failed) {
        const bool mayBeGranted = !ServerInfo::CanSend();  // the answer went with the connection
        // The popup also closes when the connection is gone, as a second try might pay twice, and
        // when the offer's end has passed while the purchase ran.
        if (m_closesOnFailure || mayBeGranted || (m_endsAt && *m_endsAt <= ServerTime())) Hide();
        return;
    }
    // A card and an emoji stay on display with a confirm button, a picture or frame flies off
    // first, and everything else closes at once.
    switch (m_UIType) {
    case ePopupType::PlayerCard: return Set_Confirm();
    case ePopupType::Emoji:
        PopupManager::Instance()->Open_Popup_Toast(KFSLocalization::Get("Shop_EmojiBought"));
        return Set_Confirm();
    case ePopupType::Frame:
    case ePopupType::Icon: return MoveItem();
    default: return Hide();
    }
}

void Shop_BuyPopup::OnOfferEnded() {
    // The closing is handed to Purchases instead of being done here, so by the time it runs the
    // popup may show another offer or a finished purchase. Both are tested then.
    const auto close = [this, showing = m_showing] {
        if (showing == m_showing && !mTaskResult) Hide();  // what has been bought is still being shown
    };
    Purchases::EndOffer({this, "CloseEnded", close});
}

Routine<> Shop_BuyPopup::FillExpBar(int cardID, int copiesKept) {
    constexpr float FillSeconds = 1;
    // The card is read again, because the purchase has changed its copies since the popup was
    // filled.
    const PlayersBaseInfo::Card card = OwnedCard(cardID);
    if (!card) co_return;
    Single::Sound()->PlayOneShotSoundEffect(PurchaseSoundOf(card->Grade()), Vec3{});
    // With the bar hidden, only the sound is played.
    if (!m_expBar->Object().ActiveSelf()) co_return;
    const auto target = static_cast<float>(card->m_pd_PlayerData->player_exp);
    const int wanted = CopiesWanted(card->Grade(), card->OriginLevel());
    for (float part = 0; part < 1; part += Time().Delta() / FillSeconds) {
        // Counts up from the amount before the purchase: with 30 copies now and 10 of them new, it
        // runs from 20 to 30. The lower limit holds the start at 0 where the new copies exceed the
        // present count, as with 19 and 20.
        ShowCopies(std::max(target - static_cast<float>(copiesKept) * (1 - part), 0.f), wanted);
        co_await NextFrame();
    }
    // The loop ends without having shown the full amount, so it is set exactly here.
    ShowCopies(target, wanted);
}

// The bought look flies to the player's name in the lobby; then the popup closes.
void Shop_BuyPopup::MoveItem() {
    // The flight can outlast the popup, so the callback holds a reference that is tested on
    // landing.
    const auto letGo = [popup = Ref(this)] {
        KXUtil::Log("Complete MoveEffect");
        if (popup) popup->Hide();
    };
    // Buying, leaving and the back key are blocked, so the player can't close the popup while the
    // flight still uses its items.
    m_buy->SetEnabled(false);
    m_leave->SetActive(false);
    HoldBackKey(true);
    MoveItemController& flight = *KXUIManager::Instance()->OpenUI<MoveItemController>();
    SceneObject* target = flight.GetTarget(MoveItemController::ePosition::PlayerNickName);
    ::MoveItem::Movement movement{
        .m_MoveSpeed = 2, .m_RotateSpeed = 2, .m_Rotate = {0, 0, 20}, .m_ScaleSpeed = 2, .m_Scale = {0.4f, 0.4f, 1}};
    for (SceneObject* item : m_itemGrid->Children()) {
        // The flight takes the item and its position before the original is hidden. Each further
        // item starts 0.15 seconds after the one before.
        flight.AddEffectByTarget(*item, item->place.Position(), target, movement);
        item->SetActive(false);
        movement.m_Delay += SecondsBetweenFlights;
    }
    flight.SetGrid(nullptr);
    flight.PlayeEffect({nullptr, "OnLanded", letGo});
}

void Shop_BuyPopup::OnClick_Confirm() { Hide(); }

void Shop_BuyPopup::OnClick_GoldenPassInfoOpen() { KXUIManager::Instance()->OpenUI<Popup_PlatinumpassInfo>(); }

void Shop_BuyPopup::Hide() {
    // The check for surplus shards comes after the popup has closed, and runs whatever the reason
    // for closing.
    BaseUI::Hide();
    KXCoroutine_Extension::CheckOverShard();
}

void Shop_BuyPopup::OutFocus(bool isHide) {
    // From here on, late callbacks of this showing find another counter and leave the popup alone.
    ++m_showing;
    m_ends->Stop();
    // A caller still waiting gets true only if the purchase ended as bought. Leaving the popup in
    // any other way gives false.
    if (completionSource) std::exchange(completionSource, std::nullopt)->Set(mTaskResult);
    ReturnControls();
    BaseUI::OutFocus(isHide);
}

DESCRIBE(Shop_BuyPopup)
