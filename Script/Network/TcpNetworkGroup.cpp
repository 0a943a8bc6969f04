#include "Script/Network/TcpNetworkGroup.h"

#include "Script/Framework/KXUtil.h"
#include "engine/net/Link.h"
#include "engine/scene/Guarded.h"

namespace Network {

namespace {
constexpr size_t MostHeldMessages = 4096;  // beyond that the server is taken to flood the client
}

TcpNetworkGroup::TcpNetworkGroup(TcpNetworkClient* client, TcpPacketGroupInfo info)
    : GroupInfo(info), m_client(client),
      m_identifier(Format("{0}({1}:{2})", client->Identifier(), info.GroupType, info.GroupIdx)) {}

TcpNetworkClient& TcpNetworkGroup::Client() const {
    if (!m_client) throw TcpNetworkClientNotInitedException();
    return *m_client;
}

void TcpNetworkGroup::Send(int64_t accountIdx, std::shared_ptr<TcpGroupC2C> message) {
    message->account_idx = accountIdx;
    Post(std::move(message));
}

void TcpNetworkGroup::Post(std::shared_ptr<Record> message) {
    // After a reconnection the server no longer knows this connection as a member.
    if (!m_client || m_client->FindGroup(GroupInfo).get() != this)
        return KXUtil::LogError("{0} has been left : {1}", m_identifier, PacketUtil::PacketName(*message));
    OnSend.Raise(*message);
    m_client->Post(std::move(message), GroupInfo);
}

void TcpNetworkGroup::Invoke(std::shared_ptr<ITcpInvoke> request, TcpNetworkClient::OnEnd onEnd) {
    Client().Invoke(std::move(request), std::move(onEnd), GroupInfo);
}

void TcpNetworkGroup::SetHandlePaused(bool paused) {
    _IsHandlePaused = paused;
    ProcessPendings();
}

void TcpNetworkGroup::Process(std::shared_ptr<Record> message) {
    if (pendings.size() >= MostHeldMessages) {
        const SocketException flood(NetError::Overflow, "Too many messages wait in " + m_identifier);
        return m_client->Drop(TcpNetworkClient::Cause::Lost, flood.what(), std::make_exception_ptr(flood));
    }
    pendings.push_back(std::move(message));
    ProcessPendings();
}

void TcpNetworkGroup::ProcessPendings() {
    const auto self = shared_from_this();  // a handler may leave the group
    while (!_IsHandlePaused && !pendings.empty()) {
        const std::shared_ptr<Record> message = std::move(pendings.front());
        pendings.pop_front();
        Guarded([&] {
            if (m_Handlers.Invoke(*message)) return OnProcess.Raise(*message);
            KXUtil::LogError("Not found handler in {0} : {1}", m_identifier, PacketUtil::PacketName(*message));
        });
    }
}

void TcpNetworkGroup::Refuse(std::string_view what, const TypeInfo& message) const {
    throw std::logic_error(Format("{0} {1}({2}) : {3}", what, GroupType(), GroupIdx(), message.name));
}

}  // namespace Network
