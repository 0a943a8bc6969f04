#include "server/Connection.h"

#include "Script/Network/Messages/Login.h"
#include "Script/Network/TcpNetworkClient.h"
#include "server/ServerRules.h"

namespace Server {

using Network::BodyForm;
using Network::TcpFrame;
using Network::TcpPacketContainer;

Connection::Connection(std::shared_ptr<Link> link)
    : m_link(std::move(link)), m_openedAt(m_link->Now()), m_allowance(Rules().RequestBurst), m_allowanceAt(m_openedAt) {
}

std::optional<TcpPacketContainer> Connection::Receive() {
    if (role == Role::Stranger && m_link->Now() - m_openedAt > Rules().LoginSeconds) Close("No login in time");
    // What a client sent before it hung up still counts; what waits on a link that the server ended does not.
    if (!IsOpen() && m_link->Reason() != NetError::ClosedByPeer) return std::nullopt;
    for (Frame frame; !m_refused && m_link->Next(frame);) {
        if (!SpendAllowance(frame.bytes.size())) {
            Close("Too many requests");
            break;
        }
        try {
            TcpPacketContainer message = TcpFrame::Read(frame.bytes, BodyForm::Enciphered);
            if (role != Role::Player || !message.As<Network::ITcpInvoke>() || !IsGivenUp(frame)) return message;
        } catch (const std::exception&) {
            Close("A malformed message");
        }
    }
    return std::nullopt;
}

// A client ignores an answer that comes later than its limit, and offers the player to send the request again. Served
// all the same, a purchase would be paid twice.
bool Connection::IsGivenUp(const Frame& request) const {
    constexpr double OnTheWay = 1;  // seconds
    return m_link->Now() - request.time > Network::TcpNetworkClientOptions().LongTimeout - OnTheWay;
}

// The allowance grows by `rate` a second, up to `burst`.
bool Connection::SpendAllowance(size_t bytes) {
    const double now = m_link->Now();
    const int rate = role == Role::Seat ? Rules().SeatMessagesPerSecond : Rules().RequestsPerSecond;
    const int burst = role == Role::Seat ? Rules().SeatMessageBurst : Rules().RequestBurst;
    const size_t cost = role == Role::Seat ? 1 + bytes / static_cast<size_t>(Rules().SeatMessageBytes) : 1;
    m_allowance = std::min<double>(m_allowance + (now - std::exchange(m_allowanceAt, now)) * rate, burst) -
                  static_cast<double>(cost);
    return m_allowance >= 0;
}

void Connection::TakeSeat(int64_t account, int64_t roomNumber) {
    role = Role::Seat;
    accountIdx = account;
    room = roomNumber;
    m_allowance = Rules().SeatMessageBurst;
}

void Connection::Send(std::shared_ptr<Record> message, int64_t number,
                      std::optional<Network::TcpPacketGroupInfo> group) {
    m_link->Send(TcpFrame::Write(TcpPacketContainer(std::move(message), number, group), BodyForm::Enciphered));
}

void Connection::Close(std::string why) {
    m_refused = true;
    m_link->Close(std::move(why));
}

void Connection::Dismiss(pe_DisconnectType reason) {
    Tcp::Session::Common::Disconnect notice;
    notice.type = reason;
    Send(Shared(notice));
    Close(NameOf(reason));
}

}  // namespace Server
