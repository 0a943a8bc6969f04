#pragma once
// Makes a match heard and felt: listens to its steps, moments and ball, and asks for the sounds and the vibration that
// belong to them.
#include "Script/Match/Ball/BallEvents.h"
#include "Script/Match/Step/StepEvents.h"

class MatchSounds : public Component {
public:
    void OnStart() override;
    FIELDS()

private:
    void OnStep(const OnChangeStepEvent& event);
    void OnMoment(const OnMatchMomentEvent& event);
    void OnBall(const OnBallMomentEvent& event);
    static void Hit(KXBall& ball);
};
