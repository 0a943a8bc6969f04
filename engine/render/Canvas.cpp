#include "engine/render/Canvas.h"

#include <array>

#include "engine/base/Log.h"
#include "engine/base/Runtime.h"
#include "engine/base/Text.h"
#include "engine/render/Drawing.h"

namespace engine {
namespace {

constexpr int AtlasSize = 2048, Blank = 4;  // a white corner serves all that has no picture
constexpr float Everywhere = 1e5f;          // half size of a box that clips nothing

// `box` holds Vertex::localX to halfY, `form` holds radius to manner.
const char* const Source = R"(
#ifdef VERTEX
layout(location = 0) in vec4 placeAndPart;
layout(location = 1) in vec4 box;
layout(location = 2) in vec4 form;
layout(location = 3) in vec4 color;
layout(location = 4) in float grey;
uniform vec2 screen;
link vec2 part; link vec4 vBox; link vec4 vForm; link vec4 vColor; link float vGrey;
void main() {
    part = placeAndPart.zw; vBox = box; vForm = form; vColor = color; vGrey = grey;
    gl_Position = vec4(placeAndPart.x * 2.0 / screen.x - 1.0, 1.0 - placeAndPart.y * 2.0 / screen.y, 0.0, 1.0);
}
#else
link vec2 part; link vec4 vBox; link vec4 vForm; link vec4 vColor; link float vGrey;
uniform sampler2D map;
void main() {
    vec2 q = abs(vBox.xy) - vBox.zw + vForm.x;
    float d = length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - vForm.x;
    if (vForm.y > 0.0) d = abs(d) - vForm.y * 0.5;
    float cover = clamp(0.5 - d * vForm.z, 0.0, 1.0);
    pixel = texture(map, part);
    if (vForm.w < 0.0) pixel.rgb /= max(pixel.a, 0.004);  // render targets hold their colours multiplied by alpha
    pixel *= vColor;
    pixel.rgb = mix(pixel.rgb, vec3(dot(pixel.rgb, vec3(0.3, 0.59, 0.11))), vGrey);
    pixel.a *= vForm.w > 0.0 ? cover * cover * (3.0 - 2.0 * cover) : cover;
}
#endif
)";

const VertexForm Form{{{VertexField::Float, 4, 0},
                       {VertexField::Float, 4, 16},
                       {VertexField::Float, 4, 32},
                       {VertexField::Unit, 4, 48},
                       {VertexField::Float, 1, 52}},
                      56};

uint8_t Byte(float part) { return static_cast<uint8_t>(Clamp01(part) * 255 + 0.5f); }

// Sizes near each other share one drawing, so that a growing text doesn't fill the atlas.
int DrawnSize(float pixels) {
    constexpr float Half = 0.49f;  // a size such as 16.5 is the same in all lines, whatever the last digit rounds to
    const int size = std::max(ToInt(pixels + Half), 4);
    const int step = size <= 48 ? 1 : size <= 96 ? 4 : 16;
    return (size + step - 1) / step * step;
}

}  // namespace

Canvas::Canvas(Device& device) : m_device(device) {
    m_shader = device.MakeShader("Canvas", Source);
    m_atlas = device.MakeTexture(AtlasSize, AtlasSize, nullptr);
    m_vertices = device.MakeBuffer({});
    m_indices = device.MakeBuffer({}, true);
    const std::vector<std::byte> white(Blank * Blank * 4, std::byte{255});
    device.WriteTexture(m_atlas, 0, 0, Blank, Blank, white.data());
    m_shelfX = Blank;
    m_shelfHeight = Blank;
    m_texture = m_atlas;
    m_states.emplace_back();
}

Canvas::~Canvas() {
    for (const auto& [texture, held] : m_images) m_device.FreeTexture(held.id);
    m_device.FreeTexture(m_atlas);
    m_device.FreeBuffer(m_vertices);
    m_device.FreeBuffer(m_indices);
}

