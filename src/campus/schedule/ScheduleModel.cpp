/*
 * Names the fields under which schedule rows are stored, and pairs a row's flat list of times into
 * the windows that Contains searches.
 */
#include "campus/schedule/ScheduleModel.h"

#include "engine/data/Fields.h"

#include <algorithm>

namespace Quendel
{
void TavrinScheduleStaticModel::Describe(Fields& fields)
{
    fields("id", id)("type", type)("scheduleTimes", scheduleTimes)("icon", icon);
}

ScheduleModel::ScheduleModel(const TavrinScheduleStaticModel& row) : staticModel(row), type(ToScheduleType(row.type))
{
    // Adding to i, not subtracting from the size, keeps an empty list from wrapping around. From
    // 800, 1600, 1700 comes one window.
    for (size_t i = 0; i + 1 < row.scheduleTimes.size(); i += 2)
        scheduleTimes.push_back({row.scheduleTimes[i], row.scheduleTimes[i + 1]});
}

bool ScheduleModel::Contains(int unifiedTime) const
{
    return std::ranges::any_of(scheduleTimes, [&](ScheduleTime window) { return window.Contains(unifiedTime); });
}

void TavrinSchedulePersistentModel::Describe(Fields& fields)
{
    fields("userSchedule", userSchedule)("cachedSchedule", cachedSchedule);
}
} // namespace Quendel
