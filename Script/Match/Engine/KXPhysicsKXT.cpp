#include "Script/Match/Engine/KXPhysicsKXT.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"

KXPhysicsKXT* Single::Physics() { return KXPhysicsKXT::Instance(); }

namespace {
float Step() { return Single::Timer()->fixedDeltaTime(); }
Vec3 Turned(Vec3 vAxis, float fDegrees, Vec3 vDirection) { return Quat::Around(vAxis, fDegrees) * vDirection; }
// Turns per 0.02 s of game time.
float TurnOfTic(float fHomingAngle) {
    float fAngle = fHomingAngle == 0 ? Single::HardValue()->f_PC_BasicHomingAngle : fHomingAngle;
    return fAngle == -1 ? 0 : fAngle * Single::Timer()->GetGameSpeed();
}
Vec3 TurnedTowards(Vec3 vDirection, Vec3 vWanted, float fDegrees) {
    Vec3 vAxis = Cross(vDirection, vWanted).Normalized();
    if (vAxis == Vec3{} && Dot(vDirection, vWanted) < 0) vAxis = Axis::Up;  // straight behind: either way round
    return Turned(vAxis, fDegrees, vDirection).Normalized();
}
}  // namespace

// ---- angles

float KXPhysicsKXT::GetAngleToPosition(Vec3 vFrom, Vec3 vTo, bool bPlan, bool bNanCheck) {
    if (bPlan) {
        vFrom = vFrom.Flat();
        vTo = vTo.Flat();
    }
    vFrom = vFrom.Normalized();
    vTo = vTo.Normalized();
    float fAngle = Acos(Dot(vFrom, vTo)) * RadToDeg;
    if (std::isnan(fAngle)) return bNanCheck ? -9999.0f : 0.0f;
    return vFrom.z * vTo.x - vFrom.x * vTo.z < 0 ? -fAngle : fAngle;
}
float KXPhysicsKXT::GetAxisAngle(Vec3 vMainPos, Vec3 vMainDirection, Vec3 vTargetPos) {
    return GetAngleToPosition(vMainDirection, KXMath::GetDirection(vMainPos, vTargetPos));
}

// ---- one tick of a moving point

void KXPhysicsKXT::CalculationEuler(Vec3 vForce, Vec3& vPoint, Vec3& vSpeed, float fMass, bool) {
    float fStep = Step();
    vSpeed += vForce * (fMass * fStep);
    vPoint += vSpeed * fStep;
}
void KXPhysicsKXT::CalculationEuler(Vec3 vForce, Vec3& vPoint, Vec3& vSpeed, Vec3 vTarget, bool bRevision) {
    constexpr float Passed = 3.1391647e-7f;  // no longer in front of the target
    float fStep = Step();
    vSpeed += vForce * fStep;
    Vec3 vNext = vPoint + vSpeed * fStep;
    if (bRevision && !(vTarget == Vec3{}) &&
        Dot((vPoint - vTarget).Normalized(), (vNext - vTarget).Normalized()) < Passed) {
        vNext = vTarget;
    }
    vPoint = vNext;
}

void KXPhysicsKXT::GuidedMissile(Vec3& vPos, Vec3& vDirection, Vec3 vTarget, float fHomingAngle, float fSpeed,
                                 Vec3 vTargetDirection, bool bDirect, bool bRevision) {
    Vec3 vWanted = (vTarget - vPos).Normalized();
    if (vWanted == Vec3{}) return;
    if (vTarget.Length() < 0.1f) vTarget.z = -0.1f;  // a target at the origin would read as none

    bool bTurn = true;
    if (!(vTargetDirection == Vec3{})) {
        Vec3 vFromTarget = (vPos - vTarget).Flat().Normalized(), vEntry = vTargetDirection.Flat().Normalized();
        float fAngle = GetAngleToPosition(vFromTarget, vEntry);
        if (Abs(fAngle) > 10 && Abs(fAngle) <= 90) {  // swings out so that it comes in from the wanted side
            fAngle *= 2;
            vDirection = Turned(Axis::Up, -fAngle, -vEntry);
        }
        bTurn = Abs(fAngle) <= 10 || Abs(fAngle) > 90;
    }
    if (bTurn) {
        Vec3 vOld = vDirection;
        vDirection = bDirect ? vWanted : TurnedTowards(vDirection, vWanted, TurnOfTic(fHomingAngle));
        if ((vWanted.x - vOld.x > 0) != (vWanted.x - vDirection.x > 0)) vDirection.x = vWanted.x;  // not beyond
        if ((vWanted.y - vOld.y > 0) != (vWanted.y - vDirection.y > 0)) vDirection.y = vWanted.y;
    }
    Vec3 vVelocity = vDirection * fSpeed;
    CalculationEuler(Vec3{}, vPos, vVelocity, vTarget, bRevision);
}

