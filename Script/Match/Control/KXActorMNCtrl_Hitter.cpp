#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/EventManager.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXActorMNCtrl.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/StepEvents.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"
#include "Script/Records/LoginRecord.h"

using State = eHitterCtrlState;

namespace {
std::string AutoTargetKey() { return Format("HitToAutoTarget:{0}", Single::Login()->AccountIdx); }
std::string ControlKey() { return Format("HitterControl:{0}", Single::Login()->AccountIdx); }

void ChooseControl(eHitterControl eType) {
    Single::GameInfo()->m_iHitterControll = static_cast<int>(eType);
    if (!KXHardKXT::IsTutorialMode()) EncryptedPlayerPrefs::SetInt(ControlKey(), static_cast<int>(eType));
}
}  // namespace

// ---- commands

void KXActorMNCtrl_Hitter::ReadyHitter(const KXActorCtrlArgs&) {
    SetActionToIdle();
    InitReadyToJudge();
    KXCtrlPort& port = Single::ActorCtrl()->Port();
    port.Bind(eCtrlOrder::Swing, Call<&KXActorMNCtrl_Hitter::OnUIEventSwing>(this));
    port.Bind(eCtrlOrder::Power, Call<&KXActorMNCtrl_Hitter::OnUIEventPower>(this));
    port.Bind(eCtrlOrder::Bunt, Call<&KXActorMNCtrl_Hitter::OnUIEventBunt>(this));
    port.Bind(eCtrlOrder::Aim, Call<&KXActorMNCtrl_Hitter::OnUIEventAutoTraceBat>(this));
    port.Bind(eCtrlOrder::HitterControl, Call<&KXActorMNCtrl_Hitter::OnUIEventHitterControl>(this));
    port.Bind(eCtrlOrder::HitterPower, Call<&KXActorMNCtrl_Hitter::HitterPowerToggle>(this));
    port.Bind(eCtrlOrder::BatCursor, Call<&KXActorMNCtrl_Hitter::OnUIEventTouchDirection>(this));
    port.Bind(eCtrlOrder::BatCursorEnd, Call<&KXActorMNCtrl_Hitter::OnUIEventTouchEnd>(this));
    port.Bind(eCtrlOrder::GuessArea, Call<&KXActorMNCtrl_Hitter::OnUIEventTouchGuessedStrikeZone>(this));
    port.Bind(eCtrlOrder::BatDirection, Call<&KXActorMNCtrl_Hitter::OnUIEventTouchBatDirection>(this));
    Single::StrikeZone()->SetActiveOnToHitter();
    Single::StrikeZone()->SetPositionToDefault(eZoneObject::Bat_HalfAutoArea);
    if (!Hitter()) return;
    if (m_pPlainBunter != Hitter()->Actor) m_pPlainBunter = nullptr;
    Single::StrikeZone()->SetBatStat(Hitter()->Info()->ViewPower());
    Hitter()->bHitTimingUI = true;
    const KXGameState* pState = Single::GameState();
    using Tutorial = KXInGameTutorialKXT;
    const Tutorial& tutorial = *Single::InGameTutorial();
    if (!tutorial.IsCtrlState(Tutorial::StealLesson)) {
        // Each player's own way of batting outlasts a restart of the game.
        if (pState->m_eKeepAutoState == State::None && !KXHardKXT::IsTutorialMode())
            Single::GameInfo()->m_iHitterControll =
                EncryptedPlayerPrefs::GetInt(ControlKey(), static_cast<int>(eHitterControl::AutoTwoHand));
        const bool bPower = pState->m_eKeepPowerState == State::Select;
        SetCtrlStateToPower(pState->m_eKeepPowerState);
        SetCtrlStateToAuto(bPower ? State::Disable : pState->m_eKeepAutoState);
        SetCtrlStateToBunt(bPower ? State::Disable : State::Normal);
        if (!bPower) ResetHitterControll();
    }
    if (tutorial.IsAnyCtrlState({Tutorial::AimlessPitcher, Tutorial::SlowRunners, Tutorial::NinthBatter,
                                 Tutorial::NinthBatterLate, Tutorial::StealLesson}))
        SetCtrlStateToAuto(State::Normal);
}
void KXActorMNCtrl_Hitter::ReadyBatting(const KXActorCtrlArgs&) {
    SetActionToReadySwing();
    Single::Coach()->SetCalcHittingArea();
    KXUIStrikeZone* pZone = Single::StrikeZone();
    pZone->SetActiveToAll(false);
    pZone->SetActiveOnToHitterWeapon();
    pZone->SetActiveToObject(eZoneObject::BallMark_Trace, true);
    Single::Coach()->IsAISwing = Single::Hard()->AISwing();
    Single::Coach()->IsAutoSwing = Single::Hard()->AutoSwing();
}
void KXActorMNCtrl_Hitter::EndBatting(const KXActorCtrlArgs&) { Single::StrikeZone()->SetActiveToAll(false); }
void KXActorMNCtrl_Hitter::ShowBallMark(const KXActorCtrlArgs&) { Single::StrikeZone()->SetActiveOnToHitter(); }

