/*
 * Translates analytics records into named calls with key-value data, one set of names for each
 * outside service. SendEvent visits the record's variant, the matching Send overload builds the
 * values, and AnalyticsProvider::Call writes them to LocalAnalytics under the provider's name. The
 * development setting is checked in SendEvent by all but Firebase, so calls for starting up or for
 * naming the user are written even in a silenced build. Firebase takes records only after
 * StartCollecting; the other providers also write those that come before Initialize.
 */
#include "services/analytics/AnalyticsProviders.h"

#include "core-runtime/formats/TextConversions.h"
#include "core-runtime/logging/Debug.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/outside/analytics/LocalAnalytics.h"
#include "engine/platform/Settings.h"
#include "game-data/GameStaticModel.h"
#include "rules/resources/ResourcesWarehouse.h"

namespace Quendel
{
namespace
{
/// The only form of a currency's id that the game-analytics service takes.
std::string LettersOf(std::string id)
{
    // Keeps ASCII letters only, so gold_2 becomes gold. Ids that differ just in digits or signs
    // fall together: gold_1 and gold_2 would both be reported as gold.
    std::erase_if(id, [](char c) { return !(c >= 'a' && c <= 'z') && !(c >= 'A' && c <= 'Z'); });
    return id;
}
} // namespace

bool AnalyticsSettings::AreAnalyticsEnabled() const
{
    // Evaluated anew at each call, so a changed setting counts from the next record on.
    return !Debug::isDebugBuild || analyticsInDevelopmentEnabled;
}

void AnalyticsSettings::Describe(Fields& fields)
{
    fields("analyticsInDevelopmentEnabled", analyticsInDevelopmentEnabled)("resourceCurrencies", resourceCurrencies);
}

void AppsFlyerSettings::Describe(Fields& fields)
{
    fields("AndroidId", AndroidId);
}

void AnalyticsProvider::Inject(Container& container)
{
    // Keeps a pointer to the settings instead of a copy of the values, so later changes are seen.
    _analyticsSettings = &container.Get<Settings>().Get<AnalyticsSettings>();
    container.Fill(_sink, _gameStaticModel);
}

void AnalyticsProvider::Call(const char* call, const JsonValue::Members& values)
{
    // The one way out for all providers. It does not ask whether analytics are enabled; that is up
    // to the caller.
    _sink->Write(_name, call, values);
}

bool AnalyticsProvider::SpendsPremium(const ResourceEvent& event) const
{
    // A resource that the static model does not know counts as not premium, and so does a gain of
    // a premium one. With gems marked premium, spending 120 of them gives true and earning 5 gives
    // false.
    const auto* resource = _gameStaticModel->Find<ResourceStaticModel>(event.ResourceType);
    return resource && resource->premium && event.OperationType == ResourceEvent::EType::Substraction;
}

// The game-analytics service

void GameAnalyticsProvider::Initialize()
{
    JsonValue::List currencies;
    for (const std::string& id : _analyticsSettings->resourceCurrencies)
    {
        // The dashboard will show another name than the settings do, so the log keeps the link
        // between the two.
        if (id != LettersOf(id))
            LogWarning("#Analytics# The resource \"" + id + "\" is reported as \"" + LettersOf(id) + "\"");
        currencies.emplace_back(LettersOf(id));
    }
    Call("initialize", {{"resourceCurrencies", currencies}});
}

bool GameAnalyticsProvider::SendEvent(const AnalyticsEvent& event)
{
    // The overload is chosen at compile time from the type that the variant holds; types without a
    // Send of their own end in the empty template.
    if (_analyticsSettings->AreAnalyticsEnabled())
        std::visit([this](const auto& record) { Send(record); }, event);
    return true;
}

void GameAnalyticsProvider::Send(const DesignEvent& event)
{
    JsonValue::Members values{{"id", event.Id()}};
    // Tests whether a value was given, not whether it differs from zero: a value of 0 is still
    // written.
    if (event.Value)
        values.emplace_back("value", ToJsonValue(*event.Value));
    Call("design", values);
}

void GameAnalyticsProvider::Send(const BusinessEvent& event)
{
    // The price goes out as a whole number of minor units, 4.99 as 499, and the item id in its
    // cleaned form.
    Call("business",
        {{"currency", event.Currency}, {"amount", event.PriceInMinorUnits()}, {"itemType", event.ItemType},
            {"itemId", event.CleanItemId()}, {"cartType", event.Screen}});
}

void GameAnalyticsProvider::Send(const ResourceEvent& event)
{
    // Whatever is not an Addition counts as a sink.
    const char* flow = event.OperationType == ResourceEvent::EType::Addition ? "source" : "sink";
    // The currency passes through the same filter as in Initialize, so that it matches a declared
    // one: both say gold for gold_2.
    Call("resource",
        {{"flow", flow}, {"currency", LettersOf(event.ResourceType)}, {"amount", event.ResourceAmount},
            {"itemType", event.ItemType}, {"itemId", event.ItemId}});
}

void GameAnalyticsProvider::Send(const ErrorEvent& event)
{
    Call("error", {{"severity", std::string(NameOf(event.Severity))}, {"message", event.Message}});
}

// The service that comes with push messages

void FirebaseAnalyticsProvider::StartCollecting(const std::string& userId)
{
    // Opens SendEvent for good. Records that came earlier were refused, not queued, so they are
    // not made up for here. A second call writes all the lines below again.
    _isInitialized = true;
    Call("setAnalyticsCollectionEnabled");
    Call("setUserProperty", {{"sign_up_method", "Google"}});
    Call("setUserId", {{"id", userId}});
    LogEvent("login");
}

bool FirebaseAnalyticsProvider::SendEvent(const AnalyticsEvent& event)
{
    // The development setting is not consulted here; the controller does that before it passes a
    // record on.
    if (_isInitialized)
        std::visit([this](const auto& record) { Send(record); }, event);
    return _isInitialized;
}

void FirebaseAnalyticsProvider::LogEvent(const std::string& name, const JsonValue& parameters)
{
    Call("logEvent", {{"name", name}, {"parameters", parameters}});
}

// The social network

void FacebookAnalyticsProvider::Initialize()
{
    // A repeated Initialize writes only activateApp, as the flag is already set by then.
    if (!std::exchange(_isInitialized, true))
        Call("initialize");
    // The first start is no return from a pause, so the activation has to be reported from here.
    // The flag must be set before, or Resume would do nothing.
    Resume();
}

void FacebookAnalyticsProvider::Resume()
{
    if (_isInitialized)
        Call("activateApp");
}

bool FacebookAnalyticsProvider::SendEvent(const AnalyticsEvent& event)
{
    // Only the setting is checked, not _isInitialized: a purchase made before Initialize is
    // written too.
    if (!_analyticsSettings->AreAnalyticsEnabled())
        return true;
    std::visit([this](const auto& record) { Send(record); }, event);
    // A design record ends in the empty Send, and the false tells the caller that it was not
    // taken.
    return !std::holds_alternative<DesignEvent>(event);
}

void FacebookAnalyticsProvider::Send(const BusinessEvent& event)
{
    // The quantity is fixed at 1. The currency stands here and beside the amount below, and the
    // item id is not cleaned.
    const JsonValue::Members parameters{{"fb_num_items", 1}, {"fb_content_type", event.ItemType},
        {"fb_content_id", event.ItemId}, {"fb_currency", event.Currency}};
    Call("logPurchase",
        {{"amount", ToJsonValue(event.Price)}, {"currency", event.Currency}, {"parameters", parameters}});
}

void FacebookAnalyticsProvider::Send(const ResourceEvent& event)
{
    // Earnings and spending of ordinary resources are left out without a sign to the caller, who
    // still gets true.
    if (SpendsPremium(event))
        LogAppEvent("fb_mobile_spent_credits", static_cast<float>(event.ResourceAmount),
            {{"fb_content_type", event.ItemType}, {"fb_content_id", event.ItemId}});
}

void FacebookAnalyticsProvider::Send(const LevelAchievedEvent& event)
{
    // The empty braces make an optional without a value, so no value key is written. The record's
    // score goes only to AppsFlyer.
    LogAppEvent("fb_mobile_level_achieved", {}, {{"fb_level", event.level}});
}

void FacebookAnalyticsProvider::Send(const CompleteRegistrationEvent&)
{
    LogAppEvent("fb_mobile_complete_registration", {});
}

void FacebookAnalyticsProvider::Send(const TutorialCompletionEvent& event)
{
    // The conversion to int writes success as 1 or 0; AppsFlyer gets the words True and False for
    // the same field.
    LogAppEvent(
        "fb_mobile_tutorial_completion", {}, {{"fb_success", int{event.success}}, {"fb_content_id", event.tutorialId}});
}

void FacebookAnalyticsProvider::Send(const CheckoutInitiatedEvent& event)
{
    LogAppEvent("fb_mobile_initiated_checkout", event.price,
        {{"fb_num_items", 1}, {"fb_content_type", event.itemType}, {"fb_content_id", event.itemId},
            {"fb_currency", event.currency}, {"fb_payment_info_available", int{event.isPaymentInfoAvailable}}});
}

void FacebookAnalyticsProvider::Send(const RateEvent& event)
{
    LogAppEvent("fb_mobile_rate", event.ratingValue,
        {{"fb_content_type", event.contentType}, {"fb_content_id", event.contentId},
            {"fb_max_rating_value", ToJsonValue(event.maxRatingValue)}});
}

void FacebookAnalyticsProvider::Send(const AchievementUnlockedEvent& event)
{
    LogAppEvent("fb_mobile_achievement_unlocked", {}, {{"fb_description", event.description}});
}

void FacebookAnalyticsProvider::LogAppEvent(const char* name, std::optional<float> value, JsonValue::Members parameters)
{
    JsonValue::Members values{{"name", name}};
    // The key is left out when there is no value, while parameters are written even when empty.
    if (value)
        values.emplace_back("value", ToJsonValue(*value));
    values.emplace_back("parameters", std::move(parameters));
    Call("logAppEvent", values);
}

// Install attribution

void AppsFlyerAnalyticsProvider::Inject(Container& container)
{
    // The base sets the settings and the sink that SendEvent and Call dereference, so this
    // override must not drop the call.
    AnalyticsProvider::Inject(container);
    _appsFlyerSettings = &container.Get<Settings>().Get<AppsFlyerSettings>();
}

void AppsFlyerAnalyticsProvider::Initialize()
{
    LogInfo("#AppsFlyer# Initializing for Android.");
    Call("initialize", {{"appId", _appsFlyerSettings->AndroidId}});
    Call("start");
    LogInfo("#AppsFlyer# Initialization done.");
}

void AppsFlyerAnalyticsProvider::SetUserId(const std::string& id)
{
    LogInfo("#AppsFlyer# Setting user ID as " + id);
    Call("setCustomerUserId", {{"id", id}});
}

void AppsFlyerAnalyticsProvider::SetCurrencyCode(const std::string& code)
{
    LogInfo("#AppsFlyer# Setting currency code as " + code);
    Call("setCurrencyCode", {{"code", code}});
}

bool AppsFlyerAnalyticsProvider::SendEvent(const AnalyticsEvent& event)
{
    if (_analyticsSettings->AreAnalyticsEnabled())
        std::visit([this](const auto& record) { Send(record); }, event);
    return true;
}

void AppsFlyerAnalyticsProvider::Send(const BusinessEvent& event)
{
    // Track takes texts only, so numbers are converted first: the quantity is "1" and a price of
    // 4.99 becomes "4.99".
    Track("af_purchase",
        {{"af_content_type", event.ItemType}, {"af_content_id", event.ItemId}, {"af_currency", event.Currency},
            {"af_quantity", "1"}, {"af_revenue", NumberText(event.Price)}});
}

void AppsFlyerAnalyticsProvider::Send(const DesignEvent& event)
{
    // Uses just the name and the parameters; categories and value are not sent. The controller
    // does not forward design records here, so they come from callers that hold this provider
    // directly, as the launch task does.
    Track(ToDashSeparated(event.Name), event.Parameters);
}

void AppsFlyerAnalyticsProvider::Send(const ResourceEvent& event)
{
    if (SpendsPremium(event))
        Track("af_spent_credits",
            {{"af_price", std::to_string(event.ResourceAmount)}, {"af_content_type", event.ItemType},
                {"af_content_id", event.ItemId}});
}

void AppsFlyerAnalyticsProvider::Send(const LevelAchievedEvent& event)
{
    Track("af_level_achieved", {{"af_level", std::to_string(event.level)}, {"af_score", std::to_string(event.score)}});
}

void AppsFlyerAnalyticsProvider::Send(const TutorialCompletionEvent& event)
{
    Track("af_tutorial_completion",
        {{"af_success", event.success ? "True" : "False"}, {"af_content_id", event.tutorialId}});
}

void AppsFlyerAnalyticsProvider::Send(const RateEvent& event)
{
    Track("af_rate",
        {{"af_rating_value", NumberText(event.ratingValue)}, {"af_content_type", event.contentType},
            {"af_content_id", event.contentId}, {"af_max_rating_value", NumberText(event.maxRatingValue)}});
}

void AppsFlyerAnalyticsProvider::Track(const std::string& name, const OrderedMap<std::string, std::string>& values)
{
    // The event's name is a value of the call, not the call itself: a login becomes sendEvent with
    // name af_login and empty values.
    Call("sendEvent", {{"name", name}, {"values", ToJsonValue(values)}});
}
} // namespace Quendel