// ---- ticks for a way

int KXPhysicsKXT::GetTicToMove(Vec3 vPos, Vec3 vDest, float fSpeed) {
    return GetTicMove((vDest - vPos).Flat().Length(), fSpeed);
}
int KXPhysicsKXT::GetTicToMove(Vec3 vPos, Vec3 vDest, Vec3 vDirection, float fSpeed) {
    Vec3 vFlat = vDirection.Flat();
    return GetTicToMove(vPos, vDest, vFlat == Vec3{} ? fSpeed : vFlat.Length() * fSpeed);
}
int KXPhysicsKXT::GetTicMove(float fDistance, float fSpeed) {
    float fOfTic = Step() * fSpeed;
    return fOfTic == 0 || fDistance == 0 ? 0 : ToInt(fDistance / fOfTic);
}

// ---- points, lines, boxes

Vec3 KXPhysicsKXT::IncludePointInRect(Vec4 vRect, Vec3 vPos) {
    return {std::min(std::max(vPos.x, vRect.x), vRect.z), std::min(std::max(vPos.y, vRect.y), vRect.w), vPos.z};
}
bool KXPhysicsKXT::CollisionToBox(const Bounds& bounds, Vec3 vOrigin, Vec3 vDirection, float fDistance) {
    std::optional<float> fHit = RayBox(bounds, vOrigin, vDirection.Normalized());
    return fHit && Abs(*fHit) < fDistance;
}
std::optional<Vec2> KXPhysicsKXT::CollisionLineToLine(Vec2 vP, Vec2 vQ, Vec2 vR, Vec2 vS) {
    Vec2 vFirst = vQ - vP, vSecond = vS - vR;
    float fCross = vFirst.x * vSecond.y - vFirst.y * vSecond.x;
    if (Abs(fCross) < 1e-6f) return std::nullopt;
    Vec2 vBetween = vR - vP;
    return vP + vFirst * ((vBetween.x * vSecond.y - vBetween.y * vSecond.x) / fCross);
}
bool KXPhysicsKXT::RayCollisionToSphere(Vec3 vOffset, Vec3 vDirection, float fRadius) {
    return !(fRadius < Dot(vOffset, vDirection.Normalized()));
}

// ---- swept spheres

namespace {
bool Cast(Vec3 vPos0, Vec3 vPos1, float fRadius, float fOffset, std::string_view strLayer, Hit& hit) {
    float fLength = std::max((vPos1 - vPos0).Length(), fOffset);
    auto found = Sweep(vPos0, KXMath::GetDirection(vPos0, vPos1), fLength, fRadius, LayerNamed(strLayer));
    if (!found) return false;
    hit = *found;
    hit.point += hit.normal * (fOffset + Single::HardValue()->f_Epsilon);
    return true;
}
bool CastOfBall(Vec3 vPos0, Vec3 vPos1, float fOffset, std::string_view strLayer, Hit& hit) {
    float fHalf = fOffset * 0.5f;  // the way is made a little longer at both ends, up and down
    vPos0.y += vPos0.y - vPos1.y >= 0 ? fHalf : -fHalf;
    vPos1.y += vPos1.y - vPos0.y >= 0 ? fHalf : -fHalf;
    return Cast(vPos0, vPos1, fOffset, fOffset, strLayer, hit);
}
}  // namespace

bool KXPhysicsKXT::CheckGroundCollision(Vec3 vPos0, Vec3 vPos1, float fOffset, Hit& hit) {
    return CastOfBall(vPos0, vPos1, fOffset, "GoundCollider", hit);
}
bool KXPhysicsKXT::CameraCheckGroundCollision(Vec3 vPos0, Vec3 vPos1, float fOffset, Hit& hit) {
    return CastOfBall(vPos0, vPos1, fOffset, "CameraCollider", hit);
}
bool KXPhysicsKXT::CheckPlayerCollision(Vec3 vPos0, Vec3 vPos1, float fOffset, Hit& hit) {
    constexpr float Radius = 0.1f, Lift = 0.1f;  // a thin ray just above the ground
    float fHalf = fOffset * 0.5f;
    vPos0 += KXMath::GetDirection(vPos1, vPos0) * fHalf;
    vPos1 += KXMath::GetDirection(vPos0, vPos1) * fHalf;
    vPos0.y += Lift;
    vPos1.y += Lift;
    return Cast(vPos0, vPos1, Radius, fOffset, "GoundCollider", hit);
}
std::optional<Hit> KXPhysicsKXT::CheckPlayerCollision(Vec3 vPos0, Vec3 vPos1, float fOffset) {
    Hit hit;
    return CheckPlayerCollision(vPos0, vPos1, fOffset, hit) ? std::optional(hit) : std::nullopt;
}

