// The screens of a match: they come when play needs them, and a touch on them is an order.
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/UI/Framework/ConnectInput.h"
#include "Script/UI/InGame/Batting/KXUIHitterButtons.h"
#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/Hud/KXUI_Skip.h"
#include "Script/UI/InGame/KXUIInGameOptionManager.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Ui.h"
#include "tests/Script/UI/PlayedMatch.h"

TEST(MatchScreens, ATouchIsAnOrder) {
    PlayedMatch match;
    const auto count = [&](eCtrlOrder order) {
        const auto& notes = match.Port().Notes();
        return std::count_if(notes.begin(), notes.end(), [=](const CtrlOrder& o) { return o.eOrder == order; });
    };
    for (int i = 0; i < 300 && !match.Shows<KXUI_Skip>(); ++i) match.Step();
    ASSERT_TRUE(match.Shows<KXUI_Skip>());
    const auto skipped = count(eCtrlOrder::Skip);
    Press(*match.Screen<KXUI_Skip>()->m_pSkip);
    match.Steps(2);
    EXPECT_EQ(count(eCtrlOrder::Skip), skipped + 1);

    ASSERT_TRUE(match.Until(eGameStep::Pitching));
    match.Steps(10);  // it slides in
    ASSERT_TRUE(match.Shows<KXUIHitterControllerManager>());
    Press(*match.Screen<KXUIHitterControllerManager>()->m_pButtons->m_pNormalSwing);
    match.Steps(2);
    EXPECT_EQ(count(eCtrlOrder::Swing), 2);  // pressed and let go
}

// Everybody taps twice, and the next panel may stand there by then.
TEST(MatchScreens, ASecondTapOnSkipOrdersNothing) {
    PlayedMatch match;
    int skips = 0;
    const auto played = [&] {
        return Single::GameState()->m_iInningCount > FirstInning(3) || match.Now() == eGameStep::EndGame;
    };
    for (int i = 0; i < 60000 && !played(); ++i) {
        if (match.Shows<KXUI_Skip>()) {
            const auto& button = *match.Screen<KXUI_Skip>()->m_pSkip;
            const size_t before = match.Port().Notes().size();
            for (int tap = 0; tap < 2; ++tap) {
                Press(button);
                match.Steps(2);
            }
            const auto& notes = match.Port().Notes();
            for (size_t n = before; n < notes.size(); ++n)
                EXPECT_EQ(notes[n].eOrder, eCtrlOrder::Skip) << NameOf(match.Now());
            ++skips;
        }
        match.Port().Ready();
        if (i % 40 == 0) match.Port().Pitch(ePitchType::FourSeam);
        match.Step();
    }
    EXPECT_TRUE(played());
    EXPECT_GT(skips, 5);
}

TEST(MatchScreens, TheWindowReachesThem) {
    std::string why;
    PlayedMatch match;
    const auto window = Window::Open({"Input", 1280, 720, true, false}, why);
    if (!window) GTEST_SKIP() << why;
    ConnectInput(*window);
    ASSERT_TRUE(match.Until(eGameStep::EnterReady));
    match.Steps(10);
    const auto& ready = *match.Screen<KXUIHitterControllerManager>()->m_pButtons->m_pNormalReady;
    const Vec2 at = TheUi().ToPixels(ready.Place().Position());
    for (WindowEvent::Kind kind : {WindowEvent::TouchDown, WindowEvent::TouchUp})
        window->events.Raise({kind, 0, at, {}});
    match.Steps(2);
    EXPECT_FALSE(match.Port().IsOpen(eCtrlOrder::Ready));

    match.Screen<KXUIInGameOptionManager>()->OnUIEventOpenOption();
    match.Steps(10);
    window->events.Raise({WindowEvent::KeyDown, 27, {}, {}});
    match.Steps(10);
    EXPECT_FALSE(match.Shows<KXUIInGameOptionManager>());
}
