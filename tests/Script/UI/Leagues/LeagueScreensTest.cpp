// The league screens by touches, against the real server.
#include "Script/App/LobbyChain.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Platform/PlatformScreens.h"
#include "Script/Records/Cards.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Cards/PlayerCardInfo.h"
#include "Script/UI/Controls/CardFace.h"
#include "Script/UI/Controls/Control_3DUniform.h"
#include "Script/UI/Controls/Control_ChestContent.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Kit/Spotlight.h"
#include "Script/UI/Leagues/Control_RewardInfoBubble.h"
#include "Script/UI/Leagues/Control_WinningReward.h"
#include "Script/UI/Leagues/Control_WorldRankListItem.h"
#include "Script/UI/Leagues/Control_WorldRewardInfoBubble.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Leagues/LeagueInfo.h"
#include "Script/UI/Leagues/LeagueInfoMain.h"
#include "Script/UI/Leagues/LeagueInfo_RankingList.h"
#include "Script/UI/Leagues/LeagueInfo_RewardList.h"
#include "Script/UI/Leagues/LeaguePlayerCards.h"
#include "Script/UI/Leagues/LeagueTrophy.h"
#include "Script/UI/Leagues/League_HallOfFame.h"
#include "Script/UI/Leagues/NewSeasonReset.h"
#include "Script/UI/Leagues/NewSeasonTrophyBoostPopup.h"
#include "Script/UI/Leagues/Popup_WorldRanking.h"
#include "Script/UI/Leagues/Popup_WorldReward.h"
#include "Script/UI/Leagues/TrophyPartition.h"
#include "Script/UI/Leagues/WorldClassTutorial.h"
#include "Script/UI/Leagues/WorldClass_LeagueOpen.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Lobby/Lobby_TrophyGauge.h"
#include "Script/UI/Lobby/PvPLeague_Stadium.h"
#include "Script/UI/Lobby/PvpLeague_Up.h"
#include "Script/UI/Platform/TestStoreSheet.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Tween.h"
#include "server/GameServer.h"
#include "server/Transaction.h"
#include "server/World/Person.h"
#include "tests/Script/UI/Client.h"

namespace {

using namespace LeagueUI;
using State = TrophyPartition::eState;
using Step = NewSeasonReset::NewSeasonAniStep;

constexpr int Second = 30;  // frames
constexpr int ChestAt15 = 1010, FundGoldAt25 = 2010, GemsAt35 = 1011, CardsAt50 = 1012, GoldAt85 = 1014;

void SetTrophies(Server::Call& call, int trophies) {
    call.account.match.elo_point = call.account.match.highest_elo_point = call.account.pass.season_best_elo = trophies;
    Server::UpdatePerson(call);
}

struct Player : TestClient {
    using TestClient::TestClient;

    // A new database whose one person has so many trophies.
    static std::shared_ptr<TestSite> SiteWith(int trophies, bool computerPlayers = false) {
        auto site =
            std::make_shared<TestSite>(Server::ServerOptions{.testStore = true, .computerPlayers = computerPlayers});
        Player first(site);
        EXPECT_TRUE(first.ReachLobby());
        first.Edit([&](Server::Call& call) { SetTrophies(call, trophies); });
        return site;
    }

    void Edit(const std::function<void(Server::Call&)>& change) {  // the client is not told
        const int64_t account = ServerInfo::Instance()->AccountIdx;
        site->server->Game().Transact([&](Server::Transaction& transaction) { change(*transaction.Open(account)); });
    }
    Server::Account Stored() { return site->server->Game().Store().Load(ServerInfo::Instance()->AccountIdx).value(); }
    void Wait(int seconds = 2) { Steps(seconds * Second); }

