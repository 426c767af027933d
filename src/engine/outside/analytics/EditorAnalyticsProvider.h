#pragma once

#include "engine/objects/Service.h"
#include "engine/outside/analytics/Analytics.h"

namespace Quendel
{
/// Only logs the design, resource, error and business records, and takes no others.
class EditorAnalyticsProvider : public Service, public IAnalyticsProvider
{
public:
    bool SendEvent(const AnalyticsEvent& event) override;
};
} // namespace Quendel
