// The lobby: its rules, its way to the practice, its trophies and its presentations.
#include "Script/UI/Lobby/Lobby.h"
#include "Script/App/SampleAccount.h"
#include "Script/ClientGameData/ClientData_Shop.h"
#include "Script/ClientGameData/EventMode.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PiggyBank.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/Events.h"
#include "Script/Records/Packages.h"
#include "Script/Records/Quests.h"
#include "Script/Records/ServerTime.h"
#include "Script/Records/Shop.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Cards/CardMenu.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/KXCoroutine_Extension.h"
#include "Script/UI/Framework/PopupCenterToast.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/PopupView.h"
#include "Script/UI/InGame/Hud/KXUIGameStateBarManager.h"
#include "Script/UI/InGame/KXUIInGameOptionManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/HighestDepthUI.h"
#include "Script/UI/Lobby/LobbyEntry.h"
#include "Script/UI/Lobby/LobbyRules.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Lobby/Lobby_TrophyGauge.h"
#include "Script/UI/Lobby/PvPLeague_Stadium.h"
#include "Script/UI/Lobby/PvpLeague_Up.h"
#include "Script/UI/Lobby/Spare/LobbyWinningBox.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Search/VexorLeague_Match.h"
#include "Script/UI/Shop/PackagePopup.h"
#include "Script/UI/Widgets/CustomSplitProgress.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "server/GameServer.h"
#include "server/Transaction.h"
#include "tests/Script/UI/Client.h"

using namespace ClientGameData;
using namespace LobbyRules;
using namespace PacketData;

namespace {

const StaticData::sd_LeagueInfo& League(int tier) { return *TableOf<LeagueInfoTable>().Get_LeagueByIDN(tier); }
void SetTrophies(int trophies) {
    Model<SeasonInfo>().MatchInfo()->elo_point = Model<SeasonInfo>().MatchInfo()->highest_elo_point = trophies;
}

}  // namespace

TEST(LobbyRules, TheTutorialResumesByTheStateOfItsChestAndCard) {
    using enum eTutorialStep;
    using Chest = TutorialFacts::Chest;
    using Card = TutorialFacts::Card;
    const std::pair<TutorialFacts, eTutorialStep> cases[] = {
        {{1, Chest::Closed}, a01_TalkAbout_BoxOpen},
        {{18, Chest::Closed}, a02_oT_boxstart},
        {{2, Chest::Started}, a04_oT_boxopen},
        {{5, Chest::Started}, a04_oT_boxopen},
        {{5, Chest::Gone, Card::Owned}, a10_TalkAbout_PlayerChange},
        {{16, Chest::Gone, Card::InLineUp}, a18_Play_01_start},
        {{5, Chest::Gone, Card::Missing}, a18_Play_01_start},
        {{19, Chest::Closed}, a99_iT_skip},
    };
    for (const auto& [facts, step] : cases) EXPECT_EQ(TutorialStepToResume(facts), step) << facts.progress;
}

TEST(LobbyRules, AnEventModeIsOpenStrictlyWithinItsTimeAndFromLevelSix) {
    pd_EventMode event;
    event.started_at = DateTime::Of(2026, 5, 1);
    event.ended_at = DateTime::Of(2026, 5, 3);
    EXPECT_TRUE(IsEventModeOpen(&event, 6, DateTime::Of(2026, 5, 2)));
    EXPECT_FALSE(IsEventModeOpen(&event, 5, DateTime::Of(2026, 5, 2)));
    EXPECT_FALSE(IsEventModeOpen(&event, 6, event.started_at));
    EXPECT_FALSE(IsEventModeOpen(&event, 6, event.ended_at));
    EXPECT_FALSE(IsEventModeOpen(nullptr, 6, DateTime::Of(2026, 5, 2)));
}

TEST(LobbyRules, TheClubDoorTellsWhatTheClubLeagueWaitsFor) {
    using enum eClubLeagueState;
    const std::pair<ClubLeagueFacts, std::string_view> cases[] = {
        {{.state = Playable, .hasReward = true, .isEntered = true, .mayPlay = true}, "Result"},
        {{.state = Playable, .isEntered = true, .mayPlay = true}, "Play"},
        {{.state = Playable, .isEntered = true}, "Default"},
        {{.state = Playable, .mayPlay = true}, "Default"},
        {{.state = Reserve}, "Enter"},
        {{.state = Reserve, .isEntered = true}, "Default"},
    };
    for (const auto& [facts, look] : cases) EXPECT_EQ(ClubDoorLook(facts), look);
}

