/*
 * Compares the buildings with the states seen by the last check and tells the bus of the
 * differences. While enabled, Tick starts CheckForEvents once the cycle is up; that asks
 * HasFinished, which may itself complete a construction through the building system, and then
 * stores the states for the next comparison.
 */
#include "base-game/buildings/BuildingsEventsDispatcher.h"

#include "base-game/buildings/BuildingSystem.h"
#include "core-runtime/bus/MessageBus.h"
#include "engine/objects/Container.h"
#include "engine/time/Frames.h"
#include "server-client/ErrorCodes.h"

namespace Quendel
{
void BuildingsEventsDispatcher::Inject(Container& container)
{
    container.Fill(_buildingsWarehouse, _messageBus, _buildingSystem);
    container.Get<Frames>().On(Frames::Components, this, [this](float seconds) { Tick(seconds); });
}

void BuildingsEventsDispatcher::Enable()
{
    _isEnabled = true;
    _timeElapsed = 0;
}

void BuildingsEventsDispatcher::Tick(float seconds)
{
    if (!_isEnabled)
        return;
    // The tick that reaches the cycle only counts; the next one checks.
    if (_timeElapsed < checkCycle)
        _timeElapsed += seconds;
    else
    {
        _timeElapsed = 0;
        CheckForEvents();
    }
}

void BuildingsEventsDispatcher::CheckForEvents()
{
    const BuildingWarehouse::Elements buildings = _buildingsWarehouse->All(); // what a listener adds is new next time
    for (const auto& building : buildings)
    {
        const auto before = _buildingsStateHistory.find(building->Id());
        if (before == _buildingsStateHistory.end())
            _messageBus->Notify(BuildingCreatedEvent{building});
        else if (HasFinished(*building, before->second))
            _messageBus->Notify(BuildingFinishedEvent{building});
    }
    // Comes last, so that a construction finished just now is stored as done and not told again.
    UpdateHistory(buildings);
}

/// Finishes it if its time is up. One that has stopped at its old level was cancelled.
bool BuildingsEventsDispatcher::HasFinished(const Building& building, BuildingStateNode before)
{
    if (!building.IsBuilding())
        return before.isBuilding && building.Level() > before.level;
    // The level being built is one above the present. If the finish is refused, the building stays
    // under construction and the next check tries again.
    return _buildingSystem->CalculateBuildRemainingTime(building.Id(), building.Level() + 1) <= 0 &&
        _buildingSystem->FinishBuild(building.Id(), true) == ErrorCodes::BuildingsNone;
}

void BuildingsEventsDispatcher::UpdateHistory(const BuildingWarehouse::Elements& buildings)
{
    for (const auto& building : buildings)
        _buildingsStateHistory[building->Id()] = {building->IsBuilding(), building->Level()};
}
} // namespace Quendel
