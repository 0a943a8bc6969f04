// The match's cameras: which one films, how it moves, and that the match never notices.
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

#include "Script/App/MatchRun.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Stadium/KXStadiumObject.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/ClosePlay.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXStep_HitsPlay.h"
#include "Script/Match/Step/KXStep_Opening.h"
#include "engine/ui/Touches.h"
#include "tests/Script/Match/ScriptedPlay.h"

using enum eCameraStep;

TEST(Camera, EveryStepHasAShot) {
    TestGame game;
    const auto shots = CameraShots::Get();
    for (int i = 1; i < static_cast<int>(Max); ++i) {
        const CameraShot* shot = shots->Of(static_cast<eCameraStep>(i));
        ASSERT_TRUE(shot) << NameOf(static_cast<eCameraStep>(i));
        EXPECT_TRUE(shot->degrees > 0 || shot->metres > 0) << shot->name;
    }
    for (eSmallCameraStep step : ValuesOf<eSmallCameraStep>()) EXPECT_TRUE(shots->Of(step)) << NameOf(step);
}

TEST(Camera, ViewTestsFollowTheStepThatIsOnOrWaits) {
    TestGame game;
    KXCameraManagerKXT& camera = *Single::Camera();
    camera.Initialize();
    const std::pair<eCameraStep, std::pair<bool, bool>> cases[] = {
        // batter's view, pitcher's view
        {InPlayReady_Hitter_Down, {true, false}},  {InPlayReady_Hitter_Nils_Left, {false, false}},
        {EnterHitter_LeftHander, {true, false}},   {Cam02_2_LeftHandler, {false, true}},
        {EnterPitcher_RightHander, {false, true}}, {HitsPlay, {false, false}},
    };
    for (const auto& [step, views] : cases) {
        camera.SetCamera(step);
        EXPECT_EQ(camera.IsHitterView(), views.first) << NameOf(step);
        EXPECT_EQ(camera.IsPitcherView(), views.second) << NameOf(step);
    }
    camera.m_eChangeWaitStep = InPlayReady_Hitter_Up;
    EXPECT_TRUE(camera.IsHitterView());
    camera.SetCamera(None);  // nothing to choose from: the camera stays
    camera.SetCamera(Max);
    EXPECT_EQ(camera.eCurrentCameraStep(), HitsPlay);
    camera.PassCameraChange = true;
    camera.SetCamera(CheckBase1);
    EXPECT_EQ(camera.eCurrentCameraStep(), HitsPlay);
}

// Counts the shots, and expects no jump within one, none that only flashes up while the ball is in play, and never a
// pose that can't be drawn.
static void FilmUntil(TestGame& game, eGameStep end, std::map<eMatchShot, int>& cuts) {
    constexpr int Flash = 8;  // ticks
    KXCameraManagerKXT& camera = *Single::Camera();
    KXCameraInfo before;
    int cut = -1, since = -1;
    bool isInPlay = false;
    for (int i = 0; i < 60000 && !Single::GameStep()->IsCurrentStep(end); ++i) {
        game.Step();
        const KXCameraInfo start = camera.GetPose(0), now = camera.GetPose(1);
        ASSERT_TRUE(IsFinite(now.pos) && now.FOV > 0.5f && now.FOV < 65) << NameOf(camera.Shot());
        if (camera.CutCount() != cut) {
            cut = camera.CutCount();
            EXPECT_FALSE(isInPlay && i - since < Flash) << "before " << NameOf(camera.Shot()) << " at tick " << i;
            since = i;
            isInPlay = Single::GameStep()->IsCurrentStep(GameSteps::BallInPlay);
            ++cuts[camera.Shot()];
        } else {
            ASSERT_LT(Distance(start.pos, before.pos), 0.001f) << NameOf(camera.Shot());  // goes on where it was
            ASSERT_LT(Distance(start.pos, now.pos), 1) << NameOf(camera.Shot());
            ASSERT_LT(Angle(start.rotate * Axis::Forward, now.rotate * Axis::Forward), 12) << NameOf(camera.Shot());
        }
        before = now;
    }
    EXPECT_TRUE(Single::GameStep()->IsCurrentStep(end)) << NameOf(end);
}

