#pragma once

#include "campus/workers/ChefController.h"

namespace Quendel
{
class Random;
class WorkersSystem;
class ZonesSystem;
enum class eSlotType;

/// Spreads the chefs evenly over the canteens. One that is being rebuilt gets chefs only if all are.
class ChefDistributionService : public Service
{
public:
    /// To the canteen with the fewest chefs; of several, that of the highest level. It may find none.
    void BindNewChefToCanteen(ChefController& chef);
    /// When the campus has loaded, and when the construction of a canteen starts or ends.
    void RedistributeChefsBetweenAllCantines();
    int MaxWorkersPerCanteen() const;

private:
    void Inject(Container& container) override;
    std::vector<CanteenController*> AllCanteens() const;
    int ChefCount(const CanteenController& canteen) const;
    void Bind(ChefController& chef, CanteenController& canteen);
    void Unbind(ChefController& chef);

    WorkersSystem* _workers = nullptr;
    ZonesSystem* _zones = nullptr;
};

/// Finds a chef a place to work: in its canteen, or in a room of it.
class ChefService : public Service
{
public:
    std::vector<ChefController*> InactiveChefs() const;
    // Each is none if nothing is free and usable.
    SlotController* RandomCookingSlot(ChefController& chef) const;
    SlotController* RandomServingSlot(ChefController& chef) const;

private:
    void Inject(Container& container) override;
    SlotController* RandomSlot(CanteenController* canteen, eSlotType type) const;

    WorkersSystem* _workers = nullptr;
    Random* _random = nullptr;
};
} // namespace Quendel
