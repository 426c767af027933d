/*
 * Answers the start of a research with a log line and its end with a fixed series of steps, from
 * the statistics to the tutorials.
 */
#include "campus-game/GameplayEventsListener.h"
#include "campus/away/CompletedAwayNoticeSystem.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/zones/ZoneWidgets.h"
#include "engine/data/Log.h"
#include "engine/objects/Component.h"

namespace Quendel
{
namespace
{
/// What a finished research brings. Its bonus is applied after these steps.
class InvestigationEventListener : public Wiring<Component>
{
    void Awake() override
    {
        InvestigationSystem& research = Get<InvestigationSystem>();
        research.onInvestigationStartedLeveling.Call(
            this, [](const InvestigationController&) { LogInfo("Investigation started leveling."); });
        research.onInvestigationFinishedLeveling.Call(
            this, &InvestigationEventListener::OnInvestigationFinishedLeveling);
    }

    // As the bonus is still to come, no step added here may count on its effect.
    void OnInvestigationFinishedLeveling(const InvestigationController& research)
    {
        LogInfo("Investigation finished.");
        // The level is recorded along with the id, since the same research can be levelled more
        // than once.
        Get<TavrinStatisticsFacade>().SetInvestigationFinished(research.Model().Id(), research.Model().Level);
        Get<TavrinCommonService>().RefreshBuildableZones();
        Get<CompletedAwayNoticeSystem>().CreateCompletedInvestigation(research);
        // Comes last, so that a lesson started by it finds the statistics, the buildable zones and
        // the notice already brought up to date.
        Get<GameplayEventsListener>().OnInvestigationFinished();
    }
};

const Registered<InvestigationEventListener> investigationEventListener;
} // namespace
} // namespace Quendel
