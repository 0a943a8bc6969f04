// The match's cameras: which one films, how it moves, and that the match never notices.
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

#include "Script/App/MatchRun.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "tests/Test.h"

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

// Across a whole match: within a shot no jump, and never a pose that can't be drawn. Close plays are circled while the
// match goes on.
static void FilmAMatch(uint64_t seed, std::map<eMatchShot, int>& cuts) {
    TestGame game(seed);
    StartMatch({seed, 9, false});
    KXCameraManagerKXT& camera = *Single::Camera();
    KXCameraInfo before;
    int cut = -1;
    for (int i = 0; i < 60000 && !Single::GameStep()->IsCurrentStep(eGameStep::EndGame); ++i) {
        game.Step();
        const KXCameraInfo start = camera.GetPose(0), end = camera.GetPose(1);
        ASSERT_TRUE(IsFinite(end.pos) && end.FOV > 0.5f && end.FOV < 60) << NameOf(camera.Shot());
        if (camera.CutCount() != cut) {
            cut = camera.CutCount();
            ++cuts[camera.Shot()];
        } else {
            ASSERT_LT(Distance(start.pos, before.pos), 0.001f) << NameOf(camera.Shot());  // goes on where it was
            ASSERT_LT(Distance(start.pos, end.pos), 1) << NameOf(camera.Shot());
            ASSERT_LT(Angle(start.rotate * Axis::Forward, end.rotate * Axis::Forward), 12) << NameOf(camera.Shot());
        }
        before = end;
    }
}

TEST(Camera, FilmsAWholeMatchWithoutJumps) {
    std::map<eMatchShot, int> cuts;
    for (uint64_t seed = 2; seed < 8 && !(cuts[eMatchShot::Base] && cuts[eMatchShot::HomeRun]); ++seed)
        FilmAMatch(seed, cuts);  // not every match has both
    for (eMatchShot shot : {eMatchShot::Path, eMatchShot::Pitching, eMatchShot::Field, eMatchShot::Fly,
                            eMatchShot::Base, eMatchShot::HomeRun})
        EXPECT_GT(cuts[shot], 0) << NameOf(shot);
}

namespace {

// Where a point appears: from the centre of the picture, in heights of it.
Vec2 OnScreen(const KXCameraInfo& pose, Vec3 point) {
    const Vec3 seen = pose.rotate.Inverse() * (point - pose.pos);
    return Vec2{seen.x, seen.y} / (std::max(seen.z, 0.01f) * 2 * Tan(pose.FOV / 2 * DegToRad));
}

}  // namespace

TEST(Camera, ShowsThrowsArriveInTheMiddleAndFliesComeDown) {
    constexpr float FreeMiddle = 0.27f;  // 40 % of a 4:3 screen's width, to either side
    TestGame game(2);
    StartMatch({2, 9, false});
    const KXCameraManagerKXT& camera = *Single::Camera();
    int throws = 0, flies = 0, thrownFor = 0;
    while (!Single::GameStep()->IsCurrentStep(eGameStep::EndGame)) {
        game.Step();
        KXBall* ball = Single::Engine()->GetCurrentBall();
        if (!ball) continue;
        const KXCameraInfo pose = camera.GetPose(1);
        thrownFor = ball->IsThrowBall(eBASE::BASE_1) && camera.Shot() == eMatchShot::Field ? thrownFor + 1 : 0;
        if (thrownFor > 10) {
            ++throws;
            ASSERT_LT(Abs(OnScreen(pose, ball->GetPosToThrow()).x), FreeMiddle);
        }
        if (const auto fly = CameraController::GetFlyCatch(); fly && camera.Shot() == eMatchShot::Fly) {
            ++flies;
            for (const Vec3 point : {ball->GetPosition(), fly->at}) ASSERT_LT(Abs(OnScreen(pose, point).y), 0.48f);
        }
    }
    EXPECT_GT(throws, 0);
    EXPECT_GT(flies, 0);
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

TEST(Camera, AShakeLeavesTheExactPose) {
    TestGame game;
    KXCameraManagerKXT& camera = *Single::Camera();
    camera.Initialize();
    const Vec3 still = camera.GetPose(1).pos;
    camera.CameraEventShake.CallBack(nullptr, 0.2f);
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