TEST(Lobby, LeadsToThePracticeAndBack) {
    TestClient client;
    ASSERT_TRUE(client.ReachLobby());
    const auto& otherModes = *Lobby::InFront()->Object().Below("OtherModes")->Get<TouchBox>();
    for (int half = 0; half < 2; ++half, client.Steps(8)) Press(otherModes);
    ASSERT_TRUE(Single::Scene()->IsCurrentScene(eSceneType::Lobby)) << "a double click chooses none of them";
    BackKeyManager::Instance()->OnBackKey();
    client.Steps(20);
    EXPECT_FALSE(LobbyUISet::InFront()->go_ModePopup->ActiveSelf()) << "the back key closes the list, not the game";
    client.Press(*Lobby::InFront(), "OtherModes");
    client.Steps(40);
    client.Press(*Lobby::InFront(), "Practice");
    ASSERT_TRUE(client.Until([] { return !Lobby::InFront() && !Single::Scene()->IsLoading(); }, 100000));
    EXPECT_EQ(Single::GameInfo()->m_eGameMode, eGameMode::ExerciseMode);

    const auto& bar = *client.Screen<KXUIGameStateBarManager>();
    ASSERT_TRUE(client.Until([&] { return bar.IsActive(); }, 2000));
    client.Steps(20);
    client.Press(bar, "Option");
    client.Steps(10);
    client.Press(*client.Screen<KXUIInGameOptionManager>(), "Leave");
    ASSERT_TRUE(client.UntilLobby()) << "practice ends without a question";
    EXPECT_TRUE(TestClient::Reach(*Lobby::InFront()->Object().Below("Main")));
}

// The lobby's way to the profile lies behind the key that leaves a screen.
TEST(Lobby, ADoubleClickLeavesTheProfile) {
    TestLobby lobby;
    lobby.Press(lobby.Open<Lobby>(), "UserBox");
    lobby.Steps(40);
    const Vec2 leave = TestLobby::Reach(*lobby.Screen<Profile_Common>()->Object().Below("Leave")).value();
    const auto click = [&](int frames) {
        Click(leave);
        lobby.Steps(frames);
        return lobby.Shows<Profile_Common>();
    };
    click(6);
    EXPECT_FALSE(click(40));
    lobby.Open<CardMenu>();
    click(18);
    EXPECT_TRUE(click(6)) << "a press that is meant";
}

TEST(Lobby, CountsWonTrophiesUpBehindItsTouchBlocker) {
    TestClient client;
    ASSERT_TRUE(client.ReachLobby());
    EXPECT_FALSE(LobbyUISet::InFront()->trophyGauge->Object().ActiveSelf()) << "no trophy, no gauge";
    const Ref<Lobby> before = Lobby::InFront();
    SetTrophies(League(2).CutLine + 30);
    Single::Scene()->Reload();
    ASSERT_TRUE(client.Until([&] { return !before && LobbyEntry::Current().isWin; }));
    const LobbyUISet& widgets = *LobbyUISet::InFront();
    EXPECT_FALSE(LobbyEntry::IsDone()) << "a new best league waits for the count";
    EXPECT_TRUE(widgets.go_NoTouch->ActiveSelf());

    const CustomSplitProgress& bar = *widgets.trophyGauge->m_currentProgress;
    EXPECT_EQ(bar.Width(), 0);
    ASSERT_GT(bar.GetWidth(Model<SeasonInfo>().MatchInfo()->elo_point), 0);
    ASSERT_TRUE(client.Until(TestClient::Shows<PvpLeague_Up>));
    client.Steps(30);  // the league screen below it waits for its ranking
    client.Press(*TestClient::Screen<PvpLeague_Up>(), "Next");
    ASSERT_TRUE(client.Until([] { return !TestClient::Shows<PvpLeague_Up>(); }));
    client.PressBack();  // from the league screen
    EXPECT_TRUE(client.Until([&] {
        return widgets.trophyGauge->Object().ActiveSelf() &&
               bar.Width() == bar.GetWidth(Model<SeasonInfo>().MatchInfo()->elo_point);
    }));
    EXPECT_EQ(Model<SeasonInfo>().BeforeEloPoint, Model<SeasonInfo>().MatchInfo()->elo_point);
}

