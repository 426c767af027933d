/*
 * Offers the account's server calls as plain methods with callbacks. Register and Login take a
 * function for each way to end, while the others take a CallOutcome. The service holds pointers to
 * its collaborators and nothing about a running call.
 */
#pragma once

#include "engine/objects/Service.h"
#include "services/calls/CallOutcome.h"

namespace Quendel
{
class CallFactory;
class CallGeoIp;
class Device;
class GameStaticModel;
class IAnalyticsProvider;
class IAuthenticationSystem;
class Localization;
class MessageBusController;
class UserModel;

/// The server calls that concern the account itself.
class CallUserController : public Service
{
public:
    using OnCompleted = std::function<void()>;
    using OnFailed = std::function<void(int result, int errorCode)>;

    // After `onCompleted` they publish EventUserLoaded. The boot's login task calls them.
    void Register(OnCompleted onCompleted, OnFailed onFailed);
    void Login(OnCompleted onCompleted, OnFailed onFailed);

    // A caller that does not need to know how one of these four calls ended may pass an empty
    // outcome.
    void ChangeNick(const std::string& nick, const CallOutcome& outcome);
    void ChangeAvatar(const std::string& avatar, const CallOutcome& outcome);
    void FillWarehouse(const std::string& resource, const CallOutcome& outcome);
    void ConvertResource(const std::string& resource, int amount, const CallOutcome& outcome);

private:
    void Inject(Container& container) override;
    // Has to come before Enter, which starts the call and so leaves no time for further
    // parameters.
    void AddIdentity(CallBase& call);
    void Enter(CallBase& call, OnCompleted onCompleted, OnFailed onFailed);
    void SendRegistrationAnalytics();

    // Inject sets these pointers, and the methods use them unchecked.
    CallFactory* _callFactory = nullptr;
    CallGeoIp* _geoIp = nullptr;
    Device* _device = nullptr;
    GameStaticModel* _staticModel = nullptr;
    IAnalyticsProvider* _analytics = nullptr;
    IAuthenticationSystem* _authentication = nullptr;
    Localization* _localization = nullptr;
    MessageBusController* _messageBus = nullptr;
    UserModel* _user = nullptr;
};
} // namespace Quendel
