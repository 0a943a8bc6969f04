#pragma once
// A text on a screen. The text is measured on demand, so its size is always current, with or without a window.
#include "engine/ui/Touches.h"
#include "engine/ui/Widget.h"

namespace engine {

struct TextSpan;

NAMED_ENUM(FontFace, Display = 0, Shout, Text, Bold)       // titles, buttons, names, numbers; shouts; sentences
NAMED_ENUM(TextAlign, Automatic = 0, Left, Center, Right)  // Automatic: follows the pivot
NAMED_ENUM(TextEffect, None = 0, Shadow, Outline)
NAMED_ENUM(Overflow, Shrink = 0, Clip, GrowHeight, Grow)  // Grow: in both directions, up to its limits

class Label : public Widget, public Touchable {
public:
    static constexpr float LineStep = 1.36f;  // line spacing, as a multiple of the font size

    int fontSize = 25;
    FontFace font = FontFace::Display;
    TextAlign align = TextAlign::Automatic;
    Overflow overflow = Overflow::Shrink;
    int overflowWidth = 0, overflowHeight = 0;  // limits of Grow; 0: none
    bool markUp = true, oneLine = false;
    bool gradient = false;
    Color gradientTop, gradientBottom;
    TextEffect effect = TextEffect::None;
    Color effectColor{0, 0, 0, 1};
    Vec2 effectDistance{1, 1};
    float digitWidth = 0;  // fixed width of a digit, as a fraction of the font size; 0: proportional
    Event<const std::string&> onLink;
    FIELDS_AFTER(Widget, m_text, fontSize, font, align, overflow, overflowWidth, overflowHeight, markUp, oneLine,
                 gradient, gradientTop, gradientBottom, effect, effectColor, effectDistance, digitWidth, caretColor)

    Label();
    ~Label() override;
    const std::string& Text() const { return m_text; }
    virtual void SetText(std::string_view text);
    float ShownSize() const;  // the font size after shrinking
    Vec2 TextSize() const;    // the extent of the laid-out text
    std::string LinkAt(Vec3 worldPoint) const;
    std::optional<Color> caretColor;  // none: that of the text
    std::optional<size_t> caret;      // drawn before this byte of the text, which must have no marks
    Vec2 PlaceOf(size_t byte) const;  // the middle of a caret there, in the label's space

    bool Blank() const override { return m_text.empty(); }
    void Draw(Canvas& canvas, Rect r) override;
    std::optional<Rect> Cut() const override;
    void TouchClick() override;

protected:
    void Settle() const override;

private:
    struct Piece {  // a run of one style within one line
        const TextSpan* style;
        std::string text;
        float x, width;  // as multiples of the font size
    };
    struct Line {
        size_t start;  // in the text without its marks, in bytes
        std::vector<Piece> pieces;
        float width = 0;
    };
    struct Written;
    void Write(Written& to) const;
    bool Break(Written& to, float width) const;
    Vec2 StartOf(const Line& line, size_t index, Rect r, float down) const;
    Vec2 PlaceOf(size_t byte, Rect r, float down) const;
    float Measure(const TextSpan& style, std::string_view text) const;

    std::string m_text;
    mutable std::unique_ptr<Written> m_written;
};

}  // namespace engine
