#pragma once
// The ball. It moves itself, one tick at a time, by the motion of its state; everybody else gives it orders and listens
// to its events. A batted flight is foreseen whole when the swing is made, with the step that later moves the ball.
#include "Script/Match/Ball/BallEvents.h"
#include "Script/Match/Ball/BallInfo.h"
#include "Script/Match/Ball/PitchInfo.h"
#include "engine/physics/Physics.h"

class HardValueTable;
class KXActionDefender;

class KXBall : public Tracked {
public:
    explicit KXBall(SceneObject* object);  // that shows it; none for a ball that is only reckoned with
    ~KXBall() override;

    void Initialize();                  // for a new play; listeners stay
    void CopyTo(const KXBall* source);  // from the source into this one
    void SetActive(bool active);
    void FrameMove();     // one tick
    void BallUpdate() {}  // one frame: what is drawn lies between the last two ticks
    void ChangeState(eBallState state);
    void SetAttach(eAttachState state, KXActor* holder, Transform* hand);

    // ---- queries
    bool IsActive() const { return m_pBasicInfo.m_bIsActive; }
    eBallState GetState() const { return m_pStateInfo.m_eState; }
    bool IsState(eBallState state) const { return GetState() == state; }
    bool IsStates(std::initializer_list<eBallState> list) const {
        return std::find(list.begin(), list.end(), GetState()) != list.end();
    }
    bool IsFlyBall() const { return IsHitFlyBall() && m_pHitFlyInfo.m_iBoundCnt == 0; }
    bool IsBeforeFlyBall() const {
        return IsActive() && m_pStateInfo.IsBeforeHitFly() && m_pHitFlyInfo.m_iBoundCnt == 0;
    }
    bool IsBounceBall(bool evenInactive = false) const {
        return (evenInactive || IsActive()) && m_pStateInfo.IsHitFly() && m_pHitFlyInfo.m_iBoundCnt > 0;
    }
    bool IsHitFlyBall() const { return IsActive() && m_pStateInfo.IsHitFly(); }
    bool IsOnlyHitFlyBall() const {
        return IsActive() && m_pStateInfo.IsOnlyHitFly() && m_pHitFlyInfo.m_iBoundCnt == 0;
    }
    bool IsPitchBall() const { return IsActive() && m_pStateInfo.IsPitch(); }
    bool IsPitchFlyBall() const { return IsActive() && m_pStateInfo.IsPitchFly(); }
    bool IsPitching() const { return IsPitchBall() || IsPitchFlyBall(); }
    bool IsAttach() const { return IsState(eBallState::Attach); }
    bool IsThrowBall(eBASE base) const { return IsState(eBallState::Throw) && m_pThrowInfo.IsTargetBase(base); }
    bool IsThrowBall() const;  // batted, or thrown and already far from the hand
    bool IsSimulation() const { return m_pPitchInfo.m_bIsSimulation || m_pHitFlyInfo.m_bIsSimulation; }
    bool IsStop() const { return m_pBasicInfo.m_fSpeed == 0; }
    static bool IsStop(Vec3 velocity) { return velocity.LengthSquared() == 0; }
    int GetBoundCount() const { return m_pHitFlyInfo.m_iBoundCnt; }
    bool IsDecision(eDecisionToHit decision) const { return m_pHitFlyInfo.IsDecision(decision); }
    bool IsHitDecision() const { return !m_pHitFlyInfo.IsDecisionToNone(); }
    eDecisionToHit GetDecision() const { return m_pHitFlyInfo.HitDecision(); }

    BasicBallInfo& BasicInfo() { return m_pBasicInfo; }
    KXTransform& tTransform() { return m_pBasicInfo.m_tTransform; }
    StateBallInfo& StateInfo() { return m_pStateInfo; }
    PitchBallInfo& PitchInfo() { return m_pPitchInfo; }
    HitFlyBallInfo& HitFlyInfo() { return m_pHitFlyInfo; }
    ThrowBallInfo& ThrowInfo() { return m_pThrowInfo; }
    AttachBallInfo& AttachInfo() { return m_pAttachInfo; }
    EventBallInfo& EventInfo() { return m_pEventInfo; }
    SceneObject* Object() const { return m_pObject; }

    Vec3 GetPosition() const { return m_pBasicInfo.Position(); }
    Vec3 GetBeforePosition() const { return m_pBasicInfo.BeforePosition(); }
    Quat GetRotation() const { return m_pBasicInfo.Rotate(); }
    Vec3 GetPositionToWorld() const;  // what is seen: held, the hand's
    float GetSpeed() const { return m_pBasicInfo.m_fSpeed; }
    void SetSpeed(float speed) { m_pBasicInfo.m_fSpeed = speed; }
    void FlyPastPlate();  // the pitch goes on beyond the end of its path
    void SetStop() { m_pBasicInfo.m_fSpeed = 0; }
    Vec3 GetDirection() const { return m_pBasicInfo.m_vDirection; }
    void SetDirection(Vec3 direction) {
        if (!(direction == Vec3{})) m_pBasicInfo.m_vDirection = direction;
    }
    void AddDirection(Vec3 direction) { SetDirection(m_pBasicInfo.m_vDirection + direction); }
    Vec3 GetSpeedToVector() const { return m_pBasicInfo.m_vDirection * m_pBasicInfo.m_fSpeed; }
    void SetPositionToObject(Vec3 pos);
    KXActor* GetAttachActor() const { return m_pAttachInfo.m_pAttachActor; }
    KXActionDefender* GetAttachAction() const;

