#pragma once
// One row of the gift box: the gift's text, what it gives, the time that it has left, and its claim or its shortcut.
#include "engine/ui/Screen.h"

class MenuButton;
namespace PacketData {
struct pd_GiftInfo;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class GiftBoxCard : public ScreenPart {
public:
    using Gift = std::shared_ptr<PacketData::pd_GiftInfo>;

    void Set(Gift gift, Callback<> hideGiftUI);
    void OnClick_Claim();
    void OnClick_ShortCut();
    void OnFrame() override;

    Ref<SceneObject> go_Read, go_ShortCut;
    Ref<MenuButton> go_Claim;
    Ref<Sprite> sprite_rewardicon;
    Ref<Label> label_amount, label_title, label_msg, label_ramnanttime;
    FIELDS_AFTER(ScreenPart, go_Read, go_ShortCut, go_Claim, sprite_rewardicon, label_amount, label_title, label_msg,
                 label_ramnanttime)
    METHODS(OnClick_Claim, OnClick_ShortCut)

private:
    Gift m_pd_GiftInfo;
    Callback<> Action_HideGiftUI;
    bool m_isAsking = false;
};
