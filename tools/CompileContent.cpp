// Checks and compiles the game's content: compile_content CONTENT_FOLDER OUTPUT_FOLDER
#include <cstdio>
#include <exception>

#include "Script/Data/KFS/TableCompiler.h"
#include "Script/Data/Model/HardValueTable.h"
#include "server/ServerRules.h"

namespace {

std::vector<std::string> BalanceMistakes(const std::filesystem::path& file) {
    const auto bytes = ReadFile(file);
    if (!bytes) return {file.string() + ": can't be read"};
    std::vector<std::string> mistakes;
    try {
        mistakes = HardValueTable::Mistakes(JsonValue::Parse(AsText(*bytes)));
    } catch (const DataError& e) {
        mistakes = {e.what()};
    }
    for (std::string& mistake : mistakes) mistake = file.string() + ": " + mistake;
    return mistakes;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "compile_content CONTENT_FOLDER OUTPUT_FOLDER\n");
        return 2;
    }
    const std::filesystem::path content = arguments[1], output = arguments[2];
    try {
        const KFS::TableCompiler tables(content / "Tables");
        std::vector<std::string> mistakes = BalanceMistakes(content / "JSons" / "HardValueTable.json");
        mistakes.insert(mistakes.end(), tables.Mistakes().begin(), tables.Mistakes().end());
        for (const std::string& mistake : mistakes) std::fprintf(stderr, "%s\n", mistake.c_str());
        if (!mistakes.empty()) {
            std::fprintf(stderr, "Mistakes in the content: %zu\n", mistakes.size());
            return 1;
        }
        std::printf("%d table files written\n", tables.Write(output));
        Server::ServerRulesTable().GetPreparation()(Content({output}));  // throws when a rule is missing or unfit
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
    return 0;
}
