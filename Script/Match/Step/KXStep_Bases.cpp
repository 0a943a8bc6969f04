/*
 * Runs the pick-off and the steal, and chooses what follows a finished play. Both plays set
 * fielders, runners and umpires going, last until the game state reports their end, and stop
 * everyone in FinalStep. KXStep_InPlayEnd then looks at the step before it and at the judge's
 * flags to pick the next batter, another pitch or the end of the inning.
 */
#include "Script/Match/Step/KXStep_Bases.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/Orders.h"

using enum eGameStep;

// ---- the pitcher throws to a base

void KXStep_CheckPlay::CtrlActorsToStart() {
    Ctrl(D::StartCheckDefense);
    // The pitcher's action calls back when the throw starts; camera, runners and catcher wait for
    // that call.
    Ctrl(P::CheckToBase, KXActorCtrlArgs(Call<&KXStep_CheckPlay::OnActionEventToStartCheckPitch>(this)));
    Ctrl(H::BuntCancle);
    Ctrl(R::EndCheckSteal);
    Ctrl(C::EndReadyToCatch);
    CtrlToJudge({eJudge::Base2}, J::ToggleOn);
    CtrlToJudge({eJudge::Base1, eJudge::Base2, eJudge::Base3}, J::IdleToStand);
    CtrlToJudge({eJudge::Base1, eJudge::Base2, eJudge::Base3}, J::MoveAIOn);
}
void KXStep_CheckPlay::OnActionEventToStartCheckPitch() {
    SetCamera();
    CtrlActorsToStartCheckPitch();
    SetHUD(true);
}
void KXStep_CheckPlay::CtrlActorsToStartCheckPitch() {
    Ctrl(R::CheckPlay);
    Ctrl({C::ToggleOn, C::DefenseIdle});
    Ctrl(H::SideHitArea);
    CtrlToJudge({eJudge::Chief}, J::ToggleOn);
    CtrlToJudge({eJudge::Chief}, J::IdleToStand);
}
bool KXStep_CheckPlay::CheckToEndPlay() { return Single::GameState()->CheckToEndCheckPlay(); }
void KXStep_CheckPlay::FinalStep() {
    Ctrl(P::StopCheckBase);
    Ctrl(D::StopDefense);
    Ctrl({R::CancelStealBase, R::StopAutoRunning, R::SkipToSafeBase});
    if (HasMadeOut()) {
        Single::GameState()->WriteSuperLeguePoint(eWriteRecordToBatter::Out, nullptr);
        // There may be no pitcher at this point, and then the out costs nobody a mental check.
        if (KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher())
            pitcher->Info()->PitcherMentalCheck(eWriteRecordToPitcher::CheckOut, 1);
    }
    CancelEnd();
}

// ---- a runner goes with the pitch

void KXStep_StealPlay::InitialStep() {
    // A strike-out with a runner going comes here instead of to the StrikeOut step, so the out is
    // shown now.
    if (Single::Judge()->m_bIsStrikeOut) ShowDecision(eDecisionUnit::Out, 1);
    Ctrl(D::StartStealDefense);
    Ctrl(R::CombackBaseToNormal);
    CtrlActorsAfterCount();
    CtrlToJudge({eJudge::Chief, eJudge::Base2}, J::ToggleOn);
    CtrlToAllJudge(J::IdleToStand);
    CtrlToAllJudge(J::MoveAIOn);
}
bool KXStep_StealPlay::CheckToEndPlay() { return Single::GameState()->CheckToEndStealPlay(); }
void KXStep_StealPlay::FinalStep() {
    if (KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher()) {
        pitcher->InitCheckBase();
        pitcher->InitBeforeActionInfo(false);
    }
    Ctrl(D::StopDefense);
    Ctrl({R::CancelStealBase, R::StopAutoRunning, R::SkipToSafeBase});
    CancelEnd();
}

// ---- and then?

// After a play that may have ended the batter's turn.
eGameStep KXStep_InPlayEnd::GetStepToNext(bool endsHitter) {
    // Three outs come first: if the last falls on the batter himself, the inning still ends and no
    // new batter is called.
    if (Single::GameState()->Is3Out()) return EndInning;
    if (endsHitter) return GetStepToEndHitter();
    if (!Single::GameStep()->IsSinglePvPStep()) return GetStepToInPlay();
    // The same batter stays in. Against the computer the match passes through CheckChangeMode
    // first.
    Single::GameStep()->m_bDirectInPlayReady = true;
    return CheckChangeMode;
}
void KXStep_InPlayEnd::InitialStep() {
    KXJudge* judge = Single::Judge();
    const eGameStep before = Single::GameStep()->GetBeforeStep();
    // A pick-off involves no pitch, so it costs neither pitcher nor batter any power.
    if (before != CheckPlay) {
        KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
        KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
        if (pitcher) Power::Spend(pitcher->m_iPitchingPower);
        if (hitter) Power::Spend(hitter->m_iHitterPower);
    }
    Single::Camera()->ChangeMiniCamera(eSmallCameraStep::MiniSimulationView, true);
    Single::GameState()->FrameMoveToSteal();  // the next pitch, which forgets them, can begin in this very tick
    // The flag is cleared as it is read, so the batter's turn is recorded once.
    if (std::exchange(judge->m_bIsEndHitterBox, false)) Ctrl(H::RecordToNowHitter);
    Ctrl(D::StopDefenseToNoIdle);
    // The winning run ends the match even if a throw is still in the air.
    if (Single::GameState()->IsEndGameOfPlaying() || Single::GameState()->IsByeHit()) {
        MoveTo(EndInning);
        return;
    }
    const bool struckOrWalked = judge->m_bIsStrikeOut || judge->m_bIsFourBall;
    eGameStep next = None;
    switch (before) {
    case DecisionStrike:
    case DecisionBall:
    case ThrowPitchBall: next = GetStepToInPlay(); break;
    case StrikeChange: next = EndInning; break;
    // A steal on strike three ends the batter's turn, or the inning if that makes three out. On
    // ball two neither flag is set, and he stays for the next pitch.
    case StealPlay: next = GetStepToNext(struckOrWalked); break;
    // A pick-off leaves the batter where he is, unless it brings the third out.
    case CheckPlay: next = GetStepToNext(false); break;
    case ErrorPlay: next = GetStepToNext(struckOrWalked || judge->m_bIsNotOut); break;
    case HitsPlay: next = GetStepToNext(true); break;
    // A foul ends the turn only if it struck him out or was caught; otherwise he bats on.
    case FoulPlay: next = GetStepToNext(judge->m_bIsStrikeOut || judge->m_bIsFlyOut); break;
    default: next = GetStepToEndHitter(); break;
    }
    DirectMoveTo(next);
}
