// What a runner does when his play is over: steps that follow one another, one a tick, each until it is done. The state
// that he is in decides which.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eBASE;
using enum eStateToRunner;
using Pace = eRunnerTypeToRun;
using Stop = eRunnerTypeToStop;

struct RunnerFlow {
    StateSet states;
    std::span<const KXActionHitter::FlowStep> steps;
};

namespace {
using T = KXActionHitter;
using Step = KXActionHitter::FlowStep;

constexpr Step WalkOff[] = {&T::FlowActionToWalkToDougout, &T::FlowActionToDeltaTimeTo1s, &T::FlowActionToDeltaTimeTo1s,
                            &T::FlowActionToActorOFF};
constexpr Step EndThenWalkOff[] = {&T::FlowActionToWaitEndState, &T::FlowActionToWalkToDougout,
                                   &T::FlowActionToDeltaTimeTo1s, &T::FlowActionToDeltaTimeTo1s,
                                   &T::FlowActionToActorOFF};
constexpr Step GetUpThenWalkOff[] = {&T::FlowActionToWaitEndSlidingStand, &T::FlowActionToWalkToDougout,
                                     &T::FlowActionToDeltaTimeTo1s, &T::FlowActionToDeltaTimeTo1s,
                                     &T::FlowActionToActorOFF};
constexpr Step GetUpInTimeThenWalkOff[] = {&T::FlowActionToWaitEndSlidingStandOrStepInplay,
                                           &T::FlowActionToWalkToDougout, &T::FlowActionToDeltaTimeTo1sOrInplayReady,
                                           &T::FlowActionToDeltaTimeTo1sOrInplayReady, &T::FlowActionToActorOFF};
constexpr Step EndThenGone[] = {&T::FlowActionToWaitEndState, &T::FlowActionToActorOFF};
constexpr Step Stand[] = {&T::FlowActionToStandIdle};
constexpr Step SlowDownThenStand[] = {&T::FlowActionToSpeedDownOfWalk, &T::FlowActionToStandIdle};
constexpr Step EndThenStand[] = {&T::FlowActionToWaitEndState, &T::FlowActionToStandIdle};
constexpr Step GetUpThenStand[] = {&T::FlowActionToWaitEndSlidingStand, &T::FlowActionToStandIdle};
constexpr Step StopThenStand[] = {&T::ActionToSpeedDownOfWalktoStop, &T::FlowActionStopToStandIdle};
constexpr Step ForcedStopThenStand[] = {&T::ActionToSpeedDownOfWalktoCoercionStop, &T::FlowActionStopToStandIdle};
constexpr Step FoulRun[] = {&T::FlowActionToFoulRunOfStart, &T::FlowActionToWaitEndState, &T::FlowActionToFoulRunOfStop,
                            &T::FlowActionToWaitEndState, &T::FlowActionToFoulWalkOfComback};
constexpr Step FoulReturn[] = {&T::FlowActionToFoulRunOfComback};

constexpr StateSet Slides{{RunStop_SlidingFeet, RunStop_SlidingHead_Stand_Tamberly}};
constexpr StateSet OwnSlides{{Runner_Skill_Bertil_Sliding, Runner_Skill_Bertil_Sliding_Out}};
constexpr StateSet AtHome{{RunStop_Home, RunStop_HomeOfTauntHomrun_End}};
constexpr StateSet Runs{{Run_Slow, Run_Spurt}, RunStop_Normal, Skill_Mirek_Run};

constexpr StateSet OnHisFeet{Stand_Idle1,           Stand_Idle2,       {Lead_Idle1, Lead_SideStep},
                             {Run_Walk, Run_Uturn}, RunStop_Normal,    RunStop_Normal_End,
                             RunStop_Slow_End,      Skill_Mirek_Ready, Skill_Mirek_Run};
constexpr StateSet Slow{Stand_Idle1,      Stand_Idle2,      {Lead_Idle1, Lead_SideStep}, Run_Walk, RunStop_Normal_End,
                        RunStop_Slow_End, Skill_Mirek_Ready};

const RunnerFlow Out[] = {{OnHisFeet, WalkOff},
                          {{RunStop_Slow, RunStop_1B}, EndThenWalkOff},
                          {Slides, GetUpThenWalkOff},
                          {AtHome, EndThenGone},
                          {OwnSlides, GetUpInTimeThenWalkOff}};
const RunnerFlow SlowStop[] = {{Slow, Stand},
                               {Runs, SlowDownThenStand},
                               {{Run_Uturn, RunStop_Slow, {RunStop_1B, RunStop_HomeOfTauntHomrun_End}}, EndThenStand},
                               {Slides, GetUpThenStand},
                               {{Sliding_head_Out}, GetUpThenStand},
                               {OwnSlides, GetUpThenStand}};
const RunnerFlow ForcedStop[] = {{Runs, ForcedStopThenStand}, {AtHome, EndThenStand}};
const RunnerFlow PlainStop[] = {{Runs, StopThenStand}, {AtHome, EndThenStand}};
}  // namespace

