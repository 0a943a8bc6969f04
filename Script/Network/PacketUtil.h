#pragma once
// Message bodies: a TcpPacket as one BSON document, plain or enciphered. Any thread.
#include "Script/Records/Message.h"

namespace Network {

enum class BodyForm { Plain, Enciphered };

struct PacketUtil {
    static Bytes WritePacket(const TcpPacket& packet, BodyForm form);
    // Throws when the body can't be decoded or holds no message.
    static TcpPacket ReadPacket(std::span<const std::byte> body, BodyForm form);

    static const std::string& PacketName(const Record& message);  // its identity on the wire, as "Tcp.PVP.Join"
    static std::string ToJson(const Record& record);              // for the log: one line, without tokens
};

}  // namespace Network
