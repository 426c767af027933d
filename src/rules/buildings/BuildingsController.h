#pragma once

#include "engine/objects/Service.h"
#include "rules/buildings/BuildingRecords.h"
#include "rules/resources/ResourcesWarehouse.h"

#include <memory>
#include <optional>

namespace Quendel
{
/// The rules of building and producing. They change only the buildings they were given and their warehouse, and know
/// no time but the one they are told.
///
///     rules.UpdateTime(now);
///     if (!rules.Create("tavern_1", "TAVERN"))
///         Show(rules.lastOperation->errorCode);
///
/// An operation that fails changes nothing but `lastOperation`, which then says why. One that succeeds leaves there
/// what it moved, unless `recordOperation` is false. Without `spendResources` it neither checks nor takes a price.
/// The operations call each other, so overriding one changes that rule everywhere.
class BuildingsController : public Service
{
public:
    using Template = std::shared_ptr<BuildingStaticModel>;
    using Data = std::shared_ptr<BuildingDynamicModel>;

    OrderedMap<std::string, Template> buildings_templates;
    OrderedMap<std::string, Data> buildings_data;
    OrderedMap<std::string, int> buildings_type_quantities; // by template id
    /// The building whose level decides what else may be built, and how often.
    std::string main_building_id = "MAIN_BUILDING";
    int time = 0; // seconds
    std::shared_ptr<ResourcesWarehouse> resources = std::make_shared<ResourcesWarehouse>();
    std::optional<BuildingOperationRecord> lastOperation;

    // The registry and the clock: BuildingsController.cpp

    /// Registers the templates of a JSON array, each with a quantity of 0.
    virtual void Init(std::string_view buildingsJson);
    virtual void Clear();
    virtual void ClearTemplates();
    virtual void ClearData();
    virtual void SetTemplates(const std::vector<Template>& templates);
    /// Shares the records with the caller. One whose id is taken is skipped.
    virtual void SetData(const std::vector<Data>& buildings);
    virtual int QuantityOf(const std::string& templateId) const;
    /// These two give the registered record itself, or none.
    virtual Template GetTemplate(const std::string& id) const;
    virtual Data GetData(const std::string& id) const;
    /// Unlike Destroy, it leaves the quantity as it is.
    virtual void RemoveData(const std::string& id);
    /// "[A,B,]"
    virtual std::string TemplatesList() const;
    virtual void UpdateTime(int now) { time = now; }
    /// An id needs a letter.
    virtual bool IsValidId(const std::string& id) const;
    virtual bool IsIdAvailable(const std::string& id) const;

    // Workers. A kind of worker is a resource, and its amount in the warehouse is the number of idle ones.

    virtual int CalculateWorkerCapacity(const std::string& workerId) const;
    virtual int CalculateWorkersInUse(const std::string& workerId) const;
    /// Whether one is idle. With `recordOperation` fewer than the capacity must be at work too, or that is the failure.
    virtual bool IsWorkerAvailable(const std::string& workerId, bool recordOperation = false);
    virtual void UseWorker(const std::string& workerId);
    virtual void FreeWorker(const std::string& workerId);
    virtual bool RequiresWorker(const std::string& templateId) const;

    // What may be built. No, if the template or the main building that a rule needs is missing.

    virtual bool CanBeBuiltByQuantity(const std::string& templateId) const;
    virtual bool CanBeBuiltByLevel(const std::string& templateId, int level) const;
    virtual bool CanBeBuiltByResources(const std::string& templateId, int level) const;
    virtual int GetMainBuildingRequirement(const std::string& templateId, int level) const;
    virtual bool HasEnoughResources(const std::string& resource, int amount) const;

    // Construction: BuildingsConstruction.cpp. The instant forms cost the premium resource alone, and need no worker.

    /// Registers a building at level -1, and starts to build level 0.
    virtual bool Create(
        const std::string& id, const std::string& templateId, bool spendResources = true, bool recordOperation = true);
    virtual bool CreateInstantly(
        const std::string& id, const std::string& templateId, bool spendResources = true, bool recordOperation = true);
    /// `level` is the one to reach: the building's level + 1.
    virtual bool Build(const std::string& id, int level, bool spendResources = true, bool recordOperation = true);
    virtual bool BuildInstantly(
        const std::string& id, int level, bool spendResources = true, bool recordOperation = true);
    /// Succeeds from the very second at which the time is up.
    virtual bool FinishBuild(const std::string& id, bool recordOperation = true);
    virtual bool FinishBuildInstantly(const std::string& id, bool spendResources = true, bool recordOperation = true);
    /// Refunds the level's costs, paid or not. A building that never reached level 0 is destroyed.
    virtual bool CancelBuild(const std::string& id, bool recordOperation = true);
    /// Gives nothing back, not even a worker.
    virtual bool Destroy(const std::string& id, bool recordOperation = true);

