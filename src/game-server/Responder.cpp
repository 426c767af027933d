/*
 * Turns a signed request into a reply. Reply checks the signature, finds the command in a table
 * and turns every failure into an error code; Run does the work inside one transaction. Run loads
 * the account of the session, answers a repeated request from the kept replies, or else lets the
 * command change the exchange and stores the account, the reply and then the copy. Saves and the
 * bundle are served by path, without a session.
 */
#include "game-server/Responder.h"

#include "engine/data/Text.h"
#include "engine/platform/Files.h"
#include "game-server/Commands.h"
#include "server-client/CallBase.h"
#include "server-client/CoreServerSettings.h"

#include <algorithm>

namespace Quendel::Server
{
struct Command
{
    std::string_view route;
    void (*run)(Exchange& call);
    // Run then fills `call.account` before the command starts. A command without a session that
    // changes records must fill it itself, since Run stores that account afterwards.
    bool needsSession;
    // Makes Run store the account, remember the reply and write the copy. Without it, whatever a
    // command does to `call.account` is lost when the call ends.
    bool changesRecords;
};

namespace
{
// clang-format off
constexpr Command commands[] = {
    // route                function            session  changes
    {"echo",                Echo,               false,   false},
    {"User/Register",       Register,           false,   true},
    {"User/Login",          Login,              false,   true},
    {"GameData/Refresh",    RefreshGameData,    true,    false},
    {"Save/SaveData",       SaveData,           true,    true},
    {"Save/LoadData",       LoadData,           true,    false},
    {"Progress/Set",        SetProgress,        true,    true},
    {"User/UsePremium",     UsePremium,         true,    true},
    {"User/ReturnPremium",  ReturnPremium,      true,    true},
    {"Buy/InGame",          BuyInGame,          true,    true},
    {"Buy/InApp",           BuyInApp,           true,    true},
    {"Spin/Launch",         LaunchSpin,         true,    true},
    {"Spin/LaunchForFree",  LaunchSpinForFree,  true,    true},
    {"Teacher/Exchange",    ExchangeTeacher,    true,    true},
    {"Quests/Claim",        ClaimQuest,         true,    true},
    {"User/UpdateUserInfo", UpdateUserInfo,     true,    true},
    {"User/UpdateNick",     UpdateNick,         true,    true},
    {"User/ChangeAvatar",   ChangeAvatar,       true,    true},
    {"User/CheckLink",      CheckLink,          true,    false},
    {"User/UpdateLink",     UpdateLink,         true,    true},
    {"User/UpdateToken",    [](Exchange&) {},   true,    false}, // this server sends no push messages

    // Of a game with belongings, such as the example.
    {"BuildingService/CreateMainBuilding",     CreateMainBuilding,      true, true},
    {"BuildingService/Create",                 CreateBuilding,          true, true},
    {"BuildingService/CreateInstantly",        CreateBuildingInstantly, true, true},
    {"BuildingService/LevelUp",                LevelUp,                 true, true},
    {"BuildingService/LevelUpInstantly",       LevelUpInstantly,        true, true},
    {"BuildingService/CancelLevelUp",          CancelLevelUp,           true, true},
    {"BuildingService/FinishLevelUp",          FinishLevelUp,           true, true},
    {"BuildingService/FinishLevelUpInstantly", FinishLevelUpInstantly,  true, true},
    {"BuildingService/Boost",                  Boost,                   true, true},
    {"BuildingService/Produce",                Produce,                 true, true},
    {"BuildingService/Collect",                Collect,                 true, true},
    {"InventoryService/Move",                  MoveItem,                true, true},
    {"InventoryService/Swap",                  SwapItems,               true, true},
    {"InventoryService/Remove",                RemoveItem,              true, true},
    {"Sales/Refresh",                          ReplyWithSales,          true, false},
    {"Sales/Purchase",                         PurchaseSale,            true, true},
};
// clang-format on

/// Reading JSON takes time by the square of its members, and no call has more than a few dozen.
bool HasFewMembers(const std::string& data)
{
    constexpr int most = 1000;
    // Commas inside strings count too, so the number of members may be overestimated but not
    // underestimated: 999 commas pass, 1000 don't.
    return std::ranges::count(data, ',') < most;
}

std::string NotEmpty(std::string secret)
{
    if (secret.empty())
        throw std::runtime_error("the game server needs a signing secret, or anybody could sign: set serverHash in "
                                 "settings/CoreServerSettings.json");
    return secret;
}

Account AccountOfSession(const Exchange& call)
{
    const std::string session = call.parameters.Find("session") ? call.Parameter("session") : "";
    if (const auto account = call.records.FindAccountOfSession(session))
        return *account;
    // A session that names an existing account was ended by a later login, which the game is told
    // apart from a session that is simply unknown.
    throw Refusal{
        call.records.HasEnded(session) ? ErrorCodes::ResultSessionAnotherDevice : ErrorCodes::ResultSessionNotFound};
}

/// What a reply says of the account must not undo, in the game, what has happened since.
std::string BroughtUpToDate(const std::string& earlier, const Exchange& call)
{
    // Used when a call is sent again. What the command gave, such as prizes or the spent amount,
    // stays as it was; the player and the quests are taken from the account as it is now.
    JsonValue reply = JsonValue::Parse(earlier);
    if (reply.Find("player"))
        reply["player"] = call.account.Player();
    if (const JsonValue* data = reply.Find("dynamicData"); data && data->Find("questGroups"))
    {
        JsonValue now = DynamicData(call, SentQuests::DecidedHere);
        // Replaces these two parts alone, so others, such as the sales, stay in `dynamicData`.
        for (const char* part : {"quests", "questGroups"})
            reply["dynamicData"][part] = now[part];
    }
    return reply.Dump();
}

/// The folders above a save are the beginnings of its account's id, without as many characters as the entry point has.
bool IsPathOfSave(const std::vector<std::string>& path)
{
    if (path.size() != 8 || !std::ranges::all_of(path, IsSafeName))
        return false;
    // With the entry point "xy" and the account "xyabcdef", the rest is "abcdef" and the folders
    // must be "a", "ab", "abc" and "abcd". The limit keeps `substr` from throwing when the id is
    // shorter than the entry point.
    const std::string rest = path[6].substr(std::min(path[0].size(), path[6].size()));
    for (size_t length = 1; length <= 4; ++length)
        if (path[1 + length] != rest.substr(0, length))
            return false;
    return path[1] == "user_data" || path[1] == "test_user_data";
}
} // namespace

std::string Refused(int errorCode)
{
    return JsonValue(JsonValue::Members{{"result", CallBase::RESULT_CALL_ERROR}, {"errorCode", errorCode}}).Dump();
}

// The members are set up in the order of their declaration, so an empty secret stops the start
// before any table is read or the database is opened.
Responder::Responder(const Files& files, std::string secret, uint64_t seed)
    : _secret(NotEmpty(std::move(secret))), _seed(seed), _tables(files), _records(files)
{}

std::string Responder::Reply(const Request& request, int now)
{
    try
    {
        // Comes before anything in the data is parsed.
        Require(CheckSignature(request.data, _secret, request.signature), ErrorCodes::BadSign);
        const Command* command = std::ranges::find(commands, request.command, &Command::route);
        Require(command != std::end(commands), ErrorCodes::NotImplemented);
        Require(HasFewMembers(request.data), ErrorCodes::BadParameters);
        std::string reply;
        // Run may be called twice if the database proves damaged; the assignment then replaces the
        // reply.
        _records.DespiteDamage([&] { reply = Run(*command, request, now); });
        return reply;
    }
    catch (const Refusal& refusal)
    {
        return Refused(refusal.errorCode);
    }
    catch (const JsonError&)
    {
        return Refused(ErrorCodes::BadParameters);
    }
    catch (const std::exception& error)
    {
        Complain(request.command + " failed: " + error.what());
        return Refused(ErrorCodes::UnexpectedException);
    }
}

std::string Responder::Run(const Command& command, const Request& request, int now)
{
    // Spans the whole call. A refusal or an error leaves this method before the commit.
    Database::Transaction transaction = _records.Begin();
    Exchange call{_tables, _records, now, _seed, JsonValue::Parse(request.data)};
    call.reply = JsonValue::Members{{"result", CallBase::RESULT_OK}, {"errorCode", ErrorCodes::None}};
    if (command.needsSession)
        call.account = AccountOfSession(call);

    // Known by its account, a call is the same one in a later session.
    const bool isRemembered = command.changesRecords && !request.idempotencyKey.empty();
    // For a call with a session the sender is the account, which must therefore be known by now.
    // Register and Login have none, so their signature stands for the sender.
    const std::string identity = Records::RequestIdentity(
        request.idempotencyKey, request.command, command.needsSession ? call.account.id : request.signature);
    // Returns without running the command or raising the revision, so a repeated purchase isn't
    // carried out twice.
    if (const auto earlier = isRemembered ? _records.FindReply(identity) : std::nullopt)
        return command.needsSession ? BroughtUpToDate(*earlier, call) : *earlier;
    command.run(call);

    const std::string reply = call.reply.Dump();
    if (command.changesRecords)
    {
        // Raised before storing, so that the database and the copy carry the same number, which
        // Restore compares.
        ++call.account.revision;
        _records.Keep(call.account);
    }
    // In the same transaction as the change itself: after a crash a repeated call finds both or
    // neither.
    if (isRemembered)
        _records.KeepReply(call.account.id, identity, reply);
    transaction.Commit();
    // The copy must follow the commit. If the server dies in between, the database has revision 8
    // and the copy 7, and the database wins. The other way round, a change that was never
    // committed would come back from the copy.
    if (command.changesRecords)
        _records.KeepCopy(call.account);
    return reply;
}

std::optional<std::string> Responder::StaticFile(const std::string& path)
{
    if (path == _tables.bundleName)
        return _tables.bundle;
    const std::vector<std::string> names = Split(path, '/');
    if (!IsPathOfSave(names))
        return std::nullopt;
    std::optional<std::string> save;
    // The path has been checked by now: the seventh part is the account's id and the eighth the
    // name of the save. No save under that name gives none.
    _records.DespiteDamage([&] { save = _records.FindSave(names[6], names[7]); });
    return save;
}
} // namespace Quendel::Server
