#include "Script/Look/KitPattern.h"

#include "engine/render/Theme.h"

namespace {

constexpr float Lift = 0.0035f;  // metres above the cloth

// x: metres around the body from the front, towards his left; y: up from the hem.
using Outline = std::vector<Vec2>;

void AddBox(std::vector<Outline>& shapes, float left, float right, float low, float high) {
    shapes.push_back({{left, low}, {right, low}, {right, high}, {left, high}});
}

void AddClaws(std::vector<Outline>& shapes, float half, float height) {
    constexpr float Heights[] = {0.13f, 0.40f, 0.67f, 0.94f}, HalfThick = 0.075f, Shoulder = 0.52f;
    for (const float side : {half, -half})
        for (size_t i = 0; i < std::size(Heights); ++i) {
            const float middle = Heights[i] * height, thick = HalfThick * height, tip = i % 2 ? 0.22f : 0.12f;
            shapes.push_back({{side, middle - thick},
                              {side, middle + thick},
                              {side * Shoulder, middle + thick},
                              {side * tip, middle - thick * 0.4f},
                              {side * Shoulder, middle - thick}});
        }
}

void AddSpots(std::vector<Outline>& shapes, float half, const KitSurface& s, bool fine) {
    const int corners = fine ? 14 : 8, across = std::max(ToInt(half * 2 / (s.spot * 4.1f) + 0.5f), 1),
              rows = std::max(ToInt(s.height / (s.spot * 2.6f) + 0.5f), 1);
    for (int row = 0; row < rows; ++row)
        for (int i = 0; i < across; ++i) {
            const float part = (static_cast<float>(i) + (row % 2 ? 0.5f : 0)) / static_cast<float>(across);
            const Vec2 middle{(part * 2 - 1) * half,
                              s.height * (static_cast<float>(row) + 0.5f) / static_cast<float>(rows)};
            Outline& spot = shapes.emplace_back();
            for (int corner = 0; corner < corners; ++corner) {
                const float turn = 2 * Pi * static_cast<float>(corner) / static_cast<float>(corners);
                spot.push_back(middle + Vec2{Cos(turn), Sin(turn)} * s.spot);
            }
        }
}

void AddSpikes(std::vector<Outline>& shapes, float half, const KitSurface& s) {
    constexpr float Hem = 0.12f, Tip = 0.62f;
    AddBox(shapes, -half, half, 0, Hem * s.height);
    const float wide = 2 * half / static_cast<float>(s.teeth), low = (Hem - 0.01f) * s.height;
    for (int i = 0; i < s.teeth; ++i) {
        const float left = static_cast<float>(i) * wide - half;
        shapes.push_back({{left, low}, {left + wide, low}, {left + wide / 2, Tip * s.height}});
    }
}

std::vector<Outline> ShapesOf(eKitPattern pattern, const KitSurface& s, bool fine) {
    const float half = Pi * s.radius;
    std::vector<Outline> shapes;
    switch (pattern) {
    case eKitPattern::None: break;
    case eKitPattern::Hoops:
        for (const float low : {0.12f, 0.43f, 0.74f})
            AddBox(shapes, -half, half, low * s.height, (low + 0.14f) * s.height);
        break;
    case eKitPattern::Claws: AddClaws(shapes, half, s.height); break;
    case eKitPattern::Halves: AddBox(shapes, 0, half, 0, s.height); break;
    case eKitPattern::Spots: AddSpots(shapes, half, s, fine); break;
    case eKitPattern::Spikes: AddSpikes(shapes, half, s); break;
    }
    return shapes;
}

// What lies between two limits of x or y.
Outline Between(Outline shape, float Vec2::*axis, float from, float to) {
    for (const auto& [limit, side] : {std::pair(from, 1.0f), std::pair(to, -1.0f)}) {
        Outline kept;
        for (size_t i = 0; i < shape.size(); ++i) {
            const Vec2 a = shape[i], b = shape[(i + 1) % shape.size()];
            const float inA = (a.*axis - limit) * side, inB = (b.*axis - limit) * side;
            if (inA >= 0) kept.push_back(a);
            if (inA * inB < 0) kept.push_back(Mix(a, b, inA / (inA - inB)));
        }
        shape = std::move(kept);
    }
    return shape;
}

// A convex piece between two heights of the profile; x is now an angle.
void AddPiece(Solid& solid, const Outline& piece, Vec2 below, Vec2 above) {
    if (piece.size() < 3) return;
    const auto base = static_cast<uint32_t>(solid.at.size());
    const float slope = (below.x - above.x) / (above.y - below.y);
    for (const Vec2 p : piece) {
        const float radius = Mix(below.x, above.x, (p.y - below.y) / (above.y - below.y)) + Lift;
        solid.at.push_back({-radius * Sin(p.x), p.y, radius * Cos(p.x)});
        solid.normal.push_back(Vec3{-Sin(p.x), slope, Cos(p.x)}.Normalized());
    }
    const Vec3 first = solid.at[base];
    const bool outward = Dot(Cross(solid.at[base + 1] - first, solid.at[base + 2] - first), solid.normal[base]) > 0;
    for (uint32_t i = 1; i + 1 < piece.size(); ++i)
        solid.indices.insert(solid.indices.end(), {base, base + (outward ? i : i + 1), base + (outward ? i + 1 : i)});
}

float ContrastOf(Color a, Color b) {
    const auto light = [](Color c) {
        const auto linear = [](float part) {
            return part <= 0.03928f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f);
        };
        return 0.2126f * linear(c.r) + 0.7152f * linear(c.g) + 0.0722f * linear(c.b) + 0.05f;
    };
    return std::max(light(a), light(b)) / std::min(light(a), light(b));
}

}  // namespace

Solid MakeKitPattern(eKitPattern pattern, const KitSurface& surface, bool fine) {
    const float step = Pi / (fine ? 30 : 15);  // the flat shapes bend at every step
    Solid solid;
    for (Outline shape : ShapesOf(pattern, surface, fine)) {
        for (Vec2& p : shape) p = {p.x / surface.radius, p.y + surface.from};
        for (size_t i = 1; i < surface.profile.size(); ++i) {
            const Vec2 below = surface.profile[i - 1], above = surface.profile[i];
            if (above.y <= below.y) continue;
            const Outline slab = Between(shape, &Vec2::y, below.y, above.y);
            if (slab.size() < 3) continue;
            const auto [left, right] =
                std::minmax_element(slab.begin(), slab.end(), [](Vec2 a, Vec2 b) { return a.x < b.x; });
            for (float from = std::floor(left->x / step) * step; from < right->x; from += step)
                AddPiece(solid, Between(slab, &Vec2::x, from, from + step), below, above);
        }
    }
    return solid;
}

Color SecondColourOf(const ThemeKit& kit, Color first) {
    constexpr float Least = 1.6f;
    const Color second = ColorOf(kit.second), cream = ColorOf("Cream"), ink = ColorOf("Ink");
    if (ContrastOf(first, second) >= Least) return second;
    return ContrastOf(first, cream) >= Least ? cream : ink;
}

Color EmblemColourOn(Color first, Color second) {
    constexpr float Least = 3, LeastOfCream = 3.6f;
    if (ContrastOf(first, second) >= Least) return second;
    const Color cream = ColorOf("Cream");
    return ContrastOf(first, cream) >= LeastOfCream ? cream : ColorOf("Ink");
}
