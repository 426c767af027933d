#pragma once

#include "engine/objects/Component.h"

namespace Quendel
{
class CallFactory;
struct GameSettings;
class Preferences;
class PushMessaging;

/// From the first login on it listens for the device's push token, and tells the server once for each version of the
/// game. It also starts the analytics service that comes with push messages. Its place is the scene that stays.
class FirebaseMessagingController : public Component
{
public:
    /// In the preferences: the token that the server accepted last, and the game's version then.
    static constexpr const char* LAST_TOKEN_KEY = "last_token";
    static constexpr const char* LAST_TOKEN_VERSION = "last_token_version";

private:
    void Inject(Container& container) override;
    void Awake() override;
    void InitializePushManager();
    void OnTokenReceived(const std::string& token);
    void Upload(const std::string& token);

    const GameSettings* _gameSettings = nullptr;
    CallFactory* _callFactory = nullptr;
    Preferences* _preferences = nullptr;
    PushMessaging* _push = nullptr;
    bool _initialized = false;
};
} // namespace Quendel
