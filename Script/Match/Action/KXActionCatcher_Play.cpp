// The catcher's plays: steals, wild pitches, batted balls near the plate, the intentional walk, and the throw back to
// the pitcher.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/HeldBallChoice.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eStateToCatcher;
using enum eBASE;

KXActionPitcher* KXActionCatcher::ActionPitcher() const { return Single::Engine()->GetActionToPitcher(); }

void KXActionCatcher::SetStealPlay() {
    if (!HeldBallChoice(*this).CheckExceptionToCatchedAction()) return;
    const eBASE stealBase = Single::GameState()->GetBaseOfFirstSteal();
    if (stealBase == BASE_NONE) {  // nobody has made up his mind yet
        Single::Coroutine()->WaitMatch(Callback<>(this, "SetStealPlay", [this] { SetStealPlay(); }), 0.1f);
        return;
    }
    const KXActionDefender* fastest = KXHardKXT::GetFastDefenderToBase(stealBase);
    Decision decision;
    if (!fastest || fastest == this) {
        const KXActionHitter* runner = Single::GameState()->GetPlayerOfFirstAction();
        decision.eStartBase = BASE_HOME;
        decision.eDestBase = BASE_3;
        decision.eTagRunTarget = runner ? runner->Info()->eOrderID : eEnterOrder::NONE;
    } else {
        decision.eBaseToThrow = stealBase;
        decision.eAimToThrow = eThrowAim::Tag;
        decision.eCatcherOfThrow = fastest->GetDefensePos();
        decision.eThrowMotion = eStateToDefender::Throw_Catcher;
    }
    decision.bCheckOK = true;
    KXActionDefender::SetStealPlay();
    SetAnimToCatchedAction(decision, {});
    if (stealBase == BASE_2 && ActionPitcher()) ActionPitcher()->SetAnimDown();
}
void KXActionCatcher::SetCheckPlay() { SetSelfAction(true); }
void KXActionCatcher::SetPitchErrorPlay() {
    SetSelfAction(true);
    ToggleActor(GetDefensePos(), true);
    CalcCatchInfo({.iTicToDelay = GetTicToLeft()});
    SetAnimCatchToPitchErrorBall();
}
void KXActionCatcher::SetAnimCatchToPitchErrorBall() {
    const bool isLeft = ActionPitcher() && ActionPitcher()->GetDirToErrorPitch() == eDirection::Left;
    ChangeToState(isLeft ? R_Wildpitch : L_Wildpitch, 0);
}
void KXActionCatcher::OnEndAnimToWildPitch(int, int) {
    const Vec3 point = CheckAIToTrackingBall(false);
    if (point == Vec3{}) {
        SetAnimIdle(eDefenderAimToWait::None);
    } else {
        SetAnimRunToTrackingBall(point, {}, 0);
    }
}
void KXActionCatcher::SetHitsDefendding_AIPvP() {
    SetSelfAction(true);
    CalcCatchInfo({.iTicToDelay = IsStateToError() ? GetTicToLeft() : 0});
}
void KXActionCatcher::SetHitsDefendding() {
    SetHitsDefendding_AIPvP();
    CalcCatchError();
}
void KXActionCatcher::OnlyCalcCatchInfo(const HitInfo* hitInfo) {
    CalcCatchInfo(hitInfo, 0, {.iTicToDelay = Single::Timer()->GetFixedTicToSec(KXHardKXT::GetSwingDelay())});
}

void KXActionCatcher::FixedUpdateToRunOfWithBall() {
    constexpr float Reach = 6;
    if (Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay)) {
        const KXActionHitter* runner = Single::GameState()->GetActionToLineBase(BASE_3);
        if (runner && runner->Info()->IsRunningToHome() && !runner->IsStateToTurn() && runner->IsFrontRun()) {
            const Vec3 runnerPos = runner->Actor->GetPosition();
            if (Distance(runnerPos, Actor->GetPosition()) <= Reach &&
                Distance(runnerPos, GetPosToBase(BASE_HOME)) >= Reach) {
                ChangeToState(Catcher_Acrobatics_Plate_Tag_Stand, 0.2f);
                return;
            }
        }
    }
    KXActionDefender::FixedUpdateToRunOfWithBall();
}
void KXActionCatcher::OnFrameUpdateToAcrobaticsPlateTagStand(int, int frame) {
    if (frame != 9) return;
    if (KXActionHitter* runner = Single::GameState()->GetActionToLineBase(BASE_3))
        runner->ChangeToState(eStateToRunner::Runner_Acrobatics_Plate, 0.2f);
}
void KXActionCatcher::OnEndAnimToAcrobaticsPlateTagStand(int, int) {
    KXAction::ChangeToState(static_cast<int>(eStateToDefender::Idle_Stand1), 0);
}

