#pragma once
// The server's tables in SQLite. Nothing is cached: every call reads or writes the database.
#include "server/Store/Database.h"

namespace Server {

struct Account;

class AccountStore {
public:
    // Creates or upgrades the tables. Throws DatabaseError for a locked or damaged file, or one from a newer version.
    explicit AccountStore(const std::filesystem::path& file);

    Database& Db() { return m_db; }

    int64_t AddAccount();  // an empty row, to be saved in the same transaction; indexes are never reused
    std::optional<Bytes> LoadRecord(int64_t idx);
    std::optional<Account> Load(int64_t idx);  // throws DataError for a record that can't be read
    void Save(int64_t idx, Bytes record);
    void Erase(int64_t idx);  // with its logins and reports; its payments stay
    bool EverExisted(int64_t idx);
    // All accounts whose owner has asked for their erasure, and those with a text that looks like it.
    std::vector<int64_t> MaybeDeletedByOwner();

    std::optional<int64_t> FindLogin(const std::string& kind, const std::string& secretHash);
    void SetLogin(const std::string& kind, const std::string& secretHash, int64_t idx);
    void RemoveLogins(const std::string& kind, int64_t idx);

    std::optional<int64_t> FindPayer(const std::string& transactionId);
    void AddPayment(const std::string& transactionId, int64_t idx, const std::string& product, DateTime at);

    void AddReport(int64_t idx, int64_t target, int kinds, DateTime at);  // adds its kinds to an earlier one

    int64_t NextSeq();   // from 1; numbers all cards, quests, gifts, custom packages and chance chests
    int64_t NextRoom();  // from 1

private:
    int64_t NextNumber(const std::string& counter);
    void Upgrade();

    Database m_db;
};

}  // namespace Server
