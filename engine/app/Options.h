#pragma once
// The options of the command line.
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace engine {

struct StartOptions {
    std::string team, language;
    uint64_t seed = 0;  // 0: none given
    int frames = 0;     // stop after so many; 0: no limit
    int innings = 0, matches = 0;
    int width = 1280, height = 720;
    bool watch = false, practice = false, headless = false, help = false;
    std::filesystem::path picture;
};

// None, with a message that says what is wrong and lists the options, when an option is unknown or its value unfit.
std::optional<StartOptions> ReadOptions(const std::vector<std::string>& arguments, std::string& message);
std::string OptionList();

}  // namespace engine
