/*
 * Plays a match in a person's place by giving orders through the control port, with errors and
 * delays that depend on a skill and on habits. Act is called once a tick and either bats and runs
 * or pitches and fields, depending on which side the user is on. What has to last longer than a
 * tick, such as countdowns and the decision to swing, is kept in members that are cleared when the
 * choice of a new pitch begins.
 */
#include "tests/benchmarks/ModelledPlayer.h"

#include <numbers>

#include "Script/Framework/Single.h"
#include "Script/Match/Action/HeldBallChoice.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eBASE;

namespace {
// Not rounded, so that a countdown can end within a tick.
constexpr float InTicks(float seconds) { return seconds / Clock::TickLength; }
}  // namespace

void ModelledPlayer::Act() {
    KXCtrlPort& port = Single::ActorCtrl()->Port();
    const KXGameStepManager& steps = *Single::GameStep();
    // Stores the new visit and compares the old one with it, so this is true only in the first
    // tick that sees a step.
    const bool entered = std::exchange(m_visit, steps.GetVisit()) != steps.GetVisit();
    if (entered && steps.IsCurrentStep(eGameStep::SelectBallType)) {
        m_ballEvents = m_looseTicks = 0;
        m_ticksToPress.reset();
        m_swings.reset();
        m_ticksToThrow.reset();
        m_hasPressed = false;
    }
    port.Skip();
    if (Single::Engine()->IsAttackToUser()) {
        Bat(port);
        Run(port);
    } else {
        Pitch(port);
        Field(port);
    }
}

// A normally distributed error around 0, by the Box-Muller method; about one in three is larger
// than the deviation. The logarithm takes 1 - Unit() so that a draw of 0 does no harm.
float ModelledPlayer::Error(float deviation) {
    const float radius = std::sqrt(-2 * std::log(1 - m_dice.Unit()));
    return deviation * radius * std::cos(2 * std::numbers::pi_v<float> * m_dice.Unit());
}

// ---- pitching

void ModelledPlayer::Pitch(KXCtrlPort& port) {
    constexpr float Thinks = 1;  // seconds
    if (!port.IsOpen(eCtrlOrder::PitchType) || Single::GameStep()->m_iCallCnt < InTicks(Thinks)) return;
    const Vec3 mark = Single::StrikeZone()->GetPosition(eZoneObject::BallMark_PitchPos);
    // The port takes a movement, not a place, so the mark's present position is subtracted from
    // the target after the error of aim is added.
    port.MovePitch(PlaceToPitch() + Vec2{Error(m_skill.aim), Error(m_skill.aim)} - Vec2{mark.x, mark.y});
    const auto types = Single::Engine()->GetActorToPitcher()->Info()->GetPitchType();
    port.Pitch(types[m_habits.samePitch ? 0 : static_cast<size_t>(m_dice.Below(ToInt(types.size())))]);
}

// Just inside an edge of the strike zone.
Vec2 ModelledPlayer::PlaceToPitch() {
    constexpr float Inside = 0.85f;
    const Vec4 zone = Single::StrikeZone()->GetSizeToZone(Inside, 0);
    const Vec2 centre{(zone.x + zone.z) / 2, (zone.y + zone.w) / 2};
    if (m_habits.downTheMiddle) return centre;
    const Vec2 anywhere{m_dice.Between(zone.x, zone.z), m_dice.Between(zone.y, zone.w)};
    if (HasWhim()) return anywhere;
    // The first toss picks the pair of edges, left and right or top and bottom, and the second one
    // of the two. The other coordinate stays random along that edge.
    return m_dice.Chance(0.5f) ? Vec2{m_dice.Chance(0.5f) ? zone.x : zone.z, anywhere.y}
                               : Vec2{anywhere.x, m_dice.Chance(0.5f) ? zone.y : zone.w};
}

// ---- batting

