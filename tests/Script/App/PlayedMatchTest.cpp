/*
 * Checks that orders through the port are enough to finish a match, that its notes lead to the
 * same result again, and that single orders have their effect. The tests of whole matches call
 * Play for several seeds and compare box scores. The finer ones build a FirstPitch, move it on
 * with Until to a chosen moment, give one order and read the state of the match.
 */
#include "tests/Script/App/OrderPlayer.h"

namespace {

// The first pitch of a match, on its way to the player's batter.
struct FirstPitch {
    TestGame game;
    explicit FirstPitch(uint64_t seed) : game(seed) {
        StartMatch({seed, 3, true});
        Until([] { return Single::GameStep()->IsCurrentStep(eGameStep::Pitching); });
    }
    static KXCtrlPort& Port() { return Single::ActorCtrl()->Port(); }
    // Tests done before each tick, so nothing moves if it already holds. Ready and Skip are given
    // on every tick to get past the waits. It gives up after 5000 ticks without a failure of its
    // own, so callers check what they reached.
    template<class Done> void Until(Done done) {
        constexpr int Longest = 5000;  // ticks
        for (int i = 0; i < Longest && !done(); ++i) {
            Port().Ready();
            Port().Skip();
            game.Step();
        }
    }
};

}  // namespace

TEST(PlayedMatch, OrdersAloneLeadToItsLastOutAndPlayItAgain) {
    // Summed over all seeds, since a single match needn't accept every kind of order.
    std::map<eCtrlOrder, int> taken;
    for (uint64_t seed = 1; seed <= 6; ++seed) {
        const MatchOrder order{seed, 3, true};
        const Outcome played = Play(order);
        SCOPED_TRACE(played.box.Text() + played.box.Final());
        EXPECT_GE(played.box.iInnings, 3);
        EXPECT_EQ(Play(order, {}, &played.notes).box.Final(), played.box.Final());
        for (const auto& [kind, count] : played.taken) taken[kind] += count;
    }
    using enum eCtrlOrder;
    for (eCtrlOrder e : {Ready, Swing, Bunt, Aim, Steal, Turn, AllAdvance, PitchType, PitchPoint, PickOff, Walk,
                         ChangePitcher, Throw, Skip})
        EXPECT_GT(taken[e], 0) << NameOf(e);
}

TEST(PlayedMatch, AnyOrdersAtAnyMomentLeadToItsLastOut) {
    for (uint64_t seed = 1; seed <= 6; ++seed) {
        const MatchOrder order{seed, 3, true};
        const Outcome played = Play(order, {.fiddles = 4});
        EXPECT_EQ(Play(order, {}, &played.notes).box.Final(), played.box.Final()) << seed;
    }
}

TEST(PlayedMatch, HisFieldersThrowWhereHeSays) {
    int hits[2] = {};
    // Both ways play the same seeds. Home bats against the player's fielders, so its hits show
    // what the throws are worth.
    for (uint64_t seed = 1; seed <= 8; ++seed)
        for (bool throws : {false, true})
            hits[throws] += Play({seed, 3, true}, {.throws = throws}).box.Home.Sum(&BatterPlayerRecordInfo::iHits);
    // More than a quarter more: with 40 hits against throws, at least 51 are needed without them.
    EXPECT_GT(hits[false], hits[true] * 5 / 4) << hits[true];
}

TEST(PlayedMatch, ASwingCountsFromWhereBetweenTwoTicksItCame) {
    float last = 1;  // the later it comes, the further the ball goes the other way
    for (float ratio : {0.0f, 0.3f, 0.6f, 0.95f}) {
        // The same seed each time gives the same pitch, so just the ratio differs.
        FirstPitch pitch(1);
        pitch.Until([] {
            KXBall* ball = Single::Engine()->GetCurrentBall();
            return ball->PitchInfo().m_iFrame == ball->GetSwingFream() + 2;
        });
        ASSERT_TRUE(pitch.Port().Swing(true, ratio));
        const auto& hit = Single::Engine()->GetActionToNowHitter()->m_pHitInfo;
        ASSERT_TRUE(hit && hit->m_eDecision != eDecisionToHit::None);
        EXPECT_LT(hit->m_vDirection.x, last - 0.05f);
        last = hit->m_vDirection.x;
    }
}

TEST(PlayedMatch, ABuntLocksTheOtherWaysOfBatting) {
    FirstPitch pitch(1);
    const KXGameState& state = *Single::GameState();
    // The state to which taking the bunt back must return.
    EXPECT_EQ(state.m_eAutoState, eHitterCtrlState::Select);
    EXPECT_TRUE(pitch.Port().Bunt(true));
    EXPECT_EQ(state.m_eBuntState, eHitterCtrlState::Select);
    EXPECT_EQ(state.m_eAutoState, eHitterCtrlState::Disable);
    EXPECT_EQ(state.m_ePowerState, eHitterCtrlState::Disable);
    EXPECT_TRUE(pitch.Port().Bunt(false));
    EXPECT_EQ(state.m_eBuntState, eHitterCtrlState::Normal);
    EXPECT_EQ(state.m_eAutoState, eHitterCtrlState::Select);
    EXPECT_EQ(state.m_ePowerState, eHitterCtrlState::Normal);
    EXPECT_FALSE(pitch.Port().Pitch(ePitchType::FourSeam));  // the others pitch
}

TEST(PlayedMatch, ASwingJustAfterTheCatchMakesItAStrike) {
    int balls = 0;
    for (uint64_t seed = 1; seed <= 6; ++seed)
        for (bool swings : {false, true}) {
            FirstPitch pitch(seed);
            pitch.Until([] { return Single::GameStep()->IsCurrentStep(eGameStep::CatcherCatch); });
            if (swings) EXPECT_TRUE(pitch.Port().Swing(true));
            // The step that follows the catch tells how the pitch was judged.
            pitch.Until([] { return !Single::GameStep()->IsCurrentStep(eGameStep::CatcherCatch); });
            const bool strike = Single::GameStep()->IsCurrentStep(eGameStep::DecisionStrike);
            if (swings) EXPECT_TRUE(strike) << seed;
            balls += !strike;
        }
    // Some pitches without a swing must not be strikes, or the swing would have proved nothing.
    EXPECT_GT(balls, 0);
}
