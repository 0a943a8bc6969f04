#pragma once
// The button of the menus: a face on a lip, in one of the kit's styles. Corners, lip and caption follow its height. The
// face sinks while it is pressed; a disabled button turns grey.
#include "engine/ui/Button.h"

namespace engine {
class DrawShift;
class Label;
}  // namespace engine

// Sun: the one next step of a screen. Leaf: collecting. Ink: prices, and buttons on a light ground. Paper: on a dark
// ground or a picture. Second: on paper. Danger: on paper, for what can't be undone.
NAMED_ENUM(ButtonStyle, Sun = 0, Paper, Second, Ink, Leaf, Danger)

class MenuButton : public engine::Button {
public:
    float corner = 0;  // radius; 0: by its height
    bool shadow = false;
    Ref<engine::DrawShift> face;
    Ref<engine::Widget> icon;    // with a width of 0 it is sized to match the caption
    Ref<engine::Label> caption;  // with a font size of 0 it is sized to match the button
    FIELDS_AFTER(engine::Button, m_style, corner, shadow, face, icon, caption)

    ButtonStyle Style() const { return m_style; }
    void SetStyle(ButtonStyle style);
    void SetCaption(std::string_view text);

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

protected:
    void Show() override;

private:
    ButtonStyle m_style = ButtonStyle::Sun;
    float m_pressed = 0;  // 0 to 1
};
