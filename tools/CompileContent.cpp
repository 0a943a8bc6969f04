// Checks and compiles the game's content: compile_content CONTENT_FOLDER OUTPUT_FOLDER
#include <cstdio>
#include <exception>

#include "Script/Data/KFS/TableCompiler.h"
#include "Script/Data/Model/HardValueTable.h"
#include "server/ServerRules.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/UI/Framework/TemplateCheck.h"
#include "engine/scene/Loop.h"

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

// Needs the compiled tables, for the keys of the texts.
std::vector<std::string> ScreenMistakes(const std::filesystem::path& content, const std::filesystem::path& output) {
    ShowLog(Level::Assertion);
    Runtime runtime(std::make_shared<const Content>(std::vector{content, output}), 1);
    Runtime::Use use(runtime);
    KFSLocalization::Choose("English");
    std::vector<std::string> mistakes = TemplateMistakes();
    TheLoop().Quit();
    for (std::string& mistake : mistakes)
        if (std::filesystem::exists(content / mistake.substr(0, mistake.find(':'))))
            mistake = (content / mistake).string();
    return mistakes;
}

bool Report(const std::vector<std::string>& mistakes) {
    for (const std::string& mistake : mistakes) std::fprintf(stderr, "%s\n", mistake.c_str());
    if (!mistakes.empty()) std::fprintf(stderr, "Mistakes in the content: %zu\n", mistakes.size());
    return !mistakes.empty();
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
        if (Report(mistakes)) return 1;
        std::printf("%d table files written\n", tables.Write(output));
        Server::ServerRulesTable().GetPreparation()(Content({output}));  // throws when a rule is missing or unfit
        if (Report(ScreenMistakes(content, output))) return 1;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
    return 0;
}
