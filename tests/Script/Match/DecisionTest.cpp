// What fielders make of a situation, in a match that is stopped before a pitch and arranged by hand.
#include "Script/Framework/EventManager.h"
#include "Script/Match/Action/HeldBallChoice.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrl_Runner.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/StepEvents.h"
#include "tests/Script/Match/ScriptedPlay.h"

namespace {

using enum eBASE;

struct Situation : ScriptedPlay {
    using ScriptedPlay::ScriptedPlay;
    KXActionHitter* Put(eBASE base) {
        const auto orderID = static_cast<eEnterOrder>(static_cast<int>(eEnterOrder::STARTTING_HITTER_5) + placed++);
        KXActionHitter* runner = Single::Engine()->GetActionToAttacker(orderID);
        ctrl.RegiditRunner(runner, base);
        runner->ToggleActor(eActorType::Runner, true);
        runner->SetPosToBase(base);
        runner->SetAnimToStandIdle();
        return runner;
    }
    // He has left his base and is so far on his way to the next.
    KXActionHitter* Send(eBASE base, float part) {
        KXActionHitter* runner = Put(base);
        const eBASE next = KXHardKXT::GetNextBase(base);
        runner->SetAnimRunToAdvance(next);
        const Vec3 from = KXHardKXT::GetPosToBase(base), to = KXHardKXT::GetPosToBase(next);
        runner->SendEventToLeave(base);
        runner->Actor->SetPosition(from + (to - from) * part);
        return runner;
    }
    KXActionDefender* GiveBall(eDefensePosition position) {
        Single::GameStep()->NameCurrentStep(eGameStep::HitsPlay);
        state->m_bIsDefensive = true;
        KXActionDefender* holder = Single::Engine()->GetActionToDefender(position);
        ball->SetAttach(eAttachState::Defense, holder->Actor, holder->HandBone);
        holder->m_iThrowDelayTic = 0;
        return holder;
    }
    void Ticks(KXAction* action, int ticks) {  // of him alone
        Single::Engine()->m_bIsStartEngin = false;
        for (int i = 0; i < ticks; ++i) {
            Step();
            Single::Timer()->FrameMove();
            action->FrameMove();
        }
    }
    bool HasErrors() const {
        return std::any_of(log.begin(), log.end(), [](const LogLine& line) { return line.level >= Level::Error; });
    }

    KXActorCtrl_Runner ctrl{eCtrlMode{}};
    int placed = 0;
};

}  // namespace

TEST(Decisions, WhereTheShortStopThrows) {
    struct Row {
        const char* what;
        int outs;
        std::vector<std::pair<eBASE, float>> runners;  // from where, and how far he has come
        eBASE base;
    };
    for (const Row& row : {Row{"the batter alone", 0, {{BASE_HOME, 0.1f}}, BASE_1},
                           Row{"the lead runner first", 0, {{BASE_1, 0.1f}, {BASE_HOME, 0.1f}}, BASE_2},
                           Row{"the lead runner is there", 1, {{BASE_1, 0.95f}, {BASE_HOME, 0.1f}}, BASE_1},
                           Row{"a runner who is not forced", 2, {{BASE_2, 0.95f}, {BASE_HOME, 0.1f}}, BASE_1}}) {
        Situation play;
        play.state->m_iOutCount = row.outs;
        Single::Engine()
            ->GetActionToDefender(eDefensePosition::BASE2)
            ->Actor->SetPosition(KXHardKXT::GetPosToBase(BASE_2));
        for (auto [base, part] : row.runners) play.Send(base, part);
        KXActionDefender* holder = play.GiveBall(eDefensePosition::SHORTSTOP);
        const int delay = holder->m_iThrowDelayTic = 20;
        const auto decision = HeldBallChoice(*holder).GuideCheckAIToOutThrow();
        EXPECT_EQ(decision.eBaseToThrow, row.base) << row.what;
        EXPECT_EQ(holder->m_iThrowDelayTic, delay) << row.what << ": who only asks changes nothing";
    }
}

