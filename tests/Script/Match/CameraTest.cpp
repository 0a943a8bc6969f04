// The match's cameras: which one films, how it moves, and that the match never notices.
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

#include "Script/App/MatchRun.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "tests/Test.h"

using enum eCameraStep;

TEST(Camera, EveryStepHasAShot) {
    TestGame game;
    const auto shots = CameraShots::Get();
    for (int i = 1; i < static_cast<int>(Max); ++i) {
        const CameraShot& shot = shots->Of(static_cast<eCameraStep>(i));
        EXPECT_GT(shot.iRow, 0) << NameOf(static_cast<eCameraStep>(i));
        EXPECT_TRUE(shot.fStartFOV > 0 || shot.fMetres > 0) << NameOf(static_cast<eCameraStep>(i));
    }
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
            ASSERT_LT(Distance(start.pos, end.pos), 0.6f) << NameOf(camera.Shot());
            ASSERT_LT(Angle(start.rotate * Axis::Forward, end.rotate * Axis::Forward), 12) << NameOf(camera.Shot());
        }
        before = end;
    }
}

TEST(Camera, FilmsAWholeMatchWithoutJumps) {
    std::map<eMatchShot, int> cuts;
    for (uint64_t seed = 2; seed < 8 && !(cuts[eMatchShot::Base] && cuts[eMatchShot::HomeRun]); ++seed)
        FilmAMatch(seed, cuts);  // not every match has both
    for (eMatchShot shot : {eMatchShot::Wide, eMatchShot::Pitching, eMatchShot::Field, eMatchShot::Fly,
                            eMatchShot::Base, eMatchShot::HomeRun})
        EXPECT_GT(cuts[shot], 0) << NameOf(shot);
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
