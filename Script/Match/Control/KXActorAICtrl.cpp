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
void KXActorAICtrl_Hitter::CheckBuntAI(const KXActorCtrlArgs& args) {
    if (Single::Coach()->IsBunt()) {
        if (Hitter()) Hitter()->SetAnimToBuntReady();
        return;
    }
    BuntCancle(args);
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
    KXActionHitter* hitter = Hitter();
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (hitter && pitcher && hitter->IsStateToBuntIdle())
        hitter->SetAnimToBunttingOfAI(Single::Coach()->GetBuntDirection(), pitcher->Info()->GetStatToPitch());
}
void KXActorAICtrl_Hitter::SetActionToSwing(bool isAISwing, float tickPart) {
    KXActionHitter* hitter = Hitter();
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (!hitter || !pitcher) return;
    const PitchInfo& pitch = pitcher->m_pPitchInfo;
    const Vec2 batError = Single::Coach()->CalcTraceBatError();
    hitter->SetAnimToSwing({.m_ePitchType = pitch.m_ePitchType,
                            .m_fStatPitch = pitcher->Info()->GetStatSkillCheckPith(),
                            .m_fStatPitchSpin = pitcher->Info()->GetStatToPitchBallSpin(),
                            .m_bIsPitcherMistake = pitch.m_bIsMistake,
                            .m_vBatPos = {batError.x, batError.y, 0},
                            .m_bIsAISwing = isAISwing,
                            .m_bIsPower = Single::Coach()->IsPowerOn(),
                            .m_fTickPart = tickPart});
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
void KXActorAICtrl_Pitcher::SelectBallType(const KXActorCtrlArgs& args) {
    PitchInfo& pitch = Pitcher()->m_pPitchInfo;
    const ePitchType type = Single::Coach()->GetPitchType();
    pitch.SetPitchType(type, Pitcher()->Info()->eThrowingHand());
    const Vec2 pos = Single::Coach()->GetPitchPos(type);
    pitch.SetPitchPos({pos.x, pos.y, 0});
    args.pSelectFunc(true);
}
void KXActorAICtrl_Pitcher::SelectBallGauge(const KXActorCtrlArgs& args) {
    PitchInfo& pitch = Pitcher()->m_pPitchInfo;
    pitch.m_fGaugeControll = Single::Coach()->GetPitchControll();
    pitch.m_fGaugeSpeed = Single::Coach()->GetPitchSpeed();
    if (pitch.m_fGaugeControll == 0 || Single::Hard()->m_bIsErrorPitching || Single::Hard()->m_bIsDeadBallPitching)
        SetErrorPitching();
    args.pCallFunc();
}
void KXActorAICtrl_Pitcher::StartPitch(const KXActorCtrlArgs&) {
    for (eZoneObject object : {eZoneObject::Zone, eZoneObject::OberinSkilArea, eZoneObject::RootPastBallMark})
        Single::StrikeZone()->SetActiveToObject(object, false);
    Pitcher()->m_pPitchInfo.m_bNoConvertPitchDirection = true;
    Pitcher()->m_bPowerBall = GetSkillBall();  // not sooner: skills hear of his choice when its step has been left
    Pitcher()->SetAnimToPitchOfAI();
    if (KXActionCatcher* catcher = Single::Engine()->GetActionToCatcher()) catcher->CheckErrorCatch();
    if (KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false)) hitter->SetActionWhenPitcherStart();
}

// ---- runners and fielders

void KXActorAICtrl_Runner::CheckStealAI(const KXActorCtrlArgs&) { Single::Coach()->SetStealBooking(); }
void KXActorAICtrl_Runner::CheckAIToChangeRunner(const KXActorCtrlArgs&) {
    Single::GameState()->RegeditToChangeRunner(Single::Coach()->IsChangeBase(), Single::Coach()->IsChangeRunner());
}
void KXActorAICtrl_Runner::SetSelfAction(KXActionHitter* runner) { runner->SetAIChecker(eRunnerTypeToAI::All); }

void KXActorAICtrl_Defender::ShiftPlay(const KXActorCtrlArgs& args) {
    SetDefenderToPosition(args, Single::GameState()->m_eAISimulCtrlShiftMode = KXHardKXT::SetAIToShift());
}
void KXActorAICtrl_Defender::ShiftPlayImmediate(const KXActorCtrlArgs& args) {
    SetDefenderToPositionImmediate(args, Single::GameState()->m_eAISimulCtrlShiftMode = KXHardKXT::SetAIToShift());
}
