#pragma once
// The match's toolbox of motion and geometry. Metres, metres a second, degrees; a step lasts the clock's tick at the
// match's speed.
#include "Script/Framework/MonoSingleton.h"
#include "engine/physics/Physics.h"

// Cloth or hair that swings by itself.
class SoftBone : public Component {
public:
    virtual void Rest() {}
};

inline constexpr Vec3 EarthGravity{0, -9.81f, 0};

class KXPhysicsKXT : public MonoSingleton<KXPhysicsKXT> {
public:
    // ---- angles. Signed, positive from z towards x (the first-base side); opposite directions give 180, a zero
    // vector 90.
    static float GetAngleToPosition(Vec3 vFrom, Vec3 vTo, bool bPlan = false, bool bNanCheck = false);
    static float GetAngleToPosition(Vec3 vDirection) { return GetAngleToPosition(Axis::Forward, vDirection); }
    static float GetRadianToPositon(Vec3 vFrom, Vec3 vTo) { return GetAngleToPosition(vFrom, vTo) * DegToRad; }
    static float GetAxisAngle(Vec3 vMainPos, Vec3 vMainDirection, Vec3 vTargetPos);

    // ---- one tick of a moving point
    static void CalculationEuler(Vec3 vForce, Vec3& vPoint, Vec3& vSpeed, float fMass, bool bSimul = false);
    static void CalculationEuler(Vec3 vForce, Vec3& vPoint, Vec3& vSpeed, Vec3 vTarget,
                                 bool bRevision);  // may stop at it
    // Turns towards the target by the homing angle of one tick (0: the balance value, -1: none) and moves on. With a
    // target direction it comes in from there.
    static void GuidedMissile(Vec3& vPos, Vec3& vDirection, Vec3 vTarget, float fHomingAngle, float fSpeed,
                              Vec3 vTargetDirection = {}, bool bDirect = false, bool bRevision = true);

    // ---- ticks for a way over the ground, cut down; 0 without speed or way
    static int GetTicToMove(Vec3 vPos, Vec3 vDest, float fSpeed);
    static int GetThrowTicToMove(Vec3 vPos, Vec3 vDest, float fSpeed) { return GetTicToMove(vPos, vDest, fSpeed); }
    static int GetTicToMove(Vec3 vPos, Vec3 vDest, Vec3 vDirection, float fSpeed);
    static int GetTicMove(float fDistance, float fSpeed);

    // ---- points, lines, boxes
    static Vec3 IncludePointInRect(Vec4 vRect, Vec3 vPos);  // left, bottom, right, top
    static bool CollisionToBox(const Bounds& bounds, Vec3 vOrigin, Vec3 vDirection, float fDistance);
    static std::optional<Vec2> CollisionLineToLine(Vec2 vP, Vec2 vQ, Vec2 vR, Vec2 vS);  // none for parallel lines
    static bool RayCollisionToSphere(Vec3 vOffset, Vec3 vDirection, float fRadius);

    // ---- swept spheres; the hit's point is moved out of the surface by the radius
    static bool CheckGroundCollision(Vec3 vPos0, Vec3 vPos1, float fOffset, Hit& hit);
    static bool CameraCheckGroundCollision(Vec3 vPos0, Vec3 vPos1, float fOffset, Hit& hit);
    static bool CheckPlayerCollision(Vec3 vPos0, Vec3 vPos1, float fOffset, Hit& hit);
    static std::optional<Hit> CheckPlayerCollision(Vec3 vPos0, Vec3 vPos1, float fOffset);

    // ---- the launch that reaches a target at a given speed; the flatter of two ways
    struct Launch {
        Vec3 vVelocity;
        float fTime = 0;  // seconds of flight
    };
    struct LaunchAngle {
        float fCos = 1, fTime = 0;
        bool bDown = false;  // thrown below the level
    };
    static std::optional<float> FindAngle(float fSourceY, Vec2 vTarget, float fVelocity, float fGravity);
    static std::optional<LaunchAngle> FindAngle(Vec3 vSource, Vec3 vTarget, float fVelocity, float fGravity);
    static Vec3 FindSpeedWithAngle(Vec3 vSource, Vec3 vTarget, float fVelocity, float fCos, bool bDown = false);
    static std::optional<Launch> FindSpeed(Vec3 vSource, Vec3 vTarget, float fVelocity, Vec3 vGravity, float fMass);

    void AddSoftBone(SoftBone* pBone);
    void InitBones();  // cloth and hair return to rest

    std::vector<Ref<SoftBone>> SoftBones;

    // Not called by the game itself.
    static float GetAngleVectorToVector(Vec3 vFrom, Vec3 vTo, bool bFullAngle);
    static Vec3 CalculationSpring(Vec3 vCenter, Vec3 vPoint, Vec3& vSpeed, float fSpringPower, float fSpringDamping);
    static Vec3 GetPosToZeroHeight(Vec3 vPos, Vec3 vSpeed, Vec3 vGravity, float fMass);
    static float GetLenVetor(Vec3 vFrom, Vec3 vTo, bool bYZero);
};

extern template class MonoSingleton<KXPhysicsKXT>;
