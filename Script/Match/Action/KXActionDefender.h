#pragma once
// A fielder: he foresees where he can catch the ball, runs there, catches or fumbles it, tags, throws or keeps it, and
// covers and backs up the others meanwhile. Catcher, pitcher and the other positions add their own duties.
// His choices are classes of their own: CatchChoice (with which motion he catches), ThrowChoice (with which he throws,
// and how long it takes) and HeldBallChoice (what he does with the ball).
//
// Sources by duty: KXActionDefender.cpp (a play's start and end, waiting), _Run, _CatchInfo (who catches where),
// _Catch, _Release (throws), _Position, _Duty, _Act (carries decisions out), _Tag.
#include "Script/Match/Action/DefenderRecords.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/States/DefenderRuns.h"

class KXActionHitter;
class KXBall;
class KXTeam;
struct BasicBallInfo;
struct HitFlyHistory;
struct HitInfo;
struct SkillData;
namespace PacketData {
struct pd_JudgeDecision;
}
namespace Tcp::PVP {
struct C2C_ChangeCatcher;
}

class KXActionDefender : public KXAction {
public:
    using Decision = CheckAIResultToCatchedAction;
    using Motion = std::optional<eStateToDefender>;
    static constexpr float NoAngle = -999;  // of a run that nobody steers

    KXActionDefender();
    ~KXActionDefender() override;

    // ---- a play
    virtual void SetStealPlay();
    virtual void SetCheckPlay();
    virtual void SetPitchErrorPlay();
    virtual void SetHitsDefendding();
    virtual void SetHitsDefendding_To_SimulBall();
    virtual void SetHitsErrorPlay();
    virtual void SetHitsDefendding_AIPvP();
    // Also notes by player: a hard catch, an error, a late catch.
    virtual void SetHitsDefendding_PvP(OrderedMap<int64_t, std::vector<std::optional<bool>>>& dicHardCatch);
    virtual void OnlyCalcCatchInfo(const HitInfo* pHitInfo);
    virtual void SetStopDefendding();
    virtual void SetStopDefenddingToNoIdle();
    void SetSelfAction(bool bSelfAction) { m_bIsSelfAction = bSelfAction; }
    void InitDefenderValue();

    // ---- standing and running
    void SetAnimIdle(eDefenderAimToWait eAim);
    void StopMove();
    // A run is started once and then steered on every tick.
    void SetAnimRunToPosition(eDefenderTypeToRun eRunType, eDefenderAimToRun eAimRun, Vec3 vDest, Vec3 vArrivalLookPos,
                              float fHommingAngle, float fAngel);  // NoAngle, or that of a manual control
    void SetFlowActionToSlowStopRunAim();
    void SetAnimRunToEnter(Vec3 vStartPos, Vec3 vDestPos);
    void OnCtrlEventToEnterFromDougOut();
    void SetAnimRunToEndGame(Vec3 vStartPos, Vec3 vDestPos);
    void SetAcionDataToPosition(Vec3 vDest);  // at once, without a run
    // Ticks for a straight way at one speed; without a start from where he stands, without a speed at a normal run's.
    static int GetTicToMove(Vec3 vPos, Vec3 vDest, float fSpeed);
    static int GetTicToMove(Vec3 vPos, Vec3 vDest, Vec3 vDir, float fSpeed);
    static int GetTicToMove(const KXActor* pActor, Vec3 vDest, float fSpeed);
    int GetTicToMove(Vec3 vDest, float fSpeed) const;
    int GetTicToMove(Vec3 vDest) const;
    int GetTicToMove(eBASE eBase) const;
    int GetTicToMove(eBASE eBase, float fSpeed) const;
    int GetTicToMove() const;  // the run that he is on
    float GetDistToTarget(Vec3 vTarget) const;
    static Vec3 GetPosToBase(eBASE eBaseID, bool bRandom = false);  // the exact point either way
    Vec3 GetPosToBroadCast();                                       // the relay point

