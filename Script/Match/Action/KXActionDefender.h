#pragma once
// A fielder: he foresees where he can catch the ball, runs there, catches or fumbles it, decides what to do with it,
// tags, throws or keeps it, and covers and backs up the others meanwhile. Catcher, pitcher and the other positions add
// their own duties.
//
// Sources by duty: KXActionDefender.cpp (a play's start and end, waiting), _Run, _CatchInfo (who catches where),
// _CatchType (with which motion), _Catch, _Throw (choice and timing), _Release, _Position, _Duty, _Decide, _Act, _Tag.
#include "Script/Match/Action/DefenderRecords.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/States/DefenderRuns.h"

class KXActionHitter;
class KXBall;
class KXTeam;
struct BasicBallInfo;
struct HitFlyHistory;
struct HitInfo;
struct OverRunRow;
struct SkillData;
namespace PacketData {
struct pd_JudgeDecision;
}
namespace Tcp::PVP {
struct C2C_ChangeCatcher;
}

class KXActionDefender : public KXAction {
public:
    KXActionDefender();
    ~KXActionDefender() override;

    // ---- states
    std::span<const StateRow> States() const override;  // every fielder's; a position adds its own when it overrides
    void SetActionTable() override;
    void ChangeThrowingDirection(eDirection eDir);
    virtual void SetActionTableToOverride() {}
    void PlayAction() override;
    using KXAction::ChangeToState;
    void ChangeToState(eStateToDefender eState, float fFadeValue);  // a skill may put its own motion in the place
    using KXAction::IsState;
    bool IsState(eStateToDefender eState) const { return m_iStateID == static_cast<int>(eState); }
    bool IsStateToImmediatelyMotion() const;
    bool IsStateToRun() const;
    bool IsStateToIdle() const;
    bool IsLeftHand() const;
    bool IsRightHand() const;
    eDefensePosition GetDefensePos() const;  // where he plays just now

    // ---- a play
    virtual void SetStealPlay();
    virtual void SetCheckPlay();
    virtual void SetPitchErrorPlay();
    virtual void SetHitsDefendding();
    virtual void SetHitsDefendding_To_SimulBall();
    virtual void SetHitsErrorPlay();
    virtual void SetStopDefendding();
    virtual void SetStopDefenddingToNoIdle();
    virtual void SetHitsDefendding_AIPvP();
    // Also notes by player: a hard catch, an error, a late catch.
    virtual void SetHitsDefendding_PvP(OrderedMap<int64_t, std::vector<uint8_t>>& dicHardCatch);
    void SetSelfAction(bool bSelfAction) { m_bIsSelfAction = bSelfAction; }
    void InitDefenderValue();
    void StopMove();
    void OnCtrlEventToEnterFromDougOut(Tracked* pSender, const KXEventArgs* pArgs);

    // ---- waiting
    void SetAnimIdle(eDefenderAimToWait eAim);
    void SetAnimIdleToStand();
    void SetNotAnimIdleToStand();
    void SetAnimIdleToDefense();
    void SetAnimIdleToRelayStand();
    void SetAnimIdleToStandOfWithBall();
    void SetAnimIdleToStandOfWithBall_NotHoldType();
    void SetAnimIdleToStandOfWithBallPvP();
    void SetAnimIdleToStandOfAfterError();
    void GetAnimIdleToPlayerChange();
    bool RelayToIdle(int iStateID);
    virtual void OnFixedUpdateToIdleOfWithOutBall(int iStateID);

    // ---- the ball
    bool IsHaveBall() const;
    void ActiveEffectByBuf();
    void SetVibrate();
    void SetBallPosition();
    bool IsOnePlayer() const;  // the user steers him alone
    static KXTeam* DefenseTeam();
    virtual bool NowDecision() { return true; }
    static Vec3 YawToVector3(float fYaw);

    // ---- running; _Run. A run is started once and then steered on every tick.
    void SetAnimRun(float fSpeed, float fAngle);  // NoAngle, or that of a manual control
    void SetAnimRun(float fSpeed, eDefenderTypeToRun eRunType, eStateToDefender eState);
    void SetAnimRunToPosition(eDefenderTypeToRun eRunType, eDefenderAimToRun eAimRun, Vec3 vDest, Vec3 vArrivalLookPos,
                              float fHommingAngle, float fAngel);
    void SetAnimRunToTarget(eDefenderTypeToRun eRunType, eDefenderAimToRun eAimRun, const KXTransform* pTarget,
                            Vec3 vArrivalLookPos, float fHommingAngle, Vec3 vTargetDirection);
    void SetActionDataToRunOfPosition(eDefenderTypeToRun eRunType, eDefenderAimToRun eAimRun, Vec3 vDest,
                                      Vec3 vArrivalLookPos, float fHommingAngle);
    void SetActionDataToRunOfObject(eDefenderTypeToRun eRunType, eDefenderAimToRun eAimRun, const KXTransform* pTarget,
                                    Vec3 vArrivalLookPos, float fHommingAngle, Vec3 vTargetDirection);
    void SetActionDataToRunOfBall(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle);
    void SetActionDataToRunOfCommon(eDefenderTypeToRun eRunType, float fSpeed);
    virtual Vec3 SetTargetPos(Vec3 vPos);  // answers the one before
    virtual void FixedUpdateToRunOfWithBall();
    void SetActionDataToPositionRunStop();
    virtual PacketData::pd_JudgeDecision SetActionDataToTargetRunStop();
    void SetFlowActionToSlowStopRunAim();
    void SetFlowActionToSlowStopRunAimOfTuzlama();
    void SetLookToFirstRun();
    void SetLookTargetToRunning(const KXTransform* pTarget) { m_pRunInfo.m_pLookingTarget = pTarget; }
    void SetLookTargetToRunning(eDefensePosition ePosition);
    void SetLookTargetToRunning(eEnterOrder eRunner);
    void SetLookBallToRunning();
    void SetLookToBase(eBASE eBase);
    // Ticks for a straight way at one speed; without a start from where he stands, without a speed at a normal run's.
    static int GetTicToMove(Vec3 vPos, Vec3 vDest, float fSpeed);
    static int GetTicToMove(Vec3 vPos, Vec3 vDest, Vec3 vDir, float fSpeed);
    static int GetTicToMove(const KXActor* pActor, Vec3 vDest, float fSpeed);
    int GetTicToMove(Vec3 vDest, float fSpeed) const;
    int GetTicToMove(Vec3 vDest) const;
    int GetTicToMove(eBASE eBase) const;
    int GetTicToMove(eBASE eBase, float fSpeed) const;
    int GetTicToMove() const;  // the run that he is on

