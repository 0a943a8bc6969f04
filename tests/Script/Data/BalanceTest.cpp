/*
 * Checks the table of balance constants in its three forms: the JSON file, the bytes made from it,
 * and the digest of those bytes. A table reads the file, writes its constants as bytes, and a
 * second table takes them back, which has to give the same bytes again. Wrong input is tried on
 * both ways in: faulty constants must be named, and damaged bytes must leave the table unchanged.
 */
#include "Script/Data/Rules/CheckSumData.h"
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/KXJson.h"
#include "tests/Test.h"

TEST(Balance, FileHoldsEveryStoredConstant) {
    TestGame game;
    JsonValue document = KXJson("HardValueTable").Node();
    EXPECT_EQ(HardValueTable::Mistakes(document), std::vector<std::string>());
    EXPECT_EQ(document["HardValue"][0].Count(), 357u);

    // One valid set is spoiled in five ways: a constant missing, a fraction for an integer, a
    // number for a list, a list for a vector, and an unknown name. The mistakes are sorted below,
    // so their order is no part of the rule.
    JsonValue values = document["HardValue"][0];
    values.Remove("f_Mass");
    values.Set("i_MaxInning", 9.5);
    values.Set("l_PowerType", 3);
    values.Set("v_LeftHitterPos", JsonValue(std::vector{1, 2}));
    values.Set("f_Mas", 1.2);
    document = JsonValue::Map();
    document.Set("HardValue", JsonValue::List()).Add(values);
    auto mistakes = HardValueTable::Mistakes(document);
    std::sort(mistakes.begin(), mistakes.end());
    EXPECT_EQ(mistakes,
              (std::vector<std::string>{"f_Mass is missing", "i_MaxInning has a value of another kind",
                                        "l_PowerType has a value of another kind", "there is no constant f_Mas",
                                        "v_LeftHitterPos has a value of another kind"}));
}

TEST(Balance, BytesBringBackWhatTheFileSays) {
    TestGame game;
    HardValueTable table;
    Bytes bytes = table.GetBytesTable();  // reads the file first
    ASSERT_TRUE(table.IsLoadTable());
    EXPECT_NE(table.f_HT_FindHItBalance, HardValues().f_HT_FindHItBalance);
    ASSERT_EQ(table.l_PowerProbability.size(), 3u);
    EXPECT_EQ(table.l_PitchingUISpeedGauge.size(), 28u);

    HardValueTable copy;
    copy.i_MinPlayerStat_Real = 7;  // not carried
    EXPECT_EQ(copy.LoadBytesTable(&bytes), true);
    EXPECT_TRUE(copy.GetBytesTable() == bytes);
    EXPECT_EQ(copy.l_PowerType, table.l_PowerType);
    EXPECT_EQ(copy.i_MinPlayerStat_Real, 7);

    // Cut anywhere, and with a list longer than the bytes, the table stays as it was.
    HardValueTable fresh;
    for (size_t size = 0; size < bytes.size(); size += 37) {
        Bytes cut(bytes.begin(), bytes.begin() + static_cast<std::ptrdiff_t>(size));
        EXPECT_THROW(fresh.LoadBytesTable(&cut), std::runtime_error) << size;
    }
    Bytes greedy = bytes;
    size_t list = 4 * 2 + 1 + 4 * 7;  // the count of the first list
    // The count starts at byte 8 + 1 + 28 = 37. Filling its three low bytes makes it at least
    // 16,777,215 without touching the sign.
    for (size_t i = 0; i < 3; ++i) greedy[list + i] = std::byte{255};
    EXPECT_THROW(fresh.LoadBytesTable(&greedy), std::runtime_error);
    EXPECT_FALSE(fresh.IsLoadTable());
    EXPECT_FLOAT_EQ(fresh.f_HT_FindHItBalance, 0.33f);
}

TEST(Balance, BounceRows) {
    TestGame game;
    HardValueTable table;
    struct {
        int bounces;
        Vec3 row;
    } const cases[] = {{1, {}}, {2, {2, 10, 2}}, {5, {2, 10, 2}}, {10, {2, 10, 2}}, {11, {5, 100000, 1}}, {100001, {}}};
    // A row covers its first to its second number, both included: 10 still gets the first row and
    // 11 the second. 5 lies in both and gets the first; outside them the result is zero.
    for (const auto& c : cases) EXPECT_EQ(table.GetBallBoundDescreaseGap(c.bounces), c.row) << c.bounces;
}

TEST(Balance, Digests) {
    TestGame game;
    HardValueTable table;  // what the bytes resource holds that the game ships with
    // Marked as loaded, the table doesn't read the file, so its starting values are what gets
    // digested.
    table.m_bIsLoadTable = true;
    EXPECT_EQ(*CheckSumData::Instance().FileChecksums.Find("HardValueTable"),
              CheckSumData::CalculateSHA256Checksum(table.GetBytesTable()));
    // Line ends of either kind and blanks at the ends of the text don't change the digest.
    EXPECT_EQ(CheckSumData::CalculateSHA256Checksum(AsBytes(" a\r\nb \n")),
              CheckSumData::CalculateSHA256Checksum(AsBytes("a\nb")));
    EXPECT_EQ(CheckSumData::CalculateSHA256Checksum({}), "");
}
