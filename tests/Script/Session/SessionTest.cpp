#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/ClubChannel.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/Packages.h"
#include "Script/Session/NetworkGroupClub.h"
#include "tests/Script/Session/ScriptedSession.h"

namespace Club = Tcp::Club;
using SessionEnd = Tcp::Session::Common::Disconnect;

namespace {

struct Session : testing::Test, ScriptedSession {};

struct LoggedIn : ScriptedSession {
    LoggedIn() {
        LogIn();
        server.TakeNames();
    }
    Reply<EulaConfirmAck> Noting(Tracked* owner = nullptr) {
        return {.apply = [this](const auto&) { Note("apply"); },
                .owner = owner,
                .show = [this](const auto&) { Note("show"); },
                .end = [this] { Note("end"); }};
    }
};
struct InSession : testing::Test, LoggedIn {};

std::shared_ptr<pd_ShopPackageItemInfo> Package(int id, bool purchased) {
    auto package = std::make_shared<pd_ShopPackageItemInfo>();
    package->package_idn = id;
    package->is_purchased = purchased;
    return package;
}

void PutInClub(ScriptedServer& server, eClubLeagueState league) {
    server.On<ClubLobby>([&](const auto&) { server.Answer(*Parsed<ClubLobbyAck>(R"({"club_idx":7})")); });
    server.On<Club::Join>([&server, league](const auto&) {
        Club::JoinAck answer;
        answer.NowClubLeagueState = league;
        server.Answer(answer);
        server.Push(Club::S2C_ClubPointRefresh(), server.Last().GroupInfo);
    });
}

}  // namespace

// ---- the login

TEST_F(Session, LoginFillsTheSessionAndLogsNoToken) {
    WantLog(true);
    phone->up.delay = phone->down.delay = 0.1;
    account.package_infos = {Package(1, true), Package(2, false)};
    session.ports.IsOpenShardShop = [] { return true; };
    session.OnAccountData.Add({nullptr, "test", [this](bool isLogin) {
                                   Note(Format("data:{0}:{1}", isLogin, session.m_ConnectAck->package_infos.size()));
                                   EXPECT_TRUE(WaitingNetwork::IsBlock());
                               }});
    session.OnLogin.Add({nullptr, "test", [this] { Note("login"); }});
    session.Subscribe<AchievementDataRequestAck>({nullptr, "test", [this](const auto&) { Note("achievements"); }});

    ASSERT_TRUE(LogIn());
    EXPECT_EQ(server.TakeNames(), "Connect ClubLobby AchievementDataRequest DailyShopGet WeeklyShopGet");
    EXPECT_EQ(TakeEvents(), "data:True:2 login achievements");
    EXPECT_EQ(server.received[0].As<Connect>()->lumo_access_token, DeviceToken);
    EXPECT_TRUE(session.IsThatMe(Account) && session.MyTeamName == "Team7" && ServerInfo::CanSend());
    EXPECT_EQ(session.m_ConnectAck->package_infos.size(), 1u);
    EXPECT_FALSE(WaitingNetwork::IsBlock());
    EXPECT_NEAR((ServerTime() - Now()).TotalSeconds(), 0, 0.2);

    phone->Cut();
    Pass(3);
    EXPECT_TRUE(Logged("Reconnect] Send") && Logged("ConnectAck] Handle"));
    EXPECT_FALSE(Logged(DeviceToken) || Logged(std::to_string(Token)));
}

TEST(Logins, EndWithAWayOnWhateverFails) {
    using S = ScriptedSession&;
    const std::pair<const char*, void (*)(S)> cases[] = {
        {"lost", [](S s) { s.phone->online = false; }},
        {"lost", [](S s) { s.server.Ignore<Connect>(); }},
        {"lost", [](S s) { s.server.Ignore<ClubLobby>(); }},
        {"lost", [](S s) { s.server.On<Connect>([&](auto&) { s.phone->Cut(); }); }},
        {"lost", [](S s) { s.server.On<ClubLobby>([&](auto&) { s.phone->Cut(); }); }},
        {"lost", [](S s) { s.account.user_info = nullptr; }},
        {"lost", [](S s) { s.account.GameConfigData.push_back(s.account.GameConfigData[0]); }},
        {"exception", [](S s) { s.server.On<Connect>([&](auto&) { s.server.Refuse(PacketErrorType::Normal); }); }},
        {"maintenance",
         [](S s) { s.server.On<Connect>([&](auto&) { s.server.Refuse(PacketErrorType::Maintenance); }); }},
        {"closed", [](S s) { s.server.On<ClubLobby>([&](auto&) { s.server.Push(SessionEnd()); }); }}};
    for (const auto& [events, breakIt] : cases) {
        ScriptedSession s;
        breakIt(s);
        EXPECT_FALSE(s.LogIn());
        s.Pass(15);
        EXPECT_EQ(s.TakeEvents(), events);
        EXPECT_FALSE(WaitingNetwork::IsBlock()) << events;
        EXPECT_LE(s.server.connections, 1);
    }
}

