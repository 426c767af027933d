#pragma once

#include "engine/outside/analytics/AnalyticsEvents.h"

namespace Quendel
{
/// Where any part of the game reports what is worth counting:
///
///     _analytics->SendEvent(ErrorEvent{"MISSING_STATIC", ErrorEvent::ESeverity::Critical, message});
///
/// The engine binds EditorAnalyticsProvider under it, and a game the AnalyticsController of services/analytics/.
/// A test reads the records through TestAnalytics.
class IAnalyticsProvider
{
public:
    virtual ~IAnalyticsProvider() = default;

    virtual void Initialize() {}
    virtual void SetUserId(const std::string& /*id*/) {}
    virtual void SetCurrencyCode(const std::string& /*code*/) {}
    /// The game is back from a pause.
    virtual void Resume() {}
    /// False if the record was not taken.
    virtual bool SendEvent(const AnalyticsEvent& event) = 0;
};
} // namespace Quendel
