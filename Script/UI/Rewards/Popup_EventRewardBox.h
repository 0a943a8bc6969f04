#pragma once
// What one of an event's two chests holds, with its featured player and its price in tokens.
#include "Script/UI/Framework/BaseUI.h"

class CardInfo;
class MenuButton;
namespace StaticData {
struct sd_PlayerCard;
struct sd_RewardChest;
}  // namespace StaticData
namespace engine {
class Label;
class Sprite;
class TextureWidget;
}  // namespace engine

class Popup_EventRewardBox : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Event/Popup_EventRewardInfo", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    NAMED_ENUM(eRetunType, None = 0, BoxOpen)

    // Needs a running event. Only the two buttons call `onClose`; the back key does not.
    void Set(std::string_view title, int32_t playerIdn, bool isNormalPromotionChest, Callback<eRetunType> onClose);

    void OnClick_BoxOpen() { Close(eRetunType::BoxOpen); }
    void OnClick_Close() { Close(eRetunType::None); }

    std::vector<Ref<CardInfo>> gradeLines;  // from Common to Legendary
    Ref<TextureWidget> Texture_Player;
    Ref<Sprite> Sprite_Chest, Sprite_EventCoin;
    Ref<Label> Label_Title, Label_PlayerCount, Label_PlayerGetRate, Label_TotalCardCount, Label_GoldCount,
        Label_GemCount;
    Ref<SceneObject> Go_PlayerGetRate, Parent_Gem;
    Ref<MenuButton> buy;
    FIELDS_AFTER(BaseUI, gradeLines, Texture_Player, Sprite_Chest, Sprite_EventCoin, Label_Title, Label_PlayerCount,
                 Label_PlayerGetRate, Label_TotalCardCount, Label_GoldCount, Label_GemCount, Go_PlayerGetRate,
                 Parent_Gem, buy)
    METHODS(OnClick_BoxOpen, OnClick_Close)

private:
    void ShowContents(const StaticData::sd_RewardChest& chest, eCardGrade featuredGrade) const;
    void ShowFeatured(const StaticData::sd_RewardChest& chest, const StaticData::sd_PlayerCard& card) const;
    void Close(eRetunType how);

    Callback<eRetunType> OnClose;
};
