#include "Script/Look/FigureMotion.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrl_Runner.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Presentation/Look/MatchBall.h"
#include "Script/Match/Presentation/Look/MatchBoard.h"
#include "Script/Match/Presentation/Look/MatchPicture.h"
#include "Script/Match/Presentation/Look/ResultPicture.h"
#include "Script/Match/Presentation/Spare/HairBoneController.h"
#include "engine/app/Window.h"
#include "engine/render/Display.h"
#include "engine/render/Theme.h"
#include "tests/Script/Match/ScriptedPlay.h"
#include "tests/Test.h"

#include "Script/Look/Poses.h"
#include "Script/Look/StadiumView.h"

// Every movement at every moment: bones keep their length, feet stay above the ground, nothing is out of joint.
TEST(Poses, HoldTogether) {
    TestGame game;
    for (ePoseKind kind : ValuesOf<ePoseKind>())
        for (int step = 0; step <= 20; ++step) {
            const std::string where = NameOf(kind) + " at " + std::to_string(step * 5) + " %";
            const PoseTargets pose = TargetsOf(kind, static_cast<float>(step) / 20);
            const Skeleton s = Solve(pose);
            const auto at = [&](eBone bone) { return s.bones[static_cast<size_t>(bone)].Position(); };
            for (const auto& [upper, lower, length] :
                 {std::tuple(eBone::ThighL, eBone::ShinL, 0.37f), std::tuple(eBone::ThighR, eBone::ShinR, 0.37f),
                  std::tuple(eBone::UpperL, eBone::ForeL, 0.25f), std::tuple(eBone::UpperR, eBone::ForeR, 0.25f)})
                EXPECT_NEAR(Distance(at(upper), at(lower)), length, 0.001f) << where;
            EXPECT_GT(std::min(at(eBone::FootL).y, at(eBone::FootR).y), -0.03f) << where;
            EXPECT_GT(at(eBone::Head).y, 0.2f) << where;
            const Skeleton left = Solve(pose.Mirrored(), 1, true);
            EXPECT_LT(Distance(left.ball, {-s.ball.x, s.ball.y, s.ball.z}), 0.001f) << where;
        }
    EXPECT_TRUE(game.log.empty()) << game.log.front().text;
}

TEST(Poses, ClipsFindTheirMovement) {
    TestGame game;
    const struct {
        const char* clip;
        float time;
        ePoseKind kind;
        float phase;
    } cases[] = {{"PitcherL_w_PitchA_61503", 0.5f, ePoseKind::Windup, 0.5f},
                 {"HitterR_SwingMidCenter", 0, ePoseKind::Swing, 0.15f},
                 {"FielderR_Run_Normal_16", 2.5f, ePoseKind::Run, 2.5f},
                 {"FielderL_Fineplay_L_JumpCatch_BackhandThrowStand_16", 0, ePoseKind::CatchMid, 0.5f},
                 {"FielderR_Throw_Short_15_57", 15 / 57.0f, ePoseKind::Throw, 0.28f},
                 {"CatcherR_Strike_LLowCatch_10", 1, ePoseKind::CrouchCatch, 0.65f},
                 {"FielderR_Idle_Catchstand_40", 7.5f, ePoseKind::CatchMid, 1},
                 {"FielderR_Throw_HoldType1_80", 0.5f, ePoseKind::KeepBall, 0.5f},
                 {"FielderL_Tag_Stand_F_30", 0.5f, ePoseKind::Tag, 0.5f},
                 {"no such clip", 0, ePoseKind::Stand, 0}};
    for (const auto& c : cases) {
        const FigurePose pose = PoseOfClip(c.clip, c.time);
        EXPECT_EQ(pose.kind, c.kind) << c.clip;
        EXPECT_NEAR(pose.phase, c.phase, 1e-5f) << c.clip;
    }
}

TEST(Poses, ABattersOwnStartIsSeen) {
    TestGame game;
    for (const StateRow& row : KXActionHitter::Rows())
        if (HitterSets::StateToHitterReady.Has(row.id))
            EXPECT_NE(PoseOfClip(row.clip, 0.5f).kind, ePoseKind::BatWait) << row.name;
}

