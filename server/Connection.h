#pragma once
// One client's link, and what the server knows of it for as long as it lasts.
#include "Script/Network/TcpFrame.h"
#include "engine/net/Transport.h"
#include "server/Clubs/ClubSession.h"

namespace Server {

// What a connection may send. Its first accepted request gives it a role.
enum class Role {
    Stranger,
    Player,  // an account's session
    Seat,    // a player's link to the room of his match
};

class Connection {
public:
    explicit Connection(std::shared_ptr<Link> link);

    bool IsOpen() const { return !m_link->Ended(); }
    bool IsLoopback() const { return IsLoopbackAddress(Address()); }
    std::string Address() const { return m_link->PeerAddress(); }

    double SilentSeconds() const { return m_link->Now() - m_link->LastReceive(); }

    // The next message; none when none waits. Closes the connection at a malformed frame, at a flood, and when no login
    // comes in time.
    std::optional<Network::TcpPacketContainer> Receive();
    // `number` is that of the request which the message answers.
    void Send(std::shared_ptr<Record> message, int64_t number = 0,
              std::optional<Network::TcpPacketGroupInfo> group = {});
    void AllowSilence(int seconds) { m_link->SetSilence(seconds); }
    void Close(std::string why);
    void Dismiss(pe_DisconnectType reason);  // tells the client why, then closes

    void TakeSeat(int64_t account, int64_t roomNumber);

    Role role = Role::Stranger;
    int64_t accountIdx = 0;  // of a Player or Seat
    int64_t room = 0;        // of a Seat
    int requests = 0;        // from a Player, including the one being served

    // The two accounts between which the player may choose after linking a code that another account holds.
    struct LinkConflict {
        std::string codeHash;
        int64_t otherIdx;
    };
    std::optional<LinkConflict> linkConflict;
    ClubSession clubs;

private:
    bool SpendAllowance(size_t bytes);
    bool IsGivenUp(const Frame& request) const;

    std::shared_ptr<Link> m_link;
    bool m_refused = false;  // closed by the server
    double m_openedAt;
    double m_allowance, m_allowanceAt;  // requests that may come at once, and when that was worked out
};

}  // namespace Server
