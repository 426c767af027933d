/*
 * Starts the server calls for the account and leads their ends back to the callers. Register and
 * Login share one path: create the call, add the identity, then let Enter start it and tie its end
 * to the callbacks and the bus. The other methods create a call, fill in its parameters and hand
 * it to the caller's CallOutcome.
 */
#include "services/user/CallUserController.h"

#include "core-runtime/bus/MessageBus.h"
#include "engine/network/Device.h"
#include "engine/outside/analytics/Analytics.h"
#include "engine/platform/Localization.h"
#include "game-data/GameStaticModel.h"
#include "rules/resources/ResourcesWarehouse.h"
#include "server-client/CallFactory.h"
#include "server-client/UserModel.h"
#include "services/login/CallGeoIp.h"
#include "services/login/LoginCalls.h"
#include "services/login/LoginEvents.h"
#include "services/sign-in/Authentication.h"
#include "services/user/AccountCalls.h"

namespace Quendel
{
void CallUserController::Inject(Container& container)
{
    container.Fill(_callFactory, _geoIp, _device, _staticModel, _analytics, _authentication, _localization);
    container.Fill(_messageBus, _user);
}

void CallUserController::Register(OnCompleted onCompleted, OnFailed onFailed)
{
    const auto call = _callFactory->Create<CallUserRegister>();
    AddIdentity(*call);
    // The two social parameters go together: without a signed-in player both are absent, not
    // empty.
    if (_authentication->IsAuthenticated())
    {
        call->AddParameter("socialNetworkId", _authentication->GetUserId());
        call->AddParameter("socialNetwork", "GooglePlay");
    }
    // Enter runs this as its success callback, so the order is analytics, the caller's callback,
    // then EventUserLoaded.
    const auto onRegistered = [this, onCompleted] {
        SendRegistrationAnalytics();
        onCompleted();
    };
    Enter(*call, onRegistered, std::move(onFailed));
}

void CallUserController::Login(OnCompleted onCompleted, OnFailed onFailed)
{
    const auto call = _callFactory->Create<CallUserLogin>();
    AddIdentity(*call);
    Enter(*call, std::move(onCompleted), std::move(onFailed));
}

void CallUserController::AddIdentity(CallBase& call)
{
    // Keeps the part before the first underscore: "en_US" is sent as "en", and a name without an
    // underscore stays whole.
    call.AddParameter("lang", Split(_localization->Language(), '_').front());
    call.AddParameter("country", _geoIp->CountryCode());
    call.AddParameter("IDFA", _device->Model()); // a desktop has no advertising id
    call.AddParameter("IDFV", _device->UniqueId());
}

void CallUserController::Enter(CallBase& call, OnCompleted onCompleted, OnFailed onFailed)
{
    const auto onOk = [this, onCompleted] {
        onCompleted();
        _messageBus->Notify(EventUserLoaded());
    };
    // Unpacks the failed call into two numbers, so callers need not know CallBase. An empty
    // onFailed would throw here, as it is called unchecked.
    call.Call(this, onOk, [onFailed](CallBase& failed) { onFailed(failed.result, failed.errorCode); });
}

void CallUserController::SendRegistrationAnalytics()
{
    // Reports what the new player starts with. A balance of 50 gives one Addition event of 50,
    // while 0 or less gives none. The balances come from the user record, so this has to wait
    // until registration has succeeded.
    for (const auto& [id, resource] : _staticModel->All<ResourceStaticModel>())
        if (const int amount = _user->GetResourceAmount(id); amount > 0)
            _analytics->SendEvent(ResourceEvent{ResourceEvent::EType::Addition, "START", "START", amount, id});
    _analytics->SendEvent(CompleteRegistrationEvent());
}

void CallUserController::ChangeNick(const std::string& nick, const CallOutcome& outcome)
{
    const auto call = _callFactory->Create<CallUpdateNick>();
    call->SetNick(nick);
    outcome.Follow(*call);
}

void CallUserController::ChangeAvatar(const std::string& avatar, const CallOutcome& outcome)
{
    const auto call = _callFactory->Create<CallChangeAvatar>();
    call->SetAvatar(avatar);
    outcome.Follow(*call);
}

void CallUserController::FillWarehouse(const std::string& resource, const CallOutcome& outcome)
{
    const auto call = _callFactory->Create<CallUserFillWarehouse>();
    call->SetResource(resource);
    outcome.Follow(*call);
}

void CallUserController::ConvertResource(const std::string& resource, int amount, const CallOutcome& outcome)
{
    // Only asks the server. Unlike UserController::ConvertResourcesFromPremium, it checks no price
    // and changes no balance here.
    const auto call = _callFactory->Create<CallUserConvertResource>();
    call->SetResource(resource);
    call->SetAmount(amount);
    outcome.Follow(*call);
}
} // namespace Quendel
