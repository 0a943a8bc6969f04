#pragma once
// Base of the steps in which runners run and fielders throw. Once the play is over a short wait begins; a runner who
// sets off again cancels it, and its end ends the step.
#include "Script/Match/Step/KXBaseGameStep.h"

class KXStep_LiveBall : public KXBaseGameStep {
public:
    void ReadyStep() override;  // overrides call it
    void FrameMove(int callCount) override;

protected:
    explicit KXStep_LiveBall(std::string_view endSkip) : m_strEndSkip(endSkip) {}

    virtual bool CheckToEndPlay() = 0;
    virtual bool CheckCancelEndPlay();
    virtual float GetSecondsToEnd() const { return 3; }
    virtual void OnEventToEndHitPlay() { GoOn(eGameStep::InPlayEnd); }

    // The ball stays live after a counted pitch: on ball four the batter walks, otherwise he steps aside.
    static void CtrlActorsAfterCount();
    bool HasMadeOut() const;  // this play, so far
    static bool IsThrownIntoSeats();

    bool IsEndPending() const { return IsCreateSkip(m_strEndSkip); }
    void CancelEnd() const { DeleteSkip(m_strEndSkip); }  // every FinalStep calls it

private:
    const std::string_view m_strEndSkip;
    int m_iOutCount = 0;         // when the play began
    bool m_bIsBallDead = false;  // it was thrown into the seats
};