TEST_F(Session, OnlyOneLoginRunsAndAStoppedOneLeavesNothingBehind) {
    phone->Stall(2);
    RoutineHandle first = engine::Run(session.LoginToServer(DeviceToken, "member", LoginPlatform::Guest));
    EXPECT_FALSE(LogIn());
    first.Stop();
    EXPECT_FALSE(WaitingNetwork::IsBlock());
    EXPECT_TRUE(LogIn());
    EXPECT_EQ(TakeEvents(), "");
}

TEST_F(Session, RefreshesOnlyTheTablesThatAreNamedAnew) {
    account.refresh_info = {eRefreshData::ShopInfo_ShopItem};
    resumed.refresh_info = {eRefreshData::ShopInfo_ShopItem, eRefreshData::ProfileUniform};
    server.On<RefreshData>([this](const RefreshData& request) {
        server.Answer(*Parsed<RefreshDataAck>(
            request.info == eRefreshData::ProfileUniform
                ? R"({"uniform_info":[{"UniformIDN":900,"UniformActivate":true,"GoodsValue":5}]})"
                : R"({"shop_item_info":[{}]})"));
    });
    LogIn();
    EXPECT_EQ(TableOf<ShopInfoTable>().Get_ShopItemList().size(), 1u);
    server.TakeNames();
    phone->Cut();
    Pass(2);
    EXPECT_EQ(server.TakeNames(), "Reconnect RefreshData ClubLobby");
    EXPECT_EQ(TableOf<UniformTable>().Get_UniformInfo(900)->GoodsValue, 5);
}

// ---- the club's channel

TEST(Logins, AskForTheClubLeagueByItsState) {
    const std::pair<eClubLeagueState, std::string> cases[] = {
        {eClubLeagueState::EndAdjustment, ""},
        {eClubLeagueState::Reserve, "ClubLeagueRewardRequest "},
        {eClubLeagueState::Playable, "ClubLeagueRewardRequest ClubLeagueInfoRequest "}};
    for (const auto& [league, requests] : cases) {
        ScriptedSession s;
        PutInClub(s.server, league);
        s.session.Subscribe<ClubChannelData>({nullptr, "test", [&](const auto&) { s.Note("lists"); }});
        s.session.Subscribe<Club::S2C_ClubPointRefresh>({nullptr, "test", [&](const auto&) { s.Note("notice"); }});
        ASSERT_TRUE(s.LogIn());
        EXPECT_EQ(s.server.TakeNames(), "Connect ClubLobby Join GetMessgeList GetNewPlayerMessageList "
                                        "GetFriendlyMatchList " +
                                            requests + "AchievementDataRequest");
        EXPECT_EQ(s.TakeEvents(), "lists notice");
    }
}

TEST_F(Session, TheClubChannelCarriesChatUntilItIsLeft) {
    NetworkGroupClub& channel = *NetworkGroupClub::Instance();
    PutInClub(server, eClubLeagueState::Reserve);
    LogIn();
    session.ports.MyMember = [] { return Parsed<pd_ClubMember>(R"({"nickname":"Ann","is_goldenpass":true})"); };
    phone->Cut();
    Pass(2);
    EXPECT_TRUE(channel.Send_Chat("hello"));
    Pass();
    EXPECT_EQ(server.Last().As<Club::C2C_Chat>()->Chat->NickName, "True|Ann");
    EXPECT_EQ(server.Last().As<Club::C2C_Chat>()->Chat->AccountIdx, Account);
    for (int line = 1; line < GameConfig::ClubChatLines(); ++line) EXPECT_TRUE(channel.Send_Emoji(1));
    EXPECT_FALSE(channel.Send_Chat("too fast"));
    Pass(GameConfig::ClubChatSeconds());
    EXPECT_TRUE(channel.Send_Chat("again"));

    server.Push(S2C_ClubKick());
    Pass();
    EXPECT_FALSE(channel.IsInit() || channel.Send_Emoji(1));

    server.On<Club::GetMessgeList>([this](const auto&) { server.Refuse(PacketErrorType::Normal); });
    EXPECT_THROW(Finish(channel.InitGroup(8, Club::JoinType::Init)), PacketHandleException);
    EXPECT_TRUE(!channel.IsInit() && ServerInfo::ServerGame()->GroupInfos().empty());
}

