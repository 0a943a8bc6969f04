#include "engine/app/Options.h"

#include <algorithm>

namespace engine {

std::string OptionList(const std::vector<Option>& options) {
    std::string text = "Options:\n";
    for (const Option& option : options)
        text +=
            Format("  {0,-24} {1}\n", option.name + (option.value ? Format(" {0}", option.value) : ""), option.help);
    return text;
}

std::string ReadOptions(const std::vector<Option>& options, const std::vector<std::string>& arguments) {
    for (size_t i = 0; i < arguments.size(); ++i) {
        const auto option =
            std::find_if(options.begin(), options.end(), [&](const Option& o) { return arguments[i] == o.name; });
        if (option == options.end()) return Format("There is no option {0}.\n{1}", arguments[i], OptionList(options));
        if (option->value && i + 1 == arguments.size())
            return Format("{0} needs a value: {1}.\n{2}", option->name, option->value, OptionList(options));
        const std::string value = option->value ? arguments[++i] : "";
        if (!option->take(value))
            return Format("{0} can't take \"{1}\".\n{2}", option->name, value, OptionList(options));
    }
    return {};
}

}  // namespace engine
