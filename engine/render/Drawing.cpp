#include "engine/render/Drawing.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <string>

#include "engine/base/Runtime.h"
#include "engine/base/Text.h"
#include "engine/data/Sheet.h"

namespace engine {
namespace {

class PathReader {
public:
    PathReader(std::string_view text, float finest) : m_text(text), m_finest(finest) {}

    std::vector<std::vector<Vec2>> Read() {
        char command = 'M';
        while (Skip()) {
            if (std::isalpha(static_cast<unsigned char>(m_text[m_at]))) command = m_text[m_at++];
            const size_t before = m_at;
            Do(command);
            if (command == 'M') command = 'L';
            if (command == 'm') command = 'l';
            if (m_at == before && command != 'Z' && command != 'z') break;  // damaged
            if (command == 'Z' || command == 'z') {
                if (Skip() && !std::isalpha(static_cast<unsigned char>(m_text[m_at]))) break;
            }
        }
        return std::move(m_lines);
    }

private:
    bool Skip() {
        while (m_at < m_text.size() && (m_text[m_at] == ' ' || m_text[m_at] == ',')) ++m_at;
        return m_at < m_text.size();
    }
    float Number() {
        Skip();
        if (m_at < m_text.size() && m_text[m_at] == '+') ++m_at;
        float value = 0;
        const auto [end, error] = std::from_chars(m_text.data() + m_at, m_text.data() + m_text.size(), value);
        if (error == std::errc{}) m_at = static_cast<size_t>(end - m_text.data());
        return value;
    }
    float Flag() {  // may stand without a gap
        Skip();
        return m_at < m_text.size() ? static_cast<float>(m_text[m_at++] - '0') : 0;
    }
    Vec2 Point(bool relative) {
        const float x = Number(), y = Number();
        return relative ? m_pen + Vec2{x, y} : Vec2{x, y};
    }
    void To(Vec2 p) {
        if (m_lines.empty() || m_fresh) m_lines.push_back({m_pen});
        m_fresh = false;
        m_lines.back().push_back(p);
        m_pen = p;
    }
    void Curve(Vec2 a, Vec2 b, Vec2 end) {
        const Vec2 start = m_pen;
        const float length = Distance(start, a) + Distance(a, b) + Distance(b, end);
        const int steps = Clamp(ToInt(std::sqrt(length / m_finest) * 1.2f), 4, 40);
        for (int k = 1; k <= steps; ++k) {
            const float t = static_cast<float>(k) / static_cast<float>(steps), s = 1 - t;
            To(start * (s * s * s) + a * (3 * s * s * t) + b * (3 * s * t * t) + end * (t * t * t));
        }
        m_handle = b;
    }
    void Arc(float rx, float ry, float degrees, bool large, bool sweep, Vec2 end) {
        const Vec2 start = m_pen;
        const float c = Cos(degrees * DegToRad), s = Sin(degrees * DegToRad);
        const Vec2 half = (start - end) * 0.5f;
        const float x = c * half.x + s * half.y, y = -s * half.x + c * half.y;
        rx = Abs(rx);
        ry = Abs(ry);
        if (rx < 1e-6f || ry < 1e-6f) return To(end);
        const float over = x * x / (rx * rx) + y * y / (ry * ry);
        if (over > 1) {
            rx *= Sqrt(over);
            ry *= Sqrt(over);
        }
        const float below = rx * rx * y * y + ry * ry * x * x;
        float k = below < 1e-9f ? 0 : Sqrt(std::max(0.0f, rx * rx * ry * ry / below - 1));
        if (large == sweep) k = -k;
        const float cx = k * rx * y / ry, cy = -k * ry * x / rx;
        const Vec2 center = Vec2{c * cx - s * cy, s * cx + c * cy} + (start + end) * 0.5f;
        const float from = Atan2((y - cy) / ry, (x - cx) / rx);
        float turn = Atan2((-y - cy) / ry, (-x - cx) / rx) - from;
        if (sweep && turn < 0) turn += 2 * Pi;
        if (!sweep && turn > 0) turn -= 2 * Pi;
        const int steps = Clamp(ToInt(Abs(turn) * std::sqrt(std::max(rx, ry) / m_finest)), 4, 64);
        for (int i = 1; i <= steps; ++i) {
            const float t = from + turn * static_cast<float>(i) / static_cast<float>(steps);
            To(center + Vec2{c * rx * Cos(t) - s * ry * Sin(t), s * rx * Cos(t) + c * ry * Sin(t)});
        }
        m_pen = end;
    }
    void Do(char command) {
        const bool r = command >= 'a';  // relative to the pen
        const Vec2 mirrored = m_pen * 2 - m_handle;
        switch (command) {
        case 'M':
        case 'm':
            m_start = m_pen = Point(r);
            m_fresh = true;
            break;
        case 'L':
        case 'l': To(Point(r)); break;
        case 'H':
        case 'h': To({Number() + (r ? m_pen.x : 0), m_pen.y}); break;
        case 'V':
        case 'v': To({m_pen.x, Number() + (r ? m_pen.y : 0)}); break;
        case 'C':
        case 'c': {
            const Vec2 a = Point(r), b = Point(r), end = Point(r);
            Curve(a, b, end);
            return;
        }
        case 'S':
        case 's': {
            const Vec2 b = Point(r), end = Point(r);
            Curve(mirrored, b, end);
            return;
        }
        case 'Q':
        case 'q':
        case 'T':
        case 't': {
            const Vec2 a = command == 'Q' || command == 'q' ? Point(r) : mirrored, end = Point(r);
            Curve(Mix(m_pen, a, 2.0f / 3), Mix(end, a, 2.0f / 3), end);
            m_handle = a;
            return;
        }
        case 'A':
        case 'a': {
            const float rx = Number(), ry = Number(), turn = Number();
            const bool large = Flag() > 0, sweep = Flag() > 0;
            Arc(rx, ry, turn, large, sweep, Point(r));
            break;
        }
        case 'Z':
        case 'z':
            if (!m_lines.empty() && !m_fresh) To(m_start);
            m_fresh = true;
            break;
        default: m_at = m_text.size(); break;
        }
        m_handle = m_pen;
    }

