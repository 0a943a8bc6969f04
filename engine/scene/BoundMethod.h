#pragma once
// A method of a component that content names, with what it passes on. Widgets hold lists of them.
#include <string>

#include "engine/scene/Component.h"

namespace engine {

struct BoundMethod : Record {
    Ref<Component> target;
    std::string method;
    std::string argument;     // a text, number, enumeration value or flag
    Ref<SceneObject> object;  // or an object of that name
    Ref<Component> source;    // or a member of a component, read when the method is called
    std::string member;
    FIELDS(target, method, argument, object, source, member)

    bool Living() const { return static_cast<bool>(target); }
    void Call() const;  // nothing once the target is gone
};

}  // namespace engine
