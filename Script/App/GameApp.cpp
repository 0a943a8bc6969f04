#include "Script/App/GameApp.h"

#include <cstdio>

#include "Script/App/MatchRun.h"
#include "Script/App/MatchWindow.h"

namespace {

void Print(std::string_view strText) { std::fwrite(strText.data(), 1, strText.size(), stdout); }

std::shared_ptr<const Content> OpenContent(const StartOptions& options) {
    std::vector<std::filesystem::path> listFolder{std::filesystem::canonical("/proc/self/exe").parent_path() / "Content"};
    if (!options.content.empty()) listFolder.insert(listFolder.begin(), options.content);
    return std::make_shared<const Content>(listFolder);
}
int PlayWithoutWindow(const StartOptions& options) {
    const MatchOrder cOrder{options.seed ? options.seed : 1, options.innings ? options.innings : 9};
    if (!options.matches) {
        const BoxScore cBox = PlayMatch(OpenContent(options), cOrder, [](std::string_view strLine) { Print(Format("{0}\n", strLine)); });
        Print(cBox.Text() + "\n" + cBox.Final() + "\n");
        return 0;
    }
    const auto listBox = PlayMatches(OpenContent(options), cOrder, options.matches, [](const BoxScore& cBox) { Print(cBox.Final() + "\n"); });
    Print("\n" + LeagueFigures(listBox));
    return 0;
}

}  // namespace

int RunGame(const StartOptions& options) {
    try {
        if (options.headless || options.matches) return PlayWithoutWindow(options);
        std::string strWhy;
        if (const auto iResult = ShowMatch(OpenContent(options), options, strWhy)) return *iResult;
        std::fprintf(stderr, "%s\n", strWhy.c_str());
        return PlayWithoutWindow(options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
