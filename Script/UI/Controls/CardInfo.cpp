#include "Script/UI/Controls/CardInfo.h"

#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void CardInfo::Set(eCardGrade grade, const StaticData::sd_RewardChest& chest, eShow show) {
    const int count = chest.GetAcquireCardCount(grade, false), rate = chest.GetRate(grade);
    if (count <= 0 || rate <= 0) return Hide();
    Set(grade, count, static_cast<float>(rate) / chest.RatePerPercent, show);
}

void CardInfo::Set(eCardGrade grade, int count, float ratePercent, eShow show) {
    Target->SetActive(true);
    m_icon->sprite = KXUtil::Get_GradeSmallCardSpriteName(grade);
    m_count->SetText(Format(show == eShow::Plus ? "+{0:n0}" : "{0:n0}", count));
    m_rate->SetText(show == eShow::Plus ? "" : Format(show == eShow::Point ? "{0:F1}%" : "{0}%", ratePercent));
}

DESCRIBE(CardInfo)