// The runner's time is that of his best run, whatever his speed is just now.
TEST(Decisions, ATagThrowDoesNotGoByThePresentSpeed) {
    struct Row {
        float part;
        bool throws, waits;
    };
    for (const Row& row : {Row{0.12f, false, true}, Row{0.6f, true, false}, Row{0.95f, false, false}}) {
        for (float speed : {8.0f, 0.3f}) {
            SCOPED_TRACE(Format("{0} of the way at {1}", row.part, speed));
            Situation play;
            play.Send(BASE_2, row.part)->m_fSpeed(speed);
            Single::Engine()
                ->GetActionToDefender(eDefensePosition::BASE3)
                ->Actor->SetPosition(KXHardKXT::GetPosToBase(BASE_3));
            KXActionDefender* holder = play.GiveBall(eDefensePosition::SHORTSTOP);
            const auto decision = HeldBallChoice(*holder).CheckAIToTagOut(BASE_3);
            EXPECT_EQ(decision.eBaseToThrow == BASE_3, row.throws);
            EXPECT_EQ(decision.bThrowWait, row.waits);
        }
    }
}

// Chance has a part in the choice of the motion, and each needs another time.
TEST(Decisions, AThrowIsMadeWithTheMotionThatItWasJudgedBy) {
    Situation play;
    play.Send(BASE_HOME, 0.1f);
    KXActionDefender* holder = play.GiveBall(eDefensePosition::SHORTSTOP);
    holder->Actor->SetPosition({0, 0, 35});
    holder->SetAnimIdle(eDefenderAimToWait::CatchedBall);
    HitFlyHistory caught;
    caught.m_vPos = holder->Actor->GetPosition();
    play.state->AddCatchInfo(eDefensePosition::SHORTSTOP, 0, 0, caught, 0);  // he throws on the run now and then
    std::set<int> runnerTics;
    std::set<eStateToDefender> motions;
    for (int i = 0; i < 40; ++i) {
        const auto decision = HeldBallChoice(*holder).GuideCheckAIToOutThrow();
        ASSERT_EQ(decision.eBaseToThrow, BASE_1);
        motions.insert(decision.eThrowMotion);
        runnerTics.insert(ThrowChoice(*holder).GetTicToThrow(BASE_1, decision.eThrowMotion) - decision.iCheckOut);
    }
    EXPECT_GT(motions.size(), 1u);
    EXPECT_EQ(runnerTics.size(), 1u);
}

TEST(Decisions, APickOffEndsWithOrWithoutAThrow) {
    for (bool hasBall : {true, false}) {
        Situation play;
        play.Put(BASE_1);
        KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
        play.GiveBall(eDefensePosition::PITCHER);
        pitcher->m_eCheckBase = BASE_1;
        pitcher->SetAnimToCheckBase(Callback<>{});
        pitcher->SetAnimToCheckBase(BASE_1);
        if (!hasBall) play.ball->ChangeState(eBallState::None);
        play.Ticks(pitcher, 150);
        EXPECT_EQ(play.ball->IsState(eBallState::Throw), hasBall);
        EXPECT_FALSE(pitcher->IsStateToCheckBase());
        EXPECT_FALSE(pitcher->m_bCheckBase);
    }
}

TEST(Decisions, AThrowAfterTheEndOfThePlayIsNoError) {
    Situation play;
    KXActionDefender* holder = play.GiveBall(eDefensePosition::SHORTSTOP);
    ASSERT_TRUE(
        holder->SetAnimThrowToBase(eStateToDefender::Throw_Normal, BASE_1, eThrowAim::Force, eDefensePosition::BASE1)
            .bStarted);
    play.ball->Initialize();
    play.Ticks(holder, 150);
    EXPECT_FALSE(play.HasErrors());
}

