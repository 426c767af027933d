#pragma once

#include "engine/platform/Files.h"
#include "game-server/Account.h"
#include "game-server/Database.h"

#include <functional>

namespace Quendel::Server
{
/// How a secret is kept: good for recognising it, and for nothing else.
std::string Fingerprint(std::string_view secret);

/// It names its account, so that one which a later login has ended is known from one that never was.
std::string NewSession(const std::string& account);

/// To standard error: the game's log belongs to its main thread.
void Complain(const std::string& line);

/// All that the server remembers, in server/ among the saved files. They hold no session, install id or receipt in the
/// clear.
///
/// Each account also has a copy of its own beside the database, and comes back from that if the database is lost,
/// damaged or behind, with the receipts that it has used. The rest can be missed: the game has its own save.
class Records
{
public:
    explicit Records(const Files& files);

    /// If the work finds the database damaged, that is set aside, and the work is done again with a new one.
    void DespiteDamage(const std::function<void()>& work);
    Database::Transaction Begin() { return Database::Transaction(*_database); }

    /// One that is damaged comes from its copy.
    std::optional<Account> FindAccount(const std::string& id);
    std::optional<Account> FindAccountOfSession(const std::string& session);
    /// Of a session that is no account's any more: a later login has ended it.
    bool HasEnded(const std::string& session);
    void Keep(const Account& account);
    /// After the commit. A failure is only complained of, since the database has the account.
    void KeepCopy(const Account& account) const;
    /// Upper and lower case count as the same.
    bool IsNickUsed(const std::string& nick);

    std::optional<std::string> FindSave(const std::string& account, const std::string& name);
    void KeepSave(const std::string& account, const std::string& name, const std::string& body);
    int64_t CountSaves(const std::string& account);

    /// What only one account can have.
    enum class Unique
    {
        Receipt,
        SocialId,
    };
    std::optional<std::string> FindOwner(Unique kind, const std::string& value);
    void KeepOwner(Unique kind, const std::string& value, const std::string& account);

    static std::string RequestIdentity(const std::string& key, const std::string& command, const std::string& sender);
    /// The reply that a request got before. `request` is a text that only its sender knows.
    std::optional<std::string> FindReply(const std::string& request);
    /// Only the latest of each account are kept: a call is sent again within minutes or at the next start, or never.
    void KeepReply(const std::string& account, const std::string& request, const std::string& reply);
    void ForgetReply(const std::string& request);

    /// 1, 2, 3 … over the whole life of the file.
    int64_t NextDraw();

private:
    void Open();
    void Restore(Account copy);
    std::optional<std::string> FindState(const std::string& id);
    void KeepOwnerOfFingerprint(Unique kind, const std::string& fingerprint, const std::string& account);

    const Files _files;
    std::optional<Database> _database; // none after an opening that failed
};
} // namespace Quendel::Server
