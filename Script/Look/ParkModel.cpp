#include "Script/Look/ParkModel.h"

#include "engine/render/Theme.h"

#include "Script/Look/Props.h"

namespace {

constexpr float WallRadius = 3.6f, ModelRowDepth = 0.3f, ModelRowRise = 0.27f, ModelSeatWidth = 0.27f;
constexpr float LawnRadius = 4.45f;  // where trees and floodlights stand
constexpr float BehindHome = 270;    // degrees from x towards z
constexpr float StripeDegrees = 7.16f;

// By size.
constexpr int RowsOfSeats[] = {1, 2, 3, 4, 4};
constexpr float StandDegrees[] = {75.6f, 111.6f, 154.8f, 187.2f, 219.6f};

constexpr float Trees[] = {43, 56, 112, 126, 139}, TreesOfSmallParks[] = {4, 18, 169, 187, 202, 342};
constexpr float TreesBeyondRoad[] = {12, 19, 66, 72, 109, 115, 161, 168, 214, 222, 236, 304, 318, 326};
constexpr const char* Clothes[] = {"Crowd.0", "Crowd.2", "Crowd.4", "Crowd.0", "Crowd.5", "Crowd.8", "Sun"};
constexpr const char* Skins[] = {"Skin.0", "Skin.2", "Skin.3"};

Vec3 OnCircle(float radius, float degrees, float height = 0) {
    return {radius * Cos(degrees * DegToRad), height, radius * Sin(degrees * DegToRad)};
}
Matrix FacingOut(float radius, float degrees, float height = 0) {
    return Matrix::Of(OnCircle(radius, degrees, height), Quat::Around(Axis::Up, 90 - degrees));
}

class Builder {
public:
    Builder(const ParkModelOrder& order, const Matrix& place)
        : m_order(order), m_place(place), m_size(Clamp(order.size, 1, 5)), m_rows(RowsOfSeats[m_size - 1]),
          m_sweep(StandDegrees[m_size - 1]), m_from(BehindHome - m_sweep / 2),
          m_back(WallRadius + static_cast<float>(m_rows) * ModelRowDepth),
          m_top(0.3f + static_cast<float>(m_rows) * ModelRowRise) {
        m_ground.edge = 0;
        m_standing.edge = 0.12f;
    }

    ParkModel Build() {
        if (m_order.ringRoad) AddRingRoad();
        else AddPark();
        return {std::move(m_ground.mesh), std::move(m_standing.mesh)};
    }

private:
    void AddRingRoad() {
        AddProp(m_ground, {"RoadIsland", "", {}}, m_place);
        AddTrees(TreesBeyondRoad, 7.95f, 0.95f);
    }

    void AddPark() {
        AddProp(m_ground, {"Island", "", {}}, m_place);
        AddProp(m_ground, {"Field", "", {}}, m_place);
        Put("FieldWall", {});
        for (int row = 0; row < m_rows; ++row) AddSeats(row);
        Band({m_back, 0}, {m_back, m_top + 0.2f}, "Post");
        Band({m_back - 0.02f, m_top + 0.2f}, {m_back - 0.02f, m_top}, "Post");
        if (m_size > 1) AddAwning();
        else AddFlag(OnCircle(m_back + 0.1f, BehindHome), 1.9f, m_order.colour);
        if (m_size > 2) AddFloodlights();
        if (m_size > 3) AddTowers();
        AddTrees(Trees, LawnRadius, 0.8f);
        if (m_size < 3) AddTrees(TreesOfSmallParks, LawnRadius, 0.8f);
    }

    void Add(const Solid& solid, std::string_view colour, const Matrix& at = {}) {
        m_standing.Add(solid, ColorOf(colour), m_place * at);
    }
    void Put(const char* prop, const Matrix& at, const std::string& paint = "") {
        AddProp(m_standing, {prop, paint, {}}, m_place * at);
    }
    // A strip along the stand between two corners (radius, height).
    void Band(Vec2 a, Vec2 b, std::string_view colour) { Add(Lathe(std::array{a, b}, 48, m_from, m_sweep), colour); }