    // ---- the ball
    bool IsHaveBall() const;
    bool IsMyCatchFlyBall() const;
    bool IsMyThrowCatcher() const;
    void SetCatchBall(Vec3 vActorPos, bool bOut);
    bool SetAnimToCatchedAction();  // after the catch, as the user has booked it
    void SetAnimToOutFieldCatchedAction();
    // Takes a copy: the layers mark in it what they have sent.
    virtual bool SetAnimToCatchedAction(Decision catchedAction, CatchedActionFlags flags);
    void SetCathedAction();  // replays what the other client has decided
    ThrowStart SetAnimThrowToBase(eStateToDefender eThrowMotion, eBASE eThrowBase, eThrowAim eAim,
                                  eDefensePosition eThrowCatcher);
    ThrowStart StartThrow(const ThrowPlan& plan);  // with all chance decided
    Vec3 ReadyToThrowCatcher(Vec3 vThrowPos, eDefensePosition eCatcher);
    void ChangeCatcher(bool bStartThrow, bool bPass, eDefensePosition eCatcher, int iChangeCatcher);
    // Also for a runner who is left without a base. A client that replays waits for the other's ruling.
    virtual void RuleTagOut(eEnterOrder eRunner, eBASE eBase);
    void PvPJudgeDecisionOfCatchBall(const PacketData::pd_JudgeDecision* pDecision);

    // ---- states
    std::span<const StateRow> States() const override;  // every fielder's; a position adds its own when it overrides
    void SetActionTable() override;
    using KXAction::ChangeToState;
    void ChangeToState(eStateToDefender eState, float fFadeValue);  // a skill may put its own motion in the place
    using KXAction::IsState;
    bool IsState(eStateToDefender eState) const { return m_iStateID == static_cast<int>(eState); }
    eStateToDefender GetNowState() const;  // Idle_Stand1 in a state of a position's own
    bool IsStateToImmediatelyMotion() const;
    bool IsStateToRun() const;
    bool IsStateToIdle() const;
    bool IsStateToSlidingCatch() const;
    bool IsStateToJumpCatch() const;
    bool IsStateToDiveCatch() const;
    bool IsLeftHand() const;
    bool IsRightHand() const;
    void ChangeThrowingDirection(eDirection eDir);
    eDefensePosition GetDefensePos() const;  // where he plays just now

    float fSuperRatio = 1;            // root motion of super dives and dash catches
    bool m_bCathchingAction = false;  // a catch is on
    bool m_bFakeCatch = false;        // he only seems to go for the ball
    bool m_bIsSelfAction = false;     // he decides for himself in this play
    eDefenderActionState m_eActionState = eDefenderActionState::IdleToWithOutBall;
    bool m_bIsSelfHUD = false;
    float m_fAnimFadeValue = 0;  // takes the place of the next change's fade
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
    bool m_bRunControll = true;    // the user's controls go on after the catch
    bool m_bThrowAction = false;   // what they have booked is a throw
    float m_fThrowSpeed = 1;       // noted from the user's throw gauge; his throws are as fast without it
    float m_fThrowControll = 1;    // the user's throw gauge; 0 makes the throw an error
    bool m_bIdleFlyOut = false;    // under a fly ball; he will walk when it is caught
    float m_fDelayFlyOutIdle = 0;  // seconds until then
    std::shared_ptr<Tcp::PVP::C2C_ChangeCatcher> m_cbeforeChangeCatcherInfo;  // the last one sent
    int m_iThrowDelayTic = 0;

