#include "Script/UI/Controls/Control_ChestContent.h"

#include "Script/UI/Controls/CardInfo.h"
#include "Script/UI/Controls/ChestSummary.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

void Control_ChestContent::Set_Box(const StaticData::sd_RewardChest& chest, int panelDepth, bool lightColor) {
    m_summary->Set(chest);
    int grade = static_cast<int>(eCardGrade::Common);
    for (CardInfo* line : m_grades) line->Set(static_cast<eCardGrade>(grade++), chest, CardInfo::eShow::Percent);
    for (Panel* panel : Object().AllDown<Panel>(true)) panel->depth = panelDepth;
    Object().Get<StateLooks>()->Set(lightColor ? "Light" : "Dark");
    for (Label* label : Object().AllDown<Label>(true)) label->color = m_summary->m_chestName->color;
}

DESCRIBE(Control_ChestContent)