// ---- requests

TEST_F(InSession, AnAnswerIsAppliedEvenWhenItsScreenHasClosed) {
    Tracked open, closed;
    ServerInfo::C2S_SendSession(EulaConfirm(), Noting(&open));
    EXPECT_TRUE(WaitingNetwork::IsBlock());
    ServerInfo::C2S_SendSession(EulaConfirm(), Noting(&closed));
    closed.EndLife();
    engine::Run(ServerInfo::IC2S_Send(EulaConfirm(), [this](const auto&) { Note("routine"); })).Stop();
    Pass();
    EXPECT_EQ(TakeEvents(), "apply show end apply routine");
    EXPECT_FALSE(WaitingNetwork::IsBlock());
}

TEST_F(InSession, AnAnswerThatComesWithTheSessionsEndIsNotHandedOn) {
    EXPECT_FALSE(Finish(ServerInfo::IC2S_Send(EulaConfirm(), [this](const auto&) { session.Disconnect_Tcp(); })));
}

TEST(ServerErrors, EndTheRequestAndAreShownByTheirKind) {
    using enum PacketErrorType;
    const struct {
        PacketErrorType type;
        PacketErrorCode code;
        const char* events;
        eString popup;
    } cases[] = {{Normal, {}, "exception end", {}},
                 {SyncError, {}, "exception end", {}},
                 {Alert, PacketErrorCode::NotEnoughGold, "exception end", {}},
                 {Maintenance, {}, "relay maintenance end closed", {}},
                 {SessionExpired, {}, "relay end closed", eString::Common_Network_SessionExpired},
                 {NotFoundGroup, {}, "relay end closed", {}}};
    for (const auto& error : cases) {
        LoggedIn s;
        s.session.OnDisconnectAll.Add({nullptr, "test", [&](auto) { s.Note("relay"); }});
        s.server.On<EulaConfirm>([&](const auto&) { s.server.Refuse(error.type, error.code); });
        ServerInfo::C2S_SendSession(EulaConfirm(), s.Noting());
        s.Pass();
        EXPECT_EQ(s.TakeEvents(), error.events);
        EXPECT_EQ(s.PopupText(), error.popup == eString{} ? "" : s.Text(error.popup));
        EXPECT_FALSE(WaitingNetwork::IsBlock());
    }
}

TEST_F(InSession, SomeErrorsLetTheSessionGoOn) {
    constexpr auto Harmless = PacketErrorCode::NotEnoughGrowthFundLevel;
    server.On<EulaConfirm>([this](const auto&) { server.Refuse(PacketErrorType::Alert, Harmless); });
    EXPECT_FALSE(Finish(ServerInfo::IC2S_Send(EulaConfirm())));
    EXPECT_EQ(PopupText(), KFSLocalization::GetErrorMsg(Harmless));

    GameConfig::SetValue("SyncErrorIgnore", "True");
    session.OnDelaySyncError.Add({nullptr, "test", [this](bool open) { Note(open ? "hold" : "release"); }});
    server.Refuse(PacketErrorType::SyncError);
    Pass();
    Popups().OnClick_OK();
    EXPECT_EQ(TakeEvents(), "hold release");
    Popups().Open_Popup(PopupType::Type5_ErrorMsg, "", "Read this first");  // so the next one is refused
    server.Refuse(PacketErrorType::SyncError);
    Pass();
    EXPECT_EQ(TakeEvents() + PopupText(), "hold releaseRead this first");
    EXPECT_TRUE(ServerInfo::CanSend());
}

