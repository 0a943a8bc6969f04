#include "Script/UI/Controls/ChestSummary.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/KXUtil.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Sprite.h"

std::string ChestSummary::Range(int least, int most) {
    return Format(least == most ? "{0:n0}" : "{0:n0}~{1:n0}", least, most);
}

void ChestSummary::Set(const StaticData::sd_RewardChest& chest) {
    const auto type = KXUtil::StringToEnum<eChestType>(chest.ChestType);
    Write(m_chestName, KFSLocalization::GetChest(type));
    if (m_chest) m_chest->sprite = KXUtil::Get_BoxSpriteName(KXUtil::PicturedChest(type));
    Write(m_goldRange, Range(chest.GoldMin, chest.GoldMax));
    if (m_goldRange) Show(m_goldRange->Object().Parent(), chest.GoldMax > 0);
    Write(m_gemRange, Range(chest.DiaPer < chest.Certain ? 0 : chest.DiaMin, chest.DiaMax));
    Show(m_gems, chest.DiaPer > 0);
    Show(m_goods, chest.GoldMax > 0 || chest.DiaPer > 0);

    int total = 0;
    size_t line = 0;
    for (const eCardGrade grade : {eCardGrade::Common, eCardGrade::Rare, eCardGrade::Epic, eCardGrade::Legendary}) {
        const int count = chest.GetAcquireCardCount(grade, true);
        total += count;
        if (line >= m_sureCards.size()) continue;
        SceneObject* sure = m_sureCards[line++];
        Show(sure, count > 0);
        Write(sure->GetDown<Label>(true), Format("x{0:n0}", count));
    }
    Write(m_cardTotal, Format("x{0:n0}", total));
    if (auto* lines = Object().GetDown<Grid>(true)) lines->Reposition();
}

DESCRIBE(ChestSummary)
