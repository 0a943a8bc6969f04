#include "engine/physics/Physics.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/scene/Assets.h"
#include "engine/scene/World.h"

DESCRIBE(engine::Collider)
DESCRIBE(engine::BoxCollider)
DESCRIBE(engine::SphereCollider)
DESCRIBE(engine::CapsuleCollider)
DESCRIBE(engine::MeshShape)
DESCRIBE(engine::MeshCollider)

namespace engine {

namespace {

constexpr float Never = 1e30f;

Vec3 Min(Vec3 a, Vec3 b) { return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)}; }
Vec3 Max(Vec3 a, Vec3 b) { return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)}; }
Vec3 AbsOf(Vec3 v) { return {Abs(v.x), Abs(v.y), Abs(v.z)}; }
constexpr Vec3 All(float f) { return {f, f, f}; }

struct Box {  // along the axes
    Vec3 low{Never, Never, Never}, high{-Never, -Never, -Never};
    void Include(Vec3 p, float around = 0) {
        low = Min(low, p - All(around));
        high = Max(high, p + All(around));
    }
    bool Meets(const Box& o) const {
        return low.x <= o.high.x && high.x >= o.low.x && low.y <= o.high.y && high.y >= o.low.y && low.z <= o.high.z &&
               high.z >= o.low.z;
    }
};

// A sphere on its way, and the nearest hit so far.
struct Moving {
    Vec3 from, way, inverse;
    float radius, nearest;
    Vec3 normal;

    Moving(Vec3 start, Vec3 direction, float length, float size)
        : from(start), way(direction), radius(size), nearest(length) {
        auto over = [](float f) { return 1 / (Abs(f) < 1e-20f ? std::copysign(1e-20f, f) : f); };
        inverse = {over(way.x), over(way.y), over(way.z)};
    }
    Vec3 At(float distance) const { return from + way * distance; }
    bool Take(float distance, Vec3 surface) {  // the first of equal ones stays
        if (!(distance < nearest) || distance < 0) return false;
        nearest = distance;
        normal = surface;
        return true;
    }
    // Where it enters a box grown by the radius: 0 from inside, Never when it misses.
    float Enter(Vec3 low, Vec3 high) const {
        Vec3 a = (low - All(radius) - from) * inverse, b = (high + All(radius) - from) * inverse;
        Vec3 first = Min(a, b), last = Max(a, b);
        float in = std::max({first.x, first.y, first.z, 0.0f}), out = std::min({last.x, last.y, last.z});
        return in <= out ? in : Never;
    }
};

enum class Result { Missed, Hit, Touched };

Result MeetBall(Moving& ball, Vec3 center, float radius) {
    float reach = radius + ball.radius;
    Vec3 off = ball.from - center;
    float rest = off.LengthSquared() - reach * reach;
    if (rest <= 0) return Result::Touched;
    float near = Dot(off, ball.way);
    float root = near * near - rest;
    if (near >= 0 || root < 0) return Result::Missed;
    float distance = -near - Sqrt(root);
    return ball.Take(distance, (ball.At(distance) - center) / reach) ? Result::Hit : Result::Missed;
}

// A ball drawn along a line.
Result MeetCapsule(Moving& ball, Vec3 a, Vec3 b, float radius) {
    float reach = radius + ball.radius;
    Vec3 line = b - a;
    float length = line.Length();
    if (length < 1e-6f) return MeetBall(ball, a, radius);
    line = line / length;
    Vec3 off = ball.from - a;
    float along = Dot(off, line), ahead = Dot(ball.way, line);
    Vec3 side = off - line * along, sideways = ball.way - line * ahead;
    Vec3 nearest = off - line * Clamp(along, 0.0f, length);
    if (nearest.LengthSquared() <= reach * reach) return Result::Touched;
    float speed = sideways.LengthSquared(), near = Dot(side, sideways), rest = side.LengthSquared() - reach * reach;
    if (rest > 0) {  // outside the endless tube: it enters through its side or not at all
        float root = near * near - speed * rest;
        if (near >= 0 || root < 0 || speed < 1e-12f) return Result::Missed;
        float distance = (-near - Sqrt(root)) / speed, place = along + ahead * distance;
        if (place >= 0 && place <= length) {
            Vec3 surface = (side + sideways * distance) / reach;
            return ball.Take(distance, surface) ? Result::Hit : Result::Missed;
        }
    }
    bool first = MeetBall(ball, a, radius) == Result::Hit, second = MeetBall(ball, b, radius) == Result::Hit;
    return first || second ? Result::Hit : Result::Missed;
}

