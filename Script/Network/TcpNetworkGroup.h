#pragma once
// A group that a client has joined: the room of a match, or the club's channel. It is made by
// TcpNetworkClient::JoinGroup with its handling paused; its owner adds the handlers and then lets the messages through.
#include "Script/Network/TcpNetworkClient.h"

namespace Network {

class TcpNetworkGroup : public std::enable_shared_from_this<TcpNetworkGroup> {
public:
    TcpNetworkGroup(TcpNetworkClient* client, TcpPacketGroupInfo info);

    template<class M> void AddHandler(std::function<void(const M&)> action) {
        if (!m_Handlers.Add<M>(std::move(action))) Refuse("Cannot AddHandler to", TypeOf<M>());
    }
    template<class M> void RemoveHandler() {
        if (!m_Handlers.Remove<M>()) Refuse("Cannot RemoveHandler from", TypeOf<M>());
    }
    void SetHandlePaused(bool paused);              // resuming handles the held messages, oldest first
    void Process(std::shared_ptr<Record> message);  // a received one: handled now, or held

    // A message for the group's server, and one that the server relays to the other members.
    template<std::derived_from<TcpGroupC2S> M> void Send(M message) { Post(std::make_shared<M>(std::move(message))); }
    template<std::derived_from<TcpGroupC2C> M> void Send(int64_t accountIdx, M message) {
        Send(accountIdx, std::make_shared<M>(std::move(message)));
    }
    void Send(int64_t accountIdx, std::shared_ptr<TcpGroupC2C> message);

    // As the client's. The client must still exist.
    void Invoke(std::shared_ptr<ITcpInvoke> request, TcpNetworkClient::OnEnd onEnd);
    template<std::derived_from<ITcpGroupC2S> R> TcpNetworkClient::AnswerTo<R> InvokeAsync(R request) {
        return Client().InvokeAsync(std::move(request), AnswerLimit::Long, GroupInfo);
    }

    TcpNetworkClient& Client() const;  // throws TcpNetworkClientNotInitedException once it is destroyed
    int64_t AccountIdx() const { return Client().SessionKey; }
    ETcpGroup GroupType() const { return GroupInfo.GroupType; }
    int64_t GroupIdx() const { return GroupInfo.GroupIdx; }
    const std::string& Identifier() const { return m_identifier; }

    const TcpPacketGroupInfo GroupInfo;
    Event<const Record&> OnSend;     // before a one-way message is queued
    Event<const Record&> OnProcess;  // after a received message was handled

private:
    friend class TcpNetworkClient;
    void Post(std::shared_ptr<Record> message);
    void ProcessPendings();
    [[noreturn]] void Refuse(std::string_view what, const TypeInfo& message) const;

    Ref<TcpNetworkClient> m_client;
    std::string m_identifier;
    MessageHandlers m_Handlers;
    bool _IsHandlePaused = true;
    std::deque<std::shared_ptr<Record>> pendings;

public:
    // Not called by the game itself.
    void Quit() { Client().RemoveGroup(*this); }  // on this side only
    bool IsHandlePaused() const { return _IsHandlePaused; }
};

using TcpGroupPVP = TcpNetworkGroup;
using TcpGroupClub = TcpNetworkGroup;

}  // namespace Network
