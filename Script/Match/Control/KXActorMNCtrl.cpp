#include "Script/Match/Control/KXActorMNCtrl.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXHardKXT.h"
#include "Script/Match/Engine/KXJudge.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eBASE;

namespace {
KXCtrlPort& Port() { return Single::ActorCtrl()->Port(); }
constexpr std::string_view PitchGauge = "PitchGauge";
}  // namespace

// ---- the pitcher

using P = KXActorMNCtrl_Pitcher;

void P::FinalController() { Single::Timer()->DelTimeEvent(PitchGauge); }
void P::ReadyToPitch(const KXActorCtrlArgs&) {
    SetAttachNewBall();
    SetReadyOnMound();
    Single::StrikeZone()->SetActiveToAll(false);
}
void P::ClearOrders() {
    using enum eCtrlOrder;
    Port().Unbind({PitchType, PitchPoint, PickOff, Walk});
}

void P::SelectBallType(const KXActorCtrlArgs& CtrlArgs) {
    StartPitchPoint(CtrlArgs);
    StartCheckBase(CtrlArgs);
    Port().Bind(eCtrlOrder::PitchType, Call<&P::OnUIEventSelectedPitchType>(this));
    Port().Bind(eCtrlOrder::Walk, Call<&P::OnUIEventToIntentionFourBall>(this));
}
void P::OnUIEventSelectedPitchType(const CtrlOrder& cOrder) {
    const auto eType = cOrder.As<ePitchType>();
    if (eType == ePitchType::None || !Pitcher() || !Pitcher()->Info()->IsPitchType(eType)) return;
    Port().Unbind({eCtrlOrder::PitchType, eCtrlOrder::Walk});  // thrown is thrown
    Pitcher()->m_pPitchInfo.SetPitchType(eType, Pitcher()->Info()->eThrowingHand());
    const KXEventParam<bool> chosen(true);
    GetCtrlArgs(static_cast<int>(eCtrlToPitcher::SelectBallType)).pCallFunc(this, &chosen);
}
void P::OnUIEventToIntentionFourBall(const CtrlOrder&) {
    ClearOrders();
    Single::GameStep()->ChangeStepToDirect(eGameStep::IntentionFourBall);
}

void P::StartPitchPoint(const KXActorCtrlArgs&) {
    Single::StrikeZone()->SetActiveOnToPitcher();
    Port().Bind(eCtrlOrder::PitchPoint, Call<&P::OnUIEventTouchDirection>(this));
}
void P::OnUIEventTouchDirection(const CtrlOrder& cOrder) { Single::StrikeZone()->AddPositionToPitch(cOrder.vValue); }

// The gauge runs by the match's time. It always ends well: how the pitch flies is up to the pitcher.
void P::SelectBallGauge(const KXActorCtrlArgs&) {
    constexpr float Full = 0.875f;
    const float fSeconds = Pitcher()->Info()->GetStatToControl() * Full;
    Single::Timer()->DelTimeEvent(PitchGauge);
    Single::Timer()->AddTimeEvent(PitchGauge, Call<&P::OnTimeEventToRelease>(this), fSeconds);
    Port().StartGauge(Single::Timer()->GetFixedTicToSec(fSeconds));
    Port().Bind(eCtrlOrder::Release, Call<&P::OnUIEventRelease>(this));
    OnUIEventStartGauge();
}
void P::OnUIEventStartGauge() {
    ClearOrders();
    if (!Pitcher()) return;
    Pitcher()->m_pPitchInfo.m_bNoConvertPitchDirection = true;
    Pitcher()->m_pPitchInfo.SetPitchPos(Single::StrikeZone()->GetPosition(eZoneObject::BallMark_PitchPos));
    KXUIStrikeZone::HoldPitchingArea();
    Pitcher()->SetAnimToPitchOfMN(0, 0);
    GetCtrlArgs(static_cast<int>(eCtrlToPitcher::SelectBallGauge)).pCallFunc(this, nullptr);
}
void P::OnUIEventRelease(const CtrlOrder&) { OnTimeEventToRelease(); }
void P::OnTimeEventToRelease() {
    Single::Timer()->DelTimeEvent(PitchGauge);
    Port().Unbind({eCtrlOrder::Release});
    if (!Pitcher()) return;
    OnUIEventSpeedGauge(0.9f);
    OnUIEventControlGauge(1);
}
void P::OnUIEventSpeedGauge(float fSpeed) { Pitcher()->m_pPitchInfo.m_fGaugeSpeed = fSpeed; }
void P::OnUIEventControlGauge(float fControl) {
    Pitcher()->m_pPitchInfo.m_fGaugeControll = fControl;
    if (fControl == 0 || Single::Hard()->m_bIsErrorPitching || Single::Hard()->m_bIsDeadBallPitching)
        SetErrorPitching();
    Pitcher()->m_bPowerBall = GetSkillBall();
}
void P::StartPitch(const KXActorCtrlArgs&) {
    if (KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false))
        pHitter->CheckSamePitchType(Pitcher()->m_pPitchInfo.m_ePitchType);
}

