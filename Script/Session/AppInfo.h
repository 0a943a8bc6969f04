#pragma once
// How this build names itself to servers and services.
#include <string_view>

struct AppInfo {
    static constexpr std::string_view Identifier = "baseball";
    static constexpr std::string_view Version = "1.0.0";
    static constexpr std::string_view Platform = "Linux";
};
