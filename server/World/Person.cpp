/*
 * Derives from an account the public card that others see in lists, clubs and rankings, and keeps
 * the stored copy in step. UpdatePerson runs when a transaction writes a changed account: it
 * builds the card, saves it if it differs, and tells the club. AddMissingPeople fills in cards for
 * accounts that have none. Shown and Presence work out at reading time what depends on the clock
 * or on connections.
 */
#include "server/World/Person.h"

#include "engine/data/Bson.h"
#include "engine/reflect/Describe.h"
#include "server/Economy/Seasons.h"
#include "server/GameServer.h"
#include "server/Transaction.h"

DESCRIBE(Server::Person)

namespace Server {
namespace {

// Leaves trophiesAt unset, because the account doesn't hold it; both callers fill it in before
// saving.
Person PersonOf(const Account& account) {
    Person person;
    pd_User& user = person.user;
    user.club_idx = account.club.idx;
    user.account_idx = account.idx;
    user.nickname = account.user.NickName;
    user.is_goldenpass = account.pass.is_goldenpass;
    user.user_level = account.user.UserLevel;
    user.elo_point = account.match.elo_point;
    user.equip_icon_idn = account.user.UseThumbIDN;
    user.equip_frame_idn = account.user.UseFrameIDN;
    user.last_login_date = account.attendance.last_login_at;
    user.created_at = account.joinedAt;
    user.wc_prev_rank = account.worldRank.wc_prev_rank;
    user.wc_prev_reward = account.worldRank.wc_prev_reward;
    person.uniform = account.user.UseUniformIDN;
    person.isComputer = account.computer.has_value();
    person.refusesInvitations = account.user.RefuseInvitation;
    person.bannedUntil = account.access.bannedUntil;
    person.room = account.runningMatch ? account.runningMatch->room : 0;
    person.season = account.match.season;
    // Without a ranked match the season is 0, which keeps the account out of the ranking of a
    // numbered season.
    person.rankedSeason = account.ranked.matches > 0 ? account.ranked.season : 0;
    person.rankedPoints = account.ranked.points;
    return person;
}

void TellClub(ClubCall& club, const Person& before, const Person& person) {
    // Comparing the BSON covers the fields of the user part together, so a new one needs no change
    // here.
    if (ToBson(before.user) != ToBson(person.user)) club.TellOfMember(person, person.Presence(club.transaction.server));
    // The room of a match that is just beginning opens only after the commit.
    if (before.room != person.room)
        club.TellOfPresence(person.Idx(),
                            person.room ? eUserOnOffState::Playing : person.Presence(club.transaction.server));
}

}  // namespace

pd_User Person::Shown(DateTime now) const {
    pd_User shown = user;
    // A card isn't rewritten when a season ends. One from season 4 read during season 5, or while
    // no season runs, therefore shows no golden pass and no world rank or reward, though the
    // stored values remain.
    if (const pd_SeasonPassInfo* running = FindSeason(now); !running || running->SeasonIDN > season) {
        shown.is_goldenpass = false;
        shown.wc_prev_rank = shown.wc_prev_reward = 0;
    }
    return shown;
}

std::string Person::FeedName(DateTime now) const { return Format("{0}|{1}", Shown(now).is_goldenpass, user.nickname); }

eUserOnOffState Person::Presence(GameServer& server) const {
    // A running match is checked first, so a player in a room counts as playing even without a
    // connection.
    if (server.Matches().FindRoom(room)) return eUserOnOffState::Playing;
    return server.ConnectionOf(Idx()) ? eUserOnOffState::Connect : eUserOnOffState::Disconnected;
}

void UpdatePerson(Call& call) {
    Transaction& transaction = call.transaction;
    const std::optional<Person> before = transaction.World().FindPerson(call.account.idx);
    Person person = PersonOf(call.account);
    const bool sameTrophies =
        before && before->season == person.season && before->user.elo_point == person.user.elo_point;
    // The time moves only with the trophies or the season, as the ranking puts the earlier of
    // equals first. It must be set before the comparison below, or an otherwise unchanged card
    // would look different.
    person.trophiesAt = sameTrophies ? before->trophiesAt : call.now;
    if (before && ToBson(*before) == ToBson(person)) return;
    // Saved before the club is opened, so that a mean taken from the people table includes the new
    // trophies.
    transaction.World().Save(person);

    // Opening the club also brings its mean of trophies up to date.
    if (before && before->user.club_idx == person.user.club_idx)
        if (ClubCall* club = transaction.OpenClub(person.user.club_idx)) TellClub(*club, *before, person);
}

void AddMissingPeople(GameServer& server) {
    Transaction transaction(server);
    for (int64_t idx : transaction.World().AccountsWithoutPerson()) {
        try {
            Person person = PersonOf(transaction.Store().Load(idx).value());
            // When the trophies were reached isn't known here, so the last login date takes its
            // place.
            person.trophiesAt = person.user.last_login_date;
            transaction.World().Save(person);
        } catch (const DataError& e) {
            LogWarning(e.what());  // one damaged account must not keep the others out
        }
    }
    transaction.Commit();
}

// Ignores case and needs no space after the letters, so "Cpufan" counts as well as "CPU Dabble".
bool PosesAsComputer(std::string_view name) { return Lower(name).starts_with("cpu"); }

}  // namespace Server
