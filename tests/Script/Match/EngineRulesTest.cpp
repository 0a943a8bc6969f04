// The rules hub's tables, the base maps and the geometry of a match.
#include "tests/Test.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Stadium/KXStadiumObject.h"

using enum eBASE;
using enum eEnterOrder;

TEST(MatchRules, BasesFollowEachOther) {
    struct Row {
        eBASE base, next, previous;
    };
    for (Row row : {Row{BASE_HOME, BASE_1, BASE_3}, Row{BASE_1, BASE_2, BASE_HOME}, Row{BASE_2, BASE_3, BASE_1},
                    Row{BASE_3, BASE_HOME, BASE_2}, Row{BASE_RELAY, BASE_NONE, BASE_NONE},
                    Row{BASE_NONE, BASE_NONE, BASE_NONE}}) {
        EXPECT_EQ(KXHardKXT::GetNextBase(row.base), row.next) << NameOf(row.base);
        EXPECT_EQ(KXHardKXT::GetPreviousBase(row.base), row.previous) << NameOf(row.base);
    }
    EXPECT_EQ(KXHardKXT::GetNextBase(BASE_2, 5), BASE_HOME);
    struct Steps {
        eBASE front, back;
        int steps;
    };
    for (Steps row : {Steps{BASE_3, BASE_1, 2}, Steps{BASE_HOME, BASE_3, 1}, Steps{BASE_1, BASE_2, 3},
                      Steps{BASE_2, BASE_2, 0}, Steps{BASE_1, BASE_RELAY, 0}, Steps{BASE_NONE, BASE_1, 0}})
        EXPECT_EQ(KXHardKXT::GetBaseDist(row.front, row.back), row.steps) << NameOf(row.front) << NameOf(row.back);
    EXPECT_EQ(KXHardKXT::GetFirstBaseToCompare(BASE_NONE, BASE_2), BASE_2);
    EXPECT_EQ(KXHardKXT::GetFirstBaseToCompare(BASE_HOME, BASE_2), BASE_HOME);
}

TEST(MatchRules, BattingOrdersAndPositions) {
    for (int i = 1; i <= 9; ++i) {
        auto order = static_cast<eOrderHitters>(i);
        EXPECT_EQ(KXHardKXT::GetOrderHitterToEnterOrder(KXHardKXT::GetEnterOrderToHitterOrder(order)), order);
        EXPECT_EQ(KXHardKXT::GetBeforeHitterOrder(KXHardKXT::GetNextHitterOrder(order)), order);
    }
    EXPECT_EQ(KXHardKXT::GetEnterOrderToHitterOrder(eOrderHitters::Hitter_1), STARTTING_HITTER_1);
    EXPECT_EQ(KXHardKXT::GetNextHitterOrder(eOrderHitters::None), eOrderHitters::Hitter_1);
    EXPECT_TRUE(KXHardKXT::IsGroupAndDefensePos(eGroupPosition::None, eDefensePosition::DESIGNATED_HITTER));
    EXPECT_FALSE(KXHardKXT::IsGroupAndDefensePos(eGroupPosition::Pitcher, eDefensePosition::DESIGNATED_HITTER));
    EXPECT_FALSE(KXHardKXT::IsGroupAndDefensePos(eGroupPosition::None, eDefensePosition::NONE));
    int fast = 0, breaking = 0;
    for (ePitchType type : ValuesOf<ePitchType>()) {
        fast += KXHardKXT::IsFastBall(type);
        breaking += KXHardKXT::IsBreakingBall(type);
    }
    EXPECT_EQ(fast, 10);
    EXPECT_EQ(breaking, 15);
}

TEST(MatchRules, APartOfALookBearsItsAssetsName) {
    EXPECT_EQ(KXHardKXT::GetStrToLook(eFaceExpression::Smile), "Smile");
    EXPECT_EQ(KXHardKXT::GetStrToLook(static_cast<eFaceExpression>(99)), "");
    EXPECT_EQ(KXHardKXT::GetStrToLook(eGlassesType::None), "");  // he wears none
}

TEST(MatchRules, RunnersKeepTheirPlaces) {
    TestGame game;
    KXGameEngineKXT* engine = Single::Engine();
    engine->m_KXGameState = std::make_unique<KXGameState>();
    engine->m_KXJudge = std::make_unique<KXJudge>();
    KXGameState& state = *engine->GameState();
    const eEnterOrder leadID = STARTTING_HITTER_1, batterID = STARTTING_HITTER_2;

    state.AddRunner(BASE_2, leadID);
    state.AddRunner(BASE_2, leadID);
    EXPECT_EQ(state.GetRunnerCount(), 1);
    state.AddRunner(BASE_HOME, batterID);
    EXPECT_EQ(state.PitcherMainSafeToRunnerCount(), 6);  // two, one of them still at home
    EXPECT_EQ(state.GetPlayerOfFirst(), leadID);

    state.SetLeaveBase(BASE_HOME, batterID);  // the ball is in play
    EXPECT_TRUE(state.IsForceBase(BASE_1));
    EXPECT_FALSE(state.IsForceBase(BASE_2));
    EXPECT_FALSE(state.IsForceBase(BASE_RELAY));
    state.SetSafeBase(BASE_2, batterID);  // taken: he stays on his way
    EXPECT_TRUE(state.IsRunningRunner(batterID));
    state.SetSafeBase(BASE_1, batterID);
    state.SetMainSafeBase(BASE_1, batterID);
    EXPECT_EQ(state.GetSafeBaseState(), eSafeBase::Base_1_2);
    EXPECT_FALSE(state.IsLineRunner());

    state.SetLeaveBase(BASE_2, leadID);
    state.SetSafeBase(BASE_3, leadID);
    EXPECT_EQ(state.GetBaseToLinePlayer(leadID), BASE_NONE);
    EXPECT_EQ(state.GetBaseToMainSafePlayer(leadID), BASE_2);
    state.DelRunner(leadID);
    EXPECT_EQ(state.GetRunnerInfo(), std::vector{batterID});
    EXPECT_FALSE(state.IsMainSafeToBase2());
}

