#pragma once
// A card in a section of the shop: the free chest, a player of the day, a shop item, a uniform or emoji of the day, or
// an entry of the shard shop.
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Shop/Shop_CardBase.h"

class Control_PlayerCard;
class TimerUI;

class Shop_Card : public Shop_CardBase {
public:
    static constexpr std::string_view Path = "UI/Prefab/Shop/Shop_Card_Renew";

    Ref<SceneObject> tf_playercardparent, go_Shard, m_clubGift;
    Ref<Label> label_freeboxCount, label_NextChest, label_lockbyleague;
    Ref<TimerUI> timer_cooltime;
    FIELDS_AFTER(Shop_CardBase, tf_playercardparent, go_Shard, m_clubGift, label_freeboxCount, label_NextChest,
                 label_lockbyleague, timer_cooltime)
    METHODS_AFTER(Shop_CardBase, OnClick_ClubGemInfo)

    // A card that shows one of these holds no record.
    void Set_Lock(std::string_view text);
    void Set_UniformSilhouette() { ShowSilhouette("UniformSilhouette"); }
    void Set_EmojiSilhouette() { ShowSilhouette("EmojiSilhouette"); }

    void OnClick_Card() override;
    void OnClick_ClubGemInfo();

private:
    void Fill() override;
    void ShowFreeChest(const PacketData::pd_DailyFreeChestInfo& chests);
    void ShowDailySlot(const PacketData::pd_DailySlotInfo& slot);
    void ShowDailyLook(const PacketData::pd_DailyShopUniformEmojiData& look);
    void Set_CoinCashPack(const PacketData::pd_ShopItemInfo& item);
    void ShowRefreshItem(const PacketData::pd_ShopRefreshWithDetails& entry);
    void ShowSold();
    void ShowWaiting(DateTime until);
    void ShowSilhouette(std::string_view look);

    void OnClickDailySlot(const PacketData::pd_DailySlotInfo& slot);
    void OnClickDailyLook(const DailyLook& look);
    void OnClickShopItem(const PacketData::pd_ShopItemInfo& item);
    void OnClickRefreshItem(const PacketData::pd_ShopRefreshWithDetails& entry);
    void SetMoneyEffectStart(eGoodsType goods) const;

    Ref<Control_PlayerCard> m_playerCard;
};
