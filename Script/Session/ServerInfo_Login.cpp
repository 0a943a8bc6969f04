#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/ClubChannel.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Records/Account.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/Packages.h"
#include "Script/Records/Quests.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/NetworkGroupClub.h"
#include "Script/Session/ServerInfo.h"
#include "engine/data/Preferences.h"
#include "engine/net/Transport.h"

using namespace Network;
using namespace Tcp::Session::Game;

namespace {

constexpr const char* ClientName = "Game";

// The fields of a reconnection's answer that replace those of the same name in the stored login answer.
constexpr std::string_view ResumedFields[] = {
#include "Script/Session/ResumedFields.inc"
};

void CopyField(std::string_view name, const Record& from, Record& to) {
    const Field* source = OwnType(from).FieldNamed(name);
    const Field* target = OwnType(to).FieldNamed(name);
    if (!source || !target || source->type != target->type)
        throw std::logic_error(Format("{0} differs in {1} and {2}", name, OwnType(from).name, OwnType(to).name));
    target->type->copy(target->At(&to), source->At(&from));
}

void DropPurchased(std::vector<std::shared_ptr<pd_ShopPackageItemInfo>>& packages) {
    std::erase_if(packages, [](const auto& package) { return package->is_purchased; });
}

void Merge(const ReconnectAck& answer, ConnectAck& stored) {
    for (std::string_view name : ResumedFields) CopyField(name, answer, stored);

    pd_UserInfo& user = *stored.user_info;
    user.TotalPlayCount = answer.total_play_count;
    user.IsPlayStarted = answer.is_play_started;
    user.ScoreChestPoint = answer.scorechest_point;
    user.ScoreChestCount = answer.scorechest_count;
    user.ScoreChestUpdatedAt = answer.scorechest_updated_at;
    user.UseFrameIDN = answer.equip_frame_idn;
    user.IsModerateImage = answer.is_moderated_image;

    if (stored.quest_info) stored.quest_info->slots = answer.quest_slots;
    stored.appearance_info = answer.appearance_data;
    stored.package_infos = answer.package_infos;
    DropPurchased(stored.package_infos);
}

void ReplaceTable(const RefreshDataAck& answer) {
    if (!answer.shop_item_info.empty()) {
        std::vector<pd_ShopItemInfo> rows;
        for (const auto& item : answer.shop_item_info) rows.push_back(*item);
        Log("@@@ Reset ShopInfo Table Data");
        TableOf<ShopInfoTable>().Set_ShopItemData(std::move(rows));
    } else if (!answer.uniform_info.empty()) {
        std::vector<StaticData::sd_UniformInfo> rows;
        for (const auto& uniform : answer.uniform_info) {
            rows.emplace_back();
            for (const Field& field : TypeOf<pd_UniformInfo>().fields) CopyField(field.name, *uniform, rows.back());
        }
        Log("@@@ Reset Uniform Table Data");
        TableOf<UniformTable>().Set_UniformInfoList(std::move(rows));
    }
}

}  // namespace

// ---- shared by the login and the reconnection

template<class R> Routine<std::shared_ptr<typename R::Ack>> ServerInfo::Fetch() {
    const auto answer = co_await Client().InvokeAsync(R());
    Publish(*answer);
    co_return answer;
}

// The server read its clock about half-way through the exchange. Adding all of that time would put the client ahead,
// and it would ask for chests and quests before they are due.
void ServerInfo::SetServerTime(DateTime answered, double askedAt) {
    ServerClock::Instance().Set(answered + TimeSpan::Seconds((TheTransport().Now() - askedAt) / 2));
    KXUtil::Log("rst:{0}, rs:{1}, st:{2}, dt:{3}", answered, askedAt, ServerTime(), DateTime::Now());
}

Routine<> ServerInfo::RefreshTable(std::vector<eRefreshData> prevList, std::vector<eRefreshData> nextList) {
    for (eRefreshData kind : nextList) {
        if (std::ranges::count(prevList, kind) > 0) continue;
        RefreshData request;
        request.info = kind;
        ReplaceTable(*co_await Client().InvokeHandshake(request));
    }
}