    // ---- who catches the ball, where and when; _CatchInfo
    virtual void OnlyCalcCatchInfo(const HitInfo* pHitInfo);
    bool IsMyCatchFlyBall() const;
    bool IsIdleForCatchBall() const { return m_pIdleInfo.IsIdleForCatchBall(); }
    struct CatchPoint {
        Vec3 vCatchPos;
        int iTicOfBall = INT32_MAX;       // until the ball is there
        int iTicOfBallCatch = INT32_MAX;  // the tick of its flight
        bool IsNone() const { return iTicOfBall == INT32_MAX || vCatchPos == Vec3{}; }
    };
    bool CanCatchNextFrame(bool bRunningCatch) const;
    void SetAnimRunToTrackingBall(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle);
    void SetAnimRunToDestBall(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle);
    void SetLookToBall(int iState);

    // ---- with which motion, and when it begins; _CatchType
    using Motion = std::optional<eStateToDefender>;
    eCatchBallHeight CorrectCatchHeightToRunSpeed(eDirection3D eDirection, eCatchBallHeight eHeight) const;

    // ---- the catch; _Catch
    void SetCatchBall(Vec3 vActorPos, bool bOut);
    void SetAnimCatchBall(eStateToDefender eMotion) { ChangeToState(eMotion, 0); }
    void PvPCatchMotion(eStateToDefender eMotion);
    void PlayEffectToCatchError();
    void PreProcessingToCatchRun(float fSlowDown, bool bKeepGoing);
    bool IsStateToSlidingCatch() const;
    bool IsStateToJumpCatch() const;
    bool IsStateToDiveCatch() const;

    // ---- which throw, and how long it takes; _Throw. Some of the choices draw.
    // Ticks until a throw that starts now arrives.
    int GetTicToThrow(Vec3 vThrowPos, eStateToDefender eThrowMotion) const;
    int GetTicToThrow(Vec3 vActorPos, Vec3 vThrowPos, eStateToDefender eThrowMotion) const;
    int GetTicToThrow(Vec3 vThrowPos);
    int GetTicToThrow(Vec3 vPos, Vec3 vThrowPos) { return GetTicActorToThrow(vPos, vThrowPos); }
    int GetTicToThrow(eBASE eBase) { return GetTicToThrow(GetPosToBase(eBase)); }
    int GetTicToThrow(eBASE eBase, eStateToDefender eThrowMotion) const {
        return GetTicToThrow(GetPosToBase(eBase), eThrowMotion);
    }
    int GetTicActorToThrow(Vec3 vActor, Vec3 vThrowPos);
    int GetTicToDefThrowOf(Vec3 vPos);  // through the receiver or the relay man

    // ---- the throw, and keeping the ball; _Release
    virtual ThrowStart SetAnimThrow(eStateToDefender eThrowMotion, Vec3 vThrowPos, eBASE eThrowBase, eThrowAim eAim,
                                    eDefensePosition eCatcher);
    ThrowStart StartThrow(const ThrowPlan& plan);  // the second half of it: nothing is drawn any more
    ThrowStart SetAnimThrowToBase(eStateToDefender eThrowMotion, eBASE eThrowBase, eThrowAim eAim,
                                  eDefensePosition eThrowCatcher);
    Vec3 ReadyToThrowCatcher(Vec3 vThrowPos, eDefensePosition eCatcher);
    void WaitAnimToThrow(eStateToDefender eThrowMotion, int iWaitTic);
    void PlayEffectToError();
    void SetAnimThrowToHold();
    void SetAnimThrowToHoldOfLerp();
    void SetAnimationInitialPosition(int iStateID);

    // ---- places to cover, to back up and to relay from; _Position
    static Vec3 GetPosToBase(eBASE eBaseID, bool bRandom = false);  // the exact point either way
    void SetAnimRunToBaseCover(eBASE eDestBase, Vec3 vArrivalLookPos, float fHommingAngle);
    void SetActionDataToRunOfBaseCover(eBASE eDestBase, Vec3 vArrivalLookPos, float fHommingAngle);
    void SetAnimRunToBaseBackUP(eBASE eBase, float fHommingAngle);
    void SetAnimRunToDefenderBackUP(eDefensePosition eBackUPDefender, float fHommingAngle);
    bool SetAnimRunToRelay(const KXTransform* pTarget, float fHommingAngle, eDefensePosition ePosition);
    Vec3 GetPosToBroadCast();  // the relay point
    void SetAnimRunToEnter(Vec3 vStartPos, Vec3 vDestPos);
    void SetAnimRunToEndGame(Vec3 vStartPos, Vec3 vDestPos);
    void SetAcionDataToPosition(Vec3 vDest, Vec3 vArrivalLookPos);

    // ---- who covers, backs up and relays; _Duty
    bool IsMyThrowCatcher() const;
    bool IsMyThrowCatcher(eBASE eBase) const { return IsThrowBase(eBase); }

