// The controls that skills bring, by touch.
#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/KXUIStrikeZone.h"
#include "Script/UI/InGame/KXUIControllerPitchInfoForHitter.h"
#include "Script/UI/InGame/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/KXUISelectPitchTypeButton.h"
#include "Script/UI/InGame/KXUISelectPitchTypeManager.h"
#include "Script/UI/InGame/SkillBalloonUI.h"
#include "Script/UI/InGame/SkillButtonUI.h"
#include "Script/UI/Widgets/UIJoystick.h"
#include "engine/ui/Button.h"
#include "tests/Script/Match/GiveSkill.h"
#include "tests/Script/UI/PlayedMatch.h"

namespace {

// All players of both clubs have the skill.
struct SkilledMatch : PlayedMatch {
    explicit SkilledMatch(eSkillCondition skill) {
        UntilTrue([] { return Now() == eGameStep::EnterHitter; });
        GiveSkill(*Single::Engine()->GetTeamToAttack(), skill);
        GiveSkill(*Single::Engine()->GetTeamToDefense(), skill);
    }
};

}  // namespace

TEST(SkillPanels, TheButtonArmsTheSwing) {
    SkilledMatch match(eSkillCondition::OneTimeSwing);
    ASSERT_TRUE(match.UntilTrue([] { return PlayedMatch::Shows<SkillButtonUI>(); }));
    const auto& panel = *match.Screen<SkillButtonUI>();
    match.Steps(9);  // it slides in
    Press(*panel.skill->Get<Button>());
    match.Steps(3);
    EXPECT_TRUE(IngameUI::Skills().IsSkillActivated());
    EXPECT_TRUE(panel.armed->ActiveInTree());
}

TEST(SkillPanels, ATapGuessesThePitch) {
    SkilledMatch match(eSkillCondition::PitchPrediction);
    ASSERT_TRUE(match.UntilTrue([] { return PlayedMatch::Shows<KXUIControllerPitchInfoForHitter>(); }));
    match.Steps(9);  // it slides in
    const auto& button = *match.Screen<KXUIControllerPitchInfoForHitter>()->mPitchButtonManager->m_pButtons[1];
    Press(button);
    match.Steps(3);
    EXPECT_EQ(IngameUI::Skills().GetPitchGuess(), button.m_ePitchType);
}

TEST(SkillPanels, TheStickMovesTheGuessedSpot) {
    SkilledMatch match(eSkillCondition::GuessHitting);
    ASSERT_TRUE(match.UntilTrue(
        [] { return IngameUI::Skills().IsJoystickManual() && PlayedMatch::Port().IsOpen(eCtrlOrder::GuessArea); }));
    const auto spot = [] { return Single::StrikeZone()->GetPosition(eZoneObject::Bat_GuessHitArea).x; };
    match.Steps(9);
    const float before = spot();
    Drag(*match.Screen<KXUIHitterControllerManager>()->m_pJoystick, {40, 0});
    match.Steps(3);
    EXPECT_GT(spot(), before + 0.05f);
}

TEST(SkillPanels, ABalloonTellsWhatTheKnuckleballGains) {
    SkilledMatch match(eSkillCondition::UpgradeKnuckle);
    EXPECT_TRUE(match.UntilTrue([waited = 0]() mutable {
        if (++waited % 40 == 0) PlayedMatch::Port().Pitch(ePitchType::TwoSeam);
        return PlayedMatch::Shows<SkillBalloonUI>();
    }));
}
