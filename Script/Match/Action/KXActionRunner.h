#pragma once
// A player of the side at bat on his way round the bases, from the batter's first step towards first base on. He is
// ordered to run by his controller, or decides for himself by a race of ticks: his to a base against the ball's.
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/RunnerRecords.h"
#include "Script/Match/Action/States/RunnerSets.h"
#include "Script/Match/Engine/KXMovement.h"

class KXActionDefender;
class KXBall;
namespace Tcp::PVP {
struct C2C_RunUturn;
}

class KXActionRunner : public KXAction {
public:
    // ---- his records at a glance
    eBASE m_eBaseOfDest() const { return m_pRunInfo.m_eDest; }
    void m_eBaseOfDest(eBASE base) { m_pRunInfo.m_eDest = base; }
    eBASE m_eBaseOfNext() const { return m_pRunInfo.m_eNext; }
    void m_eBaseOfNext(eBASE base) { m_pRunInfo.m_eNext = base; }
    eBASE m_eBaseOfTurn() const { return m_pRunInfo.m_eTurn; }
    void m_eBaseOfTurn(eBASE base) { m_pRunInfo.m_eTurn = base; }
    eBASE m_eBaseOfSteal() const { return m_pRunInfo.m_eSteal; }
    void m_eBaseOfSteal(eBASE base) { m_pRunInfo.m_eSteal = base; }
    eBASE m_eBaseOfSafeAdvance() const { return m_pRunInfo.m_eSafe; }
    void m_eBaseOfSafeAdvance(eBASE base) { m_pRunInfo.m_eSafe = base; }
    Vec3 m_vTarget() const { return m_pRunInfo.m_vTarget; }
    void m_vTarget(Vec3 target) { m_pRunInfo.m_vTarget = target; }
    Vec3 m_vDirection() const { return m_pRunInfo.m_vDirection; }
    void m_vDirection(Vec3 direction) { m_pRunInfo.m_vDirection = direction; }
    float m_fSpeed() const { return ApplyCheatRunSpeed(m_pRunInfo.m_fSpeed); }
    void m_fSpeed(float speed) { m_pRunInfo.m_fSpeed = speed; }
    eRunnerAimToRun m_eAimRun() const { return m_pRunInfo.m_pRunParam.eAimRun; }
    eRunnerTypeToRun m_eRunType() const { return m_pRunInfo.m_pRunParam.eRunType; }
    eRunnerTypeToStop m_eStopType() const { return m_pRunInfo.m_pRunParam.eStopType; }
    eDirectionToDepth m_eDir() const { return m_pRunInfo.m_pRunParam.eDir; }
    eBASE m_eBaseOfSafe() const { return m_pBaseInfo.m_eSafe(); }
    void m_eBaseOfSafe(eBASE base) { m_pBaseInfo.m_eSafe(base); }
    eBASE m_eBaseOfMainSafe() const { return m_pBaseInfo.m_eMainSafe; }
    void m_eBaseOfMainSafe(eBASE base) { m_pBaseInfo.m_eMainSafe = base; }
    int64_t m_lSafeOfEngineTic() const { return m_pBaseInfo.m_lSafeOfEngineTic; }
    int m_iDeviationTic() const { return m_pBaseInfo.m_iDeviationTic; }
    void m_iDeviationTic(int tics) { m_pBaseInfo.m_iDeviationTic = tics; }

    bool IsFrontRun() const { return m_eDir() == eDirectionToDepth::Front; }
    bool IsBackRun() const { return m_eDir() == eDirectionToDepth::Back; }
    bool IsStopRun() const { return m_eDir() == eDirectionToDepth::None; }
    bool IsFrontRunToTopUI() const { return !IsBackRun(); }
    bool IsStealBase() const { return m_eBaseOfSteal() != eBASE::BASE_NONE; }
    bool IsSafeAdvance() const { return m_eBaseOfSafeAdvance() != eBASE::BASE_NONE; }
    bool IsMainBase(eBASE base) const { return m_eBaseOfMainSafe() == base; }
    bool IsTurnLine() const { return m_bIsLineToTurn; }
    bool IsPossibleTagUp() const { return m_bPossibleTagUp; }
    bool IsLineRunner(eBASE base) const;  // another one is
    bool IsSafeRunner(eBASE base) const;  // another one is
    bool IsActiveRunner() const;          // the match counts him among the runners
    static bool IsHomeRun();              // the ball in play