    // ---- what to do with a caught ball; _Decide
    using Decision = CheckAIResultToCatchedAction;
    Decision GuideCheckAIToOutThrow();
    Decision CheckAIToTagOut(eBASE eBase);
    static int GetTicToRunnerTurn(eBASE eBase, eEnterOrder eRunner);
    float GetDistToTarget(Vec3 vTarget) const;
    static bool IsLineRunner(eBASE eBase);
    static bool IsSafeRunner(eBASE eBase);
    static eEnterOrder LinePlayer(eBASE eBase);
    static eEnterOrder MainSafePlayer(eBASE eBase);
    static eEnterOrder SafePlayer(eBASE eBase);

    // ---- carrying it out; _Act
    bool SetAnimToCatchedAction();
    void SetAnimToOutFieldCatchedAction();
    bool CheckAIToBookingThrow();  // the booked base is one to run to
    // Takes a copy: the layers mark in it what they have sent.
    virtual bool SetAnimToCatchedAction(Decision catchedAction, CatchedActionFlags flags);
    virtual ePvPJudgeDecision OutDecision(Decision& catchedAction);
    bool CatchedAction(const Decision& catchedAction, CatchedActionFlags flags);
    void ThrowOrWait(const Decision& catchedAction, bool bIdlePass);  // to the base that it names
    static constexpr float CatchUpSpeed = 1.5f;                       // of a catch that the other client has finished
    void SetCathedAction();                                           // replays what the other client has decided

    // ---- tags and rulings; _Tag
    void StandTagCheck();
    // Also for a runner who is left without a base. A client that replays waits for the other's ruling.
    virtual void RuleTagOut(eEnterOrder eRunner, eBASE eBase);
    void WaitAnimToTag(eDirection eTagDir, eBASE eBase, eEnterOrder eRunner, int iWaitTic);
    void SetAnimTag(eDirection eTagDir, eBASE eBase, eEnterOrder eRunner);
    static constexpr float TagSpeed = 1.5f;  // of the motion that tags at a base
    virtual ePvPJudgeDecision TaggingDecision();
    virtual void JudgeDecisionOfCatchBall(KXBall* pBall, Vec3 vActorPos, bool bOut, bool bBeforeBallState);
    bool OtherJudgeDecisionOfCatchBall(Vec3 vActorPos, PacketData::pd_JudgeDecision& decision);
    void SetDecision(eDecisionUnit eDecision, eEnterOrder eRunner, eBASE eBase);
    void PvPJudgeDecision(const PacketData::pd_JudgeDecision& decision);
    void PvPJudgeDecision(eEnterOrder eRunner);
    void PvPJudgeDecisionOfCatchBall(const PacketData::pd_JudgeDecision* pDecision);

    static constexpr float NoAngle = -999;  // of a run that nobody steers

    float fSuperRatio = 1;            // root motion of super dives and dash catches
    bool m_bCathchingAction = false;  // a catch is on
    bool m_bFakeCatch = false;        // he only seems to go for the ball
    bool m_bIsSelfAction = false;     // he decides for himself in this play
    eDefenderActionState m_eActionState = eDefenderActionState::IdleToWithOutBall;
    bool m_bIsSelfHUD = false;
    float m_fAnimFadeValue = 0;  // takes the place of the next change's fade
    bool m_bIsAnimPosInterpolation = false;
    CatchActionInfo m_pCatchActionInfo;
    IdleActionInfo m_pIdleInfo;
    RunActionInfo m_pRunInfo;
    ThrowActionInfo m_pThrowInfo;
    BackUpActionInfo m_pBackUpInfo;
    RelayActionInfo m_pRelayInfo;
    TagRunActionInfo m_pTagRunInfo;
    BaseTagActionInfo m_pBaseTagInfo;
    eEnterOrder m_eStandTagTargetPlayer = eEnterOrder::NONE;
    bool m_bOneCheckEffect = true;
    bool m_bRunControll = true;   // the user's controls go on after the catch
    bool m_bThrowAction = false;  // what they have booked is a throw
    bool m_bAutoBackup = false;
    float m_fThrowSpeed = 1;       // the user's throw gauge: the part of his speed
    float m_fThrowControll = 1;    // the user's throw gauge; 0 makes the throw an error
    bool m_bIdleFlyOut = false;    // under a fly ball; he will walk when it is caught
    float m_fDelayFlyOutIdle = 0;  // seconds until then
    std::shared_ptr<Tcp::PVP::C2C_ChangeCatcher> m_cbeforeChangeCatcherInfo;  // the last one sent
    int m_iThrowDelayTic = 0;
    Vec3 m_vStartDirection;                                           // when a hold began
    eStateToDefender eCtrlDefAction = eStateToDefender::Idle_Stand1;  // entered by PlayAction
    eStateToDefender eDefenderState = eStateToDefender::Idle_Stand1;  // the last one asked for

protected:
    // The handlers of the states, and what only they and the derived classes ask.

    // ---- states
    eStateToDefender GetNowState() const;  // Idle_Stand1 in a state of a position's own

    // ---- waiting
    void GetAnimIdleToCatcher();
    void GetAnimIdleToStretch();
    void GetAnimIdleToTagToch();
    void GetAnimIdleToDefault();
    bool OnFxiedUpdateToCommon(int iStateID);
    bool FlowActionToIdle(int iStateID);
    virtual void OnExitAnimToPitcher(int /*iStateID*/, int /*iFrame*/) {}  // only the pitcher has an aura to change
    virtual void OnEnterIdleOfWithOutBall(int iStateID, int iFrame);
    void OnFixedUpdateToIdleOfWithBall(int iStateID);
    void OnFixedUpdateToIdleAfterError(int iStateID);
    void OnEndAnimToChangeIdle(int iStateID, int iFrame);
    void OnEndAnimToSetAnimIdle(int iStateID, int iFrame);
    void OnEndAnimToSetChangeIdle01(int iStateID, int iFrame);
    void OnEndAnimToSetChangeIdle02(int iStateID, int iFrame);

