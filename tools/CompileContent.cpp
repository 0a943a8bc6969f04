// Compiles the game's content: compile_content CONTENT_FOLDER OUTPUT_FOLDER
#include <cstdio>
#include <exception>

#include "Script/Data/KFS/TableCompiler.h"
#include "engine/audio/SoundRecipes.h"

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "compile_content CONTENT_FOLDER OUTPUT_FOLDER\n");
        return 2;
    }
    try {
        KFS::TableCompiler tables(std::filesystem::path(arguments[1]) / "Tables");
        for (const std::string& mistake : tables.Mistakes()) std::fprintf(stderr, "%s\n", mistake.c_str());
        if (!tables.Mistakes().empty()) {
            std::fprintf(stderr, "%zu mistakes in the tables\n", tables.Mistakes().size());
            return 1;
        }
        std::printf("%d table files written\n", tables.Write(arguments[2]));
        const std::filesystem::path content = arguments[1], output = arguments[2];
        if (auto recipes = engine::ReadFile(content / "Sounds.tsv"))
            std::printf("%d sounds made\n", engine::CookSounds(engine::AsText(*recipes), output / "Sounds" / "Sound"));
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
    return 0;
}
