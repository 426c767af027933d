#pragma once

#include "campus-modules/people/TavrinPeopleModel.h"

namespace Quendel
{
class PeopleSystem;
class Random;
class TavrinZoneController;

struct PopulationSettings
{
    int people = 100; // a campus that has fewer gets more students
    int janitors = 3; // of those
    float shareInPlaces = 0.5f; // at the start, of those who head for a place: they are there already
    float personalSpace = 2.2f; // metres that a walker leaves to the one ahead
    float narrowestPath = 2.2f; // metres; doors, halls and aisles are narrower

    void Describe(Fields& fields);
};

/// Brings the campus's people into the world. The game calls, in this order:
///
///     population.Initialize(gameScene);   // before the city loads
///     persistence.Load(block);            // while it loads, if there is a save: PeoplePersistenceService
///     population.Populate();              // when its zones are restored
///     walk.Tick(seconds); … people.Tick(seconds);   // each frame: UnitWalkSystem first, PeopleSystem after the clock
///     population.SendOutOf(zone);         // whenever a construction starts
///     population.Dispose();               // before the city is unloaded; Initialize may follow again
class CampusPopulation : public Service
{
public:
    /// The people's bodies go below this object, which stands at the world's origin and outlives the city.
    void Initialize(GameObject& container);
    void Dispose();

    /// Adds who is missing, and puts all who are out of the world into it: on the paths, or at their places.
    void Populate();
    /// Sends away all who are in the zone or in its rooms, or on their way there.
    void SendOutOf(TavrinZoneController& zone);
    vec3 RandomPointOnPaths() const;

private:
    void Inject(Container& container) override;
    void AddPeople(eTavrinPeopleType type, int count);
    vec3 FindRoomOnPaths(const std::vector<vec3>& taken) const;

    const PopulationSettings* _settings = nullptr;
    PeopleSystem* _people = nullptr;
    PeopleTypeConversionService* _types = nullptr;
    UnitWalkSystem* _walk = nullptr;
    Pathfinder* _pathfinder = nullptr;
    Random* _random = nullptr;
};

/// All that people need, from the walk system to the population and the save block. The same container has the
/// TimedJobsSystem, the city, its zones and its garbage.
void InstallCampusPeople(Container& container);
} // namespace Quendel
