#pragma once
// The chain of steps that a match is. It owns the steps of the table that the game mode needs, runs the current one
// each tick and carries out the moves between them.
#include "Script/Framework/Enums/StepSet.h"
#include "Script/Match/Step/KXBaseGameStep.h"
#include "Script/Match/Step/StepFamily.h"
#include "Script/Records/Enums.h"

struct StepTable;

// What the player may tap away: the Skip button shows while something waits here.
class KXSkip {
public:
    void AddEvent(Callback<> handler) { m_listEvent.push_back(std::move(handler)); }
    void ClearEvent() { m_listEvent.clear(); }
    bool IsActive() const { return !m_listEvent.empty(); }
    void Tap();  // runs what waits, once

private:
    std::vector<Callback<>> m_listEvent;
};

class KXGameStepManager : public Tracked {
public:
    KXGameStepManager();
    ~KXGameStepManager() override;

    void Initialize(PacketData::eGameMode gameMode) { Initialize(GetStepTypeToGameMode(gameMode)); }
    void Initialize(eGameStepType type);
    void CreateGameStep(eGameStepType type);
    void CreateGameStep(eGameStepType type, const StepTable& table);  // a table that no game mode names
    void CreateGameStep(eStepFamily family);                          // the type stays as it is
    // The family of this match from its next start on. A simulation is also taken up at the next mode check.
    void OrderFamily(eStepFamily family) { m_eOrderedFamily = family; }
    static eGameStepType GetStepTypeToGameMode(PacketData::eGameMode gameMode);
    void StartGameStep(PacketData::eGameMode gameMode);
    void FrameMove();

    void MoveTo(eGameStep kind);  // at the next tick; a step that the table lacks is passed over in silence
    void ChangeStep(eGameStep step);
    void ChangeStepToDirect(eGameStep step);  // at once
    void CheckChangeMode(bool continues);     // another table when the mode now needs it
    // Names another step as the current one; none is left or entered. For plays that run outside the table.
    eGameStep NameCurrentStep(eGameStep step) { return std::exchange(m_eCurrentStep, step); }
    void CreateActorCtrl() const;  // the controllers of all five roles, as the present table needs them
    void SafeStepToChange();       // drops the current play for the next pitch, batter or inning
    void AddEventToEnterStep(eGameStep step, Callback<> action);

    eGameStep GetCurrentStep() const { return m_eCurrentStep; }
    eGameStep GetBeforeStep() const { return m_eBeforeStep; }
    eGameStepType GetStepType() const { return m_eStepType; }
    eStepFamily GetFamily() const { return m_eFamily; }
    eStepFamily GetOrderedFamily() const { return m_eOrderedFamily; }
    KXBaseGameStep* GetCurrentStepClass() const { return Find(m_eCurrentStep); }
    KXBaseGameStep* GetStepClass(eGameStep step) const { return Find(step); }
    bool IsCurrentStep(eGameStep step) const { return m_eCurrentStep == step; }
    bool IsCurrentStep(StepSet steps) const { return steps.Has(m_eCurrentStep); }
    bool IsStepType(eGameStepType type) const { return m_eStepType == type; }
    bool IsPlayStep() const { return IsStepType(eGameStepType::Play) && !IsSimulationStep(); }
    bool IsOnlyPlayStep() const { return IsPlayStep(); }
    bool IsPvPStep() const { return IsRealPvPStep() || IsSinglePvPStep(); }
    bool IsRealPvPStep() const;
    bool IsSinglePvPStep() const;
    static bool IsSimulationStep();  // the simulator plays both sides
    static bool IsSkipSimulation();  // and shows no ball
    bool IsStealStep() const { return IsCurrentStep({eGameStep::StartPitch, eGameStep::Pitching}); }
    bool IsPitchingStepNow() const;
    bool IsHomerunStep(bool onlyNow) const;  // with false also just after one
    bool IsPvPPassEndPitching() const;       // between two players: the batting client says how the pitch ends
    bool IsDirectInPlayReady(eGameStepType beforeStepType);  // clears m_bDirectInPlayReady
    int GetVisit() const { return m_iVisit; }  // counts the changes: tells whether a step has been left meanwhile

    int m_iCallCnt = 0;                                       // ticks of the current step
    eGameStep m_ePvPComplateStep = eGameStep::None;           // InPlayReady once the relay has answered it
    eGameStep m_eCurrentEnemyUserGameStep = eGameStep::None;  // the other client's
    bool m_bHitData = false;                                  // the next batter's entrance keeps the stored hit data
    bool m_bDirectInPlayReady = false;  // the check of the mode goes on to the next pitch, not to the next batter
    bool m_bPvPContinue = true;         // InPlayReady reports to the relay
    KXSkip m_cSkip;

private:
    using Table = std::vector<std::unique_ptr<KXBaseGameStep>>;
    KXBaseGameStep* Find(eGameStep step) const;

    eGameStep m_eBeforeStep = eGameStep::None, m_eCurrentStep = eGameStep::None, m_eMoveTo = eGameStep::None;
    eGameStepType m_eStepType = eGameStepType::Play;
    Table m_dicStep;                   // by id
    std::vector<Table> m_listRetired;  // of earlier modes: balls and timers may still call their steps
    std::vector<std::unique_ptr<KXBaseGameStep> (*)()> m_listMaker;  // of each step of the table
    eStepFamily m_eFamily = eStepFamily::OfMode, m_eOrderedFamily = eStepFamily::OfMode;
    int m_iVisit = 0;
    OrderedMap<eGameStep, std::vector<Callback<>>> m_dicEventToEnterStep;

public:
    // Not called by the game itself.
    void DelEventToEnterStep(eGameStep step, const Callback<>& action);
    bool IsPassSyncStep() const;
    bool IsSuperLeaguePointVisible() const;
    bool isSoundToCheerFadeOut() const;
    bool IsCharacterChangeStep() const { return IsCurrentStep(eGameStep::ChangeEvent); }
    void SetPause(bool pause);  // of the step alone; the match pauses by KXGameEngineKXT::Pause

private:
    bool m_bIsPause = false;  // by SetPause
};
