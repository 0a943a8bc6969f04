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
    {"KXUIGameStateBarManager", Every, (InPlay - HomeRun - Substitutions) | Simulated | StepSet{StartSituation}},
    {"KXUISimplePlayerInfoManager", Every, Duel},
    {"InGamePlayerSkillInfo", Every & ~Tutorial, Duel},
    {"StrikeZoneView", Every, AtBat},
    {"KXUIDecisionManager", Every, Any},
    {"KXPlayerHUD", Every, InPlay},
    {"KXUIPastBallInfo", Played, StepSet{HitsPlay, FoulPlay} | StepSet::From(HomeRunNodoubt1, HomeRunNodoubt3),
     Batting},
    {"KXUIFXHomeRun", Every, HomeRun},
    {"KXUIFXZoomIn", Every, BallInPlay},
    {"KXUIFXBlur", Every, OnCall},
    {"KXUI_StealMinView", Every, InPlay},
    {"KX3DUIInGameManagerKXT", Scored, AtBat, Batting},
    {"KXUI_StartGameClubInfo", Scored, StepSet{StartGameClubInfo}},
    {"KXUIEndInningManager", Scored, StepSet{ChangeInning, CheckChangeMode, ChangeTurns}},
    {"KXUI_EndGameResult", Local | Watched, StepSet{EndGameScore}},
    {"KXUI_Indicator", Played, OnCall},
    // matches over the relay
    {"KXUIInGame_PvPWaitController", Relayed | League, Any},
    {"KXUIInGame_PvPEmoji", Relayed | League, InPlay - HomeRun - StepSet{ChangeEvent}},
    {"KXUIEnterHitterManager", Relayed, StepSet{EnterHitter}},
    {"KXUIEnterPitcherManager", Relayed, StepSet{EnterPitcher}},
    {"KXUI_Friendly", Relayed, BetweenPlays},
    {"PVPLog", Relayed | League, Any},
    {"KXUIEndGameManager", Relayed, StepSet{EndGame, EndGameScore}},
    // ranked matches
    {"KXUIEnterHitterManager_Vexor", League, StepSet{EnterHitter, ChangeEvent}},
    {"KXUIEnterPitcherManager_Vexor", League, StepSet{EnterPitcher, ChangeEvent}},
    {"KXUIInGame_Betting", League, StepSet::From(InPlayReady, GroundRuleDoublePlay) - HomeRun},
    {"KXUIInGame_Lineup", League, BetweenPlays},
    {"KXUIInGame_ReplaceSet", League, BetweenPlays},
    {"KXUIReplaceEventUI", League, StepSet{ChangeEvent}},
    {"KXUIInGame_GameMenu", League, BetweenPlays | StepSet{ChangeEvent}},
    {"KXUIInGame_TimeOut", League, OnCall},
    {"KXUIInGame_ReplacePlayer", League, OnCall},
    {"KXUIInGame_ReplaceResult", League, OnCall},
    {"KXUIIngame_Renounce", League, Any},
    {"KXUIInGame_DisconnectWait", League, Any},
    {"KXUIEndGameManager_Betting", League, StepSet{EndGame, EndGameScore}},
    // controls
    {"KXUIHitterControllerManager", Played, AtBat, Batting},
    {"KXUIPitcherControllerManager", Played, Pitch, Fielding},
    {"KXUI_Runner", Played, BallInPlay, Batting},
    {"KXUI_Defender", Played, BallInPlay | StepSet{FoulPlay}, Fielding},
    {"KXUI_OnePlayer", Local, ToContact | BallInPlay},
    {"KXUI_Skip", Played, Any},
    {"KXUIExerciseController", Practice, InPlay - Entrances - Substitutions},
    {"KXUI_Shift", Watched, OnCall},
    // what skills bring
    {"SkillButtonUI", Played, AtBat, Batting},
    {"SkillBalloonUI", Played, Any, Fielding},
    {"KXUIControllerPitchInfoForHitter", Played, Any, Batting},
    {"KXUIInGame_Shift", Played, Any, Fielding},
    {"KXUI_SkillIntuition", Played, OnCall},
    {"KXUI_BgmControl", Played, OnCall},
    // the tutorial
    {"KXUITutorialController", Tutorial, Any},
    {"KXUITutorialOverlays", Tutorial, OnCall},
    // popups
    {"KXUIInGameOptionManager", Played & ~Tutorial, OnCall},
    {"KXUIChangePlayerManager", Local | Relayed, OnCall},
    {"KXUIExerciseSelectPlayer", Practice, OnCall},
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
    const bool staysToTheEnd = steps->Has(eGameStep::EndGame) || panel == "KXUIGameStateBarManager";
    if (!staysToTheEnd && Single::Camera()->FilmsWinningRun()) return false;
    if (side == Either) return true;
    return !KXGameStepManager::IsSimulationStep() && Single::Engine()->IsAttackToUser() == (side == Batting);
}
