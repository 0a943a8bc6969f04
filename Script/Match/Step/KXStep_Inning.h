#pragma once
// The steps that end a half-inning and the match, that change players, and that choose the mode of play.
#include "Script/Match/Step/KXBaseGameStep.h"

class KXStep_EndInning : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
};

class KXStep_ChangeInning : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override { DeleteSkip("ChangeInning"); }
    void OnEventToSkip() { MoveTo(eGameStep::ChangeTurns); }

protected:
    void WriteRecordToHoldPitcher();
};

class KXStep_EndGame : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override;

protected:
    void CtrlActors();

public:
    // Not called by the game itself.
    virtual void OnEventToEndGameUI() {}
};

class KXStep_EndGameScore : public KXBaseGameStep {
public:
    void FinalStep() override;
    void OnEventToEndStep();  // leaves the match
};

class KXStep_ChangePitcher : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int) override { MoveTo(eGameStep::EnterPitcher); }
};

class KXStep_ChangeHitter : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int) override { MoveTo(eGameStep::EnterHitter); }
};

class KXStep_ChangeRunner : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override;
    void OnEventToSkip() { MoveTo(eGameStep::InPlayReady); }
};

// After every change of sides: builds the controllers anew, and another step table when the mode needs one.
class KXStep_CheckChangeGameMode : public KXBaseGameStep {
public:
    void FrameMove(int) override;

protected:
    void CheckToCheckChangeGameMode();
    static void CheckIntrude();
    void MoveToNextStep(eGameStepType beforeStepType);
};

// Hands the match back to automatic play.
class KXStep_CancleIntrude : public KXBaseGameStep {
public:
    void FrameMove(int) override;
};