TEST(Camera, FilmsAWholeMatchWithoutJumps) {
    for (const uint64_t seed : {6, 14}) {
        SCOPED_TRACE(seed);
        TestGame game(seed);
        StartMatch({seed, 9, false});
        std::map<eMatchShot, int> cuts;
        FilmUntil(game, eGameStep::EndGame, cuts);
        for (eMatchShot shot : {eMatchShot::Path, eMatchShot::Pitching, eMatchShot::Field})
            EXPECT_GT(cuts[shot], 0) << NameOf(shot);
    }
}

// Plays that not every match has, and shots that only the camera button or a skill gives.
TEST(Camera, FilmsOrderedHitsWithoutJumps) {
    struct Case {
        float power, up, round;
        eCameraStep ordered;  // when the ball flies
        eMatchShot seen;
    };
    for (const Case& c :
         {Case{37, 45, 0, None, eMatchShot::Outfield}, Case{56, 30, -25, None, eMatchShot::HomeRun},
          Case{18, -4, -35, None, eMatchShot::Base}, Case{38, 12, 20, HitsPlay_CurveSkill, eMatchShot::Field},
          Case{38, 12, -20, HomeRun_Nodoubt_Fly_Left, eMatchShot::Follow},
          Case{38, 12, -20, SimulMiniViewHitsPlay, eMatchShot::Simulation}}) {
        SCOPED_TRACE(Format("{0} at {1} m/s, {2} degrees", c.seen, c.power, c.round));
        ScriptedPlay play;
        play.Hit(c.power, c.up, c.round);
        play.Steps(c.ordered == None ? 0 : 30);
        Single::Camera()->SetCamera(c.ordered);
        std::map<eMatchShot, int> cuts;
        FilmUntil(play, eGameStep::InPlayReady, cuts);
        EXPECT_GT(cuts[c.seen], 0);
    }
}

TEST(Camera, ZoomsFasterEachTickAndKeepsWithinItsLimits) {
    CameraInfo info{.vMinLimitMove = {5, 0, 0}, .vMaxLimitMove = {0, 3, 0}, .fFOVSpeed = 1, .fFOVAccSpeed = 0.5f};
    float degrees = 60, acceleration = 0;
    for (const float next : {61.5f, 63.5f, 64.0f, 64.0f})
        EXPECT_EQ(degrees = info.ZoomInAndOut(degrees, 64, acceleration), next);
    EXPECT_EQ(info.Limit({1, 9, -99}, 2), (Vec3{5, 3, -99}));
    EXPECT_EQ(info.Limit({99, -9, 0}, 2), (Vec3{99, -9, 0}));
    info.m_bTraceRotate = true;
    EXPECT_EQ(info.Limit({-1, 0, 0}, 2).x, 2);
    EXPECT_EQ(info.Limit({-1, 0, 0}, 0).x, -1);
    info.fTraceDistance = 10;
    EXPECT_EQ(info.MoveToTarget({}, {0, 0, 9}, 30, 0).z, 0);
    EXPECT_GT(info.MoveToTarget({}, {0, 0, 11}, 30, 0).z, 0);
}

TEST(Camera, SeesWithTheBatterAndFromBehindHim) {
    ScriptedPlay play;
    const KXActor& batter = *Single::Engine()->GetActorToNowHitter();
    CameraController camera;
    camera.StartDirection(*CameraShots::Get()->Of(Pitcher_FromHitter), {});
    EXPECT_LT(Distance(camera.GetPose(1).pos.Flat(), batter.GetPosition(true)), 0.1f);
    play.Hit(38, 12, 20);
    play.Steps(50);
    camera.StartDirection(*CameraShots::Get()->Of(HomeRunModeHitsPlay), {});
    const KXCameraInfo pose = camera.GetPose(1);
    EXPECT_EQ(pose.pos.y, 1);
    EXPECT_NEAR(Distance(pose.pos.Flat(), batter.GetPosition(true)), 6, 0.01f);
    EXPECT_LT(Angle((pose.rotate * Axis::Forward).Flat(), (batter.GetPosition(true) - pose.pos).Flat()), 1);
}

