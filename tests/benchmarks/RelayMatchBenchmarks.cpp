// Many seeded matches of whole clients over the relay, on perfect, usual and bad links in turn. Prints each match that
// hung, differed between the clients, needed the relay's repair or was lost by one of its limits, and how often each
// play came up.
//
//   benchmarks --benchmark_filter=RelayMatches
//
// In the environment: MATCHES=200 plays so many of each kind, FIRST_SEED=44 begins there, BAD_LINK=1 uses no other
// link.
#include <benchmark/benchmark.h>

#include <iostream>
#include <thread>

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Session/ServerInfo.h"
#include "server/GameServer.h"
#include "server/ServerRules.h"
#include "tests/Script/Peer/RelayMatch.h"
#include "tests/benchmarks/Benchmarks.h"

namespace {

using Compare = RelayMatch::Compare;
using enum eGameStep;

struct Kind {
    PacketData::eGameMode mode;
    int players;
    bool hasMishap;  // one in each match, at a random moment
};

std::string InterruptAtRandom(RelayMatch& match, uint64_t seed) {
    constexpr Mishap Mishaps[] = {Mishap::Cut, Mishap::Pause, Mishap::Kill, Mishap::Stall};
    Random dice(seed);
    const Mishap mishap = Mishaps[dice.Below(4)];
    const int player = dice.Below(match.Players());
    match.Wait(1 + dice.Below(4500) * Clock::TickLength);
    if (!match.Client(player).HasMatch() || match.Client(player).seen.result) return {};
    const std::string note = Format(" ({0} of {1} in {2})", mishap, player, match.Client(player).seen.step);
    match.Suffer(mishap, player, 0.5 + dice.Below(12));
    return note;
}

// The bots' own pitches never get away. Now many do, but not so many that a half would never end.
void PitchWildly(RelayMatch& match, bool atTheBatter) {
    for (int i = 0; i < match.Players(); ++i) {
        match.Client(i).meddle = [atTheBatter] {
            const KXGameState& state = *Single::GameState();
            const bool isWild = state.m_iStrikeCount != 1 && state.m_iOutCount > 0 && state.GetTotalScoreToAttack() < 3;
            KXHardKXT::Instance()->m_bIsErrorPitching = isWild;
            KXHardKXT::Instance()->m_bIsDeadBallPitching = isWild && atTheBatter;
        };
    }
}

void RelayMatches(benchmark::State& state, Kind kind) {
    constexpr LinkQuality Links[] = {PerfectLink, UsualLink, BadLink};
    constexpr eGameStep Plays[] = {Pitching,     HitsPlay,      FoulPlay,
                                   StealPlay,    CheckPlay,     ErrorPlay,
                                   DeadBallPlay, HomeRunAction, GroundRuleDoublePlay,
                                   ChangeEvent};
    ShowLog(Level::Error);
    uint64_t seed = FromEnvironment("FIRST_SEED", 1) - 1;
    for (auto _ : state) {
        ++seed;
        const LinkQuality link = FromEnvironment("BAD_LINK", 0) ? BadLink : Links[seed % std::size(Links)];
        RelayMatch match(GameContent(), {kind.mode, kind.players, seed, link});
        match.Search();
        for (int i = 0; i < match.Players(); ++i) {
            match.Client(i).bot.habits = RestlessHabits;
            match.Client(i).bot.habits.relieves = 2;
        }
        if (seed % 5 == 0) match.Client(0).bot.habits = UnhurriedHabits;  // the other has to wait for him
        if (seed % 4 == 0) PitchWildly(match, seed % 8 == 0);
        const std::string note = kind.hasMishap ? InterruptAtRandom(match, seed) : "";
        const bool ended = match.PlayToLobby();
        const bool isWhole = note.empty() && match.Tally().records == 0;
        std::string faults = match.Faults(isWhole ? Compare::Records : Compare::Situations);

        state.counters["hung"] += !ended;
        state.counters["differed"] += !faults.empty();
        state.counters["repairs"] += ToInt(match.repairs.size());
        state.counters["forfeits"] += match.Tally().forfeits;
        for (int i = 0; i < match.Players(); ++i) state.counters["throws"] += match.Client(i).seen.throws;
        for (eGameStep play : Plays) state.counters[std::string(NameOf(play))] += match.Client(0).seen.steps[play];

        for (const std::string& repair : match.repairs) faults += Format("repair after {0}\n", repair);
        if (match.Tally().forfeits > 0) faults += "lost by a limit, since no bot gives up\n";
        if (!ended) faults += Format("hung in {0}\n", match.Client(0).seen.step);
        if (!faults.empty()) std::cout << Format("seed {0}{1}: {2}", seed, note, faults) << std::flush;
    }
}

// Two clients and the server on real sockets. The match runs many times faster than its clock, so the limits on
// messages and on a match's length are lifted. This is no test, because the delays are the machine's.
void RelayMatchOnSockets(benchmark::State& state) {
    const auto allowAll = [](Server::ServerRules& rules) {
        rules.SeatMessagesPerSecond = 1'000'000;
        rules.PitchSeconds = 0;
    };
    Server::GameServer server(
        GameContent(), {.sampleAccounts = true, .date = Server::MemoryServer::DefaultTime(), .adjustRules = allowAll});
    RelayClient first({.content = GameContent(), .server = server.Address(), .player = 1, .seed = 1});
    RelayClient second({.content = GameContent(), .server = server.Address(), .player = 2, .seed = 2});
    const auto until = [&](auto isReached) {
        constexpr int MostSteps = 100'000;
        for (int step = 0; step < MostSteps; ++step) {
            for (RelayClient* client : {&first, &second}) client->Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            server.Step();
            if (isReached(first) && isReached(second)) return true;
        }
        return false;
    };
    for (auto _ : state) {
        if (!until(std::mem_fn(&RelayClient::IsIdle))) return state.SkipWithError("The players could not log in");
        Tcp::Session::Game::MatchAdd search;
        search.matching_type = PacketData::eGameMode::PvP;
        for (RelayClient* client : {&first, &second}) client->Do([&] { ServerInfo::C2S_SendSession(search, {}); });
        if (!until(std::mem_fn(&RelayClient::HasMatch)) || !until(std::mem_fn(&RelayClient::IsIdle)))
            return state.SkipWithError("The match did not come to its end");
        state.counters["meetings"] += ToInt(first.seen.meetings.size());
        state.counters["differed"] += RelayMatch::Difference(first.seen, second.seen, Compare::Records) != "";
    }
    state.counters["repairs"] = server.Matches().Tally().repairs;
    state.counters["malformed"] = server.Matches().Tally().malformed;
    state.counters["errors"] = ToInt(first.errors.size() + second.errors.size());
}
BENCHMARK(RelayMatchOnSockets)->Iterations(3)->Unit(benchmark::kMillisecond)->UseRealTime();

const bool isRegistered = [] {
    using enum PacketData::eGameMode;
    for (const bool hasMishap : {false, true}) {
        for (const int players : {1, 2}) {
            for (const auto mode : {PvP, ClubFriendly, FullCount, VexorLeague}) {
                if (players == 1 && mode == ClubFriendly) continue;
                const std::string name = Format("RelayMatches/{0}/{1}/{2}", hasMishap ? "mishap" : "calm",
                                                players == 1 ? "computer" : "two", mode);
                benchmark::RegisterBenchmark(name.c_str(), RelayMatches, Kind{mode, players, hasMishap})
                    ->Iterations(FromEnvironment("MATCHES", 3))
                    ->Unit(benchmark::kMillisecond);
            }
        }
    }
    return true;
}();

}  // namespace
