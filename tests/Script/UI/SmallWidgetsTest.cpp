// Small parts of the match's panels: prompts, hints, and what floats over the field.
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/UI/InGame/Batting/KXUIHitterButtons.h"
#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/Hud/KXUISimplePlayerInfo.h"
#include "Script/UI/InGame/Hud/KXUISimplePlayerInfoManager.h"
#include "Script/UI/InGame/Hud/Spare/BuffNameHUD.h"
#include "Script/UI/InGame/Hud/Spare/DamageHUD.h"
#include "Script/UI/InGame/Hud/Spare/VitalHUD.h"
#include "Script/UI/InGame/MatchEnd/Spare/KXUIEndGameResultManager_Ranking.h"
#include "Script/UI/InGame/MatchEnd/Spare/KXUIEndGameResultRankController.h"
#include "Script/UI/InGame/Substitution/Spare/KXUIInGameToAttribute.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Widgets/UIJoystick.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"
#include "tests/Script/UI/PlayedMatch.h"

TEST(SmallWidgets, TheFirstBatterIsPromptedUntilHeIsReady) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::EnterReady));
    const KeyMotion& prompt = *match.Screen<KXUIHitterControllerManager>()->m_pButtons->readyPrompt;
    // The prompt comes with a delay: after 5 steps it must still be hidden, after 35 in all it
    // must show.
    match.Steps(5);
    EXPECT_FALSE(prompt.Active());
    match.Steps(30);
    EXPECT_TRUE(prompt.Active());
    ASSERT_TRUE(match.Port().Ready());
    match.Steps(12);
    // Two ends are accepted, since the prompt may be switched off or may stay active with its pill
    // faded out completely.
    EXPECT_TRUE(!prompt.Active() || prompt.Object().Below("Pill")->Get<DrawShift>()->opacity == 0);
}

TEST(SmallWidgets, HitsGoWhereTheDirectionStickPoints) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType));
    ASSERT_TRUE(match.Port().HitterControl(eHitterControl::TwoHand));
    match.Steps(10);
    const UIJoystick& stick = *match.Screen<KXUIHitterControllerManager>()->m_cUIBatDirectionJoystick;
    const Vec2 at = TheUi().ToPixels(stick.Place().Position());
    TheTouches().Hear({WindowEvent::TouchDown, 0, at, {}});
    // The finger is never lifted, so the direction is read while the stick is still held 40 pixels
    // to the right of its centre.
    TheTouches().Hear({WindowEvent::TouchMove, 0, at + Vec2{40, 0}, {}});
    match.Steps(2);
    EXPECT_EQ(Single::StrikeZone()->m_eBatDirection, eBatDirection::Right);
    // The same direction at two lengths: {-10, 20, 45} and {-0.2, 0.4, 0.9}. The stick may turn
    // the hit only sideways, so y/z has to stay 20/45, about 0.444, for both, while x moves to the
    // right of -10.
    for (const float length : {1.0f, 0.02f}) {
        const Vec3 hit = KXHardKXT::GetBatDirection(Vec3{-10, 20, 45} * length);
        EXPECT_GT(hit.x, -10);
        EXPECT_LT(hit.x, 45);
        EXPECT_NEAR(hit.y / hit.z, 20 / 45.0f, 0.001f);
    }
}

TEST(SmallWidgets, TheBattersTagHintsAtARepeatedPitchAndSlidesAway) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType, false));
    KXHardKXT::Instance()->m_bAiNonSwing = true;
    KXUISimplePlayerInfo& tag = *match.Screen<KXUISimplePlayerInfoManager>()->opponentInfo;
    for (const float opacity : {0.0f, 1.0f}) {  // two fastballs
        ASSERT_TRUE(match.Until(eGameStep::SelectBallType, false) && match.Until(eGameStep::Pitching, false));
        // The wide tolerance leaves room for a fade: up to 0.4 passes as hidden at the first
        // pitch, from 0.6 as shown at the second, and nothing passes as both.
        EXPECT_NEAR(tag.contactHint->opacity, opacity, 0.4f);
    }
    const float open = tag.Place().LocalPosition().x;
    // Both places are measured from the open position, not from the last one: the first press
    // moves the tag by its slide, the second must bring it back to an offset of 0.
    for (const float away : {tag.slide, 0.0f}) {
        Press(*tag.Object().Below("Tab")->Get<TouchBox>());
        match.Steps(12);
        EXPECT_NEAR(tag.Place().LocalPosition().x, open + away, 0.01f);
    }
}

