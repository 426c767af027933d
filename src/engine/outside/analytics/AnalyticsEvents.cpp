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
} // namespace Quendel
