#include "Script/Data/Rules/HardValueTable.h"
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

void ChooseControl(eHitterControl type) {
    Single::GameInfo()->m_iHitterControll = static_cast<int>(type);
    if (!KXHardKXT::IsTutorialMode()) EncryptedPlayerPrefs::SetInt(ControlKey(), static_cast<int>(type));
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
    const KXGameState* state = Single::GameState();
    using Tutorial = KXInGameTutorialKXT;
    const Tutorial& tutorial = *Single::InGameTutorial();
    if (!tutorial.IsCtrlState(Tutorial::StealLesson)) {
        // Each player's own way of batting outlasts a restart of the game.
        if (state->m_eKeepAutoState == State::None && !KXHardKXT::IsTutorialMode())
            Single::GameInfo()->m_iHitterControll =
                EncryptedPlayerPrefs::GetInt(ControlKey(), static_cast<int>(eHitterControl::AutoTwoHand));
        const bool isPowerOn = state->m_eKeepPowerState == State::Select;
        SetCtrlStateToPower(state->m_eKeepPowerState);
        SetCtrlStateToAuto(isPowerOn ? State::Disable : state->m_eKeepAutoState);
        SetCtrlStateToBunt(isPowerOn ? State::Disable : State::Normal);
        if (!isPowerOn) ResetHitterControll();
    }
    if (tutorial.IsAnyCtrlState({Tutorial::AimlessPitcher, Tutorial::SlowRunners, Tutorial::NinthBatter,
                                 Tutorial::NinthBatterLate, Tutorial::StealLesson}))
        SetCtrlStateToAuto(State::Normal);
}
void KXActorMNCtrl_Hitter::ReadyBatting(const KXActorCtrlArgs&) {
    SetActionToReadySwing();
    Single::Coach()->SetCalcHittingArea();
    KXUIStrikeZone* zone = Single::StrikeZone();
    zone->SetActiveToAll(false);
    zone->SetActiveOnToHitterWeapon();
    zone->SetActiveToObject(eZoneObject::BallMark_Trace, true);
    Single::Coach()->IsAISwing = Single::Hard()->AISwing();
    Single::Coach()->IsAutoSwing = Single::Hard()->AutoSwing();
}
void KXActorMNCtrl_Hitter::EndBatting(const KXActorCtrlArgs&) { Single::StrikeZone()->SetActiveToAll(false); }
void KXActorMNCtrl_Hitter::ShowBallMark(const KXActorCtrlArgs&) { Single::StrikeZone()->SetActiveOnToHitter(); }

// ---- ways of batting

// The player chooses one of eHitterControl and may switch power on. Both decide the states of the three buttons:
//
//     choice            power  m_eAutoState  m_ePowerState  m_eBuntState
//     TwoHand, OneHand  off    Normal        Normal         Normal
//     AutoTwoHand       off    Select        Normal         Normal
//     HalfAuto          off    HalfSelect    Normal         Normal
//     any of these      on     Disable       Select         Disable
//     Bunt, BuntDetail  off    Disable       Disable        Select
//
// m_iHitterControll holds the choice among the first four. A bunt leaves it as it is and ends with the batter: Bunt is
// stored in m_pPlainBunter, BuntDetail in m_bDetailBunt. m_eKeepAutoState and m_eKeepPowerState hold the states that
// return when a button is no longer disabled. Until the first batter is ready, all states are None. Exceptions: a
// batter who can't show bunt, because he swings or was hit, keeps the states from before the choice, and some lessons
// of the tutorial set m_eAutoState to Normal.

