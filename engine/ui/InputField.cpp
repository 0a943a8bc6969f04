#include "engine/ui/InputField.h"

#include "engine/base/Text.h"
#include "engine/ui/Label.h"

DESCRIBE(engine::InputField)

namespace engine {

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
    label->SetText(m_value.empty() && !Selected() ? defaultText : m_value);
    label->caret = Selected();
}
void InputField::Set(std::string_view value, bool notice) {
    if (m_value == value) return Show();
    m_value = value;
    Show();
    if (notice) onChange.Run();
}

void InputField::Enter(std::string_view typed) {
    const std::string whole = m_value + std::string(typed);
    Set(limit > 0 && Length16(whole) > limit ? Cut16(whole, std::max(limit, Length16(m_value))) : whole);
}
void InputField::Key(int code) {
    constexpr int erase = 8, done = 13;
    if (code == erase && !m_value.empty()) {
        std::u32string letters = Decode(m_value);
        letters.pop_back();
        Set(Encode(letters));
    }
    if (code != done) return;
    if (!submitsWhenLeft) onSubmit.Run();
    Deselect();  // which submits else
}

void InputField::Deselect() {
    if (Selected()) TheTouches().Select(nullptr);
}
void InputField::SelectionChanged(bool selected) {
    Show();
    if (!selected && submitsWhenLeft) onSubmit.Run();
}

}  // namespace engine
