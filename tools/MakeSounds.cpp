// Makes the game's sounds from their recipes and scores: make_sounds RECIPES SCORES SOUND_FONT OUTPUT_FOLDER
#include <cstdio>
#include <exception>

#include "engine/audio/SoundRecipes.h"
#include "engine/base/Files.h"
#include "tools/SoundFontBand.h"

int main(int count, char** arguments) {
    if (count != 5) {
        std::fprintf(stderr, "make_sounds RECIPES SCORES SOUND_FONT OUTPUT_FOLDER\n");
        return 2;
    }
    try {
        auto read = [](const char* path) {
            auto bytes = engine::ReadFile(path);
            if (!bytes) throw std::runtime_error(std::string(path) + ": can't be read");
            return std::string(engine::AsText(*bytes));
        };
        const SoundFontBand band(read(arguments[2]), arguments[3]);
        std::printf("%d sounds made\n", engine::CookSounds(read(arguments[1]), band, arguments[4]));
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
    return 0;
}
