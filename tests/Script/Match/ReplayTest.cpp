#include "Script/Match/Engine/KXFrameReplayKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/Look/MatchPicture.h"
#include "tests/Script/Match/ScriptedPlay.h"
#include "tests/Script/UI/PlayedMatch.h"

// A home run that is shown once more, with somebody who watches or without: what the match has become after it.
static uint64_t PlayHomeRun(bool watched) {
    constexpr uint64_t Seed = 4;  // a match with an early home run
    TestGame game(Seed);
    StartMatch({Seed, 9, false, 0, {}, false});
    KXHardKXT::Instance()->m_eHomeAction = eGameStep::HomeRunNodoubt2;
    const auto* watch = Create("Watch")->Add<Watch>(9);
    const KXFrameReplayKXT& replay = *Single::FrameReplay();
    while (!replay.IsRecord() && !Single::GameStep()->IsCurrentStep(eGameStep::EndGame)) game.Step();
    EXPECT_TRUE(replay.IsRecord());
    if (!replay.IsRecord()) return 0;

    std::string why;
    const auto window = watched ? Window::Open({"Replay", 160, 90, true, false}, why) : nullptr;
    const MatchPicture* picture = watched ? Create("MatchPicture")->Add<MatchPicture>() : nullptr;
    game.Step();
    while (!replay.IsPlayMode()) game.Step();
    const int recorded = replay.GetRecordTic();
    EXPECT_GT(recorded, 15);
    const auto ball = [&] { return picture->Object().Get<StadiumView>()->picture.ball.at.z; };
    const float gone = Single::Engine()->GetCurrentBall()->GetPositionToWorld().z;
    if (window) EXPECT_LT(ball(), gone / 2);  // it is at the bat again

    Single::Engine()->PauseToEngine(true);  // a pause holds it
    game.Steps(20);
    Single::Engine()->PauseToEngine(false);
    game.Steps(recorded - 1);
    EXPECT_TRUE(replay.IsPlayMode());
    game.Steps(2);
    EXPECT_FALSE(replay.IsPlayMode());
    if (window) EXPECT_GT(ball(), gone);  // and where the match has it
    game.Steps(60);
    return watch->radio.m_iState;
}

TEST(Replay, ShowsAHomeRunOnceMoreAndChangesNothing) { EXPECT_EQ(PlayHomeRun(true), PlayHomeRun(false)); }

TEST(Replay, ShowsEveryViewFromItsBeginningAndNothingOfAPause) {
    constexpr int Recorded = 16, PausedAt = 8;  // ticks
    ScriptedPlay play;
    KXFrameReplayKXT& replay = *Single::FrameReplay();
    MatchReplay film;
    StadiumPicture picture;
    const auto filmed = [&](float ball) {
        picture.ball.at.z = ball;
        film.Film(picture);
        return picture.ball.at.z;
    };
    replay.StartRecord(0);
    for (int tick = 1; tick <= Recorded; ++tick) {
        play.Step();
        filmed(static_cast<float>(tick));
        if (tick != PausedAt) continue;
        Single::Engine()->Pause(true, ePauseReason::Option);
        for (int frame = 0; frame < 5; ++frame) {  // within a tick, and back to its beginning
            TheLoop().Step(Clock::TickLength * 0.7f);
            filmed(-1);
        }
        Single::Engine()->Pause(false, ePauseReason::Option);
    }
    replay.StopRecord();
    for (int view = 0; view < 2; ++view) {
        replay.StopPlayMode();
        replay.SetPlay(true);
        EXPECT_EQ(filmed(99), 1);
        play.Steps(Recorded - 1);
        EXPECT_GT(filmed(99), Recorded - 3);
    }
}
