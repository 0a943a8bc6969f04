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
    void Compose(std::string_view unfinished);  // shown behind the value until Enter brings the finished letters
    void Key(int code);
    Rect PlaceInPixels() const;  // from the lower left of the picture
    void SelectionChanged(bool selected);

    void OnCreate() override;
    void OnDisable() override { Deselect(); }
    void TouchClick() override { Select(); }

private:
    void Show();
    void PressedElsewhere(SceneObject* object, bool begins);
    void Submit();
    std::string m_value, m_composing;
    bool m_submitsWhenComposed = false;
};

}  // namespace engine
