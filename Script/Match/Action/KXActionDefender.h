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
    virtual void SetHitsDefendding_PvP(OrderedMap<int64_t, std::vector<std::optional<bool>>>& catchNotes);
    virtual void OnlyCalcCatchInfo(const HitInfo* hitInfo);
    virtual void SetStopDefendding();
    virtual void SetStopDefenddingToNoIdle();
    void SetSelfAction(bool actsAlone) { m_bIsSelfAction = actsAlone; }
    void InitDefenderValue();

    // ---- standing and running
    void SetAnimIdle(eDefenderAimToWait aim);
    void StopMove();
    // A run is started once and then steered on every tick.
    void SetAnimRunToPosition(eDefenderTypeToRun runType, eDefenderAimToRun aimRun, Vec3 goal, Vec3 arrivalLookPos,
                              float homingAngle, float angle);  // NoAngle, or that of a manual control
    void SetFlowActionToSlowStopRunAim();
    void SetAnimRunToEnter(Vec3 startPos, Vec3 goal);
    void OnCtrlEventToEnterFromDougOut();
    void SetAnimRunToEndGame(Vec3 startPos, Vec3 goal);
    void SetAcionDataToPosition(Vec3 goal);  // at once, without a run
    // Ticks for a straight way at one speed; without a start from where he stands, without a speed at a normal run's.
    static int GetTicToMove(Vec3 pos, Vec3 goal, float speed);
    static int GetTicToMove(Vec3 pos, Vec3 goal, Vec3 direction, float speed);
    static int GetTicToMove(const KXActor* actor, Vec3 goal, float speed);
    int GetTicToMove(Vec3 goal, float speed) const;
    int GetTicToMove(Vec3 goal) const;
    int GetTicToMove(eBASE base) const;
    int GetTicToMove(eBASE base, float speed) const;
    int GetTicToMove() const;  // the run that he is on
    float GetDistToTarget(Vec3 target) const;
    static Vec3 GetPosToBase(eBASE baseID, bool isRandom = false);  // the exact point either way
    Vec3 GetPosToBroadCast();                                       // the relay point

    // ---- the ball
    bool IsHaveBall() const;
    bool IsMyCatchFlyBall() const;
    bool IsMyThrowCatcher() const;
    void SetCatchBall(Vec3 actorPos, bool isOut);
    bool SetAnimToCatchedAction();  // after the catch, as the user has booked it
    void SetAnimToOutFieldCatchedAction();
    // Takes a copy: the layers mark in it what they have sent.
    virtual bool SetAnimToCatchedAction(Decision catchedAction, CatchedActionFlags flags);
    void SetCathedAction();  // replays what the other client has decided
    ThrowStart SetAnimThrowToBase(eStateToDefender throwMotion, eBASE throwBase, eThrowAim aim,
                                  eDefensePosition receiverPosition);
    ThrowStart StartThrow(const ThrowPlan& plan);  // with all chance decided
    Vec3 ReadyToThrowCatcher(Vec3 throwPos, eDefensePosition receiverPosition);
    // The game always passes 1 as changeCatcher. 0 would also mark a throw that another fielder takes over as an error.
    void ChangeCatcher(bool startsThrow, bool always, eDefensePosition receiverPosition, int changeCatcher);
    // Also for a runner who is left without a base. A client that replays waits for the other's ruling.
    virtual void RuleTagOut(eEnterOrder runnerID, eBASE base);
    void PvPJudgeDecisionOfCatchBall(const PacketData::pd_JudgeDecision* decision);

    // ---- states
    std::span<const StateRow> States() const override;  // every fielder's; a position adds its own when it overrides
    void SetActionTable() override;
    using KXAction::ChangeToState;
    void ChangeToState(eStateToDefender state, float fadeValue);  // a skill may put its own motion in the place
    using KXAction::IsState;
    bool IsState(eStateToDefender state) const { return m_iStateID == static_cast<int>(state); }
    eStateToDefender GetNowState() const;  // Idle_Stand1 in a state of a position's own
    bool IsStateToImmediatelyMotion() const;
    bool IsStateToRun() const;
    bool IsStateToIdle() const;
    bool IsStateToSlidingCatch() const;
    bool IsStateToJumpCatch() const;
    bool IsStateToDiveCatch() const;
    bool IsLeftHand() const;
    bool IsRightHand() const;
    void ChangeThrowingDirection(eDirection direction);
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
    bool m_bOneCheckEffect = true;  // the effect of his skill against bunts has yet to show in this play
    bool m_bRunControll = true;     // the user's controls go on after the catch
    bool m_bThrowAction = false;    // what they have booked is a throw
    float m_fThrowSpeed = 1;        // noted from the user's throw gauge; his throws are as fast without it
    float m_fThrowControll = 1;     // the user's throw gauge; 0 makes the throw an error
    bool m_bIdleFlyOut = false;     // under a fly ball; he will walk when it is caught
    float m_fDelayFlyOutIdle = 0;   // seconds until then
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
    bool IsCatchBallOfTic(int ballTic) const;  // may pause the match to wait for the other client's draws
    bool CheckExceptionToCatchBall();
    bool CheckDelayCatch(eCatchBallHeight height) const;
    bool IsStrayThrow() const;  // thrown, and one to run after
    bool IsBallState(eBallState state) const;
    static bool IsPvPAttack();  // the other client decides what these fielders do
    float GetRunSpeedToRunType(eDefenderTypeToRun runType) const;
    eBASE GetCoverBase() const;  // the base that he stands on
    static KXActionDefender* GetDefenderToRunCoverBase(eBASE base);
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
    bool OnFxiedUpdateToCommon(int stateID);
    bool FlowActionToIdle(int stateID);
    bool RelayToIdle(int stateID);
    virtual void OnExitAnimToPitcher(int /*stateID*/, int /*frame*/) {}  // only the pitcher has an aura to change
    virtual void OnEnterIdleOfWithOutBall(int stateID, int frame);
    virtual void OnFixedUpdateToIdleOfWithOutBall(int stateID);
    void OnFixedUpdateToIdleOfWithBall(int stateID);
    void OnFixedUpdateToIdleAfterError(int stateID);
    void OnEndAnimToChangeIdle(int stateID, int frame);
    void OnEndAnimToSetAnimIdle(int stateID, int frame);
    void OnEndAnimToSetChangeIdle01(int stateID, int frame);
    void OnEndAnimToSetChangeIdle02(int stateID, int frame);

    // ---- the ball
    bool IsWhoCatchBall() const;
    bool CheckExceptionToTrackingBall();
    bool IsNowMyThrowCatcher() const;
    // Hands a stray throw over.
    virtual eDefensePosition ChangeCatcher(bool startsThrow, bool always, int changeCatcher);
    void ActiveEffectByBuf();
    void SetVibrate();
    void ExcuteSoundEffect_Catch();
    static KXTeam* DefenseTeam();
    static float CalculateYaw(Vec3 direction);
    static Vec3 YawToVector3(float yaw);

    // ---- running; _Run
    void SetAnimRun(float speed, float angle);
    void SetAnimRun(float speed, eDefenderTypeToRun runType, eStateToDefender state);
    void SetAnimRunToTarget(eDefenderTypeToRun runType, eDefenderAimToRun aimRun, const KXTransform* target,
                            Vec3 arrivalLookPos, float homingAngle, Vec3 targetDirection);
    void ChangeToRunAni(Vec3 goal, Vec3 arrivalLookPos, float homingAngle, eDefenderTypeToRun runType);
    void SetActionDataToRunOfPosition(eDefenderTypeToRun runType, eDefenderAimToRun aimRun, Vec3 goal,
                                      Vec3 arrivalLookPos, float homingAngle);
    void SetActionDataToRunOfObject(eDefenderTypeToRun runType, eDefenderAimToRun aimRun, const KXTransform* target,
                                    Vec3 arrivalLookPos, float homingAngle, Vec3 targetDirection);
    void SetActionDataToRunOfBall(Vec3 goal, Vec3 arrivalLookPos, float homingAngle,
                                  eDefenderTypeToRun runType = eDefenderTypeToRun::Normal);
    void SetActionDataToRunOfCommon(eDefenderTypeToRun runType, float speed);
    virtual Vec3 SetTargetPos(Vec3 pos);  // answers the one before
    float GetRevisionToRunSpeed(float speed) const;
    eDefenderTypeToRun GetRunTypeToSpeed(float& speed, float angle, bool runsSlowly) const;
    float GetRevisionMyRunSpeedForYou(Vec3 goal, Vec3 myPos, float mySpeed, Vec3 youPos, Vec3 youDirection,
                                      float youSpeed) const;
    static const DefenderRun& GetAnimFuncToRun(eDefenderTypeToRun runType);
    std::optional<eStateToDefender> CheckRunMotionToDirection() const;
    virtual void OnFixedUpdateToRun(int stateID);
    bool CheckExceptionToRunAction() const;
    virtual void FixedUpdateToRunOfWithBall();
    virtual void FixedUpdateToRunOfWithOutBall();
    virtual void OnRunAimEnded() {}
    void FixedUpdateRemainderToRunOfWithOutBall();
    bool RunningToPosition(float speedRatio);  // true when he has arrived
    bool RunningToTarget(bool isTag = false);
    Vec3 GetPosToChangeRunPos(Vec3 targetPos);
    bool CheckAIToEndRunAim();
    bool CheckToEndRunAnimOfCoverToBase() const;
    bool CheckToEndRunAnimOfBroadCast() const;
    bool CheckToEndRunAnimOfBaseBackUp();
    bool CheckToEndRunAnimOfDefenderBackUp();
    void SetActionDataToPositionRunStop();
    virtual PacketData::pd_JudgeDecision SetActionDataToTargetRunStop();
    eDefenderAimToWait GetIdleAimToRunStop() const;
    void SetFlowActionToSlowStopRunAimOfTuzlama();
    bool FlowActionToChangeRunAim(int stateID);
    bool FlowActionToSpeedDownOfWalk(int stateID);
    bool FlowActionToDeltaTimeTo1s(int stateID);
    Vec3 GetPosToLineDirection(Vec3 direction) const;
    void SetLookToFirstRun();
    void SetLookTargetToRunning(const KXTransform* target) { m_pRunInfo.m_pLookingTarget = target; }
    void SetLookTargetToRunning(eDefensePosition position);
    void SetLookTargetToRunning(eEnterOrder runnerID);
    void SetLookBallToRunning();
    void SetLookToBase(eBASE base);
    Vec3 GetPositionToBall() const;
    void OnEnterRunEffectCheck(int stateID, int frame);
    void OnEnterRunEffectStopCheck(int stateID, int frame);
    void OnEnterAniRun(int stateID, int frame);
    void OnEnterWalk(int stateID, int frame);
    static constexpr float ArrivalDistance = 0.7f;  // metres
    bool IsInDistanceToDest(Vec3 target, float distanceOffset = 0) const;
    static bool IsInDistanceToDest(Vec3 defenderPos, Vec3 target, float length = ArrivalDistance) {
        return Distance(defenderPos, target) < length;
    }

    // ---- who catches the ball, where and when; _CatchInfo
    void CalcCatchInfo(const HitInfo* hitInfo, int flightFrame, CatchSearch search);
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
    bool CanCatchNextFrame(bool whileRunning) const;
    // Where to go for the ball; zero: nowhere. Also counts down the ticks for which he still waits.
    Vec3 CheckAIToTrackingBall(bool checksWait);
    bool CheckToEndRunAnimOfTrackingBall();
    void SetAnimRunToTrackingBall(Vec3 goal, Vec3 arrivalLookPos, float homingAngle);
    void SetAnimRunToDestBall(Vec3 goal, Vec3 arrivalLookPos, float homingAngle);
    void SetLookToBall(int stateID);

    // ---- the catch; _Catch
    void SetAnimCatchBall(eStateToDefender motion) { ChangeToState(motion, 0); }
    virtual void OnCatchMotionChosen(eStateToDefender /*motion*/) {}
    virtual bool CheckAIToCatchBall();
    bool IsCatchBall();          // whether he catches it in this tick; false when he fumbles it
    bool CheckAIToCatchError();  // true: he has fumbled it, and the play goes on with the loose ball
    virtual void BlameForFumble();
    bool CheckAIToNotCatch();  // he misses it; true: it was a fly and bounced off him
    void PlayEffectToCatchError();
    void PreProcessingToCatchRun(float slowDown, bool keepsGoing);
    bool IsStateToLowCatch() const;
    bool IsStateToFlyOutWalkCatch(bool checksFlyOut) const;
    void OnEnterCatchAni(int stateID, int frame);
    void OnEnterHighCatchAni(int stateID, int frame);
    void OnEnterKipCatchAni(int stateID, int frame);
    void OnEnterSuperCatchAni(int stateID, int frame);
    void OnEnterDashCatchReadyAni(int stateID, int frame);
    void OnEnterDashCatchAni(int stateID, int frame);
    void OnEnterHighJumpCatchAni(int stateID, int frame);
    void OnEnterHighJumpCatchDownAni(int stateID, int frame);
    void OnEnterPassingBall(int stateID, int frame);
    void OnEnterFlyCatch(int stateID, int frame);
    void OnEnterBallCatchWait(int stateID, int frame);
    void OnExitRunPassingCatch(int stateID, int frame);
    void OnChangeAnimToCatch(int stateID, int frame);
    void OnChangeAnimToSlidingCatch(int stateID, int frame);
    void OnFixedUpdateToStandCatch(int stateID);
    void OnFixedUpdateTo1BaseStandCatch(int stateID);
    void OnFixedUpdateToSlidingCatch(int stateID);
    void OnFixedUpdateToDiveCatch(int stateID);
    void OnFixedUpdateToShortSlidingCatch(int stateID);
    void OnFixedUpdateToFrontJump(int stateID);
    void OnFixedUpdateToSideJump(int stateID);
    void OnFixedUpdateToFenveJumpCatch(int stateID);
    void OnFixedUpdateToLookbackCatch(int stateID);
    void OnFixedUpdateToDiveRollCatch(int stateID);
    void OnFixedUpdateToDiveRollLowCatch(int stateID);
    void OnFixedUpdateToKneeSlidingCatch(int stateID);
    void OnFixedUpdateToSuperDiveCatch(int stateID);
    void OnFixedUpdateToSuperDiveCatchOut(int stateID);
    void OnFixedUpdateToDashCatch(int stateID);
    void OnFixedUpdateToDashCatchOut(int stateID);
    void OnFixedUpdateToRunCatch(int stateID);
    void OnFixedUpdateToRunHandCatch(int stateID) { OnFixedUpdateToRunCatch(stateID); }
    void OnFixedUpdateToRunPassingCatch(int stateID);
    void OnFixedUpdateToJumpCatch(int stateID);
    void OnFixedUpdateToFrontHighJump(int stateID, int frame);
    void OnFixedUpdateToSideHighJump(int stateID, int frame);
    void OnFrameUpdateToSliding(int stateID, int frame);
    void OnFrameUpdateToDive(int stateID, int frame);
    void OnFrameUpdateToDiveRoll(int stateID, int frame);
    void OnFrameUpdateToAcrobaticCatch(int stateID, int frame);
    void OnFrameUpdateToHiJumpWithAnimation(int stateID, int frame);
    void OnFrameUpdateToJumpCatchDown(int stateID, int frame);
    void OnEndAnimToCatch(int stateID, int frame);
    void OnEndAnimToSlidingCatch(int stateID, int frame);
    void OnEndAnimSuperCatch(int stateID, int frame);
    void OnEndAnimSuperCatchOut(int stateID, int frame);
    void OnEndAnimDashCatch(int stateID, int frame);
    void OnEndAnimDashCatchOut(int stateID, int frame);
    void OnEndAnimToDashCatch(int stateID, int frame);
    void OnEndAnimToFenceJumpCatch(int stateID, int frame);
    void OnEndAnimToSkillJumpCatch(int stateID, int frame);
    void OnEndAnimToJumpCatchStand(int stateID, int frame);

    // ---- the throw, and keeping the ball; _Release
    virtual ThrowStart SetAnimThrow(eStateToDefender throwMotion, Vec3 throwPos, eBASE throwBase, eThrowAim intent,
                                    eDefensePosition receiverPosition);
    virtual bool IsRealThrow(const Decision& catchedAction);
    void WaitAnimToThrow(eStateToDefender throwMotion, int waitTics);
    void PlayEffectToError();
    void SetAnimThrowToHold();
    void SetAnimThrowToHoldOfLerp();
    void SetAnimationInitialPosition(int stateID);
    void OnTimeEventToThrow(eStateToDefender throwMotion);
    bool CheckExceptionToThrow() const;
    void ExcuteSoundEffect_Throwing(eThrowDist distance);
    bool IsExceptionToPlaySoundThrowing() const {
        return IsState(eStateToDefender::FielderR_Skill_Zef_JumpCatch_Throw);
    }
    Motion GetAnimThrowToHold() const;
    Motion GetAnimThrowToHoldOfLerp() const;
    void OnEnterThrowBallAni(int stateID, int frame);
    void OnEnterSkill_Brannoch(int stateID, int frame);
    void OnEnterDashCatch_Throw(int stateID, int frame);
    void OnEnterRunnigHandThrow_Low(int stateID, int frame);
    void OnEnterThrowBallAniForTeo(int stateID, int frame);
    void OnEnterJumpCatchThrow(int stateID, int frame);
    void OnEnterJumpCatchThrowAni(int stateID, int frame);
    void OnEnterRunEffectCheckForJumpCatchThrow(int stateID, int frame);
    void OnFrameUpdateToThrow(int stateID, int frame);
    void OnFrameUpdateToHandThrow(int stateID, int frame);
    void OnFrameUpdateAcrobaticCatch_Throw(int stateID, int frame);
    void OnFrameUpdateToThrowWithRotate(int stateID, int frame);
    void OnFrameUpdateDashCatch_Throw(int stateID, int frame);
    void OnFrameUpdateToHiJumpThrowWithAnimation(int stateID, int frame);
    void OnFrameUpdateToRunJumpCatchThrow(int stateID, int frame);
    void OnFrameUpdateToHold(int stateID, int frame);
    void OnFixedUpdateToHold(int stateID);
    void OnFixedUpdateToHighJumpThrowWithAnimation(int stateID);
    void OnEndAnimToSetAnimThrow(int stateID, int frame) { OnEndAnimToSetAnimIdle(stateID, frame); }
    void OnEndAnimSkill_Brannoch(int stateID, int frame);
    void OnEndAnimDashCatch_Throw(int stateID, int frame);
    void OnEndAnimRunnigHandThrow_Low(int stateID, int frame) { OnEndAnimToSetAnimIdle(stateID, frame); }
    void OnEndAnimToTavishThrow(int stateID, int frame);
    void OnEndAnimToTavishThrowAfter(int stateID, int frame);
    void OnEndAnimToRunHold(int stateID, int frame);
    void m_OnExitRunnigHandThrow_Low(int stateID, int frame);
    void OnExitRunEffectCheckForJumpCatchThrow(int stateID, int frame);

    // ---- places to cover, to back up and to relay from; _Position
    void SetAnimRunToBaseCover(eBASE goalBase, Vec3 arrivalLookPos, float homingAngle);
    void SetActionDataToRunOfBaseCover(eBASE goalBase, Vec3 arrivalLookPos, float homingAngle);
    void SetAnimRunToBaseBackUP(eBASE base);
    void SetAnimRunToDefenderBackUP(eDefensePosition backUpDefender);
    bool SetAnimRunToRelay(const KXTransform* target, eDefensePosition position);
    Vec3 GetPosToBaseBackUP(eBASE base) const;
    Vec3 GetPosToDefenderBackUP(eDefensePosition position) const;
    static Vec3 GetPositionToRunTarget(eDefensePosition position);
    static eStateToDefender GetStateToRunTypeOfEndGame();  // drawn

    // ---- who covers, backs up and relays; _Duty
    bool CheckAIToBaseCover(eBASE base);  // true: he is to cover it; may stop another on his way there
    bool CheckExceptionToBaseCover(eBASE base);
    bool CheckAIToBaseBackUp(eBASE base);  // claims a place behind it when one is free
    static KXActionDefender* GetDefenderToInBase(eBASE base);
    bool IsThrowBase(eBASE base) const { return m_pThrowInfo.m_eThrowBase == base; }
    bool CheckAIToRelay() const;
    bool IsRelaying();  // also true without a relay: false only once, when his relay is over
    static bool IsRundown(eBASE base);

    // ---- carrying out what he has decided about the ball; _Act
    virtual ePvPJudgeDecision OutDecision(Decision& catchedAction);
    bool CatchedAction(const Decision& catchedAction, CatchedActionFlags flags);
    void ThrowOrWait(const Decision& catchedAction, bool passesIdle);  // to the base that it names
    virtual bool IsNotThrow(const Decision& catchedAction, bool passesIdle);
    static constexpr float CatchUpSpeed = 1.5f;  // of a catch that the other client has finished

    // ---- tags and rulings; _Tag
    virtual bool NowDecision() { return true; }
    void StandTagCheck();
    void OnTimeEventToTouch_L();
    virtual void OnFixedUpdateToStandTagTouch(int stateID);
    virtual void OnFixedUpdateToTagTouch(int stateID);
    void OnEndTagTouch(int stateID, int frame);
    void WaitAnimToTag(eDirection tagDirection, eBASE base, eEnterOrder runnerID, int waitTics);
    void OnTimeEventToTag();
    void SetAnimTag(eDirection tagDirection, eBASE base, eEnterOrder runnerID);
    void OnFrameUpdateBaseTag(int stateID, int frame);
    void OnEndAnimToBaseTag(int stateID, int frame);
    virtual void OnFixedUpdateToBaseTagging(int stateID);
    bool CheckExcetionBaseTagging();
    bool CheckExceptionToBaseTag() const;
    bool IsInDistanceToBaseTag(Vec3 pos) const;
    virtual ePvPJudgeDecision TaggingDecision();
    virtual void JudgeDecisionOfCatchBall(KXBall* ball, Vec3 actorPos, bool isOut, bool byStateBefore);
    bool CheckFlyOut(KXBall* ball, bool isOut, bool byStateBefore, PacketData::pd_JudgeDecision& decision);
    bool OtherJudgeDecisionOfCatchBall(Vec3 actorPos, PacketData::pd_JudgeDecision& decision);
    void SetDecision(eDecisionUnit decision, eEnterOrder runnerID, eBASE base);
    void ExcuteSoundReferee(eDecisionUnit decision);
    static eJudge GetJudgeType(eBASE base);
    void PvPJudgeDecision(const PacketData::pd_JudgeDecision& decision);
    void PvPJudgeDecision(eEnterOrder runnerID);

