#pragma once

#include "core-runtime/timed-jobs/TimedJobs.h"

#include <map>

namespace Quendel
{
class ZoneController;

/// How long the game's own types of job take in a zone, in seconds.
class ITimedJobDurationProvider
{
public:
    virtual ~ITimedJobDurationProvider() = default;
    virtual float GetJobDuration(ZoneController& zone, int type) = 0;
};

/// Where the game binds none, jobs have no effects.
class IZoneTimedJobEffectsService
{
public:
    virtual ~IZoneTimedJobEffectsService() = default;
    virtual TimedJobEffects CreateEffects(ZoneController& zone) = 0;
};

/// Makes the jobs that people do in a zone, and tells the zone's view when it is in use. The caller starts the job.
class ZoneTimedJobsSubController : public Referable, public ITimedJobEventsListener
{
public:
    explicit ZoneTimedJobsSubController(ZoneController& zone) : _zone(zone) {}
    /// Jobs that still run tell their listeners no more.
    void Dispose() { _listenersByJob.clear(); }

    /// As long as the zone's row says for its level.
    TimedJobsSystem::Job CreateJob(Ref<ITimedJobEventsListener> listener);
    TimedJobsSystem::Job CreateJob(Ref<ITimedJobEventsListener> listener, int type);

    void OnJobStarted(TimedJobController& job) override;
    void OnJobProgress(TimedJobController& job) override;
    void OnJobFinished(TimedJobController& job) override;

private:
    TimedJobsSystem::Job CreateJobLasting(float duration, Ref<ITimedJobEventsListener> listener);
    ITimedJobEventsListener* FindListener(const TimedJobController& job) const;

    ZoneController& _zone;
    std::map<int, Ref<ITimedJobEventsListener>> _listenersByJob;
};
} // namespace Quendel