TEST(Decisions, ARunnerIsTouchedOnEitherSide) {
    for (const auto& [side, touch] : {std::pair(-90.0f, eStateToDefender::TagTouch_Stand_L),
                                      std::pair(90.0f, eStateToDefender::TagTouch_Stand_R)}) {
        Situation play;
        KXActor* runner = play.Send(BASE_2, 0.5f)->Actor;
        KXActionDefender* holder = play.GiveBall(eDefensePosition::SHORTSTOP);
        const Vec3 way = runner->GetDirection().Flat().Normalized();
        holder->Actor->SetPosition(runner->GetPosition(true) + way + Quat::Around(Axis::Up, side) * way * 0.8f);
        holder->Actor->SetLook(runner->GetPosition(true));
        holder->SetSelfAction(true);
        holder->SetAnimIdle(eDefenderAimToWait::CatchedBall);
        play.Ticks(holder, 8);
        EXPECT_TRUE(holder->IsState(touch)) << holder->m_iStateID;
    }
}

TEST(Decisions, TheCoachRelievesAPitcherForRunsOfEarlierBatters) {
    ScriptedPlay play;
    KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    pitcher->Info()->WriteRecordToPitcher(pitcher, eWriteRecordToPitcher::EarnedRuns, 4);
    ASSERT_TRUE(play.Until(eGameStep::ChangePitcher));
    ASSERT_TRUE(play.Until(eGameStep::SelectBallType));
    EXPECT_NE(Single::Engine()->GetActorToPitcher(), pitcher);
}

// With runners on first and second a pop-up is an infield fly, on which the batter is out even when it is dropped; but
// only in fair ground.
TEST(Plays, ADroppedPopUpIsAFoulOrAnOutNeverBoth) {
    struct Row {
        float yaw;
        eGameStep step;
        int outs, strikes;
    };
    for (const Row& row : {Row{-55, eGameStep::FoulPlay, 0, 1}, Row{55, eGameStep::FoulPlay, 0, 1},
                           Row{-30, eGameStep::HitsPlay, 1, 0}}) {
        SCOPED_TRACE(row.yaw);
        Situation play;
        play.Put(BASE_1);
        play.Put(BASE_2);
        KXHardKXT::Instance()->m_bIsDefenderMistate = true;
        play.Hit(26, 75, row.yaw);
        ASSERT_TRUE(play.Until(row.step));
        const KXJudge& judge = *Single::Judge();
        while (Single::GameStep()->IsCurrentStep(row.step) && !judge.m_bIsCatchError) play.Step();
        ASSERT_TRUE(judge.m_bIsCatchError);
        play.Steps(20);
        EXPECT_EQ(play.state->m_iOutCount, row.outs);
        EXPECT_EQ(play.state->m_iStrikeCount, row.strikes);
        EXPECT_EQ(judge.m_bIsKeepHitter, row.outs == 0);
        EXPECT_TRUE(play.Until(eGameStep::SelectBallType));
    }
}

TEST(Plays, AFoulThatComesDownAfterTheOtherClientsCatchIsAnOut) {
    Situation play;
    KXActionHitter* runner = play.Put(BASE_3);
    KXHardKXT::Instance()->m_bIsDefenderMistate = true;
    play.Hit(26, 75, 55);
    ASSERT_TRUE(play.Until(eGameStep::FoulPlay));
    const KXActor* batter = Single::Engine()->GetActorToNowHitter();
    const int before = batter->Info()->ServerBatterRecord.iPlate_appearances;
    Single::Judge()->SetFlyOut(batter->Info()->eOrderID, eDefensePosition::BASE1);
    bool callsFoul = false;
    EventManager::Instance().AddHandler<KXUIDecisionEvent>(
        {play.state, "Hear", [&](const auto& event) { callsFoul |= event.eUnit == eDecisionUnit::Foul; }});
    while (!Single::Judge()->m_bIsFoul) play.Step();
    KXActionDefender* holder = Single::Engine()->GetActionToDefender(eDefensePosition::BASE1);
    play.ball->SetAttach(eAttachState::Defense, holder->Actor, holder->HandBone);
    runner->ReadyPossibleTagUp();
    runner->SetAnimRunToAdvance(BASE_HOME);
    runner->SendEventToLeave(BASE_3);
    runner->Actor->SetPosition({-1, 0, 1});
    ASSERT_TRUE(play.Until(eGameStep::SelectBallType));
    EXPECT_EQ(play.state->GetTotalScoreToAttack(), 1);
    EXPECT_FALSE(callsFoul);
    EXPECT_EQ(batter->Info()->ServerBatterRecord.iPlate_appearances, before + 1);
}

