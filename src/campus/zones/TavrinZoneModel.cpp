#include "campus/zones/TavrinZoneModel.h"

#include "engine/data/Fields.h"
#include "engine/data/Text.h"
#include "game-data/GameStaticModel.h"

#include <cmath>

namespace Quendel
{
const StaticSection<TavrinZoneStaticModel> campusZonesSection("zones");

namespace
{
/// Each innermost pair of brackets is one level's group; an empty one holds one empty id.
std::vector<std::vector<std::string>> ParsePrerequisites(std::string_view raw)
{
    std::vector<std::vector<std::string>> groups;
    size_t begin = std::string_view::npos;
    for (size_t i = 0; i < raw.size(); ++i)
        if (raw[i] == '[')
            begin = i + 1;
        else if (raw[i] == ']' && begin != std::string_view::npos)
        {
            groups.push_back(Split(raw.substr(begin, i - begin), ','));
            begin = std::string_view::npos;
        }
    return groups;
}

std::vector<std::vector<int>> RoundGoals(const std::vector<std::vector<float>>& raw)
{
    std::vector<std::vector<int>> goals(raw.size());
    for (size_t level = 0; level < raw.size(); ++level)
        for (const float goal : raw[level])
            goals[level].push_back(static_cast<int>(std::lrint(goal))); // halves go to the even neighbour
    return goals;
}
} // namespace

void TavrinZoneStaticModel::Describe(Fields& fields)
{
    ZoneStaticModel::Describe(fields);
    fields("controllerType", controllerType)("groupType", groupType)("moneyCost", moneyCost);
    fields("localizationKey", localizationKey)("icon", icon)("buildImage", buildImage);
    fields("repairTime", repairTime)("workerId", workerId)("maxWorkers", maxWorkers);
    fields("energyConsumed", energyConsumed)("buildersNeeded", buildersNeeded)("capacity", capacity);
    fields("minLevelOfParentToShowLevel0", minLevelOfParentToShowLevel0)("extraIncome", extraIncome);
    fields("motivationStat", motivationStat)("energyStat", energyStat)("breakProbability", breakProbability);
    fields("mainStat", mainStat)("extraStat", extraStat)("residenceCapacity", residenceCapacity);
    fields("prerequisites_raw", prerequisites_raw)("prerequisitesGoalsToLevelUpRAW", prerequisitesGoalsToLevelUpRAW);
    if (!fields.IsReading())
        return;
    prerequisitesToLevelUp = ParsePrerequisites(prerequisites_raw);
    prerequisitesGoalsToLevelUp = RoundGoals(prerequisitesGoalsToLevelUpRAW);
}

std::vector<std::string> TavrinZoneModel::GetRequisites(int ofLevel) const
{
    return GetValueFromArray(row.prerequisitesToLevelUp, ofLevel);
}

std::vector<int> TavrinZoneModel::GetRequisitesGoals(int ofLevel) const
{
    return GetValueFromArray(row.prerequisitesGoalsToLevelUp, ofLevel);
}

bool TavrinZoneModel::HasRequisites(int ofLevel) const
{
    const std::vector<std::string> ids = GetRequisites(ofLevel);
    return ids.size() > 1 || (ids.size() == 1 && !ids.front().empty());
}
} // namespace Quendel