    void AddSeats(int row) {
        const float radius = WallRadius + static_cast<float>(row) * ModelRowDepth, middle = radius + ModelRowDepth / 2;
        const float height = 0.57f + static_cast<float>(row) * ModelRowRise;
        Band({radius, height}, {radius, 0}, "Seat");
        Band({radius + ModelRowDepth, height}, {radius, height}, "Step");
        for (const float end : {m_from, m_from + m_sweep})
            Add(Box({0.08f, height + 0.1f, 0.32f}), "Post", FacingOut(middle, end, (height + 0.1f) / 2));
        const Solid body = Limb(0.085f, 0.07f, 0.08f, 6), head = Ball(0.066f, 7);
        const int seats = ToInt(m_sweep * DegToRad * radius / ModelSeatWidth + 0.5f);
        for (int seat = 0; seat < seats; ++seat) {
            if ((seat * 7 + row * 3) % 9 == 0) continue;  // empty
            const float degrees = m_from + m_sweep * (static_cast<float>(seat) + 0.5f) / static_cast<float>(seats);
            Add(body, Clothes[(seat * 5 + row * 3 + seat / 4) % 7], FacingOut(middle, degrees, height + 0.05f));
            Add(head, Skins[(seat + row) % 3], FacingOut(middle, degrees, height + 0.25f));
        }
    }

    void AddAwning() {
        const int stripes = ToInt(m_sweep / StripeDegrees + 0.5f) | 1;  // odd: both ends have the club's colour
        const float each = m_sweep / static_cast<float>(stripes);
        const Vec2 front{m_back - 0.72f, m_top + 0.82f}, ridge{m_back + 0.12f, m_top + 1.22f};
        const Matrix scallop = Matrix::Of({}, {}, {front.x * each * DegToRad / 2, 0.2f, 0.03f});
        for (int i = 0; i < stripes; ++i) {
            const std::string colour = i % 2 ? "AwningCream" : m_order.colour;
            const float from = m_from + each * static_cast<float>(i);
            Add(Lathe(std::array{ridge, front}, 3, from, each), colour);
            Add(Lathe(std::array{ridge - Vec2{0, 0.2f}, ridge}, 3, from, each), colour);
            Add(Ball(1, 10), colour, FacingOut(front.x, from + each / 2, front.y - 0.02f) * scallop);
        }
        constexpr int Gaps = 8;
        for (int post = 0; post <= Gaps; ++post) {
            const float degrees = m_from + m_sweep * static_cast<float>(post) / Gaps;
            Add(Limb(0.045f, 0.045f, ridge.y - 0.1f, 6), "Post", FacingOut(m_back, degrees));
            if (post % 2 && (m_size > 2 || post == 3 || post == 5))
                AddFlag(OnCircle(m_back + 0.05f, degrees, ridge.y), 0.85f, post % 4 == 1 ? m_order.colour : "Sun");
        }
    }

    void AddFlag(Vec3 foot, float height, std::string_view colour) {
        Add(Limb(0.028f, 0.022f, height, 6), "Cream", Matrix::Of(foot));
        const Vec3 normal{0, 0.4f, 0.9f};
        Add({{{}, {0.62f, 0.17f, 0}, {0, 0.36f, 0}}, {normal, normal, normal}, {0, 1, 2}}, colour,
            Matrix::Of(foot + Axis::Up * (height - 0.38f)));
    }

    void AddFloodlights() {
        const float degrees = m_size > 4 ? 35 : 23.4f;  // the largest stand pushes them outwards
        for (const float at : {degrees, 180 - degrees}) Put("Floodlight", Matrix::Of(OnCircle(LawnRadius, at)));
    }

    void AddTowers() {
        for (const float end : {m_from, m_from + m_sweep}) {
            Add(Drum(0.52f, 0.48f, m_top + 1, 16), "Post", FacingOut(m_back - 0.5f, end));
            Put("TowerRoof", FacingOut(m_back - 0.5f, end, m_top + 1), m_order.colour);
        }
    }

    void AddTrees(std::span<const float> places, float radius, float leastSize) {
        for (size_t i = 0; i < places.size(); ++i) {
            const float size = leastSize + static_cast<float>(i % 3) * 0.16f;
            Put("Tree", Matrix::Of(OnCircle(radius, places[i]), {}, {size, size, size}), Format("Tree.{0}", i % 3));
        }
    }

    const ParkModelOrder& m_order;
    const Matrix m_place;
    const int m_size, m_rows;
    const float m_sweep, m_from;  // of the stand, degrees
    const float m_back, m_top;    // the stand's outer radius and its height
    Mesher m_ground, m_standing;
};

}  // namespace

ParkModel MakeParkModel(const ParkModelOrder& order, const Matrix& place) { return Builder(order, place).Build(); }
