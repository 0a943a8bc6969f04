#pragma once
// The steps that open a match and bring the players into place between plays.
#include "Script/Match/Step/KXBaseGameStep.h"

struct CtrlOrder;

class KXStep_IngameUI : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int) override { MoveTo(eGameStep::StartGame); }
};

class KXStep_CheckSnapShot : public KXBaseGameStep {
public:
    void InitialStep() override { MoveTo(eGameStep::InitUI); }
    static void SetTactics();  // of automatic play, as the player has stored them
};

class KXStep_StartGame : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FrameMove(int) override { MoveTo(eGameStep::StartGameClubInfo); }

protected:
    void InitGameState();
    void ReadyActors();
};

// After a look at the field both clubs present themselves, and then the first pitcher walks up. A tap ends either.
class KXStep_StartGameClubInfo : public KXBaseGameStep {
public:
    static bool ShowsClubs() { return IsCreateSkip("EndGameClubInfo"); }
    void InitialStep() override;
    void FinalStep() override;
    void StartClubInfo();
    void EndClubInfo() { MoveTo(eGameStep::EnterPitcher); }
};

class KXStep_ChangeTurns : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override { DeleteSkip("ChangeTurns"); }
    virtual eGameStep NextStep() { return eGameStep::CheckChangeMode; }
    void OnUIEventToSkip();
};

class KXStep_EnterPitcher : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override;
    virtual void MoveNextStep() = 0;

protected:
    void CtrlActorsToStart();
    void CtrlActorsToEnd();
};

class KXStep_EnterHitter : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override;
    virtual void MoveNextStep() = 0;
    static eHitters SetBaseToRunner(eEnterOrder runnerID, eBASE base);

protected:
    void InitGameState();
    void InitPlayerRecord();
    static void ShowPitcherSkills();
    void CtrlActors();
    // Before the entrance: from the tenth inning on, each half begins with runners on first and second.
    static void SetExtraInningRunners();
    static void SetLastHittersToRunners(std::initializer_list<eBASE> bases);  // the latest batter on the first
};

// Waits until the player at bat says that he is ready.
class KXStep_EnterReady : public KXBaseGameStep {
public:
    void InitialStep() override;
    void FinalStep() override;
    void OnEventToReady(const CtrlOrder&) { MoveTo(eGameStep::InPlayReady); }

protected:
    virtual void CtrlToActors();
};
