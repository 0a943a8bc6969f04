#include "server/Store/Database.h"

#include <sqlite3.h>

namespace Server {
namespace {

int Bind(sqlite3_stmt* statement, int index, const Database::Value& value) {
    if (const auto* number = std::get_if<int64_t>(&value)) return sqlite3_bind_int64(statement, index, *number);
    if (const auto* text = std::get_if<std::string>(&value))
        return sqlite3_bind_text64(statement, index, text->data(), text->size(), SQLITE_STATIC, SQLITE_UTF8);
    const Bytes& blob = std::get<Bytes>(value);
    if (blob.empty()) return sqlite3_bind_zeroblob(statement, index, 0);  // a null pointer would bind NULL
    return sqlite3_bind_blob64(statement, index, blob.data(), blob.size(), SQLITE_STATIC);
}

Database::Value ReadColumn(sqlite3_stmt* statement, int column) {
    const int type = sqlite3_column_type(statement, column);
    if (type != SQLITE_TEXT && type != SQLITE_BLOB) return int64_t{sqlite3_column_int64(statement, column)};
    const auto* data = static_cast<const std::byte*>(sqlite3_column_blob(statement, column));
    Bytes bytes(data, data + sqlite3_column_bytes(statement, column));
    if (type == SQLITE_TEXT) return std::string(AsText(bytes));
    return bytes;
}

}  // namespace

Database::Database(const std::filesystem::path& file)
    : m_name(file.empty() ? ":memory:" : std::filesystem::absolute(file).string()),
      m_handle(nullptr, sqlite3_close_v2) {
    std::error_code ignored;  // opening the file reports it
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), ignored);
    sqlite3* handle = nullptr;
    const int result = sqlite3_open(m_name.c_str(), &handle);
    m_handle.reset(handle);
    Check(result);
    Check(sqlite3_exec(handle, "PRAGMA locking_mode=EXCLUSIVE; PRAGMA journal_mode=WAL; PRAGMA synchronous=FULL",
                       nullptr, nullptr, nullptr));
}

Database::~Database() {
    for (const auto& [text, statement] : m_statements) sqlite3_finalize(statement);
}

std::vector<Database::Row> Database::Run(Sql sql, std::initializer_list<Value> parameters) {
    sqlite3_stmt* statement = Prepared(sql);
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> resetAtEnd(statement, sqlite3_reset);
    sqlite3_clear_bindings(statement);
    int index = 0;
    for (const Value& parameter : parameters) Check(Bind(statement, ++index, parameter));

    std::vector<Row> rows;
    int result;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
        Row& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(statement); ++column)
            row.values.push_back(ReadColumn(statement, column));
    }
    Check(result);
    return rows;
}

std::optional<int64_t> Database::Number(Sql sql, std::initializer_list<Value> parameters) {
    const std::vector<Row> rows = Run(sql, parameters);
    return rows.empty() ? std::nullopt : std::optional(rows.front().Int(0));
}

void Database::RollBack() noexcept {
    if (!sqlite3_get_autocommit(m_handle.get())) sqlite3_exec(m_handle.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

DatabaseError Database::Damaged() const {
    // The file may be a sound copy, put back beside the log of another one. Closing would write that log into it.
    sqlite3_db_config(m_handle.get(), SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    return DatabaseError(
        Format("{0} is damaged. Move it away together with {0}-wal, then put a copy back or start with new accounts.",
               m_name));
}

sqlite3_stmt* Database::Prepared(Sql sql) {
    sqlite3_stmt*& statement = m_statements[sql.text];
    if (!statement) Check(sqlite3_prepare_v2(m_handle.get(), sql.text, -1, &statement, nullptr));
    return statement;
}

void Database::Check(int result) const {
    switch (result) {
    case SQLITE_OK:
    case SQLITE_DONE: return;
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
        throw DatabaseError(Format(
            "{0} is in use by another game or server. Stop that one, or name another folder with --data.", m_name));
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB: throw Damaged();
    default: throw DatabaseError(Format("{0} can't be used: {1}.", m_name, sqlite3_errmsg(m_handle.get())));
    }
}

}  // namespace Server
