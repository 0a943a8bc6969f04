// The step families that no game mode names: each plays to its end, and the simulator's results add up.
#include <numeric>

#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXActorOPMNCtrl.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Simulation/KXActorSimulCtrl.h"
#include "Script/Match/Step/KXChallenge.h"
#include "tests/Script/UI/PlayedMatch.h"

using enum eGameStep;

namespace {

struct FamilyMatch : TestGame {
    FamilyMatch(eStepFamily family, uint64_t seed, int innings, bool isPlayed = true)
        : TestGame(seed), innings(innings) {
        StartMatch({seed, innings, isPlayed});
        Single::GameData()->m_eSelectOnePlayer = eOrderHitters::None;
        Single::GameStep()->OrderFamily(family);
        Single::Engine()->ReStartEngine(false);
    }

    // Plays on, with the simplest orders where some are open.
    bool Until(const std::function<bool()>& done) {
        KXCtrlPort& port = PlayedMatch::Port();
        for (int tick = 0; tick < 100000 && !done(); ++tick) {
            seen.insert(PlayedMatch::Now());
            families.insert(Single::GameStep()->GetFamily());
            port.Ready();
            port.Skip();
            if (tick % 40 == 0) port.Pitch(ePitchType::FourSeam);
            Step();
        }
        return done();
    }
    bool Until(eGameStep step) {
        return Until([=] { return PlayedMatch::Now() == step; });
    }

    BoxScore PlayOut() {
        EXPECT_TRUE(Until(EndGame)) << NameOf(PlayedMatch::Now());
        BoxScore box;
        ReadBoxScore(box, FirstInning(innings));
        return box;
    }

    const int innings;
    std::set<eGameStep> seen;
    std::set<eStepFamily> families;
};

// Every batter is out, has scored or was left on base; runs and outs agree in all books.
void ExpectToAddUp(const BoxScore& box) {
    using Batting = BatterPlayerRecordInfo;
    using Pitching = PitcherPlayerRecordInfo;
    SCOPED_TRACE(box.Text());
    for (auto [side, other] : {std::pair{&box.Away, &box.Home}, {&box.Home, &box.Away}}) {
        const int outs = other->Sum(&Pitching::iOutcount), halves = static_cast<int>(side->Innings.size());
        EXPECT_EQ(side->iRuns, std::accumulate(side->Innings.begin(), side->Innings.end(), 0));
        EXPECT_EQ(side->iRuns, side->Sum(&Batting::iRuns_score));
        EXPECT_EQ(side->iRuns, other->Sum(&Pitching::iLosePoint));
        EXPECT_EQ(side->Sum(&Batting::iStrike_outs), other->Sum(&Pitching::iStrike_outs));
        const bool walkedOff = side == &box.Home && side->iRuns > other->iRuns && halves == std::ssize(other->Innings);
        EXPECT_EQ((outs + (walkedOff ? 3 : 0)) / 3, halves);
        const int left = side->Sum(&Batting::iPlate_appearances) - outs - side->iRuns;
        EXPECT_TRUE(left >= 0 && left <= 3 * halves) << left << " left on base";
    }
}

}  // namespace

TEST(Simulation, ASkippedMatchAddsUpAndShowsNoBall) {
    std::vector<BoxScore> boxes;
    int runs = 0, hits = 0;
    constexpr int Matches = 8;
    for (uint64_t seed = 1; seed <= Matches; ++seed) {
        FamilyMatch match(eStepFamily::Simulation, seed, 9, false);
        Single::GameInfo()->m_eSimulMode = eSimulationMode::AllSkip;
        const BoxScore& box = boxes.emplace_back(match.PlayOut());
        ExpectToAddUp(box);
        EXPECT_FALSE(match.seen.contains(Pitching));
        runs += box.Away.iRuns + box.Home.iRuns;
        hits += box.Away.iHits + box.Home.iHits;
    }
    SCOPED_TRACE(LeagueFigures(boxes));
    EXPECT_NEAR(runs / (2.0 * Matches), 4.5, 2.5);
    EXPECT_NEAR(hits / (2.0 * Matches), 9, 3.5);

    FamilyMatch again(eStepFamily::Simulation, 1, 9, false);
    Single::GameInfo()->m_eSimulMode = eSimulationMode::AllSkip;
    EXPECT_EQ(again.PlayOut().Text(), boxes[0].Text());
}