void KXActorMNCtrl_Hitter::SetCtrlStateToPower(State state) {
    if (state == State::None) state = State::Normal;
    Single::GameState()->m_ePowerState = state;
    if (state != State::HalfSelect) Single::StrikeZone()->SetPoweBat(state == State::Select);
    if (Hitter() && Hitter()->IsStateToIdle()) Hitter()->SetAnimToHitterIdle(0);
}
State KXActorMNCtrl_Hitter::LoadToAutoTarget() {
    return EncryptedPlayerPrefs::GetInt(AutoTargetKey(), 1) != 0 ? State::Select : State::Normal;
}
void KXActorMNCtrl_Hitter::SaveToAutoTarget(State state) {
    EncryptedPlayerPrefs::SetInt(AutoTargetKey(), state == State::Select ? 1 : 0);
}
void KXActorMNCtrl_Hitter::SetCtrlStateToAuto(State state) {
    if (state == State::None) state = LoadToAutoTarget();
    if (!KXHardKXT::IsTutorialMode() && state != State::Disable) SaveToAutoTarget(state);  // a bunt is no choice
    Single::GameState()->m_eAutoState = state;
    Single::StrikeZone()->SetHalfAuto(state == State::HalfSelect);
    if (Hitter())
        Single::StrikeZone()->SetAutoTraceBat(state == State::Select || state == State::HalfSelect,
                                              Hitter()->GetDirectionToHand());
}
State KXActorMNCtrl_Hitter::SetCtrlStateToBunt(State state) {
    if (state == State::None) state = State::Normal;
    if (state != State::Select || !Hitter() || !Hitter()->SetAnimToBuntReady()) {
        if (state == State::Select) state = State::Normal;
        WithdrawBunt();
    }
    const bool wasBunting = std::exchange(Single::GameState()->m_eBuntState, state) == State::Select;
    if (wasBunting != (state == State::Select)) OnBuntChanged(!wasBunting);
    if (state != State::HalfSelect) Single::StrikeZone()->SetBunt(state == State::Select);
    return state;
}
void KXActorMNCtrl_Hitter::SetKeepButtonState() {
    KXGameState* state = Single::GameState();
    if (state->m_eAutoState != State::Disable) state->m_eKeepAutoState = state->m_eAutoState;
    if (state->m_ePowerState != State::Disable) state->m_eKeepPowerState = state->m_ePowerState;
}
void KXActorMNCtrl_Hitter::SetBunt(bool on) {
    const KXGameState* state = Single::GameState();
    if (SetCtrlStateToBunt(on ? State::Select : State::Normal) == State::Select) {
        SetKeepButtonState();
        SetCtrlStateToAuto(State::Disable);
        SetCtrlStateToPower(State::Disable);
    } else {
        SetCtrlStateToAuto(state->m_eKeepAutoState);
        SetCtrlStateToPower(state->m_eKeepPowerState);
        SetKeepButtonState();
    }
}
void KXActorMNCtrl_Hitter::SetAutoTrace(State state) {
    SetCtrlStateToAuto(state);
    SetKeepButtonState();
}
bool KXActorMNCtrl_Hitter::IsBuntChosen() const { return Single::GameState()->m_bDetailBunt || m_pPlainBunter; }
void KXActorMNCtrl_Hitter::ResetHitterControll() {
    if (IsBuntChosen()) return SetBunt(true);
    const auto type = static_cast<eHitterControl>(Single::GameInfo()->m_iHitterControll);
    SetAutoTrace(type == eHitterControl::AutoTwoHand ? State::Select
                 : type == eHitterControl::HalfAuto  ? State::HalfSelect
                                                     : State::Normal);
}
void KXActorMNCtrl_Hitter::SetControllType(eHitterControl type) {
    KXGameState& state = *Single::GameState();
    if (!Hitter() || state.m_ePowerState == State::Select) return;
    const bool bunted = IsBuntChosen();
    state.m_bDetailBunt = type == eHitterControl::BuntDetail;
    m_pPlainBunter = type == eHitterControl::Bunt ? Hitter()->Actor : nullptr;
    if (!IsBuntChosen()) {
        ChooseControl(type);
        if (bunted) SetBunt(false);
    }
    ResetHitterControll();
}

