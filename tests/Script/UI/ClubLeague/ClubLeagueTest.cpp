// The club league's screens by touches, against the real server.
#include "server/Leagues/ClubLeague.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/SampleWorld.h"
#include "Script/UI/Club/ClubHead.h"
#include "Script/UI/Club/PopupClubInfo.h"
#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/ClubLeagueBus.h"
#include "Script/UI/ClubLeague/ClubLeagueGameStart.h"
#include "Script/UI/ClubLeague/ClubLeagueInfo.h"
#include "Script/UI/ClubLeague/ClubLeagueMatch.h"
#include "Script/UI/ClubLeague/ClubLeagueResult.h"
#include "Script/UI/ClubLeague/ClubLeagueStadium.h"
#include "Script/UI/ClubLeague/ClubLeagueStart.h"
#include "Script/UI/ClubLeague/ClubLeagueUp.h"
#include "Script/UI/ClubLeague/ClubLeague_Lobby.h"
#include "Script/UI/ClubLeague/ClubTrophyInfoController.h"
#include "Script/UI/ClubLeague/Control_ClubLeagueInfo.h"
#include "Script/UI/ClubLeague/Control_ClubLeagueProgress.h"
#include "Script/UI/ClubLeague/Control_ClubLeagueRanking.h"
#include "Script/UI/ClubLeague/Control_ClubStadiumBase.h"
#include "Script/UI/ClubLeague/Popup_ClubLeagueProgress.h"
#include "Script/UI/ClubLeague/Popup_ClubLeagueRanking.h"
#include "Script/UI/Controls/CardInfo.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager.h"
#include "Script/UI/Options/Popup_UserReport.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Toggle.h"
#include "server/Economy/Cards.h"
#include "tests/Script/UI/Club/ClubPlayer.h"
#include "tests/Script/UI/Versus/TouchPlayer.h"

using namespace ClubTests;
using namespace ClubUI;
using namespace PacketData;
using eState = ClubLeague_Lobby::eState;

