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
    KXActionHitter* Put(eBASE eBase) {
        const auto eOrder = static_cast<eEnterOrder>(static_cast<int>(eEnterOrder::STARTTING_HITTER_5) + iPut++);
        KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eOrder);
        ctrl.RegiditRunner(pRunner, eBase);
        pRunner->ToggleActor(eActorType::Runner, true);
        pRunner->SetPosToBase(eBase);
        pRunner->SetAnimToStandIdle();
        return pRunner;
    }
    // He has left his base and is so far on his way to the next.
    KXActionHitter* Send(eBASE eBase, float fPart) {
        KXActionHitter* pRunner = Put(eBase);
        const eBASE eNext = KXHardKXT::GetNextBase(eBase);
        pRunner->SetAnimRunToAdvance(eNext);
        const Vec3 vFrom = KXHardKXT::GetPosToBase(eBase), vTo = KXHardKXT::GetPosToBase(eNext);
        pRunner->SendEventToLeave(eBase);
        pRunner->Actor->SetPosition(vFrom + (vTo - vFrom) * fPart);
        return pRunner;
    }
    KXActionDefender* GiveBall(eDefensePosition ePosition) {
        Single::GameStep()->NameCurrentStep(eGameStep::HitsPlay);
        state->m_bIsDefensive = true;
        KXActionDefender* pHolder = Single::Engine()->GetActionToDefender(ePosition);
        ball->SetAttach(eAttachState::Defense, pHolder->Actor, pHolder->HandBone);
        pHolder->m_iThrowDelayTic = 0;
        return pHolder;
    }
    void Ticks(KXAction* pAction, int iTicks) {  // of him alone
        Single::Engine()->m_bIsStartEngin = false;
        for (int i = 0; i < iTicks; ++i) {
            Step();
            Single::Timer()->FrameMove();
            pAction->FrameMove();
        }
    }
    bool HasErrors() const {
        return std::any_of(log.begin(), log.end(), [](const LogLine& line) { return line.level >= Level::Error; });
    }

    KXActorCtrl_Runner ctrl{eCtrlMode{}};
    int iPut = 0;
};

}  // namespace

TEST(Decisions, WhereTheShortStopThrows) {
    struct Row {
        const char* strWhat;
        int iOuts;
        std::vector<std::pair<eBASE, float>> listRunning;  // from where, and how far he has come
        eBASE eThrow;
    };
    for (const Row& row : {Row{"the batter alone", 0, {{BASE_HOME, 0.1f}}, BASE_1},
                           Row{"the lead runner first", 0, {{BASE_1, 0.1f}, {BASE_HOME, 0.1f}}, BASE_2},
                           Row{"the lead runner is there", 1, {{BASE_1, 0.95f}, {BASE_HOME, 0.1f}}, BASE_1},
                           Row{"a runner who is not forced", 2, {{BASE_2, 0.95f}, {BASE_HOME, 0.1f}}, BASE_1}}) {
        Situation play;
        play.state->m_iOutCount = row.iOuts;
        Single::Engine()
            ->GetActionToDefender(eDefensePosition::BASE2)
            ->Actor->SetPosition(KXHardKXT::GetPosToBase(BASE_2));
        for (auto [eBase, fPart] : row.listRunning) play.Send(eBase, fPart);
        KXActionDefender* pHolder = play.GiveBall(eDefensePosition::SHORTSTOP);
        const int iDelay = pHolder->m_iThrowDelayTic = 20;
        const auto decision = HeldBallChoice(*pHolder).GuideCheckAIToOutThrow();
        EXPECT_EQ(decision.eBaseToThrow, row.eThrow) << row.strWhat;
        EXPECT_EQ(pHolder->m_iThrowDelayTic, iDelay) << row.strWhat << ": who only asks changes nothing";
    }
}

