// Three fielders and one ball: who is to catch it, and whether he has it when he should.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Match/Action/KXActionBaseman.h"
#include "Script/Match/Action/KXActionOutFielder.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "tests/Script/Match/BareField.h"

namespace {

struct Diamond : BareField {
    Diamond() {
        KXGameData* data = Single::GameData();
        data->m_vDefRunMinMaxGap = data->m_vDefRunMinMaxGapOut = {6, 300, 2, 100};
        data->m_vDefThrowMinMaxGap = data->m_vDefThrowMinMaxGapOut = {25, 300, 5, 100};
        KXHardKXT::Instance()->m_bIsNoStatDefense = true;  // no reaction time, no errors
        Stand<KXActionShortStop>(eDefensePosition::SHORTSTOP, {-9.5f, 0, 41.5f});
        Stand<KXActionFielderLeft>(eDefensePosition::FIELDER_LEFT, {-38, 0, 76});
        Stand<KXActionFielderCenter>(eDefensePosition::FIELDER_CENTER, {0, 0, 90});
    }
    ~Diamond() { engine->m_KXTeamUser->m_dicActorToDefPos.Clear(); }

    template<class Action> void Stand(eDefensePosition position, Vec3 pos) {
        KXActor* actor = AddPlayer();
        actor->Info()->eDefensePos = position;
        actor->SetAction<Action>();
        actor->ToggleActor(eActorType::Defender, true);
        actor->SetPosition(pos);
        actor->SetLook(KXHardKXT::GetPosToBase(eBASE::BASE_HOME));
        engine->m_KXTeamUser->m_dicActorToDefPos.Set(position, actor);
    }
    KXActionDefender* At(eDefensePosition position) { return engine->GetActionToDefender(position); }

    KXBall* Hit(float power, float launchAngle, float yaw) {
        KXBall* ball = engine->CreateBall();
        auto info = std::make_shared<HitInfo>();
        info->SetInfo(power, Quat::Euler(-launchAngle, yaw, 0) * Axis::Forward, {0, 0.8f, 0.3f});
        engine->GetSimulBall()->SetHitToOnlySimul(*info);
        ball->SetHitToNoSimul(info, *info->m_pSimulInfo);
        return ball;
    }
    void Tick() {
        BareField::Tick();
        engine->GetCurrentBall()->FrameMove();
    }
};

}  // namespace

TEST(Fielding, TheFastestCatches) {
    struct Row {
        const char* what;
        float power, launchAngle, yaw;  // metres a second, degrees
        eDefensePosition fielder;
        bool isFly;
    };
    for (Row row : {Row{"fly to centre", 37, 45, 0, eDefensePosition::FIELDER_CENTER, true},
                    Row{"fly to left", 36, 45, -27, eDefensePosition::FIELDER_LEFT, true},
                    Row{"grounder to the short stop", 38, -4, -13, eDefensePosition::SHORTSTOP, false}}) {
        SCOPED_TRACE(row.what);
        Diamond field;
        field.game.errorsWanted = true;  // a bare field has no line-up and no table of positions
        KXGameState* state = field.engine->GameState();
        KXBall* ball = field.Hit(row.power, row.launchAngle, row.yaw);
        state->m_bIsDefensive = true;
        for (auto& actor : field.actors) actor->GetAction<KXActionDefender>()->SetHitsDefendding();
        state->ExceptionFakeCatch();  // who catches does not only seem to

        ASSERT_EQ(state->GetCatchBallOfFirster(), row.fielder);
        EXPECT_EQ(state->IsFlyCatchMan(), row.isFly);
        const CatchBallInfo* catchInfo = state->GetCatchInfo(row.fielder);
        const int dueTic = catchInfo->m_pBallHistory->m_iTic;
        EXPECT_LE(catchInfo->m_iTicToDefender, dueTic);

        int tic = 0;
        while (!ball->IsAttach() && tic < dueTic + 30) {
            field.Tick();
            ++tic;
        }
        ASSERT_TRUE(ball->IsAttach());
        EXPECT_EQ(ball->AttachInfo().GetDefPosToAttach(), row.fielder);
        EXPECT_NEAR(tic, dueTic, 3);
        EXPECT_LT(Distance(ball->GetAttachActor()->GetPosition(true), catchInfo->m_pBallHistory->m_vPos.Flat()), 2.0f);
    }
}

