#include "server/Matches/Relay.h"

#include "Script/Network/PacketUtil.h"
#include "server/Accounts/Secrets.h"
#include "server/Clubs/FriendlyMatches.h"
#include "server/GameServer.h"
#include "server/Matches/Settlement.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

namespace Handshake = Tcp::Session::PVP;

Network::TcpPacketGroupInfo GroupOf(const Room& room) { return {Network::ETcpGroup::PVP, room.Setup().room}; }

void TakeSeat(Exchange& exchange, int64_t account, int64_t accessToken, int64_t room) {
    CheckSession(exchange, account, accessToken);
    Relay& relay = exchange.transaction.server.Matches();
    if (!relay.HasSeat(room, account)) throw Refusal(PacketErrorType::NotFoundGroup);
    exchange.transaction.AfterCommit(
        [&relay, &connection = exchange.connection, room, account] { relay.Seat(connection, room, account); });
}

Handshake::ConnectAck Handle(Exchange& exchange, const Handshake::Connect& request) {
    TakeSeat(exchange, request.account_idx, request.access_token, request.room_idx);
    return {};
}

Handshake::ReconnectAck Handle(Exchange& exchange, const Handshake::Reconnect& request) {
    TakeSeat(exchange, request.account_idx, request.access_token, request.game_group_idx);
    return {};
}

}  // namespace

void AddRelayHandlers(HandlerTable& table) {
    table.Add<Handshake::Connect>(Handle, Role::Stranger);
    table.Add<Handshake::Reconnect>(Handle, Role::Stranger);
}

void Relay::Open(MatchSetup setup) {
    Match& match = m_matches[setup.room];
    match.room.reset(new Room(std::move(setup), *this, m_tally, TheTransport().Now()));
}

const Room* Relay::FindRoom(int64_t number) const {
    const auto found = m_matches.find(number);
    return found == m_matches.end() ? nullptr : found->second.room.get();
}

std::shared_ptr<ServerConnectInfo> Relay::ConnectInfo(int64_t room) const {
    auto info = std::make_shared<ServerConnectInfo>();
    info->url = m_server.PublicAddress().Text();
    info->game_group_idx = room;
    return info;
}

// ---- connections

bool Relay::HasSeat(int64_t roomNumber, int64_t account) const {
    const Room* room = FindRoom(roomNumber);
    const std::optional<Side> side = room ? room->SideOf(account) : std::nullopt;
    return side && room->PresenceOf(*side) != Room::Presence::Left;
}

void Relay::Seat(Connection& connection, int64_t room, int64_t account) {
    connection.TakeSeat(account, room);
    Run(room, [&](Match& match) {
        const Side side = match.room->SideOf(account).value();
        Unlink(match, side, "Replaced by a newer connection");
        match.links[side] = &connection;
    });
}

void Relay::Receive(Connection& connection, const Network::TcpPacketContainer& incoming) {
    const Room* room = FindRoom(connection.room);
    if (room && incoming.GroupInfo == GroupOf(*room))
        return Run(connection.room, [&](Match& match) {
            const Side side = room->SideOf(connection.accountIdx).value();
            if (match.links[side] != &connection) return;
            const bool wasPaused = room->IsPaused(side);
            match.room->Receive(side, incoming.Packet.Packet, incoming.Packet.C2S_ID, TheTransport().Now());
            if (room->IsPaused(side) != wasPaused)
                connection.AllowSilence(wasPaused ? Rules().SilenceSeconds : Rules().AwaySeconds);
        });
    if (!incoming.As<Network::ITcpInvoke>()) return;
    Network::PacketError error;
    error.error_type = PacketErrorType::NotFoundGroup;
    error.packet_name = Network::PacketUtil::PacketName(incoming.Message());
    connection.Send(Shared(error), incoming.Packet.C2S_ID, incoming.GroupInfo);
}

void Relay::Forget(const Connection& connection) {
    Run(connection.room, [&](Match& match) {
        for (Side side : BothSides)
            if (match.links[side] == &connection) Unlink(match, side, "The link has ended");
    });
}

void Relay::Unlink(Match& match, Side side, std::string why) {
    if (!match.links[side]) return;
    std::exchange(match.links[side], nullptr)->Close(std::move(why));
    match.room->LoseLink(side, TheTransport().Now());
}

void Relay::NoteNewLogin(int64_t room, int64_t account) {
    Run(room,
        [&](Match& match) { Unlink(match, match.room->SideOf(account).value(), "The account has logged in again"); });
}

bool Relay::NoteReturnToLobby(int64_t roomNumber, int64_t account) {
    const Room* room = FindRoom(roomNumber);
    if (room && !room->HasArrived(room->SideOf(account).value())) return true;
    Dismiss(roomNumber, account, "The player has left the match");
    return false;
}