TEST(Lobby, TheGaugeSpacesItsRewardsEvenlyAndShowsTheOneThatWaits) {
    using eState = Lobby_TrophyGauge::eState;
    TestLobby lobby;
    Lobby_TrophyGauge& gauge = *lobby.Open<Lobby>().m_LobbyUISet->trophyGauge;
    TrophyRewardTable::Rewards road = TableOf<TrophyRewardTable>().GetRewardData();
    std::erase_if(road, [](const auto* reward) { return reward->RewardLeague != League(2).League; });
    ASSERT_GE(road.size(), 2u);
    SetTrophies(road[1]->SeasonLP);
    std::vector<int32_t>& taken = Model<SeasonInfo>().TrophyRewardedList();
    taken.clear();
    for (const auto* reward : TableOf<TrophyRewardTable>().GetRewardData())
        if (reward->SeasonLP < road[1]->SeasonLP) taken.push_back(reward->RewardIDN);

    gauge.Set(false);
    const int width = gauge.m_currentProgress->GetWidth(INT32_MAX);
    EXPECT_NEAR(gauge.m_currentProgress->Width(), 2 * width / static_cast<int>(road.size() + 1), 1);
    EXPECT_EQ(gauge.State(), eState::Get);
    EXPECT_EQ(gauge.Reward(), road[1]);

    taken.push_back(road[1]->RewardIDN);
    gauge.Set(false);
    EXPECT_EQ(gauge.State(), eState::Next);
    EXPECT_GT(gauge.Reward()->SeasonLP, road[1]->SeasonLP);
    gauge.Set(false);
    EXPECT_EQ(gauge.State(), eState::Normal) << "the next reward shows once";

    auto& ranking = Model<WorldClass>();
    EXPECT_FALSE(gauge.go_alramHallOfFame->ActiveSelf());
    ranking.WorldClassSaveData->Show_HallOfFame = ranking.PrevSeason - 1;
    gauge.Set(false);
    EXPECT_TRUE(gauge.go_alramHallOfFame->ActiveSelf()) << "every league tells of a new hall of fame";
}

TEST(Lobby, TheWorldLeagueHasItsRankAndASmallerStadium) {
    TestLobby lobby;
    LobbyUISet& widgets = *lobby.Open<Lobby>().m_LobbyUISet;
    const Ref<PvPLeague_Stadium> first = widgets.Object().GetDown<PvPLeague_Stadium>();
    widgets.Make_Stadium();
    lobby.Step();
    ASSERT_TRUE(first) << "it stays within a league";

    SetTrophies(League(20).CutLine);
    widgets.Make_Stadium();
    lobby.Step();
    EXPECT_FALSE(first);
    EXPECT_FLOAT_EQ(widgets.Object().GetDown<PvPLeague_Stadium>()->Place().LocalScale().x, 0.92f);
    for (const auto& [rank, text] : {std::pair(0, "-"), std::pair(12, "#12")}) {
        Model<WorldClass>().Update_Ranking(rank);
        widgets.ShowTrophies();
        EXPECT_EQ(widgets.trophyGauge->label_WorldClassRank->Text(), text);
    }
    for (const auto& league : TableOf<LeagueInfoTable>().Get_LeagueInfoList())
        EXPECT_NO_THROW(PvPLeague_Stadium::Make(league, widgets.Object())) << league.League;
}

TEST(Lobby, TellsOnceOfABrokenFriendlyMatchAndOfAnEventMode) {
    TestLobby lobby;
    const std::string key = "Friendly" + ServerInfo::Instance()->MyTeamName;
    EncryptedPlayerPrefs::SetString(key, "Anna");
    LobbyUISet& widgets = *lobby.Open<Lobby>().m_LobbyUISet;
    EXPECT_NE(PopupManager::Instance()->m_pShown->strMsg.find("Anna"), std::string::npos);
    EXPECT_FALSE(EncryptedPlayerPrefs::HasKey(key));

    using Caching = PlayerPrefsInfo::AccountCaching;  // too many shards: told once nothing else is in the way
    Caching record;
    record.SHOW_OVER_SHARD = true;
    PlayerPrefsInfo::SetInfoByAccout(record);
    lobby.Screen<Lobby>()->Start(KXCoroutine_Extension::CheckOverShard_Coroutine());
    lobby.Press(*PopupManager::Instance()->view->main);
    EXPECT_TRUE(PlayerPrefsInfo::GetInfoByAccount<Caching>()->SHOW_OVER_SHARD);
    lobby.Screen<Lobby>()->Start(KXCoroutine_Extension::CheckOverShard_Coroutine());
    lobby.Press(*PopupManager::Instance()->view->main);
    lobby.Steps(2);
    EXPECT_FALSE(PlayerPrefsInfo::GetInfoByAccount<Caching>()->SHOW_OVER_SHARD);

    const auto event = Model<EventMode>().CurEventMode();
    ASSERT_TRUE(event);
    event->started_at = ServerInfo::ServerTime() - TimeSpan::Hours(1);
    event->ended_at = ServerInfo::ServerTime() + TimeSpan::Minutes(20);
    Lobby::CheckNewEventMode();
    ASSERT_TRUE(lobby.Shows<PopupCenterToast>());
    lobby.Screen<PopupCenterToast>()->Hide();
    Lobby::CheckNewEventMode();
    EXPECT_FALSE(lobby.Shows<PopupCenterToast>());
    widgets.Refresh_EventMode();
    EXPECT_TRUE(widgets.button_ModeEvent->ActiveSelf());
    EXPECT_EQ(widgets.label_EventModeTime->Text(), "Closed") << "the last half hour takes no entries";
}

