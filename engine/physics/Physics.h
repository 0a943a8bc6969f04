#pragma once
// Static colliders, swept spheres and rays. There are no bodies and no collision callbacks: all motion is the game's
// own arithmetic. A move, resize or hiding counts at once, and a query allocates nothing.
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

class Collider;
struct WorldShape;

struct Hit {
    Vec3 point, normal;  // on the surface; the normal points out of it, against the motion
    float distance = 0;  // that the sphere's centre went
    Ref<Collider> collider;
};

// The nearest hit of a sphere that moves along a direction of length 1; ties go to the collider made first. What the
// sphere touches at its start isn't hit. Radius 0 is a ray.
std::optional<Hit> Sweep(Vec3 from, Vec3 direction, float length, float radius, Layer layer);
std::optional<Hit> SweepAny(Vec3 from, Vec3 direction, float length, float radius, LayerSet layers);

std::optional<float> RayBox(const Bounds& box, Vec3 from, Vec3 direction);  // the distance to it; 0 from inside

// Base of the four shapes.
class Collider : public Component {
public:
    Collider();
    ~Collider() override;
    Vec3 Center() const { return m_center; }
    void SetCenter(Vec3 center);
    Bounds WorldBounds() const;  // of a hidden one too

    void OnEnable() override;
    void OnDisable() override;
    FIELDS(m_center)

protected:
    friend class Physics;
    virtual void Build(WorldShape& shape) const = 0;
    void Changed();

    Vec3 m_center;

private:
    const WorldShape& Shape() const;  // as it stands now

    mutable std::unique_ptr<WorldShape> m_world;
    mutable bool m_changed = true;
    int64_t m_made = 0;  // order among colliders
};

class BoxCollider : public Collider {
public:
    Vec3 Size() const { return m_size; }
    void SetSize(Vec3 size);
    FIELDS_AFTER(Collider, m_size)

protected:
    void Build(WorldShape& shape) const override;
    Vec3 m_size{1, 1, 1};
};

class SphereCollider : public Collider {
public:
    float Radius() const { return m_radius; }
    void SetRadius(float radius);
    FIELDS_AFTER(Collider, m_radius)

protected:
    void Build(WorldShape& shape) const override;
    float m_radius = 0.5f;
};

class CapsuleCollider : public Collider {
public:
    float Radius() const { return m_radius; }
    float Height() const { return m_height; }
    void Set(float radius, float height, int axis);  // the height holds both caps; axis 0 x, 1 y, 2 z
    FIELDS_AFTER(Collider, m_radius, m_height, m_axis)

protected:
    void Build(WorldShape& shape) const override;
    float m_radius = 0.5f, m_height = 1;
    int m_axis = 1;
};

// Triangles, solid from both sides.
struct MeshShape : Record {
    std::vector<Vec3> points;
    std::vector<int> corners;  // three a triangle
    FIELDS(points, corners)

    void AddTriangle(Vec3 a, Vec3 b, Vec3 c);
    void AddQuad(Vec3 a, Vec3 b, Vec3 c, Vec3 d);               // in their order around it
    void AddWall(const std::vector<Vec3>& foot, float height);  // upright on a line of points
};

class MeshCollider : public Collider {
public:
    void SetShape(std::shared_ptr<const MeshShape> shape);
    void OnCreate() override;  // loads the shape that content names
    FIELDS_AFTER(Collider, m_mesh)

protected:
    void Build(WorldShape& shape) const override;
    std::string m_mesh;
    std::shared_ptr<const MeshShape> m_shape;
};

}  // namespace engine
