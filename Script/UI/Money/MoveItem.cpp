#include "Script/UI/Money/MoveItem.h"

#include "Script/UI/Money/MoveItemController.h"
#include "engine/scene/World.h"

namespace {

constexpr float HopSeconds = 0.3f, HopGrowth = 0.18f;
constexpr float ArrivalDistance = 1;  // units of the screens

// Swings around the origin: the angle and the distance from it change evenly.
Vec3 AlongArc(Vec3 from, Vec3 to, float part) {
    const float start = std::atan2(from.y, from.x);
    const float angle = start + std::remainder(std::atan2(to.y, to.x) - start, 2 * Pi) * part;
    const float radius = from.Length() + (to.Length() - from.Length()) * part;
    return {radius * std::cos(angle), radius * std::sin(angle), 0};
}

}  // namespace

void MoveItem::Set(SceneObject& copy, Destination destination, const Movement& movement) {
    m_SpawnMoveObject = &copy;
    m_destination = std::move(destination);
    m_movement = movement;
    m_state = eMoveState::None;
    Object().SetActive(true);
}

Routine<> MoveItem::Play(Ref<MoveItemController> controller) {
    m_state = eMoveState::Delay;
    if (m_movement.m_Delay > 0) co_await Seconds(m_movement.m_Delay);
    m_state = eMoveState::PlayAnimation;
    co_await Hop();
    m_state = eMoveState::Play;
    controller->LeaveGrid(*this);
    co_await Fly();
    m_state = eMoveState::Finish;
    Release();
}

void MoveItem::Release() {
    if (m_SpawnMoveObject) Destroy(std::exchange(m_SpawnMoveObject, nullptr).Get());
    m_state = eMoveState::None;
    Object().SetActive(false);
}

Routine<> MoveItem::Hop() {
    for (float t = 0; t < HopSeconds; t += Time().Delta()) {
        const float scale = 1 + HopGrowth * std::sin(Pi * t / HopSeconds);
        Place().SetLocalScale({scale, scale, 1});
        co_await NextFrame();
    }
    Place().SetLocalScale({1, 1, 1});
}

Routine<> MoveItem::Fly() {
    const Vec3 start{Place().LocalPosition().x, Place().LocalPosition().y, 0};
    Place().SetLocalPosition(start);
    if (m_movement.m_MoveSpeed <= 0) co_return;  // it would never arrive
    for (float t = 0; (DestTargetPosition() - Place().LocalPosition()).Length() > ArrivalDistance;) {
        co_await NextFrame();
        t += Time().Delta();
        const Vec3 scale = Place().LocalScale();
        Place().SetLocalPosition(AlongArc(start, DestTargetPosition(), Clamp01(t * m_movement.m_MoveSpeed)));
        Place().SetLocalScale(scale + (m_movement.m_Scale - scale) * Clamp01(t * m_movement.m_ScaleSpeed));
        Place().SetLocalRotation(
            Slerp(Place().LocalRotation(), Quat::Euler(m_movement.m_Rotate), Clamp01(t * m_movement.m_RotateSpeed)));
    }
    co_await NextFrame();
}

Vec3 MoveItem::DestTargetPosition() const {
    const SceneObject* target = m_destination.m_TrsDestTarget;
    const Vec3 local = Object().Parent()->place.ToLocal(target ? target->place.Position() : m_destination.position);
    return {local.x, local.y, 0};
}

DESCRIBE(MoveItem)