TEST(Poses, TheBarrelMeetsTheBallAnywhereInTheZone) {
    TestGame game;
    for (const FigurePose& pose :
         {FigurePose{.kind = ePoseKind::Swing, .phase = FigurePose::Contact}, FigurePose{.kind = ePoseKind::BuntWait}})
        for (const bool left : {false, true})
            for (const Vec3 ball : {Vec3{0, 0.5f, 0.8f}, Vec3{0.2f, 0.8f, 0.8f}, Vec3{-0.2f, 1.1f, 0.8f}}) {
                StadiumPicture::Figure batter;
                batter.at = {left ? 0.8f : -0.8f, 0, 0};
                batter.turn = left ? -90 : 90;
                batter.look.leftHanded = left;
                batter.pose = pose;
                batter.pose.barrel = ball;
                FigureMotion motion;
                motion.Pose(batter, 0);
                const Matrix bat = motion.place * motion.skeleton.bones[static_cast<size_t>(eBone::Bat)];
                const float along = Clamp(Distance(bat.Position(), ball), 0.5f, 0.88f);
                EXPECT_LT(Distance(bat.Point({0, along, 0}), ball), 0.1f)
                    << NameOf(pose.kind) << ball.y << (left ? " left" : " right");
            }
}

namespace {
struct Tag : Component {  // as a panel finds its place over a player
    static constexpr Vec3 Over{1, 0, 20};
    void OnLate() override { TheDisplay().ToScreen(Over, at); }
    FIELDS()
    Vec2 at;
};
}  // namespace

TEST(StadiumView, ShowsTheMatch) {
    TestGame game;
    StadiumView* view = Create("Stadium")->Add<StadiumView>();
    StadiumPicture& picture = view->picture;
    picture.view = "Batting";
    picture.eye = EyeOf("Batting");
    StadiumPicture::Figure pitcher;
    pitcher.id = 1;
    pitcher.at = {0, 0, 18.44f};
    pitcher.turn = 180;
    pitcher.look.role = eFigureRole::Pitcher;
    pitcher.look.number = 17;
    picture.figures.push_back(pitcher);
    picture.ball = {.shown = true, .at = {0, 1, 9}};
    game.Step();
    const Vec3 hand = view->HandOf(1);

    std::string why;
    const auto window = Window::Open({.hidden = true}, why);
    if (!window) GTEST_SKIP() << why;
    Device& device = TheDevice();
    game.Step();
    device.triangles = device.calls = 0;
    game.Step();
    EXPECT_LT(device.triangles, 60000);
    EXPECT_LT(Distance(view->HandOf(1), hand), 0.01f);  // the same as without a window

    const auto shown = TheDisplay().Picture();
    const auto at = [&](Vec3 world) {
        Vec2 p;
        TheDisplay().ToScreen(world, p);
        const std::byte* pixel = &shown->rgba[static_cast<size_t>(ToInt(p.y) * shown->width + ToInt(p.x)) * 4];
        const auto part = [&](int i) { return static_cast<float>(std::to_integer<int>(pixel[i])) / 255; };
        return Vec3{part(0), part(1), part(2)};
    };
    const struct {
        Vec3 world;
        const char* colour;
    } cases[] = {{{0, 1, 9}, "White"},
                 {{2.2f, 0, 24}, "Grass"},
                 {{0.5f, 0, 2.5f}, "Clay"},
                 {view->HeadOf(1) + Vec3{0, 0.21f, -0.2f}, "Team.Blue"},
                 {{0, 1.4f, 121.9f}, "Wall"}};
    for (const auto& c : cases) {
        const Vec3 wanted = AsVec(ColorOf(c.colour)), is = at(c.world);
        EXPECT_LT(Distance(wanted, is), 0.15f) << c.colour << " is " << is.x << " " << is.y << " " << is.z;
    }

    const Tag* tag = Create("Tag")->Add<Tag>();
    game.Step();
    const Vec2 before = tag->at;
    picture.eye = EyeOf("Pitching");  // a cut
    game.Step();
    Vec2 drawn;
    ASSERT_TRUE(TheDisplay().ToScreen(Tag::Over, drawn));
    EXPECT_LT((tag->at - drawn).Length(), 0.1f);
    EXPECT_GT((tag->at - before).Length(), 10);
}

TEST(Look, HairGetsAColliderUnderEachBoneThatExists) {
    using enum HairBoneController::ColliderType;
    for (const std::string_view rootName : {"Bip01", "Prop"}) {
        TestGame game;
        SceneObject* root = Create(std::string(rootName));
        SceneObject* head = Create("Head", root);
        auto* hair = Create("Hair", head)->Add<HairBoneController>();
        for (const auto& [bone, type] : {std::pair{"Head", Sphere}, {"Tail", Box}, {"Head", Capsule}}) {
            HairBoneController::ColliderInfo& info = hair->colliderInfoList.emplace_back();
            info.objectName = bone;
            info.colliderType = type;
        }
        game.Steps(2);
        EXPECT_EQ(hair->GetAddedColliders().size(), rootName == "Bip01" ? 2u : 0u);
        for (const auto& collider : hair->GetAddedColliders()) EXPECT_EQ(collider->Object().Parent(), head);
    }
}

