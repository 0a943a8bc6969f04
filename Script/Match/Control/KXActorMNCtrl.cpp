#include "Script/Match/Control/KXActorMNCtrl.h"

#include "Script/Data/Rules/HardValueTable.h"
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

void KXActorMNCtrl_Pitcher::SelectBallType(const KXActorCtrlArgs& args) {
    StartPitchPoint(args);
    StartCheckBase(args);
    Port().Bind(eCtrlOrder::PitchType, Call<&KXActorMNCtrl_Pitcher::OnUIEventSelectedPitchType>(this));
    Port().Bind(eCtrlOrder::Walk, Call<&KXActorMNCtrl_Pitcher::OnUIEventToIntentionFourBall>(this));
    Port().Bind(eCtrlOrder::SelectGauge, Call<&KXActorMNCtrl_Pitcher::OnUIEventSelectGauge>(this));
    Port().Bind(eCtrlOrder::PitcherPower, Call<&KXActorMNCtrl_Pitcher::PitcherPowerToggle>(this));
    Port().Bind(eCtrlOrder::LookAtBase, Call<&KXActorMNCtrl_Pitcher::OnUIEventLookAtBase>(this));
    Single::StrikeZone()->SetPitchGauge(ePitchGauge::CircleSpeed);
    m_eCameraBeforeLook.reset();
    Single::InGameTutorial()->PlayToSelectBallType();
}
void KXActorMNCtrl_Pitcher::OnUIEventSelectedPitchType(const CtrlOrder& order) {
    const auto type = order.As<ePitchType>();
    if (type == ePitchType::None || !Pitcher() || !Pitcher()->Info()->IsPitchType(type)) return;
    ResetCamera();
    Port().Unbind({eCtrlOrder::PitchType, eCtrlOrder::Walk, eCtrlOrder::LookAtBase});  // thrown is thrown
    ChoosePitchType(type);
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
void KXActorMNCtrl_Pitcher::OnUIEventTouchDirection(const CtrlOrder& order) {
    Single::StrikeZone()->AddPositionToPitch(order.vValue);
}

void KXActorMNCtrl_Pitcher::PitcherPowerToggle(const CtrlOrder&) {
    if (Pitcher()) Power::Toggle(Pitcher()->m_iPitchingPower);
}

void KXActorMNCtrl_Pitcher::OnUIEventSelectGauge(const CtrlOrder& order) {
    Single::StrikeZone()->SetPitchGauge(order.As<ePitchGauge>());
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
void KXActorMNCtrl_Pitcher::OnUIEventPress(const CtrlOrder& order) {
    Single::StrikeZone()->PitchGaugePress(order.fRatio);
}
void KXActorMNCtrl_Pitcher::OnUIEventRelease(const CtrlOrder& order) {
    Single::StrikeZone()->PitchGaugeRelease(order.fRatio);
}
void KXActorMNCtrl_Pitcher::OnUIEventSpeedGauge(float speed) {
    if (Pitcher()) Pitcher()->m_pPitchInfo.m_fGaugeSpeed = speed;
}
void KXActorMNCtrl_Pitcher::OnUIEventControlGauge(float control) {
    Port().Unbind({eCtrlOrder::PressGauge, eCtrlOrder::Release});
    if (!Pitcher()) return;
    Pitcher()->m_pPitchInfo.m_fGaugeControll = control;
    if (control == 0 || Single::Hard()->m_bIsErrorPitching || Single::Hard()->m_bIsDeadBallPitching) SetErrorPitching();
    if (Single::StrikeZone()->GetPitchGauge() == ePitchGauge::Classic)  // tells how well it went
        Single::Sound()->CheckSoundDecision(eSoundType::SoundEffect, eGameStep::SelectBallSpeed, Pitcher()->Body());
    Pitcher()->m_bPowerBall = GetSkillBall();
    OnGaugeEnded();
}
void KXActorMNCtrl_Pitcher::StartPitch(const KXActorCtrlArgs&) {
    if (KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false))
        hitter->CheckSamePitchType(Pitcher()->m_pPitchInfo.m_ePitchType);
}

void KXActorMNCtrl_Pitcher::OnUIEventLookAtBase(const CtrlOrder& order) {
    const int index = order.iValue - static_cast<int>(BASE_1);  // from 0
    constexpr eCameraStep Views[] = {eCameraStep::CheckBase1, eCameraStep::CheckBase2, eCameraStep::CheckBase3};
    if (index < 0 || index >= std::ssize(Views)) return ResetCamera();
    if (!m_eCameraBeforeLook) m_eCameraBeforeLook = Single::Camera()->eCurrentCameraStep();
    const KXActorCtrlArgs args(index + 1);
    Single::ActorCtrl()->Execute(eActorType::Runner, static_cast<int>(eCtrlToRunner::EnableHUD), nullptr);
    Single::ActorCtrl()->Execute(eActorType::Defender, static_cast<int>(eCtrlToDefender::CheckPositioning), &args);
    Single::Camera()->SetCamera(Views[index]);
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
void KXActorMNCtrl_Pitcher::OnUIEventToCheckBase(const CtrlOrder& order) {
    const auto runnerID = order.As<eEnterOrder>();
    if (Single::GameState()->m_iPvPCheckCount <= 0 ||
        Single::GameState()->GetBaseToMainSafePlayer(runnerID) == BASE_NONE)
        return;
    if (Pitcher()->Info()->IsAutoCheckSkill())
        Pitcher()->Info()->SkillRecordInfo.nSkillStateValue = -1;  // he decides himself
    CheckBase(runnerID);
    if (KXHardKXT::IsPvPMode() && Pitcher()->IsCheckBase()) --Single::GameState()->m_iPvPCheckCount;
}
void KXActorMNCtrl_Pitcher::CheckBase(eEnterOrder runnerID) {
    const eBASE base = Single::GameState()->GetBaseToMainSafePlayer(runnerID);
    if (!SetBaseToCheck(base)) return;
    ClearOrders();
    OnPickOff(base);
}
void KXActorMNCtrl_Pitcher::SpecificCheckToBase(const KXActorCtrlArgs& args) {
    CheckBase(Single::GameState()->GetPlayerToMainSafeBase(static_cast<eBASE>(args.iValue)));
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
void KXActorMNCtrl_Runner::SetSelfAction(KXActionHitter* runner) { runner->SetAIChecker(eRunnerTypeToAI::All); }

bool KXActorMNCtrl_Runner::IsOrderable() {
    return Single::Engine()->IsAttackToUser() && !Single::Judge()->m_bIsHomeRun &&
           !Single::Judge()->m_bIsGroundRuleDouble;
}
bool KXActorMNCtrl_Runner::IsBusy(const KXActionHitter* p) {
    using enum eStateToRunner;
    const KXJudge* judge = Single::Judge();
    const eEnterOrder ownID = p->Info()->eOrderID;
    const bool hasScored = (p->IsState(RunStop_Home) && !judge->IsKeepPlayer(ownID)) || judge->IsHomeInPlayer(ownID);
    return hasScored || p->IsState(Runner_Acrobatics_Plate) || p->IsStateToStopping() || p->IsSlidingStanding() ||
           p->IsStateToTurn();
}
void KXActorMNCtrl_Runner::ShowFail(eEnterOrder runnerID) { Port().EventToFail.CallBack(runnerID); }
// He has just turned, and can't turn again so soon.
void KXActorMNCtrl_Runner::ShowFailToTurn(const KXActionHitter& runner, eBASE base) {
    if (runner.m_eBaseOfDest() != base) ShowFail(runner.Info()->eOrderID);
}

namespace {
constexpr eBASE AllBases[] = {BASE_RELAY, BASE_HOME, BASE_1, BASE_2, BASE_3};
}  // namespace

eEnterOrder KXActorMNCtrl_Runner::FindRunnerToAdvance(eBASE base) {
    const KXGameState* state = Single::GameState();
    const eBASE from = KXHardKXT::GetPreviousBase(base);
    return state->IsLineRunner(from) ? state->GetPlayerToLineBase(from) : state->GetPlayerToSafeBase(from);
}
void KXActorMNCtrl_Runner::AdvanceRunner(eEnterOrder runnerID, eBASE base) {
    const KXGameState* state = Single::GameState();
    if (!IsOrderable() || base == BASE_NONE || runnerID == eEnterOrder::NONE || state->IsSafeRunner(base)) return;
    const eEnterOrder aheadID = state->GetPlayerToLineBase(KXHardKXT::GetPreviousBase(base));
    if (aheadID != eEnterOrder::NONE && aheadID != runnerID) return;
    KXActionHitter* runner = Single::Engine()->GetActionToAttacker(runnerID);
    if (!runner || IsBusy(runner)) return;
    if (!runner->m_bTryTurn) return ShowFailToTurn(*runner, base);
    runner->DelAIChecker(eRunnerTypeToAI::All);
    const KXActionHitter* beyond = state->GetActionToLineBase(base);
    if (beyond && beyond->IsBackRun()) return ShowFail(beyond->Info()->eOrderID);
    runner->ResetCheckBallState();
    if (runner->IsSafeAdvance()) {
        runner->SetAnimRunToSafeAdvanceOfNormal(base, runner->m_eBaseOfSafeAdvance());
    } else {
        runner->SetAnimRunToMNAdvance(base);
    }
}
void KXActorMNCtrl_Runner::OnUIEventToAdvance(const CtrlOrder& order) {  // the nearest runner behind the base
    const auto base = order.As<eBASE>();
    if (base == BASE_NONE || Single::GameState()->IsSafeRunner(base)) return;
    eBASE ahead = base;
    do {
        const eEnterOrder runnerID = FindRunnerToAdvance(ahead);
        if (runnerID != eEnterOrder::NONE) return AdvanceRunner(runnerID, base);
        ahead = KXHardKXT::GetPreviousBase(ahead);
    } while (ahead != BASE_HOME && ahead != BASE_NONE);
}
void KXActorMNCtrl_Runner::TurnRunner(eBASE base) {
    const KXGameState* state = Single::GameState();
    if (!IsOrderable()) return;
    KXActionHitter* runner = state->GetActionToLineBase(base);
    if (!runner) {
        runner = state->GetActionToSafeBase(base);
        if (!runner || !runner->IsStateToLeadIdle()) return;
    }
    if (IsBusy(runner) || runner->IsSafeAdvance()) return;
    const eEnterOrder ownID = runner->Info()->eOrderID, holderID = state->GetPlayerToSafeBase(base);
    if (base == BASE_HOME || (holderID != eEnterOrder::NONE && holderID != ownID)) return ShowFail(ownID);
    if (!runner->m_bTryTurn) return ShowFailToTurn(*runner, base);
    runner->DelAIChecker(eRunnerTypeToAI::All);
    runner->SetAnimRunToMNTurnBack(base);
}
void KXActorMNCtrl_Runner::OnUIEventToTurn(const CtrlOrder& order) { TurnRunner(order.As<eBASE>()); }
void KXActorMNCtrl_Runner::OnUIEventToAllAdvance(const CtrlOrder&) {
    for (eBASE base : AllBases) AdvanceRunner(FindRunnerToAdvance(base), base);
}
void KXActorMNCtrl_Runner::OnUIEventToAllTurn(const CtrlOrder&) {
    for (eBASE base : AllBases) TurnRunner(base);
}

void KXActorMNCtrl_Runner::StartCheckSteal(const KXActorCtrlArgs&) {
    Port().Bind(eCtrlOrder::Steal, Call<&KXActorMNCtrl_Runner::OnUIEventToSteal>(this));
}
void KXActorMNCtrl_Runner::EndCheckSteal(const KXActorCtrlArgs&) { Port().Unbind({eCtrlOrder::Steal}); }
void KXActorMNCtrl_Runner::StealPlayer(eEnterOrder runnerID) {
    const eBASE base = Single::GameState()->GetBaseToMainSafePlayer(runnerID);
    KXActionHitter* runner = Single::Engine()->GetActionToAttacker(runnerID);
    if (!IsOrderable() || base == BASE_NONE || base == BASE_HOME || !runner) return;
    if (runner->IsStealBase()) {
        runner->CancelStealBase();
    } else {
        runner->SetStealBase();
    }
    OnStealChanged(*runner);
}
void KXActorMNCtrl_Runner::OnUIEventToSteal(const CtrlOrder& order) {
    const auto runnerID = order.As<eEnterOrder>();
    const eBASE base = Single::GameState()->GetBaseToMainSafePlayer(runnerID);
    StealPlayer(runnerID);
    if (const KXActionHitter* runner = Single::GameState()->GetActionToMainSafeBase(base))
        StealProcess(base, runner->IsStealBase());
}
void KXActorMNCtrl_Runner::StealProcess(eBASE base, bool isOn) {
    for (;;) {
        base = isOn ? KXHardKXT::GetNextBase(base) : KXHardKXT::GetPreviousBase(base);
        const KXActionHitter* runner = base == BASE_HOME ? nullptr : Single::GameState()->GetActionToMainSafeBase(base);
        if (!runner) return;
        if (runner->IsStealBase() != isOn) StealPlayer(runner->Info()->eOrderID);
    }
}

// ---- fielders

void KXActorMNCtrl_Defender::InitialController() {
    Port().Bind(eCtrlOrder::Shift, Call<&KXActorMNCtrl_Defender::OnUIEventToShift>(this));
}
void KXActorMNCtrl_Defender::OnUIEventToShift(const CtrlOrder& order) {
    Single::GameState()->m_eSimulCtrlShiftMode = order.As<eSimulCtrlShift>();
    Single::ActorCtrl()->Skills().OnShiftChosen();
}
void KXActorMNCtrl_Defender::ShiftPlay(const KXActorCtrlArgs& args) {
    SetDefenderToPosition(args, Single::GameState()->m_eSimulCtrlShiftMode);
}
void KXActorMNCtrl_Defender::ShiftPlayImmediate(const KXActorCtrlArgs& args) {
    SetDefenderToPositionImmediate(args, Single::GameState()->m_eSimulCtrlShiftMode);
}
void KXActorMNCtrl_Defender::RegeditEventToUI() {
    Port().Bind(eCtrlOrder::Throw, Call<&KXActorMNCtrl_Defender::OnUIEventToThrow>(this));
}
void KXActorMNCtrl_Defender::ClearEventToUI() { Port().Unbind({eCtrlOrder::Throw}); }
void KXActorMNCtrl_Defender::StartHitsDefense(const KXActorCtrlArgs& args) {
    KXActorCtrl_Defender::StartHitsDefense(args);
    RegeditEventToUI();
}
void KXActorMNCtrl_Defender::StartStealDefense(const KXActorCtrlArgs& args) {
    KXActorCtrl_Defender::StartStealDefense(args);
    RegeditEventToUI();
}
void KXActorMNCtrl_Defender::StartCheckDefense(const KXActorCtrlArgs& args) {
    KXActorCtrl_Defender::StartCheckDefense(args);
    RegeditEventToUI();
}
void KXActorMNCtrl_Defender::StartErrorDefense(const KXActorCtrlArgs& args) {
    KXActorCtrl_Defender::StartErrorDefense(args);
    RegeditEventToUI();
}
void KXActorMNCtrl_Defender::StopDefense(const KXActorCtrlArgs& args) {
    KXActorCtrl_Defender::StopDefense(args);
    ClearEventToUI();
}
void KXActorMNCtrl_Defender::OnUIEventToThrow(const CtrlOrder& order) {
    const auto base = order.As<eBASE>();
    if (base == BASE_NONE) return;
    KXGameState* state = Single::GameState();
    state->m_eBookingThrowBase = base;
    if (state->m_iTime_FirstTimeBookingThrowBase == 0)
        state->m_iTime_FirstTimeBookingThrowBase = Single::Timer()->FrameCount();
}
