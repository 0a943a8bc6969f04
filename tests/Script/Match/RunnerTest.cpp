// Runners on a diamond without fielders: how long they take, what an order may be, and that no base holds two.
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitterAI.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXActorCtrl_Runner.h"
#include "tests/Script/Match/BareField.h"

namespace {

using enum eBASE;
using enum eEnterOrder;

struct Diamond : BareField {
    std::unique_ptr<KXActor> holder;
    KXActorCtrl_Runner ctrl{eCtrlMode{}};

    Diamond() {
        engine->m_KXActorCtrl = std::make_unique<KXActorCtrlManager>();
        engine->GameState()->InitToRunnerInfo();
        engine->GameState()->m_bIsDefensive = true;
        engine->GameStep()->NameCurrentStep(eGameStep::HitsPlay);
        Single::GameData()->m_vRunMinMaxGap = Single::GameData()->m_vRunMinMaxGapOut = {6, 300, 2, 100};
        engine->CreateBall();
    }
    ~Diamond() { engine->GetTeamToAttack()->m_dicActorToEnter.Clear(); }

    KXActionHitter* Stand(eEnterOrder orderID, eBASE base) {
        KXActor* actor = AddPlayer();
        actor->Info()->eOrderID = orderID;
        auto* runner = actor->SetAction<KXActionHitterAI>();
        engine->GetTeamToAttack()->m_dicActorToEnter.Set(orderID, actor);
        ctrl.RegiditRunner(runner, base);
        runner->SetAIChecker(eRunnerTypeToAI::All);
        runner->ToggleActor(eActorType::Runner, true);
        runner->SetPosToBase(base);
        runner->SetAnimToStandIdle();
        return runner;
    }
    void GiveBallToFielder(const KXActionHitter* cardOwner) {  // whose card he shares
        holder = std::make_unique<KXActor>(cardOwner->Actor->m_pInfo, &team, nullptr);
        cardOwner->Info()->eDefensePos = eDefensePosition::SHORTSTOP;
        engine->m_KXTeamUser->m_dicActorToDefPos.Set(eDefensePosition::SHORTSTOP, holder.get());
        engine->GetCurrentBall()->SetAttach(eAttachState::Defense, holder.get(),
                                            holder->SetAction<KXActionDefender>()->HandBone);
    }
    template<class F> int TicksUntil(F done, int most = 900) {
        int tic = 0;
        while (!done() && tic < most) {
            Tick();
            ++tic;
        }
        return tic;
    }
};

}  // namespace

TEST(Runner, NobodyFieldsTheBall) {  // so he runs home, over each base
    Diamond field;
    KXGameState* state = field.engine->GameState();
    KXActionHitter* runner = field.Stand(STARTTING_HITTER_1, BASE_HOME);
    field.engine->GetCurrentBall()->ChangeState(eBallState::HitToFly);
    runner->SetAnimRunToAdvance(BASE_1);
    EXPECT_EQ(state->GetBaseToLinePlayer(STARTTING_HITTER_1), BASE_HOME);
    float seconds = 0;
    for (eBASE base : {BASE_1, BASE_2, BASE_3}) {
        seconds += static_cast<float>(
                       field.TicksUntil([&] { return state->GetBaseToLinePlayer(STARTTING_HITTER_1) == base; })) /
                   30;
        EXPECT_NEAR(seconds, 4 * static_cast<float>(static_cast<int>(base) - 2), 0.8f) << NameOf(base);
    }
    seconds += static_cast<float>(field.TicksUntil([&] { return runner->IsState(eStateToRunner::RunStop_Home); })) / 30;
    EXPECT_NEAR(seconds, 16, 1.5f);
    EXPECT_LT(runner->GetDistToBase(BASE_HOME), 4);
}

