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
    static float GetAngleToPosition(Vec3 from, Vec3 to, bool isFlat = false, bool marksNan = false);
    static float GetAngleToPosition(Vec3 direction) { return GetAngleToPosition(Axis::Forward, direction); }
    static float GetRadianToPositon(Vec3 from, Vec3 to) { return GetAngleToPosition(from, to) * DegToRad; }
    static float GetAxisAngle(Vec3 mainPos, Vec3 mainDirection, Vec3 targetPos);

    // ---- one tick of a moving point
    static void CalculationEuler(Vec3 force, Vec3& point, Vec3& velocity, float mass, bool isSimulated = false);
    // May stop at it.
    static void CalculationEuler(Vec3 force, Vec3& point, Vec3& velocity, Vec3 target, bool stopsAtTarget);
    // Turns towards the target by the homing angle of one tick (0: the balance value, -1: none) and moves on. With a
    // target direction it comes in from there.
    static void GuidedMissile(Vec3& pos, Vec3& direction, Vec3 target, float homingAngle, float speed,
                              Vec3 targetDirection = {}, bool isDirect = false, bool stopsAtTarget = true);

    // ---- ticks for a way over the ground, cut down; 0 without speed or way
    static int GetTicToMove(Vec3 pos, Vec3 goal, float speed);
    static int GetThrowTicToMove(Vec3 pos, Vec3 goal, float speed) { return GetTicToMove(pos, goal, speed); }
    static int GetTicToMove(Vec3 pos, Vec3 goal, Vec3 direction, float speed);
    static int GetTicMove(float distance, float speed);

    // ---- points, lines, boxes
    static Vec3 IncludePointInRect(Vec4 rect, Vec3 pos);  // left, bottom, right, top
    static bool CollisionToBox(const Bounds& bounds, Vec3 origin, Vec3 direction, float distance);
    static std::optional<Vec2> CollisionLineToLine(Vec2 p, Vec2 q, Vec2 r, Vec2 s);  // none for parallel lines
    // True once a moving point is as near to a centre as the radius, or past it; how far aside it goes doesn't count.
    // `offset`: from the centre to the point; `direction`: against its way.
    static bool RayCollisionToSphere(Vec3 offset, Vec3 direction, float radius);

    // ---- swept spheres; the hit's point is moved out of the surface by the radius
    static bool CheckGroundCollision(Vec3 from, Vec3 to, float offset, Hit& hit);
    static bool CameraCheckGroundCollision(Vec3 from, Vec3 to, float offset, Hit& hit);
    static bool CheckPlayerCollision(Vec3 from, Vec3 to, float offset, Hit& hit);
    static std::optional<Hit> CheckPlayerCollision(Vec3 from, Vec3 to, float offset);

    // ---- the launch that reaches a target at a given speed; the flatter of two ways
    struct Launch {
        Vec3 vVelocity;
        float fTime = 0;  // seconds of flight
    };
    struct LaunchAngle {
        float fCos = 1, fTime = 0;
        bool bDown = false;  // thrown below the level
    };
    static std::optional<float> FindAngle(float sourceY, Vec2 target, float speed, float gravity);
    static std::optional<LaunchAngle> FindAngle(Vec3 source, Vec3 target, float speed, float gravity);
    static Vec3 FindSpeedWithAngle(Vec3 source, Vec3 target, float speed, float cos, bool down = false);
    static std::optional<Launch> FindSpeed(Vec3 source, Vec3 target, float speed, Vec3 gravity, float mass);

    void AddSoftBone(SoftBone* bone);
    void InitBones();  // cloth and hair return to rest

    std::vector<Ref<SoftBone>> SoftBones;

    // Not called by the game itself.
    static float GetAngleVectorToVector(Vec3 from, Vec3 to, bool isFullAngle);
    static Vec3 CalculationSpring(Vec3 center, Vec3 point, Vec3& velocity, float springPower, float springDamping);
    static Vec3 GetPosToZeroHeight(Vec3 pos, Vec3 velocity, Vec3 gravity, float mass);
    static float GetLenVetor(Vec3 from, Vec3 to, bool isFlat);
};

extern template class MonoSingleton<KXPhysicsKXT>;