namespace {

// Frames stepped around a press so that a screen can finish moving; slower changes take a multiple
// of it.
constexpr int AnimationFrames = 30;

// Waits for the lobby to be open and then for its state. It throws rather than recording a
// failure, so a caller that gets the reference back can rely on the state, and the message gives
// the state it was stuck in.
template<class Game> ClubLeague_Lobby& AwaitState(Player<Game>& player, eState state) {
    auto& lobby = player.template Await<ClubLeague_Lobby>();
    if (!player.Until([&] { return lobby.State() == state; }))
        throw std::runtime_error(Format("The lobby stays in state {0}", static_cast<int>(lobby.State())));
    return lobby;
}

// Steps before the tap let the announcement finish appearing, and steps after it let it leave
// before the caller turns to the screen beneath.
template<class Announcement, class Game> void PassAnnouncement(Player<Game>& player) {
    player.template Await<Announcement>();
    player.Steps(AnimationFrames);
    player.template Tap<Announcement>("Next");
    player.Steps(AnimationFrames);
}

// Presses through the result's stages until the parent of Go_Reward is switched on, three times at
// most. Running out of presses raises nothing here; it shows in what the caller does next.
template<class Game> ClubLeagueResult& SkipToResultsButtons(Player<Game>& player) {
    auto& result = player.template Await<ClubLeagueResult>();
    for (int taps = 0; taps < 3 && !result.Go_Reward->Parent()->ActiveSelf(); ++taps) player.Press(result, "Next");
    player.Steps(AnimationFrames);
    return result;
}

// Taps through the cards until the chest reaches the step where they lie open and can be swapped.
// The limit of 300 keeps a chest that never gets there from looping forever.
template<class Game> Reward_Boxes_Temp& OpenChest(Player<Game>& player) {
    auto& chest = player.template Await<Reward_Boxes_Temp>();
    for (int taps = 0; taps < 300 && chest.Step() != Reward_Boxes_Temp::eStep::ArrangeGetCard_Replace; ++taps)
        player.Press(*chest.Object().Child("Next"));
    player.Steps(AnimationFrames);
    return chest;
}

// A bus counts when it is switched on and its club's name is really visible, so one that is active
// but still nameless is left out.
size_t BusesOnTheRoad(const ClubLeague_Lobby& lobby) {
    return static_cast<size_t>(std::ranges::count_if(lobby.Object().AllDown<ClubLeagueBus>(), [](const auto* bus) {
        return bus->GoBus->Active() && bus->ClubInfo_ClubName->Object().ActiveInTree();
    }));
}

// Runs `edit` in one server transaction on the account of the client that is current now. Other
// accounts and clubs are reached through call.transaction, so changes to them belong to the same
// transaction.
template<class Edit> void OnServer(Server::MemoryServer& server, Edit edit) {
    server.Game().Transact(
        [&, me = ServerInfo::Instance()->AccountIdx](auto& transaction) { edit(*transaction.Open(me)); });
}

// The leader of the sample world's club, who has opened the league's lobby from its home.
struct Visitor : Player<TestLobby> {
    // `prepare` runs after the scene is loaded and before any screen opens, so the screens see its
    // changes from the start. It is a plain function pointer, so a lambda passed here can't
    // capture.
    explicit Visitor(SampleWorld::Scene scene, void (*prepare)() = nullptr) {
        SampleWorld::Enter(scene);
        if (prepare) prepare();
        Open<Club_Main>();
        Tap<ClubInfo>("ButtonClubLeague");
    }
};

struct Contestant : Visitor {  // on the first match day
    // The base is built first, so the player can already be used to set the reference. The comma
    // passes the announcement before the lobby is awaited in Start.
    Contestant()
        : Visitor(SampleWorld::Scene::Club),
          lobby((PassAnnouncement<ClubLeagueGameStart>(*this), AwaitState(*this, eState::Start))) {}
    ClubLeague_Lobby& lobby;
};

// ---- the steps of one player's week

void FoundAndFillAClub(NewPlayer& player) {
    // Pass takes a span, so the wanted date is given as its distance from the server's clock. A
    // fixed Monday lets the later steps count on the days of the week.
    player.Pass(player.server, DateTime::Of(2026, 12, 21, 9) - player.server.Time());  // Monday
    player.FoundClub("Teapots");
    player.Tap<ClubInfo>("ButtonClubLeague");
    PassAnnouncement<ClubLeagueStart>(player);
    // The founder is still the club's single member, so this entry has to be refused with the
    // message about ten.
    player.Press(*AwaitState(player, eState::Ready).Button_Enter);
    EXPECT_EQ(player.TakeToast(), Extensions::Get(eString::Club_League_Lobby_Enter_Msg_10));
    player.PressBack();
    Club_Main& home = player.Await<Club_Main>();
    player.Press(*home.m_ToggleApply);
    // Nine accepted applicants and the founder make the ten members an entry needs. Eleven minutes
    // pass on the server before each one is accepted.
    for (int applicant = 0; applicant < 9; ++applicant) {
        player.Pass(player.server, TimeSpan::Minutes(11));
        player.Press(*home.m_GridApply, "Accept");
    }
}

// Plays no match on the client: the server begins one and counts it as won. Begin fills `match`,
// which Count then reads, so the order matters. The signature lets it be handed straight to
// OnServer.
void WinAMatch(Server::Call& call) {
    Server::RunningMatch match;
    Server::BeginClubLeagueMatch(call, match);
    Server::CountClubLeagueMatch(call, match, pe_GameResult::Win);
}

// The account is copied out, so the checks run after the transaction has ended. An empty reward
// list means the reward was taken, and the client's cards must then equal the stored ones.
void ExpectTheServersCardsAndNoReward(NewPlayer& player) {
    Server::Account stored;
    OnServer(player.server, [&](Server::Call& call) { stored = call.account; });
    EXPECT_TRUE(stored.club.leagueRewards.empty());
    player.ExpectCards(stored);
}

void EnterTheLeague(NewPlayer& player) {
    player.Tap<ClubInfo>("ButtonClubLeague");
    player.Press(*AwaitState(player, eState::Ready).Button_Enter);
    const auto& lobby = AwaitState(player, eState::Enter);
    // Right after the entry the club's own bus is the one on the road; once play opens, there must
    // be one for each club of the group.
    EXPECT_TRUE(player.Until([&] { return BusesOnTheRoad(lobby) == 1; }));
    player.Pass(player.server, TimeSpan::Days(2));
    PassAnnouncement<ClubLeagueGameStart>(player);
    AwaitState(player, eState::Start);
    EXPECT_TRUE(player.Until([&] { return BusesOnTheRoad(lobby) == League().List_LeagueGroupInfo.size(); }));
}

void PlayTheDaysMatch(NewPlayer& player) {
    player.Press(*player.Await<ClubLeague_Lobby>().Button_Play);
    TouchPlayer touches;
    // The comma lets the player touch on each frame before asking whether the end screen is up.
    ASSERT_TRUE(player.Until([&] { return touches.Play(), TestClient::Shows<KXUIEndGameManager>(); }, 60000));
    player.Steps(AnimationFrames);
    auto& report = player.Open<Popup_UserReport>();
    report.Set(Popup_UserReport::eCategory::Player, {77, "Marlo", "", "", "", ""}, true);
    player.Press(*report.reasons[0]);
    player.Press(*report.send);
    player.Press(*player.Screen<KXUIEndGameManager>()->button_exit);
    ASSERT_TRUE(player.UntilLobby());
    // The report was sent from the match's end screen; by the time the lobby is back, nothing may
    // be waiting under this key.
    EXPECT_FALSE(
        PlayerPrefsInfo::GetInfoAccountIdx<Tcp::Session::Game::C2S_ReportNotice>(Popup_UserReport::WaitingKey));
    const auto& lobby = AwaitState(player, eState::Ing);
    // The day's one match is used up, so pressing play again must bring the toast for today
    // instead of a search.
    EXPECT_EQ(lobby.Label_PlayCount->Text(), "0/1");
    player.Press(*lobby.Button_Play);
    EXPECT_EQ(player.TakeToast(), Extensions::Get(eString::Club_League_Lobby_PLAY_BT_Msg_Today));
    player.Press(*lobby.Button_ClubProgress);
    EXPECT_EQ(player.Await<Popup_ClubLeagueProgress>().Control_ClubLeagueProgressMy->Label_PlayCount->Text(), "1");
    player.PressBack();

    // `lobby` is still the same screen, so the new day's match has to appear on it without another
    // visit.
    player.Pass(player.server, TimeSpan::Days(1));
    EXPECT_EQ(lobby.Label_PlayCount->Text(), "1/1");
    OnServer(player.server, WinAMatch);  // so that he has a swap however the first match went
}

// Adds up cards, not slots: two slots of one grade with 2 and 3 cards give 5. A grade that isn't
// in the reward reads as 0 through operator[].
std::map<eCardGrade, int> CardsByGrade(const Server::LeagueReward& reward) {
    std::map<eCardGrade, int> cards;
    for (const auto& slot : reward.content->reward_players)
        cards[Server::CardRow(slot->player_idn).CardGrade] += slot->player_count;
    return cards;
}

void SeeTheResultAndTakeTheReward(NewPlayer& player) {
    // A week after the Monday on which the club was founded; the result is expected to open by
    // itself.
    player.Pass(player.server, DateTime::Of(2026, 12, 28, 1) - player.server.Time());
    player.Await<ClubLeagueResult>();
    const auto reward = PendingReward();
    const int swaps = std::exchange(reward->remain_refresh_count, 0);  // as if he had used them on an earlier visit
    const auto& result = SkipToResultsButtons(player);
    // Put back before the chest opens, because the swap further down needs one.
    reward->remain_refresh_count = swaps;
    Server::LeagueReward due;
    int trophies = 0;
    // What the server holds is the measure for the labels below; at(0) throws if no reward is
    // waiting.
    OnServer(player.server, [&](Server::Call& call) {
        due = call.account.club.leagueRewards.at(0);
        trophies = call.transaction.OpenClub(due.club)->club.info.clubleague_trophy;
    });
    // The player's own row is told apart by its visible Go_MyBG, not by its place in the list.
    const auto own = *std::find_if(result.ListRankInfo.begin(), result.ListRankInfo.end(),
                                   [](const auto& row) { return row->Go_MyBG->ActiveInTree(); });
    EXPECT_EQ(own->Sprite_Rank->sprite, ClubLeagueRules::RankSprite(due.rank));
    EXPECT_EQ(own->Label_LeaguePoint->Text(), std::to_string(trophies));  // the club began with none
    EXPECT_EQ(result.Label_MyWinCount->Text(), std::to_string(due.wins));
    // The trophy label counts up, so it is read after the animation has stopped.
    EXPECT_TRUE(player.Until([&] { return !result.ClubTrophyInfoController->IsPlaying(); }));
    EXPECT_EQ(result.ClubTrophyInfoController->label_value->Text(), std::to_string(trophies));

    // This control is borrowed from a pool and goes back with ReturnPool once its count is
    // checked.
    auto& preview = *Control_Base::Get<Control_ClubLeagueReward>(&result.Object());
    preview.Set(due.clubLeague, due.rank);
    EXPECT_EQ(preview.CardInfo_Common->m_count->Text(), std::to_string(CardsByGrade(due)[eCardGrade::Common]));
    preview.ReturnPool();

    player.Press(*result.Button_Reward);
    const auto& chest = OpenChest(player);
    const auto& firstCard = *chest.overview.grid_total->Object().GetDown<Control_PlayerCard>();
    // Noted before the press, since the same card object shows another card after the swap.
    const int swappedOut = firstCard.m_sd_PlayerCard->CardUID;
    player.Press(firstCard);
    player.Steps(3 * AnimationFrames);
    // Read again, because `due` is a copy from before the swap. The first card on screen stands
    // for the first slot of the reward.
    OnServer(player.server, [&](Server::Call& call) { due = call.account.club.leagueRewards.at(0); });
    EXPECT_NE(due.content->reward_players.at(0)->player_idn, swappedOut);
    player.Press(chest, "Keep");
    player.Until([&] { return chest.Step() != Reward_Boxes_Temp::eStep::ConfirmReplaceCard; });
    for (int taps = 0; taps < 30 && chest.IsOpen(); ++taps) player.Press(*chest.Object().Child("Next"));

    PassAnnouncement<ClubLeagueStart>(player);
    EXPECT_EQ(AwaitState(player, eState::Ready).Label_LeaguePoint->Text(), std::to_string(trophies));
    ExpectTheServersCardsAndNoReward(player);
}

}  // namespace

