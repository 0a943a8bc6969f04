#pragma once
// A player of the side at bat: first the batter, from his way to the box to the end of the pitch, then a runner. Both
// share one table of states, the batter's below MaxHitterState, the runner's from there on.
//
// A swing is reckoned whole before it shows: MakeToHitInfo flies a copy of the pitched ball and notes the outcome,
// which batter, ball and fielders then play. A runner decides by a race of ticks: his to a base against the ball's.
#include "Script/Match/Action/HitterRecords.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/RunnerRecords.h"
#include "Script/Match/Action/States/HitterSets.h"
#include "Script/Match/Action/States/RunnerSets.h"
#include "Script/Match/Engine/KXMovement.h"

class KXActionDefender;
class KXActionPitcher;
class KXBall;
class KXTeam;
struct HitFlyHistory;
struct RunnerFlow;
struct SkillData;
namespace Tcp::PVP {
struct C2C_RunUturn;
}

class KXActionHitter : public KXAction {
public:
    using KXBuntMotionInfo = MotionInfo;  // one of the stances that make up a bunt stance, and its share
    struct KXBuntMotionInfoComparer {     // the greatest share first
        static int Compare(const KXBuntMotionInfo& a, const KXBuntMotionInfo& b) {
            return a.fRatio > b.fRatio ? -1 : 1;
        }
        bool operator()(const KXBuntMotionInfo& a, const KXBuntMotionInfo& b) const { return a.fRatio > b.fRatio; }
    };

    KXActionHitter();
    ~KXActionHitter() override;

    // ======== the batter

    // ---- states; KXActionHitter.cpp
    static std::span<const StateRow> Rows();  // of batter and runner, by id
    std::span<const StateRow> States() const override { return Rows(); }
    std::string ToClip(const StateRow& row) const override;
    void SetActionTable() override;
    void ChangeBattingDirection(eDirection eDir);
    void ChangeActor(KXAction* pOriAction) override;
    void ResetTic() override {}
    void PlayAction() override;
    void OnEventToEnable(Tracked* pSender, const KXEventArgs* pArgs) override;
    void OnEventToDisable(Tracked* pSender, const KXEventArgs* pArgs) override;
    using KXAction::ChangeToState;
    void ChangeToState(eStateToHitter eState, float fFadeValue);  // a skill may turn it into the player's own state
    void PreProcessingToChangeState(eStateToHitter eState);
    using KXAction::IsState;
    bool IsState(eStateToHitter eState) const { return m_iStateID == static_cast<int>(eState); }
    eStateToHitter GetStateToHitter() const { return static_cast<eStateToHitter>(m_iStateID); }
    std::string ToClipName(eStateToHitter eState) const;  // empty: no clip
    static std::string ToClipName(eStateToHitter eState, const StaticData::sd_PlayerCard& card);

    bool IsStateToHitterReady() const { return HitterSets::StateToHitterReady.Has(m_iStateID); }  // a start of his own
    bool IsStateToIdle() const { return HitterSets::StateToIdle.Has(m_iStateID); }
    bool IsStateToSwingReady() const { return HitterSets::StateToSwingReady.Has(m_iStateID); }
    bool IsStateToSwingReadyIdle() const { return HitterSets::StateToSwingReadyIdle.Has(m_iStateID); }
    bool IsStateToSwingStart() const { return HitterSets::StateToSwingStart.Has(m_iStateID); }
    bool IsStateToSwing() const { return HitterSets::StatesSwing.Has(m_iStateID); }
    bool IsStateToDeadBall() const { return HitterSets::StateToDeadBall.Has(m_iStateID); }
    bool IsStateToFourBall() const { return HitterSets::StateToFourBall.Has(m_iStateID); }
    bool IsStateToBuntIdle() const { return HitterSets::StateToBuntIdle.Has(m_iStateID); }
    bool IsStateToBunt() const { return HitterSets::StateToBunt.Has(m_iStateID); }
    bool IsStateToBuntCancel() const { return HitterSets::StateToBuntCancel.Has(m_iStateID); }

