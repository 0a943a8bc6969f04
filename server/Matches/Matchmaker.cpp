#include "server/Matches/Matchmaker.h"

#include "Script/Data/Rules/Clubs.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "server/Clubs/FriendlyMatches.h"
#include "server/GameServer.h"
#include "server/Matches/ComputerTeam.h"
#include "server/Matches/Settlement.h"
#include "server/ServerRules.h"
#include "server/Transaction.h"

namespace Server {
namespace {

constexpr int LowestCode = 100'000, HighestCode = 999'999;
constexpr int HomeParks = 10;

eStadium HomeParkOf(const Account& account) {
    return static_cast<eStadium>(static_cast<int>(eStadium::HomePark_01) + std::min(account.League(), HomeParks) - 1);
}

MatchSetup SetUp(int64_t room, const MatchMode& mode, const std::vector<Call*>& players, Side firstPlayersSide) {
    MatchSetup setup;
    setup.room = room;
    setup.mode = &mode;
    setup.entryFee = mode.IsRanked() ? Rules().RankedEntryFee : 0;
    const auto times = ValuesOf<eStadiumTimeZone>();
    setup.timeOfDay = times[static_cast<size_t>(Dice().Below(static_cast<int>(times.size())))];

    const Account& first = players.front()->account;
    const MatchTeam& firstTeam = setup.teams[firstPlayersSide] = MatchTeam::Of(*players.front(), mode);
    MatchTeam& otherTeam = setup.teams[Other(firstPlayersSide)];
    eStadium otherPark;
    if (players.size() > 1) {
        otherTeam = MatchTeam::Of(*players.back(), mode);
        otherPark = HomeParkOf(players.back()->account);
    } else {
        const Club& club = DrawClub(first);
        otherTeam = ComputerTeam(club, room, first, firstTeam, mode);
        otherPark = ValueOf<eStadium>(club.Stadium).value();
    }
    setup.stadium = firstPlayersSide == Home ? HomeParkOf(first) : otherPark;
    return setup;
}

}  // namespace

void Matchmaker::Search(int64_t account, const MatchMode& mode) {
    CancelSearch(account);
    CloseFriendlyRoom(account);
    const int patience = mode.IsRanked() ? Rules().RankedSearchSeconds : Rules().SearchSeconds;
    m_searchers.push_back({account, &mode, TheTransport().Now() + patience, std::nullopt});
}

void Matchmaker::PlayComputer(int64_t account, eAIMatchPickHomeAway side) {
    if (!IsSearching(account)) Search(account, *MatchMode::Find(eGameMode::PvP));
    Searcher& searcher = *FindBy(m_searchers, &Searcher::account, account);
    searcher.computerAt = TheTransport().Now();
    if (side != eAIMatchPickHomeAway::None) searcher.side = side == eAIMatchPickHomeAway::Home ? Home : Visitors;
}

bool Matchmaker::IsSearching(int64_t account) const { return FindBy(m_searchers, &Searcher::account, account); }

bool Matchmaker::CancelSearch(int64_t account) {
    return std::erase_if(m_searchers, [=](const Searcher& searcher) { return searcher.account == account; }) > 0;
}

std::string Matchmaker::OpenFriendlyRoom(int64_t host, const MatchMode& mode, Pings pings) {
    CancelSearch(host);
    CloseFriendlyRoom(host);
    std::erase_if(m_friendlyRooms, [=](const FriendlyRoom& room) { return room.host == host; });
    std::string code;
    do code = std::to_string(Dice().Between(LowestCode, HighestCode));
    while (FindBy(m_friendlyRooms, &FriendlyRoom::code, code));
    const double now = TheTransport().Now();
    m_friendlyRooms.push_back({code, host, &mode, now + Rules().FriendlyRoomSeconds, now, std::move(pings)});
    return code;
}

Matchmaker::Invitation Matchmaker::JoinFriendlyRoom(int64_t guest, const std::string& code) {
    FriendlyRoom* room = FindBy(m_friendlyRooms, &FriendlyRoom::code, code);
    if (!room || room->guest || room->host == guest) return Invitation::Unknown;
    if (room->cancelled) return Invitation::Cancelled;
    room->guest = guest;
    CancelSearch(guest);
    CloseFriendlyRoom(guest);
    return Invitation::Open;
}

bool Matchmaker::CloseFriendlyRoom(int64_t host) {
    FriendlyRoom* room = WaitingRoomOf(host);
    if (!room) return false;
    room->cancelled = true;
    if (room->shared) WithdrawFromFeed(*room->shared);
    return true;
}

Matchmaker::FriendlyRoom* Matchmaker::WaitingRoomOf(int64_t host) {
    FriendlyRoom* room = FindBy(m_friendlyRooms, &FriendlyRoom::host, host);
    return room && !room->guest && !room->cancelled ? room : nullptr;
}

void Matchmaker::Step() {
    std::erase_if(m_searchers, [&](const Searcher& searcher) { return !m_server.ConnectionOf(searcher.account); });
    PairSearchers();
    StartFriendlyMatches();
    CancelWithdrawn();
}

void Matchmaker::PairSearchers() {
    for (size_t i = 0; i < m_searchers.size();) {
        const Searcher first = m_searchers[i];
        // With the next one who searches for the same mode. From computerAt on, the computer plays instead.
        std::vector<int64_t> players = {first.account};
        for (size_t k = i + 1; k < m_searchers.size() && players.size() == 1 && TheTransport().Now() < first.computerAt;
             ++k)
            if (m_searchers[k].mode == first.mode) players.push_back(m_searchers[k].account);
        if (players.size() == 1 && TheTransport().Now() < first.computerAt) {
            ++i;
            continue;
        }
        // When only one of two may not play, the other searches on.
        const std::vector<int64_t> refused = StartMatch(*first.mode, players, first.side);
        for (int64_t account : refused.empty() ? players : refused) CancelSearch(account);
        for (int64_t account : refused) TellCancelled(account);
    }
}

void Matchmaker::StartFriendlyMatches() {
    const double now = TheTransport().Now();
    for (FriendlyRoom& room : m_friendlyRooms) {
        if (m_server.ConnectionOf(room.host)) room.hostSeenAt = now;
        // Who has only lost his link still shows the code on his screen, and is told of a match when he is back.
        if (now >= room.endsAt || now - room.hostSeenAt >= Rules().ReconnectionSeconds) CloseFriendlyRoom(room.host);
        if (!room.guest || StartMatch(*room.mode, {room.host, *room.guest}, std::nullopt, room.shared).empty())
            continue;
        if (room.shared) WithdrawFromFeed(*room.shared);
        TellCancelled(room.host);
        TellCancelled(*room.guest);
    }
    std::erase_if(m_friendlyRooms, [=](const FriendlyRoom& room) { return room.guest || now >= room.endsAt; });
}

void Matchmaker::CancelWithdrawn() {
    for (SharedMatch shared : std::exchange(m_withdrawn, {}))
        m_server.Transact([=](Transaction& transaction) { CancelSharedMatch(transaction, shared); });
}

std::vector<int64_t> Matchmaker::StartMatch(const MatchMode& mode, const std::vector<int64_t>& players,
                                            std::optional<Side> firstPlayersSide, std::optional<SharedMatch> shared) {
    std::vector<int64_t> refused;
    const auto start = [&](Transaction& transaction) {
        std::vector<Call*> calls;
        for (int64_t account : players) {
            calls.push_back(transaction.Open(account));
            if (!calls.back() || !MayPlay(*calls.back(), mode)) refused.push_back(account);
        }
        if (!refused.empty()) return;

        const Side side = firstPlayersSide ? *firstPlayersSide : Dice().Chance(0.5f) ? Home : Visitors;
        MatchSetup setup = SetUp(transaction.Store().NextRoom(), mode, calls, side);
        setup.shared = shared;
        if (shared) NoteSharedMatchBegun(transaction, *shared, players.back());
        S2C_EnterGame notice;
        notice.pvp_server_connect_info = m_server.Matches().ConnectInfo(setup.room);
        for (Call* call : calls) {
            EnterMatch(*call, setup);
            transaction.Notify(call->account.idx, Shared(notice));
        }
        transaction.AfterCommit([this, setup] { m_server.Matches().Open(setup); });
    };
    try {
        m_server.Transact(start);
    } catch (const std::exception& e) {
        LogError(Format("Starting a match failed: {0}", e.what()));
        return players;
    }
    return refused;
}

void Matchmaker::TellCancelled(int64_t account) {
    if (Connection* connection = m_server.ConnectionOf(account)) connection->Send(Shared(S2C_MatchCanceled()));
}

}  // namespace Server
