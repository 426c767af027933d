#pragma once

#include "game-server/Account.h"
#include "game-server/Database.h"

namespace Quendel::Server
{
/// How a secret is kept: good for recognising it, and for nothing else.
std::string Fingerprint(std::string_view secret);

/// All that the server remembers. Its file holds no session, install id or receipt in the clear.
class Records
{
public:
    explicit Records(const std::string& path);

    Database::Transaction Begin() { return Database::Transaction(_database); }

    std::optional<Account> FindAccount(const std::string& id);
    std::optional<Account> FindAccountOfSession(const std::string& session);
    void Keep(const Account& account);
    /// Upper and lower case count as the same.
    bool IsNickUsed(const std::string& nick);

    std::optional<std::string> FindSave(const std::string& account, const std::string& name);
    void KeepSave(const std::string& account, const std::string& name, const std::string& body);

    /// What only one account can have.
    enum class Unique
    {
        Receipt,
        SocialId,
    };
    std::optional<std::string> FindOwner(Unique kind, const std::string& value);
    void KeepOwner(Unique kind, const std::string& value, const std::string& account);

    /// The reply that a request got before. `request` is a text that only its sender knows.
    std::optional<std::string> FindReply(const std::string& request);
    /// Only the latest are kept: a call is sent again within minutes, or never.
    void KeepReply(const std::string& request, const std::string& reply);

    /// 1, 2, 3 … over the whole life of the file.
    int64_t NextDraw();

private:
    Database _database;
};
} // namespace Quendel::Server
