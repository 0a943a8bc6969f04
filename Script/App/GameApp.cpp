#include "Script/App/GameApp.h"

#include <cstdio>

#include "Script/App/ClientWindow.h"
#include "Script/App/MatchRun.h"
#include "Script/App/MatchWindow.h"
#include "Script/App/ScreenViewer.h"
#include "Script/App/TeamSheet.h"
#include "Script/App/ToolStart.h"
#include "engine/app/Folders.h"

namespace {

void Print(std::string_view text) { std::fwrite(text.data(), 1, text.size(), stdout); }

// The sources come before the built content, so that an edited template shows without a build.
std::shared_ptr<const Content> OpenSourceContent() {
    return std::make_shared<const Content>(
        std::vector<std::filesystem::path>{ProgramFolder().parent_path() / "Content", ProgramFolder() / "Content"});
}
std::shared_ptr<const Content> OpenContent() {
    const auto folder = ProgramFolder() / "Content";
    auto content = std::make_shared<const Content>(std::vector{folder});
    if (!content->Has("Scenes/InGame.txt"))
        throw std::runtime_error("The game's content is missing: " + folder.string());
    return content;
}
int PlayWithoutWindow(const StartOptions& options) {
    const MatchOrder order{.iSeed = options.seed ? options.seed : 1,
                           .iInnings = options.innings ? options.innings : 9,
                           .iFrames = options.frames,
                           .strLanguage = options.language,
                           .clubs = options.clubs.empty() && options.matches ? "all" : options.clubs};
    if (!options.matches) {
        const BoxScore box =
            PlayMatch(OpenContent(), order, [](std::string_view line) { Print(Format("{0}\n", line)); });
        Print(box.Text() + "\n" + box.Final() + "\n");
        return 0;
    }
    const auto boxes =
        PlayMatches(OpenContent(), order, options.matches, [](const BoxScore& box) { Print(box.Final() + "\n"); });
    Print("\n" + LeagueFigures(boxes));
    return 0;
}

}  // namespace

int RunGame(const StartOptions& options) {
    ShowLog(Level::Error);  // warnings are for the developers' log
    try {
        if (!options.screen.empty()) return ViewScreen(OpenSourceContent(), options);
        if (!options.tool.empty()) return ShowTool(OpenContent(), options);
        if (!options.team.empty()) {
            Print(TeamSheet(OpenContent(), options.team, options.language));
            return 0;
        }
        if (options.matches || (options.headless && options.picture.empty())) return PlayWithoutWindow(options);
        const bool startsInMatch =
            options.match || options.watch || options.practice || options.innings || !options.clubs.empty();
        if (!startsInMatch) return ShowClient(OpenContent(), options);
        std::string why;
        if (const auto result = ShowMatch(OpenContent(), options, why)) return *result;
        std::fprintf(stderr, "%s\n", why.c_str());
        return PlayWithoutWindow(options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
