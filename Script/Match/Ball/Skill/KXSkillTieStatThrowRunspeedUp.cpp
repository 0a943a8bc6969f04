/*
 * Puts the skill's own effect in place of the usual one for Activate_DefendHit and passes it
 * through for other triggers.
 */
#include "Script/Match/Ball/Skill/KXSkillTieStatThrowRunspeedUp.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Match/Players/KXPlayerInfo.h"

eCommonEffect KXSkillTieStatThrowRunspeedUp::GetSkillEffect(KXPlayerInfo*, eEffectActive trigger,
                                                            eCommonEffect effect) {
    return trigger == eEffectActive::Activate_DefendHit ? eCommonEffect::FX_Skill_Dov_02 : effect;
}