    std::string_view m_text;
    size_t m_at = 0;
    float m_finest;
    std::vector<std::vector<Vec2>> m_lines;
    Vec2 m_pen, m_start, m_handle;
    bool m_fresh = true;
};

float DistanceTo(Vec2 p, Vec2 a, Vec2 b) {
    const Vec2 way = b - a;
    const float length = way.LengthSquared();
    const float t = length < 1e-9f ? 0 : Clamp01(Dot(p - a, way) / length);
    return Distance(p, a + way * t);
}

// Parts of each pixel that lie inside, by the non-zero rule: exact across, five rows down.
void Cover(const DrawingStep& step, float scale, int margin, int side, std::vector<float>& cover) {
    constexpr int rows = 5;
    struct Cross {
        float x;
        int way;
    };
    std::vector<Cross> crossings;
    for (int y = 0; y < side * rows; ++y) {
        const float at = ((static_cast<float>(y) + 0.5f) / rows - static_cast<float>(margin)) / scale;
        crossings.clear();
        for (const auto& line : step.outline)
            for (size_t i = 0; i < line.size(); ++i) {
                const Vec2 a = line[i], b = line[(i + 1) % line.size()];
                if ((a.y <= at) == (b.y <= at)) continue;
                crossings.push_back(
                    {(a.x + (b.x - a.x) * (at - a.y) / (b.y - a.y)) * scale + static_cast<float>(margin),
                     a.y < b.y ? 1 : -1});
            }
        std::sort(crossings.begin(), crossings.end(), [](const Cross& a, const Cross& b) { return a.x < b.x; });
        int inside = 0;
        for (size_t i = 0; i + 1 < crossings.size(); ++i) {
            inside += crossings[i].way;
            if (!inside) continue;
            const float from = std::max(crossings[i].x, 0.0f),
                        to = std::min(crossings[i + 1].x, static_cast<float>(side));
            for (int x = ToInt(from); static_cast<float>(x) < to; ++x) {
                const float part = std::min(to, static_cast<float>(x + 1)) - std::max(from, static_cast<float>(x));
                cover[static_cast<size_t>(y / rows * side + x)] += part / rows;
            }
        }
    }
}

void Trace(const DrawingStep& step, float scale, int margin, int side, std::vector<float>& cover) {
    const float half = step.width * scale / 2;
    for (const auto& line : step.outline)
        for (size_t i = 0; i + 1 < line.size(); ++i) {
            const Vec2 shift{static_cast<float>(margin), static_cast<float>(margin)};
            const Vec2 a = line[i] * scale + shift, b = line[i + 1] * scale + shift;
            const int left = std::max(ToInt(std::min(a.x, b.x) - half - 1), 0),
                      right = std::min(ToInt(std::max(a.x, b.x) + half + 2), side);
            const int top = std::max(ToInt(std::min(a.y, b.y) - half - 1), 0),
                      bottom = std::min(ToInt(std::max(a.y, b.y) + half + 2), side);
            for (int y = top; y < bottom; ++y)
                for (int x = left; x < right; ++x) {
                    const float d = DistanceTo({static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f}, a, b);
                    float& c = cover[static_cast<size_t>(y * side + x)];
                    c = std::max(c, Clamp01(half - d + 0.5f));
                }
        }
}

using Drawings = std::unordered_map<std::string, Drawing>;

// A grid of 32, or of the number after the name: "lantern/48".
std::shared_ptr<const Drawings> ReadDrawings(const Content& content) {
    auto drawings = std::make_shared<Drawings>();
    for (const char* file : {"Icons.tsv", "Drawings.tsv"})
        for (const Sheet::Row& row : Sheet(content, file)) {
            const auto name = Split(row.Text("Icon"), '/');
            Drawing& drawing = (*drawings)[std::string(name.front())];
            if (name.size() > 1) drawing.grid = static_cast<float>(ReadFloat(name[1]).value_or(32));
            if (!drawing.Add(row.Text("Kind"), row.Number("Width"), row.Text("Shape")))
                row.Complain("the shape can't be read");
        }
    return drawings;
}

}  // namespace

std::vector<std::vector<Vec2>> Contours(std::string_view path, float finest) { return PathReader(path, finest).Read(); }

bool Drawing::Add(std::string_view kind, float width, std::string_view shape) {
    DrawingStep step;
    if (kind == "Fill") step.kind = DrawingStep::Fill;
    else if (kind == "Line") step.kind = DrawingStep::Line;
    else if (kind == "CutFill") step.kind = DrawingStep::CutFill;
    else if (kind == "CutLine") step.kind = DrawingStep::CutLine;
    else return false;
    step.width = width;
    std::vector<float> n;  // the numbers, from n[1] on
    for (std::string_view cell : Split(shape, ' ')) n.push_back(static_cast<float>(ReadFloat(cell).value_or(0)));
    if (shape.starts_with("circle") && n.size() >= 4) {
        auto& ring = step.outline.emplace_back();
        for (int k = 0; k <= 48; ++k)
            ring.push_back({n[1] + n[3] * Cos(static_cast<float>(k) * Pi / 24),
                            n[2] + n[3] * Sin(static_cast<float>(k) * Pi / 24)});
    } else if (shape.starts_with("box") && n.size() >= 6) {
        const float r = std::min({n[5], n[3] / 2, n[4] / 2}), turn = n.size() > 6 ? n[6] * DegToRad : 0;
        const Vec2 middle = n.size() > 8 ? Vec2{n[7], n[8]} : Vec2{n[1] + n[3] / 2, n[2] + n[4] / 2};
        auto& ring = step.outline.emplace_back();
        for (int corner = 0; corner < 4; ++corner)
            for (int k = 0; k <= 6; ++k) {
                const float a = (static_cast<float>(corner) + static_cast<float>(k) / 6) * Pi / 2;
                const float x = (corner == 0 || corner == 3 ? n[1] + n[3] - r : n[1] + r) + r * Cos(a) - middle.x;
                const float y = (corner < 2 ? n[2] + n[4] - r : n[2] + r) + r * Sin(a) - middle.y;
                ring.push_back(middle + Vec2{x * Cos(turn) - y * Sin(turn), x * Sin(turn) + y * Cos(turn)});
            }
        ring.push_back(ring.front());
    } else {
        step.outline = Contours(shape);
    }
    if (step.outline.empty()) return false;
    if (step.kind == DrawingStep::Fill && width > 0) {  // a line along its edge rounds the corners
        m_steps.push_back(step);
        step.kind = DrawingStep::Line;
    }
    m_steps.push_back(std::move(step));
    return true;
}

std::vector<uint8_t> Drawing::Draw(int pixels, int margin) const {
    const int side = pixels + 2 * margin;
    const float scale = static_cast<float>(pixels) / grid;
    std::vector<float> sum(static_cast<size_t>(side * side)), cover(sum.size());
    for (const DrawingStep& step : m_steps) {
        std::fill(cover.begin(), cover.end(), 0.0f);
        const bool lines = step.kind == DrawingStep::Line || step.kind == DrawingStep::CutLine;
        lines ? Trace(step, scale, margin, side, cover) : Cover(step, scale, margin, side, cover);
        const bool cut = step.kind == DrawingStep::CutFill || step.kind == DrawingStep::CutLine;
        for (size_t i = 0; i < sum.size(); ++i)
            sum[i] = cut ? sum[i] * (1 - Clamp01(cover[i])) : sum[i] + (1 - sum[i]) * Clamp01(cover[i]);
    }
    std::vector<uint8_t> bytes(sum.size());
    for (size_t i = 0; i < sum.size(); ++i) bytes[i] = static_cast<uint8_t>(sum[i] * 255 + 0.5f);
    return bytes;
}

const Drawing* FindDrawing(std::string_view name) {
    const Content& content = Runtime::Current().GetContent();
    const auto drawings = content.Share<Drawings>("Icons", [&] { return ReadDrawings(content); });
    const auto drawing = drawings->find(std::string(name));
    return drawing == drawings->end() ? nullptr : &drawing->second;  // lives with the content
}

std::vector<int> Triangulate(const std::vector<Vec2>& outline) {
    std::vector<int> left, triangles;
    float area = 0;
    const auto count = static_cast<int>(outline.size());
    const auto at = [&](int i) { return outline[static_cast<size_t>(i)]; };
    const auto cross = [](Vec2 a, Vec2 b, Vec2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); };
    for (int i = 0; i < count; ++i) {
        const Vec2 a = at(i), b = at((i + 1) % count);
        area += a.x * b.y - b.x * a.y;
    }
    for (int i = 0; i < count; ++i) left.push_back(area >= 0 ? i : count - 1 - i);
    size_t i = 0, misses = 0;
    while (left.size() > 2 && misses <= left.size()) {  // cuts off one ear after the other
        const size_t n = left.size();
        const int a = left[(i + n - 1) % n], b = left[i % n], c = left[(i + 1) % n];
        bool ear = cross(at(a), at(b), at(c)) >= 0;
        for (size_t k = 0; ear && k < n; ++k) {
            const int p = left[k];
            if (p == a || p == b || p == c) continue;
            const Vec2 q = at(p);
            ear = !(cross(at(a), at(b), q) > 0 && cross(at(b), at(c), q) > 0 && cross(at(c), at(a), q) >= 0);
        }
        if (ear) {
            triangles.insert(triangles.end(), {a, b, c});
            left.erase(left.begin() + static_cast<std::ptrdiff_t>(i % n));
            misses = 0;
        } else {
            ++i;
            ++misses;
        }
        if (!left.empty()) i %= left.size();
    }
    return triangles;
}

}  // namespace engine
