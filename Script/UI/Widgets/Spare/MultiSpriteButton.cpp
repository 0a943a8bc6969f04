#include "Script/UI/Widgets/Spare/MultiSpriteButton.h"

#include "engine/ui/Sprite.h"

void MultiSpriteButton::Set(std::string_view group) {
    const auto wanted = std::find_if(groups.begin(), groups.end(), [&](const Group& g) { return g.name == group; });
    if (wanted == groups.end()) return LogWarning(Format("{0} has no sprites for {1}", Object().name, group));
    normal.sprite = wanted->normal;
    hover.sprite = wanted->hover;
    pressed.sprite = wanted->pressed;
    disabled.sprite = wanted->disabled;
    if (auto* sprite = target ? target->Get<engine::Sprite>() : nullptr) sprite->sprite = normal.sprite;
    Show();
    for (const Group& g : groups)
        for (const auto& object : g.objects)
            if (object) object->SetActive(false);
    for (const auto& object : wanted->objects)
        if (object) object->SetActive(true);
}

DESCRIBE(MultiSpriteButton::Group)
DESCRIBE(MultiSpriteButton)
