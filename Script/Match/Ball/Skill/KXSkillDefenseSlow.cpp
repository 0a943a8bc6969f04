#include "Script/Match/Ball/Skill/KXSkillDefenseSlow.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"

void KXSkillDefenseSlow::StepListener(KXAction* action, eGameStep, eGameStep next) {
    if (next != eGameStep::InPlayReady || !action->Actor->IsAction<KXActionDefender>()) return;
    action->StopSkillEffect(eCommonEffect::FX_Skill_Lev_03);
    action->PlayEffectTogether(eCommonEffect::FX_Skill_Lev_03);
}
