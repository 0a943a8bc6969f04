// He pitches with his thumbs alone: one aims, the other throws.
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Look/PictureBook.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/Cards/PlayerCardInfo_PitchInfo.h"
#include "Script/UI/InGame/Fielding/KXUIDefenderControllerManager.h"
#include "Script/UI/InGame/Fielding/KXUIRunnerHead.h"
#include "Script/UI/InGame/Fielding/KXUI_Defender.h"
#include "Script/UI/InGame/Hud/KXUI_Skip.h"
#include "Script/UI/InGame/Pitching/AimDragArea.h"
#include "Script/UI/InGame/Pitching/KXUICheckBaseManager.h"
#include "Script/UI/InGame/Pitching/KXUIJoystickController.h"
#include "Script/UI/InGame/Pitching/KXUIPitcherControllerManager.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeManager.h"
#include "Script/UI/InGame/Pitching/StrikeZoneView.h"
#include "Script/UI/Widgets/UIJoystick.h"
#include "engine/ui/Button.h"
#include "engine/ui/Sprite.h"
#include "tests/Script/UI/PlayedMatch.h"

namespace {
constexpr int SlidIn = 10;  // ticks
Vec3 Aim() { return Single::StrikeZone()->GetPosition(eZoneObject::BallMark_PitchPos); }
int Count(eCtrlOrder order) {
    const auto& notes = PlayedMatch::Port().Notes();
    return static_cast<int>(
        std::count_if(notes.begin(), notes.end(), [=](const CtrlOrder& o) { return o.eOrder == order; }));
}

struct Half {
    std::vector<CtrlOrder> notes;
    int from = 0, to = 0;  // ticks
    uint64_t state = 0;
};
const MatchOrder Order{1, 3, true};

void PlayHalf(Half& half) {
    PlayedMatch match(Order.iSeed, Order.iInnings);
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType, false));
    const auto& panel = *match.Screen<KXUIPitcherControllerManager>();
    half.from = match.Port().GetTick();
    const MatchRadio& radio = Create("Watch")->Add<Watch>(Order.iInnings)->radio;
    const auto Steps = [&](int count) { match.Steps(count); };
    std::set<ePitchType> thrown;
    std::vector<ePitchType> types;
    for (int i = 0, step = 0; i < 60000 && !Single::Engine()->IsAttackToUser(); ++i) {
        const eGameStep before = match.Now();
        if (match.Shows<KXUI_Skip>()) Press(*match.Screen<KXUI_Skip>()->m_pSkip);
        if (before == eGameStep::StartPitch) EXPECT_FALSE(panel.m_pJoystick->m_cUIJoystick->Active()) << "too late";
        if (before == eGameStep::SelectBallType && step == SlidIn) {
            const Vec3 aim = Aim();
            const int pitches = Count(eCtrlOrder::PitchType);
            Drag(*panel.m_pJoystick->m_cUIJoystick, {pitches % 2 ? 30.0f : -30.0f, pitches % 3 ? 20.0f : -20.0f});
            Steps(2);
            EXPECT_GT(Distance(aim, Aim()), 0.02f);
            types = Single::Engine()->GetActionToPitcher()->Info()->GetPitchType();
            const ePitchType type = types[static_cast<size_t>(pitches) % types.size()];
            const auto* button = panel.m_pSelPitchType->GetButton(type);
            ASSERT_TRUE(button) << NameOf(type);
            Press(*button);
            Steps(2);
            EXPECT_EQ(Single::Engine()->GetActionToPitcher()->m_pPitchInfo.m_ePitchType, type);
            thrown.insert(type);
        }
        if (step == 2 * SlidIn && match.Shows<KXUI_Defender>())
            Press(*match.Screen<KXUI_Defender>()->m_Controller->m_arrBaseBtn[1]);
        Steps(1);
        step = match.Now() == before ? step + 1 : 0;
    }
    EXPECT_TRUE(Single::Engine()->IsAttackToUser());
    EXPECT_EQ(thrown.size(), types.size());
    EXPECT_GT(Count(eCtrlOrder::Release), 0);
    EXPECT_GT(Count(eCtrlOrder::Throw), 0);
    half.notes = match.Port().Notes();
    half.to = match.Port().GetTick();
    half.state = radio.m_iState;
}
}  // namespace

