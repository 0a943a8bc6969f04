// The ranked mode by touches, against the real server.
#include "Script/ClientGameData/Goods.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Cards/BatterOrder_PlayerSlot.h"
#include "Script/UI/Cards/CardMenu_LineUp.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager_Betting.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "Script/UI/Ranked/VexorBatterOrder.h"
#include "Script/UI/Ranked/VexorCardMenu.h"
#include "Script/UI/Ranked/VexorCardMenu_BenchMember.h"
#include "Script/UI/Ranked/VexorLeagueLobbyButton.h"
#include "Script/UI/Ranked/VexorLeague_EventOpen.h"
#include "Script/UI/Ranked/VexorLeague_Help.h"
#include "Script/UI/Ranked/VexorLeague_Open.h"
#include "Script/UI/Ranked/VexorLeague_Ranking.h"
#include "Script/UI/Ranked/VexorLeague_RankingReward.h"
#include "Script/UI/Ranked/VexorLeague_RankingRewardSlot.h"
#include "Script/UI/Ranked/VexorLeague_RankingSlot.h"
#include "Script/UI/Ranked/VexorLeague_SeasonResult.h"
#include "Script/UI/Ranked/VexorLobby.h"
#include "Script/UI/Ranked/VexorPlayerCardInfo.h"
#include "Script/UI/Ranked/VexorPlayerLvInfoUI.h"
#include "Script/UI/Ranked/Vexor_MSG_Popup.h"
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"
#include "Script/UI/Shop/Shop.h"
#include "engine/ui/Label.h"
#include "server/Accounts/NewAccount.h"
#include "server/Leagues/RankedLeague.h"
#include "tests/Script/UI/Cards/Collector.h"
#include "tests/Script/UI/Versus/TouchPlayer.h"

using namespace Ranked;

namespace {

int64_t Held(eGoodsType type) { return Model<ClientGameData::Goods>().GetGoodsValue(type); }
int64_t SeqOf(const SquadEditor::Card& card) { return card->m_pd_PlayerData->player_seq; }
void Score(Server::Call& call, int points) {
    Server::CountRankedMatch(call, Server::LatestRankedSeason(call)->VexorLeagueSeasonIDN, points, {});
}

std::shared_ptr<TestSite> SampleSite() {
    return std::make_shared<TestSite>(Server::ServerOptions{.testStore = true, .sampleAccounts = true});
}

// A player some weeks in, who has never entered the ranked mode.
struct Contender : Collector {
    explicit Contender(const Change& prepare = {}, std::shared_ptr<TestSite> given = SampleSite())
        : Collector(prepare, std::move(given)) {}

    VexorLeagueLobbyButton& Door() { return *LobbyUISet::InFront()->m_VexorLeagueLobbyButton; }
    VexorLobby& Home() { return *Screen<VexorLobby>(); }
    template<class T> T& Await() {
        if (!Until(Shows<T>)) throw std::runtime_error("No " + FullName(typeid(T)));
        Steps(SettleFrames);
        return *Screen<T>();
    }

    Vexor_MSG_Popup& ReachWelcomeGift() {
        auto& opening = Await<VexorLeague_EventOpen>();
        PressBack();
        EXPECT_TRUE(opening.IsOpen()) << "It is still held";
        Steps(ToInt(opening.HoldingSecond / Time().UnscaledDelta()));
        Press(opening, "Next");
        return Await<Vexor_MSG_Popup>();
    }
    void PassWelcome() { Press(*ReachWelcomeGift().go_OK); }
    void Enter() {
        Press(Door());
        PassWelcome();
    }
    VexorCardMenu& EnterSquad() {
        Enter();
        Press(Home(), "Squad");
        return Await<VexorCardMenu>();
    }
    const StaticData::sd_VexorLeagueSeason& Season() const { return *Table().GetSeason(site->server->Time()); }
    void TakeReward(VexorLeague_SeasonResult& result) {
        Press(result, "Main");
        EXPECT_TRUE(Until(
            [&] {
                if (auto* chests = Screen<Reward_Boxes_Temp>()) chests->OnClick_Tab();
                return result.Step() == VexorLeague_SeasonResult::eStep::Step3;
            },
            6000));
    }
    void LiveUntil(DateTime time) {
        site->server->SetTime(time);
        ServerClock::Instance().Fix(time);
        Steps(60);
    }