// The runner's time is that of his best run, whatever his speed is just now.
TEST(Decisions, ATagThrowDoesNotGoByThePresentSpeed) {
    struct Row {
        float fPart;
        bool bThrows, bWaits;
    };
    for (const Row& row : {Row{0.12f, false, true}, Row{0.6f, true, false}, Row{0.95f, false, false}}) {
        for (float fSpeed : {8.0f, 0.3f}) {
            SCOPED_TRACE(Format("{0} of the way at {1}", row.fPart, fSpeed));
            Situation play;
            play.Send(BASE_2, row.fPart)->m_fSpeed(fSpeed);
            Single::Engine()
                ->GetActionToDefender(eDefensePosition::BASE3)
                ->Actor->SetPosition(KXHardKXT::GetPosToBase(BASE_3));
            KXActionDefender* pHolder = play.GiveBall(eDefensePosition::SHORTSTOP);
            const auto decision = HeldBallChoice(*pHolder).CheckAIToTagOut(BASE_3);
            EXPECT_EQ(decision.eBaseToThrow == BASE_3, row.bThrows);
            EXPECT_EQ(decision.bThrowWait, row.bWaits);
        }
    }
}

// Chance has a part in the choice of the motion, and each needs another time.
TEST(Decisions, AThrowIsMadeWithTheMotionThatItWasJudgedBy) {
    Situation play;
    play.Send(BASE_HOME, 0.1f);
    KXActionDefender* pHolder = play.GiveBall(eDefensePosition::SHORTSTOP);
    pHolder->Actor->SetPosition({0, 0, 35});
    pHolder->SetAnimIdle(eDefenderAimToWait::CatchedBall);
    HitFlyHistory caught;
    caught.m_vPos = pHolder->Actor->GetPosition();
    play.state->AddCatchInfo(eDefensePosition::SHORTSTOP, 0, 0, caught, 0);  // he throws on the run now and then
    std::set<int> setRunner;
    std::set<eStateToDefender> setMotion;
    for (int i = 0; i < 40; ++i) {
        const auto decision = HeldBallChoice(*pHolder).GuideCheckAIToOutThrow();
        ASSERT_EQ(decision.eBaseToThrow, BASE_1);
        setMotion.insert(decision.eThrowMotion);
        setRunner.insert(ThrowChoice(*pHolder).GetTicToThrow(BASE_1, decision.eThrowMotion) - decision.iCheckOut);
    }
    EXPECT_GT(setMotion.size(), 1u);
    EXPECT_EQ(setRunner.size(), 1u);
}

TEST(Decisions, APickOffEndsWithOrWithoutAThrow) {
    for (bool bHasBall : {true, false}) {
        Situation play;
        play.Put(BASE_1);
        KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
        play.GiveBall(eDefensePosition::PITCHER);
        pPitcher->m_eCheckBase = BASE_1;
        pPitcher->SetAnimToCheckBase(Callback<>{});
        pPitcher->SetAnimToCheckBase(BASE_1);
        if (!bHasBall) play.ball->ChangeState(eBallState::None);
        play.Ticks(pPitcher, 150);
        EXPECT_EQ(play.ball->IsState(eBallState::Throw), bHasBall);
        EXPECT_FALSE(pPitcher->IsStateToCheckBase());
        EXPECT_FALSE(pPitcher->m_bCheckBase);
    }
}

TEST(Decisions, AThrowAfterTheEndOfThePlayIsNoError) {
    Situation play;
    KXActionDefender* pHolder = play.GiveBall(eDefensePosition::SHORTSTOP);
    ASSERT_TRUE(
        pHolder->SetAnimThrowToBase(eStateToDefender::Throw_Normal, BASE_1, eThrowAim::Force, eDefensePosition::BASE1)
            .bStarted);
    play.ball->Initialize();
    play.Ticks(pHolder, 150);
    EXPECT_FALSE(play.HasErrors());
}