Routine<> ServerInfo::LoadClub(Tcp::Club::JoinType joinType) {
    const auto lobby = co_await Fetch<ClubLobby>();
    bool wasRemoved = false;  // from the club, since that answer
    try {
        if (!co_await NetworkGroupClub::Instance()->InitGroup(lobby->club_idx, joinType)) co_return;
    } catch (const PacketHandleException& refusal) {
        if (refusal.error_code != Network::PacketErrorCode::ClubDoesNotExists) throw;
        wasRemoved = true;
    }
    if (wasRemoved) co_return co_await LoadClub(joinType);

    // A card donated between the login's answer and the joining of the channel is in neither of them.
    // The account's last request was made before reset_request_cards_at, and may be filled for a day.
    constexpr TimeSpan CardRequestStands = TimeSpan::Days(1);
    if (ServerTime() - lobby->reset_request_cards_at < CardRequestStands)
        co_await ReqRefresh(std::vector(1, eRefresh::Player));

    const bool isLogin = joinType == Tcp::Club::JoinType::Init;
    const eClubLeagueState league = NetworkGroupClub::Instance()->LeagueStateAtJoin();
    if (!isLogin || league != eClubLeagueState::EndAdjustment) co_await Fetch<ClubLeagueRewardRequest>();
    if (isLogin && league == eClubLeagueState::Playable) co_await Fetch<ClubLeagueInfoRequest>();
}

// ---- the login

Routine<std::shared_ptr<ConnectAck>> ServerInfo::LoginToServer(std::string accesstoken, std::string id,
                                                               LoginPlatform platform) {
    if (!m_login.expired()) {
        LogWarning("A login is running already");
        co_return nullptr;
    }
    auto overlay = std::make_shared<WaitHold>();
    m_login = overlay;
    try {
        co_await Login(std::move(accesstoken), std::move(id), platform);
        co_return m_ConnectAck;
    } catch (const std::exception&) {
        overlay.reset();
        OnLoginFailed(std::current_exception());
    }
    co_return nullptr;
}

Routine<> ServerInfo::Login(std::string accesstoken, std::string id, LoginPlatform platform) {
    m_resume.Stop();
    EndReconnection();
    NetworkGroupClub::Instance()->Disconnect_Group();
    prev_package_infos.clear();
    mNewItem.reset();
    m_ConnectAck.reset();

    Connect handshake;
    handshake.platform = platform;
    handshake.platform_id = id;
    handshake.device_info = GetDeviceInfo();
    handshake.login_info = GetLoginInfo();
    handshake.is_debugging = IsUnderDebugger();
    handshake.lumo_access_token = accesstoken;
    const double askedAt = TheTransport().Now();
    const auto answer = co_await Client().Init(ClientName, ServerURL, handshake);
    if (!answer->user_info) throw DataError("The login answer holds no account");
    SetServerTime(answer->ServerTime, askedAt);
    Client().SessionKey = answer->account_idx;
    Client().AccessToken = answer->access_token;
    Client().IsDebugging = answer->is_debugging;

    if (!KXDataManagerKXT::IsNull() && Single::Data()->LoadTableTask.Running())
        co_await Until([] { return !Single::Data()->LoadTableTask.Running(); });
    GameConfig::SetData(answer->GameConfigData);
    ThePreferences().Set("IsDevOption", GameConfig::IsDevOption() ? 1 : 0);

    m_ConnectAck = answer;
    MayBeBehind = false;
    AccountIdx = answer->account_idx;
    JoinDate = answer->join_date;
    FirstPurchaseDate = answer->first_purchase_date;
    MyTeamName = answer->user_info->NickName;
    InitHandler();
    OnAccountData.Raise(true);
    DropPurchased(answer->package_infos);
    prev_package_infos = answer->package_infos;
    SavePackageInfo();
    co_await RefreshTable({}, answer->refresh_info);
    OnLogin.Raise();

    co_await LoadClub(Tcp::Club::JoinType::Init);
    if (ports.RequestAllLinkedPromotionData) co_await ports.RequestAllLinkedPromotionData();
    co_await Fetch<AchievementDataRequest>();
    if (ports.IsOpenShardShop && ports.IsOpenShardShop()) {
        co_await Fetch<DailyShopGet>();
        co_await Fetch<WeeklyShopGet>();
    }
}

void ServerInfo::OnLoginFailed(std::exception_ptr error) {
    // Whoever closed the connection has told the player why, or has left the login.
    if (const auto* cancelled = ErrorAs<TaskCanceledException>(error); cancelled && cancelled->requested) return;
    if (const auto* refusal = ErrorAs<PacketHandleException>(error)) {
        // An error that is a mere toast would leave the player at the title with no way on.
        const auto packet = refusal->GetPacketError();
        if (packet->IsDisconnect()) return OnPacketError(*packet);
    }
    Disconnect(error);
}

// ---- the reconnection

Routine<> ServerInfo::Reconnect(Callback<> postAction) {
    LogWarning("ServerInfo.Reconnect");
    const auto overlay = std::make_shared<WaitHold>();
    if (ProcessServerState(co_await GetServerStateAsync())) Reopen(std::move(postAction), overlay);
}

