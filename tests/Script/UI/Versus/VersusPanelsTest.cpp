// Panels of a match against the server's computer.
#include "Script/Framework/Single.h"
#include "Script/Look/StadiumView.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/Batting/KXUIHitterButtons.h"
#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/Batting/KXUIPastBallInfo.h"
#include "Script/UI/InGame/Entrance/KXUIEnterHitterManager.h"
#include "Script/UI/InGame/Hud/KXUIDecisionManager.h"
#include "Script/UI/InGame/Hud/KXUISimplePlayerInfo.h"
#include "Script/UI/InGame/Hud/KXUISimplePlayerInfoManager.h"
#include "Script/UI/InGame/Hud/KXUI_Indicator.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager_Betting.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameRewardItem.h"
#include "Script/UI/InGame/Pitching/KXUIPitcherControllerManager.h"
#include "Script/UI/InGame/Substitution/KXUIChangePlayerManager.h"
#include "Script/UI/InGame/Substitution/KXUIInGame_ReplaceSet.h"
#include "Script/UI/InGame/Substitution/KXUIReplaceEventUI.h"
#include "Script/UI/InGame/Versus/KXUIInGame_PvPEmoji.h"
#include "Script/UI/InGame/Versus/KXUIInGame_PvPWaitController.h"
#include "Script/UI/InGame/Versus/TalkBox.h"
#include "Script/UI/InGame/Versus/TalkBubble.h"
#include "Script/UI/Kit/MenuButton.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "tests/Script/UI/Lobby.h"

namespace {

constexpr int Second = 30;  // frames

struct Sample : TestLobby {
    explicit Sample(std::string_view name) : TestLobby(*ScreenSample::Find(name), "English", 1280) {}
};

}  // namespace

TEST(ResultScreen, TheBoostIsCountedInAndAReportStopsTheCountdown) {
    Sample match("KXUIEndGameManager");
    auto& result = *match.Screen<KXUIEndGameManager>();
    EXPECT_EQ(result.m_lstRewardItem.at(2)->m_name->Text(), "+40");
    EXPECT_FALSE(result.report->Active());  // only people can be reported
    result.OnClick_Report();
    match.Steps(10 * Second);
    EXPECT_TRUE(Single::Scene()->IsCurrentScene(eSceneType::InGame));
}

TEST(ResultScreen, ATapOnTheGoldShowsItsDetailsAndAnyTapEndsThem) {
    Sample match("KXUIEndGameManager_Betting");
    const auto& result = *match.Screen<KXUIEndGameManager_Betting>();
    const Widget *gold = result.button_getCoinInfo->Get<Widget>(), *elsewhere = result.label_leftscore;
    for (const auto& [touched, isShown] : {std::pair{gold, true}, {gold, false}, {gold, true}, {elsewhere, false}}) {
        Press(*touched);
        match.Steps(2);
        EXPECT_EQ(result.go_BettingDetail->ActiveSelf(), isShown);
    }
}

TEST(ResultScreen, ThreeOfTheTeamStandBehindItHoweverEarlyTheMatchEnds) {
    const Sample match("KXUI_EndGameResult");
    const auto& figures = First<StadiumView>()->picture.figures;
    EXPECT_EQ(figures.size(), 3u);
    for (const auto& figure : figures) EXPECT_EQ(figure.look.home, Single::TeamUser()->IsHome());
}

TEST(ResultScreen, LosersDontSmile) {
    const Sample match("KXUIEndGameManager.lost");
    const auto& figures = First<StadiumView>()->picture.figures;
    EXPECT_EQ(figures.size(), 3u);
    for (const auto& figure : figures) EXPECT_EQ(figure.look.mouth, eFigureMouth::Sad);
}

TEST(BattersGuide, IsHiddenFromTheFirstFrameWhileThePitcherGetsReady) {
    const Sample match("KXUIInGame_PvPWaitController");
    const auto& controls = *match.Screen<KXUIHitterControllerManager>();
    int frames = 0, shown = 0;
    IngameUI::PlaySampleUntil([&] {
        const bool waits = match.Shows<KXUIInGame_PvPWaitController>();
        if (!controls.Active()) controls.m_goSBGuideIndicator->SetActive(true);  // as the last pitch may leave it
        else if (waits) shown += controls.m_goSBGuideIndicator->ActiveSelf();
        return (frames += controls.Active() && waits) > 50;
    });
    EXPECT_GT(frames, 50);
    EXPECT_EQ(shown, 0);
}

TEST(SwingKey, ItRestsUntilThePitcherHasChosen) {
    Sample match("KXUIInGame_PvPWaitController");
    const Button& swing =
        *match.Screen<KXUIHitterControllerManager>()->m_pButtons->m_pNormalSwing->Object().Get<Button>();
    EXPECT_EQ(swing.State(), ButtonState::Disabled);
    IngameUI::PlaySampleUntil([] { return IngameUI::IsStep({eGameStep::Pitching}); });
    match.Step();
    EXPECT_TRUE(swing.Active());
    EXPECT_EQ(swing.State(), ButtonState::Normal);
}

TEST(EmojiPanel, MutedItNeitherSendsNorShows) {
    Sample match("KXUIInGame_PvPEmoji");
    auto& panel = *match.Screen<KXUIInGame_PvPEmoji>();
    match.Press(panel, "GoToggleNotTalk");
    match.Press(panel, "Slot0");
    EXPECT_EQ(IngameUI::Facts().userEmoji.count, 0);
    panel.SetEmoji(true, 0);
    EXPECT_FALSE(panel.m_leftEmojiPos->Object().ActiveSelf());
}

