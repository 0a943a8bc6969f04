#include "Script/App/SampleAccount.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/SampleWorld.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Cards/CardMenu.h"
#include "Script/UI/Cards/PlayerCardInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/Control_ReplaceCard.h"
#include "Script/UI/Controls/Control_SelectPlayerCard.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Money/GoodsInfoController.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Rewards/GoodsCard.h"
#include "Script/UI/Rewards/LobbyRewardBoxes.h"
#include "Script/UI/Rewards/Popup_RewardBox.h"
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "server/Account.h"
#include "server/GameServer.h"
#include "server/Transaction.h"
#include "tests/Script/UI/Cards/Collector.h"

namespace {

using namespace ClientGameData;
using namespace Tcp::Session::Game;
using eStep = Reward_Boxes_Temp::eStep;
using ePass = ChestSlotFacts::ePass;

int64_t Held(eGoodsType type) { return Model<Goods>().GetGoodsValue(type); }
int CopiesOf(int cardID) {
    const auto card = Model<PlayersBaseInfo>().GetPlayerDataByIdn(cardID);
    return card ? card->m_pd_PlayerData->player_exp : 0;
}
const std::string& BarText(eGoodsType type) { return MoneyUI::Find()->Display(type).label_value->Text(); }

LobbyRewardBox* SlotIn(eSlotState state) {
    for (LobbyRewardBox* slot : Lobby::InFront()->m_LobbyRewardBoxes->list_LobbyRewardBox)
        if (slot->State() == state) return slot;
    return nullptr;
}

void OpenLobby(TestLobby& game) {
    game.Open<MoneyUI>().Show(true);
    game.Open<Lobby>();
}

Reward_Boxes_Temp& AwaitSequence(TestLobby& game) {
    if (!game.Until([&] { return game.Shows<Reward_Boxes_Temp>(); })) throw std::runtime_error("No chest opens");
    return *game.Screen<Reward_Boxes_Temp>();
}

// Taps the screen every few frames, as an impatient player does. A closed screen is in the step None.
bool TapUntil(TestLobby& game, Reward_Boxes_Temp& screen, eStep step) {
    for (int taps = 0; taps < 300 && screen.Step() != step; ++taps) game.Press(*screen.Object().Child("Next"));
    return screen.Step() == step;
}

template<class Request> typename Request::Ack Ask(TestLobby& game, Request request) {
    std::optional<typename Request::Ack> answer;
    ServerInfo::C2S_SendSession(request, {.apply = [&](const typename Request::Ack& given) { answer = given; }});
    if (!game.Until([&] { return answer.has_value(); })) throw std::runtime_error("No answer");
    return *answer;
}

TEST(ChestSlot, ItsStateFollowsFromTheTimersAndThePass) {
    using enum eSlotState;
    const std::pair<ChestSlotFacts, eSlotState> cases[] = {
        {{.slotNumber = 4}, Empty},
        {{.slotNumber = 5, .pass = ePass::Golden}, Locked},
        {{.slotNumber = 5, .pass = ePass::Platinum}, Empty},
        {{.slotNumber = 5, .hasChest = true}, Startable},  // a chest outlasts the pass
        {{.hasChest = true, .isReady = true, .timers = 1}, Ready},
        {{.hasChest = true, .timers = 2, .place = 0}, Unlocking},
        {{.hasChest = true, .timers = 2, .place = 1}, Queued},
        {{.hasChest = true, .timers = 1}, Waiting},
        {{.hasChest = true, .timers = 1, .pass = ePass::Golden}, Queueable},
        {{.hasChest = true, .timers = 2, .pass = ePass::Golden}, Waiting},
        {{.hasChest = true, .timers = 2, .pass = ePass::Platinum}, Queueable},
        {{.hasChest = true, .timers = 3, .pass = ePass::Platinum}, Waiting}};
    for (int row = 0; const auto& [facts, state] : cases) EXPECT_EQ(facts.State(), state) << "row " << row++;
}

TEST(ChestSlot, TheSecondPlaceOfTheQueueLiesBehindAnotherChest) {
    const struct {
        int timers, place;
        bool first, second;
    } cases[] = {
        {1, -1, true, false}, {2, -1, true, true}, {2, 1, false, false}, {3, 1, false, true}, {3, 2, true, false}};
    for (const auto& [timers, place, first, second] : cases) {
        const ChestSlotFacts facts{.hasChest = true, .timers = timers, .place = place, .pass = ePass::Platinum};
        EXPECT_EQ(std::pair(facts.CanTakePlace(1), facts.CanTakePlace(2)), std::pair(first, second)) << timers << place;
    }
}

TEST(ChestSlot, GemsOpenTheRunningChestAndTheNextIsStartedAndBecomesReady) {
    TestLobby game;
    OpenLobby(game);
    const int64_t gems = Held(eGoodsType::GEM);
    while (const LobbyRewardBox* running = SlotIn(eSlotState::Unlocking)) {  // the queued chest moves up
        game.Press(*running);
        game.Steps(TestLobby::SettleFrames);
        game.Press(*game.Screen<Popup_RewardBox>(), "Main");
        ASSERT_TRUE(TapUntil(game, AwaitSequence(game), eStep::None));
    }
    EXPECT_LT(Held(eGoodsType::GEM), gems);
    EXPECT_EQ(BarText(eGoodsType::GEM), Format("{0:n0}", Held(eGoodsType::GEM)));

    LobbyRewardBox* next = SlotIn(eSlotState::Startable);
    ASSERT_TRUE(next);
    game.Press(*next);
    Popup_RewardBox& popup = *game.Screen<Popup_RewardBox>();
    game.Steps(TestLobby::SettleFrames);
    game.Press(popup, "Unlock");
    ASSERT_TRUE(game.Until([&] { return next->State() == eSlotState::Unlocking; }));
    game.Press(popup, "Main");
    EXPECT_TRUE(popup.IsOpen()) << "the second half of a double click on UNLOCK pays nothing";
    ServerClock::Instance().Fix(ServerInfo::Instance()->Get_ProgressBox()->complete_at);
    game.Steps(2);
    EXPECT_FALSE(popup.IsOpen());
    EXPECT_TRUE(next->Object().Below("Open")->ActiveInTree());
}

TEST(ChestSlot, ThePlatinumPassQueuesAndSwapsChests) {
    TestLobby game;
    SampleServer().Game().Transact([me = ServerInfo::Instance()->AccountIdx](Server::Transaction& transaction) {
        transaction.Open(me)->account.pass.is_platinumpass = true;
    });
    Model<SeasonInfo>().SeasonPassData->is_platinumpass = true;
    OpenLobby(game);
    LobbyRewardBox &first = *SlotIn(eSlotState::Queued), &second = *SlotIn(eSlotState::Queueable);
    const auto choose = [&](std::string_view button, const std::string& placeOfFirst) {
        game.Press(second);
        game.Steps(TestLobby::SettleFrames);
        game.Press(*game.Screen<Popup_RewardBox>(), button);
        game.Steps(TestLobby::SettleFrames);
        EXPECT_EQ(second.State(), eSlotState::Queued);
        EXPECT_EQ(first.label_queue->Text(), placeOfFirst);
    };
    choose("Second", "1st in line");
    choose("First", "2nd in line");
}

TEST(ChestSlot, ARefusedRequestDoesNotLockTheSlot) {
    TestLobby game;
    game.exceptionsWanted = true;
    OpenLobby(game);
    LobbyRewardBox& slot = *SlotIn(eSlotState::Unlocking);
    const DateTime end = ServerInfo::Instance()->Get_ProgressBox()->complete_at;
    ServerClock::Instance().Fix(end);  // ahead of the server's clock
    slot.OnClick_Box();
    game.Steps(30);
    EXPECT_FALSE(game.Shows<Reward_Boxes_Temp>());
    SampleServer().SetTime(end);
    slot.OnClick_Box();
    EXPECT_EQ(AwaitSequence(game).Step(), eStep::BoxComeIn);
}

TEST(RewardSequence, TapsOpenAChestAndShowEachOfItsCards) {
    TestLobby game;
    OpenLobby(game);
    const int64_t goldBefore = Held(eGoodsType::GOLD);
    LobbyRewardBox& slot = *SlotIn(eSlotState::Ready);
    slot.OnClick_Box();
    slot.OnClick_Box();  // a second request would be refused with a popup
    Reward_Boxes_Temp& screen = AwaitSequence(game);
    const int64_t gold = Held(eGoodsType::GOLD);
    EXPECT_GT(gold, goldBefore);
    EXPECT_EQ(slot.State(), eSlotState::Empty);
    game.PressBack();
    EXPECT_EQ(screen.Step(), eStep::BoxComeIn);

    ASSERT_TRUE(TapUntil(game, screen, eStep::GoodsCardComeOut));
    const GoodsCard& first = *screen.Object().GetDown<GoodsCard>();
    const int64_t total = Held(first.GoodsType());
    EXPECT_EQ(screen.goodsStage.label_money->Text(), Format("{0:n0}", total - first.GoodsValue()));
    screen.OnClick_Tab();  // cuts the reveal short, and the card stays
    game.Steps(60);
    EXPECT_TRUE(first.Active());
    EXPECT_EQ(screen.goodsStage.label_money->Text(), Format("{0:n0}", total));

    ASSERT_TRUE(TapUntil(game, screen, eStep::PlayerCardComeOut));
    ASSERT_TRUE(game.Until([&] { return !screen.IsRevealing(); }));
    const int cardID = screen.Object().GetDown<Control_PlayerCard>()->m_sd_PlayerCard->CardUID;
    EXPECT_TRUE(screen.cardStage.label_slider->Text().starts_with(Format("{0:n0}/", CopiesOf(cardID))));

    ASSERT_TRUE(TapUntil(game, screen, eStep::None));
    EXPECT_EQ(Held(eGoodsType::GOLD), gold);
    EXPECT_EQ(BarText(eGoodsType::GOLD), Format("{0:n0}", gold));
    EXPECT_FALSE(BackKeyManager::Instance()->Dont_Exute());
    EXPECT_TRUE(screen.Object().AllDown<Control_PlayerCard>(true).empty());
    EXPECT_EQ(KXUIManager::Instance()->GetModelessUI().size(), 0u);
}

TEST(RewardSequence, ALegendaryCardCannotBeHurriedAndItsSurplusTurnsIntoShards) {
    TestLobby game;
    const auto rows = TableOf<PlayerCardTable>().Get_CardListByLeague(10, {});
    const int cardID = rows.Find(eCardGrade::Legendary)->back();
    const int fitting = RewardCounts::CreatePlayerReward(cardID, 1000000)->player_exp;
    EXPECT_FALSE(RewardCounts::CreatePlayerReward(cardID, fitting)->over_reward);
    auto package = std::make_shared<PacketData::pd_GetItemResult>();
    package->add_players = {RewardCounts::CreatePlayerReward(cardID, fitting + 3)};
    bool finished = false;
    KXUtil::Play_PurchaseItem(package, {nullptr, "finish", [&] { finished = true; }});

    Reward_Boxes_Temp& screen = AwaitSequence(game);
    ASSERT_TRUE(TapUntil(game, screen, eStep::PlayerLegendCardComeOut));
    screen.OnClick_Tab();
    game.Steps(5);
    EXPECT_TRUE(screen.IsRevealing());
    ASSERT_TRUE(TapUntil(game, screen, eStep::ArrangeGetCard));
    const GoodsCard* shards = screen.overview.grid_total->Object().GetDown<GoodsCard>();
    ASSERT_TRUE(shards);
    EXPECT_EQ(shards->GoodsValue(), 3 * TableOf<EliteShardTable>().Count(eCardGrade::Legendary));
    EXPECT_FALSE(finished);
    ASSERT_TRUE(TapUntil(game, screen, eStep::None));
    EXPECT_TRUE(game.Until([&] { return finished; }));
}

TEST(RewardSequence, TheBackKeyClosesOnlyTheCardInfoAboveIt) {
    TestLobby game;
    OpenLobby(game);
    const auto& cards = Model<PlayersBaseInfo>().mList;
    const auto settled = std::ranges::find_if(cards, [](const auto& card) { return !card->IsEnableLevelUp(); });
    ASSERT_NE(settled, cards.end());
    auto package = std::make_shared<PacketData::pd_GetItemResult>();
    package->add_players = {RewardCounts::CreatePlayerReward((*settled)->m_pd_PlayerData->player_idn, 1)};
    KXUtil::Play_PurchaseItem(package, {});
    Reward_Boxes_Temp& screen = AwaitSequence(game);
    ASSERT_TRUE(TapUntil(game, screen, eStep::ArrangeGetCard));
    game.Steps(30);
    game.Press(*screen.Object().GetDown<Control_PlayerCard>());
    game.Press(*screen.Object().GetDown<Control_SelectPlayerCard>()->m_info);
    ASSERT_TRUE(game.Until(game.Shows<PlayerCardInfo>));
    game.PressBack();
    EXPECT_TRUE(game.Until([&] { return !game.Shows<PlayerCardInfo>(); }));
    game.Steps(2);
    game.PressBack();
    EXPECT_TRUE(screen.IsOpen());
}

TEST(RewardSequence, ACardThatCanBeRaisedLeadsToTheCardMenu) {
    TestLobby game;
    OpenLobby(game);
    const auto& cards = Model<PlayersBaseInfo>().mList;
    const auto ready = std::ranges::find_if(cards, [](const auto& card) { return card->IsEnableLevelUp(); });
    ASSERT_NE(ready, cards.end());
    auto package = std::make_shared<PacketData::pd_GetItemResult>();
    package->add_players = {RewardCounts::CreatePlayerReward((*ready)->m_pd_PlayerData->player_idn, 1)};
    bool finished = false;
    KXUtil::Play_PurchaseItem(package, {nullptr, "finish", [&] { finished = true; }});
    Reward_Boxes_Temp& screen = AwaitSequence(game);
    ASSERT_TRUE(TapUntil(game, screen, eStep::ArrangeGetCard));
    game.Steps(30);
    game.Press(*screen.Object().GetDown<Control_PlayerCard>());
    game.Press(*screen.Object().GetDown<Control_SelectPlayerCard>()->m_levelUp);
    EXPECT_TRUE(game.Until([&] { return finished && game.Shows<CardMenu>(); }));
    EXPECT_FALSE(screen.IsOpen() || BackKeyManager::Instance()->Dont_Exute());
}

TEST(RewardSequence, QuittingInTheMiddleLosesNothing) {
    constexpr int FirstChestsCard = 10029;
    const auto site = std::make_shared<TestSite>();
    int64_t gold = 0;
    {
        TestClient client(site);
        ASSERT_TRUE(client.ReachLobby());
        ASSERT_FALSE(Model<PlayersBaseInfo>().GetPlayerDataByIdn(FirstChestsCard));
        LobbyRewardBox& slot = *SlotIn(eSlotState::Startable);
        slot.BoxOpen_SendtoServer();
        ASSERT_TRUE(client.Until([&] { return slot.State() == eSlotState::Unlocking; }));
        site->server->Pass(TimeSpan::Minutes(1));
        ServerClock::Instance().Fix(site->server->Time());
        client.Press(slot);
        ASSERT_TRUE(TapUntil(client, AwaitSequence(client), eStep::PlayerCardComeOut));
        gold = Held(eGoodsType::GOLD);
    }
    TestClient again(site);
    ASSERT_TRUE(again.ReachLobby());
    EXPECT_TRUE(Model<PlayersBaseInfo>().GetPlayerDataByIdn(FirstChestsCard));
    EXPECT_EQ(BarText(eGoodsType::GOLD), Format("{0:n0}", gold));
    EXPECT_EQ(again.Screen<Lobby>()->m_LobbyRewardBoxes->list_LobbyRewardBox[0]->State(), eSlotState::Empty);
}

// Swaps the first card until no swap is left, then takes the cards.
void SwapAndTake(TestLobby& game, Reward_Boxes_Temp& screen, int swaps) {
    ASSERT_TRUE(TapUntil(game, screen, eStep::ArrangeGetCard_Replace));
    game.Steps(30);
    screen.OnClick_Tab();  // only the button leaves the chest
    Control_PlayerCard& card = *screen.Object().GetDown<Control_PlayerCard>();
    for (; swaps > 0; --swaps) {
        const auto* before = card.m_sd_PlayerCard;
        game.Press(card);
        card.OnClick_PlayerCard();  // ignored while the swap runs
        ASSERT_TRUE(game.Until([&] { return screen.Step() == eStep::ArrangeGetCard_Replace; }));
        EXPECT_NE(card.m_sd_PlayerCard, before);
        EXPECT_EQ(screen.Object().GetDown<Control_ReplaceCard>() != nullptr, swaps > 1);
    }
    const int cardID = card.m_sd_PlayerCard->CardUID, copies = CopiesOf(cardID);
    game.Press(*screen.overview.Go_ButtonSkip);
    ASSERT_TRUE(game.Until([&] { return !screen.IsOpen(); }));
    EXPECT_GT(CopiesOf(cardID), copies);
}

Reward_Boxes_Temp& BuyReplaceChest(TestLobby& game) {
    ChanceRewardPurchase purchase;
    purchase.item_idn = 5;  // the shop's swap chest
    auto chest = std::make_shared<PacketData::pd_GetItemResult>();
    chest->add_chanceReward = Ask(game, purchase).pd_ChanceRewardInfo;
    chest->chestType = chest->add_chanceReward->reward_data->chest_type;
    KXUtil::Play_PurchaseItem(chest, {});
    return AwaitSequence(game);
}

TEST(ReplaceChest, AfterLostAnswersItShowsTheServersCardsAndStillCloses) {
    Collector game([](Server::Call& call) { call.Refund(eGoodsType::GEM, 5000); });
    Reward_Boxes_Temp& screen = BuyReplaceChest(game);
    ASSERT_TRUE(TapUntil(game, screen, eStep::ArrangeGetCard_Replace));
    game.Steps(30);
    Control_PlayerCard& card = *screen.Object().GetDown<Control_PlayerCard>();
    const int first = card.m_sd_PlayerCard->CardUID;
    card.OnClick_PlayerCard();
    game.LoseAnswer();
    ASSERT_EQ(screen.Step(), eStep::ArrangeGetCard_Replace);
    const int swapped = card.m_sd_PlayerCard->CardUID, copies = CopiesOf(swapped);
    EXPECT_NE(swapped, first);

    screen.OnClick_Skip();
    game.LoseAnswer();
    EXPECT_FALSE(screen.IsOpen());
    EXPECT_GT(CopiesOf(swapped), copies);
    EXPECT_EQ(BarText(eGoodsType::GOLD), Format("{0:n0}", game.Stored().goods.Get(eGoodsType::GOLD)));
}

TEST(ReplaceChest, ABoughtOneIsSwappedAndTaken) {
    TestLobby game;
    OpenLobby(game);
    SampleServer().Game().Transact([me = ServerInfo::Instance()->AccountIdx](Server::Transaction& transaction) {
        transaction.Open(me)->Refund(eGoodsType::GEM, 5000);
    });
    SwapAndTake(game, BuyReplaceChest(game), 3);
    EXPECT_TRUE(Ask(game, UnfinishedChanceRewardInfo()).pd_ChanceRewardInfos.empty());
    EXPECT_EQ(BarText(eGoodsType::GOLD), Format("{0:n0}", Held(eGoodsType::GOLD)));
}

TEST(ReplaceChest, TheClubLeaguesRewardIsSwappedAndTaken) {
    TestLobby game;
    SampleWorld::Enter(SampleWorld::Scene::LeagueResult);
    const auto reward = Ask(game, ClubLeagueRewardRequest()).reward;
    Reward_Boxes_Temp& screen = game.Open<Reward_Boxes_Temp>();
    const RoutineHandle shown = engine::Run(screen.IShow(reward));
    SwapAndTake(game, screen, reward->remain_refresh_count);
    EXPECT_TRUE(game.Until([&] { return !shown.Running(); }));
}

}  // namespace
