/*
 * Moves people without a walk in two situations. PlacePeople puts janitors into free janitor
 * zones, then looks at the schedule and either sets the students asleep or spreads them over
 * classrooms or free-time zones. SendOutOf gathers the users of a zone, moves whoever stands on a
 * building's plot onto a path, and then tells them all to leave. Random choices go through the
 * shared Random service.
 */
#include "campus/population/PeoplePlacement.h"

#include "campus/schedule/Schedule.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/workers/JanitorService.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/data/Random.h"
#include "engine/physics/Physics.h"
#include "world/people/PeopleSystem.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>
#include <set>

namespace Quendel
{
namespace
{
/// A guest at a table belongs to the canteen, and only holds a slot of its tables.
void AddUsers(TavrinZoneController& zone, std::set<int>& ids)
{
    const std::vector<int>& assigned = zone.AssignedPeople().PeopleAssigned();
    // A set, because one person can be assigned to a zone and also hold a slot in it or in a room,
    // yet should get one event.
    ids.insert(assigned.begin(), assigned.end());
    // Holders of builder slots are passed over, so that clearing a site doesn't send its builders
    // away on account of their slots.
    for (const auto& slot : zone.Slots().All())
        if (!slot->IsFree() && TypeOf(*slot) != eSlotType::Builder)
            ids.insert(slot->PersonId());
    for (TavrinZoneController* room : zone.Children())
        AddUsers(*room, ids);
}
} // namespace

void PeoplePlacement::Inject(Container& container)
{
    container.Fill(_people, _students, _workers, _janitors, _zones, _schedule, _pathfinder, _random);
}

void PeoplePlacement::PlacePeople()
{
    const Zones janitorZones = _janitors->FreeJanitorZones();
    for (const auto& [id, worker] : _workers->WorkersInScene())
        if (worker->Model().peopleType == eTavrinPeopleType::Janitor)
            TeleportToRandomLocation(*worker, janitorZones);

    const auto activities = _schedule->CurrentActivies();
    // When several activities run at once the first one decides; when none does, the hour counts
    // as free time.
    const eScheduleType activity = activities.empty() ? eScheduleType::free : activities.front()->type;
    if (activity == eScheduleType::sleep)
        return SetStudentsAsSleep();
    const Zones classrooms = activity == eScheduleType::study ? StaffedClassrooms() : Zones();
    // Study time without a single staffed classroom is treated like free time, so that students
    // still get a place.
    PlaceStudents(classrooms.empty() ? FreeTimeZones() : classrooms);
}

PeoplePlacement::Zones PeoplePlacement::StaffedClassrooms() const
{
    Zones staffed;
    // A room counts if it can hold a class once repairs are done and has a teacher now.
    for (ClassRoomController* room : _zones->Find<ClassRoomController>())
        if (room->CanHold(eClasses::AfterRepairs) && room->CurrentTeacher())
            staffed.push_back(room);
    return staffed;
}

PeoplePlacement::Zones PeoplePlacement::FreeTimeZones() const
{
    const Zones gardens = _zones->Find<TavrinZoneController>([](const TavrinZoneController& zone) {
        return zone.IsUsable() && std::ranges::count(TavrinZonesConstants::AllowedFreeTimeZoneTypes, zone.ZoneType());
    });
    const auto isOpen = [](const TavrinZoneController& zone) { return zone.IsBuilt() && !zone.IsBuilding(); };
    // Without a usable free-time zone, any built zone that isn't a building site will do.
    return gardens.empty() ? _zones->Find<TavrinZoneController>(isOpen) : gardens;
}

void PeoplePlacement::TeleportToRandomLocation(TavrinPeopleController& person, const Zones& zones)
{
    if (zones.empty())
        return;
    // The zone is picked first and the slot second, so a small zone is as likely as a large one.
    // Slots without a view have no place in the world, and builder slots are not for these people.
    const auto slots = _random->Pick(zones)->Slots().FindSlots(
        [](const SlotController& slot) { return slot.View() && TypeOf(slot) != eSlotType::Builder; });
    // Another zone is not tried: the person stays put and the state machine isn't restarted.
    if (slots.empty())
        return;
    const Transform& place = _random->Pick(slots)->View()->transform;
    // The slot lends its position and rotation; nothing here assigns it to the person.
    person.Navigation().Teleport(place.WorldPosition(), place.WorldRotation());
    // Comes after the teleport, so that the behaviour starts afresh from the new place.
    person.RestartFSM();
}

/// Also those who have finished their studies: nothing else would make them leave.
void PeoplePlacement::PlaceStudents(const Zones& zones)
{
    for (StudentController* student : _students->Students())
    {
        TeleportToRandomLocation(*student, zones);
        // Sent after the restart, so that the restarted behaviour receives it, and sent also to a
        // student for whom no place was found.
        student->SendEvent(PeopleConstants::LOAD_EVENT);
    }
}

void PeoplePlacement::SetStudentsAsSleep()
{
    for (StudentController* student : _students->Students())
    {
        student->Sleep().SetSleep(true);
        student->SendEvent("SLEEP");
        // Hides the figure alone; the student remains in the world. A student may have no view at
        // this point.
        if (student->View())
            student->View()->Hide();
    }
}

void PeoplePlacement::SendOutOf(TavrinZoneController& zone)
{
    // All ids are collected before the first event goes out, since people who leave can change the
    // lists being read.
    std::set<int> ids;
    AddUsers(zone, ids);
    // Just a zone without a parent has its plot cleared, not a room within a building. ClearPlot
    // uses the view unchecked, so the test for it belongs here. People found on the plot join the
    // set even if they don't use the zone.
    if (!zone.Parent() && zone.View())
        std::ranges::copy(ClearPlot(zone), std::inserter(ids, ids.end()));
    for (const int id : ids)
        if (PeopleController* person = _people->Find(id))
            person->SendEvent(PeopleConstants::FORCE_EXIT);
}

/// Returns who was moved.
std::vector<int> PeoplePlacement::ClearPlot(const TavrinZoneController& building)
{
    const Collider* plot = building.View()->object.Find<BoxCollider>();
    const GameObject* door = building.View()->EntryPoint();
    if (!plot || !door)
        return {};
    const auto isInside = [plot](const PeopleController& person) {
        return person.BaseView() && plot->Contains(person.BaseView()->Position());
    };
    std::vector<int> moved;
    std::vector<vec3> taken;
    // Each chosen point goes into `taken` before the next search, so that people moved together
    // don't end up on one spot.
    for (PeopleController* person : _people->Find(isInside))
    {
        taken.push_back(FindRoomOnPaths(door->transform.WorldPosition(), taken));
        person->Navigation().Teleport(taken.back(), person->BaseView()->Rotation());
        moved.push_back(person->Id());
    }
    return moved;
}

/// A crowded campus may have no room left there: then any point will do.
vec3 PeoplePlacement::FindRoomOnPaths(vec3 near, const std::vector<vec3>& taken) const
{
    constexpr int tries = 60;
    constexpr float nearby = 14, narrowestPath = 2.2f; // metres; doors, halls and aisles are narrower
    vec3 at(0);
    const auto isTooNear = [&](vec3 other) { return glm::distance(at, other) < personalSpace; };
    for (int i = 0; i < tries; ++i)
    {
        at = _pathfinder->Graph().RandomPoint(*_random, narrowestPath);
        // With personal space at 1.8 m, a point 10 m from the door and 1.5 m from a taken one is
        // refused, while one 10 m and 2 m away is accepted. After 60 refusals the last point drawn
        // is returned, however far it lies.
        if (glm::distance(at, near) <= nearby && std::ranges::none_of(taken, isTooNear))
            break;
    }
    return at;
}
} // namespace Quendel
