#include "Script/Match/Step/KXStep_HitsPlay.h"

#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Presentation/Effects/BallEffects.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/Orders.h"

using enum eGameStep;

void KXStep_HitsPlay::ReadyStep() {
    KXStep_LiveBall::ReadyStep();
    if (KXBall* ball = Ball()) {
        ball->AddEventFunc(eBallEvent::BoundToDecision, Call<&KXStep_HitsPlay::OnBallEventToBound>(this));
        ball->AddEventFunc(eBallEvent::HitFlyToMaxHeight, Call<&KXStep_HitsPlay::OnBallEventToMaxHeight>(this));
    }
    CreateSkip("StartHitsPlay", Call<&KXStep_HitsPlay::OnEventToStartHitPlay>(this), false, GetSecondsToStart());
}
float KXStep_HitsPlay::GetSecondsToStart() const { return KXHardKXT::GetSwingDelay(); }
void KXStep_HitsPlay::CancelReady() {
    if (KXBall* ball = Ball())
        ball->DelEventFunc(eBallEvent::HitFlyToMaxHeight, Call<&KXStep_HitsPlay::OnBallEventToMaxHeight>(this));
    DelBoundToDecision();
    DeleteSkip("StartHitsPlay");
}
void KXStep_HitsPlay::InitialStep() {
    Ctrl(P::SkillInfoReset);
    Ctrl(D::StartHitsDefense);
    Ctrl({C::ToggleOn, C::DefenseIdle});
    Ctrl({R::RegeditRunnerToHitter, R::CancelStealRecoard, R::StartAutoRunning});
    StartSpectatorAnimation();
    StopSkillEfect();
    CheckRunSkillEffect({eEffectActive::Activate_Run, eEffectActive::Always});
    CheckDefenderSkillEffect(eEffectActive::Activate_DefendHit);
}
void KXStep_HitsPlay::CtrlActorsToStart() {
    Ctrl(R::HitsToRunning);
    CtrlToJudge({eJudge::Chief, eJudge::Base2}, J::ToggleOn);
    CtrlToAllJudge(J::IdleToStand);
    CtrlToAllJudge(J::MoveAIOn);
}

void KXStep_HitsPlay::FrameMove(int callCount) {
    if (Single::Judge()->m_bIsGroundRuleDouble && !Single::GameState()->IsEndGameOfPlaying())
        return GoOn(GroundRuleDoublePlay);
    KXStep_LiveBall::FrameMove(callCount);
}
bool KXStep_HitsPlay::CheckToEndPlay() { return Single::GameState()->CheckToEndHitsPlay(); }
void KXStep_HitsPlay::OnEventToEndHitPlay() {
    InitBallState();
    GoOn(InPlayEnd);
}

void KXStep_HitsPlay::FinalStep() {
    CancelReady();
    Ctrl(D::StopDefense);
    if (!Single::GameStep()->IsCurrentStep(EndInning)) {
        Ctrl({R::CancelStealBase, R::StopAutoRunning});
        if (!Single::Judge()->m_bIsGroundRuleDouble) Ctrl(R::SkipToSafeBase);
    }
    StopSpectatorAnimation();
    StopDefenderSkillEffect(eEffectActive::Activate_DefendHit);
    CancelEnd();
}

// ---- the ball tells

void KXStep_HitsPlay::DelBoundToDecision() {
    if (KXBall* ball = Ball())
        ball->DelEventFunc(eBallEvent::BoundToDecision, Call<&KXStep_HitsPlay::OnBallEventToBound>(this));
}
void KXStep_HitsPlay::OnBallEventToBound(const EventParamToBall& ball) {
    if (!Single::Judge()->m_bIsCatchError)
        ShowDecision(KXHardKXT::IsInGround(ball.vBallPos) ? eDecisionUnit::Bound : eDecisionUnit::Hits, 1,
                     Single::Engine()->GetActorToNowHitter(false),
                     Distance(Single::HardValue()->v_StrikeCenter, ball.vBallPos));
    DelBoundToDecision();
}
void KXStep_HitsPlay::OnBallEventToMaxHeight() {
    if (Single::GameState()->m_bIsInFieldFly) ShowDecision(eDecisionUnit::InfieldFly, 1);
}

eCameraStep KXStep_HitsPlay::GetHitsPlayCamera() {
    if (KXHardKXT::IsTutorialMode()) return eCameraStep::HitsPlay;  // the lesson shows every hit from behind home
    KXBall* ball = Single::Engine()->GetCurrentBall();
    const eSkillCondition curve = ball ? BallEffects::GetCurveSkill(*ball) : eSkillCondition::None;
    if (curve == eSkillCondition::CurveShot) return eCameraStep::HitsPlay_CurveSkill;
    if (curve == eSkillCondition::LeftCurveShot) return eCameraStep::HitsPlay_CurveSkill_Brandt;
    if (!GameData::Instance().m_MultiCamera()) return eCameraStep::HitsPlay;
    const float angle =
        KXPhysicsKXT::GetAngleToPosition(Axis::Forward, Single::GameState()->GetCatchPosOfFirster().Normalized(), true);
    return angle < -25 ? eCameraStep::HitsPlay_L : angle > 25 ? eCameraStep::HitsPlay_R : eCameraStep::HitsPlay;
}
