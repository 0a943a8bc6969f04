#pragma once
// Pick-offs, steals, and the junction at the end of every play.
#include "Script/Match/Step/KXStep_LiveBall.h"

class KXStep_CheckPlay : public KXStep_LiveBall {
public:
    KXStep_CheckPlay() : KXStep_LiveBall("CheckPlay") {}
    void InitialStep() override { CtrlActorsToStart(); }
    void FinalStep() override;
    void OnActionEventToStartCheckPitch();

protected:
    bool CheckToEndPlay() override;
    void CtrlActorsToStart();
    virtual void CtrlActorsToStartCheckPitch();
    virtual void SetCamera() { KXBaseGameStep::SetCamera(eCameraStep::CheckPlay); }
};

class KXStep_StealPlay : public KXStep_LiveBall {
public:
    KXStep_StealPlay() : KXStep_LiveBall("StealPlay") {}
    void InitialStep() override;
    void FinalStep() override;

protected:
    bool CheckToEndPlay() override;
};

class KXStep_InPlayEnd : public KXBaseGameStep {
public:
    void InitialStep() override;

protected:
    virtual eGameStep GetStepToInPlay() { return eGameStep::InPlayReady; }         // the same batter
    virtual eGameStep GetStepToEndHitter() { return eGameStep::CheckChangeMode; }  // the next one
    // May also set m_bDirectInPlayReady: then the check of the mode leads back to the same batter.
    eGameStep GetStepToNext(bool endsHitter);
};
