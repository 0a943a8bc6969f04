#pragma once
// One SQLite file, held exclusively while the object lives.
#include <map>
#include <variant>

#include "Script/Game.h"

struct sqlite3;
struct sqlite3_stmt;

namespace Server {

// Says in one sentence what is wrong with the file and what can be done.
struct DatabaseError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The text of a statement. Only a literal converts to it, so values can reach SQL only as bound parameters.
struct Sql {
    consteval Sql(const char* literal) : text(literal) {}
    const char* text;
};

// All methods throw DatabaseError.
class Database {
public:
    using Value = std::variant<int64_t, std::string, Bytes>;  // NULL reads as 0
    struct Row {
        int64_t Int(size_t column) const { return std::get<int64_t>(values.at(column)); }
        const std::string& Text(size_t column) const { return std::get<std::string>(values.at(column)); }
        const Bytes& Blob(size_t column) const { return std::get<Bytes>(values.at(column)); }
        std::vector<Value> values;
    };

    explicit Database(const std::filesystem::path& file);  // an empty path keeps the database in memory
    Database(const Database&) = delete;
    ~Database();

    // Runs one statement with a parameter for each "?" and returns its rows.
    std::vector<Row> Run(Sql sql, std::initializer_list<Value> parameters = {});
    // The first column of the first row; none without rows.
    std::optional<int64_t> Number(Sql sql, std::initializer_list<Value> parameters = {});
    void RollBack() noexcept;  // does nothing outside a transaction
    const std::string& Name() const { return m_name; }
    DatabaseError Damaged() const;  // from then on, closing leaves the file as it is

private:
    sqlite3_stmt* Prepared(Sql sql);
    void Check(int result) const;

    std::string m_name;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> m_handle;
    std::map<const char*, sqlite3_stmt*> m_statements;  // by the address of their literal
};

}  // namespace Server
