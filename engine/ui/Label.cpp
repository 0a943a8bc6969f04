#include "engine/ui/Label.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/render/Canvas.h"
#include "engine/ui/MarkUp.h"
#include "engine/ui/Ui.h"

DESCRIBE(engine::Label)

namespace engine {

namespace {
constexpr float RaisedPart = 0.6f;  // size of superscript, as a fraction of the font size
int WholeUnits(float size) { return ToInt(std::ceil(size - 0.01f)); }

Face FaceOf(FontFace font, bool bold) { return bold && font == FontFace::Text ? Face::Bold : static_cast<Face>(font); }

// Cuts each line that is wider than `width`, in font sizes, between its letters.
std::vector<std::string> WithLongWordsCut(const std::vector<std::string>& lines, Face face, float width) {
    TextStyle style;
    style.face = face;
    style.size = 1;
    std::vector<std::string> cut;
    for (const std::string& line : lines) {
        if (Canvas::Measure(line, style) <= width) {
            cut.push_back(line);
            continue;
        }
        cut.emplace_back();
        for (char32_t letter : Decode(line)) {
            if (!cut.back().empty() && Canvas::Measure(cut.back() + Encode(letter), style) > width) cut.emplace_back();
            cut.back() += Encode(letter);
        }
    }
    return cut;
}
}  // namespace

struct Label::Written {
    // The inputs of this layout; it is made again when they change.
    std::string text;
    int values[8] = {};
    float digits = 0;

