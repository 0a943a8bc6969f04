// The game's command.
#include <cstdio>

#include "Script/App/ContentCompiler.h"
#include "Script/App/GameApp.h"

int main(int count, char** words) {
    // The build's own mode.
    if (count == 4 && std::string_view(words[1]) == "--compile-content") return CompileContent(words[2], words[3]);
    StartOptions options;
    const std::string mistake = ReadOptions(options.Table(), {words + 1, words + count});
    if (!mistake.empty()) {
        std::fputs(mistake.c_str(), stderr);
        return 2;
    }
    if (options.help) {
        std::fputs(OptionList(options.Table()).c_str(), stdout);
        return 0;
    }
    return RunGame(options);
}
