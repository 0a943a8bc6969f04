#pragma once
// Asks before the character package is bought: the chest's contents, its fixed card and the price.
#include "Script/UI/Controls/BoxCommomUIControl.h"

class Control_PlayerCard;
class MenuButton;
namespace StaticData {
struct sd_PlayerCard;
}

class Popup_Package : public BoxCommomUIControl {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Shop/Package/Popup_Package", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<Label> m_name, m_LabelBoxLeague, m_LabelCount;
    Ref<Sprite> m_picture;
    Ref<SceneObject> m_ParentPlayerCardPos;
    Ref<MenuButton> m_buy;
    FIELDS_AFTER(BoxCommomUIControl, m_name, m_LabelBoxLeague, m_LabelCount, m_picture, m_ParentPlayerCardPos, m_buy)
    METHODS(OnClickBuy)

    // The answer is false when the popup closes in any other way than by its buy button. The price is in gems.
    Answer<bool> Show(const StaticData::sd_PlayerCard& card, const StaticData::sd_RewardChest& chest, int price);
    static Routine<bool> Ask(const StaticData::sd_PlayerCard* card, const StaticData::sd_RewardChest* chest, int price);

    void OnClickBuy();
    void OutFocus(bool isHide) override;

private:
    void ReturnCard();

    Answer<bool> TaskConfrim;
    Ref<Control_PlayerCard> mControl_PlayerCard;
};
