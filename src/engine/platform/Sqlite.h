#pragma once

#include <string>

struct sqlite3;

/// What all databases of the game have in common.
namespace Quendel::Sqlite
{
/// A database is one file, and has others beside it at times, whose names only end differently.
inline constexpr const char* endings[] = {"", "-journal", "-wal", "-shm"};

/// Creates the file if it is missing. Returns SQLite's result code; after a failure, too, close the connection.
int Open(const std::string& path, int busyMilliseconds, sqlite3*& connection);

/// The file is no database any more. Otherwise the fault may pass, like a full disk.
bool IsDamage(int result, const std::string& path);
} // namespace Quendel::Sqlite
