#pragma once

#include "game-server/Records.h"
#include "game-server/Tables.h"
#include "server-client/ErrorCodes.h"

namespace Quendel::Server
{
/// Thrown to end a command with an error code. Whatever it had changed is undone.
struct Refusal
{
    int errorCode;
};

inline void Require(bool condition, int errorCode)
{
    if (!condition)
        throw Refusal{errorCode};
}

/// The row of that id, or a refusal.
template <class Row>
const Row& RequireRow(const Table<Row>& table, const std::string& id, int errorCode)
{
    const Row* row = table.Find(id);
    Require(row != nullptr, errorCode);
    return *row;
}

/// Up to 64 letters, digits, "_", "-" and ".", without "..": nothing that could be a path.
bool IsSafeName(std::string_view name);

/// One call, as its command sees it. The account is kept afterwards, together with the reply.
struct Exchange
{
    const Tables& tables;
    Records& records;
    int now;
    uint64_t seed;
    JsonValue parameters;

    /// That of the session, never one that the parameters name. Registering and logging in set it themselves.
    Account account;
    JsonValue reply;

    /// One that is missing or of another type refuses the call.
    template <class T = std::string>
    T Parameter(std::string_view key) const
    {
        const JsonValue* json = parameters.Find(key);
        Require(json && !json->IsNull(), ErrorCodes::BadParameters);
        T value{};
        FromJsonValue(*json, value);
        return value;
    }

    /// A parameter that must be a safe name.
    std::string Name(std::string_view key) const;
    /// A parameter that must be a text of 1 to 256 bytes.
    std::string ShortText(std::string_view key) const;

    /// A parameter that must be an int, written as a text.
    int NumberInText(std::string_view key) const;
    /// A game whose players have none doesn't know the command.
    Belongings& OwnBelongings();

    /// After a clock that was wrong, this also brings each free spin back to within its interval.
    void ReplyWithPlayer();
};
} // namespace Quendel::Server