    // ---- the ball
    bool IsWhoCatchBall() const;
    bool IsBallState(eBallState eState) const;
    bool CheckExceptionToTrackingBall();
    bool IsNowMyThrowCatcher() const;
    virtual eDefensePosition ChangeCatcher(bool bStartThrow, bool bPass,
                                           int iChangeCatcher);  // hands a stray throw over
    void ChangeCatcher(bool bStartThrow, bool bPass, eDefensePosition eCatcher, int iChangeCatcher);
    void ExcuteSoundEffect_Catch();
    static bool IsPvPAttack();  // the other client decides what these fielders do
    static float CalculateYaw(Vec3 vDirection);

    // ---- running
    void ChangeToRunAni(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle, eDefenderTypeToRun eRunType);
    float GetRunSpeedToRunType(eDefenderTypeToRun eRunType) const;
    float GetRevisionToRunSpeed(float fSpeed) const;
    eDefenderTypeToRun GetRunTypeToSpeed(float& fSpeed, float fAngle, bool bSlowRun) const;
    float GetRevisionMyRunSpeedForYou(Vec3 vDest, Vec3 vMyPos, float fMySpeed, Vec3 vYouPos, Vec3 vYouDirection,
                                      float fYouSpeed) const;
    static const DefenderRun& GetAnimFuncToRun(eDefenderTypeToRun eRunType);
    std::optional<eStateToDefender> CheckRunMotionToDirection() const;
    virtual void OnFixedUpdateToRun(int iStateID);
    bool CheckExceptionToRunAction() const;
    virtual void FixedUpdateToRunOfWithOutBall();
    virtual void OnRunAimEnded() {}
    virtual void OnCatchMotionChosen(eStateToDefender /*motion*/) {}
    void FixedUpdateRemainderToRunOfWithOutBall();
    bool RunningToPosition(float fSpeedRatio);  // true when he has arrived
    bool RunningToTarget(bool bTagTouch = false);
    Vec3 GetPosToChangeRunPos(Vec3 vTargetPos);
    bool CheckAIToEndRunAim();
    bool CheckToEndRunAnimOfCoverToBase() const;
    bool CheckToEndRunAnimOfBroadCast() const;
    bool CheckToEndRunAnimOfBaseBackUp();
    bool CheckToEndRunAnimOfDefenderBackUp();
    eDefenderAimToWait GetIdleAimToRunStop() const;
    bool FlowActionToChangeRunAim(int iStateID);
    bool FlowActionToSpeedDownOfWalk(int iStateID);
    bool FlowActionToDeltaTimeTo1s(int iStateID);
    Vec3 GetPosToLineDirection(Vec3 vDirection) const;
    Vec3 GetPositionToBall() const;
    void OnEnterRunEffectCheck(int iStateID, int iFrame);
    void OnEnterRunEffectStopCheck(int iStateID, int iFrame);
    void OnEnterAniRun(int iStateID, int iFrame);
    void OnEnterWalk(int iStateID, int iFrame);
    bool IsInDistanceToDest(Vec3 vTarget) const;
    bool IsInDistanceToDest(Vec3 vTarget, float fDistOffset) const;
    static bool IsInDistanceToDest(Vec3 vDefenderPos, Vec3 vTarget);
    static bool IsInDistanceToDest(Vec3 vDefenderPos, Vec3 vTarget, float fLen) {
        return Distance(vDefenderPos, vTarget) < fLen;
    }

    // ---- who catches the ball, where and when
    void CalcCatchInfo(const HitInfo* pHitInfo, int iBallLeftFrame, CatchSearch search);
    void CalcCatchInfo(CatchSearch search);  // the current ball
    void CalcCatchInfo_To_SimulBall();
    void CalcCatchError();
    bool IsCatchError();
    bool IsDelayCatch();
    bool IsInFieldFly() const;
    bool IsHardCatchBall() const;
    int GetJumpTic() const;
    bool IsMyCatchBallToFirster();  // a fielder who only seems to is noted as one
    bool CheckExceptionToCatchBall();
    bool IsWaitToTrackingBall();
    bool IsCatchBallOfTic(int iBallTic) const;
    CatchPoint GetCatchBallInfo() const;
    bool IsCatchBallOfInDist(const BasicBallInfo& info) const;
    bool CheckDelayCatch(eCatchBallHeight eHeight) const;
    Vec3 CheckAIToTrackingBall(bool bCheckWait);  // where to go for the ball; zero: nowhere
    bool CheckToEndRunAnimOfTrackingBall();