TEST(Camera, TheSimulationViewIsChosenSavedAndLoaded) {
    TestGame game;
    StartMatch({1, 3, false});
    KXCameraManagerKXT& camera = *Single::Camera();
    camera.ChangeCamera(3);
    camera.SaveCameraInfo();
    EXPECT_FALSE(EncryptedPlayerPrefs::HasKey("UserCameraInfo")) << "another view is on";
    camera.SetCamera(SimulationView);
    const KXCameraInfo third = camera.GetPose(1);
    EXPECT_EQ(third.pos, (Vec3{30, 9, -12}));
    camera.SaveCameraInfo();
    camera.ChangeCamera(5);
    EXPECT_NE(camera.GetPose(1).FOV, third.FOV);
    camera.LoadCameraInfo();
    EXPECT_EQ(camera.GetPose(1).FOV, third.FOV);
    for (const char* damaged : {"1/2/3", "1/2/3/0/0/0/1/wide"}) {
        EncryptedPlayerPrefs::SetString("UserCameraInfo", damaged);
        camera.LoadCameraInfo();
        EXPECT_EQ(camera.GetPose(1).pos, third.pos) << damaged;
    }
}

namespace {

// Where a point appears: from the centre of the picture, in heights of it.
Vec2 OnScreen(const KXCameraInfo& pose, Vec3 point) {
    const Vec3 seen = pose.rotate.Inverse() * (point - pose.pos);
    return Vec2{seen.x, seen.y} / (std::max(seen.z, 0.01f) * 2 * Tan(pose.FOV / 2 * DegToRad));
}

}  // namespace

TEST(Camera, ShowsThrowsArriveInTheMiddle) {
    constexpr float FreeMiddle = 0.27f, Edge = 0.67f;  // 40 % of a 4:3 screen's width, and all, to either side
    constexpr int Arrives = 6;                         // ticks
    TestGame game(2);
    StartMatch({2, 9, false});
    const KXCameraManagerKXT& camera = *Single::Camera();
    int throws = 0, thrownFor = 0;
    while (!Single::GameStep()->IsCurrentStep(eGameStep::EndGame)) {
        game.Step();
        KXBall* ball = Single::Engine()->GetCurrentBall();
        if (!ball) continue;
        const KXCameraInfo pose = camera.GetPose(1);
        thrownFor = ball->IsThrowBall(eBASE::BASE_1) && camera.Shot() == eMatchShot::Field ? thrownFor + 1 : 0;
        if (thrownFor <= 10) continue;
        ++throws;
        ASSERT_LT(Abs(OnScreen(pose, ball->GetPosition()).x), Edge);
        if (ball->GetTicToThrow() < Arrives) ASSERT_LT(Abs(OnScreen(pose, ball->GetPosToThrow()).x), FreeMiddle);
    }
    EXPECT_GT(throws, 0);
}

// From the moment when a hit is beyond the infield until somebody has the ball.
TEST(Camera, ShowsTheBallAndWhoPlaysItInTheOutfield) {
    constexpr float Infield = 47, Tall = 1.66f;  // metres
    constexpr float LeastHeight = 0.153f,
                    Edge = 0.8f;  // of the picture's height; half the width of a 16:9 screen is 0.89
    TestGame game(4);
    StartMatch({2, 9, false});
    std::map<bool, int> ticks;          // by whether it is caught in the air
    constexpr float KeysBegin = 0.43f;  // of the picture's height, from its centre: the keys of who bats
    int behindKeys = 0, cutOff = 0;     // ticks
    while (!Single::GameStep()->IsCurrentStep(eGameStep::EndGame)) {
        game.Step();
        KXBall* ball = Single::Engine()->GetCurrentBall();
        const KXActor* man = CameraController::GetFielder();
        if (!Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay) || !ball || !ball->IsState(eBallState::HitToFly) ||
            !man ||
            std::min(ball->GetPosition().Flat().Length(), Single::GameState()->GetCatchPosOfFirster().Flat().Length()) <
                Infield)
            continue;
        ++ticks[CameraController::GetFlyCatch().has_value()];
        const KXCameraInfo pose = Single::Camera()->GetPose(1);
        const Vec3 feet = man->GetPosition(true).Flat(), head = feet + Axis::Up * Tall;
        ASSERT_GT(OnScreen(pose, head).y - OnScreen(pose, feet).y, LeastHeight);
        cutOff += std::ranges::any_of(std::array{ball->GetPosition(), feet, head}, [&](Vec3 point) {
            const Vec2 seen = OnScreen(pose, point);
            return Abs(seen.x) >= Edge || Abs(seen.y) >= 0.5f;
        });
        if (Single::Engine()->IsAttackToUser()) behindKeys += Abs(OnScreen(pose, feet).x) > KeysBegin;
    }
    EXPECT_GT(ticks[true], 300);
    EXPECT_GT(ticks[false], 300);
    EXPECT_LT(cutOff, (ticks[true] + ticks[false]) / 50);      // the widest lens is too narrow
    EXPECT_LT(behindKeys, (ticks[true] + ticks[false]) / 25);  // where the lens has no room for the ball otherwise
}

