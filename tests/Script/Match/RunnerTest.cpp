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
    std::unique_ptr<KXActor> pHolder;
    KXActorCtrl_Runner ctrl{eCtrlMode{}};

    Diamond() {
        pEngine->m_KXActorCtrl = std::make_unique<KXActorCtrlManager>();
        pEngine->GameState()->InitToRunnerInfo();
        pEngine->GameState()->m_bIsDefensive = true;
        pEngine->GameStep()->NameCurrentStep(eGameStep::HitsPlay);
        Single::GameData()->m_vRunMinMaxGap = Single::GameData()->m_vRunMinMaxGapOut = {6, 300, 2, 100};
        pEngine->CreateBall();
    }
    ~Diamond() { pEngine->GetTeamToAttack()->m_dicActorToEnter.Clear(); }

    KXActionHitter* Stand(eEnterOrder eOrder, eBASE eBase) {
        KXActor* pActor = AddPlayer();
        pActor->Info()->eOrderID = eOrder;
        auto* pRunner = pActor->SetAction<KXActionHitterAI>();
        pEngine->GetTeamToAttack()->m_dicActorToEnter.Set(eOrder, pActor);
        ctrl.RegiditRunner(pRunner, eBase);
        pRunner->SetAIChecker(eRunnerTypeToAI::All);
        pRunner->ToggleActor(eActorType::Runner, true);
        pRunner->SetPosToBase(eBase);
        pRunner->SetAnimToStandIdle();
        return pRunner;
    }
    void GiveBallToFielder(const KXActionHitter* pCard) {  // whose card he shares
        pHolder = std::make_unique<KXActor>(pCard->Actor->m_pInfo, &team, nullptr);
        pCard->Info()->eDefensePos = eDefensePosition::SHORTSTOP;
        pEngine->m_KXTeamUser->m_dicActorToDefPos.Set(eDefensePosition::SHORTSTOP, pHolder.get());
        pEngine->GetCurrentBall()->SetAttach(eAttachState::Defense, pHolder.get(),
                                             pHolder->SetAction<KXActionDefender>()->HandBone);
    }
    template<class F> int TicksUntil(F bDone, int iMost = 900) {
        int iTic = 0;
        while (!bDone() && iTic < iMost) {
            Tick();
            ++iTic;
        }
        return iTic;
    }
};

}  // namespace

TEST(Runner, NobodyFieldsTheBall) {  // so he runs home, over each base
    Diamond field;
    KXGameState* pState = field.pEngine->GameState();
    KXActionHitter* pRunner = field.Stand(STARTTING_HITTER_1, BASE_HOME);
    field.pEngine->GetCurrentBall()->ChangeState(eBallState::HitToFly);
    pRunner->SetAnimRunToAdvance(BASE_1);
    EXPECT_EQ(pState->GetBaseToLinePlayer(STARTTING_HITTER_1), BASE_HOME);
    float fLast = 0;
    for (eBASE eBase : {BASE_1, BASE_2, BASE_3}) {
        fLast += static_cast<float>(
                     field.TicksUntil([&] { return pState->GetBaseToLinePlayer(STARTTING_HITTER_1) == eBase; })) /
                 30;
        EXPECT_NEAR(fLast, 4 * static_cast<float>(static_cast<int>(eBase) - 2), 0.8f) << NameOf(eBase);
    }
    fLast += static_cast<float>(field.TicksUntil([&] { return pRunner->IsState(eStateToRunner::RunStop_Home); })) / 30;
    EXPECT_NEAR(fLast, 16, 1.5f);
    EXPECT_LT(pRunner->GetDistToBase(BASE_HOME), 4);
}