TEST(SmallWidgets, FloatingHUDsShowOneChildWhileTheyAreEnabled) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::EnterReady));
    SceneObject* carrier = Create("Carrier");
    auto* name = carrier->Add<BuffNameHUD>();
    auto* damage = carrier->Add<DamageHUD>();
    auto* vital = carrier->Add<VitalHUD>();
    name->SetBuffNameHUD("Lost");
    EXPECT_FALSE(name->Child()) << "it has no root";
    // All three hang their child under the same object, so they must keep to their own child and
    // leave the others' alone.
    name->root = damage->root = vital->root = &match.Screen<KXUISimplePlayerInfoManager>()->Object();
    name->SetBuffNameHUD("Old");
    // A Ref turns empty when its object is destroyed, which is how the test sees below that the
    // second name replaced the first child instead of joining it.
    const Ref<SceneObject> old = name->Child();
    name->SetBuffNameHUD("Haste");
    damage->SetCriticalHUD(12, {});
    vital->m_fVitalGage = 0.5f;
    vital->Create();
    match.Steps(2);
    EXPECT_FALSE(old);
    // The damage is given as a positive 12 and shown with a minus sign.
    EXPECT_EQ(damage->Child()->Below("Text")->Get<Label>()->Text(), "-12");
    // The gauge is the width of the fill: 0.5 scales it to half. The value has an exact float
    // form, so it can be compared without a tolerance.
    EXPECT_EQ(vital->Child()->Below("Fill")->place.LocalScale().x, 0.5f);
    // Switching off the carrier disables the three components, and each must take its child away
    // with it; the children hang elsewhere and wouldn't vanish by themselves.
    carrier->SetActive(false);
    EXPECT_FALSE(name->Child() || damage->Child() || vital->Child());
}

TEST(SmallWidgets, AnAttributeSlotIsEmptiedByHiding) {
    TestGame game;
    auto* slot = Create("Attribute")->Add<KXUIInGameToAttribute>();
    slot->SetAbility(7);
    slot->SetActive(true);
    EXPECT_EQ(slot->AttributeID(), 7);
    // Hiding clears the slot to 0. Showing it again mustn't bring the 7 back, so a reused slot
    // starts empty until SetAbility is called.
    slot->SetActive(false);
    slot->SetActive(true);
    EXPECT_EQ(slot->AttributeID(), 0);
}

TEST(SmallWidgets, ARankingGoesOnOnceItsRowsAreAtRest) {
    TestGame game;
    SceneObject *next = Create("Next"), *page = Create("Page");
    // Both start switched off: the button so that only the ranking can switch it on, the page so
    // that the ranking isn't enabled before its button and rows are in place.
    next->SetActive(false);
    page->SetActive(false);
    auto* ranking = page->Add<KXUIEndGameResultManager_Ranking>();
    ranking->m_goNextButton = next;
    for (int rank = 1; rank <= 2; ++rank) {
        auto* row = Create("Row")->Add<KXUIEndGameResultRankController>();
        row->m_labelRank = row->Object().Add<Label>();
        ranking->m_listEndGameResultRankController.emplace_back(row);
    }
    page->SetActive(true);
    // The button is looked at before each row reports, so in the second round it must still be
    // hidden although row 1 is at rest. Ranks start at 1 and the list at 0, so rank 2 is the row
    // at index 1.
    for (int rank = 1; rank <= 2; ++rank) {
        EXPECT_FALSE(next->ActiveSelf());
        ranking->m_listEndGameResultRankController.at(static_cast<size_t>(rank) - 1)->AnimationFinish(rank);
        game.Steps(2);
    }
    EXPECT_TRUE(next->ActiveSelf());
    // Finishing also writes the rank into the row's label, with markup for bold and white around
    // the number.
    EXPECT_EQ(ranking->m_listEndGameResultRankController.at(1)->m_labelRank->Text(), "[b][ffffff]2[-][/b]");
}