TEST(Fielding, ABallThatStopsSoonerThanForeseenIsFetched) {
    Diamond field;
    field.game.errorsWanted = true;  // a bare field has no line-up and no table of positions
    KXGameState* state = field.engine->GameState();
    KXBall* ball = field.Hit(22, -4, -13);
    state->m_bIsDefensive = true;
    for (auto& actor : field.actors) actor->GetAction<KXActionDefender>()->SetHitsDefendding();
    state->ExceptionFakeCatch();
    CatchBallInfo* catchInfo = state->GetCatchInfo(state->GetCatchBallOfFirster());
    auto foreseen = std::make_shared<HitFlyHistory>(*catchInfo->m_pBallHistory);
    foreseen->m_bIsStop = false;
    foreseen->m_iTic += 10;
    catchInfo->m_pBallHistory = foreseen;
    for (int tic = 0; tic < 200 && !ball->IsAttach(); ++tic) field.Tick();
    EXPECT_TRUE(ball->IsAttach());
}

// Fielders let a roller along the foul line go foul if it will. The search closes in on the line.
TEST(Fielding, AFairBallOnTheFoulLineIsFetched) {
    Diamond field;
    field.game.errorsWanted = true;  // a bare field has no line-up and no table of positions
    KXGameState* state = field.engine->GameState();
    for (float power : {12.0f, 16.0f, 20.0f}) {  // metres a second
        float fair = 40, foul = 50;              // degrees
        for (int attempt = 0; attempt < 30; ++attempt) {
            const float yaw = (fair + foul) / 2;
            KXBall* ball = field.Hit(power, -10, yaw);
            const bool isFair = ball->HitFlyInfo().m_pHitInfo->m_pSimulInfo->m_eDecision == eDecisionToHit::Hits;
            (isFair ? fair : foul) = yaw;
            if (!isFair) continue;
            state->InitCatchInfo();
            for (auto& actor : field.actors) actor->GetAction<KXActionDefender>()->SetHitsDefendding();
            ASSERT_NE(state->GetCatchBallOfFirster(), eDefensePosition::NONE) << power << " " << yaw;
        }
    }
}

// From the order to the receiver's glove: he runs to the base first, and the ball waits for him.
TEST(Fielding, AThrowIsReceived) {
    Diamond field;
    field.game.errorsWanted = true;  // a bare field has no runner to put out
    field.Stand<KXActionBase1>(eDefensePosition::BASE1, {17.5f, 0, 27.5f});
    KXActionDefender *thrower = field.At(eDefensePosition::SHORTSTOP), *receiver = field.At(eDefensePosition::BASE1);
    for (KXActionDefender* defender : {thrower, receiver}) defender->SetSelfAction(true);
    KXBall* ball = field.Hit(20, 10, 0);
    thrower->SetCatchBall({}, false);
    ASSERT_TRUE(thrower->IsHaveBall());

    const eStateToDefender motion = eStateToDefender::Throw_Normal;
    const ThrowStart start =
        thrower->SetAnimThrowToBase(motion, eBASE::BASE_1, eThrowAim::Force, eDefensePosition::BASE1);
    ASSERT_TRUE(start.bStarted);
    const int arrivalTic = start.iWaitTic + ThrowChoice(*thrower).GetTicToThrow(eBASE::BASE_1, motion);
    int tic = 0;
    while (!receiver->IsHaveBall() && tic < arrivalTic + 30) {
        field.Tick();
        ++tic;
    }
    ASSERT_TRUE(receiver->IsHaveBall());
    EXPECT_NEAR(tic, arrivalTic, 8);
    EXPECT_TRUE(receiver->IsInBase(eBASE::BASE_1));
    EXPECT_FALSE(ball->IsState(eBallState::Throw));
}