TEST(Decisions, ARunnerIsTouchedOnEitherSide) {
    for (const auto& [fSide, eTouch] : {std::pair(-90.0f, eStateToDefender::TagTouch_Stand_L),
                                        std::pair(90.0f, eStateToDefender::TagTouch_Stand_R)}) {
        Situation play;
        KXActor* pRunner = play.Send(BASE_2, 0.5f)->Actor;
        KXActionDefender* pHolder = play.GiveBall(eDefensePosition::SHORTSTOP);
        const Vec3 vWay = pRunner->GetDirection().Flat().Normalized();
        pHolder->Actor->SetPosition(pRunner->GetPosition(true) + vWay + Quat::Around(Axis::Up, fSide) * vWay * 0.8f);
        pHolder->Actor->SetLook(pRunner->GetPosition(true));
        pHolder->SetSelfAction(true);
        pHolder->SetAnimIdle(eDefenderAimToWait::CatchedBall);
        play.Ticks(pHolder, 8);
        EXPECT_TRUE(pHolder->IsState(eTouch)) << pHolder->m_iStateID;
    }
}

TEST(Decisions, TheCoachRelievesAPitcherForRunsOfEarlierBatters) {
    ScriptedPlay play;
    KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    pPitcher->Info()->WriteRecordToPitcher(pPitcher, eWriteRecordToPitcher::EarnedRuns, 4);
    ASSERT_TRUE(play.Until(eGameStep::ChangePitcher));
    ASSERT_TRUE(play.Until(eGameStep::SelectBallType));
    EXPECT_NE(Single::Engine()->GetActorToPitcher(), pPitcher);
}

