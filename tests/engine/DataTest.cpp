/*
 * Sends records through JSON and BSON and compares what comes back, then does the same for the
 * stored preferences, damaged UTF-8 and tab-separated sheets. Full() gives nearly each member of
 * Everything an extreme or awkward value, while a default-made Everything stands for the opposite
 * case; the Data tests share these records through their DESCRIBE entries. JSON failures show as
 * an empty result with a logged reason, BSON failures as a thrown DataError, so the two are
 * checked differently. The preference tests run one Runtime after another on the same folder, so a
 * later one sees what an earlier one left in the file.
 */
#include <filesystem>

#include "engine/base/Hash.h"
#include "engine/data/Bson.h"
#include "engine/data/Preferences.h"
#include "engine/data/Sheet.h"
#include "engine/reflect/Describe.h"
#include "tests/TemporaryFolder.h"
#include "tests/Test.h"
#include "tests/engine/FilesOf.h"

namespace DataTest {

// Left is 1, Right 2 and Both 4, so 3 has no name of its own and 5 can be split into Left and
// Both.
NAMED_ENUM(eHand, None = 0, Left, Right, Both = 4)

struct Card : Record {
    // The default isn't zero, so a Card that was never touched still has something to write.
    int32_t idn = -1;
    FIELDS(idn)
};
struct Star : Card {
    std::string title;
    FIELDS_AFTER(Card, title)
};
struct Everything : Record {
    bool flag{};
    int8_t i8{};
    int16_t i16{};
    int32_t i32{};
    int64_t i64{};
    uint8_t u8{};
    uint16_t u16{};
    uint32_t u32{};
    uint64_t u64{};
    float single{};
    double real{};
    std::string text;
    eHand hand{}, hands{}, unnamed{};
    DateTime date;
    TimeSpan span;
    Vec2 v2;
    Vec3 v3;
    Vec4 v4;
    Quat turn;
    Guid guid;
    Card card;
    std::vector<int32_t> numbers;
    std::vector<std::vector<std::string>> texts;
    OrderedMap<eHand, int32_t> byHand;
    OrderedMap<int64_t, std::string> byNumber;
    // The first is later set to 0.0f and the second stays empty, which keeps a present zero apart
    // from a missing value.
    std::optional<float> maybe, none;
    std::shared_ptr<Card> star, plain;
    std::vector<std::shared_ptr<Card>> deck;
    // Declared as the bare Record, so nothing but the written type name can tell a reader what to
    // make here.
    std::shared_ptr<Record> any;
    // access_token comes back from both formats but is missing from the JsonForm::Log text;
    // notSent stands in MORE_FIELDS and must not come back at all.
    std::string access_token, notSent;
    FIELDS(flag, i8, i16, i32, i64, u8, u16, u32, u64, single, real, text, hand, hands, unnamed, date, span, v2, v3, v4,
           turn, guid, card, numbers, texts, byHand, byNumber, maybe, none, star, plain, deck, any, access_token)
    MORE_FIELDS(notSent)
};
struct Pitcher : Record {
    // With a default of 100, a health of 0 has to be written, or the reader would bring back 100;
    // wins starts at zero and can be left out.
    int32_t health = 100, wins{};
    std::shared_ptr<Pitcher> relief;
    FIELDS(health, wins, relief)
};

Everything Full() {
    auto star = std::make_shared<Star>();
    star->title = "MVP \"가\"\n";
    Everything e;
    e.flag = true;
    e.i8 = -128, e.i16 = -32768, e.i32 = INT32_MIN, e.i64 = INT64_MIN;
    e.u8 = 255, e.u16 = 65535, e.u32 = UINT32_MAX, e.u64 = UINT64_MAX;
    // 1e21 is beyond the range of int64_t, and the text holds a backslash and a tab, which JSON
    // must escape.
    e.single = 0.7f, e.real = 1e21, e.text = "a\\\t";
    // 5 is Left plus Both, a combination without its own name; -3 fits no names at all, so it has
    // to travel as a number.
    e.hand = eHand::Right, e.hands = static_cast<eHand>(5), e.unnamed = static_cast<eHand>(-3);
    // A negative span with a fraction: 1 day, 3 hours, 46 minutes and 40.5 seconds below zero.
    e.date = DateTime::Of(2026, 1, 31, 12), e.span = TimeSpan::Seconds(-100000.5);
    e.v2 = {1, 0}, e.v3 = {1, 2, 3}, e.v4 = {0, 0, 0, 4}, e.turn = Quat::Euler(10, 20, 30), e.guid = NewGuid();
    e.card.idn = 5;
    e.numbers = {0, 1}, e.texts = {{"x"}, {}};
    e.byHand[eHand::Left] = 0, e.byNumber[-7] = "seven";
    e.maybe = 0.0f;
    // One Star is reachable three ways, as star, deck[1] and any, twice through a Card pointer and
    // once through a Record pointer, so its title survives only if the real type is kept.
    e.star = star, e.plain = std::make_shared<Card>(), e.deck = {e.plain, star}, e.any = star;
    e.access_token = "secret", e.notSent = "kept here";
    return e;
}

}  // namespace DataTest
using namespace DataTest;
DESCRIBE(DataTest::Card)
DESCRIBE(DataTest::Star)
DESCRIBE(DataTest::Everything)
DESCRIBE(DataTest::Pitcher)

