/*
 * Keeps accounts, saves, owners of receipts and social ids, earlier replies and a draw counter in
 * an SQLite database, with a checksummed copy of each account in a file. Work goes through
 * DespiteDamage, which opens the database when there is none and replaces a damaged one. Each
 * opening creates missing tables and compares the copies with the database by revision, so an
 * account that is absent or behind is brought back. Values that must stay secret are looked up by
 * their fingerprint, and replies are enciphered.
 */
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

// Run at each opening, hence IF NOT EXISTS. The REPLACE statements below give their values by
// position, so the order of columns matters. NOCASE makes the nick lookup ignore case, and
// `number` grows with each reply, which gives KeepReply its order of age.
constexpr const char* schema[] = {
    "CREATE TABLE IF NOT EXISTS accounts (id TEXT PRIMARY KEY, session TEXT, nick TEXT COLLATE NOCASE, state TEXT)",
    "CREATE INDEX IF NOT EXISTS accountsBySession ON accounts (session)",
    "CREATE TABLE IF NOT EXISTS saves (account TEXT, name TEXT, body TEXT, PRIMARY KEY (account, name))",
    "CREATE TABLE IF NOT EXISTS owners (thing TEXT PRIMARY KEY, account TEXT)",
    "CREATE TABLE IF NOT EXISTS answers (number INTEGER PRIMARY KEY, account TEXT, request TEXT UNIQUE, reply TEXT)",
    "CREATE INDEX IF NOT EXISTS answersByAccount ON answers (account, number)",
    "CREATE TABLE IF NOT EXISTS counters (name TEXT PRIMARY KEY, value INTEGER)",
};
// An MD5 has 16 bytes, which are 32 hexadecimal characters.
constexpr size_t checksumLength = 32;
// In hexadecimal these are 48 characters. The account's id starts right behind them, and HasEnded
// relies on that.
constexpr size_t sessionBytes = 24;
constexpr std::string_view keptReplies = "1000";

/// With a checksum in front, since SQLite doesn't notice a wrong byte inside a value.
std::string AccountText(const Account& account)
{
    const std::string json = ToJson(account);
    return Crypto::Md5Hex(json) + json;
}

/// None if it is damaged.
std::optional<Account> ReadAccount(const std::string& state)
{
    // The limit keeps `substr` from throwing on a text shorter than a checksum. Such a text, the
    // empty one included, can't start with 32 characters and so counts as damaged.
    const std::string json = state.substr(std::min(checksumLength, state.size()));
    if (!state.starts_with(Crypto::Md5Hex(json)))
        return std::nullopt;
    Account account;
    FromJson(json, account);
    return account;
}

std::optional<Account> ReadCopy(const Files& files, const std::string& id)
{
    const std::string name = copiesFolder + id + copyEnding;
    // Open reads every copy in turn, so one that can't be read must not stop the others or the
    // opening.
    try
    {
        if (const auto copy = ReadAccount(files.ReadSaved(name).value_or("")))
            return copy;
        Complain(name + " is missing or damaged");
    }
    catch (const std::exception& error)
    {
        Complain(name + " is passed over: " + error.what());
    }
    return std::nullopt;
}

// Both kinds share one table. The word in front keeps a receipt and a social id of the same text
// apart.
std::string Thing(Records::Unique kind, const std::string& fingerprint)
{
    return (kind == Records::Unique::Receipt ? "receipt " : "social ") + fingerprint;
}