void KXActionCatcher::OnFixedUpdateToIdleOfWithOutBall(int stateID) {
    KXActionDefender::OnFixedUpdateToIdleOfWithOutBall(stateID);
    if (!MayLookAround(stateID) || GetCoverBase() != BASE_NONE) return;
    if (GoToCover(m_pTagRunInfo.m_eStartBase)) return;
    CheckAIToBaseBackUp(m_pTagRunInfo.m_eDestBase);
    CheckAIToBaseBackUp(BASE_HOME);
    const bool isRundown = IsRundown(BASE_3);
    const eBASE claimedBase = Single::GameState()->GetBaseBackUp(Info()->eOrderID);
    CoverOrBackUp(isRundown ? claimedBase : BASE_3, isRundown ? claimedBase : BASE_NONE);
}

// ---- the ball back to the pitcher

void KXActionCatcher::SetAnimThrowToPitcher() { ChangeToState(ThrowRoPicher, 0.2f); }
void KXActionCatcher::OnFrameUpdateToThrowPitcher(int, int frame) {
    if (frame == 22 && HandBone) SetActionToThrowingOfPitcher(HandBone->Position());
}
void KXActionCatcher::OnEndAnimToThrowPitcher(int stateID, int) { SetAnimSignIdle(GetInterpolation(stateID)); }
void KXActionCatcher::SetActionToThrowingOfPitcher(Vec3 startPos) {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    const KXActionPitcher* pitcher = ActionPitcher();
    if (ball && pitcher && pitcher->BodyBone) {
        BaseFlyInfo order;
        order.SetInfo(18, {}, startPos, pitcher->BodyBone->Position());
        ball->SetActive(true);
        ball->SetToggleRender(true);
        ball->SetThrow(order, KXHardKXT::GetHalfHeightToActor(), BASE_NONE, eDefensePosition::PITCHER, 0);
    }
    EventToEndThrowPitchingBall.CallBack();
}

// ---- the intentional walk

eDirection KXActionCatcher::GetHitterDirection() const {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    return hitter ? hitter->GetDirectionToHand() : eDirection::Right;
}
void KXActionCatcher::SetAnimIntentionFourBall(Callback<> onReady) {
    m_pEventToIBBReady = std::move(onReady);
    ChangeToState(IBB_Stand, 0);
}
void KXActionCatcher::ToBatterSide(eStateToCatcher left, eStateToCatcher right) {
    ChangeToState(GetHitterDirection() == eDirection::Left ? left : right, 0);
}
void KXActionCatcher::TellReady() { std::exchange(m_pEventToIBBReady, {})(); }
void KXActionCatcher::OnEndAnimToIBBStand(int, int) { ToBatterSide(IBB_Move_L, IBB_Move_R); }
void KXActionCatcher::OnFrameUpdateToIBBMove(int, int frame) {
    if (frame == 20) TellReady();
}
void KXActionCatcher::OnEndAnimToIBBMove(int, int) {
    TellReady();
    ToBatterSide(IBB_Idle_L, IBB_Idle_R);
}
void KXActionCatcher::SetAnimIntentionFourBallCatchBall() {
    SetCatchBall();
    ToBatterSide(IBB_Catch_L, IBB_Catch_R);
}
void KXActionCatcher::OnEndAnimToIBBCatch(int, int) { ToBatterSide(IBB_CatchIdle_L, IBB_CatchIdle_R); }

void KXActionCatcher::SetPositionToDefault() {
    const KXTeam* team = DefenseTeam();
    Actor->SetPosition(team->GetPosToBasicDefender(eDefensePosition::CATCHER));
    Actor->SetLook(team->GetPosToBasicDefender(eDefensePosition::PITCHER));
}