    // ---- a plate appearance, from the way to the box on
    void InitAttackerValue() { InitHitterInfo(); }
    void InitHitterInfo();
    void InitNewHitter() { m_iHitterPower = 0; }
    void BeforeInitBattingReady();
    void InitBattingReady();  // before every pitch
    void SetAnimToEnterHitter();
    void SetActionWhenPitcherStart() {}
    void CheckSamePitchType(ePitchType ePitchType);  // counts pitches of one type in a row
    bool IsDoSwing() const { return m_pHitterInfo.m_bIsDoSwing; }
    bool IsBuntting() const { return m_pHitterInfo.m_bIsBunt; }
    bool IsPowerOn() const { return m_pHitterInfo.m_bIsPower; }

    // ---- his side of the plate
    bool IsLeftHand() const { return GetDirectionToHand() == eDirection::Left; }
    bool IsRightHand() const { return GetDirectionToHand() == eDirection::Right; }
    eDirection GetDirectionToHand() const;
    void SetHitterPosition(eDirection ePitcherHand);
    static KXTeam* MyTeam();

    // ---- idle, and the starts and idles of single players; _Idle, _Characters
    void SetAnimToHitterIdle(float fFadeValue);
    void SetAnimToPitchingStart(float fFadeValue);
    void IdleRhythmHitting();
    void PlayCurrentEffect();
    void OffRudgeEffect();
    void DuringHitter();  // tick after tick, until his turn is over
    void PlayQuenbySound();
    void ActiveImreEffect();
    void SetImreSkill();
    void SkipNilsCameraWork();
    void SetIkeEffect();
    void ActiveIkeStepEffect(int iStep);

    // ---- a swing that is held and let go
    bool IsReleaseHitter() const;
    bool IsReleaseHitterReady() const;
    void PressForReleaseHitter();
    bool IsPressedHitting() const;

    // ---- swings and takes; _Swing
    void SetAnimToSwingReady(float fFadeValue);
    void SetAnimToSwingStart();
    void SetAnimToRapidSwing(eDirectionNine eDirection);  // shows a swing without a hit
    void SetAnimToSwing(ePitchType ePitchType, float fStatToPitch, float fStatToPitchSpin, bool bIsPitcherMistake,
                        Vec3 vBatPos, bool bIsAISwing, bool bIsAutoSwing, bool bPowerSwing);
    void SetAnimToSwing(const std::shared_ptr<HitInfo>& pHitInfo);
    std::shared_ptr<HitInfo> CreateHitInfo(ePitchType ePitchType, float fStatToPitch, float fStatToPitchSpin,
                                           bool bIsPitcherMistake, Vec3 vBatPos, bool bIsAISwing, bool bIsAutoSwing,
                                           bool bPowerSwing);
    void SetAnimToNoSwing();
    void SetAnimToNoSwingOut();   // the called third strike
    void SetAnimToSideHitArea();  // out of the box while play goes on elsewhere
    void SetStopToSwingHits();    // frozen at the contact
    eStateToHitter GetStateToSwing(eDecisionToHit eDecision, eDirectionNine eDirToSwing) const;
    void HitTheBall();
    void BrokenBat();
    void PlaySoundToSwing();
    void SetHotZoneSwing();

    // ---- what becomes of a swing or a bunt; _HitMaking
    std::shared_ptr<SwingInfo> MakeToSwingInfo(ePitchType ePitchType, float fStatToPitch, float fStatToPitchSpin,
                                               bool bIsPitcherMistake, Vec3 vBatPos, bool bIsAISwing, bool bIsAutoSwing,
                                               bool bPowerSwing) const;
    std::shared_ptr<HitInfo> MakeToHitInfo(const std::shared_ptr<SwingInfo>& pSwingInfo);
    std::shared_ptr<SwingInfo> MakeToBuntSwingInfo(float fBuntDirection, float fStatToPitch) const;
    std::shared_ptr<HitInfo> MakeToBuntInfo(const std::shared_ptr<SwingInfo>& pSwingInfo);
    static Vec3 ApplyCheatHitDirection(Vec3 vDirection) { return vDirection.Normalized(); }
    int GetSwingTiming() const;  // drawn: frames before the pitch ends
    static bool IsHomeRun();
    void SetHitBalancePoint();
    std::optional<HitFlyHistory> GetFlyHistory(int iTic) const;

