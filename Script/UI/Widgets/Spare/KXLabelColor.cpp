/*
 * Sets each label's colour from the toggle's current value; a toggle found on the object is kept
 * for later calls.
 */
#include "Script/UI/Widgets/Spare/KXLabelColor.h"

#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

void KXLabelColor::ToggleLabelColor() {
    if (!m_Toggle) m_Toggle = Object().Get<Toggle>();
    if (!m_Toggle) return;
    for (Label* label : Object().AllDown<Label>()) label->color = m_Toggle->Value() ? m_PressColor : m_RelaseColor;
}

DESCRIBE(KXLabelColor)