TEST(Data, EveryKindComesBack) {
    Everything full = Full(), zero;
    for (Everything* e : {&full, &zero}) {
        auto json = FromJson<Everything>(ToJson(*e));
        // An ASSERT, because json is dereferenced below.
        ASSERT_TRUE(json);
        auto bson = FromBson<Everything>(ToBson(*e));
        EXPECT_TRUE(json->notSent.empty() && bson.notSent.empty());
        // After the check that notSent stayed behind, it is filled in by hand, so that the
        // comparison below covers what was really sent.
        json->notSent = bson.notSent = e->notSent;
        EXPECT_TRUE(SameFields(*json, *e)) << Dump(TypeOf<Everything>(), &*json);
        EXPECT_TRUE(SameFields(bson, *e)) << Dump(TypeOf<Everything>(), &bson);
    }
    // The cast to a reference throws std::bad_cast if the object came back as anything but a Star.
    EXPECT_EQ(dynamic_cast<Star&>(*FromBson<Everything>(ToBson(full)).any).title, "MVP \"가\"\n");
}

TEST(Data, EveryTypeComesBack) {
    for (const TypeInfo* type : AllTypes()) {
        // Types without both make and blank can't be built here and are passed over.
        if (!type->make || !type->blank) continue;
        auto json = type->make(), bson = type->make();
        // A type whose fresh object already differs from its blank would fail the comparison below
        // without any fault in reading or writing.
        if (!SameFields(*type, json.get(), type->blank())) continue;  // made with the time of day
        EXPECT_TRUE(FromJson(*type, json.get(), ToJson(*type, type->blank(), JsonForm::Record))) << type->name;
        EXPECT_NO_THROW(FromBson(*type, bson.get(), ToBson(*type, type->blank()))) << type->name;
        EXPECT_TRUE(SameFields(*type, json.get(), type->blank()) && SameFields(*type, bson.get(), type->blank()))
            << type->name;
    }
}

