#include "Script/UI/Widgets/Spare/UIButtonEx.h"

#include "engine/scene/Component.h"
#include "engine/ui/Widget.h"

void UIButtonEx::Show() {
    Button::Show();
    for (const Extra& extra : extras) {
        const Color* const colors[] = {&extra.normal, &extra.hover, &extra.pressed, &extra.disabled};
        if (extra.widget) extra.widget->color = *colors[static_cast<int>(State())];
    }
}

DESCRIBE(UIButtonEx::Extra)
DESCRIBE(UIButtonEx)