// The other client's fielder has dropped a fly that lands here. The runners here know nothing of the error.
TEST(Plays, ARunThatTheOtherClientHasCountedIsNotTakenBack) {
    Situation play;
    KXActionHitter* runner = play.Put(BASE_3);
    play.Hit(26, 75, 0);
    ASSERT_TRUE(play.Until(eGameStep::HitsPlay));
    play.Steps(5);
    ASSERT_TRUE(play.state->IsFlyCatchMan());
    KXActionDefender* holder = Single::Engine()->GetActionToDefender(eDefensePosition::BASE1);
    play.ball->SetAttach(eAttachState::Defense, holder->Actor, holder->HandBone);
    runner->SetAnimRunToAdvance(BASE_HOME);
    runner->SendEventToLeave(BASE_3);
    runner->Actor->SetPosition({-1, 0, 1});
    Single::Judge()->AddScore(runner->Info()->eOrderID, 1);
    ASSERT_TRUE(play.Until(eGameStep::SelectBallType));
    EXPECT_EQ(play.state->GetTotalScoreToAttack(), 1);
    EXPECT_FALSE(runner->IsActiveRunner());
}

TEST(Plays, NoKeyOfTheBatterTakesAFielderFromHisWayToAStolenBase) {
    Situation play(eGameStep::SelectBallType, {1, 9, true});
    KXCtrlPort& port = Single::ActorCtrl()->Port();
    ASSERT_TRUE(port.Steal(play.Put(BASE_1)->Info()->eOrderID));
    ASSERT_TRUE(play.Until(eGameStep::Pitching));
    const auto places = [] {
        std::vector<Vec3> list;
        KXUtil::ForEachToDefender([&](KXActionDefender* fielder) { list.push_back(fielder->Actor->GetPosition()); });
        return list;
    };
    const auto before = places();
    for (bool on : {true, false}) {
        EXPECT_TRUE(port.Power(on));
        EXPECT_EQ(places(), before);
    }
    for (bool on : {true, false}) {
        EXPECT_TRUE(port.Bunt(on));
        EXPECT_EQ(places(), before);
    }
}

TEST(Plays, AFoulOverTheWallEndsAmongTheSpectators) {
    for (float yaw : {180.0f, -140.0f, 100.0f}) {
        SCOPED_TRACE(yaw);
        Situation play;
        KXActionHitter& batter = *Single::Engine()->GetActionToNowHitter();
        batter.m_pHitterInfo.m_bIsBunt = true;  // he has only shown one
        play.Hit(30, 30, yaw);
        ASSERT_TRUE(play.Until(eGameStep::FoulPlay));
        EXPECT_EQ(batter.Info()->SkillRecordInfo.iContinuityFoul, 1);
        EXPECT_TRUE(Single::Engine()->GetCurrentBall()->HitFlyInfo().IsColliderToPeople());
        EXPECT_TRUE(play.Until(eGameStep::SelectBallType));
        EXPECT_EQ(play.state->m_iStrikeCount, 1);
    }
}

