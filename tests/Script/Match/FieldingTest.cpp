// Three fielders and one ball: who is to catch it, and whether he has it when he should.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Match/Action/KXActionBaseman.h"
#include "Script/Match/Action/KXActionOutFielder.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "tests/Script/Match/BareField.h"

namespace {

struct Diamond : BareField {
    Diamond() {
        KXGameData* pData = Single::GameData();
        pData->m_vDefRunMinMaxGap = pData->m_vDefRunMinMaxGapOut = {6, 300, 2, 100};
        pData->m_vDefThrowMinMaxGap = pData->m_vDefThrowMinMaxGapOut = {25, 300, 5, 100};
        KXHardKXT::Instance()->m_bIsNoStatDefense = true;  // no reaction time, no errors
        Stand<KXActionShortStop>(eDefensePosition::SHORTSTOP, {-9.5f, 0, 41.5f});
        Stand<KXActionFielderLeft>(eDefensePosition::FIELDER_LEFT, {-38, 0, 76});
        Stand<KXActionFielderCenter>(eDefensePosition::FIELDER_CENTER, {0, 0, 90});
    }
    ~Diamond() { pEngine->m_KXTeamUser->m_dicActorToDefPos.Clear(); }

    template<class Action> void Stand(eDefensePosition ePosition, Vec3 vPos) {
        KXActor* pActor = AddPlayer();
        pActor->Info()->eDefensePos = ePosition;
        pActor->SetAction<Action>();
        pActor->ToggleActor(eActorType::Defender, true);
        pActor->SetPosition(vPos);
        pActor->SetLook(KXHardKXT::GetPosToBase(eBASE::BASE_HOME));
        pEngine->m_KXTeamUser->m_dicActorToDefPos.Set(ePosition, pActor);
    }
    KXActionDefender* At(eDefensePosition ePosition) { return pEngine->GetActionToDefender(ePosition); }

    KXBall* Hit(float fPower, float fUp, float fRound) {
        KXBall* pBall = pEngine->CreateBall();
        auto pInfo = std::make_shared<HitInfo>();
        pInfo->SetInfo(fPower, Quat::Euler(-fUp, fRound, 0) * Axis::Forward, {0, 0.8f, 0.3f});
        pEngine->GetSimulBall()->SetHitToOnlySimul(*pInfo);
        pBall->SetHitToNoSimul(pInfo, *pInfo->m_pSimulInfo);
        return pBall;
    }
    void Tick() {
        BareField::Tick();
        pEngine->GetCurrentBall()->FrameMove();
    }
};

}  // namespace

TEST(Fielding, TheFastestCatches) {
    struct Row {
        const char* strWhat;
        float fPower, fUp, fRound;  // metres a second, degrees
        eDefensePosition eCatcher;
        bool bFly;
    };
    for (Row row : {Row{"fly to centre", 37, 45, 0, eDefensePosition::FIELDER_CENTER, true},
                    Row{"fly to left", 36, 45, -27, eDefensePosition::FIELDER_LEFT, true},
                    Row{"grounder to the short stop", 38, -4, -13, eDefensePosition::SHORTSTOP, false}}) {
        SCOPED_TRACE(row.strWhat);
        Diamond field;
        field.game.errorsWanted = true;  // a bare field has no line-up and no table of positions
        KXGameState* pState = field.pEngine->GameState();
        KXBall* pBall = field.Hit(row.fPower, row.fUp, row.fRound);
        pState->m_bIsDefensive = true;
        for (auto& pActor : field.listActor) pActor->GetAction<KXActionDefender>()->SetHitsDefendding();
        pState->ExceptionFakeCatch();  // who catches does not only seem to

        ASSERT_EQ(pState->GetCatchBallOfFirster(), row.eCatcher);
        EXPECT_EQ(pState->IsFlyCatchMan(), row.bFly);
        const CatchBallInfo* pCatch = pState->GetCatchInfo(row.eCatcher);
        const int iDue = pCatch->m_pBallHistory->m_iTic;
        EXPECT_LE(pCatch->m_iTicToDefender, iDue);

        int iTic = 0;
        while (!pBall->IsAttach() && iTic < iDue + 30) {
            field.Tick();
            ++iTic;
        }
        ASSERT_TRUE(pBall->IsAttach());
        EXPECT_EQ(pBall->AttachInfo().GetDefPosToAttach(), row.eCatcher);
        EXPECT_NEAR(iTic, iDue, 3);
        EXPECT_LT(Distance(pBall->GetAttachActor()->GetPosition(true), pCatch->m_pBallHistory->m_vPos.Flat()), 2.0f);
    }
}

