/*
 * Passes analytics records on to the outside providers and reports whether they were taken.
 * InstallAnalytics binds the four providers under their own types and puts the controller in front
 * of them as IAnalyticsProvider. At boot one task initializes it and ties Resume to the end of a
 * pause, and a later one names the player. Firebase is not part of Initialize: it has its own
 * StartCollecting, and until that has run SendEvent returns false while reporting is enabled.
 */
#include "services/analytics/AnalyticsController.h"

#include "core-runtime/tasks/Task.h"
#include "engine/outside/analytics/EditorAnalyticsProvider.h"
#include "engine/platform/Settings.h"
#include "engine/time/Frames.h"
#include "game-data/GameStaticModel.h"
#include "rules/resources/ResourcesWarehouse.h"
#include "server-client/UserModel.h"
#include "services/analytics/FunnelSystem.h"

namespace Quendel
{
void AnalyticsController::Inject(Container& container)
{
    _analyticsSettings = &container.Get<Settings>().Get<AnalyticsSettings>();
    container.Fill(_gameAnalytics, _firebaseAnalytics, _facebookAnalytics, _appsFlyerAnalytics);
}

void AnalyticsController::Initialize()
{
    _gameAnalytics->Initialize();
    _facebookAnalytics->Initialize();
    _appsFlyerAnalytics->Initialize();
}

bool AnalyticsController::SendEvent(const AnalyticsEvent& event)
{
    // Firebase's own SendEvent does not look at this setting, so without the check here a silenced
    // development build would still write to it. Silence counts as taken.
    if (!_analyticsSettings->AreAnalyticsEnabled())
        return true;
    _gameAnalytics->SendEvent(event);
    const bool isTaken = _firebaseAnalytics->SendEvent(event);
    // Design records stop here: Facebook answers false to them, which would spoil the result.
    if (std::holds_alternative<DesignEvent>(event))
        return isTaken;
    const bool isTakenToo = _facebookAnalytics->SendEvent(event);
    _appsFlyerAnalytics->SendEvent(event);
    // False can come after other providers have already written the record, so sending it again
    // writes it twice there.
    return isTaken && isTakenToo;
}

void InstallAnalytics(Container& container)
{
    container.Bind<GameAnalyticsProvider>();
    container.Bind<FirebaseAnalyticsProvider>();
    container.Bind<FacebookAnalyticsProvider>();
    container.Bind<AppsFlyerAnalyticsProvider>();
    container.Bind<FunnelSystem>();
    // It takes the place of the engine's provider, but not of one that a test has put there.
    if (container.Find<IAnalyticsProvider>() == container.Find<EditorAnalyticsProvider>())
        container.Rebind<AnalyticsController, IAnalyticsProvider>();
}

namespace
{
class TaskInitAnalytics : public Task
{
    void Inject(Container& container) override
    {
        container.Fill(_analyticsController);
        // A pause that ends before Initialize has run writes nothing, as Facebook's Resume waits
        // for its own start.
        container.Get<Frames>().paused.Call(this, [this](bool isPaused) {
            if (!isPaused)
                _analyticsController->Resume();
        });
    }

    void DoStart() override
    {
        // Only Facebook guards its initialize call against a repeat; GameAnalytics and AppsFlyer
        // would write theirs again.
        dontRunAgain = true;
        _analyticsController->Initialize();
        Complete();
    }

    IAnalyticsProvider* _analyticsController = nullptr;
};

/// Says who plays, and once a day what they own.
class TaskTrackAppLaunch : public Task
{
    void Inject(Container& container) override
    {
        container.Fill(_analyticsController, _gameStaticModel, _user, _appsflyerAnalytics);
    }

    void DoStart() override
    {
        _analyticsController->SetUserId(_gameStaticModel->LocalUserId());
        if (_user->isfirstSessionOfDay)
        {
            DesignEvent session{.Name = "SESSION", .Value = 0};
            // Goes through the declared resources, not the owned ones, so a resource the player
            // lacks is listed with 0.
            for (const auto& [id, resource] : _gameStaticModel->All<ResourceStaticModel>())
                session.Parameters[id] = std::to_string(_user->GetResourceAmount(id));
            // Goes straight to AppsFlyer, because the controller keeps design records from it.
            _appsflyerAnalytics->SendEvent(session);
        }
        Complete();
    }

    IAnalyticsProvider* _analyticsController = nullptr;
    GameStaticModel* _gameStaticModel = nullptr;
    UserModel* _user = nullptr;
    AppsFlyerAnalyticsProvider* _appsflyerAnalytics = nullptr;
};

const Registered<TaskInitAnalytics> taskInitAnalytics;
const Registered<TaskTrackAppLaunch> taskTrackAppLaunch;
} // namespace
} // namespace Quendel