    // ---- with which motion, and when it begins
    Motion CheckAIToCatchMotion();
    Motion CheckCatchBallToRunning();
    Motion CheckCatchBallToIdle();
    eDirection3D GetDirection3DToCatchPos(Vec3 vCatchPos) const;
    eCatchBallHeight GetHeightToCatchPos(Vec3 vCatchPos) const;
    eDirection GetBaseCatchDirection(Vec3 vCatchPos) const;
    Motion GetMotionIDToRunCatchBall(eDirection3D eCatchXZ, eCatchBallHeight eCatchHeight, Vec3 vCatchPos) const;
    bool IsCatchTypeToJumpCatch(eCatchBallHeight eHeight, bool bSkillCheck) const;
    bool IsCatchTypeToKip(eDirection3D eDirection, eCatchBallHeight eHeight, bool bSkillCheck) const;
    bool IsCatchTypeToDiveRoll(eDirection3D eDirection, eCatchBallHeight eHeight, bool bSkillCheck) const;
    bool IsCatchTypeToSuperDiveCatch(eDirection3D eDirection, eCatchBallHeight eHeight, Vec3 vCatchPos) const;
    bool IsCatchTypeToDashCatch(eDirection3D eDirection, eCatchBallHeight eHeight) const;
    bool IsCatchTypeToSliding(eDirection3D eDirection, eCatchBallHeight eHeight, Vec3 vCatchPos) const;
    bool IsCatchTypeToShortSliding(eDirection3D eDirection, eCatchBallHeight eHeight, Vec3 vCatchPos) const;
    Motion GetStateToCatchOfRunFront(eCatchBallHeight eHeight) const;
    Motion GetStateToCatchOfRunForehand(eCatchBallHeight eHeight, Vec3 vCatchPos) const;
    Motion GetStateToCatchOfRunBackhand(eCatchBallHeight eHeight, Vec3 vCatchPos) const;
    Motion GetStateToCatchOfRunLookback(eCatchBallHeight eHeight) const;
    Motion GeStateToCatchOfIdle(Vec3 vCatchPos, bool bIsUp) const;
    Motion GetStateToCatchOfBase1(Vec3 vCatchPos, bool bIsUp) const;
    Motion GetStateToAvoidBallOfPitcher(Vec3 vCatchPos) const;
    bool IsCatchBase1OfThrowBall() const;
    static bool IsInCatchBall(Vec3 vPos, Vec3 vBallPos);
    static bool IsHardCatch(eStateToDefender eState);
    static bool IsInGround(Vec3 vPos);
    static bool IsStateActionDelayCheck(eStateToDefender eState);
    int GetFrameToCatchReady(eStateToDefender eState) const;  // until the ball is in the glove
    int GetFixedTicToCatchReady(eStateToDefender eState) const;
    int GetMaxFrameToCatchReady() const { return GetFrameToCatchReady(eStateToDefender::DiveCatch_Forehand); }

    // ---- the catch
    virtual bool CheckAIToCatchBall(bool bRunningCatch);
    bool IsCatchBall(bool bRunningCatch);
    bool CheckAIToCatchError();
    virtual void BlameForFumble();
    bool CheckAIToNotCatch();
    bool IsStateToStandCatch() const;
    bool IsStateToLowCatch() const;
    bool IsStateToFlyOutWalkCatch(bool bFlyOutCheck) const;
    void OnEnterCatchAni(int iStateID, int iFrame);
    void OnEnterHighCatchAni(int iStateID, int iFrame);
    void OnEnterKipCatchAni(int iStateID, int iFrame);
    void OnEnterSuperCatchAni(int iStateID, int iFrame);
    void OnEnterDashCatchReadyAni(int iStateID, int iFrame);
    void OnEnterDashCatchAni(int iStateID, int iFrame);
    void OnEnterHighJumpCatchAni(int iStateID, int iFrame);
    void OnEnterHighJumpCatchDownAni(int iStateID, int iFrame);
    void OnEnterPassingBall(int iStateID, int iFrame);
    void OnEnterFlyCatch(int iStateID, int iFrame);
    void OnEnterBallCatchWait(int iStateID, int iFrame);
    void OnExitRunPassingCatch(int iStateID, int iFrame);
    void OnChangeAnimToCatch(int iStateID, int iFrame);
    void OnChangeAnimToSlidingCatch(int iStateID, int iFrame);
    void OnFixedUpdateToStandCatch(int iStateID);
    void OnFixedUpdateTo1BaseStandCatch(int iStateID);
    void OnFixedUpdateToSlidingCatch(int iStateID);
    void OnFixedUpdateToDiveCatch(int iStateID);
    void OnFixedUpdateToShortSlidingCatch(int iStateID);
    void OnFixedUpdateToFrontJump(int iStateID);
    void OnFixedUpdateToSideJump(int iStateID);
    void OnFixedUpdateToFenveJumpCatch(int iStateID);
    void OnFixedUpdateToLookbackCatch(int iStateID);
    void OnFixedUpdateToDiveRollCatch(int iStateID);
    void OnFixedUpdateToDiveRollLowCatch(int iStateID);
    void OnFixedUpdateToKneeSlidingCatch(int iStateID);
    void OnFixedUpdateToSuperDiveCatch(int iStateID);
    void OnFixedUpdateToSuperDiveCatchOut(int iStateID);
    void OnFixedUpdateToDashCatch(int iStateID);
    void OnFixedUpdateToDashCatchOut(int iStateID);
    void OnFixedUpdateToRunCatch(int iStateID);
    void OnFixedUpdateToRunHandCatch(int iStateID) { OnFixedUpdateToRunCatch(iStateID); }
    void OnFixedUpdateToRunPassingCatch(int iStateID);
    void OnFixedUpdateToJumpCatch(int iStateID);
    void OnFixedUpdateToFrontHighJump(int iStateID, int iFrame);
    void OnFixedUpdateToSideHighJump(int iStateID, int iFrame);
    void OnFrameUpdateToSliding(int iStateID, int iFrame);
    void OnFrameUpdateToDive(int iStateID, int iFrame);
    void OnFrameUpdateToDiveRoll(int iStateID, int iFrame);
    void OnFrameUpdateToAcrobaticCatch(int iStateID, int iFrame);
    void OnFrameUpdateToHiJumpWithAnimation(int iStateID, int iFrame);
    void OnFrameUpdateToJumpCatchDown(int iStateID, int iFrame);
    void OnEndAnimToCatch(int iStateID, int iFrame);
    void OnEndAnimToSlidingCatch(int iStateID, int iFrame);
    void OnEndAnimSuperCatch(int iStateID, int iFrame);
    void OnEndAnimSuperCatchOut(int iStateID, int iFrame);
    void OnEndAnimDashCatch(int iStateID, int iFrame);
    void OnEndAnimDashCatchOut(int iStateID, int iFrame);
    void OnEndAnimToDashCatch(int iStateID, int iFrame);
    void OnEndAnimToFenceJumpCatch(int iStateID, int iFrame);
    void OnEndAnimToSkillJumpCatch(int iStateID, int iFrame);
    void OnEndAnimToJumpCatchStand(int iStateID, int iFrame);

