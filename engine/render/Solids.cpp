#include "engine/render/Solids.h"

#include "engine/render/Drawing.h"

namespace engine {

const VertexForm SolidForm{{{VertexField::Float, 3, 0},
                            {VertexField::SignedUnit, 4, 12},
                            {VertexField::Unit, 4, 16},
                            {VertexField::Unit, 2, 20},
                            {VertexField::Whole, 2, 22}},
                           24};
static_assert(sizeof(SolidVertex) == 24);

Bounds Mesh::MeasureBounds() const {
    if (vertices.empty()) return {};
    Bounds b{vertices.front().at, {}};
    for (const SolidVertex& v : vertices) b.Include(v.at);
    return b;
}

Solid Lathe(std::span<const Vec2> profile, int segments, float from, float sweep) {
    Solid s;
    const auto rows = static_cast<uint32_t>(profile.size());
    for (int j = 0; j <= segments; ++j) {
        const float t = (from + sweep * static_cast<float>(j) / static_cast<float>(segments)) * DegToRad, c = Cos(t),
                    d = Sin(t);
        for (size_t k = 0; k < rows; ++k) {
            const Vec2 a = profile[k ? k - 1 : 0], b = profile[std::min<size_t>(k + 1, rows - 1)], p = profile[k];
            const Vec2 slope = (b - a).Normalized();
            s.at.push_back({p.x * c, p.y, p.x * d});
            const bool pole = p.x < 1e-6f;
            s.normal.push_back(pole ? Vec3{0, slope.x > 0 ? -1.0f : 1.0f, 0}
                                    : Vec3{slope.y * c, -slope.x, slope.y * d});
        }
    }
    for (uint32_t j = 0; j < static_cast<uint32_t>(segments); ++j)
        for (uint32_t k = 0; k + 1 < rows; ++k) {
            const uint32_t a = j * rows + k, b = a + rows;
            if (profile[k].x >= 1e-6f) s.indices.insert(s.indices.end(), {a, a + 1, b});
            if (profile[k + 1].x >= 1e-6f) s.indices.insert(s.indices.end(), {b, a + 1, b + 1});
        }
    return s;
}

Solid Limb(float r0, float r1, float length, int segments) {
    std::vector<Vec2> p;
    const int caps = std::max(2, segments / 3);
    for (int k = 0; k <= caps; ++k) {
        const float t = Pi / 2 * (static_cast<float>(k) / static_cast<float>(caps) - 1);
        p.push_back({k ? r0 * Cos(t) : 0, r0 * Sin(t)});
    }
    for (int k = 0; k <= caps; ++k) {
        const float t = Pi / 2 * static_cast<float>(k) / static_cast<float>(caps);
        p.push_back({k < caps ? r1 * Cos(t) : 0, length + r1 * Sin(t)});
    }
    return Lathe(p, segments);
}

Solid Ball(float r, int segments) {
    std::vector<Vec2> p;
    const int n = std::max(4, ToInt(static_cast<float>(segments) * 0.6f + 0.5f));
    for (int k = 0; k <= n; ++k) {
        const float t = Pi * (static_cast<float>(k) / static_cast<float>(n) - 0.5f);
        p.push_back({k && k < n ? r * Cos(t) : 0, r * Sin(t)});
    }
    return Lathe(p, segments);
}

Solid Drum(float r0, float r1, float height, int segments) {
    const Vec2 side[] = {{r0, 0}, {r1, height}};
    Solid s = Lathe(side, segments);
    for (const bool top : {false, true}) {
        const auto base = static_cast<uint32_t>(s.at.size());
        const float r = top ? r1 : r0, y = top ? height : 0;
        s.at.push_back({0, y, 0});
        s.normal.push_back({0, top ? 1.0f : -1.0f, 0});
        for (int j = 0; j <= segments; ++j) {
            const float t = 2 * Pi * static_cast<float>(j) / static_cast<float>(segments);
            s.at.push_back({r * Cos(t), y, r * Sin(t)});
            s.normal.push_back({0, top ? 1.0f : -1.0f, 0});
        }
        for (uint32_t j = 1; j <= static_cast<uint32_t>(segments); ++j) {
            s.indices.insert(s.indices.end(), {base, top ? base + j + 1 : base + j, top ? base + j : base + j + 1});
        }
    }
    return s;
}

Solid Quad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec3 facing) {
    Vec3 n = Cross(c - a, d - b).Normalized();
    const bool turned = Dot(n, facing) < 0;
    if (turned) n = -n;
    Solid s{{a, b, c, d}, {n, n, n, n}, {0, 1, 2, 0, 2, 3}};
    if (turned) s.indices = {0, 2, 1, 0, 3, 2};
    return s;
}

Solid Box(Vec3 size) {
    Solid box;
    const Vec3 h = size / 2;
    for (int axis = 0; axis < 3; ++axis)
        for (const float side : {-1.0f, 1.0f}) {
            const Vec3 n = Vec3{axis == 0 ? side : 0, axis == 1 ? side : 0, axis == 2 ? side : 0};
            const Vec3 u = axis == 0 ? Axis::Up : Axis::Right, v = axis == 2 ? Axis::Up : Axis::Forward;
            const auto base = static_cast<uint32_t>(box.at.size());
            const Solid face = Quad((n - u - v) * h, (n + u - v) * h, (n + u + v) * h, (n - u + v) * h, n);
            box.at.insert(box.at.end(), face.at.begin(), face.at.end());
            box.normal.insert(box.normal.end(), face.normal.begin(), face.normal.end());
            for (uint32_t i : face.indices) box.indices.push_back(base + i);
        }
    return box;
}

