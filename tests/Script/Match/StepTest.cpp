// The step machine and the player's port, in running matches.
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Stadium/KXStadiumController.h"
#include "Script/Match/Engine/Stadium/KXStadiumObject.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/Sound/MatchSounds.h"
#include "Script/Match/Step/KXStep_Opening.h"
#include "Script/Match/Step/StepTables.h"
#include "engine/app/Machine.h"
#include "tests/Script/Match/ScriptedPlay.h"
#include "tests/Script/UI/PlayedMatch.h"

using enum eGameStep;

namespace {

// Notes its hooks, and leaves for another step from one of them.
struct NotingStep : KXBaseGameStep {
    struct Script {
        std::string notes, leavesIn;
        int waitsEnded = 0;
    };
    static Script& TheScript() { return Runtime::Current().Service<Script>(); }
    void Note(std::string_view hook) {
        const std::string note = Format("{0}:{1}", hook, m_eStep);
        TheScript().notes += note + " ";
        if (note != TheScript().leavesIn) return;
        TheScript().leavesIn.clear();
        DirectMoveTo(EndGame);
    }
    void InitialStep() override {
        WaitInStep(0.2f, [] { ++TheScript().waitsEnded; });
        Note("enter");
    }
    void FinalStep() override { Note("exit"); }
};

struct NotingSteps : TestGame {
    KXGameStepManager& steps = *(Single::Engine()->m_KXGameStep = std::make_unique<KXGameStepManager>());
    NotingStep::Script& script = NotingStep::TheScript();

    NotingSteps() {
        const auto make = []() -> std::unique_ptr<KXBaseGameStep> { return std::make_unique<NotingStep>(); };
        steps.CreateGameStep(eGameStepType::Play,
                             StepTable{}.Add({{Pitching, make}, {HitsPlay, make}, {EndGame, make}}));
        steps.ChangeStepToDirect(Pitching);
        script.notes.clear();
    }
};

template<class Event> struct Heard : Tracked {
    Heard() { EventManager::Instance().AddHandler<Event>(Call<&Heard::Hear>(this)); }
    void Hear(const Event& event) { list.push_back(event); }
    std::vector<Event> list;
};

}  // namespace

TEST(Steps, AHookMayChangeTheStepAgain) {
    struct Case {
        const char *leavesIn, *notes;
        eGameStep announced;
    };
    for (const Case& row :
         {Case{"", "exit:Pitching enter:HitsPlay ", HitsPlay},
          Case{"enter:HitsPlay", "exit:Pitching enter:HitsPlay exit:HitsPlay enter:EndGame ", EndGame},
          Case{"exit:Pitching", "exit:Pitching exit:HitsPlay enter:EndGame ", EndGame}}) {
        NotingSteps game;
        Heard<OnChangeStepEvent> changes;
        game.script.leavesIn = row.leavesIn;
        game.steps.MoveTo(HitsPlay);
        EXPECT_EQ(game.script.notes, "");
        game.steps.FrameMove();
        EXPECT_EQ(game.script.notes, row.notes);
        EXPECT_EQ(game.steps.GetCurrentStep(), row.announced);
        ASSERT_EQ(changes.list.size(), 1u);
        EXPECT_EQ(changes.list[0].NextStep, row.announced);
    }
}

TEST(Steps, AStepThatHasBeenLeftWaitsForNothing) {
    NotingSteps game;
    game.steps.ChangeStepToDirect(HitsPlay);
    for (int i = 0; i < 10; ++i) {
        Single::Timer()->FrameMove();
        game.Step();
    }
    EXPECT_EQ(game.script.waitsEnded, 1);
}

