// How many rooms one server thread carries: the time that the server takes to read, check and forward the messages of
// running plays. The network is in memory, so sockets and TLS, which run on another thread, are not counted.
#include <benchmark/benchmark.h>

#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Peer.h"
#include "server/GameServer.h"
#include "server/MemoryServer.h"
#include "server/ServerRules.h"
#include "tests/server/BareClient.h"

namespace Server {
namespace {

constexpr double StepSeconds = 0.001;
constexpr int MessagesASecond = 60;  // of a busy room: one from each client at every tick of a play

// A client on the connection with which it joined its match. The connection that logged in and
// searched is another one, which SeatTwo drops when it returns.
struct Seated {
    BareClient client;
    int64_t account;
    PVP::JoinAck match;
};

// Logs in two accounts of the pair's own (pair 3 takes "6" and "7"), lets both search, and then
// joins each to the room named in its notice over a second connection. The notices are read in a
// second loop because a match needs both searches; after the first search alone there is no
// opponent yet.
std::vector<Seated> SeatTwo(MemoryServer& server, int64_t pair) {
    const auto connect = [&] {
        return BareClient(*server.AddClient(), server.Address(), [&server] { server.Step(StepSeconds); });
    };
    MatchAdd search;
    search.matching_type = eGameMode::PvP;
    std::vector<std::pair<BareClient, ConnectAck>> players;
    for (int i = 0; i < 2; ++i) {
        BareClient client = connect();
        const ConnectAck login = client.Ask(BareClient::ConnectAs(std::to_string(2 * pair + i)));
        client.Ask(search);
        players.emplace_back(std::move(client), login);
    }
    std::vector<Seated> seats;
    for (auto& [player, login] : players) {
        Tcp::Session::PVP::Connect hello;
        hello.account_idx = login.account_idx;
        hello.access_token = login.access_token;
        hello.room_idx = player.Notices<S2C_EnterGame>().at(0)->pvp_server_connect_info->game_group_idx;
        Seated& seat = seats.emplace_back(Seated{connect(), login.account_idx, {}});
        seat.client.Ask(hello);
        seat.client.group = {Network::ETcpGroup::PVP, hello.room_idx};
        seat.match = seat.client.Ask(PVP::Join());
        seat.client.Send(Shared(PVP::C2S_ReadyGame()));
        seat.client.Send(Shared(PVP::C2S_InplayReady()));
    }
    // Callers count on this order: the visitor is seat 0 and the home side seat 1, whichever of
    // them searched first.
    if (seats[0].match.is_home) std::swap(seats[0], seats[1]);
    return seats;
}

// Returns the frame with which the home side then moves three of its fielders.
Bytes BeginPlay(Seated& visitor, Seated& home) {
    // Both clients send the same snapshot, with the version that the home client was told. The
    // visitor bats, so the hitter comes from his lineup and the pitcher from the home side's.
    PVP::C2S_PlayDebugInfo snapshot;
    snapshot.CheckSnapShotVersion = home.client.Notices<PVP::S2C_InplayReady>().at(0)->CheckSnapShotVersion;
    snapshot.NowInning = 9;
    snapshot.AttackTeamUID = visitor.account;
    snapshot.PvPNowHitterSeq = visitor.match.current_lineup->hitter_player_seqs[0];
    snapshot.PvPNowPitcherSeq = home.match.current_lineup->slot_player_seqs[0];
    for (Seated* seat : {&visitor, &home}) seat->client.Send(Shared(snapshot));
    home.client.Send(Shared(PVP::C2S_SelectBallType()));

    PVP::C2C_DefenderTargetPos moves;
    for (size_t slot = 6; slot < 9; ++slot) {
        PVP::DefenderTargetPos move;
        move.iSeqId = home.match.current_lineup->slot_player_seqs[slot];
        move.vTargetPos = move.vSyncPos = {20, 0, 70};
        moves.list.push_back(Shared(move));
    }
    // Encoded once here, so that the timed loop sends ready bytes and the clients' encoding isn't
    // measured.
    return home.client.FrameOf(Shared(moves));
}

void Rooms(benchmark::State& state) {
    ShowLog(Level::Warning);
    MemoryServer server({.adjustRules =
                             [](ServerRules& rules) {
                                 // An iteration sends one message from a seat and steps the server
                                 // by a millisecond, which makes 1000 a second by that clock, and
                                 // the same play goes on for the whole run. The usual limits are
                                 // for people, so they are lifted.
                                 rules.Connections = rules.SeatMessagesPerSecond = rules.PlaySeconds = 1'000'000;
                             }},
                        std::make_shared<const Content>(std::vector<std::filesystem::path>{BUILT_CONTENT}));
    std::vector<std::vector<Seated>> rooms;
    std::vector<Bytes> frames;
    for (int64_t pair = 0; pair < state.range(0); ++pair) {
        std::vector<Seated>& seats = rooms.emplace_back(SeatTwo(server, pair));
        frames.push_back(BeginPlay(seats[0], seats[1]));
    }
    // Works off the messages that began the plays, which BeginPlay sent without waiting, before
    // the timing starts.
    server.Step(StepSeconds);
    for (auto _ : state) {
        for (size_t i = 0; i < rooms.size(); ++i) rooms[i][1].client.link->Send(frames[i]);
        server.Step(StepSeconds);
        // Empties the visitors' links of the forwarded frames, which would otherwise pile up as
        // long as the benchmark runs.
        for (std::vector<Seated>& seats : rooms)
            for (Frame frame; seats[0].client.link->Next(frame);) {
            }
    }
    const RelayTally& tally = server.Game().Matches().Tally();
    // A dropped message costs other work than a forwarded one, so a run with any of these has no
    // valid result.
    if (tally.malformed + tally.outOfTurn + tally.records > 0) return state.SkipWithError("Messages were dropped");
    const auto messages = static_cast<double>(state.iterations() * state.range(0));
    state.counters["messages"] = {messages, benchmark::Counter::kIsRate};
    // At 120,000 messages a second, for example, the thread would carry 120,000 / 60 = 2000 busy
    // rooms.
    state.counters["busy_rooms_carried"] = {messages / MessagesASecond, benchmark::Counter::kIsRate};
}
BENCHMARK(Rooms)->Name("RelayRooms")->ArgName("rooms")->Arg(32)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Server