TEST(Camera, StaysWithTheOutfielderWhoDropsTheBall) {
    constexpr float Tall = 1.66f, LeastHeight = 0.15f, Edge = 0.8f;  // metres; of the picture's height
    struct Case {
        float power, up, round;
        int ticks = 20;  // until he can go after the ball
    };
    for (const Case& c : {Case{37, 45, -30}, Case{37, 45, -10}, Case{37, 45, 0}, Case{37, 45, 10}, Case{37, 45, 30},
                          Case{39, 30, -20, 40}}) {  // for the last one he dives
        SCOPED_TRACE(Format("{0} m/s, {1} degrees", c.power, c.round));
        ScriptedPlay play;
        KXHardKXT::Instance()->m_bIsDefenderMistate = true;
        play.Hit(c.power, c.up, c.round);
        const KXActor* man = nullptr;
        for (int i = 0; i < 300 && !play.ball->IsState(eBallState::ErrorCatch); ++i) {
            man = CameraController::GetFielder();
            play.Step();
        }
        ASSERT_TRUE(man && play.ball->IsState(eBallState::ErrorCatch));
        for (int i = 0; i < c.ticks; ++i, play.Step()) {
            const KXCameraInfo pose = Single::Camera()->GetPose(1);
            const Vec2 feet = OnScreen(pose, man->GetPosition(true).Flat()),
                       head = OnScreen(pose, man->GetPosition(true).Flat() + Axis::Up * Tall);
            ASSERT_GT(head.y - feet.y, LeastHeight) << i;
            ASSERT_LT(Abs(feet.x), Edge) << i;
        }
    }
}

// In front of the wall and in its corners, where the camera has no room behind the man who catches the ball.
TEST(Camera, FollowsADeepFlyToTheWallFromWithinThePark) {
    for (const auto& [power, round] : {std::pair{43, -42}, {47, -7}, {43, 42}}) {
        SCOPED_TRACE(Format("{0} m/s, {1} degrees", power, round));
        ScriptedPlay play;
        play.Hit(static_cast<float>(power), 60, static_cast<float>(round));
        play.Steps(5);
        int ticks = 0;
        for (; play.ball->IsState(eBallState::HitToFly); play.Step()) {
            if (Single::Camera()->Shot() != eMatchShot::Outfield) continue;
            ++ticks;
            const KXCameraInfo pose = Single::Camera()->GetPose(1);
            const Vec2 seen = OnScreen(pose, play.ball->GetPosition());
            ASSERT_TRUE(Abs(seen.x) < 0.8f && Abs(seen.y) < 0.5f) << seen.x << " " << seen.y;
            const float degrees = Atan2(pose.pos.x, pose.pos.z) * RadToDeg;
            ASSERT_LT(pose.pos.Flat().Length(), FieldPlan::Of(Runtime::Current()).FenceAt(degrees));
        }
        EXPECT_GT(ticks, 60);
    }
}

TEST(Camera, StaysAtThePlateForAWalkAndAfterAHitWithWhoHoldsTheBall) {
    constexpr float FreeMiddle = 0.27f, Narrowest = 10;  // heights of the picture; degrees, for the deepest hit
    TestGame game(2);
    StartMatch({2, 9, false});
    const KXCameraManagerKXT& camera = *Single::Camera();
    int walks = 0, holders = 0;
    for (int held = 0; !Single::GameStep()->IsCurrentStep(eGameStep::EndGame);) {
        game.Step();
        if (Single::GameStep()->IsCurrentStep(eGameStep::FourBallPlay)) {
            ++walks;
            ASSERT_EQ(camera.Shot(), eMatchShot::Pitching);
        }
        KXBall* ball = Single::Engine()->GetCurrentBall();
        const bool inField = camera.eCurrentCameraStep() == HitsPlay && camera.Shot() == eMatchShot::Field;
        held = inField && ball && ball->IsAttach() ? held + 1 : 0;
        if (held < 30) continue;
        ++holders;
        const KXCameraInfo pose = camera.GetPose(1);
        ASSERT_LT(Abs(OnScreen(pose, ball->GetPositionToWorld()).x), FreeMiddle);
        ASSERT_GT(pose.FOV, Narrowest - 0.01f);
    }
    EXPECT_GT(walks, 0);
    EXPECT_GT(holders, 0);
}

