#pragma once
// What the game's command line asks for.
#include <filesystem>

#include "engine/app/Options.h"
#include "engine/base/DateTime.h"

struct StartOptions {
    std::vector<engine::Option> Table();  // the options, bound to the fields below

    std::string team, clubs, screen, tool, language;
    std::string server;  // "host:port"; empty: the game runs its own
    uint64_t seed = 0;   // 0: none given
    int frames = 0;      // stop after so many; 0: no limit
    int innings = 0, matches = 0;
    int width = 1280, height = 720;
    bool match = false, watch = false, practice = false, headless = false, dev = false, help = false;
    bool noCpu = false;  // these two are for the game's own server
    std::optional<engine::DateTime> date;
    std::filesystem::path picture, data, trust;
};
