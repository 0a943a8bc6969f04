#include "Script/Look/Park.h"

#include "engine/base/Random.h"
#include "engine/data/Sheet.h"
#include "engine/render/Drawing.h"
#include "engine/render/Theme.h"

const VertexForm CrowdForm{{{VertexField::Float, 3, 0},
                            {VertexField::Float, 2, 12},
                            {VertexField::Unit, 4, 20},
                            {VertexField::Unit, 4, 24},
                            {VertexField::Unit, 4, 28}},
                           32};
static_assert(sizeof(CrowdSpot) == 32);

namespace {

constexpr float Half = 0.70710678f;                      // sine of 45 degrees: along the foul lines
constexpr float Base = 27.43f * Half, MoundAt = 18.44f;  // from home
constexpr float WallHeight = 2.6f, WallBehindHome = 1.8f;
constexpr int OutfieldBends = 28;  // of the wall, from pole to pole
constexpr float RowRise = 0.60f, RowDepth = 1.05f, SeatWidth = 0.70f, FullSeats = 0.88f;
constexpr float CrowdFlatness = 0.45f;  // so that a stand in the shade keeps its colours
constexpr float RoofTop = 15.4f, AwningStripe = 2.2f;
constexpr float BandWidth = 6.5f;  // of the mown grass
constexpr int SectionBends = 3;
constexpr float LayerStep = 0.0002f;
constexpr float Tuck = 0.998f;  // areas reach a little under their neighbours, so that no gap shows

// Distance along the foul line and outside of it: the wall, and the edge of the lawn before its track.
constexpr Vec2 SideWall[] = {{98, 2.5f}, {90, 6.5f}, {78, 10},    {62, 12.5f},
                             {46, 14},   {30, 15},   {18, 15.6f}, {8, 16.4f}};
constexpr Vec2 SideLawn[] = {{92, 4}, {78, 7}, {62, 9.5f}, {46, 11}, {30, 12}, {18, 12.5f}, {6, 13}};

float FenceAt(float radians) { return 100 + 22 * Cos(radians * 2); }  // from home, by the angle off the centre line
Vec2 Off(float radians, float distance) { return {distance * Sin(radians), distance * Cos(radians)}; }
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
const std::vector<Vec2> WallPath() { return FieldEdge(0, OutfieldBends, SideWall, 17.6f, 8); }

float HeightOfWall(int k, int count) {
    if (k <= OutfieldBends) return WallHeight;
    return std::max(WallBehindHome, WallHeight - 0.16f * static_cast<float>(std::min(k - OutfieldBends, count - k)));
}

// ---- ground: layers from the lowest to the uppermost, a hair's breadth apart, drawn the other way round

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

Mesh MakeGround() {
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
        const bool ends = k < -4 || k > 3;
        g.Add(stripe, !ends && k % 2 ? "Grass" : ends ? "Grass" : "Mown");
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

// ---- a profile carried along a path; each strip keeps its own flat normal

struct ProfilePoint {
    float out;
    std::function<float(int)> up;                     // by the path's bend
    std::function<std::optional<Color>(int)> colour;  // of the strip that ends here; none: no strip
    float faces = 1;                                  // up and to the field; -1: down or away
};
std::function<float(int)> At(float height) {
    return [height](int) { return height; };
}
std::function<std::optional<Color>(int)> In(Color colour) {
    return [colour](int) { return colour; };
}

std::vector<Vec2> Outward(const std::vector<Vec2>& path, bool closed) {
    constexpr Vec2 middle{0, 40};  // any point inside the field
    std::vector<Vec2> out;
    const size_t count = path.size();
    for (size_t k = 0; k < count; ++k) {
        const Vec2 a = path[closed ? (k + count - 1) % count
                            : k    ? k - 1
                                   : 0],
                   b = path[closed ? (k + 1) % count : std::min(k + 1, count - 1)];
        const Vec2 way = (b - a).Normalized(), n{-way.y, way.x};
        out.push_back(Dot(n, path[k] - middle) < 0 ? -n : n);
    }
    return out;
}

void Sweep(const std::function<Mesher&(int)>& into, const std::vector<Vec2>& path,
           const std::vector<ProfilePoint>& profile, bool closed = false) {
    const std::vector<Vec2> out = Outward(path, closed);
    const auto count = static_cast<int>(path.size());
    const auto at = [&](int k, const ProfilePoint& q) {
        const Vec2 p = path[static_cast<size_t>(k)] + out[static_cast<size_t>(k)] * q.out;
        return Vec3{p.x, q.up(k), p.y};
    };
    for (int k = 0; k < count - (closed ? 0 : 1); ++k)
        for (size_t q = 0; q + 1 < profile.size(); ++q) {
            const ProfilePoint &a = profile[q], &b = profile[q + 1];
            const auto colour = b.colour ? b.colour(k) : std::nullopt;
            if (!colour) continue;
            const int m = (k + 1) % count;
            const Vec2 o = out[static_cast<size_t>(k)];
            into(k).Add(Quad(at(k, a), at(m, a), at(m, b), at(k, b), Vec3{-o.x * 0.7f, 1, -o.y * 0.7f} * b.faces),
                        *colour);
        }
}

// ---- the crowd far off: paper people with normals as if they were round

Mesh MakePeople(const std::vector<CrowdSpot>& crowd, std::vector<ParkBench>& benches) {
    struct Corner {
        float x, y;
    };
    struct Piece {
        int part;  // cloth, skin, hat, eyes
        float depth;
        std::vector<Corner> outline;
    };
    const Piece pieces[] = {{0, 0.20f, {{-0.27f, 0}, {-0.22f, 0.50f}, {0, 0.60f}, {0.22f, 0.50f}, {0.27f, 0}}},
                            {1, 0.21f, {{-0.15f, 0.58f}, {-0.15f, 0.81f}, {0.15f, 0.81f}, {0.15f, 0.58f}}},
                            {2, 0.22f, {{-0.185f, 0.80f}, {-0.19f, 0.93f}, {0.19f, 0.93f}, {0.185f, 0.80f}}},
                            {3, 0.23f, {{-0.085f, 0.71f}, {-0.062f, 0.77f}, {-0.039f, 0.71f}}},
                            {3, 0.23f, {{0.039f, 0.71f}, {0.062f, 0.77f}, {0.085f, 0.71f}}}};
    const Color ink = ColorOf("Ink"), shadow = ColorOf("Crowd.VeilUnderRoof");
    Mesh mesh;
    for (ParkBench& bench : benches) {
        bench.first = static_cast<int>(mesh.indices.size());
        for (int i = 0; i < bench.spotCount; ++i) {
            const CrowdSpot& spot = crowd[static_cast<size_t>(bench.firstSpot + i)];
            const Color eyes = Mix(ink, shadow, static_cast<float>(spot.cloth[3]) / 255);
            const uint8_t eye[] = {static_cast<uint8_t>(eyes.r * 255), static_cast<uint8_t>(eyes.g * 255),
                                   static_cast<uint8_t>(eyes.b * 255), 255};
            const auto turned = [&](float x, float z) {
                return Vec3{spot.cosine * x + spot.sine * z, 0, spot.cosine * z - spot.sine * x};
            };
            for (const Piece& piece : pieces) {
                const auto base = static_cast<uint32_t>(mesh.vertices.size());
                const uint8_t* c = piece.part == 0   ? spot.cloth
                                   : piece.part == 1 ? spot.skin
                                   : piece.part == 2 ? spot.hat
                                                     : eye;
                for (const Corner corner : piece.outline) {
                    const float aside = piece.part == 3 ? 0 : corner.x < 0 ? -1.0f : corner.x > 0 ? 1.0f : 0.0f;
                    const Vec3 n = (turned(aside, 0.45f) + Axis::Up * 0.1f).Normalized() * 127;
                    mesh.vertices.push_back(
                        {spot.at + turned(corner.x, piece.depth) + Axis::Up * corner.y,
                         {static_cast<int8_t>(n.x), static_cast<int8_t>(n.y), static_cast<int8_t>(n.z), 0},
                         {c[0], c[1], c[2], 255},
                         static_cast<uint8_t>(CrowdFlatness * 255),
                         0,
                         0,
                         0});
                }
                for (uint32_t k = 2; k < piece.outline.size(); ++k)
                    mesh.indices.insert(mesh.indices.end(), {base, base + k, base + k - 1});
            }
        }
        bench.count = static_cast<int>(mesh.indices.size()) - bench.first;
    }
    return mesh;
}

// ---- what stands on the ground

class ParkBuilder {
public:
    ParkBuilder(eDayTime time, float board, const ParkColours& colours)
        : m_colours(colours), m_night(time == eDayTime::Night), m_board(board), m_wall(WallPath()),
          m_count(static_cast<int>(m_wall.size())) {
        m_parts.resize(static_cast<size_t>((m_count + SectionBends - 1) / SectionBends));
    }

    Park Build(eDayTime time) {
        MakeWall();
        MakeSeats(1, 27, 7, false);
        const std::vector<Vec2> grand = MakeSeats(30, m_count - 2, 14, true);
        MakeRoof(grand);
        MakeBags();
        MakeEnds();
        MakePoles();
        MakeBoard();
        Park park;
        park.ground = MakeGround();
        MakeSky(park, time);
        for (const Mesher& part : m_parts) Join(park, part.mesh);
        park.benches = std::move(m_benches);
        park.people = MakePeople(m_crowd, park.benches);
        park.crowd = std::move(m_crowd);
        return park;
    }

private:
    Mesher& PartOf(int bend) { return m_parts[static_cast<size_t>(bend % m_count / SectionBends)]; }
    Mesher& NewPart(float edge, float flatness) {
        Mesher& part = m_parts.emplace_back();
        part.edge = edge;
        part.flatness = flatness;
        return part;
    }
    std::function<float(int)> WallTop(float above, int from = 0) {
        return [this, above, from](int k) { return HeightOfWall((from + k) % m_count, m_count) + above; };
    }

    void MakeWall() {  // dark, so that ball and players stand out; one cream rail
        const Color wall = m_colours.wall, rail = ColorOf("Rail");
        const auto into = [this](int k) -> Mesher& {
            Mesher& part = PartOf(k);
            part.edge = 0;
            part.flatness = m_night ? 0.35f : 0.92f;
            return part;
        };
        Sweep(into, m_wall,
              {{0, At(-0.2f), {}},
               {0, WallTop(0), In(wall)},
               {0, WallTop(0.15f), In(rail)},
               {0.35f, WallTop(0.15f), In(rail)},
               {0.35f, WallTop(-0.6f), In(wall), -1}},
              true);
    }

    // Low open benches in the outfield, a high roofed stand from pole to pole behind home. Answers its path.
    std::vector<Vec2> MakeSeats(int from, int to, int rows, bool roofed) {
        std::vector<Vec2> path;
        for (int k = from; k <= to; ++k) path.push_back(m_wall[static_cast<size_t>(k % m_count)]);
        const Color seat = m_colours.seat, riser = Mix(seat, ColorOf("Ink"), 0.28f), step = ColorOf("Step");
        const auto height = [&](float row) { return WallTop(-0.62f + row * RowRise, from); };
        const auto front = [](int row) { return static_cast<float>(row) + (row ? 0 : 0.3f); };
        std::vector<ProfilePoint> profile{{1.1f, height(0), {}}};
        for (int r = 0; r < rows; ++r) {
            profile.push_back({1.1f + static_cast<float>(r) * RowDepth, height(front(r)), In(riser)});
            profile.push_back({1.1f + static_cast<float>(r + 1) * RowDepth, height(front(r)), In(seat)});
        }
        const float back = 1.1f + static_cast<float>(rows) * RowDepth, all = static_cast<float>(rows);
        profile.push_back({back, height(all + 0.58f), In(riser)});
        profile.push_back({back, height(all + 1.42f), In(step)});
        profile.push_back({back + 0.7f, height(all + 1.42f), In(step)});
        profile.push_back({back + 0.7f, At(0), In(step), -1});
        const auto into = [this, from](int k) -> Mesher& {
            Mesher& part = PartOf(from + k);
            part.edge = 0.08f;
            part.flatness = 0;
            return part;
        };
        Sweep(into, path, profile);
        const std::vector<Vec2> out = Outward(path, false);
        for (size_t k = 0; k + 1 < path.size(); ++k)
            for (int r = 0; r < rows; ++r) {
                const float o = 1.72f + static_cast<float>(r) * RowDepth;
                const Vec2 p = path[k] + out[k] * o, q = path[k + 1] + out[k + 1] * o;
                const int seats = ToInt(Distance(p, q) / SeatWidth);
                const float ground = height(front(r))(static_cast<int>(k)) + 0.02f;
                ParkBench bench{static_cast<int>(m_crowd.size()),
                                0,
                                0,
                                0,
                                {{(p.x + q.x) / 2, ground + 0.5f, (p.y + q.y) / 2},
                                 {Abs(p.x - q.x) / 2 + 0.4f, 0.7f, Abs(p.y - q.y) / 2 + 0.4f}}};
                for (int j = 0; j < seats; ++j) {
                    if (!m_random.Chance(FullSeats)) continue;
                    const Vec2 at = Mix(p, q,
                                        (static_cast<float>(j) + 0.5f + m_random.Between(-0.15f, 0.15f)) /
                                            static_cast<float>(seats));
                    Seat({at.x, ground + m_random.Between(0.0f, 0.08f), at.y}, roofed);
                }
                bench.spotCount = static_cast<int>(m_crowd.size()) - bench.firstSpot;
                if (bench.spotCount) m_benches.push_back(bench);
            }
        return path;
    }

    void Seat(Vec3 at, bool roofed) {  // his colours are veiled, so that he never competes with the players
        const Color veil = ColorOf(m_night ? "Crowd.VeilAtNight" : roofed ? "Crowd.VeilUnderRoof" : "Crowd.Veil");
        const float part = m_night ? (roofed ? 0.52f : 0.42f) : roofed ? 0.58f : 0.38f;
        const auto cloth = [this] {
            return ColorOf("Crowd." + std::to_string(m_random.Below(ToInt(SizeOf("Crowd.Colours")))));
        };
        const float size = m_random.Between(0.94f, 1.07f), turn = Atan2(-at.x, 20 - at.z);
        CrowdSpot spot{at, Sin(turn) * size, Cos(turn) * size, {}, {}, {}};
        const auto set = [&](uint8_t(&to)[4], Color c) {
            c = Mix(c, veil, part);
            to[0] = static_cast<uint8_t>(c.r * 255);
            to[1] = static_cast<uint8_t>(c.g * 255);
            to[2] = static_cast<uint8_t>(c.b * 255);
            to[3] = static_cast<uint8_t>(part * 255);
        };
        set(spot.cloth, cloth());
        set(spot.skin, ColorOf("Skin." + std::to_string(m_random.Below(5))));
        set(spot.hat, m_random.Chance(0.5f) ? cloth() : ColorOf("Cream"));
        m_crowd.push_back(spot);
    }

    void MakeRoof(const std::vector<Vec2>& grand) {  // a striped awning on cream posts
        std::vector<Vec2> path;
        std::vector<int> owner;
        for (size_t k = 0; k + 1 < grand.size(); ++k) {
            const int steps = std::max(1, ToInt(Distance(grand[k], grand[k + 1]) / AwningStripe + 0.5f));
            for (int j = 0; j < steps; ++j) {
                path.push_back(Mix(grand[k], grand[k + 1], static_cast<float>(j) / static_cast<float>(steps)));
                owner.push_back(30 + static_cast<int>(k));
            }
        }
        const Color red = m_colours.awning, cream = ColorOf("AwningCream"), ink = ColorOf("Ink"),
                    wall = Mix(m_colours.seat, ink, 0.45f), post = ColorOf("Post");
        const auto stripe = [=](int k) { return std::optional(k % 2 ? red : cream); };
        const auto dim = [=](int k) { return std::optional(Mix(k % 2 ? red : cream, ink, 0.42f)); };
        const auto into = [&](int k) -> Mesher& { return PartOf(owner[static_cast<size_t>(k)]); };
        Sweep(into, path,
              {{6.4f, At(RoofTop - 3.1f), {}}, {6.4f, At(RoofTop - 2.3f), stripe}, {18.4f, At(RoofTop), stripe}});
        Sweep(into, path, {{6.5f, At(RoofTop - 2.4f), {}}, {18.4f, At(RoofTop - 0.1f), dim, -1}});
        Sweep(into, path, {{16.7f, At(8), {}}, {16.7f, At(RoofTop - 0.2f), In(wall)}});
        const std::vector<Vec2> out = Outward(grand, false), over = Outward(path, false);
        for (size_t k = 0; k < grand.size(); k += 2) {
            const Vec2 p = grand[k] + out[k] * 7.6f;
            PartOf(30 + static_cast<int>(k))
                .Add(Limb(0.13f, 0.13f, RoofTop - 6.2f, 6), post, Matrix::Of({p.x, 4, p.y}));
        }
        const Color pennants[] = {ColorOf("Pole"), red, cream, ColorOf("Team.Blue")};
        for (size_t k = 3; k < path.size(); k += 7) {
            const Vec2 p = path[k] + over[k] * 18.2f;
            Mesher& part = into(static_cast<int>(k));
            part.Add(Limb(0.07f, 0.05f, 3.2f, 5), post, Matrix::Of({p.x, RoofTop - 0.1f, p.y}));
            const Solid flag{
                {{p.x, RoofTop + 3, p.y}, {p.x + 2.6f, RoofTop + 2.35f, p.y + 0.3f}, {p.x, RoofTop + 1.7f, p.y}},
                {{0, 0.3f, -1}, {0, 0.3f, -1}, {0, 0.3f, -1}},
                {0, 1, 2, 0, 2, 1}};
            part.Add(flag, pennants[k / 7 % 4]);
        }
    }

    void MakeBags() {
        Mesher& part = NewPart(0.3f, 0);
        for (Vec2 base : {Vec2{Base, Base}, Vec2{-Base, Base}, Vec2{0, 2 * Base}}) {
            part.Add(Pillow({0.46f, 0.16f, 0.46f}, 0.35f, 10), ColorOf("Chalk"),
                     Matrix::Of({base.x - (base.x > 0   ? 0.2f
                                           : base.x < 0 ? -0.2f
                                                        : 0),
                                 0.05f, base.y},
                                Quat::Around(Axis::Up, 45)));
        }
    }

    void MakeEnds() {  // a tower closes each end of the stands
        const Color step = ColorOf("Step"), roof = m_colours.awning, dark = Mix(m_colours.seat, ColorOf("Ink"), 0.3f);
        for (const float s : {-1.0f, 1.0f}) {
            Mesher& part = NewPart(0.08f, 0);
            const Vec3 at{s * 76.5f, 0, 77};
            const Quat turn = Quat::Around(Axis::Up, 45), toField = Quat::Around(Axis::Up, 180 + s * 45);
            part.Add(Box({9, 15, 9}), step, Matrix::Of(at + Vec3{0, 7.5f, 0}, turn));
            part.Add(Box({9.6f, 0.7f, 9.6f}), roof, Matrix::Of(at + Vec3{0, 15.2f, 0}, turn));
            part.Add(Drum(6.9f, 0.1f, 5.5f, 4), roof, Matrix::Of(at + Vec3{0, 15.5f, 0}));
            for (const float q : {-2.0f, 2.0f})
                part.Add(Box({1.5f, 3, 0.3f}), dark,
                         Matrix::Of(at + Vec3{0, 10.5f, 0}, toField) * Matrix::Of({q, 0, 4.5f}));
        }
    }

    void MakePoles() {
        for (const float s : {-1.0f, 1.0f}) {
            NewPart(0.1f, 0.3f)
                .Add(Limb(0.16f, 0.16f, 14, 6), ColorOf("Pole"), Matrix::Of({s * 100 * Half, 0, 100 * Half}));
            const float a = s * 33 * DegToRad;
            const Vec2 p = Off(a, FenceAt(a) + 16);
            const Matrix head = Matrix::Of({p.x, 31, p.y}, Quat::Euler(0.18f * RadToDeg, 180 + s * 33, 0));
            Mesher& mast = NewPart(0.1f, 0.3f);
            mast.Add(Limb(0.5f, 0.32f, 30, 7), ColorOf("Mast"), Matrix::Of({p.x, 0, p.y}));
            mast.Add(Box({9, 5.2f, 0.8f}), ColorOf("Lamps"), head);
            for (int i = 0; i < 8; ++i) {
                const Vec3 at{-3.2f + static_cast<float>(i % 4) * 2.15f, i < 4 ? -1.15f : 1.15f, 0.45f};
                mast.Add(Drum(0.85f, 0.85f, 0.3f, 10), ColorOf(m_night ? "LampAtNight" : "Lamp"),
                         head * Matrix::Of(at, Quat::Euler(90, 0, 0)));
            }
        }
    }

    void MakeBoard();

    void MakeSky(Park& park, eDayTime time) {
        const std::string hour = NameOf(time) + ".";
        Mesher hills;  // the nearest first
        const auto facing = [](float quarter) { return Quat::Around(Axis::Up, 90 * quarter); };
        struct Hills {
            float distance, wide, base, rise, phase;
            const char* colour;
        };
        for (const Hills& h : {Hills{600, 1200, 8, 26, 4.4f, "HillNear"}, Hills{700, 1300, 18, 46, 2.2f, "HillMiddle"},
                               Hills{800, 1500, 34, 60, 0.4f, "HillFar"}})
            for (int quarter = 0; quarter < 4; ++quarter) {
                Solid s;
                const float phase = h.phase + static_cast<float>(quarter) * 1.7f;
                for (uint32_t k = 0; k <= 60; ++k) {
                    const auto n = static_cast<float>(k);
                    const float x = h.distance * (n / 30 - 1), wave = (x / h.wide + 1) * 30;
                    const float end = Clamp01((h.distance - Abs(x)) /
                                              (0.3f * h.distance));  // low at the corners, where the next ones begin
                    const float top = h.base + end * h.rise * (0.5f + 0.5f * Sin(wave * 0.33f + phase)) *
                                                   (0.6f + 0.4f * Sin(wave * 0.11f + phase * 2));
                    for (const float y : {-20.0f, top}) {
                        s.at.push_back(facing(static_cast<float>(quarter)) * Vec3{x, y, h.distance});
                        s.normal.push_back(Axis::Up);
                    }
                    if (k)
                        s.indices.insert(s.indices.end(), {2 * k - 2, 2 * k - 1, 2 * k, 2 * k, 2 * k - 1, 2 * k + 1});
                }
                const int first = static_cast<int>(hills.mesh.indices.size());
                hills.Add(s, ColorOf(hour + h.colour));
                Bounds bounds{s.at.front(), {}};
                for (Vec3 p : s.at) bounds.Include(p);
                park.hillSections.push_back({first, static_cast<int>(s.indices.size()), bounds});
            }
        park.hills = std::move(hills.mesh);

        Mesher balloon;
        balloon.edge = 0.1f;
        constexpr Vec2 gore[] = {{0.6f, -9},   {2.2f, -7.4f}, {5, -3.4f},   {6.9f, 1.2f},
                                 {6.9f, 4.4f}, {5.2f, 7.6f},  {2.6f, 9.3f}, {0, 9.7f}};
        for (int k = 0; k < 12; ++k)
            balloon.Add(Lathe(gore, 2, 30 * static_cast<float>(k), 30), ColorOf(k % 2 ? "AwningRed" : "AwningCream"));
        balloon.Add(Box({2, 1.7f, 2}), ColorOf("Basket"), Matrix::Of({0, -13.4f, 0}));
        for (const float x : {-0.8f, 0.8f})
            balloon.Add(Limb(0.07f, 0.07f, 4, 5), ColorOf("Ink"), Matrix::Of({x, -12.7f, 0}));
        park.balloon = std::move(balloon.mesh);
    }

    static void Join(Park& park, const Mesh& mesh) {
        if (mesh.vertices.empty()) return;
        const ParkSection section{static_cast<int>(park.solids.indices.size()), static_cast<int>(mesh.indices.size()),
                                  mesh.MeasureBounds()};
        const auto base = static_cast<uint32_t>(park.solids.vertices.size());
        park.solids.vertices.insert(park.solids.vertices.end(), mesh.vertices.begin(), mesh.vertices.end());
        for (uint32_t i : mesh.indices) park.solids.indices.push_back(base + i);
        park.sections.push_back(section);
    }

    ParkColours m_colours;
    bool m_night;
    float m_board;
    std::vector<Vec2> m_wall;
    int m_count;
    std::vector<Mesher> m_parts;  // those of the wall and its stands, then single things
    std::vector<CrowdSpot> m_crowd;
    std::vector<ParkBench> m_benches;
    Random m_random{7};
};

// The board stands behind the fence and looks home; its own x runs to the left for who reads it.
Matrix BoardPlace(float degrees) {
    const float a = degrees * DegToRad;
    const Vec2 p = Off(a, FenceAt(a) + 13);
    return Matrix::Of({p.x, 0, p.y}, Quat::Around(Axis::Up, 180 + degrees));
}
constexpr float BoardWidth = 29.2f, BoardHeight = 10.7f, BoardMiddle = 14.6f, BoardFront = 0.75f;
constexpr int BoardInnings = 7;
constexpr Vec2 BoardGrid{1088, 400};  // the face is laid out on it, from its upper left
Vec3 OnBoard(float x, float y, float front) {
    return {-(x / BoardGrid.x - 0.5f) * BoardWidth, BoardMiddle - (y / BoardGrid.y - 0.5f) * BoardHeight,
            BoardFront + front};
}

void ParkBuilder::MakeBoard() {
    const Matrix place = BoardPlace(m_board);
    const auto on = [&](float x, float y, float z, Quat turn = {}) { return place * Matrix::Of({x, y, z}, turn); };
    const Color board = ColorOf("Board"), rail = ColorOf("Rail"), clock = ColorOf("Clock"), ink = ColorOf("Ink");
    Mesher& part = NewPart(0, 0.5f);
    part.Add(Box({31, 11.5f, 1.4f}), board, on(0, 14.5f, 0));
    part.Add(Box({32, 0.9f, 2}), rail, on(0, 20.6f, 0));
    for (const float s : {-1.0f, 1.0f}) part.Add(Box({1, 21, 1.2f}), rail, on(s * 15.6f, 10, 0));
    const Quat upright = Quat::Euler(90, 0, 0);
    part.Add(Drum(2.7f, 2.7f, 0.8f, 28), rail, on(0, 23.6f, -0.4f, upright));
    part.Add(Drum(2.25f, 2.25f, 0.9f, 28), clock, on(0, 23.6f, -0.4f, upright));
    part.Add(Box({0.34f, 1.8f, 0.2f}), ink, on(0, 24.3f, 0.6f));
    part.Add(Box({1.4f, 0.34f, 0.2f}), ink, on(-0.6f, 23.6f, 0.6f));
    part.flatness = 0.75f;
    for (int row = 0; row < 2; ++row)
        for (int i = 0; i < BoardInnings; ++i) {
            const Vec3 a = OnBoard(402 + static_cast<float>(i) * 90, 120 + static_cast<float>(row) * 130, 0.05f),
                       b = OnBoard(478 + static_cast<float>(i) * 90, 220 + static_cast<float>(row) * 130, 0.05f);
            part.Add(Quad(a, {b.x, a.y, a.z}, b, {a.x, b.y, a.z}, Axis::Forward), ColorOf("BoardField"), place);
        }
}

}  // namespace

Mesh MakeClouds(eDayTime time, std::span<const Vec3> clouds) {  // two flat pills each
    Mesher mesher;
    for (const Vec3 c : clouds)
        for (int row = 0; row < 2; ++row) {
            const float r = c.z * (row ? 0.099f : 0.11f), length = c.z * (row ? 0.42f : 0.8f),
                        x = c.x - (row ? c.z * 0.12f : 0), y = c.y + (row ? c.z * 0.1375f : 0);
            std::vector<Vec2> pill;
            for (int k = 0; k < 26; ++k) {
                const float t = -Pi / 2 + Pi * static_cast<float>(k % 13) / 12 + (k < 13 ? 0 : Pi);
                pill.push_back({x + (k < 13 ? length / 2 : -length / 2) + r * Cos(t), y + r * Sin(t)});
            }
            Solid s;
            for (Vec2 p : pill) {
                s.at.push_back({p.x, p.y, 780});
                s.normal.push_back(-Axis::Forward);
            }
            const std::vector<int> order = Triangulate(pill);
            for (size_t i = order.size(); i-- > 0;)
                s.indices.push_back(static_cast<uint32_t>(order[i]));  // seen from home
            mesher.Add(s, ColorOf(NameOf(time) + ".Cloud"));
        }
    return std::move(mesher.mesh);
}

ParkColours ParkColours::Of(std::string_view park) {
    for (const Sheet::Row& row : Sheet(Runtime::Current().GetContent(), "Look/Parks.tsv")) {
        const auto names = Split(row.Text("Parks"), ' ');
        if (std::ranges::count(names, park) > 0)
            return {ColorOf(row.Text("Wall")), ColorOf(row.Text("Seats")), ColorOf(row.Text("Awning"))};
    }
    return {ColorOf("Wall"), ColorOf("Seat"), ColorOf("AwningRed")};
}

Park MakePark(eDayTime time, float boardDegrees, const ParkColours& colours) {
    return ParkBuilder(time, boardDegrees, colours).Build(time);
}

// Lamps along the board's top, and below it a ribbon whose panels differ in their stripes.
Mesh MakeMarquee(const StadiumPicture::Marquee& marquee, float boardDegrees) {
    constexpr int Lamps = 18, Chase = 3, Panels = 5;
    constexpr float LampHeight = 20.6f, LampSize = 0.36f, RibbonFoot = 7.2f, RibbonHeight = 1.6f, Front = 1.1f;
    const Matrix place = BoardPlace(boardDegrees);
    Mesher mesher;
    const auto add = [&](float left, float right, float low, float high, Color colour) {
        mesher.Add(
            Quad({left, low, Front}, {right, low, Front}, {right, high, Front}, {left, high, Front}, Axis::Forward),
            colour, place);
    };
    const auto across = [](float part) { return (part - 0.5f) * BoardWidth; };
    const Color lit = ColorOf("Sun"), dark = ColorOf("Board"), cream = ColorOf("AwningCream");
    for (int i = 0; i < Lamps; ++i) {
        const float x = across((static_cast<float>(i) + 0.5f) / Lamps);
        add(x - LampSize, x + LampSize, LampHeight - LampSize, LampHeight + LampSize,
            marquee.lamps == Chase || marquee.lamps == i % Chase ? lit : dark);
    }
    const float rolled = marquee.ribbon - std::floor(marquee.ribbon);
    const float edges[] = {RibbonFoot + RibbonHeight, RibbonFoot + RibbonHeight * rolled, RibbonFoot};
    for (int shown = 0; shown < 2; ++shown) {
        const int stripes = 7 + 4 * ((ToInt(marquee.ribbon) + shown) % Panels);
        const float wide = 1 / static_cast<float>(stripes);
        for (int i = 0; i < stripes; ++i)
            add(across(static_cast<float>(i) * wide), across(static_cast<float>(i + 1) * wide), edges[shown + 1],
                edges[shown], i % 2 ? cream : marquee.colour);
    }
    return std::move(mesher.mesh);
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

// Just in front of the outfield wall in that direction from home plate, facing the field.
static Matrix WallPlace(float degrees) {
    const float a = degrees * DegToRad;
    const Vec2 p = Off(a, FenceAt(a) - 0.4f),
               along = Off(a + 0.01f, FenceAt(a + 0.01f)) - Off(a - 0.01f, FenceAt(a - 0.01f));
    const Vec3 inwards = Vec3{along.y, 0, -along.x} * (along.y * p.x < along.x * p.y ? 1.0f : -1.0f);
    return Matrix::Of({p.x, 1.3f, p.y}, Quat::Look(inwards));
}

SignSheet MakeParkSigns(const StadiumPicture& picture, float boardDegrees,
                        const std::function<SignPart(const std::string&)>& signOf) {
    SignSheet sheet;
    const auto add = [&](const std::string& text, const Matrix& place, Vec3 at, float height, float most, Color c,
                         float flatness, float align) {
        if (text.empty()) return;
        const SignPart sign = signOf(text);
        float wide = height * sign.aspect;
        if (wide > most) {
            height *= most / wide;
            wide = most;
        }
        const Vec3 n = place.Way(Axis::Forward) * 127;
        const auto base = static_cast<uint32_t>(sheet.signs.size());
        for (int i = 0; i < 4; ++i) {  // x runs to the left for the reader
            const float across = i == 1 || i == 2 ? 1.0f : 0.0f, down = i > 1 ? 1.0f : 0.0f;
            sheet.signs.push_back({place.Point(at + Vec3{-(across - align) * wide, (0.5f - down) * height, 0}),
                                   {sign.part.x + sign.part.width * across, sign.part.y + sign.part.height * down},
                                   {static_cast<int8_t>(n.x), static_cast<int8_t>(n.y), static_cast<int8_t>(n.z), 0},
                                   {static_cast<uint8_t>(c.r * 255), static_cast<uint8_t>(c.g * 255),
                                    static_cast<uint8_t>(c.b * 255), static_cast<uint8_t>(flatness * 255)},
                                   0,
                                   {}});
        }
        sheet.indices.insert(sheet.indices.end(), {base, base + 1, base + 2, base, base + 2, base + 3});
    };
    const Color rail = ColorOf("Rail"), clock = ColorOf("Clock");
    for (const float degrees : {-40.0f, -21.0f, 21.0f, 40.0f})
        add(std::to_string(ToInt(FenceAt(degrees * DegToRad) + 0.5f)), WallPlace(degrees), {}, 2.1f, 4, rail, 0.8f,
            0.5f);
    for (const StadiumPicture::Billboard& billboard : picture.billboards)
        add(billboard.text, WallPlace(billboard.degrees), {}, 2.1f, 9, clock, 0.8f, 0.5f);
    const auto& scores = picture.scores;
    const Matrix board = BoardPlace(boardDegrees);
    const float unit = BoardHeight / BoardGrid.y, letters = 88 * unit;
    const size_t played = std::max(scores[0].innings.size(), scores[1].innings.size());
    const size_t skipped = played > BoardInnings ? played - BoardInnings : 0;  // long matches push the first ones out
    for (int i = 0; i < BoardInnings; ++i) {
        add(std::to_string(static_cast<size_t>(i) + skipped + 1), board,
            OnBoard(440 + static_cast<float>(i) * 90, 66, 0.1f), letters, 80 * unit, Mix(ColorOf("Board"), rail, 0.55f),
            0.75f, 0.5f);
    }
    for (size_t row = 0; row < scores.size(); ++row) {
        const float y = 170 + static_cast<float>(row) * 130;
        add(scores[row].name, board, OnBoard(34, y, 0.1f), letters, 350 * unit, rail, 0.75f, 0);
        const auto& innings = scores[row].innings;
        for (size_t i = skipped; i < innings.size(); ++i) {
            if (innings[i].empty()) continue;
            add(innings[i], board, OnBoard(440 + static_cast<float>(i - skipped) * 90, y, 0.1f), letters, 76 * unit,
                clock, 0.75f, 0.5f);
        }
    }
    return sheet;
}
