#include "Script/UI/InGame/PanelTable.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {

using enum eGameStep;
using enum PanelRule::Side;
using namespace GameSteps;
using namespace MatchKinds;

constexpr std::nullopt_t OnCall = std::nullopt;
constexpr unsigned Scored = Every & ~Practice;
constexpr StepSet Entrances{StartGameEnterPitcher, StartGameEnterHitter, EnterPitcher, EnterHitter};
constexpr StepSet Duel = Entrances | AtBat | StepSet{StrikeOut};
constexpr StepSet Substitutions{ChangePitcher, ChangeHitter, ChangeRunner, ChangeEvent};
constexpr StepSet BetweenPlays = StepSet::From(EnterPitcher, DecisionBall);
constexpr StepSet Simulated = StepSet::From(Simulation, SimulHighlight);
constexpr StepSet InPlay = StepSet::From(EnterPitcher, EndInning);

constexpr PanelRule Rules[] = {
    // what tells of the match
    {"StrikeZoneView", Every, AtBat},
    {"InGamePlayerSkillInfo", Every & ~Tutorial, Duel},
    {"KX3DUIInGameManagerKXT", Scored, AtBat, Batting},
    {"KXPlayerHUD", Every, InPlay},
    {"KXUIDecisionManager", Every, Any},
    {"KXUIFXBlur", Every, OnCall},
    {"KXUIFXHomeRun", Every, HomeRun},
    {"KXUIFXZoomIn", Every, BallInPlay},
    {"KXUIGameStateBarManager", Every, (InPlay - HomeRun - Substitutions) | Simulated | StepSet{StartSituation}, Either,
     true},
    {"KXUIPastBallInfo", Played & ~Tutorial,
     StepSet{HitsPlay, FoulPlay} | StepSet::From(HomeRunNodoubt1, HomeRunNodoubt3), Batting},
    {"KXUISimplePlayerInfoManager", Every, Duel},
    {"KXUI_StealMinView", Every, InPlay},
    {"KXUI_StartGameClubInfo", Scored, StepSet{StartGameClubInfo}},
    {"KXUIEndInningManager", Scored, StepSet{ChangeInning, CheckChangeMode, ChangeTurns}},
    {"KXUI_Indicator", Played, OnCall},
    // what tells of matches over the relay
    {"KXUIInGame_PvPWaitController", Relayed | League, Any},
    {"KXUIEnterHitterManager", Relayed, StepSet{EnterHitter}},
    {"KXUIEnterPitcherManager", Relayed, StepSet{EnterPitcher}},
    {"KXUIEnterHitterManager_Vexor", League, StepSet{EnterHitter, ChangeEvent}},
    {"KXUIEnterPitcherManager_Vexor", League, StepSet{EnterPitcher, ChangeEvent}},
    {"KXUIReplaceEventUI", League, StepSet{ChangeEvent}},
    {"KXUIInGame_TimeOut", League, OnCall},
    {"PVPLog", Relayed | League, Any},
    // controls
    {"KXUIHitterControllerManager", Played, AtBat, Batting},
    {"KXUIPitcherControllerManager", Played, Pitch, Fielding},
    {"KXUI_Runner", Played, BallInPlay, Batting},
    {"KXUI_Defender", Played, BallInPlay | StepSet{FoulPlay}, Fielding},
    {"KXUI_OnePlayer", Local, ToContact | BallInPlay},
    {"KXUI_Skip", Played, Any},
    {"KXUIExerciseController", Practice, InPlay - Entrances - Substitutions},
    {"KXUI_Shift", Watched, OnCall},
    {"KXUI_Friendly", Relayed, BetweenPlays},
    {"KXUIInGame_Betting", League, StepSet::From(InPlayReady, GroundRuleDoublePlay) - HomeRun},
    {"KXUIInGame_Lineup", League, BetweenPlays},
    {"KXUIInGame_GameMenu", League, BetweenPlays | StepSet{ChangeEvent}},
    {"KXUIInGame_PvPEmoji", Relayed | League, InPlay - HomeRun - StepSet{ChangeEvent}},
    // what skills bring
    {"SkillButtonUI", Played, AtBat, Batting},
    {"SkillBalloonUI", Played, Any, Fielding},
    {"KXUIControllerPitchInfoForHitter", Played, Any, Batting},
    {"KXUIInGame_Shift", Played, Any, Fielding},
    {"KXUI_SkillIntuition", Played, OnCall},
    {"KXUI_BgmControl", Played, OnCall},
    // its sheet covers them
    {"KXUIInGame_ReplaceSet", League, BetweenPlays},
    // the tutorial
    {"KXUITutorialController", Tutorial, Any},
    {"KXUITutorialOverlays", Tutorial, OnCall},
    // results
    {"KXUI_EndGameResult", Local | Watched, StepSet{EndGameScore}},
    {"KXUIEndGameManager", Relayed, StepSet{EndGame, EndGameScore}},
    {"KXUIEndGameManager_Betting", League, StepSet{EndGame, EndGameScore}},
    // popups, in a depth group of their own
    {"KXUIInGameOptionManager", Played & ~Tutorial, OnCall},
    {"KXUIChangePlayerManager", Local | Relayed, OnCall},
    {"KXUIExerciseSelectPlayer", Practice, OnCall},
    {"KXUIInGame_ReplacePlayer", League, OnCall},
    {"KXUIInGame_ReplaceResult", League, OnCall},
    {"KXUIInGame_DisconnectWait", League, Any},
    {"KXUIIngame_Renounce", League, Any},
};

}  // namespace

unsigned MatchKinds::Current() {
    using Mode = PacketData::eGameMode;
    switch (Single::GameInfo()->m_eGameMode) {
    case Mode::None:
    case Mode::HitSimul: return Local;
    case Mode::ExerciseMode: return Practice;
    case Mode::Tutorial: return Tutorial;
    case Mode::VexorLeague: return League;
    case Mode::HitSimul_AI: return Watched;
    default: return Relayed;
    }
}

const PanelRule* PanelRule::Of(std::string_view panel) {
    for (const PanelRule& rule : Rules)
        if (rule.panel == panel) return &rule;
    return nullptr;
}
bool PanelRule::IsDue() const {
    if (!steps || !Single::GameStep()->IsCurrentStep(*steps)) return false;
    if (!inWinningRun && !steps->Has(eGameStep::EndGame) && Single::Camera()->FilmsWinningRun()) return false;
    if (side == Either) return true;
    return !KXGameStepManager::IsSimulationStep() && Single::Engine()->IsAttackToUser() == (side == Batting);
}