    // ---- which throw, and how long it takes
    eThrowDist GetThrowDistID(Vec3 vThrowPos) const;
    eThrowDirection GetThrowDirectionID(Vec3 vThrowPos) const;
    static eThrowGroup GetStateGroupToThrow(eStateToDefender eMotion);
    static bool IsThrowGroupAToCatch(eStateToDefender eMotion) {
        return GetStateGroupToThrow(eMotion) == eThrowGroup::ThrowA;
    }
    static bool IsThrowGroupBToCatch(eStateToDefender eMotion) {
        return GetStateGroupToThrow(eMotion) == eThrowGroup::ThrowB;
    }
    static bool IsThrowGroupCToCatch(eStateToDefender eMotion) {
        return GetStateGroupToThrow(eMotion) == eThrowGroup::ThrowC;
    }
    static bool IsThrowGroupDToCatch(eStateToDefender eMotion) {
        return GetStateGroupToThrow(eMotion) == eThrowGroup::ThrowD;
    }
    static bool IsThrowGroupEToCatch(eStateToDefender eMotion) {
        return GetStateGroupToThrow(eMotion) == eThrowGroup::ThrowE;
    }
    Motion GetStateToThrow(Vec3 vThrowPos);  // from the current state, skills included
    Motion GetStateToThrow(Vec3 vThrowPos, eStateToDefender eState);
    Motion GetStateOfThrowDashCatchTo(eStateToDefender eState, Vec3 vThrowPos) const;
    Motion GetStateOfThrowAcrobaticCatchTo(eStateToDefender eState) const;
    Motion GetStateOfThrowGroupATo(Vec3 vThrowPos);
    Motion GetStateOfThrowRunningTo(eStateToDefender eState, Vec3 vThrowPos) const;
    static Motion GetStateOfThrowGroupETo(eStateToDefender eState);
    bool IsSlowRunningThrow(Vec3 vThrowPos);
    bool IsNormalRunningThrow(Vec3 vThrowPos);
    static eStateToDefender GetStateToSwitchThrowOf9hAnd3h(eStateToDefender eMotion);
    static eStateToDefender GetBaseThrowMotion(eStateToDefender eMotion);
    static bool IsThrowGroupA(eStateToDefender eMotion);
    static bool IsThrowGroupE(eStateToDefender eMotion);
    static bool IsSkillThrow(eStateToDefender eMotion);
    static bool IsThrowState(eStateToDefender eThrowMotion);
    bool IsThrowState() const { return IsThrowState(GetNowState()); }
    int GetFrameToThrow(eStateToDefender eMotion, bool bRatio) const;
    int GetMaxFrameToThrowReady() const;
    int GetThrowWaitTic(eDefensePosition eCatcher, Vec3 vBasePos,
                        eStateToDefender eThrowMotion);  // may stop who covers the base
    int GetThrowWaitTic(eDefensePosition eCatcher, eBASE eBase, eStateToDefender eThrowMotion) {
        return GetThrowWaitTic(eCatcher, GetPosToBase(eBase), eThrowMotion);
    }
    static int GetThrowTicToMove(Vec3 vPos, Vec3 vDest, float fSpeed);
    int GetThrowWaitTicForCurrentState() const;
    float GetThrowHighToThrowDist2(Vec3 vThrowPos) const;
    static float GetDistToBallThrowing();

    // ---- the throw, and keeping the ball
    virtual bool IsRealThrow(const CheckAIResultToCatchedAction& catchedAction);
    void OnTimeEventToThrow(Tracked* pSender, const KXEventArgs* vArgs);
    bool CheckExceptionToThrow() const;
    void ExcuteSoundEffect_Throwing(eThrowDist eDist);
    bool IsExceptionToPlaySoundThrowing() const {
        return IsState(eStateToDefender::FielderR_Skill_Zef_JumpCatch_Throw);
    }
    Motion GetAnimThrowToHold() const;
    Motion GetAnimThrowToHoldOfLerp() const;
    void OnEnterThrowBallAni(int iStateID, int iFrame);
    void OnEnterSkill_Brannoch(int iStateID, int iFrame);
    void OnEnterDashCatch_Throw(int iStateID, int iFrame);
    void OnEnterRunnigHandThrow_Low(int iStateID, int iFrame);
    void OnEnterThrowBallAniForTeo(int iStateID, int iFrame);
    void OnEnterJumpCatchThrow(int iStateID, int iFrame);
    void OnEnterJumpCatchThrowAni(int iStateID, int iFrame);
    void OnEnterRunEffectCheckForJumpCatchThrow(int iStateID, int iFrame);
    void OnEnterType01(int iStateID, int iFrame) { OnEnterHold(iStateID, iFrame); }
    void OnEnterType02(int iStateID, int iFrame) { OnEnterHold(iStateID, iFrame); }
    void OnEnterType03(int iStateID, int iFrame) { OnEnterHold(iStateID, iFrame); }
    void OnEnterType04(int iStateID, int iFrame) { OnEnterHold(iStateID, iFrame); }
    void OnEnterType05(int iStateID, int iFrame) { OnEnterHold(iStateID, iFrame); }
    void OnFrameUpdateToThrow(int iStateID, int iFrame);
    void OnFrameUpdateToHandThrow(int iStateID, int iFrame);
    void OnFrameUpdateAcrobaticCatch_Throw(int iStateID, int iFrame);
    void OnFrameUpdateToThrowWithRotate(int iStateID, int iFrame);
    void OnFrameUpdateDashCatch_Throw(int iStateID, int iFrame);
    void OnFrameUpdateToHiJumpThrowWithAnimation(int iStateID, int iFrame);
    void OnFrameUpdateToRunJumpCatchThrow(int iStateID, int iFrame);
    void OnFreamUpdateToHoldType01(int iStateID, int iFrame) { OnFrameUpdateToHold(iStateID, iFrame); }
    void OnFreamUpdateToHoldType02(int iStateID, int iFrame) { OnFrameUpdateToHold(iStateID, iFrame); }
    void OnFreamUpdateToHoldType03(int iStateID, int iFrame) { OnFrameUpdateToHold(iStateID, iFrame); }
    void OnFreamUpdateToHoldType04(int iStateID, int iFrame) { OnFrameUpdateToHold(iStateID, iFrame); }
    void OnFreamUpdateToHoldType05(int iStateID, int iFrame) { OnFrameUpdateToHold(iStateID, iFrame); }
    void OnFixedUpdateToHold(int iStateID);
    void OnFixedUpdateToHighJumpThrowWithAnimation(int iStateID);
    void OnEndAnimToSetAnimThrow(int iStateID, int iFrame) { OnEndAnimToSetAnimIdle(iStateID, iFrame); }
    void OnEndAnimSkill_Brannoch(int iStateID, int iFrame);
    void OnEndAnimDashCatch_Throw(int iStateID, int iFrame);
    void OnEndAnimRunnigHandThrow_Low(int iStateID, int iFrame) { OnEndAnimToSetAnimIdle(iStateID, iFrame); }
    void OnEndAnimToTavishThrow(int iStateID, int iFrame);
    void OnEndAnimToTavishThrowAfter(int iStateID, int iFrame);
    void OnEndAnimToRunHold(int iStateID, int iFrame);
    void m_OnExitRunnigHandThrow_Low(int iStateID, int iFrame);
    void OnExitRunEffectCheckForJumpCatchThrow(int iStateID, int iFrame);

