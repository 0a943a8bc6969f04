#include "engine/render/Theme.h"

#include "Script/Look/ParkPlan.h"

using namespace ParkPlan;

namespace {

constexpr float MoundAt = 18.44f;  // from home
constexpr float BandWidth = 6.5f;  // of the mown grass
constexpr float LayerStep = 0.0002f;
constexpr float Tuck = 0.998f;  // areas reach a little under their neighbours, so that no gap shows

// Distance along the foul line and outside of it: the wall, and the edge of the lawn before its track.
constexpr Vec2 SideWall[] = {{98, 2.5f}, {90, 6.5f}, {78, 10},    {62, 12.5f},
                             {46, 14},   {30, 15},   {18, 15.6f}, {8, 16.4f}};
constexpr Vec2 SideLawn[] = {{92, 4}, {78, 7}, {62, 9.5f}, {46, 11}, {30, 12}, {18, 12.5f}, {6, 13}};

Vec2 BesideLine(Vec2 p, float side) { return {side * (p.x + p.y) * Half, (p.x - p.y) * Half}; }

std::vector<Vec2> FieldEdge(float inside, int bends, std::span<const Vec2> sides, float behind, float step) {
    std::vector<Vec2> p;
    for (int k = 0; k <= bends; ++k) {
        const float a = (static_cast<float>(k) / static_cast<float>(bends) - 0.5f) * Pi / 2;
        p.push_back(Off(a, FenceAt(a) - inside));
    }
    for (Vec2 s : sides) p.push_back(BesideLine(s, 1));
    for (float a = 90 - 32; a <= 90 + 32; a += step)
        p.push_back({behind * Cos(a * DegToRad), -behind * Sin(a * DegToRad)});
    for (size_t i = sides.size(); i-- > 0;) p.push_back(BesideLine(sides[i], -1));
    return p;
}

// Flat layers from the lowest to the uppermost, a hair's breadth apart, drawn the other way round.
struct Layers {
    std::vector<std::pair<Solid, Color>> list;
    void Add(const std::vector<Vec2>& outline, std::string_view colour) {
        list.emplace_back(Plate(outline), ColorOf(colour));
    }
    Mesh Finish() const {
        Mesher mesher;
        mesher.edge = 0;
        for (size_t i = list.size(); i-- > 0;)
            mesher.Add(list[i].first, list[i].second,
                       Matrix::Of({0, -LayerStep * static_cast<float>(list.size() - i), 0}));
        return std::move(mesher.mesh);
    }
};

std::vector<Vec2> Circle(float x, float z, float radius) {
    std::vector<Vec2> p;
    for (int k = 0; k < 48; ++k)
        p.push_back(
            {x + radius * Cos(static_cast<float>(k) * Pi / 24), z + radius * Sin(static_cast<float>(k) * Pi / 24)});
    return p;
}
std::vector<Vec2> Strip(Vec2 a, Vec2 b, float width) {
    const Vec2 way = (b - a).Normalized(), side = Vec2{-way.y, way.x} * (width / 2);
    return {a + side, b + side, b - side, a - side};
}

// How far an outline reaches from a point inside it.
float Reach(const std::vector<Vec2>& outline, Vec2 middle, float radians) {
    const Vec2 d = Off(radians, 1);
    float reach = 0;
    for (size_t k = 0; k < outline.size(); ++k) {
        const Vec2 p = outline[k] - middle, e = outline[(k + 1) % outline.size()] - middle - p;
        const float det = d.y * e.x - d.x * e.y;
        if (Abs(det) < 1e-9f) continue;
        const float t = (p.y * e.x - p.x * e.y) / det, u = (d.x * p.y - d.y * p.x) / det;
        if (t > 0 && u >= -1e-4f && u <= 1.0001f) reach = std::max(reach, t);
    }
    return reach;
}

// What lies between two outlines around a point, and between two distances from it. It tucks a little under what lies
// inside: large areas that don't cover each other are painted once.
void AddBetween(Layers& g, Vec2 middle, const std::vector<Vec2>* inner, const std::vector<Vec2>& outer, float from,
                float to, std::string_view colour, int steps = 8) {
    std::vector<float> angles;
    for (int k = 0; k < steps; ++k) angles.push_back((2 * static_cast<float>(k) / static_cast<float>(steps) - 1) * Pi);
    for (const auto* outline : {inner, &outer})
        if (outline)
            for (Vec2 p : *outline)
                if (const float away = Distance(p, middle); away > from - 1 && away < to + 1)
                    angles.push_back(Atan2(p.x - middle.x, p.y - middle.y));
    std::sort(angles.begin(), angles.end());
    Solid strip;
    for (size_t k = 0; k <= angles.size(); ++k) {
        const float a = angles[k % angles.size()];
        const float far = std::min(Reach(outer, middle, a), to),
                    near = std::min(std::max(inner ? Reach(*inner, middle, a) : 0, from) * Tuck, far);
        for (const float r : {near, far}) {
            const Vec2 p = middle + Off(a, r);
            strip.at.push_back({p.x, 0, p.y});
            strip.normal.push_back(Axis::Up);
        }
        const auto n = static_cast<uint32_t>(2 * k);
        if (!k || Distance(strip.at[n], strip.at[n + 1]) + Distance(strip.at[n - 2], strip.at[n - 1]) < 0.01f) continue;
        strip.indices.insert(strip.indices.end(), {n - 2, n - 1, n, n, n - 1, n + 1});
    }
    g.list.emplace_back(std::move(strip), ColorOf(colour));
}

}  // namespace