TEST(Lobby, AnOfferLeavesWhenItsTimeIsUp) {
    TestLobby lobby;
    const SceneObject& jar = lobby.Open<Lobby>().m_LobbyUISet->button_PiggyBank->Object();
    ASSERT_TRUE(jar.ActiveSelf());
    ServerClock::Instance().Fix(Model<PiggyBank>().m_Data->expired_time);
    lobby.Steps(2);
    EXPECT_FALSE(jar.ActiveSelf());
}

TEST(Lobby, TheShopsDotComesWithTheNextFreeChest) {
    TestLobby lobby;
    ConnectAck& account = GameDataManager::StoredAnswer();
    account.package_infos.clear();
    Model<ClientData_Shop>().DailyItems.reset();
    account.daily_shop_infos->free_chest_data->chest_list.clear();
    LobbyUISet& widgets = *lobby.Open<::Lobby>().m_LobbyUISet;
    EXPECT_FALSE(widgets.alarm_shop->ActiveSelf());
    SampleServer().Pass(TimeSpan::Hours(4));
    ServerClock::Instance().Fix(SampleServer().Time());
    EXPECT_TRUE(lobby.Until([&] { return widgets.alarm_shop->ActiveSelf(); }));
}

namespace {

// A moment at which the account, its offers or its events change.
struct Boundary {
    std::string_view name;
    DateTime eve;                             // an hour before it
    void (*prepare)(TestClient& first) = {};  // an earlier start of the game
    void (Lobby::*door)() = {};               // behind which the player waits; none: he stays in the lobby
    bool losesLink = false;                   // over the boundary
};
void PrintTo(const Boundary& boundary, std::ostream* out) { *out << boundary.name; }

void Edit(TestClient& client, void (*change)(Server::Call&)) {
    const int64_t account = ServerInfo::Instance()->AccountIdx;
    client.site->server->Game().Transact([&](Server::Transaction& transaction) { change(*transaction.Open(account)); });
}

void TakeAllAdverts(TestClient& client) {
    Edit(client, [](Server::Call& call) {
        call.account.adverts.taken = static_cast<int32_t>(call.account.adverts.rewards.size());
    });
}

void TakeAllThatIsFree(TestClient& client) {
    Edit(client, [](Server::Call& call) {
        call.account.quests.slots.clear();
        call.account.shop.freeChests = 0;
        call.account.quests.nextFreeAt = call.account.shop.nextFreeChestAt = call.now + TimeSpan::Minutes(30);
    });
}

void FoundClub(TestClient& client) {
    ServerInfo::C2S_Send(Tcp::Session::Game::ClubActive());
    Tcp::Session::Game::ClubCreate request;
    request.club_info = std::make_shared<pd_ClubInfo>();
    request.club_info->name = "Owls";
    request.club_info->logo = eClubLogo::BEAR;
    ServerInfo::C2S_Send(request);
    client.Steps(60);
}

bool IsCountdown(const std::string& text) {  // as "03d 04h"
    return text.find_first_of("0123456789") != text.npos && text.find_first_not_of("0123456789dhms: ") == text.npos &&
           text.find_first_of("dhms:") != text.npos;
}

// What shows: each object with its picture, its text and its button's state.
void List(const SceneObject& object, std::string path, std::set<std::string>& shown) {
    path += "/" + object.name;
    std::string line = path;
    if (const auto* sprite = object.Get<Sprite>()) line += " " + sprite->sprite;
    if (const auto* label = object.Get<Label>(); label && !IsCountdown(label->Text()))
        line += " '" + label->Text() + "'";
    if (const auto* button = object.Get<Button>()) line += Format(" {0}", button->State());
    shown.insert(line);
    for (const SceneObject* child : object.Children())
        if (child->ActiveSelf()) List(*child, path, shown);
}

std::set<std::string> Shown() {
    std::set<std::string> shown;
    List(KXUIManager::Instance()->CurrentBaseUI()->Object(), "", shown);
    return shown;
}

std::string Without(const std::set<std::string>& lines, const std::set<std::string>& others) {
    std::string text;
    for (const std::string& line : lines)
        if (!others.contains(line)) text += "\n  " + line;
    return text;
}

void Enter(TestClient& client, void (Lobby::*door)()) {
    ASSERT_TRUE(client.ReachLobby());
    if (door) {
        (Lobby::InFront()->*door)();
        ASSERT_TRUE(client.Until([] { return !Lobby::InFront() && !ServerInfo::IsWaiting(); }));
    }
    client.Steps(60);
}

class NewDay : public testing::TestWithParam<Boundary> {};

}  // namespace

