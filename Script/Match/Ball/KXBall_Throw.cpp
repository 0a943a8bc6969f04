// Throws, fumbles, dead balls and the catcher's toss.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"

namespace {
Vec3 XYZ(Vec4 v) { return {v.x, v.y, v.z}; }
}  // namespace

void KXBall::CheckExceptionToFly(BaseFlyInfo& order) const {
    if (order.m_fPower != 0) return;
    LogError("Fly명령이 왔는데 Power가 0입니다.!!!");
    order.m_fPower = 20;
}

void KXBall::SetThrow(BaseFlyInfo order, float maxRise, eBASE targetBase, eDefensePosition receiverPosition,
                      int64_t syncTic) {
    CheckExceptionToFly(order);
    if (order.m_vStartPos == Vec3{}) order.m_vStartPos = GetPositionToWorld();
    order.m_vDirection = GetDirectionToThrow(order.m_vStartPos, order.m_vEndPos, order.m_fPower, maxRise);
    if (const KXActor* thrower = IsAttach() ? GetAttachActor() : nullptr; thrower && thrower->Model())
        thrower->Model()->SetOnOffBallCatchEffect(false);
    ChangeState(eBallState::Throw);
    SetEulerFlyInfo(order.m_fPower, order.m_vDirection, order.m_vStartPos);
    m_pThrowInfo.Initialize();
    m_pThrowInfo.m_vStartPos = order.m_vStartPos;
    m_pThrowInfo.m_vTargetPos = order.m_vEndPos;
    m_pThrowInfo.m_fPower = order.m_fPower;
    m_pThrowInfo.m_vDirection = order.m_vDirection;
    m_pThrowInfo.m_SyncTic = syncTic;
    m_pThrowInfo.SetTargetBase(targetBase);
    m_pThrowInfo.SetCatcher(receiverPosition);
    SetPositionToObject(EulerToThrow());
}
void KXBall::SetThrowToDefense(BaseFlyInfo order, float maxRise, eBASE targetBase, eThrowAim aim,
                               eDefensePosition throwerPosition, eDefensePosition receiverPosition, int64_t syncTic) {
    SetThrow(std::move(order), maxRise, targetBase, receiverPosition, syncTic);
    m_pThrowInfo.ThrowCountting(targetBase != eBASE::BASE_NONE);
    m_pThrowInfo.m_eThrower = throwerPosition;
    // Not for a throw that only holds a runner back.
    if (aim > eThrowAim::Overrun) Announce(eBallMoment::Throw, m_pThrowInfo.m_vStartPos);
}

// The launch is not of length 1: where the rise is cut, the ball leaves a little slower.
Vec3 KXBall::GetDirectionToThrow(Vec3 start, Vec3 end, float speed, float maxRise) const {
    if (auto launch = KXPhysicsKXT::FindSpeed(start, end, speed, EarthGravity, m_pBasicInfo.m_fMass)) {
        Vec3 direction = launch->vVelocity.Normalized();
        return {direction.x, std::min(direction.y, maxRise), direction.z};
    }
    Vec3 direction = (end - start).Normalized();  // out of reach: it falls short
    return {direction.x, maxRise, direction.z};
}

Vec3 KXBall::EulerToThrow() {
    if (IsStop()) return GetPosition();
    Vec3 pos = GetPosition(), velocity = GetSpeedToVector();
    const Vec3 from = pos;
    int steps = 1;
    const float time = StepTime(steps);
    for (int i = 0; i < steps; ++i) {
        const int moves = m_pThrowInfo.m_SyncTic >= 1 ? 2 : 1;  // behind the other client: catches up
        for (int j = 0; j < moves; ++j) {
            Step(velocity, pos, EarthGravity, m_pBasicInfo.m_fMass, time);
            SetSpeedToHitFly(velocity, eStadiumCollider::None);
            if (auto hit = CheckCollision(from, pos)) {
                ++m_pThrowInfo.m_iBound;
                ++m_iAllBallBoundCount;
                pos = CollisionReActionToHitFly(*hit, from, pos, velocity.Length());
                break;
            }
        }
        m_pThrowInfo.SubSyncTic();
    }
    ++m_pHitFlyInfo.m_iFrame;
    ++m_pThrowInfo.m_iTic;
    return pos;
}