TEST(Camera, ShowsTheBatterOnHisBaseUntilSomebodyRunsOn) {
    constexpr float KeysBegin = 0.43f;  // of the picture's height, from its centre
    const struct {
        float power, up, round;
        eBASE base;
    } hits[] = {{30, 15, -20, eBASE::BASE_1}, {46, 18, -20, eBASE::BASE_2}, {46, 18, 10, eBASE::BASE_3}};
    for (const auto& [power, up, round, base] : hits) {
        SCOPED_TRACE(NameOf(base));
        ScriptedPlay play(eGameStep::SelectBallType, {1, 9, true});  // he bats
        play.Hit(power, up, round);
        const KXCameraManagerKXT& camera = *Single::Camera();
        for (int i = 0; i < 600 && camera.Shot() != eMatchShot::OnBase; ++i) play.Step();
        const KXActor& batter = *Single::Engine()->GetActorToNowHitter();
        ASSERT_EQ(play.state->GetBaseToSafePlayer(batter.Info()->eOrderID), base);
        for (const Vec3 point : {batter.GetPosition(true), KXHardKXT::GetPosToBase(base)})
            EXPECT_LT(Abs(OnScreen(camera.GetPose(1), point).x), KeysBegin);
        for (int i = 0; i < 45 && !play.state->IsRunningRunner(); ++i) {
            Single::ActorCtrl()->Port().AllAdvance();
            play.Step();
        }
        EXPECT_EQ(camera.Shot(), eMatchShot::Field);
        EXPECT_LT(Abs(OnScreen(camera.GetPose(1), play.ball->GetPositionToWorld()).x), 0.6f);
    }
}

TEST(Camera, KeepsItsViewOfAThrowJustBeforeTheNextBatter) {
    ScriptedPlay play;
    play.Hit(25, 60, -30);
    while (!play.ball->IsAttach()) play.Step();
    play.Steps(38);  // of the 60 ticks until he comes
    KXActionDefender* holder = play.ball->GetAttachAction();
    holder->SetAnimThrowToBase(eStateToDefender::Throw_Normal, eBASE::BASE_1, eThrowAim::Force,
                               eDefensePosition::BASE1);
    const int cuts = Single::Camera()->CutCount();
    int thrownFor = 0;
    for (; Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay); play.Step()) {
        thrownFor += play.ball->IsState(eBallState::Throw);
        EXPECT_EQ(Single::Camera()->CutCount(), cuts);
    }
    EXPECT_GT(thrownFor, 0);
}

TEST(Camera, ShowsAHitFromItsSideButInTheTutorialFromBehindHome) {
    ScriptedPlay play;
    play.Hit(30, 5, -35);
    play.Steps(5);
    EXPECT_EQ(KXStep_HitsPlay::GetHitsPlayCamera(), HitsPlay_L);
    Single::GameInfo()->m_eGameMode = PacketData::eGameMode::Tutorial;
    EXPECT_EQ(KXStep_HitsPlay::GetHitsPlayCamera(), HitsPlay);
}

TEST(Camera, GoesRoundAClosePlayWhileTheMatchStandsStill) {
    const struct {
        const char* play;
        float speed, up, round;
        int standstill;
    } plays[] = {{"the runner is nearly there", 18, -4, -35, ClosePlay::StandstillTics},
                 {"he is out by two steps", 14, -8, -35, ClosePlay::StandstillTics},
                 {"he has long run through", 20, -8, -42, 0}};
    for (const auto& row : plays) {
        SCOPED_TRACE(row.play);
        ScriptedPlay play;
        play.Hit(row.speed, row.up, row.round);
        int still = 0;
        Vec3 before;
        for (int i = 0; i < 300; ++i, before = play.ball->GetPosition()) {
            play.Step();
            if (!play.ball->IsThrowBall(eBASE::BASE_1) || play.ball->GetPosition() != before) continue;
            ++still;
            ASSERT_EQ(Single::Camera()->Shot(), eMatchShot::Base);
            ASSERT_LT(Abs(OnScreen(Single::Camera()->GetPose(1), play.ball->GetPosition()).x), 0.5f) << still;
        }
        EXPECT_EQ(still, row.standstill);
    }
}

