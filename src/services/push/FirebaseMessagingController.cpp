/*
 * Connects the device's push service to the game's server. Awake subscribes to two bus events, and
 * whichever comes first makes InitializePushManager hook up to the push service. A token then
 * passes through OnTokenReceived, which decides from two stored preferences whether Upload sends
 * it. The server's answer changes those preferences, and with them the decision about the next
 * token.
 */
#include "services/push/FirebaseMessagingController.h"

#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "engine/data/Crypto.h"
#include "engine/data/Log.h"
#include "engine/network/Device.h"
#include "engine/objects/GameObject.h"
#include "engine/outside/notifications/PushMessaging.h"
#include "engine/platform/Localization.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"
#include "server-client/CallFactory.h"
#include "services/analytics/AnalyticsProviders.h"
#include "services/login/LoginEvents.h"
#include "services/user/AccountCalls.h"

namespace Quendel
{
const Registered<FirebaseMessagingController> firebaseMessagingController;

void FirebaseMessagingController::Inject(Container& container)
{
    _gameSettings = &container.Get<Settings>().Get<GameSettings>();
    container.Fill(_callFactory, _preferences, _push);
}

void FirebaseMessagingController::Awake()
{
    Container& services = object.Services();
    MessageBus& bus = services.Get<MessageBus>();
    bus.Subscribe<LoginOkEvent>(this, [this](const LoginOkEvent&) { InitializePushManager(); });
    bus.Subscribe<EventRequestToken>(this, [this](const EventRequestToken&) { InitializePushManager(); });

    // The device's id proves who owns the account, so analytics know only its digest.
    const std::string device = Crypto::ToHex(Crypto::Sha256("analytics " + services.Get<Device>().UniqueId()));
    services.Get<FirebaseAnalyticsProvider>().StartCollecting(device);
}

void FirebaseMessagingController::InitializePushManager()
{
    // Both events can come, and more than once. Subscribing again would handle each token twice.
    if (std::exchange(_initialized, true))
        return;
    _push->tokenReceived.Call(this, &FirebaseMessagingController::OnTokenReceived);
    _push->messageReceived.Call(
        this, [](const PushMessage& message) { LogInfo("#Push# A message from " + message.from); });
    LogInfo("#Push# Initialization complete.");
}

void FirebaseMessagingController::OnTokenReceived(const std::string& token)
{
    LogInfo("#Push# A registration token arrived.");
    // Only the presence of a stored token is tested, so a different token within the same version
    // isn't sent. A version that was never stored reads as -1.
    if (_preferences->GetString(LAST_TOKEN_KEY).empty() ||
        _preferences->GetFloat(LAST_TOKEN_VERSION, -1) != _gameSettings->APP_VERSION)
        Upload(token);
}

void FirebaseMessagingController::Upload(const std::string& token)
{
    const auto call = _callFactory->Create<CallUserUpdateToken>();
    call->SetLanguage(object.Services().Get<Localization>().DeviceLanguage());
    call->SetToken(token);
    // Written only after the server has accepted, so a call that gets no answer leaves the upload
    // due.
    const auto remember = [this, token] {
        _preferences->SetFloat(LAST_TOKEN_VERSION, _gameSettings->APP_VERSION);
        _preferences->SetString(LAST_TOKEN_KEY, token);
    };
    // With the stored token gone, the next one is uploaded even in the same version.
    call->Call(this, remember, [this] { _preferences->DeleteKey(LAST_TOKEN_KEY); });
}
} // namespace Quendel
