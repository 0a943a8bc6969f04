#pragma once
// Short forms that the sources of the fielders' actions share. Nothing outside them includes this.
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace FielderHelpers {
constexpr float HardHit = 26;  // metres a second: nothing for the pitcher
inline KXBall* Ball() { return Single::Engine()->GetCurrentBall(); }
inline bool IsOutfielder(const KXPlayerInfo* pInfo) { return pInfo->eGroupPosition() == eGroupPosition::OutFielder; }
inline bool IsFrom(eStateToDefender eState, eStateToDefender eFirst, eStateToDefender eLast) {
    return eState >= eFirst && eState <= eLast;
}
inline bool IsFrom(int iStateID, eStateToDefender eFirst, eStateToDefender eLast) {
    return IsFrom(static_cast<eStateToDefender>(iStateID), eFirst, eLast);
}
// The motions of one kind follow each other in the table: high, middle, low.
inline eStateToDefender After(eStateToDefender eFirst, int iSteps) {
    return static_cast<eStateToDefender>(static_cast<int>(eFirst) + iSteps);
}
inline float BodyHeight(const KXPlayerInfo* pInfo) { return static_cast<float>(pInfo->iHeight()) * 0.01f; }  // metres
inline float WayOfTic(float fSpeed) { return fSpeed / KXTimerKXT::TicsPerSecond; }

// Runners, by the base that they hold, claim or have left.
inline bool IsLineRunner(eBASE eBase) { return Single::GameState()->IsLineRunner(eBase); }
inline bool IsSafeRunner(eBASE eBase) { return Single::GameState()->IsSafeRunner(eBase); }
inline eEnterOrder LinePlayer(eBASE eBase) { return Single::GameState()->GetPlayerToLineBase(eBase); }
inline eEnterOrder MainSafePlayer(eBASE eBase) { return Single::GameState()->GetPlayerToMainSafeBase(eBase); }
inline eEnterOrder SafePlayer(eBASE eBase) { return Single::GameState()->GetPlayerToSafeBase(eBase); }
inline KXActionHitter* GetRunnerAction(eEnterOrder eRunner) {
    return Single::GameState()->IsRunner(eRunner) ? Single::Engine()->GetActionToAttacker(eRunner) : nullptr;
}

// The side on which something lies, by its signed angle against the way he faces: degrees, positive to the right.
enum class Quarter { Front, Right, Back, Left };
inline Quarter QuarterOf(float fAngle) {
    if (Abs(fAngle) <= 45) return Quarter::Front;
    if (Abs(fAngle) <= 135) return fAngle > 0 ? Quarter::Right : Quarter::Left;
    return Quarter::Back;
}

// The catch that he makes or feigns; or none.
inline CatchBallInfo* PlannedCatch(const KXActionDefender& fielder) {
    const KXGameState* pState = Single::GameState();
    const eDefensePosition eSelf = fielder.GetDefensePos();
    return fielder.m_bFakeCatch ? pState->GetFakeCatchInfo(eSelf) : pState->GetCatchInfo(eSelf);
}
}  // namespace FielderHelpers
