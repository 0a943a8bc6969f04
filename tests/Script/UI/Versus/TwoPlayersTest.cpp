// Two whole clients meet in friendly and ranked matches, by touches, through the real server.
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXCtrlPort.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/Hud/KXUISimplePlayerInfo.h"
#include "Script/UI/InGame/Hud/KXUISimplePlayerInfoManager.h"
#include "Script/UI/InGame/KXUIInGameOptionManager.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager_Betting.h"
#include "Script/UI/InGame/Substitution/KXUIChangePlayerManager.h"
#include "Script/UI/InGame/Substitution/KXUIChangePlayerToDefender.h"
#include "Script/UI/InGame/Substitution/KXUIInGame_ReplaceSet.h"
#include "Script/UI/InGame/Substitution/KXUIReplaceEventUI.h"
#include "Script/UI/InGame/Versus/KXUIInGame_Betting.h"
#include "Script/UI/InGame/Versus/KXUIInGame_DisconnectWait.h"
#include "Script/UI/InGame/Versus/KXUIInGame_GameMenu.h"
#include "Script/UI/InGame/Versus/KXUIInGame_PvPEmoji.h"
#include "Script/UI/InGame/Versus/KXUIInGame_PvPWaitController.h"
#include "Script/UI/InGame/Versus/KXUIIngame_Renounce.h"
#include "Script/UI/InGame/Versus/KXUI_Friendly.h"
#include "Script/UI/InGame/Versus/TalkBubble.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Search/PvPFriendlyCreateRoom.h"
#include "Script/UI/Search/PvPFriendlyJoinGame.h"
#include "Script/UI/Search/PvPFriendlyMenu.h"
#include "Script/UI/Search/SampleMatch.h"
#include "Script/UI/Search/VexorLeague_Match.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "tests/Script/UI/Client.h"
#include "tests/Script/UI/Versus/TouchPlayer.h"

namespace {

using Tcp::PVP::eBettingState;

constexpr int MatchFrames = 90000, BriefFrames = 300;

struct Player : TestClient {
    using TestClient::TestClient;

    template<class Action> auto Do(Action action) {  // in this player's game
        const Runtime::Use use(runtime);
        return action();
    }
    template<class Screen_> void Tap(std::string_view name) {
        Do([&] { Press(*Screen<Screen_>(), name); });
    }
    template<class Screen_> bool Sees() { return Do(Shows<Screen_>); }
    template<class Screen_> Screen_& The() { return *Do(Screen<Screen_>); }
    bool Chooses() {
        return Do([] { return Single::GameStep() && IngameUI::IsStep({eGameStep::SelectBallType}); });
    }
    bool IsHome() {
        return Do([] { return Single::Scene()->IsCurrentScene(eSceneType::Lobby) && !Single::Scene()->IsLoading(); });
    }
    void Confirm() {
        Do([] { PopupManager::Instance()->OnClick_OK(); });
    }

    TouchPlayer touches;
    bool isPresent = true;
};

// The relay drops the messages of the substitution popup. This link hands them straight to the other client.
void LinkPopups(Player& from, Player& to) {
    const auto pass = [&to](const Record& message) {
        if (typeid(message) == typeid(Tcp::PVP::C2C_ChangePopup) ||
            typeid(message) == typeid(Tcp::PVP::C2C_ChangePlayer))
            to.Do([&] { KXPvPMgr::Instance()->GroupPVP->Process(DeepCopyOf(message)); });
    };
    from.Do([&] { KXPvPMgr::Instance()->GroupPVP->OnSend.Add({nullptr, "LinkPopups", pass}); });
}

// The server's line-ups have no bullpen. The reliever is the starter's twin.
constexpr int64_t Reliever = 999;
void AddReliever() {
    constexpr eEnterOrder Order = eEnterOrder::BULLPEN_PITCHER_1;
    KXTeam& team = *Single::Engine()->GetTeamToDefense();
    const auto twin = Single::Engine()->GetActorToPitcher()->Info()->DeepCopy();
    twin->PlayerSeq = Reliever;
    TableOf<PlayerInfoTable>().Get_PlayerInfoDic().Set(Reliever, twin);
    KXActor* actor = team.CreateActor(Order, Reliever, team.Info(), team.Network.get(), true);
    team.m_dicActorToEnter.Set(Order, actor);
    team.m_dicChangeToPitcher.Set(Order, actor);
}

// Ann's game steps the server; each is logged in before the next is made.
struct TwoPlayers : testing::Test {
    struct Arrived : Player {
        explicit Arrived(std::shared_ptr<TestSite> site) : Player(std::move(site)) { EXPECT_TRUE(ReachLobby()); }
    };
    std::shared_ptr<TestSite> SecondDevice() const {
        auto site = std::make_shared<TestSite>();
        site->server = ann.site->server;
        return site;
    }
    void SetUp() override {
        TheLoop().input.Remove({nullptr, "StepServer", [] {}});
    }