// ---- ways of batting

void KXActorMNCtrl_Hitter::SetCtrlStateToPower(State eState) {
    if (eState == State::None) eState = State::Normal;
    Single::GameState()->m_ePowerState = eState;
    if (eState != State::HalfSelect) Single::StrikeZone()->SetPoweBat(eState == State::Select);
    if (Hitter() && Hitter()->IsStateToIdle()) Hitter()->SetAnimToHitterIdle(0);
}
State KXActorMNCtrl_Hitter::LoadToAutoTarget() {
    return EncryptedPlayerPrefs::GetInt(AutoTargetKey(), 1) != 0 ? State::Select : State::Normal;
}
void KXActorMNCtrl_Hitter::SaveToAutoTarget(State eState) {
    EncryptedPlayerPrefs::SetInt(AutoTargetKey(), eState == State::Select ? 1 : 0);
}
void KXActorMNCtrl_Hitter::SetCtrlStateToAuto(State eState) {
    if (eState == State::None) eState = LoadToAutoTarget();
    if (!KXHardKXT::IsTutorialMode() && eState != State::Disable) SaveToAutoTarget(eState);  // a bunt is no choice
    Single::GameState()->m_eAutoState = eState;
    Single::StrikeZone()->SetHalfAuto(eState == State::HalfSelect);
    if (Hitter())
        Single::StrikeZone()->SetAutoTraceBat(eState == State::Select || eState == State::HalfSelect,
                                              Hitter()->GetDirectionToHand());
}
State KXActorMNCtrl_Hitter::SetCtrlStateToBunt(State eState) {
    if (eState == State::None) eState = State::Normal;
    if (eState != State::Select || !Hitter() || !Hitter()->SetAnimToBuntReady()) {
        if (eState == State::Select) eState = State::Normal;
        WithdrawBunt();
    }
    const bool bWasBunting = std::exchange(Single::GameState()->m_eBuntState, eState) == State::Select;
    if (bWasBunting != (eState == State::Select)) OnBuntChanged(!bWasBunting);
    if (eState != State::HalfSelect) Single::StrikeZone()->SetBunt(eState == State::Select);
    return eState;
}
void KXActorMNCtrl_Hitter::SetKeepButtonState() {
    KXGameState* pState = Single::GameState();
    if (pState->m_eAutoState != State::Disable) pState->m_eKeepAutoState = pState->m_eAutoState;
    if (pState->m_ePowerState != State::Disable) pState->m_eKeepPowerState = pState->m_ePowerState;
}
void KXActorMNCtrl_Hitter::SetBunt(bool bOn) {
    const KXGameState* pState = Single::GameState();
    if (SetCtrlStateToBunt(bOn ? State::Select : State::Normal) == State::Select) {
        SetKeepButtonState();
        SetCtrlStateToAuto(State::Disable);
        SetCtrlStateToPower(State::Disable);
    } else {
        SetCtrlStateToAuto(pState->m_eKeepAutoState);
        SetCtrlStateToPower(pState->m_eKeepPowerState);
        SetKeepButtonState();
    }
}
void KXActorMNCtrl_Hitter::SetAutoTrace(State eState) {
    SetCtrlStateToAuto(eState);
    SetKeepButtonState();
}
bool KXActorMNCtrl_Hitter::IsBuntChosen() const { return Single::GameState()->m_bDetailBunt || m_pPlainBunter; }
void KXActorMNCtrl_Hitter::ResetHitterControll() {
    if (IsBuntChosen()) return SetBunt(true);
    const auto eType = static_cast<eHitterControl>(Single::GameInfo()->m_iHitterControll);
    SetAutoTrace(eType == eHitterControl::AutoTwoHand ? State::Select
                 : eType == eHitterControl::HalfAuto  ? State::HalfSelect
                                                      : State::Normal);
}
void KXActorMNCtrl_Hitter::SetControllType(eHitterControl eType) {
    KXGameState& state = *Single::GameState();
    if (!Hitter() || state.m_ePowerState == State::Select) return;
    const bool bBunted = IsBuntChosen();
    state.m_bDetailBunt = eType == eHitterControl::BuntDetail;
    m_pPlainBunter = eType == eHitterControl::Bunt ? Hitter()->Actor : nullptr;
    if (!IsBuntChosen()) {
        ChooseControl(eType);
        if (bBunted) SetBunt(false);
    }
    ResetHitterControll();
}

