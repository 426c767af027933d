#include "engine/outside/analytics/AnalyticsEvents.h"

#include "engine/data/Fields.h"
#include "engine/data/Text.h"

#include <cmath>

namespace Quendel
{
std::string DesignEvent::Id() const
{
    return Categories.empty() ? Name : Join(Categories, ":") + ":" + Name;
}

std::string BusinessEvent::CleanItemId() const
{
    return Replace(Replace(ItemId, " ", ""), "&", "And");
}

int BusinessEvent::PriceInMinorUnits() const
{
    return static_cast<int>(std::lround(Price * 100.));
}

std::string VideoAdEvent::Id() const
{
    using enum VIDEO_AD_EVENT_ACTION;
    const bool isStatistic = action == Available || action == NoVideos || action == MaxVideos;
    const std::string provider = action == Saw ? ":" + adProvider : "";
    return std::string(NameOf(action)) + provider + ":" + (isStatistic ? "Statistics" : zone) + ":" + Name;
}

void DesignEvent::Describe(Fields& fields)
{
    fields("Name", Name)("Value", Value)("Parameters", Parameters)("Categories", Categories);
}

void ErrorEvent::Describe(Fields& fields)
{
    fields("Name", Name)("Severity", Severity)("Message", Message);
}

void ResourceEvent::Describe(Fields& fields)
{
    fields("OperationType", OperationType)("ItemType", ItemType)("ItemId", ItemId);
    fields("ResourceAmount", ResourceAmount)("ResourceType", ResourceType);
}

void BusinessEvent::Describe(Fields& fields)
{
    fields("ItemType", ItemType)("ItemId", ItemId)("Price", Price)("PriceString", PriceString);
    fields("Currency", Currency)("Screen", Screen);
}

void CheckoutInitiatedEvent::Describe(Fields& fields)
{
    fields("itemType", itemType)("itemId", itemId)("price", price)("currency", currency);
    fields("isPaymentInfoAvailable", isPaymentInfoAvailable);
}

void VideoAdEvent::Describe(Fields& fields)
{
    fields("Name", Name)("action", action)("zone", zone)("adProvider", adProvider);
}

void RateEvent::Describe(Fields& fields)
{
    fields("contentId", contentId)("contentType", contentType);
    fields("ratingValue", ratingValue)("maxRatingValue", maxRatingValue);
}

void LevelAchievedEvent::Describe(Fields& fields)
{
    fields("level", level)("score", score);
}

void TutorialCompletionEvent::Describe(Fields& fields)
{
    fields("tutorialId", tutorialId)("success", success);
}

void AchievementUnlockedEvent::Describe(Fields& fields)
{
    fields("description", description);
}

void SocialShareEvent::Describe(Fields& fields)
{
    fields("description", description);
}

void SocialInviteEvent::Describe(Fields& fields)
{
    fields("description", description);
}
} // namespace Quendel
