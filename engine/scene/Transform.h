#pragma once
// Where an object stands in its parent and in the world.
#include "engine/base/Math.h"

namespace engine {

class SceneObject;

class Transform {
public:
    Vec3 LocalPosition() const { return m_position; }
    Quat LocalRotation() const { return m_rotation; }
    Vec3 LocalScale() const { return m_scale; }
    Vec3 LocalEuler() const { return m_rotation.ToEuler(); }
    void SetLocalPosition(Vec3 position);
    void SetLocalRotation(Quat rotation);
    void SetLocalEuler(Vec3 degrees) { SetLocalRotation(Quat::Euler(degrees)); }
    void SetLocalScale(Vec3 scale);

    Vec3 Position() const;
    Quat Rotation() const;
    Vec3 Scale() const;
    Vec3 Euler() const { return Rotation().ToEuler(); }
    void SetPosition(Vec3 position);
    void SetRotation(Quat rotation);
    void SetEuler(Vec3 degrees) { SetRotation(Quat::Euler(degrees)); }

    Vec3 Forward() const { return Rotation() * Axis::Forward; }
    Vec3 Right() const { return Rotation() * Axis::Right; }
    Vec3 Up() const { return Rotation() * Axis::Up; }
    void Turn(Vec3 axis, float degrees) {  // about one of its own axes
        SetLocalRotation(m_rotation * Quat::Around(axis, degrees));
    }
    void Move(Vec3 way) { SetPosition(Position() + way); }  // along the axes of the world

    Vec3 ToWorld(Vec3 localPoint) const;
    Vec3 ToLocal(Vec3 worldPoint) const;

    void CountMoves(uint32_t& counter);  // counts up whenever this transform or one above it moves

private:
    friend class SceneObject;
    friend class World;
    void Changed();

    Transform* m_parent = nullptr;
    Vec3 m_position;
    Quat m_rotation;
    Vec3 m_scale{1, 1, 1};
    uint32_t* m_moved = nullptr;  // the counter of CountMoves; only colliders need one
};

}  // namespace engine
