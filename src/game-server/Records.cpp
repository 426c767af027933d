#include "game-server/Records.h"

#include "engine/data/Crypto.h"
#include "engine/data/Text.h"

#include <filesystem>
#include <iostream>

namespace Quendel::Server
{
namespace
{
const std::string databaseName = "server/records.sqlite";
const std::string copiesFolder = "server/accounts/";
const std::string copyEnding = ".account";

constexpr const char* schema[] = {
    "CREATE TABLE IF NOT EXISTS accounts (id TEXT PRIMARY KEY, session TEXT, nick TEXT COLLATE NOCASE, state TEXT)",
    "CREATE INDEX IF NOT EXISTS accountsBySession ON accounts (session)",
    "CREATE TABLE IF NOT EXISTS saves (account TEXT, name TEXT, body TEXT, PRIMARY KEY (account, name))",
    "CREATE TABLE IF NOT EXISTS owners (thing TEXT PRIMARY KEY, account TEXT)",
    "CREATE TABLE IF NOT EXISTS replies (number INTEGER PRIMARY KEY, request TEXT UNIQUE, reply TEXT)",
    "CREATE TABLE IF NOT EXISTS counters (name TEXT PRIMARY KEY, value INTEGER)",
};
constexpr size_t checksumLength = 32;
constexpr std::string_view keptReplies = "1000";

/// With a checksum in front, since SQLite doesn't notice a wrong byte inside a value.
std::string AccountText(const Account& account)
{
    const std::string json = ToJson(account);
    return Crypto::Md5Hex(json) + json;
}

std::optional<Account> ReadAccount(const std::optional<std::string>& state)
{
    if (!state)
        return std::nullopt;
    const std::string json = state->substr(std::min(checksumLength, state->size()));
    if (!state->starts_with(Crypto::Md5Hex(json)))
        throw DatabaseError("an account does not match its checksum", true);
    Account account;
    FromJson(json, account);
    return account;
}

std::vector<Account> ReadCopies(const Files& files)
{
    std::vector<Account> copies;
    for (const auto& file : std::filesystem::directory_iterator(files.SavedPath(copiesFolder)))
    {
        const std::string name = copiesFolder + file.path().filename().string();
        try
        {
            if (name.ends_with(copyEnding))
                copies.push_back(ReadAccount(files.ReadSaved(name)).value());
        }
        catch (const std::exception& error)
        {
            Complain(name + " is passed over: " + error.what());
        }
    }
    return copies;
}

std::string Thing(Records::Unique kind, const std::string& value)
{
    return (kind == Records::Unique::Receipt ? "receipt " : "social ") + Fingerprint(value);
}

/// A login's reply holds the session, so replies are enciphered under a key that only their request gives.
struct ReplyKey
{
    explicit ReplyKey(const std::string& request)
        : key(Crypto::Sha256("key " + request)), iv(Crypto::Sha256("iv " + request).substr(0, 16))
    {}

    std::string key;
    std::string iv;
};
} // namespace

std::string Fingerprint(std::string_view secret)
{
    return Crypto::ToHex(Crypto::Sha256(secret));
}

void Complain(const std::string& line)
{
    std::cerr << "#Server# " + line + "\n";
}

Records::Records(const Files& files) : _files(files)
{
    DespiteDamage([] {}); // which opens the database
}

void Records::DespiteDamage(const std::function<void()>& work)
{
    try
    {
        if (!_database)
            Open();
        work();
    }
    catch (const DatabaseError& error)
    {
        if (!error.isDamaged)
            throw;
        _database.reset();
        Complain(std::string(error.what()) + "; it is now " + _files.SetAside(databaseName));
        Open();
        work();
    }
}

void Records::Open()
{
    try
    {
        _database.emplace(_files.SavedPath(databaseName));
        Database::Transaction transaction = Begin();
        for (const char* statement : schema)
            _database->Run(statement);
        for (const Account& copy : ReadCopies(_files))
            Restore(copy);
        transaction.Commit();
    }
    catch (...)
    {
        _database.reset();
        throw;
    }
}

void Records::Restore(Account copy)
{
    const std::optional<Account> kept = FindAccount(copy.id);
    if (kept && kept->revision >= copy.revision)
        return;
    copy.dataSaveTime = kept ? kept->dataSaveTime : 0; // the saves have no copy
    Keep(copy);
    for (const auto& [network, socialId] : copy.socialIds)
        KeepOwner(Unique::SocialId, socialId, copy.id);
}

std::optional<Account> Records::FindAccount(const std::string& id)
{
    return ReadAccount(_database->Run("SELECT state FROM accounts WHERE id = ?", {id}));
}

std::optional<Account> Records::FindAccountOfSession(const std::string& session)
{
    return ReadAccount(_database->Run("SELECT state FROM accounts WHERE session = ?", {Fingerprint(session)}));
}

void Records::Keep(const Account& account)
{
    _database->Run("REPLACE INTO accounts VALUES (?, ?, ?, ?)",
        {account.id, account.sessionHash, account.nick, AccountText(account)});
}

void Records::KeepCopy(const Account& account) const
{
    try
    {
        _files.WriteSaved(copiesFolder + account.id + copyEnding, AccountText(account));
    }
    catch (const std::exception& error)
    {
        Complain(std::string("an account has no copy: ") + error.what());
    }
}

bool Records::IsNickUsed(const std::string& nick)
{
    return _database->Run("SELECT 1 FROM accounts WHERE nick = ?", {nick}).has_value();
}

std::optional<std::string> Records::FindSave(const std::string& account, const std::string& name)
{
    return _database->Run("SELECT body FROM saves WHERE account = ? AND name = ?", {account, name});
}

void Records::KeepSave(const std::string& account, const std::string& name, const std::string& body)
{
    _database->Run("REPLACE INTO saves VALUES (?, ?, ?)", {account, name, body});
}

std::optional<std::string> Records::FindOwner(Unique kind, const std::string& value)
{
    return _database->Run("SELECT account FROM owners WHERE thing = ?", {Thing(kind, value)});
}

void Records::KeepOwner(Unique kind, const std::string& value, const std::string& account)
{
    _database->Run("REPLACE INTO owners VALUES (?, ?)", {Thing(kind, value), account});
}

std::optional<std::string> Records::FindReply(const std::string& request)
{
    const auto kept = _database->Run("SELECT reply FROM replies WHERE request = ?", {Fingerprint(request)});
    if (!kept)
        return std::nullopt;
    const ReplyKey secret(request);
    return Crypto::DecryptAes(Crypto::FromBase64(*kept).value(), secret.key, secret.iv).value();
}

void Records::KeepReply(const std::string& request, const std::string& reply)
{
    const ReplyKey secret(request);
    _database->Run("INSERT INTO replies (request, reply) VALUES (?, ?)",
        {Fingerprint(request), Crypto::ToBase64(Crypto::EncryptAes(reply, secret.key, secret.iv))});
    _database->Run("DELETE FROM replies WHERE number <= last_insert_rowid() - ?", {keptReplies});
}

int64_t Records::NextDraw()
{
    const auto count = _database->Run(
        "INSERT INTO counters VALUES ('draws', 1) ON CONFLICT DO UPDATE SET value = value + 1 RETURNING value");
    return ParseInteger(count.value()).value();
}
} // namespace Quendel::Server