TEST(Runner, WhoWalksBackFromAnOverRunGoesOnWhenTheBallIsLoose) {
    Diamond field;
    KXActionHitter* pRunner = field.Stand(STARTTING_HITTER_1, BASE_1);
    field.pEngine->GetCurrentBall()->ChangeState(eBallState::HitToFly);
    pRunner->SetPosToDirect(KXHardKXT::GetPosToBase(BASE_1) * 1.3f);
    pRunner->SetAnimToCombackBaseOfWalk(BASE_1);
    field.pEngine->GameStep()->NameCurrentStep(eGameStep::FoulPlay);
    for (int i = 0; i < 20; ++i) field.Tick();
    EXPECT_TRUE(pRunner->IsBackRun()) << "a foul takes him back";
    field.pEngine->GameStep()->NameCurrentStep(eGameStep::HitsPlay);
    field.TicksUntil([=] { return pRunner->m_eBaseOfSafe() == BASE_2; });
    EXPECT_GE(pRunner->m_eBaseOfSafe(), BASE_2);
}

TEST(Runner, ComesHomeOnAFoulOnlyWhenItIsCaught) {
    for (bool isCaught : {false, true}) {
        Diamond field;
        KXActionHitter* pRunner = field.Stand(STARTTING_HITTER_1, BASE_3);
        field.pEngine->GetCurrentBall()->HitFlyInfo().m_pSimulInfo.m_eDecision = eDecisionToHit::Foul;
        field.pEngine->Judge()->m_bIsFlyOut = pRunner->m_bPossibleTagUp = isCaught;
        pRunner->SendEventToLeave(BASE_3);
        pRunner->SetPosToBase(BASE_HOME);
        field.Tick();
        EXPECT_EQ(field.pEngine->GameState()->IsRunner(STARTTING_HITTER_1), !isCaught);
    }
}

TEST(Runner, WhoHasSlidHomeGoesBackWhenThePitchHitsTheBatter) {
    Diamond field;
    KXActionHitter* pRunner = field.Stand(STARTTING_HITTER_1, BASE_3);
    pRunner->SendEventToLeave(BASE_3);
    pRunner->SetPosToBase(BASE_HOME);
    pRunner->ChangeToState(eStateToRunner::RunStop_SlidingHead, 0);
    field.pEngine->GameStep()->NameCurrentStep(eGameStep::DeadBallPlay);
    field.ctrl.PushingToCancelSteal({});
    field.TicksUntil([=] { return pRunner->GetDistToBase(BASE_3) < 1; });
    EXPECT_LT(pRunner->GetDistToBase(BASE_3), 1);
    EXPECT_TRUE(field.pEngine->GameState()->IsRunner(STARTTING_HITTER_1));
}

TEST(Runner, BallFourPushesHimOnThoughTheManBehindHasStolenHisBase) {
    Diamond field;
    KXActionHitter *pBehind = field.Stand(STARTTING_HITTER_1, BASE_1),
                   *pRunner = field.Stand(STARTTING_HITTER_2, BASE_2);
    pRunner->SendEventToLeave(BASE_2);
    pBehind->SendEventToLeave(BASE_1);
    pBehind->SetPosToBase(BASE_2);
    pBehind->SendEventToSafe(BASE_2);
    field.pEngine->GameStep()->NameCurrentStep(eGameStep::FourBallPlay);
    field.ctrl.PushingToCancelSteal({});
    EXPECT_EQ(pRunner->m_eBaseOfDest(), BASE_3);
}

// The pitch on which he stole home may have been the last strike.
TEST(Runner, ScoresOnlyOnceThePitchIsCalled) {
    Diamond field;
    KXActionHitter* pRunner = field.Stand(STARTTING_HITTER_1, BASE_3);
    pRunner->SendEventToLeave(BASE_3);
    pRunner->SetPosToBase(BASE_HOME);
    const auto HasScored = [&] { return !field.pEngine->GameState()->IsRunner(STARTTING_HITTER_1); };
    field.pEngine->GameStep()->NameCurrentStep(eGameStep::Pitching);
    EXPECT_EQ(field.TicksUntil(HasScored, 60), 60);
    field.pEngine->GameStep()->NameCurrentStep(eGameStep::HitsPlay);
    EXPECT_EQ(field.TicksUntil(HasScored, 60), 1);
}

