// A new player's way from an empty folder to his first real match, by touches, against the real server.
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/OwnedCardStats.h"
#include "Script/ClientGameData/PlayerInfo.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Presentation/Look/TeamLook.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"
#include "Script/Records/Account.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Cards/CardMenu.h"
#include "Script/UI/Cards/PlayerCardInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/Control_SelectPlayerCard.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Kit/Spotlight.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Search/PvP_Match.h"
#include "Script/UI/Tutorial/LobbyTutorial.h"
#include "engine/scene/Loop.h"
#include "tests/Script/UI/Client.h"
#include "tests/Script/UI/Tutorial/Pupil.h"
#include "tests/Script/UI/Versus/TouchPlayer.h"

using namespace ClientGameData;
using enum eTutorialStep;

namespace {

// The chest's card is taken from the tutorial's own constant, so the test follows when the lesson
// changes its card.
constexpr int NewCard = LobbyTutorial::Cards_01_select_PlayerCardID_collect, RaisedCard = 106;

// The site holds the server, so clients built one after another on the same site find the same
// account. A fresh site means an empty server.
std::shared_ptr<TestSite> NewPlayersSite() {
    auto site = std::make_shared<TestSite>();
    site->playsTutorial = true;
    return site;
}

// A client whose calendar runs with its frames, so that the chest unlocks.
struct Newcomer : TestClient {
    // On each pass of the input, the server's clock moves on by one tick and the client's is then
    // fixed to it, so the two can't drift apart. The lambda reads the base's site, because given
    // has already been moved away.
    explicit Newcomer(std::shared_ptr<TestSite> given) : TestClient(std::move(given)) {
        TheLoop().input.Add({nullptr, "PassTime", [server = site->server.get()] {
                                 server->Pass(TimeSpan::Seconds(Clock::TickLength));
                                 ServerClock::Instance().Fix(server->Time());
                             }});
    }

    bool WinTheTutorialMatch() {
        // The order matters: each part needs the state that the one before it left, and the first
        // failure ends the chain.
        return ReachTutorial() && Pupil(*this).PlayToTheEnd() && Until([] { return Shows<LobbyTutorial>(); });
    }

    // Touches what the lobby tutorial offers, every few frames, until it has come to that step or has closed.
    bool Follow(eTutorialStep until = a99_iT_skip) {
        // At most 200 rounds of 15 frames, so a tutorial that stands still fails after 3000 frames
        // instead of hanging.
        constexpr int MostTouches = 200, FramesBetween = 15;
        for (int i = 0; i < MostTouches; ++i) {
            Steps(FramesBetween);
            const LobbyTutorial* tutorial = Screen<LobbyTutorial>();
            // Steps are compared by order, so one that was passed between two looks counts as
            // reached. A closed tutorial counts as well, which is how the default runs to the very
            // end.
            if (!tutorial || tutorial->Step() >= until) return true;
            const SceneObject& offered =
                tutorial->page->ActiveSelf() ? *tutorial->page : tutorial->m_goBlockTouch->inside->Object();
            // What can't be reached yet, for instance while something still covers it, is left
            // alone and tried again in the next round.
            if (Reach(offered)) Press(offered);
        }
        return false;
    }

