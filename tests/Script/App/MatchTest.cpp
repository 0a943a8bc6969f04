#include <numeric>

#include "Script/App/MatchRun.h"
#include "tests/Test.h"

namespace {
constexpr int Matches = 40;
const std::vector<BoxScore>& League() {
    static const std::vector<BoxScore> listBox = PlayMatches(TestContent(), {1, 9}, Matches, [](const BoxScore&) {});
    return listBox;
}
using Batting = BatterPlayerRecordInfo;
using Pitching = PitcherPlayerRecordInfo;
}  // namespace

TEST(Match, TheBoxScoreAddsUp) {
    for (const BoxScore& cBox : League()) {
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
}

TEST(Match, RelieversAppear) {
    int iRelieved = 0;
    for (const BoxScore& cBox : League()) iRelieved += static_cast<int>(cBox.Away.Pitchers.size() + cBox.Home.Pitchers.size()) - 2;
    EXPECT_GT(iRelieved, Matches / 2);
}

TEST(Match, TheSameSeedPlaysTheSameMatch) {
    // Alone after other matches in this process, and as it was beside seven others.
    for (size_t i : {size_t{0}, size_t{11}}) EXPECT_EQ(PlayMatch(TestContent(), {i + 1, 9}).Final(), League()[i].Final());
    EXPECT_NE(League()[0].iState, League()[1].iState);
}

TEST(Match, AShortMatchEndsAfterItsInnings) {
    std::vector<std::string> listLine;
    const BoxScore cBox = PlayMatch(TestContent(), {5, 2}, [&](std::string_view strLine) { listLine.emplace_back(strLine); });
    EXPECT_GE(cBox.iInnings, 2);
    EXPECT_GT(listLine.size(), 20u);
}
