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
    void m_eBaseOfDest(eBASE eBase) { m_pRunInfo.m_eDest = eBase; }
    eBASE m_eBaseOfNext() const { return m_pRunInfo.m_eNext; }
    void m_eBaseOfNext(eBASE eBase) { m_pRunInfo.m_eNext = eBase; }
    eBASE m_eBaseOfTurn() const { return m_pRunInfo.m_eTurn; }
    void m_eBaseOfTurn(eBASE eBase) { m_pRunInfo.m_eTurn = eBase; }
    eBASE m_eBaseOfSteal() const { return m_pRunInfo.m_eSteal; }
    void m_eBaseOfSteal(eBASE eBase) { m_pRunInfo.m_eSteal = eBase; }
    eBASE m_eBaseOfSafeAdvance() const { return m_pRunInfo.m_eSafe; }
    void m_eBaseOfSafeAdvance(eBASE eBase) { m_pRunInfo.m_eSafe = eBase; }
    Vec3 m_vTarget() const { return m_pRunInfo.m_vTarget; }
    void m_vTarget(Vec3 vTarget) { m_pRunInfo.m_vTarget = vTarget; }
    Vec3 m_vDirection() const { return m_pRunInfo.m_vDirection; }
    void m_vDirection(Vec3 vDirection) { m_pRunInfo.m_vDirection = vDirection; }
    float m_fSpeed() const { return ApplyCheatRunSpeed(m_pRunInfo.m_fSpeed); }
    void m_fSpeed(float fSpeed) { m_pRunInfo.m_fSpeed = fSpeed; }
    eRunnerAimToRun m_eAimRun() const { return m_pRunInfo.m_pRunParam.eAimRun; }
    eRunnerTypeToRun m_eRunType() const { return m_pRunInfo.m_pRunParam.eRunType; }
    eRunnerTypeToStop m_eStopType() const { return m_pRunInfo.m_pRunParam.eStopType; }
    eDirectionToDepth m_eDir() const { return m_pRunInfo.m_pRunParam.eDir; }
    eBASE m_eBaseOfSafe() const { return m_pBaseInfo.m_eSafe(); }
    void m_eBaseOfSafe(eBASE eBase) { m_pBaseInfo.m_eSafe(eBase); }
    eBASE m_eBaseOfMainSafe() const { return m_pBaseInfo.m_eMainSafe; }
    void m_eBaseOfMainSafe(eBASE eBase) { m_pBaseInfo.m_eMainSafe = eBase; }
    int64_t m_lSafeOfEngineTic() const { return m_pBaseInfo.m_lSafeOfEngineTic; }
    int m_iDeviationTic() const { return m_pBaseInfo.m_iDeviationTic; }
    void m_iDeviationTic(int iTic) { m_pBaseInfo.m_iDeviationTic = iTic; }

    bool IsFrontRun() const { return m_eDir() == eDirectionToDepth::Front; }
    bool IsBackRun() const { return m_eDir() == eDirectionToDepth::Back; }
    bool IsStopRun() const { return m_eDir() == eDirectionToDepth::None; }
    bool IsFrontRunToTopUI() const { return !IsBackRun(); }
    bool IsStealBase() const { return m_eBaseOfSteal() != eBASE::BASE_NONE; }
    bool IsSafeAdvance() const { return m_eBaseOfSafeAdvance() != eBASE::BASE_NONE; }
    bool IsMainBase(eBASE eBase) const { return m_eBaseOfMainSafe() == eBase; }
    bool IsTurnLine() const { return m_bIsLineToTurn; }
    bool IsPossibleTagUp() const { return m_bPossibleTagUp; }
    bool IsLineRunner(eBASE eBase) const;  // another one is
    bool IsSafeRunner(eBASE eBase) const;  // another one is
    bool IsActiveRunner() const;           // the match counts him among the runners
    static bool IsHomeRun();               // the ball in play

    // ---- states
    using KXAction::ChangeToState;
    void ChangeToState(eStateToRunner eState, float fFadeValue);  // a skill may turn it into the player's own state
    using KXAction::IsState;
    bool IsState(eStateToRunner eState) const { return m_iStateID == static_cast<int>(eState); }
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
    bool SendEventToSafe(eBASE eSafeBase);
    bool SendEventToLeave(eBASE eBase);
    bool SendEventToLeave();
    void SafeBase(eBASE eBase);
    void SetMainSafeBase(eBASE eMainBase);
    void SetSafeBaseInfo(eBASE eSafeBase);
    void SetSafeBase(eBASE eSafeBase) { m_eBaseOfSafe(eSafeBase); }
    void AddRunner(eBASE eBase);
    void AddRunnerToGroundRuleDouble(eBASE eBase);
    void DelRunner();

    // ---- put somewhere, leads, steals; _Lead
    void SetPosToDirect(Vec3 vPos);
    void SetPosToSafeBase() { SetPosToBase(m_eBaseOfSafe()); }
    void SetPosToBase(eBASE eBase);
    bool SetPosToLead();
    void SetLeadLen(bool bLong);
    void SetAnimToLeadIdle();
    bool SetAnimToIdleLeadStep();
    bool SetAnimToLeadStep();
    void LeftSideStep(bool bMove);
    void RightSideStep(bool bMove);
    bool SetStealBase();
    void CancelStealBase() { m_eBaseOfSteal(eBASE::BASE_NONE); }

    // ---- orders to run; _Order
    virtual bool SetAnimToRun(const RunParam& pRunParam);  // every run starts here; false: refused
    bool CheckExceptionToRunParam(const RunParam& pRunParam) const;
    RunParam GetRPToAdvance(eBASE eDest) const;
    RunParam GetRPToComback(eBASE eDest, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    RunParam GetRPToComback(Vec3 vDest, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    void SetAnimRunToAdvance(eBASE eDest);
    void SetAnimRunToStealAdvance();
    void SetAnimRunToOnePlayerStealAdvance();
    void SetAnimRunToSafeAdvanceOfNormal(eBASE eDest, eBASE eSafeAdvance);
    void SetAnimRunToSafeAdvanceOfSlow(eBASE eDest, eBASE eSafeAdvance);
    void SetAnimRunToSafeAdvanceOfWalk(eBASE eDest, eBASE eSafeAdvance);
    void SetAnimRunToSafeAdvanceOfSlowWalk(eBASE eDest, eBASE eSafeAdvance);
    void SetAnimRunToHomerun(eBASE eDest);
    void SetAnimTauntToHomerun();
    void SetAnimToCombackBaseOfWalk(eBASE eBase);
    void SetAnimToCombackBaseOfNormal(eBASE eBase, eRunnerTypeToStop eStopType);
    void SetAnimRunToError();
    void SetAnimRunToDougout(Vec3 vDest);
    void SetAnimRunToDougoutBase(eBASE eBase);
    void SetAnimRunToMNAdvance(eBASE eBase);
    void SetAnimRunToMNTurnBack(eBASE eBase);
    void ResetSpeed();
    static Vec3 GetPosToBase(eBASE eBase);

    // ---- turning, stopping, sliding; _Running, _Stop
    virtual bool SetAnimToTurn(eBASE eTurnBase);
    static int GetFrameToUTurn() { return 30; }
    virtual void SetAnimToStop(eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType);
    void StartSliding();

    // ---- the end of his play: steps that follow one another; _Flow
    void SetAnimToOut();
    void SetAnimToHomeIn();
    void SetAnimToSlowStop();
    void RunStop();
    void SetAnimToRunOfFoul();

    // ---- the race against the ball, in ticks; _Race
    int GetTicToRunner(Vec3 vFrom, Vec3 vTo, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    int GetTicToRunner(Vec3 vTo, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    int GetTicToRunner(eBASE eBase, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    int GetTicToRunner(Vec3 vTo) const;
    float GetDistToTarget(Vec3 vTarget) const;
    float GetDistToBase(eBASE eBase) const;
    float GetDistRatioToBase(eBASE eFromBase, eBASE eToBase) const;
    float GetDistRatioToRunner() const;
    static Vec3 GetPosToNextBaseRatio(eBASE eBase, eDirectionToDepth eRunDir, float fRatio);

    // ---- what he decides for himself; _AI
    void SetAIChecker(eRunnerTypeToAI eType);
    void DelAIChecker(eRunnerTypeToAI eType);
    bool IsFullCountRun() const;

    // ---- what the other client has decided; _PvP
    void PvPRenewToTargetDest2(int iPass, eBASE eNext, eBASE eDest);
    void PvPCheckIdleToSafeBase(eBASE eInBase);
    bool SetPvPAnimToTurn(const Tcp::PVP::C2C_RunUturn& pUtrun);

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
    virtual void OnFixedUpdateToStandIdle(int iStateID);
    void OnFixedUpdateToLying(int iStateID);  // after a slide in a steal or a pick-off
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
    static bool IsBaseTo123(eBASE eBase) {
        return eBase == eBASE::BASE_1 || eBase == eBASE::BASE_2 || eBase == eBASE::BASE_3;
    }
    bool IsHitterRunner() const { return IsMainBase(eBASE::BASE_HOME); }

    // ---- his bases, and what the match is told of them
    bool SendEventToAdd(eBASE eSafeBase);
    bool SendEventToDel();
    void ResetSafeAdvance();
    virtual SendReNewTargetDestInfo RenewToTargetDest();  // on to the next base when he reaches one
    void RunOnFrom(eBASE eBase);
    void MNCtrlCheckRunToSafeBase(eBASE eBase);
    void WriteRecordToSafe(eBASE eBase);
    eBASE GetBaseToSafeOfGameState() const;
    eBASE GetBaseToMainSafeOfGameState() const;
    virtual bool CheckIdleToSafeBase(bool bPvPCheck);

    // ---- leads, steals
    bool SetAnimRightLeadStep();
    bool SetAnimLeftLeadStep();
    void MoveToLeadStep(bool bLeft);
    void MoveToLeadStep(float fAnimPlayBack);
    Vec3 GetDirectionToMound() const;
    bool CheckLeadToMoveStop(float ratio);
    bool CheckLeftLeadToMoveStop();
    virtual void OnFixedUpdateToLeadIdle(int iStateID);
    void OnFixedUpdateToLeadStep(int iStateID);
    void OnFixedUpdateToRightLeadStep(int iStateID);
    void OnFixedUpdateToLeftLeadStep(int iStateID);
    float GetStealRunSpeed(eBASE eStaealBase, float& fDelayTime);  // draws the outcome
    float GetStealOnePlayerRunSpeed(eBASE eStaealBase, float& fDelayTime);

    // ---- orders to run
    void SetRunInfo(const RunParam& pRunParam);
    void SetRunInfo(const RunParam& pRunParam, Vec3 vTarget);
    void SetAnimRunToTagUpAdvance(eBASE eDest);
    void SetAnimRunTo2OutAdvance(eBASE eDest);
    void SetAnimRunToFuzzAdvance(Vec3 vDest);
    void SetAnimStealHitplayToAdvance(eBASE eDest, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType);
    void SetAnimToCombackPosOfWalk(Vec3 vDest);
    void SetDiclineSpeed(float fDecline);
    float ApplyCheatRunSpeed(float fSpeed) const;
    eStateToRunner GetStateToRunType(eRunnerTypeToRun eRunType) const;
    eBASE GetNextBaseToRunInfo(const RunParam& pRunParam) const;
    float GetSpeedToRunInfo(const RunParam& pRunParam) const;
    static Vec3 GetTargetPosToRunInfo(Vec3 vTargetPos, eBASE eTargetBase);
    Vec3 GetDirectionToRunInfo(const RunParam& pRunParam, Vec3 vTarget) const;
    RunParam GetRPToStop(eBASE eDest) const;
    RunParam GetRPToLeadWalk(eBASE eDest) const;
    RunParam GetRPToLeadBackWalk(eBASE eDest) const;
    RunParam GetRPToLeadFrontWalk(eBASE eDest) const;
    RunParam GetRPTo2OutAdvance(eBASE eDest) const;
    RunParam GetRPToTagUpAdvance(eBASE eDest) const;
    RunParam GetRPToFuzzAdvance(Vec3 vDest) const;
    RunParam GetRPToStealAdvance(eBASE eDest);
    RunParam GetRPToOnePlayerStealAdvance(eBASE eDest);
    RunParam GetRPToStealHitplay(eBASE eDest, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    RunParam GetRPToSafeAdvance(eBASE eDest, eRunnerTypeToRun eRunType) const;
    RunParam GetRPToSafeAdvanceSlow(eBASE eDest, eRunnerTypeToRun eRunType) const;
    RunParam GetRPToHomerunAdvance(eBASE eDest, eRunnerTypeToRun eRunType) const;
    RunParam GetRPToTurnning(eBASE eDest) const;
    RunParam GetRPToCombackOfBase1() const;
    RunParam GetRPToDougoutOfWalk(Vec3 vDest, Vec3 vDir, float fSpeed) const;
    RunParam GetRPToDougoutBaseOfSlow(Vec3 vBasePos) const;
    RunParam GetRPToFoulAdvance(eBASE eDest) const;
    RunParam GetRPToSlowStop(eBASE eDest, eDirectionToDepth eDir) const;
    RunParam GetRPToAddAdvance(eBASE eDest, bool bRealAddAdvance) const;
    void ExcuteSoundCommentaryTagUp();
    bool CheckExceptionToCombackBase(eBASE eBase) const;
    static eBASE GetNextBase(eBASE eBase, eDirectionToDepth eDir);
    static eBASE GetNextBaseToDest(eBASE eBase, eBASE eDest, eDirectionToDepth eRunDir) {
        return eBase == eDest ? eBase : GetNextBase(eBase, eRunDir);
    }

    // ---- running and turning
    void MoveToRunner();
    void TryTrun() { m_bTryTurn = true; }
    void PlayDustEffect(int iFrame);
    virtual void OnFixedUpdateToRun(int iStateID);
    void FixedRunToNormalAdvance(int iStateID);
    void FixedRunTo2OutNormalAdvance(int iStateID);
    void FixedRunToSafeAdvance(int iStateID);
    void FixedRunToTagUpAdvance(int iStateID);
    void FixedRunToFuzzAdvance(int iStateID);
    void FixedRunToStealAdvance(int iStateID);
    void FixedRunToCombackTurn(int iStateID);
    void FixedRunToNormalTurn(int iStateID);
    void FixedRunToDougout(int iStateID);
    void FixedRunToFoul(int iStateID);
    void FixedRunToStealHitplay(int iStateID);
    bool CheckExceptionToRunning() const;
    void CheckRunPoint();
    bool CheckRunToStop();
    bool CheckRunToStopBaseOfNoCheckAI();
    bool CheckRunToStopPosOfNoCheckAI();
    bool CheckExceptionToAnimTurn(eBASE eTurnBase) const;
    Vec3 GetDirectionToTarget(Vec3 vTarget) const;
    Vec3 GetPosToLineDirection(Vec3 vDirection) const;
    void OnEnterUturnAni(int iStateID, int iFrame);
    void OnEnterUturn(int iStateID, int iFrame);
    void OnFixedUpdateToUTurn(int iStateID);
    void OnEndAnimToUTurn(int iStateID, int iFrame);
    void OnChangeAnimToRunNormal(int iStateID, int iFrame);
    void OnFrameUpdateToRunOfNormal(int iStateID, int iFrame);
    void OnFrameUpdateToRunOfWithDust(int iStateID, int iFrame);
    void OnFrameUpdateToRunOfSpurt(int iStateID, int iFrame);
    void OnEnterAniLevRun(int iStateID, int iFrame);
    void OnExittoLevRun(int iStateID, int iFrame);
    void OnChangeAnimToSkillMirekRun(int iStateID, int iFrame);
    void OnChangeAnimToMirekRunNormal(int iStateID, int iFrame);

    // ---- stopping, sliding, arriving
    static eStateToRunner GetStateToStopType(eRunnerTypeToStop eStopType);
    static float GetFadeValueOfStoppingToRun(eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType);
    eStateToRunner GetStateNextToStopState(eStateToRunner eState) const;
    void SetDecalToDust(eRunnerTypeToStop eStopType);
    void ExcuteSoundEffectSliding(eRunnerTypeToStop eStopType);
    bool SetAnimToNextStop(eStateToRunner eStopState);
    float GetSpeedToDicline(eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    bool CheckStoppingToStop(eStateToRunner eState);
    void CheckRunToSafeBase(eBASE eBase);
    virtual void AcrobaticsPlateSafeBase() {}
    void OnFixedUpdateToStopping(int iStateID);
    void OnEnterAniIdle(int iStateID, int iFrame);
    void OnEndAnimToRunStopSlowEnd(int iStateID, int iFrame);
    void OnEndAnimToRunStopNormalEnd(int iStateID, int iFrame);
    void OnEndAnimaSliding(int iStateID, int iFrame);
    void OnFrameUpdateToFeetSliding(int iStateID, int iFrame);
    void OnFrameUpdateToHeadSliding(int iStateID, int iFrame);
    void OnFrameUpdateToHeadSliding_Tamberly(int iStateID, int iFrame);
    void OnEnterSlidingHead_Tamberly(int iStateID, int iFrame);
    void OnEnterAnimToSlidingHead_Bertil(int iStateID, int iFrame);
    void OnFixedUpdateToRunStop1B(int iStateID);
    void OnEndAnimToRunStop1B(int iStateID, int iFrame);
    void OnFixedUpdateToRunStopHome(int iStateID);
    void OnEnterToStopHomerun(int iStateID, int iFrame);
    void OnFixedUpdateToTauntHomerun(int iStateID, int iFrame);
    void OnChangeAnimToAcrobaticsPlate(int iStateID, int iFrame);
    void OnFixedUpdateToAcrobaticsPlate(int iStateID);
    void OnEndAnimToAcrobaticsPlate(int iStateID, int iFrame);

    // ---- the race against the ball, in ticks
    static constexpr int NoMemo = 9999;  // a delimiter that always reckons anew
    float GetSpeedToRunType(eRunnerTypeToRun eRunType) const;
    eRunnerTypeToRun GetRunTypeToSpeed(float fSpeed) const;
    int GetTicToStopType(eRunnerTypeToStop eStopType) const;
    float GetDiclineToStopType(eRunnerTypeToStop eStopType) const;
    float GetDistToStopType(eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    int GetTicToNoStopRunner(Vec3 vFrom, Vec3 vTo, eRunnerTypeToRun eRunType) const;
    static int GetTicToBallOf(Vec3 vPos);
    static int GetTicToDefThrowOf(eDefensePosition eDefPos, Vec3 vCatchPos, Vec3 vPos);
    static int GetTicToDefDelay(eDefensePosition eDefPos);
    static int GetTicToDefRunAndThrow(Vec3 vTargetPos);  // the largest int: never
    void SetDeviationTic(float fLen, const KXActionDefender* cDefender);
    int GetTicToBallOfState(Vec3 vPos, int iDelimiter);
    bool IsMyFastThanBall(eBASE eDestBase, eBASE eNextBase, eDirectionToDepth eDir, int iDelimiter);
    eRunnerTypeToStop GetStopType(Vec3 vTargetPos);
    eRunnerTypeToStop GetStopTypeToBase1();
    eRunnerTypeToStop GetStopTypeToBase2() { return GetStopTypeToCommon(eBASE::BASE_2); }
    eRunnerTypeToStop GetStopTypeToBase3() { return GetStopTypeToCommon(eBASE::BASE_3); }
    eRunnerTypeToStop GetStopTypeToBaseHome();
    eRunnerTypeToStop GetStopTypeToCommon(eBASE eBase);
    bool CheckToMoveStop(Vec3 vTargetPos, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType, float fRatio) const;
    bool IsArrivePos(Vec3 vTargetPos) const;
    static bool IsStopCheck();  // runners yield bases to each other
    bool IsMyLateArrivalBase() const;
    bool CheckNowStop();
    float GetDistToLead(float defaultVal) const;
    static Vec3 GetDirectionToBaseOfBase(eBASE eFrom, eBASE eTo);
    Vec3 GetPosToFuzz(eBASE eFrom, eBASE eTo, int iTic) const;

    // ---- what he decides for himself. Each check answers whether he has acted.
    bool IsAICheck(eRunnerTypeToAI eType) const { return m_dicAICheckType[static_cast<size_t>(eType)]; }
    bool CheckExceptionToCheckAI(eRunnerTypeToAI eType) const { return IsAICheck(eType) && CheckExceptionToActive(); }
    static bool GetAutoAction();
    void CheckAutoRunAI();
    virtual bool CheckIdleToTagUp();
    bool CheckSafeToTagUp(eBASE eBase) const;
    bool CheckIdleToAdvance();
    bool CheckToAdvanceOfNormal();
    bool CheckToAdvanceOfTagUp();
    bool CheckIdleToAdvanceOfFuzz();
    bool CheckLongSideStepToAdvance();
    bool CheckIdleTo2OutAdvance();
    bool CheckIdleToSafeBaseComback();
    bool CheckIdleToFlyOutOfBaseComback();
    bool CheckRunToTurnBackOfMain();
    bool CheckRunToTurnBackOfSafe(bool bNextBaseCheck, bool bBackBaseCheck);
    bool CheckRunToAdvance();
    bool CheckRunToAddAdvance();
    bool CheckRunToStopAdvance();
    bool CheckRunToStealHitPlay() const;
    bool IsSameSafeBaseToDefenderPosition(const KXBall* pBall) const;
    bool IsLongBetweenBases(float fSecond) const;
    bool TagOutAfterLongStand(eBASE eBase);  // between two bases, near this one, while a fielder has the ball
    bool TagOutIfHeldByOther(eBASE eBase);
    // Two on one base: who came last is tagged out. So is who stands off the base that another one has taken from him.
    bool CheckSharedBase();

    // ---- the end of his play
    using FlowStep = bool (KXActionRunner::*)(int iStateID);
    struct RunnerFlow;  // the steps for some states
    struct Flows;
    void HomeInRunner();
    void SetFlowActionToOut();
    void SetFlowActionToSlowStop();
    void SetFlowActionToCoercionRunStop();
    void SetFlowActionToRunStop();
    void SetFlowActionToFoul();
    bool ActionToSpeedDownOfWalktoStop(int iStateID);
    bool ActionToSpeedDownOfWalktoCoercionStop(int iStateID);
    bool FlowActionToWalkToDougout(int iStateID);
    bool FlowActionToSpeedDownOfWalk(int iStateID);
    bool FlowActionToWaitEndSlidingStand(int iStateID);
    bool FlowActionToWaitEndState(int iStateID);
    bool FlowActionToWaitEndSlidingStandOrStepInplay(int iStateID);
    bool FlowActionToCheckTimmer(float fTime);
    bool FlowActionToDeltaTimeTo1s(int iStateID);
    bool FlowActionToDeltaTimeTo1sOrInplayReady(int iStateID);
    bool FlowActionToActorOFF(int iStateID);
    bool FlowActionToFoulRunOfStart(int iStateID);
    bool FlowActionToFoulRunOfStop(int iStateID);
    bool FlowActionToFoulWalkOfComback(int iStateID);
    bool FlowActionToFoulRunOfComback(int iStateID);
    bool FlowActionToStandIdle(int iStateID);
    bool FlowActionStopToStandIdle(int iStateID);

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
    void StartFlow(std::span<const FlowStep> listStep);    // in place of what he was doing; the list must last
    void StartFlow(std::span<const RunnerFlow> listFlow);  // the steps for the state that he is in
    void HoldBase(eBASE eBase);                            // his by right from now on
    bool IsForced(eBASE eBase) const;                      // by runners on all bases behind it
    bool IsHeldByOther(eBASE eBase) const;                 // he can't be safe there
    void StartSteal(RunParam order);                       // after its delay
    bool IsStealSuccess(eBASE eBase) const;                // drawn
    float GetStealSpeed(eBASE eBase, bool bSuccess, int iLeastFrames, float& fDelayTime) const;  // that brings it about
    eStateToRunner IdleOrTagUp(eStateToRunner eIdle) const;
    void PlayEffectAt(eCommonEffect eEffect, const Transform* pBone) const;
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
    void RunnerOut(eBASE eInBase);
    bool FlowActionToDeltaTimeTo05s(int iStateID);
    int GetTicToStop(eRunnerTypeToStop eStopType) const;
    static int GetTicToDefThrowOf(eDefensePosition eDefPos, Vec3 vPos);
    static int GetTicToDefRunOf(eDefensePosition eDefPos, Vec3 vCatchPos);
    static float GetDistToTarget(Vec3 vActorPos, Vec3 vTarget) { return Distance(vActorPos, vTarget); }
};
