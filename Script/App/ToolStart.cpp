#include "Script/App/ToolStart.h"

#include <cstdio>

#include "Script/App/GameWindow.h"
#include "Script/App/KXInGameScene.h"
#include "Script/App/MatchRun.h"
#include "Script/App/PlayersFolder.h"
#include "Script/App/ScreenViewer.h"
#include "Script/Data/Options/DebugOptions.h"
#include "Script/Framework/Single.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "engine/scene/Loop.h"

namespace {

std::vector<ToolStart>& Tools() {
    static std::vector<ToolStart> tools;
    return tools;
}

}  // namespace

bool ToolStart::Register(ToolStart tool) {
    Tools().insert(std::ranges::upper_bound(Tools(), tool.name, {}, &ToolStart::name), tool);
    return true;
}

const std::vector<ToolStart>& ToolStart::All() { return Tools(); }

const ToolStart* ToolStart::Find(std::string_view name) {
    const auto found = std::ranges::find(Tools(), name, &ToolStart::name);
    return found != Tools().end() ? &*found : nullptr;
}

void ToolStart::EnterScene() const {
    if (scene == Scene::Test) {
        LoadMatchData();
        Single::Scene()->GoTo(eSceneType::Test);
        do TheLoop().Step();
        while (Single::Scene()->IsLoading());
        return;
    }
    KXInGameScene::ShowMatches();
    if (scene == Scene::Tutorial) return StartTutorialMatch();
    StartMatch({.iInnings = 3, .bPlayed = true, .bPractice = scene == Scene::Practice});
}

int ShowTool(std::shared_ptr<const Content> content, const StartOptions& options) {
    if (options.tool == "list") {
        for (const ToolStart& tool : ToolStart::All()) std::puts(std::string(tool.name).c_str());
        return 0;
    }
    const ToolStart* tool = ToolStart::Find(options.tool);
    if (!tool) throw std::runtime_error(Format("There is no tool {0}. --tool list names them.", options.tool));

    const PlayersFolder folder(options.data);  // for the files that tools write
    if (options.matches) {
        if (!tool->playMatches) throw std::runtime_error(Format("{0} plays no matches.", options.tool));
        StartOptions inFolder = options;
        inFolder.data = folder.Path();
        return std::fputs(tool->playMatches(std::move(content), inFolder).c_str(), stdout) < 0;
    }
    GameWindow window(std::move(content), options, options.seed ? options.seed : 1, folder.Path());
    DebugOptions::Current().isDeveloperStart = true;
    tool->EnterScene();
    if (const std::string why = window.Open(options.tool); !why.empty()) throw std::runtime_error(why);
    tool->open(tool->name);
    if (options.picture.empty() || options.frames) {
        window.Run();
    } else {
        constexpr int SettleFrames = 30;  // the rows fade in
        TheLoop().Steps(SettleFrames);
        RenderStill();
    }
    return window.WritePicture() ? 0 : 1;
}