void P::StartCheckBase(const KXActorCtrlArgs&) {
    Port().Bind(eCtrlOrder::PickOff, Call<&P::OnUIEventToCheckBase>(this));
}
void P::EndCheckBase(const KXActorCtrlArgs&) { Port().Unbind({eCtrlOrder::PickOff}); }
void P::OnUIEventToCheckBase(const CtrlOrder& cOrder) {
    const auto eRunner = cOrder.As<eEnterOrder>();
    if (Single::GameState()->m_iPvPCheckCount <= 0 ||
        Single::GameState()->GetBaseToMainSafePlayer(eRunner) == BASE_NONE)
        return;
    if (Pitcher()->Info()->IsAutoCheckSkill())
        Pitcher()->Info()->SkillRecordInfo.nSkillStateValue = -1;  // he decides himself
    CheckBase(eRunner);
}
void P::CheckBase(eEnterOrder eRunner) {
    if (SetBaseToCheck(Single::GameState()->GetBaseToMainSafePlayer(eRunner))) ClearOrders();
}
void P::SpecificCheckToBase(const KXActorCtrlArgs& CtrlArgs) {
    CheckBase(Single::GameState()->GetPlayerToMainSafeBase(static_cast<eBASE>(CtrlArgs.iValue)));
    if (Pitcher()->Info()->IsAutoCheckSkill())
        Single::Sound()->PlayOneShotSoundReferee(eSoundID::Soundeffect_rolf_skill_01);
}

// ---- runners

using R = KXActorMNCtrl_Runner;

void R::InitialController() {
    Port().Bind(eCtrlOrder::Advance, Call<&R::OnUIEventToAdvance>(this));
    Port().Bind(eCtrlOrder::Turn, Call<&R::OnUIEventToTurn>(this));
    Port().Bind(eCtrlOrder::AllAdvance, Call<&R::OnUIEventToAllAdvance>(this));
    Port().Bind(eCtrlOrder::AllTurn, Call<&R::OnUIEventToAllTurn>(this));
}
void R::FinalController() {
    using enum eCtrlOrder;
    Port().Unbind({Advance, Turn, AllAdvance, AllTurn, Steal});
}
void R::SetSelfAction(KXActionHitter* pRunner) { pRunner->SetAIChecker(eRunnerTypeToAI::All); }

bool R::IsOrderable() {
    return Single::Engine()->IsAttackToUser() && !Single::Judge()->m_bIsHomeRun &&
           !Single::Judge()->m_bIsGroundRuleDouble;
}
namespace {
bool IsBusy(const KXActionHitter* p) {
    return p->IsState(eStateToRunner::Runner_Acrobatics_Plate) || p->IsStateToStopping() || p->IsSlidingStanding() ||
           p->IsStateToTurn();
}
void ShowFail(eEnterOrder eRunner) { Port().EventToFail.CallBack(&Port(), eRunner); }
constexpr eBASE AllBases[] = {BASE_RELAY, BASE_HOME, BASE_1, BASE_2, BASE_3};
}  // namespace

eEnterOrder R::FindRunnerToAdvance(eBASE eBase) {
    const KXGameState* pState = Single::GameState();
    const eBASE eFrom = KXHardKXT::GetPreviousBase(eBase);
    return pState->IsLineRunner(eFrom) ? pState->GetPlayerToLineBase(eFrom) : pState->GetPlayerToSafeBase(eFrom);
}
void R::AdvanceRunner(eEnterOrder eRunner, eBASE eBase) {
    const KXGameState* pState = Single::GameState();
    if (!IsOrderable() || eBase == BASE_NONE || eRunner == eEnterOrder::NONE || pState->IsSafeRunner(eBase)) return;
    const eEnterOrder eAhead = pState->GetPlayerToLineBase(KXHardKXT::GetPreviousBase(eBase));
    if (eAhead != eEnterOrder::NONE && eAhead != eRunner) return;
    KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eRunner);
    if (!pRunner || IsBusy(pRunner) || !pRunner->m_bTryTurn) return;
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
void R::OnUIEventToAdvance(const CtrlOrder& cOrder) {  // the nearest runner behind the base
    const auto eBase = cOrder.As<eBASE>();
    if (eBase == BASE_NONE || Single::GameState()->IsSafeRunner(eBase)) return;
    eBASE eAhead = eBase;
    do {
        const eEnterOrder eRunner = FindRunnerToAdvance(eAhead);
        if (eRunner != eEnterOrder::NONE) return AdvanceRunner(eRunner, eBase);
        eAhead = KXHardKXT::GetPreviousBase(eAhead);
    } while (eAhead != BASE_HOME && eAhead != BASE_NONE);
}
void R::TurnRunner(eBASE eBase) {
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
    if (!pRunner->m_bTryTurn) return;
    pRunner->DelAIChecker(eRunnerTypeToAI::All);
    pRunner->SetAnimRunToMNTurnBack(eBase);
}
void R::OnUIEventToTurn(const CtrlOrder& cOrder) { TurnRunner(cOrder.As<eBASE>()); }
void R::OnUIEventToAllAdvance(const CtrlOrder&) {
    for (eBASE eBase : AllBases) AdvanceRunner(FindRunnerToAdvance(eBase), eBase);
}
void R::OnUIEventToAllTurn(const CtrlOrder&) {
    for (eBASE eBase : AllBases) TurnRunner(eBase);
}

