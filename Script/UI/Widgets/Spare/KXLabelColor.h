#pragma once
// Colours the labels below it by the value of a toggle, whose change handlers name ToggleLabelColor.
#include "engine/ui/Control.h"

namespace engine {
class Toggle;
}  // namespace engine

class KXLabelColor : public Control {
public:
    Ref<Toggle> m_Toggle;  // none: the one on its object
    Color m_PressColor, m_RelaseColor;
    FIELDS_AFTER(Control, m_Toggle, m_PressColor, m_RelaseColor)
    METHODS(ToggleLabelColor)

    void ToggleLabelColor();
};
