// Batted balls: flight, bounces, and what is fair.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"

namespace {
constexpr float SlowestBounce = 0.8f;  // metres a second: below it a bounce stops the ball
constexpr float DefaultPower = 20;
bool IsGround(eStadiumCollider e) {
    return e == eStadiumCollider::HitZone || e == eStadiumCollider::FoulZone || e == eStadiumCollider::HomeRunZone;
}
}  // namespace

// The game's speed stretches the time of a tick. A fast tick is cut into steps of at most the plain length, so that the
// ball covers the same way in the same game time at any speed.
float KXBall::StepTime(int& steps) const {
    float speed = Single::Timer()->GameSpeed();
    steps = std::max(1, ToInt(std::ceil(speed)));
    return Clock::TickLength * speed / static_cast<float>(steps);
}
void KXBall::Step(Vec3& velocity, Vec3& pos, Vec3 force, float mass, float time) const {
    velocity += force * (mass * time);
    pos += velocity * time;
}

// ---- orders

void KXBall::CheckExceptionToHitFly(HitInfo& info) const {
    if (info.m_fPower == 0) {
        LogError("타구명령이 왔는데 Power가 0입니다.!!!");
        info.m_fPower = DefaultPower;
    }
    if (info.m_vDirection == Vec3{}) {
        LogError("타구명령이 왔는데 방향이 zero입니다.!!!");
        info.m_vDirection = Axis::Forward;
    }
}
void KXBall::SetEulerFlyInfo(float power, Vec3 direction, Vec3 pos) {
    SetSpeed(power);
    SetDirection(direction);
    SetPositionToObject(pos);
}

void KXBall::SetHitToOnlySimul(HitInfo& info) {
    CheckExceptionToHitFly(info);
    if (info.m_vHitPos == Vec3{}) {
        Vec3 forced = Single::Hard()->vPitchPos;
        info.m_vHitPos = forced == Vec3{} ? GetPosition() : forced;
    }
    ChangeState(eBallState::HitToFly);
    m_pHitFlyInfo.Initialize();
    m_pHitFlyInfo.m_pHitInfo = std::make_shared<HitInfo>(info);  // shares the hit data, which the flight writes to
    if (info.m_pHitData) info.m_pHitData->fX = info.m_pHitData->fX2;
    SetEulerFlyInfo(info.m_fPower, info.m_vDirection, info.m_vHitPos);
    SimulationToHitFly();
    info.m_pSimulInfo = m_pHitFlyInfo.m_pSimulInfo.DeepCopy();
    m_pHitFlyInfo.m_pHitInfo = nullptr;
}

void KXBall::SetHitToNoSimul(const std::shared_ptr<HitInfo>& info, const SimulInfoToHitFly& simul) {
    if (!simul.IsSettingValue()) {
        LogError("시뮬레이션 결과가 없는데 시뮬레이션 없는 타구명령을 합니다!!");
        return;
    }
    SimulInfoToHitFly flight = simul;  // may be the ball's own
    CheckExceptionToHitFly(*info);
    if (info->m_vHitPos == Vec3{}) info->m_vHitPos = GetPosition();
    ChangeState(eBallState::HitToFly);
    m_pHitFlyInfo.Initialize();
    m_pHitFlyInfo.m_pHitInfo = info;
    if (info->m_pHitData) info->m_pHitData->fX = info->m_pHitData->fX2;
    SetEulerFlyInfo(info->m_fPower, info->m_vDirection, info->m_vHitPos);
    m_pHitFlyInfo.m_pSimulInfo.CopyTo(flight);
    info->m_pSimulInfo = m_pHitFlyInfo.m_pSimulInfo.DeepCopy();
    Announce(eBallMoment::Hit, info->m_vHitPos);
    SetPositionToObject(EulerToHitFly());
}

// ---- one tick

float KXBall::GetDepthToBase() const { return Single::Hard()->GetPosToBase(eBASE::BASE_1).z; }

