/*
 * Wraps one SQLite connection. Run prepares, binds, steps once and finalizes a statement, and
 * Check turns a result other than OK, ROW or DONE into a DatabaseError. A Transaction brackets
 * several Runs on that connection and rolls back in its destructor unless COMMIT has ended it.
 */
#include "game-server/Database.h"

#include "engine/platform/Sqlite.h"

#include <sqlite3.h>

namespace Quendel::Server
{
constexpr int busyMilliseconds = 5000; // a server of its own may use the same folder

Database::Database(const std::string& path) : _path(path), _connection(nullptr, sqlite3_close)
{
    sqlite3* opened = nullptr;
    const int result = Sqlite::Open(path, busyMilliseconds, opened);
    // Owned before Check, so that a failed open still closes its handle and Check can read the
    // message from it.
    _connection.reset(opened);
    Check(result);
    Run("PRAGMA synchronous = FULL");
}

std::optional<std::string> Database::Run(const char* statement, std::initializer_list<std::string_view> arguments)
{
    sqlite3_stmt* prepared = nullptr;
    Check(sqlite3_prepare_v2(_connection.get(), statement, -1, &prepared, nullptr));
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> finalize(prepared, sqlite3_finalize);

    int place = 0;
    for (const std::string_view text : arguments)
        Check(sqlite3_bind_text64(
            prepared, ++place, text.empty() ? "" : text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8));

    const int result = sqlite3_step(prepared);
    Check(result);
    if (result != SQLITE_ROW)
        return std::nullopt;
    // A NULL value gives a null pointer and so an empty text; nullopt means that there was no row.
    const auto* value = static_cast<const char*>(sqlite3_column_blob(prepared, 0));
    return value ? std::string(value, static_cast<size_t>(sqlite3_column_bytes(prepared, 0))) : "";
}

void Database::Check(int result) const
{
    if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE)
        return;
    throw DatabaseError(_path + ": " + sqlite3_errmsg(_connection.get()), Sqlite::IsDamage(result, _path));
}

Database::Transaction::Transaction(Database& database) : _database(database)
{
    database.Run("BEGIN IMMEDIATE");
}

Database::Transaction::~Transaction()
{
    // Autocommit is off while a transaction is open, so after COMMIT this does nothing.
    if (sqlite3* connection = _database._connection.get(); !sqlite3_get_autocommit(connection))
        sqlite3_exec(connection, "ROLLBACK", nullptr, nullptr, nullptr);
}
} // namespace Quendel::Server
