#pragma once
// What a win brings in one league: its four kinds of chests, gold and extra trophies. A tap on a chest lists what it
// may hold.
#include "Script/Records/Enums.h"
#include "Script/UI/Controls/Control_Base.h"

class Control_ChestContent;
namespace StaticData {
struct sd_RewardChest;
}
namespace engine {
class Label;
}

class Control_WinningReward : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "Control_WinningReward", Path = "UI/Prefab/Pvp/WinningReward";

    struct ChestSlot {
        Ref<Label> count;          // of the cards that the chest surely holds
        Ref<SceneObject> tooltip;  // the place of its contents
        FIELDS(count, tooltip)
    };

    void Set(int tier);

    void OnClickChest_Common() { OnClickChest(eChestType::Common_Chest); }
    void OnClickChest_Rare() { OnClickChest(eChestType::Rare_Chest); }
    void OnClickChest_Epic() { OnClickChest(eChestType::Epic_Chest); }
    void OnClickChest_Legendary() { OnClickChest(eChestType::Legendary_Chest); }
    void OnDisable() override { HideChestInfo(); }

    std::vector<ChestSlot> chests;  // from Common to Legendary
    Ref<Label> m_LabelVictoryGold, m_Label_TrophyBoostCount;
    Ref<SceneObject> m_Go_TrophyBoost, m_Go_ChestBoost, m_Go_GetChestBoost;
    FIELDS_AFTER(Control_Base, chests, m_LabelVictoryGold, m_Label_TrophyBoostCount, m_Go_TrophyBoost, m_Go_ChestBoost,
                 m_Go_GetChestBoost)
    METHODS(OnClickChest_Common, OnClickChest_Rare, OnClickChest_Epic, OnClickChest_Legendary)

private:
    void OnClickChest(eChestType kind);
    void HideChestInfo();
    const ChestSlot& SlotOf(eChestType kind) const;
    const StaticData::sd_RewardChest* ChestOf(eChestType kind) const;

    std::vector<const StaticData::sd_RewardChest*> mListRewardChest;
    Ref<Control_ChestContent> mSpawnedChestInfo;
    eChestType mSelectChestInfo = eChestType::Common_Chest;
};
