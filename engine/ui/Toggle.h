#pragma once
// A switch that is on or off. Of the toggles of one group on one screen, at most one is on. Where its object has
// StateLooks, it chooses between the looks "On" and "Off".
#include "engine/ui/HandlerList.h"
#include "engine/ui/Touches.h"

namespace engine {

class Widget;

class Toggle : public Control, public Touchable {
public:
    static constexpr int Siblings = -1;  // the group of the toggles that have the same parent

    int group = 0;             // 0: none
    Ref<Widget> mark;          // enabled while on
    Ref<SceneObject> on, off;  // shown while on, while off
    HandlerList onChange;
    FIELDS_AFTER(Control, m_value, group, mark, on, off, onChange)

    bool Value() const { return m_value; }
    // Before the first frame it only stores the value; that frame then runs the handlers once, on or off.
    void Set(bool value, bool notice = true);

    void OnStart() override;
    void TouchClick() override;

private:
    void Apply(bool notice);
    void OthersOff(bool notice);
    bool m_value = false, m_begun = false;
};

}  // namespace engine
