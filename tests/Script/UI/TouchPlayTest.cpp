// A finger plays a match, on both sides: it sees which buttons there are, touches them, and nothing else.
#include <set>

#include "Script/Match/Ball/KXBall.h"
#include "Script/UI/InGame/Batting/KXUIHitterButtons.h"
#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/Fielding/KXUIDefenderControllerManager.h"
#include "Script/UI/InGame/Fielding/KXUI_Defender.h"
#include "Script/UI/InGame/Hud/KXUI_Skip.h"
#include "Script/UI/InGame/Pitching/KXUIJoystickController.h"
#include "Script/UI/InGame/Pitching/KXUIPitcherControllerManager.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Ui.h"
#include "tests/Script/UI/PlayedMatch.h"

namespace {

// Act is to be called once per tick, before the match steps. It tries the panels in a fixed order,
// skip, batting, pitching, then fielding, and makes at most one touch, after which the finger
// rests.
class Finger {
public:
    explicit Finger(PlayedMatch& match) : m_match(match) {}

    void Act() {
        ++m_tick;
        // exchange hands back the previous step while storing the new one, so m_inStep is 0 on the
        // first tick of a step and counts up from there. This comes before the rest check, so the
        // count stays right while the finger rests.
        const eGameStep step = std::exchange(m_step, m_match.Now());
        m_inStep = step == m_step ? m_inStep + 1 : 0;
        if (m_tick < m_free) return;
        if (const auto* skip = Shown<KXUI_Skip>(); skip && Tap(skip->m_pSkip)) return;
        if (const auto* batting = Shown<KXUIHitterControllerManager>(); batting && Bat(*batting->m_pButtons)) return;
        if (const auto* pitching = Shown<KXUIPitcherControllerManager>(); pitching && Pitch(*pitching)) return;
        const auto* fielding = Shown<KXUI_Defender>();
        // An exact tick, not a minimum, so there is at most one throw in a step. If the finger is
        // resting at that tick, the step passes without one.
        if (fielding && m_inStep == 20) Tap(fielding->m_Controller->m_arrBaseBtn.at(1));
    }

private:
    template<class T> const T* Shown() const { return m_match.Shows<T>() ? m_match.Screen<T>() : nullptr; }
    // False means that nothing was touched, and the caller may try something else. The touch goes
    // to the centre of the box, and only if the target is what lies uppermost there. After a tap
    // at tick 100 the next is possible at 108.
    bool Tap(const Component* target) {  // what is there to touch, and under nothing else
        if (!target || !target->Active()) return false;
        const auto* box = target->Object().Get<TouchBox>();
        if (!box || !box->Active()) return false;
        const Vec2 at = TheUi().ToPixels(target->Place().ToWorld(box->Center()));
        if (TheTouches().Under(at) != &target->Object()) return false;
        Press(*target);
        m_free = m_tick + 8;
        return true;
    }
    bool Bat(const KXUIHitterButtons& buttons) {
        if (Tap(buttons.m_pNormalReady)) return true;
        KXBall* ball = Single::Engine()->GetCurrentBall();
        if (m_step != eGameStep::Pitching || !ball || !ball->IsPitching()) return false;
        // The swing is spread over three frames by the tick: with a swing frame of 30 and tick
        // 100, 100 % 3 is 1 and the ball must be at frame 31. This gives early and late swings
        // without a random source, so the run can be repeated.
        const bool now = ball->PitchInfo().m_iFrame == ball->GetSwingFream() + m_tick % 3;
        return now && Tap(buttons.m_pNormalSwing);
    }
    bool Pitch(const KXUIPitcherControllerManager& panel) {
        // Twenty ticks in the step give the panel time to settle before the finger chooses.
        if (m_step != eGameStep::SelectBallType || m_inStep < 20) return false;
        const auto& pitches = panel.m_pSelPitchType->m_pButtons;
        // The tick picks the pitch, for example 103 % 5 = 3 with five buttons. If that button
        // can't be touched, the first one is tried.
        return Tap(pitches.at(static_cast<size_t>(m_tick) % pitches.size())) || Tap(pitches.front());
    }

    PlayedMatch& m_match;
    eGameStep m_step = eGameStep::None;
    int m_tick = 0, m_inStep = 0, m_free = 0;
};

// Plays to the end with act called before each tick, and returns the final result as text so that
// two matches can be compared. The watch is added first so that it hears the match from the start.
std::string PlayOn(PlayedMatch& match, const MatchOrder& order, const std::function<void()>& act) {
    const auto* watch = Create("Watch")->Add<Watch>(order.iInnings);
    constexpr int LongestMatch = 60000;  // ticks
    int ticks = 0;
    for (; match.Now() != eGameStep::EndGame && ticks < LongestMatch; ++ticks) {
        act();
        match.Step();
    }
    // The loop also ends at the limit, so reaching it means the match never came to EndGame; the
    // message names the step it hangs in.
    EXPECT_LT(ticks, LongestMatch) << "it stands still in " << NameOf(match.Now());
    return ResultOf(watch->radio, order).Final();
}

}  // namespace

TEST(TouchPlay, TouchesAloneLeadToTheLastOutAndPlayItAgain) {
    std::set<eCtrlOrder> given;
    for (uint64_t seed = 1; seed <= 3; ++seed) {
        const MatchOrder order{seed, 1, true};
        std::vector<CtrlOrder> notes;
        std::string played;
        {
            // The touched match lives in a block of its own, so it is gone before the replayed one
            // is built.
            PlayedMatch match(order.iSeed, order.iInnings);
            Finger finger(match);
            played = PlayOn(match, order, [&] { finger.Act(); });
            notes = match.Port().Notes();
        }
        PlayedMatch match(order.iSeed, order.iInnings);
        size_t next = 0;
        // The second match has the same seed and innings but no finger, only the noted orders. An
        // equal result shows that the notes hold all that the touches did. Replay returns where it
        // has got to, and the next tick goes on from there.
        EXPECT_EQ(PlayOn(match, order, [&] { next = match.Port().Replay(notes, next); }), played);
        // The orders are gathered over all three seeds, because a single match needn't offer an
        // occasion for each of them.
        for (const CtrlOrder& note : notes) given.insert(note.eOrder);
    }
    using enum eCtrlOrder;
    for (eCtrlOrder e : {Ready, Swing, PitchType, Throw, Skip}) EXPECT_TRUE(given.contains(e)) << NameOf(e);
}
