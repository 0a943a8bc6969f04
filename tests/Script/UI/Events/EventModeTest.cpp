// The event mode's lobby and one of its matches by touches, against the real server.
#include "Script/ClientGameData/EventMode.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/UI/Events/EventModeRules.h"
#include "Script/UI/Events/EventMode_Match.h"
#include "Script/UI/Events/EventMode_Reward.h"
#include "Script/UI/Framework/PopupCenterToast.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/SceneAwning.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/net/MemoryNetwork.h"
#include "engine/ui/Label.h"
#include "tests/Script/UI/Events/EventWays.h"
#include "tests/Script/UI/Versus/TouchPlayer.h"

using namespace EventWays;
using namespace PacketData;
using ClientGameData::GameDataManager;
using ClientGameData::Model;

// The rail has one unit for each reward. Half a unit leads to the first disc, one unit lies
// between neighbours and half a unit follows the last disc.
TEST(EventModeRules, TheRailRunsFromDiscToDisc) {
    pd_EventMode event;
    // Without rewards there is no disc to run to, so the length is zero for any wins.
    EXPECT_EQ(EventModeRules::RailLength(event, 3), 0);
    for (const int wins : {2, 3, 5})
        event.rewards.emplace_back(std::make_shared<pd_EventModeReward>())->condition_count = wins;
    // With discs at 2, 3 and 5 wins, one win is half of the first half unit, 0.25. Four wins are
    // midway between the discs at 1.5 and 2.5, so 2.0. Five wins reach the last disc and fill the
    // rail to 3.0, where more wins leave it.
    for (const auto& [wins, length] :
         {std::pair(0, 0.0f), {1, 0.25f}, {2, 0.5f}, {3, 1.5f}, {4, 2.0f}, {5, 3.0f}, {9, 3.0f}})
        EXPECT_FLOAT_EQ(EventModeRules::RailLength(event, wins), length) << wins;
}

TEST(EventModeScreen, AMatchLeadsFromItBackToIt) {
    constexpr int MatchFrames = 60000;
    Shopper shopper(EventModeDay);
    shopper.Press(*OpenEventMode(shopper).Button_Play);
    shopper.Await<EventMode_Match>();
    TouchPlayer player;
    // The comma lets the player act on each frame before the end screen is looked for; without it
    // the match would go on with nobody touching it.
    ASSERT_TRUE(shopper.Until([&] { return player.Play(), Shopper::Shows<KXUIEndGameManager>(); }, MatchFrames));
    // Taken while the end screen is still up, because the match and its facts are left behind with
    // the exit.
    const pe_GameResult result = IngameUI::Facts().pEndGame->game_result;
    shopper.Steps(30);
    shopper.Press(*Shopper::Screen<KXUIEndGameManager>()->button_exit);

    const EventModeUI& screen = shopper.Await<EventModeUI>();
    const pd_EventModeData stored = Shopper::Stored().events.modes.at(0);
    // The outcome isn't fixed, so the comparison gives the expected count: a win makes it 1 and 0,
    // a loss 0 and 1, and a draw leaves both at 0.
    EXPECT_EQ(stored.success_count, result == pe_GameResult::Win);
    EXPECT_EQ(stored.failed_count, result == pe_GameResult::Lose);
    EXPECT_EQ(screen.Label_WinCount->Text(), std::to_string(stored.success_count));
    EXPECT_EQ(Model<ClientGameData::EventMode>().CurEventModeData()->failed_count, stored.failed_count);
    // The back key is pressed only when the awning is gone, so that it is meant for the event's
    // screen.
    ASSERT_TRUE(shopper.Until([] { return !Shopper::Shows<SceneAwning>(); }));
    shopper.PressBack();
    EXPECT_TRUE(Shopper::Shows<::Lobby>());
}

// As when the device has slept until the server no longer keeps the result for him.
TEST(EventModeScreen, ShowsALossWhoseResultWasMissed) {
    constexpr int MatchFrames = 60000;
    // Two losses are on record, so the one missed below is the third and the last the entry
    // allows.
    Shopper shopper(EventModeDay, PlayEventMode<2, 2>);
    shopper.errorsWanted = true;  // the lost link is logged
    shopper.Press(*OpenEventMode(shopper).Button_Play);
    shopper.Await<EventMode_Match>();
    TouchPlayer player;
    // Plays until the step after EnterReady, so that the link is lost in a running match and not
    // during the search or the entry.
    ASSERT_TRUE(shopper.Until(
        [&] {
            player.Play();
            return Single::GameStep() && Single::GameStep()->GetCurrentStep() > eGameStep::EnterReady;
        },
        MatchFrames));
    // The network goes offline before the link is cut; the other way round the client could
    // connect again at once.
    Shopper::Network().online = false;
    Shopper::Network().Cut();
    // The server counts the loss while the client is away, so it is the stored record that is
    // watched here.
    ASSERT_TRUE(shopper.Until([] { return Shopper::Stored().events.modes.at(0).failed_count == 3; }, MatchFrames));
    // Runs 39600 more frames offline, to outlast the time for which the server keeps the result.
    shopper.Steps(60 * 660);
    Shopper::Network().online = true;
    ASSERT_TRUE(shopper.Until(
        [&] {
            // Confirms whatever message the reconnection brings, as often as one appears, since it
            // would stand in the way to the event's screen.
            if (!Shopper::Message().empty()) PopupManager::Instance()->OnClick_OK();
            return Shopper::Shows<EventModeUI>();
        },
        MatchFrames));
    EXPECT_TRUE(shopper.Until([&] {
        // Looks the screen up anew on each try, so that no pointer to a closed one is used.
        const EventModeUI* screen = Shopper::Shows<EventModeUI>() ? Shopper::Screen<EventModeUI>() : nullptr;
        return screen && screen->Button_Retry->Active() && !screen->Button_Play->Active();
    }));
}

