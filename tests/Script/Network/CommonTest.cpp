/*
 * Checks pd_Common and PacketError with fixed inputs and results, without a running game or
 * network. The tag cases go from number to text and back, so the two directions cannot drift
 * apart.
 */
#include "tests/Test.h"

#include "Script/Records/Common.h"
#include "Script/Records/Message.h"

using PacketData::pd_Common;

// The server makes and reads the same tags.
TEST(Common, TagsStandForNumbers) {
    const std::pair<int64_t, const char*> cases[] = {{1, "111XRFN"},     {35, "Z1Z1560"},      {36, "0Z7W021"},
                                                     {12345, "XEX9ZI3"}, {1000000, "SLG4FLS"}, {987654321, "9CU6G0Y9"}};
    for (const auto& [uid, tag] : cases) {
        EXPECT_EQ(pd_Common::GetTag(uid), tag);
        EXPECT_EQ(pd_Common::GetUID(tag), uid);
    }
    // For these values just the way there and back is checked, including the largest number the
    // type can hold.
    for (int64_t uid : {int64_t{0}, int64_t{5'000'000'000}, INT64_MAX})
        EXPECT_EQ(pd_Common::GetUID(pd_Common::GetTag(uid)), uid);
    // "111XRFM" differs from the tag of 1 in its last character alone and still gives -1, so a
    // slip in typing does not lead to another account.
    for (const char* damaged : {"", "1", "111XRFM", "abc", "ZZZZZZZ", "1*1XRFN"})
        EXPECT_EQ(pd_Common::GetUID(damaged), -1) << damaged;
    for (const char* typed : {"#XEX9ZI3", "#xex9zi3", " # xEx9ZI3\t"}) EXPECT_EQ(pd_Common::GetTypedUID(typed), 12345);
    EXPECT_EQ(pd_Common::GetTypedUID("#111XRFM"), -1);
    // Without the # the text is no tag at all, which is told apart from a damaged tag's -1.
    EXPECT_EQ(pd_Common::GetTypedUID("XEX9ZI3"), std::nullopt);
}

TEST(Common, WeeksAndSeasons) {
    DateTime sunday = DateTime::Of(2025, 6, 8), monday = DateTime::Of(2025, 6, 9);
    EXPECT_TRUE(pd_Common::IsWeeklyReset(sunday, monday));
    EXPECT_FALSE(pd_Common::IsWeeklyReset(monday, DateTime::Of(2025, 6, 15)));
    // Both days lie in one Monday-to-Sunday week, so the change of year counts as a reset by
    // itself.
    EXPECT_TRUE(pd_Common::IsWeeklyReset(DateTime::Of(2024, 12, 31), DateTime::Of(2025, 1, 1)));
    EXPECT_EQ(pd_Common::GetNextWeekday(monday, 0), DateTime::Of(2025, 6, 15));

    EXPECT_EQ(pd_Common::ResetEloPoint(1500, 1000, false), 1250);
    EXPECT_EQ(pd_Common::ResetReward(3, 1500, 1000), 5500);
    // The range keeps its width of 20 at the limits: 5 gives 1 to 21 instead of -5 to 15, and 95
    // gives 80 to 100.
    EXPECT_EQ(pd_Common::Range(5, 10, 10, 100, 1), std::pair(1, 21));
    EXPECT_EQ(pd_Common::Range(95, 10, 10, 100, 1), std::pair(80, 100));
    EXPECT_EQ(pd_Common::CreatePvPGuid(123).Text().substr(0, 8), "00333231");
}

TEST(PacketError, SomeRefusalsEndTheSession) {
    using namespace Network;
    PacketError error;
    error.error_type = PacketErrorType::Maintenance;
    EXPECT_TRUE(error.IsDisconnect());
    error.error_type = PacketErrorType::Alert;
    // An Alert ends the session or not depending on its code, unlike Maintenance, which ends it
    // here with no code set.
    const std::pair<int, bool> cases[] = {{0, true},  {5, true},   {6, false}, {11, true}, {12, false},
                                          {38, true}, {46, false}, {47, true}, {72, true}};
    for (auto [code, ends] : cases) {
        error.error_code = static_cast<PacketErrorCode>(code);
        EXPECT_EQ(error.IsDisconnect(), ends) << code;
    }
}