TEST(Runner, NoBaseHoldsTwo) {
    for (bool bWayBack : {true, false}) {
        Diamond field;
        KXGameState* pState = field.pEngine->GameState();
        pState->m_bIsUserAttacker = false;  // the computer bats: nobody stops its runners
        field.Stand(STARTTING_HITTER_1, BASE_3);
        KXActionHitter* pLate = field.Stand(STARTTING_HITTER_2, BASE_2);
        pLate->SendEventToLeave(BASE_2);
        pLate->SetPosToBase(BASE_3);
        if (!bWayBack) field.Stand(STARTTING_HITTER_3, BASE_2);
        field.GiveBallToFielder(pLate);
        field.TicksUntil([&] { return !pState->IsRunningRunner(); });
        EXPECT_FALSE(pState->IsRunningRunner());
        EXPECT_EQ(pState->GetPlayerToSafeBase(BASE_3), STARTTING_HITTER_1);
        EXPECT_EQ(pState->GetPlayerToSafeBase(BASE_2), bWayBack ? STARTTING_HITTER_2 : STARTTING_HITTER_3);
        EXPECT_EQ(pState->m_iOutCount, bWayBack ? 0 : 1);
    }
}

TEST(Runner, WhoStandsOffTheBaseThatWasTakenFromHimIsTaggedOut) {
    Diamond field;
    KXGameState* pState = field.pEngine->GameState();
    KXActionHitter* pFirst = field.Stand(STARTTING_HITTER_1, BASE_3);
    pFirst->SendEventToLeave(BASE_3);
    pFirst->SetPosToDirect(KXHardKXT::GetPosToBase(BASE_3) * 0.8f);
    field.Stand(STARTTING_HITTER_2, BASE_3);
    field.GiveBallToFielder(pFirst);
    field.TicksUntil([&] { return !pState->IsRunningRunner(); });
    EXPECT_EQ(pState->m_iOutCount, 1);
    EXPECT_EQ(pState->GetPlayerToSafeBase(BASE_3), STARTTING_HITTER_2);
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
        KXGameState* pState = field.pEngine->GameState();
        if (isHeld) field.Stand(STARTTING_HITTER_1, goal)->DelAIChecker(eRunnerTypeToAI::All);
        KXActionHitter* pRunner = field.Stand(STARTTING_HITTER_2, from);
        pRunner->SendEventToLeave(from);
        pRunner->m_eBaseOfDest(goal);
        pRunner->DelAIChecker(eRunnerTypeToAI::All);  // the user decides
        pRunner->SetPosToDirect(KXHardKXT::GetPosToBase(goal) * 0.88f);
        pRunner->ChangeToState(stop, 0);
        field.GiveBallToFielder(pRunner);
        field.TicksUntil([&] { return pState->m_iOutCount > 0; });
        EXPECT_EQ(pState->m_iOutCount, 1);
        EXPECT_FALSE(pState->IsRunner(STARTTING_HITTER_2));
    }
}

TEST(Runner, WhoSlidesToATakenBaseGoesBackOnBallFour) {
    for (bool isTaken : {true, false}) {
        Diamond field;
        if (isTaken) field.Stand(STARTTING_HITTER_1, BASE_3);
        KXActionHitter* pThief = field.Stand(STARTTING_HITTER_2, BASE_2);
        pThief->SendEventToLeave(BASE_2);
        pThief->m_eBaseOfDest(BASE_3);
        pThief->ChangeToState(eStateToRunner::RunStop_SlidingFeet, 0);
        field.pEngine->GameStep()->NameCurrentStep(eGameStep::FourBallPlay);
        pThief->SetAnimToCombackBaseOfWalk(BASE_2);
        EXPECT_EQ(pThief->m_eBaseOfDest(), isTaken ? BASE_2 : BASE_3);
    }
}