TEST(Fielding, ABallThatStopsSoonerThanForeseenIsFetched) {
    Diamond field;
    field.game.errorsWanted = true;  // a bare field has no line-up and no table of positions
    KXGameState* pState = field.pEngine->GameState();
    KXBall* pBall = field.Hit(22, -4, -13);
    pState->m_bIsDefensive = true;
    for (auto& pActor : field.listActor) pActor->GetAction<KXActionDefender>()->SetHitsDefendding();
    pState->ExceptionFakeCatch();
    CatchBallInfo* pCatch = pState->GetCatchInfo(pState->GetCatchBallOfFirster());
    auto pForeseen = std::make_shared<HitFlyHistory>(*pCatch->m_pBallHistory);
    pForeseen->m_bIsStop = false;
    pForeseen->m_iTic += 10;
    pCatch->m_pBallHistory = pForeseen;
    for (int iTic = 0; iTic < 200 && !pBall->IsAttach(); ++iTic) field.Tick();
    EXPECT_TRUE(pBall->IsAttach());
}

// Fielders let a roller along the foul line go foul if it will. The search closes in on the line.
TEST(Fielding, AFairBallOnTheFoulLineIsFetched) {
    Diamond field;
    field.game.errorsWanted = true;  // a bare field has no line-up and no table of positions
    KXGameState* pState = field.pEngine->GameState();
    for (float fPower : {12.0f, 16.0f, 20.0f}) {  // metres a second
        float fFair = 40, fFoul = 50;             // degrees
        for (int iTry = 0; iTry < 30; ++iTry) {
            const float fRound = (fFair + fFoul) / 2;
            KXBall* pBall = field.Hit(fPower, -10, fRound);
            const bool bFair = pBall->HitFlyInfo().m_pHitInfo->m_pSimulInfo->m_eDecision == eDecisionToHit::Hits;
            (bFair ? fFair : fFoul) = fRound;
            if (!bFair) continue;
            pState->InitCatchInfo();
            for (auto& pActor : field.listActor) pActor->GetAction<KXActionDefender>()->SetHitsDefendding();
            ASSERT_NE(pState->GetCatchBallOfFirster(), eDefensePosition::NONE) << fPower << " " << fRound;
        }
    }
}

// From the order to the receiver's glove: he runs to the base first, and the ball waits for him.
TEST(Fielding, AThrowIsReceived) {
    Diamond field;
    field.game.errorsWanted = true;  // a bare field has no runner to put out
    field.Stand<KXActionBase1>(eDefensePosition::BASE1, {17.5f, 0, 27.5f});
    KXActionDefender *pThrower = field.At(eDefensePosition::SHORTSTOP), *pReceiver = field.At(eDefensePosition::BASE1);
    for (KXActionDefender* pDefender : {pThrower, pReceiver}) pDefender->SetSelfAction(true);
    KXBall* pBall = field.Hit(20, 10, 0);
    pThrower->SetCatchBall({}, false);
    ASSERT_TRUE(pThrower->IsHaveBall());

    const eStateToDefender eMotion = eStateToDefender::Throw_Normal;
    const ThrowStart start =
        pThrower->SetAnimThrowToBase(eMotion, eBASE::BASE_1, eThrowAim::Force, eDefensePosition::BASE1);
    ASSERT_TRUE(start.bStarted);
    const int iArrives = start.iWaitTic + ThrowChoice(*pThrower).GetTicToThrow(eBASE::BASE_1, eMotion);
    int iTic = 0;
    while (!pReceiver->IsHaveBall() && iTic < iArrives + 30) {
        field.Tick();
        ++iTic;
    }
    ASSERT_TRUE(pReceiver->IsHaveBall());
    EXPECT_NEAR(iTic, iArrives, 8);
    EXPECT_TRUE(pReceiver->IsInBase(eBASE::BASE_1));
    EXPECT_FALSE(pBall->IsState(eBallState::Throw));
}