    // ---- what the classes of his choices ask
    struct CatchPoint {
        Vec3 vCatchPos;
        int iTicOfBall = INT32_MAX;       // until the ball is there
        int iTicOfBallCatch = INT32_MAX;  // the tick of its flight
        bool IsNone() const { return iTicOfBall == INT32_MAX || vCatchPos == Vec3{}; }
    };
    CatchPoint GetCatchBallInfo() const;
    bool IsCatchBallOfTic(int iBallTic) const;
    bool CheckExceptionToCatchBall();
    bool CheckDelayCatch(eCatchBallHeight eHeight) const;
    bool IsStrayThrow() const;  // thrown, and one to run after
    bool IsBallState(eBallState eState) const;
    static bool IsPvPAttack();  // the other client decides what these fielders do
    float GetRunSpeedToRunType(eDefenderTypeToRun eRunType) const;
    eBASE GetCoverBase() const;  // the base that he stands on
    static KXActionDefender* GetDefenderToRunCoverBase(eBASE eBase);
    static constexpr float TagSpeed = 1.5f;  // of the motion that tags at a base

protected:
    // The handlers of the states, and what only they and the derived classes ask.

    virtual void SetActionTableToOverride() {}

    // ---- waiting
    void SetAnimIdleToStand();
    void SetNotAnimIdleToStand();
    void SetAnimIdleToDefense();
    void SetAnimIdleToRelayStand();
    void SetAnimIdleToStandOfWithBall();
    void SetAnimIdleToStandOfWithBall_NotHoldType();
    void SetAnimIdleToStandOfWithBallPvP();
    void SetAnimIdleToStandOfAfterError();
    void GetAnimIdleToPlayerChange();
    void GetAnimIdleToCatcher();
    void GetAnimIdleToStretch();
    void GetAnimIdleToTagToch();
    void GetAnimIdleToDefault();
    bool OnFxiedUpdateToCommon(int iStateID);
    bool FlowActionToIdle(int iStateID);
    bool RelayToIdle(int iStateID);
    virtual void OnExitAnimToPitcher(int /*iStateID*/, int /*iFrame*/) {}  // only the pitcher has an aura to change
    virtual void OnEnterIdleOfWithOutBall(int iStateID, int iFrame);
    virtual void OnFixedUpdateToIdleOfWithOutBall(int iStateID);
    void OnFixedUpdateToIdleOfWithBall(int iStateID);
    void OnFixedUpdateToIdleAfterError(int iStateID);
    void OnEndAnimToChangeIdle(int iStateID, int iFrame);
    void OnEndAnimToSetAnimIdle(int iStateID, int iFrame);
    void OnEndAnimToSetChangeIdle01(int iStateID, int iFrame);
    void OnEndAnimToSetChangeIdle02(int iStateID, int iFrame);

    // ---- the ball
    bool IsWhoCatchBall() const;
    bool CheckExceptionToTrackingBall();
    bool IsNowMyThrowCatcher() const;
    virtual eDefensePosition ChangeCatcher(bool bStartThrow, bool bPass,
                                           int iChangeCatcher);  // hands a stray throw over
    void ActiveEffectByBuf();
    void SetVibrate();
    void ExcuteSoundEffect_Catch();
    static KXTeam* DefenseTeam();
    static float CalculateYaw(Vec3 vDirection);
    static Vec3 YawToVector3(float fYaw);

