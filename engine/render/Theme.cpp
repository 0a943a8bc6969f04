/*
 * Reads the rows of Theme.tsv into three tables, one each for colours, sizes and times, and
 * answers look-ups by role. ReadTheme fills a Theme once per call; the GameTheme service gets it
 * through the content's Share and keeps the pointer, so ColorOf, SizeOf and TimeOf go straight to
 * the tables. A role that its table lacks is logged and gives the fallback passed to Look.
 */
#include "engine/render/Theme.h"

#include <charconv>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/base/Runtime.h"
#include "engine/base/Text.h"
#include "engine/data/Sheet.h"

namespace engine {
namespace {

struct RoleHash : std::hash<std::string_view> {
    using is_transparent = void;  // a role is looked up without being copied
};
// Both the mark above and std::equal_to<> are needed: lacking either, find would accept only a
// std::string.
template<class T> using ByRole = std::unordered_map<std::string, T, RoleHash, std::equal_to<>>;

struct Theme {
    ByRole<Color> colors;
    ByRole<float> sizes, times;
};

// Kinds of rows: Colour (hexadecimal), Size, Time (milliseconds).
std::shared_ptr<const Theme> ReadTheme(const Content& content) {
    auto theme = std::make_shared<Theme>();
    const Sheet sheet(content, "Theme.tsv");
    if (!sheet.Exists()) LogOnce(Level::Error, "The content has no Theme.tsv");
    for (const Sheet::Row& row : sheet) {
        const std::string role(row.Text("Role"));
        const std::string_view kind = row.Text("Kind"), value = row.Text("Value");
        if (kind == "Colour") {
            uint32_t rgb = 0;
            // The parser stops at the first character that is no digit, so "12G456" fails the end
            // test and "FFF" the length test.
            if (value.size() != 6 || std::from_chars(value.begin(), value.end(), rgb, 16).ptr != value.end())
                row.Complain("a colour has six hexadecimal digits");
            theme->colors[role] = Color::Hex(rgb);
        } else if (kind == "Time") {
            // Milliseconds become seconds: 2000 is stored as 2.
            theme->times[role] = row.Number("Value") / 1000;
        } else if (kind == "Size") {
            theme->sizes[role] = row.Number("Value");
        } else {
            row.Complain("the kind is Colour, Size or Time");
        }
    }
    return theme;
}

// Keeps every look-up out of the content's lock.
struct GameTheme {
    explicit GameTheme(Runtime& runtime)
        : theme(runtime.GetContent().Share<Theme>("Theme", [&] { return ReadTheme(runtime.GetContent()); })) {}
    std::shared_ptr<const Theme> theme;
};

// The pointer to member picks the table, so one role name may stand in several tables without a
// clash.
template<class T> T Look(ByRole<T> Theme::*list, std::string_view role, T missing) {
    const ByRole<T>& values = (*Runtime::Current().Service<GameTheme>().theme).*list;
    if (const auto found = values.find(role); found != values.end()) return found->second;
    LogOnce(Level::Error, Format("Theme.tsv has no \"{0}\"", role));
    return missing;
}

}  // namespace

Color ColorOf(std::string_view role) { return Look(&Theme::colors, role, Color{}); }
// Asks without the log line that ColorOf writes for an unknown role.
bool HasColor(std::string_view role) { return Runtime::Current().Service<GameTheme>().theme->colors.contains(role); }
float SizeOf(std::string_view role) { return Look(&Theme::sizes, role, 0.0f); }
float TimeOf(std::string_view role) { return Look(&Theme::times, role, 0.0f); }
Vec3 AsVec(Color c) { return {c.r, c.g, c.b}; }

}  // namespace engine
