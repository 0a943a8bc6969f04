#include <filesystem>

#include "engine/base/Hash.h"
#include "tests/TemporaryFolder.h"
#include "tests/Test.h"

TEST(Text, Formats) {
    const struct {
        std::string got, wanted;
    } cases[] = {
        {Format("{0}{1:D2}", 2024, 3), "202403"},
        {Format("{0:D299999993}", 1), std::string(98, '0') + "1"},
        {Format("{0:n0} {1:N0} {2:n0}", 1234567, -1234, 999), "1,234,567 -1,234 999"},
        {Format("{0:F1} {1:F2} {2:F3}", 2.25, 0.125f, -0.0004), "2.3 0.13 0.000"},
        {Format("{0:F1} {1:F1}", 0.45f, 99.96), "0.5 100.0"},
        {Format("{0:00000}|{1:000}|{2:0.00}|{3:#,##0}", 42, 1234, 1.005, 1234567), "00042|1234|1.01|1,234,567"},
        {Format("{0:c} {1:c}", 4.99, -1234.5), "$4.99 -$1,234.50"},
        {CurrencyText(1234.5, {"€", ".", ",", 2, true}), "1.234,50\u00a0€"},
        {Format("{0} {1} {2} {3}", 0.7f, 1e21, 100000.0, 1.5e-7), "0.7 1E+21 100000 1.5E-07"},
        {Format("{0} {1} {2}", uint64_t(18446744073709551615u), INT64_MIN, true),
         "18446744073709551615 -9223372036854775808 True"},
        {Format("{{{0}}} {1,4}|{1,-4}|", "a", 7), "{a}    7|7   |"},
        {Format("{0:MMM.yyyy} {0:yyyy-MM-dd} {0}", DateTime::Of(2023, 12, 5, 14, 7, 9)),
         "Dec.2023 2023-12-05 12/05/2023 14:07:09"},
        {Format("{0} {1}", TimeSpan::Seconds(93784.5), TimeSpan::Seconds(-5)), "1.02:03:04.5000000 -00:00:05"},
    };
    for (const auto& c : cases) EXPECT_EQ(c.got, c.wanted);

    TestGame game;
    game.errorsWanted = true;
    EXPECT_EQ(Format("{0} of {1} }", 1), "1 of {1} }");
    EXPECT_TRUE(game.Logged("{0} of {1} }"));
}

TEST(Text, NumbersReadBack) {
    for (float f : {0.1f, 1.0f / 3, 16777216.0f, 3.4e38f, 1.2e-38f, -7.25f})
        EXPECT_EQ(static_cast<float>(*ReadFloat(ShortText(f))), f);
    for (double d : {0.1, 1e15, 1e16, 5e-324, 123456789012345678.0}) EXPECT_EQ(*ReadFloat(ShortText(d)), d);
    EXPECT_EQ(ReadInt(" +42 "), 42);
    EXPECT_EQ(ReadFloat(" +.5"), 0.5);
    for (const char* bad : {"", " ", "4x", "+-4", "0x10", "1,000", "99999999999999999999"})
        EXPECT_FALSE(ReadInt(bad)) << bad;
    for (const char* bad : {"", "nan", "inf", "-Infinity", "1.5f", "+-1"}) EXPECT_FALSE(ReadFloat(bad)) << bad;
}

TEST(Text, Letters) {
    EXPECT_EQ(Length16("a가😀"), 4);
    EXPECT_EQ(Cut16("a가😀b", 3), "a가");
    EXPECT_EQ(Lower("ÀÉ Straße"), "àé straße");
    EXPECT_EQ(Encode(Decode("a\xffz\xe0\x80")), "a\ufffdz\ufffd\ufffd");
    EXPECT_TRUE(IsWord(U'가') && IsWord(U'7') && IsWord(U'_') && IsWord(U'\u0941'));
    EXPECT_FALSE(IsWord(U'\u093e') || IsWord(U'😀') || IsWord(U'-'));  // a vowel sign that takes room of its own
}

