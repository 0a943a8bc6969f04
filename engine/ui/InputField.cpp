#include "engine/ui/InputField.h"

#include <unicode/brkiter.h>

#include "engine/base/Text.h"
#include "engine/ui/Clipboard.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"

DESCRIBE(engine::InputField)

namespace engine {

namespace {
// The bytes at which the letters of a text begin, and its end. What a reader sees as one letter may be several code
// points: an accent, a joined emoji.
std::vector<size_t> LetterEdges(const std::string& text) {
    std::vector<size_t> edges;
    UErrorCode status = U_ZERO_ERROR;
    const icu::LocalUTextPointer units(utext_openUTF8(nullptr, text.data(), std::ssize(text), &status));
    const std::unique_ptr<icu::BreakIterator> letters(
        icu::BreakIterator::createCharacterInstance(icu::Locale::getRoot(), status));
    if (letters) letters->setText(units.getAlias(), status);
    if (U_FAILURE(status)) throw std::runtime_error(u_errorName(status));
    for (int32_t edge = letters->first(); edge != icu::BreakIterator::DONE; edge = letters->next())
        edges.push_back(static_cast<size_t>(edge));
    return edges;
}
size_t EdgeBefore(const std::vector<size_t>& edges, size_t byte) {
    const auto edge = std::ranges::lower_bound(edges, byte);
    return edge == edges.begin() ? 0 : *std::prev(edge);
}
size_t EdgeAfter(const std::vector<size_t>& edges, size_t byte) {
    const auto edge = std::ranges::upper_bound(edges, byte);
    return edge == edges.end() ? edges.back() : *edge;
}
}  // namespace

void InputField::OnCreate() {
    if (!label) label = Object().GetDown<Label>(true);
    if (label) label->markUp = false;
    if (label && defaultText.empty()) defaultText = label->Text();
    TheTouches().onPress.Add(engine::Call<&InputField::PressedElsewhere>(this));
    Show();
}
void InputField::PressedElsewhere(SceneObject* object, bool begins) {
    if (begins && object != &Object()) Deselect();
}

// ---- what it shows

void InputField::Show() {
    if (!label) return;
    label->caret.reset();
    if (m_value.empty() && !Selected()) return label->SetText(defaultText);
    std::string text = m_value;
    text.insert(Cursor(), m_composing);
    const size_t cursor = Cursor() + m_composing.size();
    ShowAround(text, cursor);
    if (Selected()) label->caret = cursor - m_from + Dots().size();
}

// Of a text that is too long for its one line, the label shows as much as fits. What it shows only moves when the
// cursor would leave it.
void InputField::ShowAround(const std::string& text, size_t cursor) {
    const auto fits = [&](size_t from, size_t to) {
        m_from = from;
        m_to = to;
        label->SetText(std::string(Dots()) + text.substr(from, to - from) + (to < text.size() ? "…" : ""));
        return label->ShownSize() >= static_cast<float>(label->fontSize);
    };
    const size_t before = m_from;
    if (fits(0, text.size()) || !label->oneLine) return;
    const std::vector<size_t> edges = LetterEdges(text);
    const auto leastFor = [&](size_t to) {
        return *std::ranges::partition_point(edges, [&](size_t from) { return from < to && !fits(from, to); });
    };
    size_t from = std::min(EdgeBefore(edges, before + 1), EdgeBefore(edges, cursor));
    from = std::min(std::max(from, leastFor(cursor)), leastFor(text.size()));
    const auto tooFar = std::ranges::partition_point(edges, [&](size_t to) { return to <= cursor || fits(from, to); });
    fits(from, *std::prev(tooFar));
}

std::string_view InputField::Dots() const { return m_from > 0 ? "…" : ""; }

// ---- its value and its cursor

void InputField::Set(std::string_view value, bool notice) {
    if (m_value == value) return Show();
    if (!value.ends_with(std::string_view(m_value).substr(Cursor()))) m_behind = 0;
    m_value = value;
    Show();
    if (notice) onChange.Run();
}
void InputField::Replace(size_t from, size_t to, std::string_view text) {
    m_behind = m_value.size() - to;
    Set(m_value.substr(0, from) + std::string(text) + m_value.substr(to));
}
void InputField::MoveTo(size_t cursor) {
    m_behind = m_value.size() - cursor;
    Show();
}
void InputField::MoveTo(Vec2 place) {
    std::vector<size_t> edges = LetterEdges(m_value);
    std::erase_if(edges, [this](size_t edge) { return edge < m_from || edge > m_to; });
    MoveTo(*std::ranges::min_element(edges, {}, [&](size_t edge) {
        const Vec2 away = label->PlaceOf(edge - m_from + Dots().size()) - place;
        return std::pair(Abs(away.y), Abs(away.x));  // the line first
    }));
}
void InputField::TouchClick() {
    Select();
    const Touch* touch = TheTouches().Current();
    if (!touch || !label || !m_composing.empty()) return;
    const Vec3 at = label->Place().ToLocal(TheUi().ToWorld(touch->point));
    MoveTo({at.x, at.y});
}

// ---- the keyboard

void InputField::Enter(std::string_view typed) {
    m_composing.clear();
    const std::string text(typed);
    const int room = std::max(limit - Length16(m_value), 0);
    const std::vector<size_t> edges = LetterEdges(text);
    const auto tooFar = std::ranges::partition_point(
        edges, [&](size_t edge) { return limit == 0 || Length16(text.substr(0, edge)) <= room; });
    Replace(Cursor(), Cursor(), text.substr(0, *std::prev(tooFar)));
    if (std::exchange(m_submitsWhenComposed, false)) Submit();
}
void InputField::Compose(std::string_view unfinished) {
    m_composing = unfinished;
    if (!unfinished.empty()) m_submitsWhenComposed = false;
    Show();
}
void InputField::Key(int code) {
    // The keys are the input method's. A Korean one passes the return key on before it delivers the last syllable.
    m_submitsWhenComposed = !m_composing.empty() && code == WindowEvent::Return;
    if (!m_composing.empty()) return;
    const std::vector<size_t> edges = LetterEdges(m_value);
    const size_t before = EdgeBefore(edges, Cursor()), after = EdgeAfter(edges, Cursor());
    switch (code) {
    case WindowEvent::Return: return Submit();
    case WindowEvent::Erase: return Replace(before, Cursor(), "");
    case WindowEvent::Delete: return Replace(Cursor(), after, "");
    case WindowEvent::Left: return MoveTo(before);
    case WindowEvent::Right: return MoveTo(after);
    case WindowEvent::Home: return MoveTo(size_t{0});
    case WindowEvent::End: return MoveTo(m_value.size());
    case WindowEvent::Up: return MoveByLine(1);
    case WindowEvent::Down: return MoveByLine(-1);
    default: return;
    }
}
void InputField::MoveByLine(float lines) {
    if (label && label->caret)
        MoveTo(label->PlaceOf(*label->caret) + Vec2{0, lines * Label::LineStep * label->ShownSize()});
}
void InputField::Shortcut(int letter) {
    if (!m_composing.empty()) return;
    if (letter == 'v') return Paste();
    if ((letter != 'c' && letter != 'x') || m_value.empty()) return;
    TheClipboard().SetText(m_value);
    if (letter == 'x') Replace(0, m_value.size(), "");
}
void InputField::Paste() {
    std::u32string text = Decode(TheClipboard().Text());
    std::ranges::replace_if(
        text, [](char32_t letter) { return letter < ' '; }, U' ');  // line breaks, tabs
    Enter(Trim(Encode(text)));
}
void InputField::Submit() {
    Deselect();                            // which calls onSubmit if submitsWhenLeft
    if (!submitsWhenLeft) onSubmit.Run();  // comes last: a chat selects its field again
}

void InputField::Deselect() {
    if (Selected()) TheTouches().Select(nullptr);
}
Rect InputField::PlaceInPixels() const {
    const Bounds bounds = WidgetBounds(Object());
    const Vec2 low = TheUi().ToPixels(bounds.Min()), high = TheUi().ToPixels(bounds.Max());
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}
void InputField::SelectionChanged(bool selected) {
    m_submitsWhenComposed = false;
    if (!m_composing.empty()) Enter(std::string(m_composing));  // what the player sees is kept
    if (!selected) m_behind = 0;
    Show();
    if (!selected && submitsWhenLeft) onSubmit.Run();
}

}  // namespace engine
