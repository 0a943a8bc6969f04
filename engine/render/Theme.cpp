#include "engine/render/Theme.h"

#include <charconv>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/base/Runtime.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

struct Theme {
    std::unordered_map<std::string, Color> colors;
    std::unordered_map<std::string, float> sizes, times;
};

// Rows: kind, role, value. Kinds: Colour (hexadecimal), Size, Time (milliseconds).
std::shared_ptr<const Theme> ReadTheme(const Content& content) {
    auto theme = std::make_shared<Theme>();
    const auto bytes = content.Read("Theme.tsv");
    if (!bytes) {
        LogOnce(Level::Error, "The content has no Theme.tsv");
        return theme;
    }
    for (std::string_view line : Split(AsText(*bytes), '\n')) {
        const auto cells = Split(line, '\t');
        if (cells.size() < 3 || line.starts_with('#')) continue;
        const std::string role(Trim(cells[1]));
        const std::string_view value = Trim(cells[2]);
        if (cells[0] == "Colour") {
            uint32_t rgb = 0;
            std::from_chars(value.data(), value.data() + value.size(), rgb, 16);
            theme->colors[role] = Color::Hex(rgb);
        } else {
            const auto number = static_cast<float>(ReadFloat(value).value_or(0));
            if (cells[0] == "Time") theme->times[role] = number / 1000;
            else theme->sizes[role] = number;
        }
    }
    return theme;
}

template<class T> T Look(std::unordered_map<std::string, T> Theme::*list, std::string_view role, T missing) {
    const Content& content = Runtime::Current().GetContent();
    const auto theme = content.Share<Theme>("Look", [&] { return ReadTheme(content); });
    const std::string name(role);
    const auto found = ((*theme).*list).find(name);
    if (found != ((*theme).*list).end()) return found->second;
    LogOnce(Level::Error, "Theme.tsv has no \"" + name + "\"");
    return missing;
}

}  // namespace

Color ColorOf(std::string_view role) { return Look(&Theme::colors, role, Color{}); }
float SizeOf(std::string_view role) { return Look(&Theme::sizes, role, 0.0f); }
float TimeOf(std::string_view role) { return Look(&Theme::times, role, 0.0f); }
Vec3 AsVec(Color c) { return {c.r, c.g, c.b}; }

}  // namespace engine
