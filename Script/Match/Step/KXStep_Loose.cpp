#include "Script/Match/Step/KXStep_Loose.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/Orders.h"

using enum eGameStep;

// ---- foul

void KXStep_FoulPlay::ReadyStep() {
    KXStep_LiveBall::ReadyStep();
    m_bFoulBoundCheck = false;
    CreateSkip("StartFoulPlay", Call<&KXStep_FoulPlay::OnEventToStartFoulPlay>(this), false,
               KXHardKXT::GetSwingDelay());
}
void KXStep_FoulPlay::InitialStep() {
    Ball()->AddEventFunc(eBallEvent::BoundToDecision, Call<&KXStep_FoulPlay::OnEventDecisionBoundBall>(this));
    CheckRunSkillEffect({eEffectActive::Always});
    if (KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false))
        hitter->Info()->SkillRecordInfo.AddFoulCount(Single::Judge()->m_bIsBunt);  // he may have shown one and swung
    m_iFrame = m_iSlowFoul = 0;
    Ctrl(D::StartHitsDefense);
    Ctrl({R::CancelStealRecoard, R::FoulToRunnerRunning});
}
void KXStep_FoulPlay::CtrlActorsToNormalFoul() {
    Ctrl({R::FoulToHitterRunning, R::StartAutoRunning});
    Ctrl({C::ToggleOn, C::DefenseIdle});
    CtrlToJudge({eJudge::Chief, eJudge::Base2}, J::ToggleOn);
    CtrlToAllJudge(J::IdleToStand);
    CtrlToAllJudge(J::MoveAIOn);
}
KXStep_FoulPlay::eFoulAction KXStep_FoulPlay::GetFoulActionToStands() {
    constexpr float StandsInView = 55;  // metres up the line that the camera by the plate sees
    const Vec3 boundPos = Ball()->HitFlyInfo().DecisionBoundPos();
    if (boundPos.z >= StandsInView || boundPos.x == 0 || !Ball()->HitFlyInfo().IsColliderToPeople())
        return eFoulAction::Normal;
    return boundPos.x < 0 ? eFoulAction::OutGroundFrontLeft : eFoulAction::OutGroundFrontRight;
}
KXStep_FoulPlay::eFoulAction KXStep_FoulPlay::GetFoulActionOrBack() {
    return Ball()->HitFlyInfo().DecisionBoundPos().z <= 0 ? eFoulAction::InGroundBack : GetFoulActionToStands();
}
eCameraStep KXStep_FoulPlay::GetFoulCamera() {
    constexpr float AlongTheLine = 46.5f;  // degrees off the centre line
    const float angle = KXPhysicsKXT::GetAngleToPosition(Ball()->HitFlyInfo().DecisionBoundPos());
    return std::abs(angle) < AlongTheLine && !Single::GameState()->IsFlyCatchMan() ? eCameraStep::Foul
                                                                                   : eCameraStep::Foul_Breathtaking;
}
void KXStep_FoulPlay::FrameMove(int callCount) {
    const int LongestEnd = KXTimerKXT::GetRevisionAbility(45);  // ticks: runners can't put the end off for ever
    ++m_iFrame;
    if (Single::GameState()->IsEndGameOfPlaying() || !IsEndPending() || ++m_iSlowFoul < LongestEnd)
        return KXStep_LiveBall::FrameMove(callCount);
    CancelEnd();
    OnEventToEndHitPlay();
}
float KXStep_FoulPlay::GetSecondsToEnd() const { return Single::HardValue()->f_GSNM_FoulSkipDelay; }
bool KXStep_FoulPlay::CheckCancelEndPlay() {
    return !Single::Judge()->m_bIsFoul && KXStep_LiveBall::CheckCancelEndPlay();
}
bool KXStep_FoulPlay::CheckToEndPlay() {
    const int LongestFlight =
        KXTimerKXT::GetRevisionAbility(30);  // ticks after which a bounce that was passed over counts
    KXBall* ball = Ball();
    if (m_iFrame < LongestFlight) {
        if (Single::GameState()->Is3Out() || Single::Judge()->m_bIsFoul) return true;
        return !Single::GameState()->IsRunningRunner() && !ball->IsHitFlyBall();
    }
    if (ball->IsBounceBall()) ball->SendBallEvent(eBallEvent::BoundToDecision);
    m_iFrame = 0;
    return false;
}
void KXStep_FoulPlay::OnEventDecisionBoundBall() {
    if (std::exchange(m_bFoulBoundCheck, true)) return;
    KXJudge* judge = Single::Judge();
    if (const KXActor* hitter = Single::Engine()->GetActorToNowHitter(false))
        judge->SetFoulBall(hitter->m_tTransform.m_eOrderID);
    if (judge->m_bIsFlyOut) return;  // the other client's fielder has caught it: he is out already
    ShowDecision(judge->m_bIsStrikeOut ? eDecisionUnit::Out : eDecisionUnit::Foul, 1);
    if (!judge->m_bIsThreeBuntFoul) Announce(eMatchMoment::FoulRuled);
}
void KXStep_FoulPlay::FinalStep() {
    if (HasMadeOut()) Ctrl(P::SkillInfoReset);
    Ctrl(D::StopDefense);
    Ctrl({R::ClearFlowAction, R::SkipToMainSafeBase});
    Ball()->DelEventFunc(eBallEvent::BoundToDecision, Call<&KXStep_FoulPlay::OnEventDecisionBoundBall>(this));
    InitBallState();
    CancelReady();
    CancelEnd();
}

// ---- the catcher missed it

void KXStep_ErrorPlay::InitialStep() {
    KXBall* ball = Ball();
    ball->SimulationToPitchFly();
    ball->SetToggleRender(true);
    Ctrl(D::StartErrorDefense);
    if (Single::Judge()->m_bIsNotOut) {
        Ctrl({R::RegeditRunnerToHitter, R::HitsToRunning});
        ShowDecision(eDecisionUnit::Notout, 1);
        Ctrl({R::CancelStealRecoard, R::StartAutoRunning});
    } else {
        Single::Judge()->CheckBallCount();  // a pitch counts whether or not it is caught
        if (Single::Judge()->m_bIsStrikeOut) ShowDecision(eDecisionUnit::Out, 1);
        Ctrl(R::CancelStealRecoard);
        CtrlActorsAfterCount();
    }
    CtrlToJudge({eJudge::Chief}, J::ToggleOn);
    CtrlToJudge({eJudge::Chief}, J::Error);
}
bool KXStep_ErrorPlay::CheckToEndPlay() { return Single::GameState()->CheckToEndErrorPlay(); }
void KXStep_ErrorPlay::FinalStep() {
    Ctrl(D::StopDefense);
    Ctrl({R::StopAutoRunning, R::SkipToSafeBase});
    CancelEnd();
}

// ---- ground rule

void KXStep_GroundRuleDouble::InitialStep() {
    Ctrl(R::GroundRuleDouble);  // asks how the ball has left the field
    InitBallState();
    Ctrl(D::StopDefense);
    ShowDecision(eDecisionUnit::GroundRuleDouble, 1.5f);
    CreateSkip("GroundRuleDouble", Call<&KXStep_GroundRuleDouble::OnEventToEnd>(this), false, 2);
}
void KXStep_GroundRuleDouble::FinalStep() {
    Ctrl(R::SkipToSafeBase);
    DeleteSkip("GroundRuleDouble");
}
