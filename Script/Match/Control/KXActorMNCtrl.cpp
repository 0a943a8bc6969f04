#include "Script/Match/Control/KXActorMNCtrl.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"

using enum eBASE;

// ---- the pitcher

void KXActorMNCtrl_Pitcher::ReadyToPitch(const KXActorCtrlArgs&) {
    SetAttachNewBall();
    SetReadyOnMound();
    Single::StrikeZone()->SetActiveToAll(false);
}
void KXActorMNCtrl_Pitcher::ClearOrders() {
    using enum eCtrlOrder;
    Port().Unbind({PitchType, PitchPoint, PickOff, Walk, SelectGauge, PitcherPower, LookAtBase});
}

void KXActorMNCtrl_Pitcher::SelectBallType(const KXActorCtrlArgs& CtrlArgs) {
    StartPitchPoint(CtrlArgs);
    StartCheckBase(CtrlArgs);
    Port().Bind(eCtrlOrder::PitchType, Call<&KXActorMNCtrl_Pitcher::OnUIEventSelectedPitchType>(this));
    Port().Bind(eCtrlOrder::Walk, Call<&KXActorMNCtrl_Pitcher::OnUIEventToIntentionFourBall>(this));
    Port().Bind(eCtrlOrder::SelectGauge, Call<&KXActorMNCtrl_Pitcher::OnUIEventSelectGauge>(this));
    Port().Bind(eCtrlOrder::PitcherPower, Call<&KXActorMNCtrl_Pitcher::PitcherPowerToggle>(this));
    Port().Bind(eCtrlOrder::LookAtBase, Call<&KXActorMNCtrl_Pitcher::OnUIEventLookAtBase>(this));
    Single::StrikeZone()->SetPitchGauge(ePitchGauge::CircleSpeed);
    m_eCameraBeforeLook.reset();
    Single::InGameTutorial()->PlayToSelectBallType();
}
void KXActorMNCtrl_Pitcher::OnUIEventSelectedPitchType(const CtrlOrder& cOrder) {
    const auto eType = cOrder.As<ePitchType>();
    if (eType == ePitchType::None || !Pitcher() || !Pitcher()->Info()->IsPitchType(eType)) return;
    ResetCamera();
    Port().Unbind({eCtrlOrder::PitchType, eCtrlOrder::Walk, eCtrlOrder::LookAtBase});  // thrown is thrown
    ChoosePitchType(eType);
}
void KXActorMNCtrl_Pitcher::OnUIEventToIntentionFourBall(const CtrlOrder&) {
    ResetCamera();
    ClearOrders();
    OnWalk();
    Single::GameStep()->ChangeStepToDirect(eGameStep::IntentionFourBall);
}

void KXActorMNCtrl_Pitcher::StartPitchPoint(const KXActorCtrlArgs&) {
    Single::StrikeZone()->SetActiveOnToPitcher();
    Port().Bind(eCtrlOrder::PitchPoint, Call<&KXActorMNCtrl_Pitcher::OnUIEventTouchDirection>(this));
}
void KXActorMNCtrl_Pitcher::OnUIEventTouchDirection(const CtrlOrder& cOrder) {
    Single::StrikeZone()->AddPositionToPitch(cOrder.vValue);
}

void KXActorMNCtrl_Pitcher::PitcherPowerToggle(const CtrlOrder&) {
    if (Pitcher()) Power::Toggle(Pitcher()->m_iPitchingPower);
}

