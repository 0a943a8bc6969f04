#pragma once
// Celebrates the player's new level and tells what it adds to all his cards. A touch ends the motion, the next one the
// screen.
#include "Script/UI/Framework/BaseUI.h"

class KeyMotion;
class ListBox;
namespace engine {
class Label;
class Sprite;
class Widget;
}  // namespace engine

class UserLevelUp : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/UserLevelUp", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void Set(int32_t newLevel);
    void OnClick_Next();

    void OnFrame() override;

    Ref<Sprite> source;  // the toy, in the player's own uniform
    Ref<Label> level;
    Ref<engine::Widget> facts;  // follow the motion
    Ref<ListBox> bonuses;
    Ref<KeyMotion> motion;
    FIELDS_AFTER(BaseUI, source, level, facts, bonuses, motion)
    METHODS(OnClick_Next)
};

class UserLevelUpRow : public Control {
public:
    Ref<Sprite> icon;
    Ref<Label> stat, gain;
    FIELDS_AFTER(Control, icon, stat, gain)
};
