#pragma once
// The currency bar at the top right of the lobby's screens: gold, gems, shards and an event's tokens. The main screen
// decides which of them show. A gain flies in as a flock of icons, and the number counts up as they land.
#include "Script/Records/Enums.h"
#include "Script/UI/Money/HeaderBar.h"

class GoodsInfoController;
namespace PacketData {
struct pd_Goods;
}
namespace engine {
class Widget;
}

class MoneyUI : public HeaderBar {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/MoneyUI", .UIType = eUIType::Modeless};
    NAMED_ENUM(eType, Normal = 0, Vexor)
    enum eActvie { None = 0, Gold = 2, Gem = 4, Shard = 8, EventPromotion = 16 };  // a set of bits

    // How the bar shows on a main screen.
    struct Layout {
        int displays = Gold | Gem;  // None: the bar is hidden
        eType type = eType::Normal;
        bool hasShopShortcut = true, isSmall = false;
    };
    static Layout LayoutFor(std::string_view screenClass, bool showsShards);

    static MoneyUI* Find() { return KXUIManager::Instance()->GetUI<MoneyUI>(); }  // none outside the lobby scene

    void SetActive(bool active) { Object().SetActive(active); }
    void Show(bool refresh);  // without refresh it does nothing
    void OnChangeMainUI() override;

    // ---- amounts. A refresh cuts a count-up short and shows the model's amount.
    void Refresh_Immediate(eGoodsType type);
    void Refresh_Promotion(bool isNormal);
    void OnChangeGoodsInfo();                             // refreshes gold, gems and shards
    GoodsInfoController& Display(eGoodsType type) const;  // the shards' for any type but gold and gems
    GoodsInfoController& Display(eEventTokenType type) const;

    // ---- gains. Positions are world positions. Types without a display play nothing.
    void Set_MoneyEffectStartPos(eGoodsType type, Vec3 position) const;
    Vec3 Get_MoneyEffectStartPos(eGoodsType type) const;
    Vec3 Get_PromotionEffectStartPos(eEventTokenType type) const;
    void PlayGoodsAnim(eGoodsType type, int64_t cur, int64_t next, Vec3 from);
    void PlayGoodsAnim_Add(eGoodsType type, int64_t add, Vec3 from);
    void PlayGoodsAnim_Result(const PacketData::pd_Goods& total, Vec3 from);
    void PlayGoodsAnim_Results(const std::vector<std::shared_ptr<PacketData::pd_Goods>>& totals, Vec3 from);
    void PlayPromotionAnim(eEventTokenType type, int64_t cur, int64_t next, Vec3 from);
    void PlayPromotionAnim_Add(eEventTokenType type, int64_t add, Vec3 from);
    bool IsPlaying() const { return IsPlayingGoods() || IsPlayingPromotion(); }
    bool IsPlayingGoods() const;
    bool IsPlayingPromotion() const;

    void OnClick_Shop(eGoodsType type);

    void OnCreate() override;
    void Focus(bool isNew) override;

    Ref<GoodsInfoController> Gold_Controller, Gem_Controller, Shard_Controller;
    Ref<GoodsInfoController> EventPromotinNormal_Controller, EventPromotinHigh_Controller;
    Ref<SceneObject> Parent_EventPromotionGoods;
    Ref<Widget> row;
    FIELDS_AFTER(HeaderBar, Gold_Controller, Gem_Controller, Shard_Controller, EventPromotinNormal_Controller,
                 EventPromotinHigh_Controller, Parent_EventPromotionGoods, row)
    METHODS(OnClick_Shop)

private:
    void ShowShardUI();
    void OnUpdatePromotionGoods();
    void OnFinishMoneyAnim();
    void PlaceRow() const;

public:
    // Not called by the game itself.
    void Set_PromotionEffectStartPos(bool isNormal, Vec3 position) const;
    void PlayPromotionAnim_Result(eEventTokenType type, int32_t total, Vec3 from);
    static std::vector<std::string_view> ScreensWithRule();  // the classes that LayoutFor knows by name
};