TEST(Steps, ANewOpponentTakesOverInTheMiddleOfAPlay) {
    const auto play = [](bool isBatting, eGameStep step, int ticks, bool changes) {
        PlayedMatch match(2);
        EXPECT_TRUE(match.Until(step, isBatting));
        match.Steps(ticks);
        if (changes) Single::ActorCtrl()->ChangeOpponent(isBatting, eCtrlMode::AI);
        const bool isOpen = match.Port().IsOpen(eCtrlOrder::Swing) || match.Port().IsOpen(eCtrlOrder::Throw);
        EXPECT_TRUE(match.Until(InPlayReady, isBatting));
        const KXGameState& state = *Single::GameState();
        return std::tuple(isOpen, state.m_iOutCount, state.m_iStrikeCount, state.m_iBallCount, state.GetRunnerCount(),
                          match.Port().GetTick());
    };
    for (bool isBatting : {true, false})
        for (auto [step, ticks] : {std::pair{StartPitch, 2}, {Pitching, 2}, {HitsPlay, 25}})
            EXPECT_EQ(play(isBatting, step, ticks, true), play(isBatting, step, ticks, false))
                << NameOf(step) << isBatting;
}

TEST(Steps, APitchPastTheCatcherCounts) {
    PlayedMatch match(1, 9);
    ASSERT_TRUE(match.UntilTrue([&] { return match.Now() == InPlayReady && Single::GameState()->IsRunner(); }));
    KXGameState& state = *Single::GameState();
    KXHardKXT::Instance()->m_bIsErrorPitching = true;
    ASSERT_TRUE(match.UntilTrue([&] { return match.Now() == Pitching; }));
    const int before = state.m_iBallCount + state.m_iStrikeCount;
    ASSERT_TRUE(match.UntilTrue([&] { return match.Now() != Pitching; }));
    ASSERT_EQ(match.Now(), ErrorPlay);
    EXPECT_EQ(state.m_iBallCount + state.m_iStrikeCount, before + 1);
}

TEST(Steps, FoulsAreCalledWhenRuledAndOwnStrikeOutsVibrate) {
    PlayedMatch match(6, 9);
    Create("Sounds")->Add<MatchSounds>();
    Heard<OnMatchMomentEvent> moments;
    int vibrations = 0, fouls = 0, strikeOuts = 0, homeRuns = 0;
    TheMachine().onVibrate.Add(Callback<>(&moments, "Vibrate", [&] { ++vibrations; }));
    match.UntilTrue([&] {
        for (const OnMatchMomentEvent& event : std::exchange(moments.list, {})) {
            if (event.eMoment == eMatchMoment::FoulRuled) EXPECT_TRUE(++fouls && Single::Judge()->m_bIsFoul);
            if (event.eMoment == eMatchMoment::OwnStrikeOut)
                EXPECT_TRUE(++strikeOuts && Single::Engine()->IsDefenderToUser());
            homeRuns += event.eMoment == eMatchMoment::OwnHomeRun;
        }
        return fouls > 2 && strikeOuts > 0;
    });
    EXPECT_GT(fouls, 2);
    EXPECT_GT(strikeOuts, 0);
    EXPECT_GE(vibrations, strikeOuts + homeRuns);
}

TEST(Steps, ASkipNeverSetsTheTrotBack) {
    for (int skipAt : {58, 59, 60, 61}) {
        PlayedMatch match(1, 9);
        match.swings = true;
        ASSERT_TRUE(match.UntilTrue([&] { return match.Now() == HomeRunAction; }));
        match.Steps(skipAt);
        EXPECT_TRUE(match.Port().Skip());
        match.Steps(Single::Timer()->GetFixedTicToSec(3) + 2);
        EXPECT_NE(match.Now(), HomeRunAction) << skipAt;
    }
}

TEST(Steps, TheCrowdIsOnItsFeetFromAHomeRunToItsLastBase) {
    for (eGameStep kind : {HomeRunNormal, HomeRunNodoubt1, HomeRunNodoubt2, HomeRunNodoubt3}) {
        SCOPED_TRACE(NameOf(kind));
        ScriptedPlay play;
        play.Hit(45, 40, 5);
        Single::GameStep()->ChangeStepToDirect(kind);
        const auto isMoving = [] { return Single::GameData()->Stadium()->m_pSpectatorController->m_bIsPlay; };
        play.Step();
        play.Step();
        EXPECT_TRUE(isMoving());
        ASSERT_TRUE(play.Until(HomeRunAction));
        play.Step();
        EXPECT_TRUE(isMoving());
        ASSERT_TRUE(play.Until(EnterHitter));
        EXPECT_FALSE(isMoving());
    }
}

