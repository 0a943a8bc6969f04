#include "engine/ui/MarkUp.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace engine {

namespace {

constexpr std::string_view Guard = "\u2060";  // behind a bracket: it opens no code

struct Style {
    std::string_view code;
    bool TextSpan::*flag;
};
constexpr Style Styles[] = {{"b", &TextSpan::bold},
                            {"i", &TextSpan::italic},
                            {"u", &TextSpan::underline},
                            {"s", &TextSpan::strike},
                            {"sup", &TextSpan::raised}};

std::optional<Color> ReadColor(std::string_view code) {
    if ((code.size() != 6 && code.size() != 8) || code.find_first_not_of("0123456789abcdef") != code.npos)
        return std::nullopt;
    const auto value = static_cast<uint32_t>(std::stoul(std::string(code), nullptr, 16));
    return code.size() == 6 ? Color::Hex(value) : Color::Hex(value >> 8, static_cast<float>(value & 255) / 255);
}

struct Open {  // a code and what it changes
    std::string code;
    TextSpan style;
};

// False: no code.
bool Take(std::string_view inside, std::vector<Open>& open) {
    const std::string code = Lower(inside);
    TextSpan style = open.empty() ? TextSpan{} : open.back().style;
    if (code == "-") {
        if (!open.empty()) open.pop_back();
        return true;
    }
    if (const auto color = ReadColor(code)) {
        style.color = color;
        open.push_back({"c", style});
        return true;
    }
    if (code.starts_with("url=")) {
        style.link = inside.substr(4);
        open.push_back({"url", style});
        return true;
    }
    const bool ends = code.starts_with("/");
    const std::string_view name = std::string_view(code).substr(ends ? 1 : 0);
    const auto known =
        std::find_if(std::begin(Styles), std::end(Styles), [&](const Style& s) { return s.code == name; });
    if (known == std::end(Styles) && !(ends && name == "url")) return false;
    if (!ends) {
        style.*known->flag = true;
        open.push_back({std::string(name), style});
        return true;
    }
    const auto opened = std::find_if(open.rbegin(), open.rend(), [&](const Open& o) { return o.code == name; });
    if (opened == open.rend()) return true;
    for (auto later = opened.base(); later != open.end(); ++later) {  // what was opened inside goes on without it
        if (known == std::end(Styles)) {
            later->style.link.clear();
        } else {
            later->style.*known->flag = false;
        }
    }
    open.erase(std::next(opened).base());
    return true;
}

}  // namespace

std::vector<TextSpan> ReadMarkUp(std::string_view text) {
    std::vector<TextSpan> spans(1);
    std::vector<Open> open;
    while (!text.empty()) {
        const size_t end = text.front() == '[' ? text.find(']') : text.npos;
        if (end != text.npos && Take(text.substr(1, end - 1), open)) {
            text.remove_prefix(end + 1);
            TextSpan next = open.empty() ? TextSpan{} : open.back().style;
            if (spans.back().text.empty()) spans.pop_back();
            spans.push_back(std::move(next));
            continue;
        }
        spans.back().text += text.front();
        text.remove_prefix(text.substr(1).starts_with(Guard) && text.front() == '[' ? 1 + Guard.size() : 1);
    }
    return spans;
}

std::string Harmless(std::string_view text) { return Replace(text, "[", "[" + std::string(Guard)); }

}  // namespace engine