struct Triangle {
    std::array<Vec3, 3> corners;
    Vec3 normal;

    // The point's foot on the plane lies within, or so near that no ray slips between two.
    bool Over(Vec3 point) const {
        constexpr float Slack = 1e-5f;  // metres
        for (size_t i = 0; i < 3; ++i) {
            Vec3 edge = corners[(i + 1) % 3] - corners[i];
            float side = Dot(Cross(edge, point - corners[i]), normal);
            if (side < 0 && side * side > Slack * Slack * edge.LengthSquared()) return false;
        }
        return true;
    }
};

bool TouchesLine(Vec3 p, Vec3 a, Vec3 b, float radius) {
    Vec3 line = b - a;
    float square = line.LengthSquared();
    float part = square > 0 ? Clamp01(Dot(p - a, line) / square) : 0;
    return (p - a - line * part).LengthSquared() <= radius * radius;
}

Result MeetTriangle(Moving& ball, const Triangle& triangle) {
    Vec3 normal = triangle.normal;
    float height = Dot(ball.from - triangle.corners[0], normal);
    if (height < 0) {
        normal = -normal;
        height = -height;
    }
    bool near = height <= ball.radius;
    if (near) {
        if (triangle.Over(ball.from)) return Result::Touched;
        for (size_t i = 0; i < 3; ++i)
            if (TouchesLine(ball.from, triangle.corners[i], triangle.corners[(i + 1) % 3], ball.radius))
                return Result::Touched;
    }
    float sinking = -Dot(normal, ball.way);
    if (!near) {
        if (sinking <= 0) return Result::Missed;
        float distance = (height - ball.radius) / sinking;
        if (distance >= ball.nearest) return Result::Missed;
        if (triangle.Over(ball.At(distance))) return ball.Take(distance, normal) ? Result::Hit : Result::Missed;
    }
    if (ball.radius <= 0) return Result::Missed;
    bool hit = false;
    for (size_t i = 0; i < 3; ++i)
        hit |= MeetCapsule(ball, triangle.corners[i], triangle.corners[(i + 1) % 3], 0) == Result::Hit;
    return hit ? Result::Hit : Result::Missed;
}

}  // namespace

// A collider as it stands in the world.
struct WorldShape {
    enum Kind { Ball, Capsule, Block, Mesh } kind = Ball;
    Box bounds;
    Vec3 a, b;  // Ball: a; Capsule: a to b
    float radius = 0;
    Vec3 half, axes[3];  // Block, around a

    struct Node {
        Box bounds;
        int first = 0, count = 0;  // triangles; without any: the second half begins at node `first`, the other follows
    };
    std::vector<Triangle> triangles;
    std::vector<Node> nodes;

    Vec3 position, scale;  // what it was built for
    Quat rotation;

    Result Meet(Moving& ball) const {
        switch (kind) {
        case Ball: return MeetBall(ball, a, radius);
        case Capsule: return MeetCapsule(ball, a, b, radius);
        case Block: return MeetBlock(ball);
        case Mesh: return MeetMesh(ball);
        }
        return Result::Missed;
    }
    Result MeetBlock(Moving& ball) const;
    Result MeetMesh(Moving& ball) const;
    void Grow(int first, int count);
};

