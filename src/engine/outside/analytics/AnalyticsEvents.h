#pragma once

#include "engine/data/OrderedMap.h"

#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace Quendel
{
/// Something that happened in the game, under a path of categories.
struct DesignEvent
{
    std::string Name;
    OrderedMap<std::string, std::string> Parameters;
    std::vector<std::string> Categories;
    std::optional<float> Value;

    /// The categories and the name: "Server:Calls:Started:USER_LOGIN".
    std::string Id() const;
};

struct ErrorEvent
{
    enum class ESeverity
    {
        Info,
        Warning,
        Error,
        Critical,
        Debug,
    };

    std::string Name;
    ESeverity Severity = ESeverity::Info;
    std::string Message;
};

inline std::vector<std::string_view> Names(ErrorEvent::ESeverity)
{
    return {"Info", "Warning", "Error", "Critical", "Debug"};
}

struct ResourceEvent
{
    enum class EType
    {
        Addition,
        Substraction,
    };

    EType OperationType = EType::Addition;
    std::string ItemType;
    std::string ItemId;
    int ResourceAmount = 0;
    std::string ResourceType;

    bool operator==(const ResourceEvent&) const = default;
};

/// A purchase with real money.
struct BusinessEvent
{
    std::string ItemType;
    std::string ItemId;
    float Price = 0;
    std::string PriceString; // as the store writes it
    std::string Currency;
    std::string Screen; // where the purchase started
    std::string Receipt; // these two prove the purchase, so no log and no file may hold them
    std::string Signature;

    /// Without spaces, and with "And" for "&".
    std::string CleanItemId() const;
    /// 4.99 is 499.
    int PriceInMinorUnits() const;
};

struct CheckoutInitiatedEvent
{
    std::string itemType;
    std::string itemId;
    float price = 0;
    std::string currency;
    bool isPaymentInfoAvailable = true;
};

struct VideoAdEvent
{
    enum class VIDEO_AD_EVENT_ACTION
    {
        Printed,
        Cancelled,
        Saw,
        Available,
        NoVideos,
        MaxVideos,
    };

    VIDEO_AD_EVENT_ACTION action = VIDEO_AD_EVENT_ACTION::Printed;
    std::string zone; // where the video was offered
    std::string adProvider;
    std::string Name = "VIDEO";

    /// "Saw:provider:zone:VIDEO", "Cancelled:zone:VIDEO", "NoVideos:Statistics:VIDEO".
    std::string Id() const;
};

inline std::vector<std::string_view> Names(VideoAdEvent::VIDEO_AD_EVENT_ACTION)
{
    return {"Printed", "Cancelled", "Saw", "Available", "NoVideos", "MaxVideos"};
}

struct RateEvent
{
    float maxRatingValue = 0;
    float ratingValue = 0;
    std::string contentId = "APP_RATE";
    std::string contentType = "APP_RATE";
};

struct LevelAchievedEvent
{
    int level = 0;
    int score = 0;
};

struct TutorialCompletionEvent
{
    std::string tutorialId;
    bool success = true;
};

struct AchievementUnlockedEvent
{
    std::string description;
};

struct SocialShareEvent
{
    std::string description;
};

struct SocialInviteEvent
{
    std::string description;
};

struct CompleteRegistrationEvent
{};

struct LoginEvent
{};

struct OpenedFromPushNotificationEvent
{};

using AnalyticsEvent = std::variant<DesignEvent, ErrorEvent, ResourceEvent, BusinessEvent, CheckoutInitiatedEvent,
    VideoAdEvent, RateEvent, LevelAchievedEvent, TutorialCompletionEvent, AchievementUnlockedEvent, SocialShareEvent,
    SocialInviteEvent, CompleteRegistrationEvent, LoginEvent, OpenedFromPushNotificationEvent>;
} // namespace Quendel
