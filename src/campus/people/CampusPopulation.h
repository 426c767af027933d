#pragma once

#include "campus/people/TavrinPeopleModel.h"

namespace Quendel
{
class PeopleSystem;
class Random;
class RestingSpot;
class TavrinZoneController;

struct PopulationSettings
{
    float shareInPlaces = 0.5f; // at the start, of those who head for a place: they are there already
    float personalSpace = 1.8f; // metres that a walker tries to keep to everybody else
    float narrowestPath = 2.2f; // metres; doors, halls and aisles are narrower

    void Describe(Fields& fields);
};

/// Brings the campus's people into the world. The game calls, in this order:
///
///     population.Initialize(gameScene);   // before the city loads
///     persistence.Load(block);            // while it loads: PeoplePersistenceService
///     population.Populate();              // when its zones are restored
///     walk.Tick(seconds); … people.Tick(seconds);   // each frame: UnitWalkSystem first, PeopleSystem after the clock
///     population.SendOutOf(zone);         // whenever a construction starts
///     population.Dispose();               // before the city is unloaded; Initialize may follow again
class CampusPopulation : public Service
{
public:
    /// The people's bodies go below this object, which stands at the world's origin and will have the city below it.
    void Initialize(GameObject& container);
    void Dispose();

    /// Puts all who are out of the world into it: on the paths, or at their places.
    void Populate();
    /// Sends away all who are in the zone or in its rooms, or on their way there. Whoever is inside a building
    /// stands on a path near it at once, so that nobody walks through its site.
    void SendOutOf(TavrinZoneController& zone);
    vec3 RandomPointOnPaths(float minWidth = 0) const;
    /// That of this guest; for none, a free one by chance. None if there is no such spot.
    RestingSpot* FindRestingSpot(const PeopleController* guest) const;

private:
    void Inject(Container& container) override;
    void ClearPlot(const TavrinZoneController& building);
    vec3 FindRoomOnPaths(const std::vector<vec3>& taken, const vec3* near = nullptr) const;

    const PopulationSettings* _settings = nullptr;
    PeopleSystem* _people = nullptr;
    UnitWalkSystem* _walk = nullptr;
    Pathfinder* _pathfinder = nullptr;
    Random* _random = nullptr;
    Ref<GameObject> _world;
    std::vector<Ref<RestingSpot>> _restingSpots;
};
} // namespace Quendel
