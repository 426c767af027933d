/*
 * Carries out a person's walks and turns, animations and timed job through the view it holds at
 * the moment. A navigation order goes to the view's walk, and the view reports back through the
 * OnNavigation callbacks, which turn the person with a tween and then tell the graph and the
 * watchers. Animation commands go to the view's animator while one listener waits for the end. The
 * job part keeps the current job and is called back by it. Navigation orders have an effect only
 * between BindView and UnbindView.
 */
#include "world/people/PeopleSubControllers.h"

#include "engine/data/Log.h"
#include "engine/look/Animator.h"
#include "world/people/PeopleController.h"

#include <stdexcept>

namespace Quendel
{
void PeopleNavigationSubController::BindView(PeopleView& view, Tweens& tweens)
{
    _view = &view;
    _tweens = &tweens;
    view.ListenToNavigationEvents(*this);
}

void PeopleNavigationSubController::UnbindView()
{
    // Must come while the view is still known. Otherwise the walk and the moving flag would stay
    // on in a view that the next person may get.
    Stop();
    if (_view)
        _view->StopListeningToNavigationEvents();
    _view = nullptr;
}

bool PeopleNavigationSubController::BeginWalk(std::optional<quat> finalRotation)
{
    if (!_view)
        return false;
    // A turn left from the order before would compete with the walk for the rotation, and its end
    // would report an arrival for an order that has been replaced.
    _turn.Kill();
    _finalRotation = finalRotation;
    _view->SetMoving(true);
    return true;
}

void PeopleNavigationSubController::MoveTo(vec3 worldPoint, std::optional<quat> rotation)
{
    if (BeginWalk(rotation))
        _view->Walk().MoveWithPathfinding(_view->Position(), worldPoint);
}

void PeopleNavigationSubController::MoveThrough(const std::vector<vec3>& path)
{
    // Checked before BeginWalk, so the exception leaves the current order as it was.
    if (path.empty())
        throw std::out_of_range("A person can't walk through an empty list of points.");
    if (BeginWalk(std::nullopt))
        _view->Walk().MoveWithPath(path);
}

void PeopleNavigationSubController::Look(quat rotation)
{
    if (!_view)
        return;
    // Stop clears _finalRotation, so the new one is set after it.
    Stop();
    _finalRotation = rotation;
    // Treated like an arrival with a turn still to make, so a look also ends in
    // NAVIGATION_COMPLETED.
    OnNavigationCompleted();
}

// Sends no event. The pending rotation and the turn are dropped even without a view.
void PeopleNavigationSubController::Stop()
{
    _finalRotation.reset();
    _turn.Kill();
    if (!_view)
        return;
    _view->Walk().ForceStopWalk();
    if (_view->IsMoving())
        _view->SetMoving(false);
}

void PeopleNavigationSubController::Teleport(vec3 worldPoint, quat rotation)
{
    // Without this the old walk or turn would carry the person on from the new place.
    Stop();
    if (!_view)
        return;
    _view->transform.SetPosition(worldPoint);
    _view->transform.SetRotation(rotation);
}

// Turns at a constant speed: half a turn, 180 degrees, at 90 degrees a second takes 2 seconds. It
// needs a bound view.
Tween PeopleNavigationSubController::Rotate(quat rotation)
{
    const float seconds = AngleBetween(_view->Rotation(), rotation) / _view->RotationSpeed();
    return _turn = _tweens->Rotate(_view->object, rotation, seconds).SetEase(Ease::Linear);
}

void PeopleNavigationSubController::OnNavigationCompleted()
{
    // With a final rotation this method runs twice. The first call takes the rotation out and
    // starts the turn, and the end of the turn calls again, now with nothing left to turn to. If
    // the rotation stayed set, the turn would start over each time.
    if (const auto rotation = std::exchange(_finalRotation, std::nullopt))
    {
        _turn.Kill();
        Rotate(*rotation).OnComplete([this] { OnNavigationCompleted(); });
        return;
    }
    // Before the events, because the graph or a watcher may answer them with a new order, which a
    // later Stop would cancel.
    Stop();
    _person.SendEvent(NAVIGATION_COMPLETED_EVENT);
    onTargetPointReached(_person);
}

void PeopleNavigationSubController::OnNavigationSegmentCompleted(vec3 direction)
{
    _turn.Kill();
    // The height is dropped so that the person stays upright on a slope. A direction such as (0,
    // 2, 0) leaves nothing to look along, so there is no turn, but the node is still reported.
    const vec3 flat(direction.x, 0, direction.z);
    if (glm::dot(flat, flat) > 1e-10f)
        Rotate(LookRotation(flat)).OnComplete([this] { onLookDirectionReached(_person); });
    onPathNodeReached(_person, flat);
}

void PeopleNavigationSubController::OnNavigationError(const std::string& message)
{
    LogError("Failed to perform navigation operation for people with ID " + std::to_string(_person.Id()) +
        "\nError:" + message);
    // Comes first for the same reason as on arrival: a new order given in answer to the error must
    // survive.
    Stop();
    _person.SendEvent(NAVIGATION_ERROR_EVENT);
    onNavigationError(message);
}

void PeopleAnimationSubController::BindView(PeopleView& view)
{
    _view = &view;
    view.onAnimationFinished.Call(this, &PeopleAnimationSubController::OnAnimationFinished);
}

void PeopleAnimationSubController::UnbindView()
{
    if (_view)
        _view->onAnimationFinished.Forget(this);
    _view = nullptr;
    _listener = nullptr;
}

// Stores the listener before the caller gives its command, so an end reported during the command
// finds it already. The previous listener is dropped without being called, even if the new one is
// empty.
Animator* PeopleAnimationSubController::Await(Listener onFinished)
{
    _listener = std::move(onFinished);
    return _view ? _view->GetAnimator() : nullptr;
}

void PeopleAnimationSubController::SetMovementSpeed(float movementSpeed)
{
    if (_view && _view->GetAnimator())
        _view->GetAnimator()->SetFloat("walk_speed", movementSpeed);
}

void PeopleAnimationSubController::PlayAnimation(std::string_view animationName, Listener onFinished)
{
    if (Animator* animator = Await(std::move(onFinished)))
        animator->Play(animationName);
}

void PeopleAnimationSubController::PlayOneShotAnimation(std::string_view triggerName, Listener onFinished)
{
    if (Animator* animator = Await(std::move(onFinished)))
        animator->SetTrigger(triggerName);
}

void PeopleAnimationSubController::EnableState(std::string_view parameterName, Listener onFinished)
{
    if (Animator* animator = Await(std::move(onFinished)))
        animator->SetBool(parameterName, true);
}

void PeopleAnimationSubController::DisableState(std::string_view parameterName, Listener onFinished)
{
    if (Animator* animator = Await(std::move(onFinished)))
        animator->SetBool(parameterName, false);
}

void PeopleAnimationSubController::OnAnimationFinished()
{
    // Emptied before the call, so a listener can start the next animation and leave a new listener
    // here.
    if (const Listener listener = std::exchange(_listener, nullptr))
        listener();
}

void PeopleTimedJobSubController::StartJob(TimedJobsSystem::Job job)
{
    // Set before Start, so that a callback from within Start already finds this job as the current
    // one.
    _currentJob = job;
    job->Start();
}

void PeopleTimedJobSubController::Tick(float deltaTime)
{
    // The copy keeps the job alive during its own tick, in which OnJobFinished may clear
    // _currentJob.
    if (const TimedJobsSystem::Job job = _currentJob)
        job->Tick(deltaTime);
}

void PeopleTimedJobSubController::FinishJob()
{
    if (const TimedJobsSystem::Job job = _currentJob)
        job->Finish();
}

void PeopleTimedJobSubController::CancelJob()
{
    if (const TimedJobsSystem::Job job = std::exchange(_currentJob, nullptr))
    {
        job->DespawnFromWorld();
        _person.Services().Get<TimedJobsSystem>().Remove(job->model.id);
    }
}

void PeopleTimedJobSubController::OnJobStarted(TimedJobController& job)
{
    // The marker has to be there before OnJobProgress can put it at the person's position.
    job.SpawnInWorld();
    OnJobProgress(job);
}

void PeopleTimedJobSubController::OnJobProgress(TimedJobController& job)
{
    if (job.View() && _person.BaseView())
        job.View()->SetPosition(_person.BaseView()->Position());
}

void PeopleTimedJobSubController::OnJobFinished(TimedJobController& job)
{
    constexpr float markerStays = 1; // second
    Container& services = _person.Services();
    if (!job.View())
        return;
    // The callback holds the job by a shared pointer, so the job lives until its marker is gone,
    // even after _currentJob has let go of it.
    services.Get<Tweens>().After(&services.Get<TimedJobsSystem>(), markerStays,
        [finished = job.shared_from_this()] { finished->DespawnFromWorld(); });
    // A job that ends after another has taken its place must not clear its successor.
    if (&job == _currentJob.get())
        _currentJob = nullptr;
}
} // namespace Quendel
