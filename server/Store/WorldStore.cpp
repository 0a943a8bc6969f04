/*
 * Keeps people, clubs, club asks, league results and counters in SQL tables. People, clubs and
 * results are stored whole as BSON blobs; beside the blob, people and clubs have a few plain
 * columns that the queries filter and sort by. Such a column is a copy, so it must be written in
 * the same statement as its blob, as Save and SaveClub do. The helpers at the top turn rows into
 * values by column position, which ties them to the column order of each SELECT. No method here
 * begins or commits a transaction; that is left to the caller.
 */
#include "server/Store/WorldStore.h"

#include "engine/data/Bson.h"

namespace Server {
namespace {

using Rows = std::vector<Database::Row>;

std::vector<int64_t> NumbersIn(const Rows& rows) {
    std::vector<int64_t> numbers;
    for (const Database::Row& row : rows) numbers.push_back(row.Int(0));
    return numbers;
}

// Expects the BSON blob in column 0, so a query passed here must select the record or card first.
template<class T> std::vector<T> RecordsIn(const Rows& rows) {
    std::vector<T> records;
    for (const Database::Row& row : rows) records.push_back(FromBson<T>(row.Blob(0)));
    return records;
}

// Reads club, account, message and time from columns 0 to 3, the order that both asks queries
// select. The kind isn't read back, because those queries already filter by it.
std::vector<ClubAsk> AsksIn(const Rows& rows, ClubAsk::Kind kind) {
    std::vector<ClubAsk> asks;
    for (const Database::Row& row : rows) asks.push_back({kind, row.Int(0), row.Int(1), row.Text(2), {row.Int(3)}});
    return asks;
}

// These words are stored in the asks table and compared in its queries. Changing one would leave
// the rows already stored under the old word unfound.
std::string TextOf(ClubAsk::Kind kind) { return kind == ClubAsk::Kind::Application ? "Application" : "Invitation"; }

}  // namespace

// ---- people

std::optional<Person> WorldStore::FindPerson(int64_t idx) {
    auto found = RecordsIn<Person>(m_db.Run("SELECT card FROM people WHERE idx = ?", {idx}));
    return found.empty() ? std::nullopt : std::optional(std::move(found.front()));
}

void WorldStore::Save(const Person& person) {
    // The values go in by position, so their order must follow the table's columns. The name is
    // stored in lower case because SearchWithoutClub lowers its search text too, and instr tells
    // upper from lower case.
    m_db.Run("INSERT OR REPLACE INTO people VALUES(?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
             {person.Idx(), person.user.club_idx, Lower(person.user.nickname), person.season, person.user.elo_point,
              person.trophiesAt.ticks, person.rankedSeason, person.rankedPoints, int64_t{person.isComputer},
              person.bannedUntil.ticks, ToBson(person)});
}

void WorldStore::ErasePerson(int64_t idx) { m_db.Run("DELETE FROM people WHERE idx = ?", {idx}); }

std::vector<int64_t> WorldStore::AccountsWithoutPerson() {
    return NumbersIn(m_db.Run("SELECT idx FROM accounts WHERE idx NOT IN (SELECT idx FROM people)"));
}

std::vector<int64_t> WorldStore::ComputerAccounts() {
    return NumbersIn(m_db.Run("SELECT idx FROM people WHERE computer ORDER BY idx"));
}

std::vector<int64_t> WorldStore::ComputersWithoutClub(int trophies) {
    // Sorts by distance from the given trophies in either direction. For 1000, accounts with 900
    // and 1100 are equally near, and the lower idx goes first.
    return NumbersIn(
        m_db.Run("SELECT idx FROM people WHERE computer AND club_idx = 0 ORDER BY abs(elo - ?), idx", {trophies}));
}

// instr, unlike LIKE, gives no character of the name a special meaning.
std::vector<Person> WorldStore::SearchWithoutClub(std::string_view namePart, DateTime now, int64_t skip, int count) {
    // The computer column is 0 or 1, so human players come before computer accounts. The idx
    // settles the rest, which gives the pages cut by LIMIT and OFFSET a fixed order.
    return RecordsIn<Person>(m_db.Run("SELECT card FROM people WHERE club_idx = 0 AND instr(name_lower, ?) > 0 AND "
                                      "banned_until <= ? ORDER BY computer, idx LIMIT ? OFFSET ?",
                                      {Lower(namePart), now.ticks, count, skip}));
}

std::vector<Person> WorldStore::ByTrophies(int32_t season, int leastTrophies, DateTime now) {
    // Someone whose card still carries an earlier season is left out, whatever trophies it shows.
    // A ban that ends exactly at `now` no longer hides its owner.
    return RecordsIn<Person>(m_db.Run(
        "SELECT card FROM people WHERE season = ? AND elo >= ? AND banned_until <= ? ORDER BY elo DESC, elo_at, idx",
        {season, leastTrophies, now.ticks}));
}

std::vector<Person> WorldStore::ByRankedPoints(int32_t season, DateTime now) {
    return RecordsIn<Person>(
        m_db.Run("SELECT card FROM people WHERE rp_season = ? AND banned_until <= ? ORDER BY rp DESC, idx",
                 {season, now.ticks}));
}

int WorldStore::MeanTrophies(int64_t club) {
    // An aggregate without GROUP BY returns one row even for a club without members, so there is a
    // number to dereference. The sum is then NULL, which reads as 0. Otherwise the division drops
    // the fraction: 100 and 201 give 150.
    return static_cast<int>(*m_db.Number("SELECT SUM(elo) / COUNT(*) FROM people WHERE club_idx = ?", {club}));
}

// ---- clubs

int64_t WorldStore::AddClub() { return *m_db.Number("INSERT INTO clubs(record) VALUES(x'') RETURNING idx"); }

std::optional<Bytes> WorldStore::LoadClub(int64_t idx) {
    const Rows rows = m_db.Run("SELECT record FROM clubs WHERE idx = ?", {idx});
    return rows.empty() ? std::nullopt : std::optional(rows.front().Blob(0));
}

void WorldStore::SaveClub(int64_t idx, Bytes record, std::optional<DateTime> dueAt) {
    // The numbered parameters let the record and the time serve both as new values and in the
    // comparison, which skips the write when neither has changed. A row fresh from AddClub holds
    // an empty blob, so the first real record differs and is written.
    m_db.Run("UPDATE clubs SET record = ?1, due_at = ?2 WHERE idx = ?3 AND (record != ?1 OR due_at != ?2)",
             {std::move(record), dueAt.value_or(DateTime()).ticks, idx});
}

void WorldStore::EraseClub(int64_t idx) {
    m_db.Run("DELETE FROM clubs WHERE idx = ?", {idx});
    // Applications and invitations both go with the club. The club_idx in people rows is not
    // touched here.
    m_db.Run("DELETE FROM asks WHERE club_idx = ?", {idx});
}

std::vector<int64_t> WorldStore::ClubIndexes() { return NumbersIn(m_db.Run("SELECT idx FROM clubs ORDER BY idx")); }

std::vector<ClubRecord> WorldStore::RankedClubs() {
    // An empty blob marks a club that AddClub has made but SaveClub has not filled yet; it holds
    // no record to decode.
    auto clubs = RecordsIn<ClubRecord>(m_db.Run("SELECT record FROM clubs WHERE record != x''"));
    // Negating the trophies puts the highest first while trophiesSeq still sorts upwards. Clubs
    // with (trophies, seq) of (300, 9), (500, 12) and (300, 4) get ranks 3, 1 and 2, so equal
    // trophies don't share a rank.
    std::ranges::sort(clubs, {},
                      [](const ClubRecord& club) { return std::pair(-club.info.clubleague_trophy, club.trophiesSeq); });
    int32_t rank = 0;
    for (ClubRecord& club : clubs) club.info.clubleague_ranking = ++rank;
    return clubs;
}

std::optional<WorldStore::DueClub> WorldStore::FirstDueClub() {
    // Of clubs due at the same moment the lowest idx comes first, so the order of catching up is
    // repeatable.
    const Rows rows = m_db.Run("SELECT idx, due_at FROM clubs WHERE due_at > 0 ORDER BY due_at, idx LIMIT 1");
    return rows.empty() ? std::nullopt : std::optional(DueClub{rows.front().Int(0), {rows.front().Int(1)}});
}

// ---- applications and invitations

std::vector<ClubAsk> WorldStore::AsksOfClub(int64_t club, ClubAsk::Kind kind) {
    // A new row gets a rowid above those present, so this is the order of insertion, whatever the
    // time in `at` says.
    return AsksIn(m_db.Run("SELECT club_idx, idx, message, at FROM asks WHERE kind = ? AND club_idx = ? ORDER BY rowid",
                           {TextOf(kind), club}),
                  kind);
}

std::vector<ClubAsk> WorldStore::AsksOfAccount(int64_t account, ClubAsk::Kind kind) {
    return AsksIn(m_db.Run("SELECT club_idx, idx, message, at FROM asks WHERE kind = ? AND idx = ? ORDER BY rowid",
                           {TextOf(kind), account}),
                  kind);
}

bool WorldStore::HasAsk(int64_t club, int64_t account, ClubAsk::Kind kind) {
    return m_db.Number("SELECT 1 FROM asks WHERE kind = ? AND club_idx = ? AND idx = ?", {TextOf(kind), club, account})
        .has_value();
}

void WorldStore::Add(const ClubAsk& ask) {
    m_db.Run("INSERT INTO asks VALUES(?, ?, ?, ?, ?)",
             {TextOf(ask.kind), ask.club, ask.account, ask.message, ask.at.ticks});
}

bool WorldStore::EraseAsk(int64_t club, int64_t account, ClubAsk::Kind kind) {
    // RETURNING yields a row for what was deleted, so one statement both erases the ask and tells
    // whether it existed.
    return m_db
        .Number("DELETE FROM asks WHERE kind = ? AND club_idx = ? AND idx = ? RETURNING 1",
                {TextOf(kind), club, account})
        .has_value();
}

// ---- results and counters

bool WorldStore::LoadResult(ResultKind kind, int64_t season, const TypeInfo& type, void* result) {
    // The type arrives as a TypeInfo so that this body can stay out of the FindResult template.
    // Without a row, `result` is left untouched and the return value is false.
    const Rows rows = m_db.Run("SELECT record FROM results WHERE kind = ? AND season = ?", {NameOf(kind), season});
    if (!rows.empty()) FromBson(type, result, rows.front().Blob(0));
    return !rows.empty();
}

void WorldStore::SaveResult(ResultKind kind, int64_t season, const Record& result) {
    m_db.Run("INSERT OR REPLACE INTO results VALUES(?, ?, ?)", {NameOf(kind), season, ToBson(result)});
}

bool WorldStore::HasResult(ResultKind kind, int64_t season) {
    return m_db.Number("SELECT 1 FROM results WHERE kind = ? AND season = ?", {NameOf(kind), season}).has_value();
}

std::vector<int64_t> WorldStore::ResultSeasons(ResultKind kind) {
    return NumbersIn(m_db.Run("SELECT season FROM results WHERE kind = ? ORDER BY season", {NameOf(kind)}));
}

// None means that the counter was never set, which differs from a stored 0.
std::optional<int64_t> WorldStore::Counter(const std::string& name) {
    return m_db.Number("SELECT value FROM counters WHERE name = ?", {name});
}

void WorldStore::SetCounter(const std::string& name, int64_t value) {
    m_db.Run("INSERT OR REPLACE INTO counters VALUES(?, ?)", {name, value});
}

}  // namespace Server
