#pragma once
// The repair of invalid UTF-8 that the readers of JSON, BSON and tables apply to every text.
#include <algorithm>

#include "engine/base/Text.h"

namespace engine {

// Replaces each damaged sequence by U+FFFD, so that the rest of the game may trust its texts.
inline std::string ValidUtf8(std::string text) {
    const bool ascii = std::all_of(text.begin(), text.end(), [](unsigned char byte) { return byte < 0x80; });
    return ascii ? std::move(text) : Encode(Decode(text));
}

}  // namespace engine
