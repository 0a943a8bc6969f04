#pragma once
// The shop: one shelf with the packages on offer, then seven sections of cards. The cards sell by themselves.
#include "Script/UI/Framework/BaseUI.h"

class ListBox;
class MenuButton;
class Mono_SpeechBubble;
class PackageCard;
class Shop_Card;
class Shop_ReplaceBox;
class TimerUI;
namespace engine {
class Grid;
class Label;
}  // namespace engine
namespace Tcp::Session::Game {
struct ReconnectAck;
}

class Shop : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Shop/Shop", .UIType = eUIType::MainUI, .IsCheckBackKey = true};

    enum class MoveTarget { None = 0, Reset, Shard, Goods };  // where the shelf stands after opening
    enum class Section { Daily = 0, Chests, Gold, Gems, Uniforms, Emojis, Shards };

    // Both load the shard shop's lists first. An open shop only moves to the target.
    static void OpenShopUI(MoveTarget target);                     // and notes its packages as seen
    static Routine<> IOpenShopUI(MoveTarget target, bool waitUI);  // waitUI: it ends when the shop is closed
    static void RefreshShop(bool refresh);  // builds the shop anew: now, or when it next comes to the front

    const std::vector<Ref<Shop_Card>>& CardsOf(Section section) const { return dic_shop[static_cast<size_t>(section)]; }

    void OnClick_PromotionNavi();
    void OnClick_BoxPromotionNavi();
    void OnClick_ShardInfo();

    void OnCreate() override;
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;
    void OnLate() override;

    Ref<ListBox> m_shelf;
    Ref<Grid> m_GridPackage;
    std::vector<Ref<Grid>> m_arrUIGrid;  // by Section; each stands in its section's box
    Ref<Shop_ReplaceBox> mReplaceBox;
    Ref<TimerUI> timer_daily, timer_weekly, m_goldPromotionTimer, m_gemPromotionTimer, m_boxPromotionTimer;
    Ref<MenuButton> m_promotionNavi;
    Ref<SceneObject> m_boxPromotionNavi, m_GoSubscription_Kor;
    Ref<Label> m_boxSaleValue, m_boxNaviSaleValue, m_LabelProbabilityGuide;
    Ref<Mono_SpeechBubble> m_Bubble_ShardTip;
    FIELDS_AFTER(BaseUI, m_shelf, m_GridPackage, m_arrUIGrid, mReplaceBox, timer_daily, timer_weekly,
                 m_goldPromotionTimer, m_gemPromotionTimer, m_boxPromotionTimer, m_promotionNavi, m_boxPromotionNavi,
                 m_GoSubscription_Kor, m_boxSaleValue, m_boxNaviSaleValue, m_LabelProbabilityGuide, m_Bubble_ShardTip)
    METHODS(OnClick_PromotionNavi, OnClick_BoxPromotionNavi, OnClick_ShardInfo)

private:
    static constexpr size_t SectionCount = 7;

    void Set();
    void Set_Daily();
    void SetShopItems();
    void Set_Shard();
    void OnChangeShopPromotionData();
    void OnSaleEnded();
    void OnReconnected(const Tcp::Session::Game::ReconnectAck& answer);
    void OnExpireShop() { Hide(); }
    SceneObject& BoxOf(Section section) const;
    void ScrollToTarget();
    bool LiesAhead(const TimerUI& sale) const;
    void ShowNavigation() const;

    // Shop_Shelf.cpp: the packages
    void MakePackages();
    void AddServerPackages();
    void AddEventPackages();
    void AddEntrances();
    template<class T> T* AddPackage(T* card);
    void OnPackageEnded();
    void Set_ObjsPos();
    void HighlightFirstPackage() const;

    std::array<std::vector<Ref<Shop_Card>>, SectionCount> dic_shop;
    MoveTarget moveTarget = MoveTarget::None;
};