Result WorldShape::MeetBlock(Moving& ball) const {
    auto inside = [&](Vec3 v) { return Vec3{Dot(v, axes[0]), Dot(v, axes[1]), Dot(v, axes[2])}; };
    auto outside = [&](Vec3 v) { return axes[0] * v.x + axes[1] * v.y + axes[2] * v.z; };
    auto beyond = [&](Vec3 p) { return Max(AbsOf(p) - half, {}); };  // how far outside on each axis

    Moving local(inside(ball.from - a), inside(ball.way), ball.nearest, ball.radius);
    if (beyond(local.from).LengthSquared() <= ball.radius * ball.radius) return Result::Touched;
    float distance = local.Enter(-half, half);
    if (distance >= ball.nearest) return Result::Missed;
    Vec3 p = local.At(distance), out = beyond(p);
    if (ball.radius <= 0 || (out.x > 0) + (out.y > 0) + (out.z > 0) <= 1) {
        Vec3 depth = AbsOf(p) - half;  // the face that it meets is the one farthest out
        Vec3 face = depth.x >= depth.y && depth.x >= depth.z ? Vec3{std::copysign(1.0f, p.x), 0, 0}
                    : depth.y >= depth.z                     ? Vec3{0, std::copysign(1.0f, p.y), 0}
                                                             : Vec3{0, 0, std::copysign(1.0f, p.z)};
        return ball.Take(distance, outside(face)) ? Result::Hit : Result::Missed;
    }
    bool hit = false;  // near an edge or a corner: these are round for a sphere
    for (int i = 0; i < 12; ++i) {
        float s = i & 1 ? 1.0f : -1.0f, t = i & 2 ? 1.0f : -1.0f;
        int axis = i / 4;
        Vec3 one = axis == 0 ? Vec3{-1, s, t} : axis == 1 ? Vec3{s, -1, t} : Vec3{s, t, -1};
        Vec3 two = axis == 0 ? Vec3{1, s, t} : axis == 1 ? Vec3{s, 1, t} : Vec3{s, t, 1};
        hit |= MeetCapsule(local, one * half, two * half, 0) == Result::Hit;
    }
    return hit && ball.Take(local.nearest, outside(local.normal)) ? Result::Hit : Result::Missed;
}

Result WorldShape::MeetMesh(Moving& ball) const {
    if (nodes.empty()) return Result::Missed;
    Moving tried = ball;  // a hit counts only when no triangle is touched at the start
    bool hit = false;
    int waiting[64], left = 0;
    waiting[left++] = 0;
    while (left > 0) {
        int at = waiting[--left];
        const Node& node = nodes[static_cast<size_t>(at)];
        if (tried.Enter(node.bounds.low, node.bounds.high) > tried.nearest) continue;
        if (node.count == 0) {
            waiting[left++] = node.first;
            waiting[left++] = at + 1;
            continue;
        }
        for (int i = 0; i < node.count; ++i) {
            Result result = MeetTriangle(tried, triangles[static_cast<size_t>(node.first + i)]);
            if (result == Result::Touched) return result;
            hit |= result == Result::Hit;
        }
    }
    if (hit) ball = tried;
    return hit ? Result::Hit : Result::Missed;
}

void WorldShape::Grow(int first, int count) {  // halves the triangles on the longest side until few are left
    size_t at = nodes.size();
    nodes.emplace_back();
    Box bounds, middles;
    for (int i = first; i < first + count; ++i) {
        const Triangle& t = triangles[static_cast<size_t>(i)];
        for (Vec3 corner : t.corners) bounds.Include(corner);
        middles.Include(t.corners[0] + t.corners[1] + t.corners[2]);
    }
    nodes[at].bounds = bounds;
    if (count <= 4) {
        nodes[at].first = first;
        nodes[at].count = count;
        return;
    }
    Vec3 size = middles.high - middles.low;
    float Vec3::*axis = size.x >= size.y && size.x >= size.z ? &Vec3::x : size.y >= size.z ? &Vec3::y : &Vec3::z;
    auto place = [axis](const Triangle& t) { return t.corners[0].*axis + t.corners[1].*axis + t.corners[2].*axis; };
    auto begin = triangles.begin() + first;
    std::stable_sort(begin, begin + count, [&](const Triangle& s, const Triangle& t) { return place(s) < place(t); });
    int half = count / 2;
    Grow(first, half);
    nodes[at].first = static_cast<int>(nodes.size());
    Grow(first + half, count - half);
}

// ---- the colliders of one game

