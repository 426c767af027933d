#pragma once

#include "base-game/buildings/Building.h"

namespace Quendel
{
class BuildingSystem;
class MessageBus;

struct BuildingCreatedEvent
{
    std::shared_ptr<Building> building;
};

struct BuildingFinishedEvent
{
    std::shared_ptr<Building> building;
};

/// Once it is enabled it looks at the player's buildings now and then, finishes the constructions whose time is up, and
/// tells the bus what is new. What stands when it is first asked for is not new.
class BuildingsEventsDispatcher : public Service
{
public:
    float checkCycle = 1; // seconds

    void Enable();
    void Disable() { _isEnabled = false; }
    void CheckForEvents();

private:
    struct BuildingStateNode
    {
        bool isBuilding = false;
        int level = 0;
    };

    void Inject(Container& container) override;
    void Awake() override { UpdateHistory(_buildingsWarehouse->All()); }
    void Tick(float seconds);
    bool HasFinished(const Building& building, BuildingStateNode before);
    void UpdateHistory(const BuildingWarehouse::Elements& buildings);

    BuildingWarehouse* _buildingsWarehouse = nullptr;
    MessageBus* _messageBus = nullptr;
    BuildingSystem* _buildingSystem = nullptr;
    bool _isEnabled = false;
    float _timeElapsed = 0;
    std::map<std::string, BuildingStateNode> _buildingsStateHistory;
};
} // namespace Quendel
