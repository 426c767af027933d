#include "campus/workers/JanitorController.h"

#include "world/garbage/Garbage.h"

namespace Quendel
{
namespace
{
constexpr std::string_view cleanFinished = "CLEAN_FINISHED", cleanNotExist = "CLEAN_NOT_EXIST";
}

bool PeopleGarbageSubController::IsCleaning() const
{
    return _assignedGarbage.Get() != nullptr;
}

void PeopleGarbageSubController::AssignGarbage(GarbageController& garbage)
{
    _assignedGarbage = &garbage;
}

void PeopleGarbageSubController::StartCleaningJob()
{
    if (!_assignedGarbage)
        return _person.SendEvent(cleanNotExist);
    const float seconds = _assignedGarbage->Model().GetCleaningDuration();
    _person.TimedJob().StartJob(_person.Services().Get<TimedJobsSystem>().Create(seconds, {}, this));
}

void PeopleGarbageSubController::Dispose()
{
    _assignedGarbage = nullptr;
    _person.TimedJob().CancelJob();
}

void PeopleGarbageSubController::OnJobFinished(TimedJobController& job)
{
    _person.TimedJob().OnJobFinished(job);
    GarbageController* garbage = std::exchange(_assignedGarbage, nullptr); // first: the graph may assign the next
    if (garbage)
        garbage->CleanGarbage();
    _person.SendEvent(garbage ? cleanFinished : cleanNotExist);
}
} // namespace Quendel
