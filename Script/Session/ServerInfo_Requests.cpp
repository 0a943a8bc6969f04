#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/TcpClientProtocol.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Records/Account.h"
#include "Script/Session/ServerInfo.h"
#include "engine/net/Transport.h"
#include "engine/scene/Guarded.h"

using namespace Network;
using namespace Tcp::Session::Game;

// A request from the call that made it to its end, through any resending.
struct ServerInfo::PendingRequest {
    std::shared_ptr<ITcpInvoke> request;
    Reply<Record> reply;
    OnFailure onFailure;
    Answer<std::shared_ptr<Record>> result = {};

    void End(const std::shared_ptr<Record>& answer) const {
        if (answer && reply.apply) Guarded([&] { reply.apply(*answer); });
        if (answer && reply.show && !reply.owner.Dead()) Guarded([&] { reply.show(*answer); });
        if (reply.end && !reply.owner.Dead()) Guarded(reply.end);
        result.Set(answer);
    }
};

Answer<std::shared_ptr<Record>> ServerInfo::Request(std::shared_ptr<ITcpInvoke> request, Reply<Record> reply,
                                                    OnFailure onFailure) {
    const auto pending = std::make_shared<PendingRequest>(PendingRequest{request, std::move(reply), onFailure});
    if (ServerInfo* session = Instance()) session->SendRequest(pending);  // none while the game is taken down
    return pending->result;
}

void ServerInfo::Post(std::shared_ptr<TcpC2S> message) {
    if (ServerInfo* session = Instance()) session->Client().Send(std::move(message));
}

void ServerInfo::SendRequest(std::shared_ptr<PendingRequest> pending) {
    Client().Invoke(pending->request, [session = Ref(this), pending](const RequestOutcome& outcome) {
        if (session) session->OnRequestEnd(pending, outcome);
    });
}

void ServerInfo::OnRequestEnd(std::shared_ptr<PendingRequest> pending, const RequestOutcome& outcome) {
    const bool tell = pending->onFailure == OnFailure::Tell;
    const auto* cancelled = ErrorAs<TaskCanceledException>(outcome.error);
    if (cancelled || ErrorAs<TimeoutException>(outcome.error)) MayBeBehind = true;
    if (cancelled && !cancelled->requested && pending->request->IsRepeatable()) return SendRequest(pending);
    if (ErrorAs<TimeoutException>(outcome.error)) {
        if (tell) return void(Start(OfferResend(pending)));
    } else if (ErrorAs<TcpNetworkClientNotInitedException>(outcome.error)) {
        if (tell) Toast(eString::Common_Network_ServerDisconnected);
    } else if (const auto refusal = ErrorAs<PacketHandleException>(outcome.error)) {  // OnPacketError has reported it
        const Reply<Record>& reply = pending->reply;
        if (reply.refused && !reply.owner.Dead()) Guarded([&] { reply.refused(refusal->error_code); });
    } else if (outcome.error && !cancelled) {  // a cancelled one is reported as a disconnection
        LogException(*ErrorAs(outcome.error));
    }
    pending->End(outcome.answer);
}

Routine<> ServerInfo::OfferResend(std::shared_ptr<PendingRequest> pending) {
    const Choice choice = co_await AskToRetry(Extensions::Get(eString::Common_Network_ConnectTimedOutAndReconnect));
    choice == Choice::Ok ? SendRequest(pending) : pending->End(nullptr);
}

// ---- requests of the session's own

Routine<std::shared_ptr<RefreshAck>> ServerInfo::ReqRefresh(std::vector<eRefresh> refreshTyes) {
    Refresh request;
    for (eRefresh type : refreshTyes) {
        request.info.push_back(std::make_shared<pd_RefreaschInfo>());
        request.info.back()->type = type;
    }
    return IC2S_Send(request, [stored = m_ConnectAck, refreshTyes](const RefreshAck& answer) {
        const auto asked = [&](eRefresh type) { return std::ranges::count(refreshTyes, type) > 0; };
        if (asked(eRefresh::Player)) stored->players = answer.players;
        if (asked(eRefresh::Quest) && answer.quest_info) {
            stored->quest_info = answer.quest_info;
            stored->questslot_add_at = answer.questslot_add_at;
        }
        if (asked(eRefresh::User) && answer.user_info) {
            stored->user_info = answer.user_info;
            Instance()->MyTeamName = answer.user_info->NickName;
        }
        if (asked(eRefresh::Appearance)) {
            stored->appearance_info = answer.appearance_info;
            if (stored->emoji_info && answer.emoji_info) stored->emoji_info->emoji_idns = answer.emoji_info->emoji_idns;
        }
        if (asked(eRefresh::Goods)) stored->goods_info = answer.goods;
        if (asked(eRefresh::Player) && stored == Instance()->m_ConnectAck) Instance()->Publish(answer);
    });
}

// The ping is the time of a TCP connect: an echo request needs rights that the game does not have.
Routine<> ServerInfo::CheckPing(int timeoutMilliseconds) {
    if (!m_ConnectAck || m_ConnectAck->pvp_server_list.empty()) co_return;
    const WaitHold overlay;
    const auto servers = m_ConnectAck->pvp_server_list;
    LinkOptions options;
    options.connect = timeoutMilliseconds / 1000.0;
    options.tls = Tls::Never;
    std::vector<std::shared_ptr<Link>> links;
    for (const auto& server : servers) {
        const auto protocol = std::make_shared<TcpClientProtocol>(options.silence, false);
        links.push_back(TheTransport().Connect({server->host, server->port}, options, protocol));
    }
    const auto isDone = [](const auto& link) { return link->Connected() || link->Ended(); };
    co_await Until([&] { return std::ranges::all_of(links, isDone); });

    for (size_t i = 0; i < servers.size(); ++i) {
        const bool answered = !links[i]->PeerAddress().empty();
        servers[i]->ping = answered ? std::lround(links[i]->ConnectTime() * 1000) : timeoutMilliseconds;
        if (!answered) Log(Format("CheckPing Exception: {0} {1}", servers[i]->host, links[i]->Why()));
    }
}

Routine<std::optional<std::string>> ServerInfo::Req_CreateRoom(eGameMode gameMode) {
    co_await CheckPing();
    CreateRoom request;
    if (m_ConnectAck) request.server_info = m_ConnectAck->pvp_server_list;
    request.game_mode = gameMode;
    const auto answer = co_await IC2S_Send(request);
    co_return answer ? std::optional(answer->roomIdx) : std::nullopt;
}

Routine<bool> ServerInfo::Req_JoinRoom(std::string roomIdx) {
    co_await CheckPing();
    JoinRoom request;
    if (m_ConnectAck) request.server_info = m_ConnectAck->pvp_server_list;
    request.roomIdx = roomIdx;
    const auto answer = co_await IC2S_Send(request);
    if (!answer) co_return false;
    if (answer->error_code == JoinRoomAck::NoSuchRoom)
        Show({.text = KFSLocalization::Get("FriendlyMatch_Notice_NoRoom")});
    if (answer->error_code == JoinRoomAck::RoomCancelled)
        Show({.text = KFSLocalization::Get("FriendlyMatch_Notice_Cancel")});
    co_return true;
}
