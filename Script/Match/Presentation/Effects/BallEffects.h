#pragma once
// What is seen around the ball: at the bat, on the ground, in the glove and behind it as it flies.
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/MatchEnums.h"

class KXBall;

namespace BallEffects {

bool IsClay(Vec3 vPos);             // the infield without its square of grass
void ExcuteEffects(KXBall& cBall);  // it has just been hit
void ExcuteEffect_Batting(KXBall& cBall, eDecisionToHit eDecision, bool bHitting, bool bBunt, bool bBatBroken,
                          bool bDistanceUp);
Vec3 GetContactPos(KXBall& cBall);  // where the bat is seen to meet it
eCommonEffect GetEffectToBuntHit(KXBall& cBall, bool bBunt);
void ExecuteEffect_BallBound_FenceBound(eStadiumCollider eCollider, Vec3 vPos);  // each contact
eSkillCondition GetCurveSkill(KXBall& ball);  // that bends this batted ball; mostly None
void ToggleBallFocusEffect();
std::string_view GetTrail(KXBall& cBall);  // the look of what it leaves behind; empty: nothing but its trail

}  // namespace BallEffects