void Relay::Dismiss(int64_t room, int64_t account, std::string why) {
    Run(room, [&](Match& match) {
        const Side side = match.room->SideOf(account).value();
        match.room->Leave(side, TheTransport().Now());
        Unlink(match, side, std::move(why));
    });
}

// ---- running the rooms

void Relay::Step() {
    for (auto next = m_matches.begin(); next != m_matches.end();)
        // Run may remove the match, so the iterator moves on first.
        Run((next++)->first, [](Match& match) {
            for (Side side : BothSides)
                if (const Connection* link = match.links[side])
                    match.room->SetSilent(side, link->SilentSeconds() >= Rules().SeatSilenceSeconds,
                                          TheTransport().Now());
            match.room->Step(TheTransport().Now());
        });
}

void Relay::Run(int64_t number, const std::function<void(Match&)>& event) {
    const auto found = m_matches.find(number);
    if (found == m_matches.end()) return;
    Match& match = found->second;
    try {
        event(match);
        Deliver(match);
        if (!IsDone(match)) return;
    } catch (const std::exception& e) {
        LogError(Format("Room {0} failed: {1}", number, e.what()));
    }
    for (Connection* link : match.links)
        if (link) link->Close("The room is closed");
    const std::optional<SharedMatch> shared = match.room->Setup().shared;
    m_matches.erase(found);
    if (shared) m_server.Matchmaking().WithdrawFromFeed(*shared);
}

void Relay::Deliver(Match& match) {
    for (auto deliveries = match.room->TakeDeliveries(); !deliveries.empty(); deliveries = match.room->TakeDeliveries())
        for (const Room::Delivery& delivery : deliveries) {
            if (!delivery.message) Unlink(match, delivery.to, "The player holds up the match");
            else if (Connection* link = match.links[delivery.to])
                link->Send(delivery.message, delivery.request, GroupOf(*match.room));
        }
}

bool Relay::IsDone(const Match& match) {
    const Room& room = *match.room;
    const auto isGone = [&](Side side) { return !match.links[side] && !room.IsAwaited(side); };
    return room.HasExpired(TheTransport().Now()) ||
           (room.CurrentPhase() == Room::Phase::Over && room.IsSettled() && std::ranges::all_of(BothSides, isGone));
}

// ---- accounts

int64_t Relay::Gold(int64_t account) {
    const std::optional<Account> stored = m_server.Store().Load(account);
    return stored ? stored->goods.Get(eGoodsType::GOLD) : 0;
}

bool Relay::SetAside(const Room& room, int amount) {
    try {
        m_server.Transact([&](Transaction& transaction) {
            for (const MatchTeam& team : room.Setup().teams) {
                if (team.IsComputer()) continue;
                Call* call = transaction.Open(team.Account());
                if (!call || !call->account.runningMatch) throw Stale();
                call->Pay(eGoodsType::GOLD, amount);
                call->account.runningMatch->stake += amount;
            }
        });
        return true;
    } catch (const Refusal&) {
        return false;
    } catch (const DatabaseError& e) {
        LogError(Format("Room {0} takes no bet: {1}", room.Setup().room, e.what()));
        return false;
    }
}

BySide<int> Relay::CountDispute(const Room& room) {
    const BySide<MatchTeam>& teams = room.Setup().teams;
    BySide<int> counts{};
    try {
        m_server.Transact([&](Transaction& transaction) {
            for (Side side : BothSides)
                if (Call* call = transaction.Open(teams[side].Account()))
                    counts[side] = NoteDispute(*call, teams[Other(side)].Account());
        });
    } catch (const DatabaseError& e) {
        LogError(Format("The dispute in room {0} is not counted: {1}", room.Setup().room, e.what()));
        return {};
    }
    return counts;
}

std::optional<std::vector<PVP::EndGameAck>> Relay::Settle(const Room& room, const std::vector<MatchOutcome>& outcomes) {
    std::vector<PVP::EndGameAck> results;
    try {
        m_server.Transact([&](Transaction& transaction) {
            for (const MatchOutcome& outcome : outcomes) {
                Call* call = transaction.Open(room.Setup().teams[outcome.side].Account());  // none: erased meanwhile
                results.push_back(call ? SettleMatch(*call, room, outcome) : PVP::EndGameAck());
            }
            if (room.Setup().shared) NoteSharedMatchEnded(transaction, room, outcomes.front());
        });
    } catch (const DatabaseError& e) {
        LogError(Format("Room {0} keeps its result for later: {1}", room.Setup().room, e.what()));
        return std::nullopt;
    }
    return results;
}

}  // namespace Server
