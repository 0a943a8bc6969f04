#include "Script/Match/Step/KXStep_Outcome.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/Orders.h"

using enum eGameStep;

// ---- the catcher has it

bool KXStep_CatcherCatch::IsStealPlay() { return Single::Judge()->m_bIsSteal && !Single::Judge()->m_bIsFourBall; }

void KXStep_CatcherCatch::InitialStep() {
    KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    if (pitcher) Power::Spend(pitcher->m_iPitchingPower);
    if (hitter) Power::Spend(hitter->m_iHitterPower);
    if (!IsStealPlay()) {
        if (hitter && !hitter->IsDoSwing()) Ctrl(H::NoSwing);
        Ctrl(H::BuntCancle);
        Ctrl(R::CombackBaseToWalk);
        Ctrl(P::Stand);
        CtrlToDefender(D::ReadyPositioning, {eDefensePosition::PITCHER});
    }
    bDelay = true;
    WaitInStep(0.3f, [this] { bDelay = false; });
}
void KXStep_CatcherCatch::FrameMove(int) {
    KXJudge* judge = Single::Judge();
    if (bDelay && !judge->m_bIsStrike && !IsStealPlay()) return;
    judge->CheckBallCount();
    eGameStep next = Single::GameState()->IsEndGameOfPlaying() ? EndInning
                     : Single::GameState()->Is3Out()           ? StrikeChange
                     : IsStealPlay()                           ? StealPlay
                     : judge->m_bIsStrikeOut                   ? StrikeOut
                     : judge->m_bIsFourBall                    ? FourBallPlay
                     : judge->m_bIsStrike                      ? DecisionStrike
                     : judge->m_bIsBall                        ? DecisionBall
                                                               : None;
    if (next == None) {
        LogError("포수가 투구공을 잡았는데 판정이 없습니다!!!");
        next = InPlayEnd;
    }
    GoOn(next);
}

void KXStep_Decision::InitialStep() {
    Ctrl(H::ShowBallMark);
    CtrlToJudge({eJudge::Chief}, m_eChief);
    CtrlToJudge({eJudge::Base1, eJudge::Base2, eJudge::Base3}, J::IdleToStand);
    ShowDecision(m_eUnit, 1.5f);
    CreateSkip(m_strSkip, Call<&KXStep_Decision::MoveNextStep>(this), false, 1.5f);
}

// ---- strike three

void KXStep_StrikeOut::InitialStep() {
    Ctrl({H::ShowBallMark, H::StrikeOut, H::BuntCancle});
    Ctrl(P::StrikeOut);
    Ctrl(C::StrikeOut);
    Ctrl(R::CombackBaseToWalk);
    CtrlToDefender(D::ReadyPositioning, {eDefensePosition::PITCHER, eDefensePosition::CATCHER});
    CtrlToJudge({eJudge::Chief}, J::StrikeOut);
    CtrlToJudge({eJudge::Base1, eJudge::Base2, eJudge::Base3}, J::IdleToStand);
    ShowDecision(eDecisionUnit::StrikeOut, 1.5f);
    CreateSkip("StrikeOut", Call<&KXStep_StrikeOut::OnEventToEnd>(this), true, 3);
}
void KXStep_StrikeChange::InitialStep() {
    Ctrl({H::ShowBallMark, H::StrikeOut, H::BuntCancle});
    Ctrl(P::StrikeOutChange);
    Ctrl(C::StrikeOutChange);
    Ctrl({R::CancelStealRecoard, R::EndPlaying});
    CtrlToJudge({eJudge::Chief}, J::StrikeOut);
    CtrlToJudge({eJudge::Base1, eJudge::Base2, eJudge::Base3}, J::IdleToStand);
    ShowDecision(eDecisionUnit::StrikeOut, 1);
    CreateSkip("StrikeChange", Call<&KXStep_StrikeChange::OnEventToEnd>(this), true, 3);
}

// ---- ball four

void KXStep_FourBallPlay::InitialStep() {
    Ctrl(P::SkillInfoReset);
    Ctrl({C::ToggleOn, C::SadCatchPitchBall});
    Ctrl({R::RegeditRunnerToHitter, R::PushingToCancelSteal});
    Ctrl(H::FourBall);
    Ctrl(P::Stand);
    CtrlToJudge({eJudge::Chief}, J::ToggleOn);
    CtrlToJudge({eJudge::Base2}, J::ToggleOff);
    CtrlToAllJudge(J::IdleToStand);
    ShowDecision(eDecisionUnit::BaseOnBall, 1);
    WaitForBatter();
}
void KXStep_FourBallPlay::WaitForBatter() {
    CreateSkip("FourBallPlay", Call<&KXStep_FourBallPlay::OnTimeEventToNext>(this), true, 4);
}
void KXStep_FourBallPlay::OnTimeEventToNext() {
    Ctrl({R::PushingToHitter, R::SkipToDestBase});
    if (Single::GameState()->IsEndGameOfPlaying()) {
        Ctrl({R::ClearFlowAction, R::ClearRunner, R::DisableHUD});
        DirectMoveTo(EndInning);
    } else {
        DirectMoveTo(InPlayEnd);
    }
}

