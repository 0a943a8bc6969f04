#pragma once
// While the score is tied all of the player's stats are higher. In the field he shows it by an effect of its own.
#include "Script/Match/Ball/Skill/KXSkill.h"

class KXSkillTieStatThrowRunspeedUp : public KXSkill {
public:
    eCommonEffect GetSkillEffect(KXPlayerInfo* info, eEffectActive trigger, eCommonEffect effect) override;
};