TEST(Look, AFollowerKeepsToTheGround) {
    TestGame game;
    SceneObject* leader = Create("Leader");
    auto* follower = Create("Follower")->Add<MoveObject>();
    follower->Place().SetLocalPosition({0, 2, 0});
    follower->obj = leader;
    follower->offset = {1, 0, 0};
    game.Step();
    leader->place.SetLocalPosition({4, 7, 5});
    game.Step();
    EXPECT_EQ(follower->Place().LocalPosition(), (Vec3{5, 2, 5}));
}

TEST(Look, TheBoardCountsInningsAsThePanelsDo) {
    ScriptedPlay play(eGameStep::SelectBallType, {1, 3});
    MatchBoard board(*Create("Park"));
    StadiumPicture picture;
    board.Show(picture, 0);
    EXPECT_EQ(picture.scores[0].innings, (std::vector<std::string>{"", "", "", "", "", "", "0"}));
    EXPECT_EQ(picture.scores[1].innings, std::vector<std::string>(6));
}

TEST(MatchBall, AKnuckleballDoesNotSpinAndAPitchWaitsAtThePlate) {
    ScriptedPlay play(eGameStep::Pitching);
    while (!play.ball->IsPitchBall()) play.Step();
    StadiumView* view = Create("Stadium")->Add<StadiumView>();
    const StadiumPicture::Ball& drawn = view->picture.ball;
    PitchBallInfo& pitch = play.ball->PitchInfo();
    MatchBall shown;
    const auto Turns = [&](ePitchType type) {
        pitch.m_pPitchInfo.m_ePitchType = type;
        shown.Note();
        const float before = drawn.turn;
        shown.Show(*view, 0.01f);
        return drawn.turn != before;
    };
    EXPECT_TRUE(Turns(ePitchType::FourSeam));
    EXPECT_FALSE(Turns(ePitchType::Knuckle));

    const int plate = pitch.m_iFrameToAll - 1;
    play.ball->SetMoveToPitchFrame(plate - 1);
    EXPECT_GT(play.ball->GetPosition().z, 0.1f);
    pitch.m_iFrame = plate;  // all is shown, and the other client hasn't told yet what came of it
    for (int tick = 0; tick < 3; ++tick) shown.Note();
    shown.Show(*view, 0);
    EXPECT_NEAR(drawn.at.z, 0, 0.001f);

    // The batter's view hides the ball behind him, but not while a late swing may still meet it.
    play.ball->SetPitchFly({30, -Axis::Forward, {}, {}});
    play.ball->SetToggleRender(false);
    for (const bool seen : {true, true, false}) {
        shown.Note();
        shown.Show(*view, 0);
        EXPECT_EQ(drawn.shown, seen);
    }
}

TEST(MatchBall, StandsStillOnTheBatBeforeANoDoubtHomeRun) {
    ScriptedPlay play;
    StadiumView* view = Create("Stadium")->Add<StadiumView>();
    const StadiumPicture::Ball& drawn = view->picture.ball;
    MatchBall shown;
    KXHardKXT::Instance()->m_eHomeAction = eGameStep::HomeRunNodoubt1;
    play.Hit(56, 35, 0);
    int still = 0;
    for (int tick = 0; tick < 60 && drawn.at.z < 10; ++tick) {
        shown.Note();
        shown.Show(*view, Clock::TickLength);
        still += drawn.shown && drawn.trail == eBallTrail::None && drawn.at.Flat().Length() < 1.5f ? 1 : 0;
        play.Step();
    }
    EXPECT_GE(still, 14) << "half a second";
    EXPECT_GE(drawn.at.z, 10) << "then it flies";
}

// Whatever the match hides on him; a broken bat is one.
TEST(MatchFigures, WearWhatTheirModelsWear) {
    ScriptedPlay play(eGameStep::Pitching);
    const KXActor& batter = *Single::Engine()->GetActorToNowHitter();
    MatchFigures figures;
    const auto has = [&](eEquipment part) {
        figures.Note(0);
        return HasAny(figures.Find(MatchFigures::IdOf(&batter))->look.equipment, part);
    };
    EXPECT_TRUE(has(eEquipment::Bat) && has(eEquipment::HelmetHitter));
    EXPECT_FALSE(has(eEquipment::Cap));
    batter.Model()->ToggleToParts(ePlayerMesh::Bat, false);
    EXPECT_FALSE(has(eEquipment::Bat));
}