private:
    bool MayHandOver(bool startsThrow, bool always) const;
    void StandWithBall(float fadeValue);
    eStateToDefender WalkToBound() const;
    Vec3 GetArrivalLook() const;
    float GetRunSpeedRatio();                  // what skills add to a run to a point
    bool EnterFrom(Vec3 startPos, Vec3 goal);  // shows him there; false when he stays where he is
    void KeepShadowOnGround();

    Vec3 WayOfMotion(eStateToDefender motion) const;  // on which the whole clip carries him
    bool DashesTo(const HitFlyHistory& history, const SkillData& dash, int ballTics, int neededTics);

    bool BeginCatch(bool isRunning);  // with the motion that is due now; false: none is
    bool IsErrorByBatter(bool isInfielder);
    void ShowSkillOfThrower(eDefensePosition throwerPosition, Vec3 throwPos);
    void RunOn(float speedRatio);
    void RunToCatch(float slowDown);
    void RollToCatch(int lastTic, int turnTic);
    bool CatchIfReached();
    void StandCatch(Vec3 actorPos);
    bool ActOnCaughtBall();
    void EndOfCatch(bool holds);
    void JumpArc(float part);
    Quat TurnOfMotion() const;
    void PlaceOnMotion(int stateID, int frame);
    void StopMotionAtObstacle(int stateID);

    bool IsThrowError(const KXActionDefender& receiver, eBASE throwBase, float distance);
    void Stray(ThrowAimed& aim, const KXActionDefender& receiver, eBASE throwBase);
    bool WouldBeatBatter(eBASE base, Vec3 catchPos, int waitTics) const;  // a good throw there
    ThrowAimed AimOfThrow(Vec3 catchPos, KXActionDefender* receiver, eBASE throwBase, float ratio);
    float ThrowSpeedOf(Vec3 throwPos, eDefensePosition receiverPosition, float ratio);
    void ReleaseBall();
    void TurnToCatcher(Vec3 from, int frame, int releaseFrame);

    void Apply(const PacketData::pd_JudgeDecision& decision);  // a ruling: the umpire's books, then what is seen
    void MeetRuling(eEnterOrder runnerID, const PacketData::pd_JudgeDecision* local);

    BaseTagActionInfo m_pNextBaseTag;  // due when its wait is over
    int m_iSlowStopTic = -1;           // when he began to walk on at the end of a run

public:
    // Not called by the game itself.
    void PlayAction() override { ChangeToState(eStateToDefender::Idle_Stand1, 0); }
    void SetBallPosition();
    bool IsMyThrowCatcher(eBASE base) const { return IsThrowBase(base); }
    void PvPCatchMotion(eStateToDefender motion);
    bool IsStateToStandCatch() const;
};
