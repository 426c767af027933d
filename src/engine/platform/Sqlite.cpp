#include "engine/platform/Sqlite.h"

#include <sqlite3.h>

#include <algorithm>
#include <cerrno>

#include <unistd.h>

namespace Quendel
{
int Sqlite::Open(const std::string& path, int busyMilliseconds, sqlite3*& connection)
{
    if (const int result = sqlite3_open(path.c_str(), &connection); result != SQLITE_OK)
        return result;
    sqlite3_busy_timeout(connection, busyMilliseconds);
    // It leaves an empty journal beside the file. So whoever copies a campus over another replaces the journal too, and
    // what a killed game left in that is not played into the copy.
    const int result = sqlite3_exec(connection, "PRAGMA journal_mode = TRUNCATE", nullptr, nullptr, nullptr);
    return result == SQLITE_BUSY ? SQLITE_OK : result; // another program has it open, with the journal it had before
}

bool Sqlite::IsDamage(int result, const std::string& path)
{
    const auto isProtected = [&](const char* ending) {
        return access((path + ending).c_str(), W_OK) != 0 && errno != ENOENT;
    };
    // A wrong byte in the file's header or its schema gives one of the last two.
    return result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR ||
        (result == SQLITE_READONLY && std::ranges::none_of(endings, isProtected));
}
} // namespace Quendel
