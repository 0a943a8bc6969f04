#include "Script/Match/Step/KXStep_Loose.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXHardKXT.h"
#include "Script/Match/Engine/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/Orders.h"

using enum eGameStep;

namespace {
void ResetBall() {
    if (KXBall* pBall = Single::Engine()->GetCurrentBall()) {
        pBall->Initialize();
        pBall->SetActive(false);
    }
}
bool IsRunAgain() { return !Single::GameState()->Is3Out() && Single::GameState()->IsRunningRunner(); }
}  // namespace

// ---- foul

void KXStep_FoulPlay::ReadyStep() {
    m_bFoulBoundCheck = false;
    CreateSkip("StartFoulPlay", Call<&KXStep_FoulPlay::OnEventToStartFoulPlay>(this), false,
               KXHardKXT::GetSwingDelay());
}
void KXStep_FoulPlay::InitialStep() {
    Single::Engine()->GetCurrentBall()->AddEventFunc(eBallEvent::BoundToDecision,
                                                     Call<&KXStep_FoulPlay::OnEventDecisionBoundBall>(this));
    CheckRunSkillEffect({eEffectActive::Always});
    if (KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false))
        pHitter->Info()->SkillRecordInfo.AddFoulCount(pHitter->IsBuntting());
    m_iFrame = m_iSlowFoul = 0;
    m_iOutCount = Single::GameState()->m_iOutCount;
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
void KXStep_FoulPlay::FrameMove(int) {
    constexpr int LongestEnd = 45;  // ticks: runners can't put the end off for ever
    ++m_iFrame;
    if (Single::GameState()->IsEndGameOfPlaying()) {
        MoveTo(EndInning);
        return;
    }
    if (IsCreateSkip("EndFoulPlay")) {
        ++m_iSlowFoul;
        if (m_iSlowFoul >= LongestEnd) {
            DeleteSkip("EndFoulPlay");
            OnEventToEndHitPlay();
        } else if (CheckCancelFoulPlay()) {
            DeleteSkip("EndFoulPlay");
        }
    } else if (CheckToEndFoulPlay()) {
        CreateSkip("EndFoulPlay", Call<&KXStep_FoulPlay::OnEventToEndHitPlay>(this), false,
                   Single::HardValue()->f_GSNM_FoulSkipDelay);
    }
}
bool KXStep_FoulPlay::CheckCancelFoulPlay() { return !Single::Judge()->m_bIsFoul && IsRunAgain(); }
bool KXStep_FoulPlay::CheckToEndFoulPlay() {
    constexpr int LongestFlight = 30;  // ticks after which a bounce that was passed over counts
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (m_iFrame < LongestFlight) {
        if (Single::GameState()->Is3Out() || Single::Judge()->m_bIsFoul) return true;
        return !Single::GameState()->IsRunningRunner() && !pBall->IsHitFlyBall();
    }
    if (pBall->IsBounceBall()) pBall->SendBallEvent(eBallEvent::BoundToDecision);
    m_iFrame = 0;
    return false;
}
void KXStep_FoulPlay::OnEventDecisionBoundBall(Tracked*, const KXEventArgs*) {
    if (std::exchange(m_bFoulBoundCheck, true)) return;
    if (const KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false))
        Single::Judge()->SetFoulBall(pHitter->m_tTransform.m_eOrderID);
    ShowDecision(Single::Judge()->m_bIsStrikeOut ? eDecisionUnit::Out : eDecisionUnit::Foul, 1);
}
void KXStep_FoulPlay::FinalStep() {
    if (Single::GameState()->m_iOutCount != m_iOutCount) Ctrl(P::SkillInfoReset);
    Ctrl(D::StopDefense);
    Ctrl({R::ClearFlowAction, R::SkipToMainSafeBase});
    Single::Engine()->GetCurrentBall()->DelEventFunc(eBallEvent::BoundToDecision,
                                                     Call<&KXStep_FoulPlay::OnEventDecisionBoundBall>(this));
    ResetBall();
    DeleteSkip("StartFoulPlay");
    DeleteSkip("EndFoulPlay");
}

// ---- the catcher missed it

void KXStep_ErrorPlay::InitialStep() {
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    pBall->SimulationToPitchFly();
    pBall->SetToggleRender(true);
    Ctrl(D::StartErrorDefense);
    if (Single::Judge()->m_bIsNotOut) {
        Ctrl({R::RegeditRunnerToHitter, R::HitsToRunning});
        ShowDecision(eDecisionUnit::Notout, 1);
    } else {
        Ctrl(H::SideHitArea);
        ShowDecision(eDecisionUnit::Error, 1);
    }
    Ctrl({R::CancelStealRecoard, R::StartAutoRunning});
    CtrlToJudge({eJudge::Chief}, J::ToggleOn);
    CtrlToJudge({eJudge::Chief}, J::Error);
}
void KXStep_ErrorPlay::FrameMove(int) {
    if (Single::GameState()->IsEndGameOfPlaying()) {
        MoveTo(EndInning);
    } else if (IsCreateSkip("ErrorPlay")) {
        if (IsRunAgain()) DeleteSkip("ErrorPlay");
    } else if (Single::GameState()->CheckToEndErrorPlay()) {
        CreateSkip("ErrorPlay", Call<&KXStep_ErrorPlay::OnEventToEnd>(this), false, 3);
    }
}
void KXStep_ErrorPlay::FinalStep() {
    Ctrl(D::StopDefense);
    Ctrl({R::StopAutoRunning, R::SkipToSafeBase});
    DeleteSkip("ErrorPlay");
}

// ---- ground rule

void KXStep_GroundRuleDouble::InitialStep() {
    ResetBall();
    Ctrl(R::GroundRuleDouble);
    Ctrl(D::StopDefense);
    ShowDecision(eDecisionUnit::GroundRuleDouble, 1.5f);
    CreateSkip("GroundRuleDouble", Call<&KXStep_GroundRuleDouble::OnEventToEnd>(this), false, 2);
}
void KXStep_GroundRuleDouble::FinalStep() {
    Ctrl(R::SkipToSafeBase);
    DeleteSkip("GroundRuleDouble");
}