    // ---- running; _Run
    void SetAnimRun(float fSpeed, float fAngle);
    void SetAnimRun(float fSpeed, eDefenderTypeToRun eRunType, eStateToDefender eState);
    void SetAnimRunToTarget(eDefenderTypeToRun eRunType, eDefenderAimToRun eAimRun, const KXTransform* pTarget,
                            Vec3 vArrivalLookPos, float fHommingAngle, Vec3 vTargetDirection);
    void ChangeToRunAni(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle, eDefenderTypeToRun eRunType);
    void SetActionDataToRunOfPosition(eDefenderTypeToRun eRunType, eDefenderAimToRun eAimRun, Vec3 vDest,
                                      Vec3 vArrivalLookPos, float fHommingAngle);
    void SetActionDataToRunOfObject(eDefenderTypeToRun eRunType, eDefenderAimToRun eAimRun, const KXTransform* pTarget,
                                    Vec3 vArrivalLookPos, float fHommingAngle, Vec3 vTargetDirection);
    void SetActionDataToRunOfBall(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle,
                                  eDefenderTypeToRun eRunType = eDefenderTypeToRun::Normal);
    void SetActionDataToRunOfCommon(eDefenderTypeToRun eRunType, float fSpeed);
    virtual Vec3 SetTargetPos(Vec3 vPos);  // answers the one before
    float GetRevisionToRunSpeed(float fSpeed) const;
    eDefenderTypeToRun GetRunTypeToSpeed(float& fSpeed, float fAngle, bool bSlowRun) const;
    float GetRevisionMyRunSpeedForYou(Vec3 vDest, Vec3 vMyPos, float fMySpeed, Vec3 vYouPos, Vec3 vYouDirection,
                                      float fYouSpeed) const;
    static const DefenderRun& GetAnimFuncToRun(eDefenderTypeToRun eRunType);
    std::optional<eStateToDefender> CheckRunMotionToDirection() const;
    virtual void OnFixedUpdateToRun(int iStateID);
    bool CheckExceptionToRunAction() const;
    virtual void FixedUpdateToRunOfWithBall();
    virtual void FixedUpdateToRunOfWithOutBall();
    virtual void OnRunAimEnded() {}
    void FixedUpdateRemainderToRunOfWithOutBall();
    bool RunningToPosition(float fSpeedRatio);  // true when he has arrived
    bool RunningToTarget(bool bTagTouch = false);
    Vec3 GetPosToChangeRunPos(Vec3 vTargetPos);
    bool CheckAIToEndRunAim();
    bool CheckToEndRunAnimOfCoverToBase() const;
    bool CheckToEndRunAnimOfBroadCast() const;
    bool CheckToEndRunAnimOfBaseBackUp();
    bool CheckToEndRunAnimOfDefenderBackUp();
    void SetActionDataToPositionRunStop();
    virtual PacketData::pd_JudgeDecision SetActionDataToTargetRunStop();
    eDefenderAimToWait GetIdleAimToRunStop() const;
    void SetFlowActionToSlowStopRunAimOfTuzlama();
    bool FlowActionToChangeRunAim(int iStateID);
    bool FlowActionToSpeedDownOfWalk(int iStateID);
    bool FlowActionToDeltaTimeTo1s(int iStateID);
    Vec3 GetPosToLineDirection(Vec3 vDirection) const;
    void SetLookToFirstRun();
    void SetLookTargetToRunning(const KXTransform* pTarget) { m_pRunInfo.m_pLookingTarget = pTarget; }
    void SetLookTargetToRunning(eDefensePosition ePosition);
    void SetLookTargetToRunning(eEnterOrder eRunner);
    void SetLookBallToRunning();
    void SetLookToBase(eBASE eBase);
    Vec3 GetPositionToBall() const;
    void OnEnterRunEffectCheck(int iStateID, int iFrame);
    void OnEnterRunEffectStopCheck(int iStateID, int iFrame);
    void OnEnterAniRun(int iStateID, int iFrame);
    void OnEnterWalk(int iStateID, int iFrame);
    static constexpr float ArrivalDistance = 0.7f;  // metres
    bool IsInDistanceToDest(Vec3 vTarget, float fDistOffset = 0) const;
    static bool IsInDistanceToDest(Vec3 vDefenderPos, Vec3 vTarget, float fLen = ArrivalDistance) {
        return Distance(vDefenderPos, vTarget) < fLen;
    }

    // ---- who catches the ball, where and when; _CatchInfo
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
    bool IsIdleForCatchBall() const { return m_pIdleInfo.IsIdleForCatchBall(); }
    bool IsWaitToTrackingBall();
    bool IsCatchBallOfInDist(const BasicBallInfo& info) const;
    bool CanCatchNextFrame(bool bRunningCatch) const;
    Vec3 CheckAIToTrackingBall(bool bCheckWait);  // where to go for the ball; zero: nowhere
    bool CheckToEndRunAnimOfTrackingBall();
    void SetAnimRunToTrackingBall(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle);
    void SetAnimRunToDestBall(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle);
    void SetLookToBall(int iState);