TEST_P(NewDay, WhoStaysLoggedInSeesWhatANewLoginShows) {
    const Boundary& boundary = GetParam();
    const auto site = std::make_shared<TestSite>(
        Server::ServerOptions{.testStore = true, .sampleAccounts = true, .date = boundary.eve});
    if (boundary.prepare) {
        TestClient first(site);
        ASSERT_TRUE(first.ReachLobby());
        boundary.prepare(first);
    }
    std::set<std::string> stayed;
    bool closesDoor = false;  // as the shop, on a new day
    {
        TestClient client(site);
        Enter(client, boundary.door);
        client.errorsWanted = boundary.losesLink;  // it is logged
        if (boundary.losesLink) client.host->Cut();
        site->server->Pass(TimeSpan::Hours(1) + TimeSpan::Minutes(1));
        ServerClock::Instance().Fix(site->server->Time());
        client.Steps(600);
        ASSERT_TRUE(client.Until([] { return !Model<UserInfo>().IsOfYesterday() && !ServerInfo::IsWaiting(); }, 4000));
        client.Steps(60);
        stayed = Shown();
        closesDoor = Lobby::InFront();
    }
    TestClient client(site);
    Enter(client, closesDoor ? nullptr : boundary.door);
    const std::set<std::string> fresh = Shown();
    EXPECT_EQ(Without(stayed, fresh), "") << "only for who has stayed";
    EXPECT_EQ(Without(fresh, stayed), "") << "only after a new login";
}

INSTANTIATE_TEST_SUITE_P(
    , NewDay,
    testing::Values(
        Boundary{"AdvertsAgain", DateTime::Of(2026, 12, 15, 23), TakeAllAdverts},
        Boundary{"WithinTheDay", DateTime::Of(2026, 12, 16, 12), TakeAllThatIsFree},
        Boundary{"ASaleEnds", DateTime::Of(2026, 12, 17, 23)}, Boundary{"ASaleBegins", DateTime::Of(2026, 12, 24, 23)},
        Boundary{.name = "ASaleBeginsOverALostLink", .eve = DateTime::Of(2026, 12, 24, 23), .losesLink = true},
        Boundary{"APackageEnds", DateTime::Of(2026, 12, 30, 23)},
        Boundary{"AnEventModeEnds", DateTime::Of(2027, 1, 7, 23)},
        Boundary{"AnEventModeEndsBeforeItsDoor", DateTime::Of(2027, 1, 7, 23), {}, &Lobby::OnClick_AllModes},
        Boundary{"AChestBoostBegins", DateTime::Of(2027, 1, 1, 23), {}, &Lobby::OnClick_CenterImage},
        Boundary{"AnEventBegins", DateTime::Of(2027, 1, 11, 23)},
        Boundary{"AWeekendInTheShop", DateTime::Of(2026, 12, 18, 23), {}, &Lobby::OnClick_Shop},
        Boundary{"AWeekendInTheClub", DateTime::Of(2026, 12, 18, 23), FoundClub, &Lobby::OnClick_Club},
        Boundary{"AMondayInTheClub", DateTime::Of(2026, 12, 20, 23), FoundClub, &Lobby::OnClick_Club}),
    [](const auto& info) { return std::string(info.param.name); });

