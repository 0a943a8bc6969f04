// Which panels a match has, when they take touches, and how its popups pause it.
#include "Script/App/KXInGameScene.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/InGame/Batting/KXUIHitterButtons.h"
#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/Entrance/KXUI_StartGameClubInfo.h"
#include "Script/UI/InGame/Fielding/KXUI_Runner.h"
#include "Script/UI/InGame/Fielding/KXUI_Shift.h"
#include "Script/UI/InGame/Hud/KXUIGameStateBarManager.h"
#include "Script/UI/InGame/KXUIInGameOptionManager.h"
#include "Script/UI/InGame/MatchEnd/AfterMatch.h"
#include "Script/UI/InGame/MatchEnd/KXUI_EndGameResult.h"
#include "Script/UI/InGame/Practice/KXUIExerciseSelectPlayer.h"
#include "Script/UI/InGame/Substitution/KXUIChangePlayerManager.h"
#include "Script/UI/InGame/Substitution/KXUIInGame_ReplaceSet.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/MarkUp.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "tests/Script/UI/PlayedMatch.h"

TEST(PanelRules, AWatchedMatchHasThePanelsWithoutTheControls) {
    TestGame game;
    KXInGameScene::ShowMatches();
    StartMatch({.iInnings = 1});
    for (int tick = 0; tick < 3000 && PlayedMatch::Now() != eGameStep::Pitching; ++tick) game.Step();
    ASSERT_TRUE(PlayedMatch::Shows<KXUIGameStateBarManager>());
    EXPECT_EQ(PlayedMatch::Screen<KXUIGameStateBarManager>()->m_pInningCtrl->m_pInningInfo->Text(), "9");
    EXPECT_FALSE(PlayedMatch::Screen<KXUIHitterControllerManager>());
    PlayedMatch::Screen<KXUI_Shift>()->CloseEventListShiftBtn(eSimulCtrlShift::Left);
    EXPECT_EQ(Single::GameState()->m_eSimulCtrlShiftMode, eSimulCtrlShift::Left);
    for (int tick = 0; tick < 60000 && !PlayedMatch::Shows<KXUI_EndGameResult>(); ++tick) game.Step();
    EXPECT_TRUE(PlayedMatch::Shows<KXUI_EndGameResult>());
}

TEST(PanelRules, AnAccountsNameIsShownAsItWasTyped) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::EnterReady));
    Single::GameInfo()->m_eGameMode = PacketData::eGameMode::PvP;
    Single::Login()->HomeTeamName = "[ff0000]Red";
    Single::Login()->OpponenetGoldPass = true;
    auto& bar = *match.Screen<KXUIGameStateBarManager>();
    bar.SetInformation();
    const Label& golden = *bar.m_pHomeTeamCtrl->m_pName->m_labelGold;
    EXPECT_TRUE(golden.Object().ActiveSelf());
    EXPECT_EQ(golden.Text(), Harmless("[ff0000]Red"));
    EXPECT_FALSE(bar.m_pAwayTeamCtrl->m_pName->m_labelGold->Object().ActiveSelf());
}

TEST(PanelRules, TheClubsFollowALookAtTheFieldAndOneTapEndsEither) {
    PlayedMatch match;
    for (int tick = 0; tick < 10 || match.Now() != eGameStep::StartGameClubInfo; ++tick) match.Step();
    for (bool shows : {false, true}) {
        EXPECT_EQ(match.Shows<KXUI_StartGameClubInfo>(), shows);
        EXPECT_TRUE(match.Port().Skip());
        match.Steps(2);
    }
    EXPECT_EQ(match.Now(), eGameStep::EnterPitcher);
}

TEST(PanelRules, APitchCannotBeStoppedInTheAir) {
    constexpr struct {
        eGameStep step;
        bool isBatting, opens;
    } Cases[] = {{eGameStep::EnterReady, true, true},      {eGameStep::SelectBallType, true, false},
                 {eGameStep::Pitching, true, false},       {eGameStep::DecisionStrike, true, true},
                 {eGameStep::SelectBallType, false, true}, {eGameStep::Pitching, false, false}};
    PlayedMatch match;
    const auto& bar = *match.Screen<KXUIGameStateBarManager>();
    for (const auto& c : Cases) {
        ASSERT_TRUE(match.Until(c.step, c.isBatting));
        match.Steps(2);
        EXPECT_EQ(bar.m_pButtonCtrl->Object().ActiveInTree(), c.opens) << NameOf(c.step) << c.isBatting;
    }
}

