#pragma once

#include "engine/data/Math.h"
#include "engine/objects/Service.h"

namespace Quendel
{
class JanitorService;
class Pathfinder;
class PeopleSystem;
class Random;
class StudentSystem;
class TavrinPeopleController;
class TavrinScheduleService;
class TavrinZoneController;
class WorkersSystem;
class ZonesSystem;

/// Puts people somewhere without their walking there: at the start of the game, and off a building site.
class PeoplePlacement : public Service
{
public:
    /// Metres that everybody tries to keep to everybody else.
    static constexpr float personalSpace = 1.8f;

    /// Janitors and students, to where they would be at this hour. The students are in the world already.
    void PlacePeople();
    /// Sends away all who are in the zone or in its rooms, or on their way there. Whoever is inside a building
    /// stands on a path near it at once, so that nobody walks through its site.
    void SendOutOf(TavrinZoneController& zone);

private:
    using Zones = std::vector<TavrinZoneController*>;

    void Inject(Container& container) override;
    Zones StaffedClassrooms() const;
    Zones FreeTimeZones() const;
    void TeleportToRandomLocation(TavrinPeopleController& person, const Zones& zones);
    void PlaceStudents(const Zones& zones);
    void SetStudentsAsSleep();
    std::vector<int> ClearPlot(const TavrinZoneController& building);
    vec3 FindRoomOnPaths(vec3 near, const std::vector<vec3>& taken) const;

    PeopleSystem* _people = nullptr;
    StudentSystem* _students = nullptr;
    WorkersSystem* _workers = nullptr;
    JanitorService* _janitors = nullptr;
    ZonesSystem* _zones = nullptr;
    TavrinScheduleService* _schedule = nullptr;
    Pathfinder* _pathfinder = nullptr;
    Random* _random = nullptr;
};
} // namespace Quendel
