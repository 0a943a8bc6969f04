/*
 * Shows one record of the shop on a card and answers touches on it. The base's Set stores the
 * record and calls Fill, which wipes what an earlier record left, shows the price and hands over
 * to the Show method for that kind of record. OnClick_Card picks by kind in the same way and
 * either refuses, orders at once or opens a popup. A locked card or silhouette holds no record, so
 * touching it does nothing. The conditions for a purchase are checked in both places, as the
 * wallet can change between Fill and the touch.
 */
#include "Script/UI/Shop/Shop_Card.h"

#include "Script/ClientGameData/ClientData_Shop.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/KXCoroutine_Extension.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Shop/ItemSale.h"
#include "Script/UI/Shop/OfferItem.h"
#include "Script/UI/Shop/ShopOrders.h"
#include "Script/UI/Shop/Shop_BuyPopup.h"
#include "Script/UI/Uniforms/UniformInfoUI.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "Script/UI/Widgets/WriteOnPill.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;
using namespace PacketData;

namespace {

bool IsWalletFull(eGoodsType goods) { return Model<Goods>().IsMaxGoods(goods); }
bool YieldsShards(const pd_DailySlotInfo& slot) { return KXUtil::GetShardCount(slot.card_idn, slot.card_count) > 0; }

// Also what the player has since won elsewhere is no longer for sale.
bool IsSold(const pd_DailyShopUniformEmojiData& look) {
    // Every type other than Emoji is looked up among the appearances. An account without
    // emoji_info counts as owning no emoji.
    const auto& account = GameDataManager::StoredAnswer();
    const bool isOwned =
        look.item_type == pe_ItemType::Emoji
            ? account.emoji_info && Contains(account.emoji_info->emoji_idns, look.item_idn)
            : std::ranges::count(account.appearance_info, look.item_idn, &pd_Appearance::appearance_idn) > 0;
    return look.is_purchased || isOwned;
}

void Play(eSoundID sound) { Single::Sound()->PlayOneShotSoundEffect(sound, Vec3{}); }
void TellWalletIsFull() {
    PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(eString::Lobby_Shard_Shop_Buy_Max_Msg));
}
Shop_BuyPopup& OpenPopup() { return *KXUIManager::Instance()->OpenUI<Shop_BuyPopup>(); }

}  // namespace

// ---- showing

void Shop_Card::Fill() {
    // The same card is filled again and again, so each mark and text that only some records use is
    // cleared first. The Show methods rely on this and set only what their record needs.
    SetLookIfAny(Object(), "Normal");
    timer_cooltime->Stop();
    for (SceneObject* mark : {tf_playercardparent.Get(), go_Shard.Get(), m_clubGift.Get()}) mark->SetActive(false);
    for (Label* label : {m_note.Get(), m_saleNote.Get(), label_freeboxCount.Get()}) WriteOnPill(*label, "");
    m_picture->sprite = "None";
    m_name->SetText("");
    label_NextChest->SetText("");
    m_buy->SetEnabled(true);
    m_buy->SetState(ButtonState::Normal);
    // This comes before the choice below because ShowChest and ShowSold put their own text on the
    // button afterwards.
    Price().ShowOn(*m_buy);

    // Without a record none of these match and the card stays cleared, which ends the nested Fill
    // that ShowSilhouette causes.
    if (const auto chests = GetData<FreeChest>()) return ShowFreeChest(*chests);
    if (const auto slot = GetData<DailySlot>()) return ShowDailySlot(*slot);
    if (const auto look = GetData<DailyLook>()) return ShowDailyLook(*look);
    if (const auto entry = GetData<RefreshItem>()) return ShowRefreshItem(*entry);
    if (const auto item = GetData<ShopItem>())
        item->ShopItemType == pe_ItemType::Chest ? ShowChest(*item) : Set_CoinCashPack(*item);
}

void Shop_Card::ShowFreeChest(const pd_DailyFreeChestInfo& chests) {
    // A chest ready to open goes first; with none, the card shows the next one and counts down to
    // it. Two chests in the list give a "2" on the pill and no timer.
    const eChestType shown = chests.chest_list.empty() ? chests.next_regen_chest : chests.chest_list.front();
    m_picture->sprite = KXUtil::Get_BoxSpriteName(KXUtil::PicturedChest(shown));
    m_name->SetText(Extensions::Get(eString::Common_Freeboxname_Text));
    if (!chests.chest_list.empty()) return WriteOnPill(*label_freeboxCount, std::to_string(chests.chest_list.size()));
    label_NextChest->SetText(Extensions::Get(eString::Shop_Info_Nextin));
    ShowWaiting(chests.next_refresh_time);
}

