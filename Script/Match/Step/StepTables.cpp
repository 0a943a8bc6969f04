#include "Script/Match/Step/StepTables.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Match/Simulation/KXSimul.h"
#include "Script/Match/Simulation/KXSimul_Drive.h"
#include "Script/Match/Step/KXBetPvPPlay_ChangeEvent.h"
#include "Script/Match/Step/KXChallenge.h"
#include "Script/Match/Step/KXChallengeHit.h"
#include "Script/Match/Step/KXPlay.h"
#include "Script/Match/Step/KXPvPPlay.h"
#include "Script/Match/Tutorial/KXTutorial.h"

namespace {
template<class Step> std::unique_ptr<KXBaseGameStep> Make() { return std::make_unique<Step>(); }
using enum eGameStep;

// A match against the computer. The other modes are told by what they do otherwise.
StepTable PlayTable() {
    return {{
        {InitUI, Make<KXStep_IngameUI>},
        {CheckSnapShot, Make<KXStep_CheckSnapShot>},
        {StartGame, Make<KXPlay_StartGame>},
        {StartGameClubInfo, Make<KXStep_StartGameClubInfo>},
        {CheckChangeMode, Make<KXStep_CheckChangeGameMode>},
        {ChangeTurns, Make<KXStep_ChangeTurns>},
        {EnterPitcher, Make<KXPlay_EnterPitcher>},
        {EnterHitter, Make<KXPlay_EnterHitter>},
        {EnterReady, Make<KXStep_EnterReady>},
        {InPlayReady, Make<KXPlay_InPlayReady>},
        {SelectBallType, Make<KXSinglePlay_SelectBallType>},
        {SelectBallSpeed, Make<KXStep_SelectBallSpeed>},
        {ShiftPlay, Make<KXStep_ShiftPlay>},
        {StartPitch, Make<KXStep_StartPitch>},
        {Pitching, Make<KXStep_Pitching>},
        {CatcherCatch, Make<KXPlay_CatcherCatch>},
        {DecisionStrike, Make<KXPlay_DecisionStrike>},
        {DecisionBall, Make<KXPlay_DecisionBall>},
        {FourBallPlay, Make<KXPlay_FourBallPlay>},
        {IntentionFourBall, Make<KXPlay_IntentionFourBall>},
        {ThrowPitchBall, Make<KXStep_ThrowPitchBall>},
        {StrikeOut, Make<KXPlay_StrikeOut>},
        {StrikeChange, Make<KXPlay_StrikeChange>},
        {StealPlay, Make<KXPlay_StealPlay>},
        {CheckPlay, Make<KXPlay_CheckPlay>},
        {ErrorPlay, Make<KXPlay_ErrorPlay>},
        {DeadBallPlay, Make<KXPlay_DeadBallPlay>},
        {HitsPlay, Make<KXPlay_HitsPlay>},
        {HomeRunNormal, Make<KXPlay_HomeRunNormal>},
        {HomeRunNodoubt1, Make<KXPlay_HomeRunNodoubt1>},
        {HomeRunNodoubt2, Make<KXPlay_HomeRunNodoubt2>},
        {HomeRunNodoubt3, Make<KXPlay_HomeRunNodoubt3>},
        {HomeRunAction, Make<KXPlay_HomeRunAction>},
        {FoulPlay, Make<KXPlay_FoulPlay>},
        {GroundRuleDoublePlay, Make<KXPlay_GroundRuleDouble>},
        {ChangePitcher, Make<KXStep_ChangePitcher>},
        {ChangeHitter, Make<KXStep_ChangeHitter>},
        {ChangeRunner, Make<KXPlay_ChangeRunner>},
        {InPlayEnd, Make<KXPlay_InPlayEnd>},
        {EndInning, Make<KXStep_EndInning>},
        {ChangeInning, Make<KXPlay_ChangeInning>},
        {EndGame, Make<KXPlay_EndGame>},
        {EndGameScore, Make<KXStep_EndGameScore>},
        {CancleIntrude, Make<KXStep_CancleIntrude>},
    }};
}
// A match over the relay while the computer plays the opponent's side.
StepTable SinglePvPTable() {
    return PlayTable()
        .Add({{PvPCheckChangeMode, Make<KXPvPPlay_CheckChangeGameMode>}, {TimeOutWait, Make<KXPvPPlay_TimeOutWait>}})
        .Replace({
            {StartGame, Make<KXPvPPlay_StartGame>},
            {ChangeTurns, Make<KXPvPPlay_ChangeTurns>},
            {EnterPitcher, Make<KXPvPPlay_EnterPitcher>},
            {EnterHitter, Make<KXPvPPlay_EnterHitter>},
            {InPlayReady, Make<KXPvPPlay_InPlayReady>},
            {SelectBallType, Make<KXSinglePvPPlay_SelectBallType>},
            {StartPitch, Make<KXPlay_StartPitch_PvP>},
            {Pitching, Make<KXPvPPlay_Pitching>},
            {CatcherCatch, Make<KXPvPPlay_CatcherCatch>},
            {FourBallPlay, Make<KXPvPPlay_FourBallPlay>},
            {StealPlay, Make<KXPvPPlay_StealPlay>},
            {CheckPlay, Make<KXPvP_LoosePlay<KXPlay_CheckPlay>>},
            {ErrorPlay, Make<KXPvP_LoosePlay<KXPlay_ErrorPlay>>},
            {HitsPlay, Make<KXPvPPlay_HitsPlay>},
            {FoulPlay, Make<KXPvPPlay_FoulPlay>},
            {EndInning, Make<KXPvPPlay_EndInning>},
            {EndGame, Make<KXPvPPlay_EndGame>},
        });
}

// The same between two players.
StepTable PvPTable() {
    return SinglePvPTable().Remove({CheckSnapShot}).Replace({{SelectBallType, Make<KXPvPPlay_SelectBallType>}});
}

constexpr StepEntry FullCountEntrance{EnterHitter, Make<KXPvPPlay_Fullcount_EnterHitter>};
constexpr StepEntry Substitutions{ChangeEvent, Make<KXBetPvPPlay_ChangeEvent>};

// The tutorial and the challenge give their home runs a little more time, and show the swing twice.
constexpr float TutorialSwingDelay = 2;
std::unique_ptr<KXBaseGameStep> MakeTutorialNodoubt1() {
    return std::make_unique<KXPlay_HomeRunNodoubt1>(TutorialSwingDelay);
}
std::unique_ptr<KXBaseGameStep> MakeTutorialNodoubt2() {
    return std::make_unique<KXPlay_HomeRunNodoubt2>(TutorialSwingDelay, KXPlay_HomeRunNodoubt2::eBackView::Replayed);
}

StepTable TutorialTable() {
    return PlayTable()
        .Remove({CheckSnapShot, StartGameClubInfo, CheckChangeMode, IntentionFourBall, CancleIntrude})
        .Replace({
            {StartGame, Make<KXTutorial_StartGame>},
            {ChangeTurns, Make<KXTutorial_ChangeTurns>},
            {EnterPitcher, Make<KXTutorial_EnterPitcher>},
            {EnterHitter, Make<KXTutorial_EnterHitter>},
            {InPlayReady, Make<KXTutorial_InPlayReady>},
            {SelectBallType, Make<KXStep_SelectBallType>},
            {ShiftPlay, Make<KXChallengeHit_ShiftPlay>},
            {HitsPlay, Make<KXTutorial_HitsPlay>},
            {HomeRunNodoubt1, MakeTutorialNodoubt1},
            {HomeRunNodoubt2, MakeTutorialNodoubt2},
            {HomeRunAction, Make<KXTutorial_HomeRunAction>},
            {FoulPlay, Make<KXTutorial_FoulPlay>},
            {InPlayEnd, Make<KXTutorial_InPlayEnd>},
            {EndGame, Make<KXTutorial_EndGame>},
        });
}

StepTable ChallengeTable() {
    return PlayTable()
        .Remove({CheckSnapShot, StartGameClubInfo, CheckChangeMode, CancleIntrude})
        .Add({
            {StartSituation, Make<KXChallenge_Situation>},
            {StartGameEnterPitcher, Make<KXChallenge_StartGameEnterPitcher>},
            {StartGameEnterHitter, Make<KXChallenge_StartGameEnterHitter>},
        })
        .Replace({
            {StartGame, Make<KXChallenge_StartGame>},
            {ChangeTurns, Make<KXTutorial_ChangeTurns>},
            {EnterPitcher, Make<KXTutorial_EnterPitcher>},
            {InPlayReady, Make<KXChallenge_InPlayReady>},
            {SelectBallType, Make<KXStep_SelectBallType>},
            {HomeRunNodoubt1, MakeTutorialNodoubt1},
            {HomeRunNodoubt2, MakeTutorialNodoubt2},
            {HomeRunNodoubt3, Make<KXChallenge_HomeRunNodoubt3>},
            {FoulPlay, Make<KXTutorial_FoulPlay>},
            {InPlayEnd, Make<KXChallenge_InPlayEnd>},
        });
}

// One ball of a simulation, staged as in an ordinary match. However it ends, the simulation goes on.
StepTable HighlightTable() {
    return PlayTable().Replace({
        {SelectBallType, Make<KXStep_SelectBallType>},
        {DecisionStrike, Make<KXSimul_DecisionStrike>},
        {DecisionBall, Make<KXSimul_DecisionBall>},
        {InPlayEnd, Make<KXSimul_InPlayEnd>},
    });
}

StepTable SimulationTable() {
    return HighlightTable()
        .Remove({CheckSnapShot, EnterReady, IntentionFourBall, ThrowPitchBall, CancleIntrude})
        .Add({
            {Simulation, Make<KXSimul_Simulation>},
            {SimulAllPlay, Make<KXSimul_SimulAllPlay>},
            {SimulAllSkip, Make<KXSimul_SimulAllSkip>},
            {SimulHighlight, Make<KXSimul_SimulHighlight>},
        })
        .Replace({
            {StartGame, Make<KXSimul_StartGame>},
            {ChangeTurns, Make<KXSimul_ChangeTurns>},
            {EnterPitcher, Make<KXSimul_EnterPitcher>},
            {EnterHitter, Make<KXSimul_EnterHitter>},
            {InPlayReady, Make<KXSimul_InPlayReady>},
            {CatcherCatch, Make<KXStep_CatcherCatch>},
            {FourBallPlay, Make<KXSimul_FourBallPlay>},
            {StrikeOut, Make<KXStep_StrikeOut>},
            {StrikeChange, Make<KXStep_StrikeChange>},
            {StealPlay, Make<KXSimul_StealPlay>},
            {CheckPlay, Make<KXSimul_CheckPlay>},
            {ErrorPlay, Make<KXSimul_ErrorPlay>},
            {DeadBallPlay, Make<KXSimul_DeadBallPlay>},
            {HitsPlay, Make<KXSimul_HitsPlay>},
            {HomeRunNormal, Make<KXSimul_HomeRunNormal>},
            {HomeRunNodoubt1, Make<KXSimul_HomeRunNormal>},
            {HomeRunNodoubt2, Make<KXSimul_HomeRunNormal>},
            {HomeRunNodoubt3, Make<KXSimul_HomeRunNormal>},
            {HomeRunAction, Make<KXSimul_HomeRunAction>},
            {FoulPlay, Make<KXSimul_FoulPlay>},
            {GroundRuleDoublePlay, Make<KXSimul_GroundRuleDouble>},
            {ChangeRunner, Make<KXStep_ChangeRunner>},
            {ChangeInning, Make<KXSimul_ChangeInning>},
        });
}

// Batting practice.
StepTable ExerciseTable() {
    return {{
        {InitUI, Make<KXStep_IngameUI>},
        {StartGame, Make<KXChallengeHit_StartGame>},
        {EnterPitcher, Make<KXChallengeHit_EnterPitcher>},
        {EnterHitter, Make<KXChallengeHit_EnterHitter>},
        {EnterReady, Make<KXChallengeHit_EnterReady>},
        {InPlayReady, Make<KXChallengeHit_InPlayReady>},
        {SelectBallType, Make<KXStep_SelectBallType>},
        {SelectBallSpeed, Make<KXStep_SelectBallSpeed>},
        {ShiftPlay, Make<KXChallengeHit_ShiftPlay>},
        {StartPitch, Make<KXStep_StartPitch>},
        {Pitching, Make<KXStep_Pitching>},
        {CatcherCatch, Make<KXChallengeHit_CatcherCatch>},
        {DecisionStrike, Make<KXChallengeHit_DecisionStrike>},
        {DecisionBall, Make<KXChallengeHit_DecisionBall>},
        {ErrorPlay, Make<KXChallengeHit_LostBall>},
        {DeadBallPlay, Make<KXChallengeHit_LostBall>},
        {HitsPlay, Make<KXChallengeHit_HitsPlay>},
        {HomeRunNormal, Make<KXChallengeHit_HomeRunNormal>},
        {HomeRunNodoubt1, Make<KXChallengeHit_HomeRunNormal>},
        {HomeRunNodoubt2, Make<KXChallengeHit_HomeRunNormal>},
        {HomeRunNodoubt3, Make<KXChallengeHit_HomeRunNormal>},
        {FoulPlay, Make<KXChallengeHit_FoulPlay>},
        {ChangePitcher, Make<KXStep_ChangePitcher>},
        {ChangeHitter, Make<KXStep_ChangeHitter>},
        {InPlayEnd, Make<KXChallengeHit_InPlayEnd>},
        {EndGame, Make<KXChallengeHit_EndGame>},
    }};
}
}  // namespace

