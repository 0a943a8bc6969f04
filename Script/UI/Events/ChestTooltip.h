#pragma once
// Shows what a chest may hold above the chest that was touched, until the next touch or key.
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class Control_ChestContent;
namespace StaticData {
struct sd_RewardChest;
}

class ChestTooltip : public ScreenPart {
public:
    static const StaticData::sd_RewardChest& ChestOf(eChestType type);  // as the player's league has it

    // `position`: the chest's, in the world.
    void ShowAt(const StaticData::sd_RewardChest& chest, Vec3 position);
    void HideTooltip();

    void OnEnable() override { HideTooltip(); }

    Ref<Control_ChestContent> m_content;
    FIELDS_AFTER(ScreenPart, m_content)
};