// Both clients of a match over the relay let the ball roll on in the direction that they have agreed on.
TEST(Fielding, AFumbledBallNeverStandsStillBetweenTwoPlayers) {
    for (bool bInFielder : {true, false})
        for (bool bLow : {true, false}) {
            SCOPED_TRACE(Format("infielder {0}, low {1}", bInFielder, bLow));
            Diamond field;
            KXGameState* pState = field.pEngine->GameState();
            pState->vPvPFlyError = {1, -0.5f, 0, -1};
            pState->PvPLowError = {1, 0, 0, 0};
            KXBall* pBall = field.Hit(37, 10, 0);
            pBall->SetPvPCatchError({.bInFielder = bInFielder, .bLow = bLow, .eHeight = eCatchBallHeight::Low});
            EXPECT_GT(pBall->GetSpeed(), 2);
        }
}

// The leap of his skill leads him to a batted ball, but not away from the base at which he waits for a throw.
TEST(Fielding, ALeapAtAThrowStaysAtTheBase) {
    Diamond field;
    field.game.errorsWanted = true;  // a bare field has no line-up
    KXGameState* pState = field.pEngine->GameState();
    KXBall* pBall = field.Hit(37, 45, 0);
    pState->m_bIsDefensive = true;
    for (auto& pActor : field.listActor) pActor->GetAction<KXActionDefender>()->SetHitsDefendding();
    pBall->SetThrow({}, 1, eBASE::BASE_1, eDefensePosition::SHORTSTOP, 0);

    KXActionDefender* pReceiver = field.At(eDefensePosition::SHORTSTOP);
    const Vec3 vBefore = pReceiver->Actor->GetPosition();
    pReceiver->ChangeToState(eStateToDefender::FielderR_Skill_Zef_JumpCatch_Front, 0);
    for (int iTic = 0; iTic < 15; ++iTic) field.Tick();
    EXPECT_LT(Distance(pReceiver->Actor->GetPosition().Flat(), vBefore.Flat()), 2);
}

// A throw that passes near the base is no reason to leave it: he steps aside and stretches for the ball.
TEST(Fielding, AThrowBesideTheBaseIsReached) {
    for (float fAside : {-1.8f, -1.3f, 0.7f, 1.3f, 1.8f}) {
        SCOPED_TRACE(fAside);
        Diamond field;
        field.game.errorsWanted = true;
        const Vec3 vBase = KXHardKXT::GetPosToBase(eBASE::BASE_1);
        field.Stand<KXActionBase1>(eDefensePosition::BASE1, vBase);
        KXActionDefender *pThrower = field.At(eDefensePosition::SHORTSTOP),
                         *pReceiver = field.At(eDefensePosition::BASE1);
        for (KXActionDefender* pDefender : {pThrower, pReceiver}) pDefender->SetSelfAction(true);
        field.Hit(20, 10, 0);
        pThrower->SetCatchBall({}, false);
        const Vec3 vCatch = pThrower->ReadyToThrowCatcher(vBase, eDefensePosition::BASE1) + Axis::Up;
        pReceiver->Actor->SetLook(pThrower->Actor->GetPosition());
        const Vec3 vWay = (vCatch - pThrower->Actor->GetPosition()).Flat().Normalized();
        ThrowPlan plan{eStateToDefender::Throw_Normal,
                       eBASE::BASE_1,
                       eThrowAim::Force,
                       eDefensePosition::BASE1,
                       vCatch,
                       {},
                       28,  // metres a second
                       0};
        plan.aim.vPos = vCatch + Quat::Around(Axis::Up, 90) * vWay * fAside;
        ASSERT_TRUE(pThrower->StartThrow(plan).bStarted);
        for (int i = 0; i < 90 && !pReceiver->IsHaveBall(); ++i) field.Tick();
        EXPECT_TRUE(pReceiver->IsHaveBall());
    }
}