    bool Until(const std::function<bool()>& done, int mostFrames = BriefFrames, bool plays = false) {
        for (int frame = 0; frame < mostFrames && !done(); ++frame)
            for (Player* player : {&ann, &bob})
                player->Do([&] {
                    if (plays) player->touches.Play();
                    if (player->isPresent) player->Step();
                });
        return done();
    }
    bool PlayUntil(const std::function<bool()>& done) { return Until(done, MatchFrames, true); }
    bool ReachPitch() {
        const bool isReached = PlayUntil([this] { return ann.Chooses() && bob.Chooses(); });
        Until([] { return false; }, TestLobby::SettleFrames);
        return isReached;
    }
    bool MeetInRoom() {
        ann.Do([this] { ann.Open<PvPFriendlyMenu>().OnClick_CreateRoom(); });
        ann.Tap<PvPFriendlyCreateRoom>("Button_CreateRoom");
        const Label& number = *ann.The<PvPFriendlyCreateRoom>().m_roomNumber;
        Until([&] { return !number.Blank(); });
        Type(*bob.Open<PvPFriendlyJoinGame>().m_input, number.Text());
        bob.Steps(TestLobby::SettleFrames);
        bob.Tap<PvPFriendlyJoinGame>("Main");
        return ReachPitch();
    }
    bool MeetRanked() {
        const Callback<> stepServer(nullptr, "StepServer", [this] { ann.site->server->Step(); });
        TheLoop().input.Add(stepServer);
        for (Player* player : {&ann, &bob}) player->Do(SampleMatch::PrepareRankedSquad);
        TheLoop().input.Remove(stepServer);
        for (Player* player : {&ann, &bob}) player->Do([&] { player->Open<VexorLeague_Match>().Show(); });
        return ReachPitch();
    }
    bool BothGetHome() {
        return Until([this] { return ann.IsHome() && bob.IsHome(); });
    }

    Arrived ann{std::make_shared<TestSite>(Server::ServerOptions{.testStore = true, .sampleAccounts = true})};
    Arrived bob{SecondDevice()};
};

}  // namespace

TEST_F(TwoPlayers, FriendsMeetInARoomExchangeAnEmojiAndPlayToTheEnd) {
    ASSERT_TRUE(MeetInRoom());
    const bool annBats = ann.Do([] { return Single::Engine()->IsAttackToUser(); });
    Player& batter = annBats ? ann : bob;
    batter.Do([&tag = *batter.The<KXUISimplePlayerInfoManager>().userInfo] {  // his pitcher bats too
        tag.SetPlayerInfo(Single::TeamUser()->GetActorToDefenseID(eDefensePosition::PITCHER));
        EXPECT_EQ(tag.m_pOrderName->Text(), "9th");
    });
    ann.Tap<KXUIInGame_PvPEmoji>("GoTalk");
    ann.Tap<KXUIInGame_PvPEmoji>("Slot1");
    EXPECT_TRUE(Until([&] { return bob.The<KXUIInGame_PvPEmoji>().m_rightEmojiPos->Object().ActiveSelf(); }));
    ann.Do([] {
        for (const int slot : {2, 3}) Single::ActorCtrl()->Port().Emoji(slot);
    });
    const auto shown = [] { return KXPvPMgr::Instance()->Facts.opponentEmoji.slot; };
    EXPECT_TRUE(Until([&] { return bob.Do(shown) == 3; })) << "the second in a moment was lost";

    bob.The<KXUIInGameOptionManager>().OnUIEventOpenOption();
    EXPECT_FALSE(Single::Engine()->IsPause);
    EXPECT_EQ(bob.The<KXUIInGameOptionManager>().m_title->Text(), "Options");  // no time-out
    bob.PressBack();

    ASSERT_TRUE(PlayUntil([&] { return ann.Sees<KXUIEndGameManager>() && bob.Sees<KXUIEndGameManager>(); }));
    const auto &hers = ann.The<KXUIEndGameManager>(), &his = bob.The<KXUIEndGameManager>();
    EXPECT_EQ(hers.label_leftscore->Text(), his.label_rightscore->Text());
    EXPECT_EQ(hers.label_rightscore->Text(), his.label_leftscore->Text());
    EXPECT_TRUE(hers.m_lstRewardItem.empty());
    EXPECT_TRUE(BothGetHome());
}

