#include "Script/Match/Step/KXChallengeHit.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/ResultGate.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/PracticeOrders.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/Orders.h"

using enum eGameStep;

namespace {
constexpr float Slow = 3;          // metres a second: a rolling ball has come to rest
constexpr float AfterLanding = 2;  // seconds

bool IsAtRest() {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    return !ball || !ball->IsActive() || ball->IsStop() || ball->GetSpeed() < Slow;
}
}  // namespace

// ---- who meets whom

void KXChallengeHit_StartGame::InitialStep() {
    KXGameState* state = Single::GameState();
    KXGameEngineKXT* engine = Single::Engine();
    Single::GameInfo()->m_bInGame = true;
    state->InitToStartGame();
    state->InitToStartInning();
    state->m_bIsUserAttacker = true;
    Single::Timer()->SetGameSpeed(1);
    Single::ActorCtrl()->CreatePlayMode(true);
    PracticeOrders::Bind(Single::ActorCtrl()->Port());
    engine->SetActorAction();
    Single::GameData()->Stadium()->SetStadiumTimeZone(KXGameState::GetTimeZone());

    const auto& pitchers = engine->TeamOpponent()->m_ChangeToExerciseList;
    if (pitchers.empty()) {
        LogError("코드체크필수!! ChangePitcher명령이 왔는데 등록된 교체선수가 없습니다.!!");
        return;
    }
    KXActor* pitcher = pitchers.front();
    engine->GetTeamToDefense()->ChangePitcher(pitcher);
    const KXActor* first = engine->GetTeamToAttack()->GetActorToOrderID(eEnterOrder::STARTTING_HITTER_1);
    if (first && first->m_pInfo->PlayerSeq == pitcher->m_pInfo->PlayerSeq)  // nobody bats against himself
        engine->GetTeamToAttack()->m_eNowHitter = eOrderHitters::Hitter_1;
    ResultGate::Instance().m_bPossibleNextStep = true;
}

void KXChallengeHit_EnterPitcher::InitialStep() {
    SetCameraToNewPitcher();
    Ctrl({D::DelEventToEnter, D::SkipToStandReadyPositioning, D::ToggleOff});
    Ctrl({R::ClearRunner, R::StopAutoRunning, R::ToggleOff});
    Ctrl(H::SideHitArea);
    Ctrl({C::ToggleOn, C::Sign});
    Ctrl({P::ToggleOn, P::Stretch});
    CtrlToJudge({eJudge::Chief}, J::EnterPlayer);
    CtrlToJudge({eJudge::Chief}, J::MoveAIOff);
    CreateSkip("EnterPitcher", Call<&KXChallengeHit_EnterPitcher::MoveNextStep>(this), true, 10);
}
void KXChallengeHit_EnterPitcher::MoveNextStep() {
    MoveTo(Single::GameState()->GetActorToChangePitcher() ? InPlayReady : EnterHitter);
}
void KXChallengeHit_EnterPitcher::FinalStep() {
    KXStep_EnterPitcher::FinalStep();
    if (Single::GameState()->GetActorToChangeHitter()) DirectMoveTo(ChangeHitter);
}

void KXChallengeHit_EnterHitter::InitialStep() {
    Single::GameState()->InitToEnterHitter();
    Single::StrikeZone()->InitToPastBallMark();
    Ctrl(H::EnterToNewHitter);
    Ctrl({P::EnterToNewHitter, P::ToggleOn});
    Ctrl({C::ToggleOn, C::EnterToNewHitter});
    CtrlToJudge({eJudge::Chief}, J::EnterPlayer);
    CtrlToJudge({eJudge::Chief}, J::MoveAIOff);
    CreateSkip("EnterHitter", Call<&KXChallengeHit_EnterHitter::MoveNextStep>(this), true, 3.5f);
    SetCameraToNewHitter();
}

namespace {
// Only the battery and the umpire stand with him.
void ReadyActors() {
    using Step = KXBaseGameStep;
    Step::Ctrl(D::ToggleOff);
    Step::Ctrl(R::ToggleOff);
    Step::Ctrl({P::ToggleOn, P::ReadyToPitch});
    Step::Ctrl({H::InitBattingValue, H::ReadyHitter});
    Step::Ctrl(C::ToggleCameraViewMode);
    Step::CtrlToJudge({eJudge::Chief}, J::ToggleCameraViewMode);
    Step::CtrlToJudge({eJudge::Chief}, J::IdleToBasicPos);
}
}  // namespace
void KXChallengeHit_EnterReady::CtrlToActors() {
    ReadyActors();
    Ctrl(C::Sign);
}

// ---- one pitch

