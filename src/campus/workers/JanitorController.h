#pragma once

#include "campus/people/TavrinPeopleController.h"

namespace Quendel
{
class GarbageController;

/// Cleans one spot as a timed job, and tells the person's graph CLEAN_FINISHED, or CLEAN_NOT_EXIST if the spot is gone.
class PeopleGarbageSubController : public Referable, public ITimedJobEventsListener
{
public:
    explicit PeopleGarbageSubController(TavrinPeopleController& person) : _person(person) {}

    bool IsCleaning() const;
    void AssignGarbage(GarbageController& garbage);
    void StartCleaningJob();
    /// Leaves the spot as it is, also in the middle of the job.
    void Dispose();

private:
    void OnJobStarted(TimedJobController& job) override { _person.TimedJob().OnJobStarted(job); }
    void OnJobProgress(TimedJobController& job) override { _person.TimedJob().OnJobProgress(job); }
    void OnJobFinished(TimedJobController& job) override;

    TavrinPeopleController& _person;
    Ref<GarbageController> _assignedGarbage;
};

class JanitorController : public TavrinPeopleController
{
public:
    using TavrinPeopleController::TavrinPeopleController;

    PeopleGarbageSubController& Garbage() { return _garbage; }
    bool IsIdle() const { return !_garbage.IsCleaning(); }

private:
    PeopleGarbageSubController _garbage{*this};
};
} // namespace Quendel
