#include "engine/reflect/Describe.h"
#include "tests/Test.h"

namespace ReflectTest {

NAMED_ENUM(eBase, None = 0, First, Second, Third = 10, Home = Third, Out = -1, Last)
NAMED_ENUM(eFlags, Zero = 0, Run = 1, Hit = 2, Error = 4)

struct Player : Record {
    std::string name;
    int32_t number = 7;
    FIELDS(name, number)
};
struct Pitcher : Player {
    float speed{};
    std::string shown;
    FIELDS_AFTER(Player, speed)
    MORE_FIELDS(shown)
};
struct Team : Record {
    std::vector<std::shared_ptr<Player>> players;
    OrderedMap<eBase, std::shared_ptr<Player>> bases;
    std::shared_ptr<Team> rival;
    Player coach;
    FIELDS(players, bases, rival, coach)
};
struct Forgetful : Record {
    int64_t kept{}, forgotten{};
    FIELDS(kept)
};

}  // namespace ReflectTest
using namespace ReflectTest;
DESCRIBE(ReflectTest::Player)
DESCRIBE(ReflectTest::Pitcher)
DESCRIBE(ReflectTest::Team)

TEST(Reflect, Enumerations) {
    EXPECT_EQ(NameOf(eBase::Home), "Third");
    EXPECT_EQ(NameOf(eBase::Last), "None");
    EXPECT_EQ(NameOf(static_cast<eBase>(5)), "5");
    EXPECT_EQ(NameOf(static_cast<eFlags>(5)), "Run, Error");
    EXPECT_EQ(ValueOf<eBase>("Home"), eBase::Third);
    EXPECT_FALSE(ValueOf<eBase>("home"));
    EXPECT_EQ(ValueOf<eBase>("home", true), eBase::Third);
    auto values = ValuesOf<eBase>();
    EXPECT_EQ(std::vector(values.begin(), values.end()),
              (std::vector{eBase::Out, eBase::None, eBase::First, eBase::Second, eBase::Third}));
}

TEST(Reflect, Records) {
    const TypeInfo* type = FindType("ReflectTest.Pitcher");
    ASSERT_TRUE(type && type->Is(TypeOf<Player>()));
    std::string names;
    for (const Field& f : type->fields) names += f.name + (f.column ? " " : "* ");
    EXPECT_EQ(names, "name number speed shown* ");
    EXPECT_EQ(TypeOf(*type->make()), type);

    auto team = std::make_shared<Team>();
    auto ace = std::make_shared<Pitcher>();
    ace->shown = "Ace";
    team->players = {ace, nullptr, ace};
    team->bases[eBase::First] = ace;
    team->rival = std::make_shared<Team>();
    team->rival->rival = team;
    team->coach.number = 1;

    auto copy = DeepCopy(team);
    EXPECT_TRUE(copy != team && copy->rival->rival == copy && copy->coach.number == 1);
    EXPECT_TRUE(copy->players[0] != ace && copy->players[0] == copy->players[2] &&
                copy->bases.Get(eBase::First) == copy->players[0]);
    EXPECT_EQ(dynamic_cast<Pitcher&>(*copy->players[0]).shown, "Ace");
    copy->rival->rival = team->rival->rival = nullptr;
    EXPECT_TRUE(SameFields(*copy, *team));
    copy->players[0]->number = 8;
    EXPECT_FALSE(SameFields(*copy, *team));
    EXPECT_EQ(Dump(*type, ace.get()), "name = \nnumber = 7\nspeed = 0\nshown = Ace\n");
}

// A member that a record doesn't list is an error; so every type of the game is looked at here.
TEST(Reflect, FieldsCoverTheirRecords) {
    TestGame game;
    game.errorsWanted = true;
    detail::Build<Forgetful>();
    EXPECT_TRUE(game.Logged("Forgetful: a member at the end is missing"));
    game.log.clear();
    EXPECT_FALSE(AllTypes().empty());
    for (const LogLine& line : game.log) ADD_FAILURE() << line.text;
}
