#pragma once

#include "campus/schedule/ScheduleType.h"
#include "engine/data/OrderedMap.h"

namespace Quendel
{
class Fields;

/// A row of the static data's "schedules", or of the player's own schedule.
struct TavrinScheduleStaticModel
{
    std::string id;
    std::string type; // the name of an eScheduleType
    std::vector<int> scheduleTimes; // unified: start, end, start, end …
    std::string icon;

    bool operator==(const TavrinScheduleStaticModel&) const = default;
    void Describe(Fields& fields);
};

/// By id, or by the name of their type.
using ScheduleRows = OrderedMap<std::string, TavrinScheduleStaticModel>;

/// A window of the day. It can't cross midnight: a night takes two, and the first ends at 2400.
struct ScheduleTime
{
    int unifiedTimeStarts = 0;
    int unifiedTimeEnds = 0;

    bool Contains(int unifiedTime) const { return unifiedTimeStarts <= unifiedTime && unifiedTime < unifiedTimeEnds; }
    auto operator<=>(const ScheduleTime&) const = default;
};

/// When in the day one activity takes place.
struct ScheduleModel
{
    ScheduleModel() = default;
    /// A last time without a partner is left out.
    explicit ScheduleModel(const TavrinScheduleStaticModel& row);

    TavrinScheduleStaticModel staticModel;
    eScheduleType type = eScheduleType::unknown;
    std::vector<ScheduleTime> scheduleTimes;

    bool Contains(int unifiedTime) const;
};

using ScheduleModels = OrderedMap<eScheduleType, ScheduleModel>;

struct TavrinSchedulePersistentModel
{
    ScheduleRows userSchedule; // "USER_STUDY" …
    ScheduleRows cachedSchedule; // "CACHED_STUDY" …: an edit that waits for the next day

    void Describe(Fields& fields);
};
} // namespace Quendel