/// A login's reply holds the session, so replies are enciphered under a key that only their request gives.
struct ReplyKey
{
    // The same request gives the same key and iv each time, so nothing about them has to be
    // stored. The words in front make both differ from the request's plain fingerprint, which
    // stands in the table beside the reply.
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

std::string NewSession(const std::string& account)
{
    return Crypto::ToHex(Crypto::RandomBytes(sessionBytes)) + account;
}

void Complain(const std::string& line)
{
    std::cerr << "#Server# " + line + "\n";
}

Records::Records(const Files& files) : _files(files)
{
    DespiteDamage([] {}); // which opens the database
}

// The work can run twice, so it must start afresh each time and assign its results rather than add
// to them. Errors other than damage go to the caller, and so does a failure in the second attempt.
void Records::DespiteDamage(const std::function<void()>& work)
{
    try
    {
        // An opening that failed leaves no database behind, so the next call tries again here.
        if (!_database)
            Open();
        work();
    }
    catch (const DatabaseError& error)
    {
        if (!error.isDamaged)
            throw;
        // Closes the file before it is set aside.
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
        // Local to the `try`, so it has ended before the handler below destroys the database that
        // it refers to.
        Database::Transaction transaction = Begin();
        for (const char* statement : schema)
            _database->Run(statement);
        // The file's name without its ending is the account's id, as KeepCopy wrote it.
        for (const auto& file : std::filesystem::directory_iterator(_files.SavedPath(copiesFolder)))
            if (file.path().extension() == copyEnding)
                if (const auto copy = ReadCopy(_files, file.path().stem()))
                    Restore(*copy);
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
    const std::optional<Account> kept = ReadAccount(FindState(copy.id).value_or(""));
    // With revision 7 in the database, a copy of revision 7 or less changes nothing, and one of 8
    // replaces the account. A damaged or absent account gives way to any copy.
    if (kept && kept->revision >= copy.revision)
        return;
    if (!_database->Run("SELECT 1 FROM saves WHERE account = ?", {copy.id})) // the saves have no copy
        copy.dataSaveTime = 0;
    else if (kept)
    {
        // The saves in the database go with the kept account rather than the copy, so the time and
        // session of the last save are taken from there.
        copy.dataSaveTime = kept->dataSaveTime;
        copy.dataSaveSession = kept->dataSaveSession;
    }
    Keep(copy);
    for (const auto& [network, socialId] : copy.socialIds)
        KeepOwner(Unique::SocialId, socialId, copy.id);
    // The account holds these as fingerprints already; KeepOwner would hash them a second time and
    // they would never be found. Thanks to this, a receipt used before the loss still has its
    // owner in a new database.
    for (const std::string& hash : copy.receiptHashes)
        KeepOwnerOfFingerprint(Unique::Receipt, hash, copy.id);
}

std::optional<std::string> Records::FindState(const std::string& id)
{
    return _database->Run("SELECT state FROM accounts WHERE id = ?", {id});
}

std::optional<Account> Records::FindAccount(const std::string& id)
{
    // An unknown id isn't looked for among the copies, since Open has already brought those in.
    // Only a failed checksum leads to the copy, which may be a little older.
    const auto state = FindState(id);
    if (!state)
        return std::nullopt;
    if (const auto account = ReadAccount(*state))
        return account;
    Complain("the account " + id + " does not match its checksum");
    return ReadCopy(_files, id);
}

std::optional<Account> Records::FindAccountOfSession(const std::string& session)
{
    const auto id = _database->Run("SELECT id FROM accounts WHERE session = ?", {Fingerprint(session)});
    return id ? FindAccount(*id) : std::nullopt;
}

// Meant for a session that FindAccountOfSession did not find. It looks up the id behind the first
// 48 characters and doesn't compare the rest.
bool Records::HasEnded(const std::string& session)
{
    return session.size() > 2 * sessionBytes && FindState(session.substr(2 * sessionBytes));
}

void Records::Keep(const Account& account)
{
    // Replaces the whole row. An account has one session hash, so a new one makes the former
    // session impossible to find.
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

int64_t Records::CountSaves(const std::string& account)
{
    return ParseInteger(_database->Run("SELECT COUNT(*) FROM saves WHERE account = ?", {account}).value()).value();
}

std::optional<std::string> Records::FindOwner(Unique kind, const std::string& value)
{
    return _database->Run("SELECT account FROM owners WHERE thing = ?", {Thing(kind, Fingerprint(value))});
}

void Records::KeepOwner(Unique kind, const std::string& value, const std::string& account)
{
    KeepOwnerOfFingerprint(kind, Fingerprint(value), account);
}

void Records::KeepOwnerOfFingerprint(Unique kind, const std::string& fingerprint, const std::string& account)
{
    _database->Run("REPLACE INTO owners VALUES (?, ?)", {Thing(kind, fingerprint), account});
}

// The same key with another command or another sender is another request. Whoever looks up a reply
// must build this text exactly as it was when the reply was kept.
std::string Records::RequestIdentity(const std::string& key, const std::string& command, const std::string& sender)
{
    return key + " " + command + " " + sender;
}

std::optional<std::string> Records::FindReply(const std::string& request)
{
    const auto kept = _database->Run("SELECT reply FROM answers WHERE request = ?", {Fingerprint(request)});
    if (!kept)
        return std::nullopt;
    const ReplyKey secret(request);
    return Crypto::DecryptAes(Crypto::FromBase64(*kept).value(), secret.key, secret.iv).value();
}

void Records::KeepReply(const std::string& account, const std::string& request, const std::string& reply)
{
    const ReplyKey secret(request);
    // A plain INSERT: a second reply to the same request breaks the UNIQUE rule, so FindReply must
    // be asked first.
    _database->Run("INSERT INTO answers (account, request, reply) VALUES (?, ?, ?)",
        {account, Fingerprint(request), Crypto::ToBase64(Crypto::EncryptAes(reply, secret.key, secret.iv))});
    // Skips the newest 1000 of the account and deletes the rest; LIMIT -1 means no limit. With
    // 1001 replies, the oldest one goes.
    _database->Run("DELETE FROM answers WHERE number IN "
                   "(SELECT number FROM answers WHERE account = ? ORDER BY number DESC LIMIT -1 OFFSET ?)",
        {account, keptReplies});
}

void Records::ForgetReply(const std::string& request)
{
    _database->Run("DELETE FROM answers WHERE request = ?", {Fingerprint(request)});
}

int64_t Records::NextDraw()
{
    // The first draw inserts 1. Each later one meets the existing row, adds one and returns the
    // new value, in a single statement.
    const auto count = _database->Run(
        "INSERT INTO counters VALUES ('draws', 1) ON CONFLICT DO UPDATE SET value = value + 1 RETURNING value");
    return ParseInteger(count.value()).value();
}
} // namespace Quendel::Server