void Canvas::SetSize(int across, int down) {
    m_pixelsAcross = across;
    m_pixelsDown = down;
    m_scale = static_cast<float>(down) / Height;
    m_width = static_cast<float>(across) / m_scale;
    m_states.assign(1, {});
    m_states.back().xx = m_states.back().yy = m_scale;
    m_texture = m_atlas;
    const float screen[] = {static_cast<float>(across), static_cast<float>(down)};
    const ShaderValue values[] = {{"screen", screen, 2}};
    m_device.Set(m_shader, values);
}

void Canvas::Begin(int across, int down) {
    SetSize(across, down);
    for (auto i = m_images.begin(); i != m_images.end();) {
        if (!i->second.texture.expired()) {
            ++i;
            continue;
        }
        m_device.FreeTexture(i->second.id);
        i = m_images.erase(i);
    }
}

void Canvas::End() {
    Flush();
    m_device.Clip(nullptr);
}

void Canvas::PaintAside(uint32_t target, int across, int down, const std::function<void()>& paint) {
    Flush();
    const std::vector<State> states = m_states;
    const int windowAcross = m_pixelsAcross, windowDown = m_pixelsDown;
    const Color transparent{0, 0, 0, 0};
    m_device.Begin(m_target = target, across, down, &transparent);
    SetSize(across, down);
    try {
        paint();
    } catch (const std::exception& e) {
        LogException(e);  // the window must still be finished
    }
    Flush();
    m_device.End(target, 0, 0);
    m_device.Begin(m_target = 0, windowAcross, windowDown, nullptr);
    SetSize(windowAcross, windowDown);
    m_states = states;
    ApplyClip();
}

void Canvas::BeginSolids() {
    Flush();
    m_device.Begin(m_target, m_pixelsAcross, m_pixelsDown, nullptr);
    ApplyClip();
}

void Canvas::Flush() {
    if (m_order.empty()) return;
    m_device.WriteBuffer(m_vertices, AsBytes(m_batch));
    m_device.WriteBuffer(m_indices, AsBytes(m_order));
    DrawCall call;
    call.shader = m_shader;
    call.vertices = m_vertices;
    call.indices = m_indices;
    call.texture = m_texture;
    call.form = &Form;
    call.count = static_cast<int>(m_order.size());
    call.blend = Blend::Alpha;
    call.depthTest = call.depthWrite = false;
    call.twoSided = true;
    m_device.Draw(call);
    m_batch.clear();
    m_order.clear();
}

void Canvas::Use(uint32_t texture) {
    if (texture == m_texture) return;
    Flush();
    m_texture = texture;
}

Vec2 Canvas::Place(Vec2 p) const {
    const State& s = m_states.back();
    return {s.xx * p.x + s.yx * p.y + s.dx, s.xy * p.x + s.yy * p.y + s.dy};
}
float Canvas::Zoom() const {
    const State& s = m_states.back();
    return Sqrt(Abs(s.xx * s.yy - s.xy * s.yx));
}

void Canvas::PushClip(Rect r) {
    State next = m_states.back();
    Rect pixels{r.x * m_scale, r.y * m_scale, r.width * m_scale, r.height * m_scale};
    if (next.clipped) {  // within the one before
        const float right = std::min(pixels.x + pixels.width, next.clip.x + next.clip.width);
        const float bottom = std::min(pixels.y + pixels.height, next.clip.y + next.clip.height);
        pixels.x = std::max(pixels.x, next.clip.x);
        pixels.y = std::max(pixels.y, next.clip.y);
        pixels.width = std::max(right - pixels.x, 0.0f);
        pixels.height = std::max(bottom - pixels.y, 0.0f);
    }
    next.clip = pixels;
    next.clipped = true;
    Flush();
    m_states.push_back(next);
    ApplyClip();
}

