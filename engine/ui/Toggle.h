#pragma once
// On or off. Of a group, on one screen, one is on at most.
#include "engine/ui/HandlerList.h"
#include "engine/ui/Touches.h"

namespace engine {

class Widget;

class Toggle : public Control, public Touchable {
public:
    int group = 0;     // 0: none
    Ref<Widget> mark;  // shown while on
    HandlerList onChange;
    FIELDS_AFTER(Control, m_value, group, mark, onChange)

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
