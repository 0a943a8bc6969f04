#pragma once
// Buttons and the other components that react to a touch.
#include "engine/ui/HandlerList.h"
#include "engine/ui/Touches.h"

namespace engine {

class Widget;

NAMED_ENUM(ButtonState, Normal = 0, Hover, Pressed, Disabled)

struct ButtonLook : Record {
    std::string sprite;          // none: the same as in the Normal state
    std::optional<Color> color;  // none: the same as in the Normal state
    FIELDS(sprite, color)
};

// Shows its state on the target's sprite (by default its own). A disabled component looks Disabled and sends no
// clicks; a button that SetState only made to look Disabled still sends them.
class Button : public Control, public Touchable {
public:
    Ref<SceneObject> target;
    ButtonLook normal, hover, pressed, disabled;  // `normal` defaults to the target's look at creation
    HandlerList onClick;
    Event<ButtonState> onState;
    FIELDS_AFTER(Control, target, normal, hover, pressed, disabled, onClick)

    void SetState(ButtonState state);  // changes only the look
    ButtonState State() const { return m_state; }
    void SetEnabled(bool enabled);
    const ButtonLook& LookOf(ButtonState state) const;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void TouchPress(bool begins) override;
    void TouchClick() override;

protected:
    virtual void Show();  // shows the current state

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
    Vec3 m_scale, m_place;  // the target's values before the press
};

// Runs a list of handlers for each kind of touch event on its object.
class EventTrigger : public Control, public Touchable {
public:
    HandlerList onPress, onRelease, onClick, onDragOut;
    FIELDS_AFTER(Control, onPress, onRelease, onClick, onDragOut)

    void TouchPress(bool begins) override { (begins ? onPress : onRelease).Run(); }
    void TouchClick() override { onClick.Run(); }
    void TouchDragOut() override { onDragOut.Run(); }
};

}  // namespace engine
