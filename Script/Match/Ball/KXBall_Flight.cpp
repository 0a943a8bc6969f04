// Batted balls: flight, bounces, and what is fair.
#include "Script/Data/Model/HardValueTable.h"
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
float KXBall::StepTime(int& iSteps) const {
    float fSpeed = Single::Timer()->GameSpeed();
    iSteps = std::max(1, ToInt(std::ceil(fSpeed)));
    return Clock::TickLength * fSpeed / static_cast<float>(iSteps);
}
void KXBall::Step(Vec3& vSpeed, Vec3& vPos, Vec3 vForce, float fMass, float fTime) const {
    vSpeed += vForce * (fMass * fTime);
    vPos += vSpeed * fTime;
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
void KXBall::SetEulerFlyInfo(float fPower, Vec3 vDirection, Vec3 vPos) {
    SetSpeed(fPower);
    SetDirection(vDirection);
    SetPositionToObject(vPos);
}

void KXBall::SetHitToOnlySimul(HitInfo& info) {
    CheckExceptionToHitFly(info);
    if (info.m_vHitPos == Vec3{}) {
        Vec3 vForced = Single::Hard()->vPitchPos;
        info.m_vHitPos = vForced == Vec3{} ? GetPosition() : vForced;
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

void KXBall::SetHitToNoSimul(const std::shared_ptr<HitInfo>& pInfo, const SimulInfoToHitFly& simul) {
    if (!simul.IsSettingValue()) {
        LogError("시뮬레이션 결과가 없는데 시뮬레이션 없는 타구명령을 합니다!!");
        return;
    }
    SimulInfoToHitFly flight = simul;  // may be the ball's own
    CheckExceptionToHitFly(*pInfo);
    if (pInfo->m_vHitPos == Vec3{}) pInfo->m_vHitPos = GetPosition();
    ChangeState(eBallState::HitToFly);
    m_pHitFlyInfo.Initialize();
    m_pHitFlyInfo.m_pHitInfo = pInfo;
    if (pInfo->m_pHitData) pInfo->m_pHitData->fX = pInfo->m_pHitData->fX2;
    SetEulerFlyInfo(pInfo->m_fPower, pInfo->m_vDirection, pInfo->m_vHitPos);
    m_pHitFlyInfo.m_pSimulInfo.CopyTo(flight);
    pInfo->m_pSimulInfo = m_pHitFlyInfo.m_pSimulInfo.DeepCopy();
    Announce(eBallMoment::Hit, pInfo->m_vHitPos);
    SetPositionToObject(EulerToHitFly());
}

// ---- one tick

float KXBall::GetDepthToBase() const { return Single::Hard()->GetPosToBase(eBASE::BASE_1).z; }

Vec3 KXBall::EulerToHitFly() {
    if (IsStop()) return GetPosition();
    Vec3 vPos = GetPosition(), vSpeed = GetSpeedToVector();
    const Vec3 vFrom = vPos;
    HitData* pData = m_pHitFlyInfo.m_pHitInfo ? m_pHitFlyInfo.m_pHitInfo->m_pHitData.get() : nullptr;
    const float fBaseZ = GetDepthToBase();
    int iSteps = 1;
    const float fTime = StepTime(iSteps);
    auto ProbeGround = [&] {
        if (auto hit = CheckCollision(vFrom, {vFrom.x, -1, vFrom.z}))
            m_pHitFlyInfo.m_eFoulEndLine = GetEnumToCollider(*hit);
    };

    for (int i = 0; i < iSteps; ++i) {
        Step(vSpeed, vPos, EarthGravity + Vec3{pData ? pData->fX : 0, 0, 0}, m_pBasicInfo.m_fHitFlyMass, fTime);
        SetSpeedToHitFly(vSpeed, eStadiumCollider::None);
        if (vPos.z >= fBaseZ && vFrom.z <= fBaseZ) ProbeGround();
        auto hit = CheckCollision(vFrom, vPos);
        if (!hit) continue;
        if (pData) pData->fX *= 0.8f;
        if (m_pHitFlyInfo.m_eFoulEndLine == eStadiumCollider::HitZone && !m_pHitFlyInfo.IsCheckFoul) {
            m_pHitFlyInfo.IsCheckFoul = true;
            ProbeGround();
        }
        if (GetEnumToCollider(*hit) == eStadiumCollider::FoulPoleZone) {
            m_pHitFlyInfo.SetDecision(eDecisionToHit::Foul, vPos, 0, m_pHitFlyInfo.m_iFrame);  // and on it flies
        } else {
            vPos = CollisionReActionToHitFly(*hit, vFrom, vPos, vSpeed.Length());  // where it stays until the next tick
        }
        break;
    }
    ++m_pHitFlyInfo.m_iFrame;
    AfterHitFlyProcessing();
    return vPos;
}

void KXBall::AfterHitFlyProcessing() {
    if (m_pHitFlyInfo.m_bIsSimulation) return;
    int iFrame = m_pHitFlyInfo.m_iFrame;
    if (iFrame >= m_pHitFlyInfo.CatchTicToUp()) m_pHitFlyInfo.SetCatchTicToUp(0);
    if (iFrame >= m_pHitFlyInfo.CatchTicToDown()) m_pHitFlyInfo.SetCatchTicToDown(0);
    if (iFrame >= m_pHitFlyInfo.MaxHeightTic()) SendBallEvent(eBallEvent::HitFlyToMaxHeight);
}

// ---- contacts

std::optional<Hit> KXBall::CheckCollision(Vec3 vFrom, Vec3 vTo) const {
    Hit hit;
    if (!KXPhysicsKXT::CheckGroundCollision(vFrom, vTo, m_pBasicInfo.m_fCollisionRadius, hit)) return std::nullopt;
    if (IsGround(GetEnumToCollider(hit))) hit.normal = Axis::Up;  // the ground bounces like a plane
    return hit;
}
eStadiumCollider KXBall::GetEnumToCollider(const Hit& hit) {
    return hit.collider ? KXHardKXT::GetColliderToString(hit.collider->Object().name) : eStadiumCollider::None;
}

Vec3 KXBall::CollisionReActionToHitFly(const Hit& hit, Vec3 vStart, Vec3 vEnd, float fSpeed) {
    HitFlyBallInfo& fly = m_pHitFlyInfo;
    const eStadiumCollider eKind = GetEnumToCollider(hit);
    const int iBound = fly.m_iBoundCnt++;
    if (eKind == eStadiumCollider::Fence) ++fly.m_iBoundFenceCnt;
    ++m_iAllBallBoundCount;
    Vec3 vPoint = hit.point;
    vPoint.y = std::max(vPoint.y, m_pBasicInfo.m_fCollisionRadius);

    auto eDecision = GetDecisionToHitFly(eKind, hit.point);
    Vec3 vBounce =
        GetReActionToCollision(vStart, vEnd, hit.normal, eKind == eStadiumCollider::HomeRunZone ? 0 : fSpeed, eKind);
    if (eKind == eStadiumCollider::People) {
        fly.m_pSimulInfo.m_bIsColliderToPeople = true;
        fly.m_pSimulInfo.m_vPeopleCollPos = vPoint;
    }
    if (eKind == eStadiumCollider::Fence) fly.m_pSimulInfo.m_bIsColliderToFence = true;
    if (eDecision) SetDecisionToHitFly(*eDecision, vPoint, iBound);

    if (fly.m_bIsSimulation) {
        // Foreseen, it flies on through the stands; in their first row it may land within the same tick.
        if (eKind == eStadiumCollider::People)
            return {vEnd.x, std::max(vEnd.y, m_pBasicInfo.m_fCollisionRadius), vEnd.z};
        if (fly.IsColliderToPeople() && fly.IsDecisionToFoul()) vBounce = {};
    } else {
        if (eKind == eStadiumCollider::HomeRunZone || eKind == eStadiumCollider::People) {
            SendBallEvent(fly.IsDecisionToHits() ? eBallEvent::BoundToGroundDouble : eBallEvent::BoundToDecision);
        } else {
            if (iBound == fly.DecisionBoundCnt()) SendBallEvent(eBallEvent::BoundToDecision);
            SendBallEvent(eBallEvent::Bound);
        }
        SendBallEvent(eBallEvent::Collision, eKind);
        Announce(eBallMoment::Bound, vPoint, eKind);
        // Somebody takes it home.
        if (eKind == eStadiumCollider::People ||
            (eKind == eStadiumCollider::HomeRunZone && IsState(eBallState::Throw))) {
            SetActive(false);
            return vPoint;
        }
    }
    SetSpeedToHitFly(vBounce, eKind);
    return vPoint;
}

Vec3 KXBall::GetReActionToCollision(Vec3 vStart, Vec3 vEnd, Vec3 vNormal, float fSpeed, eStadiumCollider eCollider) {
    return CalcDecreaseSpeed(KXMath::GetReflect(vStart, vEnd, vNormal) * fSpeed, eCollider);
}

Vec3 KXBall::CalcDecreaseSpeed(Vec3 vSpeed, eStadiumCollider eCollider) {
    HitFlyBallInfo& fly = m_pHitFlyInfo;
    const bool bFence = eCollider == eStadiumCollider::Fence;
    const Vec3 vGap = HardValue().GetBallBoundDescreaseGap(fly.m_iBoundCnt);  // from, to, step
    const bool bLoses =
        bFence || vGap == Vec3{} || std::fmod(static_cast<float>(fly.m_iBoundCnt - ToInt(vGap.x)), vGap.z) == 0;
    if (bLoses && !HardValue().l_CollDecreaseSpeed.empty()) {
        const auto& list = HardValue().l_CollDecreaseSpeed;
        Vec3 vFactor = list[static_cast<size_t>(Clamp(fly.m_iDecreaseCnt++, 0, static_cast<int>(list.size()) - 1))];
        if (bFence) vFactor *= HardValue().f_FenseDecrease;
        if (fly.m_iBoundCnt == 2 && fly.IsDecisionToFoul() && fly.IsColliderToFence())
            vFactor.y *= HardValue().f_CollDecreaseSpeedToFoulY;
        vSpeed = vSpeed * vFactor;
    }
    return vSpeed.Length() < SlowestBounce && !bFence ? Vec3{} : vSpeed;  // from the fence's top it still falls
}

void KXBall::SetSpeedToHitFly(Vec3 vSpeed, eStadiumCollider eCollider) {
    if (m_pHitFlyInfo.m_bIsSimulation && eCollider == eStadiumCollider::People) return;
    SetSpeed(vSpeed.Length());
    SetDirection(vSpeed.Normalized());
}

// ---- fair or foul. Decided while the flight is foreseen; the ball that is shown keeps the decision.

std::optional<eDecisionToHit> KXBall::GetDecisionToHitFly(eStadiumCollider eCollider, Vec3 vPoint) const {
    if (IsState(eBallState::PitchFly)) return eDecisionToHit::None;
    switch (eCollider) {
    case eStadiumCollider::HitZone: return eDecisionToHit::Hits;
    case eStadiumCollider::FoulZone:
    case eStadiumCollider::FoulPoleZone: return eDecisionToHit::Foul;
    case eStadiumCollider::HomeRunZone:
        return Distance(HardValue().v_StrikeCenter, vPoint) < HardValue().f_HT_DistToNodoubtHomerun
                   ? eDecisionToHit::HomeRun
                   : eDecisionToHit::NodoubtHomeRun;
    case eStadiumCollider::Fence:
    case eStadiumCollider::People: {
        float fRadius = m_pBasicInfo.m_fCollisionRadius;
        auto hit = CheckCollision({vPoint.x, fRadius, vPoint.z}, {vPoint.x, -fRadius, vPoint.z});
        return hit && GetEnumToCollider(*hit) == eStadiumCollider::FoulZone ? eDecisionToHit::Foul
                                                                            : eDecisionToHit::None;
    }
    default: return std::nullopt;
    }
}

void KXBall::SetDecisionToHitFly(eDecisionToHit eDecision, Vec3 vPos, int iBound) {
    HitFlyBallInfo& fly = m_pHitFlyInfo;
    if (!fly.m_bIsSimulation || eDecision == eDecisionToHit::None) return;
    const bool bShortOfBase = vPos.z < GetDepthToBase();
    eDecisionToHit eResult = eDecision;
    if (fly.IsDecisionToFoul() && fly.IsColliderToFence()) {
        eResult = eDecisionToHit::Foul;  // what comes back from the wall stays foul, wherever it rolls
    } else if (eDecision == eDecisionToHit::HomeRun || eDecision == eDecisionToHit::NodoubtHomeRun) {
        if (fly.IsDecisionToFoul()) {
            eResult = eDecisionToHit::Foul;
        } else {
            if (fly.IsDecisionToHits()) eResult = eDecisionToHit::Hits;
            vPos = fly.m_pSimulInfo.m_vPeopleCollPos;  // where it went over the fence
        }
    } else if (eDecision == eDecisionToHit::Foul) {
        if (fly.IsDecisionToHits() && !bShortOfBase) eResult = eDecisionToHit::Hits;
    } else if (!bShortOfBase && fly.m_eFoulEndLine != eStadiumCollider::HitZone && fly.IsDecisionToFoul()) {
        eResult = eDecisionToHit::Foul;
    }
    fly.SetDecision(eResult, vPos, iBound, fly.m_iFrame);
}

// ---- foreseeing

void KXBall::CheckCatchInfo(Vec3 vPos, Vec3 vBefore) {
    if (m_pHitFlyInfo.m_iBoundCnt != 0) return;
    const float fHeight = KXHardKXT::GetCatchBallHeightToTop(KXHardKXT::GetHeightToActor());
    if (vPos.y > fHeight && vPos.y > vBefore.y && vBefore.y < fHeight)
        m_pHitFlyInfo.SetCatchInfoToUp(vBefore, m_pHitFlyInfo.m_iFrame);
    if (vPos.y < fHeight && vPos.y < vBefore.y && vBefore.y > fHeight)
        m_pHitFlyInfo.SetCatchInfoToDown(vPos, m_pHitFlyInfo.m_iFrame);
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
void KXBall::SimulateFlight(Vec3 (KXBall::*step)(), bool bNotesFirstBound) {
    HitFlyBallInfo& fly = m_pHitFlyInfo;
    fly.m_pSimulInfo.Initialize();
    fly.m_bIsSimulation = true;
    int iBoundTic = -1;
    const int iLast = fly.m_iFrame + MostFlightTics;
    while (!IsStop()) {
        fly.SetFlyHistory(m_pBasicInfo, fly.m_iFrame, fly.m_iBoundCnt, fly.m_iBoundFenceCnt, iBoundTic, false);
        Vec3 vBefore = GetPosition();
        m_pBasicInfo.SetPosition((this->*step)());
        CheckCatchInfo(GetPosition(), vBefore);
        if (bNotesFirstBound && iBoundTic == -1 && fly.m_iBoundCnt == 1) iBoundTic = fly.m_iFrame;
        // Metres. What is foreseen through the stands meets nothing there, unless it is a home run.
        constexpr float OutOfThePark = 250;
        const bool bEndsInStands = fly.IsDecisionToFoul() || fly.IsDecisionToHits();
        if (bEndsInStands && GetPosition().Flat().Length() > OutOfThePark) break;
        if (fly.m_iFrame >= iLast) {  // it comes to rest where it has got to
            LogEndlessFlight(*this);
            break;
        }
    }
    fly.SetFlyHistory(m_pBasicInfo, fly.m_iFrame, fly.m_iBoundCnt, fly.m_iBoundFenceCnt, iBoundTic, true);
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
    const PitchingPointData* pStart = m_pPitchInfo.GetPitchPointToStart();
    return pStart ? pStart->HitUpVectorAndPowerModifier : Vec2{};
}
