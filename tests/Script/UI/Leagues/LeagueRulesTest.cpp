#include "Script/UI/Leagues/LeagueRules.h"

#include "tests/Test.h"

using namespace LeagueRules;

TEST(LeagueRules, RewardsSpreadAlongTheirStrip) {
    const std::vector<float> cases[] = {{300}, {150, 450}, {0, 300, 600}, {0, 240, 480, 720}};
    for (const auto& wanted : cases)
        for (size_t i = 0; i < wanted.size(); ++i) EXPECT_EQ(PartitionOffset(i, wanted.size(), 600, 240), wanted[i]);
}

TEST(LeagueRules, TheListShowsALeaguesEntryOrTheNearest) {
    const std::pair<int, size_t> cases[] = {{1, 0}, {0, 1}, {5, 4}, {20, 19}, {25, 19}};
    for (const auto& [league, index] : cases) EXPECT_EQ(EntryIndex(league, 20), index) << league;
}

TEST(LeagueRules, ThePodiumPrefersAnotherBodyThenAnotherCard) {
    using Cards = std::vector<PodiumCard>;
    const Cards lineUp{{10, 1}, {11, 1}, {12, 2}};
    const std::pair<Cards, Cards> cases[] = {
        {{}, lineUp}, {{{99, 1}}, {{12, 2}}}, {{{10, 1}, {99, 2}}, {{11, 1}, {12, 2}}}, {lineUp, {}}};
    for (const auto& [chosen, wanted] : cases) EXPECT_EQ(PodiumCandidates(lineUp, chosen), wanted);
}
