/*
 * Keeps one controller for each lesson in the settings and at most one of them as the current.
 * Initialize builds them, FindTutorialToStart and StartTutorial choose and run one, and game
 * events go to the current one's graph while it plays. SetCurrent is the one place that changes
 * the current lesson, and it keeps the user model in step.
 */
#include "campus/tutorial/TutorialsService.h"

#include "campus/tutorial/TavrinTutorialControllers.h"
#include "campus/tutorial/TavrinTutorialProgressService.h"
#include "engine/data/Log.h"
#include "engine/objects/GameObject.h"
#include "engine/platform/Input.h"
#include "engine/platform/Settings.h"
#include "server-client/UserModel.h"

#include <algorithm>

namespace Quendel
{
void TutorialsService::Inject(Container& container)
{
    _container = &container;
    container.Fill(_user);
    container.Get<Input>().onFrameBegins.Call(this, [this](const Input::Frame& frame) {
        // A key or a pointer going down counts, a move or a lift doesn't. The flag may also rise
        // while no lesson runs, but SetCurrent lowers it at each change.
        if (!frame.keys.empty() || std::ranges::count(frame.pointers, PointerEvent::Down, &PointerEvent::phase) > 0)
            _isFollowed = true;
    });
}

void TutorialsService::Initialize(GameObject& parent)
{
    for (const TutorialSetting& setting : _container->Get<Settings>().Get<TutorialSettings>().tutorials)
    {
        _controllers.push_back(CreateTutorialController(setting.id, *_container));
        _controllers.back()->Initialize(std::string(NameOf(setting.id)), parent);
    }
}

void TutorialsService::Dispose()
{
    // First, so that _current doesn't point to a controller that clear() has destroyed.
    SetCurrent(nullptr);
    for (const auto& tutorial : _controllers)
        tutorial->Dispose();
    _controllers.clear();
}

TutorialController* TutorialsService::Find(std::string_view id) const
{
    const auto found = std::ranges::find(_controllers, id, [](const auto& tutorial) { return tutorial->Id(); });
    return found == _controllers.end() ? nullptr : found->get();
}

void TutorialsService::SetCurrent(TutorialController* tutorial)
{
    _current = tutorial;
    _isFollowed = false;
    _user->isTutorialRunning = tutorial != nullptr;
    _user->currentTutorialId = tutorial ? tutorial->Id() : "";
}

std::string TutorialsService::FindTutorialToStart() const
{
    // A lesson that the player has already done is passed over here, not recorded;
    // CompleteCompletedTutorials does that.
    for (const auto& tutorial : _controllers)
        if (!tutorial->IsCompleted() && !tutorial->ShouldBeCompleted() && tutorial->ShouldStart())
            return tutorial->Id();
    return UNKNOWN_TUTORIAL;
}

void TutorialsService::CompleteCompletedTutorials()
{
    for (const auto& tutorial : _controllers)
        if (!tutorial->IsCompleted() && tutorial->ShouldBeCompleted())
            tutorial->Finish();
}

void TutorialsService::StartTutorial(std::string_view id)
{
    TutorialController* tutorial = Find(id);
    if (!tutorial)
        return;
    LogInfo("#Tutorial# Starting tutorial " + tutorial->Id());
    // The running lesson is stopped, not finished, so this doesn't record it as completed. It
    // comes before SetCurrent, which overwrites _current.
    if (IsAnyTutorialRunning())
        _current->Stop();
    SetCurrent(tutorial);
    tutorial->Start();
}

void TutorialsService::FinishTutorial(std::string_view id)
{
    TutorialController* tutorial = Find(id);
    if (!tutorial)
        return;
    LogInfo("#Tutorial# Finishing tutorial " + tutorial->Id());
    tutorial->Finish();
    SetCurrent(nullptr);
}

void TutorialsService::OnGameplayEventTriggered(std::string_view eventId)
{
    if (IsAnyTutorialRunning())
        _current->SendEvent(eventId);
}
} // namespace Quendel
