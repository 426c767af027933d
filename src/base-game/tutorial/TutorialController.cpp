/*
 * Runs a tutorial as a graph of states and keeps its progress on the server. TaskInitTutorial sets
 * finishCallback and calls Enable, which enters the state found by FindResumeState; Update then
 * ticks the graph until Finish, SkipTutorial or Disable ends the run. While it runs, it marks
 * itself in the shared UserModel and may filter the shared input module, and Disable takes both
 * back. Levels that are sent but not yet answered are kept in _unanswered, so that progress is
 * judged by the latest level and not by a record that lags behind.
 */
#include "base-game/tutorial/TutorialController.h"

#include "base-game/tutorial/TutorialSteps.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "core-runtime/logging/Debug.h"
#include "core-runtime/tasks/Task.h"
#include "engine/canvas/FilteredInputModule.h"
#include "engine/objects/Scenes.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Settings.h"
#include "game-data/GameDynamicModel.h"
#include "server-client/CallFactory.h"
#include "server-client/UserModel.h"
#include "services/calls/GeneralCalls.h"

namespace Quendel::Core
{
namespace
{
/// The step, if it wants to resume and comes before the earliest so far.
const ResumableTutorialStep* IfEarlier(const Step& step, const ResumableTutorialStep* earliest)
{
    const auto* resumable = dynamic_cast<const ResumableTutorialStep*>(&step);
    // The comparison is strict, so of two steps with the same number the one met first stays.
    const bool isEarlier =
        resumable && resumable->ShouldResume() && (!earliest || resumable->Number() < earliest->Number());
    return isEarlier ? resumable : nullptr;
}

// Gathers the steps of one kind in the order of the states. The pointers own nothing and are good
// only as long as the steps live.
template <class Kind>
std::vector<Kind*> AllOf(const std::vector<Fsm::ListedState>& states)
{
    std::vector<Kind*> found;
    for (const auto& state : states)
        for (const auto& step : state.steps)
            if (auto* ofKind = dynamic_cast<Kind*>(step.get()))
                found.push_back(ofKind);
    return found;
}

/// Completes when its tutorial has ended, so it can't be one that the boot waits for.
class TaskInitTutorial : public Task
{
public:
    // Doesn't call finishCallback, so a stopped tutorial doesn't complete its task.
    void StopTutorial()
    {
        if (!_tutorial)
            return;
        _tutorial->ResetTutorial();
        _tutorial->Disable();
    }

private:
    void Describe(Fields& fields) override { Task::Describe(fields("tutorial", _tutorial)); }

    void DoStart() override
    {
        if (!_tutorial->CanBeEnabled())
            return Complete();
        // Must be set before Enable, which calls it at once when there is no state to resume in.
        _tutorial->finishCallback = ForThisStart([this] { Complete(); });
        _tutorial->Enable();
    }

