#pragma once

#include "services/analytics/AnalyticsProviders.h"

namespace Quendel
{
/// The game's IAnalyticsProvider: it hands each record to the four providers. Design records reach only the first two.
class AnalyticsController : public Service, public IAnalyticsProvider
{
public:
    void Initialize() override;
    void SetUserId(const std::string& id) override { _appsFlyerAnalytics->SetUserId(id); }
    void SetCurrencyCode(const std::string& code) override { _appsFlyerAnalytics->SetCurrencyCode(code); }
    void Resume() override { _facebookAnalytics->Resume(); }
    bool SendEvent(const AnalyticsEvent& event) override;

private:
    void Inject(Container& container) override;

    GameAnalyticsProvider* _gameAnalytics = nullptr;
    FirebaseAnalyticsProvider* _firebaseAnalytics = nullptr;
    FacebookAnalyticsProvider* _facebookAnalytics = nullptr;
    AppsFlyerAnalyticsProvider* _appsFlyerAnalytics = nullptr;
    const AnalyticsSettings* _analyticsSettings = nullptr;
};

/// The boot has two tasks for it: `<TaskInitAnalytics/>` before the login, and `<TaskTrackAppLaunch/>` after it.
void InstallAnalytics(Container& container);
} // namespace Quendel
