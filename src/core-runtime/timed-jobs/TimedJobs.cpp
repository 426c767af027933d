/*
 * Runs jobs that take a certain time, and tells their effects, view and listener how far they are.
 * The system creates each job, shares it with the caller and ticks it; Start or Load sets it
 * working, and Tick adds time until it finishes. Listeners may create, remove or let go of jobs
 * while they are being told, so the system ticks a copy of its list and a job keeps itself alive
 * during the call. Jobs that are over leave the list at the end of a round.
 */
#include "core-runtime/timed-jobs/TimedJobs.h"

#include "engine/objects/Container.h"
#include "engine/objects/GameObject.h"

#include <algorithm>

namespace Quendel
{
namespace
{
/// Marks the place of a job, and shows nothing.
class TimedJobDefaultView : public Component, public ITimedJobView
{
    vec3 Position() const override { return transform.WorldPosition(); }
    void SetPosition(const vec3& position) override { transform.SetWorldPosition(position); }
    void ShowStart() override {}
    void ShowProgress(float) override {}
    void ShowFinish() override {}
};
const Registered<TimedJobDefaultView> timedJobDefaultView;
} // namespace

void TimedJobSaveModel::Describe(Fields& fields)
{
    // Effects and listener aren't saved, so a job has to be created with them again before Load.
    fields("duration", duration)("timeElapsed", timeElapsed)("speedFactor", speedFactor);
}

TimedJobController::TimedJobController(TimedJobModel model, TimedJobSpeedFactor speedFactor,
    Ref<ITimedJobEventsListener> listener, ITimedJobViewsPool* viewsPool)
    : model(std::move(model)), _speedFactor(std::move(speedFactor)), _listener(listener), _viewsPool(viewsPool)
{}

void TimedJobController::Tell(void (ITimedJobEventsListener::*what)(TimedJobController&))
{
    const auto alive = weak_from_this().lock(); // the listener may let go of it
    // A job whose listener is gone runs on without telling anyone.
    if (ITimedJobEventsListener* listener = _listener)
        (listener->*what)(*this);
}

void TimedJobController::Start()
{
    // The state is set before anyone is called, so effects, view and listener meet a job that is
    // already running from 0. A finished job can be started again this way.
    _working = true;
    _finished = false;
    model.timeElapsed = 0;
    for (const auto& effect : model.effects)
        effect->Start();
    if (_view)
        _view->ShowStart();
    Tell(&ITimedJobEventsListener::OnJobStarted);
}

void TimedJobController::Tick(float deltaTime)
{
    if (!_working || IsOver())
        return;
    // The factor is asked for at every tick, so the speed may change on the way: at 2, a tick of
    // 0.5 s adds 1 s.
    model.timeElapsed += _speedFactor() * deltaTime;
    // The last tick calls no Apply, so an effect has to reach its end state in its Finish. A job
    // of duration 0 ends at its first tick.
    if (model.timeElapsed >= model.duration)
        return Finish();
    ApplyEffects(Progress());
    if (_view)
        _view->ShowProgress(Progress());
    Tell(&ITimedJobEventsListener::OnJobProgress);
}

void TimedJobController::Finish()
{
    // Makes a second call harmless, also one from an effect or listener during the first, because
    // the flag is set before they are called.
    if (_finished)
        return;
    _working = false;
    _finished = true;
    for (const auto& effect : model.effects)
        effect->Finish();
    if (_view)
        _view->ShowFinish();
    Tell(&ITimedJobEventsListener::OnJobFinished);
}

void TimedJobController::ApplyEffects(float progress)
{
    for (const auto& effect : model.effects)
        effect->Apply(progress);
}

float TimedJobController::Progress() const
{
    // Without a duration there is nothing to divide by, and the job counts as complete. The clamp
    // is for elapsed time that has run past the end; 3 s of 12 give 0.25.
    return model.duration > 0 ? std::clamp(model.timeElapsed / model.duration, 0.f, 1.f) : 1;
}

void TimedJobController::BindView(ITimedJobView& view)
{
    _view = &view;
    // A view that comes late still gets its start, and its progress with the next tick.
    if (_working)
        view.ShowStart();
}

ITimedJobView* TimedJobController::SpawnInWorld()
{
    if (_viewsPool)
    {
        // Gives an earlier view back first, or it would stay in the world with no job to despawn
        // it. Without a pool the view bound by hand is returned, which may be null.
        DespawnFromWorld();
        BindView(_viewsPool->Spawn());
    }
    return _view;
}

void TimedJobController::DespawnFromWorld()
{
    // Cleared before the pool is called, so a repeated call finds nothing to give back.
    ITimedJobView* view = std::exchange(_view, nullptr);
    if (view && _viewsPool)
        _viewsPool->Despawn(*view);
}

void TimedJobController::Load(const TimedJobSaveModel& saved)
{
    // Keeps the job alive across both calls at the end, since the listener may let go of it during
    // the first.
    const auto alive = weak_from_this().lock();
    model.speedFactor = saved.speedFactor;
    model.timeElapsed = saved.timeElapsed;
    // Measured against the duration the job was created with, not the saved one. A job saved at 10
    // s of 10 only reports its finish and isn't set working.
    _loadedAsFinished = model.timeElapsed >= model.duration;
    if (_loadedAsFinished)
        return Tell(&ITimedJobEventsListener::OnJobFinished);
    _working = true;
    Tell(&ITimedJobEventsListener::OnJobStarted);
    Tell(&ITimedJobEventsListener::OnJobProgress);
}

void TimedJobsSystem::Inject(Container& container)
{
    _viewsPool = container.Find<ITimedJobViewsPool>();
}

TimedJobsSystem::Job TimedJobsSystem::Create(
    float duration, TimedJobEffects effects, Ref<ITimedJobEventsListener> listener)
{
    const auto steady = [] { return TimedJobModel::DEFAULT_SPEED_FACTOR; };
    return CreateWithSpeedFactor(duration, std::move(effects), steady, listener);
}

TimedJobsSystem::Job TimedJobsSystem::CreateWithSpeedFactor(
    float duration, TimedJobEffects effects, TimedJobSpeedFactor speedFactor, Ref<ITimedJobEventsListener> listener)
{
    // The count isn't set back when a job is removed, so its id doesn't come up again.
    TimedJobModel model{++_lastGeneratedId, duration, std::move(effects)};
    return _jobs.emplace_back(
        std::make_shared<TimedJobController>(std::move(model), std::move(speedFactor), listener, _viewsPool));
}

void TimedJobsSystem::Remove(int id)
{
    // An unknown id does nothing. The mark is for a round in progress, whose copy of the list
    // still holds the job. No finish is told.
    if (const Job job = Find(id))
    {
        job->_removed = true;
        std::erase(_jobs, job);
    }
}

void TimedJobsSystem::Dispose()
{
    for (const Job& job : std::exchange(_jobs, {}))
        job->_removed = true;
}

void TimedJobsSystem::Tick(float deltaTime)
{
    // Jobs created during the round are missing from this copy and get their first tick in the
    // next one; those removed meanwhile are skipped by their mark.
    _ticked = _jobs;
    for (size_t i = 0; i < _ticked.size(); ++i)
        if (!_ticked[i]->_removed)
            _ticked[i]->Tick(deltaTime);
    _ticked.clear();
    std::erase_if(_jobs, [](const Job& job) { return job->IsOver(); });
}

TimedJobsSystem::Job TimedJobsSystem::Find(int id) const
{
    const auto found = std::ranges::find(_jobs, id, [](const Job& job) { return job->model.id; });
    return found == _jobs.end() ? nullptr : *found;
}

std::vector<TimedJobsSystem::Job> TimedJobsSystem::Find(
    const std::function<bool(const TimedJobController&)>& filter) const
{
    // Filters a copy, so the system's list stays as it is and the jobs found live as long as the
    // caller holds them.
    std::vector<Job> found = _jobs;
    std::erase_if(found, [&](const Job& job) { return !filter(*job); });
    return found;
}
} // namespace Quendel
