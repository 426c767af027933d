#include "campus-game/GameSystem.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/kernel/RestartManager.h"
#include "engine/time/Routine.h"
#include "server-client/CallEvents.h"
#include "ui/UITools.h"
#include "ui/popups/BinaryChoicePopup.h"

namespace Quendel
{
namespace
{
/// A call that is refused because the session has moved to another device never answers whoever waits for it. This
/// tells the player, and restarts the game, which logs in anew. Before the campus plays, the login's popup tells them.
class AnotherDeviceListener : public Component
{
    void Inject(Container& container) override
    {
        container.Fill(_game, _popup, _restartManager);
        container.Get<MessageBusController>().SubscribeToGlobalBus<OnCallAnotherDeviceError>(
            this, &AnotherDeviceListener::OnAnotherDevice);
    }

    void OnAnotherDevice(const OnCallAnotherDeviceError&)
    {
        if (_game->HasStarted() && !_explaining)
            _explaining = Run(ExplainAndRestart());
    }

    Routine ExplainAndRestart()
    {
        co_await _popup->ShowInTurn({
            .title = UI::Translate(*this, "UI_ANOTHER_DEVICE_TITLE"),
            .message = UI::Translate(*this, "UI_ANOTHER_DEVICE_MESSAGE"),
            .buttonText = UI::Translate(*this, "UI_ANOTHER_DEVICE_BUTTON"),
        });
        _restartManager->Restart();
    }

    GameSystem* _game = nullptr;
    BinaryChoicePopupController* _popup = nullptr;
    RestartManager* _restartManager = nullptr;

    Running _explaining;
};

const Registered<AnotherDeviceListener> anotherDeviceListener;
} // namespace
} // namespace Quendel
