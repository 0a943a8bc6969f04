/*
 * Checks the club league's rules as plain functions, with no client or server running. A season's
 * state and what the player has already seen go in, and the announcement due and the lobby's state
 * come out; the same style of check covers the navigator's day, the refusal of an entry and the
 * order of the buses. The tests share no state and can run in any order.
 */
#include "Script/UI/ClubLeague/ClubLeagueRules.h"

#include <set>

#include "Script/Framework/Ids/eString.h"
#include "tests/Test.h"

using namespace ClubLeagueRules;
using State = eClubLeagueState;

TEST(ClubLeagueRules, AVisitShowsWhatIsDueOnceAndThenTheLobbysState) {
    using enum eLobbyState;
    // Left is the season, right the visit expected; fields left out keep their defaults. A club
    // that has seen nothing in Reserve gets EntriesOpen and Ready, and with sawOpening set just
    // Ready.
    const std::pair<Season, Visit> cases[] = {
        {{State::Reserve}, {Announcement::EntriesOpen, Ready}},
        {{.state = State::Reserve, .sawOpening = true}, {.state = Ready}},
        {{.state = State::Reserve, .isEntered = true}, {Announcement::EntriesOpen, Enter}},
        {{.state = State::Reserve, .isEntered = true, .sawOpening = true, .sawEntry = true}, {.state = Wait}},
        {{.state = State::WaitPlayable, .isEntered = true}, {.state = WaitStart}},
        {{.state = State::Playable, .isEntered = true}, {Announcement::PlayOpens, Start}},
        {{.state = State::Playable, .isEntered = true, .sawStart = true}, {.state = Ing}},
        {{.state = State::EndAdjustment, .isEntered = true}, {.state = EndAdjustment}},
        {{State::WaitPlayable}, {.state = NoJoin}},
        {{State::Playable}, {.state = NoJoin}},
        {{State::EndAdjustment}, {.state = NoJoin}},
        {{.state = State::Close, .isEntered = true}, {.state = Disable}}};
    for (int row = 0; const auto& [season, visit] : cases) EXPECT_EQ(PlanVisit(season), visit) << "row " << row++;
}

TEST(ClubLeagueRules, TheNavigatorCountsWholeDaysWithinItsPoints) {
    // Hours turn into whole days and are then held in range: 23 hours is day 0, 100 hours would be
    // day 4 but stops at 1, and -30 hours gives 0. Close has no day.
    const struct {
        State state;
        int hours;
        std::optional<Day> day;
    } cases[] = {{State::Reserve, -30, Day{false, 0}}, {State::Reserve, 23, Day{false, 0}},
                 {State::Reserve, 100, Day{false, 1}}, {State::WaitPlayable, 0, Day{false, 1}},
                 {State::Playable, 48, Day{true, 2}},  {State::EndAdjustment, 0, Day{true, 4}},
                 {State::Close, 0, std::nullopt}};
    for (const auto& [state, hours, day] : cases) EXPECT_EQ(DayOf(state, TimeSpan::Hours(hours), 2, 5), day) << hours;
}

TEST(ClubLeagueRules, AnElderEntersAClubOfTen) {
    using PacketData::eClubRole;
    // Both the role and the count fall short here, and the role's message wins.
    EXPECT_EQ(EntryRefusal(eClubRole::Member, 9, MinMembers), eString::Club_League_Lobby_Enter_Msg_start);
    EXPECT_EQ(EntryRefusal(eClubRole::Elder, 9, MinMembers), eString::Club_League_Lobby_Enter_Msg_10);
    EXPECT_EQ(EntryRefusal(eClubRole::Elder, 10, MinMembers), std::nullopt);
}

TEST(ClubLeagueRules, BusesTakeDifferentSlotsOneAfterTheOther) {
    // Six buses for four slots give four arrivals, the same as asking for four below. The first
    // number decides the draw: 7 repeats it, 8 changes it.
    const auto arrivals = DrawArrivals(7, 6, 4);
    std::set<size_t> slots;
    for (const Arrival& arrival : arrivals) slots.insert(arrival.slot);
    EXPECT_EQ(slots, (std::set<size_t>{0, 1, 2, 3}));
    EXPECT_EQ(arrivals.at(0).delay, 0);
    // Each gap lies between 0.3 and 0.8, so no two buses arrive together.
    for (size_t i = 1; i < arrivals.size(); ++i) EXPECT_NEAR(arrivals[i].delay - arrivals[i - 1].delay, 0.55f, 0.25f);
    EXPECT_EQ(arrivals, DrawArrivals(7, 4, 4));
    EXPECT_NE(arrivals, DrawArrivals(8, 4, 4));
    EXPECT_TRUE(DrawArrivals(7, 0, 4).empty());
}