    void CancelTheSearch() {
        // The back key is pressed only after the search screen has opened and settled, so that it
        // is this screen that hears it.
        ASSERT_TRUE(Until([] { return Shows<PvP_Match>(); }));
        Steps(SettleFrames);
        PressBack();
    }
};

PlayersBaseInfo::Card Owned(int card) { return Model<PlayersBaseInfo>().GetPlayerDataByIdn(card); }
// Serves to check the sample cards against the lesson, which takes the weakest outfielder out of
// the line-up.
float Strength(int card) {  // the five values that the line-up shows, at the card's own level
    const auto stats = CalcStatPlayer(*Owned(card)->m_pd_PlayerData);
    return stats.Power + stats.Contact + stats.RunSpeed + stats.Throwing + stats.Defend;
}
bool PlaysTheNewCard() { return Model<LineUpInfo>().IsContainLineupByIdn(PacketData::eLineupType::League1, NewCard); }

// These are kept out of the noted sequence, which is to hold only the screens that the player
// walks through.
bool IsBarOrEffect(std::string_view screen) {
    return screen == "MoneyUI" || screen == "PlayerLvInfoUI" || screen.ends_with("EffectController");
}

// A failed ASSERT leaves only this function, so the test that called it goes on to its own checks.
void RaiseACard(Newcomer& player) {
    player.Press(*LobbyUISet::InFront()->cardsDoor);
    ASSERT_TRUE(player.Until([] { return Newcomer::Shows<CardMenu>(); }));
    player.Steps(30);
    CardMenu& menu = *player.Screen<CardMenu>();
    player.Press(*menu.FindCard(RaisedCard));
    player.Steps(30);
    player.Press(*menu.SelectionMenu()->m_levelUp);
    ASSERT_TRUE(player.Until([] { return Newcomer::Shows<PlayerCardInfo>(); }));
    player.Steps(30);
    player.Press(*player.Screen<PlayerCardInfo>()->button_lvupback);
    // The level is awaited in the client's model before leaving, since the press only starts the
    // request.
    ASSERT_TRUE(player.Until([] { return Owned(RaisedCard)->m_pd_PlayerData->player_level == 2; }));
    // The comma presses back at each check and then looks for the lobby, so the number of screens
    // in between needn't be known.
    ASSERT_TRUE(player.Until([&] { return player.PressBack(), Lobby::InFront() != nullptr; }));
}

TEST(Newcomer, LearnsOpensHisChestPlaysAndComesBackTomorrow) {
    const auto site = NewPlayersSite();
    int64_t account = 0;
    {
        Newcomer player(site);
        std::string screens;
        // The event brings only a type, so its name is looked up among the known UI classes. Each
        // screen is added with a blank after it, which is why the expected text ends with one.
        const auto note = [&](std::type_index screen) {
            for (const UIClass* known : UIClass::All())
                if (std::type_index(known->type) == screen && !IsBarOrEffect(FullName(known->type)))
                    screens += FullName(known->type) + " ";
        };
        // Main screens and modeless ones are announced by different events, and both go into the
        // same text in the order they open. Closings of modeless screens are ignored.
        KXUIManager::Instance()->OnChangeMainUI.Add({nullptr, "note", note});
        KXUIManager::Instance()->OnEnableModeless.Add(
            {nullptr, "note", [&](std::type_index screen, bool opened) { opened ? note(screen) : void(); }});

        ASSERT_TRUE(player.WinTheTutorialMatch());
        account = Single::Login()->AccountIdx;
        ASSERT_TRUE(player.Follow());
        // Guards the sample data: the lesson's card must be weaker than each of these three, or
        // the tutorial would take out the wrong player.
        for (int outfielder : {112, 114, NewCard})  // the lesson takes out the weakest one
            EXPECT_LT(Strength(LobbyTutorial::Cards_01_select_PlayerCardID_lineup), Strength(outfielder));
        TouchPlayer thumbs;
        // The condition plays the match itself, with one call for each check, until the end screen
        // shows.
        ASSERT_TRUE(player.Until([&] { return thumbs.Play(), player.Shows<KXUIEndGameManager>(); }, 60000));

        // The new card must be in the team that really plays, not just in the stored line-up.
        EXPECT_TRUE(Single::TeamUser()->GetAll_ActorToPlayerSeq(Owned(NewCard)->m_pd_PlayerData->player_seq));
        EXPECT_NE(LookOfTeam(*Single::TeamUser()).colour, LookOfTeam(*Single::TeamOpponent()).colour);
        // The tutorial's limits mustn't carry over into the real match: bunting is allowed and
        // neither of these tutorial states is on.
        EXPECT_TRUE(IngameUI::Port().IsAllowed(eCtrlOrder::Bunt));
        EXPECT_FALSE(Single::InGameTutorial()->IsAnyCtrlState(
            {KXInGameTutorialKXT::CentrePitches, KXInGameTutorialKXT::SecondBatter}));
        player.Steps(30);
        const auto& events = Platform::AnalyticsSink::Instance().Entries();
        EXPECT_TRUE(std::ranges::any_of(events, [](const auto& event) { return event.name == "Play_01_end"; }));
        player.Press(*player.Screen<KXUIEndGameManager>()->button_exit);
        ASSERT_TRUE(player.UntilLobby());
        RaiseACard(player);

        // The whole way has to run on the account made at the start, without a second login
        // creating another.
        EXPECT_EQ(Single::Login()->AccountIdx, account);
        EXPECT_EQ(screens, "LoginUI LoadingUI Lobby LobbyTutorial Reward_Boxes_Temp CardMenu Lobby PvP_Match LoadingUI "
                           "Lobby CardMenu PlayerCardInfo Lobby ");
    }
    // Only the server's time moves here, as the first client is already gone. The next one starts
    // with nothing but what the server has stored, so the checks below prove that line-up and
    // level were saved.
    site->server->Pass(TimeSpan::Hours(20));
    Newcomer again(site);
    ASSERT_TRUE(again.UntilLobby());
    EXPECT_EQ(Single::Login()->AccountIdx, account);
    EXPECT_TRUE(PlaysTheNewCard());
    EXPECT_EQ(Owned(RaisedCard)->m_pd_PlayerData->player_level, 2);
}

// The restarts build a new client on the same server, the later one after an hour. With LostAnswer
// the request is sent, but the connection is cut while the answer is still on its way.
enum class Way { Restart, RestartLater, BackKey, Skip, LostAnswer };

TEST(Newcomer, HoweverHeLeavesTheLobbyTutorialTheLobbyWorksAfterwards) {
    constexpr std::pair<eTutorialStep, Way> Cases[] = {
        {a02_oT_boxstart, Way::Restart},          {a04_oT_boxopen, Way::Restart},
        {a04_oT_boxopen, Way::RestartLater},      {a06_oT_reward, Way::Restart},
        {a15_CardSelectintoLineup, Way::Restart}, {a18_Play_01_start, Way::Restart},
        {a13_CardSelect, Way::BackKey},           {a10_TalkAbout_PlayerChange, Way::Skip},
        {a02_oT_boxstart, Way::LostAnswer},       {a04_oT_boxopen, Way::LostAnswer},
    };
    for (const auto& [step, way] : Cases) {
        SCOPED_TRACE(Format("{0}, way {1}", step, static_cast<int>(way)));
        // Each case gets a server of its own, so no chest, card or line-up from an earlier case
        // can help it.
        const auto site = NewPlayersSite();
        auto player = std::make_unique<Newcomer>(site);
        ASSERT_TRUE(player->WinTheTutorialMatch() && player->Follow(step));
        if (way == Way::Restart || way == Way::RestartLater) {
            // The old client goes first. Assigning the new one directly would build it while the
            // old one still lived.
            player.reset();
            if (way == Way::RestartLater) site->server->Pass(TimeSpan::Hours(1));
            player = std::make_unique<Newcomer>(site);
            // The new client must come back to the unfinished tutorial by itself.
            ASSERT_TRUE(player->Until([] { return Newcomer::Shows<LobbyTutorial>(); }, 2000));
        } else if (way == Way::BackKey) {
            player->PressBack();
        } else if (way == Way::Skip) {
            // Skipping asks for confirmation, so the popup needs time to open before its OK is
            // given.
            player->Press(*player->Screen<LobbyTutorial>(), "Skip");
            player->Steps(Newcomer::SettleFrames);
            PopupManager::Instance()->OnClick_OK();
        } else {
            player->Steps(200);  // a started chest is ready by then
            player->errorsWanted = true;
            // The delay is set before the touch so that its answer is held up, and 5 steps let the
            // request go out. It is taken back before the cut, so that the traffic after
            // reconnecting flows normally.
            player->host->down.delay = 1;
            player->Press(player->Screen<LobbyTutorial>()->m_goBlockTouch->inside->Object());
            player->Steps(5);
            player->host->down.delay = 0;
            player->host->Cut();
        }
        // Whichever way was taken, the tutorial must still be able to run to its end or be closed
        // by now.
        ASSERT_TRUE(player->Follow());
        // Except after skipping, the tutorial ends in the search for an opponent, which has to be
        // cancelled to get back to the lobby.
        if (way != Way::Skip) player->CancelTheSearch();

        ASSERT_TRUE(player->UntilLobby() && player->Until([] { return Lobby::InFront() != nullptr; }));
        // Neither the layer that blocks touches nor the lock on the back key may be left on, or
        // the lobby would show but not react.
        EXPECT_FALSE(LobbyUISet::InFront()->go_NoTouch->ActiveSelf() || BackKeyManager::Instance()->Dont_Exute());
        ASSERT_TRUE(Owned(NewCard));
        EXPECT_EQ(Owned(NewCard)->m_pd_PlayerData->player_exp, 1) << "the chest's card was given once";
        // Skipping still gives the player the card, as checked above, but leaves it out of the
        // line-up.
        EXPECT_EQ(PlaysTheNewCard(), way != Way::Skip);
    }
}

}  // namespace