void KXActorMNCtrl_Hitter::OnUIEventPower(const CtrlOrder& order) {
    if (!Hitter() || Hitter()->IsStateToDeadBall() || IsBuntChosen()) return;
    SetCtrlStateToPower(order.IsOn() ? State::Select : State::Normal);
    if (order.IsOn()) {
        SetKeepButtonState();
        SetCtrlStateToAuto(State::Disable);
        SetCtrlStateToBunt(State::Disable);
    } else {
        SetCtrlStateToAuto(Single::GameState()->m_eKeepAutoState);
        SetCtrlStateToBunt(State::Normal);
        SetKeepButtonState();
    }
}
void KXActorMNCtrl_Hitter::OnUIEventBunt(const CtrlOrder& order) {
    if (IsBuntChosen() == order.IsOn()) return;
    SetControllType(order.IsOn() ? eHitterControl::BuntDetail
                                 : static_cast<eHitterControl>(Single::GameInfo()->m_iHitterControll));
}
void KXActorMNCtrl_Hitter::OnUIEventHitterControl(const CtrlOrder& order) {
    SetControllType(order.As<eHitterControl>());
}
void KXActorMNCtrl_Hitter::HitterPowerToggle(const CtrlOrder&) {
    if (Hitter()) Power::Toggle(Hitter()->m_iHitterPower);
}
void KXActorMNCtrl_Hitter::OnUIEventAutoTraceBat(const CtrlOrder& order) {
    ChooseControl(order.IsOn() ? eHitterControl::HalfAuto : eHitterControl::AutoTwoHand);
    const KXGameState* state = Single::GameState();
    if (state->m_eAutoState != State::Disable) ResetHitterControll();
}

// ---- swings

void KXActorMNCtrl_Hitter::OnUIEventSwing(const CtrlOrder& order) {
    KXActionHitter* hitter = Hitter();
    if (!hitter) return;
    const bool pressed = order.IsOn();
    auto& record = hitter->Info()->SkillRecordInfo;
    if (!pressed) record.SetSkillRecord(eSkillRecord::Swing_Pressed, 0);
    if (hitter->IsStateToSwing()) {
        if (pressed && hitter->IsReleaseHitter()) record.SetSkillRecord(eSkillRecord::Swing_Pressed, 1);
        return;
    }
    if (hitter->IsStateToDeadBall() || hitter->IsStateToHitterReady()) return;
    if (hitter->IsDoSwing()) return;  // one swing or bunt a pitch; over the relay a second one would be dropped
    if (hitter->IsReleaseHitter()) {
        if (pressed) {
            hitter->PressForReleaseHitter();
            return OnSwingCharged();
        }
        if (!hitter->IsReleaseHitterReady()) return;
    } else if (!pressed) {
        return;
    }
    if (!IsRapidSwing()) return SetActionToSwing(false, order.fRatio);
    const KXUIStrikeZone* zone = Single::StrikeZone();
    const Vec3 aim = zone->GetPosition(eZoneObject::Bat_HalfAutoArea);
    const eDirectionNine direction = KXUtil::GetDirectionNineToPos(zone->GetRectToLimitToHitter(), {aim.x, aim.y});
    hitter->SetAnimToRapidSwing(direction);
    OnRapidSwing(direction);
}
bool KXActorMNCtrl_Hitter::IsRapidSwing() {
    const KXActionHitter* hitter = Hitter();
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!hitter || !ball) return hitter != nullptr;
    if (!ball->IsAttach())
        return !hitter->IsStateToSwingReady() && !hitter->IsStateToSwingStart() && !hitter->IsStateToSwingReadyIdle() &&
               !ball->IsPitching();
    if (hitter->bHitTimingUI && ball->AttachInfo().IsCatchActor(eDefensePosition::CATCHER)) SwingAfterCatch();
    return true;
}
void KXActorMNCtrl_Hitter::SwingAfterCatch() {
    KXActionHitter* hitter = Hitter();
    KXBall* ball = Single::Engine()->GetCurrentBall();
    hitter->bHitTimingUI = false;
    Single::Judge()->SetHitterSwing(ball->AttachInfo().m_pAttachActor->Info()->eOrderID, false, false);
    constexpr float LastTick = 7;
    const float lateness = static_cast<float>(ball->AttachInfo().m_iCatchTic) / LastTick;
    hitter->m_pHitInfo = std::make_shared<HitInfo>();
    hitter->m_pHitInfo->m_pHitData = std::make_shared<HitData>();
    hitter->m_pHitInfo->m_pHitData->m_eDirToHitFail = eDirection3D::LookBack;
    hitter->m_pHitInfo->m_pHitData->m_fHitTiming = lateness < 1 ? 60 * lateness + 90 : 150;
    ShowTiming();
    hitter->m_bHitSwing = false;
}
void KXActorMNCtrl_Hitter::ShowTiming() {
    KXUIDecisionEvent event;
    event.eUnit = eDecisionUnit::HitTimming;
    event.m_fShowTime = 1.5f;
    event.m_pActor = Hitter()->Actor;
    EventManager::Instance().TriggerEvent(event);
}

