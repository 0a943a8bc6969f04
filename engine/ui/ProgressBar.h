#pragma once
// A value from 0 to 1, shown by a sprite's fill and a thumb's position. A Slider also takes it from touches.
#include "engine/ui/HandlerList.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Touches.h"

namespace engine {

class ProgressBar : public Control {
public:
    Ref<BasicSprite> foreground;
    Ref<SceneObject> thumb;
    FillDirection direction = FillDirection::ToRight;
    HandlerList onChange;
    FIELDS_AFTER(Control, m_value, foreground, thumb, direction, onChange)

    float Value() const { return m_value; }
    void SetValue(float value);  // kept within 0 and 1; shown at once; runs no handler
    void SetForeground(BasicSprite* sprite);

    void OnCreate() override { Show(); }
    void OnStart() override { Show(); }  // the foreground has been stretched by now

protected:
    void Show();
    float m_value = 0;
};

class Slider : public ProgressBar, public Touchable {
public:
    FIELDS_AFTER(ProgressBar)
    void TouchPress(bool begins) override;
    void TouchDrag(Vec2) override { Follow(); }

private:
    void Follow();  // sets the value from the current touch
};

}  // namespace engine