TEST(Simulation, BallsThatAreTakenBackAndPlayedCountOnce) {
    for (eSimulationMode mode : {eSimulationMode::AllPlay, eSimulationMode::Highlight}) {
        FamilyMatch match(eStepFamily::Simulation, 3, 9);
        Single::GameInfo()->m_eSimulMode = mode;
        const BoxScore box = match.PlayOut();
        ExpectToAddUp(box);
        EXPECT_TRUE(match.seen.contains(HitsPlay) && match.seen.contains(StrikeOut));
        EXPECT_EQ(match.families.contains(eStepFamily::Highlight), mode == eSimulationMode::Highlight);
    }
}

TEST(Simulation, WildPitchesAndHitBattersAddUp) {
    for (bool KXHardKXT::*forced : {&KXHardKXT::m_bIsDeadBallPitching, &KXHardKXT::m_bIsErrorPitching}) {
        FamilyMatch match(eStepFamily::Simulation, 2, 9);
        Single::GameInfo()->m_eSimulMode = eSimulationMode::AllSkip;
        int tick = 0;
        match.Until([&] {
            KXHardKXT::Instance()->*forced = ++tick % 11 == 0;
            return PlayedMatch::Now() == EndGame;
        });
        const BoxScore box = match.PlayOut();
        ExpectToAddUp(box);
        EXPECT_EQ(box.Away.Sum(&BatterPlayerRecordInfo::iDeadballs) > 0, forced == &KXHardKXT::m_bIsDeadBallPitching);
    }
}

TEST(Simulation, TheUserTakesOverAndHandsBack) {
    FamilyMatch match(eStepFamily::Simulation, 1, 3);
    ASSERT_TRUE(match.Until(SimulAllPlay));
    Single::GameState()->m_eIntrude = eIntrude::BtnIntrude;
    ASSERT_TRUE(match.Until(SelectBallType));
    EXPECT_TRUE(PlayedMatch::Port().IsOpen(eCtrlOrder::Swing));

    Single::GameInfo()->m_eSimulMode = eSimulationMode::AllSkip;
    Single::GameData()->m_eSelectOnePlayer = eOrderHitters::Hitter_6;
    Single::GameStep()->ChangeStepToDirect(CancleIntrude);
    ASSERT_TRUE(match.Until(SimulAllSkip));
    EXPECT_FALSE(PlayedMatch::Port().IsOpen(eCtrlOrder::Swing));
    ASSERT_TRUE(match.Until(EnterReady));
    EXPECT_EQ(Single::Engine()->TeamUser()->m_eNowHitter, eOrderHitters::Hitter_6);
    ExpectToAddUp(match.PlayOut());
}

TEST(Simulation, TheUsersAttitudeFiltersTheShift) {
    using enum eSimulCtrlShift;
    using Attitude = eSimulCtrlDefender;
    for (auto [proposed, attitude, taken] : {std::tuple{Left, Attitude::None, Base},
                                             {Back, Attitude::None, Back},
                                             {Back, Attitude::passive, Base},
                                             {Right, Attitude::active, Right}})
        EXPECT_EQ(KXActorSimulCtrl_Defender::FilterShift(proposed, attitude), taken);
}

TEST(Challenge, BeginsInItsSituationAndPlaysToTheEnd) {
    for (uint64_t seed : {1, 2, 3}) {
        FamilyMatch match(eStepFamily::Challenge, seed, 9);
        ChallengeSituation::Current() = {.outs = 1, .lead = 2, .onFirst = true, .onSecond = false, .onThird = true};
        ASSERT_TRUE(match.Until(SelectBallType));
        const KXGameState& state = *Single::GameState();
        EXPECT_TRUE(PlayedMatch::Port().IsOpen(eCtrlOrder::PitchType));
        EXPECT_EQ(state.GetMainSafeBaseState(), eSafeBase::Base_1_3);
        EXPECT_EQ(std::pair(state.m_iOutCount, state.GetDiffScore(false)), std::pair(1, 2));
        EXPECT_TRUE(match.Until(EndGameScore));
        EXPECT_TRUE(state.Is3Out() || state.IsLoseToMyTeam());
    }
}

