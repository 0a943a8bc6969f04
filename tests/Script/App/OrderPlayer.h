/*
 * Drives a whole match tick by tick, either with the orders of a scripted player or with the notes
 * of an earlier run, and hands back what is needed to compare the two. Play starts the match and
 * then, before each tick, calls Player::Act or the port's Replay. Act reads the match through the
 * Single accessors, gives its orders to the port and counts those that were accepted. A Player
 * binds its port when it is built, which Play does after StartMatch.
 */
#pragma once
// Whole matches that are played through the port, and played again from its notes.
#include "Script/App/MatchRun.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/scene/Loop.h"
#include "tests/AnyOrder.h"
#include "tests/Test.h"

// Plays the visitors by orders alone: bats by timing, pitches round the zone, steals, throws to first, and uses what
// his skills offer.
struct Player {
    struct Habits {
        bool throws = true;
        int fiddles = 0;  // of ticks: gives any order that is open; 0 is never
    };
    Habits habits;
    // Play seeds it from the match order, so the same seed fiddles in the same way.
    Random dice{};
    KXCtrlPort& port = Single::ActorCtrl()->Port();
    std::map<eCtrlOrder, int> taken;
    // Counts the pitches he faces as well as those he throws. Remainders of it choose the orders,
    // which gives variety without any dice.
    int pitches = 0;
    eGameStep step = eGameStep::None;

    void Note(eCtrlOrder order, bool done) {
        if (done) ++taken[order];
    }
    void Act() {
        const KXGameState& state = *Single::GameState();
        // Keeps the step of the previous tick, so before != step holds just on the first tick in a
        // new step.
        const eGameStep before = std::exchange(step, Single::GameStep()->GetCurrentStep());
        Note(eCtrlOrder::Ready, port.IsOpen(eCtrlOrder::Ready) && port.Ready());
        if (port.IsOpen(eCtrlOrder::Skip)) Note(eCtrlOrder::Skip, port.Skip());
        if (before != step) UseSkills();
        // The test for > 0 comes first, so a player who doesn't fiddle draws nothing from his
        // dice.
        if (habits.fiddles > 0 && dice.Below(habits.fiddles) == 0) GiveAnyOrder(port, dice);
        if (Single::Engine()->IsAttackToUser()) {
            Bat(state, before != step);
        } else {
            Defend(state);
        }
    }
    void UseSkills() {
        const SkillControls& skills = Single::ActorCtrl()->Skills();
        Note(eCtrlOrder::SkipStart, port.SkipStart());
        // Presses the button early for such a batter; Bat lets it go later with Swing(false).
        if (step == eGameStep::StartPitch && HoldsSwing()) port.Swing(true);
        if (step != eGameStep::SelectBallType) return;
        Note(eCtrlOrder::SkillButton, port.SkillButton(true));
        Note(eCtrlOrder::GuessPitch, port.GuessPitch(ePitchType::FourSeam));
        if (skills.IsJoystickManual()) Note(eCtrlOrder::GuessArea, port.GuessArea({0.01f, -0.01f}));
        if (skills.IsShiftOpen()) Note(eCtrlOrder::Shift, port.Shift(static_cast<eSimulCtrlShift>(pitches % 5)));
    }
    static bool HoldsSwing() {  // this batter swings when the button is let go
        return Single::Engine()->IsAttackToUser() && Single::Engine()->GetActionToNowHitter()->IsReleaseHitter();
    }
    void Bat(const KXGameState& state, bool entered) {
        const eEnterOrder runner = state.GetPlayerToMainSafeBase(eBASE::BASE_1);
        // Once per stay in the step. Pitch 4 bunts, pitch 5 aims with false and pitch 14 with
        // true, since 14 % 9 is 5 and 14 is even; every third pitch tries a steal if someone is on
        // first.
        if (step == eGameStep::SelectBallType && entered) {
            ++pitches;
            if (runner != eEnterOrder::NONE && pitches % 3 == 0) Note(eCtrlOrder::Steal, port.Steal(runner));
            if (pitches % 9 == 4) Note(eCtrlOrder::Bunt, port.Bunt(true));
            if (pitches % 9 == 5) Note(eCtrlOrder::Aim, port.Aim(pitches % 2 == 0));
        }
        if (step == eGameStep::HitsPlay && Single::GameStep()->m_iCallCnt == 60)
            Note(eCtrlOrder::AllAdvance, port.AllAdvance());
        if (step == eGameStep::HitsPlay && Single::GameStep()->m_iCallCnt == 90)
            Note(eCtrlOrder::Turn, port.Turn(eBASE::BASE_1));
        KXBall* ball = Single::Engine()->GetCurrentBall();
        // No swing while a bunt is on, as it would spoil the bunt order given above.
        if (step != eGameStep::Pitching || !ball || !ball->IsPitching() || state.m_bDetailBunt) return;
        // The swing comes 0, 1 or 2 frames after the ball's swing frame, and the ratio runs
        // through 0 to 0.75. Pitch 5 swings 2 frames late with ratio 0.25.
        const int late = pitches % 3;
        if (ball->PitchInfo().m_iFrame == ball->GetSwingFream() + late)
            Note(eCtrlOrder::Swing, port.Swing(!HoldsSwing(), 0.25f * static_cast<float>(pitches % 4)));
    }
    void Defend(const KXGameState& state) {
        const int tick = Single::GameStep()->m_iCallCnt;
        if (habits.throws && tick == 20) Note(eCtrlOrder::Throw, port.Throw(eBASE::BASE_1));
        const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
        if (tick != 10 || !port.IsOpen(eCtrlOrder::PitchType)) return;
        ++pitches;
        const eEnterOrder runner = state.GetPlayerToMainSafeBase(eBASE::BASE_1);
        // The order of these checks decides when several fit: pitch 25 is a pick-off with a runner
        // on first, and otherwise a change of pitcher.
        if (runner != eEnterOrder::NONE && pitches % 5 == 0) return Note(eCtrlOrder::PickOff, port.PickOff(runner));
        if (pitches % 25 == 0) {
            // Returns in its first round, so it takes the first reliever. With none left it falls
            // through to the choices below.
            for (const auto& [reliever, actor] : Single::Engine()->GetTeamToDefense()->m_dicChangeToPitcher)
                return Note(eCtrlOrder::ChangePitcher, port.ChangePitcher(reliever));
        }
        if (pitches % 15 == 0) return Note(eCtrlOrder::Walk, port.Walk());
        // Walks over a grid of nine points. Pitch 7 gives x = 0 (7 % 3 - 1) and y = 0.18 (7 / 3 %
        // 3 - 1 = 1).
        Note(eCtrlOrder::PitchPoint, port.MovePitch({0.16f * static_cast<float>(pitches % 3 - 1),
                                                     0.18f * static_cast<float>(pitches / 3 % 3 - 1)}));
        const auto types = pitcher->Info()->GetPitchType();
        Note(eCtrlOrder::PitchType, port.Pitch(types[static_cast<size_t>(pitches) % types.size()]));
    }
};

