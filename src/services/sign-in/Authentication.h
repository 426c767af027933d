#pragma once

#include "engine/objects/Service.h"

#include <functional>
#include <string>

namespace Quendel
{
class Fields;
class Preferences;

/// The platform's sign-in service.
class IAuthenticationSystem
{
public:
    /// In the preferences: the last sign-in on this device succeeded. The system writes it.
    static constexpr const char* hasBeenAuthenticatedKey = "HasBeenAuthenticated";

    using OnSuccess = std::function<void(const std::string& userId)>;
    using OnError = std::function<void(const std::string& message)>;

    virtual ~IAuthenticationSystem() = default;

    /// Whether this platform has such a service at all.
    virtual bool IsAvailable() const { return true; }
    /// As the server knows the network.
    virtual std::string SocialNetworkName() const = 0;
    /// Answers at once, later, or never.
    virtual void Authenticate(OnSuccess onSuccess, OnError onError) = 0;
    virtual bool IsAuthenticated() const = 0;
    /// Empty unless the player is signed in.
    virtual std::string GetUserId() const = 0;
    virtual void SignOff() = 0;

    /// Whether the platform has a screen of achievements. A desktop has none.
    virtual bool HasAchievements() const { return false; }
    virtual void ShowAchievements(std::function<void()> onClosed) { onClosed(); }
};

struct AuthenticationSettings
{
    bool forceEditorSocial = false;
    std::string forcedEditorSocialUserId = "forcedSocialUserId000001";

    void Describe(Fields& fields);
};

/// A desktop has no such service: signing in fails at once, unless the settings force an id.
class EditorAuthenticationSystem : public Service, public IAuthenticationSystem
{
public:
    bool IsAvailable() const override { return _settings->forceEditorSocial; }
    std::string SocialNetworkName() const override { return "Editor"; }
    void Authenticate(OnSuccess onSuccess, OnError onError) override;
    bool IsAuthenticated() const override { return _isSignedIn && _settings->forceEditorSocial; }
    std::string GetUserId() const override { return IsAuthenticated() ? _settings->forcedEditorSocialUserId : ""; }
    void SignOff() override { _isSignedIn = false; }

private:
    void Inject(Container& container) override;

    Preferences* _preferences = nullptr;
    const AuthenticationSettings* _settings = nullptr;
    bool _isSignedIn = false;
};
} // namespace Quendel
