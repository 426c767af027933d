/*
 * Spreads the chefs over the built canteens and finds slots for them to work at. The distribution
 * service binds a new chef to the canteen with the fewest, or evens out all of them by unbinding
 * the surplus first and binding again. A binding consists of the associated zone, the canteen
 * references of cooking and serving, and a place to stand. ChefService then draws a random free
 * slot in the chef's canteen.
 */
#include "campus/workers/ChefService.h"

#include "campus/workers/WorkersSystem.h"
#include "campus/zones/CanteenController.h"
#include "engine/data/Random.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>

namespace Quendel
{
void ChefDistributionService::Inject(Container& container)
{
    container.Fill(_workers, _zones);
}

int ChefDistributionService::MaxWorkersPerCanteen() const
{
    return _workers->GetMaxWorkersCount(eWorkerType::Chef);
}

std::vector<CanteenController*> ChefDistributionService::AllCanteens() const
{
    auto canteens = _zones->Find<CanteenController>([](const CanteenController& canteen) {
        return canteen.ZoneType() == TavrinZonesConstants::CANTEEN_TYPE && canteen.IsBuilt();
    });
    // The highest level first, since BindNewChefToCanteen gives a tie to the canteen that it meets
    // first.
    std::ranges::stable_sort(canteens, std::greater(), &CanteenController::Level);
    return canteens;
}

int ChefDistributionService::ChefCount(const CanteenController& canteen) const
{
    // Counted afresh from the chefs' own zones, so it follows each Bind and Unbind at once.
    return static_cast<int>(std::ranges::count(_workers->Chefs(), &canteen, &ChefController::AssociatedCanteen));
}

void ChefDistributionService::BindNewChefToCanteen(ChefController& chef)
{
    const std::vector<CanteenController*> canteens = AllCanteens();
    // Canteens that are building are considered only when all of them are.
    const bool areAllBuilding = std::ranges::all_of(canteens, &CanteenController::IsBuilding);
    CanteenController* choice = nullptr;
    // Starting at the maximum leaves out full canteens; if all are full, the chef stays without
    // one. With a maximum of 3 and counts of 2, 1 and 1, the choice moves from the first to the
    // second and stays there, as 1 isn't less than 1.
    int fewest = MaxWorkersPerCanteen();
    for (CanteenController* canteen : canteens)
        if (const int count = ChefCount(*canteen); count < fewest && (areAllBuilding || !canteen->IsBuilding()))
        {
            choice = canteen;
            fewest = count;
        }
    if (choice)
        Bind(chef, *choice);
}

void ChefDistributionService::RedistributeChefsBetweenAllCantines()
{
    int fewest = MaxWorkersPerCanteen();
    for (const CanteenController* canteen : AllCanteens())
        fewest = std::min(fewest, ChefCount(*canteen));

    std::vector<ChefController*> moved;
    for (ChefController* chef : _workers->Chefs())
    {
        // The count falls with each Unbind. With 4 chefs in the higher canteen and 1 in the lower,
        // fewest is 1, three chefs leave the first, and the second loop hands them out as 3 and 2.
        if (const CanteenController* its = chef->AssociatedCanteen();
            its && (ChefCount(*its) > fewest || its->IsBuilding()))
            Unbind(*chef);
        if (!chef->AssociatedCanteen())
            moved.push_back(chef);
    }
    for (ChefController* chef : moved)
    {
        // Its graph begins anew: it may have been waiting for the end of a walk or for a student.
        chef->StopThinking();
        BindNewChefToCanteen(*chef);
        chef->StartThinking();
    }
}

void ChefDistributionService::Bind(ChefController& chef, CanteenController& canteen)
{
    chef.ZoneAssociated().AssociateZone(&canteen);
    chef.Cooking().SetCanteenReference(&canteen);
    chef.Serving().SetCanteenReference(&canteen);
    if (SlotController* seat = canteen.Slots().GetRandomSlot(FreeSlotOf(eSlotType::Rest)))
    {
        chef.Slot().LockSlot(*seat);
        return chef.Navigation().Teleport(seat->View()->Position(), seat->View()->Rotation());
    }
    // No free seat to rest on: the chef appears at the door, or at the origin if there is none.
    const GameObject* door = canteen.View() ? canteen.View()->EntryPoint() : nullptr;
    chef.Navigation().Teleport(door ? door->transform.WorldPosition() : vec3(0), quat(1, 0, 0, 0));
}

void ChefDistributionService::Unbind(ChefController& chef)
{
    chef.StopThinking(); // or it would look for a canteen by itself, as soon as it hears that its job has ended
    chef.Navigation().Stop();
    chef.Slot().FreeCurrentSlot();
    chef.ZoneAssociated().FreeZone();
    // Cleared before FinishJob, so that a job cut short finds no canteen and neither adds nor uses
    // up a meal.
    chef.Cooking().SetCanteenReference(nullptr);
    chef.Serving().SetCanteenReference(nullptr);
    chef.TimedJob().FinishJob();
}

void ChefService::Inject(Container& container)
{
    container.Fill(_workers, _random);
}

std::vector<ChefController*> ChefService::InactiveChefs() const
{
    std::vector<ChefController*> chefs = _workers->Chefs();
    std::erase_if(chefs, [](const ChefController* chef) { return !chef->IsInactive(); });
    return chefs;
}

SlotController* ChefService::RandomCookingSlot(ChefController& chef) const
{
    return RandomSlot(chef.AssociatedCanteen(), eSlotType::Cook);
}

SlotController* ChefService::RandomServingSlot(ChefController& chef) const
{
    return RandomSlot(chef.AssociatedCanteen(), eSlotType::ServeFood);
}

SlotController* ChefService::RandomSlot(CanteenController* canteen, eSlotType type) const
{
    if (!canteen)
        return nullptr;
    std::vector<TavrinZoneController*> zones = canteen->Children();
    zones.insert(zones.begin(), canteen);
    // Each zone left has a free slot of the type, so the pick can't land on one without. The zone
    // is drawn before the slot, so its number of free slots doesn't weigh in.
    std::erase_if(
        zones, [type](const auto* zone) { return !zone->IsUsable() || !zone->Slots().HasSlot(FreeSlotOf(type)); });
    return zones.empty() ? nullptr : _random->Pick(zones)->Slots().GetRandomSlot(FreeSlotOf(type));
}
} // namespace Quendel
