#pragma once
// Fouls, pitches that get away, and balls that bounce over the fence.
#include "Script/Match/Step/KXStep_LiveBall.h"

class KXStep_FoulPlay : public KXStep_LiveBall {
public:
    NAMED_ENUM(eFoulAction, None = 0, Normal, OutGroundFrontLeft, OutGroundFrontRight, InGroundBack)

    KXStep_FoulPlay() : KXStep_LiveBall("EndFoulPlay") {}
    void ReadyStep() override;
    void CancelReady() override { DeleteSkip("StartFoulPlay"); }
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void FinalStep() override;
    virtual void OnEventToStartFoulPlay() = 0;
    virtual void OnEventDecisionBoundBall();
    static eCameraStep GetFoulCamera();  // of a foul that the field's cameras show

protected:
    bool CheckToEndPlay() override;
    bool CheckCancelEndPlay() override;
    float GetSecondsToEnd() const override;
    static void CtrlActorsToNormalFoul();
    static eFoulAction GetFoulActionToStands();  // Normal unless it lands among the spectators near the plate
    static eFoulAction GetFoulActionOrBack();    // the same, but a ball behind the plate is InGroundBack

    eFoulAction m_eFoulAction = eFoulAction::None;  // how it is shown

private:
    int m_iFrame = 0;                // ticks since the play began or a missed bounce was last looked for
    int m_iSlowFoul = 0;             // ticks for which its end has been pending
    bool m_bFoulBoundCheck = false;  // the bounce has been ruled a foul
};

class KXStep_ErrorPlay : public KXStep_LiveBall {
public:
    KXStep_ErrorPlay() : KXStep_LiveBall("ErrorPlay") {}
    void InitialStep() override;
    void FinalStep() override;

protected:
    bool CheckToEndPlay() override;
};

class KXStep_GroundRuleDouble : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override;
    void OnEventToEnd() { MoveTo(eGameStep::InPlayEnd); }
};
