#pragma once

#include "base-game/clans/Clan.h"
#include "base-game/clans/ClanCalls.h"
#include "core-runtime/collections/Collections.h"
#include "engine/objects/OwnedCallback.h"

namespace Quendel
{
class CallFactory;
class IAnalyticsProvider;
class ServerTimeController;
class UserController;
struct ConfigurationStaticModel;

/// A failed call's code comes through as it is, so it may also be any other of ErrorCodes.
enum class EClanOperationError
{
    ServerUnknownError = -1,
    ServerException = 3,
    None = 1700,
    InvalidName,
    NameAlreadyInUse,
    NotEnoughLevel,
    NotEnoughResources,
    AlreadyInClan,
    ExitDelayNotExpired,
    NotInClan,
    NotEnoughPermissions,
    NoClanFound,
    MemberLimitReached,
};

/// What a player does with clans. The game's GameDynamicModel must be an IClansContainer too, or no clan ever arrives.
/// An operation returns false if a rule here refuses it; its callback has then been called, and nothing was sent.
class ClanSystem : public Service
{
public:
    using Clan = std::shared_ptr<ClanDynamicModel>;
    // With an error there is no clan.
    using OnClan = OwnedCallback<Clan, EClanOperationError>;
    using OnClans = OwnedCallback<const std::vector<Clan>&, EClanOperationError>;
    using OnDone = OwnedCallback<EClanOperationError>;

    bool Create(const std::string& name, const std::string& description, const ClanVisuals& visuals, OnClan callback);
    bool Find(const std::string& text, OnClans callback);
    bool FindSuggestions(OnClans callback);
    /// At once, if the server has lately sent all of it.
    bool GetClan(const std::string& clanId, OnClan callback);
    bool Join(const std::string& clanId, OnClan callback);
    bool Leave(const std::string& clanId, OnDone callback);
    bool KickPlayer(const std::string& clanId, const std::string& userId, OnDone callback);
    /// An empty description leaves the old one.
    bool UpdateDetails(const std::string& description, const std::optional<ClanVisuals>& visuals, OnClan callback);
    bool UpdateDescription(const std::string& text, OnClan callback) { return UpdateDetails(text, {}, callback); }
    bool UpdateVisuals(const ClanVisuals& visuals, OnClan callback) { return UpdateDetails("", visuals, callback); }

    // Only of clans that the warehouse holds.
    bool IsMember() const;
    bool IsMember(std::string_view memberId, std::string_view clanId) const;
    bool IsLeader() const;
    bool IsLeader(std::string_view memberId, std::string_view clanId) const;
    bool CanKickPlayers() const { return IsLeader(); }
    bool CanCreate() const { return RuleAgainstCreating() == Error::None; }
    bool CanJoin() const { return RuleAgainstJoining() == Error::None; }
    /// Seconds; 0 or less when the wait after leaving or being expelled is over.
    int CalculateRemainigTimeToJoin() const;

    /// Takes in the clans of the player's data. Each reply to this system does so.
    void RefreshWarehouses();

private:
    using Error = EClanOperationError;
    using OnError = std::function<void(Error)>;
    using Parameters = OrderedMap<std::string, std::string>; // of a report
    struct Operation;

    void Inject(Container& container) override;
    const ConfigurationStaticModel& Configuration() const;
    Error RuleAgainstCreating() const;
    Error RuleAgainstJoining() const;
    Error RuleAgainstLeading() const;

    OnError Failure(const Operation& operation, OnError tell);
    bool Send(CallBase& call, Error refusal, OnError fail, CallHandler onOk);
    bool Ask(CallBase& call, Error refusal, OnError fail, const std::string& clanId, std::function<void(Clan)> onClan);
    bool Search(CallSearchBase& call, const Operation& operation, const Parameters& parameters, OnClans callback);
    void Remember(const Clan& clan, bool isComplete);
    void Report(const Operation& operation, const Parameters& parameters = {});

    UserModel* _userModel = nullptr;
    UserController* _userController = nullptr;
    GameDynamicModel* _gameDynamicModel = nullptr;
    GameStaticModel* _gameStaticModel = nullptr;
    ServerTimeController* _serverTime = nullptr;
    ClanWarehouse* _clansWarehouse = nullptr;
    CallFactory* _callFactory = nullptr;
    MessageBusController* _messageBus = nullptr;
    IAnalyticsProvider* _analyticsProvider = nullptr;

    std::optional<ExpirablePartialUniqueList<Clan>> _cachedClanInfo;
};

void InstallClans(Container& container);
} // namespace Quendel
