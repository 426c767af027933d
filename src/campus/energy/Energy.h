#pragma once

#include "engine/data/Range.h"
#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <optional>

namespace Quendel
{
class CurrencyService;
class GameStaticModel;
class TavrinZoneController;
class ZonesSystem;

namespace EnergyConstants
{
/// The item type under which a level is paid.
inline const std::string ENERGY = "ENERGY";

inline std::string GetEnergyIdByLevel(int level)
{
    return "ENERGY_LEVEL_" + std::to_string(level);
}
} // namespace EnergyConstants

/// A row of the static data's "energy", under the id of its campus.
struct EnergyStaticModel
{
    std::string id;
    int maxLevel = 0; // how many there are: they count from 0
    std::vector<int> energyBaseCapacity; // of each level
    std::vector<int> energyUpgradeCost; // of reaching each level
    std::vector<Range<int>> EnergyCostRanges; // of the overcharge: what is consumed beyond the capacity
    std::vector<double> energyCostValues; // the hourly bill in each range

    void Describe(Fields& fields);
};

struct EnergyModel
{
    const EnergyStaticModel& row;
    int level = 0;

    bool IsMaxLevel() const { return level >= row.maxLevel - 1; }
    int GetBaseCapacity() const { return row.energyBaseCapacity.at(level); }
    // Both are 0 at the last level.
    int GetLevelUpCost() const { return IsMaxLevel() ? 0 : row.energyUpgradeCost.at(level + 1); }
    int GetNextLevelCapacity() const { return IsMaxLevel() ? 0 : row.energyBaseCapacity.at(level + 1); }

    /// The hourly bill. Nothing below the first range.
    double GetEnergyCost(int overcharge) const;
    /// The last one if no range holds it, be it above or below them.
    int GetEnergyCostRangeIndex(int overcharge) const;
    double GetEnergyCostByCostRangeIndex(int index) const;
};

struct EnergyPersistentModel
{
    int level = 0;

    void Describe(Fields& fields);
};

/// The electricity that the built zones consume, what the campus's energy level covers, and the bill for the rest.
class EnergyService : public Service
{
public:
    /// The consumption or the capacity has changed. It carries the capacity either way.
    Event<int /*capacity*/> onEnergyValueChanged;
    Event<double /*cost*/> onEnergyCostValueChanged;
    /// The three numbers have followed already.
    Event<> onLevelUp;

    /// Before the campus loads. The numbers follow with Load.
    void Initialize(const std::string& campusId);
    /// After a zone has changed its level.
    void Refresh();
    /// False, and nothing happens, at the last level or without the money.
    [[nodiscard]] bool BuyLevel();
    /// For free. Does nothing at the last.
    void LevelUp();

    const EnergyModel& Model() const { return _model.value(); }
    int EnergyConsumed() const { return _consumed; }
    int EnergyCapacity() const { return _capacity; }
    /// An hour.
    double EnergyCurrencyCost() const { return _cost; }

    double GetEnergyCost() const { return Model().GetEnergyCost(_consumed - _capacity); }
    int GetEnergyCapacity() const { return Model().GetBaseCapacity(); }
    bool HasEnough(int added) const { return _capacity >= added + _consumed; }
    /// A room has its first level before its building stands, and consumes nothing until then.
    static bool ZoneHasEnergy(const TavrinZoneController& zone);

    void Load(const EnergyPersistentModel& saved);
    EnergyPersistentModel Save() const { return {Model().level}; }

private:
    void Inject(Container& container) override;
    void RefreshConsumedEnergy();
    void RefreshEnergyCapacity();
    void RefreshEnergyMoneyCost();

    CurrencyService* _purse = nullptr;
    GameStaticModel* _staticModel = nullptr;
    ZonesSystem* _zones = nullptr;

    std::optional<EnergyModel> _model;
    int _consumed = 0;
    int _capacity = 0;
    double _cost = 0;
};

void InstallEnergy(Container& container);
} // namespace Quendel