Vec3 KXBall::EulerToHitFly() {
    if (IsStop()) return GetPosition();
    Vec3 pos = GetPosition(), velocity = GetSpeedToVector();
    const Vec3 from = pos;
    HitData* data = m_pHitFlyInfo.m_pHitInfo ? m_pHitFlyInfo.m_pHitInfo->m_pHitData.get() : nullptr;
    const float baseZ = GetDepthToBase();
    int steps = 1;
    const float time = StepTime(steps);
    auto ProbeGround = [&] {
        if (auto hit = CheckCollision(from, {from.x, -1, from.z}))
            m_pHitFlyInfo.m_eFoulEndLine = GetEnumToCollider(*hit);
    };

    for (int i = 0; i < steps; ++i) {
        Step(velocity, pos, EarthGravity + Vec3{data ? data->fX : 0, 0, 0}, m_pBasicInfo.m_fHitFlyMass, time);
        SetSpeedToHitFly(velocity, eStadiumCollider::None);
        if (pos.z >= baseZ && from.z <= baseZ) ProbeGround();
        auto hit = CheckCollision(from, pos);
        if (!hit) continue;
        if (data) data->fX *= 0.8f;
        if (m_pHitFlyInfo.m_eFoulEndLine == eStadiumCollider::HitZone && !m_pHitFlyInfo.IsCheckFoul) {
            m_pHitFlyInfo.IsCheckFoul = true;
            ProbeGround();
        }
        if (GetEnumToCollider(*hit) == eStadiumCollider::FoulPoleZone) {
            m_pHitFlyInfo.SetDecision(eDecisionToHit::Foul, pos, 0, m_pHitFlyInfo.m_iFrame);  // and on it flies
        } else {
            pos = CollisionReActionToHitFly(*hit, from, pos, velocity.Length());  // where it stays until the next tick
        }
        break;
    }
    ++m_pHitFlyInfo.m_iFrame;
    AfterHitFlyProcessing();
    return pos;
}

void KXBall::AfterHitFlyProcessing() {
    if (m_pHitFlyInfo.m_bIsSimulation) return;
    int frame = m_pHitFlyInfo.m_iFrame;
    if (frame >= m_pHitFlyInfo.CatchTicToUp()) m_pHitFlyInfo.SetCatchTicToUp(0);
    if (frame >= m_pHitFlyInfo.CatchTicToDown()) m_pHitFlyInfo.SetCatchTicToDown(0);
    if (frame >= m_pHitFlyInfo.MaxHeightTic()) SendBallEvent(eBallEvent::HitFlyToMaxHeight);
}

// ---- contacts

std::optional<Hit> KXBall::CheckCollision(Vec3 from, Vec3 to) const {
    Hit hit;
    if (!KXPhysicsKXT::CheckGroundCollision(from, to, m_pBasicInfo.m_fCollisionRadius, hit)) return std::nullopt;
    if (IsGround(GetEnumToCollider(hit))) hit.normal = Axis::Up;  // the ground bounces like a plane
    return hit;
}
eStadiumCollider KXBall::GetEnumToCollider(const Hit& hit) {
    return hit.collider ? KXHardKXT::GetColliderToString(hit.collider->Object().name) : eStadiumCollider::None;
}

Vec3 KXBall::CollisionReActionToHitFly(const Hit& hit, Vec3 start, Vec3 end, float speed) {
    HitFlyBallInfo& fly = m_pHitFlyInfo;
    const eStadiumCollider kind = GetEnumToCollider(hit);
    const int bound = fly.m_iBoundCnt++;
    if (kind == eStadiumCollider::Fence) ++fly.m_iBoundFenceCnt;
    ++m_iAllBallBoundCount;
    Vec3 point = hit.point;
    point.y = std::max(point.y, m_pBasicInfo.m_fCollisionRadius);

    auto decision = GetDecisionToHitFly(kind, hit.point);
    Vec3 bounce =
        GetReActionToCollision(start, end, hit.normal, kind == eStadiumCollider::HomeRunZone ? 0 : speed, kind);
    if (kind == eStadiumCollider::People) {
        fly.m_pSimulInfo.m_bIsColliderToPeople = true;
        fly.m_pSimulInfo.m_vPeopleCollPos = point;
    }
    if (kind == eStadiumCollider::Fence) fly.m_pSimulInfo.m_bIsColliderToFence = true;
    if (decision) SetDecisionToHitFly(*decision, point, bound);

    if (fly.m_bIsSimulation) {
        // Foreseen, it flies on through the stands; in their first row it may land within the same tick.
        if (kind == eStadiumCollider::People) return {end.x, std::max(end.y, m_pBasicInfo.m_fCollisionRadius), end.z};
        if (fly.IsColliderToPeople() && fly.IsDecisionToFoul()) bounce = {};
    } else {
        if (kind == eStadiumCollider::HomeRunZone || kind == eStadiumCollider::People) {
            SendBallEvent(fly.IsDecisionToHits() ? eBallEvent::BoundToGroundDouble : eBallEvent::BoundToDecision);
        } else {
            if (bound == fly.DecisionBoundCnt()) SendBallEvent(eBallEvent::BoundToDecision);
            SendBallEvent(eBallEvent::Bound);
        }
        SendBallEvent(eBallEvent::Collision, kind);
        Announce(eBallMoment::Bound, point, kind);
        // Somebody takes it home.
        if (kind == eStadiumCollider::People || (kind == eStadiumCollider::HomeRunZone && IsState(eBallState::Throw))) {
            SetActive(false);
            return point;
        }
    }
    SetSpeedToHitFly(bounce, kind);
    return point;
}