// The rest of the way round the bases is left out, so he is somewhere else from one tick to the next.
TEST(Camera, SeesTheBatterComeHomeWhenHisTrotIsSkipped) {
    ScriptedPlay play;
    play.Hit(56, 30, -25);
    ASSERT_TRUE(play.Until(eGameStep::HomeRunAction));
    play.Steps(10);
    const KXActor& batter = *Single::Engine()->GetActorToNowHitter();
    const Vec3 before = batter.GetPosition(true);
    Single::ActorCtrl()->Port().Skip();
    play.Steps(2);
    ASSERT_GT(Distance(batter.GetPosition(true), before), 9);
    EXPECT_LT(Abs(OnScreen(Single::Camera()->GetPose(1), batter.GetPosition(true)).x), 0.3f);
}

TEST(Camera, ShowsTheRunThatEndsAMatch) {
    std::map<bool, int> found;  // by whether it is a home run
    for (uint64_t seed = 1; seed < 60 && found.size() < 2; ++seed) {
        TestGame game(seed);
        StartMatch({seed, 1, false});
        const KXGameState& state = *Single::GameState();
        for (bool isWon = false; !Single::GameStep()->IsCurrentStep(eGameStep::EndGameScore);) {
            game.Step();
            if (Single::GameStep()->IsCurrentStep(eGameStep::EndInning) && state.IsEndGameOfPlaying()) {
                isWon = true;
                ++found[Single::Judge()->m_bIsHomeRun];
            }
            if (Single::GameStep()->IsCurrentStep({eGameStep::EndInning, eGameStep::EndGame}))
                ASSERT_EQ(Single::Camera()->FilmsWinningRun(), isWon) << seed;
        }
        EXPECT_FALSE(Single::Camera()->FilmsWinningRun()) << "the result has its own picture";
    }
    EXPECT_EQ(found.size(), 2u);
}

TEST(Camera, StaysOnAPlayThatCanVoidTheWinningRun) {
    constexpr eEnterOrder Winner = eEnterOrder::STARTTING_HITTER_9;
    struct Row {
        const char* what;
        float up;  // degrees
        int outs;
        std::vector<eBASE> others;
        int ticks;  // after the hit
        bool isFilmed;
    };
    const Row rows[] = {{"the batter can be the third out at first base", -6, 2, {}, 30, false},
                        {"a double play can end the half", -6, 1, {eBASE::BASE_1}, 30, false},
                        {"the fly can be caught", 58, 0, {}, 30, false},
                        {"the ball is near enough for a tag at home", -6, 0, {}, 10, false},
                        {"one more out wouldn't end the half", -6, 1, {}, 30, true},
                        {"nor would a double play", -6, 0, {eBASE::BASE_1}, 30, true}};
    for (const Row& row : rows) {
        SCOPED_TRACE(row.what);
        ScriptedPlay play(eGameStep::InPlayReady);
        play.state->m_iInningCount = 9;
        play.state->m_eInning = eInning::Bottom;
        play.state->m_iOutCount = row.outs;
        KXStep_EnterHitter::SetBaseToRunner(Winner, eBASE::BASE_3);
        for (const eBASE base : row.others) KXStep_EnterHitter::SetBaseToRunner(eEnterOrder::STARTTING_HITTER_8, base);
        play.Hit(38, row.up, 10);
        ASSERT_TRUE(play.Until(eGameStep::HitsPlay));
        play.Steps(row.ticks);
        KXActionHitter* runner = Single::Engine()->GetActionToAttacker(Winner);
        runner->SetAnimRunToAdvance(eBASE::BASE_HOME);
        runner->SendEventToLeave(eBASE::BASE_3);
        runner->Actor->SetPosition({-1, 0, 1});
        play.Step();
        EXPECT_EQ(Single::Camera()->FilmsWinningRun(), row.isFilmed);
        if (!row.isFilmed) continue;
        Single::Judge()->SetTagOut(Winner, eDefensePosition::CATCHER, eBASE::BASE_HOME);
        play.Step();
        EXPECT_FALSE(Single::Camera()->FilmsWinningRun()) << "he is out, and play goes on";
    }
}