void KXStep_IntentionFourBall::InitialStep() {
    Single::GameState()->m_iBallCount = 3;
    KXHardKXT::Instance()->SetAINonSwing(true);
    Ctrl(C::ToggleOn);
    Ctrl(C::IntentionFourBallReady, KXActorCtrlArgs(Call<&KXStep_IntentionFourBall::OnCtrlEventToReady>(this)));
    Ctrl({R::StopAutoRunning, R::EndCheckSteal, R::CancelStealRecoard});
    Single::Engine()->GetCurrentBall()->AddEventFunc(eBallEvent::PitchToStart,
                                                     Call<&KXStep_IntentionFourBall::OnBallEventToPitching>(this));
}
void KXStep_IntentionFourBall::OnCtrlEventToReady() { Ctrl(P::IntentionFourBall); }
void KXStep_IntentionFourBall::OnBallEventToPitching() { Ctrl({H::BuntCancle, H::ReadyBatting}); }
void KXStep_IntentionFourBall::FrameMove(int) {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    const KXActionCatcher* catcher = Single::Engine()->GetActionToCatcher();
    if (!ball->IsPitching() || !catcher || ball->GetPosition().z >= catcher->Actor->GetPosition(true).z) return;
    Ctrl(C::IntentionFourBallCatch);
    StartFourBall();
}
void KXStep_IntentionFourBall::StartFourBall() {
    if (!Single::Judge()->m_bIsFourBall)  // the fourth ball, unless it has been counted
        Single::GameState()->AddBallCount(Single::Engine()->GetActorToNowHitter()->Info()->eOrderID, 1);
    Ctrl(H::FourBall);
    Ctrl(P::Stand);
    Ctrl({R::RegeditRunnerToHitter, R::PushingToCancelSteal});
    CtrlToJudge({eJudge::Chief}, J::ToggleOn);
    CtrlToJudge({eJudge::Base2}, J::ToggleOff);
    CtrlToAllJudge(J::IdleToStand);
    ShowDecision(eDecisionUnit::BaseOnBall, 1);
    Announce(eMatchMoment::WalkGranted);
    CreateSkip("IntentionFourBall", Call<&KXStep_IntentionFourBall::OnEventToTimeSkip>(this), false, 3.5f);
}
void KXStep_IntentionFourBall::OnEventToTimeSkip() {
    Ctrl({R::PushingToHitter, R::SkipToDestBase});
    MoveTo(Single::GameState()->IsEndGameOfPlaying() ? EndInning : InPlayEnd);
}
void KXStep_IntentionFourBall::FinalStep() {
    KXHardKXT::Instance()->SetAINonSwing(false);
    DeleteSkip("IntentionFourBall");
    Single::Engine()->GetCurrentBall()->DelEventFunc(eBallEvent::PitchToStart,
                                                     Call<&KXStep_IntentionFourBall::OnBallEventToPitching>(this));
}

// ---- the batter is hit

void KXStep_DeadBallPlay::InitialStep() {
    Ctrl(P::DeadBallPlay);
    Ctrl({C::ToggleOn, C::SadCatchPitchBall});
    Ctrl(H::DeadBall);
    Ctrl({R::RegeditRunnerToHitter, R::PushingToCancelSteal});
    CtrlToJudge({eJudge::Chief}, J::ToggleOn);
    CtrlToJudge({eJudge::Chief}, J::DeadBall);
    CtrlToJudge({eJudge::Base2}, J::ToggleOff);
    WaitForBatter();
}
void KXStep_DeadBallPlay::WaitForBatter() {
    CreateSkip("DeadBallPlay", Call<&KXStep_DeadBallPlay::OnEventToEnd>(this), true, 4);
}
void KXStep_DeadBallPlay::FrameMove(int) {
    if (Single::GameState()->IsEndGameOfPlaying()) MoveTo(EndInning);
}
void KXStep_DeadBallPlay::FinalStep() {
    Ball()->SetActive(false);  // dead: a run that is forced in now can end the match
    Ctrl(P::SkillInfoReset);
    Ctrl({C::ToggleOn, C::Sign});
    Ctrl({R::PushingToHitter, R::SkipToDestBase});
    DeleteSkip("DeadBallPlay");
}
