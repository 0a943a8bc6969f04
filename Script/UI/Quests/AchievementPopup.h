#pragma once
// The part of the achievement screen that shows one step's reward, and collects it when the step is complete.
#include "engine/ui/Screen.h"

namespace StaticData {
struct sd_Achievement;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class AchievementPopup : public ScreenPart {
public:
    // `onHide` is told whether the player has chosen to collect.
    void Set(const StaticData::sd_Achievement& step, bool canGet, const Sprite& icon, Callback<bool> onHide);
    void OnClick_Collect() { Close(true); }
    void OnClick_Close() { Close(false); }

    Ref<Sprite> sprite_reward, sprite_achieveicon;
    Ref<Label> label_name, label_goal, label_rewardname, label_desc;
    std::vector<Ref<SceneObject>> gos_button;  // to close; to collect
    Ref<SceneObject> go_completeEffect;
    FIELDS_AFTER(ScreenPart, sprite_reward, sprite_achieveicon, label_name, label_goal, label_rewardname, label_desc,
                 gos_button, go_completeEffect)
    METHODS(OnClick_Collect, OnClick_Close)

private:
    void Close(bool isCollect);

    Callback<bool> OnHide;
};