TEST(OnePlayer, HeRunsAndThrowsOnOrdersAndTheMatchEnds) {
    int advances = 0, throws = 0;
    for (uint64_t seed = 1; seed <= 8 && (advances == 0 || throws == 0); ++seed) {  // not every match has both
        FamilyMatch match(eStepFamily::OnePlayer, seed, 9);
        KXCtrlPort& port = PlayedMatch::Port();
        const bool hasEnded = match.Until([&] {
            const KXGameState& state = *Single::GameState();
            const KXActor* onFirst = Single::Engine()->GetActorToAttacker(state.GetPlayerToSafeBase(eBASE::BASE_1));
            const KXActor* shortstop = Single::Engine()->TeamUser()->GetActorToDefenseID(eDefensePosition::SHORTSTOP);
            const KXActor* selected = state.m_bIsUserAttacker ? onFirst : shortstop;
            if (selected && PlayedMatch::Now() == InPlayReady)
                Single::GameData()->m_eSelectOnePlayer = selected->Info()->eHitterOrderID;
            KXActionHitter* runner = KXActorOPMNCtrl_Runner::Selected();
            if (runner && PlayedMatch::Now() == HitsPlay && runner->Actor == onFirst &&
                port.Give(eCtrlOrder::AdvanceOne))
                advances += runner->IsStateToRunning();
            if (port.IsOpen(eCtrlOrder::ThrowGauge)) {
                EXPECT_TRUE(Single::Engine()->IsPause);
                port.Throw(eBASE::BASE_1);
                port.Give(eCtrlOrder::ThrowGauge, KXActorOPMNCtrl_Defender::eGaugeResult::Control, {1, 0});
                ++throws;
            }
            return PlayedMatch::Now() == EndGame;
        });
        EXPECT_TRUE(hasEnded) << NameOf(PlayedMatch::Now());
    }
    EXPECT_GT(advances, 0);
    EXPECT_GT(throws, 0);
}

TEST(OnePlayer, TheRunnerTakesEachOfHisOrders) {
    struct Case {
        eCtrlOrder order;
        bool (*follows)(const KXActionHitter& runner);
    };
    for (const Case& row : {Case{eCtrlOrder::TurnOne, [](auto& runner) { return runner.IsStateToTurn(); }},
                            Case{eCtrlOrder::Sliding, [](auto& runner) { return runner.IsStateToSliding(); }},
                            Case{eCtrlOrder::Stop, [](auto& runner) { return !runner.IsStateToRunning(); }}}) {
        FamilyMatch match(eStepFamily::OnePlayer, 1, 9);
        ASSERT_TRUE(match.Until([] {
            return PlayedMatch::Now() == InPlayReady && Single::Engine()->IsAttackToUser() &&
                   Single::GameState()->IsMainSafeToOnlyBase1();
        }));
        const KXActionHitter& runner = *Single::GameState()->GetActionToMainSafeBase(eBASE::BASE_1);
        Single::GameData()->m_eSelectOnePlayer = runner.Info()->eHitterOrderID;
        KXHardKXT::Instance()->SetAINonSwing(true);
        ASSERT_TRUE(match.Until([&] { return runner.IsStateToLeadIdle(); }));
        const float lead = runner.Actor->GetPosition().z;
        PlayedMatch::Port().Give(eCtrlOrder::RightSideStep, true);
        match.Steps(8);
        PlayedMatch::Port().Give(eCtrlOrder::RightSideStep, false);
        EXPECT_NE(runner.Actor->GetPosition().z, lead);

        ASSERT_TRUE(match.Until(Pitching));
        PlayedMatch::Port().Give(eCtrlOrder::AdvanceOne);
        ASSERT_TRUE(match.Until([] { return PlayedMatch::Now() != Pitching && PlayedMatch::Now() != CatcherCatch; }));
        ASSERT_EQ(PlayedMatch::Now(), StealPlay);
        match.Steps(10);
        ASSERT_FALSE(row.follows(runner));
        EXPECT_TRUE(PlayedMatch::Port().Give(row.order));
        bool hasFollowed = false;
        for (int tick = 0; tick < 25; ++tick, match.Step()) hasFollowed |= row.follows(runner);
        EXPECT_TRUE(hasFollowed) << NameOf(row.order);
        EXPECT_TRUE(match.Until([] { return PlayedMatch::Now() != StealPlay; })) << NameOf(row.order);
    }
}

TEST(OnePlayer, TheStickMovesTheFielder) {
    FamilyMatch match(eStepFamily::OnePlayer, 2, 9);
    const KXActor& fielder = *Single::Engine()->TeamUser()->GetActorToDefenseID(eDefensePosition::FIELDER_CENTER);
    Single::GameData()->m_eSelectOnePlayer = fielder.Info()->eHitterOrderID;
    ASSERT_TRUE(match.Until([] { return PlayedMatch::Port().IsOpen(eCtrlOrder::MoveFielder); }));
    const float before = fielder.GetPosition().x;
    for (int tick = 0; tick < 30; ++tick, match.Step()) PlayedMatch::Port().Give(eCtrlOrder::MoveFielder, 0, {1, 0});
    PlayedMatch::Port().Give(eCtrlOrder::EndMoveFielder);
    EXPECT_GT(Abs(fielder.GetPosition().x - before), 2);
    EXPECT_TRUE(match.Until([] { return PlayedMatch::Now() != HitsPlay || Single::Engine()->IsPause; }));
}
