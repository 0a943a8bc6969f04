/*
 * Stops the skill's effect when the next pitch is readied, and gives the runner's display an icon
 * while the skill raises his chance to steal.
 */
#include "Script/Match/Ball/Skill/KXSkillStealUpAfterHit.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Players/KXPlayerInfo.h"

void KXSkillStealUpAfterHit::StepListener(KXAction* action, eGameStep, eGameStep next) {
    if (next == eGameStep::InPlayReady) action->StopSkillEffect(eCommonEffect::FX_Skill_Bertil_01);
}

std::string_view KXSkillStealUpAfterHit::RunnerUIEffect(KXPlayerInfo* info) {
    return info->GetStealingSkillForStealPercent() > 0 ? "FX_Skill_Bertil_Icon" : "";
}
