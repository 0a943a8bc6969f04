// The ways out of a match that was started from the command line.
#include "Script/App/MatchRun.h"
#include "Script/App/ScreenCover.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Presentation/Look/MatchPicture.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/Hud/KXUIGameStateBarManager.h"
#include "Script/UI/InGame/KXUIInGameOptionManager.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameResultController.h"
#include "Script/UI/InGame/MatchEnd/KXUI_EndGameResult.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Toggle.h"
#include "tests/Script/UI/PlayedMatch.h"

namespace {

struct Road : TestScreens {
    template<class T> bool UntilShows(int mostSteps) {
        for (int i = 0; i < mostSteps && !Shows<T>(); ++i) {
            if (const KXGameEngineKXT* engine = KXGameEngineKXT::Living(); engine && engine->m_bIsStartEngin) {
                KXCtrlPort& port = Single::ActorCtrl()->Port();
                if (!Find("MatchPicture"))
                    Create("MatchPicture")->Add<MatchPicture>();  // it outlives the match by a little
                port.Ready();
                port.Skip();
                if (i % 40 == 0) port.Pitch(ePitchType::FourSeam);
            }
            Step();
        }
        Steps(15);  // until the awning has lifted
        return Shows<T>();
    }
    // The button below the screen that has such a handler or name.
    template<class T> void PressNamed(std::string_view name) {
        for (Button* button : Screen<T>()->Object().template AllDown<Button>(true))
            if (button->Object().name == name) {
                Press(*button);
                Steps(3);
                return;
            }
        ADD_FAILURE() << "no button " << name;
    }
};

}  // namespace

TEST(Menu, AMatchWithoutAnAccountEndsTheGameAfterItsResult) {
    Road road;
    StartMatch({.iInnings = 1, .bPlayed = true});
    ScreenCover::Install();
    ASSERT_TRUE(road.UntilShows<KXUI_EndGameResult>(60000));
    const auto& result = *road.Screen<KXUI_EndGameResult>();
    EXPECT_NE(
        result.m_pResult->m_labelScore_Away->Text().find(Format("]{0}[", Single::GameState()->GetTotalScoreToAway())),
        std::string::npos);
    road.PressNamed<KXUI_EndGameResult>("Again");
    EXPECT_EQ(Single::GameState()->GetTotalScoreToAway() + Single::GameState()->GetTotalScoreToHome(), 0);
    EXPECT_FALSE(road.Shows<KXUI_EndGameResult>());
    EXPECT_EQ(Find("KXJudges")->Children().size(), 4U) << "the umpires of the match before are gone";
    ASSERT_TRUE(road.UntilShows<KXUI_EndGameResult>(60000));
    EXPECT_FALSE(road.runtime.QuitAsked());
    road.PressNamed<KXUI_EndGameResult>("Next");
    for (int i = 0; i < 2000 && !road.runtime.QuitAsked(); ++i) road.Step();
    EXPECT_TRUE(road.runtime.QuitAsked());
}

TEST(Menu, OptionsStopTheMatchAndLeaveIt) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType));
    auto* options = match.Screen<KXUIInGameOptionManager>();
    options->OnUIEventOpenOption();
    match.Steps(12);
    EXPECT_TRUE(Single::Engine()->IsPause);
    const int ticks = match.Port().GetTick();

    Drag(*options->m_pSliderBGM, {60, 0});
    match.Steps(3);
    EXPECT_GT(options->m_pSliderBGM->Value(), 0.6f);
    const float music = options->m_pSliderBGM->Value();
    Press(*options->m_pMute);
    match.Steps(3);
    EXPECT_EQ(options->m_pSliderBGM->Value(), 0);
    Press(*options->m_pMute);
    match.Steps(3);
    EXPECT_EQ(options->m_pSliderBGM->Value(), music);
    EXPECT_EQ(match.Port().GetTick(), ticks);

    const auto press = [&](SceneObject& screen, std::string_view name) {
        for (Button* button : screen.AllDown<Button>())
            if (button->Object().name == name) Press(*button);
        match.Steps(12);
    };
    press(options->Object(), "Close");
    EXPECT_FALSE(Single::Engine()->IsPause);
    EXPECT_FALSE(match.Shows<KXUIInGameOptionManager>());

    options->OnUIEventOpenOption();
    match.Steps(12);
    press(options->Object(), "Leave");
    ASSERT_TRUE(match.Shows<PopupManager>());
    press(PopupManager::Instance()->Object(), "Main");  // keeps playing
    EXPECT_FALSE(match.Shows<PopupManager>());
    EXPECT_TRUE(Single::Scene()->IsCurrentScene(eSceneType::InGame));
    press(options->Object(), "Leave");
    press(PopupManager::Instance()->Object(), "Other");
    for (int i = 0; i < 2000 && !match.runtime.QuitAsked(); ++i) match.Step();
    EXPECT_TRUE(match.runtime.QuitAsked());
}
