#pragma once
// Calendars that repeat. A sheet of dated offers or events needs rows for one year only: when the sheet is read, the
// rows that begin in its last twelve months are added again for every further year, up to the end of the last season.
// A repeated row has an id of its own, so that what a player bought in one year is on offer again in the next.
#include "Script/Game.h"

// The last year in the sheets SeasonPassInfo, Trophy_Reward_Set and VexorLeagueSeasonInfo. Whoever adds years there
// also names their seasons (Common_SEASON_...).
constexpr int LastCalendarYear = 2059;
constexpr int YearlyIdStep = 10000;  // added to a row's id for each year that it is moved on

// `start` is the date on which a row begins, `otherDates` are its remaining dates.
template<class Row, class Id, class... Dates>
std::vector<Row> RepeatYearly(std::vector<Row> rows, Id Row::*id, DateTime Row::*start, Dates... otherDates) {
    DateTime lastStart;
    for (const Row& row : rows) lastStart = std::max(lastStart, row.*start);
    const size_t written = rows.size();
    for (int years = 1; written > 0 && lastStart.Year() + years <= LastCalendarYear + 1; ++years)
        for (size_t i = 0; i < written; ++i) {
            Row row = rows[i];
            if ((row.*start).AddMonths(12) <= lastStart) continue;
            row.*id += years * YearlyIdStep;
            for (DateTime Row::*date : {start, otherDates...}) row.*date = (row.*date).AddMonths(12 * years);
            if ((row.*start).Year() <= LastCalendarYear) rows.push_back(std::move(row));
        }
    return rows;
}
