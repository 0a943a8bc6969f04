#pragma once
// Over the fence: how the ball is shown, and the trot round the bases.
#include "Script/Match/Step/KXBaseGameStep.h"

class KXStep_HomeRunNormal : public KXBaseGameStep {
public:
    void ReadyStep() override;
    void CancelReady() override;
    void InitialStep() override;
    void FinalStep() override;
    virtual void OnEventToStartHomerunPlay() = 0;
    virtual void NextStep() = 0;
    virtual void OnBallEventToBound(const EventParamToBall& ball);

protected:
    static void CtrlActorsToStart();
};

class KXStep_HomeRunNodoubt : public KXBaseGameStep {
public:
    void ReadyStep() override;
    void CancelReady() override;
    void InitialStep() override;
    void FinalStep() override;
    void OnEventDecisionBoundBall(const EventParamToBall& ball);
    void OnTimeEventToSwingDelay();
    void OnTimeEventToMoveDelay();

protected:
    void SetTimeEventToDelaySwing(float seconds);
    static void CtrlActors();
    static void SetCameraToFly();
    static void SetCameraToLookHitter();
};

class KXStep_HomeRunAction : public KXBaseGameStep {
public:
    NAMED_ENUM(eHomeRunActionStep, Base_1 = 0, CloseUpPitcher, HomeIn)
    void InitialStep() override;
    void FinalStep() override;
    virtual void OnTimeEventToActionBaseHome() { MoveTo(eGameStep::InPlayEnd); }
    void OnTimeEventToNext();
    void OnEventToSkip();

protected:
    virtual void OnActionStepToBase1();
    virtual void OnActionStepToPitcher();
    virtual void OnActionStepToBaseHome();
    void ChangeActionStep(eHomeRunActionStep step);

    eHomeRunActionStep eNowActionStep = eHomeRunActionStep::Base_1;
};
