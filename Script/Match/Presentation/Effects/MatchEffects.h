#pragma once
// Makes the effects of a match seen: follows its ball and its steps from outside, and changes nothing in it.
#include "Script/Framework/MatchEnums.h"
#include "Script/Match/Presentation/Effects/SkillBallEffects.h"
#include "engine/scene/Component.h"

class StadiumView;
struct OnBallMomentEvent;
struct OnMatchMomentEvent;

class MatchEffects : public Component {
public:
    int Order() const override { return 901; }  // after the match has moved
    void OnCreate() override;
    void OnTick() override;
    void OnLate() override;
    void OnDisable() override;
    FIELDS()

private:
    void OnBall(const OnBallMomentEvent& event);
    void OnMoment(const OnMatchMomentEvent& event);
    void Celebrate(float seconds);

    SkillBallEffects m_skills;
    Ref<StadiumView> m_view;
    std::string_view m_trail;       // what the ball leaves behind now
    Vec3 m_left;                    // where it left the last piece
    float m_party = 0, m_next = 0;  // seconds: of the celebration still to come, until its next burst
    float m_glow = 0;               // 1 to 0: of the bloom as a home run leaves the bat
    eGameStep m_step = eGameStep::None;
    Random m_dice{7};  // its own: what only shows draws from no common dice
};
