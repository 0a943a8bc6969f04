#pragma once
// The running matches: it joins each room to its players' connections and accounts, and gives it the time.
#include <map>

#include "server/Connection.h"
#include "server/Matches/Room.h"

namespace PacketData {
struct ServerConnectInfo;
}

namespace Server {

class GameServer;

class Relay : private RoomAccounts {
public:
    explicit Relay(GameServer& server) : m_server(server) {}

    void Open(MatchSetup setup);  // its accounts are marked as being in that room
    const Room* FindRoom(int64_t number) const;
    bool HasRooms() const { return !m_matches.empty(); }
    const RelayTally& Tally() const { return m_tally; }
    std::shared_ptr<ServerConnectInfo> ConnectInfo(int64_t room) const;

    // ---- connections in the role Seat
    bool HasSeat(int64_t roomNumber, int64_t account) const;           // one that the player has not left
    void Seat(Connection& connection, int64_t room, int64_t account);  // replaces the seat's older connection
    void Receive(Connection& connection, const Network::TcpPacketContainer& incoming);
    void Forget(const Connection& connection);  // which has ended, and is about to be destroyed

    // ---- what happens on the account's own connection. These may settle a match, so no transaction may be open.
    // The player has started his game anew, and may come back to his match.
    void NoteNewLogin(int64_t room, int64_t account);
    // The player is back in the lobby: he has left the match, unless he never found it. True in the second case.
    bool NoteReturnToLobby(int64_t roomNumber, int64_t account);
    // The player loses his match now, if that room still runs.
    void Dismiss(int64_t room, int64_t account, std::string why);

    void Step();

private:
    struct Match {
        std::unique_ptr<Room> room;
        BySide<Connection*> links{};
    };

    int64_t Gold(int64_t account) override;
    bool SetAside(const Room& room, int amount) override;
    BySide<int> CountDispute(const Room& room) override;
    std::optional<std::vector<PVP::EndGameAck>> Settle(const Room& room,
                                                       const std::vector<MatchOutcome>& outcomes) override;

    // Gives the room an event and sends what comes of it. A room that fails is shut, and its stakes go back.
    void Run(int64_t number, const std::function<void(Match&)>& event);
    void Deliver(Match& match);
    static void Unlink(Match& match, Side side, std::string why);
    static bool IsDone(const Match& match);

    GameServer& m_server;
    std::map<int64_t, Match> m_matches;  // by room number
    RelayTally m_tally;
};

}  // namespace Server