    Control_PlayerCard& CardOf(int64_t seq) {
        return *Screen<VexorCardMenu>()->FindCard(Cards().GetPlayerDataBySeq(seq)->Table()->CardUID);
    }
    void Pick(int64_t seq) {
        Press(CardOf(seq));
        Press(CardOf(seq), "Replace");
        Steps(30);
    }
    void Rest() {
        ASSERT_TRUE(Until([] { return Screen<VexorCardMenu>()->State() == SquadEditor::eState::None; }));
    }
    int64_t Spare(eGroupPosition group) {
        for (const CollectedCard& card : Screen<VexorCardMenu>()->m_CardMenu_Collection->Cards())
            if (card.row->GroupPosition == group) return SeqOf(card.owned);
        throw std::runtime_error("The collection has none of that group");
    }
};

TEST(RankedMode, ANewcomerIsToldWhatHeLacks) {
    Collector newcomer;
    newcomer.Press(*LobbyUISet::InFront()->m_VexorLeagueLobbyButton);
    EXPECT_EQ(PopupManager::Instance()->m_pShown->strMsg, Extensions::Format(eString::Vexor_Open_Limit, 3));
    EXPECT_FALSE(newcomer.Stored().ranked.visited);
}

TEST(RankedMode, AGiftCountsOnceThoughTheLinkBreaksUnderItsPopup) {
    Contender player;
    player.Press(player.Door());
    const Vexor_MSG_Popup& gift = player.ReachWelcomeGift();
    player.errorsWanted = true;  // the cut is logged
    player.host->Cut();
    player.Steps(120);
    player.Press(*gift.go_OK);
    EXPECT_EQ(Held(eGoodsType::GOLD), player.Stored().goods.Get(eGoodsType::GOLD));
}

TEST(RankedMode, ItDoesntOpenOverAPracticeThatHasBegunMeanwhile) {
    Contender player;
    player.host->down.delay = 1;
    VexorLobby::Enter();
    Lobby::StartPractice();
    ASSERT_TRUE(player.Until([] { return !Single::Scene()->IsLoading(); }, 100000));
    player.Steps(60);
    EXPECT_FALSE(player.Shows<VexorLobby>());
}

TEST(RankedMode, TheFirstVisitBuildsASquadAndPaysItsGiftOnce) {
    Contender player;
    const int64_t gold = Held(eGoodsType::GOLD);
    EXPECT_EQ(player.Door().State(), VexorLeagueLobbyButton::E_STATE::VexorOpen_Ready);
    player.Enter();
    const Server::Account stored = player.Stored();
    EXPECT_GT(Held(eGoodsType::GOLD), gold);
    EXPECT_EQ(Held(eGoodsType::GOLD), stored.goods.Get(eGoodsType::GOLD));
    ASSERT_EQ(stored.ranked.rotation.size(), 3u);
    EXPECT_EQ(SeqOf(player.Home().m_nextUIPos->GetDown<Control_PlayerCard>()->mPlayerInfo), stored.ranked.rotation[0]);
    EXPECT_EQ(player.Home().m_rank->Text() + player.Home().m_ordinal_suffix->Text(), "-");

    player.Press(player.Home(), "Ranking");
    EXPECT_TRUE(player.Await<VexorLeague_Ranking>().m_emptyString->ActiveInTree());
    player.PressBack();
    player.Press(player.Home(), "Help");
    player.Press(player.Await<VexorLeague_Help>(), "BenchTab");
    player.PressBack();
    player.Press(player.Home(), "Exit");

    ASSERT_TRUE(player.UntilLobby());
    player.Press(player.Door());
    player.Await<VexorLobby>();
    EXPECT_TRUE(KXUIManager::Instance()->GetModelessUI().empty());
    EXPECT_EQ(Held(eGoodsType::GOLD), stored.goods.Get(eGoodsType::GOLD));
}

TEST(RankedMode, TheEditedSquadIsSavedWhenThePlayerLeaves) {
    Contender player;
    VexorCardMenu& menu = player.EnterSquad();
    const Squad before = menu.Edited();
    EXPECT_TRUE(player.Shows<VexorPlayerLvInfoUI>());

    player.Pick(before.rotation[0]);  // the starter changes places with the third pitcher
    EXPECT_TRUE(player.CardOf(before.slots[1]).IsDisable());
    const auto scaleOf = [&](size_t place) {
        return menu.m_CardMenu_LineUp->LineUpCardPos[place]->place.LocalScale().x;
    };
    EXPECT_GT(scaleOf(2), scaleOf(3));
    player.Press(player.CardOf(before.rotation[2]));
    player.Rest();
    const int64_t outfielder = player.Spare(eGroupPosition::OutFielder);
    player.Pick(before.slots[8]);
    player.Press(player.CardOf(outfielder));
    player.Rest();
    const int64_t infielder = player.Spare(eGroupPosition::InFielder);
    player.Pick(infielder);  // onto the bench, for a pitcher
    player.Press(player.CardOf(before.bench.at(1)));
    player.Rest();

    player.Press(*menu.m_order);
    auto& order = player.Await<VexorBatterOrder>();
    player.Press(*order.m_arrBatterOrder_PlayerSlot.front());
    player.Press(*order.m_arrBatterOrder_PlayerSlot.back());
    player.Press(*order.m_uiButton);
    EXPECT_EQ(player.Stored().ranked.rotation, before.rotation) << "Nothing is sent while he edits";

    player.PressBack();
    const Server::Account stored = player.Stored();
    std::vector<int64_t> batting = before.batting;
    std::ranges::replace(batting, before.rotation[0], before.rotation[2]);
    std::ranges::replace(batting, before.slots[8], outfielder);
    std::swap(batting.front(), batting.back());
    EXPECT_EQ(stored.ranked.rotation, (std::vector{before.rotation[2], before.rotation[1], before.rotation[0]}));
    EXPECT_EQ(stored.Lineup(PacketData::eLineupType::VexorLeague)->slot_player_seqs[8], outfielder);
    EXPECT_EQ(stored.Lineup(PacketData::eLineupType::VexorLeague)->hitter_player_seqs, batting);
    EXPECT_EQ(*stored.ranked.bench.infield_seqs.Find(1), infielder);
    EXPECT_TRUE(player.Shows<VexorLobby>());
    EXPECT_FALSE(player.Shows<VexorPlayerLvInfoUI>());
}

TEST(RankedMode, ABoughtBenchSlotTakesACardThoughItsAnswerWasLost) {
    Contender player([](Server::Call& call) {
        call.Grant({{eGoodsType::GOLD, 10000}});
        call.Pay(eGoodsType::GEM, call.account.goods.Get(eGoodsType::GEM));
    });
    VexorCardMenu& menu = player.EnterSquad();
    const auto slot = [&](size_t id) -> auto& { return *menu.m_CardMenu_Bench->Slots().at(id - 1).vexorEmptyCard; };
    const auto buy = [&](size_t id) {
        player.Press(*slot(id).Button_Expand);
        player.Press(*player.Await<Vexor_MSG_Popup>().go_OK);
    };
    const int64_t gold = Held(eGoodsType::GOLD);
    player.host->down.delay = 1;
    buy(8);
    player.LoseAnswer();
    player.Rest();
    EXPECT_EQ(Held(eGoodsType::GOLD), gold - 10000);
    buy(9);
    player.Rest();
    EXPECT_EQ(PopupManager::Instance()->m_pShown->strMsg, Extensions::Get(eString::Common_EnoughGem));
    PopupManager::Instance()->Close_Popup();

    player.Pick(menu.Edited().slots[1]);  // a card of the board can't leave for it
    player.Press(slot(8));
    EXPECT_EQ(menu.State(), SquadEditor::eState::ChangePosition);
    player.PressBack();
    const int64_t moved = menu.Edited().bench.at(2), spare = player.Spare(eGroupPosition::Catcher);
    player.Pick(moved);
    player.Press(slot(8));
    player.Rest();
    player.Press(slot(2));
    player.Steps(30);
    player.Press(player.CardOf(spare));
    player.Rest();
    EXPECT_FALSE(menu.m_CardMenu_Collection->FindLineupCard(player.CardOf(spare).m_sd_PlayerCard->CardUID));

    player.PressBack();
    const Server::RankedState stored = player.Stored().ranked;
    EXPECT_EQ(stored.boughtSlots, std::vector{8});
    EXPECT_EQ(*stored.bench.pitcher_seqs.Find(8), moved);
    EXPECT_EQ(*stored.bench.catcher_seqs.Find(2), spare);
}

TEST(RankedMode, ARefusedPurchaseLeavesTheEditorFree) {
    Contender player([](Server::Call& call) { call.Grant({{eGoodsType::GOLD, 10000}}); });
    VexorCardMenu& menu = player.EnterSquad();
    player.exceptionsWanted = true;
    player.Edit([](Server::Call& call) { call.Pay(eGoodsType::GOLD, call.account.goods.Get(eGoodsType::GOLD)); });
    player.Press(*menu.m_CardMenu_Bench->Slots().back().vexorEmptyCard);
    player.Press(*player.Await<Vexor_MSG_Popup>().go_OK);
    player.Rest();
    EXPECT_EQ(Roster().available_bench_slots.size(), 7u);
}

TEST(RankedMode, WithoutTheFeeHeIsOfferedTheShop) {
    Contender player;
    player.Enter();
    Model<ClientGameData::Goods>().SetGoodsData(eGoodsType::GOLD, League().m_Data->admission_fees - 1, true);
    player.Press(*player.Home().m_PlayButton);
    player.Await<Vexor_MSG_Popup>();
    player.PressBack();
    EXPECT_TRUE(player.Shows<VexorLobby>() && KXUIManager::Instance()->GetModelessUI().empty());
    player.Press(*player.Home().m_PlayButton);
    player.Press(*player.Await<Vexor_MSG_Popup>().go_OK);
    player.Await<Shop>();
}

TEST(RankedMode, TheSeasonsEndClosesTheEditorAndTheWayToAMatch) {
    Contender player;
    player.EnterSquad();
    player.LiveUntil(player.Season().VexorLeagueCalculateTime);
    player.Press(*player.Await<Vexor_MSG_Popup>().go_OK);
    ASSERT_TRUE(player.Shows<VexorLobby>());
    EXPECT_EQ(player.Home().m_PlayButton->State(), ButtonState::Disabled);
    player.Press(*player.Home().m_PlayButton);
    EXPECT_EQ(PopupManager::Instance()->m_pShown->strMsg, Extensions::Get(eString::Vexor_Match_Calulate_Time));
}

TEST(RankedMode, AReconnectionTellsOfTheSeasonsEnd) {
    Contender player;
    player.EnterSquad();
    const DateTime end = player.Season().VexorLeagueCalculateTime;
    player.errorsWanted = true;  // the cut is logged
    player.host->Cut();
    player.site->server->SetTime(end + TimeSpan::Seconds(5));
    EXPECT_EQ(player.Await<Vexor_MSG_Popup>().label_Msg->Text(), Extensions::Get(eString::Vexor_Season_End));
    EXPECT_TRUE(League().IsCalculateTime());
}

TEST(RankedMode, ANewSeasonWelcomesWhoWaitsInItsLobby) {
    const auto site = SampleSite();
    site->server->SetTime(DateTime::Of(2027, 1, 1, 2));
    Contender player({}, site);
    player.Press(player.Door());
    EXPECT_FALSE(player.Await<VexorLobby>().m_NextPitcher->ActiveSelf());
    player.site->server->SetTime(player.Season().VexorLeagueSeasonStartTime);
    ServerClock::Instance().Fix(player.site->server->Time());
    player.PassWelcome();
    EXPECT_TRUE(player.Home().m_NextPitcher->ActiveSelf());
    EXPECT_EQ(Held(eGoodsType::GOLD), player.Stored().goods.Get(eGoodsType::GOLD));
}

TEST(RankedMode, TheBetaNoticeGivesWayWhenTheSeasonStarts) {
    const auto site = SampleSite();
    site->server->SetTime(DateTime::Of(2026, 10, 31, 12));
    Contender player({}, site);
    player.Press(player.Door());
    player.Await<VexorLeague_Open>();
    player.LiveUntil(player.Season().VexorLeagueSeasonStartTime);
    EXPECT_FALSE(player.Shows<VexorLeague_Open>());
    EXPECT_EQ(player.Door().State(), VexorLeagueLobbyButton::E_STATE::VexorOpen_Ready);
}

TEST(RankedMode, ALevelUpRaisesTheModesOwnBar) {
    for (const bool losesAnswer : {false, true}) {
        Contender player;
        VexorCardMenu& menu = player.EnterSquad();
        const std::vector<int64_t> board = menu.Edited().Board();
        const auto ready =
            std::ranges::find_if(board, [&](int64_t seq) { return player.CardOf(seq).IsEnableLevelUp(); });
        ASSERT_NE(ready, board.end());
        const Label& experience = *player.Screen<VexorPlayerLvInfoUI>()->label_exp;
        const std::string before = experience.Text();
        player.Press(player.CardOf(*ready));
        player.Press(player.CardOf(*ready), "LevelUp");
        const VexorPlayerCardInfo& info = player.Await<VexorPlayerCardInfo>();
        if (losesAnswer) player.host->down.delay = 1;
        player.Press(*info.button_lvupback);
        if (losesAnswer) player.LoseAnswer();
        player.Steps(300);
        EXPECT_NE(experience.Text(), before) << losesAnswer;
        EXPECT_EQ(experience.Text(), Format("{0:n0}", player.Stored().user.UserExp)) << losesAnswer;
        EXPECT_FALSE(player.Shows<PlayerLvInfoUI>());
    }
}

TEST(RankedMode, AMatchLeadsBackToItsLobbyWithTheNextStarter) {
    constexpr int MatchFrames = 90000;
    Contender player;
    player.Enter();
    player.Press(*player.Home().m_PlayButton);
    TouchPlayer touches;
    ASSERT_TRUE(player.Until([&] { return touches.Play(), player.Shows<KXUIEndGameManager_Betting>(); }, MatchFrames));
    player.Steps(60);
    player.Press(*player.Screen<KXUIEndGameManager_Betting>()->button_exit);
    player.Await<VexorLobby>();
    player.Steps(60);

    const Server::Account stored = player.Stored();
    EXPECT_EQ(player.Home().m_rank->Text() + player.Home().m_ordinal_suffix->Text(), "1st");
    EXPECT_EQ(player.Home().m_rankPoint->Text(), std::to_string(stored.ranked.points));
    EXPECT_EQ(Held(eGoodsType::GOLD), stored.goods.Get(eGoodsType::GOLD));
    player.Press(player.Home(), "Squad");
    const Squad squad = player.Await<VexorCardMenu>().Edited();
    EXPECT_EQ(squad.slots[0], stored.ranked.rotation[1]);
    player.Pick(squad.slots[0]);
    EXPECT_TRUE(player.CardOf(squad.rotation[0]).IsDisable()) << "He rests";
    player.PressBack();
    player.PressBack();
    EXPECT_EQ(player.Stored().Lineup(PacketData::eLineupType::VexorLeague)->slot_player_seqs, squad.slots);
    player.PressBack();
    EXPECT_TRUE(player.Shows<::Lobby>());
}

void EarnFirstPlace(Server::Call& call) {
    Server::RankedReward& earned = call.account.ranked.unpaid.emplace_back();
    earned.rewardIdn = Server::Table<VexorLeagueTable>().RewardFor(1, 100)->IDN;
    earned.rank = 1;
    earned.members = 100;
}

TEST(RankedMode, ASeasonsResultAndTheNextOnesOpeningShowThoughTheirAnswerIsLost) {
    Contender player(EarnFirstPlace);
    player.Press(player.Door());
    player.LoseAnswer();
    auto& result = player.Await<VexorLeague_SeasonResult>();
    EXPECT_EQ(result.m_rank->Text(), "1");
    player.Press(result, "Main");
    player.TakeReward(result);
    player.Press(result, "Main");
    player.Await<VexorLeague_EventOpen>();
    const Server::Account stored = player.Stored();
    EXPECT_EQ(Held(eGoodsType::GOLD), stored.goods.Get(eGoodsType::GOLD));
    player.ExpectCards(stored);
}

TEST(RankedMode, TheWelcomeGoldStaysWhenAnEarlierSeasonsRewardComesWithIt) {
    Contender player(EarnFirstPlace);
    player.Press(player.Door());
    auto& result = player.Await<VexorLeague_SeasonResult>();
    player.Press(result, "Main");
    player.TakeReward(result);
    player.Press(result, "Main");
    player.PassWelcome();
    EXPECT_EQ(Held(eGoodsType::GOLD), player.Stored().goods.Get(eGoodsType::GOLD));
}

struct Standing {
    int ahead, tied, behind;
    std::string rank, percent, tier;
    bool losesLink = false;  // before the reward is opened
};
class RankedSeason : public testing::TestWithParam<Standing> {};

TEST_P(RankedSeason, PaysWhatItsScreensHaveShown) {
    const Standing& standing = GetParam();
    Contender player([](Server::Call& call) { Score(call, 500); });
    player.site->server->Game().Transact([&](Server::Transaction& transaction) {
        for (const auto& [count, points] :
             {std::pair(standing.ahead, 900), {standing.tied, 500}, {standing.behind, 50}})
            for (int i = 0; i < count; ++i) {
                Server::Call& rival = transaction.Create();
                Server::FillNewAccount(rival);
                Server::AdvanceRankedSeason(rival);
                Score(rival, points);
            }
    });
    player.Enter();
    EXPECT_EQ(player.Home().m_rank->Text(), standing.rank);
    player.Press(player.Home(), "Ranking");
    auto& ranking = player.Await<VexorLeague_Ranking>();
    EXPECT_EQ(std::to_string(League().MyRank), standing.rank);
    EXPECT_EQ(ranking.m_myBottomSlot->m_rankPercent->Text(), standing.percent);
    EXPECT_EQ(ranking.m_myBottomSlot->Active(), standing.ahead > 8);
    ranking.m_rows->ScrollToEnd();
    player.Steps(2);
    EXPECT_EQ(ranking.m_myTopSlot->Active(), standing.ahead <= 8);
    player.Press(ranking, "Rewards");
    std::string marked;
    for (const auto* row : player.Await<VexorLeague_RankingReward>().Object().AllDown<VexorLeague_RankingRewardSlot>())
        if (row->Active() && row->m_myReward->ActiveSelf()) marked += row->m_grade->Text();
    EXPECT_EQ(marked, standing.tier);
    for (int screen = 0; screen < 3; ++screen) player.PressBack();

    player.LiveUntil(player.Season().VexorLeagueSeasonEndTime + TimeSpan::Minutes(1));
    ASSERT_TRUE(player.UntilLobby());
    EXPECT_EQ(player.Door().State(), VexorLeagueLobbyButton::E_STATE::Vexor_Reward);
    const int64_t wealth = Held(eGoodsType::GEM) + Held(eGoodsType::GOLD);
    player.Press(player.Door());
    auto& result = player.Await<VexorLeague_SeasonResult>();
    EXPECT_EQ(result.m_rank->Text(), standing.rank);
    EXPECT_EQ(result.m_tier->Text(), standing.tier);
    EXPECT_EQ(result.m_rankPercent->Text(), standing.percent.empty() ? "" : "Top " + standing.percent);
    player.PressBack();
    player.Press(result, "Main");
    EXPECT_EQ(Held(eGoodsType::GEM) + Held(eGoodsType::GOLD), wealth);
    if (standing.losesLink) {
        player.errorsWanted = true;  // the cut is logged
        player.host->Cut();
        player.Steps(120);
    }
    player.TakeReward(result);
    player.PressBack();
    player.Press(result, "Main");

    ASSERT_TRUE(player.Shows<VexorLobby>());
    EXPECT_FALSE(League().IsReward() || player.Home().m_NextPitcher->ActiveSelf());
    EXPECT_GT(Held(eGoodsType::GEM) + Held(eGoodsType::GOLD), wealth);
    const Server::Account stored = player.Stored();
    for (const eGoodsType type : {eGoodsType::GEM, eGoodsType::GOLD}) EXPECT_EQ(Held(type), stored.goods.Get(type));
    player.ExpectCards(stored);
}
INSTANTIATE_TEST_SUITE_P(, RankedSeason,
                         testing::Values(Standing{1, 3, 20, "2", "", "World II"},
                                         Standing{99, 5, 0, "100", "", "Major III"},
                                         Standing{100, 0, 101, "101", "50%", "Rookie II", true}),
                         [](const auto& info) { return "Rank" + info.param.rank; });

}  // namespace
