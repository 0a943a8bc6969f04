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

const StaticData::sd_Badge* BadgeOf(int worldRank) {
    constexpr int LastRank = 1000;
    if (worldRank < 1 || worldRank > LastRank) return nullptr;
    const auto* reward = TableOf<WorldClassTable>().Get_RankRewardInfoByRank(worldRank);
    if (!reward) return nullptr;
    for (const auto& item : reward->ProvideItems)
        if (item->itemType == pe_ItemType::Badge && !item->itemIDNs.empty())
            return TableOf<ProfileTable>().Get_BadgeData(static_cast<int>(ReadInt(item->itemIDNs.front()).value_or(0)));
    return nullptr;
}

}  // namespace

void PlayerNickName::Set(bool hasGoldenPass, std::string_view name, int worldRank, bool isMyTeam) {
    const bool isGold = hasGoldenPass && m_labelGold;
    for (Label* label : {m_label.Get(), m_labelGold.Get()}) {
        if (!label) continue;
        label->Object().SetActive((label == m_labelGold.Get()) == isGold);
        label->SetText(Harmless(name));
    }
    if (m_label) m_label->color = isMyTeam ? m_colorMy : m_colorOther;
    const StaticData::sd_Badge* badge = m_goRank ? BadgeOf(worldRank) : nullptr;
    Show(m_goRank, badge != nullptr);
    if (badge) KXUtil::Set_Badge(badge, m_goRank->Get<Sprite>());
    Write(m_labelRank, worldRank);
    Reposition();
}

void PlayerNickName::Set_Me() {
    using namespace ClientGameData;
    Set(Model<SeasonInfo>().IsGoldenPass(), Single::Login()->MyTeamName, Model<WorldClass>().PrevSeasonMyRank, true);
}

void PlayerNickName::SetPivot(Pivot pivot) {
    for (Widget* widget : Object().AllDown<Widget>(true)) widget->pivot = pivot;
    Reposition();
}

void PlayerNickName::Reposition() {
    if (auto* line = Object().Get<Strip>()) line->Arrange();
    m_pOnReposition();
}

DESCRIBE(PlayerNickName)