TEST(MatchGeometry, SignedAngles) {
    struct Row {
        Vec3 from, to;
        float angle;
    };
    const Vec3 x{1, 0, 0}, z{0, 0, 1};
    for (Row row :
         {Row{z, z, 0}, Row{x, z, -90}, Row{z, x, 90}, Row{z, -z, 180}, Row{z, {}, 90}, Row{{1, 0, 1}, {3, 0, 3}, 0}})
        EXPECT_NEAR(KXPhysicsKXT::GetAngleToPosition(row.from, row.to), row.angle, 0.05f);
}

TEST(MatchGeometry, LaunchesReachTheirTarget) {
    const Vec3 gravity{0, -9.81f, 0};
    const float mass = 1.2f;
    struct Row {
        Vec3 from, to;
        float speed;
        bool isReached;
    };
    for (Row row : {Row{{0, 2, 0}, {10, 1, 0}, 30, true}, Row{{0, 2, 0}, {0, 0.5f, 38}, 30, true},
                    Row{{-9, 1.6f, 41}, {19, 1.2f, 19}, 34, true}, Row{{0, 1.8f, 90}, {0, 1, 0}, 40, true},
                    Row{{0, 1, 0}, {0, 1, 90}, 20, false}, Row{{0, 1, 0}, {5, 1, 0}, 0, false}}) {
        auto launch = KXPhysicsKXT::FindSpeed(row.from, row.to, row.speed, gravity, mass);
        ASSERT_EQ(launch.has_value(), row.isReached);
        if (!launch) continue;
        Vec3 end =
            row.from + launch->vVelocity * launch->fTime + gravity * (0.5f * mass * launch->fTime * launch->fTime);
        EXPECT_LT((end - row.to).Length(), 0.02f);
        EXPECT_NEAR(launch->vVelocity.Length(), row.speed, 0.01f);
    }
}

TEST(MatchGeometry, MoversArriveAndStop) {
    TestGame game;
    Vec3 pos{3, 0, 0}, direction{1, 0, 0};
    const Vec3 target{0, 0, 20};
    int tics = 0;
    for (; !(pos == target) && tics < 300; ++tics) KXPhysicsKXT::GuidedMissile(pos, direction, target, 20, 7);
    EXPECT_LT(tics, KXPhysicsKXT::GetTicToMove({3, 0, 0}, target, 7) + 30);
    EXPECT_EQ(KXPhysicsKXT::GetTicToMove({0, 0, 0}, {0, 5, 0}, 7), 0);
}

// Every flight ends on ground that has a name, wherever it goes.
TEST(Stadium, EveryFlightIsDecided) {
    TestGame game;
    game.errorsWanted = true;
    auto* stadium = Create("ST_002")->Add<KXStadiumObject>();
    Single::GameData()->Stadium()->SetStadium(eStadium::ST_002);
    EXPECT_NEAR(stadium->GetBasePos(BASE_2).z, 38.79f, 0.01f);

    KXBall ball(nullptr);
    int decided[5] = {};
    for (int power = 5; power <= 50; power += 5) {
        for (int around = 0; around < 360; around += 10) {
            for (int up = -40; up <= 80; up += 10) {
                HitInfo info;
                info.SetInfo(static_cast<float>(power),
                             Quat::Euler(static_cast<float>(-up), static_cast<float>(around), 0) * Axis::Forward,
                             {0, 0.8f, 0.3f});
                ball.Initialize();
                ball.SetHitToOnlySimul(info);
                ASSERT_TRUE(info.m_pSimulInfo && info.m_pSimulInfo->IsSettingValue())
                    << power << " " << around << " " << up;
                eDecisionToHit decision = info.m_pSimulInfo->m_eDecision;
                ++decided[static_cast<int>(decision)];
                if (up >= -20 && around > 50 && around < 310)
                    EXPECT_EQ(decision, eDecisionToHit::Foul) << power << " " << around << " " << up;
                if (around < 40 || around > 320)
                    EXPECT_NE(decision, eDecisionToHit::Foul) << power << " " << around << " " << up;
                if (decision == eDecisionToHit::HomeRun)
                    EXPECT_GT(info.m_pSimulInfo->m_vDecisionBoundPos.Length(), 99)
                        << power << " " << around << " " << up;
            }
        }
    }
    EXPECT_GT(decided[static_cast<int>(eDecisionToHit::HomeRun)], 20);
}

// Else it would be foreseen falling for ever, and the fielders would set out for there.
TEST(Stadium, AFairFlyThatCurvesIntoTheStandsEndsThere) {
    TestGame game;
    Create("ST_002")->Add<KXStadiumObject>();
    Single::GameData()->Stadium()->SetStadium(eStadium::ST_002);
    KXBall ball(nullptr);
    ball.Initialize();
    HitInfo info;
    info.SetInfo(34.27f, {-0.1317f, 0.853f, 0.505f}, {0, 0.7f, 0});
    info.m_pHitData = std::make_shared<HitData>();
    info.m_pHitData->fX2 = -4;
    ball.SetHitToOnlySimul(info);
    EXPECT_EQ(info.m_pSimulInfo->m_eDecision, eDecisionToHit::Hits);
    EXPECT_GT(info.m_pSimulInfo->m_pFlight->listHistory.back().m_vPos.y, 0);
}