Vec3 KXBall::GetReActionToCollision(Vec3 start, Vec3 end, Vec3 normal, float speed, eStadiumCollider collider) {
    return CalcDecreaseSpeed(KXMath::GetReflect(start, end, normal) * speed, collider);
}

Vec3 KXBall::CalcDecreaseSpeed(Vec3 velocity, eStadiumCollider collider) {
    HitFlyBallInfo& fly = m_pHitFlyInfo;
    const bool isFence = collider == eStadiumCollider::Fence;
    const Vec3 gap = HardValue().GetBallBoundDescreaseGap(fly.m_iBoundCnt);  // from, to, step
    const bool loses =
        isFence || gap == Vec3{} || std::fmod(static_cast<float>(fly.m_iBoundCnt - ToInt(gap.x)), gap.z) == 0;
    if (loses && !HardValue().l_CollDecreaseSpeed.empty()) {
        const auto& list = HardValue().l_CollDecreaseSpeed;
        Vec3 factor = list[static_cast<size_t>(Clamp(fly.m_iDecreaseCnt++, 0, static_cast<int>(list.size()) - 1))];
        if (isFence) factor *= HardValue().f_FenseDecrease;
        if (fly.m_iBoundCnt == 2 && fly.IsDecisionToFoul() && fly.IsColliderToFence())
            factor.y *= HardValue().f_CollDecreaseSpeedToFoulY;
        velocity = velocity * factor;
    }
    return velocity.Length() < SlowestBounce && !isFence ? Vec3{} : velocity;  // from the fence's top it still falls
}

void KXBall::SetSpeedToHitFly(Vec3 velocity, eStadiumCollider collider) {
    if (m_pHitFlyInfo.m_bIsSimulation && collider == eStadiumCollider::People) return;
    SetSpeed(velocity.Length());
    SetDirection(velocity.Normalized());
}

// ---- fair or foul. Decided while the flight is foreseen; the ball that is shown keeps the decision.

std::optional<eDecisionToHit> KXBall::GetDecisionToHitFly(eStadiumCollider collider, Vec3 point) const {
    if (IsState(eBallState::PitchFly)) return eDecisionToHit::None;
    switch (collider) {
    case eStadiumCollider::HitZone: return eDecisionToHit::Hits;
    case eStadiumCollider::FoulZone:
    case eStadiumCollider::FoulPoleZone: return eDecisionToHit::Foul;
    case eStadiumCollider::HomeRunZone:
        return Distance(HardValue().v_StrikeCenter, point) < HardValue().f_HT_DistToNodoubtHomerun
                   ? eDecisionToHit::HomeRun
                   : eDecisionToHit::NodoubtHomeRun;
    case eStadiumCollider::Fence:
    case eStadiumCollider::People: {
        float radius = m_pBasicInfo.m_fCollisionRadius;
        auto hit = CheckCollision({point.x, radius, point.z}, {point.x, -radius, point.z});
        return hit && GetEnumToCollider(*hit) == eStadiumCollider::FoulZone ? eDecisionToHit::Foul
                                                                            : eDecisionToHit::None;
    }
    default: return std::nullopt;
    }
}

void KXBall::SetDecisionToHitFly(eDecisionToHit decision, Vec3 pos, int bound) {
    HitFlyBallInfo& fly = m_pHitFlyInfo;
    if (!fly.m_bIsSimulation || decision == eDecisionToHit::None) return;
    const bool shortOfBase = pos.z < GetDepthToBase();
    eDecisionToHit result = decision;
    if (fly.IsDecisionToFoul() && fly.IsColliderToFence()) {
        result = eDecisionToHit::Foul;  // what comes back from the wall stays foul, wherever it rolls
    } else if (decision == eDecisionToHit::HomeRun || decision == eDecisionToHit::NodoubtHomeRun) {
        if (fly.IsDecisionToFoul()) {
            result = eDecisionToHit::Foul;
        } else {
            if (fly.IsDecisionToHits()) result = eDecisionToHit::Hits;
            pos = fly.m_pSimulInfo.m_vPeopleCollPos;  // where it went over the fence
        }
    } else if (decision == eDecisionToHit::Foul) {
        if (fly.IsDecisionToHits() && !shortOfBase) result = eDecisionToHit::Hits;
    } else if (!shortOfBase && fly.m_eFoulEndLine != eStadiumCollider::HitZone && fly.IsDecisionToFoul()) {
        result = eDecisionToHit::Foul;
    }
    fly.SetDecision(result, pos, bound, fly.m_iFrame);
}

