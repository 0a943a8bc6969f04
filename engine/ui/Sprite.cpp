#include "engine/ui/Sprite.h"

#include "engine/render/Canvas.h"
#include "engine/render/Pictures.h"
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

void BasicSprite::DrawNamedPicture(Canvas& canvas, const std::string& name, Rect r) const {
    ThePictures().Draw(canvas, name, r, {Tinted({}), radius, mirrorX, mirrorY});
}

namespace {

struct Stroke {
    Canvas& canvas;
    Rect r;
    float radius, size;
    Color color, second;
};

void DrawFill(const Stroke& s) {
    const Rect inner{s.r.x + s.size, s.r.y + s.size, s.r.width - 2 * s.size, s.r.height - 2 * s.size};
    s.canvas.FillRounded(inner, s.radius, s.color, s.second);
}
// A part of the rectangle, in halves from the upper left: over a Fill it gives some corners another radius.
template<int Left, int Top, int Width, int Height> void DrawHalves(const Stroke& s) {
    const float x = s.r.width / 2, y = s.r.height / 2;
    s.canvas.FillRounded({s.r.x + Left * x, s.r.y + Top * y, Width * x, Height * y}, s.radius, s.color);
}
void DrawSeam(const Stroke& s) {  // a line with arrows of thread
    constexpr float Line = 2, Thread = 2.6f, First = 9, Step = 12, Slant = 5;
    const float left = s.r.x + s.radius, right = s.r.x + s.r.width - s.radius;
    const float middle = s.r.Center().y, half = std::min(s.r.height / 2, Slant);
    s.canvas.Fill({left, middle - Line / 2, right - left, Line}, s.color);
    for (float x = left + First; x < right; x += Step) {
        const Vec2 thread[] = {{x - Slant, middle - half}, {x, middle}, {x - Slant, middle + half}};
        s.canvas.Line(thread, Thread, s.color);
    }
}
void DrawAwning(const Stroke& s) {  // stripes with round lower ends; `radius` rounds the two upper corners
    const int stripes = std::max(ToInt(s.r.width / std::max(s.size, 1.0f) + 0.5f), 1);
    const float wide = s.r.width / static_cast<float>(stripes), straight = s.r.height - wide / 2;
    for (int i = 0; i < stripes; ++i) {
        const float x = s.r.x + static_cast<float>(i) * wide;
        const float left = i == 0 ? s.radius : 0, right = i + 1 == stripes ? s.radius : 0;
        std::vector<Vec2> outline;
        const auto arc = [&](Vec2 centre, float radius, float fromDegrees, int steps) {
            constexpr float StepDegrees = 10;
            for (int k = 0; k <= (radius > 0 ? steps : 0); ++k) {
                const float angle = (fromDegrees + static_cast<float>(k) * StepDegrees) / RadToDeg;
                outline.push_back(centre + Vec2{Cos(angle), Sin(angle)} * radius);
            }
        };
        arc({x + left, s.r.y + left}, left, 180, 9);
        arc({x + wide - right, s.r.y + right}, right, 270, 9);
        arc({x + wide / 2, s.r.y + straight}, wide / 2, 0, 18);
        s.canvas.Polygon(outline, i % 2 ? s.second : s.color);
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
    {"Fill", DrawFill},
    {"LowerHalf", DrawHalves<0, 1, 2, 1>},
    {"LowerLeft", DrawHalves<0, 1, 1, 1>},
    {"LowerRight", DrawHalves<1, 1, 1, 1>},
    {"Awning", DrawAwning},
    {"Frame", [](const Stroke& s) { s.canvas.Frame(s.r, s.radius, s.size, s.color); }},
    {"Shadow", [](const Stroke& s) { s.canvas.SoftShadow(s.r, s.radius, 0, s.size, s.color); }},
    {"Seam", DrawSeam},
    {"Stitches", DrawStitches},
};

Rect SquareIn(Rect r) {
    const float side = std::min(r.width, r.height);
    return {r.Center().x - side / 2, r.Center().y - side / 2, side, side};
}

constexpr std::string_view OwnAtlas = "Kit";

}  // namespace

bool SpriteLayer::Exists() const {
    if (shape.find('/') != std::string::npos) return Texture::FromContent(shape) != nullptr;
    return Canvas::HasIcon(shape) ||
           std::any_of(std::begin(Shapes), std::end(Shapes), [&](auto& s) { return s.name == shape; });
}

const Atlas* Sprite::GetAtlas() {
    if (!atlas && HasAsset<Atlas>(OwnAtlas)) atlas = Load<Atlas>(OwnAtlas);
    return atlas.get();
}

void Sprite::Draw(Canvas& canvas, Rect r) {
    if (Blank()) return;
    const SpriteLook* layers = look.empty() ? nullptr : &look;
    if (!layers && !sprite.empty()) {
        const Atlas* from = GetAtlas();
        layers = from ? from->sprites.Find(sprite) : nullptr;
        if (!layers && Canvas::HasIcon(sprite)) return canvas.Icon(sprite, SquareIn(r), Tinted({}));
        if (!layers) return DrawNamedPicture(canvas, sprite, r);
    }
    if (!layers) {
        constexpr float corner = 8;
        const Color plain = color.WithAlpha(1) == Color{} ? ColorOf("Lip") : Color{};  // nobody coloured it
        const Color top = gradient ? gradientTop : plain, bottom = gradient ? gradientBottom : plain;
        canvas.FillRounded(r, corner, Tinted(top), Tinted(bottom));
        return;
    }
    for (const SpriteLayer& layer : *layers) {
        const Stroke stroke{canvas,
                            {r.x, r.y + layer.down, r.width, r.height},
                            layer.radius,
                            layer.size,
                            Tinted(layer.color),
                            Tinted(layer.second.value_or(layer.color))};
        const auto shape =
            std::find_if(std::begin(Shapes), std::end(Shapes), [&](auto& s) { return s.name == layer.shape; });
        if (shape != std::end(Shapes)) {
            shape->draw(stroke);
            continue;
        }
        const Rect inner{r.x + layer.radius, stroke.r.y + layer.radius, r.width - 2 * layer.radius,
                         r.height - 2 * layer.radius};
        if (layer.shape.find('/') != std::string::npos) {
            const auto texture = Texture::FromContent(layer.shape);
            if (texture && texture->IsNamedPicture()) DrawNamedPicture(canvas, texture->name, inner);
            else canvas.Image(texture, inner, stroke.color);
        } else {
            canvas.Icon(layer.shape, SquareIn(inner), stroke.color);
        }
    }
}

// ---- textures

void TextureWidget::OnCreate() {
    if (!texture && !picture.empty()) texture = Texture::FromContent(picture);
}
void TextureWidget::FitPicture() {
    if (texture && !texture->IsNamedPicture()) SetSize(texture->width, texture->height);
}
void TextureWidget::Draw(Canvas& canvas, Rect r) {
    if (texture && texture->IsNamedPicture()) return DrawNamedPicture(canvas, texture->name, r);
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

}  // namespace engine
