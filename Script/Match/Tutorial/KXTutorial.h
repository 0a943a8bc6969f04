#pragma once
// The steps of the tutorial match that differ from those of an ordinary one. It begins in the top of the ninth, with
// two out, a full count and no score, and ends with the player's home run. Nobody is substituted, and the mode never
// changes.
#include "Script/Match/Step/KXPlay.h"

class KXTutorial_StartGame : public KXStep_StartGame {
public:
    void InitialStep() override;
    void FrameMove(int) override { MoveTo(eGameStep::EnterPitcher); }

private:
    static void SetGameState();
    static void SetTeamState();
};

class KXTutorial_ChangeTurns : public KXStep_ChangeTurns {
public:
    void FinalStep() override;
    eGameStep NextStep() override { return eGameStep::EnterHitter; }
};

class KXTutorial_EnterPitcher : public KXPlay_EnterPitcher {
public:
    void FrameMove(int) override {}
    void MoveNextStep() override;
};

class KXTutorial_EnterHitter : public KXPlay_EnterHitter {
public:
    void InitialStep() override;
};

class KXTutorial_InPlayReady : public KXStep_InPlayReady {
public:
    void InitialStep() override;

protected:
    void CtrlToActors() override;
};

class KXTutorial_HitsPlay : public KXPlay_HitsPlay {
public:
    void InitialStep() override;
    void FrameMove(int callCount) override;
};

// No slow motion, and one camera for every foul that stays in the field.
class KXTutorial_FoulPlay : public KXStep_FoulPlay {
public:
    void ReadyStep() override;
    void InitialStep() override;
    void OnEventToStartFoulPlay() override;
};

class KXTutorial_HomeRunAction : public KXPlay_HomeRunAction {
public:
    void InitialStep() override;
    void OnTimeEventToActionBaseHome() override { MoveTo(eGameStep::EndGame); }
};

class KXTutorial_InPlayEnd : public KXPlay_InPlayEnd {
protected:
    eGameStep GetStepToEndHitter() override { return eGameStep::EnterHitter; }
};

class KXTutorial_EndGame : public KXBaseGameStep {
public:
    void InitialStep() override;
};
