#pragma once

#include "campus/people/TavrinPeopleController.h"
#include "campus/workers/WorkerType.h"
#include "engine/data/LeastOf.h"

namespace Quendel
{
struct WorkerModel : TavrinPeopleModel
{
    WorkerModel(int id, const TavrinPeopleStaticModel& row) : TavrinPeopleModel(id, row), _salary(row.hourlyMoney) {}

    /// By the hour. What a teacher is paid is its stat Salary instead.
    float Salary() const { return _salary; }

protected:
    float _salary;
};

/// One of the staff. The WorkersSystem hires and dismisses them.
class WorkerController : public TavrinPeopleController
{
public:
    WorkerController(std::unique_ptr<WorkerModel> model, Container& services)
        : TavrinPeopleController(std::move(model), services)
    {}

    WorkerModel& Model() const { return static_cast<WorkerModel&>(TavrinPeopleController::Model()); }
    eWorkerType Type() const { return ToWorkerType(Model().peopleType); }
};

/// Of two that are equally near, the first. None of an empty list.
template <class Worker>
Worker* ClosestPerson(vec3 position, const std::vector<Worker*>& workers)
{
    const auto distance = [position](
                              const Worker* worker) { return glm::distance(worker->View()->Position(), position); };
    return LeastOf(workers, distance);
}

/// One kind of work that is done as a timed job. At the job's end it changes the campus, and then tells the worker's
/// graph, which may give it the next piece of work at once.
class PeopleWorkSubController : public Referable, public ITimedJobEventsListener
{
public:
    explicit PeopleWorkSubController(TavrinPeopleController& person) : _person(person) {}

protected:
    void StartJob(float seconds)
    {
        _person.TimedJob().StartJob(_person.Services().Get<TimedJobsSystem>().Create(seconds, {}, this));
    }

    TavrinPeopleController& _person;

private:
    virtual void EndWork() = 0;

    void OnJobStarted(TimedJobController& job) final { _person.TimedJob().OnJobStarted(job); }
    void OnJobProgress(TimedJobController& job) final { _person.TimedJob().OnJobProgress(job); }
    void OnJobFinished(TimedJobController& job) final
    {
        _person.TimedJob().OnJobFinished(job);
        EndWork();
    }
};
} // namespace Quendel
