/*
 * Runs the clan operations: a local rule is checked first, then a call is sent, and the reply
 * refreshes the warehouse before the caller gets its clan. Create, Join, GetClan, KickPlayer and
 * UpdateDetails go through Ask, which expects one clan back; the searches go through Search; Leave
 * uses Send directly, as do the other two underneath. Failures of either side meet in the handler
 * made by Failure. The cache of clan info, which Remember keeps up to date, lets GetClan answer
 * without the server.
 */
#include "base-game/clans/ClanSystem.h"

#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Settings.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/GameStaticModel.h"
#include "rules/Numbers.h"
#include "server-client/CallFactory.h"
#include "server-client/ServerTimeController.h"
#include "services/user/UserController.h"

namespace Quendel
{
using Severity = ErrorEvent::ESeverity;
using enum EClanOperationError;

/// How an operation is reported.
struct ClanSystem::Operation
{
    // Sent as it stands on success, and with "_FAILED" added on failure, as in CLAN_JOIN_FAILED.
    std::string event;
    // Completes the sentence "Failed to … with error …".
    std::string failedTo;
    std::vector<Error> expected; // the player's own doing, and so less than an error
    Severity severityOfExpected = Severity::Warning;
};

namespace
{
// Shared by creating and joining, so it also holds errors that the local rule of one of them
// doesn't give.
const std::vector<EClanOperationError> entryErrors = {InvalidName, NameAlreadyInUse, NotEnoughLevel, NotEnoughResources,
    AlreadyInClan, ExitDelayNotExpired, NotEnoughPermissions};

std::string TextOf(EClanOperationError error)
{
    constexpr std::pair<EClanOperationError, const char*> names[] = {{ServerUnknownError, "ServerUnknownError"},
        {ServerException, "ServerException"}, {None, "None"}, {InvalidName, "InvalidName"},
        {NameAlreadyInUse, "NameAlreadyInUse"}, {NotEnoughLevel, "NotEnoughLevel"},
        {NotEnoughResources, "NotEnoughResources"}, {AlreadyInClan, "AlreadyInClan"},
        {ExitDelayNotExpired, "ExitDelayNotExpired"}, {NotInClan, "NotInClan"},
        {NotEnoughPermissions, "NotEnoughPermissions"}, {NoClanFound, "NoClanFound"},
        {MemberLimitReached, "MemberLimitReached"}};
    for (const auto& [known, name] : names)
        if (known == error)
            return name;
    // The server's codes are cast to this enum unchecked, so one without a name is reported as its
    // number. A new error needs an entry above to appear by name.
    return std::to_string(static_cast<int>(error));
}

/// For a callback that gets clans too.
auto WithoutClan(auto callback)
{
    // The empty braces become a null clan or an empty list, whichever the callback takes first.
    return [callback](EClanOperationError error) { callback({}, error); };
}
} // namespace

void InstallClans(Container& container)
{
    container.Bind<ClanWarehouse>();
    container.Bind<ClanSystem>();
}

void ClanSystem::Inject(Container& container)
{
    container.Fill(_userModel, _userController, _gameDynamicModel, _gameStaticModel, _serverTime);
    container.Fill(_clansWarehouse, _callFactory, _messageBus, _analyticsProvider);
    // Built here because it needs the clock that was filled in just above and a setting from the
    // container.
    _cachedClanInfo.emplace(*_serverTime, container.Get<Settings>().Get<GameSettings>().CLANS_CACHE_EXPIRATION_TIME);
}

// The rules

const ConfigurationStaticModel& ClanSystem::Configuration() const
{
    // Static, so that the returned reference stays valid when the game has no configuration.
    static const ConfigurationStaticModel withoutLimits;
    const ConfigurationStaticModel* configuration = _gameStaticModel->GetConfiguration();
    return configuration ? *configuration : withoutLimits;
}

bool ClanSystem::IsMember() const
{
    const std::string& clanId = _userModel->clanId;
    // Both an empty id and "none" mean no clan. Beyond that, the clan has to be in the warehouse
    // with the user among its members, so a player whose clan hasn't been loaded counts as being
    // in none.
    return !clanId.empty() && clanId != "none" && IsMember(_userModel->id_user, clanId);
}

bool ClanSystem::IsMember(std::string_view memberId, std::string_view clanId) const
{
    const Clan clan = _clansWarehouse->Find(clanId);
    return clan && std::ranges::any_of(clan->members, [&](const auto& entry) { return entry.second->Id == memberId; });
}

bool ClanSystem::IsLeader() const
{
    return IsMember() && IsLeader(_userModel->id_user, _userModel->clanId);
}

bool ClanSystem::IsLeader(std::string_view memberId, std::string_view clanId) const
{
    // IsMember is true only if the warehouse has the clan, so the second lookup may be
    // dereferenced. Keep this order.
    return IsMember(memberId, clanId) && _clansWarehouse->Find(clanId)->leaderId == memberId;
}

int ClanSystem::CalculateRemainigTimeToJoin() const
{
    // A 64-bit constant, so the hours are multiplied in 64 bits and can't overflow an int.
    constexpr int64_t hour = 3600;
    const ConfigurationStaticModel& rules = Configuration();
    // The wait runs from the date in seconds: leaving at 1000000 with a minimum of 24 hours ends
    // it at 1086400, and at 1080000 there are 6400 seconds left.
    const int64_t leaveEnd = _userModel->clanLeaveDate + rules.clan_join_min_hours * hour;
    const int64_t expelEnd = _userModel->clanExpelDate + rules.clan_expel_min_hours * hour;
    const int now = _serverTime->Time();
    if (leaveEnd <= 0 && expelEnd <= now)
        return 0;
    // The later of the two waits counts. The result can be negative when both are over, so callers
    // have to test for more than 0.
    return SaturatedInt(static_cast<double>(std::max(leaveEnd, expelEnd) - now));
}

// Gives the first rule that fails: membership, then the price, then the level.
EClanOperationError ClanSystem::RuleAgainstCreating() const
{
    if (IsMember())
        return AlreadyInClan;
    const ConfigurationStaticModel& rules = Configuration();
    const std::string& resource = rules.clan_creation_resource;
    // Without a named resource, creating a clan is free and the amount is ignored.
    if (!resource.empty() && _userModel->GetResourceAmount(resource) < rules.clan_creation_resource_amount)
        return NotEnoughResources;
    // Raised to at least 0, so a minimum level of 0 lets in a player without a character.
    const int level = std::max(_userController->GetUserCurrentLevel(), 0); // also without a character
    return level < rules.clan_creation_min_level ? NotEnoughLevel : None;
}

EClanOperationError ClanSystem::RuleAgainstJoining() const
{
    return IsMember() ? AlreadyInClan : CalculateRemainigTimeToJoin() > 0 ? ExitDelayNotExpired : None;
}

EClanOperationError ClanSystem::RuleAgainstLeading() const
{
    // Someone in no clan isn't a leader either, so membership is tested first to give the more
    // exact error.
    return !IsMember() ? NotInClan : !IsLeader() ? NotEnoughPermissions : None;
}

// The operations

bool ClanSystem::Create(
    const std::string& name, const std::string& description, const ClanVisuals& visuals, OnClan callback)
{
    // Static, so the reply handler below can still use it after this method has returned.
    static const Operation creation{"CLAN_CREATION", "create clan", entryErrors, Severity::Debug};
    // The id is made here, from the user and the second: user "42" at 1700000000 gets
    // "CLAN_42_1700000000". The same string later finds the new clan in the warehouse, so the
    // reply has to use it.
    const std::string clanId = "CLAN_" + _userModel->id_user + "_" + std::to_string(_serverTime->Time());
    const auto call = _callFactory->Create<CallCreateClan>();
    call->SetClanId(clanId);
    call->SetClanName(name);
    call->SetClanDescription(description);
    call->SetClanVisuals(visuals);
    return Ask(*call, RuleAgainstCreating(), Failure(creation, WithoutClan(callback)), clanId, [=, this](Clan clan) {
        Report(creation, {{"name", name}});
        const ConfigurationStaticModel& rules = Configuration();
        // The cost is reported as a resource event of its own, and not at all when creating was
        // free.
        if (!rules.clan_creation_resource.empty() && rules.clan_creation_resource_amount >= 1)
            _analyticsProvider->SendEvent(ResourceEvent{ResourceEvent::EType::Substraction, "Clan Operations",
                "Creation", rules.clan_creation_resource_amount, rules.clan_creation_resource});
        callback(clan, None);
    });
}

bool ClanSystem::Find(const std::string& text, OnClans callback)
{
    const auto call = _callFactory->Create<CallFindClan>();
    call->SetFuzzyName(text);
    // There is no local rule for searching, so this reaches the server even for an empty text.
    return Search(*call, {"CLAN_FIND", "find clan"}, {{"name", text}}, callback);
}

bool ClanSystem::FindSuggestions(OnClans callback)
{
    const auto call = _callFactory->Create<CallFindClanSuggestions>();
    return Search(*call, {"CLAN_FIND_SUGGESTIONS", "find clan suggestions"}, {}, callback);
}

bool ClanSystem::GetClan(const std::string& clanId, OnClan callback)
{
    static const Operation info{"CLAN_GET_INFO", "get info of a clan"};
    // Used for the held clan and for the reply alike, so both are reported and answered in the
    // same way.
    const auto answer = [=, this](Clan clan) {
        Report(info, {{"clanId", clanId}});
        callback(clan, None);
    };
    const Clan held = _clansWarehouse->Find(clanId);
    // A clan known from a search is marked as partial, so asking for it here still goes to the
    // server.
    if (_cachedClanInfo->Contains(held) && _cachedClanInfo->IsComplete(held) && !_cachedClanInfo->IsExpired(held))
    {
        // The callback runs before this method returns; callers have to be ready for that.
        answer(held);
        return true;
    }
    const auto call = _callFactory->Create<CallGetClanInfo>();
    call->SetClanId(clanId);
    return Ask(*call, None, Failure(info, WithoutClan(callback)), clanId, answer);
}

bool ClanSystem::Join(const std::string& clanId, OnClan callback)
{
    static const Operation join{"CLAN_JOIN", "join a clan", entryErrors};
    const auto call = _callFactory->Create<CallJoinClan>();
    call->SetClanId(clanId);
    return Ask(*call, RuleAgainstJoining(), Failure(join, WithoutClan(callback)), clanId, [=, this](Clan clan) {
        // The bus is told before the caller. By now Send has refreshed the warehouse, so listeners
        // can look up the clan there.
        _messageBus->Notify(ClanMemberJoinEvent{clanId});
        Report(join, {{"clanId", clanId}});
        callback(clan, None);
    });
}

bool ClanSystem::Leave(const std::string& clanId, OnDone callback)
{
    static const Operation leave{"CLAN_LEAVE", "leave a clan"};
    const auto call = _callFactory->Create<CallLeaveClan>();
    call->SetClanId(clanId);
    // Uses Send and not Ask, since the reply to leaving need not bring the clan, and Ask would
    // turn that into NoClanFound.
    return Send(*call, IsMember() ? None : NotInClan, Failure(leave, callback), [=, this] {
        _messageBus->Notify(ClanMemberLeaveEvent{clanId});
        Report(leave, {{"clanId", clanId}});
        callback(None);
    });
}

bool ClanSystem::KickPlayer(const std::string& clanId, const std::string& userId, OnDone callback)
{
    // Lacking permission is the one expected error; the others, NotInClan among them, are reported
    // as errors.
    static const Operation kick{"CLAN_KICK_PLAYER", "kick player from a clan", {NotEnoughPermissions}};
    const auto call = _callFactory->Create<CallKickPlayerFromClan>();
    call->SetClanId(clanId);
    call->SetMemberId(userId);
    return Ask(*call, RuleAgainstLeading(), Failure(kick, callback), clanId, [=, this](Clan) {
        Report(kick, {{"clanId", clanId}, {"userId", userId}});
        callback(None);
    });
}

bool ClanSystem::UpdateDetails(
    const std::string& description, const std::optional<ClanVisuals>& visuals, OnClan callback)
{
    static const Operation update{"CLAN_UPDATE_DETAILS", "update clan details"};
    const auto call = _callFactory->Create<CallUpdateClanDetails>();
    // An empty description counts as not given and isn't sent. For the visuals nullopt means that,
    // while an empty set is sent.
    if (!description.empty())
        call->SetDescription(description);
    if (visuals)
        call->SetVisuals(*visuals);
    const OnError fail = Failure(update, WithoutClan(callback));
    return Ask(*call, RuleAgainstLeading(), fail, _userModel->clanId, [=, this](Clan clan) {
        Report(update);
        callback(clan, None);
    });
}

// What they share

/// Reports an error of the operation, and then tells the caller.
ClanSystem::OnError ClanSystem::Failure(const Operation& operation, OnError tell)
{
    // Captures copies of the operation and the callback. Find and FindSuggestions pass a temporary
    // operation that is gone when the reply comes.
    return [=, this](Error error) {
        // NotEnoughLevel is a Warning when joining and Debug when creating, while NoClanFound is
        // in neither list and becomes an Error.
        const bool isExpected = std::ranges::count(operation.expected, error) > 0;
        _analyticsProvider->SendEvent(
            ErrorEvent{operation.event + "_FAILED", isExpected ? operation.severityOfExpected : Severity::Error,
                "Failed to " + operation.failedTo + " with error " + TextOf(error)});
        tell(error);
    };
}

bool ClanSystem::Send(CallBase& call, Error refusal, OnError fail, CallHandler onOk)
{
    if (refusal != None)
    {
        // A refusal reaches the caller before this returns false, and nothing is sent. True means
        // that the call went out, not that it succeeded.
        fail(refusal);
        return false;
    }
    const auto onReply = [=, this](CallBase& answered) {
        // Has to come before onOk, whose handlers look in the warehouse for the clans that the
        // reply brought.
        RefreshWarehouses();
        onOk(answered);
    };
    // The server's code becomes an Error as it is, so callers can get values that the enum doesn't
    // name.
    call.Call(this, onReply, [fail](CallBase& failed) { fail(static_cast<Error>(failed.errorCode)); });
    return true;
}

/// For a call whose reply must bring the whole of this clan.
bool ClanSystem::Ask(
    CallBase& call, Error refusal, OnError fail, const std::string& clanId, std::function<void(Clan)> onClan)
{
    // The id is copied into the handler, which outlives the reference passed in.
    return Send(call, refusal, fail, [=, this] {
        const Clan clan = _clansWarehouse->Find(clanId);
        // A good reply without the clan still counts as a failure, and onClan doesn't run: after
        // joining, for instance, no event goes to the bus.
        if (!clan)
            return fail(NoClanFound);
        Remember(clan, true);
        onClan(clan);
    });
}

bool ClanSystem::Search(
    CallSearchBase& call, const Operation& operation, const Parameters& parameters, OnClans callback)
{
    // The operation and the parameters are copied into the handler, as the callers pass
    // temporaries.
    return Send(call, None, Failure(operation, WithoutClan(callback)), [=, this](CallSearchBase& answered) {
        std::vector<Clan> found;
        // Ids whose clan isn't in the warehouse are skipped, so the list can be shorter than
        // clanIds. An empty list is still a success with None.
        for (const std::string& id : answered.clanIds)
            if (const Clan clan = _clansWarehouse->Find(id))
                Remember(found.emplace_back(clan), false);
        Report(operation, parameters);
        callback(found, None);
    });
}

void ClanSystem::RefreshWarehouses()
{
    // Player data without clans doesn't implement this interface; then there is nothing to
    // register.
    auto* container = dynamic_cast<IClansContainer*>(_gameDynamicModel);
    if (!container)
        return;
    for (const auto& [id, record] : container->Clans())
    {
        // Compares which object is held, not its contents. A clan whose record was filled in place
        // stays registered as it is; one with a new record is dropped here and registered again
        // below.
        if (const Clan held = _clansWarehouse->Find(id); held && held != record) // from before a restart
            _clansWarehouse->Unregister(id);
        // Looked up afresh, because the step above may just have removed it. This covers both new
        // clans and replaced ones.
        if (!_clansWarehouse->Find(id))
            _clansWarehouse->Register(id, record);
    }
    _clansWarehouse->ResolvePending();
}

void ClanSystem::Remember(const Clan& clan, bool isComplete)
{
    // A clan is added once; after that a reply renews its time and its state. A later search marks
    // a complete clan as partial again, so the next GetClan fetches it anew.
    if (!_cachedClanInfo->Contains(clan))
        _cachedClanInfo->Add(clan);
    _cachedClanInfo->SetAsUpdated(clan);
    if (isComplete)
        _cachedClanInfo->SetAsComplete(clan);
    else
        _cachedClanInfo->SetAsPartial(clan);
}

void ClanSystem::Report(const Operation& operation, const Parameters& parameters)
{
    _analyticsProvider->SendEvent(DesignEvent{operation.event, parameters, {"Clan", "Operations"}});
}
} // namespace Quendel
