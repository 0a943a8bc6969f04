#pragma once
// A session with a scripted server. The popups are the real ones; the models' ports are left out.
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/Quests.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/WaitingNetwork.h"
#include "tests/Script/Network/ScriptedServer.h"

using namespace Network;
using namespace Tcp::Session::Game;

template<class T> std::shared_ptr<T> Parsed(std::string_view json) {
    return std::make_shared<T>(FromJson<T>(json).value());
}

struct ScriptedSession : ScriptedGame {
    static constexpr int64_t Account = 77, Token = 918273645546372819;
    static constexpr const char* DeviceToken = "device-token-0123";

    ScriptedSession() {
        session.ServiceType = "IP";
        session.ServerURL = ScriptedServer::Address;
        session.OnAccountData.Clear();
        session.OnLogin.Clear();
        session.OnCompleteReconect.Clear();
        session.ports.RequestAllLinkedPromotionData = nullptr;
        session.ports.IsOpenShardShop = nullptr;
        session.ports.SetServerException = [this](const PacketError&) { Note("exception"); };
        session.ports.ShowMaintenance = [this](TimeSpan left) {
            Note(left > TimeSpan() ? Format("maintenance {0}", left.TotalMinutes()) : "maintenance");
        };
        session.OnCompleteDisconnect.Add({nullptr, "test", [this](auto error) { Note(error ? "lost" : "closed"); }});

        account.account_idx = Account;
        account.access_token = Token;
        account.user_info = Parsed<pd_UserInfo>(R"({"NickName":"Team7","UserLevel":3})");
        account.quest_info = std::make_shared<pd_QuestData>();
        GameConfig::SetData(GameConfig::Defaults());
        account.GameConfigData = resumed.GameConfigData = GameConfig::ToRecords();
        account.seasonpass_end_at = resumed.seasonpass_end_at = Now() + TimeSpan::Days(1);
        server.On<Connect>([this](const auto&) {
            account.ServerTime = Now();
            server.Answer(account);
        });
        server.On<Reconnect>([this](const auto&) {
            resumed.ServerTime = Now();
            server.Answer(resumed);
        });
    }
    ~ScriptedSession() { TheLoop().Quit(); }

    DateTime Now() const { return DateTime::Of(2030, 5, 1) + TimeSpan::Seconds(network.Now()); }  // the server's
    std::shared_ptr<ConnectAck> LogIn() {
        return Finish(session.LoginToServer(DeviceToken, "member", LoginPlatform::Guest));
    }
    void Note(std::string what) { events.push_back(std::move(what)); }
    std::string TakeEvents() { return Join(std::exchange(events, {}), " "); }
    static PopupManager& Popups() { return *PopupManager::Instance(); }
    static std::string PopupText() { return Popups().m_pShown ? Popups().m_pShown->strMsg : ""; }
    static std::string Text(eString id) { return Extensions::Get(id); }

    ServerInfo& session = *ServerInfo::Instance();
    ConnectAck account;
    ReconnectAck resumed;
    std::vector<std::string> events;
};
