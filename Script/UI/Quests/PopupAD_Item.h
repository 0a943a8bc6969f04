#pragma once
// One step of the ladder of rewarded adverts: its reward, and the button that plays the video or takes a reward that
// waits.
#include "Script/UI/Quests/AdvertStep.h"
#include "engine/ui/Screen.h"

class MenuButton;
namespace PacketData {
struct pd_OutGameAdsReward;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class PopupAD_Item : public ScreenPart {
public:
    // hideReward: a question mark stands for the reward until its video has been watched.
    void Set(const PacketData::pd_OutGameAdsReward& reward, bool hideReward);
    void OnClick_ViewAD();

    Ref<Sprite> Sprite_Item;
    Ref<Label> Label_Count, Label_ItemType, label_step;
    Ref<MenuButton> button_ViewAD;
    FIELDS_AFTER(ScreenPart, Sprite_Item, Label_Count, Label_ItemType, label_step, button_ViewAD)
    METHODS(OnClick_ViewAD)

private:
    static Routine<> IShowAD(AdvertStep step, bool skipAD);
    static Routine<> GetItemResult(AdvertStep::Status status, DateTime startedAt);

    AdvertStep m_step;
    RoutineHandle m_watching;  // goes on when the screen closes, so that the reward isn't lost
};
