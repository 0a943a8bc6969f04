#pragma once
// A small sheet with what a chest may hold.
#include "Script/UI/Controls/Control_Base.h"

class CardInfo;
class ChestSummary;
namespace StaticData {
struct sd_RewardChest;
}

class Control_ChestContent : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "Control_ChestContent", Path = "UI/Prefab/Control/Control_ChestContent";
    Ref<ChestSummary> m_summary;
    std::vector<Ref<CardInfo>> m_grades;  // from Common to Legendary
    FIELDS_AFTER(Control_Base, m_summary, m_grades)

    void Set_Box(const StaticData::sd_RewardChest& chest, int panelDepth, bool lightColor);
};
