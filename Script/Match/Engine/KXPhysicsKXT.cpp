#include "Script/Match/Engine/KXPhysicsKXT.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"

KXPhysicsKXT* Single::Physics() { return KXPhysicsKXT::Instance(); }

namespace {
float Step() { return Single::Timer()->fixedDeltaTime(); }
Vec3 Turned(Vec3 axis, float degrees, Vec3 direction) { return Quat::Around(axis, degrees) * direction; }
// Turns per 0.02 s of game time.
float TurnOfTic(float homingAngle) {
    float angle = homingAngle == 0 ? Single::HardValue()->f_PC_BasicHomingAngle : homingAngle;
    return angle == -1 ? 0 : angle * Single::Timer()->GetGameSpeed();
}
Vec3 TurnedTowards(Vec3 direction, Vec3 wanted, float degrees) {
    Vec3 axis = Cross(direction, wanted).Normalized();
    if (axis == Vec3{} && Dot(direction, wanted) < 0) axis = Axis::Up;  // straight behind: either way round
    return Turned(axis, degrees, direction).Normalized();
}
}  // namespace

// ---- angles

float KXPhysicsKXT::GetAngleToPosition(Vec3 from, Vec3 to, bool isFlat, bool marksNan) {
    if (isFlat) {
        from = from.Flat();
        to = to.Flat();
    }
    from = from.Normalized();
    to = to.Normalized();
    float angle = Acos(Dot(from, to)) * RadToDeg;
    if (std::isnan(angle)) return marksNan ? -9999.0f : 0.0f;
    return from.z * to.x - from.x * to.z < 0 ? -angle : angle;
}
float KXPhysicsKXT::GetAxisAngle(Vec3 mainPos, Vec3 mainDirection, Vec3 targetPos) {
    return GetAngleToPosition(mainDirection, KXMath::GetDirection(mainPos, targetPos));
}

// ---- one tick of a moving point

void KXPhysicsKXT::CalculationEuler(Vec3 force, Vec3& point, Vec3& velocity, float mass, bool) {
    float step = Step();
    velocity += force * (mass * step);
    point += velocity * step;
}
void KXPhysicsKXT::CalculationEuler(Vec3 force, Vec3& point, Vec3& velocity, Vec3 target, bool stopsAtTarget) {
    constexpr float Passed = 3.1391647e-7f;  // no longer in front of the target
    float step = Step();
    velocity += force * step;
    Vec3 next = point + velocity * step;
    if (stopsAtTarget && !(target == Vec3{}) &&
        Dot((point - target).Normalized(), (next - target).Normalized()) < Passed) {
        next = target;
    }
    point = next;
}

void KXPhysicsKXT::GuidedMissile(Vec3& pos, Vec3& direction, Vec3 target, float homingAngle, float speed,
                                 Vec3 targetDirection, bool isDirect, bool stopsAtTarget) {
    Vec3 wanted = (target - pos).Normalized();
    if (wanted == Vec3{}) return;
    if (target.Length() < 0.1f) target.z = -0.1f;  // a target at the origin would read as none

    bool turns = true;
    if (!(targetDirection == Vec3{})) {
        Vec3 fromTarget = (pos - target).Flat().Normalized(), entryWay = targetDirection.Flat().Normalized();
        float angle = GetAngleToPosition(fromTarget, entryWay);
        if (Abs(angle) > 10 && Abs(angle) <= 90) {  // swings out so that it comes in from the wanted side
            angle *= 2;
            direction = Turned(Axis::Up, -angle, -entryWay);
        }
        turns = Abs(angle) <= 10 || Abs(angle) > 90;
    }
    if (turns) {
        Vec3 old = direction;
        direction = isDirect ? wanted : TurnedTowards(direction, wanted, TurnOfTic(homingAngle));
        if ((wanted.x - old.x > 0) != (wanted.x - direction.x > 0)) direction.x = wanted.x;  // not beyond
        if ((wanted.y - old.y > 0) != (wanted.y - direction.y > 0)) direction.y = wanted.y;
    }
    Vec3 velocity = direction * speed;
    CalculationEuler(Vec3{}, pos, velocity, target, stopsAtTarget);
}

