// Throws, fumbles, dead balls and the catcher's toss.
#include "Script/Data/Model/HardValueTable.h"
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

void KXBall::SetThrow(BaseFlyInfo order, float fMaxRise, eBASE eTargetBase, eDefensePosition eCatcher,
                      int64_t iSyncTic) {
    CheckExceptionToFly(order);
    if (order.m_vStartPos == Vec3{}) order.m_vStartPos = GetPositionToWorld();
    order.m_vDirection = GetDirectionToThrow(order.m_vStartPos, order.m_vEndPos, order.m_fPower, fMaxRise);
    if (const KXActor* thrower = IsAttach() ? GetAttachActor() : nullptr; thrower && thrower->Model())
        thrower->Model()->SetOnOffBallCatchEffect(false);
    ChangeState(eBallState::Throw);
    SetEulerFlyInfo(order.m_fPower, order.m_vDirection, order.m_vStartPos);
    m_pThrowInfo.Initialize();
    m_pThrowInfo.m_vStartPos = order.m_vStartPos;
    m_pThrowInfo.m_vTargetPos = order.m_vEndPos;
    m_pThrowInfo.m_fPower = order.m_fPower;
    m_pThrowInfo.m_vDirection = order.m_vDirection;
    m_pThrowInfo.m_SyncTic = iSyncTic;
    m_pThrowInfo.SetTargetBase(eTargetBase);
    m_pThrowInfo.SetCatcher(eCatcher);
    SetPositionToObject(EulerToThrow());
}
void KXBall::SetThrowToDefense(BaseFlyInfo order, float fMaxRise, eBASE eTargetBase, eThrowAim eAim,
                               eDefensePosition eThrower, eDefensePosition eCatcher, int64_t iSyncTic) {
    SetThrow(std::move(order), fMaxRise, eTargetBase, eCatcher, iSyncTic);
    m_pThrowInfo.ThrowCountting(eTargetBase != eBASE::BASE_NONE);
    m_pThrowInfo.m_eThrower = eThrower;
    if (eAim > eThrowAim::Overrun) Announce(eBallMoment::Throw, m_pThrowInfo.m_vStartPos);
}

// The launch is not of length 1: where the rise is cut, the ball leaves a little slower.
Vec3 KXBall::GetDirectionToThrow(Vec3 vStart, Vec3 vEnd, float fSpeed, float fMaxRise) const {
    if (auto launch = KXPhysicsKXT::FindSpeed(vStart, vEnd, fSpeed, EarthGravity, m_pBasicInfo.m_fMass)) {
        Vec3 vDirection = launch->vVelocity.Normalized();
        return {vDirection.x, std::min(vDirection.y, fMaxRise), vDirection.z};
    }
    Vec3 vDirection = (vEnd - vStart).Normalized();  // out of reach: it falls short
    return {vDirection.x, fMaxRise, vDirection.z};
}

Vec3 KXBall::EulerToThrow() {
    if (IsStop()) return GetPosition();
    Vec3 vPos = GetPosition(), vSpeed = GetSpeedToVector();
    const Vec3 vFrom = vPos;
    int iSteps = 1;
    const float fTime = StepTime(iSteps);
    for (int i = 0; i < iSteps; ++i) {
        const int iMoves = m_pThrowInfo.m_SyncTic >= 1 ? 2 : 1;  // behind the other client: catches up
        for (int j = 0; j < iMoves; ++j) {
            Step(vSpeed, vPos, EarthGravity, m_pBasicInfo.m_fMass, fTime);
            SetSpeedToHitFly(vSpeed, eStadiumCollider::None);
            if (auto hit = CheckCollision(vFrom, vPos)) {
                ++m_pThrowInfo.m_iBound;
                ++m_iAllBallBoundCount;
                vPos = CollisionReActionToHitFly(*hit, vFrom, vPos, vSpeed.Length());
                break;
            }
        }
        m_pThrowInfo.SubSyncTic();
    }
    ++m_pHitFlyInfo.m_iFrame;
    ++m_pThrowInfo.m_iTic;
    return vPos;
}

Vec3 KXBall::SimulEulerToThrow(int iTic) {
    if (IsStop()) return GetPosition();
    const int iDecrease = m_pHitFlyInfo.m_iDecreaseCnt;
    const float fSpeed = GetSpeed();
    const Vec3 vDirection = GetDirection();
    Vec3 vPos = GetPosition(), vSpeed = GetSpeedToVector();
    int iSteps = 1;
    const float fTime = StepTime(iSteps);
    for (int i = 0; i < iTic * iSteps; ++i) {
        Vec3 vBefore = vPos;
        Step(vSpeed, vPos, EarthGravity, m_pBasicInfo.m_fMass, fTime);
        if (auto hit = CheckCollision(vBefore, vPos)) {
            eStadiumCollider eKind = GetEnumToCollider(*hit);
            SetSpeedToHitFly(GetReActionToCollision(vBefore, vPos, hit->normal, vSpeed.Length(), eKind), eKind);
            vSpeed = GetSpeedToVector();
            vPos = hit->point;
            vPos.y = std::max(vPos.y, m_pBasicInfo.m_fCollisionRadius);
        }
    }
    m_pHitFlyInfo.m_iDecreaseCnt = iDecrease;
    SetSpeed(fSpeed);
    m_pBasicInfo.m_vDirection = vDirection;
    return vPos;
}
int KXBall::GetTicToThrow() const {
    return KXPhysicsKXT::GetTicToMove(GetPosition(), m_pThrowInfo.m_vTargetPos, GetSpeed());
}