TEST(Camera, ShowsNoWinnerWhoseRunTheLastOutHasVoided) {
    constexpr eEnterOrder Home = eEnterOrder::STARTTING_HITTER_9, Out = eEnterOrder::STARTTING_HITTER_8;
    for (const bool isForced : {true, false}) {
        ScriptedPlay play(eGameStep::InPlayReady);
        play.state->m_iInningCount = 9;
        play.state->m_eInning = eInning::Bottom;
        play.state->m_iOutCount = 2;
        KXStep_EnterHitter::SetBaseToRunner(Home, eBASE::BASE_3);
        KXStep_EnterHitter::SetBaseToRunner(Out, eBASE::BASE_1);
        play.Hit(38, -6, 10);
        ASSERT_TRUE(play.Until(eGameStep::HitsPlay));
        Single::Judge()->SetHomeIn(Home);
        if (isForced) Single::Judge()->SetForceOut(Out, eDefensePosition::BASE2, eBASE::BASE_2);
        if (!isForced) Single::Judge()->SetTagOut(Out, eDefensePosition::BASE2, eBASE::BASE_2);
        ASSERT_TRUE(play.Until(eGameStep::EndInning));
        EXPECT_EQ(Single::Camera()->FilmsWinningRun(), !isForced);
    }
}

// The wall stops a throw that nobody catches, and the camera turns round for it.
TEST(Camera, SeesABallThatGetsAwayBehindHome) {
    ScriptedPlay play;
    play.Hit(30, 5, 20);
    play.Steps(40);
    play.ball->SetThrow({35, {}, {14, 1.5f, 14}, {0, 1, 0}}, 0.3f, eBASE::BASE_HOME, eDefensePosition::NONE, 0);
    for (int i = 0; i < 90; ++i) {
        play.Step();
        ASSERT_LT(play.ball->GetPosition().Flat().Length(), 21) << "it went through the wall";
    }
    const KXCameraManagerKXT& camera = *Single::Camera();
    EXPECT_EQ(camera.eCurrentCameraStep(), Foul_Ground);
    EXPECT_LT(play.ball->GetPosition().z, -5);
    const Vec2 seen = OnScreen(camera.GetPose(1), play.ball->GetPositionToWorld());
    EXPECT_TRUE(Abs(seen.x) < 0.6f && Abs(seen.y) < 0.45f) << seen.x << " " << seen.y;
}

TEST(Camera, TravelsItsPathFromAGivenPlaceAndGoesOnToTheNextShot) {
    TestGame game;
    StartMatch({1, 3, false});
    const CameraShot& first = *CameraShots::Get()->Of(StartGame_LeftTeam);
    const CameraShot& second = *CameraShots::Get()->Named(first.then);
    CameraController camera;
    const auto play = [&](float seconds) {
        for (int i = 0; i < ToInt(seconds / Clock::TickLength); ++i) camera.FrameMove();
    };
    const Vec3 start{5, 40, 5};
    camera.StartDirection(first, {.position = start});
    play(0.1f);
    EXPECT_LT(Distance(camera.GetPose(1).pos, start), 5);
    play(first.seconds - 0.2f);
    EXPECT_LT(Distance(camera.GetPose(1).pos, *first.to), 0.5f);
    play(second.seconds + 1);
    EXPECT_EQ(camera.CutCount(), 2);
    EXPECT_LT(Distance(camera.GetPose(1).pos, *second.to), 0.01f);
    EXPECT_FLOAT_EQ(camera.GetPose(1).FOV, second.zoomTo);
}

TEST(Camera, TheUserPansTurnsDolliesAndResets) {
    TestGame game;
    const KXCameraInfo home{{0, 10, 0}, Quat::Euler(13, 0, 0), 40};
    KXUserCameraController camera(home);
    double now = 0;
    const auto gesture = [&](std::vector<Vec2> from, std::vector<Vec2> to, double after = 1) {
        now += after;
        for (const auto& fingers : {from, to, std::vector<Vec2>()}) camera.Update(fingers, now);
        return camera.Pose();
    };
    EXPECT_EQ(gesture({{100, 100}}, {{0, 100}}).pos, (Vec3{6, 10, 0}));
    EXPECT_EQ(gesture({{0, 0}, {90, 0}}, {{0, 0}, {10, 0}}).pos.y, 10);  // never above its home
    EXPECT_LT(gesture({{0, 0}, {10, 0}}, {{0, 0}, {90, 0}}).pos.y, 10);
    EXPECT_NEAR(gesture({{0, 0}, {50, 0}}, {{1, 900}, {51, 900}}).rotate.ToEuler().x, 30.5f, 0.01f);
    gesture({{5, 5}}, {{5, 5}});
    EXPECT_FALSE(gesture({{5, 5}}, {{5, 5}}, 0.3).pos == home.pos);
    EXPECT_EQ(gesture({{5, 5}}, {{5, 5}}, 0.2).pos, home.pos);
}

