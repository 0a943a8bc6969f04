#include "Script/Records/Message.h"

#include "engine/reflect/Describe.h"

DESCRIBE(Network::TcpPacket)
DESCRIBE(Network::ITcpInvoke)
DESCRIBE(Network::TcpAck)
DESCRIBE(Network::TcpC2S)
DESCRIBE(Network::TcpS2C)
DESCRIBE(Network::TcpGroupAck)
DESCRIBE(Network::TcpGroupJoinAck)
DESCRIBE(Network::TcpGroupC2S)
DESCRIBE(Network::TcpGroupC2SWithAccountIdx)
DESCRIBE(Network::TcpGroupS2C)
DESCRIBE(Network::TcpGroupC2C)
DESCRIBE(Network::PacketError)

namespace Network {

std::optional<ETcpGroup> TcpGroupUtil::GetGroupType(std::string_view packetName) {
    int part = 0;
    for (std::string_view name : Split(packetName, '.'))
        if (!name.empty() && ++part == 2) return ValueOf<ETcpGroup>(name);
    return std::nullopt;
}

bool PacketError::IsDisconnect() const {
    if (error_type != PacketErrorType::Alert) return true;
    if (error_code < PacketErrorCode::ClubMessageNotFound || error_code > PacketErrorCode::NotEnoughGrowthFundTrophy)
        return true;
    switch (error_code) {
    case PacketErrorCode::ClubAlreadyJoinRequestMessage:
    case PacketErrorCode::ClubGiftSeqNotFound:
    case PacketErrorCode::ClubRequestDonateFull:
    case PacketErrorCode::ClubRequestNotFound:
    case PacketErrorCode::ClubRequestError001:
    case PacketErrorCode::ClubRequestCooldown:
    case PacketErrorCode::ClubDonateFailed:
    case PacketErrorCode::ClubRequestCardMaxLevel:
    case PacketErrorCode::ClubAlreadyRecivedGift:
    case PacketErrorCode::ClubAlreadyWeeklyendEventCooldown:
    case PacketErrorCode::ClubWeeklyendEventEnded:
    case PacketErrorCode::ClubRoleEditFailedInvalidArgument:
    case PacketErrorCode::ClubFriendlyMatchShareDisabled: return true;
    default: return false;
    }
}

PacketHandleException PacketError::GetException() const {
    return PacketHandleException(message, packet_name, error_type);
}

PacketHandleException::PacketHandleException(const std::string& message, std::string packetName,
                                             PacketErrorType errorType, PacketErrorCode errorCode)
    : std::runtime_error(message), error_type(errorType), error_code(errorCode), packet_name(std::move(packetName)) {}

std::shared_ptr<PacketError> PacketHandleException::GetPacketError() const {
    auto error = std::make_shared<PacketError>();
    error->message = what();
    error->packet_name = packet_name;
    error->error_type = error_type;
    error->error_code = error_code;
    return error;
}

}  // namespace Network