// The match hides him before the step ends.
TEST(MatchFigures, WhoLooksAtStrikeThreeTurnsAndWalksOffInSight) {
    ScriptedPlay play(eGameStep::SelectBallType, {1, 9, true});
    KXHardKXT::Instance()->m_bPitchToCenterPos = true;
    const int32_t batter = MatchFigures::IdOf(Single::Engine()->GetActorToNowHitter());
    MatchFigures figures;
    int seen = 0, ticks = 0;
    Vec3 faced;
    for (int i = 0; i < 5000 && (!ticks || Single::GameStep()->IsCurrentStep(eGameStep::StrikeOut)); ++i) {
        Single::ActorCtrl()->Port().Ready();
        play.Step();
        figures.Note(Single::Camera()->CutCount());
        figures.Move(Clock::TickLength);
        const StadiumPicture::Figure* man = figures.Find(batter);
        const Vec3 faces = man ? Quat::Around(Axis::Up, man->turn) * Axis::Forward : Vec3{};
        const Vec3 before = std::exchange(faced, faces);
        if (!Single::GameStep()->IsCurrentStep(eGameStep::StrikeOut)) continue;
        ++ticks;
        seen += man ? 1 : 0;
        ASSERT_LT(Angle(before, faces), 45) << "he turns round at once";
    }
    EXPECT_GT(ticks, 60);
    EXPECT_EQ(seen, ticks);
}

// The camera cuts to the base a moment before he turns.
TEST(MatchFigures, APitcherTurnsInSightToThrowToSecondBase) {
    ScriptedPlay play(eGameStep::SelectBallType, {1, 9, true});
    KXActionHitter* runner = Single::Engine()->GetActionToAttacker(eEnterOrder::STARTTING_HITTER_5);
    KXActorCtrl_Runner(eCtrlMode{}).RegiditRunner(runner, eBASE::BASE_2);
    runner->ToggleActor(eActorType::Runner, true);
    runner->SetPosToBase(eBASE::BASE_2);
    runner->SetAnimToStandIdle();
    const KXActorCtrlArgs base(static_cast<int>(eBASE::BASE_2));
    Single::ActorCtrl()->Execute(eActorType::Pitcher, static_cast<int>(eCtrlToPitcher::SpecificCheckToBase), &base);

    const int32_t pitcher = MatchFigures::IdOf(Single::Engine()->GetActorToPitcher());
    MatchFigures figures;
    Vec3 faced;
    float turned = 0;  // from home
    for (int i = 0; i < 200 && turned < 170; ++i) {
        play.Step();
        figures.Note(Single::Camera()->CutCount());
        figures.Move(Clock::TickLength);
        const StadiumPicture::Figure* man = figures.Find(pitcher);
        const Vec3 faces = man ? Quat::Around(Axis::Up, man->turn) * Axis::Forward : Vec3{};
        const Vec3 before = std::exchange(faced, faces);
        if (!Single::GameStep()->IsCurrentStep(eGameStep::CheckPlay)) continue;
        ASSERT_LT(Angle(before, faces), 90) << "he turns round at once";
        turned = Angle(-Axis::Forward, faces);
    }
    EXPECT_GE(turned, 170);
}

TEST(ResultPicture, WinnersAreGladWhateverTheirFaces) {
    constexpr float AtHome = 5;  // metres
    std::string why;
    for (uint64_t seed = 1;; ++seed) {
        ASSERT_LT(seed, 60u);
        TestGame game(seed);
        StartMatch({seed, 1, false});
        while (!Single::GameStep()->IsCurrentStep(eGameStep::EndGame)) game.Step();
        if (!Single::Camera()->FilmsWinningRun()) continue;
        const auto window = Window::Open({"Result", 160, 90, true, false}, why);
        if (!window) GTEST_SKIP() << why;
        SceneObject* show = Create("MatchPicture");
        show->Add<MatchPicture>();
        show->Add<ResultPicture>();
        const auto winnersAreGlad = [&] {
            game.Steps(2);
            const auto& figures = show->Get<StadiumView>()->picture.figures;
            const auto isGlad = [](const StadiumPicture::Figure& figure) {
                const bool isThere = figure.look.home && figure.at.Flat().Length() < AtHome;
                return !isThere || (figure.look.mouth == eFigureMouth::Open && !figure.look.stern);
            };
            return figures.size() >= 3 && std::ranges::all_of(figures, isGlad);
        };
        EXPECT_TRUE(winnersAreGlad()) << "at home plate";
        while (!Single::GameStep()->IsCurrentStep(eGameStep::EndGameScore)) game.Step();
        EXPECT_TRUE(winnersAreGlad()) << "behind the result";
        return;
    }
}