TEST(Steps, APauseDoesntEndTheFreezeOfAHomeRun) {
    for (eGameStep kind : {HomeRunNodoubt1, HomeRunNodoubt3}) {
        SCOPED_TRACE(NameOf(kind));
        ScriptedPlay play;
        KXHardKXT::Instance()->m_eHomeAction = kind;
        play.Hit(56, 35, 0);
        ASSERT_TRUE(play.Until(kind));
        play.Steps(2);
        const KXActionHitter& batter = *Single::Engine()->GetActionToNowHitter();
        const auto swung = [&] { return batter.GetAnimPlayBack(batter.GetCurrentState()); };
        const float frozen = swung();
        Single::Engine()->Pause(true, ePauseReason::Option);
        play.Steps(3);
        Single::Engine()->Pause(false, ePauseReason::Option);
        play.Steps(9);
        EXPECT_EQ(swung(), frozen);
        play.Steps(15);
        EXPECT_NE(swung(), frozen) << "the scene lets him go";
    }
}

TEST(Steps, TheLastPartOfTheTrotOffersNoSkip) {
    PlayedMatch match(1, 9);
    match.swings = true;
    ASSERT_TRUE(match.UntilTrue([&] { return match.Now() == HomeRunAction; }));
    match.Steps(60);
    EXPECT_TRUE(match.Port().IsOpen(eCtrlOrder::Skip));
    match.Steps(65);
    EXPECT_EQ(match.Now(), HomeRunAction);
    EXPECT_FALSE(match.Port().IsOpen(eCtrlOrder::Skip));
}

TEST(Steps, WhoIsGivenFirstSetsOutForIt) {
    for (eGameStep gift : {FourBallPlay, DeadBallPlay}) {
        SCOPED_TRACE(NameOf(gift));
        PlayedMatch match(1, 9);
        KXHardKXT::Instance()->m_bIsDeadBallPitching = gift == DeadBallPlay;
        ASSERT_TRUE(match.UntilTrue([&] { return match.Now() == gift; }));
        const Ref<KXActionHitter> batter = Single::Engine()->GetActionToNowHitter(false);
        const float way = batter->GetDistToBase(eBASE::BASE_1);
        match.Steps(Single::Timer()->GetFixedTicToSec(3.8f));
        ASSERT_EQ(match.Now(), gift);
        EXPECT_LT(batter->GetDistToBase(eBASE::BASE_1), way - 2);
        EXPECT_NE(batter->m_eBaseOfSafe(), eBASE::BASE_1);
        match.Steps(Single::Timer()->GetFixedTicToSec(0.5f));
        EXPECT_EQ(Single::GameState()->GetPlayerToMainSafeBase(eBASE::BASE_1), batter->Info()->eOrderID);
    }
}

TEST(Steps, AHitBatterWhoForcesInTheWinningRunEndsTheMatch) {
    PlayedMatch match(1, 9);
    ASSERT_TRUE(match.Until(InPlayReady));
    KXGameState& state = *Single::GameState();
    state.m_iInningCount = 9;
    state.m_eInning = eInning::Bottom;
    for (auto [runnerID, base] : {std::pair{eEnterOrder::STARTTING_HITTER_7, eBASE::BASE_3},
                                  {eEnterOrder::STARTTING_HITTER_8, eBASE::BASE_2},
                                  {eEnterOrder::STARTTING_HITTER_9, eBASE::BASE_1}})
        KXStep_EnterHitter::SetBaseToRunner(runnerID, base);
    KXHardKXT::Instance()->m_bIsDeadBallPitching = true;
    ASSERT_TRUE(match.UntilTrue([&] { return match.Now() == DeadBallPlay; }));
    ASSERT_TRUE(match.UntilTrue([&] { return match.Now() == EnterHitter || match.Now() == EndInning; }));
    EXPECT_EQ(match.Now(), EndInning);
    EXPECT_EQ(state.GetTotalScoreToAttack(), 1);
}

