#pragma once

#include "engine/data/Math.h"
#include "engine/objects/Service.h"

#include <functional>
#include <memory>

namespace Quendel
{
class Fields;
class TimedJobController;

/// The owner of a job. It is a Referable too (a service, a component, or derived from Referable itself): when it is
/// gone, its jobs end without a word.
class ITimedJobEventsListener
{
public:
    virtual ~ITimedJobEventsListener() = default;
    virtual void OnJobStarted(TimedJobController& job) = 0;
    virtual void OnJobProgress(TimedJobController& job) = 0;
    virtual void OnJobFinished(TimedJobController& job) = 0;
};

/// What a job does to the world while it runs.
class ITimedJobEffect
{
public:
    virtual ~ITimedJobEffect() = default;
    /// For the owners of effects; a job never calls it.
    virtual void MergeEffect(const ITimedJobEffect&) {}
    virtual void Start() = 0;
    virtual void Apply(float progress) = 0;
    virtual void Finish() = 0;
};
using TimedJobEffects = std::vector<std::shared_ptr<ITimedJobEffect>>;

/// A component that shows a job in the world.
class ITimedJobView
{
public:
    virtual ~ITimedJobView() = default;
    virtual vec3 Position() const = 0;
    virtual void SetPosition(const vec3& position) = 0;
    virtual void ShowStart() = 0;
    virtual void ShowProgress(float progress) = 0;
    virtual void ShowFinish() = 0;
};

class ITimedJobViewsPool
{
public:
    virtual ~ITimedJobViewsPool() = default;
    virtual ITimedJobView& Spawn() = 0;
    virtual void Despawn(ITimedJobView& view) = 0;
};

/// Asked at every tick: at 2 the job takes half as long.
using TimedJobSpeedFactor = std::function<float()>;

struct TimedJobModel
{
    static constexpr float DEFAULT_SPEED_FACTOR = 1;

    int id = 0;
    float duration = 0; // seconds of work at speed 1
    TimedJobEffects effects;
    float timeElapsed = 0;
    float speedFactor = DEFAULT_SPEED_FACTOR; // only saved and restored
};

struct TimedJobSaveModel
{
    float duration = 0;
    float timeElapsed = 0;
    float speedFactor = TimedJobModel::DEFAULT_SPEED_FACTOR;

    void Describe(Fields& fields);
};

/// A piece of work that takes a set time: cooking, cleaning, a repair.
class TimedJobController : public std::enable_shared_from_this<TimedJobController>
{
public:
    TimedJobController(TimedJobModel model, TimedJobSpeedFactor speedFactor, Ref<ITimedJobEventsListener> listener,
        ITimedJobViewsPool* viewsPool);

    TimedJobModel model;

    /// From the beginning, also after it has finished.
    void Start();
    void Tick(float deltaTime);
    void Finish();
    void ApplyEffects(float progress);

    bool IsWorking() const { return _working; }
    bool IsFinished() const { return _finished; }
    /// From 0 to 1.
    float Progress() const;

    ITimedJobView* View() const { return _view; }
    void BindView(ITimedJobView& view);
    void UnbindView() { _view = nullptr; }
    /// Binds a view of the pool. None in a game that has no ITimedJobViewsPool.
    ITimedJobView* SpawnInWorld();
    void DespawnFromWorld();

    TimedJobSaveModel Save() const { return {model.duration, model.timeElapsed, model.speedFactor}; }
    /// Goes on where the saved job was, or only tells that it has finished. Effects and view hear nothing of it.
    void Load(const TimedJobSaveModel& saved);

private:
    friend class TimedJobsSystem;

    bool IsOver() const { return _finished || (_loadedAsFinished && !_working) || !_listener; }
    void Tell(void (ITimedJobEventsListener::*what)(TimedJobController&));

    TimedJobSpeedFactor _speedFactor;
    Ref<ITimedJobEventsListener> _listener;
    ITimedJobViewsPool* _viewsPool;
    Ref<ITimedJobView> _view;
    bool _working = false;
    bool _finished = false;
    bool _loadedAsFinished = false;
    bool _removed = false;
};

/// Holds every job, and drives those that work. The game ticks it. Listeners may create and remove jobs meanwhile.
class TimedJobsSystem : public Service
{
public:
    using Job = std::shared_ptr<TimedJobController>;

    /// The owner starts it.
    Job Create(float duration, TimedJobEffects effects, Ref<ITimedJobEventsListener> listener);
    Job CreateWithSpeedFactor(float duration, TimedJobEffects effects, TimedJobSpeedFactor speedFactor,
        Ref<ITimedJobEventsListener> listener);
    void Remove(int id);
    /// Removes all jobs.
    void Dispose();

    /// Jobs that have finished leave at its end. Those made during it wait for the next.
    void Tick(float deltaTime);

    const std::vector<Job>& CurrentJobs() const { return _jobs; }
    /// None if there is no such job.
    Job Find(int id) const;
    std::vector<Job> Find(const std::function<bool(const TimedJobController&)>& filter) const;

private:
    void Inject(Container& container) override;

    ITimedJobViewsPool* _viewsPool = nullptr;
    std::vector<Job> _jobs;
    std::vector<Job> _ticked; // kept for its memory
    int _lastGeneratedId = 0;
};
} // namespace Quendel
