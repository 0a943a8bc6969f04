#pragma once
// The steps that drive a simulated match: one chooses the kind of simulation, and each kind has a step of its own.
#include "Script/Match/Step/KXBaseGameStep.h"

class KXSimul_Simulation : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int) override;
};

// Simulates ball after ball until one has an event. That one is taken back, and then played in full.
class KXSimul_SimulAllPlay : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int) override;

protected:
    virtual void OnEvent(eGameStep /*event*/) {}  // before its ball is taken back

private:
    void Simulation();
    eGameStep SimulationToOneBall();
};

// The same, but the ball of a highlight is shown with the cameras of an ordinary match.
class KXSimul_SimulHighlight : public KXSimul_SimulAllPlay {
public:
    static bool CheckToHighlight(eGameStep event);

private:
    void OnEvent(eGameStep event) override;
};

// Simulates the whole match, event by event, without playing any ball.
class KXSimul_SimulAllSkip : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int) override;
    void FinalStep() override;

private:
    void SimulateEvent();
    static bool IsPauseOver();
    static void ExcuteEventStep(eGameStep event);
    void SimulationLog(eGameStep event);
    void LeaveAfter(float seconds, eGameStep next);

    bool bIsDelay = false;  // in the pause between two events
    bool bStop = false;     // about to leave
    int iGameCount = 1;
    float fAccTimer = 0, fMaxTimer = 0;    // seconds of real time: of all events, and of the longest
    eGameStep eMaxStep = eGameStep::None;  // the longest event
};
