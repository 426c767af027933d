/*
 * Registers players, logs them in, and changes their nick, avatar and social links. Register and
 * Login first settle which account the call is for, where OwnAccount compares the install id with
 * the stored hash. OpenSession then fills in what the account lacks, replaces the session and
 * writes the reply. The other commands work on the account that the call already has.
 */
#include "engine/data/Crypto.h"
#include "engine/data/Letters.h"
#include "engine/data/Text.h"
#include "game-server/Commands.h"

#include <algorithm>

namespace Quendel::Server
{
namespace
{
constexpr size_t newIdLength = 20;
constexpr int shortestNick = 5;
constexpr int longestNick = 12;

void RequireCurrentVersion(const Exchange& call)
{
    Require(call.Parameter<float>("version") >= call.tables.config.required_version,
        ErrorCodes::ClientVersionRequireUpdate);
}

/// The id follows from the install id, so a game that has lost it, or never heard it, gets the same account again.
std::string IdOfDevice(const Exchange& call)
{
    // The words in front keep the id apart from the install hash, which is the fingerprint of the
    // install id alone. Without them the id would be the first 20 characters of that hash.
    return Fingerprint("account of " + call.ShortText("IDFV")).substr(0, newIdLength);
}

/// The account of that id, which starts anew if there is none. Only the device that began it gets it.
Account OwnAccount(const Exchange& call, const std::string& id)
{
    const std::string installHash = Fingerprint(call.ShortText("IDFV"));
    const std::optional<Account> account = call.records.FindAccount(id);
    // An id without an account passes, and gets a new one below.
    Require(!account || Crypto::SameSecret(account->installHash, installHash), ErrorCodes::UnableToLoadUser);
    return account.value_or(Account{.id = id, .installHash = installHash, .firstSession = call.now});
}

/// Ends the session before it.
void OpenSession(Exchange& call)
{
    Account& account = call.account;
    // Only resources without an entry get their initial amount. One added to the tables later thus
    // reaches old accounts at their next login, while one that stands at 0 isn't filled up again.
    for (const auto& [id, resource] : call.tables.resources)
        if (!account.resources.contains(id))
            account.Credit(id, resource.initial);
    if (!account.belongings)
        account.belongings = call.tables.newPlayer;
    // Needs the time of the session before, so it must come before lastSession is set to now.
    if (account.belongings)
        account.belongings->MoveBackTo(call.now, account.lastSession);
    const std::string session = NewSession(account.id);
    // The account keeps the fingerprint, and the session itself goes out in the reply. There is
    // room for one hash, so writing it is what ends the earlier session.
    account.sessionHash = Fingerprint(session);
    account.lastSession = call.now;

    call.reply["session"] = session;
    // Raised before it is sent, so the number includes this session.
    call.reply["session_number"] = ++account.sessions;
    call.reply["time_reference"] = call.now;
    call.reply["gameDataBundle"] =
        JsonValue::Members{{"bundleName", call.tables.bundleName}, {"crc", call.tables.bundleCrc}};
    call.ReplyWithPlayer();
    call.reply["dynamicData"] = DynamicData(call, SentQuests::All);
    if (account.belongings)
    {
        // Has to follow the assignment of dynamicData, which would overwrite what is added here.
        account.belongings->AddTo(call.reply["dynamicData"], account.id);
        ReplyWithSales(call);
    }
    ReplyWithProgress(call);
}

/// In the player's own time zone.
int64_t DayOf(int time, const Exchange& call)
{
    // With a difference of 2 hours, the time 84600 (23:30 UTC) becomes 91800 and falls on day 1,
    // though in UTC it is still day 0. The 64-bit factor keeps the sum from overflowing an int.
    return (time + int64_t{3600} * call.Parameter<int>("time_zone_diff")) / 86400;
}

bool IsValidNick(const std::string& nick)
{
    // The byte is taken as unsigned, because where char is signed, the bytes of letters beyond
    // ASCII would be negative and count as controls.
    const bool hasControls = std::ranges::any_of(nick, [](unsigned char byte) { return byte < ' ' || byte == 0x7f; });
    const int length = CountUtf16Units(nick);
    // Both limits are included. A character outside the basic plane, such as most emoji, counts as
    // two units. The name for the unnamed is refused, since UpdateNick takes it as the sign that
    // no nick was chosen yet.
    return length >= shortestNick && length <= longestNick && !hasControls && !Trim(nick).empty() &&
        !EqualIgnoringCase(nick, Account::unnamed);
}

/// None if nobody has linked it; a refusal if another account has.
std::optional<std::string> LinkedAccount(Exchange& call, const std::string& socialId)
{
    const auto owner = call.records.FindOwner(Records::Unique::SocialId, socialId);
    Require(!owner || owner == call.account.id, ErrorCodes::SocialNetworkLinkAlreadyExists);
    return owner;
}

void Link(Exchange& call, const std::string& socialId)
{
    // The link is kept twice: the records lead from the social id to the account, and the account
    // lists its id for each network.
    call.records.KeepOwner(Records::Unique::SocialId, socialId, call.account.id);
    call.account.socialIds[call.Name("socialNetwork")] = socialId;
}
} // namespace

void Register(Exchange& call)
{
    RequireCurrentVersion(call);
    call.account = OwnAccount(call, IdOfDevice(call));
    // A social id that already has an owner is passed over, so the registration still succeeds.
    // LinkedAccount would refuse the call here.
    if (call.parameters.Find("socialNetworkId"))
        if (const std::string id = call.ShortText("socialNetworkId");
            !call.records.FindOwner(Records::Unique::SocialId, id))
            Link(call, id);
    OpenSession(call);
}

void Login(Exchange& call)
{
    RequireCurrentVersion(call);
    const std::string id = call.Parameter("id_user"), ownId = IdOfDevice(call);
    // If the device's own id is X, then X-2 counts as another account of the same device and may
    // start anew.
    const bool isAnotherOfDevice = id.starts_with(ownId + "-") && IsSafeName(id);
    // Any other unknown id is a damaged one, and finds what none would find.
    call.account = OwnAccount(call, isAnotherOfDevice || call.records.FindAccount(id) ? id : ownId);

    // Must come before OpenSession, which sets lastSession to now and would make both days equal.
    call.reply["first_session_of_day"] = DayOf(call.account.lastSession, call) != DayOf(call.now, call);
    OpenSession(call);
}

void UpdateNick(Exchange& call)
{
    const std::string nick = call.Parameter("nick");
    Require(call.account.nick == Account::unnamed, ErrorCodes::UserAlreadyHasNick);
    Require(IsValidNick(nick) && !call.records.IsNickUsed(nick), ErrorCodes::UsedOrInvalidNick);
    call.account.nick = nick;
}

void UpdateUserInfo(Exchange& call)
{
    PlayerInfo& info = call.account.playerInfo;
    FromJson(call.ShortText("playerInfo"), info);
    Require(info.shieldIndex >= 0 && info.crestIndex >= 0, ErrorCodes::BadParameters);
    // Applies the rules of the nick command here too, so this call is refused once a nick is set.
    UpdateNick(call);
    call.ReplyWithPlayer();
}

void ChangeAvatar(Exchange& call)
{
    call.account.avatar = call.Name("avatar");
}

void CheckLink(Exchange& call)
{
    // A link of this account passes, one of another account is refused inside LinkedAccount, and
    // one that nobody has is refused here.
    Require(LinkedAccount(call, call.ShortText("id")).has_value(), ErrorCodes::SocialNetworkLinkDoesNotExist);
}

void UpdateLink(Exchange& call)
{
    // Linking the same id to the same account again changes nothing and still succeeds.
    if (const std::string id = call.ShortText("id"); !LinkedAccount(call, id))
        Link(call, id);
}
} // namespace Quendel::Server