TEST(Runner, WhoWalksBackFromAnOverRunGoesOnWhenTheBallIsLoose) {
    Diamond field;
    KXActionHitter* runner = field.Stand(STARTTING_HITTER_1, BASE_1);
    field.engine->GetCurrentBall()->ChangeState(eBallState::HitToFly);
    runner->SetPosToDirect(KXHardKXT::GetPosToBase(BASE_1) * 1.3f);
    runner->SetAnimToCombackBaseOfWalk(BASE_1);
    field.engine->GameStep()->NameCurrentStep(eGameStep::FoulPlay);
    for (int i = 0; i < 20; ++i) field.Tick();
    EXPECT_TRUE(runner->IsBackRun()) << "a foul takes him back";
    field.engine->GameStep()->NameCurrentStep(eGameStep::HitsPlay);
    field.TicksUntil([=] { return runner->m_eBaseOfSafe() == BASE_2; });
    EXPECT_GE(runner->m_eBaseOfSafe(), BASE_2);
}

TEST(Runner, ComesHomeOnAFoulOnlyWhenItIsCaught) {
    for (bool isCaught : {false, true}) {
        Diamond field;
        KXActionHitter* runner = field.Stand(STARTTING_HITTER_1, BASE_3);
        field.engine->GetCurrentBall()->HitFlyInfo().m_pSimulInfo.m_eDecision = eDecisionToHit::Foul;
        field.engine->Judge()->m_bIsFlyOut = runner->m_bPossibleTagUp = isCaught;
        runner->SendEventToLeave(BASE_3);
        runner->SetPosToBase(BASE_HOME);
        field.Tick();
        EXPECT_EQ(field.engine->GameState()->IsRunner(STARTTING_HITTER_1), !isCaught);
    }
}

TEST(Runner, WhoHasSlidHomeGoesBackWhenThePitchHitsTheBatter) {
    Diamond field;
    KXActionHitter* runner = field.Stand(STARTTING_HITTER_1, BASE_3);
    runner->SendEventToLeave(BASE_3);
    runner->SetPosToBase(BASE_HOME);
    runner->ChangeToState(eStateToRunner::RunStop_SlidingHead, 0);
    field.engine->GameStep()->NameCurrentStep(eGameStep::DeadBallPlay);
    field.ctrl.PushingToCancelSteal({});
    field.TicksUntil([=] { return runner->GetDistToBase(BASE_3) < 1; });
    EXPECT_LT(runner->GetDistToBase(BASE_3), 1);
    EXPECT_TRUE(field.engine->GameState()->IsRunner(STARTTING_HITTER_1));
}

TEST(Runner, BallFourPushesHimOnThoughTheManBehindHasStolenHisBase) {
    Diamond field;
    KXActionHitter *behind = field.Stand(STARTTING_HITTER_1, BASE_1), *runner = field.Stand(STARTTING_HITTER_2, BASE_2);
    runner->SendEventToLeave(BASE_2);
    behind->SendEventToLeave(BASE_1);
    behind->SetPosToBase(BASE_2);
    behind->SendEventToSafe(BASE_2);
    field.engine->GameStep()->NameCurrentStep(eGameStep::FourBallPlay);
    field.ctrl.PushingToCancelSteal({});
    EXPECT_EQ(runner->m_eBaseOfDest(), BASE_3);
}

// The pitch on which he stole home may have been the last strike.
TEST(Runner, ScoresOnlyOnceThePitchIsCalled) {
    Diamond field;
    KXActionHitter* runner = field.Stand(STARTTING_HITTER_1, BASE_3);
    runner->SendEventToLeave(BASE_3);
    runner->SetPosToBase(BASE_HOME);
    const auto HasScored = [&] { return !field.engine->GameState()->IsRunner(STARTTING_HITTER_1); };
    field.engine->GameStep()->NameCurrentStep(eGameStep::Pitching);
    EXPECT_EQ(field.TicksUntil(HasScored, 60), 60);
    field.engine->GameStep()->NameCurrentStep(eGameStep::HitsPlay);
    EXPECT_EQ(field.TicksUntil(HasScored, 60), 1);
}

