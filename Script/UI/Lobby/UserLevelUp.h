#pragma once
// Tells the player his new level and what it adds to all his cards.
#include "Script/UI/Notices/NoticeUI.h"

class ListBox;

class UserLevelUp : public NoticeUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/UserLevelUp", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void Set(int32_t level);

    Ref<ListBox> bonuses;
    FIELDS_AFTER(NoticeUI, bonuses)
};

class UserLevelUpRow : public Control {
public:
    Ref<Label> stat, gain;
    FIELDS_AFTER(Control, stat, gain)
};
