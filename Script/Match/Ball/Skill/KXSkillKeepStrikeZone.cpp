/*
 * Takes the ordinary strike zone off the screen while this player bats for the user, and puts up
 * the skill's marker on the listed steps. EnterReady only hides.
 */
#include "Script/Match/Ball/Skill/KXSkillKeepStrikeZone.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eGameStep;

void KXSkillKeepStrikeZone::StepListener(KXAction* action, eGameStep, eGameStep next) {
    constexpr eGameStep ShowingSteps[] = {InPlayReady, eGameStep::Pitching, CatcherCatch, DecisionStrike, DecisionBall};
    const bool shows = std::ranges::count(ShowingSteps, next) > 0;
    if ((!shows && next != EnterReady) || !IsNowHitter(action->Info()) || !IsUserBatting()) return;
    KXUIStrikeZone& zone = *Single::StrikeZone();
    zone.SetActiveToObject(eZoneObject::Zone, false);
    // Area 1 has precedence: while it is up, area 2 is not turned on.
    if (shows && !zone.IsObjectActivated(eZoneObject::HokuSkillArea1))
        zone.SetActiveToObject(eZoneObject::HokuSkillArea2, true);
}
