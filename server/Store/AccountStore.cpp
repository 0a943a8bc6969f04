#include "server/Store/AccountStore.h"

#include "server/Account.h"

namespace Server {
namespace {

// A file's user_version is the number of these versions that it has been through. Add a version; never change one.
const std::vector<std::vector<Sql>> Versions = {
    {"CREATE TABLE accounts(idx INTEGER PRIMARY KEY AUTOINCREMENT, record BLOB NOT NULL)",
     "CREATE TABLE logins(kind TEXT, secret_hash TEXT, idx INTEGER, PRIMARY KEY(kind, secret_hash))",
     "CREATE TABLE payments(transaction_id TEXT PRIMARY KEY, idx INTEGER, product TEXT, at INTEGER)",
     "CREATE TABLE reports(idx INTEGER, target INTEGER, kinds INTEGER, at INTEGER, PRIMARY KEY(idx, target))",
     "CREATE TABLE counters(name TEXT PRIMARY KEY, value INTEGER)", "PRAGMA user_version=1"},
    // The tables of WorldStore. Their times are in ticks; a club's due_at is 0 when it has no chore.
    {"CREATE TABLE clubs(idx INTEGER PRIMARY KEY AUTOINCREMENT, record BLOB NOT NULL, due_at INTEGER DEFAULT 0)",
     "CREATE INDEX clubs_by_due ON clubs(due_at)",
     "CREATE TABLE people(idx INTEGER PRIMARY KEY, club_idx INTEGER, name_lower TEXT, season INTEGER, elo INTEGER, "
     "elo_at INTEGER, rp_season INTEGER, rp INTEGER, computer INTEGER, banned_until INTEGER, card BLOB NOT NULL)",
     "CREATE INDEX people_by_club ON people(club_idx)",
     "CREATE TABLE asks(kind TEXT, club_idx INTEGER, idx INTEGER, message TEXT, at INTEGER, "
     "PRIMARY KEY(kind, club_idx, idx))",
     "CREATE TABLE results(kind TEXT, season INTEGER, record BLOB NOT NULL, PRIMARY KEY(kind, season))",
     "PRAGMA user_version=2"},
};

}  // namespace

AccountStore::AccountStore(const std::filesystem::path& file) : m_db(file) {
    m_db.Run("BEGIN EXCLUSIVE");
    if (m_db.Run("PRAGMA quick_check(1)").front().Text(0) != "ok") throw m_db.Damaged();
    Upgrade();
    m_db.Run("COMMIT");
}

void AccountStore::Upgrade() {
    const auto version = static_cast<size_t>(m_db.Number("PRAGMA user_version").value_or(0));
    if (version > Versions.size())
        throw DatabaseError(Format(
            "{0} was written by a newer version of the game. Update the game, or name another folder with --data.",
            m_db.Name()));
    for (size_t i = version; i < Versions.size(); ++i)
        for (Sql statement : Versions[i]) m_db.Run(statement);
}

int64_t AccountStore::AddAccount() { return *m_db.Number("INSERT INTO accounts(record) VALUES(x'') RETURNING idx"); }

std::optional<Bytes> AccountStore::LoadRecord(int64_t idx) {
    const auto rows = m_db.Run("SELECT CAST(record AS BLOB) FROM accounts WHERE idx = ?", {idx});
    return rows.empty() ? std::nullopt : std::optional(rows.front().Blob(0));
}

std::optional<Account> AccountStore::Load(int64_t idx) {
    const auto record = LoadRecord(idx);
    return record ? std::optional(Account::Read(idx, *record)) : std::nullopt;
}

void AccountStore::Save(int64_t idx, Bytes record) {
    m_db.Run("UPDATE accounts SET record = ? WHERE idx = ?", {std::move(record), idx});
}

void AccountStore::Erase(int64_t idx) {
    m_db.Run("DELETE FROM accounts WHERE idx = ?", {idx});
    m_db.Run("DELETE FROM logins WHERE idx = ?", {idx});
    m_db.Run("DELETE FROM reports WHERE idx = ?", {idx});
}

bool AccountStore::EverExisted(int64_t idx) {
    return idx >= 1 && idx <= m_db.Number("SELECT seq FROM sqlite_sequence WHERE name = 'accounts'").value_or(0);
}

// A record holds the member `deletedAt` only then.
std::vector<int64_t> AccountStore::MaybeDeletedByOwner() {
    std::vector<int64_t> found;
    for (const auto& row : m_db.Run("SELECT idx FROM accounts WHERE instr(record, CAST('deletedAt' AS BLOB)) > 0"))
        found.push_back(row.Int(0));
    return found;
}

std::optional<int64_t> AccountStore::FindLogin(const std::string& kind, const std::string& secretHash) {
    return m_db.Number("SELECT idx FROM logins WHERE kind = ? AND secret_hash = ?", {kind, secretHash});
}

void AccountStore::SetLogin(const std::string& kind, const std::string& secretHash, int64_t idx) {
    m_db.Run("INSERT OR REPLACE INTO logins VALUES(?, ?, ?)", {kind, secretHash, idx});
}

void AccountStore::RemoveLogins(const std::string& kind, int64_t idx) {
    m_db.Run("DELETE FROM logins WHERE kind = ? AND idx = ?", {kind, idx});
}

std::optional<int64_t> AccountStore::FindPayer(const std::string& transactionId) {
    return m_db.Number("SELECT idx FROM payments WHERE transaction_id = ?", {transactionId});
}

void AccountStore::AddPayment(const std::string& transactionId, int64_t idx, const std::string& product, DateTime at) {
    m_db.Run("INSERT INTO payments VALUES(?, ?, ?, ?)", {transactionId, idx, product, at.ToUnix()});
}

void AccountStore::AddReport(int64_t idx, int64_t target, int kinds, DateTime at) {
    m_db.Run("INSERT INTO reports VALUES(?, ?, ?, ?) "
             "ON CONFLICT DO UPDATE SET kinds = kinds | excluded.kinds, at = excluded.at",
             {idx, target, kinds, at.ToUnix()});
}

int64_t AccountStore::NextSeq() { return NextNumber("seq"); }

int64_t AccountStore::NextRoom() { return NextNumber("room"); }

int64_t AccountStore::NextNumber(const std::string& counter) {
    return *m_db.Number("INSERT INTO counters VALUES(?, 1) ON CONFLICT DO UPDATE SET value = value + 1 RETURNING value",
                        {counter});
}

}  // namespace Server