void Shop_Card::ShowDailySlot(const pd_DailySlotInfo& slot) {
    constexpr int CardWidth = 108;
    // Slot 0 skips the league check and gets the "no player" text below. With need_league 5, a
    // player in tier 4 sees the lock and one in tier 5 sees the card.
    if (Model<SeasonInfo>().Get_MyLeagueTier() < slot.need_league && slot.slot_idn != 0)
        return Set_Lock(Extensions::Format(eString::Shop_EmptySlot_Unlock, slot.need_league));
    const auto* row = slot.slot_idn != 0 ? TableOf<PlayerCardTable>().Get_BasePlayerCardData(slot.card_idn) : nullptr;
    // Set_Lock drops the card's record while `slot` still refers to it. The shared pointer that
    // Fill holds keeps it alive until this returns.
    if (!row) return Set_Lock(KFSLocalization::Get("Shop_NoPlayerYet"));

    tf_playercardparent->SetActive(true);
    // Made for the first player shown and then kept; Fill only hides its parent.
    if (!m_playerCard) {
        m_playerCard = Control_Base::Get<Control_PlayerCard>(tf_playercardparent);
        m_playerCard->SetWidth(CardWidth);
    }
    m_playerCard->Set_Buy(*row, slot.card_count);  // it takes no touches, so they reach this card
    m_playerCard->Update_InUuse(true, true);
    if (slot.is_purchased) return ShowSold();
    go_Shard->SetActive(YieldsShards(slot));
    // Unlike ShowSold this leaves the button enabled, and OnClickDailySlot tells the player that
    // the wallet is full.
    if (YieldsShards(slot) && IsWalletFull(eGoodsType::SHARD)) m_buy->SetState(ButtonState::Disabled);
}

void Shop_Card::ShowDailyLook(const pd_DailyShopUniformEmojiData& look) {
    if (look.slot_idn == 0) return Set_Lock(KFSLocalization::Get("Shop_Locked"));
    const OfferItem item = OfferItem::Of(look.item_type, std::to_string(look.item_idn), 1);
    // Only a uniform has a name to look up. Other looks, and a uniform missing from the table,
    // show the amount text of the OfferItem.
    const auto* uniform =
        look.item_type == pe_ItemType::Uniform ? TableOf<UniformTable>().Get_UniformInfo(look.item_idn) : nullptr;
    m_picture->sprite = item.picture;
    m_name->SetText(uniform ? KFSLocalization::GetUniformName(uniform->UniformName) : item.amount);
    if (IsSold(look)) ShowSold();
}

void Shop_Card::Set_CoinCashPack(const pd_ShopItemInfo& item) {
    m_picture->sprite = item.Thumb;
    m_name->SetText(Format("{0:n0}", item.GiveItemCount));
    m_clubGift->SetActive(TableOf<ClubGiftTable>().Get(item.AosInappID) != nullptr);
    const std::optional<ItemSale> sale = ItemSale::Of(item);
    if (!sale) return;
    WriteOnPill(*m_saleNote, sale->BonusText(item));
    // The count appears only if the sale allows more than one purchase: with BuyCount 3 and 2
    // left, the text gets 2 and 3.
    if (sale->promotion.BuyCount > 1)
        WriteOnPill(*m_note, Extensions::Format(eString::Event_Boost_Shop_Gold_Available, sale->PurchasesLeft(),
                                                sale->promotion.BuyCount));
}

void Shop_Card::ShowRefreshItem(const pd_ShopRefreshWithDetails& entry) {
    Set_CoinCashPack(*entry.shopItemInfo);
    // Must follow Set_CoinCashPack, which may have written its sale count on the same pill. With 1
    // of 3 available it reads "1/3".
    WriteOnPill(*m_note, Format("{0}/{1}", entry.AvailableQuantity, entry.MaxQuantity));
    if (entry.AvailableQuantity > 0) {
        if (IsWalletFull(entry.shopItemInfo->GiveItemType)) m_buy->SetState(ButtonState::Disabled);
    } else if (Model<ClientData_Shop>().Find_WeeklyItem(entry.ShopItemIDN)) {
        // A weekly entry that has run out looks sold, while one of the daily list counts down to
        // that list's expiry.
        ShowSold();
    } else {
        ShowWaiting(Model<UserInfo>().Data().DailyShopExpiredAt);
    }
}

void Shop_Card::ShowSold() {
    SetLookIfAny(Object(), "Sold");
    OfferPrice::ShowWord(*m_buy, KFSLocalization::Get("Shop_Sold"), "Check");
    m_buy->SetEnabled(false);
}