TEST(ClubLeagueWeek, OnePlayerFoundsAClubPlaysItsLeagueAndTakesTheReward) {
    NewPlayer player;
    ASSERT_TRUE(player.ReachLobby());
    // Each step starts where the one before it ended, so the order is fixed. An ASSERT inside a
    // step leaves just that step; ASSERT_NO_FATAL_FAILURE makes it end the whole test.
    for (const auto step : {FoundAndFillAClub, EnterTheLeague, PlayTheDaysMatch, SeeTheResultAndTakeTheReward})
        ASSERT_NO_FATAL_FAILURE(step(player));
    player.PressBack();
    player.Await<Club_Main>();
    player.PressBack();
    player.Await<Lobby>();
}

TEST(ClubLeagueWeek, TheChestOutlastsLostAnswers) {
    NewPlayer player;
    ASSERT_TRUE(player.ReachLobby());
    for (const auto step : {FoundAndFillAClub, EnterTheLeague}) ASSERT_NO_FATAL_FAILURE(step(player));
    // One win put straight on the server stands in for the match played by touches, and gives him
    // the swap used below.
    OnServer(player.server, WinAMatch);
    player.Pass(player.server, DateTime::Of(2026, 12, 28, 1) - player.server.Time());
    player.Press(*SkipToResultsButtons(player).Button_Reward);
    auto& chest = OpenChest(player);
    auto& card = *chest.overview.grid_total->Object().GetDown<Control_PlayerCard>();
    const int swappedOut = card.m_sd_PlayerCard->CardUID;
    // The handler is called directly and its answer is lost at once. The chest must still end up
    // on the replace step with a different card, and closing it below must survive the same loss.
    card.OnClick_PlayerCard();
    player.LoseAnswer();
    ASSERT_EQ(chest.Step(), Reward_Boxes_Temp::eStep::ArrangeGetCard_Replace);
    EXPECT_NE(card.m_sd_PlayerCard->CardUID, swappedOut);

    chest.OnClick_Skip();
    player.LoseAnswer();
    EXPECT_FALSE(chest.IsOpen());
    PassAnnouncement<ClubLeagueStart>(player);
    AwaitState(player, eState::Ready);
    ExpectTheServersCardsAndNoReward(player);
}