void Canvas::PushPlace(Vec2 move, float scale, float degrees, Vec2 pivot) {
    const State& s = m_states.back();
    State next = s;
    const float c = Cos(degrees * DegToRad) * scale, n = Sin(degrees * DegToRad) * scale;
    next.xx = s.xx * c + s.yx * n;
    next.xy = s.xy * c + s.yy * n;
    next.yx = s.yx * c - s.xx * n;
    next.yy = s.yy * c - s.xy * n;
    const Vec2 start = move + pivot - Vec2{c * pivot.x - n * pivot.y, n * pivot.x + c * pivot.y};
    const Vec2 to = Place(start);
    next.dx = to.x;
    next.dy = to.y;
    m_states.push_back(next);
}

void Canvas::PushFade(float alpha) {
    State next = m_states.back();
    next.fade *= alpha;
    m_states.push_back(next);
}

void Canvas::SetGrey(float amount, float brightness) {
    m_states.back().grey = amount;
    m_states.back().brightness = brightness;
}

void Canvas::Pop() {
    if (m_states.size() < 2) return;
    const State ended = m_states.back();
    const State& now = m_states[m_states.size() - 2];
    const bool clipChanges = ended.clipped != now.clipped || !(ended.clip == now.clip);
    if (clipChanges) Flush();
    m_states.pop_back();
    if (clipChanges) ApplyClip();
}

void Canvas::ApplyClip() { m_device.Clip(m_states.back().clipped ? &m_states.back().clip : nullptr); }

Canvas::Vertex Canvas::At(Vec2 p, Color c) const {
    const Vec2 q = Place(p);
    constexpr float white = 0.5f * Blank / AtlasSize;
    const State& state = m_states.back();
    const auto shade = [&](float channel) { return Byte(channel * state.brightness); };
    return {.x = q.x,
            .y = q.y,
            .u = white,
            .v = white,
            .localX = 0,
            .localY = 0,
            .halfX = Everywhere,
            .halfY = Everywhere,
            .radius = 0,
            .line = 0,
            .sharp = 1,
            .manner = 0,
            .r = shade(c.r),
            .g = shade(c.g),
            .b = shade(c.b),
            .a = Byte(c.a * state.fade),
            .grey = state.grey};
}

void Canvas::Triangles(std::span<const Vertex> corners, std::span<const int> indices) {
    const auto start = static_cast<uint32_t>(m_batch.size());
    m_batch.insert(m_batch.end(), corners.begin(), corners.end());
    for (int i : indices) m_order.push_back(start + static_cast<uint32_t>(i));
}

constexpr int QuadOrder[] = {0, 1, 2, 0, 2, 3};

void Canvas::Box(Rect r, float radius, float line, float soft, Color top, Color bottom) {
    if (r.width <= 0 || r.height <= 0) return;
    Use(m_atlas);
    const float sharp = soft > 0 ? 0.5f / soft : Zoom(), edge = line / 2 + (soft > 0 ? soft : 1 / sharp);
    const Vec2 half{r.width / 2, r.height / 2}, center = r.Center();
    std::array<Vertex, 4> corners;
    for (size_t i = 0; i < 4; ++i) {
        const Vec2 local{(half.x + edge) * (i == 1 || i == 2 ? 1.0f : -1.0f), (half.y + edge) * (i > 1 ? 1.0f : -1.0f)};
        Vertex& v = corners[i] = At(center + local, i > 1 ? bottom : top);
        v.localX = local.x;
        v.localY = local.y;
        v.halfX = half.x;
        v.halfY = half.y;
        v.radius = std::min({radius, half.x, half.y});
        v.line = line;
        v.sharp = sharp;
        v.manner = soft > 0 ? 1 : 0;
    }
    Triangles(corners, QuadOrder);
}

void Canvas::FillRounded(Rect r, float radius, Color color) { Box(r, radius, 0, 0, color, color); }
void Canvas::FillRounded(Rect r, float radius, Color top, Color bottom) { Box(r, radius, 0, 0, top, bottom); }
void Canvas::Frame(Rect r, float radius, float width, Color color) { Box(r, radius, width, 0, color, color); }
void Canvas::SoftShadow(Rect r, float radius, float down, float blur, Color color) {
    Box({r.x, r.y + down, r.width, r.height}, radius + blur / 2, 0, blur, color, color);
}
void Canvas::Disc(Vec2 c, float radius, Color color) {
    FillRounded({c.x - radius, c.y - radius, 2 * radius, 2 * radius}, radius, color);
}
void Canvas::Ring(Vec2 c, float radius, float width, Color color) {
    Frame({c.x - radius, c.y - radius, 2 * radius, 2 * radius}, radius, width, color);
}