// The user's runner sets out to steal, and is then kept in the middle of the line.
TEST(Plays, ARundownEndsHoweverOftenTheRunnerTurns) {
    constexpr int HeadStart = 5, Longest = 1200;  // ticks
    for (eBASE from : {BASE_1, BASE_2})
        for (int every : {1, 4, 10}) {
            SCOPED_TRACE(Format("from {0}, an order every {1} ticks", from, every));
            Situation play(eGameStep::SelectBallType, {1, 9, true});
            const KXActionHitter* runner = play.Put(from);
            KXCtrlPort& port = Single::ActorCtrl()->Port();
            KXHardKXT::Instance()->m_bPitchToCenterPos = true;
            KXHardKXT::Instance()->m_eAICheckBase = from;  // the pitcher may pick him off
            ASSERT_TRUE(port.Steal(runner->Info()->eOrderID));
            const auto runs = [] {
                return Single::GameStep()->IsCurrentStep({eGameStep::StealPlay, eGameStep::CheckPlay});
            };
            for (int i = 0; i < Longest && !runs(); ++i) play.Step();
            ASSERT_TRUE(runs());
            const Vec3 back = KXHardKXT::GetPosToBase(from),
                       ahead = KXHardKXT::GetPosToBase(KXHardKXT::GetNextBase(from));
            int tick = 0;
            for (; tick < Longest && runs(); ++tick, play.Step()) {
                const Vec3 at = runner->Actor->GetPosition();
                if (tick < HeadStart || tick % every == 0)
                    Distance(at, back) < Distance(at, ahead) ? port.AllAdvance() : port.AllTurn();
            }
            EXPECT_LT(tick, Longest);
            EXPECT_EQ(play.state->m_iOutCount, 1);
        }
}

// He has ducked, and it falls to him: he is the nearest at first.
TEST(Plays, AThrowThatGetsAwayOverThePitcherIsFetched) {
    Situation play(eGameStep::SelectBallType, {1, 9, true});
    const KXActionHitter* runner = play.Put(BASE_1);
    KXHardKXT::Instance()->m_bPitchToCenterPos = true;
    ASSERT_TRUE(Single::ActorCtrl()->Port().Steal(runner->Info()->eOrderID));
    ASSERT_TRUE(play.Until(eGameStep::StealPlay));
    KXBall* ball = Single::Engine()->GetCurrentBall();
    while (!ball->IsState(eBallState::Throw)) play.Step();
    BaseFlyInfo order;
    order.SetInfo(30, {}, ball->GetPosition(), {4, 1, 45});
    ball->SetThrow(order, 1, BASE_2, eDefensePosition::PITCHER, 0);
    KXUtil::ForEachToDefender(
        [](KXActionDefender* p) { p->m_pThrowInfo.m_eThrowCatchDefPos = eDefensePosition::PITCHER; });
    for (int i = 0; i < 600 && !ball->IsAttach(); ++i) play.Step();
    EXPECT_TRUE(ball->IsAttach());
}

TEST(Plays, APickOffThatGetsAwayStopsNoMatch) {
    for (const bool intoSeats : {true, false}) {
        SCOPED_TRACE(intoSeats);
        Situation play;
        const KXActionHitter* runner = play.Put(BASE_1);
        KXHardKXT::Instance()->m_eAICheckBase = BASE_1;
        ASSERT_TRUE(play.Until(eGameStep::CheckPlay));
        KXBall* ball = Single::Engine()->GetCurrentBall();
        while (!ball->IsState(eBallState::Throw)) play.Step();
        BaseFlyInfo order;
        order.SetInfo(intoSeats ? 45 : 35, {}, ball->GetPosition(), intoSeats ? Vec3{50, 12, 0} : Vec3{50, 1, 50});
        ball->SetThrow(order, 3, BASE_1, eDefensePosition::BASE1, 0);
        ASSERT_TRUE(play.Until(eGameStep::SelectBallType));
        if (intoSeats) EXPECT_EQ(play.state->GetBaseToMainSafePlayer(runner->Info()->eOrderID), BASE_1);
    }
}

TEST(Plays, WhoWalksGetsNoMoreThanFirstBaseByBeingSentFurther) {
    Situation play;
    KXActionHitter* batter = Single::Engine()->GetActionToNowHitter();
    play.ctrl.RegiditRunner(batter, BASE_HOME);
    batter->SetAnimRunToSafeAdvanceOfNormal(BASE_3, BASE_1);
    play.ctrl.SkipToSafeBase({});
    EXPECT_EQ(play.state->GetBaseToSafePlayer(batter->Info()->eOrderID), BASE_1);
}

