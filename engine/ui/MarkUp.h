#pragma once
// Codes in texts: [ffcc00] [ffcc0080] colour; [b] [i] [u] [s] [sup] and their ends; [url=TARGET] [/url]; [-] ends the
// code opened last. Anything else in brackets is text.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

struct TextSpan {
    std::string text;
    std::optional<Color> color;
    bool bold = false, italic = false, underline = false, strike = false, raised = false;
    std::string link;
};

std::vector<TextSpan> ReadMarkUp(std::string_view text);
std::string Harmless(std::string_view text);  // shows as it is inside a text with codes: for what players wrote

}  // namespace engine
