/*
 * Adds up what the built zones consume, compares it with the capacity of the campus's energy
 * level, and looks up the hourly bill for the excess. Initialize has to pick the campus's row
 * before Load sets the level, since Load and the level-ups work on that model. Every change ends
 * in Refresh, which recomputes the three cached numbers and raises an event just for those that
 * differ.
 */
#include "campus/energy/Energy.h"

#include "campus/money/CurrencyService.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Fields.h"
#include "engine/objects/Container.h"
#include "game-data/GameStaticModel.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>

namespace Quendel
{
const StaticSection<EnergyStaticModel> energySection("energy");

void EnergyStaticModel::Describe(Fields& fields)
{
    fields("id", id)("maxLevel", maxLevel);
    fields("energyBaseCapacity", energyBaseCapacity)("energyUpgradeCost", energyUpgradeCost);
    DescribeRanges(fields, "energy_cost_ranges", EnergyCostRanges);
    fields("energyCostValues", energyCostValues);
    if (!fields.IsReading())
        return;
    // The level is later used as an index into both lists, so a row that passes here has an entry
    // for each level.
    if (maxLevel < 1 || std::ssize(energyBaseCapacity) < maxLevel || std::ssize(energyUpgradeCost) < maxLevel)
        fields.Fail("needs a maxLevel above 0, and as many entries in energyBaseCapacity and energyUpgradeCost");
    if (EnergyCostRanges.empty() || energyCostValues.size() < EnergyCostRanges.size())
        fields.Fail("needs a range in energy_cost_ranges, and for each an entry in energyCostValues");
}

double EnergyModel::GetEnergyCost(int overcharge) const
{
    // This relies on the first range being the lowest, and on there being one, which Describe has
    // checked.
    if (overcharge < row.EnergyCostRanges.front().Min)
        return 0;
    return GetEnergyCostByCostRangeIndex(GetEnergyCostRangeIndex(overcharge));
}

int EnergyModel::GetEnergyCostRangeIndex(int overcharge) const
{
    // The last range is never tested, as it takes whatever no other holds. With ranges 1-10, 11-50
    // and 51-9999, an overcharge of 11 gives index 1 and 10000 gives 2.
    const int last = static_cast<int>(row.EnergyCostRanges.size()) - 1;
    for (int i = 0; i < last; ++i)
        if (row.EnergyCostRanges[i].ContainsValue(overcharge))
            return i;
    return last;
}

double EnergyModel::GetEnergyCostByCostRangeIndex(int index) const
{
    return row.energyCostValues[std::clamp(index, 0, static_cast<int>(row.energyCostValues.size()) - 1)];
}

void EnergyPersistentModel::Describe(Fields& fields)
{
    fields("level", level);
}

void EnergyService::Inject(Container& container)
{
    container.Fill(_purse, _staticModel, _zones);
}

void EnergyService::Initialize(const std::string& campusId)
{
    // The model holds a reference to its row and so can't be assigned; emplace builds a new one,
    // at level 0. The row must outlive it.
    _model.emplace(EnergyModel{_staticModel->Require<EnergyStaticModel>(campusId)});
}

void EnergyService::Load(const EnergyPersistentModel& saved)
{
    // Keeps a saved level within the row, which may have fewer levels than when the game was
    // saved. It throws if Initialize hasn't run.
    _model.value().level = std::clamp(saved.level, 0, Model().row.maxLevel - 1);
    Refresh();
}

bool EnergyService::BuyLevel()
{
    // The order matters. At the last level the cost is 0, so the level must be checked before the
    // purse, and paying comes last so that money is taken only when a level follows.
    if (Model().IsMaxLevel() ||
        !_purse->SpendMoney(Model().GetLevelUpCost(), EnergyConstants::ENERGY, eCurrencyConcept::ZoneUpgrade))
        return false;
    LevelUp();
    return true;
}

void EnergyService::LevelUp()
{
    if (Model().IsMaxLevel())
        return;
    ++_model->level;
    // Comes before onLevelUp, whose listeners may read the new capacity and bill.
    Refresh();
    onLevelUp();
}

bool EnergyService::ZoneHasEnergy(const TavrinZoneController& zone)
{
    return zone.IsBuilt() && zone.Model().GetEnergyConsumed(zone.Level()) > 0;
}

void EnergyService::Refresh()
{
    RefreshConsumedEnergy();
    RefreshEnergyCapacity();
    // Has to be last, because the bill is computed from the stored consumption and capacity.
    RefreshEnergyMoneyCost();
}

void EnergyService::RefreshConsumedEnergy()
{
    int consumed = 0;
    for (const TavrinZoneController* zone : _zones->Find<TavrinZoneController>(&ZoneHasEnergy))
        consumed += zone->Model().GetEnergyConsumed(zone->Level());
    // The new value is stored before the event, so a listener reads it already. The bill follows
    // only afterwards and is told by its own event.
    if (std::exchange(_consumed, consumed) != consumed)
        onEnergyValueChanged(_capacity);
}

void EnergyService::RefreshEnergyCapacity()
{
    const int capacity = GetEnergyCapacity();
    if (std::exchange(_capacity, capacity) != capacity)
        onEnergyValueChanged(capacity);
}

void EnergyService::RefreshEnergyMoneyCost()
{
    // With 45 consumed and a capacity of 30, the bill is that of an overcharge of 15.
    const double cost = GetEnergyCost();
    if (std::exchange(_cost, cost) != cost)
        onEnergyCostValueChanged(cost);
}

void InstallEnergy(Container& container)
{
    container.Bind<EnergyService>();
}
} // namespace Quendel