    std::vector<TextSpan> spans;
    std::vector<Line> lines;
    float size = 0, widest = 0;  // widest: as a multiple of the font size
    float Height() const { return lines.empty() ? 0 : (static_cast<float>(lines.size() - 1) * LineStep + 1) * size; }
};

Label::Label() = default;
Label::~Label() = default;

void Label::SetText(std::string_view text) {
    if (m_text == text) return;
    m_text = text;
    if (overflow >= Overflow::GrowHeight) Settle();  // its size changes now
}

void Label::Settle() const {
    const bool grows = overflow == Overflow::Grow;
    const int values[8] = {fontSize,
                           static_cast<int>(font),
                           static_cast<int>(overflow),
                           markUp + 2 * oneLine,
                           grows ? overflowWidth : m_width,
                           grows                              ? overflowHeight
                           : overflow == Overflow::GrowHeight ? 0
                                                              : m_height,
                           static_cast<int>(digitWidth * 1000),
                           0};
    if (m_written && m_written->text == m_text && std::equal(values, values + 8, m_written->values)) return;
    auto written = std::make_unique<Written>();
    written->text = m_text;
    std::copy(values, values + 8, written->values);
    Write(*written);
    m_written = std::move(written);
    if (overflow < Overflow::GrowHeight) return;
    int width = m_width, height = WholeUnits(m_written->Height());
    if (grows) {
        width = WholeUnits(m_written->widest * m_written->size);
        if (overflowWidth > 0) width = std::min(width, overflowWidth);
        if (overflowHeight > 0) height = std::min(height, overflowHeight);
    }
    if (width == m_width && height == m_height) return;
    auto* self = const_cast<Label*>(this);
    self->m_width = width;
    self->m_height = height;
    self->Resized();
}

float Label::Measure(const TextSpan& style, std::string_view text) const {
    TextStyle measured;
    measured.face = FaceOf(font, style.bold);
    measured.size = 1;
    measured.cell = digitWidth;
    return Canvas::Measure(text, measured) * (style.raised ? RaisedPart : 1);
}

// Breaks the text into lines of a width given in font sizes (0: unlimited). False when a line is still too wide.
bool Label::Break(Written& to, float width) const {
    std::string plain;
    bool bold = false;
    for (const TextSpan& span : to.spans) {
        plain += span.text;
        bold |= span.bold;
    }
    if (oneLine) std::replace(plain.begin(), plain.end(), '\n', ' ');
    to.lines.clear();
    to.widest = 0;
    size_t at = 0, span = 0, spanStart = 0;  // in the plain text
    for (std::string_view paragraph : Split(plain, '\n')) {
        const auto paragraphStart = static_cast<size_t>(paragraph.data() - plain.data());
        at = paragraphStart;
        std::vector<std::string> broken{std::string(paragraph)};
        if (width > 0 && !oneLine) {
            broken = TheFonts().Wrap(paragraph, FaceOf(font, bold), 1, width);
            if (overflow >= Overflow::GrowHeight && !markUp)  // what players type may be one endless word
                broken = WithLongWordsCut(broken, FaceOf(font, bold), width);
        }
        for (const std::string& words : broken) {
            at = std::max(plain.find(words, at), at);
            const size_t end = at + words.size();
            Line line{at, {}};
            while (at < end) {
                while (at >= spanStart + to.spans[span].text.size()) spanStart += to.spans[span++].text.size();
                const size_t until = std::min(end, spanStart + to.spans[span].text.size());
                Piece piece{&to.spans[span], plain.substr(at, until - at), line.width, 0};
                piece.width = Measure(*piece.style, piece.text);
                line.width += piece.width;
                line.pieces.push_back(std::move(piece));
                at = until;
            }
            to.widest = std::max(to.widest, line.width);
            to.lines.push_back(std::move(line));
        }
    }
    return width <= 0 || to.widest <= width + 0.01f;
}

void Label::Write(Written& to) const {
    to.spans = markUp ? ReadMarkUp(m_text) : std::vector<TextSpan>{{m_text, {}, false, false, false, false, false, {}}};
    to.size = static_cast<float>(std::max(fontSize, 1));
    const float width = static_cast<float>(overflow == Overflow::Grow ? overflowWidth : m_width);
    bool fits = Break(to, width / to.size);
    if (overflow != Overflow::Shrink) return;
    constexpr float step = 0.96f, least = 4;
    while (to.size > least && !(fits && to.Height() <= static_cast<float>(m_height) + 0.5f)) {
        if (to.lines.size() == 1 && to.widest > 0 && fits) break;  // a single line may stand out a little
        to.size *= step;
        fits = Break(to, width / to.size);
    }
}

float Label::ShownSize() const {
    Settle();
    return m_written->size;
}
Vec2 Label::TextSize() const {
    Settle();
    return {m_written->widest * m_written->size, m_written->Height()};
}

std::optional<Rect> Label::Cut() const {
    return overflow == Overflow::Clip ? std::optional(LocalRect()) : std::nullopt;
}

// The left end of a line, and its middle. `down`: 1 where y grows downwards.
Vec2 Label::StartOf(const Line& line, size_t index, Rect r, float down) const {
    const Vec2 part = PartOf(pivot);
    const float across = align == TextAlign::Automatic ? part.x : static_cast<float>(static_cast<int>(align) - 1) / 2;
    const float size = m_written->size, room = r.height - m_written->Height();
    const float fromTop = room * (1 - part.y) + (static_cast<float>(index) * LineStep + 0.5f) * size;
    return {r.x + (r.width - line.width * size) * across, down > 0 ? r.y + fromTop : r.y + r.height - fromTop};
}

Vec2 Label::PlaceOf(size_t byte, Rect r, float down) const {
    const std::vector<Line>& lines = m_written->lines;
    const auto line = std::prev(std::ranges::upper_bound(lines, byte, {}, &Line::start));
    const Vec2 start = StartOf(*line, static_cast<size_t>(line - lines.begin()), r, down);
    const std::string_view before = std::string_view(m_text).substr(line->start, byte - line->start);
    return {start.x + Measure(m_written->spans.front(), before) * m_written->size, start.y};
}
Vec2 Label::PlaceOf(size_t byte) const {
    Settle();
    return PlaceOf(byte, LocalRect(), -1);
}

void Label::Draw(Canvas& canvas, Rect r) {
    Settle();
    const float size = m_written->size;
    TextStyle style;
    style.cell = digitWidth;
    style.outlineColor = style.shadowColor = effectColor.WithAlpha(effectColor.a * color.a);
    if (effect == TextEffect::Outline) style.outline = std::max(Abs(effectDistance.x), Abs(effectDistance.y));
    if (effect == TextEffect::Shadow) style.shadow = {effectDistance.x, effectDistance.y};
    const Color base = gradient ? gradientTop : Color{};
    for (size_t i = 0; i < m_written->lines.size(); ++i) {
        const Line& line = m_written->lines[i];
        const Vec2 start = StartOf(line, i, r, 1);
        float x = start.x;  // letters in whole pixels may take a little more or less than was measured
        for (const Piece& piece : line.pieces) {
            const TextSpan& span = *piece.style;
            style.face = FaceOf(font, span.bold);
            style.size = size * (span.raised ? RaisedPart : 1);
            style.color = span.color ? span.color->WithAlpha(span.color->a * color.a) : Tinted(base);
            style.lower = gradient && !span.color ? std::optional(Tinted(gradientBottom)) : std::nullopt;
            style.slanted = span.italic;
            const Vec2 at{x, start.y - (span.raised ? size * 0.3f : 0)};
            x += canvas.Text(piece.text, at, style);
            const float stroke = std::max(size / 14, 1.0f);
            for (const auto& [drawn, y] :
                 {std::pair{span.underline || !span.link.empty(), size * 0.48f}, std::pair{span.strike, 0.0f}})
                if (drawn) canvas.Fill({at.x, at.y + y - stroke / 2, piece.width * size, stroke}, style.color);
        }
    }
    if (!caret) return;
    const Vec2 at = PlaceOf(*caret, r, 1);
    canvas.Fill({at.x - 1.5f, at.y - size / 2, 3, size}, caretColor.value_or(Tinted(base)));
}

std::string Label::LinkAt(Vec3 point) const {
    Settle();
    const Vec3 at = Place().ToLocal(point);
    const float size = m_written->size;
    for (size_t i = 0; i < m_written->lines.size(); ++i) {
        const Line& line = m_written->lines[i];
        const Vec2 start = StartOf(line, i, LocalRect(), -1);
        if (Abs(at.y - start.y) > size * LineStep / 2) continue;
        for (const Piece& piece : line.pieces)
            if (const float x = at.x - start.x - piece.x * size; x >= 0 && x < piece.width * size)
                return piece.style->link;
    }
    return {};
}

void Label::TouchClick() {
    const Touch* touch = TheTouches().Current();
    const std::string link = touch && markUp ? LinkAt(TheUi().ToWorld(touch->point)) : std::string();
    if (!link.empty()) onLink.RaiseEach(LogException, link);
}

}  // namespace engine
