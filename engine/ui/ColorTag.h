#pragma once
#include <cstdio>
#include <string>

#include "engine/base/Math.h"

namespace engine {

// The mark-up that gives a label's following text that colour, such as "[f9b934]".
inline std::string ColorTag(Color colour) {
    const auto byte = [](float part) { return ToInt(part * 255 + 0.5f); };
    char tag[16];
    std::snprintf(tag, sizeof tag, "[%02x%02x%02x]", byte(colour.r), byte(colour.g), byte(colour.b));
    return tag;
}

}  // namespace engine