TEST(ClubLeagueScreens, APromotionFollowsTheChestAndIsShownOnce) {
    // One swap is taken off before the screens open: the label falls from 4 to x3 while the wins
    // stay at 4.
    Visitor player(SampleWorld::Scene::LeagueResult, [] { --PendingReward()->remain_refresh_count; });
    const auto& result = SkipToResultsButtons(player);
    EXPECT_EQ(result.Label_MyWinCount->Text(), "4");  // he won them all, whatever he has swapped
    EXPECT_EQ(result.Label_ChangeCount->Text(), "x3");
    player.Press(*result.Button_Reward);
    const auto& chest = OpenChest(player);
    player.Press(chest, "Keep");
    for (int taps = 0; taps < 30 && chest.IsOpen(); ++taps) player.Press(*chest.Object().Child("Next"));
    const auto& promotion = player.Await<ClubLeagueUp>();
    // Kept to compare addresses: the lobby must later hold this very stadium object, not a new one
    // for the same league.
    const auto* stadium = promotion.Object().GetDown<Control_ClubStadiumBase>();
    // Back must not close the promotion, since its OK is still tapped afterwards.
    player.PressBack();
    player.Tap<ClubLeagueUp>("OK");
    PassAnnouncement<ClubLeagueStart>(player);
    const auto& lobby = AwaitState(player, eState::Ready);
    EXPECT_EQ(lobby.Object().GetDown<Control_ClubStadiumBase>(), stadium);
    player.PressBack();
    player.Tap<ClubInfo>("ButtonClubLeague");
    AwaitState(player, eState::Ready);
}