TEST(Data, JsonForms) {
    Everything e;
    e.star = std::make_shared<Star>();
    e.hands = static_cast<eHand>(5);
    e.v3 = {1, 0, 0.5f};
    e.access_token = "secret";
    // The Log form drops zeros, empty texts, null pointers and the token, but writes a vector
    // whole: Y is 0 and still there. The hands value 5 appears as the names of 1 and 4.
    EXPECT_EQ(ToJson(e, JsonForm::Log),
              R"({"hands":"Left, Both","v3":{"X":1,"Y":0,"Z":0.5},"turn":{"X":0,"Y":0,"Z":0,"W":1},)"
              R"("card":{"idn":-1},"star":{"idn":-1}})");
    // The default form adds $type where a Star stands behind a Card pointer, and keeps the empty
    // title that the Log form dropped.
    EXPECT_NE(ToJson(e).find(R"("star":{"$type":"DataTest.Star","idn":-1,"title":""})"), std::string::npos);
    EXPECT_NE(ToJson(e, JsonForm::LogAll).find(R"("maybe":null,"none":null,"star":{"idn":-1,"title":""},"plain":null)"),
              std::string::npos);
    // The slash stays as it is, é becomes one escape, and the emoji, U+1F600, lies above U+FFFF
    // and needs the surrogate pair d83d and de00.
    EXPECT_EQ(JsonValue("a\"\\\t/é😀\x7f").Json(JsonValue::Letters::Ascii), R"("a\"\\\t/\u00e9\ud83d\ude00\u007f")");
    EXPECT_EQ(JsonValue::Parse(R"("\u00e9\ud83d\ude00")").Text(), "é😀");
    JsonValue free = JsonValue::Parse(R"( {"a": [1, -2.5e1, "3", true, null], "b": {"c": 4}} )");
    // Adds -25, the text "3" read as 3, then 4, and the fallback 7 for a path that doesn't exist:
    // -11. Looking up "e" in the missing "d" must not fail.
    EXPECT_EQ(free["a"][1].Int() + free["a"][2].Int() + free["b"]["c"].Int() + free["b"]["d"]["e"].Int(7), -11);
    EXPECT_EQ(free.Json(), R"({"a":[1,-25,"3",true,null],"b":{"c":4}})");
}

// A member is left out when it is zero and the constructor makes zero too; a way back into what is being
// written always.
TEST(Data, BsonLeavesOut) {
    auto pitcher = std::make_shared<Pitcher>();
    pitcher->health = 0;
    // The pitcher now owns itself. Setting relief again further down also breaks this ring, which
    // would otherwise never be freed.
    pitcher->relief = pitcher;
    // The relief is written once as a nested record and its own relief is left out, so writing
    // comes to an end.
    EXPECT_EQ(BsonToValue(ToBson(*pitcher)).Json(), R"({"health":0,"relief":{"health":0}})");
    pitcher->relief = std::make_shared<Pitcher>();
    // 100 is written although it equals the default: being zero is what lets a member be left out,
    // not being unchanged.
    EXPECT_EQ(BsonToValue(ToBson(*pitcher)).Json(), R"({"health":0,"relief":{"health":100}})");
    pitcher->relief = nullptr;
    EXPECT_EQ(Base64(ToBson(*pitcher)), "EQAAABBoZWFsdGgAAAAAAAA=");
}

TEST(Data, DamagedDocuments) {
    TestGame game;
    // Deep enough to use up the stack if each bracket cost a nested call without a limit.
    std::string deep(100000, '[');
    const std::pair<std::string, std::string> texts[] = {
        {"", "ends too early"},
        {R"({"text":"a)", "within a text"},
        {"{\"i32\":1,\n}", "line 2, column 1"},
        {deep, "nested deeper"},
        {R"({"i32":1} x)", "may follow"},
        {R"({"u8":256})", "Everything.u8: 256 is out of range"},
        {R"({"i32":01})", "a value is expected"},
        {R"({"hand":"Third"})", "there is no value \"Third\""},
        {R"({"card":[]})", "a record is expected"},
        {R"({"any":{"$type":"Nobody"}})", "there is no type \"Nobody\""},
        {R"({"star":{"$type":"DataTest.Pitcher"}})", "can't stand here"},
        {R"({"date":"soon"})", "a date is expected"},
        {"[1]", "a record is expected"}};
    for (const auto& [text, why] : texts) {
        EXPECT_FALSE(FromJson<Everything>(text)) << text;
        EXPECT_TRUE(game.Logged(why)) << text.substr(0, 50) << "\n" << game.log.back().text;
    }

    Bytes good = ToBson(Full());
    // Each shorter beginning, the empty one included, must be refused.
    for (size_t size = 0; size < good.size(); ++size)
        EXPECT_THROW(FromBson<Everything>(std::span(good).first(size)), DataError) << size;
    // A byte after the end of the document is no error, unlike the text after a JSON value above.
    Bytes longer = good;
    longer.push_back(std::byte{1});
    EXPECT_NO_THROW(FromBson<Everything>(longer));
    // A fixed start makes the damage the same in each run; the unsigned arithmetic wraps by
    // definition.
    uint64_t seed = 1;
    for (int i = 0; i < 20000; ++i) {  // whatever comes in: a record or DataError
        Bytes bad = good;
        // The right side of an assignment is evaluated first, so the new byte comes from the seed
        // before its step and the position from the seed after it. Two of the three hits may fall
        // on the same byte.
        for (int n = 0; n < 3; ++n)
            bad[(seed = seed * 6364136223846793005u + 1442695040888963407u) % bad.size()] =
                static_cast<std::byte>(seed >> 40);
        // A damaged record may still be readable, so both outcomes pass; an exception of another
        // type leaves the test and fails it.
        try {
            FromBson<Everything>(bad);
        } catch (const DataError&) {
        }
    }
    // Forty wrappings around an empty map make 41 levels, more than BSON is allowed to nest here.
    JsonValue nest = JsonValue::Map();
    for (int i = 0; i < 40; ++i) {
        JsonValue outer = JsonValue::Map();
        outer.Set("in", std::move(nest));
        nest = std::move(outer);
    }
    EXPECT_THROW(BsonToValue(ValueToBson(nest)), DataError);
}