StepTable& StepTable::Add(std::initializer_list<StepEntry> list) {
    Rows.insert(Rows.end(), list);
    return *this;
}
StepTable& StepTable::Replace(std::initializer_list<StepEntry> list) {
    for (const StepEntry& entry : list) Remove({entry.eStep});
    return Add(list);
}
StepTable& StepTable::Remove(StepSet steps) {
    std::erase_if(Rows, [&](const StepEntry& entry) { return steps.Has(entry.eStep); });
    return *this;
}

StepTable GetStepTable(eGameStepType type) {
    switch (type) {
    case eGameStepType::Tutorial: return TutorialTable();
    case eGameStepType::Play: return PlayTable();
    case eGameStepType::PvP: return PvPTable();
    case eGameStepType::SinglePvP: return SinglePvPTable();
    case eGameStepType::EventMode_FullCount: return PvPTable().Replace({FullCountEntrance});
    case eGameStepType::EventMode_FullCount_Single:
        return SinglePvPTable().Replace({FullCountEntrance}).Remove({EnterReady});
    case eGameStepType::PvPBetting:
        return PvPTable().Add({Substitutions}).Remove({ChangePitcher, ChangeHitter, ChangeRunner});
    case eGameStepType::PvPBetting_Single: return SinglePvPTable().Add({Substitutions});
    case eGameStepType::ExerciseMode: return ExerciseTable();
    case eGameStepType::HitSimul:
        return PlayTable().Replace(
            {{EnterHitter, Make<KXHitSimulPlay_EnterHitter>}, {SelectBallType, Make<KXStep_SelectBallType>}});
    default: KXUtil::Log("개발 준비 중 입니다.!!"); return {};
    }
}

StepTable GetStepTable(eGameStepType type, eStepFamily family) {
    switch (family) {
    case eStepFamily::Simulation: return SimulationTable();
    case eStepFamily::Highlight: return HighlightTable();
    case eStepFamily::Challenge: return ChallengeTable();
    case eStepFamily::OnePlayer: return PlayTable().Replace({{EnterHitter, Make<KXHitSimulPlay_EnterHitter>}});
    default: return GetStepTable(type);
    }
}
