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
    static const std::vector<BoxScore> listBox = PlayMatches(TestContent(), {1, 9}, Matches, [](const BoxScore&) {});
    return listBox;
}
using Batting = BatterPlayerRecordInfo;
using Pitching = PitcherPlayerRecordInfo;

void ExpectToAddUp(const BoxScore& cBox) {
    SCOPED_TRACE(cBox.Text() + cBox.Final());
    const bool bHomeBatsLast = cBox.Home.Innings.size() == cBox.Away.Innings.size();
    for (auto [pSide, pOther] : {std::pair{&cBox.Away, &cBox.Home}, {&cBox.Home, &cBox.Away}}) {
        const int iOuts = pOther->Sum(&Pitching::iOutcount), iHalves = static_cast<int>(pSide->Innings.size());
        EXPECT_EQ(pSide->iRuns, std::accumulate(pSide->Innings.begin(), pSide->Innings.end(), 0));
        EXPECT_EQ(pSide->iRuns, pSide->Sum(&Batting::iRuns_score));
        EXPECT_EQ(pSide->iRuns, pOther->Sum(&Pitching::iLosePoint));
        EXPECT_EQ(pSide->LeftOnBase.size(), pSide->Innings.size());
        for (int iLeft : pSide->LeftOnBase) EXPECT_TRUE(iLeft >= 0 && iLeft <= 3) << iLeft << " left on base";
        const bool bCutShort = pSide == &cBox.Home && bHomeBatsLast && cBox.Home.iRuns > cBox.Away.iRuns;
        if (bCutShort) {
            EXPECT_LT(iOuts, 3 * iHalves);
            EXPECT_GE(iOuts, 3 * (iHalves - 1));
        } else {
            EXPECT_EQ(iOuts, 3 * iHalves);
        }
    }
    if (!bHomeBatsLast) EXPECT_GT(cBox.Home.iRuns, cBox.Away.iRuns);
    if (cBox.Home.iRuns == cBox.Away.iRuns) EXPECT_EQ(cBox.iInnings, 12);
}

// Every twentieth pitch is of the kind that the switch asks for.
BoxScore PlayWith(bool KXHardKXT::*pSwitch, uint64_t iSeed, std::set<eGameStep>& listStep) {
    TestGame game(iSeed);
    StartMatch({iSeed, 9});
    MatchRadio cRadio(FirstInning(9), {});
    constexpr int LongestMatch = 200000;  // ticks
    eGameStep eStep{};
    for (int iTick = 0, iPitch = 0; eStep != eGameStep::EndGame && iTick < LongestMatch; ++iTick) {
        cRadio.FrameMove();
        game.Step();
        if (std::exchange(eStep, Single::GameStep()->GetCurrentStep()) == eStep) continue;
        listStep.insert(eStep);
        if (eStep == eGameStep::SelectBallType) KXHardKXT::Instance()->*pSwitch = ++iPitch % 20 == 0;
    }
    EXPECT_EQ(eStep, eGameStep::EndGame);
    game.Steps(4);
    return ResultOf(cRadio, {iSeed, 9});
}
}  // namespace

TEST(Match, TheBoxScoreAddsUp) {
    for (const BoxScore& cBox : League()) ExpectToAddUp(cBox);
}

// Ten processor minutes. After a change of rules or balance: --gtest_also_run_disabled_tests.
TEST(Match, DISABLED_ASeasonOfAllClubsAddsUp) {
    ShowLog(Level::Error);
    MatchOrder cOrder{1, 9};
    cOrder.clubs = "all";
    std::puts(LeagueFigures(PlayMatches(TestContent(), cOrder, 2000, ExpectToAddUp)).c_str());
}

TEST(Match, PitchersMayHitTheBatterOrThrowWild) {
    std::set<eGameStep> listStep;
    int iHit = 0;
    for (uint64_t iSeed : {1, 2}) {
        const BoxScore cBox = PlayWith(&KXHardKXT::m_bIsDeadBallPitching, iSeed, listStep);
        ExpectToAddUp(cBox);
        iHit += cBox.Away.Sum(&Batting::iDeadballs) + cBox.Home.Sum(&Batting::iDeadballs);
        ExpectToAddUp(PlayWith(&KXHardKXT::m_bIsErrorPitching, iSeed, listStep));
    }
    EXPECT_GT(iHit, 4);
    EXPECT_TRUE(listStep.count(eGameStep::DeadBallPlay));
    EXPECT_TRUE(listStep.count(eGameStep::ErrorPlay));
}

TEST(Match, RelieversAppear) {
    int iRelieved = 0;
    for (const BoxScore& cBox : League())
        iRelieved += static_cast<int>(cBox.Away.Pitchers.size() + cBox.Home.Pitchers.size()) - 2;
    EXPECT_GT(iRelieved, Matches / 2);
}

TEST(Match, TheSameSeedPlaysTheSameMatch) {
    // Alone after other matches in this process, and as it was beside seven others.
    for (size_t i : {size_t{0}, size_t{11}})
        EXPECT_EQ(PlayMatch(TestContent(), {i + 1, 9}).Final(), League()[i].Final());
    EXPECT_NE(League()[0].iState, League()[1].iState);
}

TEST(Match, AShortMatchEndsAfterItsInnings) {
    std::vector<std::string> listLine;
    const BoxScore cBox =
        PlayMatch(TestContent(), {5, 2}, [&](std::string_view strLine) { listLine.emplace_back(strLine); });
    EXPECT_GE(cBox.iInnings, 2);
    EXPECT_GT(listLine.size(), 20u);
}

TEST(Match, IsRefusedWhenATableIsDamaged) {
    for (const std::string strTable : {"ClientControlType", "PlayerSkill", "ClientPitching"}) {
        const TemporaryFolder folder;
        WriteFile(folder.path / "KFS" / (strTable + ".kfs"), "cut short");
        TestGame game(1, std::make_shared<const Content>(
                             std::vector<std::filesystem::path>{folder.path, BUILT_CONTENT, CONTENT}));
        game.errorsWanted = true;
        std::string strWhy;
        try {
            StartMatch({1, 1});
        } catch (const std::exception& error) {
            strWhy = error.what();
        }
        EXPECT_NE(strWhy.find(strTable), std::string::npos) << strWhy;
    }
}