TEST(ClubLeagueScreens, TheLobbyFollowsTheWeekAndWaitsForAnOpenAnnouncement) {
    Visitor player(SampleWorld::Scene::Club);
    player.Await<ClubLeagueGameStart>();
    // Time moves past the end of play while the announcement is still open. It has to wait for its
    // tap, and the lobby beneath must then show the later state.
    player.Pass(SampleServer(), League().RemainTime_NextState() + TimeSpan::Minutes(40));
    PassAnnouncement<ClubLeagueGameStart>(player);
    const auto& lobby = AwaitState(player, eState::EndAdjustment);
    EXPECT_TRUE(lobby.Go_FinishPlay->ActiveInTree());
    player.Press(lobby, "Ranking");
    EXPECT_TRUE(
        player.TakeToast().starts_with(Extensions::Get(eString::Club_League_Lobby_Enter_Msg_Ranking_Calculate)));

    player.Pass(SampleServer(), TimeSpan::Hours(1));
    const auto& result = SkipToResultsButtons(player);
    EXPECT_TRUE(result.Label_WarnningReward->ActiveInTree());  // he has not played
    player.Press(*result.Button_Confirm);
    // The promotion appears just when the club's league now ranks above the one its former
    // trophies gave, so the test works out which case it has.
    if (OwnLeague().ClubLeagueUIDN > LeagueOf(OwnClub().pre_clubleague_trophy).ClubLeagueUIDN)
        player.Tap<ClubLeagueUp>("OK");
    PassAnnouncement<ClubLeagueStart>(player);
    AwaitState(player, eState::Ready);
    // A new week has begun and the club hasn't entered it, so the road is empty; two days later
    // the same lobby must say NoJoin.
    EXPECT_EQ(BusesOnTheRoad(lobby), 0u);
    EXPECT_TRUE(lobby.Object().GetDown<Control_ClubStadiumBase>());
    player.Pass(SampleServer(), TimeSpan::Days(2));
    AwaitState(player, eState::NoJoin);
}