    // ---- bunts, hits by a pitch, walks; _Bunt
    bool SetAnimToBuntReady();  // whether he now shows bunt
    void SetAnimToBuntIdle(eBASE eBase, float fFadeValue);
    void SetAnimToBunttingOfMN(float fStatToPitch);
    void SetAnimToBunttingOfAI(float fBuntDirection, float fStatToPitch);
    std::shared_ptr<HitInfo> CreateBuntInfo(float fBuntDirection, float fStatToPitch);
    void SetAnimToBuntting(const std::shared_ptr<HitInfo>& pHitInfo);
    void SetAnimBuntBatTrace(Vec3 vBatPos);
    void SetAnimBuntCancel();
    void SetAnimToDeadBall(eEnterOrder ePitcher);
    void SetAnimToFourBall(eEnterOrder ePitcher);
    std::vector<KXBuntMotionInfo> GetBuntMotionListToInStrikeZone(Vec3 vBatPos) const;
    void OnEndAnimToBuntCancel(int iStateID, int iFrame);

    // ---- the record of his appearance; _Records
    void SetHitterSafeBase(eBASE eBase);
    void SetSacrificeFly();
    void SetSacrificeBunt();
    void CancleSacrificeFly(const KXActionHitter* pOutRunner);
    void CancleSacrificeBunt(const KXActionHitter* pOutRunner);
    void SetFrontRunnerOut(const KXActionHitter* pOutRunner);
    void SetFrontRunner();
    // Bodies with hand bones can hand the bat over at frames of some clips; those of the match hold it in one place.
    void SetEventFrameToBatChangeTwo();
    void ChangeParentBoneToBat(int iStateID, int iFrame);

    // ======== the runner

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
    Vec3 m_vDest() const { return m_pRunInfo.m_pRunParam.vDest; }
    Vec3 m_vDir() const { return m_pRunInfo.m_pRunParam.vDir; }
    float m_fStaticSpeed() const { return m_pRunInfo.m_pRunParam.fStaticSpeed; }
    eBASE m_eBaseOfSafe() const { return m_pBaseInfo.m_eSafe(); }
    void m_eBaseOfSafe(eBASE eBase) { m_pBaseInfo.m_eSafe(eBase); }
    eBASE m_eEarlierBaseOfSafe() const { return m_pBaseInfo.m_eEarlierBase; }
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
    bool IsOnePlayer() const;              // the user steers him alone
    bool IsActiveRunner() const;           // the match counts him among the runners

    // ---- states; _Runner
    void ChangeToState(eStateToRunner eState, float fFadeValue);  // a skill may turn it into the player's own state
    bool IsState(eStateToRunner eState) const { return m_iStateID == static_cast<int>(eState); }
    bool IsStates(const StateSet& states) const { return states.Has(m_iStateID); }
    static std::string ToClipName(eStateToRunner eState) {
        return std::string(Rows()[static_cast<size_t>(eState)].clip);
    }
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
    void SetAnimStopToStandIdle();
    void ReadyPossibleTagUp();
    void InitRunnerActionInfo();
    void InitRunnerToMainSafeBase();
    void InitRunnerToSafeBase();
    void ResetCheckBallState();

    // ---- his bases, and what the match is told of them; _RunnerBase
    bool SendEventToSafe(eBASE eSafeBase);
    bool SendEventToLeave(eBASE eBase);
    bool SendEventToLeave();
    bool SendEventToAdd(eBASE eSafeBase);
    bool SendEventToDel();
    void ResetSafeAdvance();
    virtual SendReNewTargetDestInfo RenewToTargetDest();  // on to the next base when he reaches one
    void RunOnFrom(eBASE eBase);
    void MNCtrlCheckRunToSafeBase(eBASE eBase);
    void SafeBase(eBASE eBase);
    void SetMainSafeBase(eBASE eMainBase);
    void SetSafeBaseInfo(eBASE eSafeBase);
    void SetSafeBase(eBASE eSafeBase) { m_eBaseOfSafe(eSafeBase); }
    void AddRunner(eBASE eBase);
    void AddRunnerToGroundRuleDouble(eBASE eBase);
    void DelRunner();
    void RunnerOut(eBASE eInBase);
    void WriteRecordToSafe(eBASE eBase);