    Ref<TutorialController> _tutorial;
};

// Finds the tutorials through their TaskInitTutorial in the whole scene tree, so one that no such
// task refers to goes on.
class TaskStopAllTutorials : public Task
{
    void DoStart() override
    {
        for (TaskInitTutorial* task : object.Services().Get<Scenes>().Root().FindAll<TaskInitTutorial>())
            task->StopTutorial();
        Complete();
    }
};

const Registered<TutorialController> tutorialController;
const Registered<DITutorialControllersInstaller> tutorialControllersInstaller;
const Registered<TaskInitTutorial> taskInitTutorial;
const Registered<TaskStopAllTutorials> taskStopAllTutorials;
} // namespace

void TutorialController::Describe(Fields& fields)
{
    fields("tutorialId", _tutorialId).Optional("fsm", _fsm);
}

void TutorialController::Inject(Container& container)
{
    container.Fill(_analyticsProvider, _gameDynamicModel, _callFactory);
    _userModel = &container.Get<UserModel>();
    _inputModule = &container.Get<FilteredInputModule>();
    _gameSettings = &container.Get<Settings>().Get<GameSettings>();
}

void TutorialController::Awake()
{
    if (!_fsm)
        return;
    _fsm->SetReferences(this);
    _fsm->Initialize();
}

void TutorialController::Update(float seconds)
{
    if (_isRunning && _fsm)
        _fsm->Tick(seconds);
}

// The setting that turns tutorials off counts only in debug builds. Without an ITutorialCondition
// on the same object, only the graph and the progress decide.
bool TutorialController::CanBeEnabled() const
{
    if (!_fsm || (Debug::isDebugBuild && _gameSettings->TUTORIAL_DISABLED))
        return false;
    const auto* condition = object.Find<ITutorialCondition>();
    return (!condition || condition->CanEnableTutorial()) && !IsTutorialCompleted();
}

std::optional<std::string_view> TutorialController::FindResumeState()
{
    std::optional<std::string_view> found;
    const ResumableTutorialStep* earliest = nullptr;
    const auto states = _fsm->ListStates();
    // Each step is compared with the bar left by the states before, not with its siblings. With
    // states 7 and 4, first 7 is taken and then 4, while in the order 4, 7 the second is refused.
    // A state without steps passes too, and clears the bar.
    for (const auto& [id, steps] : states)
        if (std::ranges::all_of(steps, [&](const auto& step) { return IfEarlier(*step, earliest) != nullptr; }))
        {
            found = id;
            // The cast holds because the test above found each step of this state to be resumable.
            // The last step sets the bar for the states that follow.
            earliest = steps.empty() ? nullptr : static_cast<const ResumableTutorialStep*>(steps.back().get());
        }
    return found;
}

void TutorialController::Enable()
{
    if (_isRunning || !_fsm)
        return;
    if (const auto state = FindResumeState())
    {
        // The marks are set before the graph starts, since a step may finish the tutorial at once,
        // and Disable must then find them to clear.
        _isRunning = true;
        _userModel->isTutorialRunning = true;
        _userModel->currentTutorialId = _tutorialId;
        _fsm->EnableIn(*state);
        // Lets the first state act now and not only at the next Update.
        return _fsm->Tick(0);
    }
    // With nothing left to resume, completion is tracked only if it was really sent, so a tutorial
    // already completed isn't counted again.
    if (SetProgress(COMPLETED_PROGRESS_LEVEL))
        TrackTutorialCompletion();
    if (finishCallback)
        finishCallback();
}

void TutorialController::Disable()
{
    // The exchange limits Unfilter to once for each run, so a tutorial that isn't running doesn't
    // lift the filter of another.
    if (std::exchange(_isRunning, false))
        Unfilter();
    // Another tutorial may have taken over the user model, and its marks must stay.
    if (_userModel && _userModel->currentTutorialId == _tutorialId)
    {
        _userModel->isTutorialRunning = false;
        _userModel->currentTutorialId.clear();
    }
    if (_fsm)
        _fsm->Disable();
}

// Stops before it calls back, so whoever waits finds the tutorial no longer running and the input
// free.
void TutorialController::Finish()
{
    Disable();
    TrackTutorialCompletion();
    if (finishCallback)
        finishCallback();
}

void TutorialController::SkipTutorial()
{
    if (!_fsm)
        return;
    const auto states = _fsm->ListStates();
    const ResumableTutorialStep* earliest = nullptr;
    // One step that wants to resume is enough here, while FindResumeState needs the whole state to
    // want it. The break leaves only the current state.
    for (const auto& [id, steps] : states)
        for (const auto& step : steps)
            if (const auto* earlier = IfEarlier(*step, earliest))
            {
                earliest = earlier;
                break;
            }
    // Goes by number alone, whether or not the step itself wants to resume. With steps 2, 4 and
    // 100000 and a progress of 2, the earliest is 4, so 4 and 100000 are applied. Without an
    // earliest, none is.
    for (ResumableTutorialStep* step : AllOf<ResumableTutorialStep>(states))
        if (earliest && step->Number() >= earliest->Number())
            step->SkipTutorialStep();

    // The graph's first FinishTutorial ends it where there is one, and otherwise the controller
    // does so directly.
    const auto ends = AllOf<FinishTutorial>(states);
    if (ends.empty())
        Finish();
    else
        ends.front()->DoFinishTutorial();
}

void TutorialController::Filter(
    const std::string& clickableObject, const std::vector<std::string>& clickableWithoutCallbackObjects)
{
    _inputModule->clickableObject = clickableObject;
    _inputModule->clickableWithoutCallbackObjects = clickableWithoutCallbackObjects;
    _inputModule->onTouchHandled.Call(this, [this] { _fsm->SendEvent("OnTouchHandled"); });
    _inputModule->onTouchUnhandled.Call(this, [this] { _fsm->SendEvent("OnTouchUnhandled"); });
}

void TutorialController::Unfilter()
{
    if (!_inputModule)
        return;
    _inputModule->Unlock();
    _inputModule->clickableWithoutCallbackObjects.clear();
    // Forgets only the handlers that this controller has set.
    _inputModule->onTouchHandled.Forget(this);
    _inputModule->onTouchUnhandled.Forget(this);
}

int TutorialController::GetProgress() const
{
    return _gameDynamicModel->GetProgressLevel(ProgressId());
}

// Completion is final and is accepted even from a higher level: 5, 5, 4, 100001, 100000, 100002
// sends 5, 100001 and 100000.
bool TutorialController::SetProgress(int level)
{
    const int latest = LatestLevel(ProgressId());
    if (latest == COMPLETED_PROGRESS_LEVEL || (level != COMPLETED_PROGRESS_LEVEL && latest >= level))
        return false;
    SendProgress(ProgressId(), level);
    return true;
}

int TutorialController::GetTrackingProgress() const
{
    return _gameDynamicModel->GetProgressLevel(TrackingProgressId());
}

bool TutorialController::SetTrackingProgress(int level)
{
    if (LatestLevel(TrackingProgressId()) >= level)
        return false;
    SendProgress(TrackingProgressId(), level);
    return true;
}

// A level still on its way outranks the record. Without this, a lower level could be sent after a
// higher one before the reply.
int TutorialController::LatestLevel(const std::string& chapter) const
{
    const auto sent = _unanswered.find(chapter);
    return sent != _unanswered.end() ? sent->second : _gameDynamicModel->GetProgressLevel(chapter);
}

void TutorialController::SendProgress(const std::string& chapter, int level)
{
    const auto call = _callFactory->Create<CallProgressSet>();
    call->SetChapter(chapter);
    call->SetCurrentLevel(level);
    // Noted before the call goes out, so the handler finds the entry whenever it runs.
    _unanswered[chapter] = level;
    const auto onAnswered = [=, this] {
        // After 5 and then 7, the answer to 5 must leave the entry for 7 alone.
        if (LatestLevel(chapter) == level)
            _unanswered.erase(chapter);
    };
    // The same handler serves as both callbacks: whichever runs, the entry goes and LatestLevel
    // falls back on the record.
    call->Call(this, onAnswered, onAnswered);
}

// Starts after the latest level known, which is -1 at first: step 1 then reports 0 and 1, and step
// 2 afterwards only 2. A step already reported sends nothing.
void TutorialController::TrackStep(int step)
{
    for (int reported = LatestLevel(TrackingProgressId()); reported < step;)
        _analyticsProvider->SendEvent(DesignEvent{std::to_string(++reported), {}, {"Tutorial", _tutorialId}, 0});
    SetTrackingProgress(step);
}

void TutorialController::TrackTutorialCompletion()
{
    _analyticsProvider->SendEvent(TutorialCompletionEvent{_tutorialId});
}

void DITutorialControllersInstaller::Describe(Fields& fields)
{
    fields("tutorials", _tutorials);
}

void DITutorialControllersInstaller::Install(Container& container)
{
    container.BindInstance(*this);
}

// Compares the whole progress id, so the tutorial "a" is found as "tutorial_a". Empty references
// are passed over.
TutorialController* DITutorialControllersInstaller::Find(std::string_view progressId) const
{
    for (TutorialController* tutorial : _tutorials)
        if (tutorial && tutorial->ProgressId() == progressId)
            return tutorial;
    return nullptr;
}
} // namespace Quendel::Core
