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
    label->SetText(m_value.empty() && !Selected() ? defaultText : m_value + m_composing);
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
}
void InputField::Compose(std::string_view unfinished) {
    m_composing = unfinished;
    Show();
}
void InputField::Key(int code) {
    constexpr int erase = 8, done = 13;
    if (!m_composing.empty()) return;  // the keys are the input method's
    if (code == erase && !m_value.empty()) Set(WithoutLastLetter(m_value));
    if (code != done) return;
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
    if (!m_composing.empty()) Enter(std::string(m_composing));  // what the player sees is kept
    Show();
    if (!selected && submitsWhenLeft) onSubmit.Run();
}

}  // namespace engine