TEST(Data, PreferencesAreKept) {
    const TemporaryFolder folder;
    const auto file = folder.path / "Preferences.json";
    // Each call builds a new Runtime on the same folder, so values reach the next call through the
    // file alone. Quit at the end gives waiting changes their chance to be written.
    auto play = [&folder](const std::function<void(Preferences&, GuardedPreferences&)>& what) {
        Runtime runtime(TestContent(), 1, folder.path);
        Runtime::Use use(runtime);
        what(ThePreferences(), TheGuardedPreferences());
        TheLoop().Quit();
    };
    play([&](Preferences& p, GuardedPreferences& g) {
        // The space at the end belongs to the key: the next run finds "KR" with it and the
        // fallback "none" without it.
        p.Set("LOCATION_INFO ", "KR");
        p.Set("Number", 7);
        g.Set("SliderBGM", 0.7049f);
        g.Set("ToggleMute", 0);
        // Set returns before anything is on disk; the file appears once the worker has run.
        EXPECT_FALSE(std::filesystem::exists(file));
        EXPECT_TRUE(AwaitWorker([&] { return std::filesystem::exists(file); }));
        g.Set("Name", "Ace");  // written at the end
    });
    play([](Preferences& p, GuardedPreferences& g) {
        EXPECT_EQ(p.Text("LOCATION_INFO ") + p.Text("Number") + p.Text("LOCATION_INFO", "none"), "KR7none");
        EXPECT_EQ(p.Float("Number"), 7);
        EXPECT_EQ(g.Float("SliderBGM"), 0.7049f);
        EXPECT_EQ(g.Text("Name"), "Ace");
        EXPECT_TRUE(g.Has("ToggleMute"));
        p.Set("SliderBGM", 0.9f);  // by another hand
        // The guarded side still reports the entry, but refuses the value it did not write itself
        // and gives the fallback 0.5 instead of 0.9.
        EXPECT_TRUE(g.Has("SliderBGM"));
        EXPECT_EQ(g.Float("SliderBGM", 0.5f), 0.5f);
        g.Delete("ToggleMute");
        EXPECT_FALSE(p.Has("ToggleMute_used_key"));
    });

    // Cut short: one message, the whole entries are read, the file is kept beside.
    std::string text(AsText(*ReadFile(file)));
    // The quoted name takes eight characters, so the cut leaves two more after it. The entry
    // before it stays whole.
    WriteFile(file, text.substr(0, text.find("\"Number\"") + 10));
    play([](Preferences& p, GuardedPreferences&) {
        EXPECT_EQ(p.Text("LOCATION_INFO "), "KR");
        p.Set("Number", 8);
    });
    // Two files: the newly written preferences and the damaged ones put aside.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.path), {}), 2);
    play([](Preferences& p, GuardedPreferences&) { EXPECT_EQ(p.Text("LOCATION_INFO ") + p.Text("Number"), "KR8"); });
}

