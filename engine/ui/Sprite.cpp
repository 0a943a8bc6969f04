#include "engine/ui/Sprite.h"

#include "engine/render/Canvas.h"
#include "engine/render/Theme.h"
#include "engine/scene/Assets.h"

DESCRIBE(engine::SpriteLayer)
DESCRIBE(engine::Atlas)
DESCRIBE(engine::BasicSprite)
DESCRIBE(engine::Sprite)
DESCRIBE(engine::TextureWidget)
DESCRIBE(engine::FrameAnimation)

namespace engine {

std::optional<Rect> BasicSprite::Cut() const {
    if (fill >= 1) return std::nullopt;
    const Rect r = LocalRect();
    const float part = Clamp01(fill), width = r.width * part, height = r.height * part;
    switch (fillDirection) {
    case FillDirection::ToRight: return Rect{r.x, r.y, width, r.height};
    case FillDirection::ToLeft: return Rect{r.x + r.width - width, r.y, width, r.height};
    case FillDirection::ToTop: return Rect{r.x, r.y, r.width, height};
    default: return Rect{r.x, r.y + r.height - height, r.width, height};
    }
}

namespace {

struct Stroke {
    Canvas& canvas;
    Rect r;
    float radius, size;
    Color color;
};

void DrawSeam(const Stroke& s) {  // a line with arrows of thread
    const float middle = s.r.y + s.r.height / 2, right = s.r.x + s.r.width, half = std::min(s.r.height / 2, 5.0f);
    constexpr float line = 2, step = 12, slant = 5;
    s.canvas.Fill({s.r.x, middle - line / 2, s.r.width, line}, s.color);
    for (float x = s.r.x + step; x <= right; x += step) {
        const Vec2 thread[] = {{x - slant, middle - half}, {x, middle}, {x - slant, middle + half}};
        s.canvas.Line(thread, line, s.color);
    }
}
void DrawStitches(const Stroke& s) {  // a ring of short threads
    const float radius = std::min(s.r.width, s.r.height) / 2 - s.radius;
    constexpr float each = 15, length = 8;
    for (float a = 0; a < 360; a += each) s.canvas.Arc(s.r.Center(), radius, s.size, a, a + length, s.color);
}

const struct {
    std::string_view name;
    void (*draw)(const Stroke&);
} Shapes[] = {
    {"Fill", [](const Stroke& s) { s.canvas.FillRounded(s.r, s.radius, s.color); }},
    {"Frame", [](const Stroke& s) { s.canvas.Frame(s.r, s.radius, s.size, s.color); }},
    {"Shadow", [](const Stroke& s) { s.canvas.SoftShadow(s.r, s.radius, 0, s.size, s.color); }},
    {"Seam", DrawSeam},
    {"Stitches", DrawStitches},
};

constexpr std::string_view OwnAtlas = "Kit";

}  // namespace

const Atlas* Sprite::GetAtlas() {
    if (!atlas && HasAsset<Atlas>(OwnAtlas)) atlas = Load<Atlas>(OwnAtlas);
    return atlas.get();
}

void Sprite::Draw(Canvas& canvas, Rect r) {
    const SpriteLook* layers = look.empty() ? nullptr : &look;
    if (!layers && !sprite.empty()) {
        const Atlas* from = GetAtlas();
        layers = from ? from->sprites.Find(sprite) : nullptr;
        if (!layers) return;
    }
    if (!layers) {
        constexpr float radius = 8;
        const Color plain = color.WithAlpha(1) == Color{} ? ColorOf("Lip") : Color{};  // nobody coloured it
        const Color top = gradient ? gradientTop : plain, bottom = gradient ? gradientBottom : plain;
        canvas.FillRounded(r, radius, Tinted(top), Tinted(bottom));
        return;
    }
    for (const SpriteLayer& layer : *layers) {
        const Stroke stroke{
            canvas, {r.x, r.y + layer.down, r.width, r.height}, layer.radius, layer.size, Tinted(layer.color)};
        const auto shape =
            std::find_if(std::begin(Shapes), std::end(Shapes), [&](auto& s) { return s.name == layer.shape; });
        if (shape != std::end(Shapes)) {
            shape->draw(stroke);
            continue;
        }
        const Rect inner{r.x + layer.radius, stroke.r.y + layer.radius, r.width - 2 * layer.radius,
                         r.height - 2 * layer.radius};
        if (layer.shape.find('/') != std::string::npos) {
            canvas.Image(Texture::FromContent(layer.shape), inner, stroke.color);
        } else {
            const float side = std::min(inner.width, inner.height);
            const Vec2 middle = inner.Center();
            canvas.Icon(layer.shape, {middle.x - side / 2, middle.y - side / 2, side, side}, stroke.color);
        }
    }
}

// ---- textures

void TextureWidget::OnCreate() {
    if (!texture && !picture.empty()) texture = Texture::FromContent(picture);
}
void TextureWidget::FitPicture() {
    if (texture) SetSize(texture->width, texture->height);
}
void TextureWidget::Draw(Canvas& canvas, Rect r) {
    Rect part{0, 0, 1, 1};
    if (mirrorX) part = {1, part.y, -1, part.height};
    if (mirrorY) part = {part.x, 1, part.width, -1};
    canvas.Image(texture, r, Tinted({}), radius, part);
}

// ---- frames

void FrameAnimation::Collect() {
    m_frames.clear();
    m_frame = 0;
    m_passed = 0;
    auto* sprite = Object().Get<Sprite>();
    const Atlas* atlas = sprite ? sprite->GetAtlas() : nullptr;
    if (!atlas) return;
    for (const auto& [name, look] : atlas->sprites)
        if (name.starts_with(prefix)) m_frames.push_back(name);
    std::sort(m_frames.begin(), m_frames.end());
}
void FrameAnimation::Show(int frame) {
    auto* sprite = Object().Get<Sprite>();
    if (!sprite || m_frames.empty()) return;
    m_frame = Clamp(frame, 0, static_cast<int>(m_frames.size()) - 1);
    sprite->sprite = m_frames[static_cast<size_t>(m_frame)];
}
void FrameAnimation::Play() {
    m_playing = true;
    m_passed = 0;
    Show(0);
}
void FrameAnimation::OnEnable() {
    if (!m_frames.empty()) return;
    Collect();
    Play();
}
void FrameAnimation::OnFrame() {
    if (!m_playing || rate <= 0 || m_frames.empty()) return;
    m_passed += Time().UnscaledDelta() * static_cast<float>(rate);
    const int steps = ToInt(m_passed), count = static_cast<int>(m_frames.size());
    m_passed -= static_cast<float>(steps);
    if (!loop && m_frame + steps >= count) m_playing = false;
    Show(loop ? (m_frame + steps) % count : m_frame + steps);
}
Routine<> FrameAnimation::PlayBackwards() {
    Stop();
    while (m_frame > 0) {
        Show(m_frame - 1);
        co_await NextFrame();
    }
}

}  // namespace engine
