#pragma once
// Makes a match heard: follows its steps and its ball from outside and asks for the sounds that belong to them.
#include "Script/Match/Step/StepEvents.h"

class KXBall;

class MatchSounds : public Component {
public:
    void OnStart() override;
    void OnDestroy() override;
    void OnTick() override;
    int Order() const override { return 900; }  // after the match has moved
    FIELDS()

private:
    void OnStep(const OnChangeStepEvent& event);
    void Follow(KXBall& cBall);
    static void Hit(KXBall& cBall);

    eBallState m_eBallState = eBallState::None;
    int m_iBounds = 0;
};