void Canvas::Arc(Vec2 center, float radius, float width, float from, float to, Color color) {
    const int steps = std::max(ToInt(Abs(to - from) / 6), 2);
    std::vector<Vec2> points;
    for (int k = 0; k <= steps; ++k) {
        const float a = (from + (to - from) * static_cast<float>(k) / static_cast<float>(steps)) * DegToRad;
        points.push_back(center + Vec2{Sin(a), -Cos(a)} * radius);
    }
    Line(points, width, color);
}

void Canvas::Polygon(std::span<const Vec2> outline, Color color) {
    if (outline.size() < 3) return;
    Use(m_atlas);
    const std::vector<Vec2> points(outline.begin(), outline.end());
    float area = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        const Vec2 a = points[i], b = points[(i + 1) % points.size()];
        area += a.x * b.y - b.x * a.y;
    }
    const float fringe = 0.5f / Zoom() * (area > 0 ? 1.0f : -1.0f);
    std::vector<Vertex> corners;
    std::vector<int> order = Triangulate(points);
    for (int& i : order) i *= 2;
    const auto count = static_cast<int>(points.size());
    for (int i = 0; i < count; ++i) {  // a soft edge half a pixel to both sides
        const Vec2 before = points[static_cast<size_t>((i + count - 1) % count)], p = points[static_cast<size_t>(i)],
                   after = points[static_cast<size_t>((i + 1) % count)];
        const Vec2 a = (p - before).Normalized(), b = (after - p).Normalized();
        Vec2 out = Vec2{a.y, -a.x} + Vec2{b.y, -b.x};
        out = out * (1 / std::max(out.LengthSquared() / 2, 0.25f)) * fringe;
        corners.push_back(At(p - out, color));
        corners.push_back(At(p + out, color.WithAlpha(0)));
        const int next = (i + 1) % count;
        order.insert(order.end(), {2 * i, 2 * i + 1, 2 * next + 1, 2 * i, 2 * next + 1, 2 * next});
    }
    Triangles(corners, order);
}

void Canvas::Ribbon(std::span<const RibbonPoint> points) {
    if (points.size() < 2) return;
    Use(m_atlas);
    const float fringe = 0.5f / Zoom();
    std::vector<Vertex> corners;
    std::vector<int> order;
    Vec2 side;
    for (size_t i = 0; i < points.size(); ++i) {
        const RibbonPoint& p = points[i];
        const Vec2 a = i ? (p.at - points[i - 1].at).Normalized() : Vec2{},
                   b = i + 1 < points.size() ? (points[i + 1].at - p.at).Normalized() : Vec2{};
        const Vec2 way = a + b;
        if (way.LengthSquared() > 1e-4f) {
            side = Vec2{-way.y, way.x}.Normalized();
            if (i && i + 1 < points.size())
                side = side * (1 / std::max(Dot(side, Vec2{-a.y, a.x}), 0.4f));  // keeps its width in bends
        }
        const float inner = std::max(p.half - fringe, 0.0f), outer = p.half + fringe;
        corners.push_back(At(p.at - side * outer, p.color.WithAlpha(0)));
        corners.push_back(At(p.at - side * inner, p.color));
        corners.push_back(At(p.at + side * inner, p.color));
        corners.push_back(At(p.at + side * outer, p.color.WithAlpha(0)));
        if (!i) continue;
        const int n = static_cast<int>(i) * 4;
        for (int k = 0; k < 3; ++k)
            order.insert(order.end(), {n - 4 + k, n - 3 + k, n + 1 + k, n - 4 + k, n + 1 + k, n + k});
    }
    Triangles(corners, order);
}

