#include "Script/UI/Events/ChestTooltip.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/UI/Controls/Control_ChestContent.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Touches.h"
#include "engine/ui/Widget.h"

using namespace ClientGameData;

const StaticData::sd_RewardChest& ChestTooltip::ChestOf(eChestType type) {
    return TableOf<RewardBoxTable>().Get_RewardBoxInfo(type, Model<SeasonInfo>().Get_MyLeagueTier());
}

void ChestTooltip::OnEnable() {
    HideTooltip();
    TheTouches().onPress.Add(Call<&ChestTooltip::OnPress>(this));
    TheTouches().onKey.Add(Call<&ChestTooltip::HideTooltip>(this));
}

void ChestTooltip::OnDisable() {
    TheTouches().onPress.RemoveOwner(this);
    TheTouches().onKey.RemoveOwner(this);
    BackKeyManager::Del_BackKeyActionOf(this);
}

void ChestTooltip::OnPress(SceneObject* /*pressed*/, bool begins) {
    if (!begins) return;
    m_dismissedAt = IsShown() ? std::optional(m_chestX) : std::nullopt;
    HideTooltip();
}

// The sheet follows the chest sideways, within this widget's width.
void ChestTooltip::Toggle(const StaticData::sd_RewardChest& chest, Vec3 position) {
    if (m_dismissedAt == position.x) return;
    m_chestX = position.x;
    SceneObject& sheet = m_content->Object();
    const float reach = static_cast<float>(Object().Get<Widget>()->Width() - sheet.Get<Widget>()->Width()) / 2;
    sheet.place.SetLocalPosition({std::clamp(Place().ToLocal(position).x, -reach, reach), 0, 0});
    sheet.SetActive(true);
    m_content->Set_Box(chest, sheet.Get<Panel>()->depth, false);
    BackKeyManager::Instance()->Add_BackKeyAction(Call<&ChestTooltip::HideTooltip>(this));
}

void ChestTooltip::HideTooltip() {
    m_content->Object().SetActive(false);
    BackKeyManager::Del_BackKeyActionOf(this);
}
bool ChestTooltip::IsShown() const { return m_content->Object().ActiveSelf(); }

DESCRIBE(ChestTooltip)
