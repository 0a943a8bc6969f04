#pragma once
// The tables of what accounts share: people, clubs, applications and invitations, and the results of leagues. Nothing
// is cached.
#include "server/Clubs/ClubRecord.h"
#include "server/Store/Database.h"
#include "server/World/Person.h"

namespace Server {

NAMED_ENUM(ResultKind, ClubLeague = 0, Ranked, World)

class WorldStore {
public:
    explicit WorldStore(Database& db) : m_db(db) {}

    // ---- people. The lists leave out whoever is banned at `now`.
    std::optional<Person> FindPerson(int64_t idx);
    void Save(const Person& person);
    void ErasePerson(int64_t idx);
    std::vector<int64_t> AccountsWithoutPerson();
    std::vector<int64_t> ComputerAccounts();
    std::vector<int64_t> ComputersWithoutClub(int trophies);  // the nearest in strength first
    std::vector<Person> SearchWithoutClub(std::string_view namePart, DateTime now, int64_t skip, int count);
    std::vector<Person> ByTrophies(int32_t season, int leastTrophies, DateTime now);  // of equals, the earlier first
    std::vector<Person> ByRankedPoints(int32_t season, DateTime now);
    int MeanTrophies(int64_t club);

    // ---- clubs
    int64_t AddClub();  // an empty row, to be saved in the same transaction; indexes are never reused
    std::optional<Bytes> LoadClub(int64_t idx);
    void SaveClub(int64_t idx, Bytes record, std::optional<DateTime> dueAt);
    void EraseClub(int64_t idx);
    std::vector<int64_t> ClubIndexes();
    std::vector<ClubRecord> RankedClubs();  // all, in the order of the club league's ranking and with their rank set
    struct DueClub {
        int64_t idx;
        DateTime at;
    };
    std::optional<DueClub> FirstDueClub();

    // ---- applications and invitations, the oldest first
    std::vector<ClubAsk> AsksOfClub(int64_t club, ClubAsk::Kind kind);
    std::vector<ClubAsk> AsksOfAccount(int64_t account, ClubAsk::Kind kind);
    bool HasAsk(int64_t club, int64_t account, ClubAsk::Kind kind);
    void Add(const ClubAsk& ask);
    bool EraseAsk(int64_t club, int64_t account, ClubAsk::Kind kind);  // false when there was none

    // ---- results. A record type names its ResultKind as `Kind`.
    template<class T> std::optional<T> FindResult(int64_t season) {
        T result;
        return LoadResult(T::Kind, season, TypeOf<T>(), &result) ? std::optional(std::move(result)) : std::nullopt;
    }
    void SaveResult(ResultKind kind, int64_t season, const Record& result);
    bool HasResult(ResultKind kind, int64_t season);
    std::vector<int64_t> ResultSeasons(ResultKind kind);

    std::optional<int64_t> Counter(const std::string& name);
    void SetCounter(const std::string& name, int64_t value);

private:
    bool LoadResult(ResultKind kind, int64_t season, const TypeInfo& type, void* result);

    Database& m_db;
};

}  // namespace Server
