/*
 * Keeps a zone's broken flag and its view in step, rolls the chance of a breakdown after a use,
 * and tells timed jobs how long they last.
 */
#include "campus/zones/ZoneRepairs.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Random.h"
#include "engine/objects/Container.h"

namespace Quendel
{
bool ZoneRepairsSubController::IsBroken() const
{
    return _zone.Model().broken;
}

void ZoneRepairsSubController::Change(bool broken, const char* event)
{
    // Setting the state that already holds sends no event, so a repeated call is harmless to the
    // view.
    if (std::exchange(_zone.Model().broken, broken) == broken)
        return;
    RefreshViews();
    if (TavrinZoneView* view = _zone.View())
        view->SendEvent(event);
}

void ZoneRepairsSubController::RefreshViews()
{
    if (TavrinZoneView* view = _zone.View())
        view->SetBroken(IsBroken());
}

bool ZoneRepairsSubController::CheckIfBrokenAfterUse(float probabilityBonus)
{
    if (IsBroken())
        return true;
    const float probability = _zone.Model().GetBreakProbability() - probabilityBonus;
    // A chance of 0.3 with a bonus of 0.1 breaks the zone on a draw of 0.2 or less. The first test
    // keeps a draw of 0 from breaking a zone whose chance is 0.
    if (probability > 0 && probability >= _zone.Services().Get<Random>().Number())
        SetAsBroken();
    return IsBroken();
}

float TimedJobDurationProvider::GetJobDuration(ZoneController& zone, int type)
{
    const TavrinZoneModel& model = static_cast<TavrinZoneController&>(zone).Model();
    if (type != static_cast<int>(eJobType::repair))
        return model.GetJobDuration(zone.Level());
    // The bonus divides: a factor of 1.25 shortens 100 to 80.
    return model.GetRepairDuration(zone.Level()) /
        zone.Services().Get<BonusRuntimeModel>().RepairSpeed.PercentageBonus();
}
} // namespace Quendel
