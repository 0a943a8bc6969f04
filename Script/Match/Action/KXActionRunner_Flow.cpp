// What a runner does when his play is over: steps that follow one another, one a tick, each until it is done. The state
// that he is in decides which.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionRunner.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eBASE;
using Pace = eRunnerTypeToRun;
using Stop = eRunnerTypeToStop;

struct KXActionRunner::RunnerFlow {
    StateSet states;
    std::span<const FlowStep> steps;
};

struct KXActionRunner::Flows {
    using Self = KXActionRunner;

    static constexpr FlowStep WalkOff[] = {&Self::FlowActionToWalkToDougout, &Self::FlowActionToDeltaTimeTo1s,
                                           &Self::FlowActionToDeltaTimeTo1s, &Self::FlowActionToActorOFF};
    static constexpr FlowStep EndThenWalkOff[] = {&Self::FlowActionToWaitEndState, &Self::FlowActionToWalkToDougout,
                                                  &Self::FlowActionToDeltaTimeTo1s, &Self::FlowActionToDeltaTimeTo1s,
                                                  &Self::FlowActionToActorOFF};
    static constexpr FlowStep GetUpThenWalkOff[] = {&Self::FlowActionToWaitEndSlidingStand,
                                                    &Self::FlowActionToWalkToDougout, &Self::FlowActionToDeltaTimeTo1s,
                                                    &Self::FlowActionToDeltaTimeTo1s, &Self::FlowActionToActorOFF};
    static constexpr FlowStep GetUpInTimeThenWalkOff[] = {
        &Self::FlowActionToWaitEndSlidingStandOrStepInplay, &Self::FlowActionToWalkToDougout,
        &Self::FlowActionToDeltaTimeTo1sOrInplayReady, &Self::FlowActionToDeltaTimeTo1sOrInplayReady,
        &Self::FlowActionToActorOFF};
    static constexpr FlowStep EndThenGone[] = {&Self::FlowActionToWaitEndState, &Self::FlowActionToActorOFF};
    static constexpr FlowStep Stand[] = {&Self::FlowActionToStandIdle};
    static constexpr FlowStep SlowDownThenStand[] = {&Self::FlowActionToSpeedDownOfWalk, &Self::FlowActionToStandIdle};
    static constexpr FlowStep EndThenStand[] = {&Self::FlowActionToWaitEndState, &Self::FlowActionToStandIdle};
    static constexpr FlowStep GetUpThenStand[] = {&Self::FlowActionToWaitEndSlidingStand, &Self::FlowActionToStandIdle};
    static constexpr FlowStep StopThenStand[] = {&Self::ActionToSpeedDownOfWalktoStop,
                                                 &Self::FlowActionStopToStandIdle};
    static constexpr FlowStep ForcedStopThenStand[] = {&Self::ActionToSpeedDownOfWalktoCoercionStop,
                                                       &Self::FlowActionStopToStandIdle};
    static constexpr FlowStep FoulRun[] = {&Self::FlowActionToFoulRunOfStart, &Self::FlowActionToWaitEndState,
                                           &Self::FlowActionToFoulRunOfStop, &Self::FlowActionToWaitEndState,
                                           &Self::FlowActionToFoulWalkOfComback};
    static constexpr FlowStep FoulReturn[] = {&Self::FlowActionToFoulRunOfComback};

    static constexpr StateSet Slides{{RunStop_SlidingFeet, RunStop_SlidingHead_Stand_Tamberly}};
    static constexpr StateSet OwnSlides{{Runner_Skill_Bertil_Sliding, Runner_Skill_Bertil_Sliding_Out}};
    static constexpr StateSet AtHome{{RunStop_Home, RunStop_HomeOfTauntHomrun_End}};
    static constexpr StateSet Runs{{Run_Slow, Run_Spurt}, RunStop_Normal, Skill_Mirek_Run};

