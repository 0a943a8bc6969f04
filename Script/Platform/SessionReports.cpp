/*
 * Connects a session's events to analytics, advert and social adapters. Connect runs at session
 * setup and subscribes the shared SessionReports service to login, quest and promotion events, and
 * a free function to the club lobby message. At login the server's answer decides which advert
 * libraries are blocked, which day events are sent and which social id is set.
 */
#include "Script/Platform/SessionReports.h"

#include "Script/ClientGameData/ModelEvents.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Platform/Ads/AD.h"
#include "Script/Platform/Ads/AdvertyPlatform.h"
#include "Script/Platform/Ads/AnzuPlatform.h"
#include "Script/Platform/Ads/DefaultADPlatform.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/Login/FacebookPlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Records/Account.h"
#include "Script/Session/ServerInfo.h"

namespace Platform {

namespace {

constexpr int ThirdDay = 2, SeventhDay = 6;  // whole days since the account was made

void BlockIfAsked(eOffClientLibs switchedOff, eOffClientLibs library, std::type_index adapter) {
    // The value is a set of bits: for a library of value 2, a set of 3 blocks it and a set of 1
    // does not.
    if ((static_cast<int>(switchedOff) & static_cast<int>(library)) == 0) return;
    AD::SetADPlatformsBlock(adapter);
    AD::ActiveAD(typeid(DefaultADPlatform), false);
}

void ReportClub(const Tcp::Session::Game::ClubLobbyAck& lobby) {
    Analytics::SetUserProperty("ClubIdx", lobby.club_idx);
}

void ConnectPlatform(ServerInfo& session) { SessionReports::Connect(session); }
SESSION_SETUP(ConnectPlatform)

}  // namespace

void SessionReports::Connect(ServerInfo& session) {
    SessionReports* reports = &Runtime::Current().Service<SessionReports>();
    session.OnLogin.Add(Call<&SessionReports::OnLogin>(reports));
    session.OnQuestComplete.Add(Call<&SessionReports::OnQuestComplete>(reports));
    session.Subscribe(ReportClub);
    // Fills a slot on the session, through which it can ask for the advertising id without knowing
    // the SDK object.
    session.ports.GetAdvertisingID = LumoSDKObject::GetAdvertisingID;
    EventManager::Instance().AddHandler<OnPromoTrigger>(Call<&SessionReports::OnPromotion>(reports));
}

void SessionReports::OnLogin() {
    const ServerInfo& session = *ServerInfo::Instance();
    // The connect answer must be there before OnLogin is raised, as it is read without a check.
    const ServerInfo::ConnectAck& ack = *session.m_ConnectAck;
    BlockIfAsked(ack.off_client_libs, eOffClientLibs::Adverty, typeid(AdvertyPlatform));
    BlockIfAsked(ack.off_client_libs, eOffClientLibs::Anzu, typeid(AnzuPlatform));

    // The day must match exactly: an account that logs in on days 1 and 3 sends neither event, and
    // each login on day 2 sends the first.
    if (ack.from_created_day == ThirdDay) Analytics::SendEvent("af_login_3");
    if (ack.from_created_day == SeventhDay) Analytics::SendEvent("af_login_7");
    Analytics::SetUserProperty("AccountIdx", session.AccountIdx);
    Analytics::SetUserProperty("Nickname", session.MyTeamName);

    auto* social = PlatformManager::Find<FacebookPlatform>();
    // Stops at the first Facebook link; without the adapter the links are passed over.
    for (const auto& link : ack.activated_platform)
        if (social && link->platform == PacketData::LoginPlatform::Facebook)
            return social->SetFaceBookUserID(link->platform_id);
}

void SessionReports::OnQuestComplete(int questIDN) { Analytics::CustomEvent("missions", questIDN, "complete"); }

void SessionReports::OnPromotion(const OnPromoTrigger& promotion) {
    Analytics::AnlyticsPromoTrigger(promotion.promotionType, promotion.triggerNumber, promotion.disabledAt,
                                    promotion.offerID);
}

}  // namespace Platform
