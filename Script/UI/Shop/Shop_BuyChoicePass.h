#pragma once
// The choice between the season's golden pass and its platinum pass, or the upgrade from one to the other.
#include "Script/Records/Enums.h"
#include "Script/UI/Framework/BaseUI.h"

class GoldenPassIcon;
class MenuButton;
class TimerUI;
namespace engine {
class Label;
}

class Shop_BuyChoicePass : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Shop/Shop_BuyChoicePass", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<Label> label_Title, label_PlatinumPassName;
    Ref<TimerUI> m_ends;
    Ref<GoldenPassIcon> GoldenPassIcon_Golden, GoldenPassIcon_Platinum;
    std::vector<Ref<SceneObject>> m_goldenPerks;  // each has the looks Normal and Owned
    Ref<MenuButton> button_Golden, button_Platinum;
    FIELDS_AFTER(BaseUI, label_Title, label_PlatinumPassName, m_ends, GoldenPassIcon_Golden, GoldenPassIcon_Platinum,
                 m_goldenPerks, button_Golden, button_Platinum)
    METHODS(OnClick_BuyGolden, OnClick_BuyPlatinum, OnClick_Info)

    void Set(Callback<> onFinishBuy);  // runs when a payment has been made or has failed; the popup then closes

    void OnClick_BuyGolden() { Buy_Pass(PacketData::ePassCategory::SeasonPass); }
    void OnClick_BuyPlatinum();
    void OnClick_Info();

private:
    void Buy_Pass(PacketData::ePassCategory category);

    Callback<> OnFinish_Buy;
};
