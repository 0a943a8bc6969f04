#include "Script/UI/InGame/Hud/SkillInfoSide.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/Hud/InfoDrawer.h"
#include "Script/UI/InGame/Hud/StatCell.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/render/Theme.h"
#include "engine/ui/Sprite.h"

void SkillInfoSide::SetPlayer(const KXPlayerInfo& info, bool isBatter) {
    if (std::exchange(m_shownPlayer, info.PlayerSeq) != info.PlayerSeq)
        for (const auto& cell : stats) cell->Finish();
    Write(level, Format(KFSLocalization::Get("Ingame_Stat_Level"), info.GetLevel(MatchFacts::TakesBoost(info))));
    grade->sprite = "Bases." + NameOf(info.eCardGrade());
    role->sprite = isBatter ? "Bat" : "Mark.Ball";
    SetSkill(info);
    SetMarker(info);
}
void SkillInfoSide::SetSkill(const KXPlayerInfo& info) const {
    constexpr int IconSize = 64;
    const SkillData* data = info.Get_MySkillData();
    Show(skill, data != nullptr);
    Show(&skillDrawer->Object(), data != nullptr);
    if (!data) return;
    const std::string& custom = info.SkillRecordInfo.iCustomIcon;
    KXDataManagerKXT::Load_Texture_FromStreamingAsset(icon, IconSize,
                                                      "/SkillIcon/" + (custom.empty() ? data->Icon : custom) + ".png");
    const std::string hidden = KXSkill::GetHiddenSkillDescription(*data, info.eDefensePos);
    Write(skillName, KFSLocalization::Get(data->Name));
    Write(description, hidden.empty() ? KFSLocalization::Get(data->Description) : hidden);
}
void SkillInfoSide::SetMarker(const KXPlayerInfo& info) const {
    const bool helps = info.IsOnCondition();
    Show(marker, helps);
    skillName->color = ColorOf(helps ? "Mint" : "Mist");
}

void SkillInfoSide::ToggleSkill() { skillDrawer->Toggle(); }
void SkillInfoSide::ToggleStats() { statDrawer->Toggle(); }
void SkillInfoSide::OpenStatsBelow() {
    constexpr float Lower = 166;  // units
    statDrawer->Place().SetLocalPosition(statDrawer->Place().LocalPosition() - Axis::Up * Lower);
    m_skillDrawerAt = skillDrawer->Place().LocalPosition();
}
void SkillInfoSide::OnFrame() {
    statDrawer->held = std::any_of(stats.begin(), stats.end(), [](const auto& cell) { return cell->IsCounting(); });
    constexpr float HeightOfStats = 106;  // units, with the gap
    if (m_skillDrawerAt)
        skillDrawer->Place().SetLocalPosition(*m_skillDrawerAt -
                                              Axis::Up * (statDrawer->IsOpened() ? HeightOfStats : 0));
}

DESCRIBE(SkillInfoSide)