    // ---- the catch; _Catch
    void SetAnimCatchBall(eStateToDefender eMotion) { ChangeToState(eMotion, 0); }
    virtual void OnCatchMotionChosen(eStateToDefender /*motion*/) {}
    virtual bool CheckAIToCatchBall();
    bool IsCatchBall();
    bool CheckAIToCatchError();
    virtual void BlameForFumble();
    bool CheckAIToNotCatch();
    void PlayEffectToCatchError();
    void PreProcessingToCatchRun(float fSlowDown, bool bKeepGoing);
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

    // ---- the throw, and keeping the ball; _Release
    virtual ThrowStart SetAnimThrow(eStateToDefender eThrowMotion, Vec3 vThrowPos, eBASE eThrowBase, eThrowAim eAim,
                                    eDefensePosition eCatcher);
    virtual bool IsRealThrow(const Decision& catchedAction);
    void WaitAnimToThrow(eStateToDefender eThrowMotion, int iWaitTic);
    void PlayEffectToError();
    void SetAnimThrowToHold();
    void SetAnimThrowToHoldOfLerp();
    void SetAnimationInitialPosition(int iStateID);
    void OnTimeEventToThrow(eStateToDefender eThrowMotion);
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
    void OnFrameUpdateToThrow(int iStateID, int iFrame);
    void OnFrameUpdateToHandThrow(int iStateID, int iFrame);
    void OnFrameUpdateAcrobaticCatch_Throw(int iStateID, int iFrame);
    void OnFrameUpdateToThrowWithRotate(int iStateID, int iFrame);
    void OnFrameUpdateDashCatch_Throw(int iStateID, int iFrame);
    void OnFrameUpdateToHiJumpThrowWithAnimation(int iStateID, int iFrame);
    void OnFrameUpdateToRunJumpCatchThrow(int iStateID, int iFrame);
    void OnFrameUpdateToHold(int iStateID, int iFrame);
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

    // ---- places to cover, to back up and to relay from; _Position
    void SetAnimRunToBaseCover(eBASE eDestBase, Vec3 vArrivalLookPos, float fHommingAngle);
    void SetActionDataToRunOfBaseCover(eBASE eDestBase, Vec3 vArrivalLookPos, float fHommingAngle);
    void SetAnimRunToBaseBackUP(eBASE eBase);
    void SetAnimRunToDefenderBackUP(eDefensePosition eBackUPDefender);
    bool SetAnimRunToRelay(const KXTransform* pTarget, eDefensePosition ePosition);
    Vec3 GetPosToBaseBackUP(eBASE eBase) const;
    Vec3 GetPosToDefenderBackUP(eDefensePosition ePosition) const;
    static Vec3 GetPositionToRunTarget(eDefensePosition eDefPos);
    static eStateToDefender GetStateToRunTypeOfEndGame();  // drawn

    // ---- who covers, backs up and relays; _Duty
    bool CheckAIToBaseCover(eBASE eBase);
    bool CheckExceptionToBaseCover(eBASE eBase);
    bool CheckAIToBaseBackUp(eBASE eBase);
    static KXActionDefender* GetDefenderToInBase(eBASE eBase);
    bool IsThrowBase(eBASE eBase) const { return m_pThrowInfo.m_eThrowBase == eBase; }
    bool CheckAIToRelay() const;
    bool IsRelaying();
    static bool IsRundown(eBASE eBase);

    // ---- carrying out what he has decided about the ball; _Act
    virtual ePvPJudgeDecision OutDecision(Decision& catchedAction);
    bool CatchedAction(const Decision& catchedAction, CatchedActionFlags flags);
    void ThrowOrWait(const Decision& catchedAction, bool bIdlePass);  // to the base that it names
    virtual bool IsNotThrow(const Decision& catchedAction, bool bIdlePass);
    static constexpr float CatchUpSpeed = 1.5f;  // of a catch that the other client has finished

