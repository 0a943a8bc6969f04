#include "Script/UI/Widgets/PlayerNickName.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/Records/LoginRecord.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/MarkUp.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Strip.h"

namespace {

const StaticData::sd_Badge* BadgeOf(int iWorldRank) {
    constexpr int LastRank = 1000;
    if (iWorldRank < 1 || iWorldRank > LastRank) return nullptr;
    const auto* pReward = TableOf<WorldClassTable>().Get_RankRewardInfoByRank(iWorldRank);
    if (!pReward) return nullptr;
    for (const auto& pItem : pReward->ProvideItems)
        if (pItem->itemType == pe_ItemType::Badge && !pItem->itemIDNs.empty())
            return TableOf<ProfileTable>().Get_BadgeData(
                static_cast<int>(ReadInt(pItem->itemIDNs.front()).value_or(0)));
    return nullptr;
}

}  // namespace

void PlayerNickName::Set(bool bGoldenPass, std::string_view strName, int iWorldRank, bool bMyTeam) {
    const bool bGold = bGoldenPass && m_labelGold;
    for (Label* pLabel : {m_label.Get(), m_labelGold.Get()}) {
        if (!pLabel) continue;
        pLabel->Object().SetActive((pLabel == m_labelGold.Get()) == bGold);
        pLabel->SetText(Harmless(strName));
    }
    if (m_label) m_label->color = bMyTeam ? m_colorMy : m_colorOther;
    const StaticData::sd_Badge* pBadge = m_goRank ? BadgeOf(iWorldRank) : nullptr;
    Show(m_goRank, pBadge != nullptr);
    if (pBadge) KXUtil::Set_Badge(pBadge, m_goRank->Get<Sprite>());
    Write(m_labelRank, iWorldRank);
    Reposition();
}

void PlayerNickName::Set_Me() {
    using namespace ClientGameData;
    Set(Model<SeasonInfo>().IsGoldenPass(), Single::Login()->MyTeamName, Model<WorldClass>().PrevSeasonMyRank, true);
}

void PlayerNickName::SetPivot(Pivot ePivot) {
    for (Widget* pWidget : Object().AllDown<Widget>(true)) pWidget->pivot = ePivot;
    Reposition();
}

void PlayerNickName::Reposition() {
    if (auto* pLine = Object().Get<Strip>()) pLine->Arrange();
    m_pOnReposition();
}

DESCRIBE(PlayerNickName)
