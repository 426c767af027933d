#pragma once

#include "campus/schedule/ScheduleModel.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class ScheduleStaticModelsService;

/// Between the shapes of a schedule: the rows that are saved, the entries that run, and the hours that are edited.
class ScheduleConverter : public Service
{
public:
    /// By their start.
    using Windows = OrderedMap<ScheduleTime, eScheduleType>;
    /// By the hour of the day. One that nothing covers is unknown.
    using Hours = std::array<eScheduleType, 24>;

    /// Of two entries with the same window, the first has it.
    static Windows ConvertToSortedScheduleByTime(const ScheduleModels& entries);
    /// Of two windows in one hour, the earlier has it.
    static Hours ConverToScheduleEditorType(const Windows& windows);
    /// From the hour in which it starts up to the one in which it ends, and always the first.
    static std::vector<int> GetTotalTimeEntries(ScheduleTime window);

    /// One window for each run of equal hours.
    static Windows RegroupScheduleEntries(const Hours& hours);
    /// These two give rows by the name of their type.
    static ScheduleRows ConvertFromEditorToPersistentModel(const Hours& hours);
    ScheduleRows GetDefaultScheduleAsPersistentModel() const;
    /// Of two rows of one type, the first counts.
    static ScheduleModels ConvertFromPersistentModelToScheduleMenu(const ScheduleRows& rows);

private:
    void Inject(Container& container) override;

    ScheduleStaticModelsService* _staticModelsService = nullptr;
};
} // namespace Quendel
