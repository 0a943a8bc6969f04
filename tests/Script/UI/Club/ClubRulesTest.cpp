// The decisions of the club screens.
#include "Script/UI/Club/ClubRules.h"

#include "Script/Framework/Ids/eString.h"
#include "Script/Records/Account.h"
#include "tests/Test.h"

using namespace ClubRules;
using namespace PacketData;

TEST(ClubRules, ADonorNeedsASpareCopyAndRoomInBothLimits) {
    using enum eDisableType;
    const struct {
        Donor donor;
        eDisableType refusal;
    } cases[] = {
        // level, base level, copies; points today, weight, allowance; given to this request, its limit
        {{1, 1, 1, 0, 1, 10, 0, 4}, Lack_CardCoount},
        {{1, 1, 2, 0, 1, 10, 0, 4}, None},
        {{4, 3, 1, 0, 1, 10, 0, 4}, None},
        {{12, 3, 0, 10, 1, 10, 4, 4}, Lack_CardCoount},
        {{13, 3, 0, 0, 1, 10, 0, 4}, None},
        {{2, 1, 5, 7, 3, 10, 3, 4}, None},
        {{2, 1, 5, 8, 3, 10, 4, 4}, Limimte_DailyDonation},
        {{2, 1, 5, 0, 1, 10, 4, 4}, Limite_RequestDonation},
    };
    for (const auto& row : cases) EXPECT_EQ(RefusalOf(row.donor), row.refusal) << &row - cases;
}

TEST(ClubRules, CardsThatProfitComeFirstAndEachSortTurnsAround) {
    using enum eCollectSort;
    const RequestableCard low{true, 1, 9, 1, 5}, high{true, 2, 3, 4, 1}, full{false, 1, 1, 1, 1};
    const std::pair<eCollectSort, bool> lowComesFirst[] = {
        {a1_Rare_Descendingorder, true},    {a2_Rare_Ascending, false},          {a3_Level_Descendingorder, false},
        {a4_Level_Ascending, true},         {a5_Position_Descendingorder, true}, {a6_Position_Ascending, false},
        {a7_League_Descendingorder, false}, {a8_League_Ascending, true}};
    for (const auto& [sort, isFirst] : lowComesFirst) {
        EXPECT_EQ(IsListedBefore(low, high, sort), isFirst) << NameOf(sort);
        EXPECT_TRUE(IsListedBefore(high, full, sort) && !IsListedBefore(full, high, sort));
    }
    EXPECT_EQ(NextSort(a3_Level_Descendingorder, a1_Rare_Descendingorder), a1_Rare_Descendingorder);
    EXPECT_EQ(NextSort(a1_Rare_Descendingorder, a1_Rare_Descendingorder), a2_Rare_Ascending);
    EXPECT_EQ(NextSort(a2_Rare_Ascending, a1_Rare_Descendingorder), a1_Rare_Descendingorder);
}

TEST(ClubRules, TheFormsStepWithinTheirLimits) {
    constexpr int Trophies[][3] = {{0, -1, 0}, {0, 1, 100}, {3900, 1, 4000}, {4000, 1, 4000}, {4000, -1, 3500}};
    for (const auto& [from, direction, to] : Trophies) EXPECT_EQ(StepRequiredTrophies(from, direction), to);
    EXPECT_EQ(StepClubType(eClubType::Open, -1), eClubType::Closed);
    EXPECT_EQ(StepClubType(eClubType::Closed, 1), eClubType::Open);
    EXPECT_EQ(StepAround(0, -100, 0, 3900), 3900);
    EXPECT_EQ(StepAround(7, 1, 1, 7), 1);

    const std::pair<std::string, eString> names[] = {{"야", eString::Club_Create_Notice_ShortName},
                                                     {"야구", eString::None},
                                                     {std::string(15, 'a'), eString::None},
                                                     {std::string(16, 'a'), eString::Club_Create_Notice_LongName},
                                                     {"Night Owls", eString::Club_Create_Notice_Spaces}};
    for (const auto& [name, fault] : names) EXPECT_EQ(FaultOfName(name), fault) << name;
}

TEST(ClubRules, PingsRatesAndTypedText) {
    const auto server = []<class T>(T, const char* region, int ping) {
        auto made = std::make_shared<T>();
        made->region = region;
        made->ping = ping;
        return made;
    };
    const Pings inviter{server(pd_ServerPingInfo(), "A", 40), server(pd_ServerPingInfo(), "B", 10),
                        server(pd_ServerPingInfo(), "C", 1)};
    EXPECT_FLOAT_EQ(ExpectedPing(inviter, {server(pd_ServerInfo(), "A", 30), server(pd_ServerInfo(), "B", 100)}),
                    0.035f);
    EXPECT_GT(ExpectedPing(inviter, {}), 1000);

    pd_ClubStats week;
    EXPECT_EQ(ParticipationRate(week, 0) + WinRate(week), 0);
    week.player_count = 3;
    week.total_play_count = 20;
    week.total_win_count = 11;
    EXPECT_EQ(std::pair(ParticipationRate(week, 10), WinRate(week)), std::pair(40, 55));

    EXPECT_EQ(WithoutPictographs("홈런😀!\U00010000ἰ"), "홈런!");
}
