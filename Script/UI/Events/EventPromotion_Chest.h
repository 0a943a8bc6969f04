#pragma once
// One of the event promotion's two chests, with its price in tokens. It shows the copies of the featured player that
// it is sure to hold, and the chance that it also draws a card of his grade.
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class MenuButton;
namespace engine {
class Label;
class Sprite;
class TextureWidget;
}  // namespace engine

class EventPromotion_Chest : public ScreenPart {
public:
    // `token` chooses the chest. `onWantsTokens` runs when the player has too few and agrees to get more.
    void Set(eEventTokenType token, Callback<> onWantsTokens);

    void OnClick_BuyChest();
    void OnClick_ChestInfo();

    Ref<Sprite> m_trunk, m_grade;
    Ref<TextureWidget> Texture_Player;
    Ref<Label> Label_ChestName, Label_Desc, Label_GetCount_Player, Label_GetRate_Player;
    Ref<MenuButton> m_buy;
    FIELDS_AFTER(ScreenPart, m_trunk, m_grade, Texture_Player, Label_ChestName, Label_Desc, Label_GetCount_Player,
                 Label_GetRate_Player, m_buy)
    METHODS(OnClick_BuyChest, OnClick_ChestInfo)

private:
    bool IsRare() const { return m_token == eEventTokenType::Rare; }
    int Cost() const;

    eEventTokenType m_token = eEventTokenType::Normal;
    Callback<> m_onWantsTokens;
};