TEST(Text, Dates) {
    DateTime leap = DateTime::Of(2024, 2, 29, 23, 59, 58);
    EXPECT_EQ(leap.ToIso(), "2024-02-29T23:59:58Z");
    EXPECT_EQ(leap.DayOfWeek(), 4);
    EXPECT_EQ(leap.AddMonths(12).ToIso(), "2025-02-28T23:59:58Z");
    EXPECT_EQ(leap.AddMonths(-2).Month(), 12);
    EXPECT_EQ(DateTime::FromUnix(0), DateTime::Of(1970, 1, 1));
    for (int64_t day = 0; day < 3652059; day += 97) {  // years 1 to 9999
        DateTime d{day * 86400 * TimeSpan::PerSecond};
        ASSERT_EQ(DateTime::Of(d.Year(), d.Month(), d.Day()), d);
    }
    for (const char* same :
         {"2024-02-29T23:59:58Z", "2024-02-29 23:59:58", "2024-03-01T08:59:58+09:00", "02/29/2024 23:59:58"})
        EXPECT_EQ(DateTime::Parse(same), leap) << same;
    for (const char* bad : {"", "2023-02-29", "2024-13-01", "2024-01-01T25:00", "2024-01-01x"})
        EXPECT_FALSE(DateTime::Parse(bad)) << bad;
}

TEST(Hash, KnownAnswers) {
    EXPECT_EQ(Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Sha1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(Sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    for (std::string text : {"", "a", "ab", "abc", "abcd"}) EXPECT_EQ(AsText(*FromBase64(Base64(AsBytes(text)))), text);
    EXPECT_FALSE(FromBase64("ab=c") || FromBase64("abc"));
    Bytes key(16, std::byte{7}), secret = *AesEncrypt(AsBytes("sixteen letters."), key);
    EXPECT_EQ(secret.size(), 32u);
    EXPECT_EQ(AsText(*AesDecrypt(secret, key)), "sixteen letters.");
    secret.back() ^= std::byte{1};
    EXPECT_FALSE(AesDecrypt(secret, key) && AsText(*AesDecrypt(secret, key)) == "sixteen letters.");
    EXPECT_EQ((Guid{{'1', '2', '3'}}.Text()), "00333231-0000-0000-0000-000000000000");
    Guid guid = NewGuid();
    EXPECT_EQ(Guid::Parse(guid.Text()), guid);
}

TEST(Random, KnownDraws) {
    auto five = [](int32_t seed) {
        SubtractiveRandom random(seed);
        std::vector<int32_t> draws;
        for (int i = 0; i < 5; ++i) draws.push_back(random.Next(0, 100));
        return draws;
    };
    EXPECT_EQ(five(1), (std::vector{24, 11, 46, 77, 65}));
    EXPECT_EQ(five(42), (std::vector{66, 14, 12, 52, 16}));
    EXPECT_EQ(five(-5), five(5));
    SubtractiveRandom zero(0);
    EXPECT_EQ(zero.Next(), 1559595546);
    EXPECT_EQ(zero.Next(), 1755192844);

    Random random(3);
    int ends[2] = {};
    for (int i = 0; i < 1000; ++i) {
        int roll = random.Between(-1, 1);
        ASSERT_TRUE(roll >= -1 && roll <= 1);
        if (roll) ++ends[roll > 0];
        ASSERT_LT(random.Unit(), 1);
    }
    EXPECT_TRUE(ends[0] > 250 && ends[1] > 250);
}

TEST(OrderedMap, KeepsItsOrder) {
    for (int count : {5, 40}) {  // walked and hashed
        OrderedMap<int, int> map;
        for (int i = 0; i < count; ++i) map[i * 7] = i;
        map[0] = 100;
        EXPECT_TRUE(map.Remove(7) && !map.Remove(7) && !map.Has(7) && !map.Add(14, 0));
        map[7] = 1;
        std::vector<int> keys;
        for (auto& [key, value] : map) {
            keys.push_back(key);
            EXPECT_EQ(map.Get(key), value);
        }
        EXPECT_TRUE(keys.front() == 0 && keys[1] == 14 && keys.back() == 7 && map.Get(0) == 100 &&
                    map.Size() == static_cast<size_t>(count));
    }
}

TEST(Files, ReplacedWhole) {
    const TemporaryFolder folder;
    auto file = folder.path / "Deep" / "Save.txt";
    EXPECT_TRUE(WriteFile(file, "first"));
    EXPECT_TRUE(WriteFile(file, "second"));
    EXPECT_EQ(AsText(*ReadFile(file)), "second");

    // What can't be replaced keeps what it was, and no draft stays behind.
    std::filesystem::create_directories(folder.path / "Taken" / "full");
    EXPECT_FALSE(WriteFile(folder.path / "Taken", "third"));
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.path), {}), 2);

    Content content({folder.path});
    EXPECT_EQ(AsText(*content.Read("deep/SAVE.txt")), "second");
    EXPECT_EQ(content.List("deep"), std::vector<std::string>{"Deep/Save.txt"});
    EXPECT_FALSE(content.Read("deep/none.txt"));
}