void KXActionHitter::StartFlow(std::span<const FlowStep> listStep) {
    RemoveFlowAction();
    m_iFlowTic = -1;
    for (const FlowStep& step : listStep)
        AddFlowAction([this, pStep = &step](int iStateID) { return (this->**pStep)(iStateID); });
}
void KXActionHitter::StartFlow(std::span<const RunnerFlow> listFlow) {
    const auto flow =
        std::find_if(listFlow.begin(), listFlow.end(), [this](const RunnerFlow& row) { return IsStates(row.states); });
    StartFlow(flow == listFlow.end() ? std::span<const FlowStep>() : flow->steps);
}

// ---- what ends a play for him

void KXActionHitter::SetAnimToOut() {
    if (!IsActiveRunner()) return;
    DelRunner();
    SetFlowActionToOut();
}
void KXActionHitter::SetAnimToHomeIn() {
    if (IsActiveRunner()) HomeInRunner();
}
void KXActionHitter::HomeInRunner() {
    DelRunner();
    SetFlowActionToOut();
}
void KXActionHitter::SetAnimToSlowStop() {
    if (!IsActiveRunner()) return;
    m_bStopPlay = true;
    SetFlowActionToSlowStop();
}
void KXActionHitter::RunStop() {
    if (IsActiveRunner()) SetFlowActionToCoercionRunStop();
}
void KXActionHitter::SetAnimToRunOfFoul() {
    SetFlowActionToFoul();
    if (Info()->CheckSkillCondition(eSkillCondition::StrikeStrikeoutBallFaul)) SetRuvikEffect();
}

void KXActionHitter::SetFlowActionToOut() {
    StopSkillEffect();
    StartFlow(Out);
}
void KXActionHitter::SetFlowActionToSlowStop() { StartFlow(SlowStop); }
void KXActionHitter::SetFlowActionToCoercionRunStop() { StartFlow(ForcedStop); }
void KXActionHitter::SetFlowActionToRunStop() { StartFlow(PlainStop); }
void KXActionHitter::SetFlowActionToFoul() {
    const KXGameState* pState = Single::GameState();
    if (m_eBaseOfMainSafe() == BASE_HOME || pState->Is2Out() || !pState->IsFlyCatchMan()) {
        StartFlow(FoulRun);
    } else {
        StartFlow(FoulReturn);
    }
}

// ---- steps

bool KXActionHitter::FlowActionToWalkToDougout(int) {
    SetAnimRunToDougout(Actor->GetPosition().x > 0 ? Single::HardValue()->v_RightDugout
                                                   : Single::HardValue()->v_LeftDugout);
    return true;
}
bool KXActionHitter::FlowActionToSelectOut(int) {
    ChangeToState(Lead_Stand_Out, 0.2f);
    return true;
}

