#pragma once
// What the partner's analytics library knows of the app and the device.
#include "Script/Game.h"
#include "engine/data/Json.h"

namespace Quillbar {

struct PellarkDefaults {
    static JsonValue ValueOf(std::string_view property);  // by the name of a record's property; none for another name
    static std::string_view Platform() { return "linux"; }
};

}  // namespace Quillbar
