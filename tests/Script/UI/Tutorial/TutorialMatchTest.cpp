#include "Script/Framework/Single.h"
#include "Script/Look/StadiumView.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/InGame/Batting/KXUIPastBallInfo.h"
#include "Script/UI/Tutorial/KXUITutorialMask.h"
#include "Script/UI/Tutorial/KXUITutorialOverlays.h"
#include "tests/Script/UI/Client.h"
#include "tests/Script/UI/Tutorial/Pupil.h"

namespace {

using Info = KXUITutorialController::Info;
using Lesson = KXUITutorialController::Lesson;

std::shared_ptr<TestSite> NewPlayersSite() {
    auto site = std::make_shared<TestSite>();
    site->playsTutorial = true;
    return site;
}

int Progress() { return Single::Login()->m_ConnectAck->user_info->TutorialProgress; }
KXCtrlPort& Port() { return IngameUI::Port(); }

void SwingAtTheWindUp() {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (ball && ball->IsPitching() && ball->GetSwingFream() > 0) return;
    Port().Swing(true);
}

ptrdiff_t CountHostsAtHome() {
    constexpr float Near = 4;  // metres
    return std::ranges::count_if(First<StadiumView>()->picture.figures, [](const StadiumPicture::Figure& figure) {
        return figure.look.home && figure.look.role != eFigureRole::Umpire && figure.at.Flat().Length() < Near;
    });
}

struct Habit {
    const char* name;
    void (*everyFrame)();  // what he tries besides what the pages ask for
    int framesOnEachPage = 3;
};

const Habit Habits[] = {
    {"obedient", [] {}},
    {"pitches before he has aimed", [] { Port().Pitch(ePitchType::FourSeam); }},
    {"throws to second", [] { Port().Throw(eBASE::BASE_2); }},
    {"swings too early", SwingAtTheWindUp},
    {"bunts and walks",
     [] { EXPECT_FALSE(Port().Bunt(true) || Port().HitterControl(eHitterControl::Bunt) || Port().Walk()); }},
    {"waits on every page", [] {}, 900},
};

TEST(TutorialMatch, EveryPupilWinsAndComesToTheLobby) {
    uint64_t seed = 0;
    for (const Habit& habit : Habits) {
        SCOPED_TRACE(habit.name);
        TestClient client(NewPlayersSite());
        Runtime::Current().matchDice = Random(++seed);
        ASSERT_TRUE(client.ReachTutorial());
        const int64_t account = Single::Login()->AccountIdx;
        Pupil pupil(client, habit.framesOnEachPage);
        int runs = 0, conceded = 0;
        ptrdiff_t cheering = 0;
        ASSERT_TRUE(pupil.PlayToTheEnd([&] {
            habit.everyFrame();
            runs = Single::GameState()->GetTotalScoreToUser();
            conceded = Single::GameState()->GetTotalScoreToOpponent();
            EXPECT_LE(Single::GameState()->m_iInningCount, 9);
            EXPECT_FALSE(client.Shows<KXUIPastBallInfo>());
            if (Single::Camera()->FilmsWinningRun()) cheering = CountHostsAtHome();
            EXPECT_TRUE(pupil.Pages().ShownLesson() != Lesson::Swing || Single::Engine()->IsAttackToUser());
        }));
        EXPECT_GE(runs, 1);
        EXPECT_EQ(conceded, 0);
        EXPECT_EQ(cheering, 4) << "who hit the home run, and three who wait for him";
        EXPECT_TRUE(pupil.seen.starts_with("Situation Aim Pitch Throw ThreeOuts Batting")) << pupil.seen;
        EXPECT_TRUE(pupil.seen.ends_with("HomeRun ")) << pupil.seen;
        EXPECT_EQ(Progress(), 1);
        EXPECT_EQ(Single::Login()->AccountIdx, account);
        for (int state = 1; state <= KXInGameTutorialKXT::StateCount; ++state)
            EXPECT_FALSE(Single::InGameTutorial()->IsCtrlState(state)) << "it would hold in his next match: " << state;
    }
}

TEST(TutorialMatch, WhoQuitsInTheMiddleBeginsAgain) {
    const auto site = NewPlayersSite();
    ASSERT_TRUE(TestClient(site).ReachTutorial());
    TestClient again(site);
    ASSERT_TRUE(again.ReachTutorial());
    EXPECT_EQ(Progress(), 0);
}

TEST(TutorialMatch, EachBatterHasHisOwnControls) {
    struct Case {
        eOrderHitters batter;
        int strikes;
        bool swings, aims;
    };
    constexpr Case Cases[] = {
        {eOrderHitters::Hitter_9, 0, true, false},  {eOrderHitters::Hitter_9, 2, false, false},
        {eOrderHitters::Hitter_1, 0, false, false}, {eOrderHitters::Hitter_2, 1, true, false},
        {eOrderHitters::Hitter_2, 2, false, false}, {eOrderHitters::Hitter_3, 2, false, true},
        {eOrderHitters::Hitter_4, 0, true, true},   {eOrderHitters::Hitter_5, 2, true, false},
    };
    TestClient client(NewPlayersSite());
    ASSERT_TRUE(client.ReachTutorial());
    Pupil pupil(client);
    ASSERT_TRUE(pupil.PlayUntil([&] { return pupil.Pages().ShownInfo() == Info::Batting; }));
    for (const Case& one : Cases) {
        SCOPED_TRACE(Format("{0} with {1} strikes", one.batter, one.strikes));
        Single::Engine()->GetTeamToAttack()->CreateHitter(one.batter);
        Single::GameState()->m_iStrikeCount = one.strikes;
        Single::InGameTutorial()->SetPlayerControlState();
        EXPECT_EQ(Port().IsAllowed(eCtrlOrder::Swing), one.swings);
        EXPECT_EQ(Port().IsAllowed(eCtrlOrder::Aim), one.aims);
    }
    EXPECT_EQ(Single::Hard()->HomeAction(), eGameStep::HomeRunNodoubt3) << "since the fourth batter was up";
}

TEST(TutorialMatch, ScenesAndMasksPlayInTurnAndOnce) {
    using enum eInGameTutorialStep;
    TestClient client(NewPlayersSite());
    ASSERT_TRUE(client.ReachTutorial());
    KXInGameTutorialKXT& coach = *Single::InGameTutorial();
    ASSERT_TRUE(client.Until([] { return Port().IsOpen(eCtrlOrder::PitchPoint); }, 1000));
    coach.showsOverlays = true;
    int ends = 0;
    const Callback<> count(nullptr, "count", [&] { ++ends; });

    coach.PlayToStartAnimation(count);
    ASSERT_TRUE(client.Until([&] { return ends == 1; }, 1000));
    EXPECT_TRUE(Single::GameState()->IsSafeRunner(eBASE::BASE_3) && Single::GameState()->IsSafeRunner(eBASE::BASE_1));
    coach.PlayToStartAnimation(count);
    EXPECT_EQ(ends, 2) << "all were played before, so it ends at once";

    coach.PlayToThrowBase2(count);
    KXUITutorialMask& mask = *client.Screen<KXUITutorialOverlays>()->masks->GetMaskPanels(Throw_Step1).at(0);
    EXPECT_TRUE(mask.IsActive() && Single::Engine()->IsPause);
    EXPECT_EQ(Single::GameState()->m_eBookingThrowBase, eBASE::BASE_2);
    mask.m_iFinishCount = 2;
    mask.OnEventToFinish();
    EXPECT_EQ(ends, 2);
    mask.OnEventToFinish();
    mask.OnEventToFinish();
    EXPECT_EQ(ends, 3);
    EXPECT_FALSE(mask.IsActive() || Single::Engine()->IsPause);
    EXPECT_EQ(coach.m_eThrowBase, eBASE::BASE_NONE);

    coach.PlayToEndAnimation(count);
    EXPECT_TRUE(client.Until([&] { return ends == 4; }));
}

}  // namespace