void Shop_Card::ShowWaiting(DateTime until) {
    SetLookIfAny(Object(), "Waiting");
    timer_cooltime->Play(until);
}

void Shop_Card::Set_Lock(std::string_view text) {
    // ShowSilhouette empties the label, so the text has to be written after it.
    ShowSilhouette("Locked");
    label_lockbyleague->SetText(text);
}

void Shop_Card::ShowSilhouette(std::string_view look) {
    // Set({}) also forgets the refresh callback. It runs Fill, which sets the "Normal" look, so
    // the wanted look must come after it.
    Set({});
    SetLookIfAny(Object(), look);
    label_lockbyleague->SetText("");
}

// ---- touches

void Shop_Card::OnClick_Card() {
    if (const auto slot = GetData<DailySlot>()) return OnClickDailySlot(*slot);
    if (const auto look = GetData<DailyLook>()) return OnClickDailyLook(look);
    if (const auto item = GetData<ShopItem>()) return OnClickShopItem(*item);
    if (const auto entry = GetData<RefreshItem>()) return OnClickRefreshItem(*entry);
    const auto chests = GetData<FreeChest>();
    // While the next chest is still awaited the list is empty, and the touch does nothing.
    if (!chests || chests->chest_list.empty()) return;
    Play(eSoundID::Soundeffect_menu_click_01);
    ShopOrders::TakeFreeChest({.onBought = m_UIRefresh});
}

void Shop_Card::OnClickDailySlot(const pd_DailySlotInfo& slot) {
    if (slot.is_purchased) return;
    if (YieldsShards(slot) && IsWalletFull(eGoodsType::SHARD)) return TellWalletIsFull();
    Play(eSoundID::Soundeffect_menu_click_01);
    OpenPopup().Set(slot, m_UIRefresh);
}

// Takes the shared pointer rather than the record because UniformInfoUI is handed the pointer
// itself.
void Shop_Card::OnClickDailyLook(const DailyLook& look) {
    if (IsSold(*look)) return;
    Play(eSoundID::Soundeffect_menu_click_01);
    if (look->item_type == pe_ItemType::Emoji) return OpenPopup().Set_Emoji(*look, m_UIRefresh);
    KXUIManager::Instance()->OpenUI<UniformInfoUI>()->Set(
        look->item_idn, Extensions::Get(eString::UniformTab_Confirm_Desc), look, m_UIRefresh);
}

void Shop_Card::OnClickShopItem(const pd_ShopItemInfo& item) {
    if (item.ShopItemType == pe_ItemType::Goods)
        Play(item.CurrencyType == eGoodsType::GEM ? eSoundID::Soundeffect_tap_coin_01
                                                  : eSoundID::Soundeffect_tap_gems_01);
    // Set before the popup opens, so that the money effect starts from this card's picture.
    SetMoneyEffectStart(item.GiveItemType);
    Shop_CardBase::OnClick_Card();
}

void Shop_Card::OnClickRefreshItem(const pd_ShopRefreshWithDetails& entry) {
    // The full wallet is reported first, even for an entry that has run out. With room in the
    // wallet, such an entry gives only the sound.
    if (IsWalletFull(entry.shopItemInfo->GiveItemType)) return TellWalletIsFull();
    Play(eSoundID::Soundeffect_tap_gems_01);
    SetMoneyEffectStart(entry.shopItemInfo->GiveItemType);
    if (entry.AvailableQuantity < 1) return;
    if (!Price().IsFree()) return OpenPopup().Set(entry, m_UIRefresh);
    // Captures a copy of the callback, since a refresh may call Set on this card and replace
    // m_UIRefresh while it runs.
    const auto onCompleteBuy = [refresh = m_UIRefresh] {
        refresh();
        KXCoroutine_Extension::CheckOverShard();
    };
    Shop_BuyPopup::BuyItem(entry, {this, "OnCompleteBuy", onCompleteBuy});
}

void Shop_Card::SetMoneyEffectStart(eGoodsType goods) const {
    // Does nothing if no money bar is found or the item gives no goods.
    if (const MoneyUI* bar = MoneyUI::Find(); bar && goods != eGoodsType::None)
        bar->Set_MoneyEffectStartPos(goods, m_picture->Place().Position());
}

void Shop_Card::OnClick_ClubGemInfo() {
    PopupManager::Instance()->Open_Popup_Toast(KFSLocalization::Get("Shop_ClubGift"));
}

DESCRIBE(Shop_Card)