    /// True from one second after the time is up.
    virtual bool CheckBuildCompletion(const std::string& id, bool recordOperation = true);
    /// These four give -1 if the building or its template is missing.
    virtual int CalculateBuildRemainingTime(const std::string& id, int level, bool recordOperation = true);
    virtual int CalculateCreatePremiumCost(const std::string& templateId, bool recordOperation = true);
    virtual int CalculateBuildPremiumCost(const std::string& id, int level, bool recordOperation = true);
    virtual int CalculateFinishPremiumCost(const std::string& id, int level, bool recordOperation = true);

    // Production: BuildingsProduction.cpp. Results are units, and 0 after a failure.

    /// What the stores of this resource hold when full. Producers don't count.
    virtual int CalculateMaxCapacity(const std::string& resource) const;
    /// What waits in the buildings to be collected.
    virtual int CalculateCurrentAmount(const std::string& resource) const;
    /// Adds what is owed to the building's own storage, as far as it fits. The rest stays owed.
    virtual int ProduceResources(const std::string& id, bool recordOperation = true);
    /// The same for a building that shares its storage with the warehouse. Negative if they hold more than that.
    virtual int ProduceCombinedResources(const std::string& id, bool recordOperation = true);
    /// Drops what is owed.
    virtual bool UpdateLastProductionTime(const std::string& id, bool recordOperation = true);
    /// Moves what the building holds to the warehouse. If it was full, what is still owed is dropped.
    virtual int CollectResources(const std::string& id, bool recordOperation = true);
    /// Takes up to so much out of the building, and puts it nowhere.
    virtual int RemoveResources(const std::string& id, int amount, bool recordOperation = true);
    virtual bool BoostProduction(const std::string& id, bool recordOperation = true);
    virtual int CalculateRemainingBoostTime(const std::string& id);
    /// Ends a boost that ran out, or whose building is under construction. True if one is still active.
    virtual bool UpdateBoostState(const std::string& id, bool recordOperation = true);

    /// Units made between two times, at `production` an hour.
    static double CalculateRegularProduction(double production, double lastCollectionTime, double currentTime);
    /// What a boost adds to that.
    static double CalculateBoostedProduction(double production, double lastCollectionTime, double boostStartTime,
        double boostDuration, double boostFactor, double currentTime);
    /// Both together.
    static double CalculateProduction(double production, double lastCollectionTime, double boostStartTime,
        double boostDuration, double boostFactor, double currentTime);

protected:
    /// The record of a failure, with the message of its code.
    virtual BuildingOperationRecord GenerateError(
        int errorCode, const std::string& dataId, const std::string& templateId) const;
    virtual BuildingOperationRecord GenerateAllWorkersUsedError(
        int currentWorkersUsed, int workersCapacity, int workersInResources) const;

private:
    /// A building with its template.
    struct Site
    {
        Data building;
        Template row;

        explicit operator bool() const { return building && row; }
    };

    /// These three record what is missing as the failure.
    Data NeedData(const std::string& id);
    Template NeedTemplate(const std::string& templateId);
    Site NeedSite(const std::string& id);
    /// Every building whose template is known.
    std::vector<Site> Sites() const;

    /// Records the failure. Always false.
    bool Refuse(int errorCode, const std::string& dataId, const std::string& templateId);
    bool Refuse(int errorCode, const BuildingDynamicModel& building);
    void RecordSuccess(const std::string& dataId, const std::string& templateId,
        const std::vector<BuildingCost>& moved = {}, int xp = 0);
    void RecordSuccess(const BuildingDynamicModel& building, const std::vector<BuildingCost>& moved = {}, int xp = 0);

    // Each of these checks records its failure.
    Template NeedTemplateToCreate(const std::string& id, const std::string& templateId);
    Site NeedSiteToBuild(const std::string& id, int level);
    Site NeedSiteUnderConstruction(const std::string& id);
    bool CheckMainBuilding(const std::string& id, const std::string& templateId, int level);
    bool CheckWorker(const std::string& id, const std::string& templateId);
    bool CheckRegularProducer(const Site& site);
    bool CheckCombinedProducer(const BuildingDynamicModel& building);

    bool CanAfford(const std::vector<BuildingCost>& costs) const;
    int PremiumCostOf(const BuildingStaticModel& row, int level) const;
    /// Negative once the time is up.
    int SecondsLeft(const Site& site, int level) const;
    void Register(const std::string& id, const std::string& templateId);
    /// A free Build that ends at once, and needs none of the player's workers.
    bool BuildWithoutWaiting(const Site& site, int level);
    void StartConstruction(BuildingDynamicModel& building);
    void EndConstruction(const Site& site);
    /// Returns the experience for it.
    int CompleteLevel(const Site& site);
    void RestartProduction(BuildingDynamicModel& building) const;
};
} // namespace Quendel