// The same orders without any screen lead to the same match.
TEST(Pitching, TouchesAlonePlayHalfAnInning) {
    Half half;
    PlayHalf(half);
    TestGame game(Order.iSeed);
    StartMatch(Order);
    KXCtrlPort& port = PlayedMatch::Port();
    size_t next = 0;
    const auto Play = [&](int to) {
        while (port.GetTick() < to) {
            next = port.Replay(half.notes, next);
            game.Step();
        }
    };
    Play(half.from);
    const MatchRadio& radio = Create("Watch")->Add<Watch>(Order.iInnings)->radio;
    Play(half.to);
    EXPECT_EQ(radio.m_iState, half.state);
}

TEST(Pitching, ATouchOnARunnerPicksHimOff) {
    PlayedMatch match;
    ASSERT_TRUE(match.UntilTrue([&] {
        return match.Now() == eGameStep::SelectBallType && !Single::Engine()->IsAttackToUser() &&
               Single::GameState()->IsMainSafeToBase1();
    }));
    match.Steps(SlidIn);
    const KXUICheckBaseManager& bases = *match.Screen<KXUIPitcherControllerManager>()->m_pCheckBase;
    EXPECT_EQ(bases.m_goRunnerBase2->IsActive(), Single::GameState()->IsMainSafeToBase2());
    Press(*bases.m_goRunnerBase1);
    match.Steps(2);
    EXPECT_EQ(Count(eCtrlOrder::PickOff), 1);
    for (int i = 0; i < 60 && match.Now() == eGameStep::SelectBallType; ++i) match.Step();  // he turns
    EXPECT_EQ(match.Now(), eGameStep::CheckPlay);
}

TEST(Pitching, AWalkIsGivenByItsButton) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType, false));
    match.Steps(SlidIn);
    Press(*match.Screen<KXUIPitcherControllerManager>()->m_pJoystick->m_pButtonIntentionFourBall->Get<Sprite>());
    match.Steps(2);
    EXPECT_EQ(match.Now(), eGameStep::IntentionFourBall);
}

TEST(Pitching, NoArrowOnACardContradictsThePitchKeys) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType, false));
    const auto sideOf = [](std::string_view arrow) {
        if (arrow == "SliderLeft" || arrow == "CurveLeft" || arrow == "Sinker") return -1;
        return arrow == "Slider" || arrow == "Curve" || arrow == "SinkerRight" ? 1 : 0;
    };
    KXPlayerInfo& pitcher = *Single::Engine()->GetActorToPitcher()->m_pInfo;
    for (const auto& [uid, card] : *TableOf<PlayerCardTable>().m_Data) {
        pitcher.m_pCardData = &card;
        for (const ePitchType type :
             {card.PitchSlot1, card.PitchSlot2, card.PitchSlot3, card.PitchSlot4, card.PitchSlot5}) {
            if (type == ePitchType::None) continue;
            const int drawn =
                sideOf(PictureBook::OfContent().RecipeOf("pitching_" + NameOf(type)).layers.back().Subject());
            const bool isMirrored = PlayerCardInfo_PitchInfo::IsMirrored(card.ThrowingHand == eDirection::Left, type);
            EXPECT_GE((isMirrored ? -drawn : drawn) * sideOf(KXUISelectPitchTypeButton::ArrowOf(type)), 0)
                << card.PlayerName << " " << NameOf(type);
        }
    }
}

TEST(Pitching, TheMarkFollowsAFingerOnTheStrikeZone) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType, false));
    match.Steps(SlidIn);
    const Vec3 before = Aim();
    Drag(*match.Screen<StrikeZoneView>()->aimArea->Get<AimDragArea>(), {-30, 20});
    match.Steps(2);
    const Vec3 moved = (Aim() - before) * StrikeZoneView::SpotOf({})->metre;
    EXPECT_NEAR(moved.x, 30, 2) << "the pitcher sees the zone from behind";
    EXPECT_NEAR(moved.y, 20, 2);
}