TEST(EventModeScreen, ANewWinOpensItsStepWhenTheRailHasArrived) {
    Shopper shopper(EventModeDay, PlayEventMode<2, 0>);
    const EventModeUI& screen = OpenEventMode(shopper);
    shopper.PressBack();
    // Raises only the client's count from 2 to 3; the server still has two wins. That is enough
    // for the rail's movement, but the reward claimed below must be one that two wins have earned.
    ++Model<ClientGameData::EventMode>().CurEventModeData()->success_count;
    ::Lobby::OpenEventMode();
    // Checked before a frame has run: the step stays closed until the rail reaches it, within 40
    // frames.
    EXPECT_EQ(screen.Steps()[2]->State(), StepState::Normal);
    EXPECT_TRUE(shopper.Until([&] { return screen.Steps()[2]->State() == StepState::Ready; }, 40));

    screen.Steps()[0]->OnClick_GetReward();
    // The second call comes before the first has been answered, and the 500 gold must still arrive
    // once.
    screen.Steps()[0]->OnClick_GetReward();
    shopper.Finish();
    EXPECT_EQ(screen.Steps()[0]->State(), StepState::Taken);
    EXPECT_EQ(Shopper::Stored().goods.Get(eGoodsType::GOLD), Shopper::Gold + 500);
}

TEST(EventModeScreen, ABannedPlayerKeepsTheTeamOut) {
    constexpr int BannedCard = 109;
    Shopper shopper(EventModeDay,
                    [](Server::Call& call) { call.Grant({Server::Item(pe_ItemType::Player, BannedCard)}); });
    const auto card = Model<ClientGameData::PlayersBaseInfo>().GetPlayerDataByIdn(BannedCard);
    // A line-up holds the number of the owned card, not that of the table, so the card is looked
    // up by its table number first. The change is made in the client's model.
    GameDataManager::GetData<ClientGameData::LineUpInfo>()
        ->GetLineup(eLineupType::EventMode_FullCount, true)
        ->slot_player_seqs[0] = card->m_pd_PlayerData->player_seq;
    shopper.Steps(Shopper::SettleFrames);
    const EventModeUI& screen = OpenEventMode(shopper);
    EXPECT_FALSE(screen.Button_Play->Active());
    shopper.Press(*screen.Button_Disable);
    EXPECT_TRUE(screen.Go_GuideBannedPlayer->ActiveSelf());
}

TEST(EventModeScreen, TheServerCanEndTheSearch) {
    Shopper shopper(EventModeDay);
    shopper.Press(*OpenEventMode(shopper).Button_Play);
    shopper.Await<EventMode_Match>();
    // Triggers the client's event directly and runs no frame afterwards, so the search has to
    // close within the call.
    EventManager::Instance().TriggerEvent(OnMatchCancelEvent());
    EXPECT_TRUE(Shopper::Shows<EventModeUI>());
}

TEST(EventModeScreen, ClosesItsEntryAndThenItself) {
    // Entry closes at 23:30 and the event ends at midnight. Starting at 23:15, the steps of 15 and
    // 30 minutes land on these two times.
    Shopper shopper(DateTime::Of(2027, 1, 7, 23, 15));
    const EventModeUI& screen = OpenEventMode(shopper);
    EXPECT_TRUE(screen.Button_Play->Active());
    Shopper::Pass(TimeSpan::Minutes(15));
    shopper.Steps(Shopper::SettleFrames);
    EXPECT_FALSE(screen.Button_Play->Active());
    shopper.Press(*screen.Button_Disable);
    EXPECT_TRUE(Shopper::Shows<PopupCenterToast>());

    Shopper::Pass(TimeSpan::Minutes(30));
    shopper.Steps(Shopper::SettleFrames);
    EXPECT_EQ(screen.m_ends->Label_Time->Text(), KFSLocalization::Get("Event_BoxBoost_Desc_DiscountEnd"));
    EXPECT_EQ(Shopper::Message(), KFSLocalization::Get("Mode_Lobby_Kick_Desc"));
    shopper.Press(*PopupManager::Instance(), "Main");
    EXPECT_TRUE(Shopper::Shows<::Lobby>());
}
