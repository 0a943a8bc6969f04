#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/UI/InGame/Fielding/KXUIInGame_Shift.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "tests/Script/UI/PlayedMatch.h"

struct ShiftListener : Tracked {
    void OnShift() { ++heard; }
    int heard = 0;
};

TEST(Shift, IsChosenFromTheMenu) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType, false));
    auto& panel = *match.Screen<KXUIInGame_Shift>();
    EXPECT_FALSE(match.Shows<KXUIInGame_Shift>());
    ShiftListener listener;
    IngameUI::Skills().OpenShift(Call<&ShiftListener::OnShift>(&listener));
    match.Steps(10);
    const auto touch = [&](SceneObject& object) {
        Press(*object.Get<TouchBox>());
        match.Steps(6);  // the menu slides in
    };
    const auto& shift = Single::GameState()->m_eSimulCtrlShiftMode;

    touch(*panel.m_goShiftBtn);
    ASSERT_TRUE(panel.m_goShiftMenu->ActiveSelf());
    touch(*panel.m_goShiftMenu);  // beside the entries
    EXPECT_TRUE(panel.m_goShiftMenu->ActiveSelf());
    touch(*panel.m_arrayOn[4]->Parent());
    EXPECT_EQ(shift, eSimulCtrlShift::Left);
    EXPECT_EQ(panel.m_shiftIcon->sprite, "shift_left");
    EXPECT_EQ(panel.m_shiftLabel->Text(), "RIGHT");  // as the pitcher's camera sees it
    EXPECT_FALSE(panel.m_goShiftMenu->ActiveSelf());
    EXPECT_EQ(listener.heard, 1);
    for (size_t i = 0; i < panel.m_EffectsSHift.size(); ++i) EXPECT_EQ(panel.m_EffectsSHift[i]->ActiveSelf(), i == 2);

    touch(*panel.m_goShiftBtn);
    EXPECT_TRUE(panel.m_arrayOn[4]->ActiveSelf());
    TheTouches().onPress.Raise(nullptr, true);  // on the field
    EXPECT_FALSE(panel.m_goShiftMenu->ActiveSelf());
    EXPECT_EQ(shift, eSimulCtrlShift::Left);
    EXPECT_EQ(listener.heard, 1);
}