TEST_F(InSession, AfterATimeOutThePlayerResendsOrQuits) {
    server.Ignore<EulaConfirm>();
    ServerInfo::C2S_Send(EulaConfirm(), Noting());
    Pass(31);
    EXPECT_EQ(TakeEvents() + PopupText(), "end");

    ServerInfo::C2S_SendSession(EulaConfirm(), Noting());
    Pass(31);
    EXPECT_EQ(TakeEvents() + PopupText(), Text(eString::Common_Network_ConnectTimedOutAndReconnect));
    EXPECT_FALSE(WaitingNetwork::IsBlock());
    Popups().OnClick_OK();
    Pass();
    server.Answer(EulaConfirmAck());
    Pass();
    EXPECT_EQ(TakeEvents(), "apply show end");

    ServerInfo::C2S_SendSession(EulaConfirm(), Noting());
    Pass(31);
    Popups().Open_ForcePopup(PopupType::Type1_OneBtn, "", "in its place");
    Pass();
    EXPECT_EQ(TakeEvents(), "end");

    ServerInfo::C2S_SendSession(EulaConfirm(), Noting());
    Pass(31);
    Popups().OnClick_Cancel();
    EXPECT_TRUE(runtime.QuitAsked());
}

TEST_F(Session, ARequestWithoutAConnectionEndsAtOnce) {
    EXPECT_FALSE(Finish(ServerInfo::IC2S_Send(EulaConfirm())));
    EXPECT_LT(network.Now(), 0.2);
    EXPECT_EQ(PopupText(), Text(eString::Common_Network_ServerDisconnected));
}

TEST_F(InSession, ARefreshReplacesOnlyWhatWasAskedFor) {
    server.On<Refresh>([this](const auto&) {
        server.Answer(*Parsed<RefreshAck>(R"({"goods":[{}],"appearance_info":[{}],"user_info":{"UserLevel":9}})"));
    });
    EXPECT_TRUE(Finish(session.ReqRefresh({eRefresh::Goods, eRefresh::Achievement})));
    const ConnectAck& stored = *session.m_ConnectAck;
    EXPECT_TRUE(stored.goods_info.size() == 1 && stored.appearance_info.empty() && stored.user_info->UserLevel == 3);
}

TEST_F(InSession, RoomRequestsCarryTheRelaysPings) {
    const auto relay = network.AddHost()->Listen({"", 3300}, {}, [] { return std::make_shared<TcpServerProtocol>(); });
    session.m_ConnectAck->pvp_server_list = {Parsed<pd_ServerInfo>(R"({"host":"near","port":3300})"),
                                             Parsed<pd_ServerInfo>(R"({"host":"down","port":3301})")};
    phone->up.delay = phone->down.delay = 0.02;
    server.On<JoinRoom>([this](const auto&) { server.Answer(*Parsed<JoinRoomAck>(R"({"error_code":-1001})")); });
    EXPECT_TRUE(Finish(session.Req_JoinRoom("room")));
    EXPECT_EQ(server.Last().As<JoinRoom>()->server_info.at(0)->ping, 40);
    EXPECT_EQ(server.Last().As<JoinRoom>()->server_info.at(1)->ping, 500);
    EXPECT_EQ(PopupText(), KFSLocalization::Get("FriendlyMatch_Notice_NoRoom"));

    server.On<CreateRoom>([this](const auto&) { server.Answer(*Parsed<CreateRoomAck>(R"({"roomIdx":"17"})")); });
    EXPECT_EQ(Finish(session.Req_CreateRoom({})), "17");
}

// ---- notices

TEST_F(InSession, NoticesUpdateTheStoredAnswerAndASecondLoginEndsTheSession) {
    session.Subscribe<S2C_Notify>(
        {nullptr, "test", [this](const auto&) { Note(std::to_string(session.m_ConnectAck->package_infos.size())); }});
    S2C_Notify offers;
    offers.activate_package = {Package(1, true), Package(2, false)};
    server.Push(offers);
    server.Push(*Parsed<S2C_AchievementNotify>(R"({"is_notify":true})"));
    server.Push(*Parsed<SessionEnd>(R"({"type":"Duplicated"})"));
    server.link->Close("signed in elsewhere");
    Pass(5);
    EXPECT_TRUE(session.m_ConnectAck->is_achievement_notify);
    EXPECT_EQ(TakeEvents(), "2 closed");
    EXPECT_EQ(server.connections, 1);
    EXPECT_EQ(PopupText(), Text(eString::Common_Network_Duplicatelogin));
    Popups().OnClick_OK();
    EXPECT_TRUE(runtime.QuitAsked());
}

TEST_F(InSession, TheServerHearsOfAPause) {
    TheLoop().Pause(true);
    PassPaused(1);
    EXPECT_TRUE(server.Last().As<C2S_Delay>()->delay);
    TheLoop().Pause(false);
    Pass();
    EXPECT_FALSE(server.Last().As<C2S_Delay>()->delay);
}

