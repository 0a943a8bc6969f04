#pragma once
// Gives the commentator his cues from the match's steps and its ball. Outs, safe calls and runs are cued by the judge
// and the game state, which know their circumstances.
#include "Script/Match/Ball/BallEvents.h"
#include "Script/Match/Step/StepEvents.h"

class MatchCommentary : public Component {
public:
    void OnStart() override;
    FIELDS()

private:
    void OnStep(const OnChangeStepEvent& event);
    void OnMoment(const OnMatchMomentEvent& event);
    void OnDecision(const KXUIDecisionEvent& event);
    void OnBall(const OnBallMomentEvent& event);

    static void ExcuteSoundCommentary_Batting(KXBall& ball);
    static void ExcuteSoundCommentary_Throwing(KXBall& ball);
    static void ExcuteSoundCommentary_Catch(KXBall& ball);
};
