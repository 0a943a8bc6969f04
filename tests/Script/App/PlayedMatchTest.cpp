#include "Script/App/MatchRun.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/scene/Loop.h"
#include "tests/Test.h"

namespace {

// Plays the visitors by orders alone: bats by timing, pitches round the zone, steals, and throws to first.
struct Player {
    bool throws = true;
    KXCtrlPort& port = Single::ActorCtrl()->Port();
    std::map<eCtrlOrder, int> taken;
    int pitches = 0;
    eGameStep step = eGameStep::None;

    void Note(eCtrlOrder order, bool done) {
        if (done) ++taken[order];
    }
    void Act() {
        const KXGameState& state = *Single::GameState();
        const eGameStep before = std::exchange(step, Single::GameStep()->GetCurrentStep());
        Note(eCtrlOrder::Ready, port.IsOpen(eCtrlOrder::Ready) && port.Ready());
        if (port.IsOpen(eCtrlOrder::Skip)) Note(eCtrlOrder::Skip, port.Skip());
        if (Single::Engine()->IsAttackToUser()) {
            Bat(state, before != step);
        } else {
            Defend(state);
        }
    }
    void Bat(const KXGameState& state, bool entered) {
        const eEnterOrder runner = state.GetPlayerToMainSafeBase(eBASE::BASE_1);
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
        if (step != eGameStep::Pitching || !ball || !ball->IsPitching() || state.m_bDetailBunt) return;
        const int late = pitches % 3;
        if (ball->PitchInfo().m_iFrame == ball->GetSwingFream() + late)
            Note(eCtrlOrder::Swing, port.Swing(true, 0.25f * static_cast<float>(pitches % 4)));
    }
    void Defend(const KXGameState& state) {
        const int tick = Single::GameStep()->m_iCallCnt;
        if (throws && tick == 20) Note(eCtrlOrder::Throw, port.Throw(eBASE::BASE_1));
        const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
        if (tick != 10 || !port.IsOpen(eCtrlOrder::PitchType)) return;
        ++pitches;
        const eEnterOrder runner = state.GetPlayerToMainSafeBase(eBASE::BASE_1);
        if (runner != eEnterOrder::NONE && pitches % 5 == 0) return Note(eCtrlOrder::PickOff, port.PickOff(runner));
        if (pitches % 25 == 0) {
            for (const auto& [reliever, actor] : Single::Engine()->GetTeamToDefense()->m_dicChangeToPitcher)
                return Note(eCtrlOrder::ChangePitcher, port.ChangePitcher(reliever));
        }
        if (pitches % 15 == 0) return Note(eCtrlOrder::Walk, port.Walk());
        Note(eCtrlOrder::PitchPoint, port.MovePitch({0.16f * static_cast<float>(pitches % 3 - 1),
                                                     0.18f * static_cast<float>(pitches / 3 % 3 - 1)}));
        const auto types = pitcher->Info()->GetPitchType();
        Note(eCtrlOrder::PitchType, port.Pitch(types[static_cast<size_t>(pitches) % types.size()]));
    }
};

struct Outcome {
    BoxScore box;
    std::vector<CtrlOrder> notes;
    std::map<eCtrlOrder, int> taken;
};
Outcome Play(const MatchOrder& order, bool throws = true, const std::vector<CtrlOrder>* replay = nullptr) {
    TestGame game(order.iSeed);
    StartMatch(order);
    MatchRadio radio(FirstInning(order.iInnings), {});
    Player player;
    player.throws = throws;
    constexpr int LongestMatch = 100000;  // ticks
    size_t next = 0;
    int ticks = 0;
    while (!Single::GameStep()->IsCurrentStep(eGameStep::EndGame) && ++ticks < LongestMatch) {
        if (replay) {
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
    return {ResultOf(radio, order), player.port.Notes(), player.taken};
}

// The first pitch of a match, on its way to the player's batter.
struct FirstPitch {
    TestGame game;
    explicit FirstPitch(uint64_t seed) : game(seed) {
        StartMatch({seed, 3, true});
        Until([] { return Single::GameStep()->IsCurrentStep(eGameStep::Pitching); });
    }
    static KXCtrlPort& Port() { return Single::ActorCtrl()->Port(); }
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
    std::map<eCtrlOrder, int> taken;
    for (uint64_t seed = 1; seed <= 6; ++seed) {
        const MatchOrder order{seed, 3, true};
        const Outcome played = Play(order);
        SCOPED_TRACE(played.box.Text() + played.box.Final());
        EXPECT_GE(played.box.iInnings, 3);
        EXPECT_EQ(Play(order, true, &played.notes).box.Final(), played.box.Final());
        for (const auto& [eOrder, count] : played.taken) taken[eOrder] += count;
    }
    using enum eCtrlOrder;
    for (eCtrlOrder e : {Ready, Swing, Bunt, Aim, Steal, Turn, AllAdvance, PitchType, PitchPoint, PickOff, Walk,
                         ChangePitcher, Throw, Skip})
        EXPECT_GT(taken[e], 0) << NameOf(e);
}

TEST(PlayedMatch, HisFieldersThrowWhereHeSays) {
    int hits[2] = {};
    for (uint64_t seed = 1; seed <= 8; ++seed)
        for (bool throws : {false, true})
            hits[throws] += Play({seed, 3, true}, throws).box.Home.Sum(&BatterPlayerRecordInfo::iHits);
    EXPECT_GT(hits[false], hits[true] * 5 / 4) << hits[true];
}

TEST(PlayedMatch, ASwingCountsFromWhereBetweenTwoTicksItCame) {
    float last = 1;  // the later it comes, the further the ball goes the other way
    for (float ratio : {0.0f, 0.3f, 0.6f, 0.9f}) {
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
            pitch.Until([] { return !Single::GameStep()->IsCurrentStep(eGameStep::CatcherCatch); });
            const bool strike = Single::GameStep()->IsCurrentStep(eGameStep::DecisionStrike);
            if (swings) EXPECT_TRUE(strike) << seed;
            balls += !strike;
        }
    EXPECT_GT(balls, 0);
}