    // ---- events
    void AddEventFunc(eBallEvent event, EventBallInfo::Handler observer, int frame = -1) {
        m_pEventInfo.AddEvent(event, std::move(observer), frame);
    }
    void DelEventFunc(eBallEvent event, const EventBallInfo::Handler& observer) {
        m_pEventInfo.DelEvent(event, observer);
    }
    void SendBallEvent(eBallEvent event, int frame = 0, Vec3 pos = {},
                       eStadiumCollider collider = eStadiumCollider::None);
    void SendBallEvent(eBallEvent event, Vec3 pos) { SendBallEvent(event, 0, pos); }
    void SendBallEvent(eBallEvent event, eStadiumCollider collider) { SendBallEvent(event, 0, {}, collider); }

    // ---- batted balls; KXBall_Flight.cpp
    void SetHitToOnlySimul(HitInfo& info);  // foresees the flight and notes it in the order
    // Flies what was foreseen.
    void SetHitToNoSimul(const std::shared_ptr<HitInfo>& info, const SimulInfoToHitFly& simul);
    Vec3 EulerToHitFly();
    void SimulationToHitFly();
    void SetEulerFlyInfo(float power, Vec3 direction, Vec3 pos);
    std::optional<Hit> CheckCollision(Vec3 from, Vec3 to) const;
    static eStadiumCollider GetEnumToCollider(const Hit& hit);
    Vec3 CollisionReActionToHitFly(const Hit& hit, Vec3 start, Vec3 end, float speed);
    Vec3 GetReActionToCollision(Vec3 start, Vec3 end, Vec3 normal, float speed, eStadiumCollider collider);
    void SetSpeedToHitFly(Vec3 velocity, eStadiumCollider collider);
    Vec2 GetHitUpVectorAndPowerModifier() const;
    Vec3 GetBoundPos(int index) const { return m_pHitFlyInfo.GetBoundPos(index); }
    float GetMaxHitHeight() const { return m_pHitFlyInfo.MaxHeight(); }
    bool IsInGroundToFirstBound() const;

    // ---- throws, fumbles, dead balls, show flights; KXBall_Throw.cpp
    void SetThrow(BaseFlyInfo order, float maxRise, eBASE targetBase, eDefensePosition receiverPosition,
                  int64_t syncTic);
    void SetThrowToDefense(BaseFlyInfo order, float maxRise, eBASE targetBase, eThrowAim aim,
                           eDefensePosition throwerPosition, eDefensePosition receiverPosition, int64_t syncTic);
    Vec3 GetDirectionToThrow(Vec3 start, Vec3 end, float speed, float maxRise) const;
    Vec3 SimulEulerToThrow(int tic);  // where a thrown ball will be
    Vec3 GetPosToThrow() const { return m_pThrowInfo.m_vTargetPos; }
    float GetDistanceToThrow() const { return Distance(m_pThrowInfo.m_vStartPos, m_pThrowInfo.m_vTargetPos); }
    int GetTicToThrow() const;
    bool HasPassedThrowGoal() const;  // nobody caught the throw
    // It is dead; runners stay at the bases that they hold.
    bool IsThrownIntoSeats() const { return !IsActive() && IsState(eBallState::Throw); }
    void SetCatchError(Vec3 direction, float factor);  // -1: the balance value
    struct Fumble {
        bool bInFielder = false;
        bool bLow = false;  // an outfielder's: a fast ball at a low catch
        eCatchBallHeight eHeight{};
        bool bDiving = false;
    };
    void SetCatchError(const Fumble& fumble);
    void SetPvPCatchError(const Fumble& fumble);
    float GetAfterCatchErrorSpeedDecreaseValue(const Fumble& fumble) const;
    float GetErrorCatchDecreaseSpeed() const;
    void SetDeadBall();                                          // it has hit the batter: it drops
    void SetPerformance(float power, Vec3 direction, Vec3 pos);  // the catcher's toss

