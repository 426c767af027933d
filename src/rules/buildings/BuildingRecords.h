#pragma once

#include <algorithm>
#include <string>
#include <vector>

namespace Quendel
{
class Fields;

/// An amount of one resource.
struct BuildingCost
{
    std::string resource;
    int amount = 0;
};

/// A building template: a row of the static data. Entry L of a list describes level L; the first level is 0.
struct BuildingStaticModel
{
    std::string id;
    std::string name;
    int width = 0;
    int height = 0;
    std::string category;
    std::string worker_required = "none"; // the resource of which a running construction holds one
    std::vector<std::string> build_resource_1;
    std::vector<int> build_cost_1; // its length is the number of levels
    std::vector<std::string> build_resource_2;
    std::vector<int> build_cost_2;
    std::vector<int> build_duration; // seconds; 0 completes at once, and a negative one can't be built
    std::vector<int> experience_reward;
    std::vector<int> main_building_requeriment; // the level that the main building must have; may be empty
    std::vector<int> max_per_main_building_level; // by the main building's level: how many of these may exist
    std::vector<std::string> resource_produced;
    std::vector<int> resource_production; // units an hour; 0 makes it a store
    std::vector<int> resource_storage;
    std::vector<int> boost_cost; // in the premium resource
    int boost_duration = 0; // seconds
    double boost_factor = 1;
    bool produce_when_full = false; // true: it fills its own storage; false: it shares that with the warehouse

    bool Reaches(int level) const;
    /// The two costs of a level, of which either may be in "none".
    std::vector<BuildingCost> CostsAt(int level) const;
    void Describe(Fields& fields);
};

/// One building of the player. Its times are seconds of the rules' clock.
struct BuildingDynamicModel
{
    std::string id;
    std::string templateId;
    int level = -1; // the last completed one
    int storedResources = 0; // produced, and not yet collected
    int lastProductionTime = 0; // production is owed from then on
    int startBuildTime = 0;
    int bIsBuilding = 0;
    int bIsBoosted = 0;
    int boostStartTime = 0;
    int position = 0;

    /// Units still owed for the second before `lastProductionTime`, since a unit seldom ends on a whole second.
    /// Never saved.
    double productionCarry = 0;

    bool operator==(const BuildingDynamicModel&) const = default;
    void Describe(Fields& fields);
};

/// What came of one operation of the rules.
struct OperationRecord
{
    int time = 0;
    bool success = false;
    std::string message; // only of a failure
    int errorCode = 0; // one of ErrorCodes
};

struct BuildingOperationRecord : OperationRecord
{
    std::string buildingDataId;
    std::string buildingTemplateId;
    std::vector<std::string> resources; // what the operation moved
    std::vector<int> amounts; // one for each of the resources
    int xp = 0;
};

template <class T>
bool HasLevel(const std::vector<T>& list, int level)
{
    return level >= 0 && level < std::ssize(list);
}

/// The nearest level for which a template's list has an entry.
template <class T>
int ClampedTo(const std::vector<T>& list, int level)
{
    return std::max(0, std::min(level, static_cast<int>(list.size()) - 1));
}

/// A level's entry of a template's list. A level beyond the list reads its nearest end.
template <class T>
T AtLevel(const std::vector<T>& list, int level, T whenEmpty = T())
{
    return list.empty() ? whenEmpty : list[static_cast<size_t>(ClampedTo(list, level))];
}
} // namespace Quendel
