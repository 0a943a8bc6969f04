#include "Script/UI/Events/ChestTooltip.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/UI/Controls/Control_ChestContent.h"
#include "Script/UI/Widgets/UntilTouched.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"

using namespace ClientGameData;

const StaticData::sd_RewardChest& ChestTooltip::ChestOf(eChestType type) {
    return TableOf<RewardBoxTable>().Get_RewardBoxInfo(type, Model<SeasonInfo>().Get_MyLeagueTier());
}

// The sheet follows the chest sideways, within this widget's width.
void ChestTooltip::Toggle(const StaticData::sd_RewardChest& chest, Vec3 position) {
    if (!sheet->Open()) return;
    const SceneObject& shown = sheet->Object();
    const float reach = static_cast<float>(Object().Get<Widget>()->Width() - shown.Get<Widget>()->Width()) / 2;
    sheet->Place().SetLocalPosition({std::clamp(Place().ToLocal(position).x, -reach, reach), 0, 0});
    m_content->Set_Box(chest, shown.Get<Panel>()->depth, false);
}

void ChestTooltip::HideTooltip() { sheet->Close(); }
bool ChestTooltip::IsShown() const { return sheet->Object().ActiveSelf(); }

DESCRIBE(ChestTooltip)
