#pragma once

#include "campus/zones/TavrinZoneController.h"

namespace Quendel
{
/// The meals that are cooked and not yet served.
class ZoneConsumableSubController
{
public:
    /// With the amount: after each change, and whenever the canteen is shown anew.
    Event<int> onRefreshed;

    /// Below 0 when two chefs have both served the last meal.
    int Amount() const { return _amount; }
    void Add(int meals) { Set(_amount + meals); }
    void Consume(int meals) { Set(_amount - meals); }
    void Set(int meals);
    void Refresh() { onRefreshed(_amount); }

private:
    int _amount = 0;
};

class CanteenController : public TavrinZoneController
{
public:
    using TavrinZoneController::TavrinZoneController;

    ZoneConsumableSubController& Consumable() { return _consumable; }
    void ShowViewCurrentLevel() override;

private:
    std::unique_ptr<ZoneQueueConditionsController> CreateQueueCondition() override;

    ZoneConsumableSubController _consumable;
};
} // namespace Quendel
