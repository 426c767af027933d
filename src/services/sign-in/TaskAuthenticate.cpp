/*
 * Holds the boot until the platform's sign-in has answered or five seconds have passed, whichever
 * comes first. A sign-in that came in time leaves a listener behind for the login, which then asks
 * the server for the link and creates it if there is none. The task is thus complete before its
 * linking work begins, and what it has tried is kept in the preferences for later starts.
 */
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/tasks/Task.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"
#include "engine/time/Routine.h"
#include "server-client/CallFactory.h"
#include "server-client/CoreServerSettings.h"
#include "server-client/ErrorCodes.h"
#include "server-client/UserModel.h"
#include "services/login/LoginEvents.h"
#include "services/sign-in/Authentication.h"
#include "services/user/AccountCalls.h"

namespace Quendel
{
namespace
{
constexpr double timeoutSeconds = 5;
constexpr const char* hasTriedKey = "HasTriedAuthentication";

/// Signs the player in to the platform, without holding the boot for long. After the login it makes sure that the
/// server knows which platform account belongs to the player.
class TaskAuthenticate : public Task
{
    void Inject(Container& container) override
    {
        container.Fill(_authentication, _user, _callFactory, _messageBus, _preferences);
        _settings = &container.Get<Settings>().Get<CoreServerSettings>();
    }

    void DoStart() override
    {
        if (_settings->AvoidSocialLinking() || !IsWorthTrying())
            return Complete();
        // Stored before the attempt, so a start whose sign-in never answers counts as tried too.
        _preferences->SetBool(hasTriedKey, true);
        // The service may never answer, and then this wait is what completes the task.
        Run(TimeOut());
        _authentication->Authenticate(ForThisStart([this](const std::string&) { OnSignedIn(); }),
            ForThisStart([this](const std::string&) { Complete(); }));
    }

    // The listener outlives completion, so it is removed here in case no login came.
    void DoStop() override { _messageBus->UnSubscribe<LoginOkEvent>(this); }

    /// On the very first start, and when an earlier sign-in worked but has not come back by itself.
    bool IsWorthTrying() const
    {
        const bool workedBefore = _preferences->GetBool(IAuthenticationSystem::hasBeenAuthenticatedKey);
        return (workedBefore && !_authentication->IsAuthenticated()) || !_preferences->GetBool(hasTriedKey);
    }

    Routine TimeOut()
    {
        co_await Seconds(timeoutSeconds);
        Complete();
    }

    void OnSignedIn()
    {
        // The answer came after the time-out. The boot has moved on, so it is ignored and nothing
        // is linked in this start.
        if (IsCompleted())
            return;
        // Subscribed before completing, so that a login which completion sets off isn't missed.
        _messageBus->Subscribe<LoginOkEvent>(this, &TaskAuthenticate::OnLogin);
        Complete();
    }

    void OnLogin(const LoginOkEvent&)
    {
        // One check for each start is enough; another login doesn't repeat it.
        _messageBus->UnSubscribe<LoginOkEvent>(this);
        // The player may have registered with the link, or signed off since, which would leave an
        // empty id to check.
        if (_user->IsUserModelLinked() || !_authentication->IsAuthenticated())
            return;
        const auto check = _callFactory->Create<CallCheckLink>();
        check->SetId(_authentication->GetUserId());
        // A link that is found needs no further step, hence no success callback. Of the errors,
        // the one that says there is no link leads to creating it; after others the account stays
        // as it is.
        check->Call(this, nullptr, [this](CallBase& failed) {
            if (failed.errorCode == ErrorCodes::SocialNetworkLinkDoesNotExist)
                Link();
        });
    }

    void Link()
    {
        const auto update = _callFactory->Create<CallUpdateLink>();
        update->SetLink(_user->id_user, _authentication->GetUserId(), _authentication->SocialNetworkName());
        update->Call(this);
    }

    IAuthenticationSystem* _authentication = nullptr;
    UserModel* _user = nullptr;
    CallFactory* _callFactory = nullptr;
    MessageBusController* _messageBus = nullptr;
    Preferences* _preferences = nullptr;
    const CoreServerSettings* _settings = nullptr;
};

const Registered<TaskAuthenticate> taskAuthenticate;
} // namespace
} // namespace Quendel