    // ---- tags and rulings; _Tag
    virtual bool NowDecision() { return true; }
    void StandTagCheck();
    void OnTimeEventToTouch_L();
    virtual void OnFixedUpdateToStandTagTouch(int iStateID);
    virtual void OnFixedUpdateToTagTouch(int iStateID);
    void OnEndTagTouch(int iStateID, int iFrame);
    void WaitAnimToTag(eDirection eTagDir, eBASE eBase, eEnterOrder eRunner, int iWaitTic);
    void OnTimeEventToTag();
    void SetAnimTag(eDirection eTagDir, eBASE eBase, eEnterOrder eRunner);
    void OnFrameUpdateBaseTag(int iStateID, int iFrame);
    void OnEndAnimToBaseTag(int iStateID, int iFrame);
    virtual void OnFixedUpdateToBaseTagging(int iStateID);
    bool CheckExcetionBaseTagging();
    bool CheckExceptionToBaseTag() const;
    bool IsInDistanceToBaseTag(Vec3 vPos) const;
    virtual ePvPJudgeDecision TaggingDecision();
    virtual void JudgeDecisionOfCatchBall(KXBall* pBall, Vec3 vActorPos, bool bOut, bool bBeforeBallState);
    bool CheckFlyOut(KXBall* pBall, bool bOut, bool bBeforeBallState, PacketData::pd_JudgeDecision& decision);
    bool OtherJudgeDecisionOfCatchBall(Vec3 vActorPos, PacketData::pd_JudgeDecision& decision);
    void SetDecision(eDecisionUnit eDecision, eEnterOrder eRunner, eBASE eBase);
    void ExcuteSoundReferee(eDecisionUnit eDecision);
    static eJudge GetJudgeType(eBASE eBase);
    void PvPJudgeDecision(const PacketData::pd_JudgeDecision& decision);
    void PvPJudgeDecision(eEnterOrder eRunner);

private:
    bool MayHandOver(bool bStartThrow, bool bPass) const;
    void StandWithBall(float fFadeValue);
    eStateToDefender WalkToBound() const;
    Vec3 GetArrivalLook() const;
    float GetRunSpeedRatio();                       // what skills add to a run to a point
    bool EnterFrom(Vec3 vStartPos, Vec3 vDestPos);  // shows him there; false when he stays where he is
    void KeepShadowOnGround();

    Vec3 WayOfMotion(eStateToDefender eMotion) const;  // on which the whole clip carries him
    bool DashesTo(const HitFlyHistory& history, const SkillData& dash, int iBall, int iNeed);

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

    bool IsThrowError(const KXActionDefender& catcher, eBASE eThrowBase, float fDist);
    void Stray(ThrowAimed& aim, const KXActionDefender& catcher, eBASE eThrowBase);
    bool WouldBeatBatter(eBASE eBase, Vec3 vCatchPos, int iWaitTic) const;  // a good throw there
    ThrowAimed AimOfThrow(Vec3 vCatchPos, KXActionDefender* pCatcher, eBASE eThrowBase, float fRatio);
    float ThrowSpeedOf(Vec3 vThrowPos, eDefensePosition eCatcher, float fRatio);
    void ReleaseBall();
    void TurnToCatcher(Vec3 vFrom, int iFrame, int iRelease);

    void Apply(const PacketData::pd_JudgeDecision& decision);  // a ruling: the umpire's books, then what is seen
    void MeetRuling(eEnterOrder eRunner, const PacketData::pd_JudgeDecision* pLocal);

    BaseTagActionInfo m_pNextBaseTag;  // due when its wait is over
    int m_iSlowStopTic = -1;           // when he began to walk on at the end of a run

public:
    // Not called by the game itself.
    void PlayAction() override { ChangeToState(eStateToDefender::Idle_Stand1, 0); }
    void SetBallPosition();
    bool IsMyThrowCatcher(eBASE eBase) const { return IsThrowBase(eBase); }
    void PvPCatchMotion(eStateToDefender eMotion);
    bool IsStateToStandCatch() const;
};
