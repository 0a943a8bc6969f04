#include "engine/render/Theme.h"

#include "Script/Look/ParkPlan.h"

const VertexForm CrowdForm{{{VertexField::Float, 3, 0},
                            {VertexField::Float, 2, 12},
                            {VertexField::Unit, 4, 20},
                            {VertexField::Unit, 4, 24},
                            {VertexField::Unit, 4, 28}},
                           32};
static_assert(sizeof(CrowdSpot) == 32);

constexpr float CrowdFlatness = 0.45f;  // so that a stand in the shade keeps its colours

// Paper people with normals as if they were round.
Mesh ParkPlan::MakePeople(const std::vector<CrowdSpot>& crowd, std::vector<ParkBench>& benches) {
    struct Corner {
        float x, y;
    };
    struct Piece {
        int part;  // cloth, skin, hat, eyes
        float depth;
        std::vector<Corner> outline;
    };
    constexpr int Eye = 3;
    const Piece pieces[] = {{0, 0.20f, {{-0.27f, 0}, {-0.22f, 0.50f}, {0, 0.60f}, {0.22f, 0.50f}, {0.27f, 0}}},
                            {1, 0.21f, {{-0.15f, 0.58f}, {-0.15f, 0.81f}, {0.15f, 0.81f}, {0.15f, 0.58f}}},
                            {2, 0.22f, {{-0.185f, 0.80f}, {-0.19f, 0.93f}, {0.19f, 0.93f}, {0.185f, 0.80f}}},
                            {3, 0.23f, {{-0.085f, 0.71f}, {-0.062f, 0.77f}, {-0.039f, 0.71f}}},
                            {3, 0.23f, {{0.039f, 0.71f}, {0.062f, 0.77f}, {0.085f, 0.71f}}}};
    const Color ink = ColorOf("Ink"), shadow = ColorOf("Crowd.VeilUnderRoof");
    Mesh mesh;
    const auto add = [&](const CrowdSpot& spot, const Piece& piece) {
        const Color eyes = Mix(ink, shadow, static_cast<float>(spot.cloth[3]) / 255);
        const uint8_t eye[] = {static_cast<uint8_t>(eyes.r * 255), static_cast<uint8_t>(eyes.g * 255),
                               static_cast<uint8_t>(eyes.b * 255), 255};
        const float late = spot.at.x * 0.37f + spot.at.z * 0.61f;  // his share of a beat, when the crowd jumps
        const auto lateness = static_cast<uint8_t>((late - std::floor(late)) * 255);
        const auto turned = [&](float x, float z) {
            return Vec3{spot.cosine * x + spot.sine * z, 0, spot.cosine * z - spot.sine * x};
        };
        const auto base = static_cast<uint32_t>(mesh.vertices.size());
        const uint8_t* c = piece.part == 0   ? spot.cloth
                           : piece.part == 1 ? spot.skin
                           : piece.part == 2 ? spot.hat
                                             : eye;
        for (const Corner corner : piece.outline) {
            const float aside = piece.part == Eye ? 0 : corner.x < 0 ? -1.0f : corner.x > 0 ? 1.0f : 0.0f;
            const Vec3 n = (turned(aside, 0.45f) + Axis::Up * 0.1f).Normalized() * 127;
            mesh.vertices.push_back({spot.at + turned(corner.x, piece.depth) + Axis::Up * corner.y,
                                     {static_cast<int8_t>(n.x), static_cast<int8_t>(n.y), static_cast<int8_t>(n.z), 0},
                                     {c[0], c[1], c[2], lateness},
                                     static_cast<uint8_t>(CrowdFlatness * 255),
                                     0,
                                     0,
                                     0});
        }
        for (uint32_t k = 2; k < piece.outline.size(); ++k)
            mesh.indices.insert(mesh.indices.end(), {base, base + k, base + k - 1});
    };
    for (const bool isEye : {false, true}) {
        for (ParkBench& bench : benches) {
            ParkSection& section = isEye ? bench.eyes : bench.bodies;
            section.first = static_cast<int>(mesh.indices.size());
            for (int i = 0; i < bench.spotCount; ++i)
                for (const Piece& piece : pieces)
                    if ((piece.part == Eye) == isEye) add(crowd[static_cast<size_t>(bench.firstSpot + i)], piece);
            section.count = static_cast<int>(mesh.indices.size()) - section.first;
            section.bounds = bench.bounds;
        }
    }
    return mesh;
}

Mesh MakePeg() {  // only the front half: he always looks at the field
    Mesher m;
    m.edge = 0.05f;
    m.flatness = CrowdFlatness;
    const auto turned = [&](std::span<const Vec2> profile, int segments, uint8_t part, float y) {
        m.bone = part;
        m.Add(Lathe(profile, segments, -15, 210), Color{}, Matrix::Of({0, y, 0}));
    };
    constexpr Vec2 body[] = {{0.25f, -0.1f}, {0.27f, 0.25f}, {0.22f, 0.50f}, {0.10f, 0.60f}, {0, 0.61f}},
                   hat[] = {{0.185f, 0}, {0.19f, 0.13f}, {0, 0.135f}};
    turned(body, 6, 0, 0);
    m.bone = 1;
    m.Add(Ball(0.17f, 9), Color{}, Matrix::Of({0, 0.74f, 0}));
    turned(hat, 7, 2, 0.80f);
    m.bone = 3;  // two dots
    for (const float side : {-0.062f, 0.062f}) {
        Solid eye;
        constexpr uint32_t corners = 6;
        for (uint32_t k = 0; k < corners; ++k) {
            const float t = 2 * Pi * static_cast<float>(k) / corners;
            eye.at.push_back({side + 0.022f * Cos(t), 0.735f + 0.033f * Sin(t), 0.166f});
            eye.normal.push_back(Axis::Forward);
        }
        for (uint32_t k = 2; k < corners; ++k) eye.indices.insert(eye.indices.end(), {0, k - 1, k});
        m.Add(eye, Color{});
    }
    return std::move(m.mesh);
}