// Both clients of a match over the relay let the ball roll on in the direction that they have agreed on.
TEST(Fielding, AFumbledBallNeverStandsStillBetweenTwoPlayers) {
    for (bool isInfielder : {true, false})
        for (bool isLow : {true, false}) {
            SCOPED_TRACE(Format("infielder {0}, low {1}", isInfielder, isLow));
            Diamond field;
            KXGameState* state = field.engine->GameState();
            state->vPvPFlyError = {1, -0.5f, 0, -1};
            state->PvPLowError = {1, 0, 0, 0};
            KXBall* ball = field.Hit(37, 10, 0);
            ball->SetPvPCatchError({.bInFielder = isInfielder, .bLow = isLow, .eHeight = eCatchBallHeight::Low});
            EXPECT_GT(ball->GetSpeed(), 2);
        }
}

// The leap of his skill leads him to a batted ball, but not away from the base at which he waits for a throw.
TEST(Fielding, ALeapAtAThrowStaysAtTheBase) {
    Diamond field;
    field.game.errorsWanted = true;  // a bare field has no line-up
    KXGameState* state = field.engine->GameState();
    KXBall* ball = field.Hit(37, 45, 0);
    state->m_bIsDefensive = true;
    for (auto& actor : field.actors) actor->GetAction<KXActionDefender>()->SetHitsDefendding();
    ball->SetThrow({}, 1, eBASE::BASE_1, eDefensePosition::SHORTSTOP, 0);

    KXActionDefender* receiver = field.At(eDefensePosition::SHORTSTOP);
    const Vec3 before = receiver->Actor->GetPosition();
    receiver->ChangeToState(eStateToDefender::FielderR_Skill_Zef_JumpCatch_Front, 0);
    for (int tic = 0; tic < 15; ++tic) field.Tick();
    EXPECT_LT(Distance(receiver->Actor->GetPosition().Flat(), before.Flat()), 2);
}

// A throw that passes near the base is no reason to leave it: he steps aside and stretches for the ball.
TEST(Fielding, AThrowBesideTheBaseIsReached) {
    for (float aside : {-1.8f, -1.3f, 0.7f, 1.3f, 1.8f}) {
        SCOPED_TRACE(aside);
        Diamond field;
        field.game.errorsWanted = true;
        const Vec3 basePos = KXHardKXT::GetPosToBase(eBASE::BASE_1);
        field.Stand<KXActionBase1>(eDefensePosition::BASE1, basePos);
        KXActionDefender *thrower = field.At(eDefensePosition::SHORTSTOP),
                         *receiver = field.At(eDefensePosition::BASE1);
        for (KXActionDefender* defender : {thrower, receiver}) defender->SetSelfAction(true);
        field.Hit(20, 10, 0);
        thrower->SetCatchBall({}, false);
        const Vec3 catchPos = thrower->ReadyToThrowCatcher(basePos, eDefensePosition::BASE1) + Axis::Up;
        receiver->Actor->SetLook(thrower->Actor->GetPosition());
        const Vec3 way = (catchPos - thrower->Actor->GetPosition()).Flat().Normalized();
        ThrowPlan plan{eStateToDefender::Throw_Normal,
                       eBASE::BASE_1,
                       eThrowAim::Force,
                       eDefensePosition::BASE1,
                       catchPos,
                       {},
                       28,  // metres a second
                       0};
        plan.aim.vPos = catchPos + Quat::Around(Axis::Up, 90) * way * aside;
        ASSERT_TRUE(thrower->StartThrow(plan).bStarted);
        for (int i = 0; i < 90 && !receiver->IsHaveBall(); ++i) field.Tick();
        EXPECT_TRUE(receiver->IsHaveBall());
    }
}