TEST(ClubLeagueScreens, BusesAndRowsOpenCardsAndProfiles) {
    Contestant player;
    ASSERT_TRUE(player.Until([&] { return BusesOnTheRoad(player.lobby) == League().List_LeagueGroupInfo.size(); }));
    const auto shownClub = [&] { return player.Await<PopupClubInfo>().m_Head->m_ClubName->Label_ClubName->Text(); };
    for (const ClubLeagueBus* bus : player.lobby.Object().AllDown<ClubLeagueBus>()) {
        // Buses that are switched off have no club to open.
        if (!bus->GoBus->Active()) continue;
        player.Press(*bus, "Board");
        EXPECT_EQ(shownClub(), bus->ClubInfo_ClubName->Label_ClubName->Text());
        player.PressBack();
    }
    player.Press(player.lobby, "Ranking");
    // Find without a condition takes the first row, which is why the front of the ranking is
    // expected.
    player.Press(player.Find<Control_ClubLeagueRanking>(*player.Await<Popup_ClubLeagueRanking>().mListRanking));
    EXPECT_EQ(shownClub(), League().List_ClubLeagueRanking.front()->club_name);
    player.PressBack();
    player.PressBack();
    player.Press(*player.lobby.Button_ClubProgress);
    player.Press(player.Find<Control_ClubLeagueProgress>(*player.Await<Popup_ClubLeagueProgress>().Grid_List));
    player.Await<Profile_Common>();
}

TEST(ClubLeagueScreens, PanelsCloseAtTheNextPressAndFarLeaguesHoldNothing) {
    Contestant player;
    const auto& lobby = player.lobby;
    player.Press(*lobby.Button_RewardRankInfo);
    EXPECT_EQ(lobby.Grid_ClubLeagueRankReward->AllDown<Control_ClubLeagueReward>().size(), 4u);
    Press(*lobby.Button_Play);  // lands on the panel's shield
    player.Steps(TestLobby::SettleFrames);
    // The press must do no more than close the panel: the lobby stays, and the panel's button
    // works again. The rows have left the grid as well.
    EXPECT_TRUE(lobby.Active() && !lobby.Go_RewardRankInfo->ActiveSelf() && lobby.Button_RewardRankInfo->Enabled());
    EXPECT_TRUE(lobby.Grid_ClubLeagueRankReward->AllDown<Control_ClubLeagueReward>(true).empty());

    player.Press(lobby, "Park");
    const auto& leagues = player.Await<ClubLeagueInfo>();
    player.Steps(3 * AnimationFrames);
    const auto stadiums = leagues.Object().AllDown<Control_ClubStadiumBase>();
    // Stadiums are held for a few leagues near the one in view, at most three, and the player's
    // own league must be among them.
    ASSERT_TRUE(!stadiums.empty() && stadiums.size() <= 3) << stadiums.size();
    EXPECT_TRUE(std::ranges::any_of(stadiums, [](const auto* stadium) {
        return stadium->Object().template GetUp<Control_ClubLeagueInfo>()->mClubLeagueData == &OwnLeague();
    }));
    player.PressBack();
    // Start is shown on the first visit of the play days; coming back finds Ing.
    AwaitState(player, eState::Ing);
}

