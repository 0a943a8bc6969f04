#include "Script/UI/Widgets/UIButtonEx.h"

#include "engine/scene/Component.h"
#include "engine/ui/Widget.h"

DESCRIBE(UIButtonEx::Extra)
DESCRIBE(UIButtonEx)
DESCRIBE(MultiSpriteButton::Group)
DESCRIBE(MultiSpriteButton)

void UIButtonEx::Show() {
    Button::Show();
    for (const Extra& extra : extras) {
        const Color* const colors[] = {&extra.normal, &extra.hover, &extra.pressed, &extra.disabled};
        if (extra.widget) extra.widget->color = *colors[static_cast<int>(State())];
    }
}

void MultiSpriteButton::Set(std::string_view group) {
    const auto wanted = std::find_if(groups.begin(), groups.end(), [&](const Group& g) { return g.name == group; });
    if (wanted == groups.end()) return LogWarning(Format("{0} has no sprites for {1}", Object().name, group));
    normal.sprite = wanted->normal;
    hover.sprite = wanted->hover;
    pressed.sprite = wanted->pressed;
    disabled.sprite = wanted->disabled;
    Show();
    for (const Group& g : groups)
        for (const auto& object : g.objects)
            if (object) object->SetActive(false);
    for (const auto& object : wanted->objects)
        if (object) object->SetActive(true);
}
