/*
 * Carries a shown match from its start through the entrances, the pitch and its verdict to the end
 * of the inning and of the game. The classes wrap the common steps: an InitialStep override sends
 * orders and picks a camera around the parent's InitialStep, and MoveNextStep chooses where the
 * match goes on. Orders reach players through Ctrl and umpires through CtrlToJudge. The branches
 * turn largely on IsAttackToUser, which tells whether the user's side is batting, and on whether
 * the match is PvP. At the end of the game a flag in ResultGate links the skip callback with
 * FrameMove.
 */
#include "Script/Match/Step/KXPlay.h"

#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/ResultGate.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/MatchReports.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/Orders.h"

using enum eGameStep;

namespace {
// Stops at zero: 2 becomes 1, and 0 stays 0 instead of turning negative.
void Spend(int& allowance) { allowance = std::max(0, allowance - 1); }
}  // namespace

// ---- opening and entrances

void KXPlay_StartGame::InitialStep() {
    KXStep_StartGame::InitialStep();
    Single::GameStep()->CreateActorCtrl();
    SetCamera(IsDugoutLeft() ? eCameraStep::StartGame_RightTeam : eCameraStep::StartGame_LeftTeam);
    // Virtual, so that a PvP match which restarts can hold back the fielders' entrance.
    CtrlDefender();
}
void KXPlay_StartGame::CtrlDefender() { Ctrl({D::RecordToPlayCount, D::EnterBasicPosition}); }

void KXPlay_EnterPitcher::InitialStep() {
    SetCameraToNewPitcher();
    KXStep_EnterPitcher::InitialStep();
}
void KXPlay_EnterPitcher::FrameMove(int callCount) {
    const int OnTheMound = KXTimerKXT::GetRevisionAbility(280);  // ticks
    // Equality gives the order on a single frame; with >= it would be given again on the later
    // ones.
    if (callCount == OnTheMound) Ctrl(D::Stretch);
}
// Without a change of pitcher the mode is checked next. After a change, EnterReady comes in
// between when the user bats and the match is neither PvP nor HitSimul.
void KXPlay_EnterPitcher::MoveNextStep() {
    const KXGameStepManager* steps = Single::GameStep();
    if (!Single::GameState()->GetActorToChangePitcher()) {
        MoveTo(CheckChangeMode);
    } else {
        const bool isDirect =
            !Single::Engine()->IsAttackToUser() || steps->IsPvPStep() || steps->IsStepType(eGameStepType::HitSimul);
        MoveTo(isDirect ? InPlayReady : EnterReady);
    }
}

void KXPlay_EnterHitter::SetCamera() { SetCameraToNewHitter(); }
void KXPlay_EnterHitter::InitialStep() {
    KXStep_EnterHitter::InitialStep();
    SetCamera();
}
void KXPlay_EnterHitter::MoveNextStep() {
    MoveTo(Single::Engine()->IsAttackToUser() && !Single::GameStep()->IsSinglePvPStep() ? EnterReady : InPlayReady);
}

void KXHitSimulPlay_EnterHitter::InitialStep() {
    // Comes before the parent's step, so the runners are already ordered when the entrance of the
    // hitter begins.
    SetExtraInningRunners();
    KXPlay_EnterHitter::InitialStep();
}

// ---- the pitch

void KXPlay_InPlayReady::InitialStep() {
    SetCamera(Single::Hard()->GetCameraToInPlayReady());
    // Comes ahead of the common step; InitBattingValue itself follows among the orders of
    // CtrlToActors.
    Ctrl(H::BeforeInitBattingValue);
    Ctrl({R::CheckAIToChangeRunner, R::RecordToMainSafeBase, R::SkipToMainSafeBase, R::LeadStep, R::StopAutoRunning});
    KXStep_InPlayReady::InitialStep();
}
void KXPlay_InPlayReady::CtrlToActors() {
    Ctrl(D::SkipToDefenseReadyPositioning);
    Ctrl({R::StartCheckSteal, R::CheckStealAI});
    Ctrl({P::CheckAIToChangePitcher, P::StartCheckBase, P::ReadyToPitch});
    Ctrl({H::CheckAIToChangeHitter, H::InitBattingValue, H::ReadyHitter, H::CheckFakeBunt, H::ResetBatUIPosition});
    ReadyCatcherAndUmpires();
}