Vec3 KXBall::SimulEulerToThrow(int tic) {
    if (IsStop()) return GetPosition();
    const int decrease = m_pHitFlyInfo.m_iDecreaseCnt;
    const float speed = GetSpeed();
    const Vec3 direction = GetDirection();
    Vec3 pos = GetPosition(), velocity = GetSpeedToVector();
    int steps = 1;
    const float time = StepTime(steps);
    for (int i = 0; i < tic * steps; ++i) {
        Vec3 before = pos;
        Step(velocity, pos, EarthGravity, m_pBasicInfo.m_fMass, time);
        if (auto hit = CheckCollision(before, pos)) {
            eStadiumCollider kind = GetEnumToCollider(*hit);
            SetSpeedToHitFly(GetReActionToCollision(before, pos, hit->normal, velocity.Length(), kind), kind);
            velocity = GetSpeedToVector();
            pos = hit->point;
            pos.y = std::max(pos.y, m_pBasicInfo.m_fCollisionRadius);
        }
    }
    m_pHitFlyInfo.m_iDecreaseCnt = decrease;
    SetSpeed(speed);
    m_pBasicInfo.m_vDirection = direction;
    return pos;
}
int KXBall::GetTicToThrow() const {
    return KXPhysicsKXT::GetTicToMove(GetPosition(), m_pThrowInfo.m_vTargetPos, GetSpeed());
}

bool KXBall::HasPassedThrowGoal() const {
    return Dot(m_pThrowInfo.m_vTargetPos - GetPosition(), GetDirection()) < 0 || m_pThrowInfo.m_iBound > 0;
}

// ---- fumbles

void KXBall::SetCatchError(Vec3 direction, float factor) {
    auto info = std::make_shared<HitInfo>();
    info->SetInfo((factor == -1 ? GetErrorCatchDecreaseSpeed() : factor) * GetSpeed(), direction.Normalized(),
                  GetPosition());
    ChangeState(eBallState::ErrorCatch);
    SendBallEvent(eBallEvent::BoundToDecision);
    SendBallEvent(eBallEvent::Bound);
    m_pHitFlyInfo.m_pHitInfo = info;  // counts and decision of the flight run on
    SetEulerFlyInfo(info->m_fPower, info->m_vDirection, info->m_vHitPos);
    SimulationToCatchError();
    info->m_pSimulInfo = m_pHitFlyInfo.m_pSimulInfo.DeepCopy();
    SetPositionToObject(EulerToHitFly());
}

void KXBall::SetCatchError(const Fumble& fumble) {
    KXGameState* state = Single::GameState();
    if (fumble.bInFielder) {
        if (KXUtil::RandomTrue(state->CalculateErrorPassThroughPercent())) {
            SetCatchError(GetDirection(), 1);
        } else {
            SetCatchError(state->CalculateLowErrorDirection(), GetAfterCatchErrorSpeedDecreaseValue(fumble));
        }
        return;
    }
    if (KXUtil::RandomTrue(0.3f)) {
        SetCatchError(GetDirection(), 1);
        return;
    }
    Vec3 direction = KXUtil::RandomVector(-1, 1, 0, 0, -1, 1);
    float angle = Abs(KXPhysicsKXT::GetAngleToPosition(direction, GetDirection()));
    SetCatchError(direction, angle > 150 ? 0.15f : angle > 90 ? 0.18f : angle > 45 ? 0.2f : 0.25f);
}

void KXBall::SetPvPCatchError(const Fumble& fumble) {
    const KXGameState* state = Single::GameState();
    const Vec4 low = state->PvPLowError, fly = state->vPvPFlyError;
    if (!fumble.bInFielder && !fumble.bLow) {
        SetCatchError(XYZ(fly), fly.w);
    } else if (low == Vec4{}) {
        SetCatchError(GetDirection(), 1);
    } else {
        SetCatchError(XYZ(low), GetAfterCatchErrorSpeedDecreaseValue(fumble));
    }
}