TEST(Steps, OnlyAPickOffThatMakesAnOutEndsTheRunOfStrikeOuts) {
    PlayedMatch match(1, 9);
    ASSERT_TRUE(match.UntilTrue([&] { return match.Now() == InPlayReady && Single::GameState()->IsRunner(); }));
    KXGameState& state = *Single::GameState();
    int& strikeOuts = Single::Engine()->GetActorToPitcher()->Info()->MentalInfo.iContinuityStrikeOut;
    KXHardKXT::Instance()->m_eAICheckBase = eBASE::BASE_1;
    state.AddOutCount(1);  // of an earlier batter
    for (bool isOut : {false, true}) {
        strikeOuts = 2;
        ASSERT_TRUE(match.UntilTrue([&] { return match.Now() == CheckPlay; }));
        if (isOut) state.AddOutCount(1);
        const int outs = state.m_iOutCount;
        ASSERT_TRUE(match.UntilTrue([&] { return match.Now() != CheckPlay; }));
        ASSERT_EQ(state.m_iOutCount, outs);
        EXPECT_EQ(strikeOuts, isOut ? 0 : 2);
    }
}

TEST(Steps, TheTrotIsTheBattersEvenIfHisBallFliesForLong) {
    ScriptedPlay play;
    play.Hit(45, 52, 5);
    ASSERT_TRUE(play.Until(HomeRunAction));
    play.Step();
    const KXActionHitter* batter = Single::Engine()->GetActionToNowHitter(false);
    EXPECT_TRUE(batter->IsMainBase(eBASE::BASE_HOME));
}

TEST(Steps, PracticeBeginsAtAnyTimeOfDay) {
    constexpr bool Practice = true;
    std::set<std::string> seen;
    for (uint64_t seed = 1; seed <= 8; ++seed) {
        TestScreens game(seed);
        EncryptedPlayerPrefs::SetString("eStadiumTimeZone", "Night");  // of the last match
        StartMatch({seed, 3, true, 0, {}, Practice});
        game.Steps(5);
        seen.insert(EncryptedPlayerPrefs::GetString("eStadiumTimeZone"));
    }
    EXPECT_GT(seen.size(), 1u);
}

TEST(Port, OnlyTheUsersOwnPausesCloseIt) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(EnterReady));
    KXGameEngineKXT& engine = *Single::Engine();
    engine.Pause(true, ePauseReason::PeerThrow);
    EXPECT_TRUE(match.Port().IsOpen(eCtrlOrder::Ready));
    engine.Pause(true, ePauseReason::Option);
    EXPECT_FALSE(match.Port().Ready());
    engine.Pause(false, ePauseReason::Option);
    EXPECT_TRUE(engine.IsPause);
    EXPECT_TRUE(match.Port().IsOpen(eCtrlOrder::Ready));
    engine.Pause(false, ePauseReason::PeerThrow);
    EXPECT_FALSE(engine.IsPause);
}

TEST(Port, RefusesValuesThatNoPanelGives) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(HitsPlay, false));
    KXCtrlPort& port = match.Port();
    for (int base : {16, -1, static_cast<int>(eBASE::BASE_RELAY)}) EXPECT_FALSE(port.Give(eCtrlOrder::Throw, base));
    EXPECT_FALSE(port.Give(eCtrlOrder::Shift, 7));
    EXPECT_TRUE(port.Throw(eBASE::BASE_3));
}

TEST(Port, AGateRefusesOrdersByKindOrValue) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(HitsPlay, false));
    KXCtrlPort& port = match.Port();
    port.SetGate([](const CtrlOrder& order) { return order.As<eBASE>() != eBASE::BASE_2; });
    const size_t notes = port.Notes().size();
    EXPECT_TRUE(port.IsOpen(eCtrlOrder::Throw));
    EXPECT_FALSE(port.IsOpen(eCtrlOrder::Throw, eBASE::BASE_2));
    EXPECT_FALSE(port.Throw(eBASE::BASE_2));
    EXPECT_TRUE(port.Throw(eBASE::BASE_1));
    EXPECT_EQ(port.Notes().size(), notes + 1);
}