void KXActorMNCtrl_Hitter::SetActionToSwing(bool isAISwing, float tickPart) {
    KXActionHitter* hitter = Hitter();
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (!hitter || !pitcher) return;
    const PitchInfo& pitch = pitcher->m_pPitchInfo;
    const KXUIStrikeZone* zone = Single::StrikeZone();
    const bool showsTiming = hitter->bHitTimingUI;
    hitter->SetAnimToSwing(
        {.m_ePitchType = pitch.m_ePitchType,
         .m_fStatPitch = pitcher->Info()->GetStatSkillCheckPith(),
         .m_fStatPitchSpin = pitcher->Info()->GetStatToPitchBallSpin(),
         .m_bIsPitcherMistake = pitch.m_bIsMistake,
         .m_vBatPos = isAISwing ? zone->m_vBatTraceError : zone->GetPosition(eZoneObject::Bat_Normal),
         .m_bIsAISwing = isAISwing,
         .m_bIsPower = Single::GameState()->IsPowerOn(),
         .m_fTickPart = tickPart});
    hitter->m_bHitSwing = true;
    if (!showsTiming || !hitter->m_pHitInfo || hitter->m_pHitInfo->m_eDecision != eDecisionToHit::None) return;
    hitter->bHitTimingUI = false;
    ShowTiming();
    hitter->m_bHitSwing = false;
}
void KXActorMNCtrl_Hitter::SetActionToBunt() {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (Hitter() && pitcher && Hitter()->IsStateToBuntIdle())
        Hitter()->SetAnimToBunttingOfMN(pitcher->Info()->GetStatToPitch());
}

// ---- aim

void KXActorMNCtrl_Hitter::OnUIEventTouchDirection(const CtrlOrder& order) {
    if (!Hitter()) return;
    const Vec2 way = order.vValue * Single::HardValue()->f_SpeedToBatUI;
    const KXGameState* state = Single::GameState();
    const bool movesBunt = order.IsOn();
    if (IsBuntChosen() && !movesBunt) {
        Single::StrikeZone()->AddRotateToBuntArrow(way.x);
    } else if (state->m_eAutoState != State::Select) {
        Single::StrikeZone()->AddPositionToBat(way, Hitter()->GetDirectionToHand());
    }
}
void KXActorMNCtrl_Hitter::OnUIEventTouchGuessedStrikeZone(const CtrlOrder& order) {
    if (!Hitter() || IsBuntChosen()) return;
    Single::StrikeZone()->AddPositionToGuessedStrikeZone(order.vValue * Single::HardValue()->f_SpeedToBatUI);
}
void KXActorMNCtrl_Hitter::OnUIEventTouchBatDirection(const CtrlOrder& order) {
    using enum eBatDirection;
    constexpr float Least = 0.00001f;
    eBatDirection direction = None;
    const Vec2 way = order.vValue;
    if (way.Length() > Least) {
        const float angle = std::abs(Atan2(way.x, way.y)) * RadToDeg;  // from straight up
        const bool isLeft = way.x < 0;
        direction = angle < 22.5f    ? Top
                    : angle < 67.5f  ? (isLeft ? Top_Left : Top_Right)
                    : angle < 112.5f ? (isLeft ? Left : Right)
                    : angle < 157.5f ? (isLeft ? Bottom_Left : Bottom_Right)
                                     : Bottom;
    }
    Single::StrikeZone()->m_eBatDirection = direction;
}
// A power swing is also for players with one finger: they let the stick go before they swing.
void KXActorMNCtrl_Hitter::OnUIEventTouchEnd(const CtrlOrder&) {
    const KXGameState& state = *Single::GameState();
    if (state.m_eAutoState != State::HalfSelect && !state.IsPowerOn()) ResetBatUIPosition({});
}
