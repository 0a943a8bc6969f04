#pragma once
// A text that the player types.
#include "engine/ui/HandlerList.h"
#include "engine/ui/Touches.h"

namespace engine {

class Label;

class InputField : public Control, public Touchable {
public:
    Ref<Label> label;
    std::string defaultText;       // shown while the value is empty
    int limit = 0;                 // of 16-bit units; 0: none
    bool submitsWhenLeft = false;  // when the selection is lost
    HandlerList onChange, onSubmit;
    FIELDS_AFTER(Control, label, m_value, defaultText, limit, submitsWhenLeft, onChange, onSubmit)

    const std::string& Value() const { return m_value; }
    void Set(std::string_view value, bool notice = true);
    void Select() { TheTouches().Select(this); }
    void Deselect();
    bool Selected() const { return TheTouches().Selected() == this; }

    // From the keyboard. What goes past the limit is refused.
    void Enter(std::string_view typed);
    void Compose(std::string_view unfinished);  // shown at the cursor until Enter brings the finished letters
    void Key(int code);
    void Shortcut(int letter);   // with the control key: c and x copy and cut the whole value, v pastes
    void Paste();                // as if it were typed
    Rect PlaceInPixels() const;  // from the lower left of the picture
    void SelectionChanged(bool selected);

    void OnCreate() override;
    void OnDisable() override { Deselect(); }
    void TouchClick() override;

private:
    void Show();
    void ShowAround(const std::string& text, size_t cursor);
    std::string_view Dots() const;  // in place of what is left out before the shown part
    size_t Cursor() const { return m_value.size() - m_behind; }
    void Replace(size_t from, size_t to, std::string_view text);
    void MoveTo(size_t cursor);
    void MoveTo(Vec2 place);  // in the label's space
    void MoveByLine(float lines);
    void PressedElsewhere(SceneObject* object, bool begins);
    void Submit();
    std::string m_value, m_composing;
    size_t m_behind = 0;          // bytes of the value after the cursor
    size_t m_from = 0, m_to = 0;  // the bytes that are shown
    bool m_submitsWhenComposed = false;
};

}  // namespace engine