TEST(ClubLeagueScreens, ASearchCanceledAtAnyStepLeavesTheQueue) {
    Contestant player;
    // The waits put the cancel at different points of the search, from the very frame the screen
    // appears to well after it.
    for (const int frames : {0, 1, 2, 3, 20}) {
        player.lobby.OnClick_Play();
        ASSERT_TRUE(player.Until(TestLobby::Shows<ClubLeagueMatch>));
        player.Steps(frames);
        player.Screen<ClubLeagueMatch>()->OnClick_Cancel();
        AwaitState(player, eState::Ing);
    }
    player.Steps(1200);  // longer than the server lets a lone player wait
    // Still being allowed to play shows that no canceled search was turned into a match behind the
    // player's back.
    OnServer(SampleServer(), [](Server::Call& call) { EXPECT_TRUE(Server::MayPlayClubLeague(call)); });
}

TEST(ClubLeagueScreens, AMemberWhoJoinedAfterPlayHadOpenedOnlyWatches) {
    // The joining time is set to now, which in this scene is after play has opened.
    Visitor player(SampleWorld::Scene::Club,
                   [] { Joined().MyClubMemberInfo()->club_joined_at = ServerInfo::ServerTime(); });
    EXPECT_TRUE(player.Await<ClubLeagueGameStart>().Object().Below("Newcomer")->ActiveInTree());
    PassAnnouncement<ClubLeagueGameStart>(player);
    const auto& lobby = AwaitState(player, eState::Start);
    EXPECT_TRUE(lobby.Go_NewUser->ActiveInTree());
    // The || under EXPECT_FALSE demands that both are off.
    EXPECT_FALSE(lobby.Button_Play->Active() || lobby.Button_ClubProgress->Enabled());
}

TEST(ClubLeagueScreens, TheOpeningOfEntriesAsksNoClubThatHasEntered) {
    for (const bool hasEntered : {false, true}) {
        // The entry is sent in `prepare`, so the club has already entered when the announcement
        // opens. The + turns the lambda into a function pointer, which the conditional needs
        // beside nullptr.
        Visitor player(SampleWorld::Scene::LeagueEntry,
                       hasEntered ? +[] { ServerInfo::C2S_Send(Tcp::Session::Game::ClubLeagueReserve()); } : nullptr);
        const SceneObject& opening = player.Await<ClubLeagueStart>().Object();
        EXPECT_EQ(opening.Below("Entered")->ActiveInTree(), hasEntered);
        EXPECT_EQ(opening.Below("Lines")->ActiveInTree(), !hasEntered);
    }
}

TEST(ClubLeagueScreens, TheSecondOfficerToEnterIsToldAndSeesTheClubEntered) {
    Visitor player(SampleWorld::Scene::LeagueEntry);
    PassAnnouncement<ClubLeagueStart>(player);
    ServerInfo::C2S_Send(Tcp::Session::Game::ClubLeagueReserve());  // of which this lobby hears nothing
    // The lobby still offers the entry, but the server already has it: the player gets the toast
    // and the lobby moves on to Enter. The next visit shows Wait, as Enter has been seen.
    player.Press(*AwaitState(player, eState::Ready).Button_Enter);
    EXPECT_EQ(player.TakeToast(), Extensions::Get(eString::Club_League_Lobby_Ready_BT_Another_Msg));
    AwaitState(player, eState::Enter);
    player.PressBack();
    player.Tap<ClubInfo>("ButtonClubLeague");
    AwaitState(player, eState::Wait);
}

TEST(ClubLeagueScreens, AnotherOfficersEntryShowsAtTheNextVisitAndWhenTheEntriesClose) {
    for (const bool stays : {false, true}) {
        Visitor player(SampleWorld::Scene::LeagueEntry);
        PassAnnouncement<ClubLeagueStart>(player);
        AwaitState(player, eState::Ready);
        ServerInfo::C2S_Send(Tcp::Session::Game::ClubLeagueReserve());  // of which this lobby hears nothing
        player.Steps(TestLobby::SettleFrames);
        if (stays) {
            // One second past the change of state is enough to close the entries. A lobby left
            // open goes to WaitStart, while a new visit during the entries finds Enter.
            player.Pass(SampleServer(), League().RemainTime_NextState() + TimeSpan::Seconds(1));
        } else {
            player.PressBack();
            player.Tap<ClubInfo>("ButtonClubLeague");
        }
        AwaitState(player, stays ? eState::WaitStart : eState::Enter);
    }
}

