#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/NetworkGroupClub.h"
#include "Script/Session/ServerInfo.h"

using namespace Network;
using namespace Tcp::Session::Game;

namespace {

SessionPopup ErrorPopup(std::string text, std::function<void()> ok) {
    return {.kind = SessionPopup::Kind::Error,
            .title = Extensions::Get(eString::Common_Network_Alert_Title),
            .text = std::move(text),
            .ok = std::move(ok)};
}

// Holds the match over the relay until the player has read of a sync error.
class SyncErrorHold {
public:
    explicit SyncErrorHold(ServerInfo& session) : m_session(&session) { session.OnDelaySyncError.Raise(true); }
    ~SyncErrorHold() { End(); }
    SyncErrorHold(const SyncErrorHold&) = delete;
    void End() {
        if (const Ref<ServerInfo> session = std::exchange(m_session, nullptr)) session->OnDelaySyncError.Raise(false);
    }

private:
    Ref<ServerInfo> m_session;
};

}  // namespace

// Hands a pushed message to `first`, then to the subscribers.
template<class M> void ServerInfo::Forward(std::function<void(const M&)> first) {
    Client().AddHandler<M>([this, first = std::move(first)](const M& message) {
        if (first) first(message);
        Publish(message);
    });
}

void ServerInfo::InitHandler() {
    TcpNetworkClient& client = Client();
    client.OnDisconnected.Add(Call<&ServerInfo::OnDisconnected>(this));
    client.OnPacketError.Add({this, "OnPacketError", OnPacketError});
    client.OnReconnected.Add(Call<&ServerInfo::OnReconnected>(this));
    client.OnReconnecting.Add(Call<&ServerInfo::OnReconnecting>(this));
    client.OnNetworking.Add({this, "OnNetworking", [this](bool) { OnWaitingChanged.Raise(); }});

    Forward<Tcp::Session::Common::Disconnect>([this](const auto& notice) { OnDisconnect(notice); });
    Forward<S2C_EnterGame>();
    Forward<S2C_MatchCanceled>([](const auto&) { EventManager::Instance().TriggerEvent(OnMatchCancelEvent()); });
    Forward<S2C_AchievementNotify>([this](const auto& notice) {
        if (m_ConnectAck) m_ConnectAck->is_achievement_notify = notice.is_notify;
        EventManager::Instance().TriggerEvent(OnProfileAlarm());
    });
    Forward<S2C_Notify>([this](const auto& notice) {
        if (m_ConnectAck) m_ConnectAck->package_infos = notice.activate_package;
    });
    Forward<S2C_Delay>();
    Forward<S2C_EventPromotionQuest>();
    Forward<S2C_ClubInvite>();
    Forward<S2C_ClubJoinRequest>();
    Forward<S2C_ClubJoinRequestAccept>(  // the club model joins the channel
        [](const auto&) { KXUtil::Log("[S2C_ClubJoinRequestAcceptHandler] == "); });
    Forward<S2C_ClubJoinRequestDeny>([](const auto&) { KXUtil::Log("[S2C_ClubJoinRequestDeny] == "); });
    Forward<S2C_PiggyBankUpdate>();
    client.AddHandler<S2C_ClubKick>([this](const auto& notice) { OnClubKick(notice); });
    client.SetFlag(true, E_NETWORK_CLIENT_FLAGS::INIT_HANDLER);
}

void ServerInfo::OnClubKick(const Record& notice) {
    KXUtil::Log("[S2C_ClubKickHandler] == ");
    if (NetworkGroupClub::Instance()->IsInit()) Publish(notice);
}

void ServerInfo::OnDisconnect(const Tcp::Session::Common::Disconnect& packet) {
    Disconnect(NameOf(packet.type));
    if (packet.type == pe_DisconnectType::Maintenance) return ShowMaintenance();
    const std::string text =
        packet.type == pe_DisconnectType::Duplicated
            ? Extensions::Get(eString::Common_Network_Duplicatelogin)
            : Extensions::Get(eString::Common_Network_ServerDisconnected) + Format("\n{0}", packet.type);
    SessionPopup popup = ErrorPopup(text, KXUtil::Quit);
    popup.kind = SessionPopup::Kind::ForcedError;  // it is the only way on
    Show(std::move(popup));
}

void ServerInfo::OnDisconnected(bool requested, const std::string& reason, std::exception_ptr error) {
    const std::string line =
        Format("ServerInfo.OnDisconnected : {0}, {1}, {2}", requested, reason, error ? ErrorAs(error)->what() : "");
    error ? LogError(line) : LogWarning(line);
    m_resume.Stop();
    EndReconnection();
    NetworkGroupClub::Instance()->Disconnect_Group();
    OnCompleteDisconnect.Raise(error);
}

void ServerInfo::ShowMaintenance() const {
    const DateTime now = ServerTime();
    const bool isAnnounced = MaintenanceStartDate <= now;  // else the dates are those of a later one
    if (ports.ShowMaintenance) ports.ShowMaintenance(isAnnounced ? MaintenanceEndDate - now : TimeSpan());
}

void ServerInfo::OnPacketError(const PacketError& packet) {
    ServerInfo* session = Instance();
    if (!session) return;
    switch (packet.error_type) {
    case PacketErrorType::Maintenance: DisconnectAll(packet.message); return session->ShowMaintenance();
    case PacketErrorType::SessionExpired: {
        DisconnectAll(packet.message);
        SessionPopup popup = ErrorPopup(Extensions::Get(eString::Common_Network_SessionExpired), KXUtil::MoveToLogin);
        popup.kind = SessionPopup::Kind::ForcedError;
        return Show(std::move(popup));
    }
    case PacketErrorType::NotFoundGroup: DisconnectAll(packet.message); return session->OnGroupNotFound.Raise();
    case PacketErrorType::SyncError: {
        if (!GameConfig::IsSyncErrorIgnore()) break;
        // The popup shares the hold, which so ends at the latest when the popup is refused or replaced.
        const auto hold = std::make_shared<SyncErrorHold>(*session);
        return Show(ErrorPopup(Extensions::Get(eString::Common_Network_SyncError), [hold] { hold->End(); }));
    }
    case PacketErrorType::Alert:
        if (packet.IsDisconnect()) break;
        return Show({.text = KFSLocalization::GetErrorMsg(packet.error_code)});
    default: break;
    }
    if (session->ports.SetServerException) session->ports.SetServerException(packet);
}