    // ---- places to cover, to back up and to relay from
    eBASE GetCoverBase() const;  // the base that he stands on
    Vec3 GetPosToBaseBackUP(eBASE eBase) const;
    Vec3 GetPosToDefenderBackUP(eDefensePosition ePosition) const;
    static Vec3 GetPositionToRunTarget(eDefensePosition eDefPos);
    static eStateToDefender GetStateToRunTypeOfEndGame();  // drawn
    bool IsMyOrder(eDefensePosition eDefPos) const { return GetDefensePos() == eDefPos; }

    // ---- who covers, backs up and relays
    bool CheckAIToBaseCover(eBASE eBase);
    bool CheckExceptionToBaseCover(eBASE eBase);
    bool CheckAIToBaseBackUp(eBASE eBase);
    static KXActionDefender* GetDefenderToInBase(eBASE eBase);
    static KXActionDefender* GetDefenderToRunCoverBase(eBASE eBase);
    bool IsThrowBase(eBASE eBase) const { return m_pThrowInfo.m_eThrowBase == eBase; }
    bool CheckAIToRelay() const;
    bool IsRelaying();
    static bool IsRundown(eBASE eBase);

    // ---- what to do with a caught ball
    Decision CheckAIToCatchedAction();
    Decision CheckAIIdleOfWithBallToCatchedAction();
    Decision CheckAIToNotTagRunCatchedAction();
    std::optional<Decision> CheckAIToTuzlamaAction();
    Decision CheckToTagRunOfThrow();
    Decision CheckAIToRunningTag();
    Decision CheckAIToBaseTag(eBASE eBase);
    Decision CheckAIToBookingThrow(eBASE eBase);
    Decision CheckAIToOutThrow();
    Decision CheckAIToForceOutOfNear();
    Decision CheckAIToForceOut(eBASE eBase);
    Decision CheckAIToEngGameHomeThrow(bool bOutCheckPass);
    Decision CheckAIToOverRun();
    Decision CheckAIToOverRun(eBASE eBase);
    Decision CheckAIToOverRunAdd(eBASE eBase);
    Decision CheckAIToCheckPlay();
    Decision CheckAIToCheckPlay(eBASE eBase) { return CheckAIToOverRun(eBase); }
    Decision CheckAIToOverRunOfOutField(bool bForceRelay);
    Decision CheckAIToOutFieldRunOfIn();
    bool GetAutoCatchedAction();  // counts the throw delay down at every call
    bool GetAutoCatchedActionToCheckPlay();
    bool CheckExceptionToCatchedAction() const;
    static bool CheckExceptionToFoulCatchedAction();
    static eEnterOrder GetRunnerToForceOut(eBASE eBase);
    static eEnterOrder GetRunnerToForceOutOfFlyOut(eBASE eBase);
    static eEnterOrder GetRunnerToForceOutOfNoFly(eBASE eBase);
    static KXActionHitter* GetRunnerToTag(eBASE eBase, int& iTicRunner, bool bStopCheck);
    static KXActionHitter* GetRunnerToTagLeft(eBASE eBase);
    static KXActionHitter* GetRunnerToTagRight(eBASE eBase);
    static bool IsTagBase(eBASE eBase);
    static KXActionDefender* GetDefenderToBaseCover(eBASE eBase);
    static KXActionDefender* GetDefenderToCatcherOfTagRunThrow(Vec3 vRunnerPos, Vec3 vRunnerTarget);
    bool IsOppositeDirection(const KXActionHitter* pRunner) const;
    bool CheckExceptionToTagRun() const;
    bool CheckToEndRunAnimOfTagRun() const;
    KXActionDefender* GetBroadCaster();
    eBASE GetOverRunThrowBaseToRunner() const;
    eBASE GetOverRunThrowBaseToRunner12() const;
    eBASE GetOverRunThrowBaseToRunner13() const;
    eBASE GetOverRunThrowBaseToRunner23() const;
    static KXActionHitter* GetRunnerAction(eEnterOrder eRunner);
    bool IsSameOrder(const KXAction* pAction) const;
    bool IsSameOrder(const KXActor* pActor) const;
    static KXActionDefender* GetDefenderToActor(const KXActor* pActor);
    static eBASE GetBaseToOverRun();
    static eBASE GetBaseToFirstRuningRunner();
    static bool IsFlyOutRun(int iRun) { return iRun >= 31 && iRun <= 34; }