void R::StartCheckSteal(const KXActorCtrlArgs&) { Port().Bind(eCtrlOrder::Steal, Call<&R::OnUIEventToSteal>(this)); }
void R::EndCheckSteal(const KXActorCtrlArgs&) { Port().Unbind({eCtrlOrder::Steal}); }
void R::StealPlayer(eEnterOrder eRunner) {
    const eBASE eBase = Single::GameState()->GetBaseToMainSafePlayer(eRunner);
    KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eRunner);
    if (!IsOrderable() || eBase == BASE_NONE || eBase == BASE_HOME || !pRunner) return;
    if (pRunner->IsStealBase()) {
        pRunner->CancelStealBase();
    } else {
        pRunner->SetStealBase();
    }
}
void R::OnUIEventToSteal(const CtrlOrder& cOrder) {
    const auto eRunner = cOrder.As<eEnterOrder>();
    const eBASE eBase = Single::GameState()->GetBaseToMainSafePlayer(eRunner);
    StealPlayer(eRunner);
    if (const KXActionHitter* pRunner = Single::GameState()->GetActionToMainSafeBase(eBase))
        StealProcess(eBase, pRunner->IsStealBase());
}
void R::StealProcess(eBASE eBase, bool bIsOn) {
    for (;;) {
        eBase = bIsOn ? KXHardKXT::GetNextBase(eBase) : KXHardKXT::GetPreviousBase(eBase);
        const KXActionHitter* pRunner =
            eBase == BASE_HOME ? nullptr : Single::GameState()->GetActionToMainSafeBase(eBase);
        if (!pRunner) return;
        if (pRunner->IsStealBase() != bIsOn) StealPlayer(pRunner->Info()->eOrderID);
    }
}

// ---- fielders

using D = KXActorMNCtrl_Defender;

void D::InitialController() { Port().Bind(eCtrlOrder::Shift, Call<&D::OnUIEventToShift>(this)); }
void D::OnUIEventToShift(const CtrlOrder& cOrder) {
    Single::GameState()->m_eSimulCtrlShiftMode = cOrder.As<eSimulCtrlShift>();
    Single::ActorCtrl()->Skills().OnShiftChosen();
}
void D::ShiftPlay(const KXActorCtrlArgs& CtrlArgs) {
    SetDefenderToPosition(CtrlArgs, Single::GameState()->m_eSimulCtrlShiftMode);
}
void D::ShiftPlayImmediate(const KXActorCtrlArgs& CtrlArgs) {
    SetDefenderToPositionImmediate(CtrlArgs, Single::GameState()->m_eSimulCtrlShiftMode);
}
void D::RegeditEventToUI() { Port().Bind(eCtrlOrder::Throw, Call<&D::OnUIEventToThrow>(this)); }
void D::ClearEventToUI() { Port().Unbind({eCtrlOrder::Throw}); }
void D::StartHitsDefense(const KXActorCtrlArgs& CtrlArgs) {
    KXActorCtrl_Defender::StartHitsDefense(CtrlArgs);
    RegeditEventToUI();
}
void D::StartStealDefense(const KXActorCtrlArgs& CtrlArgs) {
    KXActorCtrl_Defender::StartStealDefense(CtrlArgs);
    RegeditEventToUI();
}
void D::StartCheckDefense(const KXActorCtrlArgs& CtrlArgs) {
    KXActorCtrl_Defender::StartCheckDefense(CtrlArgs);
    RegeditEventToUI();
}
void D::StartErrorDefense(const KXActorCtrlArgs& CtrlArgs) {
    KXActorCtrl_Defender::StartErrorDefense(CtrlArgs);
    RegeditEventToUI();
}
void D::StopDefense(const KXActorCtrlArgs& CtrlArgs) {
    KXActorCtrl_Defender::StopDefense(CtrlArgs);
    ClearEventToUI();
}
void D::OnUIEventToThrow(const CtrlOrder& cOrder) {
    const auto eBase = cOrder.As<eBASE>();
    if (eBase == BASE_NONE) return;
    KXGameState* pState = Single::GameState();
    pState->m_eBookingThrowBase = eBase;
    if (pState->m_iTime_FirstTimeBookingThrowBase == 0)
        pState->m_iTime_FirstTimeBookingThrowBase = Single::Timer()->FrameCount();
}
