#pragma once
// The steps of a match over the relay. In each phase one client decides and tells the other, which waits for that and
// follows: the batting client decides the pitch and the end of a hit, the fielding one the end of a steal or a foul,
// and the relay when the next pitch may begin.
//
// The same classes serve while the computer stands in for the opponent, when this client decides everything. They ask
// which of the two it is at every turn, so a play goes on when the opponent drops out in the middle of it.
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Step/KXPlay.h"
#include "Script/Network/Messages/Peer.h"

// A step that the other client may end: its message of that type goes to NextStep.
template<class Step, class Message> class KXPvPStep : public Step {
public:
    void InitialStep() override {
        KXPvPMgr::Instance()->SetReceiver(Call<&KXPvPStep::NextStep>(this));
        Step::InitialStep();
    }

protected:
    virtual void NextStep(const Message& message) = 0;
};

// ---- opening and entrances: KXPvPPlay.cpp

class KXPvPPlay_StartGame : public KXPlay_StartGame {
public:
    void InitialStep() override;
    void CtrlDefender() override;
};

class KXPvPPlay_ChangeTurns : public KXStep_ChangeTurns {
public:
    void InitialStep() override;
    void FinalStep() override;
};

class KXPvPPlay_EnterPitcher : public KXPlay_EnterPitcher {
public:
    void InitialStep() override;
    void FinalStep() override;
};

class KXPvPPlay_EnterHitter : public KXPlay_EnterHitter {
public:
    void InitialStep() override;
    void FinalStep() override;
    void MoveNextStep() override { MoveTo(eGameStep::InPlayReady); }

protected:
    virtual void SetPvPGameState() { SetExtraInningRunners(); }
};

// The challenge: each half begins with the bases loaded, and each batter with a full count and two out.
class KXPvPPlay_Fullcount_EnterHitter : public KXPvPPlay_EnterHitter {
public:
    void InitialStep() override;

protected:
    void SetPvPGameState() override;
};

// ---- the pitch: KXPvPPlay_Pitch.cpp

// The meeting before each pitch: waits until the relay says that both clients are here.
class KXPvPPlay_InPlayReady : public KXPlay_InPlayReady {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void FinalStep() override;

private:
    void WaitForFriend();

    bool bFrameMove = false;       // the computer has taken its time
    int iReSendFriendlyCount = 0;  // ticks that the opponent of a friendly match has been away
};

// Adds to a step that chooses the pitch: granted substitutions come first, and the other client may give a walk.
template<class Select> class KXPvP_SelectBallType : public Select {
public:
    void InitialStep() override;

private:
    void OnChangeStepToDirect(const Tcp::PVP::C2C_ChangeStepToDirect& message);
};
using KXPvPPlay_SelectBallType = KXPvP_SelectBallType<KXStep_SelectBallType>;
using KXSinglePvPPlay_SelectBallType = KXPvP_SelectBallType<KXSinglePlay_SelectBallType>;

// A player's wind-up begins some time after he lets go of the gauge, and the runners start a moment later.
class KXPlay_StartPitch_PvP : public KXStep_StartPitch {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;

private:
    static void StartRunners();
};

class KXPvPPlay_Pitching : public KXPvPStep<KXStep_Pitching, Tcp::PVP::C2C_PitchDecision> {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;

private:
    void CatchPitchBall() override;
    void PitchBallCatch(const Tcp::PVP::C2C_PitchBallCatch& message);
    void GoOn(eGameStep step) override;
    void NextStep(const Tcp::PVP::C2C_PitchDecision& message) override;
};

class KXPvPPlay_CatcherCatch : public KXPvPStep<KXStep_CatcherCatch, Tcp::PVP::C2C_CatcherCatch> {
    void FrameMove(int callCount) override;
    void GoOn(eGameStep step) override;
    void NextStep(const Tcp::PVP::C2C_CatcherCatch& message) override;
};

// ---- the ball in play: KXPvPPlay_Ball.cpp

class KXPvPPlay_FourBallPlay : public KXPvPStep<KXPlay_FourBallPlay, Tcp::PVP::C2C_HitPlayEnd> {
    void OnTimeEventToNext() override;
    void NextStep(const Tcp::PVP::C2C_HitPlayEnd& message) override;
};

class KXPvPPlay_HitsPlay : public KXPvPStep<KXPlay_HitsPlay, Tcp::PVP::C2C_HitPlayEnd> {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void FinalStep() override;

private:
    void GoOn(eGameStep step) override;
    void NextStep(const Tcp::PVP::C2C_HitPlayEnd& message) override;
    float GetSecondsToStart() const override;

    eGameStep m_sentStep = eGameStep::None;
};

class KXPvPPlay_StealPlay : public KXPvPStep<KXPlay_StealPlay, Tcp::PVP::C2C_ChangeStepToDirect> {
    void InitialStep() override;
    void FrameMove(int callCount) override;
    void GoOn(eGameStep step) override;
    void NextStep(const Tcp::PVP::C2C_ChangeStepToDirect& message) override;
    void FinalStep() override;
};

// A pick-off or a wild pitch, whose end has no message. The fielding client ends it when the batting one has moved on:
// a wild throw can last longer on one client, and the runners must not go on without the client that decides for them.
template<class Step> class KXPvP_LoosePlay : public Step {
    void FrameMove(int callCount) override;
};

class KXPvPPlay_FoulPlay : public KXPvPStep<KXPlay_FoulPlay, Tcp::PVP::C2C_FoulEnd> {
    void InitialStep() override;
    void FrameMove(int callCount) override;
    bool CheckToEndPlay() override;
    void GoOn(eGameStep step) override;
    void NextStep(const Tcp::PVP::C2C_FoulEnd& message) override;

    bool m_hasEnded = false, bEnemyUserFoulEnd = false;
};

// ---- ends, and the absence of a player: KXPvPPlay.cpp

class KXPvPPlay_EndInning : public KXStep_EndInning {
public:
    void FrameMove(int callCount) override;
};

class KXPvPPlay_EndGame : public KXPlay_EndGame {
protected:
    void AwaitResult() override;
};

// Lets the computer take the opponent's place. It runs in the middle of the current step, which goes on afterwards.
class KXPvPPlay_CheckChangeGameMode : public KXBaseGameStep {
public:
    static void OnOpponentGone();
    static void OnSingleMode();  // the relay has answered a ready, and says that the user plays alone

    void FrameMove(int callCount) override;

private:
    static void Run();
};

// Holds the match while a player is missing. Only the relay's record or the end of the match leads out of it.
class KXPvPPlay_TimeOutWait : public KXBaseGameStep {
public:
    static void EndGameAfter(float seconds);

    void InitialStep() override;
};