    // ---- carrying it out
    virtual bool IsNotThrow(const Decision& catchedAction, bool bIdlePass);

    // ---- tags and rulings
    void OnTimeEventToTouch_L(Tracked* pSender, const KXEventArgs* pArgs);
    virtual void OnFixedUpdateToStandTagTouch(int iStateID);
    virtual void OnFixedUpdateToTagTouch(int iStateID);
    void OnEndTagTouch(int iStateID, int iFrame);
    void OnTimeEventToTag(Tracked* pSender, const KXEventArgs* pArgs);
    void OnFrameUpdateBaseTag(int iStateID, int iFrame);
    void OnEndAnimToBaseTag(int iStateID, int iFrame);
    virtual void OnFixedUpdateToBaseTagging(int iStateID);
    bool CheckExcetionBaseTagging();
    bool CheckExceptionToBaseTag() const;
    bool IsInDistanceToBaseTag(Vec3 vPos) const;
    static int GetMaxFrameToTaggin() { return 9; }
    static int GetMinFrameToTaggin() { return 5; }
    bool CheckFlyOut(KXBall* pBall, bool bOut, bool bBeforeBallState, PacketData::pd_JudgeDecision& decision);
    void ExcuteSoundReferee(eDecisionUnit eDecision);
    static eJudge GetJudgeType(eBASE eBase);

private:
    bool MayHandOver(bool bStartThrow, bool bPass) const;
    void StandWithBall(float fFadeValue);
    eStateToDefender WalkToBound() const;
    // Checks of a caught ball. "Open": nothing is decided and no throw is held back.
    static bool IsOpen(const Decision& decision) { return !decision.bCheckOK && !decision.bThrowWait; }
    bool MustRelay(eBASE eBase) const;  // too far for a throw by himself
    bool DecideBooking(Decision& decision);
    Decision KeepBall(Decision decision) const;
    Motion MotionTo(Vec3 vThrowPos);  // none, with an error line, when no motion fits
    // The first form chooses the motion; false when none fits.
    bool AimAt(Decision& decision, eBASE eBase, eThrowAim eAim, const KXActionDefender* pReceiver);
    static void AimAt(Decision& decision, eBASE eBase, eThrowAim eAim, const KXActionDefender* pReceiver,
                      eStateToDefender eMotion);
    bool ForceByHimself(Decision& decision, eBASE eBase, eEnterOrder eRunner) const;
    static KXActionHitter* RunnerToForce(eBASE eBase, eEnterOrder& eRunner);
    Decision PunishOverRun(eBASE eBase);
    Decision OverRunOrRelay();  // the throw at a runner who goes too far, over the relay man when it is a long one
    eBASE FindOverRun(std::span<const OverRunRow> rows) const;
    bool ForcePass(const std::vector<eBASE>& listBase, Decision& best, bool bLaterWins);  // true: certain
    bool TagPass(const std::vector<eBASE>& listBase, Decision& last, bool bStopAtWait);
    Decision OutByOutCount(const std::function<bool()>& pMayForce);
    void ActivateThrowSkills(bool bAcrobaticAsks);
    void Apply(const PacketData::pd_JudgeDecision& decision);  // a ruling: the umpire's books, then what is seen
    void MeetRuling(eEnterOrder eRunner, const PacketData::pd_JudgeDecision* pLocal);
    bool EnterFrom(Vec3 vStartPos, Vec3 vDestPos);  // shows him there; false when he stays where he is
    void KeepShadowOnGround();

    void SetActionDataToRunOfBall(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle, eDefenderTypeToRun eRunType);
    Vec3 GetArrivalLook() const;
    float GetRunSpeedRatio();   // what skills add to a run to a point
    bool IsStrayThrow() const;  // thrown, and one to run after

    Vec3 WayOfMotion(eStateToDefender eMotion) const;  // on which the whole clip carries him
    bool DashesTo(const HitFlyHistory& history, const SkillData& dash, int iBall, int iNeed);
    std::optional<bool> PeerHardCatch() const;
    bool MayDive() const;
    bool IsReadyToDive() const;
    bool MaySlide(eCatchBallHeight eHeight) const;
    Motion StandingCatch(Vec3 vCatchPos, bool bIsUp, bool bBase1) const;

    bool BeginCatch(bool bRunning);  // with the motion that is due now; false: none is
    bool IsErrorByBatter(bool bInfielder);
    void ShowSkillOfThrower(eDefensePosition eThrower, Vec3 vThrowPos);
    void RunOn(float fSpeedRatio);
    void RunToCatch(float fSlowDown);
    void RollToCatch(int iLastTic, int iTurnTic);
    bool CatchIfReached();
    void StandCatch(Vec3 vActorPos);
    bool ActOnCaughtBall();
    void EndOfCatch(bool bHold);
    void JumpArc(float fPart);
    Quat TurnOfMotion() const;
    void PlaceOnMotion(int iStateID, int iFrame);
    void StopMotionAtObstacle(int iStateID);

    bool MayThrowOnRun() const;
    bool IsThrowError(const KXActionDefender& catcher, eBASE eThrowBase, float fDist);
    void Stray(ThrowAimed& aim, const KXActionDefender& catcher, eBASE eThrowBase);
    ThrowAimed AimOfThrow(Vec3 vCatchPos, KXActionDefender* pCatcher, eBASE eThrowBase, float fRatio);
    float ThrowSpeedOf(Vec3 vThrowPos, eDefensePosition eCatcher, float fRatio);
    void ReleaseBall();
    void TurnToCatcher(Vec3 vFrom, int iFrame, int iRelease);
    void OnEnterHold(int iStateID, int iFrame);
    void OnFrameUpdateToHold(int iStateID, int iFrame);

    BaseTagActionInfo m_pNextBaseTag;  // due when its wait is over
    int m_iSlowStopTic = -1;           // when he began to walk on at the end of a run
};
