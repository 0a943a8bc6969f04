#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/AppInfo.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"
#include "engine/app/Machine.h"
#include "engine/net/Http.h"

using ApiPacket::ApiStateAck;

namespace {

constexpr int ApiVersion = 1;
constexpr int HttpOk = 200;

// Its time is the session's: the device's would set a logged-in session's clock back and forth at every reconnection.
ApiStateAck LocalState(const std::string& serverUrl) {
    ApiStateAck state;
    state.ServerURL = serverUrl;
    state.PacketEncrypt = true;
    state.ServerCurrentTime = ServerTime();
    state.MaintenanceStartDate = state.MaintenanceEndDate = state.ServerCurrentTime.AddMonths(1);
    return state;
}

Routine<HttpAnswer> PostState(std::string endpoint, std::string body) {
    const ServerInfo::WaitHold overlay;
    const double began = Clock::Real();
    const std::string url = Format("{0}?refresh={1}", endpoint, DateTime::Now().ticks);  // past any cache
    HttpAnswer answer = co_await HttpPost(url, "application/json", body);
    KXUtil::Log("LB Response, {0}", Clock::Real() - began);
    co_return answer;
}

ApiStateAck ReadState(const HttpAnswer& answer) {
    if (!answer.error.empty()) throw std::runtime_error("Api Error : " + answer.error + "\n" + answer.body);
    if (answer.status != HttpOk)
        throw std::runtime_error(Format("Response Error : {0}\n{1}", answer.status, answer.body));
    KXUtil::Log("{0}", answer.body);
    const auto state = FromJson<ApiStateAck>(answer.body);
    if (!state) throw DataError("The server's state can't be read");
    return *state;
}

Routine<> TellState(Callback<const ApiStateAck&> onState) { onState(co_await ServerInfo::GetServerStateAsync()); }

}  // namespace

Routine<ApiStateAck> ServerInfo::GetServerStateAsync() {
    const ServerInfo& session = *Instance();
    if (session.ServiceType == "Local" || session.ServiceType == "IP") co_return LocalState(session.ServerURL);

    ApiPacket::ApiState request;
    request.Service = session.ServiceType;
    request.APIVersion = ApiVersion;
    request.BundleVersion = AppInfo::Version;
    request.RuntimePlatform = AppInfo::Platform;
    const std::string endpoint = session.loadbalancer, body = ToJson(request);
    KXUtil::Log("api : {0}/{1}", endpoint, body);
    while (true) {
        const HttpAnswer answer = co_await PostState(endpoint, body);
        if (answer.connected) co_return ReadState(answer);

        const std::string text = Extensions::Get(eString::Common_Network_SyncError) + "\n" + answer.error;
        if (!co_await AskUntilAnswered(text)) throw Stopped{};
    }
}

void ServerInfo::GetServerState(Callback<const ApiStateAck&> onState) { Instance()->Start(TellState(onState)); }

bool ServerInfo::ProcessServerState(const ApiStateAck& ack) {
    KXUtil::Log("ServerCurrentTime : {0}, MaintenanceStartDate : {1}, MaintenanceEndDate : {2}", ack.ServerCurrentTime,
                ack.MaintenanceStartDate, ack.MaintenanceEndDate);
    ServerInfo& session = *Instance();
    session.ServerURL = ack.ServerURL;
    Network::TcpClientCommon::Instance().PacketEncrypt = ack.PacketEncrypt;
    ServerClock::Instance().Set(ack.ServerCurrentTime);
    session.MaintenanceStartDate = ack.MaintenanceStartDate;
    session.MaintenanceEndDate = ack.MaintenanceEndDate;
    if (!ack.IsMaintenance && !ack.NeedUpdate) return true;

    if (session.ports.ClosePopup) session.ports.ClosePopup();
    if (ack.IsMaintenance) {
        session.ShowMaintenance();
    } else {
        Show({.kind = SessionPopup::Kind::ForcedError,
              .title = Extensions::Get(eString::Common_Alert_Update),
              .text = Extensions::Get(eString::Common_Alert_Update_Description),
              .ok = [storeLink = ack.ServerURL] {
                  TheMachine().OpenAddress(storeLink);
                  KXUtil::Quit();
              }});
    }
    return false;
}