// Between two players the other client reports its runners' arrivals, and may have done so before he sets out here.
TEST(Runner, WhoIsBackOnHisBaseIsSafeThoughNoReportFollows) {
    Diamond field;
    KXGameStepManager& steps = *field.pEngine->GameStep();
    steps.CreateGameStep(eGameStepType::PvP);
    steps.NameCurrentStep(eGameStep::FoulPlay);
    steps.m_eCurrentEnemyUserGameStep = eGameStep::FoulPlay;
    KXActionHitter* pRunner = field.Stand(STARTTING_HITTER_1, BASE_2);
    pRunner->m_eHitterCtrlMode = eActionCtrlMode::PvPAI;
    pRunner->SendEventToLeave(BASE_2);
    pRunner->SetPosToDirect(KXHardKXT::GetPosToBase(BASE_2) * 0.9f);
    pRunner->SetAnimToCombackBaseOfNormal(BASE_2, eRunnerTypeToStop::None);
    field.GiveBallToFielder(pRunner);
    field.TicksUntil([&] { return !field.pEngine->GameState()->IsRunningRunner(); });
    EXPECT_EQ(field.pEngine->GameState()->GetPlayerToSafeBase(BASE_2), STARTTING_HITTER_1);
}

TEST(Runner, WhoStopsOnHisWayAfterATagUpDoesNotStandThereForEver) {
    Diamond field;
    KXGameState* pState = field.pEngine->GameState();
    KXActionHitter* pRunner = field.Stand(STARTTING_HITTER_1, BASE_1);
    field.pEngine->Judge()->m_bIsFlyOut = pRunner->m_bPossibleTagUp = true;
    pRunner->SendEventToLeave(BASE_1);
    pRunner->SetPosToDirect((KXHardKXT::GetPosToBase(BASE_1) + KXHardKXT::GetPosToBase(BASE_2)) / 2);
    field.GiveBallToFielder(pRunner);
    field.TicksUntil([&] { return !pState->IsRunningRunner(); });
    EXPECT_FALSE(pState->IsRunningRunner());
}

TEST(Runner, RunsOnFromTheBaseOnWhichHisOrderFindsHim) {
    Diamond field;
    KXActionHitter* pRunner = field.Stand(STARTTING_HITTER_1, BASE_2);
    field.pEngine->GetCurrentBall()->ChangeState(eBallState::HitToFly);
    pRunner->SendEventToLeave(BASE_2);
    pRunner->SetPosToDirect(KXHardKXT::GetPosToBase(BASE_3));
    pRunner->SetAnimRunToAdvance(BASE_HOME);
    field.TicksUntil([=] { return pRunner->GetDistToBase(BASE_HOME) < 1; });
    EXPECT_LT(pRunner->GetDistToBase(BASE_HOME), 1);
}

TEST(Runner, OrdersThatMakeNoSense) {
    Diamond field;
    field.game.errorsWanted = true;
    KXActionHitter* pRunner = field.Stand(STARTTING_HITTER_1, BASE_1);
    struct Row {
        const char* strWhat;
        RunParam order;
        bool bTaken;
    };
    RunParam plain = pRunner->GetRPToAdvance(BASE_2),
             point = pRunner->GetRPToComback(Vec3{3, 0, 3}, eRunnerTypeToRun::Walk, eRunnerTypeToStop::Walk);
    RunParam aimless = plain, both = plain, nowhere = plain, endless = point;
    aimless.eAimRun = eRunnerAimToRun::None;
    both.vDest = {3, 0, 3};
    nowhere.eDir = eDirectionToDepth::None;
    endless.eStopType = eRunnerTypeToStop::None;
    for (const Row& row :
         {Row{"to a base", plain, true}, Row{"to a point", point, true}, Row{"without an aim", aimless, false},
          Row{"to a base and a point", both, false}, Row{"to a base in no direction", nowhere, false},
          Row{"to a point without a stop", endless, false}})
        EXPECT_EQ(pRunner->CheckExceptionToRunParam(row.order), row.bTaken) << row.strWhat;
    EXPECT_FALSE(field.Stand(STARTTING_HITTER_2, BASE_HOME)->SetStealBase());  // first base can't be stolen
}