TEST_F(TwoPlayers, AFriendGivesUp) {
    ASSERT_TRUE(MeetInRoom());
    ann.Tap<KXUI_Friendly>("GoGiveUp");
    ann.Confirm();
    ASSERT_TRUE(Until([&] { return bob.Sees<PopupManager>(); }));
    EXPECT_EQ(bob.The<PopupManager>().m_pShown->strOK, "TAKE THE WIN");
    bob.Confirm();
    EXPECT_TRUE(BothGetHome());
}

TEST_F(TwoPlayers, WhoLosesTheServerTriesAgainOrLeavesTheGame) {
    ann.errorsWanted = true;
    ASSERT_TRUE(MeetInRoom());
    const auto isAsked = [this] {
        return ann.Do([] {
            const auto& shown = PopupManager::Instance()->m_pShown;
            return shown && shown->bCancel && shown->strOK == "TRY AGAIN";
        });
    };
    ann.host->Cut();
    ASSERT_TRUE(Until(isAsked));
    EXPECT_FALSE(ann.Sees<KXUIInGame_PvPWaitController>());  // nothing is under way
    ann.Confirm();
    const auto isToastUp = [this] {
        return ann.Do([] { return PopupManager::Instance()->IsOpenPopupType(PopupType::Type4_Toast); });
    };
    ASSERT_TRUE(Until(isToastUp));
    EXPECT_TRUE(Until([&] { return !isToastUp(); }, 60)) << "it lies over the strike zone";
    ASSERT_TRUE(ReachPitch());
    ann.host->Cut();
    ASSERT_TRUE(Until(isAsked));
    ann.Do([this] { ann.PressBack(); });
    EXPECT_TRUE(ann.runtime.QuitAsked());
}

TEST_F(TwoPlayers, AFriendWhoStaysAwayCanBeLeft) {
    ASSERT_TRUE(MeetInRoom());
    bob.The<KXUIInGameOptionManager>().OnUIEventOpenOption();  // his game is closed under them
    bob.isPresent = false;
    bob.host->Cut();
    const auto offersWin = [] {
        const auto& shown = PopupManager::Instance()->m_pShown;
        return shown && shown->eType == PopupType::Type6_PvPNetworkDisconnected && shown->bOK;
    };
    ASSERT_TRUE(Until([&] { return ann.Do(offersWin); }, 3000));
    ann.Confirm();
    EXPECT_TRUE(Until([&] { return ann.IsHome(); }));
}

TEST_F(TwoPlayers, ARankedMatchWithABetARaiseAndAReliever) {
    ASSERT_TRUE(MeetRanked());
    const bool annBats = ann.Do([] { return Single::Engine()->IsAttackToUser(); });
    Player &batter = annBats ? ann : bob, &fielder = annBats ? bob : ann;
    const std::string stake = batter.The<KXUIInGame_Betting>().m_point->Text();
    const auto isBetOpen = [&] {
        return fielder.Do([] { return IngameUI::Facts().betting->betting_state == eBettingState::Betting; });
    };
    batter.Do([&] { engine::Press(*Player::Screen<KXUIInGame_Betting>()->m_point); });  // the stake is no key
    EXPECT_FALSE(Until(isBetOpen, TestLobby::SettleFrames));
    batter.Tap<KXUIInGame_Betting>("Key");
    ASSERT_TRUE(Until(isBetOpen));
    fielder.Tap<KXUIInGame_Betting>("Key");

    fielder.Tap<KXUIInGame_ReplaceSet>("Replace");
    const auto& reliever = *fielder.The<KXUIInGame_ReplaceSet>().bench->Object().GetDown<Control_PlayerCard>();
    const int relieverCard = reliever.m_sd_PlayerCard->CardUID;
    fielder.Do([&] { fielder.Press(reliever); });
    ASSERT_TRUE(PlayUntil([&] { return ann.Sees<KXUIReplaceEventUI>() && bob.Sees<KXUIReplaceEventUI>(); }));
    ASSERT_TRUE(ReachPitch());
    EXPECT_EQ(batter.Do([] { return Single::Engine()->GetActorToPitcher()->Info()->CardUID; }), relieverCard);
    EXPECT_EQ(fielder.The<KXUIInGame_ReplaceSet>().m_timeoutLabel->Text(), "(4/5)");

    using Result = KXUIEndGameManager_Betting;
    ASSERT_TRUE(PlayUntil([&] { return ann.Sees<Result>() && bob.Sees<Result>(); }));
    EXPECT_EQ(Format("{0:n0}", IngameUI::Facts().pEndGame->total_betting_value / 8), stake);
    Until([] { return false; }, TestLobby::SettleFrames);
    for (Player* player : {&ann, &bob}) player->Tap<Result>("button_exit");
    EXPECT_TRUE(BothGetHome());
}