void KXSinglePlay_SelectBallType::InitialStep() {
    ResetRapidSwing();
    // No next step stands while the pitch is still being chosen, which may take seconds when the
    // user bats.
    m_eNextStep = None;
    Ctrl(C::ReadyToCatch);
    if (Single::Engine()->IsAttackToUser()) {
        WaitInStep(GetRandomSelectBallTypeDelayTime(), [this] { SelectBallType(); });
    } else {
        SelectBallType();
    }
}
void KXSinglePlay_SelectBallType::SelectBallType() {
    Ctrl(P::SelectBallType, KXActorCtrlArgs(Call<&KXSinglePlay_SelectBallType::OnCtrlEventToSelectBallType>(this)));
}
// Half of the draws wait 1 to 2.5 seconds, a quarter up to 1 and a quarter 2.5 to 5. A batter who
// is still getting ready stretches a shorter wait: with 30 frames left at 1/30 second each, a
// delay of 0.4 becomes 1.0.
float KXSinglePlay_SelectBallType::GetRandomSelectBallTypeDelayTime() {
    const float r = KXUtil::RandomRange(0.0f, 1.0f);
    const float delay = r > 0.5f    ? KXUtil::RandomRange(1.0f, 2.5f)
                        : r > 0.25f ? KXUtil::RandomRange(0.0f, 1.0f)
                                    : KXUtil::RandomRange(2.5f, 5.0f);
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    if (!hitter || !hitter->IsStateToHitterReady()) return delay;
    return std::max(delay, static_cast<float>(hitter->GetFrameToLeft()) * Single::Timer()->AnimationDeltaTime());
}
void KXSinglePlay_SelectBallType::FrameMove(int callCount) {
    KXStep_SelectBallType::FrameMove(callCount);
    HitterRapidSwing();
}

void KXPlay_CatcherCatch::InitialStep() {
    KXStep_CatcherCatch::InitialStep();
    Ctrl(R::StartCheckSteal);
}
template<class Decision> void KXPlay_Decision<Decision>::InitialStep() {
    this->SetCamera(Single::Hard()->GetCameraToInPlayReady());
    Decision::InitialStep();
}
// A PvP match checks its mode between two pitches; others go straight to the next one.
template<class Decision> void KXPlay_Decision<Decision>::MoveNextStep() {
    this->MoveTo(KXHardKXT::IsPvPMode() ? CheckChangeMode : InPlayReady);
}
// The template bodies stand in this source file, so each type used elsewhere must be instantiated
// here, or the program will not link.
template class KXPlay_Decision<KXStep_DecisionStrike>;
template class KXPlay_Decision<KXStep_DecisionBall>;

void KXPlay_FourBallPlay::InitialStep() {
    SetCamera(Single::Hard()->GetCameraToFourBallPlay());
    KXStep_FourBallPlay::InitialStep();
}
void KXPlay_IntentionFourBall::InitialStep() {
    // The walk is given by the fielding side, so the user's allowance shrinks only while the other
    // side bats.
    if (!Single::Engine()->IsAttackToUser()) Spend(Single::GameState()->m_iPvPIntentionFourBall);
    KXStep_IntentionFourBall::InitialStep();
}
// The base is a template parameter, so its members are found only through this->.
template<class Out> void KXPlay_Out<Out>::InitialStep() {
    this->Ctrl(P::SkillInfoReset);
    this->Ctrl(C::ToggleCameraViewMode);
    this->CtrlToJudge({eJudge::Chief}, J::ToggleCameraViewMode);
    Out::InitialStep();
    this->StopSkillEfect();
    if (!Single::Engine()->IsAttackToUser()) this->Announce(eMatchMoment::OwnStrikeOut);
}
template class KXPlay_Out<KXStep_StrikeOut>;
template class KXPlay_Out<KXStep_StrikeChange>;

void KXPlay_ChangeRunner::InitialStep() {
    KXStep_ChangeRunner::InitialStep();
    // Looked up after the common step; without a runner to change the camera stays where it is.
    if (KXActor* runner = Single::GameState()->GetActorToChangeRunner())
        SetCamera(eCameraStep::ChangeRunner, runner->Body());
}

// ---- ends

void KXPlay_ChangeInning::InitialStep() {
    Single::GameState()->ForgetPeerPlay();
    Single::Physics()->InitBones();
    KXStep_ChangeInning::InitialStep();
}

void KXPlay_EndGame::InitialStep() {
    KXStep_EndGame::InitialStep();
    EncryptedPlayerPrefs::SetString(KXCoach::KeyOfHitData(), "NULL");
    EncryptedPlayerPrefs::SetString("eStadium", "None");
    // Closed before AwaitResult, which arms the callback that opens it. The other order could shut
    // a gate that has just been opened.
    ResultGate::Instance().m_bPossibleNextStep = false;
    if (KXHardKXT::IsPvPMode()) MatchReports::OnPvPGameEnd();
    AwaitResult();
}
// The callback merely opens the gate; the move to the score is made by FrameMove. The PvP match
// overrides this to put its report to the relay first.
void KXPlay_EndGame::AwaitResult() {
    CreateSkip("EndGame", Callback<>(this, "EndGame", [] { ResultGate::Instance().m_bPossibleNextStep = true; }), true,
               3);
}
void KXPlay_EndGame::FrameMove(int) {
    if (ResultGate::Instance().m_bPossibleNextStep) MoveTo(EndGameScore);
}
