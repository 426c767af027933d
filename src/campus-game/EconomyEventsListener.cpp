/*
 * Has the accounting report generated anew as soon as something happens that changes it. Awake
 * subscribes to the events of the services concerned, and most of them share one handler that does
 * nothing else. A change of energy and the hiring of a manager have handlers of their own, because
 * other services must hear of them too.
 */
#include "campus-game/GameplayEventsListener.h"
#include "campus/accounting/Accounting.h"
#include "campus/admission/Admission.h"
#include "campus/bonuses/BonusSystem.h"
#include "campus/energy/Energy.h"
#include "campus/managers/Managers.h"
#include "campus/money/VideoProfits.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentSystem.h"
#include "campus/workers/WorkersSystem.h"
#include "engine/objects/Component.h"

namespace Quendel
{
namespace
{
/// What changes the hourly report between two hours, besides a finished construction.
class EconomyEventsListener : public Wiring<Component>
{
    void Awake() override
    {
        // Takes any arguments and drops them, so that one handler fits events of different
        // signatures.
        const auto generateReport = [this](auto&&...) { Get<AccountingService>().GenerateReport(); };
        Get<BonusSystem>().onBonusApplied.Call(this, generateReport);
        Get<EnergyService>().onLevelUp.Call(this, generateReport);
        Get<VideoProfitsService>().onBoostChanged.Call(this, generateReport);
        Get<StudentAdmissionService>().onStudentsAdmitted.Call(this, generateReport);
        Get<StudentSystem>().onStudentGaveUp.Call(this, generateReport);
        Get<WorkersSystem>().onWorkerHired.Call(this, generateReport);
        Get<WorkersSystem>().onWorkerFired.Call(this, generateReport);
        Get<EnergyService>().onEnergyValueChanged.Call(this, &EconomyEventsListener::OnEnergyValueChanged);
        Get<ManagersService>().onManagerHired.Call(this, &EconomyEventsListener::OnManagerHired);
    }

    // Passes the new capacity on to the statistics, and tells GameplayEventsListener without it.
    // It asks for no report itself.
    void OnEnergyValueChanged(int capacity)
    {
        Get<TavrinStatisticsFacade>().SetEnergyLimitUpgraded(capacity);
        Get<GameplayEventsListener>().OnEnergyValueChanged();
    }

    void OnManagerHired()
    {
        // Comes before the report, which is then made with the boost already cleared. With a
        // multiplier of 0 the boost keeps its time.
        if (Get<ManagerMultipliersService>().GetTotalProfitsMultiplier() > 0)
            Get<VideoProfitsService>().ClearTimeLeft(); // the two don't add up
        Get<AccountingService>().GenerateReport();
    }
};

const Registered<EconomyEventsListener> economyEventsListener;
} // namespace
} // namespace Quendel
