#pragma once
// Fouls, pitches that get away, and balls that bounce over the fence.
#include "Script/Match/Step/KXBaseGameStep.h"

class KXStep_FoulPlay : public KXBaseGameStep {
public:
    void ReadyStep() override;
    void InitialStep() override;
    void FrameMove(int iCallCnt) override;
    void FinalStep() override;
    virtual void OnEventToStartFoulPlay() = 0;
    virtual void OnEventDecisionBoundBall(Tracked* pSender, const KXEventArgs* pArgs);
    virtual void OnEventToEndHitPlay() { MoveTo(eGameStep::InPlayEnd); }

protected:
    virtual bool CheckToEndFoulPlay();
    static void CtrlActorsToNormalFoul();
    static bool CheckCancelFoulPlay();

private:
    int m_iFrame = 0, m_iSlowFoul = 0, m_iOutCount = 0;
    bool m_bFoulBoundCheck = false;  // ruled
};

class KXStep_ErrorPlay : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int iCallCnt) override;
    void FinalStep() override;
    void OnEventToEnd() { MoveTo(eGameStep::InPlayEnd); }
};

class KXStep_GroundRuleDouble : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override;
    void OnEventToEnd() { MoveTo(eGameStep::InPlayEnd); }
};
