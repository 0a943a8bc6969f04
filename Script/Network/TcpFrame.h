#pragma once
// The frames of every connection, for client and server alike. Integers are little-endian.
//
//   Ping, Pong, PingPong   type
//   Session                type, body length (4), body
//   Group, GroupRelay      type, group type (1), group index (8), body length (4), body
#include "Script/Network/PacketUtil.h"

namespace Network {

// A zero byte in the place of a type is skipped. Ping wants no answer; PingPong is answered by Pong.
NAMED_ENUM(TcpType, Invalid = 0, Ping, Pong, PingPong, Session, Group, GroupRelay)

// One message with the group that it comes from or goes to.
struct TcpPacketContainer {
    TcpPacket Packet;
    std::optional<TcpPacketGroupInfo> GroupInfo;

    TcpPacketContainer() = default;
    explicit TcpPacketContainer(std::shared_ptr<Record> message, int64_t number = 0,
                                std::optional<TcpPacketGroupInfo> group = {});
    const Record& Message() const { return *Packet.Packet; }
    template<class M> std::shared_ptr<M> As() const { return std::dynamic_pointer_cast<M>(Packet.Packet); }
};

struct TcpFrame {
    static TcpType Type(std::span<const std::byte> frame) { return static_cast<TcpType>(frame[0]); }
    static bool HasBody(TcpType type) { return type >= TcpType::Session && type <= TcpType::GroupRelay; }
    // The size of the frame at the start of `received`; 0 while its header is incomplete. Throws DataError for an
    // unknown type or a negative length.
    static size_t Size(std::span<const std::byte> received);

    static Bytes Write(TcpType type);                                                 // a frame without a body
    static Bytes Write(const TcpPacketContainer& container, BodyForm form);           // the message chooses the type
    static TcpPacketContainer Read(std::span<const std::byte> frame, BodyForm form);  // throws when it is malformed
};

}  // namespace Network
