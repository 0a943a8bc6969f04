#include "Script/Match/Step/KXChallenge.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Stadium/KXStadiumController.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Match/Step/Orders.h"

using enum eGameStep;

// ---- the situation

void KXChallenge_StartGame::InitialStep() {
    Single::GameInfo()->m_bInGame = true;
    SetCamera(eCameraStep::StartGame_LeftTeam);
    InitGameState();
    SetChallengeGameState();
    Single::ActorCtrl()->CreatePlayMode(false);
    Single::Engine()->SetActorAction();
    SetRunners();
    Single::GameData()->Stadium()->SetStadiumTimeZone(KXGameState::GetTimeZone());
}

void KXChallenge_StartGame::SetChallengeGameState() {
    const ChallengeSituation& situation = ChallengeSituation::Current();
    KXGameState& state = *Single::GameState();
    const bool isHome = Single::GameInfo()->m_bIsHomeToUser;
    state.m_bIsUserAttacker = false;
    state.m_eInning = isHome ? eInning::Top : eInning::Bottom;
    state.m_iInningCount = state.m_iInningBegin = Single::HardValue()->i_MaxInning;
    state.InitToEnterHitter();
    state.m_iOutCount = Clamp(situation.outs, 0, 2);
    const int lead = std::max(situation.lead, 0);
    state.SetScoreCount(Single::Engine()->TeamUser(), eEnterOrder::NONE, lead);
    state.SetScoreCount(Single::Engine()->TeamOpponent(), eEnterOrder::NONE, 0);
}

// The runners are the last batters of the order.
void KXChallenge_StartGame::SetRunners() {
    const ChallengeSituation& situation = ChallengeSituation::Current();
    eOrderHitters order = eOrderHitters::Hitter_1;
    for (const auto& [base, isTaken] : {std::pair(eBASE::BASE_1, situation.onFirst),
                                        {eBASE::BASE_2, situation.onSecond},
                                        {eBASE::BASE_3, situation.onThird}}) {
        if (!isTaken) continue;
        order = KXHardKXT::GetBeforeHitterOrder(order);
        KXStep_EnterHitter::SetBaseToRunner(Single::Engine()->TeamOpponent()->GetEnterOrderToHitterOrder(order), base);
    }
}

void KXChallenge_Situation::InitialStep() {
    Ctrl({R::ClearFlowAction, R::ClearRunner});
    Ctrl({D::DelEventToEnter, D::SkipToStandReadyPositioning, D::Stretch});
    CreateSkip("Situation", Call<&KXChallenge_Situation::OnEventNext>(this), true, 0);
}

void KXChallenge_StartGameEnterHitter::InitialStep() {
    constexpr float Seconds = 3.5f;
    Single::StrikeZone()->InitToPastBallMark();
    Ctrl({R::ClearFlowAction, R::ClearRunner});
    Ctrl(H::ChallengeModeEnterToHitter);
    Ctrl(D::SkipToStandReadyPositioning);
    Ctrl(P::EnterToNewHitter);
    Ctrl({C::ToggleOn, C::EnterToNewHitter});
    CtrlToAllJudge(J::EnterPlayer);
    CtrlToAllJudge(J::MoveAIOff);
    Ctrl({R::StopAutoRunning, R::RecordToMainSafeBase, R::CombackBaseToWalk});
    CreateSkip("EnterHitter", Call<&KXPlay_EnterHitter::MoveNextStep>(this), true, Seconds);
    if (!Single::Engine()->GetActionToNowHitter()) return LogTeams();
    SetCamera();
}

void KXChallenge_StartGameEnterHitter::LogTeams() {
    const auto log = [](const TeamData* team, std::string_view known, std::string_view unknown, int64_t teamUID) {
        constexpr std::string_view Where = "KXChallenge_StartGameEnterHitter - SetCamera";
        if (!team) return KXUtil::LogError("{0} : {1} 정보 없음, 팀 ID : {2}", Where, unknown, teamUID);
        KXUtil::LogError("{0}, {1} : {2}전체 출전 선수 수 : {3}", Where, known, team->TeamUID,
                         team->dicEnterPlayer.Size());
    };
    auto& teams = TableOf<TeamTable>();
    log(teams.GetUserTeamData(), "MyTeamID", "나의 팀", Single::GameInfo()->UserTeamUID());
    log(teams.GetOpponentTeamData(), "OpponentTeamUID", "적팀", Single::GameInfo()->OpponentTeamUID());
}

// ---- each pitch

void KXChallenge_InPlayReady::InitialStep() {
    SetCamera(Single::Hard()->GetCameraToInPlayReady());
    KXStep_InPlayReady::InitialStep();
}

void KXChallenge_InPlayReady::CtrlToActors() {
    Ctrl(D::SkipToDefenseReadyPositioning);
    Ctrl({R::CheckAIToChangeRunner, R::RecordToMainSafeBase, R::SkipToMainSafeBase, R::LeadStep, R::StopAutoRunning,
          R::StartCheckSteal});
    Ctrl({P::CheckAIToChangePitcher, P::StartCheckBase, P::ReadyToPitch});
    Ctrl({H::CheckAIToChangeHitter, H::InitBattingValue, H::ReadyHitter, H::CheckFakeBunt});
    ReadyCatcherAndUmpires();
}

void KXChallenge_HomeRunNodoubt3::FollowBall() { SetCamera(eCameraStep::HomeRun_Nodoubt_3_Fly, BallObject()); }

void KXChallenge_InPlayEnd::FrameMove(int callCount) {
    constexpr int TickAfterEntry = 2;
    if (callCount == TickAfterEntry) KXPlay_InPlayEnd::InitialStep();
}

eGameStep KXChallenge_InPlayEnd::GetStepToEndHitter() {
    return Single::GameState()->IsEndGameOfPlaying() ? EndGame : EnterHitter;
}