    template<class T> T& Await() {
        if (!Until(Shows<T>, 2000)) throw std::runtime_error(std::string("It never shows: ") + typeid(T).name());
        Wait(1);
        return *Screen<T>();
    }
    LeagueInfoMain& OpenRoad() {
        EXPECT_TRUE(ReachLobby());
        Press(*Screen<Lobby>(), "League");
        Wait();
        return Await<LeagueInfoMain>();
    }
    // What the lobby does after a match that has brought him to this score.
    RoutineHandle ReturnFromMatch(int trophies) {
        Edit([&](Server::Call& call) { SetTrophies(call, trophies); });
        Season().MatchInfo()->elo_point = Season().MatchInfo()->highest_elo_point = trophies;
        return Run(LobbyChain::GetTrophy_Coroutine());
    }
    // Taps through the opening of chests until the condition holds.
    bool TapUntil(const std::function<bool()>& done) {
        for (int taps = 0; taps < 60 && !done(); ++taps) {
            const std::vector<BaseUI*> above = KXUIManager::Instance()->GetModelessUI();
            const SceneObject* next = above.empty() ? nullptr : above.front()->Object().Below("Next");
            if (next && Reach(*next)) Press(*next);
            Wait(1);
        }
        return done();
    }

    static TrophyPartition& Point(int rewardID) {
        for (const auto& entry : Screen<LeagueInfoMain>()->Entries())
            for (const auto& partition : entry->PartitionList())
                if (partition->Reward() && partition->Reward()->RewardIDN == rewardID) return *partition;
        throw std::runtime_error("The road has no such reward");
    }
    static bool IsInView(const Component& part) {
        return Screen<LeagueInfoMain>()->m_leagueScroll->GetPanel()->Shows(part.Place().Position());
    }
    static int64_t Held(eGoodsType goods) { return Model<ClientGameData::Goods>().GetGoodsValue(goods); }
    static std::string Toast() {
        const PopupManager& popup = *PopupManager::Instance();
        return popup.IsOpenPopupType(PopupType::Type4_Toast) ? popup.m_pShown->strMsg : "";
    }
};

}  // namespace

TEST(TrophyRoad, ATapClaimsAReachedRewardOnce) {
    Player player(Player::SiteWith(60));
    LeagueInfoMain& road = player.OpenRoad();
    EXPECT_EQ(road.m_trophy->m_currentScoreLabel->Text(), "60");
    EXPECT_TRUE(Player::IsInView(*road.m_trophy->TrophySprite));

    player.Press(*Player::Point(GoldAt85).tile);
    EXPECT_EQ(Player::Toast(), "You need more trophies for this.");
    player.Wait(4);

    const int64_t gems = Player::Held(eGoodsType::GEM);
    TrophyPartition& point = Player::Point(GemsAt35);
    point.OnClick_Reward();
    point.OnClick_Reward();
    ASSERT_TRUE(player.Until([&] { return point.RewardState() == State::Completed; }));
    EXPECT_FALSE(road.m_topRight->ActiveSelf()) << "the currency bar counts in its place";
    EXPECT_TRUE(player.Until([&] { return road.m_topRight->ActiveSelf(); }));
    EXPECT_EQ(Player::Toast(), "") << "a second request would have been refused";
    player.Press(*point.tile);
    EXPECT_EQ(Player::Held(eGoodsType::GEM), gems + 12);

    for (const int reward : {CardsAt50, ChestAt15}) {
        player.Press(*Player::Point(reward).tile);
        player.Wait(1);
        ASSERT_TRUE(player.TapUntil([] { return KXUIManager::Instance()->GetModelessUI().empty(); }));
    }
    EXPECT_EQ(player.Stored().trophyRewardsTaken, (std::vector{GemsAt35, CardsAt50, ChestAt15}));

    player.PressBack();
    player.Wait();
    EXPECT_EQ(player.OpenRoad().Entries().size(), 20u);
    EXPECT_EQ(Player::Point(CardsAt50).RewardState(), State::Completed);
}

