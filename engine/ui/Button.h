#pragma once
// Buttons, and what else answers to a touch.
#include "engine/ui/HandlerList.h"
#include "engine/ui/Touches.h"

namespace engine {

class Widget;

NAMED_ENUM(ButtonState, Normal = 0, Hover, Pressed, Disabled)

struct ButtonLook : Record {
    std::string sprite;          // none: that of Normal
    std::optional<Color> color;  // none: that of Normal
    FIELDS(sprite, color)
};

// Draws its state on its target, its own object when none is set. Disabled as a component it is drawn Disabled and
// sends no clicks; only drawn Disabled it still does.
class Button : public Control, public Touchable {
public:
    Ref<SceneObject> target;
    ButtonLook normal, hover, pressed, disabled;  // Normal starts as the target looks
    HandlerList onClick;
    Event<ButtonState> onState;
    FIELDS_AFTER(Control, target, normal, hover, pressed, disabled, onClick)

    void SetState(ButtonState state);  // only the look; nothing when it has the state
    ButtonState State() const { return m_state; }
    void SetEnabled(bool enabled);
    const ButtonLook& LookOf(ButtonState state) const;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void TouchPress(bool begins) override;
    void TouchClick() override;

protected:
    virtual void Show();  // the present state

private:
    ButtonState m_state = ButtonState::Normal;
};

// Makes its target smaller or larger, or moves it, while the object is pressed.
class PressEffect : public Control, public Touchable {
public:
    Ref<SceneObject> target;  // none: its own object
    float hoverScale = 1, pressedScale = 1;
    Vec3 pressedMove;
    float duration = 0.06f;
    FIELDS_AFTER(Control, target, hoverScale, pressedScale, pressedMove, duration)

    void TouchPress(bool begins) override;
    void OnDisable() override;

private:
    SceneObject& Moved() const;
    bool m_down = false;
    Vec3 m_scale, m_place;  // before
};

// Lists of handlers for what happens to its object; code may run them too.
class EventTrigger : public Control, public Touchable {
public:
    HandlerList onPress, onRelease, onClick, onDragOut;
    FIELDS_AFTER(Control, onPress, onRelease, onClick, onDragOut)

    void TouchPress(bool begins) override { (begins ? onPress : onRelease).Run(); }
    void TouchClick() override { onClick.Run(); }
    void TouchDragOut() override { onDragOut.Run(); }
};

}  // namespace engine