void KXActorMNCtrl_Pitcher::OnUIEventSelectGauge(const CtrlOrder& cOrder) {
    Single::StrikeZone()->SetPitchGauge(cOrder.As<ePitchGauge>());
}
void KXActorMNCtrl_Pitcher::SelectBallGauge(const KXActorCtrlArgs&) {
    if (!Pitcher()) return;
    Single::StrikeZone()->SetGaugeInfo(*Pitcher()->Info(), Call<&KXActorMNCtrl_Pitcher::OnUIEventSpeedGauge>(this),
                                       Call<&KXActorMNCtrl_Pitcher::OnUIEventControlGauge>(this));
    Port().Bind(eCtrlOrder::PressGauge, Call<&KXActorMNCtrl_Pitcher::OnUIEventPress>(this));
    Port().Bind(eCtrlOrder::Release, Call<&KXActorMNCtrl_Pitcher::OnUIEventRelease>(this));
    OnUIEventStartGauge();
    Single::InGameTutorial()->PlayToSelectBallGauge();
}
void KXActorMNCtrl_Pitcher::OnUIEventStartGauge() {
    ClearOrders();
    Pitcher()->m_pPitchInfo.m_bNoConvertPitchDirection = true;
    Pitcher()->m_pPitchInfo.SetPitchPos(Single::StrikeZone()->GetPosition(eZoneObject::BallMark_PitchPos));
    KXUIStrikeZone::HoldPitchingArea();
    OnGaugeStarted();
    GetCtrlArgs(static_cast<int>(eCtrlToPitcher::SelectBallGauge)).pCallFunc();
}
void KXActorMNCtrl_Pitcher::OnGaugeStarted() {
    Pitcher()->SetAnimToPitchOfMN(Single::StrikeZone()->Gauge()->GetGaugeMoveTime(), 0);
}
void KXActorMNCtrl_Pitcher::OnUIEventPress(const CtrlOrder& cOrder) {
    Single::StrikeZone()->PitchGaugePress(cOrder.fRatio);
}
void KXActorMNCtrl_Pitcher::OnUIEventRelease(const CtrlOrder& cOrder) {
    Single::StrikeZone()->PitchGaugeRelease(cOrder.fRatio);
}
void KXActorMNCtrl_Pitcher::OnUIEventSpeedGauge(float fSpeed) {
    if (Pitcher()) Pitcher()->m_pPitchInfo.m_fGaugeSpeed = fSpeed;
}
void KXActorMNCtrl_Pitcher::OnUIEventControlGauge(float fControl) {
    Port().Unbind({eCtrlOrder::PressGauge, eCtrlOrder::Release});
    if (!Pitcher()) return;
    Pitcher()->m_pPitchInfo.m_fGaugeControll = fControl;
    if (fControl == 0 || Single::Hard()->m_bIsErrorPitching || Single::Hard()->m_bIsDeadBallPitching)
        SetErrorPitching();
    if (Single::StrikeZone()->GetPitchGauge() == ePitchGauge::Classic)  // tells how well it went
        Single::Sound()->CheckSoundDecision(eSoundType::SoundEffect, eGameStep::SelectBallSpeed, Pitcher()->Body());
    Pitcher()->m_bPowerBall = GetSkillBall();
    OnGaugeEnded();
}
void KXActorMNCtrl_Pitcher::StartPitch(const KXActorCtrlArgs&) {
    if (KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false))
        pHitter->CheckSamePitchType(Pitcher()->m_pPitchInfo.m_ePitchType);
}

void KXActorMNCtrl_Pitcher::OnUIEventLookAtBase(const CtrlOrder& cOrder) {
    const int iBase = cOrder.iValue - static_cast<int>(BASE_1);  // from 0
    constexpr eCameraStep Views[] = {eCameraStep::CheckBase1, eCameraStep::CheckBase2, eCameraStep::CheckBase3};
    if (iBase < 0 || iBase >= std::ssize(Views)) return ResetCamera();
    if (!m_eCameraBeforeLook) m_eCameraBeforeLook = Single::Camera()->eCurrentCameraStep();
    const KXActorCtrlArgs args(iBase + 1);
    Single::ActorCtrl()->Execute(eActorType::Runner, static_cast<int>(eCtrlToRunner::EnableHUD), nullptr);
    Single::ActorCtrl()->Execute(eActorType::Defender, static_cast<int>(eCtrlToDefender::CheckPositioning), &args);
    Single::Camera()->SetCamera(Views[iBase]);
}
void KXActorMNCtrl_Pitcher::ResetCamera() {
    if (!m_eCameraBeforeLook) return;
    Single::Camera()->SetCamera(*std::exchange(m_eCameraBeforeLook, std::nullopt));
    Single::ActorCtrl()->Execute(eActorType::Runner, static_cast<int>(eCtrlToRunner::DisableHUD), nullptr);
    const KXActorCtrlArgs allButBattery({eDefensePosition::PITCHER, eDefensePosition::CATCHER});
    Single::ActorCtrl()->Execute(eActorType::Defender, static_cast<int>(eCtrlToDefender::ShiftPlayImmediate),
                                 &allButBattery);
}

