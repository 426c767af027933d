#pragma once

#include <initializer_list>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

struct sqlite3;

namespace Quendel::Server
{
struct DatabaseError : std::runtime_error
{
    DatabaseError(const std::string& message, bool isDamaged) : std::runtime_error(message), isDamaged(isDamaged) {}

    bool isDamaged; // as Sqlite::IsDamage says
};

/// An SQLite file, for one thread at a time. Whatever fails throws a DatabaseError.
class Database
{
public:
    /// Creates the file if it is missing.
    explicit Database(const std::string& path);

    /// Runs one statement, with an argument for each "?". Returns the first value of its first row, if it has one.
    std::optional<std::string> Run(const char* statement, std::initializer_list<std::string_view> arguments = {});

    /// All that happens between its making and Commit is on the disk afterwards; without Commit, none of it.
    class Transaction
    {
    public:
        explicit Transaction(Database& database);
        Transaction(const Transaction&) = delete;
        ~Transaction();

        void Commit() { _database.Run("COMMIT"); }

    private:
        Database& _database;
    };

private:
    void Check(int result) const;

    std::string _path;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> _connection;
};
} // namespace Quendel::Server
