// The game server behind a real socket, with its database on disk: a request's round trip, the requests a second of 64
// clients, and what it costs while nobody asks.
#include <benchmark/benchmark.h>

#include <ctime>

#include "Script/Network/Messages/Cards.h"
#include "engine/net/SocketTransport.h"
#include "server/MemoryServer.h"
#include "server/ServerRules.h"
#include "server/ServerThread.h"
#include "tests/TemporaryFolder.h"
#include "tests/server/BareClient.h"

namespace Server {
namespace {

class Bench {
public:
    explicit Bench(int64_t clientCount) {
        ShowLog(Level::Warning);
        m_server.emplace(std::make_shared<const Content>(std::vector<std::filesystem::path>{BUILT_CONTENT}),
                         ServerOptions{.database = m_folder.path / "accounts.sqlite",
                                       .sampleAccounts = true,
                                       .date = MemoryServer::DefaultTime(),
                                       .adjustRules = [](ServerRules& rules) { rules.RequestsPerSecond = 1'000'000; }});
        for (int64_t i = 0; i < clientCount; ++i)
            clients.emplace_back(m_sockets, m_server->Address()).Ask(BareClient::ConnectAs(std::to_string(i)));
    }
    ~Bench() { clients.clear(); }  // while their sockets still stand

    std::vector<BareClient> clients;

private:
    const TemporaryFolder m_folder;
    SocketTransport m_sockets;
    std::optional<ServerThread> m_server;
};

// Each client sends one request and waits for its answer. A writing request changes the account and so syncs the disk.
void Requests(benchmark::State& state) {
    Bench bench(state.range(0));
    LineupSelect request;
    request.lineup_idn = eLineupType::League1;
    for (auto _ : state) {
        if (state.range(1))
            request.lineup_idn =
                request.lineup_idn == eLineupType::League1 ? eLineupType::League2 : eLineupType::League1;
        for (BareClient& client : bench.clients) client.Send(Shared(request));
        for (BareClient& client : bench.clients)
            if (!std::dynamic_pointer_cast<LineupSelectAck>(client.AwaitAnswer()))
                return state.SkipWithError("A request failed");
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(Requests)
    ->Name("ServerRequests")
    ->ArgNames({"clients", "writes"})
    ->ArgsProduct({{1, 64}, {0, 1}})
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

void Idle(benchmark::State& state) {
    constexpr std::chrono::seconds Settling(6), Watched(3);
    const Bench bench(state.range(0));
    std::this_thread::sleep_for(Settling);
    const std::clock_t before = std::clock();
    for (auto _ : state) std::this_thread::sleep_for(Watched);
    state.counters["percent_of_a_core"] =
        100.0 * static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC / Watched.count();
}
BENCHMARK(Idle)->Name("ServerIdle")->ArgName("clients")->Arg(1)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Server