std::vector<Vec2> ParkPlan::WallPath() { return FieldEdge(0, OutfieldBends, SideWall, 17.6f, 8); }

Mesh ParkPlan::MakeGround() {
    Layers g;
    constexpr float far = 700, firstBand = 44, lastBand = 128;
    const Vec2 home, infield{0, Base};
    const std::vector<Vec2> wall = WallPath(), lawn = FieldEdge(4.5f, 36, SideLawn, 14, 32);
    // Infield: a fan of clay around the mound that narrows to home, a square of grass, rounds at the bases.
    constexpr float fan = 29, edge = 1.75f * 1.45f;
    std::vector<Vec2> clay{{0, -2.6f}};
    float low = -0.4f;
    while ((fan * Cos(low) - MoundAt - fan * Sin(low)) * Half > 1.9f) low += 0.002f;
    for (int k = 0; k <= 48; ++k) {
        const float a = low + (Pi - 2 * low) * static_cast<float>(k) / 48;
        clay.push_back({fan * Cos(a), MoundAt + fan * Sin(a)});
    }
    const std::vector<Vec2> square{{0, edge}, {Base - edge, Base}, {0, 2 * Base - edge}, {-Base + edge, Base}};

    g.Add({{-far, -far}, {far, -far}, {far, far}, {-far, far}}, "Outside");
    AddBetween(g, home, &lawn, wall, 0, far, "Track");
    g.Add(lawn, "Grass");
    for (float r = firstBand; r < lastBand; r += 2 * BandWidth)
        AddBetween(g, home, nullptr, lawn, r, r + BandWidth, "Mown", 120);  // rings around home
    AddBetween(g, infield, &square, clay, 0, far, "Clay");
    const float corner = Base - edge;  // stripes from home to second base
    for (int k = -5; k < 5; ++k) {
        const float x0 = std::max(static_cast<float>(k) * 2.9f + 1.45f, -corner),
                    x1 = std::min(static_cast<float>(k + 1) * 2.9f + 1.48f, corner);
        if (x0 >= x1) continue;
        std::vector<Vec2> stripe{{x0, edge + Abs(x0)},
                                 {x1, edge + Abs(x1)},
                                 {x1, 2 * Base - edge - Abs(x1)},
                                 {x0, 2 * Base - edge - Abs(x0)}};
        if (x0 < 0 && x1 > 0) {
            stripe.insert(stripe.begin() + 1, {0, edge});
            stripe.insert(stripe.begin() + 4, {0, 2 * Base - edge});
        }
        const bool isEnd = k < -4 || k > 3;
        // Every other stripe is mown, but not the outermost.
        g.Add(stripe, !isEnd && k % 2 ? "Grass" : isEnd ? "Grass" : "Mown");
    }
    g.Add(Circle(0, 0, 4.3f), "Clay");
    for (Vec2 base : {Vec2{Base, Base}, Vec2{-Base, Base}, Vec2{0, 2 * Base}})
        g.Add(Circle(base.x, base.y, 3.9f), "Clay");
    g.Add(Circle(0, MoundAt, 2.9f), "Clay");
    g.Add(Circle(0, MoundAt, 2.2f), "ClayLight");
    for (const float s : {1.0f, -1.0f}) {
        g.Add(Strip({s * 0.9f * Half, 0.9f * Half}, {s * 100 * Half, 100 * Half}, 0.13f), "Chalk");
        const float x0 = s * 0.42f, x1 = s * 1.64f, z0 = -0.95f, z1 = 0.88f;
        for (const auto& line : {Strip({x0, z0}, {x0, z1}, 0.07f), Strip({x1, z0}, {x1, z1}, 0.07f),
                                 Strip({x0, z0}, {x1, z0}, 0.07f), Strip({x0, z1}, {x1, z1}, 0.07f)})
            g.Add(line, "Chalk");
    }
    g.Add({{-0.216f, 0.216f}, {0.216f, 0.216f}, {0.216f, 0}, {0, -0.216f}, {-0.216f, 0}}, "Chalk");
    g.Add(Strip({-0.30f, MoundAt}, {0.30f, MoundAt}, 0.15f), "Chalk");
    return g.Finish();
}