    static constexpr StateSet OnHisFeet{Stand_Idle1,           Stand_Idle2,       {Lead_Idle1, Lead_SideStep},
                                        {Run_Walk, Run_Uturn}, RunStop_Normal,    RunStop_Normal_End,
                                        RunStop_Slow_End,      Skill_Mirek_Ready, Skill_Mirek_Run};
    static constexpr StateSet Slow{Stand_Idle1,      Stand_Idle2,        {Lead_Idle1, Lead_SideStep},
                                   Run_Walk,         RunStop_Normal_End, RunStop_Slow_End,
                                   Skill_Mirek_Ready};

    static constexpr RunnerFlow Out[] = {{OnHisFeet, WalkOff},
                                         {{RunStop_Slow, RunStop_1B}, EndThenWalkOff},
                                         {Slides, GetUpThenWalkOff},
                                         {AtHome, EndThenGone},
                                         {OwnSlides, GetUpInTimeThenWalkOff}};
    static constexpr RunnerFlow SlowStop[] = {
        {Slow, Stand},
        {Runs, SlowDownThenStand},
        {{Run_Uturn, RunStop_Slow, {RunStop_1B, RunStop_HomeOfTauntHomrun_End}}, EndThenStand},
        {Slides, GetUpThenStand},
        {{Sliding_head_Out}, GetUpThenStand},
        {OwnSlides, GetUpThenStand}};
    static constexpr RunnerFlow ForcedStop[] = {{Runs, ForcedStopThenStand}, {AtHome, EndThenStand}};
    static constexpr RunnerFlow PlainStop[] = {{Runs, StopThenStand}, {AtHome, EndThenStand}};
};

void KXActionRunner::StartFlow(std::span<const FlowStep> steps) {
    RemoveFlowAction();
    m_iFlowTic = -1;
    for (const FlowStep& step : steps)
        AddFlowAction([this, check = &step](int stateID) { return (this->**check)(stateID); });
}
void KXActionRunner::StartFlow(std::span<const RunnerFlow> flows) {
    const auto flow =
        std::find_if(flows.begin(), flows.end(), [this](const RunnerFlow& row) { return IsStates(row.states); });
    StartFlow(flow == flows.end() ? std::span<const FlowStep>() : flow->steps);
}

// ---- what ends a play for him

void KXActionRunner::SetAnimToOut() {
    if (!IsActiveRunner()) return;
    DelRunner();
    SetFlowActionToOut();
}
void KXActionRunner::SetAnimToHomeIn() {
    if (IsActiveRunner()) HomeInRunner();
}
void KXActionRunner::HomeInRunner() {
    DelRunner();
    SetFlowActionToOut();
}
void KXActionRunner::SetAnimToSlowStop() {
    if (!IsActiveRunner()) return;
    m_bStopPlay = true;
    SetFlowActionToSlowStop();
}
void KXActionRunner::RunStop() {
    if (IsActiveRunner()) SetFlowActionToCoercionRunStop();
}
void KXActionRunner::SetAnimToRunOfFoul() {
    SetFlowActionToFoul();
    if (Info()->CheckSkillCondition(eSkillCondition::StrikeStrikeoutBallFaul)) SetRuvikEffect();
}

void KXActionRunner::SetFlowActionToOut() {
    StopSkillEffect();
    StartFlow(Flows::Out);
}
void KXActionRunner::SetFlowActionToSlowStop() { StartFlow(Flows::SlowStop); }
void KXActionRunner::SetFlowActionToCoercionRunStop() { StartFlow(Flows::ForcedStop); }
void KXActionRunner::SetFlowActionToRunStop() { StartFlow(Flows::PlainStop); }
void KXActionRunner::SetFlowActionToFoul() {
    const KXGameState* state = Single::GameState();
    if (m_eBaseOfMainSafe() == BASE_HOME || state->Is2Out() || !state->IsFlyCatchMan()) {
        StartFlow(Flows::FoulRun);
    } else {
        StartFlow(Flows::FoulReturn);
    }
}

// ---- steps

bool KXActionRunner::FlowActionToWalkToDougout(int) {
    SetAnimRunToDougout(Actor->GetPosition().x > 0 ? Single::HardValue()->v_RightDugout
                                                   : Single::HardValue()->v_LeftDugout);
    return true;
}

