#pragma once
// What skills put on the ball. Follows it from outside, and changes nothing of its flight.
#include "Script/Framework/MatchEnums.h"

class KXBall;
struct OnBallMomentEvent;

class SkillBallEffects {
public:
    void Follow(KXBall& ball);  // each tick
    static void OnBound(const OnBallMomentEvent& event);

private:
    void OnState(KXBall& ball, eBallState state) const;
    static void OnBatted(KXBall& ball);

    eBallState m_state{};
    bool m_trueArm = false;  // whoever held it last throws without fail
    bool m_batted = false;   // its effect is still to be chosen
};
