#pragma once
// What is seen around the ball: at the bat, on the ground, in the glove and behind it as it flies.
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/MatchEnums.h"

class KXBall;

namespace BallEffects {

bool IsClay(Vec3 pos);             // the infield without its square of grass
void ExcuteEffects(KXBall& ball);  // it has just been hit
void ExcuteEffect_Batting(KXBall& ball, eDecisionToHit decision, bool isHit, bool isBunt, bool breaksBat,
                          bool fliesFarther);
Vec3 GetContactPos(KXBall& ball);                                              // where the bat is seen to meet it
eCommonEffect GetEffectToBuntHit(KXBall& ball, bool isBunt);                   // or to any other hit
void ExecuteEffect_BallBound_FenceBound(eStadiumCollider collider, Vec3 pos);  // each contact
eSkillCondition GetCurveSkill(KXBall& ball);  // that bends this batted ball; mostly None
void ToggleBallFocusEffect();                 // ends it
std::string_view GetTrail(KXBall& ball);      // the look of what it leaves behind; empty: nothing but its trail

}  // namespace BallEffects
