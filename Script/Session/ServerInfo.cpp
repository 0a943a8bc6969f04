#include "Script/Session/ServerInfo.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/AppInfo.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/NetworkGroupClub.h"
#include "engine/app/Machine.h"

using namespace Tcp::Session::Game;

LoginRecord* Single::Login() { return ServerInfo::Instance(); }

void ServerInfo::OnInitialize() {
    SetDontDestroy();
    SessionSetup::RunAll(*this);
}

void ServerInfo::Publish(const Record& message) {
    const auto found = m_subscribers.find(typeid(message));
    if (found != m_subscribers.end()) found->second.Raise(message);
}

DateTime ServerInfo::ServerTime() { return ::ServerTime(); }

// ---- the connection

Network::TcpNetworkClient* ServerInfo::ServerGame() { return IsNull() ? nullptr : Instance()->m_serverGame.Get(); }

Network::TcpNetworkClient& ServerInfo::Client() {
    if (!m_serverGame) m_serverGame = Network::TcpNetworkClient::CreateInstance();
    return *m_serverGame;
}

bool ServerInfo::CanSend() { return ServerGame() && ServerGame()->CanSend(); }

void ServerInfo::Disconnect(const std::string& message) {
    if (ServerGame()) ServerGame()->Disconnect(message);
}

void ServerInfo::Disconnect(std::exception_ptr error) {
    Network::TcpNetworkClient* client = ServerGame();
    if (!client) return;
    if (client->IsHandshake() && !client->OnDisconnected.Empty()) return client->Disconnect(error);
    // The session has not subscribed to the client yet, or it is closed already: report the end here, and only here.
    client->InitInternal(client->Identifier(), client->URL());
    Instance()->OnDisconnected(true, "", error);
}

void ServerInfo::DisconnectAll(std::string_view reason) {
    Disconnect(std::string(reason));
    if (!IsNull()) Instance()->OnDisconnectAll.Raise(reason);
}

void ServerInfo::Disconnect_Tcp() {
    LogWarning("Disconnect_Tcp");
    m_resume.Stop();
    EndReconnection();
    Network::NetworkGroupClub::Instance()->Disconnect_Group();
    DisconnectAll("로비에서 로그인 화면으로 이동");  // the relay's old session would break off the next login
    m_ConnectAck.reset();
}

void ServerInfo::OnPause(bool pause) {
    if (!CanSend()) return;
    C2S_Delay notice;
    notice.delay = pause;
    ServerGame()->Send(notice);
}

// ---- the wait overlay

ServerInfo::WaitHold::WaitHold() : m_session(Instance()) {
    if (m_session && ++m_session->m_waitHolds == 1) m_session->OnWaitingChanged.Raise();
}

ServerInfo::WaitHold::~WaitHold() {
    if (m_session && --m_session->m_waitHolds == 0 && !Runtime::Current().Quitting())
        m_session->OnWaitingChanged.Raise();
}

bool ServerInfo::IsWaiting() {
    return (!IsNull() && Instance()->m_waitHolds > 0) || Network::TcpNetworkClient::IsAnyNetworking();
}

// ---- popups

void ServerInfo::Show(SessionPopup popup) {
    if (!IsNull() && Instance()->ports.ShowPopup) Instance()->ports.ShowPopup(std::move(popup));
}

void ServerInfo::Toast(eString text) { Show({.text = Extensions::Get(text)}); }

Answer<ServerInfo::Choice> ServerInfo::AskToRetry(std::string text) {
    // The popup's actions share the question, so it is answered at the latest when the popup lets go of them.
    struct Question {
        ~Question() { choice.Set(Choice::NotShown); }
        Answer<Choice> choice;
    };
    const auto question = std::make_shared<Question>();
    Show({.kind = SessionPopup::Kind::Error,
          .title = Extensions::Get(eString::Common_Network_Alert_Title),
          .text = std::move(text),
          .ok = [question] { question->choice.Set(Choice::Ok); },
          .cancel =
              [question] {
                  question->choice.Set(Choice::Cancel);
                  KXUtil::Quit();
              },
          .okText = Extensions::Get(eString::Mode_Full_Bottom_BT_Retry),
          .cancelText = Extensions::Get(eString::Common_BT_Exit)});
    return question->choice;
}

Routine<bool> ServerInfo::AskUntilAnswered(std::string text) {
    Choice choice = Choice::NotShown;
    while (choice == Choice::NotShown) choice = co_await AskToRetry(text);
    co_return choice == Choice::Ok;
}

// ---- what the client tells about itself

std::string ServerInfo::GetAdvertisingID() {
    const auto& get = Instance()->ports.GetAdvertisingID;
    return get ? get() : "";
}

std::shared_ptr<LoginInfo> ServerInfo::GetLoginInfo() {
    auto info = std::make_shared<LoginInfo>();
    info->bundle_identifier = AppInfo::Identifier;
    info->runtime_platform = AppInfo::Platform;
    info->bundle_version = AppInfo::Version;
    info->advertising_id = GetAdvertisingID();
    info->system_language = TheMachine().language;
    info->game_language = NameOf(KFSLocalization::Language());
    info->timezone = TheMachine().timeZone;
    KXUtil::Log("Language : {0}", info->game_language);
    return info;
}

std::string ServerInfo::GetDeviceInfo() {
    const auto& facts = TheMachine().facts;
    const Rect screen = TheMachine().Screen();
    JsonValue device = JsonValue::Map();
    const auto text = [&](const char* key, const std::string& value) {
        if (!value.empty()) device.Append(key, value);
    };
    const auto number = [&](const char* key, const std::string& value) {
        if (const int64_t read = ReadInt(value).value_or(0)) device.Append(key, read);
    };
    text("operatingSystem", facts.Get("system"));
    text("deviceModel", facts.Get("model"));
    text("deviceType", "Desktop");
    text("processorType", facts.Get("processor"));
    number("processorCount", facts.Get("cores"));
    number("systemMemorySize", facts.Get("megabytes"));
    text("graphicsDeviceType", facts.Get("graphics"));
    text("graphicsDeviceName", facts.Get("graphicsName"));
    text("graphicsDeviceVendor", facts.Get("graphicsVendor"));
    text("graphicsDeviceVersion", facts.Get("graphicsVersion"));
    number("graphicsMemorySize", facts.Get("graphicsMegabytes"));
    number("maxTextureSize", facts.Get("largestTexture"));
    text("AheadOfTime", "Yes");
    text("Resolution", Format("{0}x{1}", screen.width, screen.height));
    number("dpi", facts.Get("dpi"));
    return device.Json();
}

template class MonoSingleton<ServerInfo>;