void Canvas::Line(std::span<const Vec2> points, float width, Color color, bool closed) {
    std::vector<RibbonPoint> ribbon;
    for (Vec2 p : points) ribbon.push_back({p, width / 2, color});
    if (ribbon.size() < 2) return;
    if (closed) {  // starts in the middle of its first side
        const Vec2 middle = Mix(points[0], points[1], 0.5f);
        std::rotate(ribbon.begin(), ribbon.begin() + 1, ribbon.end());
        ribbon.insert(ribbon.begin(), {middle, width / 2, color});
        ribbon.push_back({middle, width / 2, color});
        return Ribbon(ribbon);
    }
    const auto cap = [&](Vec2 end, Vec2 before, bool last) {  // half a disc, as narrowing steps
        const Vec2 way = (end - before).Normalized();
        constexpr int steps = 5;
        std::vector<RibbonPoint> round;
        for (int k = 1; k <= steps; ++k) {
            const float t = static_cast<float>(k) / steps * Pi / 2;
            round.push_back({end + way * (width / 2 * Sin(t)), width / 2 * Cos(t), color});
        }
        if (last) ribbon.insert(ribbon.end(), round.begin(), round.end());
        else ribbon.insert(ribbon.begin(), round.rbegin(), round.rend());
    };
    cap(points.back(), points[points.size() - 2], true);
    cap(points[0], points[1], false);
    Ribbon(ribbon);
}

void Canvas::Dots(Vec2 from, Vec2 to, float width, float step, Color color) {
    const float length = Distance(from, to);
    const Vec2 way = (to - from).Normalized();
    for (float at = 0; at < length && step > 0; at += step) Disc(from + way * at, width / 2, color);
}

void Canvas::Quad(const Vec2 (&corners)[4], Rect part, uint32_t texture, Color color, float radius, Vec2 half) {
    Use(texture);
    std::array<Vertex, 4> list;
    for (size_t i = 0; i < 4; ++i) {
        const bool right = i == 1 || i == 2, low = i > 1;
        Vertex& v = list[i] = At(corners[i], color);
        v.u = part.x + (right ? part.width : 0);
        v.v = part.y + (low ? part.height : 0);
        if (radius > 0) {
            v.localX = right ? half.x : -half.x;
            v.localY = low ? half.y : -half.y;
            v.halfX = half.x;
            v.halfY = half.y;
            v.radius = std::min({radius, half.x, half.y});
            v.sharp = Zoom();
        }
    }
    Triangles(list, QuadOrder);
}

void Canvas::Picture(uint32_t texture, Rect r, Color tint, float radius, Rect part) {
    const Vec2 corners[] = {{r.x, r.y}, {r.x + r.width, r.y}, {r.x + r.width, r.y + r.height}, {r.x, r.y + r.height}};
    Quad(corners, part, texture, tint, radius, {r.width / 2, r.height / 2});
}

void Canvas::Painted(uint32_t texture, Rect r, Rect part, const PaintedStyle& style) {
    if (style.mirrorX) part = {part.x + part.width, part.y, -part.width, part.height};
    if (!style.mirrorY) part = {part.x, part.y + part.height, part.width, -part.height};  // targets lie bottom up
    Picture(texture, r, style.tint, style.radius, part);
    for (Vertex& corner : std::span(m_batch).last(4)) corner.manner = -1;
}

void Canvas::Image(const std::shared_ptr<const Texture>& texture, Rect r, Color tint, float radius, Rect part) {
    if (!texture || texture->rgba.empty()) return;
    auto held = m_images.find(texture.get());
    if (held != m_images.end() && held->second.texture.lock() != texture) {
        m_device.FreeTexture(held->second.id);
        m_images.erase(held);
        held = m_images.end();
    }
    if (held == m_images.end()) {
        held = m_images
                   .emplace(texture.get(), Held{texture, m_device.MakeTexture(texture->width, texture->height,
                                                                              texture->rgba.data(), true)})
                   .first;
    }
    Picture(held->second.id, r, tint, radius, part);
}

