// The catcher's plays: steals, wild pitches, batted balls near the plate, the intentional walk, and the throw back to
// the pitcher.
#include "Script/Data/Model/HardValueTable.h"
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
    const eBASE eSteal = Single::GameState()->GetBaseOfFirstSteal();
    if (eSteal == BASE_NONE) {  // nobody has made up his mind yet
        Single::Coroutine()->WaitMatch(Callback<>(this, "SetStealPlay", [this] { SetStealPlay(); }), 0.1f);
        return;
    }
    const KXActionDefender* pFast = KXHardKXT::GetFastDefenderToBase(eSteal);
    Decision decision;
    if (!pFast || pFast == this) {
        const KXActionHitter* pRunner = Single::GameState()->GetPlayerOfFirstAction();
        decision.eStartBase = BASE_HOME;
        decision.eDestBase = BASE_3;
        decision.eTagRunTarget = pRunner ? pRunner->Info()->eOrderID : eEnterOrder::NONE;
    } else {
        decision.eBaseToThrow = eSteal;
        decision.eAimToThrow = eThrowAim::Tag;
        decision.eCatcherOfThrow = pFast->GetDefensePos();
        decision.eThrowMotion = eStateToDefender::Throw_Catcher;
    }
    decision.bCheckOK = true;
    KXActionDefender::SetStealPlay();
    SetAnimToCatchedAction(decision, {});
    if (eSteal == BASE_2 && ActionPitcher()) ActionPitcher()->SetAnimDown();
}
void KXActionCatcher::SetCheckPlay() { SetSelfAction(true); }
void KXActionCatcher::SetPitchErrorPlay() {
    SetSelfAction(true);
    ToggleActor(GetDefensePos(), true);
    CalcCatchInfo({.iTicToDelay = GetTicToLeft()});
    SetAnimCatchToPitchErrorBall();
}
void KXActionCatcher::SetAnimCatchToPitchErrorBall() {
    const bool bLeft = ActionPitcher() && ActionPitcher()->GetDirToErrorPitch() == eDirection::Left;
    ChangeToState(bLeft ? R_Wildpitch : L_Wildpitch, 0);
}
void KXActionCatcher::OnEndAnimToWildPitch(int, int) {
    const Vec3 vPoint = CheckAIToTrackingBall(false);
    if (vPoint == Vec3{}) {
        SetAnimIdle(eDefenderAimToWait::None);
    } else {
        SetAnimRunToTrackingBall(vPoint, {}, 0);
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
void KXActionCatcher::OnlyCalcCatchInfo(const HitInfo* pHitInfo) {
    CalcCatchInfo(pHitInfo, 0, {.iTicToDelay = Single::Timer()->GetFixedTicToSec(KXHardKXT::GetSwingDelay())});
}

void KXActionCatcher::FixedUpdateToRunOfWithBall() {
    constexpr float Reach = 6;
    if (Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay)) {
        const KXActionHitter* pRunner = Single::GameState()->GetActionToLineBase(BASE_3);
        if (pRunner && pRunner->Info()->IsRunningToHome() && !pRunner->IsStateToTurn() && pRunner->IsFrontRun()) {
            const Vec3 vRunner = pRunner->Actor->GetPosition();
            if (Distance(vRunner, Actor->GetPosition()) <= Reach &&
                Distance(vRunner, GetPosToBase(BASE_HOME)) >= Reach) {
                ChangeToState(Catcher_Acrobatics_Plate_Tag_Stand, 0.2f);
                return;
            }
        }
    }
    KXActionDefender::FixedUpdateToRunOfWithBall();
}
void KXActionCatcher::OnFrameUpdateToAcrobaticsPlateTagStand(int, int iFrame) {
    if (iFrame != 9) return;
    if (KXActionHitter* pRunner = Single::GameState()->GetActionToLineBase(BASE_3))
        pRunner->ChangeToState(eStateToRunner::Runner_Acrobatics_Plate, 0.2f);
}
void KXActionCatcher::OnEndAnimToAcrobaticsPlateTagStand(int, int) {
    KXAction::ChangeToState(static_cast<int>(eStateToDefender::Idle_Stand1), 0);
}

void KXActionCatcher::OnFixedUpdateToIdleOfWithOutBall(int iStateID) {
    KXActionDefender::OnFixedUpdateToIdleOfWithOutBall(iStateID);
    if (!MayLookAround(iStateID) || GetCoverBase() != BASE_NONE) return;
    if (GoToCover(m_pTagRunInfo.m_eStartBase)) return;
    CheckAIToBaseBackUp(m_pTagRunInfo.m_eDestBase);
    CheckAIToBaseBackUp(BASE_HOME);
    const bool bRundown = IsRundown(BASE_3);
    const eBASE eClaimed = Single::GameState()->GetBaseBackUp(Info()->eOrderID);
    CoverOrBackUp(bRundown ? eClaimed : BASE_3, bRundown ? eClaimed : BASE_NONE);
}

// ---- the ball back to the pitcher

void KXActionCatcher::SetAnimThrowToPitcher() { ChangeToState(ThrowRoPicher, 0.2f); }
void KXActionCatcher::OnFrameUpdateToThrowPitcher(int, int iFrame) {
    if (iFrame == 22 && HandBone) SetActionToThrowingOfPitcher(HandBone->Position());
}
void KXActionCatcher::OnEndAnimToThrowPitcher(int iStateID, int) { SetAnimSignIdle(GetInterpolation(iStateID)); }
void KXActionCatcher::SetActionToThrowingOfPitcher(Vec3 vStartPos) {
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    const KXActionPitcher* pPitcher = ActionPitcher();
    if (pBall && pPitcher && pPitcher->BodyBone) {
        BaseFlyInfo order;
        order.SetInfo(18, {}, vStartPos, pPitcher->BodyBone->Position());
        pBall->SetActive(true);
        pBall->SetToggleRender(true);
        pBall->SetThrow(order, KXHardKXT::GetHalfHeightToActor(), BASE_NONE, eDefensePosition::PITCHER, 0);
    }
    EventToEndThrowPitchingBall.CallBack();
}

// ---- the intentional walk

eDirection KXActionCatcher::GetHitterDirection() const {
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    return pHitter ? pHitter->GetDirectionToHand() : eDirection::Right;
}
void KXActionCatcher::SetAnimIntentionFourBall(Callback<> pEventToReady) {
    m_pEventToIBBReady = std::move(pEventToReady);
    ChangeToState(IBB_Stand, 0);
}
void KXActionCatcher::ToBatterSide(eStateToCatcher eLeft, eStateToCatcher eRight) {
    ChangeToState(GetHitterDirection() == eDirection::Left ? eLeft : eRight, 0);
}
void KXActionCatcher::TellReady() { std::exchange(m_pEventToIBBReady, {})(); }
void KXActionCatcher::OnEndAnimToIBBStand(int, int) { ToBatterSide(IBB_Move_L, IBB_Move_R); }
void KXActionCatcher::OnFrameUpdateToIBBMove(int, int iFrame) {
    if (iFrame == 20) TellReady();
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
    const KXTeam* pTeam = DefenseTeam();
    Actor->SetPosition(pTeam->GetPosToBasicDefender(eDefensePosition::CATCHER));
    Actor->SetLook(pTeam->GetPosToBasicDefender(eDefensePosition::PITCHER));
}