// A refusal means that the client's data are stale, so it leads to the login.
TEST(TrophyRoad, ARefusedClaimIsToldAndTakesNothing) {
    Player player(Player::SiteWith(60));
    player.exceptionsWanted = true;
    player.OpenRoad();
    player.Edit([](Server::Call& call) { SetTrophies(call, 30); });
    player.Press(*Player::Point(GemsAt35).tile);
    auto& popup = player.Await<PopupManager>();
    EXPECT_NE(popup.m_pShown->strMsg.find("You need more trophies for this reward."), std::string::npos);
    EXPECT_TRUE(Season().TrophyRewardedList().empty());

    player.Press(popup, "Main");
    player.Wait();
    player.OpenRoad();
    EXPECT_EQ(Player::Point(GemsAt35).RewardState(), State::Normal);
    player.Press(*Player::Point(ChestAt15).tile);
    EXPECT_TRUE(player.Until([] { return Player::Point(ChestAt15).RewardState() == State::Completed; }));
}

TEST(TrophyRoad, TheLeagueFundUnlocksItsRewards) {
    Player player(Player::SiteWith(60));
    LeagueInfoMain& road = player.OpenRoad();
    player.Press(*Player::Point(FundGoldAt25).tile);
    ASSERT_TRUE(road.m_SPTrophyBuyPopup->ActiveSelf());
    player.PressBack();
    EXPECT_TRUE(road.Active() && !road.m_SPTrophyBuyPopup->ActiveSelf());

    player.Press(*road.m_trophyBuyBtn);
    player.Wait(1);
    player.Press(*road.m_costGrowthFund);
    player.Await<TestStoreSheet>().OnClick_Yes();
    ASSERT_TRUE(player.Until([] { return Player::Point(FundGoldAt25).RewardState() == State::UnLock; }));
    player.Wait();
    EXPECT_FALSE(road.m_trophyBuyBtn->ActiveSelf());
    EXPECT_EQ(Player::Point(FundGoldAt25 + 1).RewardState(), State::Normal);

    const int64_t gold = Player::Held(eGoodsType::GOLD);
    player.Press(*Player::Point(FundGoldAt25).tile);
    EXPECT_TRUE(player.Until([&] { return Player::Held(eGoodsType::GOLD) == gold + 1000; }));
}

TEST(LeagueScreen, ArrowsLeadBackToTheMarkerAndALeagueShowsItsWinsAndCards) {
    Player player(Player::SiteWith(1200));
    LeagueInfoMain& road = player.OpenRoad();
    auto& league = *road.Entries().front()->Object().Get<LeagueInfo>();
    EXPECT_FALSE(road.m_trophyLeft->ActiveSelf() || road.m_trophyRight->ActiveSelf());

    player.Press(league, "Info");
    player.Wait(1);
    Control_WinningReward& wins = *road.m_rewardPopup;
    EXPECT_EQ(wins.m_LabelVictoryGold->Text(), "x 10");
    EXPECT_FALSE(wins.m_Go_ChestBoost->ActiveSelf());
    for (const auto& [chest, tooltips] : {std::pair{"Rare", 1u}, {"Rare", 0u}, {"Common", 1u}, {"Legendary", 1u}}) {
        player.Press(*wins.Object().Below("Chests")->Child(chest));
        EXPECT_EQ(wins.Object().AllDown<Control_ChestContent>().size(), tooltips) << chest;
    }
    player.PressBack();

    player.Press(*league.m_moreBTN);
    player.Wait(1);
    const auto cards = road.m_playerCard->Object().AllDown<Control_PlayerCard>();
    ASSERT_GT(cards.size(), LeagueInfo::MAX_CARD_COUNT);
    player.Press(*cards.back());
    player.Await<PlayerCardInfo>();
    player.PressBack();
    player.PressBack();

    ASSERT_TRUE(road.m_trophyRight->ActiveSelf() && !road.m_trophyLeft->ActiveSelf());
    player.Press(*road.m_trophyRight);
    player.Wait();
    EXPECT_TRUE(Player::IsInView(*road.m_trophy->TrophySprite));
    EXPECT_FALSE(road.m_trophyRight->ActiveSelf());

    const DrawShift& score = *road.m_trophy->m_signs.front();
    EXPECT_EQ(score.opacity, 1);
    const auto onRoad = [&](Vec3 worldPoint) { return road.m_leagueScroll->Place().ToLocal(worldPoint).x; };
    const auto moveMarkerTo = [&](Vec3 worldPoint) {
        road.m_leagueScroll->MoveRelative(
            {onRoad(worldPoint) - onRoad(road.m_trophy->TrophySprite->Place().Position()), 0});
        player.Steps(1);
    };
    moveMarkerTo(road.m_trophyBuyBtn->place.Position());
    EXPECT_EQ(score.opacity, 0) << "it would slide under the fund's button";
    moveMarkerTo(road.m_helpDescription->Place().Position());
    const Bounds sign = WidgetBounds(score.Object()), text = WidgetBounds(*road.m_helpDescription->Object().Parent());
    EXPECT_TRUE(sign.Max().x < text.Min().x || text.Max().x < sign.Min().x) << "the season's text makes room for it";

    road.MoveScrollToReward(1100);
    player.Wait();
    EXPECT_TRUE(Player::IsInView(Player::Point(1100)));
    EXPECT_TRUE(road.m_trophyLeft->ActiveSelf());
}