void KXActorMNCtrl_Pitcher::StartCheckBase(const KXActorCtrlArgs&) {
    Port().Bind(eCtrlOrder::PickOff, Call<&KXActorMNCtrl_Pitcher::OnUIEventToCheckBase>(this));
}
void KXActorMNCtrl_Pitcher::EndCheckBase(const KXActorCtrlArgs&) { Port().Unbind({eCtrlOrder::PickOff}); }
void KXActorMNCtrl_Pitcher::OnUIEventToCheckBase(const CtrlOrder& cOrder) {
    const auto eRunner = cOrder.As<eEnterOrder>();
    if (Single::GameState()->m_iPvPCheckCount <= 0 ||
        Single::GameState()->GetBaseToMainSafePlayer(eRunner) == BASE_NONE)
        return;
    if (Pitcher()->Info()->IsAutoCheckSkill())
        Pitcher()->Info()->SkillRecordInfo.nSkillStateValue = -1;  // he decides himself
    CheckBase(eRunner);
    if (KXHardKXT::IsPvPMode() && Pitcher()->IsCheckBase()) --Single::GameState()->m_iPvPCheckCount;
}
void KXActorMNCtrl_Pitcher::CheckBase(eEnterOrder eRunner) {
    const eBASE eBase = Single::GameState()->GetBaseToMainSafePlayer(eRunner);
    if (!SetBaseToCheck(eBase)) return;
    ClearOrders();
    OnPickOff(eBase);
}
void KXActorMNCtrl_Pitcher::SpecificCheckToBase(const KXActorCtrlArgs& CtrlArgs) {
    CheckBase(Single::GameState()->GetPlayerToMainSafeBase(static_cast<eBASE>(CtrlArgs.iValue)));
    if (Pitcher()->Info()->IsAutoCheckSkill())
        Single::Sound()->PlayOneShotSoundReferee(eSoundID::Soundeffect_rolf_skill_01);
}

// ---- runners

void KXActorMNCtrl_Runner::InitialController() {
    Port().Bind(eCtrlOrder::Advance, Call<&KXActorMNCtrl_Runner::OnUIEventToAdvance>(this));
    Port().Bind(eCtrlOrder::Turn, Call<&KXActorMNCtrl_Runner::OnUIEventToTurn>(this));
    Port().Bind(eCtrlOrder::AllAdvance, Call<&KXActorMNCtrl_Runner::OnUIEventToAllAdvance>(this));
    Port().Bind(eCtrlOrder::AllTurn, Call<&KXActorMNCtrl_Runner::OnUIEventToAllTurn>(this));
}
void KXActorMNCtrl_Runner::FinalController() {
    using enum eCtrlOrder;
    Port().Unbind({Advance, Turn, AllAdvance, AllTurn, Steal});
}
void KXActorMNCtrl_Runner::SetSelfAction(KXActionHitter* pRunner) { pRunner->SetAIChecker(eRunnerTypeToAI::All); }

bool KXActorMNCtrl_Runner::IsOrderable() {
    return Single::Engine()->IsAttackToUser() && !Single::Judge()->m_bIsHomeRun &&
           !Single::Judge()->m_bIsGroundRuleDouble;
}
bool KXActorMNCtrl_Runner::IsBusy(const KXActionHitter* p) {
    using enum eStateToRunner;
    const KXJudge* pJudge = Single::Judge();
    const eEnterOrder eSelf = p->Info()->eOrderID;
    const bool bScores = (p->IsState(RunStop_Home) && !pJudge->IsKeepPlayer(eSelf)) || pJudge->IsHomeInPlayer(eSelf);
    return bScores || p->IsState(Runner_Acrobatics_Plate) || p->IsStateToStopping() || p->IsSlidingStanding() ||
           p->IsStateToTurn();
}
void KXActorMNCtrl_Runner::ShowFail(eEnterOrder eRunner) { Port().EventToFail.CallBack(eRunner); }
// He has just turned, and can't turn again so soon.
void KXActorMNCtrl_Runner::ShowFailToTurn(const KXActionHitter& runner, eBASE eBase) {
    if (runner.m_eBaseOfDest() != eBase) ShowFail(runner.Info()->eOrderID);
}

namespace {
constexpr eBASE AllBases[] = {BASE_RELAY, BASE_HOME, BASE_1, BASE_2, BASE_3};
}  // namespace

