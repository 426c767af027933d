/*
 * Registers the "zones" section of the static data and ties each key of a row to its field in
 * TavrinZoneStaticModel.
 */
#include "campus/zones/TavrinZoneModel.h"

#include "engine/data/Fields.h"
#include "game-data/GameStaticModel.h"

namespace Quendel
{
const StaticSection<TavrinZoneStaticModel> campusZonesSection("zones");

void TavrinZoneStaticModel::Describe(Fields& fields)
{
    // The maxLevel that NextLevel clamps to is not among the names below, so it has to come from
    // the base.
    ZoneStaticModel::Describe(fields);
    fields("controllerType", controllerType)("groupType", groupType)("moneyCost", moneyCost);
    fields("localizationKey", localizationKey)("icon", icon)("buildImage", buildImage);
    fields("repairTime", repairTime)("workerId", workerId)("maxWorkers", maxWorkers);
    fields("energyConsumed", energyConsumed)("buildersNeeded", buildersNeeded)("capacity", capacity);
    fields("minLevelOfParentToShowLevel0", minLevelOfParentToShowLevel0)("extraIncome", extraIncome);
    fields("motivationStat", motivationStat)("energyStat", energyStat)("breakProbability", breakProbability);
    fields("mainStat", mainStat)("extraStat", extraStat)("residenceCapacity", residenceCapacity);
    fields("asksForReview", asksForReview);
    // The prerequisites get the same Fields as the row itself.
    prerequisites.Describe(fields);
}
} // namespace Quendel
