#include "Script/ClientGameData/BaseData.h"
#include "Script/Framework/Ids/eString.h"
#include "tests/Script/UI/Pass/PassHolder.h"

namespace {

using namespace PassRules;
using enum Holds;

constexpr int FreeStep = 3, GoldenStep = 4, PlatinumStep = 7, BonusStep = 71;  // at 3, 6, 15 and 207 points
constexpr int AllPoints = 1000;

struct PassRulesTest : testing::Test {
    const Reward& Step(int number) const { return *rewards.at(static_cast<size_t>(number - 1)); }

    void Take(Pass& pass, const Reward& reward) const {
        if (reward.IsBonusReward) return void(++pass.plus_rewarded_count);
        auto& flags = reward.IsNeedPlatinumPass ? pass.platinumpass_progress_idn
                      : reward.IsNeedGoldenPass ? pass.goldenpass_progress_idn
                                                : pass.seasonpass_progress_idn;
        const auto flag = static_cast<int64_t>(NewSeasonPassTable::GetRewardFlag(reward.Sequence));
        flags = static_cast<PacketData::eSeasonPassRewardFlag>(static_cast<int64_t>(flags) | flag);
    }
    Pass AllClaimed(Holds holds, int score) const {
        Pass pass = PassWith(holds, score);
        for (const auto& reward : rewards)
            if (StateOf(pass, *reward) == StepState::Ready) Take(pass, *reward);
        return pass;
    }

    TestLobby game;
    Rewards rewards = TableOf<NewSeasonPassTable>().Get_NewSeasonPassList(202612);
};

}  // namespace

TEST_F(PassRulesTest, ASlotsStateFollowsPassScoreAndClaims) {
    using enum StepState;
    const struct {
        Holds holds;
        int score, step;
        bool isClaimed;
        StepState state;
    } cases[] = {
        {Nothing, 2, FreeStep, false, Normal},      {Nothing, 3, FreeStep, false, Ready},
        {Nothing, 3, FreeStep, true, Taken},        {Nothing, 0, GoldenStep, false, Locked},
        {Nothing, 6, GoldenStep, false, Locked},    {Nothing, 6, GoldenStep, true, Taken},
        {Nothing, 207, BonusStep, false, Locked},   {Golden, 5, GoldenStep, false, Normal},
        {Golden, 6, GoldenStep, false, Ready},      {Golden, 15, PlatinumStep, false, Locked},
        {Golden, 206, BonusStep, false, Normal},    {Golden, 207, BonusStep, false, Ready},
        {Golden, 207, BonusStep, true, Taken},      {Platinum, 14, PlatinumStep, false, Normal},
        {Platinum, 15, PlatinumStep, false, Ready}, {Platinum, 15, PlatinumStep, true, Taken},
    };
    for (const auto& row : cases) {
        Pass pass = PassWith(row.holds, row.score);
        if (row.isClaimed) Take(pass, Step(row.step));
        EXPECT_EQ(StateOf(pass, Step(row.step)), row.state) << "case " << &row - cases;
    }
}

TEST_F(PassRulesTest, TheLobbyButtonTellsWhatIsLeftToDo) {
    using enum E_STATE;
    EXPECT_EQ(LobbyState(PassWith(Nothing, 0), rewards, 2), GET_REWARD);
    EXPECT_EQ(LobbyState(AllClaimed(Nothing, 30), rewards, 12), GAUGE);
    EXPECT_EQ(LobbyState(AllClaimed(Golden, 30), rewards, 12), GAUGE);
    EXPECT_EQ(LobbyState(AllClaimed(Nothing, 204), rewards, 70), GET_PASS);
    EXPECT_EQ(LobbyState(AllClaimed(Golden, AllPoints), rewards, 100), GET_PASS);
    EXPECT_EQ(LobbyState(AllClaimed(Platinum, AllPoints), rewards, 100), COMPLETED);
    Pass atFirstBonus = AllClaimed(Golden, 206);
    ++atFirstBonus.score_point;
    EXPECT_EQ(LobbyState(atFirstBonus, rewards, 71), GET_REWARD);

    EXPECT_FALSE(EndingNotice(TimeSpan::Hours(73)));
    EXPECT_EQ(EndingNotice(TimeSpan::Hours(72)), eString::SeasonPass_2nd_Lobby_Toast_72);
    EXPECT_EQ(EndingNotice(TimeSpan::Hours(36)), eString::SeasonPass_2nd_Lobby_Toast_48);
    EXPECT_EQ(EndingNotice(TimeSpan::Hours(12)), eString::SeasonPass_2nd_Lobby_Toast_24);
}

TEST_F(PassRulesTest, TheTrackOpensAtTheNextStepAndShowsTheNextHighlight) {
    EXPECT_EQ(FirstIndex(PassWith(Nothing, 10), rewards), 7);
    EXPECT_EQ(FirstIndex(PassWith(Golden, 10), rewards), 5);
    EXPECT_EQ(FirstIndex(PassWith(Platinum, 13), rewards), 6);
    EXPECT_EQ(FirstIndex(PassWith(Nothing, AllPoints), rewards), -1);
    for (const int score : {10, AllPoints}) EXPECT_EQ(OpeningIndex(PassWith(Nothing, score), rewards), 0);
    EXPECT_EQ(OpeningIndex(AllClaimed(Nothing, 10), rewards), 7);
    for (const Holds holds : {Nothing, Golden, Platinum})
        EXPECT_EQ(OpeningIndex(AllClaimed(holds, 208), rewards), holds == Nothing ? 70 : 71);
    EXPECT_EQ(OpeningIndex(AllClaimed(Nothing, AllPoints), rewards), std::ssize(rewards) - 1);
    EXPECT_EQ(HighlightIndex(rewards, 0), 1);
    EXPECT_EQ(HighlightIndex(rewards, 33), 33);
    EXPECT_TRUE(rewards.at(static_cast<size_t>(HighlightIndex(rewards, 99).value()))->IsHighlight);
}