class Physics {
public:
    void Join(Collider* collider) {
        auto at = std::upper_bound(m_entries.begin(), m_entries.end(), collider->m_made,
                                   [](int64_t made, const Entry& e) { return made < e.collider->m_made; });
        m_entries.insert(at, {{}, collider});
        m_seen = TheWorld().collidersMoved - 1;
    }
    void Leave(Collider* collider) {
        std::erase_if(m_entries, [collider](const Entry& e) { return e.collider == collider; });
    }
    int64_t NextMade() { return ++m_made; }

    std::optional<Hit> Sweep(Vec3 from, Vec3 direction, float length, float radius, LayerSet layers) {
        if (uint32_t moved = TheWorld().collidersMoved; moved != m_seen) {
            for (Entry& e : m_entries) e.bounds = e.collider->Shape().bounds;
            m_seen = moved;
        }
        Moving ball(from, direction, std::nextafter(length, Never), radius);
        Box way;
        way.Include(from, radius);
        way.Include(from + direction * length, radius);
        Collider* met = nullptr;
        for (const Entry& e : m_entries) {
            if (!e.bounds.Meets(way) || !((layers >> e.collider->Object().layer) & 1)) continue;
            if (e.collider->m_world->Meet(ball) == Result::Hit) met = e.collider;
        }
        if (!met) return std::nullopt;
        return Hit{ball.At(ball.nearest) - ball.normal * radius, ball.normal, ball.nearest, met};
    }

private:
    struct Entry {
        Box bounds;
        Collider* collider;
    };
    std::vector<Entry> m_entries;  // in the order of making
    uint32_t m_seen = 0;
    int64_t m_made = 0;
};

std::optional<Hit> Sweep(Vec3 from, Vec3 direction, float length, float radius, Layer layer) {
    return SweepAny(from, direction, length, radius, LayerSet{1} << layer);
}
std::optional<Hit> SweepAny(Vec3 from, Vec3 direction, float length, float radius, LayerSet layers) {
    return Runtime::Current().Service<Physics>().Sweep(from, direction, length, radius, layers);
}

std::optional<float> RayBox(const Bounds& box, Vec3 from, Vec3 direction) {
    float distance = Moving(from, direction, Never, 0).Enter(box.Min(), box.Max());
    return distance < Never ? std::optional(distance) : std::nullopt;
}

// ---- colliders

Collider::Collider() : m_made(Runtime::Current().Service<Physics>().NextMade()) {}
Collider::~Collider() = default;

void Collider::OnEnable() {
    LifeOf();  // so that a hit allocates nothing
    Place().CountMoves(TheWorld().collidersMoved);
    Runtime::Current().Service<Physics>().Join(this);
}
void Collider::OnDisable() { Runtime::Current().Service<Physics>().Leave(this); }

void Collider::Changed() {
    m_changed = true;
    ++TheWorld().collidersMoved;
}
void Collider::SetCenter(Vec3 center) {
    m_center = center;
    Changed();
}

const WorldShape& Collider::Shape() const {
    Transform& place = Place();
    if (Active()) place.CountMoves(TheWorld().collidersMoved);  // it may hang on others now
    Vec3 position = place.Position(), scale = place.Scale();
    Quat rotation = place.Rotation();
    auto same = [](Vec3 a, Vec3 b) { return a.x == b.x && a.y == b.y && a.z == b.z; };
    if (!m_changed && same(position, m_world->position) && same(scale, m_world->scale) && rotation == m_world->rotation)
        return *m_world;
    if (!m_world) m_world = std::make_unique<WorldShape>();
    m_world->position = position;
    m_world->scale = scale;
    m_world->rotation = rotation;
    m_world->bounds = {};
    m_changed = false;
    Build(*m_world);
    return *m_world;
}

Bounds Collider::WorldBounds() const {
    const Box& box = Shape().bounds;
    return {(box.low + box.high) * 0.5f, (box.high - box.low) * 0.5f};
}

