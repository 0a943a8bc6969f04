#pragma once
// The steps in which a simulated match shows the balls that have an event. They are the common ones without the
// staging: one wide camera, short waits, and back to the simulation after every play.
#include "Script/Match/Step/KXPlay.h"

class KXSimul_StartGame : public KXPlay_StartGame {
public:
    void InitialStep() override;
};

class KXSimul_ChangeTurns : public KXStep_ChangeTurns {
public:
    void InitialStep() override;
};

class KXSimul_EnterPitcher : public KXStep_EnterPitcher {
public:
    void FrameMove(int) override { MoveNextStep(); }
    void MoveNextStep() override;
};

class KXSimul_EnterHitter : public KXStep_EnterHitter {
public:
    void InitialStep() override;
    void FrameMove(int) override { MoveNextStep(); }
    void MoveNextStep() override { MoveTo(eGameStep::Simulation); }
};

class KXSimul_InPlayReady : public KXStep_InPlayReady {
public:
    void InitialStep() override;

protected:
    void CtrlToActors() override;
};

template<class Decision> class KXSimul_Decision : public Decision {
public:
    void MoveNextStep() override { this->MoveTo(eGameStep::InPlayEnd); }
};
using KXSimul_DecisionStrike = KXSimul_Decision<KXStep_DecisionStrike>;
using KXSimul_DecisionBall = KXSimul_Decision<KXStep_DecisionBall>;

class KXSimul_FourBallPlay : public KXStep_FourBallPlay {
    void WaitForBatter() override;
};

class KXSimul_DeadBallPlay : public KXStep_DeadBallPlay {
    void WaitForBatter() override;
};

// A play with a live ball. When it is over the camera comes back, and a second later the step ends.
template<class Play> class KXSimul_LiveBall : public Play {
protected:
    bool CheckToEndPlay() override;
    float GetSecondsToEnd() const override { return 1; }
};
using KXSimul_ErrorPlay = KXSimul_LiveBall<KXStep_ErrorPlay>;

class KXSimul_StealPlay : public KXSimul_LiveBall<KXStep_StealPlay> {
    bool CheckCancelEndPlay() override { return false; }
};

class KXSimul_CheckPlay : public KXSimul_LiveBall<KXStep_CheckPlay> {
    bool CheckCancelEndPlay() override { return false; }
    void SetCamera() override {}
};

class KXSimul_HitsPlay : public KXSimul_LiveBall<KXStep_HitsPlay> {
public:
    void InitialStep() override;
    void OnEventToStartHitPlay() override { CtrlActorsToStart(); }
};

class KXSimul_FoulPlay : public KXSimul_LiveBall<KXStep_FoulPlay> {
public:
    void InitialStep() override;
    void OnEventToStartFoulPlay() override { CtrlActorsToNormalFoul(); }
};

class KXSimul_GroundRuleDouble : public KXStep_GroundRuleDouble {
public:
    void InitialStep() override;
};

class KXSimul_HomeRunNormal : public KXStep_HomeRunNormal {
public:
    void InitialStep() override;
    void OnEventToStartHomerunPlay() override { CtrlActorsToStart(); }
    void NextStep() override { MoveTo(eGameStep::HomeRunAction); }
};

class KXSimul_HomeRunAction : public KXStep_HomeRunAction {
public:
    void InitialStep() override;
};

class KXSimul_InPlayEnd : public KXPlay_InPlayEnd {
public:
    void InitialStep() override;

protected:
    eGameStep GetStepToInPlay() override;
};

class KXSimul_ChangeInning : public KXStep_ChangeInning {
public:
    void InitialStep() override;
    void FrameMove(int) override { OnEventToSkip(); }
};
