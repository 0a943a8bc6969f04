#pragma once
// The steps of a match over the relay. In each phase one client decides and tells the other, which waits for that and
// follows: the batting client decides the pitch and the end of a hit, the fielding one the end of a steal or a foul,
// and the relay when the next pitch may begin.
//
// The same classes serve while the computer stands in for the opponent, when this client decides everything. They ask
// which of the two it is at every turn, so a play goes on when the opponent drops out in the middle of it.
#include "Script/Match/Step/KXPlay.h"

namespace Tcp::PVP {
struct C2C_CatcherCatch;
struct C2C_ChangeStepToDirect;
struct C2C_FoulEnd;
struct C2C_HitPlayEnd;
struct C2C_PitchBallCatch;
struct C2C_PitchDecision;
}  // namespace Tcp::PVP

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
    void FrameMove(int iCallCnt) override;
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
    void FrameMove(int iCallCnt) override;

private:
    static void StartRunners();
};

class KXPvPPlay_Pitching : public KXStep_Pitching {
public:
    void InitialStep() override;
    void FrameMove(int iCallCnt) override;

protected:
    void CatchPitchBall() override;
    void GoOn(eGameStep step) override;

private:
    void PitchBallCatch(const Tcp::PVP::C2C_PitchBallCatch& message);
    void NextStep(const Tcp::PVP::C2C_PitchDecision& message);
};

class KXPvPPlay_CatcherCatch : public KXStep_CatcherCatch {
public:
    void InitialStep() override;
    void FrameMove(int iCallCnt) override;

protected:
    void GoOn(eGameStep step) override;

private:
    void OnCatcherCatch(const Tcp::PVP::C2C_CatcherCatch& message);
};

// ---- the ball in play: KXPvPPlay_Ball.cpp

class KXPvPPlay_FourBallPlay : public KXPlay_FourBallPlay {
public:
    void InitialStep() override;
    void OnTimeEventToNext() override;

private:
    void NextStep(const Tcp::PVP::C2C_HitPlayEnd& message);
};

class KXPvPPlay_HitsPlay : public KXPlay_HitsPlay {
public:
    void ReadyStep() override;
    void InitialStep() override;
    void FrameMove(int iCallCnt) override;
    void FinalStep() override;

protected:
    void GoOn(eGameStep step) override;

private:
    void NextStep(const Tcp::PVP::C2C_HitPlayEnd& message);

    eGameStep m_sentStep = eGameStep::None;
};

class KXPvPPlay_StealPlay : public KXPlay_StealPlay {
public:
    void InitialStep() override;
    void FrameMove(int iCallCnt) override;
    void FinalStep() override;

protected:
    void GoOn(eGameStep step) override;

private:
    void NextStep(const Tcp::PVP::C2C_ChangeStepToDirect& message);
};

class KXPvPPlay_FoulPlay : public KXPlay_FoulPlay {
public:
    void InitialStep() override;
    void FrameMove(int iCallCnt) override;

protected:
    bool CheckToEndPlay() override;
    void GoOn(eGameStep step) override;

private:
    void EnemyUserFoulEnd(const Tcp::PVP::C2C_FoulEnd& message);

    bool m_hasEnded = false, bEnemyUserFoulEnd = false;
};

// ---- ends, and the absence of a player: KXPvPPlay.cpp

class KXPvPPlay_EndInning : public KXStep_EndInning {
public:
    void FrameMove(int iCallCnt) override;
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

    void FrameMove(int iCallCnt) override;

private:
    static void Run();
};

// Holds the match while a player is missing. Only the relay's record or the end of the match leads out of it.
class KXPvPPlay_TimeOutWait : public KXBaseGameStep {
public:
    static void EndGameAfter(float seconds);

    void InitialStep() override;
};