TEST(LeagueScreen, OnlyCardsThatAreOutOfReachArePadlocked) {
    Player player(Player::SiteWith(60));
    LeagueInfoMain& road = player.OpenRoad();
    const auto card = [&](size_t league) -> Control_PlayerCard& {
        const auto& entry = *road.Entries().at(league)->Object().Get<LeagueInfo>();
        return *entry.m_cardGrid->Object().AllDown<Control_PlayerCard>().front();
    };
    const auto isLocked = [&](size_t league) { return card(league).Face().Shown(eCardMark::Lock) != nullptr; };
    EXPECT_FALSE(isLocked(0));
    ASSERT_TRUE(isLocked(1));

    PacketData::pd_PlayerReward won;  // while he was in that league
    won.player_seq = 900;
    won.player_idn = card(1).m_sd_PlayerCard->CardUID;
    won.player_level = 1;
    Model<ClientGameData::PlayersBaseInfo>().RecruitPlayer(won);
    player.PressBack();
    player.Wait();
    player.OpenRoad();
    EXPECT_FALSE(isLocked(1));
}

TEST(LeagueScreen, TheLobbysGaugeOpensTheRoadAtTheRewardThatWaits) {
    Player player(Player::SiteWith(1200));
    ASSERT_TRUE(player.ReachLobby());
    player.Wait();
    player.Press(*LobbyUISet::InFront()->trophyGauge->m_itemBox);
    player.Wait();
    const LeagueInfoMain& road = player.Await<LeagueInfoMain>();
    EXPECT_TRUE(Player::IsInView(Player::Point(ChestAt15)));
    EXPECT_TRUE(road.m_trophyRight->ActiveSelf());
}

TEST(LeagueScreen, TheChestBoostStandsAtTheBestLeagueUntilItEnds) {
    const auto site = Player::SiteWith(1200);
    site->server->SetTime(DateTime::Of(2027, 1, 2, 12));  // the month's first Saturday
    Player player(site);
    player.Await<NewSeasonReset>().Hide();
    LeagueInfoMain& road = player.OpenRoad();
    EXPECT_TRUE(road.chestBoostInfo->Object().ActiveSelf());
    EXPECT_EQ(road.chestBoostInfo->Object().Parent(), road.Entries()[4]->m_boostParent.Get());

    ServerClock::Instance().Fix(road.chestBoostInfo->TargetTime);
    player.Wait(1);
    EXPECT_FALSE(road.chestBoostInfo->Object().ActiveSelf());
}

TEST(LeagueScreen, ALateFundIsCelebratedAndTheScreenClosesByItself) {
    Player player;
    ASSERT_TRUE(player.ReachLobby());
    const RoutineHandle show = ::Run(Platform::PlatformScreens::Now().ShowGrowthFundUnlock(eGrowthFundType::Trophy));
    EXPECT_TRUE(Player::Screen<LeagueInfoMain>()->m_unlockAni->Object().ActiveSelf());
    EXPECT_TRUE(player.Until([&] { return !show.Running(); }));
    EXPECT_TRUE(Lobby::InFront());
}

