#include "Script/Framework/KXUtil.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "engine/base/Clock.h"
#include "engine/net/Transport.h"
#include "engine/scene/Guarded.h"

namespace Network {

namespace {
constexpr double BundleSeconds = 1;
constexpr int MostMessagesATick = 1024;  // a server that never stops sending must not stop the game
constexpr double LongestLag = 1;         // seconds; a peer that makes up ticks must not hold up a match
}  // namespace

// ---- handing messages over

// Answers whether messages remain that a later tick will handle.
bool TcpNetworkClient::ProcessHandle() {
    if (IsBundling) {
        if (TheTransport().Now() - ProcessTime < BundleSeconds) return true;
        ProcessTime = TheTransport().Now();
    }
    IsFrameSkip = false;
    std::optional<int64_t> senderTick;  // the peer's messages of one of its ticks are handled in one of ours
    for (int handled = 0; IsConnected() && DecodeNext(); ++handled) {
        if (IsFrameSkip || handled == MostMessagesATick) return true;
        if (const auto peer = m_nextReceived->As<TcpGroupC2C>(); peer && !peer->IgnoreFrame) {
            if (senderTick && senderTick != peer->sendFiexdFrame && m_lag < LongestLag) {
                m_lag += Clock::TickLength;
                return true;
            }
            senderTick = peer->sendFiexdFrame;
        }
        const bool isAnswer = m_nextReceived->As<TcpAck>() || m_nextReceived->As<PacketError>();
        if (!isAnswer && !HasFlag(E_NETWORK_CLIENT_FLAGS::INIT_HANDLER)) return false;

        const TcpPacketContainer received = *std::exchange(m_nextReceived, {});
        Guarded([&] { Handle(received); });
    }
    m_lag = 0;
    return false;
}

bool TcpNetworkClient::DecodeNext() {
    if (m_nextReceived) return true;
    Frame frame;
    if (!m_link->Next(frame)) return false;
    try {
        m_nextReceived = TcpFrame::Read(frame.bytes, Form());
    } catch (const std::exception& e) {
        Drop(Cause::Lost, e.what(), std::make_exception_ptr(SocketException(NetError::BrokenFrame, e.what())));
    }
    return m_nextReceived.has_value();
}

void TcpNetworkClient::Handle(const TcpPacketContainer& received) {
    LogMessage("Handle", received);
    if (const auto error = received.As<PacketError>()) return HandleError(*error, received.Packet.C2S_ID);
    if (received.As<TcpAck>()) return HandleAnswer(received);

    const std::string& name = PacketUtil::PacketName(received.Message());
    if (const auto& info = received.GroupInfo) {
        // A notice can cross the client's leaving of its group.
        if (const auto group = FindGroup(*info)) return group->Process(received.Packet.Packet);
        KXUtil::LogError("[{0}] not found group : {1}({2}), {3}", m_identifier, info->GroupType, info->GroupIdx, name);
    } else if (!m_Handlers.Invoke(received.Message())) {
        KXUtil::LogError("Not found handler in {0}  : {1}", m_identifier, name);
    }
}

void TcpNetworkClient::HandleAnswer(const TcpPacketContainer& received) {
    const int64_t number = received.Packet.C2S_ID;
    if (std::erase(m_timedOut, number)) return;

    const auto request = TakeOutstanding(number);
    if (!request || &request->container.As<ITcpInvoke>()->AckType() != TypeOf(received.Message())) {
        const std::runtime_error invalid(
            Format("[{0}-{1}] Invalid Invoke : {2}, waiting({3})", m_identifier,
                   PacketUtil::PacketName(received.Message()), PacketUtil::ToJson(received.Packet),
                   request ? Format("{0}:{1}", number, PacketUtil::PacketName(request->container.Message())) : "null"));
        if (!request) throw invalid;
        return request->onEnd({nullptr, std::make_exception_ptr(invalid)});
    }
    if (request->joins) {
        const TcpPacketGroupInfo info = request->joins->GroupInfo;
        if (FindGroup(info)) {
            const std::logic_error twice(Format("JoinGroup add failed : {0}({1})", info.GroupType, info.GroupIdx));
            return request->onEnd({nullptr, std::make_exception_ptr(twice)});
        }
        Groups.push_back(request->joins);
    }
    request->onEnd({received.Packet.Packet, nullptr});
}

void TcpNetworkClient::HandleError(const PacketError& error, int64_t number) {
    KXUtil::LogError("[PacketError:{0}] {1} : {2}", error.error_type, error.packet_name,
                     Replace(error.message, "\r\n", " "));
    std::erase(m_timedOut, number);
    const PacketHandleException exception(error.message, error.packet_name, error.error_type, error.error_code);
    const auto request = TakeOutstanding(number);
    if (request) {
        const std::string& name = PacketUtil::PacketName(request->container.Message());
        if (error.packet_name != name) {
            const std::runtime_error invalid(
                Format("Invoke C2S_ID Invalid in PacketError : Expected({0}), Actual({1})", error.packet_name, name));
            return request->onEnd({nullptr, std::make_exception_ptr(invalid)});
        }
    }
    if (!request || !request->awaited)
        Guarded([&] {
            if (OnPacketError.Empty()) throw exception;
            OnPacketError.Raise(error);
        });
    if (request) request->onEnd({nullptr, std::make_exception_ptr(exception)});
}

std::optional<TcpNetworkClient::Outgoing> TcpNetworkClient::TakeOutstanding(int64_t number) {
    if (!m_CurrentInvoke || m_CurrentInvoke->container.Packet.C2S_ID != number) return std::nullopt;
    return std::exchange(m_CurrentInvoke, {});
}

void TcpNetworkClient::SetFlag(bool isAdd, E_NETWORK_CLIENT_FLAGS flag) {
    m_Flags = isAdd ? m_Flags | static_cast<int>(flag) : m_Flags & ~static_cast<int>(flag);
}

bool TcpNetworkClient::HasFlag(E_NETWORK_CLIENT_FLAGS flag) const {
    return (m_Flags & static_cast<int>(flag)) == static_cast<int>(flag);
}

// ---- groups

TcpPacketGroupInfo TcpNetworkClient::GroupToJoin(const Record& request, int64_t groupIdx) const {
    const auto type = TcpGroupUtil::GetGroupType(PacketUtil::PacketName(request));
    if (!type) throw std::logic_error("Group container error : " + PacketUtil::PacketName(request));
    if (groupIdx < 1) throw std::invalid_argument(Format("Invalid GroupIdx : {0}", groupIdx));
    return {*type, groupIdx};
}

std::shared_ptr<TcpNetworkGroup> TcpNetworkClient::MakeGroup(TcpPacketGroupInfo info) {
    return std::make_shared<TcpNetworkGroup>(this, info);
}

std::shared_ptr<TcpNetworkGroup> TcpNetworkClient::FindGroup(TcpPacketGroupInfo info) const {
    const auto found = std::ranges::find(Groups, info, &TcpNetworkGroup::GroupInfo);
    return found == Groups.end() ? nullptr : *found;
}

std::shared_ptr<TcpNetworkGroup> TcpNetworkClient::GetGroup(ETcpGroup type) const {
    const auto found = std::ranges::find(Groups, type, &TcpNetworkGroup::GroupType);
    if (found == Groups.end()) throw std::logic_error(Format("Group container value error : {0}", type));
    return *found;
}

void TcpNetworkClient::RemoveGroup(const TcpNetworkGroup& group) {
    if (!std::erase_if(Groups, [&](const auto& joined) { return joined.get() == &group; }))
        throw std::logic_error("JoinGroup remove failed : " + group.Identifier());
}

void TcpNetworkClient::ClearGroup(ETcpGroup type) {
    std::erase_if(Groups, [type](const auto& group) { return group->GroupType() == type; });
}

std::vector<TcpPacketGroupInfo> TcpNetworkClient::GroupInfos() const {
    std::vector<TcpPacketGroupInfo> infos;
    for (const auto& group : Groups) infos.push_back(group->GroupInfo);
    return infos;
}

}  // namespace Network
