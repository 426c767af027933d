/*
 * Lists the fields through which zone rows, zone saves and zone settings are read or written.
 */
#include "world/zones/ZoneModel.h"

#include "engine/data/Fields.h"

namespace Quendel
{
void ZoneStaticModel::Describe(Fields& fields)
{
    fields("id", id)("type", zoneType)("max_level", maxLevel);
    fields("build_duration", buildDuration)("job_duration", jobDuration);
    fields("visual_levels", visualLevels)("manual_load", manualLoad);
}

void ZoneSaveModel::Describe(Fields& fields)
{
    fields("id", id)("templateId", templateId)("level", level);
    // A zone without a construction gets no buildJob key in its save. On reading the field is
    // offered regardless, as buildJob is still empty then.
    if (buildJob || fields.IsReading())
        fields("buildJob", buildJob);
}

void ZoneSettings::Describe(Fields& fields)
{
    fields("buildSpeedFactors", buildSpeedFactors);
}
} // namespace Quendel
