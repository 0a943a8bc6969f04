// Synthesises the game's sounds from their recipes: make_sounds RECIPES OUTPUT_FOLDER
#include <cstdio>
#include <exception>

#include "engine/audio/SoundRecipes.h"
#include "engine/base/Files.h"

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "make_sounds RECIPES OUTPUT_FOLDER\n");
        return 2;
    }
    try {
        const auto recipes = engine::ReadFile(arguments[1]);
        if (!recipes) throw std::runtime_error(std::string(arguments[1]) + ": can't be read");
        std::printf("%d sounds made\n", engine::CookSounds(engine::AsText(*recipes), arguments[2]));
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
    return 0;
}