void KXActorMNCtrl_Hitter::OnUIEventPower(const CtrlOrder& cOrder) {
    if (!Hitter() || Hitter()->IsStateToDeadBall() || IsBuntChosen()) return;
    SetCtrlStateToPower(cOrder.IsOn() ? State::Select : State::Normal);
    if (cOrder.IsOn()) {
        SetKeepButtonState();
        SetCtrlStateToAuto(State::Disable);
        SetCtrlStateToBunt(State::Disable);
    } else {
        SetCtrlStateToAuto(Single::GameState()->m_eKeepAutoState);
        SetCtrlStateToBunt(State::Normal);
        SetKeepButtonState();
    }
}
void KXActorMNCtrl_Hitter::OnUIEventBunt(const CtrlOrder& cOrder) {
    if (IsBuntChosen() == cOrder.IsOn()) return;
    SetControllType(cOrder.IsOn() ? eHitterControl::BuntDetail
                                  : static_cast<eHitterControl>(Single::GameInfo()->m_iHitterControll));
}
void KXActorMNCtrl_Hitter::OnUIEventHitterControl(const CtrlOrder& cOrder) {
    SetControllType(cOrder.As<eHitterControl>());
}
void KXActorMNCtrl_Hitter::HitterPowerToggle(const CtrlOrder&) {
    if (Hitter()) Power::Toggle(Hitter()->m_iHitterPower);
}
void KXActorMNCtrl_Hitter::OnUIEventAutoTraceBat(const CtrlOrder& cOrder) {
    ChooseControl(cOrder.IsOn() ? eHitterControl::HalfAuto : eHitterControl::AutoTwoHand);
    const KXGameState* pState = Single::GameState();
    if (pState->m_eAutoState != State::Disable) ResetHitterControll();
}

// ---- swings

void KXActorMNCtrl_Hitter::OnUIEventSwing(const CtrlOrder& cOrder) {
    KXActionHitter* pHitter = Hitter();
    if (!pHitter) return;
    const bool bPressed = cOrder.IsOn();
    auto& record = pHitter->Info()->SkillRecordInfo;
    if (!bPressed) record.SetSkillRecord(eSkillRecord::Swing_Pressed, 0);
    if (pHitter->IsStateToSwing()) {
        if (bPressed && pHitter->IsReleaseHitter()) record.SetSkillRecord(eSkillRecord::Swing_Pressed, 1);
        return;
    }
    if (pHitter->IsStateToDeadBall() || pHitter->IsStateToHitterReady()) return;
    if (pHitter->IsDoSwing()) return;  // one swing or bunt a pitch; over the relay a second one would be dropped
    if (pHitter->IsReleaseHitter()) {
        if (bPressed) {
            pHitter->PressForReleaseHitter();
            return OnSwingCharged();
        }
        if (!pHitter->IsReleaseHitterReady()) return;
    } else if (!bPressed) {
        return;
    }
    if (!IsRapidSwing()) return SetActionToSwing(false, cOrder.fRatio);
    const KXUIStrikeZone* pZone = Single::StrikeZone();
    const Vec3 vAim = pZone->GetPosition(eZoneObject::Bat_HalfAutoArea);
    const eDirectionNine eSwing = KXUtil::GetDirectionNineToPos(pZone->GetRectToLimitToHitter(), {vAim.x, vAim.y});
    pHitter->SetAnimToRapidSwing(eSwing);
    OnRapidSwing(eSwing);
}
bool KXActorMNCtrl_Hitter::IsRapidSwing() {
    const KXActionHitter* pHitter = Hitter();
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (!pHitter || !pBall) return pHitter != nullptr;
    if (!pBall->IsAttach())
        return !pHitter->IsStateToSwingReady() && !pHitter->IsStateToSwingStart() &&
               !pHitter->IsStateToSwingReadyIdle() && !pBall->IsPitching();
    if (pHitter->bHitTimingUI && pBall->AttachInfo().IsCatchActor(eDefensePosition::CATCHER)) SwingAfterCatch();
    return true;
}
void KXActorMNCtrl_Hitter::SwingAfterCatch() {
    KXActionHitter* pHitter = Hitter();
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    pHitter->bHitTimingUI = false;
    Single::Judge()->SetHitterSwing(pBall->AttachInfo().m_pAttachActor->Info()->eOrderID, false, false);
    constexpr float LastTick = 7;
    const float fLate = static_cast<float>(pBall->AttachInfo().m_iCatchTic) / LastTick;
    pHitter->m_pHitInfo = std::make_shared<HitInfo>();
    pHitter->m_pHitInfo->m_pHitData = std::make_shared<HitData>();
    pHitter->m_pHitInfo->m_pHitData->m_eDirToHitFail = eDirection3D::LookBack;
    pHitter->m_pHitInfo->m_pHitData->m_fHitTiming = fLate < 1 ? 60 * fLate + 90 : 150;
    ShowTiming();
    pHitter->m_bHitSwing = false;
}
void KXActorMNCtrl_Hitter::ShowTiming() {
    KXUIDecisionEvent event;
    event.eUnit = eDecisionUnit::HitTimming;
    event.m_fShowTime = 1.5f;
    event.m_pActor = Hitter()->Actor;
    EventManager::Instance().TriggerEvent(event);
}

