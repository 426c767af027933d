/*
 * Splits a zone of the campus into a row of static data and a model that changes during play. The
 * model refers to its row and adds the broken flag to the level it has from ZoneModel. Most
 * getters take the level to look up, so a caller can ask about a level that the zone has not
 * reached. The constants give the texts that rows and graphs use.
 */
#pragma once

#include "campus/statistics/Prerequisites.h"
#include "world/zones/ZoneModel.h"

#include <array>
#include <string_view>

namespace Quendel
{
/// What a row's `groupType`, `zoneType` and `controllerType` may be, and what zones' graphs hear.
namespace TavrinZonesConstants
{
// Rows hold these as plain text, so the spelling and case here have to match the data exactly.
inline constexpr std::string_view CONTAINER_GROUP_TYPE = "Container";
inline constexpr std::string_view ELEMENT_GROUP_TYPE = "Element";

inline constexpr std::string_view CANTEEN_TYPE = "Canteen";
inline constexpr std::string_view GARDEN_TYPE = "Garden";
inline constexpr std::string_view FACULTY_TYPE = "Faculty";
inline constexpr std::string_view CLASSROOM_TYPE = "Classroom";
inline constexpr std::string_view BATHROOM_TYPE = "Bathroom";
inline constexpr std::string_view RECTORATE_TYPE = "Rectorate";
inline constexpr std::string_view LIBRARY_TYPE = "Library";
inline constexpr std::string_view RESIDENCE_TYPE = "Residence";
inline constexpr std::string_view GYM_TYPE = "Gym";

inline constexpr std::string_view LIBRARY_ID = "T_LIBRARY";
inline constexpr std::string_view RECTORATE_ID = "T_RECTORATE";

inline constexpr std::string_view QUEUE_CLOSE_EVENT = "QUEUE_CLOSE";
inline constexpr std::string_view QUEUE_OPEN_EVENT = "QUEUE_OPEN";
inline constexpr std::string_view QUEUE_ENTER_EVENT = "QUEUE_ENTER";

// The size of each list is deduced from its entries, so adding a type also changes the type of the
// array.
inline constexpr std::array AllowedContainersWithoutChildernZoneTypes{RECTORATE_TYPE, RESIDENCE_TYPE};
inline constexpr std::array AllowedFreeTimeZoneTypes{GARDEN_TYPE};
inline constexpr std::array AllowedHighEnergyFreeTimeZoneTypes{GYM_TYPE};
inline constexpr std::array AllowedExtraTimeZoneTypes{LIBRARY_TYPE};
} // namespace TavrinZonesConstants

/// A row of the static data's "zones" with all that the campus knows of it. Its lists are per level, from level 1.
struct TavrinZoneStaticModel : ZoneStaticModel
{
    std::string controllerType;
    std::string groupType;
    std::vector<double> moneyCost;
    std::string localizationKey;
    std::string icon;
    std::string buildImage;
    std::vector<float> repairTime; // seconds
    std::string workerId;
    std::vector<int> maxWorkers;
    std::vector<int> energyConsumed;
    std::vector<int> buildersNeeded;
    int capacity = 0; // students
    int minLevelOfParentToShowLevel0 = 0;
    std::vector<double> extraIncome; // from each student
    std::vector<float> motivationStat; // what a stay gives
    std::vector<float> energyStat; // what a stay gives
    float breakProbability = 0; // of each use
    std::string mainStat;
    std::vector<int> extraStat;
    std::vector<int> residenceCapacity;
    Prerequisites prerequisites;
    bool asksForReview = false; // of the game, when it first stands

    void Describe(Fields& fields);
};

struct TavrinZoneModel : ZoneModel
{
    // The base and the member below get the same row, so both read the same data.
    TavrinZoneModel(std::string id, const TavrinZoneStaticModel& row) : ZoneModel(std::move(id), row), row(row) {}

    // A reference and not a copy: the row has to outlive the model, and one model can't be
    // assigned to another.
    const TavrinZoneStaticModel& row;
    // While this is set, the controller's IsUsable is false even for a built zone.
    bool broken = false;

    // Stops at the last level: with a maxLevel of 3, level 0 gives 1, and level 3 gives 3 again. A
    // result equal to the current level therefore means that there is nothing higher.
    int NextLevel() const { return std::max(0, std::min(level + 1, row.maxLevel)); }

    // Here and below, ofLevel is a level and not an index: the lists begin with level 1.
    // GetValueFromArray does the lookup.
    double GetBuildMoneyCost(int ofLevel) const { return GetValueFromArray(row.moneyCost, ofLevel); }
    int GetWorkersCapacity(int ofLevel) const { return GetValueFromArray(row.maxWorkers, ofLevel); }
    int GetEnergyConsumed(int ofLevel) const { return GetValueFromArray(row.energyConsumed, ofLevel); }
    double GetExtraIncome(int ofLevel) const { return GetValueFromArray(row.extraIncome, ofLevel); }
    float GetEnergyStat(int ofLevel) const { return GetValueFromArray(row.energyStat, ofLevel); }
    float GetMotivationStat(int ofLevel) const { return GetValueFromArray(row.motivationStat, ofLevel); }
    int GetExtraStat(int ofLevel) const { return GetValueFromArray(row.extraStat, ofLevel); }
    int GetResidenceCapacity(int ofLevel) const { return GetValueFromArray(row.residenceCapacity, ofLevel); }
    float GetRepairDuration(int ofLevel) const { return GetValueFromArray(row.repairTime, ofLevel); }
    /// For the next level.
    int GetBuildersNeeded() const { return GetValueFromArray(row.buildersNeeded, level + 1); }
    // This and the capacity are single values of the row, so a new level changes neither.
    float GetBreakProbability() const { return row.breakProbability; }
    int GetCapacity() const { return row.capacity; }
};
} // namespace Quendel
