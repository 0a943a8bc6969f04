#pragma once
// Reads a command line by a table of options, and lists them for --help.
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Text.h"

namespace engine {

struct Option {
    using Take = std::function<bool(const std::string& value)>;  // stores the value; false when it is unfit

    const char* name;
    const char* value;  // the word that stands for its value in the list; none for a switch
    const char* help;
    Take take;

    // The usual ways of taking a value. The target must outlive the option.
    static Take Switch(bool& target) {
        return [&target](const std::string&) { return target = true; };
    }
    template<class T> static Take Word(T& target) {
        return [&target](const std::string& text) {
            target = text;
            return !text.empty();
        };
    }
    template<class T> static Take Number(T& target, int64_t least, int64_t most = INT32_MAX) {
        return [&target, least, most](const std::string& text) {
            const auto number = ReadInt(text);
            if (!number || *number < least || *number > most) return false;
            target = static_cast<T>(*number);
            return true;
        };
    }
};

// Empty when all is well; else a message that says what is wrong, followed by the list of the options.
std::string ReadOptions(const std::vector<Option>& options, const std::vector<std::string>& arguments);
std::string OptionList(const std::vector<Option>& options);

}  // namespace engine