const Canvas::Cell* Canvas::Store(const std::string& key, int width, int height, const std::vector<uint8_t>& cover,
                                  float left, float baseline) {
    // An empty line all round: drawn larger or smaller, a cell takes in a part of what lies beside it.
    const int fullWidth = width + 2, fullHeight = height + 2;
    if (width <= 0 || height <= 0 || fullWidth > AtlasSize || fullHeight > AtlasSize - Blank) return nullptr;
    if (m_shelfX + fullWidth > AtlasSize) {
        m_shelfX = 0;
        m_shelfY += m_shelfHeight;
        m_shelfHeight = 0;
    }
    if (m_shelfY + fullHeight > AtlasSize) {  // full: start anew; what is still wanted comes back by itself
        Flush();
        m_cells.clear();
        m_shelfX = 0;
        m_shelfY = Blank;
        m_shelfHeight = 0;
    }
    std::vector<std::byte> pixels(static_cast<size_t>(fullWidth * fullHeight) * 4, std::byte{255});
    for (int y = 0; y < fullHeight; ++y)
        for (int x = 0; x < fullWidth; ++x) {
            const bool inside = x > 0 && x <= width && y > 0 && y <= height;
            pixels[static_cast<size_t>(y * fullWidth + x) * 4 + 3] =
                std::byte{inside ? cover[static_cast<size_t>((y - 1) * width + x - 1)] : uint8_t{0}};
        }
    m_device.WriteTexture(m_atlas, m_shelfX, m_shelfY, fullWidth, fullHeight, pixels.data());
    const Cell cell{m_shelfX + 1, m_shelfY + 1, width, height, left, baseline};
    m_shelfX += fullWidth;
    m_shelfHeight = std::max(m_shelfHeight, fullHeight);
    return &(m_cells[key] = cell);
}

bool Canvas::IsOwnSize(float unitsPerPixel) const {
    return Abs(unitsPerPixel * Zoom() - 1) < 0.035f && m_states.back().xy == 0;
}

void Canvas::DrawCell(const Cell& cell, Vec2 at, float size, const Ink& ink) {
    const auto width = static_cast<float>(cell.width), height = static_cast<float>(cell.height);
    const Rect part{static_cast<float>(cell.x) / AtlasSize, static_cast<float>(cell.y) / AtlasSize, width / AtlasSize,
                    height / AtlasSize};
    // What is drawn in its own size sits on whole pixels: that keeps it sharp.
    Vec2 shift;
    if (IsOwnSize(size)) {
        const float zoom = Zoom();
        size = 1 / zoom;
        const Vec2 corner = Place(at) - Vec2{cell.left, cell.baseline};
        shift = Vec2{std::floor(corner.x + 0.5f) - corner.x, std::floor(corner.y + 0.5f) - corner.y} / zoom;
    }
    const Rect r{at.x - cell.left * size + shift.x, at.y - cell.baseline * size + shift.y, width * size, height * size};
    Use(m_atlas);
    std::array<Vertex, 4> corners;
    for (size_t i = 0; i < corners.size(); ++i) {
        const bool right = i == 1 || i == 2, low = i > 1;
        const Vec2 corner{r.x + (right ? r.width : 0), r.y + (low ? r.height : 0)};
        const float above = at.y + shift.y - corner.y;
        Vertex& v = corners[i] =
            At({corner.x + above * ink.slant, corner.y}, Mix(ink.lower, ink.upper, Clamp01(above / ink.height)));
        v.u = part.x + (right ? part.width : 0);
        v.v = part.y + (low ? part.height : 0);
    }
    Triangles(corners, QuadOrder);
}

