/*
 * Fills the view for one tier and keeps at most one chest tooltip open. Set stores the tier's
 * chests, which later taps search by kind, so it has to come before a tap can show anything.
 * OnClickChest goes through HideChestInfo before it takes a new tooltip from the pool, and
 * OnDisable gives back one that is still open.
 */
#include "Script/UI/Leagues/Control_WinningReward.h"

#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/UI/Controls/Control_ChestContent.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "engine/ui/Label.h"

using namespace LeagueUI;

namespace {

// In the order of `chests`: SlotOf turns a kind's position here into the index there, so
// Epic_Chest is slot 2.
constexpr eChestType Kinds[] = {eChestType::Common_Chest, eChestType::Rare_Chest, eChestType::Epic_Chest,
                                eChestType::Legendary_Chest};

int SureCards(const StaticData::sd_RewardChest& chest) {
    int count = 0;
    for (eCardGrade grade : {eCardGrade::Common, eCardGrade::Rare, eCardGrade::Epic, eCardGrade::Legendary})
        count += chest.GetAcquireCardCount(grade, true);
    return count;
}

}  // namespace

void Control_WinningReward::Set(int tier) {
    mListRewardChest = TableOf<RewardBoxTable>().Get_RewardBoxInfoByTire(tier);
    for (const eChestType kind : Kinds)
        if (const auto* chest = ChestOf(kind)) SlotOf(kind).count->SetText(Format("x{0}", SureCards(*chest)));

    m_LabelVictoryGold->SetText(Format("x {0}", KXUtil::GetVictoryGold(tier)));
    const int boost = TableOf<BoostTable>().Get_TrophyBoost(SeasonID(), tier).TrophyBoostReward;
    m_Go_TrophyBoost->SetActive(boost > 0);
    m_Label_TrophyBoostCount->SetText(Format("X{0}", boost));
    m_Go_ChestBoost->SetActive(tier > 1);
    m_Go_GetChestBoost->SetActive(Season().Get_MyHighLeagueTier() >= tier);
}

void Control_WinningReward::OnClickChest(eChestType kind) {
    // Read before HideChestInfo empties the member. A second tap on the same chest only closes it;
    // a tap on another one closes the first and opens its own.
    const bool wasShown = mSpawnedChestInfo && mSelectChestInfo == kind;
    HideChestInfo();
    mSelectChestInfo = kind;
    const StaticData::sd_RewardChest* chest = ChestOf(kind);
    if (wasShown || !chest) return;
    mSpawnedChestInfo = Control_Base::Get<Control_ChestContent>(SlotOf(kind).tooltip);
    // One above the panel that this view is drawn in, so that the view doesn't cover it.
    mSpawnedChestInfo->Set_Box(*chest, Object().GetUp<Panel>()->DrawDepth() + 1, false);
}

void Control_WinningReward::HideChestInfo() {
    // Emptying the member first makes a second call do nothing, so a tooltip isn't returned twice.
    if (const Ref<Control_ChestContent> tooltip = std::exchange(mSpawnedChestInfo, {})) tooltip->ReturnPool();
}

const Control_WinningReward::ChestSlot& Control_WinningReward::SlotOf(eChestType kind) const {
    return chests.at(static_cast<size_t>(std::ranges::find(Kinds, kind) - Kinds));
}

const StaticData::sd_RewardChest* Control_WinningReward::ChestOf(eChestType kind) const {
    const auto found = std::ranges::find(mListRewardChest, NameOf(kind), &StaticData::sd_RewardChest::ChestType);
    return found == mListRewardChest.end() ? nullptr : *found;
}

DESCRIBE(Control_WinningReward::ChestSlot)
DESCRIBE(Control_WinningReward)