TEST_F(TwoPlayers, GivingUpARankedMatchIsAnnouncedAndLosesIt) {
    ASSERT_TRUE(MeetRanked());
    EXPECT_FALSE(ann.Sees<KXUIInGame_GameMenu>());
    ASSERT_TRUE(PlayUntil([&] { return ann.Sees<KXUIInGame_GameMenu>() && ann.Chooses(); }));
    Until([] { return false; }, TestLobby::SettleFrames);
    for (Player* player : {&ann, &bob}) player->Tap<KXUIInGame_GameMenu>("GiveUpButton");
    ann.Confirm();
    EXPECT_TRUE(Until([&] { return bob.Sees<KXUIIngame_Renounce>(); }));
    using Result = KXUIEndGameManager_Betting;
    ASSERT_TRUE(Until([&] { return ann.Sees<Result>() && bob.Sees<Result>(); }));
    EXPECT_FALSE(bob.Sees<PopupManager>());  // it still asked whether he gives up
    EXPECT_TRUE(bob.The<Result>().gos_winlosedraw[0]->ActiveSelf());
    EXPECT_TRUE(ann.The<Result>().gos_winlosedraw[1]->ActiveSelf());
}

TEST_F(TwoPlayers, TheWinOverAnAbsentRankedOpponentCanBeClaimedAfterTheCountdown) {
    ASSERT_TRUE(MeetRanked());
    bob.isPresent = false;
    bob.host->Cut();
    ASSERT_TRUE(Until([&] { return ann.Sees<KXUIInGame_DisconnectWait>(); }, 1000));
    const MenuButton& claim = *ann.The<KXUIInGame_DisconnectWait>().claim;
    EXPECT_FALSE(claim.Enabled());
    ASSERT_TRUE(Until([&] { return claim.Enabled(); }, 1500));
    ann.Tap<KXUIInGame_DisconnectWait>("Main");
    ASSERT_TRUE(Until([&] { return ann.Sees<KXUIEndGameManager_Betting>(); }));
    EXPECT_TRUE(ann.The<KXUIEndGameManager_Betting>().gos_winlosedraw[0]->ActiveSelf());
    EXPECT_TRUE(ann.The<KXUIEndGameManager_Betting>().report->Active());
}

TEST_F(TwoPlayers, OverABareLinkTheSubstitutionPopupHoldsTheOpponentAndChangesBothPitchers) {
    using Popup = KXUIChangePlayerManager;
    ASSERT_TRUE(MeetInRoom());
    const bool annBats = ann.Do([] { return Single::Engine()->IsAttackToUser(); });
    Player &batter = annBats ? ann : bob, &fielder = annBats ? bob : ann;
    LinkPopups(ann, bob);
    LinkPopups(bob, ann);
    for (Player* player : {&batter, &fielder}) player->Do(AddReliever);
    const auto isPaused = [] { return Single::Engine()->IsPause; };
    const auto isWaiting = [] { return IngameUI::Facts().eWait == ePvPWaitType::PlayerChange; };
    const auto isAsked = [] { return PopupManager::Instance()->IsOpenPopupType(PopupType::Type2_TwoBtn); };

    fielder.Do([&] { fielder.The<Popup>().Init(); });
    EXPECT_TRUE(fielder.Do(isPaused) && batter.Do(isPaused) && batter.Do(isWaiting) && batter.Do(isAsked));
    fielder.Do([&] { fielder.The<Popup>().OnEventToClose(); });
    EXPECT_FALSE(fielder.Do(isPaused) || batter.Do(isPaused) || batter.Do(isWaiting) || batter.Do(isAsked));

    fielder.Do([&] { fielder.The<Popup>().Init(); });
    batter.Confirm();  // he looks at his own bench meanwhile
    ASSERT_TRUE(Until([&] { return batter.The<Popup>().IsUp(); }));
    EXPECT_FALSE(fielder.Do(isAsked));
    fielder.Do([&] {
        fielder.The<Popup>().m_pDefender->OnInPlayer(1);
        fielder.The<Popup>().OnEventToChange();
    });
    EXPECT_FALSE(batter.The<Popup>().IsUp());
    const auto isRelieved = [] { return Single::Engine()->GetActorToPitcher()->Info()->PlayerSeq == Reliever; };
    EXPECT_TRUE(Until([&] { return batter.Do(isRelieved) && fielder.Do(isRelieved); }));
}
