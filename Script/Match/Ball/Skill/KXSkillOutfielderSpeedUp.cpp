/*
 * Writes a speed percentage into the records of the three outfielders when a batted ball comes
 * into play and 0 when that play ends, provided the holder's side is in the field.
 */
#include "Script/Match/Ball/Skill/KXSkillOutfielderSpeedUp.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

namespace {
bool IsBattedBall(eGameStep step) { return step == eGameStep::FoulPlay || step == eGameStep::HitsPlay; }
}  // namespace

void KXSkillOutfielderSpeedUp::StepListener(KXAction* action, eGameStep before, eGameStep next) {
    using enum eDefensePosition;
    if ((!IsBattedBall(before) && !IsBattedBall(next)) || !MatchNow::Defends(*action->Info())) return;
    // Going from one batted-ball step to the other keeps the percentage; it drops to 0 only when
    // the next step is neither.
    const int percent = IsBattedBall(next) ? Special(action->Info(), 1) : 0;
    for (eDefensePosition position : {FIELDER_LEFT, FIELDER_CENTER, FIELDER_RIGHT})
        if (const KXActor* outfielder = Single::Engine()->GetActorToDefender(position))
            outfielder->Info()->SkillRecordInfo.SetSkillRecord(eSkillRecord::OutfielderSpeedUp, percent);
}
