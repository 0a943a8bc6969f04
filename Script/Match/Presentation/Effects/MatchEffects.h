#pragma once
// Makes the effects of a match seen: follows its ball and its steps from outside, and changes nothing in it.
#include "Script/Framework/MatchEnums.h"
#include "engine/scene/Component.h"

class KXBall;
class StadiumView;

class MatchEffects : public Component {
public:
    int Order() const override { return 901; }  // after the match has moved
    void OnCreate() override;
    void OnTick() override;
    void OnLate() override;
    FIELDS()

private:
    void Follow(KXBall& ball);
    void Celebrate(float seconds);

    Ref<StadiumView> m_view;
    eBallState m_state = eBallState::None;
    int m_bounds = 0;
    std::string_view m_trail;       // what the ball leaves behind now
    Vec3 m_left;                    // where it left the last piece
    float m_party = 0, m_next = 0;  // seconds: of the celebration still to come, until its next burst
    eGameStep m_step = eGameStep::None;
    Random m_dice{7};  // its own: what only shows draws from no common dice
};