bool KXActionRunner::FlowActionToSpeedDownOfWalk(int) {
    const bool isOutfielder = Info()->eGroupPosition() == ::eGroupPosition::OutFielder;
    SetDiclineSpeed(Single::HardValue()->GetRunDecreaseSpeed(isOutfielder) * Single::Timer()->GetGameSpeed());
    if (IsInPoint(m_vTarget())) m_vTarget(GetPosToLineDirection(m_vDirection()));
    m_pRunInfo.m_pRunParam.eAimRun = eRunnerAimToRun::ActionToDougout;
    const Pace pace = GetRunTypeToSpeed(m_fSpeed());
    if (m_eRunType() != pace) {  // the same way on, as another motion
        RunParam order = m_pRunInfo.m_pRunParam;
        order.eRunType = pace;
        order.eStopType = Stop::Walk;
        order.fStaticSpeed = m_fSpeed();
        order.vDest = m_vTarget();
        order.vDir = m_vDirection();
        order.eDest = BASE_NONE;
        order.fFadeValue = 0.5f;
        SetAnimToRun(order);
    }
    return pace == Pace::Walk;
}
bool KXActionRunner::ActionToSpeedDownOfWalktoStop(int) {
    if (IsAdvanceRun()) SetAnimToStop(Pace::Normal, Stop::Slow);
    return IsEndAnim();
}
bool KXActionRunner::ActionToSpeedDownOfWalktoCoercionStop(int) {
    SetAnimToStop(Pace::Normal, Stop::Slow);
    return IsEndAnim();
}

bool KXActionRunner::FlowActionToWaitEndState(int) { return GetAnimPlayCountFromTic() > 0 || IsEndAnim(); }
bool KXActionRunner::FlowActionToWaitEndSlidingStand(int stateID) {
    return IsStateToSlidingStand() && FlowActionToWaitEndState(stateID);
}
bool KXActionRunner::FlowActionToWaitEndSlidingStandOrStepInplay(int stateID) {
    return KXHardKXT::IsInPlayStep() || FlowActionToWaitEndSlidingStand(stateID);
}
bool KXActionRunner::FlowActionToCheckTimmer(float seconds) {
    const KXTimerKXT* timer = Single::Timer();
    if (m_iFlowTic < 0) m_iFlowTic = timer->FrameCount();
    if (timer->FrameCount() - m_iFlowTic <= timer->GetFixedTicToSec(seconds)) return false;
    m_iFlowTic = -1;
    return true;
}
bool KXActionRunner::FlowActionToDeltaTimeTo1s(int) { return FlowActionToCheckTimmer(1); }
bool KXActionRunner::FlowActionToDeltaTimeTo1sOrInplayReady(int) {
    return KXHardKXT::IsInPlayStep() || FlowActionToCheckTimmer(1);
}
bool KXActionRunner::FlowActionToActorOFF(int) {
    if (!IsActiveRunner()) InitRunnerActionInfo();
    ToggleActor(eActorType::Runner, false);
    return true;
}

bool KXActionRunner::FlowActionToFoulRunOfStart(int) {
    SetAnimToRun(GetRPToFoulAdvance(KXHardKXT::GetNextBase(m_eBaseOfMainSafe())));
    return true;
}
bool KXActionRunner::FlowActionToFoulRunOfStop(int) {
    SetAnimToStop(Pace::Normal, Stop::Normal);
    return true;
}
bool KXActionRunner::FlowActionToFoulWalkOfComback(int) {
    if (m_eBaseOfMainSafe() == BASE_HOME) {
        SetAnimToCombackPosOfWalk({0, 0, -0.1f});
    } else {
        SetAnimToCombackBaseOfWalk(m_eBaseOfMainSafe());
    }
    return true;
}
bool KXActionRunner::FlowActionToFoulRunOfComback(int) {
    SetAnimToCombackBaseOfNormal(m_eBaseOfMainSafe(), Stop::None);
    return true;
}
bool KXActionRunner::FlowActionToStandIdle(int) {
    SetAnimToStandIdle();
    return true;
}
bool KXActionRunner::FlowActionStopToStandIdle(int) {
    SetAnimStopToStandIdle();
    return true;
}
