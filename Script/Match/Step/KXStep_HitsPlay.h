#pragma once
// A fair ball in play, until it is dead and every runner stands.
#include "Script/Match/Step/KXStep_LiveBall.h"

class KXStep_HitsPlay : public KXStep_LiveBall {
public:
    static constexpr float WaitAtRest = 2;  // seconds until the next batter comes, once the play is over

    KXStep_HitsPlay() : KXStep_LiveBall("EndHitsPlay") {}
    void ReadyStep() override;
    void CancelReady() override;
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void FinalStep() override;
    void Pause() override { CancelEnd(); }
    void DelBoundToDecision();  // a fielder has it: no bounce decides any more
    static eCameraStep GetHitsPlayCamera();

    virtual void OnEventToStartHitPlay() = 0;  // after the swing
    virtual void OnBallEventToBound(const EventParamToBall& ball);
    virtual void OnBallEventToMaxHeight();

protected:
    bool CheckToEndPlay() override;
    float GetSecondsToEnd() const override { return WaitAtRest; }
    virtual float GetSecondsToStart() const;  // the swing ends first
    void OnEventToEndHitPlay() override;
    static void CtrlActorsToStart();
};