// Taps on the place of a button that has just been used, in every tick in which the next panel arrives.
TEST(PanelRules, APanelTakesNoTouchesUntilItRests) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::EnterReady));
    match.Steps(15);
    const auto& buttons = *match.Screen<KXUIHitterControllerManager>()->m_pButtons;
    const Vec2 thumb = TheUi().ToPixels(buttons.m_pNormalReady->Place().Position());
    const auto tapsOrderOnly = [&](eCtrlOrder allowed, float seconds) {
        const size_t before = match.Port().Notes().size();
        for (float passed = 0; passed < seconds; passed += Clock::TickLength) {
            Click(thumb);
            match.Step();
        }
        const auto& notes = match.Port().Notes();
        for (size_t i = before; i < notes.size(); ++i) EXPECT_EQ(notes[i].eOrder, allowed);
    };
    ASSERT_TRUE(match.Until(eGameStep::EnterHitter));
    ASSERT_TRUE(match.UntilTrue([&] { return match.Now() == eGameStep::EnterReady; }));
    tapsOrderOnly(eCtrlOrder::Ready, 0.25f);
    match.swings = true;
    ASSERT_TRUE(match.UntilTrue([&] { return match.Shows<KXUI_Runner>(); }));
    tapsOrderOnly(eCtrlOrder::Swing, 0.35f);
}

TEST(PausingPopups, TheMatchIsPausedExactlyWhileOneIsUp) {
    const struct {
        bool practice;
        std::function<PausingPopup*()> open;
    } cases[] = {{false,
                  [] {
                      auto* popup = PlayedMatch::Screen<KXUIInGameOptionManager>();
                      popup->OnUIEventOpenOption();
                      return popup;
                  }},
                 {false,
                  [] {
                      auto* popup = PlayedMatch::Screen<KXUIChangePlayerManager>();
                      popup->Init();
                      return popup;
                  }},
                 {true, [] {
                      auto* popup = PlayedMatch::Screen<KXUIExerciseSelectPlayer>();
                      popup->OpenExerciseSelectPlayerPopup();
                      return popup;
                  }}};
    for (const auto& c : cases) {
        PlayedMatch match(1, 3, c.practice);
        ASSERT_TRUE(match.Until(eGameStep::SelectBallType));
        const auto settles = [&](PausingPopup* popup, bool up) {
            match.Steps(12);
            EXPECT_EQ(popup->Active(), up);
            EXPECT_EQ(Single::Engine()->IsPause, up);
        };
        PausingPopup* popup = c.open();
        popup->ClosePopup();  // in the same frame
        settles(popup, false);

        c.open()->ClosePopup();
        match.Step();
        settles(c.open(), true);  // while it closes

        Single::Engine()->Pause(true, ePauseReason::PeerThrow);
        BackKeyManager::Instance()->OnBackKey();
        EXPECT_TRUE(Single::Engine()->IsPause) << "the wait for the peer is not the popup's to end";
        Single::Engine()->Pause(false, ePauseReason::PeerThrow);
        settles(popup, false);
    }
}

// In a ranked match, which has the most panels.
TEST(PausingPopups, NothingBelowTheOptionsTakesATouch) {
    const ScreenSample paused{"",
                              [] {
                                  IngameUI::PlaySampleTo(eGameStep::SelectBallType, false);
                                  TestLobby::Screen<KXUIInGameOptionManager>()->OnUIEventOpenOption();
                                  TheLoop().Steps(TestLobby::SettleFrames);
                              },
                              ScreenSample::Stage::Ranked};
    const TestLobby match(paused, "English", 1280);
    ASSERT_TRUE(TestLobby::Shows<KXUIInGameOptionManager>() && TestLobby::Shows<KXUIInGame_ReplaceSet>());
    constexpr int Apart = 20;  // pixels
    for (int x = 0; x < TheDisplay().Width(); x += Apart)
        for (int y = 0; y < TheDisplay().Height(); y += Apart) {
            const SceneObject* touched = TheTouches().Under({static_cast<float>(x), static_cast<float>(y)});
            ASSERT_TRUE(touched && touched->GetUp<KXUIInGameOptionManager>())
                << (touched ? touched->name : "nothing") << " at " << x << ", " << y;
        }
}

TEST(PausingPopups, VibrationIsStoredWhileMuted) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::EnterReady));
    auto& options = *match.Screen<KXUIInGameOptionManager>();
    options.OnUIEventOpenOption();
    match.Steps(12);
    options.OnUIOptionResetButton();
    for (const Toggle* toggle : {options.m_pMute.Get(), options.m_pVibration.Get()}) {
        Press(*toggle);
        match.Steps(3);
    }
    EXPECT_EQ(EncryptedPlayerPrefs::GetInt("ToggleMute"), 1);
    EXPECT_EQ(EncryptedPlayerPrefs::GetInt("ToggleVibration", 1), 0);
}

namespace {
struct ScreenOfMode : BaseUI {
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Menu/Box"};
    FIELDS()
};
DESCRIBE(ScreenOfMode)
AFTER_MATCH(ClubFriendlyWithMyDeck, ScreenOfMode)
}  // namespace

TEST(AfterMatch, TheLobbySceneOpensTheScreenOfTheMode) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::EnterReady));
    Single::GameInfo()->m_eGameMode = PacketData::eGameMode::ClubFriendlyWithMyDeck;
    Single::Scene()->GoTo(eSceneType::Lobby);                               // as every way out of a match does
    KXUIManager::Instance()->Show_ChangeSceneShowUI<KXUI_EndGameResult>();  // as the scene does with its own screen
    EXPECT_TRUE(match.Shows<ScreenOfMode>());
}