// With runners on first and second a pop-up is an infield fly, on which the batter is out even when it is dropped; but
// only in fair ground.
TEST(Plays, ADroppedPopUpIsAFoulOrAnOutNeverBoth) {
    struct Row {
        float fRound;
        eGameStep ePlay;
        int iOuts, iStrikes;
    };
    for (const Row& row : {Row{-55, eGameStep::FoulPlay, 0, 1}, Row{55, eGameStep::FoulPlay, 0, 1},
                           Row{-30, eGameStep::HitsPlay, 1, 0}}) {
        SCOPED_TRACE(row.fRound);
        Situation play;
        play.Put(BASE_1);
        play.Put(BASE_2);
        KXHardKXT::Instance()->m_bIsDefenderMistate = true;
        play.Hit(26, 75, row.fRound);
        ASSERT_TRUE(play.Until(row.ePlay));
        const KXJudge& judge = *Single::Judge();
        while (Single::GameStep()->IsCurrentStep(row.ePlay) && !judge.m_bIsCatchError) play.Step();
        ASSERT_TRUE(judge.m_bIsCatchError);
        play.Steps(20);
        EXPECT_EQ(play.state->m_iOutCount, row.iOuts);
        EXPECT_EQ(play.state->m_iStrikeCount, row.iStrikes);
        EXPECT_EQ(judge.m_bIsKeepHitter, row.iOuts == 0);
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
    for (float fRound : {180.0f, -140.0f, 100.0f}) {
        SCOPED_TRACE(fRound);
        Situation play;
        KXActionHitter& batter = *Single::Engine()->GetActionToNowHitter();
        batter.m_pHitterInfo.m_bIsBunt = true;  // he has only shown one
        play.Hit(30, 30, fRound);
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
    for (eBASE eFrom : {BASE_1, BASE_2})
        for (int iEvery : {1, 4, 10}) {
            SCOPED_TRACE(Format("from {0}, an order every {1} ticks", eFrom, iEvery));
            Situation play(eGameStep::SelectBallType, {1, 9, true});
            const KXActionHitter* pRunner = play.Put(eFrom);
            KXCtrlPort& port = Single::ActorCtrl()->Port();
            KXHardKXT::Instance()->m_bPitchToCenterPos = true;
            KXHardKXT::Instance()->m_eAICheckBase = eFrom;  // the pitcher may pick him off
            ASSERT_TRUE(port.Steal(pRunner->Info()->eOrderID));
            const auto runs = [] {
                return Single::GameStep()->IsCurrentStep({eGameStep::StealPlay, eGameStep::CheckPlay});
            };
            for (int i = 0; i < Longest && !runs(); ++i) play.Step();
            ASSERT_TRUE(runs());
            const Vec3 vBack = KXHardKXT::GetPosToBase(eFrom),
                       vOn = KXHardKXT::GetPosToBase(KXHardKXT::GetNextBase(eFrom));
            int iTick = 0;
            for (; iTick < Longest && runs(); ++iTick, play.Step()) {
                const Vec3 vAt = pRunner->Actor->GetPosition();
                if (iTick < HeadStart || iTick % iEvery == 0)
                    Distance(vAt, vBack) < Distance(vAt, vOn) ? port.AllAdvance() : port.AllTurn();
            }
            EXPECT_LT(iTick, Longest);
            EXPECT_EQ(play.state->m_iOutCount, 1);
        }
}

// He has ducked, and it falls to him: he is the nearest at first.
TEST(Plays, AThrowThatGetsAwayOverThePitcherIsFetched) {
    Situation play(eGameStep::SelectBallType, {1, 9, true});
    const KXActionHitter* pRunner = play.Put(BASE_1);
    KXHardKXT::Instance()->m_bPitchToCenterPos = true;
    ASSERT_TRUE(Single::ActorCtrl()->Port().Steal(pRunner->Info()->eOrderID));
    ASSERT_TRUE(play.Until(eGameStep::StealPlay));
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    while (!pBall->IsState(eBallState::Throw)) play.Step();
    BaseFlyInfo order;
    order.SetInfo(30, {}, pBall->GetPosition(), {4, 1, 45});
    pBall->SetThrow(order, 1, BASE_2, eDefensePosition::PITCHER, 0);
    KXUtil::ForEachToDefender(
        [](KXActionDefender* p) { p->m_pThrowInfo.m_eThrowCatchDefPos = eDefensePosition::PITCHER; });
    for (int i = 0; i < 600 && !pBall->IsAttach(); ++i) play.Step();
    EXPECT_TRUE(pBall->IsAttach());
}

TEST(Plays, APickOffThatGetsAwayStopsNoMatch) {
    for (const bool bIntoSeats : {true, false}) {
        SCOPED_TRACE(bIntoSeats);
        Situation play;
        const KXActionHitter* pRunner = play.Put(BASE_1);
        KXHardKXT::Instance()->m_eAICheckBase = BASE_1;
        ASSERT_TRUE(play.Until(eGameStep::CheckPlay));
        KXBall* pBall = Single::Engine()->GetCurrentBall();
        while (!pBall->IsState(eBallState::Throw)) play.Step();
        BaseFlyInfo order;
        order.SetInfo(bIntoSeats ? 45 : 35, {}, pBall->GetPosition(), bIntoSeats ? Vec3{50, 12, 0} : Vec3{50, 1, 50});
        pBall->SetThrow(order, 3, BASE_1, eDefensePosition::BASE1, 0);
        ASSERT_TRUE(play.Until(eGameStep::SelectBallType));
        if (bIntoSeats) EXPECT_EQ(play.state->GetBaseToMainSafePlayer(pRunner->Info()->eOrderID), BASE_1);
    }
}

TEST(Plays, WhoWalksGetsNoMoreThanFirstBaseByBeingSentFurther) {
    Situation play;
    KXActionHitter* pBatter = Single::Engine()->GetActionToNowHitter();
    play.ctrl.RegiditRunner(pBatter, BASE_HOME);
    pBatter->SetAnimRunToSafeAdvanceOfNormal(BASE_3, BASE_1);
    play.ctrl.SkipToSafeBase({});
    EXPECT_EQ(play.state->GetBaseToSafePlayer(pBatter->Info()->eOrderID), BASE_1);
}

// A throw into the seats ends the play wherever the runners are.
TEST(Plays, ADeadBallLeavesNobodyBetweenBases) {
    for (const bool bReachesFirst : {false, true}) {
        SCOPED_TRACE(bReachesFirst);
        Situation play;
        KXActionHitter *pRunner = play.Send(BASE_1, 0.5f), *pBatter = Single::Engine()->GetActionToNowHitter();
        play.ctrl.RegiditRunner(pBatter, BASE_HOME);
        pBatter->SendEventToLeave(BASE_HOME);
        if (bReachesFirst) pBatter->SendEventToSafe(BASE_1);
        play.ctrl.DeadBall({});
        EXPECT_EQ(play.state->GetBaseToSafePlayer(pBatter->Info()->eOrderID), BASE_1);
        EXPECT_EQ(play.state->GetBaseToSafePlayer(pRunner->Info()->eOrderID), BASE_2);
        EXPECT_FALSE(play.state->IsRunningRunner());
    }
}

TEST(Plays, ABallThatLeavesTheFieldGivesTwoBasesAndTakesNobodyBack) {
    struct Row {
        const char* strHow;
        bool bThrown, bLanded;  // the other client may have seen it land before
        eBASE eRunnerHeld, eBatterHeld, eRunner, eBatter, eHit;
    };
    for (const Row& row : {Row{"hit", false, true, BASE_1, BASE_HOME, BASE_3, BASE_2, BASE_2},
                           Row{"thrown", true, true, BASE_3, BASE_3, BASE_HOME, BASE_3, BASE_NONE},
                           Row{"still in the air", true, false, BASE_3, BASE_3, BASE_HOME, BASE_3, BASE_NONE}}) {
        SCOPED_TRACE(row.strHow);
        Situation play;
        KXActionHitter *pRunner = play.Put(BASE_1), *pBatter = Single::Engine()->GetActionToNowHitter();
        play.ctrl.RegiditRunner(pBatter, BASE_HOME);
        pRunner->SetSafeBase(row.eRunnerHeld);
        pBatter->SetSafeBase(row.eBatterHeld);
        pBatter->Actor->RecordToHitter.IsSwingHit = Single::Judge()->m_bIsGroundRuleDouble = true;
        play.ball->ChangeState(row.bThrown ? eBallState::Throw : eBallState::HitToFly);
        play.ball->SetActive(!row.bLanded);
        play.ctrl.GroundRuleDouble({});
        EXPECT_EQ(play.state->GetBaseToSafePlayer(pBatter->Info()->eOrderID), row.eBatter);
        EXPECT_EQ(pBatter->Actor->RecordToHitter.eSafeBase, row.eHit);
        EXPECT_EQ(play.state->GetTotalScoreToAttack(), row.eRunner == BASE_HOME);
        if (row.eRunner != BASE_HOME)
            EXPECT_EQ(play.state->GetBaseToSafePlayer(pRunner->Info()->eOrderID), row.eRunner);
    }
}

TEST(Pitch, TheContactLiesBetweenTwoTicks) {
    Situation play(eGameStep::Pitching);
    PitchBallInfo& pitch = play.ball->PitchInfo();
    const int iLast = pitch.GetPastLastFrame();
    struct Row {
        int iFrame;
        float fSwing, fTouch;
        int iTowards;
        float fPart;
    };
    for (const Row& row : {Row{3, 0, 0, 4, 0}, Row{3, 1.25f, 0, 4, 0.25f}, Row{3, 1.75f, 0.5f, 5, 0.25f},
                           Row{iLast - 1, 0.75f, 0.75f, iLast, 1}}) {
        play.ball->SetMoveToPitchFrame(row.iFrame);
        const Vec3 vNow = pitch.GetPastInfo(row.iTowards - 1)->m_vPosition,
                   vTo = pitch.GetPastInfo(row.iTowards)->m_vPosition;
        EXPECT_LT(
            Distance(play.ball->GetNextInterpolationPostion(row.fSwing, row.fTouch), vNow + (vTo - vNow) * row.fPart),
            1e-4f)
            << row.fSwing;
    }
}
