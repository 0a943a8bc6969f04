#include "Script/Look/Park.h"

#include "engine/base/Random.h"
#include "engine/data/Sheet.h"
#include "engine/render/Drawing.h"
#include "engine/render/Theme.h"

#include "Script/Look/ParkPlan.h"

using namespace ParkPlan;

namespace {

constexpr float WallHeight = 2.6f, WallBehindHome = 1.8f;
constexpr float RowRise = 0.60f, RowDepth = 1.05f, SeatWidth = 0.70f, FullSeats = 0.88f;
constexpr float RoofTop = 15.4f, AwningStripe = 2.2f;
constexpr int SectionBends = 3;

float HeightOfWall(int k, int count) {
    if (k <= OutfieldBends) return WallHeight;
    return std::max(WallBehindHome, WallHeight - 0.16f * static_cast<float>(std::min(k - OutfieldBends, count - k)));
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
        const size_t before = closed ? (k + count - 1) % count : k > 0 ? k - 1 : 0;
        const Vec2 a = path[before], b = path[closed ? (k + 1) % count : std::min(k + 1, count - 1)];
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
        const Color wall = ColorOf("Wall"), rail = ColorOf("Rail");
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
        const auto inwards = [](float x) { return x > 0 ? 0.2f : x < 0 ? -0.2f : 0; };
        for (Vec2 base : {Vec2{Base, Base}, Vec2{-Base, Base}, Vec2{0, 2 * Base}}) {
            part.Add(Pillow({0.46f, 0.16f, 0.46f}, 0.35f, 10), ColorOf("Chalk"),
                     Matrix::Of({base.x - inwards(base.x), 0.05f, base.y}, Quat::Around(Axis::Up, 45)));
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

    void MakeBoard() {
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

}  // namespace

Mesh MakeClouds(eDayTime time, std::span<const Vec3> clouds) {  // two flat pills each, which face home
    constexpr float Away = 780;                                 // metres beyond home
    Mesher mesher;
    for (const Vec3 c : clouds)
        for (int row = 0; row < 2; ++row) {
            const Quat facing = Quat::Look({c.x, 0, Away});
            const float r = c.z * (row ? 0.099f : 0.11f), length = c.z * (row ? 0.42f : 0.8f),
                        x = row ? c.z * -0.12f : 0, y = c.y + (row ? c.z * 0.1375f : 0);
            std::vector<Vec2> pill;
            for (int k = 0; k < 26; ++k) {
                const float t = -Pi / 2 + Pi * static_cast<float>(k % 13) / 12 + (k < 13 ? 0 : Pi);
                pill.push_back({x + (k < 13 ? length / 2 : -length / 2) + r * Cos(t), y + r * Sin(t)});
            }
            Solid s;
            for (Vec2 p : pill) {
                s.at.push_back(Vec3{c.x, 0, Away} + facing * Vec3{p.x, p.y, 0});
                s.normal.push_back(facing * -Axis::Forward);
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
        if (std::ranges::count(names, park) > 0) return {ColorOf(row.Text("Seats")), ColorOf(row.Text("Awning"))};
    }
    return {ColorOf("Seat"), ColorOf("AwningRed")};
}

Park MakePark(eDayTime time, float boardDegrees, const ParkColours& colours) {
    return ParkBuilder(time, boardDegrees, colours).Build(time);
}