TEST(Runner, NoBaseHoldsTwo) {
    for (bool hasWayBack : {true, false}) {
        Diamond field;
        KXGameState* state = field.engine->GameState();
        state->m_bIsUserAttacker = false;  // the computer bats: nobody stops its runners
        field.Stand(STARTTING_HITTER_1, BASE_3);
        KXActionHitter* late = field.Stand(STARTTING_HITTER_2, BASE_2);
        late->SendEventToLeave(BASE_2);
        late->SetPosToBase(BASE_3);
        if (!hasWayBack) field.Stand(STARTTING_HITTER_3, BASE_2);
        field.GiveBallToFielder(late);
        field.TicksUntil([&] { return !state->IsRunningRunner(); });
        EXPECT_FALSE(state->IsRunningRunner());
        EXPECT_EQ(state->GetPlayerToSafeBase(BASE_3), STARTTING_HITTER_1);
        EXPECT_EQ(state->GetPlayerToSafeBase(BASE_2), hasWayBack ? STARTTING_HITTER_2 : STARTTING_HITTER_3);
        EXPECT_EQ(state->m_iOutCount, hasWayBack ? 0 : 1);
    }
}

TEST(Runner, WhoStandsOffTheBaseThatWasTakenFromHimIsTaggedOut) {
    Diamond field;
    KXGameState* state = field.engine->GameState();
    KXActionHitter* first = field.Stand(STARTTING_HITTER_1, BASE_3);
    first->SendEventToLeave(BASE_3);
    first->SetPosToDirect(KXHardKXT::GetPosToBase(BASE_3) * 0.8f);
    field.Stand(STARTTING_HITTER_2, BASE_3);
    field.GiveBallToFielder(first);
    field.TicksUntil([&] { return !state->IsRunningRunner(); });
    EXPECT_EQ(state->m_iOutCount, 1);
    EXPECT_EQ(state->GetPlayerToSafeBase(BASE_3), STARTTING_HITTER_2);
}

// Else the play would never end.
TEST(Runner, WhoStopsShortOfATakenBaseIsTaggedOut) {
    struct Case {
        const char* name;
        eBASE from, goal;
        bool isHeld;  // the goal, by another runner
        eStateToRunner stop;
    };
    const Case cases[] = {
        {"the batter, while the runner is back on first", BASE_HOME, BASE_1, true, eStateToRunner::RunStop_Normal_End},
        {"a runner who could go back to second", BASE_2, BASE_3, true, eStateToRunner::RunStop_Normal_End},
        {"a thief who slid, and third is free", BASE_2, BASE_3, false, eStateToRunner::Sliding_head_Stand_Idle1},
    };
    for (const auto& [name, from, goal, isHeld, stop] : cases) {
        SCOPED_TRACE(name);
        Diamond field;
        KXGameState* state = field.engine->GameState();
        if (isHeld) field.Stand(STARTTING_HITTER_1, goal)->DelAIChecker(eRunnerTypeToAI::All);
        KXActionHitter* runner = field.Stand(STARTTING_HITTER_2, from);
        runner->SendEventToLeave(from);
        runner->m_eBaseOfDest(goal);
        runner->DelAIChecker(eRunnerTypeToAI::All);  // the user decides
        runner->SetPosToDirect(KXHardKXT::GetPosToBase(goal) * 0.88f);
        runner->ChangeToState(stop, 0);
        field.GiveBallToFielder(runner);
        field.TicksUntil([&] { return state->m_iOutCount > 0; });
        EXPECT_EQ(state->m_iOutCount, 1);
        EXPECT_FALSE(state->IsRunner(STARTTING_HITTER_2));
    }
}

TEST(Runner, WhoSlidesToATakenBaseGoesBackOnBallFour) {
    for (bool isTaken : {true, false}) {
        Diamond field;
        if (isTaken) field.Stand(STARTTING_HITTER_1, BASE_3);
        KXActionHitter* thief = field.Stand(STARTTING_HITTER_2, BASE_2);
        thief->SendEventToLeave(BASE_2);
        thief->m_eBaseOfDest(BASE_3);
        thief->ChangeToState(eStateToRunner::RunStop_SlidingFeet, 0);
        field.engine->GameStep()->NameCurrentStep(eGameStep::FourBallPlay);
        thief->SetAnimToCombackBaseOfWalk(BASE_2);
        EXPECT_EQ(thief->m_eBaseOfDest(), isTaken ? BASE_2 : BASE_3);
    }
}

