#pragma once

#include "world/build-job/BuildJob.h"

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

namespace Quendel
{
/// Reads a list whose first entry belongs to level 1. Level 0 has nothing; levels past the end share the last entry.
template <class T>
T GetValueFromArray(const std::vector<T>& values, int level)
{
    if (values.empty() || level == 0)
        return T();
    return values[std::min(static_cast<size_t>(std::max(level, 1) - 1), values.size() - 1)];
}

/// A row of the static data's "zones".
struct ZoneStaticModel
{
    std::string id;
    std::string zoneType;
    int maxLevel = 0;
    std::vector<float> buildDuration; // seconds, per level
    std::vector<float> jobDuration; // seconds, per level
    std::vector<int> visualLevels; // the scenery that each level shows
    bool manualLoad = false; // its view is not refreshed on binding and loading

    void Describe(Fields& fields);
};

struct ZoneModel
{
    static constexpr int NOT_BUILT_LEVEL = 0;

    ZoneModel(std::string id, const ZoneStaticModel& row) : id(std::move(id)), row(row) {}
    virtual ~ZoneModel() = default;

    const std::string id;
    const ZoneStaticModel& row;
    int level = NOT_BUILT_LEVEL;

    float GetBuildDuration(int ofLevel) const { return GetValueFromArray(row.buildDuration, ofLevel); }
    float GetJobDuration(int ofLevel) const { return GetValueFromArray(row.jobDuration, ofLevel); }
};

struct ZoneSaveModel
{
    std::string id;
    std::string templateId;
    int level = 0;
    std::optional<BuildJobSaveModel> buildJob;

    void Describe(Fields& fields);
};

struct ZoneSettings
{
    /// How fast a construction goes at each speed level. It starts at level 0.
    std::vector<float> buildSpeedFactors{0, 1};

    void Describe(Fields& fields);
};
} // namespace Quendel