// The notes can go back into Play as its replay. In a replay taken stays empty, because Act isn't
// called.
struct Outcome {
    BoxScore box;
    std::vector<CtrlOrder> notes;
    std::map<eCtrlOrder, int> taken;
    std::vector<LogLine> log;
};
inline Outcome Play(const MatchOrder& order, Player::Habits habits = {},
                    const std::vector<CtrlOrder>* replay = nullptr) {
    TestGame game(order.iSeed);
    StartMatch(order);
    MatchRadio radio(FirstInning(order.iInnings), {});
    Player player{.habits = habits, .dice = Random(order.iSeed)};
    constexpr int LongestMatch = 100000;  // ticks
    size_t next = 0;
    int ticks = 0;
    // The limit ends a match that hangs; ticks then equals LongestMatch and the check below fails
    // with the name of the step.
    while (!Single::GameStep()->IsCurrentStep(eGameStep::EndGame) && ++ticks < LongestMatch) {
        if (replay) {
            // Replay returns where to go on in the notes, so next must be carried from tick to
            // tick.
            next = player.port.Replay(*replay, next);
        } else {
            player.Act();
        }
        game.Step();
        radio.FrameMove();
    }
    EXPECT_LT(ticks, LongestMatch) << "it stands still in " << NameOf(Single::GameStep()->GetCurrentStep());
    player.port.Skip();  // the players run off
    game.Steps(4);
    EXPECT_TRUE(Single::GameStep()->IsCurrentStep(eGameStep::EndGameScore));
    return {ResultOf(radio, order), player.port.Notes(), player.taken, game.log};
}