// What is set while a write is under way, or after one has failed, is written too.
TEST(Data, PreferencesAreKeptInTheirLastForm) {
    const TemporaryFolder folder;
    const auto file = folder.path / "Preferences.json";
    const auto kept = [&file] {
        const auto bytes = ReadFile(file);
        return bytes ? JsonValue::Parse(AsText(*bytes))["Number"].Int() : 0;
    };
    // Both are declared outside the block because the log listener holds a reference to failures
    // and number is compared after the runtime is gone.
    int number = 0, failures = 0;
    {
        Runtime runtime(TestContent(), 1, folder.path);
        Runtime::Use use(runtime);
        ListenLog({nullptr, "Count", [&failures](const LogLine&) { ++failures; }});
        Preferences& preferences = ThePreferences();
        // A directory with something in it now has the name of the file, so the write must fail.
        std::filesystem::create_directories(file / "InTheWay");
        preferences.Set("Number", ++number);
        EXPECT_TRUE(AwaitWorker([&] { return failures > 0; }));
        std::filesystem::remove_all(file);
        // Saving and setting in quick turns lets new values arrive while an earlier write may be
        // under way; the file must end with the last number, 101.
        for (int i = 0; i < 100; ++i) {
            preferences.Set("Number", ++number);
            preferences.Save();
            TheLoop().Step();
        }
        EXPECT_TRUE(AwaitWorker([&] { return kept() == number; }));
        preferences.Set("Number", ++number);
        preferences.Save();
        // Set after Save and not saved again, so Quit has to notice that 103 is newer than the 102
        // being written.
        preferences.Set("Number", ++number);
        TheLoop().Quit();
    }
    EXPECT_EQ(kept(), number);
}

TEST(Utf8, BothReadersReplaceDamagedSequences) {
    // The surrogate U+D800 takes three bytes and gives three replacement characters, one for each
    // byte; intact Korean text and the emoji pass unchanged.
    const std::pair<std::string, std::string> cases[] = {
        {"a\xffz", "a\uFFFDz"},                  // a stray byte
        {"a\xc3", "a\uFFFD"},                    // a letter cut short
        {"\xed\xa0\x80", "\uFFFD\uFFFD\uFFFD"},  // an encoded surrogate
        {"야구 ⚾", "야구 ⚾"}};
    for (const auto& [damaged, mended] : cases) {
        DataTest::Star star;
        star.title = damaged;
        EXPECT_EQ(FromBson<DataTest::Star>(ToBson(star)).title, mended);
        EXPECT_EQ(JsonValue::Parse("\"" + damaged + "\"").Text(), mended);
    }
}

TEST(Sheet, ReadsByColumnNameAndNamesTheLineOfAWrongCell) {
    const FilesOf files(
        {{"Views.tsv", "# a comment\nName\tHand\tAt\tSize\n\nnear\tLeft\t1 2 3\nfar\tleft\t1 2\tbig\n"}});
    TestGame game(1, files.content);
    game.errorsWanted = true;
    const Sheet sheet(*files.content, "Views.tsv");
    ASSERT_EQ(sheet.end() - sheet.begin(), 2);
    const Sheet::Row &sound = *sheet.begin(), &wrong = *(sheet.begin() + 1);
    EXPECT_EQ(sound.Place("At"), (Vec3{1, 2, 3}));
    EXPECT_EQ(sound.Choice<DataTest::eHand>("Hand"), DataTest::eHand::Left);
    // A missing cell gives the fallback silently, whereas the word "big" gives the same fallback
    // and a message.
    EXPECT_EQ(sound.Number("Size", 7), 7);
    EXPECT_TRUE(game.log.empty());

    EXPECT_EQ(wrong.Number("Size", 7), 7);
    wrong.Place("At");
    wrong.Choice<DataTest::eHand>("Hand");
    for (const char* line : {"Views.tsv:5: Size: \"big\" is no number", "Views.tsv:5: At:", "Views.tsv:5: Hand:"})
        EXPECT_TRUE(game.Logged(line)) << line;
}
