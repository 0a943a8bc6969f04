#pragma once
// A fair ball in play, until it is dead and every runner stands.
#include "Script/Match/Step/KXBaseGameStep.h"

class KXBall;

class KXStep_HitsPlay : public KXBaseGameStep {
public:
    void ReadyStep() override;
    void InitialStep() override;
    void FrameMove(int iCallCnt) override;
    void FinalStep() override;
    void Pause() override;
    void DelBoundToDecision();  // a fielder has it: no bounce decides any more

    virtual void OnEventToStartHitPlay() = 0;  // after the swing
    virtual void OnEventToCancelEndHitPlay() {}
    virtual void OnEventToEndHitPlay();
    virtual void OnBallEventToBound(Tracked* pSender, const KXEventArgs* pArgs);
    virtual void OnBallEventToMaxHeight(Tracked* pSender, const KXEventArgs* pArgs);

protected:
    virtual bool CheckToEndHitsPlay();
    static void CtrlActorsToStart();
    static bool CheckCancelHitsPlay();
    static eCameraStep GetHitsPlayCamera();
    static void InitBallState();
};
