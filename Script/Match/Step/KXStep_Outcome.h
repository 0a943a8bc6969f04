#pragma once
// What becomes of a pitch that isn't put in play: the count, strike-outs, walks, a hit batter.
#include "Script/Match/Step/KXBaseGameStep.h"

class KXStep_CatcherCatch : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;

protected:
    static bool IsStealPlay();
    bool bDelay = false;
};

// The umpire's call for a pitch that doesn't end the batter's turn.
class KXStep_Decision : public KXBaseGameStep {
public:
    KXStep_Decision(eDecisionUnit unit, eCtrlToJudge chief, std::string_view skip)
        : m_eUnit(unit), m_eChief(chief), m_strSkip(skip) {}
    void InitialStep() override;
    void FinalStep() override { DeleteSkip(m_strSkip); }
    virtual void MoveNextStep() = 0;

private:
    eDecisionUnit m_eUnit;
    eCtrlToJudge m_eChief;
    std::string_view m_strSkip;
};
struct KXStep_DecisionStrike : KXStep_Decision {
    KXStep_DecisionStrike() : KXStep_Decision(eDecisionUnit::Strike, eCtrlToJudge::Strike, "DecisionStrike") {}
};
struct KXStep_DecisionBall : KXStep_Decision {
    KXStep_DecisionBall() : KXStep_Decision(eDecisionUnit::Ball, eCtrlToJudge::IdleToStand, "DecisionBall") {}
};

class KXStep_StrikeOut : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override { DeleteSkip("StrikeOut"); }
    void OnEventToEnd() { MoveTo(eGameStep::InPlayEnd); }
};
class KXStep_StrikeChange : public KXBaseGameStep {  // and the side is out
public:
    void InitialStep() override;
    void FinalStep() override { DeleteSkip("StrikeChange"); }
    void OnEventToEnd() { MoveTo(eGameStep::InPlayEnd); }
};

class KXStep_FourBallPlay : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override { DeleteSkip("FourBallPlay"); }
    virtual void OnTimeEventToNext();

protected:
    virtual void WaitForBatter();  // to reach first
};

// The walk that the pitching side grants.
class KXStep_IntentionFourBall : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void FinalStep() override;
    void OnCtrlEventToReady();
    void OnBallEventToPitching();
    void OnEventToTimeSkip();

private:
    void StartFourBall();
};

class KXStep_DeadBallPlay : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void FinalStep() override;
    void OnEventToEnd() { MoveTo(eGameStep::InPlayEnd); }

protected:
    virtual void WaitForBatter();  // to reach first
};
