#include "campus/zones/CanteenController.h"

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
    _consumable.Refresh();
}

std::unique_ptr<ZoneQueueConditionsController> CanteenController::CreateQueueCondition()
{
    return std::make_unique<CanteenConditionController>(*this);
}
} // namespace Quendel
