// Half innings at bat through touches alone: ready, a swing as the ring closes, a bunt, a steal.
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/UI/InGame/Batting/KXUIHitterButtons.h"
#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/Fielding/KXUIRunnerHead.h"
#include "Script/UI/InGame/Fielding/UIStealManager.h"
#include "Script/UI/InGame/Hud/KXUI_Skip.h"
#include "Script/UI/Widgets/UIJoystick.h"
#include "engine/ui/Button.h"
#include "engine/ui/Ui.h"
#include "tests/Script/UI/PlayedMatch.h"

namespace {

struct Batting : PlayedMatch {
    Batting() : PlayedMatch(1, 9) {}
    int swingCount = 0, met = 0, bunts = 0, steals = 0, readied = 0, halves = 0;
    bool hasSwung = false, mayBunt = false;
    eGameStep before = eGameStep::None;

    static bool Touch(const Component* control) {
        if (!control || TheTouches().Under(TheUi().ToPixels(control->Place().Position())) != &control->Object())
            return false;
        Press(*control);
        return true;
    }
    // One tick of a player with one thumb.
    void Play() {
        const eGameStep now = Now();
        if (now != before) Note(now);
        before = now;
        const auto& screen = *Screen<KXUIHitterControllerManager>();
        const bool shown = Shows<KXUIHitterControllerManager>();
        if (Shows<KXUI_Skip>()) {
            Touch(Screen<KXUI_Skip>()->m_pSkip);
        } else if (shown && Port().IsOpen(eCtrlOrder::Ready)) {
            if (mayBunt && bunts == 0 && Touch(screen.m_pButtons->m_pBunt)) {
                Steps(2);
                EXPECT_TRUE(Single::GameState()->m_bDetailBunt);
                EXPECT_FALSE(screen.m_pButtons->m_pNormalSwing->Object().ActiveInTree());
                ++bunts;
            }
            readied += Touch(screen.m_pButtons->m_pNormalReady);
        } else if (shown && steals == 0 && Port().IsOpen(eCtrlOrder::Steal)) {
            TrySteal(*screen.m_pStealManager);
        } else if (shown && !hasSwung && !Single::GameState()->m_bDetailBunt) {
            const auto ring = Single::StrikeZone()->GetHitGuide(0);
            constexpr float Closed = 1.3f;
            if (ring && *ring < Closed && !Single::StrikeZone()->IsBallToSee()) {
                hasSwung = Touch(screen.m_pButtons->m_pNormalSwing);
                swingCount += hasSwung;
            }
        }
        Step();
    }
    void Note(eGameStep now) {
        using enum eGameStep;
        if (now == SelectBallType) hasSwung = false;
        const bool isMet = now == HitsPlay || now == FoulPlay || (now >= HomeRunNormal && now <= HomeRunNodoubt3);
        if (hasSwung && isMet) ++met;
    }
    void TrySteal(const UIStealManager& buttons) {
        const eEnterOrder runnerID = UIStealManager::GetRunnerToBase(eBASE::BASE_1);
        if (runnerID == eEnterOrder::NONE || !Touch(buttons.m_arrClickBase[0]->Get<Button>())) return;
        Steps(2);
        EXPECT_EQ(buttons.m_arrRunnerBase[0]->m_eRunnerID, runnerID);
        const KXActionHitter* runner = Single::Engine()->GetActionToAttacker(runnerID);
        if (!runner || !runner->IsStealBase()) return;  // the pitch was faster
        EXPECT_TRUE(buttons.m_arrBaseSteal[0]->ActiveInTree());
        ++steals;
    }
};

float BatX() { return Single::StrikeZone()->GetPosition(eZoneObject::Bat_Normal).x; }

// Pulls the stick to the right and answers where the finger rests then.
Vec2 Drag(PlayedMatch& match, const UIJoystick& stick) {
    const Vec2 at = TheUi().ToPixels(stick.Place().Position()), to = at + Vec2{40, 0};
    TheTouches().Hear({WindowEvent::TouchDown, 0, at, {}});
    TheTouches().Hear({WindowEvent::TouchMove, 0, to, {}});
    match.Steps(2);
    return to;
}

}  // namespace