// ---- launches

std::optional<float> KXPhysicsKXT::FindAngle(float fSourceY, Vec2 vTarget, float fVelocity, float fGravity) {
    if (fVelocity <= 0) return std::nullopt;
    float fWay = vTarget.x * vTarget.x, fRise = vTarget.y - fSourceY;
    float fDrop = fGravity * fWay / (2 * fVelocity * fVelocity);
    float fA = 2 * fRise * fDrop - fWay, fT = fWay + fRise * fRise;
    float fInside = fA * fA - 4 * fT * fDrop * fDrop;
    if (!(fInside >= 0) || fT == 0) return std::nullopt;
    float fSquare = (Sqrt(fInside) - fA) / (2 * fT);
    if (fSquare < 0 || fSquare > 1 + 1e-6f) return std::nullopt;
    float fCos = std::min(Sqrt(fSquare), 1.0f);
    return fCos == 0 ? 1e-15f : fCos;
}
std::optional<KXPhysicsKXT::LaunchAngle> KXPhysicsKXT::FindAngle(Vec3 vSource, Vec3 vTarget, float fVelocity,
                                                                 float fGravity) {
    float fWay = (vTarget - vSource).Flat().Length();
    auto fCos = FindAngle(vSource.y, {fWay, vTarget.y}, fVelocity, fGravity);
    if (!fCos) return std::nullopt;
    float fTime = fWay / (*fCos * fVelocity);
    // What gravity takes on the way must be thrown up; a target lower still is thrown at from above.
    return LaunchAngle{*fCos, fTime, vTarget.y - vSource.y + 0.5f * fGravity * fTime * fTime < 0};
}
Vec3 KXPhysicsKXT::FindSpeedWithAngle(Vec3 vSource, Vec3 vTarget, float fVelocity, float fCos, bool bDown) {
    float fSin = Sqrt(std::max(1 - fCos * fCos, 0.0f));
    Vec3 vDirection = (vTarget - vSource).Flat().Normalized() * fCos + Axis::Up * (bDown ? -fSin : fSin);
    return vDirection.Normalized() * fVelocity;
}
std::optional<KXPhysicsKXT::Launch> KXPhysicsKXT::FindSpeed(Vec3 vSource, Vec3 vTarget, float fVelocity, Vec3 vGravity,
                                                            float fMass) {
    auto angle = FindAngle(vSource, vTarget, fVelocity, Abs(vGravity.y * fMass));
    if (!angle) return std::nullopt;
    return Launch{FindSpeedWithAngle(vSource, vTarget, fVelocity, angle->fCos, angle->bDown), angle->fTime};
}

void KXPhysicsKXT::AddSoftBone(SoftBone* pBone) {
    if (pBone) SoftBones.emplace_back(pBone);
}
void KXPhysicsKXT::InitBones() {
    std::erase_if(SoftBones, [](const Ref<SoftBone>& pBone) { return !pBone; });
    for (const Ref<SoftBone>& pBone : SoftBones) pBone->Rest();
}

// ---- not called by the game itself

float KXPhysicsKXT::GetAngleVectorToVector(Vec3 vFrom, Vec3 vTo, bool bFullAngle) {
    float fAngle = Acos(Dot(vFrom, vTo) / (vFrom.Length() * vTo.Length())) * RadToDeg;
    return !bFullAngle && vFrom.x * vTo.y - vFrom.y * vTo.x < 0 ? -fAngle : fAngle;
}
Vec3 KXPhysicsKXT::CalculationSpring(Vec3 vCenter, Vec3 vPoint, Vec3& vSpeed, float fSpringPower,
                                     float fSpringDamping) {
    Vec3 vForce = (vPoint - vCenter) * -fSpringPower - vSpeed * fSpringDamping;
    CalculationEuler(vForce, vPoint, vSpeed, Vec3{}, false);
    return vPoint;
}
Vec3 KXPhysicsKXT::GetPosToZeroHeight(Vec3 vPos, Vec3 vSpeed, Vec3 vGravity, float fMass) {
    float fFall = vGravity.y * fMass;
    if (fFall == 0) return vPos.Flat();
    float fTime = (-Sqrt(std::max(vSpeed.y * vSpeed.y - 2 * fFall * vPos.y, 0.0f)) - vSpeed.y) / fFall;
    return (vPos + vSpeed * fTime).Flat();
}
float KXPhysicsKXT::GetLenVetor(Vec3 vFrom, Vec3 vTo, bool bYZero) {
    return KXMath::GetVectorToVectroLen(vFrom, vTo, bYZero);
}

template class MonoSingleton<KXPhysicsKXT>;
