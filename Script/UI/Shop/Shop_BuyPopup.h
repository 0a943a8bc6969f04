#pragma once
// Shows one thing of the shop with its price, and buys it when the player confirms.
#include "Script/Records/Packages.h"
#include "Script/Records/Shop.h"
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Shop/Purchases.h"

class ChestSummary;
class Control_Base;
class EmojiRow;
class GoldenPassIcon;
class TimerUI;
namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine
namespace StaticData {
struct sd_Appearance;
struct sd_PlayerCard;
}  // namespace StaticData

class Shop_BuyPopup : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Shop/Shop_BuyPopup", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    NAMED_ENUM(ePopupType, PlayerCard = 0, Goods, Box, GoldenPass, Emoji, Frame, Uniform, Icon, EventPackage)

    // `onConfirmBuy` runs after the purchase.
    void Set(const PacketData::pd_DailySlotInfo& slot, Callback<> onConfirmBuy);
    void Set(const PacketData::pd_ShopItemInfo& item);
    void Set(const PacketData::pd_ShopRefreshWithDetails& entry, Callback<> onConfirmBuy);
    void Set_Emoji(const PacketData::pd_DailyShopUniformEmojiData& slot, Callback<> onConfirmBuy);
    void Set_Emoji(const std::vector<int32_t>& emojiIDNs);  // only shows them
    // These answer, when the popup closes, whether it was bought.
    Answer<bool> Set_AppearanceAsync(const StaticData::sd_Appearance& appearance);
    Answer<bool> Set_EventPackage(const PacketData::pd_EventPackage& package);

    // Buys an entry of the daily or weekly list without the popup.
    static void BuyItem(const PacketData::pd_ShopRefreshWithDetails& entry, Callback<> onCompleteBuy,
                        Callback<> onClickBack = {});

    void OnClick_Buy();
    void OnClick_Confirm();
    void OnClick_GoldenPassInfoOpen();
    void Hide() override;
    void OutFocus(bool isHide) override;

    Ref<Sprite> m_picture, m_prize;
    Ref<Label> m_title, m_text, m_bonus, m_shardAmount;
    Ref<SceneObject> m_cardSlots, m_itemGrid, m_shards, m_clubGift, m_upgradeReady, m_leave;
    Ref<ProgressBar> m_expBar;
    Ref<ChestSummary> m_summary;
    Ref<EmojiRow> m_emojis;
    Ref<GoldenPassIcon> m_passIcon;
    Ref<TimerUI> m_ends;
    Ref<MenuButton> m_buy, m_confirm;
    FIELDS_AFTER(BaseUI, m_picture, m_prize, m_title, m_text, m_bonus, m_shardAmount, m_cardSlots, m_itemGrid, m_shards,
                 m_clubGift, m_upgradeReady, m_leave, m_expBar, m_summary, m_emojis, m_passIcon, m_ends, m_buy,
                 m_confirm)
    METHODS(OnClick_Buy, OnClick_Confirm, OnClick_GoldenPassInfoOpen)

private:
    void Reset(ePopupType layout, std::string_view backTile);
    // `order` starts the purchase. The popup closes when the offer ends.
    void Sell(const OfferPrice& price, std::function<void(Offer)> order, std::optional<DateTime> endsAt = {});
    void Set_Confirm();
    void ShowGoods(const PacketData::pd_ShopItemInfo& item);
    void ShowEmojis(const std::vector<int32_t>& emojiIDNs);
    void ShowCards(const StaticData::sd_PlayerCard& row, int count);
    void ShowCopies(float copies, int wanted);
    template<class T> T& Borrow(SceneObject& parent);
    void ReturnControls();

    void OnPurchaseEnd(PurchaseEnd end);
    void OnOfferEnded();
    Routine<> FillExpBar(int cardID, int copiesKept);
    void MoveItem();

    ePopupType m_UIType = ePopupType::Goods;
    std::function<void(Offer)> m_order;
    std::optional<DateTime> m_endsAt;
    Callback<> OnConfirmBuy;
    std::optional<Answer<bool>> completionSource;
    bool mTaskResult = false;
    bool m_closesOnFailure = false;  // else it stays for another try
    int m_showing = 0;  // counts the things shown, so that a late answer isn't taken for that of the present one
    std::vector<Ref<Control_Base>> mListRetrunPool;

public:
    // Not called by the game itself.
    void Set_SeasonPass(Callback<> onConfirmBuy, bool directBuy);  // directBuy: at once, and unseen
};
