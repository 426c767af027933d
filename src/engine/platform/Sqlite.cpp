#include "engine/platform/Sqlite.h"

#include <sqlite3.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>

#include <unistd.h>

namespace Quendel
{
namespace
{
/// Earlier games kept a "-wal", and the file says so. Beside any other it belongs to a campus that this one was copied
/// over. (Reading through another handle would end the locks that this process has on the file.)
void RemoveForeignJournal(sqlite3* connection, const std::string& path)
{
    constexpr int kindOfJournalAt = 18;
    constexpr char noWal = 1;
    sqlite3_file* file = nullptr;
    char kind = 0;
    if (sqlite3_file_control(connection, "main", SQLITE_FCNTL_FILE_POINTER, &file) == SQLITE_OK && file->pMethods &&
        file->pMethods->xRead(file, &kind, 1, kindOfJournalAt) == SQLITE_OK && kind == noWal)
        std::remove((path + "-wal").c_str());
}
} // namespace

int Sqlite::Open(const std::string& path, int busyMilliseconds, sqlite3*& connection)
{
    if (const int result = sqlite3_open(path.c_str(), &connection); result != SQLITE_OK)
        return result;
    RemoveForeignJournal(connection, path);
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
