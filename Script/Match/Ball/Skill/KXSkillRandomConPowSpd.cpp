/*
 * Stops both batting effects of the skill once a hit or a walk is played, if the player's side is
 * at bat; other steps leave them running.
 */
#include "Script/Match/Ball/Skill/KXSkillRandomConPowSpd.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

using enum eGameStep;

void KXSkillRandomConPowSpd::StepListener(KXAction* action, eGameStep, eGameStep next) {
    if ((next != HitsPlay && next != FourBallPlay) || !MatchNow::Attacks(*action->Info())) return;
    action->StopSkillEffect(eCommonEffect::FX_Skill_Imre_01);
    action->StopSkillEffect(eCommonEffect::FX_Skill_Imre_02);
}
