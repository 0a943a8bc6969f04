#include "engine/app/Options.h"

#include <functional>

#include "engine/base/Text.h"

namespace engine {

namespace {

struct Option {
    const char* name;
    const char* value;  // what follows it; none for a switch
    const char* help;
    std::function<bool(StartOptions&, const std::string&)> take;
};

auto Number(auto StartOptions::*field, int64_t least) {
    return [field, least](StartOptions& o, const std::string& text) {
        auto value = ReadInt(text);
        if (!value || *value < least || *value > INT64_C(0x7fffffff)) return false;
        o.*field = static_cast<std::remove_reference_t<decltype(o.*field)>>(*value);
        return true;
    };
}
auto Word(auto StartOptions::*field) {
    return [field](StartOptions& o, const std::string& text) {
        o.*field = text;
        return !text.empty();
    };
}
auto Switch(bool StartOptions::*field) {
    return [field](StartOptions& o, const std::string&) { return o.*field = true; };
}

const std::vector<Option>& Options() {
    static const std::vector<Option> options = {
        {"--watch", nullptr, "the computer plays both sides", Switch(&StartOptions::watch)},
        {"--practice", nullptr, "start with batting practice", Switch(&StartOptions::practice)},
        {"--headless", nullptr, "run without a window, as fast as it can", Switch(&StartOptions::headless)},
        {"--seed", "N", "play the match that this number gives, the same each time", Number(&StartOptions::seed, 1)},
        {"--innings", "N", "innings of a match, 1 to 9",
         [](StartOptions& o, const std::string& text) {
             return Number(&StartOptions::innings, 1)(o, text) && o.innings <= 9;
         }},
        {"--matches", "M", "play M matches without a window and print the league's figures",
         Number(&StartOptions::matches, 1)},
        {"--team", "NAME", "print a team sheet (\"all\": the names of the teams)", Word(&StartOptions::team)},
        {"--frames", "N", "stop after N frames", Number(&StartOptions::frames, 1)},
        {"--picture", "FILE", "write what the last frame shows as a PNG", Word(&StartOptions::picture)},
        {"--size", "WxH", "size of the window in pixels",
         [](StartOptions& o, const std::string& text) {
             auto parts = Split(text, 'x');
             return parts.size() == 2 && Number(&StartOptions::width, 320)(o, std::string(parts[0])) &&
                    Number(&StartOptions::height, 180)(o, std::string(parts[1]));
         }},
        {"--language", "NAME", "of the team sheet: English, Korean ...", Word(&StartOptions::language)},
        {"--help", nullptr, "list these options", Switch(&StartOptions::help)},
    };
    return options;
}

}  // namespace

std::string OptionList() {
    std::string text = "Options:\n";
    for (const Option& o : Options()) {
        std::string left = std::string("  ") + o.name + (o.value ? std::string(" ") + o.value : "");
        left.resize(20, ' ');
        text += left + o.help + "\n";
    }
    return text;
}

std::optional<StartOptions> ReadOptions(const std::vector<std::string>& arguments, std::string& message) {
    StartOptions result;
    for (size_t i = 0; i < arguments.size(); ++i) {
        auto option =
            std::find_if(Options().begin(), Options().end(), [&](const Option& o) { return arguments[i] == o.name; });
        if (option == Options().end()) {
            message = "There is no option " + arguments[i] + ".\n" + OptionList();
            return std::nullopt;
        }
        std::string value;
        if (option->value) {
            if (i + 1 == arguments.size()) {
                message = arguments[i] + " needs a value: " + option->value + ".\n" + OptionList();
                return std::nullopt;
            }
            value = arguments[++i];
        }
        if (!option->take(result, value)) {
            message = std::string(option->name) + " can't take \"" + value + "\".\n" + OptionList();
            return std::nullopt;
        }
    }
    return result;
}

}  // namespace engine
