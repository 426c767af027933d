/*
 * Works out what buildings make over time and moves it from owed, to stored in the building, to
 * the stock. Nothing runs in the background: a building keeps the second up to which its
 * production was settled and a carried fraction, and a request computes the rest from the current
 * time. Producer does this sum for the two producing calls, one for buildings limited by their own
 * storage and one for those that share the limit with the stock. Collecting then empties the
 * building into the stock. Boosts add to the sum through their start time, while their flag
 * decides whether a new one may start.
 */
#include "rules/buildings/BuildingsController.h"

#include "rules/Numbers.h"
#include "server-client/ErrorCodes.h"

#include <cmath>

namespace Quendel
{
using namespace ErrorCodes;

namespace
{
constexpr double secondsPerHour = 3600;
/// Of a unit: more than sums of fractions lose by rounding, less than any building makes in a second.
constexpr double tolerance = 1e-6;

/// What a building makes at its level, and what it is owed.
class Producer
{
public:
    // The level is clamped once and then used for the other tables. Members are initialised in the
    // order of their declaration, so level must stay declared before them. Building and row are
    // held by reference and must outlive the producer.
    Producer(BuildingDynamicModel& building, const BuildingStaticModel& row)
        : level(ClampedTo(row.resource_production, building.level)),
          resource(AtLevel(row.resource_produced, level, noResource)),
          perHour(AtLevel(row.resource_production, level)),
          storage(AtLevel(row.resource_storage, level)),
          _building(building),
          _row(row)
    {}

    // Adds the carried fraction to what was made since the production clock. The boost is taken
    // from its start time and not from the flag, so boosted seconds still count when the boost is
    // over before anyone asks.
    double OwedAt(int now) const
    {
        return _building.productionCarry +
            BuildingsController::CalculateProduction(perHour, _building.lastProductionTime, _building.boostStartTime,
                _row.boost_duration, _row.boost_factor, now);
    }

    /// The whole units that are owed, as far as they fit beside those in the building and so many elsewhere.
    int UnitsThatFit(int now, int heldElsewhere) const
    {
        // The subtraction is done in double because several large int values could overflow.
        const double room = static_cast<double>(storage) - heldElsewhere - _building.storedResources;
        // The tolerance keeps a sum such as 0.9999999, which should be a whole unit, from being
        // rounded down to 0.
        return SaturatedInt(std::min(std::floor(OwedAt(now) + tolerance), room));
    }

    /// Moves the production clock to the first second by which so many units were made. The rest stays owed, however
    /// often production is asked for, and also across the edges of a boost.
    void Settle(int units, int now)
    {
        // A binary search, which works because what is owed doesn't shrink as time passes. At 7 an
        // hour, one unit is reached after 514.3 seconds, so the clock moves to second 515 and
        // about 0.0014 of a unit is carried.
        int64_t first = _building.lastProductionTime;
        for (int64_t last = now; first < last;)
        {
            const int64_t middle = first + (last - first) / 2;
            if (OwedAt(static_cast<int>(middle)) + tolerance >= units)
                last = middle;
            else
                first = middle + 1;
        }
        // This must be computed before the two fields below are written, since OwedAt reads both
        // of them.
        const double carry = OwedAt(static_cast<int>(first)) - units;
        _building.productionCarry = carry > tolerance ? carry : 0;
        _building.lastProductionTime = static_cast<int>(first);
    }