void KXChallengeHit_InPlayReady::InitialStep() {
    SetCamera(Single::Hard()->GetCameraToInPlayReady());
    InitGameState();
    CtrlToActors();
    StartChallengeHit();
}
void KXChallengeHit_InPlayReady::InitGameState() {
    KXGameState* state = Single::GameState();
    state->InitToStartInning_ScoreBoard();
    state->InitToEnterHitter_ScoreBoard();
    state->InitToStartInPlay();
}
void KXChallengeHit_InPlayReady::CtrlToActors() {
    ReadyActors();
    Ctrl(C::Sign, KXActorCtrlArgs(static_cast<int>(InPlayReady)));
}
void KXChallengeHit_InPlayReady::StartChallengeHit() {
    ++Single::GameState()->m_iCHPitchCount;
    WaitInStep(Single::GameState()->SelectBonus() ? 0.5f : 0.02f, [] { MoveTo(SelectBallType); });
}

void KXChallengeHit_CatcherCatch::InitialStep() {
    KXStep_CatcherCatch::InitialStep();
    Ctrl(D::ToggleOff);
    Ctrl(R::ToggleOff);
    Ctrl(P::ToggleOn);
}
void KXChallengeHit_CatcherCatch::FrameMove(int) {
    MoveTo(Single::Judge()->m_bIsStrike ? DecisionStrike : DecisionBall);
}
void KXChallengeHit_CatcherCatch::FinalStep() { Single::GameState()->InitToNoHomerun_ChallengeHit(); }
template<class Decision> void KXChallengeHit_Decision<Decision>::InitialStep() {
    this->SetCamera(Single::Hard()->GetCameraToInPlayReady());
    Decision::InitialStep();
}
template class KXChallengeHit_Decision<KXStep_DecisionStrike>;
template class KXChallengeHit_Decision<KXStep_DecisionBall>;

void KXChallengeHit_LostBall::InitialStep() {
    CreateSkip("LostBall", Callback<>(this, "LostBall", [] { MoveTo(InPlayEnd); }), false, 1.5f);
}
void KXChallengeHit_LostBall::FinalStep() {
    DeleteSkip("LostBall");
    InitBallState();
}
void KXChallengeHit_InPlayEnd::FrameMove(int) {
    Single::GameState()->SetScoreToTotal();
    MoveTo(InPlayReady);
}

// ---- what he hits

void KXChallengeHit_HitsPlay::ReadyStep() {
    KXStep_HitsPlay::ReadyStep();
    if (KXBall* ball = Ball())
        ball->AddEventFunc(eBallEvent::Collision, Call<&KXChallengeHit_HitsPlay::OnBallEventToCollision>(this));
}
void KXChallengeHit_HitsPlay::CancelReady() {
    KXStep_HitsPlay::CancelReady();
    DeleteSkip("EndChallengeHitPlay");  // it may have landed in the tick of the hit
    if (KXBall* ball = Ball())
        ball->DelEventFunc(eBallEvent::Collision, Call<&KXChallengeHit_HitsPlay::OnBallEventToCollision>(this));
}
void KXChallengeHit_HitsPlay::InitialStep() {
    StartSpectatorAnimation();
    SetCamera(Single::Hard()->GetCameraToHitOfOnlyHitterView(), BallObject());
}
void KXChallengeHit_HitsPlay::OnEventToStartHitPlay() {
    WaitInStep(std::max(0.0f, 0.4f - KXHardKXT::GetSwingDelay()),
               [] { SetCamera(eCameraStep::HitsPlay, BallObject()); });
}
void KXChallengeHit_HitsPlay::FrameMove(int) {
    if (!IsCreateSkip("EndChallengeHitPlay")) ShowUIToFlyDist();
    if (CheckToEndPlay()) OnEventToEndHitPlay();
}
bool KXChallengeHit_HitsPlay::CheckToEndPlay() { return IsAtRest(); }
void KXChallengeHit_HitsPlay::OnBallEventToBound(const EventParamToBall&) { Land(); }
void KXChallengeHit_HitsPlay::OnBallEventToCollision() { Land(); }
void KXChallengeHit_HitsPlay::Land() {
    Single::GameState()->InitToNoHomerun_ChallengeHit();
    DelBoundToDecision();
    Ball()->DelEventFunc(eBallEvent::Collision, Call<&KXChallengeHit_HitsPlay::OnBallEventToCollision>(this));
    CreateSkip("EndChallengeHitPlay", Callback<>(this, "EndChallengeHitPlay", [this] { OnEventToEndHitPlay(); }), false,
               AfterLanding);
}