bool Canvas::HasIcon(std::string_view name) { return FindDrawing(name) != nullptr; }
void Canvas::Icon(std::string_view name, Rect r, Color color) {
    const Drawing* drawing = FindDrawing(name);
    if (!drawing) {
        LogOnce(Level::Warning, "No icon \"" + std::string(name) + "\"");
        return;
    }
    const int pixels = DrawnSize(std::max(r.width, r.height) * Zoom()), margin = pixels / 10 + 1;
    const std::string key = "icon " + std::to_string(pixels) + " " + std::string(name);
    const auto known = m_cells.find(key);
    const int side = pixels + 2 * margin;
    const Cell* cell = known != m_cells.end() ? &known->second
                                              : Store(key, side, side, drawing->Draw(pixels, margin),
                                                      static_cast<float>(margin), static_cast<float>(margin));
    if (cell) DrawCell(*cell, {r.x, r.y}, r.width / static_cast<float>(pixels), {color, color});
}

const Canvas::Cell* Canvas::TextCell(std::string_view text, Face face, int pixels, int outline) {
    std::string key =
        std::to_string(static_cast<int>(face)) + " " + std::to_string(pixels) + " " + std::to_string(outline) + " ";
    key += text;
    if (auto known = m_cells.find(key); known != m_cells.end()) return &known->second;
    const Fonts::Picture picture = TheFonts().Draw(text, face, pixels, outline);
    return Store(key, picture.width, picture.height, picture.cover, picture.left, picture.baseline);
}

float Canvas::Measure(std::string_view text, const TextStyle& style) {
    Fonts& fonts = TheFonts();
    float width = 0;
    if (style.cell > 0) {
        for (char32_t letter : Decode(text))
            width += KindOf(letter) == CharKind::Digit ? style.cell * style.size
                                                       : fonts.Width(Encode(letter), style.face, style.size);
    } else {
        width = fonts.Width(text, style.face, style.size);
    }
    constexpr float least = 0.85f;  // a text too long shrinks no further
    return style.fit > 0 && width > style.fit ? width * std::max(style.fit / width, least) : width;
}

float Canvas::Text(std::string_view text, Vec2 at, const TextStyle& style) {
    if (text.empty()) return 0;
    Fonts& fonts = TheFonts();
    TextStyle plain = style;
    plain.fit = 0;
    const float natural = Measure(text, plain), width = Measure(text, style);
    const float size = natural > 0 ? style.size * width / natural : style.size;
    if (style.align != Align::Left) at.x -= style.align == Align::Center ? width / 2 : width;
    if (style.upright != Upright::Baseline)
        at.y += fonts.CapHeight(style.face, size) * (style.upright == Upright::Middle ? 0.5f : 1.0f);
    const int pixels = DrawnSize(size * Zoom());
    const float unit = size / static_cast<float>(pixels);

    const auto draw = [&](Vec2 start, Color upper, Color lower, float line) {
        constexpr float Slant = 0.21f;  // 12 degrees
        const Ink ink{upper, lower, fonts.CapHeight(style.face, size), style.slanted ? Slant : 0};
        const int outline = line > 0 ? std::max(ToInt(line / unit + 0.5f), 1) : 0;
        if (style.cell <= 0) {
            if (const Cell* cell = TextCell(text, style.face, pixels, outline)) DrawCell(*cell, start, unit, ink);
            return;
        }
        for (char32_t letter : Decode(text)) {
            const std::string one = Encode(letter);
            const float own = fonts.Width(one, style.face, size),
                        room = KindOf(letter) == CharKind::Digit ? style.cell * size : own;
            if (const Cell* cell = TextCell(one, style.face, pixels, outline))
                DrawCell(*cell, start + Vec2{(room - own) / 2, 0}, unit, ink);
            start.x += room;
        }
    };
    if (!(style.shadow == Vec2{})) draw(at + style.shadow, style.shadowColor, style.shadowColor, style.outline);
    if (style.outline > 0) draw(at, style.outlineColor, style.outlineColor, style.outline);
    draw(at, style.color, style.lower.value_or(style.color), 0);
    return style.cell <= 0 && IsOwnSize(unit) ? width / (unit * Zoom()) : width;
}

}  // namespace engine