TEST(LeagueScreen, LeadsToTheRankingItsRewardsAndTheHallOfFame) {
    Player player(Player::SiteWith(6500, true));
    LeagueInfoMain& road = player.OpenRoad();
    const int64_t rank = Rankings().WorldClassRankData->my_rank;
    ASSERT_GT(rank, 3);
    EXPECT_EQ(road.m_trophy->m_WorldRankLabel->Text(), Format("#{0}", rank));
    EXPECT_EQ(road.m_topRanker->m_PlayerNickName->m_label->Text(), Rankings().Get_SeasonRankingInfo(1)->nickname);
    EXPECT_EQ(road.m_LeagueInfoRankingList->Object().AllDown<Control_WorldRankListItem>().size(), 7u);

    player.Press(*road.m_LeagueInfoRankingList->Go_ShowMore);
    auto& ranking = player.Await<Popup_WorldRanking>();
    auto* own = ranking.rows->RowOf<Control_WorldRankListItem>(Rankings().Get_SeasonRankingInfo(rank));
    ASSERT_TRUE(own && own->Go_SlotMe->ActiveSelf());
    player.Press(*own->Parent_RewardInfo);
    EXPECT_TRUE(ranking.Object().GetDown<Control_WorldRewardInfoBubble>());
    player.Press(*ranking.rows->RowOf<Control_WorldRankListItem>(Rankings().Get_SeasonRankingInfo(rank - 1)));
    EXPECT_FALSE(ranking.Object().GetDown<Control_WorldRewardInfoBubble>());
    player.Await<Profile_Common>();
    player.PressBack();
    player.PressBack();

    player.Press(*road.m_LeagueInfoRewardList, "Go_ShowMore");
    auto& rewards = player.Await<Popup_WorldReward>();
    player.Press(*rewards.Object().GetDown<WorldClass_RewardUI>());
    EXPECT_EQ(rewards.Object().GetDown<Control_RewardInfoBubble>()->m_text->Text(),
              "Golden Stadium\nYours for the whole next season.");
    player.PressBack();  // the reward's text, then the popup
    player.PressBack();

    player.Press(road, "HallOfFame");
    auto& hall = player.Await<League_HallOfFame>();
    EXPECT_EQ(hall.Label_Date->Text(), "Nov.2026");
    EXPECT_EQ(hall.Object().AllDown<Control_3DUniform>().size(), 3u);
    EXPECT_FALSE(hall.Go_PrevArrow->ActiveSelf() || hall.Go_NextArrow->ActiveSelf());
    player.Press(hall, "Second");
    player.Await<Profile_Common>();
    player.PressBack();
    player.Press(hall, "Main");
    EXPECT_GT(player.Await<Popup_WorldRanking>().rows->Count(), 3u);
    player.PressBack();
    player.PressBack();
    player.Wait();
    EXPECT_TRUE(road.Active() && Player::IsInView(*road.m_LeagueInfoRankingList));
}

TEST(LeagueScreen, TheRankingComesThoughItsAnswerIsLost) {
    Player player(Player::SiteWith(6500, true));
    ASSERT_TRUE(player.ReachLobby());
    Lobby::InFront()->OnClick_CenterImage();
    player.LoseAnswer();
    const LeagueInfoMain& road = player.Await<LeagueInfoMain>();
    EXPECT_TRUE(player.Until([&] { return road.m_topRanker->Active(); }));
    EXPECT_EQ(road.m_LeagueInfoRankingList->Object().AllDown<Control_WorldRankListItem>().size(), 7u);
}

