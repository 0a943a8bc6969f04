#pragma once
// All rewards of the world ranking, by ranges of ranks.
#include "Script/UI/Framework/BaseUI.h"

class ListBox;

class Popup_WorldReward : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Pvp/Popup_WorldReward", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void Focus(bool isNew) override;

    Ref<ListBox> rows;
    FIELDS(rows)
};
