#pragma once
// What each rank earns at the season's end. The tier of the player's present rank is marked.
#include "Script/UI/Framework/BaseUI.h"

class ListBox;

class VexorLeague_RankingReward : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/VexorLeague/Vexor_RankReward", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void Focus(bool isNew) override;

    Ref<ListBox> m_rows;
    FIELDS(m_rows)
};
