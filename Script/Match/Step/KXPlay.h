#pragma once
// The steps of a match that is played and seen: what they add to the common ones are cameras, displays over the
// players' heads, skills that show themselves, and here and there another next step.
#include "Script/Match/Step/ClosePlay.h"
#include "Script/Match/Step/KXStep_Bases.h"
#include "Script/Match/Step/KXStep_HitsPlay.h"
#include "Script/Match/Step/KXStep_HomeRun.h"
#include "Script/Match/Step/KXStep_Inning.h"
#include "Script/Match/Step/KXStep_Loose.h"
#include "Script/Match/Step/KXStep_Opening.h"
#include "Script/Match/Step/KXStep_Outcome.h"
#include "Script/Match/Step/KXStep_Pitch.h"

// ---- opening and entrances

class KXPlay_StartGame : public KXStep_StartGame {
public:
    void InitialStep() override;
    virtual void CtrlDefender();
};
class KXPlay_EnterPitcher : public KXStep_EnterPitcher {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void MoveNextStep() override;
};
class KXPlay_EnterHitter : public KXStep_EnterHitter {
public:
    void InitialStep() override;
    void MoveNextStep() override;

protected:
    static void SetCamera();
};
// From the tenth inning on, each half begins with runners on first and second.
class KXHitSimulPlay_EnterHitter : public KXPlay_EnterHitter {
public:
    void InitialStep() override;
    void MoveNextStep() override { MoveTo(eGameStep::InPlayReady); }
};

// ---- the pitch

class KXPlay_InPlayReady : public KXStep_InPlayReady {
public:
    void InitialStep() override;

protected:
    void CtrlToActors() override;
};
// The computer's pitcher takes his time when a player bats against him.
class KXSinglePlay_SelectBallType : public KXStep_SelectBallType {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
    static float GetRandomSelectBallTypeDelayTime();

private:
    void SelectBallType();
};
class KXPlay_CatcherCatch : public KXStep_CatcherCatch {
public:
    void InitialStep() override;
};
template<class Decision> class KXPlay_Decision : public Decision {
public:
    void InitialStep() override;
    void MoveNextStep() override;
};
using KXPlay_DecisionStrike = KXPlay_Decision<KXStep_DecisionStrike>;
using KXPlay_DecisionBall = KXPlay_Decision<KXStep_DecisionBall>;
class KXPlay_FourBallPlay : public KXStep_FourBallPlay {
public:
    void InitialStep() override;
};
class KXPlay_IntentionFourBall : public KXStep_IntentionFourBall {
public:
    void InitialStep() override;
};
template<class Out> class KXPlay_Out : public Out {
public:
    void InitialStep() override;
};
using KXPlay_StrikeOut = KXPlay_Out<KXStep_StrikeOut>;
using KXPlay_StrikeChange = KXPlay_Out<KXStep_StrikeChange>;
class KXPlay_ChangeRunner : public KXStep_ChangeRunner {
public:
    void InitialStep() override;
};

// ---- the ball in play

class KXPlay_StealPlay : public KXStep_StealPlay {
public:
    void InitialStep() override;
    void FinalStep() override;
};
class KXPlay_CheckPlay : public KXStep_CheckPlay {
public:
    void InitialStep() override;
    void FinalStep() override;

protected:
    void SetCamera() override;

private:
    void OnActionEventToEndSkill();
};
class KXPlay_ErrorPlay : public KXStep_ErrorPlay {
public:
    void InitialStep() override;
    void FinalStep() override;
};
class KXPlay_DeadBallPlay : public KXStep_DeadBallPlay {
public:
    void InitialStep() override;
};
class KXPlay_HitsPlay : public KXStep_HitsPlay {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void OnEventToStartHitPlay() override;

private:
    ClosePlay m_closePlay;
};
class KXPlay_FoulPlay : public KXStep_FoulPlay {
public:
    void ReadyStep() override;
    void InitialStep() override;
    void FinalStep() override;
    void OnEventToStartFoulPlay() override;

private:
    static eFoulAction GetFoulAction();
    void SetCameraToFoul();
};
class KXPlay_GroundRuleDouble : public KXStep_GroundRuleDouble {
public:
    void InitialStep() override;
};
class KXPlay_InPlayEnd : public KXStep_InPlayEnd {
public:
    void FinalStep() override;
};

// ---- home runs

class KXPlay_HomeRunNormal : public KXStep_HomeRunNormal {
public:
    void InitialStep() override;
    void FinalStep() override;
    void OnEventToStartHomerunPlay() override;
    void NextStep() override { MoveTo(eGameStep::HomeRunAction); }
};
class KXPlay_HomeRunNodoubt : public KXStep_HomeRunNodoubt {
public:
    explicit KXPlay_HomeRunNodoubt(float swingDelay = 1.5f) : m_fSwingDelay(swingDelay) {}
    void InitialStep() override;
    void FinalStep() override;

protected:
    static void Freeze();  // the players stand still, with the bat on the ball
    static void Unfreeze();
    static void HoldPlayers(bool held);
    static void CtrlJudgeToPlay();
    static void CtrlCatcherToSad();

    const float m_fSwingDelay;  // seconds from the look at the batter until the runners set off
};
class KXPlay_HomeRunNodoubt1 : public KXPlay_HomeRunNodoubt {  // an effect around the frozen batter
public:
    using KXPlay_HomeRunNodoubt::KXPlay_HomeRunNodoubt;
    void InitialStep() override;
    void FinalStep() override;

private:
    void OnTimeEventToStop();
    void OnTimeEventToDelay();
};
class KXPlay_HomeRunNodoubt2 : public KXPlay_HomeRunNodoubt {  // the swing once more, from in front and from behind
public:
    enum class eBackView { Live, Replayed };  // Replayed: the swing is shown twice
    explicit KXPlay_HomeRunNodoubt2(float swingDelay = 1.5f, eBackView view = eBackView::Live)
        : KXPlay_HomeRunNodoubt(swingDelay), m_eBackView(view) {}
    void InitialStep() override;
    void FinalStep() override;

private:
    void NextStep();
    void OnReplayEventToEndPlay() { NextStep(); }
    const eBackView m_eBackView;
    int m_iReplayCount = 0;
};
class KXPlay_HomeRunNodoubt3 : public KXPlay_HomeRunNodoubt {  // the ball is followed up into the sky
public:
    void InitialStep() override;
    void FinalStep() override;

protected:
    virtual void FollowBall() { SetCameraToFly(); }  // after a second

private:
    void OnTimeEventToStart();
};
class KXPlay_HomeRunAction : public KXStep_HomeRunAction {
public:
    void InitialStep() override;

protected:
    void OnActionStepToBase1() override;
    void OnActionStepToPitcher() override;
    void OnActionStepToBaseHome() override;
};

// ---- ends

class KXPlay_ChangeInning : public KXStep_ChangeInning {
public:
    void InitialStep() override;
};
class KXPlay_EndGame : public KXStep_EndGame {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;

protected:
    virtual void AwaitResult();  // the score follows after a few seconds, or at a tap
};
