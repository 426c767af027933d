#pragma once

#include "engine/objects/Container.h"
#include "engine/outside/analytics/Analytics.h"

namespace Quendel
{
/// Keeps the records for a test to read. Make it before the services that report.
class TestAnalytics : public IAnalyticsProvider
{
public:
    explicit TestAnalytics(Container& container) { container.RebindInstance<IAnalyticsProvider>(*this); }

    bool SendEvent(const AnalyticsEvent& event) override
    {
        events.push_back(event);
        return true;
    }

    /// Those of one kind: `analytics.All<ErrorEvent>()`.
    template <class Kind>
    std::vector<Kind> All() const
    {
        std::vector<Kind> found;
        for (const AnalyticsEvent& event : events)
            if (const auto* record = std::get_if<Kind>(&event))
                found.push_back(*record);
        return found;
    }

    std::vector<AnalyticsEvent> events;
};
} // namespace Quendel
