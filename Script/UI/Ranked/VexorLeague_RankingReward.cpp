#include "Script/UI/Ranked/VexorLeague_RankingReward.h"

#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "Script/UI/Ranked/VexorLeague_RankingRewardSlot.h"

using namespace Ranked;

void VexorLeague_RankingReward::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    const auto& tiers = Table().Rewards();
    const auto* own = Table().RewardFor(League().MyRank, League().Total_week_member);
    const SceneObject* ownRow = nullptr;
    m_rows->Fill<VexorLeague_RankingRewardSlot>(tiers.size(), [&](VexorLeague_RankingRewardSlot& row, size_t i) {
        row.Set(i > 0 ? &tiers[i - 1] : nullptr, tiers[i]);
        row.Refresh_MyReward(&tiers[i] == own);
        if (&tiers[i] == own) ownRow = &row.Object();
    });
    ownRow ? m_rows->ScrollTo(*ownRow) : m_rows->ScrollToStart();
}

DESCRIBE(VexorLeague_RankingReward)