// ---- reconnection

TEST_F(InSession, ALostConnectionIsResumedAndMerged) {
    session.m_ConnectAck->package_infos = {Package(1, false)};
    resumed.package_infos = {Package(2, true), Package(3, false)};
    resumed.trophyboost_count = 2;
    resumed.total_play_count = 5;
    resumed.from_created_day = 9;
    session.OnAccountData.Add({nullptr, "test", [this](bool isLogin) { Note(Format("data:{0}", isLogin)); }});

    phone->Cut();
    Pass(2.0 * Clock::TickLength);
    EXPECT_TRUE(WaitingNetwork::IsBlock());
    EXPECT_EQ(PopupText(), Text(eString::Common_Network_ServerReconnecting));
    ServerInfo::C2S_SendSession(EulaConfirm(), Noting());
    Pass(1);
    EXPECT_EQ(server.TakeNames(), "Reconnect EulaConfirm ClubLobby");
    EXPECT_EQ(TakeEvents(), "data:False apply show end");
    const Reconnect& request = *server.received.end()[-3].As<Reconnect>();
    EXPECT_TRUE(request.account_idx == Account && request.access_token == Token && !request.manual_reconnect);

    const ConnectAck& stored = *session.m_ConnectAck;
    EXPECT_TRUE(stored.trophyboost_count == 2 && stored.user_info->TotalPlayCount == 5 && stored.from_created_day == 0);
    EXPECT_TRUE(stored.package_infos.size() == 1 && stored.package_infos[0]->package_idn == 3);
    EXPECT_EQ(session.prev_package_infos.at(0)->package_idn, 1);
    EXPECT_EQ(PopupText(), Text(eString::Common_Network_ServerReconnected));
    EXPECT_FALSE(WaitingNetwork::IsBlock());
}

TEST_F(InSession, AReloadIsUnseenAndAsksNoLoadBalancer) {
    session.ServiceType = ServerInfo::DefaultServiceType;
    session.Reload();
    Pass(2);
    EXPECT_EQ(server.TakeNames(), "Reconnect ClubLobby");
    EXPECT_EQ(PopupText(), "");
}

TEST(Reconnections, RunTheirActionOnlyWhenTheySucceed) {
    using S = LoggedIn&;
    const struct {
        const char* events;
        eString popup;
        void (*prepare)(S);
    } cases[] = {{"action", {}, [](S) {}},
                 {"action",
                  {},
                  [](S s) {
                      s.server.On<ClubLobby>(
                          [&](auto&) { s.server.connections == 2 ? s.phone->Cut() : s.server.Answer(ClubLobbyAck()); });
                  }},
                 {"lost", {}, [](S s) { s.phone->online = false; }},
                 {"lost", {}, [](S s) { s.server.On<Reconnect>([&](auto&) { s.phone->Cut(); }); }},
                 {"closed", eString::Common_Network_LoginFailed, [](S s) { s.server.Ignore<Reconnect>(); }},
                 {"closed", eString::Common_Network_LoginFailed,
                  [](S s) {
                      s.server.Ignore<Reconnect>();
                      s.Popups().Open_Popup(PopupType::Type5_ErrorMsg, "An earlier error", "is still open");
                  }},
                 {"closed", eString::SeasonPass_Lobby_Endpopup_Desc, [](S s) { s.network.Advance(2 * 86400); }},
                 {"closed", eString::Common_Network_SessionExpired, [](S s) {
                      s.server.On<Reconnect>([&](auto&) { s.server.Refuse(PacketErrorType::SessionExpired); });
                  }}};
    for (const auto& [events, popup, prepare] : cases) {
        LoggedIn s;
        ServerInfo::Disconnect("a match begins");
        s.Pass();
        s.TakeEvents();
        prepare(s);
        engine::Run(s.session.Reconnect({nullptr, "test", [&] { s.Note("action"); }}));
        EXPECT_TRUE(WaitingNetwork::IsBlock());
        s.Pass(35);
        EXPECT_EQ(s.TakeEvents(), events);
        EXPECT_EQ(Split(s.PopupText() + "\n", '\n')[0], popup == eString{} ? "" : s.Text(popup));
        EXPECT_FALSE(WaitingNetwork::IsBlock()) << events;
    }
}
