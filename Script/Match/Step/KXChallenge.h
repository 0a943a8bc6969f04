#pragma once
// The steps of a challenge that differ from those of an ordinary match. It begins in a set situation of the last
// inning, with the user in the field, and goes on to the end of the match.
#include "Script/Match/Tutorial/KXTutorial.h"

struct ChallengeSituation {
    int outs = 0;
    int lead = 1;  // runs, of the user's team
    bool onFirst = true, onSecond = true, onThird = false;

    static ChallengeSituation& Current() { return Runtime::Current().Service<ChallengeSituation>(); }
};

class KXChallenge_StartGame : public KXStep_StartGame {
public:
    void InitialStep() override;
    void FrameMove(int) override { MoveTo(eGameStep::StartSituation); }

private:
    static void SetChallengeGameState();
    static void SetRunners();
};

// Shows the situation until the user taps it away.
class KXChallenge_Situation : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override { DeleteSkip("Situation"); }
    void OnEventNext() { MoveTo(eGameStep::StartGameEnterPitcher); }
};

class KXChallenge_StartGameEnterPitcher : public KXPlay_EnterPitcher {
public:
    void MoveNextStep() override { MoveTo(eGameStep::StartGameEnterHitter); }
};

// The first batter comes up without resetting the situation.
class KXChallenge_StartGameEnterHitter : public KXPlay_EnterHitter {
public:
    void InitialStep() override;

private:
    static void LogTeams();
};

// The computer's runners don't steal.
class KXChallenge_InPlayReady : public KXStep_InPlayReady {
public:
    void InitialStep() override;

protected:
    void CtrlToActors() override;
};

class KXChallenge_HomeRunNodoubt3 : public KXPlay_HomeRunNodoubt3 {
protected:
    void FollowBall() override;
};

class KXChallenge_InPlayEnd : public KXPlay_InPlayEnd {
public:
    void InitialStep() override {}
    void FrameMove(int callCount) override;

protected:
    eGameStep GetStepToEndHitter() override;
};