TEST(LeagueScreen, WithoutAFinishedSeasonTheHallIsEmptyAndSaysSo) {
    Player player;
    player.Press(player.OpenRoad(), "HallOfFame");
    auto& hall = player.Await<League_HallOfFame>();
    EXPECT_FALSE(hall.Object().GetDown<RankerView>());
    player.Press(hall, "Main");
    player.Wait(1);
    EXPECT_EQ(Player::Toast(), "There was no ranking that season.");
}

TEST(Promotion, TheLocksOfTheNewCardsFadeAway) {
    Player player(Player::SiteWith(90));
    ASSERT_TRUE(player.ReachLobby());
    player.ReturnFromMatch(110);
    player.Press(player.Await<PvpLeague_Up>(), "Next");
    const SceneObject& league = Player::Screen<LeagueInfoMain>()->Entries().at(1)->Object();
    const CardFace& last = league.Get<LeagueInfo>()->m_cardGrid->Object().AllDown<Control_PlayerCard>().back()->Face();
    ASSERT_TRUE(player.Until([&] { return last.Shown(eCardMark::Lock); }));
    const DrawShift& lock = *last.Shown(eCardMark::Lock)->Get<DrawShift>();
    EXPECT_TRUE(player.Until([&] { return !last.Shown(eCardMark::Lock); }));
    EXPECT_LT(lock.opacity, 0.1f);
}

TEST(Promotion, TheMasterLeagueBringsTheTutorialAndTheWorldLeagueItsOpening) {
    Player player(Player::SiteWith(5190));
    ASSERT_TRUE(player.ReachLobby());
    RoutineHandle chain = player.ReturnFromMatch(5210);
    player.Press(player.Await<PvpLeague_Up>(), "Next");
    auto& tutorial = player.Await<WorldClassTutorial>();
    LeagueInfoMain& road = *Player::Screen<LeagueInfoMain>();
    const LeagueInfo_Base& master = *road.Entries()[16];
    EXPECT_EQ(master.Stadium()->Object().Parent(), master.m_stadiumparent.Get());

    player.PressBack();
    int pages = 0, holes = 0;
    for (; tutorial.Active() && pages < 20; ++pages) {
        holes += tutorial.light->Hole().has_value();
        player.Press(tutorial, "Next");
        player.Wait();
    }
    EXPECT_EQ(pages, 6);
    EXPECT_EQ(holes, 2);
    EXPECT_TRUE(chain.Running()) << "the lobby's popups wait for the league screen";
    player.PressBack();
    player.Wait();
    EXPECT_FALSE(chain.Running());

    chain = player.ReturnFromMatch(6210);
    auto& opening = player.Await<WorldClass_LeagueOpen>();
    player.PressBack();
    EXPECT_TRUE(opening.Active());
    player.Wait();
    player.Press(opening, "Next");
    player.Press(player.Await<PvpLeague_Up>(), "Next");  // now, not after his next match
    player.Wait();
    player.PressBack();
    EXPECT_TRUE(player.Until([&] { return !chain.Running(); }));
}