bool KXActionHitter::FlowActionToSpeedDownOfWalk(int) {
    const HardValueTable* pValue = Single::HardValue();
    SetDiclineSpeed(Info()->eGroupPosition() == ::eGroupPosition::OutFielder ? pValue->f_RUN_OUT_DecreaseSpeed
                                                                             : pValue->f_RUN_DecreaseSpeed);
    if (IsInPoint(m_vTarget())) m_vTarget(GetPosToLineDirection(m_vDirection()));
    m_pRunInfo.m_pRunParam.eAimRun = eRunnerAimToRun::ActionToDougout;
    const Pace ePace = GetRunTypeToSpeed(m_fSpeed());
    if (m_eRunType() != ePace) {  // the same way on, as another motion
        RunParam order = m_pRunInfo.m_pRunParam;
        order.eRunType = ePace;
        order.eStopType = Stop::Walk;
        order.fStaticSpeed = m_fSpeed();
        order.vDest = m_vTarget();
        order.vDir = m_vDirection();
        order.eDest = BASE_NONE;
        order.fFadeValue = 0.5f;
        SetAnimToRun(order);
    }
    return ePace == Pace::Walk;
}
bool KXActionHitter::ActionToSpeedDownOfWalktoStop(int) {
    if (IsAdvanceRun()) SetAnimToStop(Pace::Normal, Stop::Slow);
    return IsEndAnim();
}
bool KXActionHitter::ActionToSpeedDownOfWalktoCoercionStop(int) {
    SetAnimToStop(Pace::Normal, Stop::Slow);
    return IsEndAnim();
}

bool KXActionHitter::FlowActionToWaitEndState(int) { return GetAnimPlayCountFromTic() > 0 || IsEndAnim(); }
bool KXActionHitter::FlowActionToWaitEndSlidingStand(int iStateID) {
    return IsStateToSlidingStand() && FlowActionToWaitEndState(iStateID);
}
bool KXActionHitter::FlowActionToWaitEndSlidingStandOrStepInplay(int iStateID) {
    return KXHardKXT::IsInPlayStep() || FlowActionToWaitEndSlidingStand(iStateID);
}
bool KXActionHitter::FlowActionToCheckTimmer(float fTime) {
    const KXTimerKXT* pTimer = Single::Timer();
    if (m_iFlowTic < 0) m_iFlowTic = pTimer->FrameCount();
    if (pTimer->FrameCount() - m_iFlowTic <= pTimer->GetFixedTicToSec(fTime)) return false;
    m_iFlowTic = -1;
    return true;
}
bool KXActionHitter::FlowActionToDeltaTimeTo05s(int) { return FlowActionToCheckTimmer(0.5f); }
bool KXActionHitter::FlowActionToDeltaTimeTo1s(int) { return FlowActionToCheckTimmer(1); }
bool KXActionHitter::FlowActionToDeltaTimeTo1sOrInplayReady(int) {
    return KXHardKXT::IsInPlayStep() || FlowActionToCheckTimmer(1);
}
bool KXActionHitter::FlowActionToActorOFF(int) {
    if (!IsActiveRunner()) InitRunnerActionInfo();
    ToggleActor(eActorType::Runner, false);
    return true;
}

bool KXActionHitter::FlowActionToFoulRunOfStart(int) {
    SetAnimToRun(GetRPToFoulAdvance(KXHardKXT::GetNextBase(m_eBaseOfMainSafe())));
    return true;
}
bool KXActionHitter::FlowActionToFoulRunOfStop(int) {
    SetAnimToStop(Pace::Normal, Stop::Normal);
    return true;
}
bool KXActionHitter::FlowActionToFoulWalkOfComback(int) {
    if (m_eBaseOfMainSafe() == BASE_HOME) {
        SetAnimToCombackPosOfWalk({0, 0, -0.1f});
    } else {
        SetAnimToCombackBaseOfWalk(m_eBaseOfMainSafe());
    }
    return true;
}
bool KXActionHitter::FlowActionToFoulRunOfComback(int) {
    SetAnimToCombackBaseOfNormal(m_eBaseOfMainSafe(), Stop::None);
    return true;
}
bool KXActionHitter::FlowActionToStandIdle(int) {
    SetAnimToStandIdle();
    return true;
}
bool KXActionHitter::FlowActionStopToStandIdle(int) {
    SetAnimStopToStandIdle();
    return true;
}

// ---- fouls that no play asks for

bool KXActionHitter::CheckExceptionToAnimFoul() const { return !(IsStateToRunning() && IsCombackBase()); }
