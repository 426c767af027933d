/*
 * Plays the day: the rows in force become _entries, and each tick compares these with the time and
 * raises a start or an end where something changed. _entriesLaunched holds what was started and
 * not ended. When the day or the rows change, its types move to _forgotten, and the next Refresh
 * decides whether they are still owed an end. A load has to fill the player's rows before
 * Initialize reads them.
 */
#include "campus/schedule/Schedule.h"

#include "campus/schedule/ScheduleEditing.h"
#include "campus/schedule/ScheduleSources.h"
#include "campus/schedule/ScheduleValidator.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"

#include <algorithm>

namespace Quendel
{
void TavrinScheduleService::Inject(Container& container)
{
    container.Fill(_staticModelsService, _time, _user);
}

void TavrinScheduleService::Initialize()
{
    _entries.clear();
    for (const eScheduleType type : scheduleTypes)
        if (const TavrinScheduleStaticModel* row = _staticModelsService->FromType(type))
            _entries[type] = ScheduleModel(*row);
    // Raises nothing by itself. The next Refresh ends what the new rows no longer have on, and
    // starts again what they do.
    ForgetLaunched();
}

void TavrinScheduleService::ApplyLastModification()
{
    if (_user->ApplyLastModification())
        Initialize();
}

void TavrinScheduleService::OnGameDayElapsed(int time)
{
    ForgetLaunched();
    // Not Refresh, which would settle _forgotten at once. What lasted until 2400 gets its end from
    // OnGameHourElapsed, which comes after this.
    RefreshEntries(time);
}

void TavrinScheduleService::ForgetLaunched()
{
    // Midnight with a new edit comes here twice, from Initialize and from OnGameDayElapsed. The
    // check keeps a type from being listed, and so ended, twice.
    for (const eScheduleType type : std::exchange(_entriesLaunched, {}))
        if (std::ranges::count(_forgotten, type) == 0)
            _forgotten.push_back(type);
}

void TavrinScheduleService::Refresh(int time)
{
    // A type that is on now is owed no end, as it only starts again. One that was launched again
    // meanwhile is left to RefreshEntries, which would otherwise end it a second time.
    for (const eScheduleType type : std::exchange(_forgotten, {}))
        if (!IsScheduleEventActive(type, time) && std::ranges::count(_entriesLaunched, type) == 0)
            onScheduleEnds(type);
    RefreshEntries(time);
}

void TavrinScheduleService::RefreshEntries(int time)
{
    // Within one tick the events follow the order of the types, not of the windows: at 800 study
    // can start before free ends.
    for (const eScheduleType type : scheduleTypes)
    {
        const bool isActive = IsScheduleEventActive(type, time);
        if (isActive && std::ranges::count(_entriesLaunched, type) == 0)
        {
            _entriesLaunched.push_back(type);
            onScheduleStarts(type);
        }
        else if (!isActive && std::erase(_entriesLaunched, type) > 0)
            onScheduleEnds(type);
    }
}

bool TavrinScheduleService::IsScheduleEventActive(eScheduleType type, int time, int timeBefore, int timeAfter) const
{
    const ScheduleModel* entry = _entries.Find(type);
    return entry && std::ranges::any_of(entry->scheduleTimes, [&](ScheduleTime window) {
        const int from = TimeService::SubstractDurationToDuration(window.unifiedTimeStarts, timeBefore);
        const int to = TimeService::AddDurationToDuration(window.unifiedTimeEnds, timeAfter);
        // The end is exclusive, so a window from 1200 to 1400 is over at 1400, and with 30 minutes
        // after it at 1430.
        return from <= time && time < to;
    });
}

std::vector<const ScheduleModel*> TavrinScheduleService::ActivitiesInGameTime(int time) const
{
    // The pointers lead into _entries, which Initialize clears, so they must not be kept beyond
    // it.
    std::vector<const ScheduleModel*> activities;
    for (const auto& [type, entry] : _entries)
        if (entry.Contains(time))
            activities.push_back(&entry);
    return activities;
}

std::vector<const ScheduleModel*> TavrinScheduleService::CurrentActivies() const
{
    return ActivitiesInGameTime(_time->GameTime());
}

const ScheduleModel* TavrinScheduleService::GetScheduleModel(eScheduleType type) const
{
    const ScheduleModel* entry = _entries.Find(type);
    if (!entry)
        LogWarning(
            "#Schedule# Entry key " + ConvertScheduleTypeToString(type) + " was not found in Schedule dictionary");
    return entry;
}

void SchedulePersistenceService::Inject(Container& container)
{
    container.Fill(_user, _schedule);
}

TavrinSchedulePersistentModel SchedulePersistenceService::Save() const
{
    return {_user->UserDefinedSchedule(), _user->CachedSchedule()};
}

void SchedulePersistenceService::Load(const TavrinSchedulePersistentModel& saved)
{
    _user->Load(saved);
    _schedule->Initialize();
}

void InstallSchedule(Container& container)
{
    container.Bind<TavrinScheduleService>();
    container.Bind<ScheduleStaticModelsService>();
    container.Bind<UserDefinedScheduleModelsService>();
    container.Bind<DefaultScheduleModelsService>();
    container.Bind<TavrinScheduleValidatorService>();
    container.Bind<SchedulePersistenceService>();
    container.Bind<ScheduleConverter>();
}
} // namespace Quendel
