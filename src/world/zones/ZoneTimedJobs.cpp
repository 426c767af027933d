/*
 * Makes timed jobs for one zone and stands between each job and whoever asked for it. A job
 * reports to this object, which tells the zone's view of its start and end and passes the call on
 * to the listener stored under the job's id. That entry goes when the job finishes, when Dispose
 * clears the map, or at the next creation if the job no longer exists.
 */
#include "world/zones/ZoneTimedJobs.h"

#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "world/zones/ZoneController.h"
#include "world/zones/ZoneView.h"

namespace Quendel
{
TimedJobsSystem::Job ZoneTimedJobsSubController::CreateJob(Ref<ITimedJobEventsListener> listener)
{
    return CreateJobLasting(_zone.Model().GetJobDuration(_zone.Level()), listener);
}

TimedJobsSystem::Job ZoneTimedJobsSubController::CreateJob(Ref<ITimedJobEventsListener> listener, int type)
{
    if (auto* durations = _zone.Services().Find<ITimedJobDurationProvider>())
        return CreateJobLasting(durations->GetJobDuration(_zone, type), listener);
    // The type is lost here: the job lasts as long as the zone's row says.
    LogError("The optionalJobDurationProvider hasn't been injected. Using the default job creator.");
    return CreateJob(listener);
}

TimedJobsSystem::Job ZoneTimedJobsSubController::CreateJobLasting(float duration, Ref<ITimedJobEventsListener> listener)
{
    auto& jobs = _zone.Services().Get<TimedJobsSystem>();
    // Such jobs never reach OnJobFinished, which would otherwise drop their entry.
    std::erase_if(_listenersByJob, [&](const auto& entry) { return !jobs.Find(entry.first); }); // removed unfinished

    auto* effects = _zone.Services().Find<IZoneTimedJobEffectsService>();
    auto job = jobs.Create(duration, effects ? effects->CreateEffects(_zone) : TimedJobEffects(), this);
    // The id is known only once the job exists. The caller starts it after this, so OnJobStarted
    // already finds the listener.
    _listenersByJob[job->model.id] = listener;
    return job;
}

void ZoneTimedJobsSubController::OnJobStarted(TimedJobController& job)
{
    if (ZoneView* view = _zone.BaseView())
        view->OnUseStarted();
    if (ITimedJobEventsListener* listener = FindListener(job))
        listener->OnJobStarted(job);
}

void ZoneTimedJobsSubController::OnJobProgress(TimedJobController& job)
{
    if (ITimedJobEventsListener* listener = FindListener(job))
        listener->OnJobProgress(job);
}

void ZoneTimedJobsSubController::OnJobFinished(TimedJobController& job)
{
    if (ZoneView* view = _zone.BaseView())
        view->OnUseFinished();
    if (ITimedJobEventsListener* listener = FindListener(job))
        listener->OnJobFinished(job);
    // Erased last, as FindListener needs the entry. It goes by id because a listener that creates
    // its next job in the call above changes this map.
    _listenersByJob.erase(job.model.id);
}

ITimedJobEventsListener* ZoneTimedJobsSubController::FindListener(const TimedJobController& job) const
{
    const auto found = _listenersByJob.find(job.model.id);
    return found == _listenersByJob.end() ? nullptr : found->second.Get();
}
} // namespace Quendel