TEST(Batting, HalfAnInningByTouchAlone) {
    Batting match;
    constexpr int Enough = 30;  // swings, so that luck evens out
    const auto done = [&] {
        return match.halves > 0 && match.steals > 0 && match.bunts > 0 && match.swingCount >= Enough;
    };
    for (int i = 0; i < 60000 && !done() && match.Now() != eGameStep::EndGame; ++i) {
        match.mayBunt = match.readied >= 2;
        if (Single::Engine()->IsAttackToUser()) {
            KXHardKXT::Instance()->m_bPitchToCenterPos = true;
            match.Play();
            match.halves += !Single::Engine()->IsAttackToUser();
        } else {
            match.UntilTrue([] { return false; }, 1);  // the other half plays itself
        }
    }
    EXPECT_GE(match.readied, 3);
    EXPECT_GE(match.bunts, 1);
    EXPECT_GE(match.steals, 1);
    EXPECT_GE(match.swingCount, Enough);
    EXPECT_GE(match.met * 2, match.swingCount)
        << "who swings as the ring closes meets the ball: " << match.met << " of " << match.swingCount;
}

namespace {

// How many of ten pitches he meets that come down the middle, if he presses at these ticks after the ring has shut.
int MeetsOfTen(const std::vector<int>& presses, float ratio = 0) {
    constexpr StepSet Met = GameSteps::HomeRun | StepSet{eGameStep::HitsPlay, eGameStep::FoulPlay};
    PlayedMatch match(1, 9);
    KXHardKXT::Instance()->m_bPitchToCenterPos = true;
    int pitches = 0, met = 0, sinceShut = 0;
    bool flew = false;
    match.UntilTrue([&] {
        const bool flies = match.Now() == eGameStep::Pitching && Single::Engine()->IsAttackToUser();
        KXBall* ball = Single::Engine()->GetCurrentBall();
        if (flies) {
            sinceShut = ball->IsPitching() ? ball->PitchInfo().m_iFrame - ball->GetSwingFream() - 1 : sinceShut + 1;
            if (std::ranges::count(presses, sinceShut) > 0) match.Port().Swing(true, ratio);
        }
        if (std::exchange(flew, flies) && !flies) {
            ++pitches;
            met += Met.Has(match.Now());
        }
        return pitches == 10;
    });
    EXPECT_EQ(pitches, 10);
    return met;
}

}  // namespace

TEST(Batting, OnlyTheFirstSwingAtAPitchCountsAndALateOneMisses) {
    EXPECT_GE(MeetsOfTen({0}), 7);
    EXPECT_LE(MeetsOfTen({-7, 0}), 1) << "a second swing after an early one";
    for (const int late : {3, 4, 5})
        for (const float ratio : {0.0f, 0.5f})
            EXPECT_LE(MeetsOfTen({late}, ratio), 1) << "late by " << late + ratio << " ticks";
}

TEST(Batting, ThePowerKeyServesUntilItIsTappedAgain) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::EnterReady));
    match.Steps(15);
    const auto& screen = *match.Screen<KXUIHitterControllerManager>();
    const auto tap = [&](const Component& key) {
        Press(key);
        match.Steps(2);
    };
    tap(*screen.m_pButtons->m_pPower);
    EXPECT_TRUE(Single::GameState()->IsPowerOn());
    EXPECT_FALSE(screen.m_pJoystick->Active()) << "the aim would be lost";
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType));
    match.Steps(2);
    EXPECT_TRUE(screen.m_pJoystick->Active()) << "he has to aim";
    const float before = BatX();
    TheTouches().Hear({WindowEvent::TouchUp, 0, Drag(match, *screen.m_pJoystick), {}});
    match.Steps(2);
    EXPECT_GT(BatX(), before + 0.05f) << "the same finger swings";
    tap(*screen.m_pButtons->m_pBunt);
    EXPECT_FALSE(Single::GameState()->m_bDetailBunt) << "no bunt with power";
    match.swings = true;
    const KXActionHitter* batter = nullptr;
    ASSERT_TRUE(match.UntilTrue([&] {
        batter = Single::Engine()->GetActionToNowHitter(false);
        return match.Now() == eGameStep::Pitching && batter && batter->IsDoSwing();
    }));
    EXPECT_TRUE(batter->m_pHitInfo->m_pSwingInfo->m_bIsPower);
    ASSERT_TRUE(match.UntilTrue(
        [&] { return match.Port().IsOpen(eCtrlOrder::Power) && match.Now() == eGameStep::SelectBallType; }));
    match.Steps(15);
    tap(*screen.m_pButtons->m_pPower);
    EXPECT_FALSE(Single::GameState()->IsPowerOn());
    for (const bool again : {false, true}) {  // the second time he is just taking his stance
        ASSERT_TRUE(match.Port().HitterControl(eHitterControl::BuntDetail));
        match.Port().Power(again);
        match.Steps(2);
        EXPECT_EQ(Single::GameState()->m_eBuntState, eHitterCtrlState::Select);
    }
    KXActionHitter& bunter = *Single::Engine()->GetActionToNowHitter(false);
    bunter.SetAnimToSwingReady(0);  // the pitch comes
    match.Steps(10);
    EXPECT_TRUE(bunter.IsStateToBunt());
}