    // ---- states
    using KXAction::ChangeToState;
    void ChangeToState(eStateToRunner state, float fadeValue);  // a skill may turn it into the player's own state
    using KXAction::IsState;
    bool IsState(eStateToRunner state) const { return m_iStateID == static_cast<int>(state); }
    bool IsStates(const StateSet& states) const { return states.Has(m_iStateID); }
    bool IsStateToRunning() const { return IsStates(RunnerSets::mStatesRunning); }
    bool IsStateToRunningNormal() const { return IsStates(RunnerSets::StateToRunningNormal); }
    bool IsStateToMoving() const { return IsStates(RunnerSets::StateToMoving); }
    bool IsStateToStop() const { return IsStates(RunnerSets::StateToStop); }
    bool IsStateToStopping() const { return IsStates(RunnerSets::StateToStopping); }
    bool IsStateToSliding() const { return IsStates(RunnerSets::StateToSliding); }
    bool IsSlidingStanding() const { return IsStateToSlidingStand() && m_iCurFixedTic < GetMaxTic(); }
    bool IsStateToLead() const { return IsStates(RunnerSets::StateToLead); }
    bool IsStateToLeadStep() const { return IsStates(RunnerSets::StateToLeadStep); }
    bool IsStateToLeadIdle() const { return IsStates(RunnerSets::StateToLeadIdle); }
    bool IsStateToStandIdle() const { return IsStates(RunnerSets::StateToStandIdle); }
    bool IsStateToTurn() const { return IsStates(RunnerSets::StateToTurn); }
    void SetAnimToStandIdle();
    void CheckAnimToStandIdle();  // out of a lead
    void ReadyPossibleTagUp();
    void InitRunnerActionInfo();
    void ResetCheckBallState() { m_iCheckBallState = -1; }

    // ---- his bases, and what the match is told of them; _Base
    bool SendEventToSafe(eBASE safeBase);
    bool SendEventToLeave(eBASE base);
    bool SendEventToLeave();
    void SafeBase(eBASE base);
    void SetMainSafeBase(eBASE mainBase);
    void SetSafeBaseInfo(eBASE safeBase);
    void SetSafeBase(eBASE safeBase) { m_eBaseOfSafe(safeBase); }
    void AddRunner(eBASE base);
    void AddRunnerToGroundRuleDouble(eBASE base);
    void DelRunner();

    // ---- put somewhere, leads, steals; _Lead
    void SetPosToDirect(Vec3 pos);
    void SetPosToSafeBase() { SetPosToBase(m_eBaseOfSafe()); }
    void SetPosToBase(eBASE base);
    bool SetPosToLead();
    void SetLeadLen(bool isLong);
    void SetAnimToLeadIdle();
    bool SetAnimToIdleLeadStep();
    bool SetAnimToLeadStep();
    void LeftSideStep(bool moves);
    void RightSideStep(bool moves);
    bool SetStealBase();
    void CancelStealBase() { m_eBaseOfSteal(eBASE::BASE_NONE); }

