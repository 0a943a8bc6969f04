#include "tests/Script/Peer/RelayMatch.h"

#include <sstream>

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/VexorLeagueLineUp.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Session/ServerInfo.h"
#include "server/Economy/Cards.h"
#include "server/Economy/Loot.h"
#include "server/GameServer.h"
#include "server/Transaction.h"

using namespace Server;

namespace {

constexpr int LongestStep = 90 * 30;  // ticks

ServerOptions OptionsFor(const RelayMatch::Setup& setup) {
    ServerOptions options{
        .database = setup.database, .sampleAccounts = true, .seed = setup.seed, .adjustRules = setup.adjustRules};
    if (setup.mode == eGameMode::FullCount) options.date = DateTime::Of(2026, 12, 3, 12);  // a challenge runs then
    return options;
}

// Every card becomes another one of its position, so that all skills come up in the course of some seeds.
void DrawCards(Account& account, Random& dice) {
    std::vector<int> unused;
    for (const auto* card : Table<PlayerCardTable>().Get_EnableCardList()) unused.push_back(card->CardUID);
    for (OwnedCard& card : account.cards) {
        for (int tries = 0; tries < 50; ++tries) {
            const int idn = unused[static_cast<size_t>(dice.Below(ToInt(unused.size())))];
            if (CardRow(idn).GroupPosition != CardRow(card.idn).GroupPosition ||
                FindBy(account.cards, &OwnedCard::idn, idn))
                continue;
            card.idn = idn;
            break;
        }
    }
}

// The selected line-up for every mode, and for the ranked one a rotation and a bench of the other cards.
void StoreSquads(Account& account) {
    constexpr size_t Rotation = 3, BenchOfAGroup = 2;
    pd_Lineup lineup = account.SelectedLineup();
    for (eLineupType type : {eLineupType::EventMode_FullCount, eLineupType::VexorLeague}) {
        lineup.lineup_idn = type;
        StoreLineup(account, lineup);
    }
    RankedState& ranked = account.ranked;
    ranked.rotation = {lineup.slot_player_seqs[0]};
    ranked.bench = {};
    int slot = 0;
    for (const OwnedCard& card : account.cards) {
        if (Contains(lineup.slot_player_seqs, card.seq)) continue;
        const eGroupPosition position = CardRow(card.idn).GroupPosition;
        auto& bench = position == eGroupPosition::Pitcher     ? ranked.bench.pitcher_seqs
                      : position == eGroupPosition::Catcher   ? ranked.bench.catcher_seqs
                      : position == eGroupPosition::InFielder ? ranked.bench.infield_seqs
                                                              : ranked.bench.outfield_seqs;
        if (position == eGroupPosition::Pitcher && ranked.rotation.size() < Rotation)
            ranked.rotation.push_back(card.seq);
        else if (bench.Size() < BenchOfAGroup) bench[++slot] = card.seq;
    }
}

template<class Request>
void Ask(RelayClient& client, Request request, std::function<void(const typename Request::Ack&)> apply = {}) {
    client.Do([&] { ServerInfo::C2S_SendSession(request, {.apply = apply}); });
}

std::string FirstDifference(const std::string& first, const std::string& second, RelayMatch::Compare compare) {
    std::istringstream firstLines(first), secondLines(second);
    for (std::string one, other; std::getline(firstLines, one) && std::getline(secondLines, other);) {
        const bool isRecord = one.starts_with("record") || one.starts_with("stats");
        if (one != other && (!isRecord || compare == RelayMatch::Compare::Records))
            return Format("'{0}' against '{1}'\n", one, other);
    }
    return {};
}

}  // namespace

RelayMatch::RelayMatch(std::shared_ptr<const Content> content, Setup setup)
    : server(OptionsFor(setup), content), m_content(std::move(content)), m_setup(setup), m_dice(setup.seed) {
    for (int i = 0; i < Players(); ++i) {
        const auto host = m_hosts.emplace_back(server.AddClient());
        host->up = host->down = {.delay = setup.link.delay / 2, .jitter = setup.link.jitter / 2};
    }
    m_clients.resize(m_hosts.size());
    LogIn();
    for (int i = 0; i < Players(); ++i) {
        server.Game().Transact([&, idx = m_accounts.emplace_back(Client(i).Account())](Transaction& transaction) {
            Account& account = transaction.Open(idx)->account;
            if (setup.mode != eGameMode::FullCount) DrawCards(account, m_dice);  // the challenge bans some
            StoreSquads(account);
        });
    }
    LogIn();
}

void RelayMatch::LogIn() {
    for (int i = 0; i < Players(); ++i) Restart(i);
    if (!Until([this] { return std::ranges::all_of(m_clients, &RelayClient::IsIdle); }, 30))
        throw std::runtime_error("The players could not log in");
}

void RelayMatch::Kill(int index) {
    Host(index).Cut();
    m_clients[static_cast<size_t>(index)].reset();
}

void RelayMatch::Restart(int index) {
    const auto place = static_cast<size_t>(index);
    Kill(index);
    m_clients[place] = std::make_unique<RelayClient>(RelayClient::Setup{.content = m_content,
                                                                        .transport = m_hosts[place],
                                                                        .server = server.Address(),
                                                                        .player = place + 1,
                                                                        .seed = m_setup.seed * 10 + place});
}