    // ---- put somewhere, leads, steals; _RunnerLead
    void SetPosToDirect(Vec3 vPos);
    void SetPosToSafeBase() { SetPosToBase(m_eBaseOfSafe()); }
    void SetPosToBase(eBASE eBase);
    bool SetPosToLead();
    void SetLeadLen(bool bLong);
    void SetLeadInfo();
    void SetAnimToLeadIdle();
    bool SetAnimToIdleLeadStep();
    bool SetAnimToLeadStep();
    bool SetAnimRightLeadStep();
    bool SetAnimLeftLeadStep();
    void LeftSideStep(bool bMove);
    void RightSideStep(bool bMove);
    void CheckAnimToStandIdle();
    void MoveToLeadStep(bool bLeft);
    void MoveToLeadStep(float fAnimPlayBack);
    bool SetStealBase();
    void CancelStealBase() { m_eBaseOfSteal(eBASE::BASE_NONE); }
    void PlusCheckPlayCount() { ++m_iCheckPlayCount; }
    void TryTrun() { m_bTryTurn = true; }

    // ---- orders to run; _RunOrder
    virtual bool SetAnimToRun(const RunParam& pRunParam);  // every run starts here; false: refused
    void SetAnimToRun(const KXEventArgs* pArgs);           // carrying an order
    bool CheckExceptionToRunParam(const RunParam& pRunParam) const;
    void SetRunInfo(const RunParam& pRunParam);
    void SetRunInfo(const RunParam& pRunParam, Vec3 vTarget);
    RunParam GetRPToAdvance(eBASE eDest) const;
    RunParam GetRPToComback(eBASE eDest, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    RunParam GetRPToComback(Vec3 vDest, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    void SetAnimRunToAdvance(eBASE eDest, bool bAuto);
    void SetAnimRunToTagUpAdvance(eBASE eDest);
    void SetAnimRunTo2OutAdvance(eBASE eDest);
    void SetAnimRunToFuzzAdvance(Vec3 vDest);
    void SetAnimStealHitplayToAdvance(eBASE eDest, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType);
    void SetAnimRunToStealAdvance();
    void SetAnimRunToOnePlayerStealAdvance();
    void SetAnimRunToSafeAdvanceOfNormal(eBASE eDest, eBASE eSafeAdvance);
    void SetAnimRunToSafeAdvanceOfSlow(eBASE eDest, eBASE eSafeAdvance);
    void SetAnimRunToSafeAdvanceOfWalk(eBASE eDest, eBASE eSafeAdvance);
    void SetAnimRunToSafeAdvanceOfSlowWalk(eBASE eDest, eBASE eSafeAdvance);
    void SetAnimRunToHomerun(eBASE eDest);
    void SetAnimTauntToHomerun();
    void SetAnimToCombackBaseOfWalk(eBASE eBase);
    void SetAnimToCombackPosOfWalk(Vec3 vDest);
    void SetAnimToCombackBaseOfNormal(eBASE eBase, eRunnerTypeToStop eStopType);
    void WaitSetAnimToRun(Tracked* pSender, const KXEventArgs* pArgs);
    void SetAnimRunToError();
    void SetAnimRunToDougout(Vec3 vDest);
    void SetAnimRunToDougoutBase(eBASE eBase);
    void SetAnimRunToMNAdvance(eBASE eBase);
    void SetAnimRunToMNTurnBack(eBASE eBase);
    void SetDiclineSpeed(float fDecline);
    void ResetSpeed();
    float ApplyCheatRunSpeed(float fSpeed) const;
    static Vec3 GetPosToBase(eBASE eBase);

    // ---- running and turning; _Running
    void MoveToRunner();
    virtual bool SetAnimToTurn(eBASE eTurnBase);
    static int GetFrameToUTurn() { return 30; }
    void PlayDustEffect(int iFrame);

    // ---- stopping, sliding, arriving; _RunStop
    virtual void SetAnimToStop(eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType);
    void SetDecalToDust(eRunnerTypeToStop eStopType);
    bool SetAnimToNextStop(eStateToRunner eStopState);
    virtual void AcrobaticsPlateSafeBase() {}

    // ---- the end of his play: steps that follow one another; _RunnerFlow
    using FlowStep = bool (KXActionHitter::*)(int iStateID);
    void SetAnimToOut();
    void SetAnimToHomeIn();
    void HomeInRunner();
    void SetAnimToSlowStop();
    void RunStop();
    void SetAnimToRunOfFoul();
    void SetFlowActionToOut();
    void SetFlowActionToSlowStop();
    void SetFlowActionToCoercionRunStop();
    void SetFlowActionToRunStop();
    void SetFlowActionToFoul();
    bool ActionToSpeedDownOfWalktoStop(int iStateID);
    bool ActionToSpeedDownOfWalktoCoercionStop(int iStateID);

    // ---- the race against the ball, in ticks; _RunnerRace
    static constexpr int NoMemo = 9999;  // a delimiter that always reckons anew
    int GetTicToRunner(Vec3 vFrom, Vec3 vTo, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    int GetTicToRunner(Vec3 vTo, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    int GetTicToRunner(eBASE eBase, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    int GetTicToRunner(Vec3 vTo) const;
    static int GetTicToDefThrowOf(eDefensePosition eDefPos, Vec3 vPos);
    static int GetTicToDefThrowOf(eDefensePosition eDefPos, Vec3 vCatchPos, Vec3 vPos);
    void SetDeviationTic(float fLen, const KXActionDefender* cDefender);
    void StartSliding();
    float GetDistToTarget(Vec3 vTarget) const;
    static float GetDistToTarget(Vec3 vActorPos, Vec3 vTarget) { return Distance(vActorPos, vTarget); }
    float GetDistToBase(eBASE eBase) const;
    float GetDistRatioToBase(eBASE eFromBase, eBASE eToBase) const;
    float GetDistRatioToRunner() const;
    static Vec3 GetPosToNextBaseRatio(eBASE eBase, eDirectionToDepth eRunDir, float fRatio);

    // ---- what he decides for himself; _RunnerAI. Each answers whether he has acted.
    void SetAIChecker(eRunnerTypeToAI eType);
    void DelAIChecker(eRunnerTypeToAI eType);
    bool IsFullCountRun() const;

    // ---- what the other client has decided; _RunnerPvP
    void PvPRenewToTargetDest2(int iPass, eBASE eNext, eBASE eDest);
    void PvPCheckIdleToSafeBase(eBASE eInBase);
    bool SetPvPAnimToTurn(const Tcp::PVP::C2C_RunUturn& pUtrun);

    // ======== what he carries

    // ---- as the batter
    HitterInfo m_pHitterInfo;
    std::shared_ptr<HitInfo> m_pHitInfo;         // of the current swing or bunt; none before it
    bool m_bSwing = false, m_bHitSwing = false;  // set by the user's controls
    int m_iHitTiming = 0;
    bool bHitTimingUI = true;
    ePitchType m_eBeforePitchType = ePitchType::None;
    int m_iSamePitchTypeCount = 0;        // repeats in a row
    int m_iBeforeSamePitchTypeCount = 0;  // the row that the last change of type ended
    int m_iHitterPower = 0;
    eStateToHitter eCtrlAction = eStateToHitter::Idle_N;   // entered by PlayAction
    eStateToHitter eHitterState = eStateToHitter::Idle_N;  // the last one asked for

    // ---- as a runner
    RunningInfo m_pRunInfo;
    BaseInfo m_pBaseInfo;
    int m_iCheckBallState = -1;  // for which check and state of the ball m_bRun holds
    bool m_bRun = false;         // he beats the ball
    float m_fLeadLenRatio = 1;
    bool m_bLeadDie = false;
    int m_iCheckBackWaitTic = 0;  // by which his next run back is late
    int m_iCheckPlayCount = 0;    // throws to his base before the pitch
    bool m_bFirstTrun = true;
    bool m_bTryTurn = true;
    KXMovement m_movementTrun;  // of the body in a turn
    eEnterOrder m_eMyFrontRunner = eEnterOrder::NONE;
    bool m_bContinuouslyRun = false;
    std::array<bool, static_cast<size_t>(eRunnerTypeToAI::All) + 1> m_dicAICheckType{};
    int m_iStopMotionFrame = 0;
    float m_fDecreaseSpeedAtRunning = 0;  // lost in turns, metres a second
    bool m_bFirstAdvance = true;
    bool m_bIsLineToTurn = false;
    bool m_bPossibleTagUp = false;  // he has touched his base after the catch
    bool m_bFuzzRun = false, m_b2OutRun = false, m_bStopPlay = false, m_bStealHitplay = false;
    bool m_bAcrobaticsPlateSafeBase = false;
    KXEvent EventToSafe, EventToLeave, EventToAdd, EventToDel;  // with an EventRunnerParam
    eStateToRunner eRunnerState = eStateToRunner::Stand_Idle1;  // the last one asked for

    // The steps of the scripts in _RunnerFlow.
    bool FlowActionToWalkToDougout(int iStateID);
    bool FlowActionToSpeedDownOfWalk(int iStateID);
    bool FlowActionToWaitEndSlidingStand(int iStateID);
    bool FlowActionToWaitEndState(int iStateID);
    bool FlowActionToWaitEndSlidingStandOrStepInplay(int iStateID);
    bool FlowActionToDeltaTimeTo1s(int iStateID);
    bool FlowActionToDeltaTimeTo1sOrInplayReady(int iStateID);
    bool FlowActionToActorOFF(int iStateID);
    bool FlowActionToFoulRunOfStart(int iStateID);
    bool FlowActionToFoulRunOfStop(int iStateID);
    bool FlowActionToFoulWalkOfComback(int iStateID);
    bool FlowActionToFoulRunOfComback(int iStateID);
    bool FlowActionToStandIdle(int iStateID);
    bool FlowActionStopToStandIdle(int iStateID);

protected:
    // The handlers of the states, and what only they and the derived classes ask.

    // ---- states
    bool IsStateToEnter() const { return HitterSets::StateToEnter.Has(m_iStateID); }
    bool IsStateToAirSwingOut() const { return HitterSets::StateToAirSwingOut.Has(m_iStateID); }
    bool IsStateToLooking() const { return HitterSets::StateToLooking.Has(m_iStateID); }
    bool IsStateToBuntHit() const { return HitterSets::StateToBuntHit.Has(m_iStateID); }
    bool IsStateToBuntReady() const { return HitterSets::StateToBuntReady.Has(m_iStateID); }

    // ---- a plate appearance, from the way to the box on
    static eStateToHitter GetStateToEnterBox();  // drawn

    // ---- his side of the plate
    eDirection GetBattingDirection(eDirection ePitcherHand) const;

    // ---- idle, and the starts and idles of single players
    void OnEnterToEnterBox(int iStateID, int iFrame);
    void OnEndAnimToEnterBox(int iStateID, int iFrame);
    void OnExitToEnterBox(int iStateID, int iFrame);
    void OnEnterAniToIdle(int iStateID, int iFrame);
    void OnEnterToIdle(int iStateID, int iFrame);
    void OnExitToIdle(int iStateID, int iFrame);
    void OnExitToStartAnim(int iStateID, int iFrame);
    void OnEndAnimToIdleSuvi(int iStateID, int iFrame);
    void OnEndAnimToIdleEma(int iStateID, int iFrame);
    void OnAnimExitToStroudIdle(int iStateID, int iFrame);
    void OnEnterToLevStartAnim(int iStateID, int iFrame);
    void OnFrameUpdateToLev(int iStateID, int iFrame);
    void OnFrameUpdateToQuenby(int iStateID, int iFrame);
    void OnFrameUpdateToOdalysStartAnim(int iStateID, int iFrame);
    void OnEnterToImreStartAnim(int iStateID, int iFrame);
    void OnFixedUpdateToImreStart(int iStateID);
    void OnExitToImreStart(int iStateID, int iFrame);
    void OnEnterToImreStartAnimGetBuffed(int iStateID, int iFrame);
    void OnFrameUpdateToImreStartGetBuffedAnim(int iStateID, int iFrame);
    void OnFrameUpdateToHokuStart(int iStateID, int iFrame);
    void OnExitToHokuStart(int iStateID, int iFrame);
    void OnEnterToStartNilsAnim(int iStateID, int iFrame);
    void OnFixedUpdateToNilsAnim(int iStateID, int iFrame);
    void OnExitToNilsStartAnim(int iStateID, int iFrame);
    void OnEnterToRuvikIdle(int iStateID, int iFrame);
    void OnEnterAniToNoSwingRuvik(int iStateID, int iFrame);
    void OnFrameUpdateToNoSwingRuvik(int iStateID, int iFrame);
    void OnEnterToIkeChargingStart(int iStateID, int iFrame);
    void OnFrameUpdateToIkeChargingStart(int iStateID, int iFrame);
    void OnEndAnimToIkeChargingStart(int iStateID, int iFrame);
    void OnEnterToIkeCharging(int iStateID, int iFrame);
    void OnFixedUpdateToIkeCharging(int iStateID);
    void OnEndAnimToIkeSwingReady(int iStateID, int iFrame);

    // ---- swings and takes
    eStateToHitter GetStateToSwingReady() const;
    eStateToHitter GetStateToRapidSwing(eDirectionNine eDirection) const;
    eStateToHitter GetStateToAirSwing(eDirectionNine eDirToSwing) const;  // partly drawn
    eStateToHitter GetStateToHomrunSwing(eDirectionNine eDirToSwing) const;
    eStateToHitter GetStateToGeneralSwing(eDirectionNine eDirToSwing) const;
    eStateToHitter GetStateToLooking(Vec3 vPos) const;
    bool CheckExceptionToSwingReady() const;
    bool CheckExceptionToSwing(const HitInfo* pHitInfo) const;
    void OnEnterToSwingReady(int iStateID, int iFrame);
    void OnEnterToSwingReady_Skill(int iStateID, int iFrame);
    void OnEndAnimToSwingReady(int iStateID, int iFrame);
    void OnEnterToSwingStart(int iStateID, int iFrame);
    void OnEnterToRapidSwing(int iStateID, int iFrame);
    void OnEndAnimToRapidSwing(int iStateID, int iFrame);
    void OnEnterSwing(int iStateID, int iFrame);
    void OnFrameUpdateToSwing(int iStateID, int iFrame);
    void OnExitSwing(int iStateID, int iFrame);
    void OnEndToSwingAir(int iStateID, int iFrame);
    void OnEnterAniOut(int iStateID, int iFrame);
    void OnFrameUpdateToAirOutSwing(int iStateID, int iFrame);
    void OnChangeAimToOutSwing(int iStateID, int iFrame);
    void OnEnterAniToNoSwing(int iStateID, int iFrame);
    void OnEndAnimToNoSwing(int iStateID, int iFrame);
    void OnEndToNoSwing(int iStateID, int iFrame);
    void OnEnterToNoSwingOut(int iStateID, int iFrame);
    void OnEndAnimToNoSwingOut(int iStateID, int iFrame);
    void OnEnterToSideHitArea(int iStateID, int iFrame);
    void OnEndAnimToSideHitArea(int iStateID, int iFrame);

    // ---- what becomes of a swing or a bunt
    float GetXQuenbyMoveValue(Vec3 dir, float& power);
    float GetPowerbySkill(float& power) const;
    static bool IsFoul();  // the ball in play

    // ---- bunts, hits by a pitch, walks
    static std::optional<eStateToHitter> GetStateToBunt(eBASE eBase);
    static std::optional<eStateToHitter> GetStateToBuntting();  // by where the pitch arrives
    void OnEndAnimToBuntReady(int iStateID, int iFrame);
    void OnFixedUpdateToBuntBatTrace(int iStateID);
    void OnFrameUpdateToBuntHit(int iStateID, int iFrame);
    void OnEnterToDeadBall(int iStateID, int iFrame);
    void OnFrameUpdateToDeadBall(int iStateID, int iFrame);
    void OnEndAnimToDeadBall(int iStateID, int iFrame);
    void OnEnterToFourBall(int iStateID, int iFrame);
    void OnEndAnimToFourBall(int iStateID, int iFrame);
    void WalkToFirst();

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
    bool IsBaseRunner() const { return IsBaseTo123(m_eBaseOfMainSafe()); }
    bool IsHitterRunner() const { return IsMainBase(eBASE::BASE_HOME); }
    bool IsFuzzRun() const { return m_bFuzzRun; }
    bool Is2OutRun() const { return m_b2OutRun; }
    bool IsStealHitplay() const { return m_bStealHitplay; }

    // ---- states
    eStateToRunner GetStateToRunner() const { return static_cast<eStateToRunner>(m_iStateID); }
    bool IsStateToOnlyRunning() const { return IsStates(RunnerSets::StateToOnlyRunning); }
    bool IsStateToRealStop() const { return IsStateToStop(); }
    bool IsStateToStoppingOfBase1() const { return IsStates(RunnerSets::StateToStoppingOfBase1); }
    bool IsStateToSlidingStand() const { return IsStates(RunnerSets::StateToSlidingStand); }
    virtual void OnFixedUpdateToStandIdle(int iStateID);
    void OnFixedUpdateToLying(int iStateID);  // after a slide in a steal or a pick-off
    bool CheckExceptionToActive() const;
    static bool IsSnedPvPSync();

    // ---- his bases, and what the match is told of them
    eBASE GetBaseToSafeOfGameState() const;
    eBASE GetBaseToMainSafeOfGameState() const;
    virtual bool CheckIdleToSafeBase(bool bPvPCheck);

    // ---- put somewhere, leads, steals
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
    void ExcuteSoundEffectSliding(eRunnerTypeToStop eStopType);
    float GetSpeedToDicline(eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    bool CheckStoppingToStop(eStateToRunner eState);
    void CheckRunToSafeBase(eBASE eBase);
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

    // ---- the end of his play: steps that follow one another
    bool FlowActionToSelectOut(int iStateID);
    bool FlowActionToDeltaTimeTo05s(int iStateID);
    bool FlowActionToCheckTimmer(float fTime);
    bool CheckExceptionToAnimFoul() const;

    // ---- the race against the ball, in ticks
    float GetSpeedToRunType(eRunnerTypeToRun eRunType) const;
    eRunnerTypeToRun GetRunTypeToSpeed(float fSpeed) const;
    int GetTicToStopType(eRunnerTypeToStop eStopType) const;
    float GetDiclineToStopType(eRunnerTypeToStop eStopType) const;
    float GetDistToStopType(eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const;
    int GetTicToStop(eRunnerTypeToStop eStopType) const;
    int GetTicToNoStopRunner(Vec3 vFrom, Vec3 vTo, eRunnerTypeToRun eRunType) const;
    static int GetTicToBallOf(Vec3 vPos);
    static int GetTicToDefRunOf(eDefensePosition eDefPos, Vec3 vCatchPos);
    static int GetTicToDefDelay(eDefensePosition eDefPos);
    static int GetTicToDefRunAndThrow(Vec3 vTargetPos);  // the largest int: never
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
    bool IsTrySliding() const;
    bool IsRunStop() const;
    static bool IsStopCheck();  // runners yield bases to each other
    bool IsMyLateArrivalBase() const;
    bool CheckNowStop();
    float GetDistToLead(float defaultVal) const;
    static Vec3 GetDirectionToBaseOfBase(eBASE eFrom, eBASE eTo);
    Vec3 GetPosToFuzz(eBASE eFrom, eBASE eTo, int iTic) const;

    // ---- what he decides for himself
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

private:
    bool IsSkillStateOf(eSkillCondition eCondition) const;  // the skill that shows now has it
    static bool IsArrivedAtCatcher();                       // the pitch has been caught
    void SetFace(eFaceExpression eExpression);
    void ReadyToSwing(float fFadeValue);
    bool SetAnimToOwnStart();
    bool SetAnimToNilsStart();

    // A runner's own tools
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

    // What special players show; _Characters
    void ShowRapidSwing();
    void ShowSwing();
    void ShowContact();
    void ShowJustTiming();
    void ShowOwnPower();  // on the panel: his power without what his skills add
    void ResetLooks();
    void ShowStealPower(bool bEntering);
    void ReadPitch(eCommonEffect eUser, eCommonEffect eOther);  // he slows the match down to see it
    void EndToReadPitch();
    void StopChargeEffects();
    void HoldCharge();

    std::vector<std::pair<std::string, ParentBoneChangeInfo>> m_dicEventFrameToBatChangeTwo;  // by clip
    bool m_watchesRhythm = false;  // DuringHitter is under way
    int m_iFlowTic = -1;           // when the wait that he is in began
};