eEnterOrder KXActorMNCtrl_Runner::FindRunnerToAdvance(eBASE eBase) {
    const KXGameState* pState = Single::GameState();
    const eBASE eFrom = KXHardKXT::GetPreviousBase(eBase);
    return pState->IsLineRunner(eFrom) ? pState->GetPlayerToLineBase(eFrom) : pState->GetPlayerToSafeBase(eFrom);
}
void KXActorMNCtrl_Runner::AdvanceRunner(eEnterOrder eRunner, eBASE eBase) {
    const KXGameState* pState = Single::GameState();
    if (!IsOrderable() || eBase == BASE_NONE || eRunner == eEnterOrder::NONE || pState->IsSafeRunner(eBase)) return;
    const eEnterOrder eAhead = pState->GetPlayerToLineBase(KXHardKXT::GetPreviousBase(eBase));
    if (eAhead != eEnterOrder::NONE && eAhead != eRunner) return;
    KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eRunner);
    if (!pRunner || IsBusy(pRunner)) return;
    if (!pRunner->m_bTryTurn) return ShowFailToTurn(*pRunner, eBase);
    pRunner->DelAIChecker(eRunnerTypeToAI::All);
    const KXActionHitter* pBeyond = pState->GetActionToLineBase(eBase);
    if (pBeyond && pBeyond->IsBackRun()) return ShowFail(pBeyond->Info()->eOrderID);
    pRunner->ResetCheckBallState();
    if (pRunner->IsSafeAdvance()) {
        pRunner->SetAnimRunToSafeAdvanceOfNormal(eBase, pRunner->m_eBaseOfSafeAdvance());
    } else {
        pRunner->SetAnimRunToMNAdvance(eBase);
    }
}
void KXActorMNCtrl_Runner::OnUIEventToAdvance(const CtrlOrder& cOrder) {  // the nearest runner behind the base
    const auto eBase = cOrder.As<eBASE>();
    if (eBase == BASE_NONE || Single::GameState()->IsSafeRunner(eBase)) return;
    eBASE eAhead = eBase;
    do {
        const eEnterOrder eRunner = FindRunnerToAdvance(eAhead);
        if (eRunner != eEnterOrder::NONE) return AdvanceRunner(eRunner, eBase);
        eAhead = KXHardKXT::GetPreviousBase(eAhead);
    } while (eAhead != BASE_HOME && eAhead != BASE_NONE);
}
void KXActorMNCtrl_Runner::TurnRunner(eBASE eBase) {
    const KXGameState* pState = Single::GameState();
    if (!IsOrderable()) return;
    KXActionHitter* pRunner = pState->GetActionToLineBase(eBase);
    if (!pRunner) {
        pRunner = pState->GetActionToSafeBase(eBase);
        if (!pRunner || !pRunner->IsStateToLeadIdle()) return;
    }
    if (IsBusy(pRunner) || pRunner->IsSafeAdvance()) return;
    const eEnterOrder eSelf = pRunner->Info()->eOrderID, eThere = pState->GetPlayerToSafeBase(eBase);
    if (eBase == BASE_HOME || (eThere != eEnterOrder::NONE && eThere != eSelf)) return ShowFail(eSelf);
    if (!pRunner->m_bTryTurn) return ShowFailToTurn(*pRunner, eBase);
    pRunner->DelAIChecker(eRunnerTypeToAI::All);
    pRunner->SetAnimRunToMNTurnBack(eBase);
}
void KXActorMNCtrl_Runner::OnUIEventToTurn(const CtrlOrder& cOrder) { TurnRunner(cOrder.As<eBASE>()); }
void KXActorMNCtrl_Runner::OnUIEventToAllAdvance(const CtrlOrder&) {
    for (eBASE eBase : AllBases) AdvanceRunner(FindRunnerToAdvance(eBase), eBase);
}
void KXActorMNCtrl_Runner::OnUIEventToAllTurn(const CtrlOrder&) {
    for (eBASE eBase : AllBases) TurnRunner(eBase);
}