// The other client's report of the catch must find him free to take the ball.
TEST(Fielding, WhoHasReachedInVainIsNoLongerCatching) {
    Diamond field;
    field.game.errorsWanted = true;
    field.pEngine->CreateBall();
    KXActionDefender* pFielder = field.At(eDefensePosition::SHORTSTOP);
    pFielder->ChangeToState(eStateToDefender::Ins_RunnigHold_Front_Mid, 0);
    EXPECT_TRUE(pFielder->m_bCathchingAction);
    field.Tick();
    EXPECT_FALSE(pFielder->m_bCathchingAction);
}

TEST(Fielding, WhoHasSlowedDownWalksOnForASecond) {
    struct Walker : KXActionShortStop {
        using KXActionShortStop::FlowActionToDeltaTimeTo1s;
        using KXActionShortStop::KXActionShortStop;
    };
    for (int iSpeed : {1, 2}) {
        Diamond field;
        field.Stand<Walker>(eDefensePosition::SHORTSTOP, {});
        auto* pFielder = dynamic_cast<Walker*>(field.At(eDefensePosition::SHORTSTOP));
        Single::Timer()->RealSetGameSpeed(iSpeed);
        int iTics = 0;
        for (; iTics < 100 && !pFielder->FlowActionToDeltaTimeTo1s(0); ++iTics) Single::Timer()->FrameMove();
        EXPECT_NEAR(Single::Timer()->GetSecToFixedTic(iTics), 1, 0.1f) << iSpeed;
    }
}

TEST(Fielding, WhoseRunHasLostItsPurposeCoasts) {
    struct Row {
        int iGameSpeed;
        float fSpeed, fWay;  // metres a second, metres
    };
    for (const Row& row : {Row{1, 6, 7.8f}, Row{1, 9.5f, 18.7f}, Row{2, 9.5f, 18.7f}}) {
        SCOPED_TRACE(Format("{0} m/s at game speed {1}", row.fSpeed, row.iGameSpeed));
        Diamond field;
        field.game.errorsWanted = true;  // a bare field has no line-up and no table of positions
        field.pEngine->CreateBall();
        Single::Timer()->RealSetGameSpeed(row.iGameSpeed);
        KXActionDefender* pFielder = field.At(eDefensePosition::SHORTSTOP);
        const Vec3 vStart = pFielder->Actor->GetPosition(true);
        pFielder->SetAnimRunToPosition(eDefenderTypeToRun::Normal, eDefenderAimToRun::Positioning, {0, 0, 90}, {}, 0,
                                       -999);
        pFielder->m_pRunInfo.m_fSpeed = row.fSpeed;
        pFielder->SetFlowActionToSlowStopRunAim();
        for (int iTic = 0; iTic < 200; ++iTic) field.Tick();
        EXPECT_NEAR(Distance(pFielder->Actor->GetPosition(true), vStart), row.fWay, 0.3f);
    }
}

TEST(Fielding, AFlowActionMayPutOthersInItsPlace) {
    Diamond field;
    KXActionDefender* pFielder = field.At(eDefensePosition::SHORTSTOP);
    std::string strDone;
    pFielder->AddFlowAction([&](int) {
        pFielder->RemoveFlowAction();
        for (char c : {'b', 'c'}) pFielder->AddFlowAction([&strDone, c](int) { return !!(strDone += c).size(); });
        return !!(strDone += 'a').size();
    });
    for (int iTic = 0; iTic < 4; ++iTic) field.BareField::Tick();
    EXPECT_EQ(strDone, "abc");
}

// From there a throw would hit the seats, and nobody could fetch the ball.
TEST(Fielding, NobodySlidesThroughTheCornerAtTheFoulPole) {
    Diamond field;
    KXActor* pFielder = field.At(eDefensePosition::FIELDER_LEFT)->Actor;
    for (float fRound = 0; fRound <= 90; fRound += 5) {
        SCOPED_TRACE(fRound);
        pFielder->SetPosition({66, 0, 68});
        for (int i = 0; i < 60; ++i)
            pFielder->CheckCollisionAddPostition(Quat::Around(Axis::Up, fRound) * Axis::Forward * 0.4f);
        const Vec3 vPlace = pFielder->GetPosition(true);
        EXPECT_LT(vPlace.Length(), FieldPlan::Of(Runtime::Current()).FenceAt(KXPhysicsKXT::GetAngleToPosition(vPlace)));
    }
}