    // ---- pitches; KXBall_Pitch.cpp
    void ReadyToPitch(const BasePitchInfo& info);
    void SetPitchToOnlySimul(const BasePitchInfo& info) { ReadyToPitch(info); }
    void SetPitchInfo(const BasePitchInfo& info);  // builds the path; also anew while the ball is on its way
    void SetPitch(const BasePitchInfo& info);      // lets go
    static bool CheckExceptionToPitch(const BasePitchInfo& info) { return !info.m_dicPitchPoint.empty(); }
    float GetSpeedToPointInfo(const PitchingPointData* point, float stat) const;
    float GetSpeedToPointInfo(const PitchingPointData* point) const {
        return GetSpeedToPointInfo(point, m_pPitchInfo.m_pPitchInfo.m_fStatPitch);
    }
    float GetPitchSpeedRatioToStart() const;
    float GetSpeedToView(const PitchingPointData* point) const;
    std::string GetStringToPitchType() const;
    std::string GetStringToPitchSpeed() const;  // in the unit that the player has chosen
    void SetPitchFly(BaseFlyInfo order);
    void SimulationToPitchFly();  // a wild pitch, foreseen for the fielders
    bool IsTimmingToAutoSwing() const;
    int GetPitchFrameToAutoSwing() const;
    int GetPitchFrameToBunt() const;
    int GetSwingFream() const { return m_pPitchInfo.GetSwingFream(); }
    Vec3 GetEndPosToPitch() const { return m_pPitchInfo.m_pPitchInfo.m_vEndPos; }
    Vec3 GetArrivePosToPitch() const { return m_pPitchInfo.GetPastInfoToLastPosition(); }
    void AddMoveToPitchFrame(int frame) { SetMoveToPitchFrame(m_pPitchInfo.m_iFrame + frame); }
    void SetMoveToPitchFrame(int frame);
    // Its place a part of a tick on: tickPart and the fraction of `tics`, whose whole ticks it must have moved before.
    Vec3 GetNextInterpolationPostion(float tics, float tickPart) const;

    // ---- what is shown
    void SetToggleRender(bool isRendered) { m_bIsRender = isRendered; }
    bool IsRender() const { return m_bIsRender; }
    void SetActiveTrail(bool active) { m_bIsTrailEnable = active; }  // until its state changes
    bool IsTrailEnable() const { return m_bIsTrailEnable; }

    int m_iAllBallBoundCount = 0;  // contacts since it was initialised, whatever the state

private:
    static constexpr int MostFlightTics = 1001;
    const HardValueTable& HardValue() const { return *m_hardValueTable; }
    std::optional<Vec3> NextPlace();
    void EnterState(eBallState state);
    void Announce(eBallMoment moment, Vec3 pos, eStadiumCollider collider = eStadiumCollider::None);
    float StepTime(int& steps) const;  // a tick is cut into as many steps as the game is fast
    void Step(Vec3& velocity, Vec3& pos, Vec3 force, float mass, float time) const;

    using Bounce = Vec3 (KXBall::*)(const Hit& hit, Vec3 start, Vec3 end, float speed);
    Vec3 FlyLoose(float mass, Bounce bounce);  // one tick of a ball that only falls and bounces
    Vec3 EulerToThrow();
    Vec3 EulerToCatchError();
    Vec3 EulerToPerformance();
    Vec3 DeadBall();
    Vec3 PastMoveToPitch();
    Vec3 EulerToPitchFly();
    void SimulationToCatchError();
    void SimulateFlight(Vec3 (KXBall::*step)(), bool notesFirstBound);
    Vec3 CollisionReActionToCatchError(const Hit& hit, Vec3 start, Vec3 end, float speed);
    void CheckExceptionToHitFly(HitInfo& info) const;
    void CheckExceptionToFly(BaseFlyInfo& order) const;
    void CheckCatchInfo(Vec3 pos, Vec3 before);
    Vec3 CalcDecreaseSpeed(Vec3 velocity, eStadiumCollider collider);
    std::optional<eDecisionToHit> GetDecisionToHitFly(eStadiumCollider collider, Vec3 point) const;
    void SetDecisionToHitFly(eDecisionToHit decision, Vec3 pos, int bound);
    void AfterHitFlyProcessing();
    float GetDepthToBase() const;

    void SetPitchInfoToBasicConvet();
    void SimulationToPitch();
    Vec3 GuidePitchToSimulation();
    Vec3 GetPositionToPitchTarget() const;
    float GetPitchAngle(const PitchingPointData* passedPoint, const PitchingPointData* target, Vec3 pos) const;
    eChangePointType CheckPitchPointToNext(Vec3 pos);
    void CreateInterpolatedPitchInfo(float ratio);
    void SetPitchInfoToPath();
    void CatcherPastPostion();
    void SendPitchFrameEvent(Vec3 pos);
    void EndPitching();
    static bool CheckRenderOFFToPitchBall();  // past the plate it would fly into the lens

    SceneObject* m_pObject;
    const HardValueTable* m_hardValueTable = nullptr;
    BasicBallInfo m_pBasicInfo;
    StateBallInfo m_pStateInfo;
    PitchBallInfo m_pPitchInfo;
    HitFlyBallInfo m_pHitFlyInfo;
    ThrowBallInfo m_pThrowInfo;
    AttachBallInfo m_pAttachInfo;
    EventBallInfo m_pEventInfo;
    std::vector<Callback<>> m_listPostFrameMove;
    bool m_bIsRender = true, m_bIsTrailEnable = false;

public:
    // Not called by the game itself.
    void SetFrameMovePostProcessing(Callback<> action) { m_listPostFrameMove.push_back(std::move(action)); }
    void SetRotateToObject(Quat rot) { m_pBasicInfo.SetRotate(rot); }
    void SetState(eBallState state) { m_pStateInfo.m_eBeforeState = std::exchange(m_pStateInfo.m_eState, state); }
};