void RelayMatch::Suffer(Mishap mishap, int index, double seconds) {
    const auto pause = [&](bool isPaused) {
        Client(index).isFrozen = isPaused;
        Client(index).Do([&] { KXPvPMgr::Instance()->OnPause(isPaused); });
    };
    switch (mishap) {
    case Mishap::Cut:
        Client(index).confirmsPopups = false;
        Host(index).Cut();
        Wait(seconds);
        Client(index).confirmsPopups = true;
        return;
    case Mishap::Pause:
        pause(true);
        Wait(seconds);
        return pause(false);
    case Mishap::Kill:
        Kill(index);
        Wait(seconds);
        Restart(index);
        Until([&] { return Client(index).HasMatch(); }, 5);
        return;
    case Mishap::Stall: Host(index).Stall(seconds); return Wait(seconds);
    case Mishap::Gone: return Kill(index);
    }
}

void RelayMatch::Search() {
    if (m_setup.mode == eGameMode::ClubFriendly || m_setup.mode == eGameMode::ClubFriendlyWithMyDeck) {
        CreateRoom offer;
        offer.game_mode = m_setup.mode;
        JoinRoom acceptance;
        Ask(Client(0), offer, [&](const CreateRoomAck& room) { acceptance.roomIdx = room.roomIdx; });
        Until([&] { return !acceptance.roomIdx.empty(); });
        Ask(Client(1), acceptance);
    } else {
        MatchAdd search;
        search.matching_type = m_setup.mode;
        for (const auto& client : m_clients) {
            if (m_setup.mode == eGameMode::VexorLeague)
                Ask(*client, VexorLeagueLobby(), [](const VexorLeagueLobbyAck& lobby) {
                    ClientGameData::Model<ClientGameData::VexorLeagueLineUp>().SetData(lobby);
                });
            Ask(*client, search);
        }
    }
    if (!Until([this] { return std::ranges::all_of(m_clients, &RelayClient::HasMatch); }, 60))
        throw std::runtime_error("The players found no match");
}

void RelayMatch::Step() {
    constexpr int TicksBetweenStalls = 900;
    for (int i = 0; i < Players(); ++i) {
        if (!m_clients[static_cast<size_t>(i)]) continue;
        Client(i).Step();
        if (Client(i).IsAtTitle()) Restart(i);
        if (m_setup.link.stalls && m_dice.Below(TicksBetweenStalls) == 0 && Host(i).up.stalledUntil + 2 < Host(i).Now())
            Host(i).Stall(1);
    }
    server.Step();
    if (Tally().repairs <= std::ssize(repairs)) return;
    const auto witness = std::ranges::find_if(m_clients, [](const auto& client) { return client != nullptr; });
    const eGameStep play = witness == m_clients.end() ? eGameStep::None : (*witness)->seen.lastPlay;
    repairs.push_back(Format("{0}: {1}", play, Tally().lastRepair));
}

bool RelayMatch::Until(const std::function<bool()>& done, double mostSeconds) {
    const auto isStuck = [](const auto& client) {
        return client && client->HasMatch() && client->seen.ticksInStep > LongestStep;
    };
    for (double seconds = 0; seconds < mostSeconds && std::ranges::none_of(m_clients, isStuck);
         seconds += Clock::TickLength) {
        Step();
        if (done()) return true;
    }
    return false;
}

void RelayMatch::Wait(double seconds) {
    for (; seconds > 0; seconds -= Clock::TickLength) Step();
}

bool RelayMatch::PlayToLobby() {
    constexpr double LongestMatch = 3600;  // seconds
    const auto isDone = [](const auto& client) { return !client || client->IsIdle(); };
    return Until([&] { return std::ranges::all_of(m_clients, isDone); }, LongestMatch);
}

int RelayMatch::Batting() {
    return Client(0).Do([] { return Single::GameState() && Single::Engine()->IsAttackToUser(); }) ? 0 : 1;
}

Account RelayMatch::Stored(int index) {
    return server.Game().Store().Load(m_accounts[static_cast<size_t>(index)]).value();
}

const RelayTally& RelayMatch::Tally() { return server.Game().Matches().Tally(); }

std::string RelayMatch::Faults(Compare compare) {
    std::string faults;
    if (Tally().malformed > 0) faults += Format("The relay refused {0}\n", Tally().lastMalformed);
    for (const auto& client : m_clients)
        if (client && !client->errors.empty()) faults += Format("A client logged: {0}\n", client->errors.front());
    if (Players() == 1 || !m_clients[0] || !m_clients[1]) return faults;
    return faults + Difference(Client(0).seen, Client(1).seen, compare);
}

std::string RelayMatch::Difference(const RelayClient::Seen& first, const RelayClient::Seen& second, Compare compare) {
    for (const auto& [number, state] : first.meetings) {
        const auto other = second.meetings.find(number);
        const std::string difference =
            other == second.meetings.end() ? "" : FirstDifference(state, other->second, compare);
        if (!difference.empty()) return Format("At meeting {0}: {1}", number, difference);
    }
    const std::string difference = FirstDifference(first.finalState, second.finalState, compare);
    return difference.empty() || compare == Compare::Meetings ? "" : "At the end: " + difference;
}

std::string RelayMatch::LastMessages() {
    std::string text;
    for (const auto& client : m_clients) {
        if (!client) continue;
        text += Format("A client is in {0} after:\n", client->seen.step);
        for (const std::string& line : client->lastMessages) text += "  " + line + "\n";
    }
    return text;
}
