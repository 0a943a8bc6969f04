#pragma once
// A button with named sets of sprites, each with objects that are shown with it.
#include "engine/ui/Button.h"

class MultiSpriteButton : public engine::Button {
public:
    struct Group : engine::Record {
        std::string name, normal, hover, pressed, disabled;
        std::vector<Ref<SceneObject>> objects;
        FIELDS(name, normal, hover, pressed, disabled, objects)
    };
    std::vector<Group> groups;
    FIELDS_AFTER(engine::Button, groups)

    void Set(std::string_view group);
};