    const int level;
    const std::string resource;
    const int perHour;
    const int storage;

private:
    BuildingDynamicModel& _building;
    const BuildingStaticModel& _row;
};

// A building makes nothing while it is under construction, upgrades included, or while its level
// is below zero.
bool IsStanding(const BuildingDynamicModel& building)
{
    return building.level >= 0 && building.bIsBuilding != 1;
}

// The sum is a double so that a late start plus a long duration can't overflow an int.
double BoostEnd(const BuildingDynamicModel& building, const BuildingStaticModel& row)
{
    return static_cast<double>(building.boostStartTime) + row.boost_duration;
}
} // namespace

// Production is a rate per hour and the times are in seconds. The result keeps its fraction;
// rounding is left to the caller.
double BuildingsController::CalculateRegularProduction(double production, double lastCollectionTime, double currentTime)
{
    return (currentTime - lastCollectionTime) / secondsPerHour * production;
}

// Gives only the extra part, on top of the regular production, for the seconds in which the boost
// and the unsettled time overlap.
double BuildingsController::CalculateBoostedProduction(double production, double lastCollectionTime,
    double boostStartTime, double boostDuration, double boostFactor, double currentTime)
{
    const double from = std::max(boostStartTime, lastCollectionTime);
    const double until = std::min(currentTime, boostStartTime + boostDuration);
    // Without an overlap the span would be negative and would take units away, so it counts as
    // zero.
    return until > from ? (boostFactor - 1) * CalculateRegularProduction(production, from, until) : 0;
}

// At 36 an hour, settled at 150 and asked at 400, the regular part is 2.5. A threefold boost from
// 100 to 200 overlaps for 50 seconds and adds 2 * 0.5 = 1, which makes 3.5.
double BuildingsController::CalculateProduction(double production, double lastCollectionTime, double boostStartTime,
    double boostDuration, double boostFactor, double currentTime)
{
    return CalculateRegularProduction(production, lastCollectionTime, currentTime) +
        CalculateBoostedProduction(
            production, lastCollectionTime, boostStartTime, boostDuration, boostFactor, currentTime);
}

// Adds up the storage of buildings that make nothing themselves; a producer's storage is only for
// its own output. The building's own level is tested because the producer's is already clamped.
int BuildingsController::CalculateMaxCapacity(const std::string& resource) const
{
    double capacity = 0;
    for (const auto& [building, row] : Sites())
        if (const Producer store(*building, *row); building->level >= 0 && store.resource == resource)
            capacity += store.perHour == 0 ? store.storage : 0;
    return SaturatedInt(capacity);
}

// Counts what still lies in the buildings, not what is in stock.
int BuildingsController::CalculateCurrentAmount(const std::string& resource) const
{
    double amount = 0;
    for (const auto& [building, row] : Sites())
        if (AtLevel(row->resource_produced, ClampedTo(row->resource_storage, building->level)) == resource)
            amount += building->storedResources;
    return SaturatedInt(amount);
}

// Serves buildings with produce_when_full set, where only the building's own storage limits the
// output. Returns the units added now, not the total stored.
int BuildingsController::ProduceResources(const std::string& id, bool recordOperation)
{
    const Site site = NeedSite(id);
    if (!site || !CheckRegularProducer(site))
        return 0;
    Producer producer(*site.building, *site.row);
    if (producer.OwedAt(time) <= 0)
    {
        RecordSuccess(*site.building, {{producer.resource, 0}});
        return 0;
    }

    const int units = producer.UnitsThatFit(time, 0);
    site.building->storedResources += units;
    // When nothing fits, the clock stays where it is, so the time spent full remains owed.
    if (units > 0)
        producer.Settle(units, time);
    UpdateBoostState(id, false);
    // The record carries the hourly rate, while the combined form below records the units made.
    if (recordOperation)
        RecordSuccess(*site.building, {{producer.resource, producer.perHour}});
    return units;
}

// Serves buildings without produce_when_full. What is already in stock takes up room as well: with
// a storage of 100, 60 in stock and 10 in the building, 30 more fit.
int BuildingsController::ProduceCombinedResources(const std::string& id, bool recordOperation)
{
    const Data building = NeedData(id);
    if (!building || !CheckCombinedProducer(*building))
        return 0;
    // The check above has already found this template, so the row is there to be dereferenced.
    const Template row = GetTemplate(building->templateId);
    Producer producer(*building, *row);
    if (producer.OwedAt(time) <= 0)
    {
        RecordSuccess(*building, {{producer.resource, producer.perHour}});
        return 0;
    }

    const int units = producer.UnitsThatFit(time, resources->Get(producer.resource));
    if (units > 0)
    {
        building->storedResources += units;
        producer.Settle(units, time);
    }
    UpdateBoostState(id, false);
    if (recordOperation)
        RecordSuccess(*building, {{producer.resource, units}});
    return units;
}

// Starts production afresh from now and gives up everything owed so far, including time during
// which the building was full.
bool BuildingsController::UpdateLastProductionTime(const std::string& id, bool recordOperation)
{
    const Site site = NeedSite(id);
    if (!site)
        return false;
    const Producer producer(*site.building, *site.row);
    if (producer.perHour < 1)
        return Refuse(BuildingsNoProduction, *site.building);

    RestartProduction(*site.building);
    if (recordOperation)
        RecordSuccess(*site.building, {{producer.resource, producer.perHour}});
    return true;
}

// Moves everything stored in the building to the stock and returns how much that was.
int BuildingsController::CollectResources(const std::string& id, bool recordOperation)
{
    const Site site = NeedSite(id);
    if (!site)
        return 0;

    const Producer producer(*site.building, *site.row);
    const int amount = std::exchange(site.building->storedResources, 0);
    // Read before Store adds the amount, or the units would count twice below. The wide type keeps
    // the sum from overflowing.
    const int64_t heldElsewhere = site.row->produce_when_full ? 0 : resources->Get(producer.resource);
    // At the limit the clock restarts, so the time spent full isn't paid out after collecting.
    // Below it the clock stays, and a part-made unit isn't lost.
    if (heldElsewhere + amount >= producer.storage)
        RestartProduction(*site.building);
    resources->Store(producer.resource, amount);
    if (recordOperation)
        RecordSuccess(*site.building, {{producer.resource, amount}});
    return amount;
}

// Takes units out of the building without putting them in stock. The amount is held between zero
// and what is stored, and the record shows it as negative.
int BuildingsController::RemoveResources(const std::string& id, int amount, bool recordOperation)
{
    const Site site = NeedSite(id);
    if (!site)
        return 0;

    const int removed = std::max(0, std::min(amount, site.building->storedResources));
    site.building->storedResources -= removed;
    if (recordOperation)
        RecordSuccess(*site.building, {{Producer(*site.building, *site.row).resource, -removed}});
    return removed;
}

bool BuildingsController::BoostProduction(const std::string& id, bool recordOperation)
{
    const Site site = NeedSite(id);
    if (!site)
        return false;
    const auto& [building, row] = site;
    // The flag is asked and not the time, so a boost that has run out blocks the next one until
    // the flag is lowered, as UpdateBoostState does.
    if (building->bIsBoosted == 1)
        return Refuse(BuildingsInvalidOperation, *building);
    const int cost = AtLevel(row->boost_cost, Producer(*building, *row).level);
    // Both refusals come before the first change, so a refused boost costs nothing.
    if (resources->GetPremium() < cost)
        return Refuse(BuildingsNoResources, *building);

    building->bIsBoosted = 1;
    building->boostStartTime = time;
    resources->Spend(resources->GetPremiumId(), cost);
    if (recordOperation)
        RecordSuccess(*building, {{resources->GetPremiumId(), cost}});
    return true;
}

// Goes by the time alone, whatever the flag says. A boost that is over and an unknown building
// both give 0.
int BuildingsController::CalculateRemainingBoostTime(const std::string& id)
{
    const Site site = NeedSite(id);
    return site ? std::max(0, SaturatedInt(BoostEnd(*site.building, *site.row) - time)) : 0;
}

bool BuildingsController::UpdateBoostState(const std::string& id, bool recordOperation)
{
    const Site site = NeedSite(id);
    if (!site)
        return false;
    const auto& [building, row] = site;
    // The comparison is strict, so a boost that ends at 150 is still on at 150 and off at 151. A
    // running construction ends it early.
    if (BoostEnd(*building, *row) < time || building->bIsBuilding == 1)
        building->bIsBoosted = 0;
    if (recordOperation)
        RecordSuccess(*building);
    return building->bIsBoosted == 1;
}

// The order of the checks decides which error is reported: the wrong kind of building first, then
// its state, then missing production.
bool BuildingsController::CheckRegularProducer(const Site& site)
{
    const auto& [building, row] = site;
    if (!row->produce_when_full)
        return Refuse(BuildingsInvalidOperation, *building);
    if (!IsStanding(*building))
        return Refuse(BuildingStateInvalid, *building);
    if (AtLevel(row->resource_production, building->level) <= 0)
        return Refuse(BuildingsNoProduction, *building);
    return true;
}

// Here the state is checked first, even before the template is looked up, so a building under
// construction is refused for that reason alone.
bool BuildingsController::CheckCombinedProducer(const BuildingDynamicModel& building)
{
    if (!IsStanding(building))
        return Refuse(BuildingStateInvalid, building);
    const Template row = NeedTemplate(building.templateId);
    if (!row)
        return false;
    if (AtLevel(row->resource_production, building.level) <= 0)
        return Refuse(BuildingsNoProduction, building);
    if (row->produce_when_full)
        return Refuse(BuildingsInvalidOperation, building);
    return true;
}

// Both fields belong together: a fraction left behind would still be paid out after the restart.
void BuildingsController::RestartProduction(BuildingDynamicModel& building) const
{
    building.lastProductionTime = time;
    building.productionCarry = 0;
}
} // namespace Quendel