// ---- foreseeing

void KXBall::CheckCatchInfo(Vec3 pos, Vec3 before) {
    if (m_pHitFlyInfo.m_iBoundCnt != 0) return;
    const float height = KXHardKXT::GetCatchBallHeightToTop(KXHardKXT::GetHeightToActor());
    if (pos.y > height && pos.y > before.y && before.y < height)
        m_pHitFlyInfo.SetCatchInfoToUp(before, m_pHitFlyInfo.m_iFrame);
    if (pos.y < height && pos.y < before.y && before.y > height)
        m_pHitFlyInfo.SetCatchInfoToDown(pos, m_pHitFlyInfo.m_iFrame);
}

namespace {
void LogEndlessFlight(KXBall& ball) {
    const HitFlyBallInfo& fly = ball.HitFlyInfo();
    const auto Place = [](Vec3 v) { return Format("({0}, {1}, {2})", v.x, v.y, v.z); };
    if (ball.IsState(eBallState::ErrorCatch)) {
        LogError(Format("[KXBall] 타구실책 시뮬레이션 루프가 1000번이 넘음!!(위치:{0}, 바운딩카운트:{1})",
                        Place(ball.GetPosition()), fly.m_iBoundCnt));
        return;
    }
    const HitInfo hit = fly.m_pHitInfo ? *fly.m_pHitInfo : HitInfo();  // a wild pitch has none
    LogError(Format(
        "[KXBall] 타구 시뮬레이션 루프가 1000번이 넘음!!(현재위치:{0}, 바운딩카운트:{1}, 판정:{2}, 번트:{3}, "
        "타격파워:{4}, 방향:({5}, {6}, {7}), 타격위치:({8}, {9}, {10}))",
        Place(ball.GetPosition()), fly.m_iBoundCnt, fly.HitDecision(), hit.m_bIsBunt, hit.m_fPower, hit.m_vDirection.x,
        hit.m_vDirection.y, hit.m_vDirection.z, hit.m_vHitPos.x, hit.m_vHitPos.y, hit.m_vHitPos.z));
}
}  // namespace

// Flies to the end with the given step and notes each tick; position, speed and counts are the caller's to restore.
void KXBall::SimulateFlight(Vec3 (KXBall::*step)(), bool notesFirstBound) {
    HitFlyBallInfo& fly = m_pHitFlyInfo;
    fly.m_pSimulInfo.Initialize();
    fly.m_bIsSimulation = true;
    int boundTic = -1;
    const int last = fly.m_iFrame + MostFlightTics;
    while (!IsStop()) {
        fly.SetFlyHistory(m_pBasicInfo, fly.m_iFrame, fly.m_iBoundCnt, fly.m_iBoundFenceCnt, boundTic, false);
        Vec3 before = GetPosition();
        m_pBasicInfo.SetPosition((this->*step)());
        CheckCatchInfo(GetPosition(), before);
        if (notesFirstBound && boundTic == -1 && fly.m_iBoundCnt == 1) boundTic = fly.m_iFrame;
        // Metres. What is foreseen through the stands meets nothing there, unless it is a home run.
        constexpr float OutOfThePark = 250;
        const bool endsInStands = fly.IsDecisionToFoul() || fly.IsDecisionToHits();
        if (endsInStands && GetPosition().Flat().Length() > OutOfThePark) break;
        if (fly.m_iFrame >= last) {  // it comes to rest where it has got to
            LogEndlessFlight(*this);
            break;
        }
    }
    fly.SetFlyHistory(m_pBasicInfo, fly.m_iFrame, fly.m_iBoundCnt, fly.m_iBoundFenceCnt, boundTic, true);
    fly.m_bIsSimulation = false;
}

void KXBall::SimulationToHitFly() {
    const BasicBallInfo basic = m_pBasicInfo;
    HitFlyBallInfo before = m_pHitFlyInfo;
    SimulateFlight(&KXBall::EulerToHitFly, true);
    before.m_pSimulInfo = std::move(m_pHitFlyInfo.m_pSimulInfo);
    before.m_eFoulEndLine = m_pHitFlyInfo.m_eFoulEndLine;
    before.IsCheckFoul = m_pHitFlyInfo.IsCheckFoul;
    m_pHitFlyInfo = std::move(before);
    m_pBasicInfo = basic;
}

bool KXBall::IsInGroundToFirstBound() const { return KXHardKXT::IsInGround(GetBoundPos(0)); }

Vec2 KXBall::GetHitUpVectorAndPowerModifier() const {
    const PitchingPointData* start = m_pPitchInfo.GetPitchPointToStart();
    return start ? start->HitUpVectorAndPowerModifier : Vec2{};
}
