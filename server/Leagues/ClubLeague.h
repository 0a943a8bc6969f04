#pragma once
// The club league: clubs enter on Monday and Tuesday, are cut into groups, and collect their members' wins from
// Wednesday to Sunday. On Monday the places bring trophies to the clubs and rewards to those who played.
#include "server/Call.h"
#include "server/Leagues/LeagueCalendar.h"
#include "server/Store/WorldStore.h"

namespace Server {

// One week's groups and counts. It exists from the close of entries on.
struct LeagueWeek : Record {
    static constexpr ResultKind Kind = ResultKind::ClubLeague;

    struct Player : Record {
        int64_t idx{};
        int32_t wins{}, losses{}, draws{};
        FIELDS(idx, wins, losses, draws)
    };
    struct Entry : Record {
        int64_t club{};
        std::string name;  // the name and the logo outlast a disbanded club
        eClubLogo logo{};
        int32_t trophies{}, group{};
        std::vector<Player> players;  // also those who have left the club
        FIELDS(club, name, logo, trophies, group, players)

        pd_ClubStats Statistics() const;
    };

    std::vector<Entry> entries;
    FIELDS(entries)
};

// ---- the steps of the week, for the world's calendar
void SettleLeagueWeek(Transaction& transaction);  // on Monday 00:00: ends the last week and opens the entries
void CloseLeagueEntries(Transaction& transaction);
void OpenLeaguePlay(Transaction& transaction);
void PlayComputerMembers(Transaction& transaction);  // at midnight; does nothing outside the days of play

LeagueCalendar LeagueNow(Transaction& transaction);  // `Close` for a settled week, after the clock was set back
int32_t ClubRank(Transaction& transaction, int64_t club);
pd_ClubStats LeagueStatistics(Transaction& transaction, int64_t club);  // of this week; before Wednesday of the last

// ---- matches
bool MayPlayClubLeague(const Call& call);
void BeginClubLeagueMatch(Call& call, RunningMatch& match);  // spends the day's match
// Counts for the week and the club in which it began, unless that week is settled.
void CountClubLeagueMatch(Call& call, const RunningMatch& match, pe_GameResult result);

}  // namespace Server
