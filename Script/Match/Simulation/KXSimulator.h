#pragma once
// Resolves pitches and the plays that follow them without showing them: the coach decides for both sides, and the
// match's objects are advanced in a tight loop until the play is over. The loops stand in KXSimulator_Plays.cpp.
#include <span>

#include "Script/Game.h"

class KXActionHitter;
class KXActionPitcher;
struct HitInfo;

// The pieces that a simulation is put together from.
NAMED_ENUM(eSimulStep, Excute_NewEnterHitter = 0, Excute_InPlayReady, Check_ChangePitcher, Check_ChangeHitter,
           Check_ChangeRunner, Check_CheckBall, PlayCheck_PitchAndHits, Excute_ChangePitcher, Excute_ChangeHitter,
           Excute_ChangeRunner, Excute_CheckPlay, Excute_StealPlay, Excute_DeadBallPlay, Excute_HitsPlay,
           Excute_HomeRunPlay, Excute_FoulPlay, Excute_ErrorPlay, Excute_StrikeChange, Excute_StrikeOut,
           Excute_FourBallPlay, Excute_ChangeTurns)

class KXSimulator : public Tracked {
public:
    void Initialize();
    // Runs the steps in order until one names a game step that has to follow; None when all have finished their work.
    eGameStep Simulation(std::span<const eSimulStep> steps);
    eGameStep Simulation(eSimulStep step) { return Simulation({&step, 1}); }
    void SetNewEnterHitter(bool isDue) { m_bIsNewEnterHitter = isDue; }
    static bool IsOnePlayerUp();  // the next batter of a skipped match is the one whom the user plays himself

    std::shared_ptr<HitInfo> m_pHitInfo, m_pBuntInfo;  // of the current pitch; none without a swing or a bunt
    bool m_bIsBunt = false;
    eDecisionToPitchBall m_ePitchDecision = eDecisionToPitchBall::None;  // None: the catch decides

private:
    using SimulFunc = eGameStep (KXSimulator::*)();
    static SimulFunc GetSimulFunc(eSimulStep step);

    eGameStep Excute_NewEnterHitter();
    eGameStep Excute_InPlayReady();
    eGameStep Check_ChangePitcher();
    eGameStep Check_ChangeHitter();
    eGameStep Check_ChangeRunner();
    eGameStep Check_CheckBall();
    eGameStep PlayCheck_PitchAndHits();
    eGameStep Excute_ChangePitcher();
    eGameStep Excute_ChangeHitter();
    eGameStep Excute_ChangeRunner();
    eGameStep Excute_CheckPlay();
    eGameStep Excute_StealPlay();
    eGameStep Excute_DeadBallPlay();
    eGameStep Excute_HitsPlay();
    eGameStep Excute_HomeRunPlay();
    eGameStep Excute_FoulPlay();
    eGameStep Excute_ErrorPlay();
    eGameStep Excute_StrikeOut();
    eGameStep Excute_FourBallPlay();
    eGameStep Excute_ChangeTurns();

    void InitToPitchInfo() { m_ePitchDecision = eDecisionToPitchBall::None; }
    void InitToHitInfo();
    void FinishTurnAtBat();  // nothing while the batter's turn goes on
    static KXActionPitcher* GetActionToPitcher();
    static KXActionHitter* GetActionToHitter();

    // ---- one pitch
    static void SimulationOfPitchBall();
    static void SetPitchReady();
    static void SetPitchAfterService();
    static bool CheckToDeadBall();
    static bool CheckToErrorPitch();
    eDecisionToHit SimulationOfHit();
    const std::shared_ptr<HitInfo>& Contact() const { return m_bIsBunt ? m_pBuntInfo : m_pHitInfo; }
    eGameStep GetNextStepToHitDecision(eDecisionToHit decision) const;  // also rules a foul
    static eDecisionToPitchBall GetPitchDecision();                     // also counts the pitch if it is caught
    static eGameStep GetNextStepToPitchDecision(eDecisionToPitchBall decision);
    static bool IsDefenderMode();  // drawn: the fielders plan anew for a simulated hit

    // ---- the plays
    static void EngineUpdate();
    static bool PlayUntil(eGameStep play, const std::function<bool()>& isOver);  // false: the budget has run out
    static void ClearField();
    void PlayOfCheckBase();
    void OnActionEventToStartCheckPitch();
    eGameStep PlayOfSteal();
    void LaunchHit() const;
    bool PlayOfHits();
    bool PlayOfFoul();
    static void PlayOfErrorPitch();

    bool m_bIsNewEnterHitter = false;  // the turn at bat has ended
};
