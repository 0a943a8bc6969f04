#pragma once
// Batting practice: one pitch after the other, each for itself. Nobody counts, fields or runs; a hit flies until it has
// landed. Steps that a match has too do here only what differs.
#include "Script/Match/Step/KXStep_HitsPlay.h"
#include "Script/Match/Step/KXStep_HomeRun.h"
#include "Script/Match/Step/KXStep_Loose.h"
#include "Script/Match/Step/KXStep_Opening.h"
#include "Script/Match/Step/KXStep_Outcome.h"
#include "Script/Match/Step/KXStep_Pitch.h"

// ---- who meets whom

class KXChallengeHit_StartGame : public KXStep_StartGame {
public:
    void InitialStep() override;
    void FrameMove(int) override { MoveTo(eGameStep::EnterPitcher); }
};
class KXChallengeHit_EnterPitcher : public KXStep_EnterPitcher {
public:
    void InitialStep() override;
    void FinalStep() override;
    void MoveNextStep() override;
};
class KXChallengeHit_EnterHitter : public KXStep_EnterHitter {
public:
    void InitialStep() override;
    void MoveNextStep() override { MoveTo(eGameStep::EnterReady); }
};
class KXChallengeHit_EnterReady : public KXStep_EnterReady {
protected:
    void CtrlToActors() override;
};

// ---- one pitch

class KXChallengeHit_InPlayReady : public KXStep_InPlayReady {
public:
    void InitialStep() override;
    void FrameMove(int) override {}

protected:
    void CtrlToActors() override;
    void InitGameState() override;
    void StartChallengeHit();
};
class KXChallengeHit_ShiftPlay : public KXBaseGameStep {
public:
    void InitialStep() override { MoveTo(eGameStep::StartPitch); }
};
class KXChallengeHit_CatcherCatch : public KXStep_CatcherCatch {
public:
    void InitialStep() override;
    void FrameMove(int) override;
    void FinalStep() override;
};
template<class Decision> class KXChallengeHit_Decision : public Decision {
public:
    void InitialStep() override;
    void MoveNextStep() override { this->MoveTo(eGameStep::InPlayEnd); }
};
using KXChallengeHit_DecisionStrike = KXChallengeHit_Decision<KXStep_DecisionStrike>;
using KXChallengeHit_DecisionBall = KXChallengeHit_Decision<KXStep_DecisionBall>;
// The pitch got past the catcher, or hit the batter.
class KXChallengeHit_LostBall : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override;
};
class KXChallengeHit_InPlayEnd : public KXBaseGameStep {
public:
    void FrameMove(int) override;
};

// ---- what he hits

class KXChallengeHit_HitsPlay : public KXStep_HitsPlay {
public:
    void ReadyStep() override;
    void CancelReady() override;
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void OnEventToStartHitPlay() override;
    void OnBallEventToBound(const EventParamToBall& ball) override;
    void OnBallEventToMaxHeight() override {}
    void OnBallEventToCollision();

protected:
    bool CheckToEndPlay() override;
    void Land();
};
class KXChallengeHit_HomeRunNormal : public KXStep_HomeRunNormal {
public:
    void InitialStep() override;
    void FrameMove(int) override;
    void FinalStep() override;
    void OnEventToStartHomerunPlay() override;
    void NextStep() override;
    void OnSkipEvent();
};
class KXChallengeHit_FoulPlay : public KXStep_FoulPlay {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void FinalStep() override;
    void OnEventToStartFoulPlay() override;
    void OnEventDecisionBoundBall() override;

protected:
    bool CheckToEndPlay() override;

private:
    float fEndTime = 0;        // seconds until it ends at the latest
    bool endFoulPlay = false;  // its bounce may end it before
};

// Only the developer's tools end a practice. It stays in this step until the match is left.
class KXChallengeHit_EndGame : public KXBaseGameStep {
public:
    void InitialStep() override;
};