TEST(EmojiPanel, WithoutAConnectionTheOwnEmojiStillShows) {
    Sample match("KXUIInGame_PvPEmoji");
    const auto& panel = *match.Screen<KXUIInGame_PvPEmoji>();
    KXPvPMgr::Instance()->GroupPVP.reset();
    match.Press(panel, "Slot0");
    EXPECT_TRUE(panel.m_leftEmojiPos->Object().ActiveSelf());
    EXPECT_GT(panel.GetHighestPanelDepth(), match.Screen<KXUIPitcherControllerManager>()->GetHighestPanelDepth());
}

TEST(EmojiPanel, ItsKeyMakesRoomForTheCardOfTheHitPitch) {
    Sample match("KXUIInGame_PvPEmoji");
    const auto& panel = *match.Screen<KXUIInGame_PvPEmoji>();
    const auto& card = *match.Screen<KXUIPastBallInfo>();
    EXPECT_TRUE(panel.box->Object().ActiveInTree());
    IngameUI::PlaySampleUntil([&] { return card.Active(); });
    match.Step();
    ASSERT_TRUE(card.Active());
    EXPECT_FALSE(panel.box->Object().ActiveInTree());
}

TEST(ConnectionWarning, GivesWayToThePopupThatTellsMore) {
    Sample match("KXUI_Indicator");
    const auto& warning = *match.Screen<KXUI_Indicator>();
    match.Step();
    EXPECT_TRUE(warning.note->ActiveInTree());
    PopupManager::Instance()->Open_Popup(PopupType::Type2_TwoBtn, "Connection", "Lost");
    match.Step();
    EXPECT_FALSE(warning.note->ActiveInTree());
}

TEST(EntranceBanner, MakesRoomForTheSubstitutionSheet) {
    Sample match("KXUIEnterHitterManager_Vexor");
    const auto& banner = *match.Screen<KXUIEnterHitterManager_Vexor>();
    Single::GameState()->m_iOutCount = 1;  // nobody is replaced before the first batter of a half-inning
    match.Steps(Sample::SettleFrames);
    EXPECT_TRUE(banner.Active());
    match.Press(*match.Screen<KXUIInGame_ReplaceSet>(), "Replace");
    match.Step();
    EXPECT_FALSE(banner.Active());
}

TEST(PitchClock, ItIsShownAndThrowsForAPlayerWhoDoesNotChoose) {
    Sample match("KXUIEnterPitcherManager");
    const auto& panel = *match.Screen<KXUIPitcherControllerManager>();
    IngameUI::PlaySampleUntil([&] { return panel.m_goPvPTime->ActiveInTree(); });
    EXPECT_EQ(panel.m_labelPvPTime->Text(), "5");
    match.Steps(3 * Second);
    EXPECT_EQ(panel.m_labelPvPTime->Text(), "2");
    EXPECT_TRUE(match.Until([] { return IngameUI::IsStep({eGameStep::Pitching}); }, 10 * Second));
}

TEST(ChangePopup, OverTheRelayAnOpeningHasTenSecondsAndASideTwenty) {
    Sample match("KXUIEnterHitterManager");
    auto& popup = *match.Screen<KXUIChangePlayerManager>();
    for (int opening = 0; opening < 2; ++opening) {
        popup.Init();
        EXPECT_FALSE(match.Until([&] { return !popup.IsUp(); }, 9 * Second));
        EXPECT_TRUE(match.Until([&] { return !popup.IsUp(); }, 2 * Second));
    }
    popup.Init();
    EXPECT_FALSE(popup.IsUp());
}

TEST(ReplaceEvent, ASubstitutionIsAnnouncedOnce) {
    Sample match("KXUIReplaceEventUI");
    EXPECT_TRUE(match.Shows<KXUIReplaceEventUI>());
    EXPECT_FALSE(match.Screen<KXUIDecisionManager>()->IsActiveUnit(eDecisionUnit::ChangePlayer));
    for (const bool isLaterInning : {false, true}) {
        if (isLaterInning) Single::TeamUser()->SetAttributeStatToChangeInning();
        IngameUI::PlaySampleUntil([] { return IngameUI::IsStep({eGameStep::EnterHitter}); });
        IngameUI::PlaySampleUntil([] { return IngameUI::IsStep({eGameStep::SelectBallType}); });
        match.Step();
        EXPECT_EQ(match.Screen<KXUISimplePlayerInfoManager>()->userInfo->m_pOrderName->Text(), "Middle Relief Pitcher");
    }
}

TEST(ReplaceSet, TheEntrancesThatOpenAHalfInningAreFreeOfIt) {
    Sample match("KXUIInGame_ReplaceSet");
    std::set<bool> seen;  // whether somebody was out
    for (int entrance = 0; entrance < 12 && seen.size() < 2; ++entrance) {
        IngameUI::PlaySampleUntil([] { return !IngameUI::IsStep({eGameStep::EnterHitter}); });
        IngameUI::PlaySampleUntil([] { return IngameUI::IsStep({eGameStep::EnterHitter}); });
        match.Step();
        const bool isOut = Single::GameState()->m_iOutCount > 0;
        EXPECT_EQ(match.Screen<KXUIInGame_ReplaceSet>()->Object().ActiveSelf(), isOut);
        seen.insert(isOut);
    }
    EXPECT_EQ(seen.size(), 2u);
}
