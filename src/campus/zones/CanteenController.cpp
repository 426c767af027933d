/*
 * Joins the canteen's count of meals to the sign below its view: whenever the canteen is shown,
 * the sign is switched on or off and hooked to the count.
 */
#include "campus/zones/CanteenController.h"

#include "campus/zones/ConsumableView.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
void ZoneConsumableSubController::Set(int meals)
{
    _amount = meals;
    Refresh();
}

void CanteenController::ShowViewCurrentLevel()
{
    TavrinZoneController::ShowViewCurrentLevel();
    if (ConsumableView* counter = View() ? View()->object.FindBelow<ConsumableView>(Which::All) : nullptr)
    {
        counter->object.SetActive(IsBuilt());
        _consumable.onRefreshed.Call(counter, &ConsumableView::RefreshQuantity);
    }
    // Comes after the hook, so that the sign gets the present amount at once.
    _consumable.Refresh();
}

std::unique_ptr<ZoneQueueConditionsController> CanteenController::CreateQueueCondition()
{
    return std::make_unique<CanteenConditionController>(*this);
}
} // namespace Quendel