TEST(ClubLeagueScreens, AFormerMemberAndADisbandedClubAreToldAsSuch) {
    Contestant player;
    // Set inside the first transaction and used by the later ones to find the same account.
    int64_t leaver = 0;
    OnServer(SampleServer(), [&](Server::Call& call) {
        Server::ClubCall& own = *call.transaction.OpenClub(call.account.club.idx);
        Server::Call& member = *call.transaction.Open(leaver = own.club.People().back());
        // He wins before he is removed, so the progress list must keep a row for him with the role
        // of one who left and his 1 point.
        WinAMatch(member);
        own.Remove(member);
    });
    player.Press(*player.lobby.Button_ClubProgress);
    player.Find<Control_ClubLeagueProgress>(*player.Await<Popup_ClubLeagueProgress>().Grid_List, [](const auto& row) {
        return row.Label_Role->Text() == Extensions::Get(eString::Club_List_Chat_Dropout_Desc) &&
               row.Label_VictoryPoint->Text() == "1";
    });
    player.PressBack();

    OnServer(SampleServer(), [&](Server::Call& call) {
        // The leaver gets a club of his own, built from the old club's info, so that the ranking
        // has a club that can vanish.
        Server::ClubCall::Found(*call.transaction.Open(leaver),
                                call.transaction.OpenClub(call.account.club.idx)->club.info);
    });
    player.Press(player.lobby, "Ranking");
    KeyedList& clubs = *player.Await<Popup_ClubLeagueRanking>().mListRanking;
    // Done while the ranking is open: its list still names the club after its founder, and with
    // him the club, is gone.
    OnServer(SampleServer(), [&](Server::Call& call) {
        Server::Call& founder = *call.transaction.Open(leaver);
        call.transaction.OpenClub(founder.account.club.idx)->Remove(founder);
    });
    // The new club is expected last, so the list is scrolled to the end before its row is asked
    // for.
    clubs.ScrollToEnd();
    player.Steps(AnimationFrames);
    player.Press(*clubs.RowOf<Control_ClubLeagueRanking>(League().List_ClubLeagueRanking.back()));
    EXPECT_EQ(player.TakeToast(), Extensions::Get(eString::Club_League_Result_Rank_List_Notice_Disband));
}

TEST(ClubLeagueScreens, APauseEndsOnlyASearchThatIsNotYetAccepted) {
    Contestant player;
    for (const bool isAccepted : {false, true}) {
        player.lobby.OnClick_Play();
        ASSERT_TRUE(player.Until(TestLobby::Shows<ClubLeagueMatch>));
        auto& search = *player.Screen<ClubLeagueMatch>();
        // Both cases share the Match step; whether Cancel is enabled tells them apart. The
        // unaccepted search comes first and is ended by the pause, so the second round starts a
        // fresh one.
        ASSERT_TRUE(player.Until([&] {
            return search.matchFlag == SearchScreen::eMatchStep::Match && search.btn_Cancel->Enabled() == isAccepted;
        }));
        search.OnAppPause(true);
        player.Steps(TestLobby::SettleFrames);
        EXPECT_EQ(search.IsOpen(), isAccepted);
    }
}

TEST(ClubLeagueScreens, ARemovedMemberLandsOnTheListOfClubs) {
    Visitor player(SampleWorld::Scene::Club);
    player.Await<ClubLeagueGameStart>();
    // The removal arrives while the announcement is open, so that has to go too, along with the
    // club's screens.
    HaveThePlayerRemoved();
    player.Await<Club_Recommand>();
    EXPECT_FALSE(TestLobby::Shows<ClubLeagueGameStart>());
}
