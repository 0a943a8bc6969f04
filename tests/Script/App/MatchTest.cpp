/*
 * Checks whole matches by playing them from fixed seeds and testing the results. League plays
 * forty once and keeps them, and the tests of totals, relievers and repeatability share them.
 * ExpectToAddUp holds the rules that a box score must meet. PlayWith steps a single match itself,
 * so that it can set a switch of the rules in the middle of play.
 */
#include <numeric>

#include "Script/App/MatchRun.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/base/Files.h"
#include "tests/TemporaryFolder.h"
#include "tests/Test.h"

namespace {
constexpr int Matches = 40;
const std::vector<BoxScore>& League() {
    // Match i is played from seed i + 1, which the test of equal seeds relies on.
    static const std::vector<BoxScore> boxScores = PlayMatches(TestContent(), {1, 9}, Matches, [](const BoxScore&) {});
    return boxScores;
}
using Batting = BatterPlayerRecordInfo;
using Pitching = PitcherPlayerRecordInfo;

void ExpectToAddUp(const BoxScore& box) {
    SCOPED_TRACE(box.Text() + box.Final());
    // A home team that leads after the visitors' last half does not bat again, so it has one
    // inning fewer: 8 against 9 in a match of nine.
    const bool homeBatsLast = box.Home.Innings.size() == box.Away.Innings.size();
    for (auto [side, other] : {std::pair{&box.Away, &box.Home}, {&box.Home, &box.Away}}) {
        const int outs = other->Sum(&Pitching::iOutcount), halves = static_cast<int>(side->Innings.size());
        EXPECT_EQ(side->iRuns, std::accumulate(side->Innings.begin(), side->Innings.end(), 0));
        EXPECT_EQ(side->iRuns, side->Sum(&Batting::iRuns_score));
        EXPECT_EQ(side->iRuns, other->Sum(&Pitching::iLosePoint));
        EXPECT_EQ(side->LeftOnBase.size(), side->Innings.size());
        for (int left : side->LeftOnBase) EXPECT_TRUE(left >= 0 && left <= 3) << left << " left on base";
        // The winning run ends the last half at once, whatever the outs. With nine halves the
        // visitors' pitchers then have 24 to 26 outs, not 27.
        const bool cutShort = side == &box.Home && homeBatsLast && box.Home.iRuns > box.Away.iRuns;
        if (cutShort) {
            EXPECT_LT(outs, 3 * halves);
            EXPECT_GE(outs, 3 * (halves - 1));
        } else {
            EXPECT_EQ(outs, 3 * halves);
        }
    }
    if (!homeBatsLast) EXPECT_GT(box.Home.iRuns, box.Away.iRuns);
    if (box.Home.iRuns == box.Away.iRuns) EXPECT_EQ(box.iInnings, 12);
}

// Every twentieth pitch is of the kind that the switch asks for.
BoxScore PlayWith(bool KXHardKXT::*setting, uint64_t seed, std::set<eGameStep>& steps) {
    TestGame game(seed);
    StartMatch({seed, 9});
    MatchRadio radio(FirstInning(9), {});
    // Keeps a match that hangs from running for ever; the check after the loop then fails.
    constexpr int LongestMatch = 200000;  // ticks
    eGameStep step{};
    for (int tick = 0, pitches = 0; step != eGameStep::EndGame && tick < LongestMatch; ++tick) {
        radio.FrameMove();
        game.Step();
        if (std::exchange(step, Single::GameStep()->GetCurrentStep()) == step) continue;
        steps.insert(step);
        // The switch is written both ways: on at counts 20, 40 and so on, off again at the next.
        if (step == eGameStep::SelectBallType) KXHardKXT::Instance()->*setting = ++pitches % 20 == 0;
    }
    EXPECT_EQ(step, eGameStep::EndGame);
    game.Steps(4);
    return ResultOf(radio, {seed, 9});
}
}  // namespace

TEST(Match, TheBoxScoreAddsUp) {
    for (const BoxScore& box : League()) ExpectToAddUp(box);
}

// Ten processor minutes. After a change of rules or balance: --gtest_also_run_disabled_tests.
TEST(Match, DISABLED_ASeasonOfAllClubsAddsUp) {
    ShowLog(Level::Error);
    MatchOrder order{1, 9};
    order.clubs = "all";
    std::puts(LeagueFigures(PlayMatches(TestContent(), order, 2000, ExpectToAddUp)).c_str());
}

TEST(Match, PitchersMayHitTheBatterOrThrowWild) {
    std::set<eGameStep> steps;
    int hitBatters = 0;
    for (uint64_t seed : {1, 2}) {
        const BoxScore box = PlayWith(&KXHardKXT::m_bIsDeadBallPitching, seed, steps);
        ExpectToAddUp(box);
        hitBatters += box.Away.Sum(&Batting::iDeadballs) + box.Home.Sum(&Batting::iDeadballs);
        ExpectToAddUp(PlayWith(&KXHardKXT::m_bIsErrorPitching, seed, steps));
    }
    // Two matches together must give at least five hit batters; the steps of all four matches go
    // into one set.
    EXPECT_GT(hitBatters, 4);
    EXPECT_TRUE(steps.count(eGameStep::DeadBallPlay));
    EXPECT_TRUE(steps.count(eGameStep::ErrorPlay));
}

TEST(Match, RelieversAppear) {
    int relieved = 0;
    // Two pitchers of each match are the starters, so over 40 matches more than 20 relievers must
    // have appeared.
    for (const BoxScore& box : League())
        relieved += static_cast<int>(box.Away.Pitchers.size() + box.Home.Pitchers.size()) - 2;
    EXPECT_GT(relieved, Matches / 2);
}

TEST(Match, TheSameSeedPlaysTheSameMatch) {
    // Alone after other matches in this process, and as it was beside seven others.
    for (size_t i : {size_t{0}, size_t{11}})
        EXPECT_EQ(PlayMatch(TestContent(), {i + 1, 9}).Final(), League()[i].Final());
    // Shows that the seed matters; otherwise the equal results above would prove nothing.
    EXPECT_NE(League()[0].iState, League()[1].iState);
}

TEST(Match, AShortMatchEndsAfterItsInnings) {
    std::vector<std::string> lines;
    const BoxScore box = PlayMatch(TestContent(), {5, 2}, [&](std::string_view line) { lines.emplace_back(line); });
    EXPECT_GE(box.iInnings, 2);
    EXPECT_GT(lines.size(), 20u);
}

TEST(Match, IsRefusedWhenATableIsDamaged) {
    for (const std::string table : {"ClientControlType", "PlayerSkill", "ClientPitching"}) {
        const TemporaryFolder folder;
        WriteFile(folder.path / "KFS" / (table + ".kfs"), "cut short");
        // The folder with the cut file stands first, so that its table is taken before the one in
        // the later folders.
        TestGame game(1, std::make_shared<const Content>(
                             std::vector<std::filesystem::path>{folder.path, BUILT_CONTENT, CONTENT}));
        game.errorsWanted = true;
        std::string why;
        try {
            StartMatch({1, 1});
        } catch (const std::exception& error) {
            why = error.what();
        }
        // If StartMatch does not throw, why stays empty and the search fails.
        EXPECT_NE(why.find(table), std::string::npos) << why;
    }
}
