/*
 * Turns a TcpPacket into BSON and back, with Encryptor applied last when writing and first when
 * reading, so both ends must use the same BodyForm.
 */
#include "Script/Network/PacketUtil.h"

#include "Script/Network/Encryptor.h"
#include "engine/data/Bson.h"

namespace Network {

Bytes PacketUtil::WritePacket(const TcpPacket& packet, BodyForm form) {
    Bytes body = ToBson(packet);
    return form == BodyForm::Enciphered ? Encryptor().Encrypt(body) : body;
}

TcpPacket PacketUtil::ReadPacket(std::span<const std::byte> body, BodyForm form) {
    auto packet =
        form == BodyForm::Enciphered ? FromBson<TcpPacket>(Encryptor().Decrypt(body)) : FromBson<TcpPacket>(body);
    // Later code dereferences the message unchecked, so a decoded packet without one must fail
    // here.
    if (!packet.Packet) throw DataError("A packet holds no message");
    return packet;
}

const std::string& PacketUtil::PacketName(const Record& message) { return OwnType(message).name; }

std::string PacketUtil::ToJson(const Record& record) { return engine::ToJson(record, JsonForm::Log); }

}  // namespace Network