TEST(Camera, WhoWaitsCannotDragTheViewOffTheField) {
    TestGame game;
    StartMatch({1, 3, false});
    KXCameraManagerKXT& camera = *Single::Camera();
    camera.SetCamera(TimeOutWait);
    camera.PassCameraChange = true;
    game.Step();
    const Vec3 home = camera.GetPose(1).pos;
    const auto touch = [](WindowEvent::Kind kind, Vec2 point) { TheTouches().Hear({kind, 0, point, {}}); };
    const Vec2 middle{400, 300};
    touch(WindowEvent::TouchDown, middle);
    game.Step();
    touch(WindowEvent::TouchUp, middle);
    touch(WindowEvent::TouchDown, {300, 200});
    game.Step();
    EXPECT_EQ(camera.GetPose(1).pos, home) << "two taps are no drag";
    for (const Vec2 way : {Vec2{9, 0}, {-9, 0}, {0, 9}, {0, -9}}) {
        for (int i = 0; i < 300; ++i) {
            touch(WindowEvent::TouchMove, middle + way * static_cast<float>(i));
            game.Step();
        }
        const Vec3 pos = camera.GetPose(1).pos;
        EXPECT_TRUE(Abs(pos.x) < 71.1f && pos.z > -17.6f && pos.Flat().Length() < 122) << pos.x << " " << pos.z;
    }
    KXUserCameraController fromStands({{0, 14, -22}, {}, 40});
    for (const Vec2 finger : {Vec2{0, 100}, {0, 0}}) fromStands.Update({&finger, 1}, 0);
    EXPECT_GT(fromStands.Pose().pos.z, -17.6f) << "from there it may come in";
}

TEST(Camera, MiniViewsAndFadesKeepTheirRules) {
    using enum eSmallCameraStep;
    TestGame game;
    StartMatch({1, 3, false});
    KXCameraManagerKXT& camera = *Single::Camera();
    camera.ChangeMiniCamera(StealPlayMini1, true);
    EXPECT_FALSE(camera.GetMiniPose(1)) << "mini views are disabled";
    camera.SetOnOffMiniCamera(true, MiniViewHitsPlay);
    EXPECT_FALSE(camera.GetMiniPose(1)) << "not while hits are simulated";
    camera.ChangeMiniCamera(StealPlayMini2, true);
    EXPECT_TRUE(camera.GetMiniPose(1));
    camera.SetOnOffMiniCamera(false, StealPlayMini1);
    EXPECT_FALSE(camera.GetMiniPose(1));

    camera.FadeCamera({}, 0);
    EXPECT_FALSE(camera.RunningFade());
    camera.FadeCamera({}, 1);
    camera.FadeCamera({}, 9);
    game.Steps(20);
    EXPECT_TRUE(camera.RunningFade());
    game.Steps(12);
    EXPECT_FALSE(camera.RunningFade());
}

TEST(Camera, WhoGoesOnToWatchSeesTheDuelInTheMiniView) {
    ScriptedPlay play(eGameStep::SelectBallType, {1, 9, true});
    EXPECT_FALSE(Single::Camera()->GetMiniPose(1));
    Single::GameInfo()->m_eGameMode = PacketData::eGameMode::HitSimul_AI;
    Single::GameStep()->MoveTo(eGameStep::CheckChangeMode);
    play.Steps(30);
    EXPECT_TRUE(Single::Camera()->GetMiniPose(1));
}

TEST(Camera, AShakeLeavesTheExactPose) {
    TestGame game;
    KXCameraManagerKXT& camera = *Single::Camera();
    camera.Initialize();
    const Vec3 still = camera.GetPose(1).pos;
    camera.CameraEventShake.CallBack(0.2f);
    game.Step();
    EXPECT_GT(Distance(camera.GetPose(1).pos, still), 0);
    game.Steps(10);
    EXPECT_EQ(camera.GetPose(1).pos.x, still.x);
}

TEST(Camera, TheMatchIsTheSameWhenNobodyFilms) {
    const auto play = [](bool films) {
        TestGame game(4);
        StartMatch({4, 3, false});
        Single::Camera()->SetEnabled(films);
        MatchRadio radio(FirstInning(3), {});
        while (!Single::GameStep()->IsCurrentStep(eGameStep::EndGame) && radio.m_iTicks < 60000) {
            radio.FrameMove();
            game.Step();
        }
        return std::pair(radio.m_iTicks, radio.m_iState);
    };
    EXPECT_EQ(play(true), play(false));
}