void ModelledPlayer::Bat(KXCtrlPort& port) {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    const KXActionHitter* batter = Single::Engine()->GetActionToNowHitter(false);
    if (!ball || !batter || m_hasPressed) return;
    const bool holdsSwing = batter->IsReleaseHitter();  // this batter swings when the button is let go
    if (holdsSwing && Single::GameStep()->IsCurrentStep(eGameStep::StartPitch)) port.Swing(true);
    // The countdown is set in the first tick that sees the ball being pitched, and falls by one in
    // each tick after it.
    if (m_ticksToPress) {
        --*m_ticksToPress;
    } else if (ball->IsPitching()) {
        constexpr int RingShuts = 1;  // ticks after the first at which a swing can meet the ball
        // With a swing frame of 20 and the ball at frame 3, 18 ticks remain before the error of
        // timing is added.
        m_ticksToPress = static_cast<float>(ball->GetSwingFream() + RingShuts - ball->PitchInfo().m_iFrame) +
                         Error(InTicks(m_skill.press));
    } else {
        return;
    }
    constexpr float Decides = 0.25f;  // seconds before he presses
    // Decided once and kept; asking again in each tick would roll the dice anew.
    if (!m_swings && *m_ticksToPress < InTicks(Decides)) m_swings = DecideToSwing();
    if (*m_ticksToPress >= 1 || !m_swings.value_or(false)) return;
    // What is left of the countdown tells where within the tick he presses: 0.4 is passed on as it
    // is, and a countdown already below 0 becomes 0.
    port.Swing(!holdsSwing, Clamp01(*m_ticksToPress));
    m_hasPressed = true;
}

// Beginners are told what is a ball. Who isn't has learned how the pitches break.
bool ModelledPlayer::DecideToSwing() {
    if (m_habits.swingsAtAll) return true;
    if (HasWhim()) return m_dice.Chance(0.5f);
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    if (zone.IsShowGuidedBall()) return !zone.IsBallToSee();
    const Vec3 arrival = Single::Engine()->GetCurrentBall()->GetArrivePosToPitch();
    // The error of sight is added to the place and not to the verdict, so pitches near the edge
    // are misjudged most easily.
    return Single::Judge()->IsStrikeToPos(arrival + Vec3{Error(m_skill.sight), Error(m_skill.sight), 0});
}

// His runners take no extra base by themselves.
void ModelledPlayer::Run(KXCtrlPort& port) {
    constexpr float Hesitates = 1.5f;  // seconds
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay) || !ball) return;
    const bool isLoose = ball->m_iAllBallBoundCount > 0 && !ball->IsAttach() &&
                         KXHardKXT::IsOutFieldDefender(Single::GameState()->GetCatchBallOfFirster());
    m_looseTicks = isLoose ? m_looseTicks + 1 : 0;
    // Compared for equality, so the order is given once for each time the ball lies loose. A catch
    // sets the count back to 0.
    if (m_looseTicks == static_cast<int>(InTicks(Hesitates))) port.AllAdvance();
}

// ---- fielding

// Over the relay no fielder of the user throws by himself.
void ModelledPlayer::Field(KXCtrlPort& port) {
    constexpr float Quickest = 0.4f, Slowest = 0.9f;  // seconds
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball || !port.IsOpen(eCtrlOrder::Throw)) return;
    const int catches = ball->AttachInfo().m_iCatchCount;
    // Counts what a fielder has to react to. A ball that bounces gives 1 and its first catch 2;
    // one caught in the air goes straight to 2.
    const int events = catches + (catches > 0 || ball->m_iAllBallBoundCount > 0);
    // Each new event starts the delay afresh, so a throw is always timed from the latest bounce or
    // catch that changed the count.
    if (std::exchange(m_ballEvents, events) != events && events > 0)
        m_ticksToThrow = static_cast<int>(InTicks(m_dice.Between(Quickest, Slowest)));
    if (!m_ticksToThrow || --*m_ticksToThrow > 0) return;
    m_ticksToThrow.reset();
    if (!Single::GameState()->IsRunningRunner()) return;
    port.Throw(HasWhim() ? BASE_1 : BaseToThrowTo(*ball));
}

// The base that the match would suggest to a beginner. While the ball rolls to an infielder it is first.
eBASE ModelledPlayer::BaseToThrowTo(const KXBall& ball) const {
    const KXGameState& state = *Single::GameState();
    const eBASE goal = state.GetGoalBaseOfFirster();
    if (!ball.IsAttach()) {
        // An infielder's ball goes to first. For an outfielder's, a goal of first base is replaced
        // by second.
        if (!KXHardKXT::IsOutFieldDefender(state.GetCatchBallOfFirster())) return BASE_1;
        return goal == BASE_1 ? BASE_2 : goal;
    }
    const ShowDice onlyAsked;
    const eBASE out = HeldBallChoice(*ball.GetAttachAction()).GuideCheckAIToOutThrow().eBaseToThrow;
    // An answer below BASE_HOME is not taken as a base, and the goal of the runners' state is used
    // instead.
    return out >= BASE_HOME ? out : goal;
}
