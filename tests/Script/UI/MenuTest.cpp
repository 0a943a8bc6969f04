// The road through the game: menu, match, result, menu.
#include "Script/App/ScreenCover.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/KXUIEndGameResultController.h"
#include "Script/UI/InGame/KXUI_EndGameResult.h"
#include "Script/UI/InGame/KXUIGameStateBarManager.h"
#include "Script/UI/InGame/KXUIInGameOptionManager.h"
#include "Script/UI/Lobby/StartMenuUI.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Toggle.h"
#include "tests/Script/UI/PlayedMatch.h"
#include "Script/Match/Presentation/Look/MatchPicture.h"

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

TEST(Menu, LeadsThroughMatchesAndBack) {
    Road road;
    Single::GameInfo()->m_eMaxInning = eInningMode::Inning_1;
    ScreenCover::Install();
    Single::Scene()->GoTo(eSceneType::Lobby);
    ASSERT_TRUE(road.UntilShows<StartMenuUI>(20000));
    for (int match = 0; match < 2; ++match) {
        SCOPED_TRACE(match);
        Press(*road.Screen<StartMenuUI>()->m_pPlay);
        ASSERT_TRUE(road.UntilShows<KXUI_EndGameResult>(60000));
        EXPECT_FALSE(road.Shows<StartMenuUI>());
        const KXGameState& state = *Single::GameState();
        const auto& result = *road.Screen<KXUI_EndGameResult>();
        EXPECT_NE(result.m_pResult->m_labelScore_Away->Text().find(Format("]{0}[", state.GetTotalScoreToAway())),
                  std::string::npos);
        road.PressNamed<KXUI_EndGameResult>("Next");
        ASSERT_TRUE(road.UntilShows<StartMenuUI>(2000));
    }

    Press(*road.Screen<StartMenuUI>()->m_pPractice);
    ASSERT_TRUE(road.UntilShows<KXUIGameStateBarManager>(2000));
    for (int i = 0; i < 2000 && !road.Screen<KXUIGameStateBarManager>()->IsActive(); ++i) road.Step();
    road.Steps(10);
    road.PressNamed<KXUIGameStateBarManager>("Option");
    ASSERT_TRUE(road.UntilShows<KXUIInGameOptionManager>(10));
    road.PressNamed<KXUIInGameOptionManager>("Leave");
    ASSERT_TRUE(road.Shows<PopupManager>());
    road.PressNamed<PopupManager>("Other");
    ASSERT_TRUE(road.UntilShows<StartMenuUI>(2000));

    Press(*road.Screen<StartMenuUI>()->m_pQuit);
    road.Steps(3);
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
    for (int i = 0; i < 2000 && !match.Shows<StartMenuUI>(); ++i) match.Step();
    EXPECT_TRUE(match.Shows<StartMenuUI>());
}
