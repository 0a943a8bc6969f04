#pragma once
// Pick-offs, steals, and the junction at the end of every play.
#include "Script/Match/Step/KXBaseGameStep.h"

class KXStep_CheckPlay : public KXBaseGameStep {
public:
    void InitialStep() override { CtrlActorsToStart(); }
    void FrameMove(int iCallCnt) override;
    void FinalStep() override;
    void OnActionEventToStartCheckPitch(Tracked* pSender, const KXEventArgs* pArgs);
    void OnEventToEnd() { MoveTo(eGameStep::InPlayEnd); }

protected:
    void CtrlActorsToStart();
    virtual void CtrlActorsToStartCheckPitch();
    virtual void SetCamera() { KXBaseGameStep::SetCamera(eCameraStep::CheckPlay); }
};

class KXStep_StealPlay : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int iCallCnt) override;
    void FinalStep() override;
    void OnEventToEnd() { MoveTo(eGameStep::InPlayEnd); }
};

class KXStep_InPlayEnd : public KXBaseGameStep {
public:
    void InitialStep() override;

protected:
    virtual eGameStep GetStepToInPlay() { return eGameStep::InPlayReady; }         // the same batter
    virtual eGameStep GetStepToEndHitter() { return eGameStep::CheckChangeMode; }  // the next one
    eGameStep GetStepToNext(bool bEndHitter);
};
