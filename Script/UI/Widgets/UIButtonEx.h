#pragma once
// Buttons that change more than one picture.
#include "engine/ui/Button.h"

// Recolours further widgets with its state.
class UIButtonEx : public engine::Button {
public:
    struct Extra : engine::Record {
        Ref<engine::Widget> widget;
        Color normal, hover, pressed, disabled;
        FIELDS(widget, normal, hover, pressed, disabled)
    };
    std::vector<Extra> extras;
    FIELDS_AFTER(engine::Button, extras)

protected:
    void Show() override;
};

// Has named sets of sprites, each with objects that show with it.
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