// The other client's report of the catch must find him free to take the ball.
TEST(Fielding, WhoHasReachedInVainIsNoLongerCatching) {
    Diamond field;
    field.game.errorsWanted = true;
    field.engine->CreateBall();
    KXActionDefender* fielder = field.At(eDefensePosition::SHORTSTOP);
    fielder->ChangeToState(eStateToDefender::Ins_RunnigHold_Front_Mid, 0);
    EXPECT_TRUE(fielder->m_bCathchingAction);
    field.Tick();
    EXPECT_FALSE(fielder->m_bCathchingAction);
}

TEST(Fielding, WhoHasSlowedDownWalksOnForASecond) {
    struct Walker : KXActionShortStop {
        using KXActionShortStop::FlowActionToDeltaTimeTo1s;
        using KXActionShortStop::KXActionShortStop;
    };
    for (int speed : {1, 2}) {
        Diamond field;
        field.Stand<Walker>(eDefensePosition::SHORTSTOP, {});
        auto* fielder = dynamic_cast<Walker*>(field.At(eDefensePosition::SHORTSTOP));
        Single::Timer()->RealSetGameSpeed(speed);
        int tics = 0;
        for (; tics < 100 && !fielder->FlowActionToDeltaTimeTo1s(0); ++tics) Single::Timer()->FrameMove();
        EXPECT_NEAR(Single::Timer()->GetSecToFixedTic(tics), 1, 0.1f) << speed;
    }
}

TEST(Fielding, WhoseRunHasLostItsPurposeCoasts) {
    struct Row {
        int gameSpeed;
        float speed, way;  // metres a second, metres
    };
    for (const Row& row : {Row{1, 6, 7.8f}, Row{1, 9.5f, 18.7f}, Row{2, 9.5f, 18.7f}}) {
        SCOPED_TRACE(Format("{0} m/s at game speed {1}", row.speed, row.gameSpeed));
        Diamond field;
        field.game.errorsWanted = true;  // a bare field has no line-up and no table of positions
        field.engine->CreateBall();
        Single::Timer()->RealSetGameSpeed(row.gameSpeed);
        KXActionDefender* fielder = field.At(eDefensePosition::SHORTSTOP);
        const Vec3 start = fielder->Actor->GetPosition(true);
        fielder->SetAnimRunToPosition(eDefenderTypeToRun::Normal, eDefenderAimToRun::Positioning, {0, 0, 90}, {}, 0,
                                      -999);
        fielder->m_pRunInfo.m_fSpeed = row.speed;
        fielder->SetFlowActionToSlowStopRunAim();
        for (int tic = 0; tic < 200; ++tic) field.Tick();
        EXPECT_NEAR(Distance(fielder->Actor->GetPosition(true), start), row.way, 0.3f);
    }
}

TEST(Fielding, AFlowActionMayPutOthersInItsPlace) {
    Diamond field;
    KXActionDefender* fielder = field.At(eDefensePosition::SHORTSTOP);
    std::string done;
    fielder->AddFlowAction([&](int) {
        fielder->RemoveFlowAction();
        for (char c : {'b', 'c'}) fielder->AddFlowAction([&done, c](int) { return !!(done += c).size(); });
        return !!(done += 'a').size();
    });
    for (int tic = 0; tic < 4; ++tic) field.BareField::Tick();
    EXPECT_EQ(done, "abc");
}

// From there a throw would hit the seats, and nobody could fetch the ball.
TEST(Fielding, NobodySlidesThroughTheCornerAtTheFoulPole) {
    Diamond field;
    KXActor* fielder = field.At(eDefensePosition::FIELDER_LEFT)->Actor;
    for (float yaw = 0; yaw <= 90; yaw += 5) {
        SCOPED_TRACE(yaw);
        fielder->SetPosition({66, 0, 68});
        for (int i = 0; i < 60; ++i)
            fielder->CheckCollisionAddPostition(Quat::Around(Axis::Up, yaw) * Axis::Forward * 0.4f);
        const Vec3 place = fielder->GetPosition(true);
        EXPECT_LT(place.Length(), FieldPlan::Of(Runtime::Current()).FenceAt(KXPhysicsKXT::GetAngleToPosition(place)));
    }
}
