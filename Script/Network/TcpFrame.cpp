/*
 * Builds and parses the frames that carry messages over a stream. Size finds where a frame ends
 * from its header alone, Write puts header and body together, and Read accepts exactly one whole
 * frame and hands its body to PacketUtil.
 */
#include "Script/Network/TcpFrame.h"

#include <bit>
#include <cstring>

#include "engine/data/Json.h"

namespace Network {

namespace {
static_assert(std::endian::native == std::endian::little, "Integers are copied to the wire as they lie in memory");

// Session is type 1 + length 4 = 5 bytes; a group frame is 1 + 1 + 8 + 4 = 14.
constexpr size_t SessionHeaderSize = 5, GroupHeaderSize = 14;
constexpr size_t GroupTypeOffset = 1, GroupIdxOffset = 2;

size_t HeaderSize(TcpType type) { return type == TcpType::Session ? SessionHeaderSize : GroupHeaderSize; }

template<class T> T Take(std::span<const std::byte> bytes, size_t offset) {
    T value;
    // Fields lie at unaligned offsets, such as the group index at 2, so they are copied out rather
    // than read through a cast pointer. The caller checks the bounds.
    std::memcpy(&value, bytes.data() + offset, sizeof value);
    return value;
}
template<class T> void Put(Bytes& bytes, T value) {
    const auto raw = std::as_bytes(std::span(&value, 1));
    bytes.insert(bytes.end(), raw.begin(), raw.end());
}
}  // namespace

TcpPacketContainer::TcpPacketContainer(std::shared_ptr<Record> message, int64_t number,
                                       std::optional<TcpPacketGroupInfo> group)
    : GroupInfo(group) {
    Packet.C2S_ID = number;
    Packet.Packet = std::move(message);
}

size_t TcpFrame::Size(std::span<const std::byte> received) {
    if (received.empty()) return 0;
    const TcpType type = Type(received);
    if (type > TcpType::GroupRelay) throw DataError(Format("not handled type : {0}", static_cast<int>(type)));
    // This covers the zero byte too, which is thereby consumed as a frame of its own.
    if (!HasBody(type)) return 1;
    const size_t header = HeaderSize(type);
    if (received.size() < header) return 0;
    // The length is the last field of either header: offset 1 for Session, 10 for a group.
    const auto length = Take<int32_t>(received, header - sizeof(int32_t));
    if (length < 0) throw DataError("A frame has a negative length");
    // A Session body of 20 bytes gives 25, even when only the header has arrived yet.
    return header + static_cast<size_t>(length);
}

Bytes TcpFrame::Write(TcpType type) { return {static_cast<std::byte>(type)}; }

Bytes TcpFrame::Write(const TcpPacketContainer& container, BodyForm form) {
    const Bytes body = PacketUtil::WritePacket(container.Packet, form);
    Bytes frame;
    frame.reserve(GroupHeaderSize + body.size());
    if (const auto& group = container.GroupInfo) {
        Put(frame, static_cast<uint8_t>(container.As<TcpGroupC2C>() ? TcpType::GroupRelay : TcpType::Group));
        Put(frame, static_cast<uint8_t>(group->GroupType));
        Put(frame, group->GroupIdx);
    } else {
        Put(frame, static_cast<uint8_t>(TcpType::Session));
    }
    Put(frame, static_cast<int32_t>(body.size()));
    frame.insert(frame.end(), body.begin(), body.end());
    return frame;
}

TcpPacketContainer TcpFrame::Read(std::span<const std::byte> frame, BodyForm form) {
    // Size gives 0 for a cut header and the full size for a cut body, so neither equals the bytes
    // at hand.
    if (frame.empty() || Size(frame) != frame.size() || !HasBody(Type(frame)))
        throw DataError("The bytes are not one frame with a message");
    TcpPacketContainer container;
    if (Type(frame) != TcpType::Session)
        container.GroupInfo = {static_cast<ETcpGroup>(frame[GroupTypeOffset]), Take<int64_t>(frame, GroupIdxOffset)};
    container.Packet = PacketUtil::ReadPacket(frame.subspan(HeaderSize(Type(frame))), form);
    return container;
}

}  // namespace Network
