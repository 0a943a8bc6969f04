#include "Script/UI/Events/ChestTooltip.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/UI/Controls/Control_ChestContent.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"

using namespace ClientGameData;

const StaticData::sd_RewardChest& ChestTooltip::ChestOf(eChestType type) {
    return TableOf<RewardBoxTable>().Get_RewardBoxInfo(type, Model<SeasonInfo>().Get_MyLeagueTier());
}

// The sheet follows the chest sideways, within this widget's width.
void ChestTooltip::ShowAt(const StaticData::sd_RewardChest& chest, Vec3 position) {
    SceneObject& sheet = m_content->Object();
    const float reach = static_cast<float>(Object().Get<Widget>()->Width() - sheet.Get<Widget>()->Width()) / 2;
    sheet.place.SetLocalPosition({std::clamp(Place().ToLocal(position).x, -reach, reach), 0, 0});
    sheet.SetActive(true);
    m_content->Set_Box(chest, sheet.Get<Panel>()->depth, false);
}

void ChestTooltip::HideTooltip() { m_content->Object().SetActive(false); }

DESCRIBE(ChestTooltip)
