#pragma once

#include "engine/objects/GameObject.h"
#include "world/graphs/Fsm.h"

#include <map>

namespace Quendel
{
class CallFactory;
class FilteredInputModule;
class GameDynamicModel;
class IAnalyticsProvider;
class UserModel;
struct GameSettings;

/// The base game's tutorials. The campus has its own.
namespace Core
{
/// For a component beside a TutorialController.
class ITutorialCondition
{
public:
    virtual ~ITutorialCondition() = default;
    virtual bool CanEnableTutorial() const = 0;
};

/// One tutorial: a graph of the steps of TutorialSteps.cpp, and its progress on the server.
///
///     <TutorialController id="lesson" tutorialId="first">
///       <Fsm id="fsm" graph="example/Tutorial"/>
///     </TutorialController>
///     <TaskInitTutorial tutorial="lesson"/>
///
/// It starts in the earliest state all of whose steps are ResumableTutorialSteps that want to resume, and not in the
/// graph's own start. So leave no state without steps. With no such state the tutorial counts as completed.
class TutorialController : public Component
{
public:
    static constexpr int COMPLETED_PROGRESS_LEVEL = 100000;

    /// For who waits for the end.
    std::function<void()> finishCallback;

    std::string ProgressId() const { return "tutorial_" + _tutorialId; }
    bool IsRunning() const { return _isRunning; }
    bool CanBeEnabled() const;
    void Enable();
    /// Stops it where it is, and lets all touches through again.
    void Disable();
    virtual void ResetTutorial() {}
    /// Lets each step that is still to come apply its effect, and finishes.
    virtual void SkipTutorial();

    /// -1 without any. It changes with the server's reply.
    int GetProgress() const;
    /// Progress only rises, up to completion. False if nothing was sent.
    bool SetProgress(int level);
    bool IsTutorialCompleted() const { return GetProgress() == COMPLETED_PROGRESS_LEVEL; }

    /// The last step that analytics has heard of.
    int GetTrackingProgress() const;
    bool SetTrackingProgress(int level);
    /// Reports every step up to this one that has not been reported.
    void TrackStep(int step);
    void TrackTutorialCompletion();

    /// Until Unfilter, only these can be clicked, and the graph hears "OnTouchHandled" and "OnTouchUnhandled".
    void Filter(const std::string& clickableObject, const std::vector<std::string>& clickableWithoutCallbackObjects);
    void Unfilter();
    /// Stops it and tells of the end. It writes no progress: the graph does so before.
    void Finish();

protected:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;
    void Awake() override;

private:
    void Update(float seconds) override;
    void OnDisable() override { Disable(); }
    std::string TrackingProgressId() const { return "tutorial_track_" + _tutorialId; }
    std::optional<std::string_view> FindResumeState();
    /// Counts what is still on its way, since the record lags behind by a reply.
    int LatestLevel(const std::string& chapter) const;
    void SendProgress(const std::string& chapter, int level);

    Ref<UserModel> _userModel;
    Ref<FilteredInputModule> _inputModule;
    IAnalyticsProvider* _analyticsProvider = nullptr;
    GameDynamicModel* _gameDynamicModel = nullptr;
    CallFactory* _callFactory = nullptr;
    const GameSettings* _gameSettings = nullptr;

    Ref<Fsm> _fsm;
    std::string _tutorialId;
    bool _isRunning = false;
    std::map<std::string, int> _unanswered; // the last level sent, by chapter
};

/// Binds itself for its scene, so that others find the tutorials: its parts with the id "tutorials".
class DITutorialControllersInstaller : public Component
{
public:
    /// None if no tutorial has it.
    TutorialController* Find(std::string_view progressId) const;

private:
    void Describe(Fields& fields) override;
    void Install(Container& container) override;

    std::vector<Ref<TutorialController>> _tutorials;
};
} // namespace Core
} // namespace Quendel
