#pragma once
// Texts whose places are named by the fields of a record: "{name} has {goods[0].goods_value:n0}".
#include "Script/Game.h"

struct ObjectFormatter {
    using Tokens = OrderedMap<std::string, std::string>;  // values given by name, before those of the record
    static std::string FormatWith(std::string_view formatString, const Record* source, const Tokens& tokens = {});
    static std::string FormatWith(std::string_view formatString, const Tokens& tokens) {
        return FormatWith(formatString, nullptr, tokens);
    }
    static std::string GetStringSection(std::string_view format, size_t leftIndex,
                                        size_t rightIndex) {  // strictly between
        return std::string(format.substr(leftIndex + 1, rightIndex - leftIndex - 1));
    }
};
