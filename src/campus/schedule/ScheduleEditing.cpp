/*
 * Turns a schedule into the 24 hours of the editor and back. On the way there, rows become
 * entries, entries become windows sorted by start, and each window claims its hours. On the way
 * back, runs of equal hours become windows again, and those of one type are gathered in one row.
 * Minutes are lost on the way, since an hour is the smallest step.
 */
#include "campus/schedule/ScheduleEditing.h"

#include "campus/schedule/ScheduleSources.h"
#include "core-runtime/time/TimeService.h"
#include "engine/objects/Container.h"

#include <algorithm>

namespace Quendel
{
namespace
{
// Unified times count a hundred to the hour, so 1630 / HOUR is 16.
constexpr int HOUR = TimeService::UNIFIED_HOUR;

/// Adds it, without times, if it is new.
TavrinScheduleStaticModel& RowOf(eScheduleType type, ScheduleRows& rows)
{
    const std::string name = ConvertScheduleTypeToString(type);
    if (!rows.contains(name))
        rows[name] = {name, name, {}, "icon_" + name};
    return rows[name];
}
} // namespace

void ScheduleConverter::Inject(Container& container)
{
    container.Fill(_staticModelsService);
}

ScheduleConverter::Windows ScheduleConverter::ConvertToSortedScheduleByTime(const ScheduleModels& entries)
{
    std::vector<Windows::Entry> all;
    for (const auto& [type, entry] : entries)
        for (const ScheduleTime window : entry.scheduleTimes)
            all.emplace_back(window, type);
    // Stable, so that of two equal windows the one from the earlier entry comes first and is kept
    // below.
    std::ranges::stable_sort(all, {}, [](const Windows::Entry& entry) { return entry.first.unifiedTimeStarts; });

    Windows sorted;
    for (const auto& [window, type] : all)
        if (!sorted.contains(window))
            sorted[window] = type;
    return sorted;
}

ScheduleConverter::Hours ScheduleConverter::ConverToScheduleEditorType(const Windows& windows)
{
    Hours hours{};
    for (const auto& [window, type] : windows)
        for (const size_t hour : GetTotalTimeEntries(window))
            if (hour < hours.size() && hours[hour] == eScheduleType::unknown)
                hours[hour] = type;
    return hours;
}

std::vector<int> ScheduleConverter::GetTotalTimeEntries(ScheduleTime window)
{
    // The first hour is put in before any check: 1630 to 1900 gives 16, 17 and 18, while 2100 to
    // 600, whose end lies before its start, gives just 21.
    std::vector<int> hours{window.unifiedTimeStarts / HOUR};
    while (hours.back() + 1 < window.unifiedTimeEnds / HOUR)
        hours.push_back(hours.back() + 1);
    return hours;
}

ScheduleConverter::Windows ScheduleConverter::RegroupScheduleEntries(const Hours& hours)
{
    Windows windows;
    // The end goes one past the last hour, so that the last run is closed too, at 2400.
    for (size_t start = 0, end = 1; end <= hours.size(); ++end)
        if (end == hours.size() || hours[end] != hours[start])
        {
            windows[{static_cast<int>(start) * HOUR, static_cast<int>(end) * HOUR}] = hours[start];
            start = end;
        }
    return windows;
}

ScheduleRows ScheduleConverter::ConvertFromEditorToPersistentModel(const Hours& hours)
{
    ScheduleRows rows;
    for (const auto& [window, type] : RegroupScheduleEntries(hours))
    {
        // Sleep in the hours 0 to 6 and 22 to 23 gives one row with 0, 700, 2200, 2400. Hours that
        // nothing covers get a row as well, named "unknown".
        std::vector<int>& times = RowOf(type, rows).scheduleTimes;
        times.push_back(window.unifiedTimeStarts);
        times.push_back(window.unifiedTimeEnds);
    }
    return rows;
}

ScheduleRows ScheduleConverter::GetDefaultScheduleAsPersistentModel() const
{
    ScheduleRows rows;
    for (const eScheduleType type : scheduleTypes)
        if (const TavrinScheduleStaticModel* row = _staticModelsService->GetDefaultModelFromType(type))
            RowOf(type, rows).scheduleTimes = row->scheduleTimes;
    return rows;
}

ScheduleModels ScheduleConverter::ConvertFromPersistentModelToScheduleMenu(const ScheduleRows& rows)
{
    ScheduleModels entries;
    for (const auto& [id, row] : rows)
        if (const eScheduleType type = ToScheduleType(row.type); !entries.contains(type))
            entries[type] = ScheduleModel(row);
    return entries;
}
} // namespace Quendel
