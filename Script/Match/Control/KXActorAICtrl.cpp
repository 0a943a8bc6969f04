#include "Script/Match/Control/KXActorAICtrl.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"

// ---- the batter

void KXActorAICtrl_Hitter::ReadyHitter(const KXActorCtrlArgs&) {
    SetActionToIdle();
    InitReadyToJudge();
}
void KXActorAICtrl_Hitter::CheckFakeBunt(const KXActorCtrlArgs&) {
    if (Hitter() && Single::Coach()->IsFakeBunt()) Hitter()->SetAnimToBuntReady();
}
void KXActorAICtrl_Hitter::CheckBuntAI(const KXActorCtrlArgs& CtrlArgs) {
    if (Single::Coach()->IsBunt()) {
        if (Hitter()) Hitter()->SetAnimToBuntReady();
        return;
    }
    BuntCancle(CtrlArgs);
    if (Hitter() && !Hitter()->IsPressedHitting()) Hitter()->PressForReleaseHitter();  // charges during the wind-up
    PutFieldersIntoShift();
}
void KXActorAICtrl_Hitter::CheckAIToChangeHitter(const KXActorCtrlArgs&) {
    Single::GameState()->RegeditToChangeHitter(Single::Coach()->IsChangeHitter());
}
void KXActorAICtrl_Hitter::ReadyBatting(const KXActorCtrlArgs&) {
    Single::Coach()->SetCalcHittingArea();
    if (KXHardKXT::IsTutorialMode()) {
        Single::Coach()->AutoSwing();
    } else {
        Single::Coach()->IsSwing();
    }
    SetActionToReadySwing();
}
void KXActorAICtrl_Hitter::SetActionToBunt() {
    KXActionHitter* pHitter = Hitter();
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (pHitter && pPitcher && pHitter->IsStateToBuntIdle())
        pHitter->SetAnimToBunttingOfAI(Single::Coach()->GetBuntDirection(), pPitcher->Info()->GetStatToPitch());
}
void KXActorAICtrl_Hitter::SetActionToSwing(bool bIsAISwing, float fTickPart) {
    KXActionHitter* pHitter = Hitter();
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (!pHitter || !pPitcher) return;
    const PitchInfo& pitch = pPitcher->m_pPitchInfo;
    const Vec2 vBat = Single::Coach()->CalcTraceBatError();
    pHitter->SetAnimToSwing({.m_ePitchType = pitch.m_ePitchType,
                             .m_fStatPitch = pPitcher->Info()->GetStatSkillCheckPith(),
                             .m_fStatPitchSpin = pPitcher->Info()->GetStatToPitchBallSpin(),
                             .m_bIsPitcherMistake = pitch.m_bIsMistake,
                             .m_vBatPos = {vBat.x, vBat.y, 0},
                             .m_bIsAISwing = bIsAISwing,
                             .m_bIsPower = Single::Coach()->IsPowerOn(),
                             .m_fTickPart = fTickPart});
}

// ---- the pitcher

void KXActorAICtrl_Pitcher::ReadyToPitch(const KXActorCtrlArgs&) {
    SetAttachNewBall();
    SetReadyOnMound();
}
void KXActorAICtrl_Pitcher::EndCheckBase(const KXActorCtrlArgs&) {
    if (!KXHardKXT::IsTutorialMode()) SetBaseToCheck(Single::Coach()->GetCheckBase());
}
void KXActorAICtrl_Pitcher::CheckAIToChangePitcher(const KXActorCtrlArgs&) {
    Single::GameState()->RegeditToChangePitcher(Single::Coach()->GetChangePitcher());
}
void KXActorAICtrl_Pitcher::SelectBallType(const KXActorCtrlArgs& CtrlArgs) {
    PitchInfo& pitch = Pitcher()->m_pPitchInfo;
    const ePitchType eType = Single::Coach()->GetPitchType();
    pitch.SetPitchType(eType, Pitcher()->Info()->eThrowingHand());
    const Vec2 vPos = Single::Coach()->GetPitchPos(eType);
    pitch.SetPitchPos({vPos.x, vPos.y, 0});
    CtrlArgs.pSelectFunc(true);
}
void KXActorAICtrl_Pitcher::SelectBallGauge(const KXActorCtrlArgs& CtrlArgs) {
    PitchInfo& pitch = Pitcher()->m_pPitchInfo;
    pitch.m_fGaugeControll = Single::Coach()->GetPitchControll();
    pitch.m_fGaugeSpeed = Single::Coach()->GetPitchSpeed();
    if (pitch.m_fGaugeControll == 0 || Single::Hard()->m_bIsErrorPitching || Single::Hard()->m_bIsDeadBallPitching)
        SetErrorPitching();
    CtrlArgs.pCallFunc();
}
void KXActorAICtrl_Pitcher::StartPitch(const KXActorCtrlArgs&) {
    for (eZoneObject eObject : {eZoneObject::Zone, eZoneObject::OberinSkilArea, eZoneObject::RootPastBallMark})
        Single::StrikeZone()->SetActiveToObject(eObject, false);
    Pitcher()->m_pPitchInfo.m_bNoConvertPitchDirection = true;
    Pitcher()->m_bPowerBall = GetSkillBall();  // not sooner: skills hear of his choice when its step has been left
    Pitcher()->SetAnimToPitchOfAI();
    if (KXActionCatcher* pCatcher = Single::Engine()->GetActionToCatcher()) pCatcher->CheckErrorCatch();
    if (KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false)) pHitter->SetActionWhenPitcherStart();
}

// ---- runners and fielders

void KXActorAICtrl_Runner::CheckStealAI(const KXActorCtrlArgs&) { Single::Coach()->SetStealBooking(); }
void KXActorAICtrl_Runner::CheckAIToChangeRunner(const KXActorCtrlArgs&) {
    Single::GameState()->RegeditToChangeRunner(Single::Coach()->IsChangeBase(), Single::Coach()->IsChangeRunner());
}
void KXActorAICtrl_Runner::SetSelfAction(KXActionHitter* pRunner) { pRunner->SetAIChecker(eRunnerTypeToAI::All); }

void KXActorAICtrl_Defender::ShiftPlay(const KXActorCtrlArgs& CtrlArgs) {
    SetDefenderToPosition(CtrlArgs, Single::GameState()->m_eAISimulCtrlShiftMode = KXHardKXT::SetAIToShift());
}
void KXActorAICtrl_Defender::ShiftPlayImmediate(const KXActorCtrlArgs& CtrlArgs) {
    SetDefenderToPositionImmediate(CtrlArgs, Single::GameState()->m_eAISimulCtrlShiftMode = KXHardKXT::SetAIToShift());
}