// The load balancer isn't asked: its failure would end a session that is well.
void ServerInfo::Reload() { Reopen({}, std::make_shared<WaitHold>()); }

void ServerInfo::Reopen(Callback<> postAction, std::shared_ptr<WaitHold> overlay) {
    m_resume.Stop();
    Client().InitInternal(ClientName, ServerURL);
    InitHandler();
    Client().SetReconnecting();
    reconnectPostAction = std::move(postAction);
    m_reconnection = std::move(overlay);
}

void ServerInfo::OnReconnecting() {
    m_resume.Stop();
    NetworkGroupClub::Instance()->Disconnect_Group();
    if (m_reconnection) return;
    m_reconnection = std::make_shared<WaitHold>();
    Toast(eString::Common_Network_ServerReconnecting);
}

void ServerInfo::OnReconnected() { m_resume = Start(OnReconnectedAsync()); }

Routine<> ServerInfo::OnReconnectedAsync() {
    if (!m_ConnectAck) co_return Disconnect("Not logged in");
    if (m_ConnectAck->seasonpass_end_at < ServerTime()) {
        Disconnect("The season has ended");
        co_return Show({.kind = SessionPopup::Kind::ForcedError,
                        .title = Extensions::Get(eString::SeasonPass_Lobby_Endpopup_Title),
                        .text = Extensions::Get(eString::SeasonPass_Lobby_Endpopup_Desc),
                        .ok = KXUtil::MoveToLogin});
    }
    try {
        co_await Resume();
    } catch (const std::exception&) {
        co_return OnResumeFailed(std::current_exception());
    }
    const Callback<> postAction = reconnectPostAction.value_or(nullptr);
    EndReconnection();
    postAction();
}

Routine<> ServerInfo::Resume() {
    Tcp::Session::Game::Reconnect request;
    request.account_idx = Client().SessionKey;
    request.access_token = Client().AccessToken;
    request.login_info = GetLoginInfo();
    request.is_debugging = Client().IsDebugging;
    request.manual_reconnect = reconnectPostAction.has_value();
    const double askedAt = TheTransport().Now();
    const auto answer = co_await Client().InvokeHandshake(request);
    SetServerTime(answer->ServerTime, askedAt);
    co_await RefreshTable(m_ConnectAck->refresh_info, answer->refresh_info);
    ProcessReconnect(*answer);
    co_await LoadClub(Tcp::Club::JoinType::Reconnect);
    if (ports.RequestAllLinkedPromotionData) co_await ports.RequestAllLinkedPromotionData();
}

void ServerInfo::ProcessReconnect(const ReconnectAck& reconnectAck) {
    GameConfig::SetData(reconnectAck.GameConfigData);
    if (!reconnectPostAction) Toast(eString::Common_Network_ServerReconnected);
    Client().CompleteHandshake();
    // After a reload the lobby still has to offer what a new day has brought just before.
    if (!reconnectPostAction) prev_package_infos = m_ConnectAck->package_infos;
    Merge(reconnectAck, *m_ConnectAck);
    MaintenanceStartDate = reconnectAck.MaintenanceStartDate;
    MaintenanceEndDate = reconnectAck.MaintenanceEndDate;
    KXUtil::Log("Start : {0} , End : {1}", MaintenanceStartDate, MaintenanceEndDate);
    OnAccountData.Raise(false);
    KXUtil::Log("OnCompleteReconect ");
    OnCompleteReconect.Raise(reconnectAck);
}

void ServerInfo::OnResumeFailed(std::exception_ptr error) {
    // The connection was lost again: the client either tries once more or reports the end.
    if (ErrorAs<TaskCanceledException>(error) || ErrorAs<TcpNetworkClientNotInitedException>(error)) return;

    const std::string message = ErrorAs(error)->what();
    EndReconnection();
    if (const auto* refusal = ErrorAs<PacketHandleException>(error)) {
        const auto packet = refusal->GetPacketError();
        if (!Client().IsHandshake()) Disconnect(message);  // so that the requests end that wait for the handshake
        if (packet->IsDisconnect() || Client().IsHandshake()) return OnPacketError(*packet);
    }
    Disconnect("ServerGame " + message);
    Show({.kind = SessionPopup::Kind::ForcedError,  // it is the only way on
          .title = Extensions::Get(eString::Common_Network_Alert_Title),
          .text = Extensions::Get(eString::Common_Network_LoginFailed) + "\n" + message,
          .ok = KXUtil::Quit});
}

void ServerInfo::EndReconnection() {
    reconnectPostAction.reset();
    m_reconnection.reset();
}
