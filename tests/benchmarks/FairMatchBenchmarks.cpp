// How often a person wins against the computer that the server chooses for him: whole matches of modelled players of
// three kinds, by how far the account has come. Prints the part of the matches won with its standard error, and the
// runs in a match.
//
//   benchmarks --benchmark_filter=FairMatches
//
// In the environment: MATCHES=400 plays so many of each kind (200), on THREADS=2 threads (4), from FIRST_SEED=1000 on;
// RANKED=1 plays ranked matches, which need league 3.
// And what is different about the player: CARDS=8 is the level of his cards, SAME_PITCH=1 throws one type only,
// MIDDLE=1 throws it down the middle, SWING_AT_ALL=1 lets no pitch pass.
#include <benchmark/benchmark.h>

#include <atomic>
#include <iostream>
#include <thread>

#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/Teams.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Ranked/RankedSquad.h"
#include "server/GameServer.h"
#include "server/MemoryServer.h"
#include "server/Transaction.h"
#include "tests/Script/Peer/RelayClient.h"
#include "tests/benchmarks/Benchmarks.h"
#include "tests/benchmarks/ModelledPlayer.h"

namespace {

constexpr int MatchesOfAnAccount = 5, TicksToAnswer = 30;

// How far an account has come. Without a level of cards it is new.
struct Progress {
    const char* name;
    int trophies, cardLevel;
};
// A card level of 0 starts the server without sample accounts and leaves the cards as they are,
// unless CARDS sets a level.
constexpr Progress Progresses[] = {
    {"new", 0, 0}, {"league_3", 400, 3}, {"league_5", 1150, 5}, {"league_10", 3150, 9}, {"league_15", 4700, 13}};

// A broken match still counts in matches, so it lowers the part won as a lost one does.
struct Tally {
    int matches = 0, won = 0, drawn = 0, broken = 0, runs = 0, runsAgainst = 0;
    double seconds = 0;

    void Add(const Tally& other) {
        matches += other.matches, won += other.won, drawn += other.drawn, broken += other.broken;
        runs += other.runs, runsAgainst += other.runsAgainst;
        seconds += other.seconds;
    }
    std::string Text() const {
        // The standard error of a proportion, the root of p(1 - p) / n: 100 wins in 200 matches
        // print as 50.0 ± 3.5. There must be at least one match, as everything here is divided by
        // their number.
        const double part = static_cast<double>(won) / matches, error = std::sqrt(part * (1 - part) / matches);
        return Format("{0:F1} % won ± {1:F1}, {2:F2} : {3:F2} runs, {4:F1} min", part * 100, error * 100,
                      static_cast<double>(runs) / matches, static_cast<double>(runsAgainst) / matches,
                      seconds / matches / 60);
    }
};

// A server, and one player on it with his account.
class LonePlayer {
public:
    LonePlayer(const Progress& progress, ModelledPlayer::Skill skill, uint64_t seed)
        : m_server({.sampleAccounts = progress.cardLevel > 0, .seed = seed}, GameContent()),
          m_host(m_server.AddClient()), m_player(skill, HabitsInEnvironment(), seed), m_seed(seed) {
        // Logs in twice. The first login gives the client the account that the transaction opens
        // by its number; the second replaces the client with one that starts from the changed
        // trophies and cards.
        LogIn();
        m_server.Game().Transact([&](Server::Transaction& transaction) {
            Server::Account& account = transaction.Open(m_client->Account())->account;
            account.match.elo_point = progress.trophies;
            const int level = FromEnvironment("CARDS", progress.cardLevel);
            if (level > 0)
                for (Server::OwnedCard& card : account.cards) card.level = level;
        });
        LogIn();
    }

    // Searches for a match, waits until the client has one, then steps on until it is idle again
    // and reads the result that it has seen. Only the second wait goes into the seconds, so the
    // search is not part of the match's length.
    Tally Play() {
        Tcp::Session::Game::MatchAdd search;
        search.matching_type = PacketData::eGameMode::PvP;
        if (FromEnvironment("RANKED", 0) > 0) {
            search.matching_type = PacketData::eGameMode::VexorLeague;
            m_client->Do([] {
                ServerInfo::C2S_SendSession(Tcp::Session::Game::VexorLeagueLobby(), {.apply = RankedSquad::Prepare});
            });
            // The condition is asked once a tick and holds at the 31st, which leaves the lobby
            // request that long to be answered before the search is sent.
            Until([ticks = 0]() mutable { return ++ticks > TicksToAnswer; });
        }
        m_client->Do([&] { ServerInfo::C2S_SendSession(search, {}); });
        Tally tally{.matches = 1};
        Until([this] { return m_client->HasMatch(); });
        tally.seconds = Until([this] { return m_client->IsIdle(); });
        const auto result = m_client->seen.result;
        // The seed is printed so that the same account can be played again with FIRST_SEED.
        if (!result) {
            std::cout << Format("seed {0}: no result after {1} minutes, the last step was {2}\n", m_seed,
                                tally.seconds / 60, m_client->seen.step)
                      << std::flush;
            return {.matches = 1, .broken = 1};
        }
        tally.won = result->game_result == PacketData::pe_GameResult::Win;
        tally.drawn = result->game_result == PacketData::pe_GameResult::Draw;
        // The scores are keyed by account: the player's own goes to runs, another one to
        // runsAgainst.
        for (const auto& [team, score] : result->ScoreInfo)
            (team == m_client->Account() ? tally.runs : tally.runsAgainst) += score->Runs;
        return tally;
    }

private:
    static ModelledPlayer::Habits HabitsInEnvironment() {
        return {.samePitch = FromEnvironment("SAME_PITCH", 0) > 0,
                .downTheMiddle = FromEnvironment("MIDDLE", 0) > 0,
                .swingsAtAll = FromEnvironment("SWING_AT_ALL", 0) > 0};
    }