// One hand on the mouse, the other on the space bar.
TEST(Batting, WithAMouseTheSpaceBarSwingsWhileTheStickAims) {
    PlayedMatch match;
    const auto tapSpace = [&] {
        for (const auto kind : {WindowEvent::KeyDown, WindowEvent::KeyUp}) {
            TheTouches().Hear({kind, ' ', {}, {}});
            match.Steps(2);
        }
        return match.Port().Notes().back().eOrder;
    };
    ASSERT_TRUE(match.Until(eGameStep::EnterReady));
    match.Steps(15);
    EXPECT_EQ(tapSpace(), eCtrlOrder::Ready);
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType));
    ASSERT_TRUE(match.Port().HitterControl(eHitterControl::TwoHand));
    match.Steps(10);
    const float before = BatX();
    const Vec2 held = Drag(match, *match.Screen<KXUIHitterControllerManager>()->m_pJoystick);
    ASSERT_TRUE(match.UntilTrue([&] { return match.Now() == eGameStep::Pitching; }));
    EXPECT_EQ(tapSpace(), eCtrlOrder::Swing);
    EXPECT_GT(BatX(), before + 0.05f) << "the stick has been let go";
    TheTouches().Hear({WindowEvent::TouchUp, 0, held, {}});

    ASSERT_TRUE(match.Until(eGameStep::SelectBallType, false));
    match.Steps(15);
    EXPECT_EQ(tapSpace(), eCtrlOrder::Release) << "of the pitch that is lit";
}

TEST(Batting, TheSticksFollowTheWayOfBatting) {
    using enum eHitterControl;
    using Panel = KXUIHitterControllerManager;
    constexpr struct {
        eHitterControl type;
        Ref<UIJoystick> Panel::*stick;
        bool shown, movesBat, turnsBunt;
    } Cases[] = {{AutoTwoHand, &Panel::m_pJoystick, false, false, false},
                 {HalfAuto, &Panel::m_pJoystick, true, true, false},
                 {TwoHand, &Panel::m_pJoystick, true, true, false},
                 {OneHand, &Panel::m_pOneHandSwing, true, true, false},
                 {Bunt, &Panel::m_pJoystick, true, false, true},
                 {BuntDetail, &Panel::m_pJoystick, true, false, true},
                 {BuntDetail, &Panel::m_cUIBuntJoystick, true, true, false}};
    for (const auto& c : Cases) {
        SCOPED_TRACE(NameOf(c.type));
        PlayedMatch match;
        ASSERT_TRUE(match.Until(eGameStep::SelectBallType));
        ASSERT_TRUE(match.Port().HitterControl(c.type));
        match.Steps(10);
        EXPECT_EQ(Panel::ControllType(), c.type);
        const UIJoystick& stick = *(match.Screen<Panel>()->*c.stick);
        ASSERT_EQ(stick.Active(), c.shown);
        EXPECT_EQ(match.Screen<Panel>()->aim->Get<Button>()->Enabled(), c.type < Bunt);
        const float before = BatX();
        const Vec2 to = Drag(match, stick);
        EXPECT_EQ(BatX() > before + 0.05f, c.movesBat);
        EXPECT_EQ(Single::StrikeZone()->GetBuntDirection() > 5, c.turnsBunt);
        TheTouches().Hear({WindowEvent::TouchUp, 0, to, {}});
        match.Steps(2);
        const auto& notes = match.Port().Notes();
        EXPECT_EQ(std::any_of(notes.begin(), notes.end(), [](auto& note) { return note.eOrder == eCtrlOrder::Swing; }),
                  c.type == OneHand);
    }
}

// One mark a pitch of this batter, and none of the one before.
TEST(Batting, TheZoneRemembersThePitchesOfThisBatter) {
    PlayedMatch match;
    ASSERT_TRUE(match.UntilTrue([] {
        return Single::GameState()->m_iPitchCntPerOneHitter == 3 && PlayedMatch::Now() == eGameStep::SelectBallType;
    }));
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    EXPECT_EQ(zone.GetMarkCount(), 3);
    EXPECT_EQ(zone.GetPastBallMark(zone.m_iPastBallMarkIdx)->iPitchCnt, 3);
    EXPECT_EQ(zone.GetPastBallMark(1)->fAlpha, 0.5f);
    ASSERT_TRUE(match.UntilTrue([] {
        return Single::GameState()->m_iPitchCntPerOneHitter == 0 && PlayedMatch::Now() == eGameStep::EnterReady;
    }));
    EXPECT_EQ(zone.GetMarkCount(), 0);
}