    // ---- orders to run; _Order
    virtual bool SetAnimToRun(const RunParam& runParam);  // every run starts here; false: refused
    bool CheckExceptionToRunParam(const RunParam& runParam) const;
    RunParam GetRPToAdvance(eBASE goalBase) const;
    RunParam GetRPToComback(eBASE goalBase, eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const;
    RunParam GetRPToComback(Vec3 goalPos, eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const;
    void SetAnimRunToAdvance(eBASE goalBase);
    void SetAnimRunToStealAdvance();
    void SetAnimRunToOnePlayerStealAdvance();
    void SetAnimRunToSafeAdvanceOfNormal(eBASE goalBase, eBASE safeAdvanceBase);
    void SetAnimRunToSafeAdvanceOfSlow(eBASE goalBase, eBASE safeAdvanceBase);
    void SetAnimRunToSafeAdvanceOfWalk(eBASE goalBase, eBASE safeAdvanceBase);
    void SetAnimRunToSafeAdvanceOfSlowWalk(eBASE goalBase, eBASE safeAdvanceBase);
    void SetAnimRunToHomerun(eBASE goalBase);
    void SetAnimTauntToHomerun();
    void SetAnimToCombackBaseOfWalk(eBASE base);
    void SetAnimToCombackBaseOfNormal(eBASE base, eRunnerTypeToStop stopType);
    void SetAnimRunToError();
    void SetAnimRunToDougout(Vec3 goalPos);
    void SetAnimRunToDougoutBase(eBASE base);
    void SetAnimRunToMNAdvance(eBASE base);
    void SetAnimRunToMNTurnBack(eBASE base);
    void ResetSpeed();
    static Vec3 GetPosToBase(eBASE base);

    // ---- turning, stopping, sliding; _Running, _Stop
    virtual bool SetAnimToTurn(eBASE turnBase);
    static int GetFrameToUTurn() { return 30; }
    virtual void SetAnimToStop(eRunnerTypeToRun runType, eRunnerTypeToStop stopType);
    void StartSliding();

    // ---- the end of his play: steps that follow one another; _Flow
    void SetAnimToOut();
    void SetAnimToHomeIn();
    void SetAnimToSlowStop();
    void RunStop();
    void SetAnimToRunOfFoul();

    // ---- the race against the ball, in ticks; _Race
    int GetTicToRunner(Vec3 from, Vec3 to, eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const;
    int GetTicToRunner(Vec3 to, eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const;
    int GetTicToRunner(eBASE base, eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const;
    int GetTicToRunner(Vec3 to) const;
    float GetDistToTarget(Vec3 target) const;
    float GetDistToBase(eBASE base) const;
    float GetDistRatioToBase(eBASE fromBase, eBASE toBase) const;
    float GetDistRatioToRunner() const;
    static Vec3 GetPosToNextBaseRatio(eBASE base, eDirectionToDepth runDirection, float ratio);

    // ---- what he decides for himself; _AI
    void SetAIChecker(eRunnerTypeToAI type);
    void DelAIChecker(eRunnerTypeToAI type);
    bool IsFullCountRun() const;  // with two outs and a full count he runs with the pitch

    // ---- what the other client has decided; _PvP
    void PvPRenewToTargetDest2(int passPoint, eBASE nextBase, eBASE goalBase);
    void PvPCheckIdleToSafeBase(eBASE base);
    bool SetPvPAnimToTurn(const Tcp::PVP::C2C_RunUturn& turn);

    // ---- what he carries
    RunningInfo m_pRunInfo;
    bool m_bTryTurn = true;  // whether the user may turn him
    bool m_bFirstAdvance = true;
    bool m_bPossibleTagUp = false;  // he has touched his base after the catch
    KXEvent<EventRunnerParam> EventToSafe, EventToLeave, EventToAdd, EventToDel;

protected:
    // ---- states
    using enum eStateToRunner;
    bool IsStateToOnlyRunning() const { return IsStates(RunnerSets::StateToOnlyRunning); }
    bool IsStateToSlidingStand() const { return IsStates(RunnerSets::StateToSlidingStand); }
    void SetAnimStopToStandIdle();
    virtual void OnFixedUpdateToStandIdle(int stateID);
    void OnFixedUpdateToLying(int stateID);  // after a slide in a steal or a pick-off
    bool CheckExceptionToActive() const;
    static bool IsSnedPvPSync();
    static bool IsFoul();  // the ball in play
    void InitRunnerToMainSafeBase();
    void InitRunnerToSafeBase();

    // ---- his records at a glance
    bool IsDestToBase() const { return m_eBaseOfDest() != eBASE::BASE_NONE; }
    bool IsLastDest() const { return m_eBaseOfDest() == m_eBaseOfNext(); }
    bool IsTurn() const { return m_eAimRun() == eRunnerAimToRun::TurnToNormal || IsCombackBase(); }
    bool IsCombackBase() const { return m_eAimRun() == eRunnerAimToRun::TurnToComback; }
    bool IsStealRun() const { return m_eAimRun() == eRunnerAimToRun::AdvanceToSteal; }
    bool IsAdvanceRun() const {
        return m_eAimRun() == eRunnerAimToRun::AdvanceToNormal || m_eAimRun() == eRunnerAimToRun::AdvanceTo2OutNormal;
    }
    static bool IsBaseTo123(eBASE base) {
        return base == eBASE::BASE_1 || base == eBASE::BASE_2 || base == eBASE::BASE_3;
    }
    bool IsHitterRunner() const { return IsMainBase(eBASE::BASE_HOME); }

    // ---- his bases, and what the match is told of them
    bool SendEventToAdd(eBASE safeBase);
    bool SendEventToDel();
    void ResetSafeAdvance();
    virtual SendReNewTargetDestInfo RenewToTargetDest();  // on to the next base when he reaches one
    void RunOnFrom(eBASE base);
    void MNCtrlCheckRunToSafeBase(eBASE base);
    void WriteRecordToSafe(eBASE base);
    eBASE GetBaseToSafeOfGameState() const;
    eBASE GetBaseToMainSafeOfGameState() const;
    virtual bool CheckIdleToSafeBase(bool checksPeer);

    // ---- leads, steals
    bool SetAnimRightLeadStep();
    bool SetAnimLeftLeadStep();
    void MoveToLeadStep(bool isLeft);
    void MoveToLeadStep(float animPlayBack);
    Vec3 GetDirectionToMound() const;
    bool CheckLeadToMoveStop(float ratio);
    bool CheckLeftLeadToMoveStop();
    virtual void OnFixedUpdateToLeadIdle(int stateID);
    void OnFixedUpdateToLeadStep(int stateID);
    void OnFixedUpdateToRightLeadStep(int stateID);
    void OnFixedUpdateToLeftLeadStep(int stateID);
    float GetStealRunSpeed(eBASE stealBase, float& delayTime);  // draws the outcome
    float GetStealOnePlayerRunSpeed(eBASE stealBase, float& delayTime);

    // ---- orders to run
    void SetRunInfo(const RunParam& runParam);
    void SetRunInfo(const RunParam& runParam, Vec3 target);
    void SetAnimRunToTagUpAdvance(eBASE goalBase);
    void SetAnimRunTo2OutAdvance(eBASE goalBase);
    void SetAnimRunToFuzzAdvance(Vec3 goalPos);
    void SetAnimStealHitplayToAdvance(eBASE goalBase, eRunnerTypeToRun runType, eRunnerTypeToStop stopType);
    void SetAnimToCombackPosOfWalk(Vec3 goalPos);
    void SetDiclineSpeed(float decline);
    float ApplyCheatRunSpeed(float speed) const;
    eStateToRunner GetStateToRunType(eRunnerTypeToRun runType) const;
    eBASE GetNextBaseToRunInfo(const RunParam& runParam) const;
    float GetSpeedToRunInfo(const RunParam& runParam) const;
    static Vec3 GetTargetPosToRunInfo(Vec3 targetPos, eBASE targetBase);
    Vec3 GetDirectionToRunInfo(const RunParam& runParam, Vec3 target) const;
    RunParam GetRPToStop(eBASE goalBase) const;
    RunParam GetRPToLeadWalk(eBASE goalBase) const;
    RunParam GetRPToLeadBackWalk(eBASE goalBase) const;
    RunParam GetRPToLeadFrontWalk(eBASE goalBase) const;
    RunParam GetRPTo2OutAdvance(eBASE goalBase) const;
    RunParam GetRPToTagUpAdvance(eBASE goalBase) const;
    RunParam GetRPToFuzzAdvance(Vec3 goalPos) const;
    RunParam GetRPToStealAdvance(eBASE goalBase);
    RunParam GetRPToOnePlayerStealAdvance(eBASE goalBase);
    RunParam GetRPToStealHitplay(eBASE goalBase, eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const;
    RunParam GetRPToSafeAdvance(eBASE goalBase, eRunnerTypeToRun runType) const;
    RunParam GetRPToSafeAdvanceSlow(eBASE goalBase, eRunnerTypeToRun runType) const;
    RunParam GetRPToHomerunAdvance(eBASE goalBase, eRunnerTypeToRun runType) const;
    RunParam GetRPToTurnning(eBASE goalBase) const;
    RunParam GetRPToCombackOfBase1() const;
    RunParam GetRPToDougoutOfWalk(Vec3 goalPos, Vec3 direction, float speed) const;
    RunParam GetRPToDougoutBaseOfSlow(Vec3 basePos) const;
    RunParam GetRPToFoulAdvance(eBASE goalBase) const;
    RunParam GetRPToSlowStop(eBASE goalBase, eDirectionToDepth direction) const;
    RunParam GetRPToAddAdvance(eBASE goalBase, bool atOnce) const;  // else once this run has ended
    void ExcuteSoundCommentaryTagUp();
    bool CheckExceptionToCombackBase(eBASE base) const;
    static eBASE GetNextBase(eBASE base, eDirectionToDepth direction);
    static eBASE GetNextBaseToDest(eBASE base, eBASE goalBase, eDirectionToDepth runDirection) {
        return base == goalBase ? base : GetNextBase(base, runDirection);
    }

    // ---- running and turning
    void MoveToRunner();
    void TryTrun() { m_bTryTurn = true; }
    void PlayDustEffect(int frame);
    virtual void OnFixedUpdateToRun(int stateID);
    void FixedRunToNormalAdvance(int stateID);
    void FixedRunTo2OutNormalAdvance(int stateID);
    void FixedRunToSafeAdvance(int stateID);
    void FixedRunToTagUpAdvance(int stateID);
    void FixedRunToFuzzAdvance(int stateID);
    void FixedRunToStealAdvance(int stateID);
    void FixedRunToCombackTurn(int stateID);
    void FixedRunToNormalTurn(int stateID);
    void FixedRunToDougout(int stateID);
    void FixedRunToFoul(int stateID);
    void FixedRunToStealHitplay(int stateID);
    bool CheckExceptionToRunning() const;
    void CheckRunPoint();
    bool CheckRunToStop();
    bool CheckRunToStopBaseOfNoCheckAI();
    bool CheckRunToStopPosOfNoCheckAI();
    bool CheckExceptionToAnimTurn(eBASE turnBase) const;
    Vec3 GetDirectionToTarget(Vec3 target) const;
    Vec3 GetPosToLineDirection(Vec3 direction) const;
    void OnEnterUturnAni(int stateID, int frame);
    void OnEnterUturn(int stateID, int frame);
    void OnFixedUpdateToUTurn(int stateID);
    void OnEndAnimToUTurn(int stateID, int frame);
    void OnChangeAnimToRunNormal(int stateID, int frame);
    void OnFrameUpdateToRunOfNormal(int stateID, int frame);
    void OnFrameUpdateToRunOfWithDust(int stateID, int frame);
    void OnFrameUpdateToRunOfSpurt(int stateID, int frame);
    void OnEnterAniLevRun(int stateID, int frame);
    void OnExittoLevRun(int stateID, int frame);
    void OnChangeAnimToSkillMirekRun(int stateID, int frame);
    void OnChangeAnimToMirekRunNormal(int stateID, int frame);

    // ---- stopping, sliding, arriving
    static eStateToRunner GetStateToStopType(eRunnerTypeToStop stopType);
    static float GetFadeValueOfStoppingToRun(eRunnerTypeToRun runType, eRunnerTypeToStop stopType);
    eStateToRunner GetStateNextToStopState(eStateToRunner state) const;
    void SetDecalToDust(eRunnerTypeToStop stopType);
    void ExcuteSoundEffectSliding(eRunnerTypeToStop stopType);
    bool SetAnimToNextStop(eStateToRunner stopState);
    float GetSpeedToDicline(eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const;
    bool CheckStoppingToStop(eStateToRunner state);
    void CheckRunToSafeBase(eBASE base);
    virtual void AcrobaticsPlateSafeBase() {}
    void OnFixedUpdateToStopping(int stateID);
    void OnEnterAniIdle(int stateID, int frame);
    void OnEndAnimToRunStopSlowEnd(int stateID, int frame);
    void OnEndAnimToRunStopNormalEnd(int stateID, int frame);
    void OnEndAnimaSliding(int stateID, int frame);
    void OnFrameUpdateToFeetSliding(int stateID, int frame);
    void OnFrameUpdateToHeadSliding(int stateID, int frame);
    void OnFrameUpdateToHeadSliding_Tamberly(int stateID, int frame);
    void OnEnterSlidingHead_Tamberly(int stateID, int frame);
    void OnEnterAnimToSlidingHead_Bertil(int stateID, int frame);
    void OnFixedUpdateToRunStop1B(int stateID);
    void OnEndAnimToRunStop1B(int stateID, int frame);
    void OnFixedUpdateToRunStopHome(int stateID);
    void OnEnterToStopHomerun(int stateID, int frame);
    void OnFixedUpdateToTauntHomerun(int stateID, int frame);
    void OnChangeAnimToAcrobaticsPlate(int stateID, int frame);
    void OnFixedUpdateToAcrobaticsPlate(int stateID);
    void OnEndAnimToAcrobaticsPlate(int stateID, int frame);

    // ---- the race against the ball, in ticks
    static constexpr int NoMemo = 9999;  // a delimiter that always reckons anew
    float GetSpeedToRunType(eRunnerTypeToRun runType) const;
    eRunnerTypeToRun GetRunTypeToSpeed(float speed) const;
    int GetTicToStopType(eRunnerTypeToStop stopType) const;
    float GetDiclineToStopType(eRunnerTypeToStop stopType) const;
    float GetDistToStopType(eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const;
    int GetTicToNoStopRunner(Vec3 from, Vec3 to, eRunnerTypeToRun runType) const;
    static int GetTicToBallOf(Vec3 pos);
    static int GetTicToDefThrowOf(eDefensePosition defenderPosition, Vec3 catchPos, Vec3 pos);
    static int GetTicToDefDelay(eDefensePosition defenderPosition);
    static int GetTicToDefRunAndThrow(Vec3 targetPos);  // the largest int: never
    void SetDeviationTic(float length, const KXActionDefender* defender);
    int GetTicToBallOfState(Vec3 pos, int delimiter);
    bool IsMyFastThanBall(eBASE goalBase, eBASE nextBase, eDirectionToDepth direction, int delimiter);
    eRunnerTypeToStop GetStopType(Vec3 targetPos);
    eRunnerTypeToStop GetStopTypeToBase1();
    eRunnerTypeToStop GetStopTypeToBase2() { return GetStopTypeToCommon(eBASE::BASE_2); }
    eRunnerTypeToStop GetStopTypeToBase3() { return GetStopTypeToCommon(eBASE::BASE_3); }
    eRunnerTypeToStop GetStopTypeToBaseHome();
    eRunnerTypeToStop GetStopTypeToCommon(eBASE base);
    bool CheckToMoveStop(Vec3 targetPos, eRunnerTypeToRun runType, eRunnerTypeToStop stopType, float ratio) const;
    bool IsArrivePos(Vec3 targetPos) const;
    static bool IsStopCheck();  // runners yield bases to each other
    bool IsMyLateArrivalBase() const;
    bool CheckNowStop();
    float GetDistToLead(float defaultDistance) const;
    static Vec3 GetDirectionToBaseOfBase(eBASE fromBase, eBASE toBase);
    Vec3 GetPosToFuzz(eBASE fromBase, eBASE toBase, int tics) const;

    // ---- what he decides for himself. Each check answers whether he has acted.
    bool IsAICheck(eRunnerTypeToAI type) const { return m_dicAICheckType[static_cast<size_t>(type)]; }
    bool CheckExceptionToCheckAI(eRunnerTypeToAI type) const { return IsAICheck(type) && CheckExceptionToActive(); }
    static bool GetAutoAction();
    void CheckAutoRunAI();
    virtual bool CheckIdleToTagUp();
    bool CheckSafeToTagUp(eBASE base) const;
    bool CheckIdleToAdvance();
    bool CheckToAdvanceOfNormal();
    bool CheckToAdvanceOfTagUp();
    bool CheckIdleToAdvanceOfFuzz();
    bool CheckLongSideStepToAdvance();
    bool CheckIdleTo2OutAdvance();
    bool CheckIdleToSafeBaseComback();
    bool CheckIdleToFlyOutOfBaseComback();
    bool CheckRunToTurnBackOfMain();
    bool CheckRunToTurnBackOfSafe(bool checksNextBase, bool checksBackBase);
    bool CheckRunToAdvance();
    bool CheckRunToAddAdvance();
    bool CheckRunToStopAdvance();
    bool CheckRunToStealHitPlay() const;
    bool IsSameSafeBaseToDefenderPosition(const KXBall* ball) const;
    bool IsLongBetweenBases(float seconds) const;
    bool TagOutAfterLongStand(eBASE base);  // between two bases, near this one, while a fielder has the ball
    bool TagOutIfHeldByOther(eBASE base);
    // Two on one base: who came last is tagged out. So is who stands off the base that another one has taken from him.
    bool CheckSharedBase();

    // ---- the end of his play
    using FlowStep = bool (KXActionRunner::*)(int stateID);
    struct RunnerFlow;  // the steps for some states
    struct Flows;
    void HomeInRunner();
    void SetFlowActionToOut();
    void SetFlowActionToSlowStop();
    void SetFlowActionToCoercionRunStop();
    void SetFlowActionToRunStop();
    void SetFlowActionToFoul();
    bool ActionToSpeedDownOfWalktoStop(int stateID);
    bool ActionToSpeedDownOfWalktoCoercionStop(int stateID);
    bool FlowActionToWalkToDougout(int stateID);
    bool FlowActionToSpeedDownOfWalk(int stateID);
    bool FlowActionToWaitEndSlidingStand(int stateID);
    bool FlowActionToWaitEndState(int stateID);
    bool FlowActionToWaitEndSlidingStandOrStepInplay(int stateID);
    bool FlowActionToCheckTimmer(float seconds);
    bool FlowActionToDeltaTimeTo1s(int stateID);
    bool FlowActionToDeltaTimeTo1sOrInplayReady(int stateID);
    bool FlowActionToActorOFF(int stateID);
    bool FlowActionToFoulRunOfStart(int stateID);
    bool FlowActionToFoulRunOfStop(int stateID);
    bool FlowActionToFoulWalkOfComback(int stateID);
    bool FlowActionToFoulRunOfComback(int stateID);
    bool FlowActionToStandIdle(int stateID);
    bool FlowActionStopToStandIdle(int stateID);

    BaseInfo m_pBaseInfo;
    int m_iCheckBallState = -1;  // for which check and state of the ball m_bRun holds
    bool m_bRun = false;         // he beats the ball
    KXMovement m_movementTrun;   // of the body in a turn
    std::array<bool, static_cast<size_t>(eRunnerTypeToAI::All) + 1> m_dicAICheckType{};
    float m_fDecreaseSpeedAtRunning = 0;  // lost in turns, metres a second
    bool m_bIsLineToTurn = false;
    bool m_bFuzzRun = false, m_b2OutRun = false, m_bStopPlay = false, m_bStealHitplay = false;
    bool m_bAcrobaticsPlateSafeBase = false;

private:
    void StartFlow(std::span<const FlowStep> steps);    // in place of what he was doing; the list must last
    void StartFlow(std::span<const RunnerFlow> flows);  // the steps for the state that he is in
    void HoldBase(eBASE base);                          // his by right from now on
    bool IsForced(eBASE base) const;                    // by runners on all bases behind it
    bool IsHeldByOther(eBASE base) const;               // he can't be safe there
    void StartSteal(RunParam order);                    // after its delay
    bool IsStealSuccess(eBASE base) const;              // drawn
    float GetStealSpeed(eBASE base, bool succeeds, int leastFrames, float& delayTime) const;  // that brings it about
    eStateToRunner IdleOrTagUp(eStateToRunner idle) const;
    void PlayEffectAt(eCommonEffect effect, const Transform* bone) const;
    void RunOn();    // to a further base, or to fewer
    void SlideOn();  // straight ahead

    int m_iFlowTic = -1;  // when the wait that he is in began

public:
    // Not called by the game itself.
    Vec3 m_vDest() const { return m_pRunInfo.m_pRunParam.vDest; }
    Vec3 m_vDir() const { return m_pRunInfo.m_pRunParam.vDir; }
    float m_fStaticSpeed() const { return m_pRunInfo.m_pRunParam.fStaticSpeed; }
    bool IsBaseRunner() const { return IsBaseTo123(m_eBaseOfMainSafe()); }
    bool IsFuzzRun() const { return m_bFuzzRun; }
    bool Is2OutRun() const { return m_b2OutRun; }
    bool IsStealHitplay() const { return m_bStealHitplay; }
    eStateToRunner GetStateToRunner() const { return static_cast<eStateToRunner>(m_iStateID); }
    bool IsStateToRealStop() const { return IsStateToStop(); }
    bool IsStateToStoppingOfBase1() const { return IsState(eStateToRunner::RunStop_1B); }
    bool IsTrySliding() const;
    bool IsRunStop() const;
    void RunnerOut(eBASE base);
    bool FlowActionToDeltaTimeTo05s(int stateID);
    int GetTicToStop(eRunnerTypeToStop stopType) const;
    static int GetTicToDefThrowOf(eDefensePosition defenderPosition, Vec3 pos);
    static int GetTicToDefRunOf(eDefensePosition defenderPosition, Vec3 catchPos);
    static float GetDistToTarget(Vec3 actorPos, Vec3 target) { return Distance(actorPos, target); }
};