    // The old client goes first, then the host's connections are cut, and only then does a new
    // client start on the same host. Returns once that client is idle, or when Until gives up.
    void LogIn() {
        m_client.reset();
        m_host->Cut();
        m_client = std::make_unique<RelayClient>(RelayClient::Setup{
            .content = GameContent(), .transport = m_host, .server = m_server.Address(), .player = 1, .seed = m_seed});
        // The client keeps a pointer to this object, which therefore must not be moved or copied
        // while the client lives.
        m_client->player = [this] { m_player.Act(); };
        Until([this] { return m_client->IsIdle(); });
    }

    // Steps the client and then the server by one tick until done holds, asking once after each
    // pair. The seconds are those of the game, not of the wall clock, and the last tick is not
    // added, so a condition met at once gives 0. After an hour of game time it returns without a
    // sign of failure, so the caller has to look at the outcome itself.
    double Until(const std::function<bool()>& done) {  // the seconds that it took
        constexpr double Longest = 3600;
        double seconds = 0;
        for (; seconds < Longest; seconds += Clock::TickLength) {
            m_client->Step();
            m_server.Step();
            if (done()) break;
        }
        return seconds;
    }

    Server::MemoryServer m_server;
    std::shared_ptr<MemoryHost> m_host;
    ModelledPlayer m_player;
    uint64_t m_seed;
    // Declared last and so destroyed first, while the host and the server that it talks to still
    // exist.
    std::unique_ptr<RelayClient> m_client;
};

Tally PlayMany(const Progress& progress, ModelledPlayer::Skill skill) {
    // Rounds down to whole accounts: 200 matches are 40 accounts, and so are 203.
    const int accounts = FromEnvironment("MATCHES", 200) / MatchesOfAnAccount;
    // Threads take the next account number when they are free, so a long match holds up only its
    // own thread. The seed follows from the account and not from the thread, so THREADS does not
    // change which seeds are played.
    std::atomic<int> next = 0;
    // One tally for each thread, so adding needs no lock. The vector must not grow afterwards, as
    // the threads hold references into it.
    std::vector<Tally> tallies(static_cast<size_t>(FromEnvironment("THREADS", 4)));
    std::vector<std::jthread> threads;
    for (Tally& tally : tallies) {
        threads.emplace_back([&] {
            for (int account; (account = next++) < accounts;) {
                LonePlayer player(progress, skill, static_cast<uint64_t>(FromEnvironment("FIRST_SEED", 1) + account));
                for (int i = 0; i < MatchesOfAnAccount; ++i) tally.Add(player.Play());
            }
        });
    }
    // Destroying a jthread joins it, so the tallies are complete before they are summed.
    threads.clear();
    for (size_t i = 1; i < tallies.size(); ++i) tallies[0].Add(tallies[i]);
    return tallies[0];
}

void FairMatches(benchmark::State& state, const Progress& progress, ModelledPlayer::Skill skill) {
    ShowLog(Level::Error);
    Tally tally;
    for (auto _ : state) tally = PlayMany(progress, skill);
    state.SetLabel(tally.Text());
    state.counters["drawn"] = tally.drawn;
    state.counters["broken"] = tally.broken;
}

// The initialiser is run for its side effect: it registers 5 stages times 3 skills, 15 benchmarks
// with names such as FairMatches/league_3/good. One iteration is enough for each, since it already
// plays the whole set of matches.
const bool isRegistered = [] {
    const std::pair<const char*, ModelledPlayer::Skill> Players[] = {
        {"good", ModelledPlayer::Good}, {"ordinary", ModelledPlayer::Ordinary}, {"clumsy", ModelledPlayer::Clumsy}};
    for (const Progress& progress : Progresses)
        for (const auto& [name, skill] : Players)
            benchmark::RegisterBenchmark(Format("FairMatches/{0}/{1}", progress.name, name).c_str(), FairMatches,
                                         progress, skill)
                ->Iterations(1)
                ->Unit(benchmark::kSecond)
                ->UseRealTime();
    return true;
}();

}  // namespace
