/*
 * Draws a button as layers of one sprite: an optional shadow, a lip that stays put and, over it, a
 * face that sinks. OnCreate fills in the sizes left at 0, and OnFrame moves m_pressed towards the
 * button's state. SetStyle, OnEnable and a moving press all end in Show, which rebuilds the whole
 * look from the style, the height and m_pressed.
 */
#include "Script/UI/Kit/MenuButton.h"

#include "engine/anim/Curve.h"
#include "engine/render/Theme.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace {

struct Colours {
    std::string_view face, lip, ink;
};
// The row is picked by the enum's value without a check, so a new style needs its row at the same
// place.
constexpr Colours Styles[] = {  // by ButtonStyle
    {"Sun", "SunLip", "Ink"},    {"Paper", "Lip", "Ink"},      {"Paper2", "Lip", "Ink"},
    {"Ink2", "InkLip", "Cream"}, {"Leaf", "LeafLip", "Paper"}, {"Paper2", "Lip", "DangerText"}};
constexpr Colours Disabled{"Disabled", "DisabledLip", "DisabledText"};

struct Measures {
    int mostHeight;
    float corner, lip;
    int fontSize;
};
// Must rise by mostHeight, since the first row that is high enough wins: a height of 62 takes the
// first, 63 the second and 85 the last. INT32_MAX lets every height find a row, which MeasuresOf
// relies on.
constexpr Measures Sizes[] = {{62, 16, 5, 22}, {84, 22, 6, 28}, {INT32_MAX, 28, 6, 38}};

const Measures& MeasuresOf(const Widget& button) {
    return *std::find_if(std::begin(Sizes), std::end(Sizes), [&](auto& m) { return button.Height() <= m.mostHeight; });
}
SpriteLayer LayerOf(std::string_view shape, float radius, float down, Color color, float size = 0) {
    SpriteLayer layer;
    layer.shape = shape;
    layer.radius = radius;
    layer.down = down;
    layer.color = color;
    layer.size = size;
    return layer;
}

}  // namespace

void MenuButton::SetStyle(ButtonStyle style) {
    m_style = style;
    Show();
}
void MenuButton::SetCaption(std::string_view text) {
    if (caption) caption->SetText(text);
}

void MenuButton::OnCreate() {
    constexpr float LoneIcon = 0.56f;  // of the button's height
    constexpr int IconOverCaption = 6;
    if (const auto* own = Object().Get<Widget>(); own && caption) {
        // Set before the icon, whose side follows from it: a button 84 high gets a font of 28 and
        // an icon of 34, or of 47 if the caption is blank.
        if (caption->fontSize == 0) caption->fontSize = MeasuresOf(*own).fontSize;
        const int side = caption->Blank() ? ToInt(static_cast<float>(own->Height()) * LoneIcon)
                                          : caption->fontSize + IconOverCaption;
        if (icon && icon->Width() == 0) icon->SetSize(side, side);
    }
    Button::OnCreate();
}
void MenuButton::OnEnable() {
    m_pressed = 0;
    Button::OnEnable();
    Show();
}
void MenuButton::OnFrame() {
    const bool down = State() == ButtonState::Pressed;
    // At rest m_pressed is exactly 0 or 1 thanks to Clamp01, so an idle button isn't rebuilt each
    // frame.
    if (m_pressed == (down ? 1 : 0)) return;
    m_pressed = Clamp01(m_pressed + Time().UnscaledDelta() / (down ? TimeOf("Press") : -TimeOf("Release")));
    Show();
}

void MenuButton::Show() {
    auto* sprite = Object().Get<Sprite>();
    if (!sprite) return;
    const bool disabled = State() == ButtonState::Disabled;
    if (disabled) m_pressed = 0;
    const Colours& colours = disabled ? Disabled : Styles[static_cast<size_t>(m_style)];
    const Measures& measures = MeasuresOf(*sprite);
    const float radius = corner > 0 ? corner : measures.corner;
    // Both ways start fast and end slowly; at 0 and 1 the two curves agree.
    const float part = State() == ButtonState::Pressed ? Ease(EaseKind::EaseOut, m_pressed)
                                                       : 1 - Ease(EaseKind::EaseOut, 1 - m_pressed);
    const float sunk = part * SizeOf("Button.PressedDown");
    sprite->look.clear();
    if (shadow)
        sprite->look.push_back(LayerOf("Shadow", radius, SizeOf("Shadow.Down"),
                                       ColorOf("Ink").WithAlpha(SizeOf("Shadow.Cover")), SizeOf("Shadow.Blur")));
    sprite->look.push_back(LayerOf("Fill", radius, measures.lip, ColorOf(colours.lip)));
    sprite->look.push_back(LayerOf("Fill", radius, sunk, ColorOf(colours.face)));
    if (face) face->rise = -sunk;
    if (icon) icon->color = ColorOf(colours.ink);
    if (caption) caption->color = ColorOf(colours.ink);
}

DESCRIBE(MenuButton)