// ---- ticks for a way

int KXPhysicsKXT::GetTicToMove(Vec3 pos, Vec3 goal, float speed) {
    return GetTicMove((goal - pos).Flat().Length(), speed);
}
int KXPhysicsKXT::GetTicToMove(Vec3 pos, Vec3 goal, Vec3 direction, float speed) {
    Vec3 flat = direction.Flat();
    return GetTicToMove(pos, goal, flat == Vec3{} ? speed : flat.Length() * speed);
}
int KXPhysicsKXT::GetTicMove(float distance, float speed) {
    float wayPerTic = Step() * speed;
    return wayPerTic == 0 || distance == 0 ? 0 : ToInt(distance / wayPerTic);
}

// ---- points, lines, boxes

Vec3 KXPhysicsKXT::IncludePointInRect(Vec4 rect, Vec3 pos) {
    return {std::min(std::max(pos.x, rect.x), rect.z), std::min(std::max(pos.y, rect.y), rect.w), pos.z};
}
bool KXPhysicsKXT::CollisionToBox(const Bounds& bounds, Vec3 origin, Vec3 direction, float distance) {
    std::optional<float> reach = RayBox(bounds, origin, direction.Normalized());
    return reach && Abs(*reach) < distance;
}
std::optional<Vec2> KXPhysicsKXT::CollisionLineToLine(Vec2 p, Vec2 q, Vec2 r, Vec2 s) {
    Vec2 first = q - p, second = s - r;
    float cross = first.x * second.y - first.y * second.x;
    if (Abs(cross) < 1e-6f) return std::nullopt;
    Vec2 between = r - p;
    return p + first * ((between.x * second.y - between.y * second.x) / cross);
}
bool KXPhysicsKXT::RayCollisionToSphere(Vec3 offset, Vec3 direction, float radius) {
    return !(radius < Dot(offset, direction.Normalized()));
}

// ---- swept spheres

namespace {
bool Cast(Vec3 from, Vec3 to, float radius, float offset, std::string_view layer, Hit& hit) {
    float length = std::max((to - from).Length(), offset);
    auto found = Sweep(from, KXMath::GetDirection(from, to), length, radius, LayerNamed(layer));
    if (!found) return false;
    hit = *found;
    hit.point += hit.normal * (offset + Single::HardValue()->f_Epsilon);
    return true;
}
bool CastOfBall(Vec3 from, Vec3 to, float offset, std::string_view layer, Hit& hit) {
    float half = offset * 0.5f;  // the way is made a little longer at both ends, up and down
    from.y += from.y - to.y >= 0 ? half : -half;
    to.y += to.y - from.y >= 0 ? half : -half;
    return Cast(from, to, offset, offset, layer, hit);
}
}  // namespace

bool KXPhysicsKXT::CheckGroundCollision(Vec3 from, Vec3 to, float offset, Hit& hit) {
    return CastOfBall(from, to, offset, "GoundCollider", hit);
}
bool KXPhysicsKXT::CameraCheckGroundCollision(Vec3 from, Vec3 to, float offset, Hit& hit) {
    return CastOfBall(from, to, offset, "CameraCollider", hit);
}
bool KXPhysicsKXT::CheckPlayerCollision(Vec3 from, Vec3 to, float offset, Hit& hit) {
    constexpr float Radius = 0.1f, Lift = 0.1f;  // a thin ray just above the ground
    float half = offset * 0.5f;
    from += KXMath::GetDirection(to, from) * half;
    to += KXMath::GetDirection(from, to) * half;
    from.y += Lift;
    to.y += Lift;
    return Cast(from, to, Radius, offset, "GoundCollider", hit);
}
std::optional<Hit> KXPhysicsKXT::CheckPlayerCollision(Vec3 from, Vec3 to, float offset) {
    Hit hit;
    return CheckPlayerCollision(from, to, offset, hit) ? std::optional(hit) : std::nullopt;
}