// A throw into the seats ends the play wherever the runners are.
TEST(Plays, ADeadBallLeavesNobodyBetweenBases) {
    for (const bool reachesFirst : {false, true}) {
        SCOPED_TRACE(reachesFirst);
        Situation play;
        KXActionHitter *runner = play.Send(BASE_1, 0.5f), *batter = Single::Engine()->GetActionToNowHitter();
        play.ctrl.RegiditRunner(batter, BASE_HOME);
        batter->SendEventToLeave(BASE_HOME);
        if (reachesFirst) batter->SendEventToSafe(BASE_1);
        play.ctrl.DeadBall({});
        EXPECT_EQ(play.state->GetBaseToSafePlayer(batter->Info()->eOrderID), BASE_1);
        EXPECT_EQ(play.state->GetBaseToSafePlayer(runner->Info()->eOrderID), BASE_2);
        EXPECT_FALSE(play.state->IsRunningRunner());
    }
}

TEST(Plays, ABallThatLeavesTheFieldGivesTwoBasesAndTakesNobodyBack) {
    struct Row {
        const char* how;
        bool isThrown, hasLanded;  // the other client may have seen it land before
        eBASE runnerHeld, batterHeld, runnerBase, batterBase, hitBase;
    };
    for (const Row& row : {Row{"hit", false, true, BASE_1, BASE_HOME, BASE_3, BASE_2, BASE_2},
                           Row{"thrown", true, true, BASE_3, BASE_3, BASE_HOME, BASE_3, BASE_NONE},
                           Row{"still in the air", true, false, BASE_3, BASE_3, BASE_HOME, BASE_3, BASE_NONE}}) {
        SCOPED_TRACE(row.how);
        Situation play;
        KXActionHitter *runner = play.Put(BASE_1), *batter = Single::Engine()->GetActionToNowHitter();
        play.ctrl.RegiditRunner(batter, BASE_HOME);
        runner->SetSafeBase(row.runnerHeld);
        batter->SetSafeBase(row.batterHeld);
        batter->Actor->RecordToHitter.IsSwingHit = Single::Judge()->m_bIsGroundRuleDouble = true;
        play.ball->ChangeState(row.isThrown ? eBallState::Throw : eBallState::HitToFly);
        play.ball->SetActive(!row.hasLanded);
        play.ctrl.GroundRuleDouble({});
        EXPECT_EQ(play.state->GetBaseToSafePlayer(batter->Info()->eOrderID), row.batterBase);
        EXPECT_EQ(batter->Actor->RecordToHitter.eSafeBase, row.hitBase);
        EXPECT_EQ(play.state->GetTotalScoreToAttack(), row.runnerBase == BASE_HOME);
        if (row.runnerBase != BASE_HOME)
            EXPECT_EQ(play.state->GetBaseToSafePlayer(runner->Info()->eOrderID), row.runnerBase);
    }
}

TEST(Pitch, TheContactLiesBetweenTwoTicks) {
    Situation play(eGameStep::Pitching);
    PitchBallInfo& pitch = play.ball->PitchInfo();
    const int last = pitch.GetPastLastFrame();
    struct Row {
        int frame;
        float swing, touch;
        int towards;
        float part;
    };
    for (const Row& row : {Row{3, 0, 0, 4, 0}, Row{3, 1.25f, 0, 4, 0.25f}, Row{3, 1.75f, 0.5f, 5, 0.25f},
                           Row{last - 1, 0.75f, 0.75f, last, 1}}) {
        play.ball->SetMoveToPitchFrame(row.frame);
        const Vec3 now = pitch.GetPastInfo(row.towards - 1)->m_vPosition,
                   to = pitch.GetPastInfo(row.towards)->m_vPosition;
        EXPECT_LT(Distance(play.ball->GetNextInterpolationPostion(row.swing, row.touch), now + (to - now) * row.part),
                  1e-4f)
            << row.swing;
    }
}