void KXActorMNCtrl_Hitter::SetActionToSwing(bool bIsAISwing, float fTickPart) {
    KXActionHitter* pHitter = Hitter();
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (!pHitter || !pPitcher) return;
    const PitchInfo& pitch = pPitcher->m_pPitchInfo;
    const KXUIStrikeZone* pZone = Single::StrikeZone();
    const bool bShowsTiming = pHitter->bHitTimingUI;
    pHitter->SetAnimToSwing(
        {.m_ePitchType = pitch.m_ePitchType,
         .m_fStatPitch = pPitcher->Info()->GetStatSkillCheckPith(),
         .m_fStatPitchSpin = pPitcher->Info()->GetStatToPitchBallSpin(),
         .m_bIsPitcherMistake = pitch.m_bIsMistake,
         .m_vBatPos = bIsAISwing ? pZone->m_vBatTraceError : pZone->GetPosition(eZoneObject::Bat_Normal),
         .m_bIsAISwing = bIsAISwing,
         .m_bIsPower = Single::GameState()->IsPowerOn(),
         .m_fTickPart = fTickPart});
    pHitter->m_bHitSwing = true;
    if (!bShowsTiming || !pHitter->m_pHitInfo || pHitter->m_pHitInfo->m_eDecision != eDecisionToHit::None) return;
    pHitter->bHitTimingUI = false;
    ShowTiming();
    pHitter->m_bHitSwing = false;
}
void KXActorMNCtrl_Hitter::SetActionToBunt() {
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (Hitter() && pPitcher && Hitter()->IsStateToBuntIdle())
        Hitter()->SetAnimToBunttingOfMN(pPitcher->Info()->GetStatToPitch());
}

// ---- aim

void KXActorMNCtrl_Hitter::OnUIEventTouchDirection(const CtrlOrder& cOrder) {
    if (!Hitter()) return;
    const Vec2 vWay = cOrder.vValue * Single::HardValue()->f_SpeedToBatUI;
    const KXGameState* pState = Single::GameState();
    const bool bBuntControll = cOrder.IsOn();
    if (IsBuntChosen() && !bBuntControll) {
        Single::StrikeZone()->AddRotateToBuntArrow(vWay.x);
    } else if (pState->m_eAutoState != State::Select) {
        Single::StrikeZone()->AddPositionToBat(vWay, Hitter()->GetDirectionToHand());
    }
}
void KXActorMNCtrl_Hitter::OnUIEventTouchGuessedStrikeZone(const CtrlOrder& cOrder) {
    if (!Hitter() || IsBuntChosen()) return;
    Single::StrikeZone()->AddPositionToGuessedStrikeZone(cOrder.vValue * Single::HardValue()->f_SpeedToBatUI);
}
void KXActorMNCtrl_Hitter::OnUIEventTouchBatDirection(const CtrlOrder& cOrder) {
    using enum eBatDirection;
    constexpr float Least = 0.00001f;
    eBatDirection eDirection = None;
    const Vec2 vWay = cOrder.vValue;
    if (vWay.Length() > Least) {
        const float fAngle = std::abs(Atan2(vWay.x, vWay.y)) * RadToDeg;  // from straight up
        const bool bLeft = vWay.x < 0;
        eDirection = fAngle < 22.5f    ? Top
                     : fAngle < 67.5f  ? (bLeft ? Top_Left : Top_Right)
                     : fAngle < 112.5f ? (bLeft ? Left : Right)
                     : fAngle < 157.5f ? (bLeft ? Bottom_Left : Bottom_Right)
                                       : Bottom;
    }
    Single::StrikeZone()->m_eBatDirection = eDirection;
}
// A power swing is also for players with one finger: they let the stick go before they swing.
void KXActorMNCtrl_Hitter::OnUIEventTouchEnd(const CtrlOrder&) {
    const KXGameState& state = *Single::GameState();
    if (state.m_eAutoState != State::HalfSelect && !state.IsPowerOn()) ResetBatUIPosition({});
}
