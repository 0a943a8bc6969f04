#pragma once
// One pitch, from the ready players to what becomes of the ball.
#include "Script/Match/Step/KXBaseGameStep.h"

class KXStep_InPlay : public KXBaseGameStep {
protected:
    static bool CheckBase();               // the pitcher wants to throw to a base
    static void MoveOn(eGameStep chosen);  // None: not chosen yet. The end of the game and a throw to a base go first
};

class KXStep_InPlayReady : public KXStep_InPlay {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;

protected:
    virtual void CtrlToActors() = 0;
    virtual void InitGameState();
    static void ReadyCatcherAndUmpires();  // who would stand before the camera is hidden
};

class KXStep_SelectBallType : public KXStep_InPlay {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
    virtual void OnCtrlEventToSelectBallType(bool withGauge);

protected:
    void HitterRapidSwing();  // the computer's batter swings for himself while he waits
    void ResetRapidSwing();

    eGameStep m_eNextStep = eGameStep::None;
    int iSwingCheckTic = 0;  // ticks until he may swing again
    int releaseRandom = 0;   // ticks for which he still holds the bat back; 0: he doesn't
};

class KXStep_SelectBallSpeed : public KXStep_InPlay {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void FinalStep() override;
    void OnCtrlEventToSelectPitchGauge();

private:
    eGameStep m_eNextStep = eGameStep::None;
};

class KXStep_ShiftPlay : public KXBaseGameStep {
public:
    void InitialStep() override { CtrlShift(); }
    void FrameMove(int callCount) override;

protected:
    virtual void CtrlShift();
    static bool WaitReadyForPitching();
};

class KXStep_StartPitch : public KXStep_InPlay {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void FinalStep() override;
    void OnBallEventToPitching();
};

class KXStep_Pitching : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void FinalStep() override;

protected:
    virtual eGameStep CheckToPitchFlyBall();  // has the catcher catch it once it is there
    virtual void CatchPitchBall() { Ctrl(eCtrlToCatcher::CatchPitchBall); }
    static bool IsAtCatcher();
    static eGameStep CheckToFlyBall();
    static void SetBeforePitchInfo();
};

// The catcher throws the ball back.
class KXStep_ThrowPitchBall : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override { DeleteSkip("ThrowPitchBall"); }
    void OnCtrlEventToThrowPitcher();
    void OnEventToSkip() { MoveTo(eGameStep::InPlayEnd); }
    void OnCtrlEventToMound() { OnEventToSkip(); }
};
