#include "engine/ui/InputField.h"

#include <unicode/brkiter.h>

#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"

DESCRIBE(engine::InputField)

namespace engine {

namespace {
// Without what a reader sees as its last letter, which may be several code points: an accent, a joined emoji.
std::string WithoutLastLetter(const std::string& text) {
    UErrorCode status = U_ZERO_ERROR;
    const std::unique_ptr<icu::BreakIterator> letters(
        icu::BreakIterator::createCharacterInstance(icu::Locale::getRoot(), status));
    if (U_FAILURE(status)) return Cut16(text, Length16(text) - 1);
    const icu::UnicodeString units = icu::UnicodeString::fromUTF8(text);
    letters->setText(units);
    return Cut16(text, letters->preceding(units.length()));
}

// Of a text that is too long for its one line, the label shows as much of the end as fits.
void ShowEnd(Label& label, const std::string& text) {
    const auto fits = [&](std::string_view shown) {
        label.SetText(shown);
        return label.ShownSize() >= static_cast<float>(label.fontSize);
    };
    if (fits(text) || !label.oneLine) return;
    std::vector<size_t> starts;  // of the code points
    for (size_t i = 0; i < text.size(); ++i)
        if ((text[i] & 0xc0) != 0x80) starts.push_back(i);
    const auto endFrom = [&](size_t start) { return "…" + text.substr(start); };
    const auto first = std::ranges::partition_point(starts, [&](size_t start) { return !fits(endFrom(start)); });
    label.SetText(first == starts.end() ? text : endFrom(*first));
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

void InputField::Show() {
    if (!label) return;
    if (m_value.empty() && !Selected()) {
        label->SetText(defaultText);
    } else {
        ShowEnd(*label, m_value + m_composing);
    }
    label->caret = Selected();
}
void InputField::Set(std::string_view value, bool notice) {
    if (m_value == value) return Show();
    m_value = value;
    Show();
    if (notice) onChange.Run();
}

void InputField::Enter(std::string_view typed) {
    m_composing.clear();
    const std::string whole = m_value + std::string(typed);
    Set(limit > 0 && Length16(whole) > limit ? Cut16(whole, std::max(limit, Length16(m_value))) : whole);
    if (std::exchange(m_submitsWhenComposed, false)) Submit();
}
void InputField::Compose(std::string_view unfinished) {
    m_composing = unfinished;
    if (!unfinished.empty()) m_submitsWhenComposed = false;
    Show();
}
void InputField::Key(int code) {
    constexpr int erase = 8, done = 13;
    // The keys are the input method's. A Korean one passes the return key on before it delivers the last syllable.
    m_submitsWhenComposed = !m_composing.empty() && code == done;
    if (!m_composing.empty()) return;
    if (code == erase && !m_value.empty()) Set(WithoutLastLetter(m_value));
    if (code == done) Submit();
}
void InputField::Submit() {
    if (!submitsWhenLeft) onSubmit.Run();
    Deselect();  // which submits else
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
    Show();
    if (!selected && submitsWhenLeft) onSubmit.Run();
}

}  // namespace engine
