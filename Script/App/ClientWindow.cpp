#include "Script/App/ClientWindow.h"

#include <thread>

#include "Script/App/ClientStart.h"
#include "Script/App/GameWindow.h"
#include "Script/App/KXLobbyScene.h"
#include "Script/App/PlayersFolder.h"
#include "Script/App/ScreenViewer.h"
#include "Script/Framework/Single.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Login/TitleScreen.h"
#include "engine/scene/Loop.h"
#include "server/ServerThread.h"

namespace {

// Frames that are merely counted can outrun the server's thread, and so run into the time limits of requests.
constexpr std::chrono::milliseconds PauseForServer{5};

Server::ServerOptions OwnServer(const StartOptions& options, const std::filesystem::path& folder) {
    Server::ServerOptions server;
    // The developer's panel knows the server "Local" by a fixed port; otherwise any free one serves.
    if (options.dev) server.listen = NetAddress::Parse(TitleScreen::LocalAddress).value();
    server.database = Server::ServerOptions::DatabaseIn(folder);
    server.testStore = true;
    server.computerPlayers = !options.noCpu;
    server.date = options.date;
    server.dev = options.dev;
    return server;
}

}  // namespace

int ShowClient(std::shared_ptr<const Content> content, const StartOptions& options) {
    if (!options.trust.empty() && !ReadFile(options.trust))
        throw std::runtime_error(Format("The certificate {0} can't be read.", options.trust.string()));
    const PlayersFolder folder(options.data);
    std::optional<Server::ServerThread> server;
    if (options.server.empty()) server.emplace(content, OwnServer(options, folder.Path()));

    const bool isLive = GameWindow::IsLive(options);
    const uint64_t anySeed = isLive ? static_cast<uint64_t>(DateTime::Now().ticks) : 1;
    GameWindow window(std::move(content), options, options.seed ? options.seed : anySeed, folder.Path());
    if (const std::string why = window.Open("Baseball"); !why.empty())
        throw std::runtime_error(why + "\n--headless plays a match without a window.");

    ClientStart{server ? server->Address().Text() : options.server, options.trust, options.language, options.dev}
        .Begin();
    constexpr int FramesBeforePicture = 120;  // without --frames, which the window itself counts
    window.Run([&, frames = 0](double) mutable {
        if (!isLive && ServerInfo::IsWaiting()) std::this_thread::sleep_for(PauseForServer);
        return isLive || options.frames || ++frames < FramesBeforePicture;
    });
    if (isLive) CloseScreens();
    if (!options.picture.empty()) RenderStill();
    return window.WritePicture() ? 0 : 1;
}

void CloseScreens() {
    if (!Single::Scene()->IsCurrentScene(eSceneType::Lobby) || Single::Scene()->IsLoading()) return;
    const auto awaitServer = [start = Clock::Real()] {
        constexpr double MostSeconds = 1;  // in all, for a server that doesn't answer
        do {
            TheLoop().Step();
            std::this_thread::sleep_for(PauseForServer);
        } while ((ServerInfo::IsWaiting() || !ServerInfo::CanSend()) && Clock::Real() - start < MostSeconds);
    };
    awaitServer();  // a game that was minimised for long has lost its connection, and saves nothing without one
    // As before a match. It also stops the chain of popups, which would open the next one for nobody to see.
    if (auto* lobby = Single::Scene()->GetCurrentScene<KXLobbyScene>()) Run(lobby->OnRelease());
    awaitServer();
}