// Between two players the other client reports its runners' arrivals, and may have done so before he sets out here.
TEST(Runner, WhoIsBackOnHisBaseIsSafeThoughNoReportFollows) {
    Diamond field;
    KXGameStepManager& steps = *field.engine->GameStep();
    steps.CreateGameStep(eGameStepType::PvP);
    steps.NameCurrentStep(eGameStep::FoulPlay);
    steps.m_eCurrentEnemyUserGameStep = eGameStep::FoulPlay;
    KXActionHitter* runner = field.Stand(STARTTING_HITTER_1, BASE_2);
    runner->m_eHitterCtrlMode = eActionCtrlMode::PvPAI;
    runner->SendEventToLeave(BASE_2);
    runner->SetPosToDirect(KXHardKXT::GetPosToBase(BASE_2) * 0.9f);
    runner->SetAnimToCombackBaseOfNormal(BASE_2, eRunnerTypeToStop::None);
    field.GiveBallToFielder(runner);
    field.TicksUntil([&] { return !field.engine->GameState()->IsRunningRunner(); });
    EXPECT_EQ(field.engine->GameState()->GetPlayerToSafeBase(BASE_2), STARTTING_HITTER_1);
}

TEST(Runner, WhoStopsOnHisWayAfterATagUpDoesNotStandThereForEver) {
    Diamond field;
    KXGameState* state = field.engine->GameState();
    KXActionHitter* runner = field.Stand(STARTTING_HITTER_1, BASE_1);
    field.engine->Judge()->m_bIsFlyOut = runner->m_bPossibleTagUp = true;
    runner->SendEventToLeave(BASE_1);
    runner->SetPosToDirect((KXHardKXT::GetPosToBase(BASE_1) + KXHardKXT::GetPosToBase(BASE_2)) / 2);
    field.GiveBallToFielder(runner);
    field.TicksUntil([&] { return !state->IsRunningRunner(); });
    EXPECT_FALSE(state->IsRunningRunner());
}

TEST(Runner, RunsOnFromTheBaseOnWhichHisOrderFindsHim) {
    Diamond field;
    KXActionHitter* runner = field.Stand(STARTTING_HITTER_1, BASE_2);
    field.engine->GetCurrentBall()->ChangeState(eBallState::HitToFly);
    runner->SendEventToLeave(BASE_2);
    runner->SetPosToDirect(KXHardKXT::GetPosToBase(BASE_3));
    runner->SetAnimRunToAdvance(BASE_HOME);
    field.TicksUntil([=] { return runner->GetDistToBase(BASE_HOME) < 1; });
    EXPECT_LT(runner->GetDistToBase(BASE_HOME), 1);
}

TEST(Runner, OrdersThatMakeNoSense) {
    Diamond field;
    field.game.errorsWanted = true;
    KXActionHitter* runner = field.Stand(STARTTING_HITTER_1, BASE_1);
    struct Row {
        const char* what;
        RunParam order;
        bool isAccepted;
    };
    RunParam plain = runner->GetRPToAdvance(BASE_2),
             point = runner->GetRPToComback(Vec3{3, 0, 3}, eRunnerTypeToRun::Walk, eRunnerTypeToStop::Walk);
    RunParam aimless = plain, both = plain, nowhere = plain, endless = point;
    aimless.eAimRun = eRunnerAimToRun::None;
    both.vDest = {3, 0, 3};
    nowhere.eDir = eDirectionToDepth::None;
    endless.eStopType = eRunnerTypeToStop::None;
    for (const Row& row :
         {Row{"to a base", plain, true}, Row{"to a point", point, true}, Row{"without an aim", aimless, false},
          Row{"to a base and a point", both, false}, Row{"to a base in no direction", nowhere, false},
          Row{"to a point without a stop", endless, false}})
        EXPECT_EQ(runner->CheckExceptionToRunParam(row.order), row.isAccepted) << row.what;
    EXPECT_FALSE(field.Stand(STARTTING_HITTER_2, BASE_HOME)->SetStealBase());  // first base can't be stolen
}
