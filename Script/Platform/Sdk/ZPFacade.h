#pragma once
// The platform SDK itself, as the controller calls it.
#include "Script/Game.h"
#include "engine/data/Json.h"

namespace ZormaPlus::Corex {

using ZPArguments = std::vector<JsonValue>;

class ZPFacade {
public:
    virtual ~ZPFacade() = default;
    // A query returns its value. Every other method answers on a later frame, never inside the call, through the
    // controller's OnEvent or OnEvent2.
    virtual JsonValue Call(std::string_view method, const ZPArguments& arguments) = 0;
};

}  // namespace ZormaPlus::Corex
