/*
 * Starts the shared world and moves it through time. AdvanceWorld takes the earliest due thing, a
 * step of the calendar or a club's chores, works at that thing's own time, and looks again until
 * nothing is due. Two stored counters hold the calendar's last and next step, so a restart goes on
 * where the world stood. PopulateWorld sets them back so that the same loop plays a past. The rest
 * takes an erased account out of clubs, feeds and rankings and supplies the user shown in its
 * place.
 */
#include "server/World/World.h"

#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/Records/GameConfig.h"
#include "server/Clubs/ClubChores.h"
#include "server/Clubs/FriendlyMatches.h"
#include "server/Economy/Seasons.h"
#include "server/GameServer.h"
#include "server/Leagues/ClubLeague.h"
#include "server/Leagues/RankedLeague.h"
#include "server/Leagues/Rankings.h"
#include "server/ServerRules.h"
#include "server/Transaction.h"
#include "server/World/ComputerAccounts.h"

namespace Server {
namespace {

// Counters: the times of the calendar's last and next step in ticks, and the season in which the world began.
constexpr const char* LastStep = "world_time";
constexpr const char* NextStep = "world_due";
constexpr const char* FirstSeason = "world_first_season";

constexpr DateTime Never{std::numeric_limits<int64_t>::max()};

// ---- when the calendar's steps are next due after a given time

DateTime Midnight(DateTime after) { return after.Date() + TimeSpan::Days(1); }

// The result must be later than the given time, or the step just taken would be due again without
// end. With an offset of two days, Tuesday gives this week's Wednesday, 00:00, but Wednesday,
// 00:00, gives next week's.
DateTime Weekly(DateTime after, TimeSpan sinceMonday) {
    const DateTime thisWeek = LeagueCalendar::At(after).weekStart + sinceMonday;
    return thisWeek > after ? thisWeek : thisWeek + LeagueCalendar::Week;
}
DateTime Monday(DateTime after) { return Weekly(after, {}); }
DateTime EntriesClose(DateTime after) { return Weekly(after, LeagueCalendar::EntryCloses); }
DateTime PlayOpens(DateTime after) { return Weekly(after, LeagueCalendar::PlayOpens); }

// Takes the first season whose moment lies ahead, so the table's rows must be in order of time.
template<DateTime StaticData::sd_VexorLeagueSeason::*Moment> DateTime RankedSeason(DateTime after) {
    for (const auto& season : Table<VexorLeagueTable>().m_Seasons)
        if (season.*Moment > after) return season.*Moment;
    return Never;
}

// Looks ahead by the buffer to find the season whose closing is next. With ten minutes and a
// season that ends at 00:00, a call at 23:49 gives 23:50; a call at 23:50 already looks up 00:00,
// which must belong to the next season.
DateTime WorldRankingCloses(DateTime after) {
    const TimeSpan early = TimeSpan::Minutes(GameConfig::WorldClassBufferBeforeCalculateMinute());
    const pd_SeasonPassInfo* season = FindSeason(after + early);
    return season ? season->SeasonEndTime - early : Never;
}

// ---- the steps

void ResetWeeklyDonations(Transaction& transaction) {
    for (int64_t idx : transaction.World().ClubIndexes()) transaction.OpenClub(idx)->ResetWeeklyDonations();
}

// The computer-run accounts are brought up to this time first, so that the saved places show their
// current standing.
template<class Ranking> void Freeze(Transaction& transaction, int32_t season) {
    AdvanceComputerAccounts(transaction);
    transaction.World().SaveResult(Ranking::Kind, season, Ranking::Of(transaction, season));
}

// Runs at the very end of the season, so the season is looked up one second earlier. After the
// last one the ranked league is switched off in the configuration.
void FreezeRankedRanking(Transaction& transaction) {
    const auto* ended = Table<VexorLeagueTable>().GetSeason(transaction.now - TimeSpan::Seconds(1));
    Freeze<RankedRanking>(transaction, ended->VexorLeagueSeasonIDN);
    if (!HasRankedSeasonsLeft(transaction.now)) GameConfig::SetValue("VexorLeagueOperationState", "False");
}

// Runs before the season has ended, by the buffer of WorldRankingCloses, so the present season is
// the right one.
void FreezeWorldRanking(Transaction& transaction) {
    Freeze<WorldRanking>(transaction, SeasonAt(transaction.now).SeasonIDN);
}

struct CalendarStep {
    DateTime (*next)(DateTime after);
    void (*take)(Transaction&);  // none: only the computer-run accounts change then
};
// Steps that are due at the same time are taken in this order.
constexpr CalendarStep Calendar[] = {
    {Monday, SettleLeagueWeek},
    {Monday, ResetWeeklyDonations},
    {EntriesClose, CloseLeagueEntries},
    {PlayOpens, OpenLeaguePlay},
    {Midnight, PlayComputerMembers},
    {RankedSeason<&StaticData::sd_VexorLeagueSeason::VexorLeagueSeasonStartTime>, nullptr},
    {RankedSeason<&StaticData::sd_VexorLeagueSeason::VexorLeagueSeasonEndTime>, FreezeRankedRanking},
    {WorldRankingCloses, FreezeWorldRanking},
};

void SetCalendar(WorldStore world, DateTime time) {
    DateTime next = Never;
    for (const CalendarStep& step : Calendar) next = std::min(next, step.next(time));
    world.SetCounter(LastStep, time.ticks);
    world.SetCounter(NextStep, next.ticks);
}

// Recomputes from the last step which rows are due now, so several can run in one go: from Sunday,
// 00:00, to Monday, 00:00, both Monday rows and then Midnight's. A row without a function still
// moves the calendar.
void TakeCalendarSteps(Transaction& transaction) {
    const DateTime last = CalendarTime(transaction);
    for (const CalendarStep& step : Calendar)
        if (step.take && step.next(last) == transaction.now) step.take(transaction);
    SetCalendar(transaction.World(), transaction.now);
}

struct Due {
    DateTime at;
    int64_t club;  // whose chores are due; 0: the calendar's steps are
};

// At equal times the calendar goes first, because a club must be due strictly earlier to win; its
// chores come on a later round.
Due FirstDue(WorldStore world) {
    const DateTime step{world.Counter(NextStep).value_or(Never.ticks)};
    const std::optional<WorldStore::DueClub> club = world.FirstDueClub();
    return club && club->at < step ? Due{club->at, club->idx} : Due{step, 0};
}

// The hall of fame goes back to the first season.
void PublishFirstSeason(Transaction& transaction) {
    GameConfig::SetValue("WorldClassRankingStartSeasonIDN", std::to_string(*transaction.World().Counter(FirstSeason)));
}

void BeginCalendar(Transaction& transaction) {
    SetCalendar(transaction.World(), transaction.now);
    transaction.World().SetCounter(FirstSeason, SeasonAt(transaction.now).SeasonIDN);
    PublishFirstSeason(transaction);
}

// Entries that name the account without being its own, as the notice of its removal, go too.
bool Names(const Channel::ChatBase& entry, int64_t account) {
    const auto* left = dynamic_cast<const Channel::LeaveNoti*>(&entry);
    const auto* role = dynamic_cast<const Channel::RoleNoti*>(&entry);
    const auto* match = dynamic_cast<const Channel::FriendlyMatch*>(&entry);
    return entry.AccountIdx == account || (left && left->LeaveUserAccountIdx == account) ||
           (role && role->OpponentAccountIdx == account) ||
           (match && match->AwayTeam && match->AwayTeam->AccountIdx == account);
}

void EraseFromFeed(ClubRecord& club, int64_t account) {
    const auto names = [=](const Channel::ChatBase& entry) { return Names(entry, account); };
    std::erase_if(club.history, [&](const auto& entry) { return names(*entry); });
    std::erase_if(club.newCards, names);
    std::erase_if(club.friendlyMatches, names);
    // The gift keeps FeedName's form without a golden pass, so the name becomes "False|-".
    for (StoredGift& gift : club.gifts)  // the others may still claim it
        if (names(gift.entry)) gift.entry.NickName = Format("{0}|{1}", false, ErasedUser(account).nickname);
}

}  // namespace

void OpenWorld(GameServer& server) {
    AddMissingPeople(server);
    Transaction transaction(server);
    const DateTime now = transaction.now;
    if (transaction.World().Counter(LastStep)) {
        PublishFirstSeason(transaction);
        DropUnfinishedMatches(transaction);
    } else if (server.Options().computerPlayers) {
        PopulateWorld(transaction);
    } else {
        BeginCalendar(transaction);
    }
    transaction.Commit();
    AdvanceWorld(server, now);
}

// On 18 March the calendar begins on 1 February, or at the first season's start if that is later.
// transaction.now is moved back only while the accounts are made and then restored for the caller.
void PopulateWorld(Transaction& transaction) {
    const DateTime now = transaction.now, monthBefore = DateTime::Of(now.Year(), now.Month(), 1).AddMonths(-1);
    transaction.now = std::max(monthBefore, Table<NewSeasonPassTable>().GetListSeason().front().SeasonStartTime);
    BeginCalendar(transaction);
    CreateComputerAccounts(transaction);
    transaction.Flush();
    transaction.now = now;
}

void AdvanceWorld(GameServer& server, DateTime now) {
    const DateTime horizon = HorizonOf(now);
    Due due = FirstDue(WorldStore(server.Store().Db()));
    if (due.at > horizon) return;

    Transaction transaction(server);
    bool calendarMoved = false;
    // Each round ends with Flush so that FirstDue, which reads the store, sees the new due times.
    // The loop can end only if each round moves the due time on.
    for (; due.at <= horizon; due = FirstDue(transaction.World())) {
        transaction.now = due.at;
        if (due.club != 0) DoChores(*transaction.OpenClub(due.club));
        else TakeCalendarSteps(transaction);
        calendarMoved = calendarMoved || due.club == 0;
        transaction.Flush();
    }
    // A due time may lie past now, up to the horizon, and the time must not step back.
    transaction.now = std::max(transaction.now, now);
    if (calendarMoved) AdvanceComputerAccounts(transaction);
    transaction.Commit();
    // Sent after the commit, so that nobody hears of a change that was not stored.
    transaction.SendNotices();
}

// Throws if the calendar has not begun.
DateTime CalendarTime(Transaction& transaction) { return {transaction.World().Counter(LastStep).value()}; }

// Leaving the club comes before the feeds are cleaned, because the removal itself leaves a notice
// there. All clubs are searched, since the account may have written in one that it has left. The
// Person goes last; from then on ShownUser gives ErasedUser, and a second call does nothing.
void RemoveFromWorld(Transaction& transaction, int64_t account) {
    const std::optional<Person> person = transaction.World().FindPerson(account);
    if (!person) return;
    if (ClubCall* own = transaction.OpenClub(person->user.club_idx)) own->Remove(*transaction.Open(account));
    ClubCall::DropAllAsks(transaction, account);
    for (int64_t idx : transaction.World().ClubIndexes()) EraseFromFeed(transaction.OpenClub(idx)->club, account);
    AnonymiseInRankings(transaction, account);
    transaction.World().ErasePerson(account);
}

pd_User ErasedUser(int64_t account) {
    pd_User user;
    user.account_idx = account;
    user.nickname = "-";
    user.equip_icon_idn = Rules().StartPictures.front();
    user.equip_frame_idn = Rules().StartFrame;
    return user;
}

pd_User ShownUser(Transaction& transaction, int64_t account) {
    const std::optional<Person> person = transaction.World().FindPerson(account);
    return person ? person->Shown(transaction.now) : ErasedUser(account);
}

}  // namespace Server
