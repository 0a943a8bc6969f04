#include "Script/Match/Simulation/KXActorSimulCtrl.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Simulation/KXSimulator.h"

// ---- the batter

void KXActorSimulCtrl_Hitter::ReadyHitter(const KXActorCtrlArgs&) {
    SetPositionToDefault();
    SetActionToIdle();
    InitReadyToJudge();
}

void KXActorSimulCtrl_Hitter::CheckBuntAI(const KXActorCtrlArgs&) {
    if (Hitter() && Single::Simulator()->m_bIsBunt) Hitter()->SetAnimToBuntReady();
}

void KXActorSimulCtrl_Hitter::ReadyBatting(const KXActorCtrlArgs&) {
    KXCoach::SetCalcHittingArea();
    SetActionToReadySwing();
    if (Hitter()) Single::StrikeZone()->SetAutoTraceBat(true, Hitter()->GetDirectionToHand());
}

void KXActorSimulCtrl_Hitter::CheckAIToChangeHitter(const KXActorCtrlArgs&) {
    Single::GameState()->RegeditToChangeHitter(Single::Coach()->m_eChangeHitter);
}

void KXActorSimulCtrl_Hitter::SetActionToBunt() {
    if (Hitter()) Hitter()->SetAnimToBuntting(Single::Simulator()->m_pBuntInfo);
}

void KXActorSimulCtrl_Hitter::SetActionToSwing(bool /*isAISwing*/, float /*tickPart*/) {
    if (Hitter() && Single::Simulator()->m_pHitInfo) Hitter()->SetAnimToSwing(Single::Simulator()->m_pHitInfo);
}

// ---- the pitcher

void KXActorSimulCtrl_Pitcher::ReadyToPitch(const KXActorCtrlArgs&) {
    PitchInfo simulated = std::move(Pitcher()->m_pPitchInfo);
    SetAttachNewBall();
    SetReadyOnMound();
    Pitcher()->m_pPitchInfo = std::move(simulated);
}

void KXActorSimulCtrl_Pitcher::SelectBallType(const KXActorCtrlArgs& args) {
    args.pSelectFunc(true);  // the step waits for this answer
}

void KXActorSimulCtrl_Pitcher::StartPitch(const KXActorCtrlArgs&) {
    Pitcher()->m_pPitchInfo.m_bNoConvertPitchDirection = true;
    Pitcher()->PlayEffectToPitchError();
    Pitcher()->SetAnimToPitchOfSimul();
    if (KXActionCatcher* catcher = Single::Engine()->GetActionToCatcher()) catcher->CheckErrorCatch();
}

void KXActorSimulCtrl_Pitcher::CheckAIToChangePitcher(const KXActorCtrlArgs&) {
    const eEnterOrder reliever = Pitcher()->m_eChangePitcher;
    Pitcher()->InitChangePitcherInfo();
    Single::GameState()->RegeditToChangePitcher(reliever);
}

void KXActorSimulCtrl_Pitcher::SimulToInitPitchInfo(const KXActorCtrlArgs&) { Pitcher()->m_pPitchInfo.InitPitchInfo(); }

// ---- runners and fielders

void KXActorSimulCtrl_Runner::CheckAIToChangeRunner(const KXActorCtrlArgs&) {
    Single::GameState()->RegeditToChangeRunner(Single::Coach()->m_eChangeBase, Single::Coach()->m_eChangeRunner);
}

eSimulCtrlShift KXActorSimulCtrl_Defender::FilterShift(eSimulCtrlShift proposed, eSimulCtrlDefender attitude) {
    const bool isSideways = proposed == eSimulCtrlShift::Left || proposed == eSimulCtrlShift::Right;
    const bool isRefused =
        attitude == eSimulCtrlDefender::passive || (attitude == eSimulCtrlDefender::None && isSideways);
    return isRefused ? eSimulCtrlShift::Base : proposed;
}

eSimulCtrlShift KXActorSimulCtrl_Defender::ChooseShift() {
    KXGameState& state = *Single::GameState();
    const eSimulCtrlShift proposed = KXHardKXT::SetAIToShift();
    if (state.m_bIsUserAttacker) return state.m_eAISimulCtrlShiftMode = proposed;
    return state.m_eSimulCtrlShiftMode = FilterShift(proposed, state.m_eSimulCtrlDefnederMode);
}