void KXChallengeHit_HomeRunNormal::InitialStep() {
    Announce(eMatchMoment::OwnHomeRun);
    Announce(eMatchMoment::HomeRunFlies);
    StartSpectatorAnimation();
    SetCamera(Single::Hard()->GetCameraToHitOfOnlyHitterView(), BallObject());
}
void KXChallengeHit_HomeRunNormal::FrameMove(int) {
    if (!IsCreateSkip("EndHomerun")) ShowUIToFlyDist();
}
void KXChallengeHit_HomeRunNormal::OnSkipEvent() {
    if (KXBall* ball = Ball())
        ball->SendBallEvent(eBallEvent::BoundToDecision, 0, ball->HitFlyInfo().DecisionBoundPos());
}
void KXChallengeHit_HomeRunNormal::OnEventToStartHomerunPlay() {
    if (!Ball()) return;
    CreateSkip("HomeRunNormal", Call<&KXChallengeHit_HomeRunNormal::OnSkipEvent>(this), true, 0);
    // From the side on which it doesn't come down.
    SetCamera(Ball()->HitFlyInfo().DecisionBoundPos().x < 0 ? eCameraStep::HomeRun_Nodoubt_Fly_Right
                                                            : eCameraStep::HomeRun_Nodoubt_Fly_Left,
              BallObject());
}
void KXChallengeHit_HomeRunNormal::NextStep() {
    Ball()->DelEventFunc(eBallEvent::BoundToDecision, Call<&KXStep_HomeRunNormal::OnBallEventToBound>(this));
    DeleteSkip("HomeRunNormal");  // there is nothing left to skip
    CreateSkip("EndHomerun", Callback<>(this, "EndHomerun", [] { MoveTo(InPlayEnd); }), false, AfterLanding);
}
void KXChallengeHit_HomeRunNormal::FinalStep() {
    KXStep_HomeRunNormal::FinalStep();
    DeleteSkip("HomeRunNormal");
    DeleteSkip("EndHomerun");
}

void KXChallengeHit_FoulPlay::InitialStep() {
    fEndTime = 2;
    m_eFoulAction = GetFoulActionOrBack();
    endFoulPlay = m_eFoulAction != eFoulAction::Normal;
    if (m_eFoulAction == eFoulAction::Normal) SetCamera(Single::Hard()->GetCameraToHitOfOnlyHitterView(), BallObject());
    if (m_eFoulAction == eFoulAction::OutGroundFrontLeft) SetCamera(eCameraStep::Foul_OutGroundFrontLeft);
    if (m_eFoulAction == eFoulAction::OutGroundFrontRight) SetCamera(eCameraStep::Foul_OutGroundFrontRight);
    Ball()->AddEventFunc(eBallEvent::BoundToDecision, Call<&KXStep_FoulPlay::OnEventDecisionBoundBall>(this));
}
void KXChallengeHit_FoulPlay::OnEventToStartFoulPlay() {
    if (m_eFoulAction != eFoulAction::Normal) return;
    CreateSkip("FoulPlay", Callback<>(this, "FoulPlay", [this] { endFoulPlay = true; }), true, 0);
    SetCamera(eCameraStep::Foul_Breathtaking, BallObject());
}
void KXChallengeHit_FoulPlay::FrameMove(int) {
    if (CheckToEndPlay()) OnEventToEndHitPlay();
}
bool KXChallengeHit_FoulPlay::CheckToEndPlay() {
    fEndTime -= Clock::TickLength;
    return fEndTime <= 0 || IsAtRest();
}
void KXChallengeHit_FoulPlay::OnEventDecisionBoundBall() {
    KXStep_FoulPlay::OnEventDecisionBoundBall();
    if (!endFoulPlay) return;
    CreateSkip("EndChallengeFoulPlay", Callback<>(this, "EndChallengeFoulPlay", [this] { OnEventToEndHitPlay(); }),
               false, Single::HardValue()->f_GSHR_FoulSkipDelay);
}
void KXChallengeHit_FoulPlay::FinalStep() {
    KXStep_FoulPlay::FinalStep();
    Single::GameState()->InitToNoHomerun_ChallengeHit();
    DeleteSkip("FoulPlay");
    DeleteSkip("EndChallengeFoulPlay");
}

// ---- the end

void KXChallengeHit_EndGame::InitialStep() {
    SetCamera(IsDugoutLeft() ? eCameraStep::EndGame_RightTeam : eCameraStep::EndGame_LeftTeam);
    Ctrl({H::MoveToDogout, H::DisableHUD});
    Ctrl(P::MoveToDugout);
    SetHUD(false);
    Single::Engine()->SetFullHealth();
    Single::ActorCtrl()->DeleteAllController();
    Single::StrikeZone()->SetActiveToAll(false);
    ResultGate::Instance().m_bPossibleNextStep = false;
}
