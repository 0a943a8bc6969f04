#pragma once
// The decisions of the club league's screens, as functions of plain values.
#include "Script/Game.h"
#include "Script/Records/Enums.h"

enum class eString : int32_t;

namespace ClubLeagueRules {

using PacketData::eClubLeagueState;

constexpr int GroupSize = 5;    // the most clubs in a group
constexpr int MinMembers = 10;  // of a club that enters

// What the lobby shows. Enter and Start are the first visits of Wait and Ing, at which the buses drive in.
enum class eLobbyState { None = 0, Ready, Enter, Wait, WaitStart, Start, Ing, EndAdjustment, NoJoin, Disable };
constexpr bool ShowsGroup(eLobbyState state) {
    return state == eLobbyState::Start || state == eLobbyState::Ing || state == eLobbyState::EndAdjustment;
}
enum class Announcement { None, EntriesOpen, PlayOpens };

struct Season {
    eClubLeagueState state{};
    bool isEntered = false;
    bool sawOpening = false, sawEntry = false, sawStart = false;  // the player, in this league
};
struct Visit {
    Announcement announcement = Announcement::None;  // shown first
    eLobbyState state = eLobbyState::None;
    bool operator==(const Visit&) const = default;
};
Visit PlanVisit(const Season& season);

// A day of the league's week, counted from 0 within the entry days or within the match days.
struct Day {
    bool isMatchDay = false;
    int index = 0;
    bool operator==(const Day&) const = default;
};
// None while it is closed.
std::optional<Day> DayOf(eClubLeagueState state, TimeSpan sinceStateStart, int entryDays, int matchDays);

std::optional<eString> EntryRefusal(PacketData::eClubRole role, int members, int minMembers);

// Where and when the other clubs' buses arrive. The same seed gives the same arrivals.
struct Arrival {
    size_t slot = 0;
    float delay = 0;  // seconds
    bool operator==(const Arrival&) const = default;
};
std::vector<Arrival> DrawArrivals(uint32_t seed, size_t buses, size_t slots);  // at most one for each slot

std::string RankSprite(int rank);
std::string ChestSprite(int rank);

}  // namespace ClubLeagueRules
