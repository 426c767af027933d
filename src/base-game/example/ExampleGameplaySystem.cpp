/*
 * Starts the example game and drives its menus. The gameplay system binds itself in the container,
 * which hands it to the start task; the task initialises and resumes it, and from then on updates
 * reach the UI system while the loop plays. The start screen works apart from this and waits for
 * login errors on the message bus.
 */
#include "base-game/example/ExampleGameplaySystem.h"

#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/tasks/Task.h"
#include "services/login/LoginEvents.h"
#include "ui/menus/UISystem.h"
#include "ui/start/LoginPopups.h"

namespace Quendel
{
namespace
{
class TaskStartExmapleGameplay : public Task
{
    void Inject(Container& container) override { container.Fill(_gameplaySystem); }
    void DoStart() override
    {
        _gameplaySystem->Initialize();
        _gameplaySystem->Resume();
        Complete();
    }

    ExampleGameplaySystem* _gameplaySystem = nullptr;
};

/// Shows its part `loginError` if the login fails.
class ExampleStartScreen : public UIComponent
{
    void Describe(Fields& fields) override { fields("loginError", _popup); }
    void Awake() override
    {
        _popup->Initialize();
        object.Services().Get<MessageBusController>().Subscribe<LoginErrorEvent>(this, &ExampleStartScreen::OnError);
    }

    void OnError(const LoginErrorEvent& error)
    {
        _popup->SetData(error.errorCode);
        // A popup that already has the focus just takes the new code.
        if (!_popup->HasFocus())
            _popup->Show();
        _popup->GainFocus();
    }

    Ref<LoginErrorPopup> _popup;
};

const Registered<ExampleGameplaySystem> exampleGameplaySystem;
const Registered<TaskStartExmapleGameplay> taskStartExmapleGameplay;
const Registered<ExampleStartScreen> exampleStartScreen;
} // namespace

void ExampleGameplaySystem::Install(Container& container)
{
    container.BindInstance(*this);
}

void ExampleGameplaySystem::Inject(Container& container)
{
    container.Fill(_uiSystem);
}

void ExampleGameplaySystem::Initialize()
{
    // The exchange yields the old value: false on the first call, so nothing is disposed, and true
    // later, when the open menus must close before they are initialised again.
    if (std::exchange(_isInitialized, true))
        _uiSystem->Dispose();
    _uiSystem->Initialize();
}

void ExampleGameplaySystem::Update(float seconds)
{
    if (_isPlaying)
        _uiSystem->Tick(seconds);
}
} // namespace Quendel