TEST(NewSeason, AWorldRankerTakesHisRewardHisTrophiesAndTheChest) {
    const auto site = Player::SiteWith(7500, true);
    site->server->SetTime(DateTime::Of(2027, 1, 2, 12));
    Player player(site);
    NewSeasonReset& screen = player.Await<NewSeasonReset>();
    EXPECT_EQ(screen.m_prevELOLabel->Text(), "7,500");
    EXPECT_EQ(screen.m_LabelRank->Text(), "#1");
    player.Press(screen, "Next");
    EXPECT_EQ(screen.Step(), Step::PrevSeason);

    player.Press(*screen.m_GoWorldRewardButton);
    player.Press(*screen.Go_WorldReward);
    EXPECT_EQ(screen.Step(), Step::WorldReward);
    player.Wait();
    player.Press(*screen.Go_WorldReward);
    EXPECT_EQ(screen.m_newELOLabel->Text(), "3,000");
    player.Press(screen, "Next");
    ASSERT_TRUE(player.Until([&] { return screen.m_LabelContinue->ActiveSelf(); }));
    EXPECT_EQ(screen.m_newELOLabel->Text(), "5,000");
    EXPECT_EQ(screen.m_rewardGoldLabel->Text(), screen.m_LabelSeasonBonusGold->Text());

    player.Edit([](Server::Call& call) { call.Grant({{eGoodsType::GOLD, 700}}); });  // he has earned it since the login
    Model<ClientGameData::Goods>().SetGoodsData(eGoodsType::GOLD, player.Stored().goods[eGoodsType::GOLD], false);
    player.Press(screen, "Next");
    player.Press(*screen.m_BottomButton);
    ASSERT_TRUE(player.TapUntil(Player::Shows<NewSeasonTrophyBoostPopup>));
    auto& boost = player.Await<NewSeasonTrophyBoostPopup>();
    EXPECT_EQ(boost.Label_TrophyBoostCount->Text(), Format("X{0}", player.Stored().boostedWins));
    player.Press(boost, "Main");
    ASSERT_TRUE(player.UntilLobby());
    EXPECT_EQ(Player::Held(eGoodsType::GOLD), player.Stored().goods[eGoodsType::GOLD]);

    player.Press(player.OpenRoad(), "HallOfFame");
    auto& hall = player.Await<League_HallOfFame>();
    const Label& champion = *hall.List_TopRankStageUI[0].Go_UserInfo->m_PlayerNickName->m_label;
    EXPECT_EQ(champion.Text(), player.Stored().user.NickName);
    player.Press(*hall.Go_PrevArrow);
    ASSERT_TRUE(player.Until([&] { return hall.ShownSeason() == 202611; }));
    EXPECT_TRUE(champion.Text().starts_with("CPU "));
    player.Press(*hall.Go_NextArrow);
    EXPECT_TRUE(player.Until([&] { return hall.ShownSeason() == 202612; }));
}

TEST(NewSeason, BeginsForWhoStaysInTheLobbyOverMidnight) {
    const auto site = Player::SiteWith(1200);
    site->server->SetTime(DateTime::Of(2026, 12, 31, 23));
    Player player(site);
    ASSERT_TRUE(player.ReachLobby());
    site->server->SetTime(Season().SeasonPassEndAt + TimeSpan::Seconds(5));
    ServerClock::Instance().Fix(site->server->Time());
    player.Wait();
    player.Press(*PopupManager::Instance(), "Main");  // the notice of the season's end leads to the login
    ASSERT_TRUE(player.PassTitle(Player::Shows<NewSeasonReset>));
    EXPECT_EQ(player.Await<NewSeasonReset>().m_prevELOLabel->Text(), "1,200");
    EXPECT_EQ(SeasonID(), 202701);
}

TEST(NewSeason, TheChestCountsOnceThoughTheLinkBreaksBeforeItIsOpened) {
    const auto site = Player::SiteWith(1200);
    site->server->SetTime(DateTime::Of(2027, 1, 2, 12));
    Player player(site);
    NewSeasonReset& screen = player.Await<NewSeasonReset>();
    player.Press(screen, "Next");
    player.Wait();
    player.Press(screen, "Next");
    player.errorsWanted = true;  // the cut is logged
    player.host->Cut();
    player.Steps(120);
    player.Press(*screen.m_BottomButton);
    player.ExpectCards(player.Stored());
}

TEST(NewSeason, BelowTheCutLineTheScoreStaysAndNothingIsCounted) {
    const auto site = Player::SiteWith(1200);
    site->server->SetTime(DateTime::Of(2027, 1, 2, 12));
    Player player(site);
    NewSeasonReset& screen = player.Await<NewSeasonReset>();
    EXPECT_FALSE(screen.m_GoWorldRewardButton->ActiveSelf());
    player.Press(screen, "Next");
    player.Wait();
    EXPECT_EQ(screen.m_rewardGoldLabel->Text(), "+5,000");
    player.Press(screen, "Next");
    EXPECT_EQ(screen.Step(), Step::NewSeason);
    EXPECT_EQ(screen.m_newELOLabel->Text(), "1,200");
}
