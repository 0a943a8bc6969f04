/*
 * Lays out JSON in one pass over its characters, tracking only the nesting depth.
 */
#include "Script/Platform/Sdk/ZPUtils.h"

namespace ZormaPlus::Corex::ZPUtils {

std::string ArrangeJSON(std::string_view json) {
    constexpr size_t Indent = 3;
    std::string out;
    size_t depth = 0;
    const auto breakLine = [&] { out.append("\n").append(depth * Indent, ' '); };
    for (const char c : json) {
        if (c == '}' || c == ']') {
            // The depth is unsigned: a surplus closing bracket must leave it at 0.
            depth -= depth > 0;
            breakLine();
        }
        out += c;
        depth += c == '{' || c == '[';
        if (c == '{' || c == '[' || c == ',') breakLine();
    }
    return out;
}

}  // namespace ZormaPlus::Corex::ZPUtils