float KXBall::GetAfterCatchErrorSpeedDecreaseValue(const Fumble& fumble) const {
    const std::vector<float>& list = HardValue().v_ErrorCatchDecreaseSpeed;  // high, middle, low, diving
    const size_t kind = fumble.bDiving                               ? 3
                        : fumble.eHeight == eCatchBallHeight::High   ? 0
                        : fumble.eHeight == eCatchBallHeight::Middle ? 1
                        : fumble.bLow                                ? 2
                                                                     : list.size();
    return kind < list.size() ? list[kind] : 0.25f;
}
float KXBall::GetErrorCatchDecreaseSpeed() const { return HardValue().f_ErrorCatchDecreaseSpeed; }

Vec3 KXBall::EulerToCatchError() {
    return IsStop() ? GetPosition() : FlyLoose(m_pBasicInfo.m_fHitFlyMass, &KXBall::CollisionReActionToCatchError);
}
Vec3 KXBall::FlyLoose(float mass, Bounce bounce) {
    Vec3 pos = GetPosition(), velocity = GetSpeedToVector();
    const Vec3 from = pos;
    int steps = 1;
    const float time = StepTime(steps);
    for (int i = 0; i < steps; ++i) {
        Step(velocity, pos, EarthGravity, mass, time);
        SetSpeedToHitFly(velocity, eStadiumCollider::None);
        if (auto hit = CheckCollision(from, pos)) {
            pos = (this->*bounce)(*hit, from, pos, velocity.Length());
            break;
        }
    }
    ++m_pHitFlyInfo.m_iFrame;
    return pos;
}

Vec3 KXBall::CollisionReActionToCatchError(const Hit& hit, Vec3 start, Vec3 end, float speed) {
    ++m_pHitFlyInfo.m_iBoundCnt;
    ++m_iAllBallBoundCount;
    const eStadiumCollider kind = GetEnumToCollider(hit);
    Vec3 bounce =
        GetReActionToCollision(start, end, hit.normal, kind == eStadiumCollider::HomeRunZone ? 0 : speed, kind);
    if (kind == eStadiumCollider::People && m_pHitFlyInfo.m_bIsSimulation) return end;
    SetSpeedToHitFly(bounce, kind);
    Vec3 point = hit.point;
    point.y = std::max(point.y, m_pBasicInfo.m_fCollisionRadius);
    return point;
}

void KXBall::SimulationToCatchError() {
    const BasicBallInfo basic = m_pBasicInfo;
    HitFlyBallInfo before = m_pHitFlyInfo;
    SimulateFlight(&KXBall::EulerToCatchError, false);
    before.m_pSimulInfo.m_iDecisionBoundCnt = before.m_pSimulInfo.m_iDecisionBoundTic = 0;
    before.m_pSimulInfo.CopyOfCatchInfoTo(m_pHitFlyInfo.m_pSimulInfo);
    m_pHitFlyInfo = std::move(before);
    m_pBasicInfo = basic;
}

// ---- a pitch that hit the batter

void KXBall::SetDeadBall() {
    ChangeState(eBallState::DeadBall);
    SetEulerFlyInfo(1, Axis::Forward, GetPosition());
    SetPositionToObject(DeadBall());
}
Vec3 KXBall::DeadBall() {
    return IsStop() ? GetPosition() : FlyLoose(m_pBasicInfo.m_fHitFlyMass, &KXBall::CollisionReActionToHitFly);
}

// ---- the catcher's toss

void KXBall::SetPerformance(float power, Vec3 direction, Vec3 pos) {
    ChangeState(eBallState::Performance);
    SetEulerFlyInfo(power, direction, pos);
}
Vec3 KXBall::EulerToPerformance() {
    if (IsStop()) return GetPosition();
    const Vec3 pos = FlyLoose(m_pBasicInfo.m_fMass, &KXBall::CollisionReActionToCatchError);
    AfterHitFlyProcessing();
    return pos;
}