bool KXBall::HasPassedThrowGoal() const {
    return Dot(m_pThrowInfo.m_vTargetPos - GetPosition(), GetDirection()) < 0 || m_pThrowInfo.m_iBound > 0;
}

// ---- fumbles

void KXBall::SetCatchError(Vec3 vDirection, float fFactor) {
    auto pInfo = std::make_shared<HitInfo>();
    pInfo->SetInfo((fFactor == -1 ? GetErrorCatchDecreaseSpeed() : fFactor) * GetSpeed(), vDirection.Normalized(),
                   GetPosition());
    ChangeState(eBallState::ErrorCatch);
    SendBallEvent(eBallEvent::BoundToDecision);
    SendBallEvent(eBallEvent::Bound);
    m_pHitFlyInfo.m_pHitInfo = pInfo;  // counts and decision of the flight run on
    SetEulerFlyInfo(pInfo->m_fPower, pInfo->m_vDirection, pInfo->m_vHitPos);
    SimulationToCatchError();
    pInfo->m_pSimulInfo = m_pHitFlyInfo.m_pSimulInfo.DeepCopy();
    SetPositionToObject(EulerToHitFly());
}

void KXBall::SetCatchError(const Fumble& fumble) {
    KXGameState* pState = Single::GameState();
    if (fumble.bInFielder) {
        if (KXUtil::RandomTrue(pState->CalculateErrorPassThroughPercent())) {
            SetCatchError(GetDirection(), 1);
        } else {
            SetCatchError(pState->CalculateLowErrorDirection(), GetAfterCatchErrorSpeedDecreaseValue(fumble));
        }
        return;
    }
    if (KXUtil::RandomTrue(0.3f)) {
        SetCatchError(GetDirection(), 1);
        return;
    }
    Vec3 vDirection = KXUtil::RandomVector(-1, 1, 0, 0, -1, 1);
    float fAngle = Abs(KXPhysicsKXT::GetAngleToPosition(vDirection, GetDirection()));
    SetCatchError(vDirection, fAngle > 150 ? 0.15f : fAngle > 90 ? 0.18f : fAngle > 45 ? 0.2f : 0.25f);
}

void KXBall::SetPvPCatchError(const Fumble& fumble) {
    const KXGameState* pState = Single::GameState();
    const Vec4 vLow = pState->PvPLowError, vFly = pState->vPvPFlyError;
    if (!fumble.bInFielder && !fumble.bLow) {
        SetCatchError(XYZ(vFly), vFly.w);
    } else if (vLow == Vec4{}) {
        SetCatchError(GetDirection(), 1);
    } else {
        SetCatchError(XYZ(vLow), GetAfterCatchErrorSpeedDecreaseValue(fumble));
    }
}

float KXBall::GetAfterCatchErrorSpeedDecreaseValue(const Fumble& fumble) const {
    const std::vector<float>& list = HardValue().v_ErrorCatchDecreaseSpeed;  // high, middle, low, diving
    const size_t iKind = fumble.bDiving                               ? 3
                         : fumble.eHeight == eCatchBallHeight::High   ? 0
                         : fumble.eHeight == eCatchBallHeight::Middle ? 1
                         : fumble.bLow                                ? 2
                                                                      : list.size();
    return iKind < list.size() ? list[iKind] : 0.25f;
}
float KXBall::GetErrorCatchDecreaseSpeed() const { return HardValue().f_ErrorCatchDecreaseSpeed; }

Vec3 KXBall::EulerToCatchError() {
    return IsStop() ? GetPosition() : FlyLoose(m_pBasicInfo.m_fHitFlyMass, &KXBall::CollisionReActionToCatchError);
}
Vec3 KXBall::FlyLoose(float fMass, Bounce pBounce) {
    Vec3 vPos = GetPosition(), vSpeed = GetSpeedToVector();
    const Vec3 vFrom = vPos;
    int iSteps = 1;
    const float fTime = StepTime(iSteps);
    for (int i = 0; i < iSteps; ++i) {
        Step(vSpeed, vPos, EarthGravity, fMass, fTime);
        SetSpeedToHitFly(vSpeed, eStadiumCollider::None);
        if (auto hit = CheckCollision(vFrom, vPos)) {
            vPos = (this->*pBounce)(*hit, vFrom, vPos, vSpeed.Length());
            break;
        }
    }
    ++m_pHitFlyInfo.m_iFrame;
    return vPos;
}

Vec3 KXBall::CollisionReActionToCatchError(const Hit& hit, Vec3 vStart, Vec3 vEnd, float fSpeed) {
    ++m_pHitFlyInfo.m_iBoundCnt;
    ++m_iAllBallBoundCount;
    const eStadiumCollider eKind = GetEnumToCollider(hit);
    Vec3 vBounce =
        GetReActionToCollision(vStart, vEnd, hit.normal, eKind == eStadiumCollider::HomeRunZone ? 0 : fSpeed, eKind);
    if (eKind == eStadiumCollider::People && m_pHitFlyInfo.m_bIsSimulation) return vEnd;
    SetSpeedToHitFly(vBounce, eKind);
    Vec3 vPoint = hit.point;
    vPoint.y = std::max(vPoint.y, m_pBasicInfo.m_fCollisionRadius);
    return vPoint;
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

void KXBall::SetPerformance(float fPower, Vec3 vDirection, Vec3 vPos) {
    ChangeState(eBallState::Performance);
    SetEulerFlyInfo(fPower, vDirection, vPos);
}
Vec3 KXBall::EulerToPerformance() {
    if (IsStop()) return GetPosition();
    const Vec3 vPos = FlyLoose(m_pBasicInfo.m_fMass, &KXBall::CollisionReActionToCatchError);
    AfterHitFlyProcessing();
    return vPos;
}