Solid Pillow(Vec3 size, float softness, int segments) {
    Solid s;
    const int rows = ToInt(static_cast<float>(segments) * 0.6f + 0.5f);
    const auto bend = [](float v, float power) { return v < 0 ? -Pow(-v, power) : v > 0 ? Pow(v, power) : 0.0f; };
    struct Bent {
        float cos, sin, normalCos, normalSin;
    };
    const auto bent = [&](float cos, float sin) {
        const float p = softness, q = 2 - softness;
        return Bent{bend(cos, p), bend(sin, p), bend(cos, q), bend(sin, q)};
    };
    std::vector<Bent> heights;  // from pole to pole
    for (int k = 0; k <= rows; ++k) {
        const float u = Pi * (static_cast<float>(k) / static_cast<float>(rows) - 0.5f);
        heights.push_back(bent(k == 0 || k == rows ? 0 : Cos(u), Sin(u)));
    }
    for (int j = 0; j <= segments; ++j) {
        const float angle = 2 * Pi * static_cast<float>(j) / static_cast<float>(segments);
        const Bent t = bent(Cos(angle), Sin(angle));
        for (const Bent& u : heights) {
            s.at.push_back({size.x / 2 * u.cos * t.cos, size.y / 2 * u.sin, size.z / 2 * u.cos * t.sin});
            s.normal.push_back(
                Vec3{u.normalCos * t.normalCos / size.x, u.normalSin / size.y, u.normalCos * t.normalSin / size.z}
                    .Normalized());
        }
    }
    for (uint32_t j = 0; j < static_cast<uint32_t>(segments); ++j)
        for (uint32_t k = 0; k < static_cast<uint32_t>(rows); ++k) {
            const uint32_t a = j * static_cast<uint32_t>(rows + 1) + k, b = a + static_cast<uint32_t>(rows) + 1;
            if (k) s.indices.insert(s.indices.end(), {a, a + 1, b});
            if (k + 1 < static_cast<uint32_t>(rows)) s.indices.insert(s.indices.end(), {b, a + 1, b + 1});
        }
    return s;
}

Solid Plate(std::span<const Vec2> outline) {
    Solid s;
    const std::vector<Vec2> points(outline.begin(), outline.end());
    for (Vec2 p : points) {
        s.at.push_back({p.x, 0, p.y});
        s.normal.push_back(Axis::Up);
    }
    const std::vector<int> order = Triangulate(points);
    // The outline's triangles turn from x to z: from above that is the other way.
    for (size_t i = 0; i + 2 < order.size(); i += 3)
        for (const size_t k : {i, i + 2, i + 1}) s.indices.push_back(static_cast<uint32_t>(order[k]));
    return s;
}

void Mesher::Add(const Solid& solid, Color color, const Matrix& place) {
    const auto base = static_cast<uint32_t>(mesh.vertices.size());
    const Vec3 x = place.Way(Axis::Right), y = place.Way(Axis::Up), z = place.Way(Axis::Forward);
    const Vec3 nx = Cross(y, z), ny = Cross(z, x), nz = Cross(x, y);  // normals follow the stretched surfaces
    const bool flip = Dot(x, nx) < 0;
    const auto byte = [](float part) { return static_cast<uint8_t>(Clamp01(part) * 255 + 0.5f); };
    const auto sign = [](float part) { return static_cast<int8_t>(std::lround(Clamp(part, -1.0f, 1.0f) * 127)); };
    for (size_t i = 0; i < solid.at.size(); ++i) {
        const Vec3 from = solid.normal[i];
        Vec3 n = (nx * from.x + ny * from.y + nz * from.z).Normalized();
        if (n == Vec3{}) {  // of a solid made tiny: too short to have a direction
            n = (nx * from.x + ny * from.y + nz * from.z) * 1e6f;
            n = n.Normalized();
        }
        if (flip) n = -n;
        mesh.vertices.push_back({place.Point(solid.at[i]),
                                 {sign(n.x), sign(n.y), sign(n.z), 0},
                                 {byte(color.r), byte(color.g), byte(color.b), mark},
                                 byte(flatness),
                                 byte(edge),
                                 bone,
                                 0});
    }
    for (size_t i = 0; i + 2 < solid.indices.size(); i += 3) {
        mesh.indices.push_back(base + solid.indices[i]);
        mesh.indices.push_back(base + solid.indices[i + (flip ? 2 : 1)]);
        mesh.indices.push_back(base + solid.indices[i + (flip ? 1 : 2)]);
    }
}

void DeviceMesh::Make(Device& device, std::span<const std::byte> corners, const std::vector<uint32_t>& order) {
    Free(device);
    vertices = device.MakeBuffer(corners);
    indices = device.MakeBuffer(AsBytes(order), true);
    count = static_cast<int>(order.size());
}

void DeviceMesh::Free(Device& device) {
    if (vertices) device.FreeBuffer(vertices);
    if (indices) device.FreeBuffer(indices);
    vertices = indices = 0;
    count = 0;
}

}  // namespace engine
