/*
 * Declares the providers that translate analytics records for the outside services, together with
 * their settings. The shared base holds the sink and the settings, and each provider adds a set of
 * private Send overloads, one for each record type it has a call for, plus an empty template for
 * the rest. Container injection must come before any use, since the pointers are null until then.
 * Adding a record to a service means adding an overload to its class.
 */
#pragma once

#include "engine/data/Json.h"
#include "engine/objects/Service.h"
#include "engine/outside/analytics/Analytics.h"

namespace Quendel
{
class GameStaticModel;
class LocalAnalytics;

struct AnalyticsSettings
{
    // Matters only in a debug build; elsewhere AreAnalyticsEnabled does not depend on it.
    bool analyticsInDevelopmentEnabled = false;
    /// The resources that are declared to the game-analytics service.
    std::vector<std::string> resourceCurrencies;

    /// The players' build always reports.
    bool AreAnalyticsEnabled() const;
    void Describe(Fields& fields);
};

struct AppsFlyerSettings
{
    std::string AndroidId;

    void Describe(Fields& fields);
};

/// Turns records into the calls of one outside service, whose dashboards expect exactly these names and keys. The calls
/// end in the file of LocalAnalytics, under the provider's name. A record that it has no call for counts as taken.
class AnalyticsProvider : public Service, public IAnalyticsProvider
{
protected:
    // Keeps the pointer, not a copy, so the text must outlive the provider. The string literals
    // passed below do.
    explicit AnalyticsProvider(const char* name) : _name(name) {}

    void Inject(Container& container) override;
    void Call(const char* call, const JsonValue::Members& values = {});
    // True only for a subtraction of a resource that the static model marks as premium. Facebook
    // and AppsFlyer use it to pick the spending they report.
    bool SpendsPremium(const ResourceEvent& event) const;

    const AnalyticsSettings* _analyticsSettings = nullptr;

private:
    const char* _name;
    LocalAnalytics* _sink = nullptr;
    GameStaticModel* _gameStaticModel = nullptr;
};

class GameAnalyticsProvider : public AnalyticsProvider
{
public:
    GameAnalyticsProvider() : AnalyticsProvider("GameAnalytics") {}

    void Initialize() override;
    bool SendEvent(const AnalyticsEvent& event) override;

private:
    void Send(const DesignEvent& event);
    void Send(const BusinessEvent& event);
    void Send(const ResourceEvent& event);
    void Send(const ErrorEvent& event);
    // This service gets a video ad as a design record named by the ad's id, so it shows up as
    // design with an id such as Saw:local:shop:VIDEO.
    void Send(const VideoAdEvent& event) { Send(DesignEvent{event.Id()}); }
    // Chosen only when no overload above fits the type exactly. A new record type therefore
    // compiles without a change here and is dropped in silence until it gets its own overload.
    void Send(const auto&) {}
};

/// The service that comes with push messages.
class FirebaseAnalyticsProvider : public AnalyticsProvider
{
public:
    FirebaseAnalyticsProvider() : AnalyticsProvider("Firebase") {}

    /// Until then it takes nothing.
    void StartCollecting(const std::string& userId);
    // Turns true in StartCollecting and does not go back.
    bool IsInitialized() const { return _isInitialized; }
    bool SendEvent(const AnalyticsEvent& event) override;

private:
    // The prefix keeps the kinds of record apart, as they all go out through logEvent:
    // DESIGN:A:B:C is name C in the categories A and B.
    void Send(const DesignEvent& event) { LogEvent("DESIGN:" + event.Id(), ToJsonValue(event.Parameters)); }
    // The double S is part of the event's name as it is sent; another spelling would count as
    // another event.
    void Send(const BusinessEvent& event) { LogEvent("BUSSINESS:" + event.ItemType + ":" + event.CleanItemId()); }
    void Send(const VideoAdEvent& event) { LogEvent("VIDEO:" + event.Id()); }
    void Send(const auto&) {}
    // The default is an empty object, so an event without parameters is written with
    // parameters:{}.
    void LogEvent(const std::string& name, const JsonValue& parameters = JsonValue::Members());

    bool _isInitialized = false;
};

/// The app events of the social network. It takes no design records.
class FacebookAnalyticsProvider : public AnalyticsProvider
{
public:
    FacebookAnalyticsProvider() : AnalyticsProvider("Facebook") {}

    void Initialize() override;
    // Does nothing before Initialize, which calls it once itself.
    void Resume() override;
    bool SendEvent(const AnalyticsEvent& event) override;

private:
    void Send(const BusinessEvent& event);
    void Send(const ResourceEvent& event);
    void Send(const LevelAchievedEvent& event);
    void Send(const CompleteRegistrationEvent& event);
    void Send(const TutorialCompletionEvent& event);
    void Send(const CheckoutInitiatedEvent& event);
    void Send(const RateEvent& event);
    void Send(const AchievementUnlockedEvent& event);
    void Send(const auto&) {}
    void LogAppEvent(const char* name, std::optional<float> value, JsonValue::Members parameters = {});

    // Guards the initialize call and Resume, but not SendEvent.
    bool _isInitialized = false;
};

/// Tells where an install came from.
class AppsFlyerAnalyticsProvider : public AnalyticsProvider
{
public:
    AppsFlyerAnalyticsProvider() : AnalyticsProvider("AppsFlyer") {}

    void Initialize() override;
    void SetUserId(const std::string& id) override;
    void SetCurrencyCode(const std::string& code) override;
    bool SendEvent(const AnalyticsEvent& event) override;

private:
    // Extends the base's injection with this provider's own settings.
    void Inject(Container& container) override;
    void Send(const BusinessEvent& event);
    void Send(const DesignEvent& event);
    void Send(const ResourceEvent& event);
    void Send(const LevelAchievedEvent& event);
    void Send(const CompleteRegistrationEvent&) { Track("af_complete_registration"); }
    void Send(const TutorialCompletionEvent& event);
    void Send(const RateEvent& event);
    void Send(const AchievementUnlockedEvent& event) { TrackDescribed("af_achievement_unlocked", event.description); }
    // Shares and invites are reported by this provider alone, with just their description.
    void Send(const SocialShareEvent& event) { TrackDescribed("af_share", event.description); }
    void Send(const SocialInviteEvent& event) { TrackDescribed("af_invite", event.description); }
    void Send(const LoginEvent&) { Track("af_login"); }
    void Send(const OpenedFromPushNotificationEvent&) { Track("af_opened_from_push_notification"); }
    void Send(const auto&) {}
    void Track(const std::string& name, const OrderedMap<std::string, std::string>& values = {});
    void TrackDescribed(const char* name, const std::string& text) { Track(name, {{"af_description", text}}); }

    // Read only in Initialize, for the app id.
    const AppsFlyerSettings* _appsFlyerSettings = nullptr;
};
} // namespace Quendel
