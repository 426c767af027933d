#pragma once

#include "engine/objects/Service.h"

#include <map>
#include <string>

namespace Quendel
{
enum class eStatType;

/// The bonuses that raise one thing. Each row counts once: a higher level replaces its value.
class AccumulatedBonus
{
public:
    void AddBonus(const std::string& staticId, float value) { _values[staticId] = value; }
    void RemoveBonus(const std::string& staticId) { _values.erase(staticId); }
    void Reset() { _values.clear(); }

    /// To multiply by: 1 without any bonus.
    float PercentageBonus() const { return 1 + AdditiveBonusFloat(); }
    /// Halves go to the even neighbour.
    int AdditiveBonus() const;
    float AdditiveBonusFloat() const;

private:
    std::map<std::string, float> _values;
};

/// Only the keys that a bonus names have a bucket.
template <class Key>
using KeyedBonus = std::map<Key, AccumulatedBonus>;

/// All that research and cards have raised, for the rules to read. The BonusSystem fills it; nothing here is saved.
class BonusRuntimeModel : public Service
{
public:
    // By the id of a faculty, and by its subject.
    KeyedBonus<std::string> FacultyEarningBonus;
    KeyedBonus<eStatType> StatEarningBonus;
    KeyedBonus<std::string> FacultyLearningCapacity;
    KeyedBonus<eStatType> StatLearningCapacity;
    KeyedBonus<std::string> FacultyLearningBonus;
    KeyedBonus<eStatType> StatLearningBonus;
    KeyedBonus<std::string> FacultyClassroomEnergyBonus;
    KeyedBonus<eStatType> StatClassroomEnergyBonus;

    AccumulatedBonus TotalEarning;
    AccumulatedBonus CleaningSpeed;
    AccumulatedBonus RepairSpeed;
    AccumulatedBonus EatBonus;
    AccumulatedBonus FreeTimeBonus;
    AccumulatedBonus ClassroomEnergyBonus;
    AccumulatedBonus StudentSpeedBonus;
    AccumulatedBonus AcademicYearsBonus;
    AccumulatedBonus GymMotivationBonus;
    KeyedBonus<std::string> WorkersMaxCapacityBonus; // by the name of the eWorkerType

    // No rule reads these.
    AccumulatedBonus InstallationBonus;
    AccumulatedBonus ConstructionBonus;
    AccumulatedBonus ExtracurricularBonus;
    KeyedBonus<std::string> ExtracurricularBuildingBonus;

    template <class Key>
    static float GetBonusMultiplier(const KeyedBonus<Key>& buckets, const std::type_identity_t<Key>& key)
    {
        return 1 + GetBonusAdditiveFloat(buckets, key);
    }

    template <class Key>
    static float GetBonusAdditiveFloat(const KeyedBonus<Key>& buckets, const std::type_identity_t<Key>& key)
    {
        const auto found = buckets.find(key);
        return found == buckets.end() ? 0 : found->second.AdditiveBonusFloat();
    }

    template <class Key>
    static int GetBonusAdditive(const KeyedBonus<Key>& buckets, const std::type_identity_t<Key>& key)
    {
        const auto found = buckets.find(key);
        return found == buckets.end() ? 0 : found->second.AdditiveBonus();
    }
};
} // namespace Quendel
