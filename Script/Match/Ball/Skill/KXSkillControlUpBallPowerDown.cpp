#include "Script/Match/Ball/Skill/KXSkillControlUpBallPowerDown.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eGameStep;

void KXSkillControlUpBallPowerDown::StepListener(KXAction* action, eGameStep, eGameStep next) {
    constexpr eGameStep EndingSteps[] = {FourBallPlay, StrikeOut, StrikeChange, HitsPlay, ChangeInning};
    if (std::ranges::count(EndingSteps, next)) action->StopSkillEffect(eCommonEffect::FX_Skill_Hesketh_01);
    if (!IsOnCondition(action->Info())) RecordOf(action).SetSkillRecord(eSkillRecord::Hesketh_Braced, 0);
}