void BoxCollider::Build(WorldShape& shape) const {
    shape.kind = WorldShape::Block;
    shape.a = Place().ToWorld(m_center);
    shape.half = AbsOf(m_size * shape.scale) * 0.5f;
    shape.axes[0] = shape.rotation * Axis::Right;
    shape.axes[1] = shape.rotation * Axis::Up;
    shape.axes[2] = shape.rotation * Axis::Forward;
    Vec3 reach =
        AbsOf(shape.axes[0]) * shape.half.x + AbsOf(shape.axes[1]) * shape.half.y + AbsOf(shape.axes[2]) * shape.half.z;
    shape.bounds = {shape.a - reach, shape.a + reach};
}
void BoxCollider::SetSize(Vec3 size) {
    m_size = size;
    Changed();
}

void SphereCollider::Build(WorldShape& shape) const {
    Vec3 scale = AbsOf(shape.scale);
    shape.kind = WorldShape::Ball;
    shape.a = Place().ToWorld(m_center);
    shape.radius = m_radius * std::max({scale.x, scale.y, scale.z});
    shape.bounds.Include(shape.a, shape.radius);
}
void SphereCollider::SetRadius(float radius) {
    m_radius = radius;
    Changed();
}

void CapsuleCollider::Build(WorldShape& shape) const {
    Vec3 axis = m_axis == 0 ? Axis::Right : m_axis == 1 ? Axis::Up : Axis::Forward, scale = AbsOf(shape.scale);
    Vec3 across = scale * (All(1) - axis);
    shape.kind = WorldShape::Capsule;
    shape.radius = m_radius * std::max({across.x, across.y, across.z});
    float half = std::max(m_height * 0.5f * Dot(scale, axis) - shape.radius, 0.0f);
    Vec3 center = Place().ToWorld(m_center), line = shape.rotation * axis * half;
    shape.a = center - line;
    shape.b = center + line;
    shape.bounds.Include(shape.a, shape.radius);
    shape.bounds.Include(shape.b, shape.radius);
}
void CapsuleCollider::Set(float radius, float height, int axis) {
    m_radius = radius;
    m_height = height;
    m_axis = axis;
    Changed();
}

void MeshCollider::Build(WorldShape& shape) const {
    shape.kind = WorldShape::Mesh;
    shape.triangles.clear();
    shape.nodes.clear();
    if (!m_shape) return;
    auto count = static_cast<int>(m_shape->points.size());
    for (size_t i = 0; i + 2 < m_shape->corners.size(); i += 3) {
        Triangle t;
        bool known = true;
        for (size_t k = 0; k < 3; ++k) {
            int corner = m_shape->corners[i + k];
            known = known && corner >= 0 && corner < count;
            if (known) t.corners[k] = Place().ToWorld(m_center + m_shape->points[static_cast<size_t>(corner)]);
        }
        Vec3 normal = Cross(t.corners[1] - t.corners[0], t.corners[2] - t.corners[0]);
        float size = normal.Length();
        if (!known || size < 1e-10f) continue;
        t.normal = normal / size;
        shape.triangles.push_back(t);
        for (Vec3 corner : t.corners) shape.bounds.Include(corner);
    }
    if (!shape.triangles.empty()) shape.Grow(0, static_cast<int>(shape.triangles.size()));
}
void MeshCollider::OnCreate() {
    if (!m_shape && !m_mesh.empty()) SetShape(Load<MeshShape>(m_mesh));
}
void MeshCollider::SetShape(std::shared_ptr<const MeshShape> shape) {
    m_shape = std::move(shape);
    Changed();
}

void MeshShape::AddTriangle(Vec3 a, Vec3 b, Vec3 c) {
    for (Vec3 p : {a, b, c}) {
        corners.push_back(static_cast<int>(points.size()));
        points.push_back(p);
    }
}
void MeshShape::AddQuad(Vec3 a, Vec3 b, Vec3 c, Vec3 d) {
    AddTriangle(a, b, c);
    AddTriangle(a, c, d);
}
void MeshShape::AddWall(const std::vector<Vec3>& foot, float height) {
    Vec3 up{0, height, 0};
    for (size_t i = 0; i + 1 < foot.size(); ++i) AddQuad(foot[i], foot[i + 1], foot[i + 1] + up, foot[i] + up);
}

}  // namespace engine
