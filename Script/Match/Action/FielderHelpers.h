#pragma once
// Short forms that the sources of the fielders' actions share. Nothing outside them includes this.
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace FielderHelpers {
constexpr float HardHit = 26;       // metres a second: nothing for the pitcher
constexpr float OnBase = 1.5f;      // metres from the base: he holds it
constexpr float StepAndArm = 1.9f;  // metres that he reaches from the base
inline KXBall* Ball() { return Single::Engine()->GetCurrentBall(); }
inline bool IsOutfielder(const KXPlayerInfo* info) { return info->eGroupPosition() == eGroupPosition::OutFielder; }
inline bool IsFrom(eStateToDefender state, eStateToDefender first, eStateToDefender last) {
    return state >= first && state <= last;
}
inline bool IsFrom(int stateID, eStateToDefender first, eStateToDefender last) {
    return IsFrom(static_cast<eStateToDefender>(stateID), first, last);
}
// The motions of one kind follow each other in the table: high, middle, low.
inline eStateToDefender After(eStateToDefender first, int steps) {
    return static_cast<eStateToDefender>(static_cast<int>(first) + steps);
}
inline float BodyHeight(const KXPlayerInfo* info) { return static_cast<float>(info->iHeight()) * 0.01f; }  // metres
inline float WayOfTic(float speed) { return speed / KXTimerKXT::TicsPerSecond; }

// Runners, by the base that they hold, claim or have left.
inline bool IsLineRunner(eBASE base) { return Single::GameState()->IsLineRunner(base); }
inline bool IsSafeRunner(eBASE base) { return Single::GameState()->IsSafeRunner(base); }
inline eEnterOrder LinePlayer(eBASE base) { return Single::GameState()->GetPlayerToLineBase(base); }
inline eEnterOrder MainSafePlayer(eBASE base) { return Single::GameState()->GetPlayerToMainSafeBase(base); }
inline eEnterOrder SafePlayer(eBASE base) { return Single::GameState()->GetPlayerToSafeBase(base); }
inline KXActionHitter* GetRunnerAction(eEnterOrder runnerID) {
    return Single::GameState()->IsRunner(runnerID) ? Single::Engine()->GetActionToAttacker(runnerID) : nullptr;
}

// The side on which something lies, by its signed angle against the way he faces: degrees, positive to the right.
enum class Quarter { Front, Right, Back, Left };
inline Quarter QuarterOf(float angle) {
    if (Abs(angle) <= 45) return Quarter::Front;
    if (Abs(angle) <= 135) return angle > 0 ? Quarter::Right : Quarter::Left;
    return Quarter::Back;
}

// The catch that he makes or feigns; or none.
inline CatchBallInfo* PlannedCatch(const KXActionDefender& fielder) {
    const KXGameState* state = Single::GameState();
    const eDefensePosition ownPosition = fielder.GetDefensePos();
    return fielder.m_bFakeCatch ? state->GetFakeCatchInfo(ownPosition) : state->GetCatchInfo(ownPosition);
}
}  // namespace FielderHelpers
