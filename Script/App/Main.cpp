// The game's command.
#include <cstdio>

#include "Script/App/GameApp.h"

int main(int count, char** words) {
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
