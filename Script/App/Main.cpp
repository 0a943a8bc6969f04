// The game's command.
#include <cstdio>

#include "Script/App/GameApp.h"

int main(int count, char** words) {
    std::string message;
    auto options = ReadOptions(std::vector<std::string>(words + 1, words + count), message);
    if (!options) {
        std::fputs(message.c_str(), stderr);
        return 2;
    }
    if (options->help) {
        std::fputs(OptionList().c_str(), stdout);
        return 0;
    }
    return RunGame(*options);
}