// ---- launches

std::optional<float> KXPhysicsKXT::FindAngle(float sourceY, Vec2 target, float speed, float gravity) {
    if (speed <= 0) return std::nullopt;
    float way = target.x * target.x, rise = target.y - sourceY;
    float drop = gravity * way / (2 * speed * speed);
    float a = 2 * rise * drop - way, t = way + rise * rise;
    float discriminant = a * a - 4 * t * drop * drop;
    if (!(discriminant >= 0) || t == 0) return std::nullopt;
    float cosSquared = (Sqrt(discriminant) - a) / (2 * t);
    if (cosSquared < 0 || cosSquared > 1 + 1e-6f) return std::nullopt;
    float cos = std::min(Sqrt(cosSquared), 1.0f);
    return cos == 0 ? 1e-15f : cos;
}
std::optional<KXPhysicsKXT::LaunchAngle> KXPhysicsKXT::FindAngle(Vec3 source, Vec3 target, float speed, float gravity) {
    float way = (target - source).Flat().Length();
    auto cos = FindAngle(source.y, {way, target.y}, speed, gravity);
    if (!cos) return std::nullopt;
    float time = way / (*cos * speed);
    // What gravity takes on the way must be thrown up; a target lower still is thrown at from above.
    return LaunchAngle{*cos, time, target.y - source.y + 0.5f * gravity * time * time < 0};
}
Vec3 KXPhysicsKXT::FindSpeedWithAngle(Vec3 source, Vec3 target, float speed, float cos, bool down) {
    float sin = Sqrt(std::max(1 - cos * cos, 0.0f));
    Vec3 direction = (target - source).Flat().Normalized() * cos + Axis::Up * (down ? -sin : sin);
    return direction.Normalized() * speed;
}
std::optional<KXPhysicsKXT::Launch> KXPhysicsKXT::FindSpeed(Vec3 source, Vec3 target, float speed, Vec3 gravity,
                                                            float mass) {
    auto angle = FindAngle(source, target, speed, Abs(gravity.y * mass));
    if (!angle) return std::nullopt;
    return Launch{FindSpeedWithAngle(source, target, speed, angle->fCos, angle->bDown), angle->fTime};
}

void KXPhysicsKXT::AddSoftBone(SoftBone* bone) {
    if (bone) SoftBones.emplace_back(bone);
}
void KXPhysicsKXT::InitBones() {
    std::erase_if(SoftBones, [](const Ref<SoftBone>& bone) { return !bone; });
    for (const Ref<SoftBone>& bone : SoftBones) bone->Rest();
}

// ---- not called by the game itself

float KXPhysicsKXT::GetAngleVectorToVector(Vec3 from, Vec3 to, bool isFullAngle) {
    float angle = Acos(Dot(from, to) / (from.Length() * to.Length())) * RadToDeg;
    return !isFullAngle && from.x * to.y - from.y * to.x < 0 ? -angle : angle;
}
Vec3 KXPhysicsKXT::CalculationSpring(Vec3 center, Vec3 point, Vec3& velocity, float springPower, float springDamping) {
    Vec3 force = (point - center) * -springPower - velocity * springDamping;
    CalculationEuler(force, point, velocity, Vec3{}, false);
    return point;
}
Vec3 KXPhysicsKXT::GetPosToZeroHeight(Vec3 pos, Vec3 velocity, Vec3 gravity, float mass) {
    float fall = gravity.y * mass;
    if (fall == 0) return pos.Flat();
    float time = (-Sqrt(std::max(velocity.y * velocity.y - 2 * fall * pos.y, 0.0f)) - velocity.y) / fall;
    return (pos + velocity * time).Flat();
}
float KXPhysicsKXT::GetLenVetor(Vec3 from, Vec3 to, bool isFlat) {
    return KXMath::GetVectorToVectroLen(from, to, isFlat);
}

template class MonoSingleton<KXPhysicsKXT>;
