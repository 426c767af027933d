#pragma once

#include "base-game/buildings/Building.h"
#include "engine/outside/analytics/AnalyticsEvents.h"

namespace Quendel
{
class BuildingsController;
class CallBase;
class CallFactory;
class CharacterWarehouse;
class Clock;
class GameDynamicModel;
class GameStaticModel;
class IAnalyticsProvider;
class MessageBusController;
class Random;
class ServerTimeController;
class UserController;
struct CallBuildingsBase;
struct CallSuccessEvent;

/// The player's buildings. Each operation is done at once by the rules, paid from the player's balances, and then sent
/// to the server. What that accepts goes to the analytics as a flow of resources, what it refuses as an error; nothing
/// is rolled back.
///
/// An operation returns ErrorCodes::BuildingsNone, or why the rules refused; then nothing is changed or sent.
class BuildingSystem : public Service
{
public:
    /// Those of the player's data, and then those created since.
    BuildingWarehouse::Elements buildings;

    /// Gives the rules the templates and the player's records. After the warehouses are filled, and as often as wanted.
    void Init();
    /// The rules get the server's time, and the player's balances. Each operation does both itself.
    void UpdateTime();
    void UpdateResources();

    std::string GetNewBuildingId(const std::string& templateId);
    int Create(const std::string& id, const std::string& templateId, bool spendResources);
    int CreateInstantly(const std::string& id, const std::string& templateId, bool spendResources);
    /// `level` is the one that it has now.
    int Build(const std::string& id, int level, bool spendResources);
    int BuildInstantly(const std::string& id, int level, bool spendResources);
    /// Refunds as much as the stores have room for. A building that was never finished is gone.
    int CancelBuild(std::string id);
    int FinishBuild(const std::string& id, bool spendResources);
    int FinishBuildInstantly(const std::string& id, bool spendResources);
    int BoostProduction(const std::string& id);

    /// These return the amount, which reaches the player's balance only with the server's reply.
    int CollectResources(const std::string& id);
    int ProduceAndCollectResources(const std::string& id);

    /// At the time of the last UpdateTime.
    bool CheckBuildCompletion(const std::string& id);
    /// `level` is the one that is being built.
    int CalculateBuildRemainingTime(const std::string& id, int level);
    int CalculateRemainingBoostTime(const std::string& id);
    /// Ends a boost that ran out. True if one is still active.
    bool UpdateBoostState(const std::string& id);
    int GetMaxCapacity(const std::string& resourceName) const;
    int GetPremiumForResource(const std::string& resourceName, int amount) const;

private:
    struct Operation : BuildingOperationRecord
    {
        std::vector<BuildingCost> moved; // what came to the player's balances; a price is negative
    };
    /// What the analytics hear of a call.
    struct Report
    {
        std::string failureName;
        std::string failure; // what was to be done: "cancel construction of building b1(TAVERN)"
        std::string itemType; // of the resources that it moved; empty for none
        std::string itemId;
        ResourceEvent::EType flow = ResourceEvent::EType::Substraction;
    };
    /// Whether the player's record, once the reply is in it, is as the operation left it.
    using Check = std::function<bool(const BuildingDynamicModel* record)>;

    void Inject(Container& container) override;

    BuildingsController& CurrentRules();
    int Refusal() const;
    /// These two return the rules' operation: who watches a balance may ask the rules something else meanwhile.
    Operation ApplyResourceCosts(bool spendResources);
    Operation ApplyResourceRewards();
    void AddExperience(int xp);
    void AddBuilding(const std::string& id);
    void RemoveBuilding(const std::string& id);

    /// "b1(TAVERN)"
    std::string Title(const std::string& id) const;
    /// That of its template.
    std::string NameOf(const std::string& id) const;
    Check SameConstruction(const std::string& id);
    template <class Call>
    void Send(const Operation& done, const Report& report, Check check = {});
    void Send(CallBuildingsBase& call, const Operation& done, const Report& report, Check check);
    void OnReply(const CallSuccessEvent& event);
    void TrackBuildingEvents(const BuildingOperationRecord& operation, const Report& report);

    BuildingsController* _rules = nullptr;
    BuildingWarehouse* _buildingWarehouse = nullptr;
    CharacterWarehouse* _charactersWarehouse = nullptr;
    GameStaticModel* _gameStaticModel = nullptr;
    GameDynamicModel* _gameDynamicModel = nullptr;
    IAnalyticsProvider* _analyticsProvider = nullptr;
    UserController* _userController = nullptr;
    ServerTimeController* _serverTime = nullptr;
    CallFactory* _callFactory = nullptr;
    MessageBusController* _messageBus = nullptr;
    Clock* _clock = nullptr;
    Random* _random = nullptr;

    /// What each has moved. One that a restart has stopped is gone without an answer.
    std::map<std::weak_ptr<CallBase>, std::vector<BuildingCost>, std::owner_less<>> _underWay;
};
} // namespace Quendel
