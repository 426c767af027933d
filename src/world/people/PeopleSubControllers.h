#pragma once

#include "core-runtime/timed-jobs/TimedJobs.h"
#include "engine/time/Tweens.h"
#include "world/people/PeopleView.h"

namespace Quendel
{
class PeopleController;

/// Moves and turns a person. Each order replaces the one before it, and ends in one of the two events, unless it is
/// replaced or stopped. Out of the world, orders do nothing.
class PeopleNavigationSubController : private INavigationEventsListener
{
public:
    static constexpr std::string_view NAVIGATION_COMPLETED_EVENT = "NAVIGATION_COMPLETED";
    static constexpr std::string_view NAVIGATION_ERROR_EVENT = "NAVIGATION_ERROR";

    explicit PeopleNavigationSubController(PeopleController& person) : _person(person) {}

    /// With a rotation, the person turns so on arrival, before the event.
    void MoveTo(vec3 worldPoint, std::optional<quat> rotation = std::nullopt);
    /// Without path finding. The list must not be empty.
    void MoveThrough(const std::vector<vec3>& path);
    void Look(quat rotation);
    void Look(vec3 forward) { Look(LookRotation(forward)); }
    void Stop();
    void Teleport(vec3 worldPoint, quat rotation);

    // For whoever watches this person's walks.
    Event<PeopleController&> onTargetPointReached;
    Event<PeopleController&, vec3 /*directionNextNode*/> onPathNodeReached;
    Event<PeopleController&> onLookDirectionReached;
    Event<std::string> onNavigationError;

private:
    friend class PeopleController;

    void BindView(PeopleView& view, Tweens& tweens);
    void UnbindView();
    bool BeginWalk(std::optional<quat> finalRotation);
    Tween Rotate(quat rotation);

    void OnNavigationCompleted() override;
    void OnNavigationSegmentCompleted(vec3 direction) override;
    void OnNavigationError(const std::string& message) override;

    PeopleController& _person;
    Ref<PeopleView> _view;
    Tweens* _tweens = nullptr;
    std::optional<quat> _finalRotation;
    Tween _turn;
};

/// Drives a person's animator. Only the `onFinished` that was given last hears of the next end of an animation, once.
class PeopleAnimationSubController : public Referable
{
public:
    using Listener = std::function<void()>;

    void SetMovementSpeed(float movementSpeed);
    void PlayAnimation(std::string_view animationName, Listener onFinished = nullptr);
    void PlayOneShotAnimation(std::string_view triggerName, Listener onFinished = nullptr);
    void EnableState(std::string_view parameterName, Listener onFinished = nullptr);
    void DisableState(std::string_view parameterName, Listener onFinished = nullptr);

private:
    friend class PeopleController;

    void BindView(PeopleView& view);
    void UnbindView();
    /// The animator, or none; the listener waits from now on.
    Animator* Await(Listener onFinished);
    void OnAnimationFinished();

    Ref<PeopleView> _view;
    Listener _listener;
};

/// The one job that a person works on. As the job's listener it keeps the job's marker above the person.
class PeopleTimedJobSubController : public Referable, public ITimedJobEventsListener
{
public:
    explicit PeopleTimedJobSubController(PeopleController& person) : _person(person) {}

    void StartJob(TimedJobsSystem::Job job);
    /// Only for a job that the TimedJobsSystem doesn't tick.
    void Tick(float deltaTime);
    /// Ends it early, as if it were done.
    void FinishJob();
    /// Ends it without telling anybody.
    void CancelJob();

    TimedJobController* CurrentJob() const { return _currentJob.get(); }
    bool IsWorkingOnJob() const { return _currentJob && !_currentJob->IsFinished(); }

    void OnJobStarted(TimedJobController& job) override;
    void OnJobProgress(TimedJobController& job) override;
    void OnJobFinished(TimedJobController& job) override;

private:
    PeopleController& _person;
    TimedJobsSystem::Job _currentJob;
};
} // namespace Quendel