void KXActorMNCtrl_Runner::StartCheckSteal(const KXActorCtrlArgs&) {
    Port().Bind(eCtrlOrder::Steal, Call<&KXActorMNCtrl_Runner::OnUIEventToSteal>(this));
}
void KXActorMNCtrl_Runner::EndCheckSteal(const KXActorCtrlArgs&) { Port().Unbind({eCtrlOrder::Steal}); }
void KXActorMNCtrl_Runner::StealPlayer(eEnterOrder eRunner) {
    const eBASE eBase = Single::GameState()->GetBaseToMainSafePlayer(eRunner);
    KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eRunner);
    if (!IsOrderable() || eBase == BASE_NONE || eBase == BASE_HOME || !pRunner) return;
    if (pRunner->IsStealBase()) {
        pRunner->CancelStealBase();
    } else {
        pRunner->SetStealBase();
    }
    OnStealChanged(*pRunner);
}
void KXActorMNCtrl_Runner::OnUIEventToSteal(const CtrlOrder& cOrder) {
    const auto eRunner = cOrder.As<eEnterOrder>();
    const eBASE eBase = Single::GameState()->GetBaseToMainSafePlayer(eRunner);
    StealPlayer(eRunner);
    if (const KXActionHitter* pRunner = Single::GameState()->GetActionToMainSafeBase(eBase))
        StealProcess(eBase, pRunner->IsStealBase());
}
void KXActorMNCtrl_Runner::StealProcess(eBASE eBase, bool bIsOn) {
    for (;;) {
        eBase = bIsOn ? KXHardKXT::GetNextBase(eBase) : KXHardKXT::GetPreviousBase(eBase);
        const KXActionHitter* pRunner =
            eBase == BASE_HOME ? nullptr : Single::GameState()->GetActionToMainSafeBase(eBase);
        if (!pRunner) return;
        if (pRunner->IsStealBase() != bIsOn) StealPlayer(pRunner->Info()->eOrderID);
    }
}

// ---- fielders

void KXActorMNCtrl_Defender::InitialController() {
    Port().Bind(eCtrlOrder::Shift, Call<&KXActorMNCtrl_Defender::OnUIEventToShift>(this));
}
void KXActorMNCtrl_Defender::OnUIEventToShift(const CtrlOrder& cOrder) {
    Single::GameState()->m_eSimulCtrlShiftMode = cOrder.As<eSimulCtrlShift>();
    Single::ActorCtrl()->Skills().OnShiftChosen();
}
void KXActorMNCtrl_Defender::ShiftPlay(const KXActorCtrlArgs& CtrlArgs) {
    SetDefenderToPosition(CtrlArgs, Single::GameState()->m_eSimulCtrlShiftMode);
}
void KXActorMNCtrl_Defender::ShiftPlayImmediate(const KXActorCtrlArgs& CtrlArgs) {
    SetDefenderToPositionImmediate(CtrlArgs, Single::GameState()->m_eSimulCtrlShiftMode);
}
void KXActorMNCtrl_Defender::RegeditEventToUI() {
    Port().Bind(eCtrlOrder::Throw, Call<&KXActorMNCtrl_Defender::OnUIEventToThrow>(this));
}
void KXActorMNCtrl_Defender::ClearEventToUI() { Port().Unbind({eCtrlOrder::Throw}); }
void KXActorMNCtrl_Defender::StartHitsDefense(const KXActorCtrlArgs& CtrlArgs) {
    KXActorCtrl_Defender::StartHitsDefense(CtrlArgs);
    RegeditEventToUI();
}
void KXActorMNCtrl_Defender::StartStealDefense(const KXActorCtrlArgs& CtrlArgs) {
    KXActorCtrl_Defender::StartStealDefense(CtrlArgs);
    RegeditEventToUI();
}
void KXActorMNCtrl_Defender::StartCheckDefense(const KXActorCtrlArgs& CtrlArgs) {
    KXActorCtrl_Defender::StartCheckDefense(CtrlArgs);
    RegeditEventToUI();
}
void KXActorMNCtrl_Defender::StartErrorDefense(const KXActorCtrlArgs& CtrlArgs) {
    KXActorCtrl_Defender::StartErrorDefense(CtrlArgs);
    RegeditEventToUI();
}
void KXActorMNCtrl_Defender::StopDefense(const KXActorCtrlArgs& CtrlArgs) {
    KXActorCtrl_Defender::StopDefense(CtrlArgs);
    ClearEventToUI();
}
void KXActorMNCtrl_Defender::OnUIEventToThrow(const CtrlOrder& cOrder) {
    const auto eBase = cOrder.As<eBASE>();
    if (eBase == BASE_NONE) return;
    KXGameState* pState = Single::GameState();
    pState->m_eBookingThrowBase = eBase;
    if (pState->m_iTime_FirstTimeBookingThrowBase == 0)
        pState->m_iTime_FirstTimeBookingThrowBase = Single::Timer()->FrameCount();
}
