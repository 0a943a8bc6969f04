#include "tests/Script/Peer/RelayMatch.h"

#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/MatchRecord.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"

using namespace Tcp::Session::Game;

namespace {

Routine<> LogIn(NetAddress server, uint64_t seed) {
    Single::Data()->Load(eSceneType::InGame);
    while (!Single::Data()->IsLoadComplate()) co_await NextFrame();
    ServerInfo& session = *ServerInfo::Instance();
    session.ServiceType = "IP";
    session.ServerURL = server.Text();
    ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync());
    std::string token = std::to_string(seed);
    token.resize(64, 'a');
    co_await session.LoginToServer(token, Format("member{0}", seed), LoginPlatform::Guest);
}

std::string StateOfMatch() {
    const auto state = MatchRecord::GetDebugInfo(0);
    std::string text = Format("{0}{1} {2}:{3} count {4}-{5}, {6} out, {7} to {8}, runners", state.NowInning,
                              state.IsBottom ? "b" : "t", state.HomeTeamScore, state.AwayTeamScore, state.BallCount,
                              state.StrikeCount, state.OutCount, state.PvPNowPitcherSeq, state.PvPNowHitterSeq);
    for (eBASE base : {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        text += Format(" {0}", state.SafePlayerOrder.Get(base));
    return text;
}

}  // namespace

RelayClient::RelayClient(Server::MemoryServer& server, uint64_t seed, LinkQuality link)
    : host(server.AddClient()), m_runtime(std::make_unique<Runtime>(TestContent(), seed)), m_link(link), m_dice(seed) {
    host->up = host->down = {.delay = link.delay / 2, .jitter = link.jitter / 2};
    Do([&] {
        ListenLog(Callback<const LogLine&>(nullptr, "RelayClient", [this](const LogLine& line) {
            if (line.level >= Level::Error) errors.push_back(line.text);
            if (line.level >= Level::Exception) ADD_FAILURE() << line.text << "\n" << line.stack;
        }));
        UseTransport(host);
        ServerInfo::Instance()->ports.ShowPopup = [this](SessionPopup popup) {
            if (popup.ok) m_popup = popup.ok;
        };
        engine::Run(LogIn(server.Address(), seed));
    });
}

RelayClient::~RelayClient() {
    Do([] { TheLoop().Quit(); });
}

void RelayClient::Search(eGameMode mode) {
    MatchAdd request;
    request.matching_type = mode;
    Do([&] { ServerInfo::C2S_SendSession(request); });
}

bool RelayClient::IsInLobby() {
    return Do([] { return Single::Scene()->IsCurrentScene(eSceneType::Lobby) && ServerInfo::CanSend(); });
}

void RelayClient::Step() {
    Do([this] {
        TheLoop().Step();
        if (const auto confirm = std::exchange(m_popup, {})) confirm();
        if (!Single::GameStep() || !Single::Engine()->m_bIsStartEngin) return;
        if (m_link.stalls && Chance(900)) host->Stall(1);
        Watch();
        Play();
    });
}

void RelayClient::Watch() {
    const KXGameStepManager& steps = *Single::GameStep();
    if (std::exchange(m_visit, steps.GetVisit()) == steps.GetVisit()) return;
    lastStep = NameOf(steps.GetCurrentStep());
    if (steps.IsCurrentStep(eGameStep::TimeOutWait)) ++holds;
    if (steps.IsCurrentStep(eGameStep::SelectBallType)) {
        meetings.push_back(StateOfMatch());
        m_swingFrame = Chance(3) ? 1000 : m_dice.Below(3);
    }
    if (!steps.IsCurrentStep(eGameStep::EndGameScore)) return;
    finalScore =
        Format("{0}:{1}", Single::GameState()->GetTotalScoreToHome(), Single::GameState()->GetTotalScoreToAway());
    result = KXPvPMgr::Instance()->Facts.pEndGame->game_result;
    Single::ActorCtrl()->Port().Leave();
}

void RelayClient::Play() {
    KXCtrlPort& port = Single::ActorCtrl()->Port();
    if (Chance(10)) port.Skip();
    if (!Single::Engine()->IsAttackToUser()) return Pitch(port);
    if (Chance(200)) port.Steal(Single::GameState()->GetPlayerToMainSafeBase(eBASE::BASE_1));
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (ball && ball->IsPitching() && ball->PitchInfo().m_iFrame == ball->GetSwingFream() + m_swingFrame)
        port.Swing(true);
}

void RelayClient::Pitch(KXCtrlPort& port) {
    if (Chance(15)) port.PressGauge();
    if (Chance(15)) port.Release();
    if (!port.IsOpen(eCtrlOrder::PitchType) || !Chance(5)) return;
    if (Chance(40) && port.Walk()) return;
    if (Chance(10)) port.PickOff(Single::GameState()->GetPlayerToMainSafeBase(eBASE::BASE_1));
    port.MovePitch({static_cast<float>(m_dice.Below(7) - 3) / 10, 0});
    port.Pitch(Single::Engine()->GetActorToPitcher()->Info()->GetPitchType().front());
}

RelayMatch::RelayMatch(int players, uint64_t seed, LinkQuality link) : server({.sampleAccounts = true}, TestContent()) {
    for (int i = 0; i < players; ++i)
        clients.push_back(std::make_unique<RelayClient>(server, seed * 10 + static_cast<uint64_t>(i), link));
    const auto isLoggedIn = [](const auto& client) {
        return client->Do([] { return ServerInfo::CanSend() && !ServerInfo::IsWaiting(); });
    };
    EXPECT_TRUE(Until([&] { return std::ranges::all_of(clients, isLoggedIn); }, 30));
}

bool RelayMatch::Until(const std::function<bool()>& done, int mostSeconds) {
    for (double seconds = 0; seconds < mostSeconds; seconds += Clock::TickLength) {
        for (const auto& client : clients) client->Step();
        server.Step();
        if (done()) return true;
    }
    for (const auto& client : clients) {
        std::cout << "A client stands in " << client->lastStep << " after " << client->meetings.size() << " pitches\n";
        for (const std::string& error : client->errors) std::cout << "  " << error << "\n";
    }
    return false;
}

void RelayMatch::Search(eGameMode mode) {
    for (const auto& client : clients) client->Search(mode);
}

bool RelayMatch::PlayToLobby() {
    return Until([this] { return std::ranges::all_of(clients, &RelayClient::IsInLobby); }, 1500);
}
