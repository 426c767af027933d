#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "core-runtime/tasks/Task.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/platform/Settings.h"
#include "game-data/GameStaticModel.h"
#include "game-server/LocalGameServer.h"
#include "server-client/CallBase.h"
#include "server-client/CallEvents.h"
#include "server-client/ErrorCodes.h"
#include "services/login/CallGeoIp.h"
#include "services/login/LoginEvents.h"
#include "services/user/CallUserController.h"

namespace Quendel
{
namespace
{
/// Starts the server in the game's own process, unless the settings name another.
class TaskStartGameServer : public Task
{
    void Inject(Container& container) override { container.Fill(_server); }

    void DoStart() override
    {
        try
        {
            _server->Start();
        }
        catch (...)
        {
            LogException("starting the game server"); // the login fails next, and tells the player
        }
        Complete();
    }

    LocalGameServer* _server = nullptr;
};

/// Registers on the first start of this device, and logs in on every later one. If that fails it publishes a
/// LoginErrorEvent and stays open, so the boot waits until the game is restarted.
class TaskLoginOrRegister : public Task
{
    void Inject(Container& container) override
    {
        container.Fill(_staticModel, _callUserController, _geoIp, _messageBus);
        _kernelSettings = &container.Get<Settings>().Get<KernelSettings>();
    }

    void Awake() override
    {
        _messageBus->SubscribeToGlobalBus<OnCallAnotherDeviceError>(this, &TaskLoginOrRegister::OnAnotherDevice);
    }

    void DoStart() override
    {
        _geoIp->Localize(ForThisStart([this](bool) { Enter(); }));
    }

    void Enter()
    {
        const auto onCompleted = ForThisStart([this] {
            _messageBus->Notify(LoginOkEvent());
            Complete();
        });
        const auto onFailed = ForThisStart([this](int result, int errorCode) { Fail(result, errorCode); });
        if (_staticModel->LocalUserId().empty())
            _callUserController->Register(onCompleted, onFailed);
        else
            _callUserController->Login(onCompleted, onFailed);
    }

    void Fail(int result, int errorCode)
    {
        // A reply that said "no error" and then could not be used: with that code the player would be told nothing.
        if (result == CallBase::RESULT_FATAL_ERROR && errorCode == ErrorCodes::None)
            errorCode = ErrorCodes::UnexpectedException;
        LogWarning("#networking# The login failed with error " + std::to_string(errorCode) + ".");
        _messageBus->Notify(LoginErrorEvent{result, errorCode});
    }

    /// Such a call ends without a callback, so a boot that waits for it would stand still without a word.
    void OnAnotherDevice(const OnCallAnotherDeviceError& event)
    {
        if (_kernelSettings->blockCallOnInvalidSession)
            Fail(event.CallObject->result, event.CallObject->errorCode);
    }

    GameStaticModel* _staticModel = nullptr;
    CallUserController* _callUserController = nullptr;
    CallGeoIp* _geoIp = nullptr;
    MessageBusController* _messageBus = nullptr;
    const KernelSettings* _kernelSettings = nullptr;
};

const Registered<TaskStartGameServer> taskStartGameServer;
const Registered<TaskLoginOrRegister> taskLoginOrRegister;
} // namespace
} // namespace Quendel