TEST(Lobby, ANewDayDisturbsNobodyWhoReadsAnOfferSearchesOrTouchesTheScreen) {
    const auto site = std::make_shared<TestSite>(
        Server::ServerOptions{.sampleAccounts = true, .date = DateTime::Of(2026, 12, 15, 23)});
    TestClient client(site);
    ASSERT_TRUE(client.ReachLobby());
    PackagePopup& offer = client.Open<PackagePopup>();
    site->server->Pass(TimeSpan::Hours(1) + TimeSpan::Minutes(1));
    ServerClock::Instance().Fix(site->server->Time());
    client.Steps(4000);
    EXPECT_TRUE(offer.IsOpen());
    offer.Hide();
    VexorLeague_Match& search = client.Open<VexorLeague_Match>();
    client.Steps(300);
    EXPECT_TRUE(Model<UserInfo>().IsOfYesterday());
    search.Hide();
    for (int touch = 0; touch < 5; ++touch) {
        Click({1, 1});
        client.Steps(60);
    }
    TheTouches().Hear({WindowEvent::TouchDown, 0, {1, 1}, {}});
    client.Steps(300);
    EXPECT_TRUE(Model<UserInfo>().IsOfYesterday()) << "He still holds it";
    TheTouches().Hear({WindowEvent::TouchUp, 0, {1, 1}, {}});
    EXPECT_TRUE(client.Until([] { return !Model<UserInfo>().IsOfYesterday(); }));
}

TEST(Lobby, NewUniformsArePresentedOnce) {
    TestLobby lobby;
    ServerInfo::Instance()->NewItem().ListDirecting_Uniform = {2, 3};
    const SceneObject& show = *lobby.Open<Lobby>().m_LobbyUISet->Anim_Directing_UniformEmoji;
    EXPECT_TRUE(show.ActiveSelf());
    EXPECT_TRUE(PlayerPrefsInfo::GetInfoByAccount<PlayerPrefsInfo::NewItem>()->ListDirecting_Uniform.empty());
    EXPECT_FALSE(show.Child("Arr_Directing_Emoji")->ActiveSelf());
    EXPECT_TRUE(lobby.Until([&] { return !show.ActiveSelf(); }));

    LobbyUISet::InFront()->Directing_Appearance();
    EXPECT_EQ(show.Child("Arr_Directing_Emoji")->AllDown<Sprite>().size(), 4u);
}

TEST(Lobby, ThePromotionEndsOnceAndOnlyByATouch) {
    TestLobby lobby;
    PvpLeague_Up& popup = lobby.Open<PvpLeague_Up>();
    int endings = 0;
    popup.Set(12, PvPLeague_Stadium::Make(League(12), popup.Object()), {nullptr, "Count", [&] { ++endings; }});
    EXPECT_FALSE(popup.go_ChestInfo->Parent()->ActiveSelf());
    lobby.PressBack();
    lobby.Press(popup, "Next");
    lobby.Press(popup, "Next");
    EXPECT_EQ(endings, 0);
    lobby.Steps(90);
    EXPECT_EQ(endings, 1);
    EXPECT_FALSE(popup.IsOpen() || BackKeyManager::Instance()->Dont_Exute());
}

TEST(Lobby, ALiftedItemReturnsToItsPlace) {
    TestLobby lobby;
    SceneObject& item = *lobby.Open<Lobby>().Object().Below("Options");
    const auto [parent, sibling, place] = std::tuple(item.Parent(), item.Sibling(), item.place.LocalPosition());
    HighestDepthUI& overlay = lobby.Open<HighestDepthUI>();
    ::Run(overlay.PlayObject_Coroutine(&item));
    EXPECT_TRUE(item.Parent() == &overlay.Object() && BackKeyManager::Instance()->Dont_Exute());
    ASSERT_TRUE(lobby.Until([&] { return !overlay.IsOpen(); }));
    EXPECT_TRUE(item.Parent() == parent && item.Sibling() == sibling && item.place.LocalPosition() == place);
    EXPECT_EQ(item.place.LocalScale().x, 1);
    EXPECT_FALSE(BackKeyManager::Instance()->Dont_Exute());
}

TEST(Lobby, TheWinningBoxNeedsAPointForEachCup) {
    TestLobby lobby;
    auto& box = *Instantiate(Template::FromContent("UI/Lobby/WinningBox"))->Get<LobbyWinningBox>();
    for (const int points : {2, 3}) {
        GameDataManager::StoredAnswer().user_info->ScoreChestPoint = points;
        EXPECT_EQ(box.Enable_GetReward(), points == 3);
    }
}
