/*
 * Places people on the paths at the start and takes them off a plot where building begins. Both
 * work by drawing random points until one is far enough from the points already given out.
 * Populate needs the world object from Initialize and the zones with their resting spots, which it
 * collects anew. From then on the people's own graphs decide where they go, and this class steers
 * them only by events and teleports.
 */
#include "campus/people/CampusPopulation.h"

#include "campus/people/RestingSpot.h"
#include "campus/people/TavrinPeopleController.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Random.h"
#include "engine/physics/Physics.h"
#include "engine/platform/Settings.h"
#include "game-data/GameStaticModel.h"
#include "world/people/PeopleSystem.h"

#include <algorithm>

namespace Quendel
{
void PopulationSettings::Describe(Fields& fields)
{
    fields("shareInPlaces", shareInPlaces);
    fields("personalSpace", personalSpace)("narrowestPath", narrowestPath);
}

void CampusPopulation::Inject(Container& container)
{
    _settings = &container.Get<Settings>().Get<PopulationSettings>();
    container.Fill(_people, _walk, _pathfinder, _random);
}

void CampusPopulation::Initialize(GameObject& container)
{
    _world = &container;
    _walk->Initialize(0);
    _walk->personalSpace = _settings->personalSpace;
    _people->Initialize(container);
}

void CampusPopulation::Dispose()
{
    _people->Dispose();
}

void CampusPopulation::Populate()
{
    const std::vector<RestingSpot*> spots = _world->FindAll<RestingSpot>();
    _restingSpots.assign(spots.begin(), spots.end());

    std::vector<vec3> taken;
    // Whoever has a view is in the world already and is left alone.
    for (PeopleController* person : _people->Find([](const PeopleController& person) { return !person.BaseView(); }))
    {
        person->SpawnInWorld();
        const vec3 at = FindRoomOnPaths(taken);
        person->Navigation().Teleport(at, LookRotation(RandomPointOnPaths() - at));
        person->SendEvent("INITIALIZE"); // any event starts its graphs, so it is under way before the first frame
        if (_random->Number() < _settings->shareInPlaces)
            person->SendEvent(PeopleConstants::LOAD_EVENT);
        // Noted after the events, since LOAD_EVENT may have moved the person from the point drawn
        // above.
        if (person->BaseView())
            taken.push_back(person->BaseView()->Position());
    }
}

vec3 CampusPopulation::RandomPointOnPaths(float minWidth) const
{
    // A caller can only ask for more: with the default settings 0 gives 2.2 metres, and 3 gives 3.
    return _pathfinder->Graph().RandomPoint(*_random, std::max(minWidth, _settings->narrowestPath));
}

RestingSpot* CampusPopulation::FindRestingSpot(const PeopleController* guest) const
{
    std::vector<RestingSpot*> found;
    for (RestingSpot* spot : _restingSpots)
        if (spot && spot->guest.Get() == guest)
            found.push_back(spot);
    return found.empty() ? nullptr : _random->Pick(found);
}

/// A crowded campus may have no room left: then any point will do.
vec3 CampusPopulation::FindRoomOnPaths(const std::vector<vec3>& taken, const vec3* near) const
{
    constexpr int tries = 60;
    constexpr float nearby = 14; // metres
    vec3 at = RandomPointOnPaths();
    const auto isTooNear = [&](vec3 other) { return glm::distance(at, other) < _settings->personalSpace; };
    // After 60 further draws the last point stands, even if it is too near somebody or too far
    // from the wanted place.
    for (int i = 0; i < tries && ((near && glm::distance(at, *near) > nearby) || std::ranges::any_of(taken, isTooNear));
        ++i)
        at = RandomPointOnPaths();
    return at;
}

void CampusPopulation::SendOutOf(TavrinZoneController& zone)
{
    for (const int id : zone.AssignedPeople().GetPeopleInHierarchy())
        if (PeopleController* person = _people->Find(id))
            person->SendEvent(PeopleConstants::FORCE_EXIT);
    if (!zone.Parent() && zone.View())
        ClearPlot(zone);
}

void CampusPopulation::ClearPlot(const TavrinZoneController& building)
{
    const Collider* plot = building.View()->object.Find<BoxCollider>();
    const GameObject* door = building.View()->EntryPoint();
    if (!plot || !door)
        return;
    const vec3 near = door->transform.WorldPosition();
    // The closest point of a collider to a point inside it is that point itself, so the distance
    // is 0 but for rounding.
    const auto isInside = [plot](const PeopleController& person) {
        return person.BaseView() &&
            glm::distance(plot->ClosestPoint(person.BaseView()->Position()), person.BaseView()->Position()) < 0.01f;
    };
    std::vector<vec3> taken;
    for (PeopleController* person : _people->Find(isInside))
    {
        // The point is drawn before it joins the list, so it is compared with the earlier ones
        // only.
        person->Navigation().Teleport(
            taken.emplace_back(FindRoomOnPaths(taken, &near)), person->BaseView()->Rotation());
        person->SendEvent(PeopleConstants::RESTART_EVENT);
    }
}
} // namespace Quendel
