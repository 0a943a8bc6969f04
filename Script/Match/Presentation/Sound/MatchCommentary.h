#pragma once
// Gives the commentator his cues from the match's steps. Outs, safe calls and runs are cued by the judge and the game
// state, which know their circumstances.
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

    static void ExcuteSoundCommentary_Batting(KXBall& ball);

    bool m_hasCounted = false;  // he told the count before the last pitch
};
