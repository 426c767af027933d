#pragma once

#include "engine/navigation/NavigationGraph.h"
#include "engine/objects/Service.h"
#include "world/walk/Crowd.h"

#include <map>
#include <string>
#include <vector>

namespace Quendel
{
class Fields;
class Preferences;
class Transform;
class UnitWalkController;

/// A piece of a walk, straight or curved, between two times of the walk clock.
struct UnitWalkSegment
{
    bool inUse = false;
    bool isCurve = false;
    double startTime = 0;
    double duration = 0; // endless or no number at speed 0
    vec3 start{0};
    vec3 end{0};
    vec3 curvePivotPoint{0};
    WalkPath::Leeway startLeeway, endLeeway; // where else the unit may be drawn

    double EndTime() const { return startTime + duration; }
    /// Zero if it has no length.
    vec3 Direction() const;
    vec3 GetPositionAt(double time) const;
    WalkPath::Leeway GetLeewayAt(double time) const;
    /// Puts the unit where it is at that time; a curve also turns it.
    void Place(Transform& unit, double time) const;
    void Describe(Fields& fields);

private:
    float PartAt(double time) const;
};

/// Remembers walks between named points.
class UnitWalkCache
{
public:
    using Walk = std::vector<UnitWalkSegment>;

    const Walk* GetFromCache(std::string_view from, std::string_view to) const;
    /// A walk that it knows already stays.
    void AddToCache(std::string_view from, std::string_view to, const Walk& walk);
    void Save(Preferences& preferences);
    void Load(Preferences& preferences);
    void Describe(Fields& fields);

private:
    std::map<std::string, Walk> _cache;
};

/// Moves all who walk. A path is turned into timed segments in advance, so a frame only places each unit by the walk
/// clock; a unit's own code runs when a segment ends. The clock stands still while nobody ticks it.
class UnitWalkSystem : public Service
{
public:
    static constexpr int MAX_SIMULATENOUS_PEOPLE = 2500;

    UnitWalkCache cache;
    /// The metres by which walkers are drawn apart from all other units, as Crowd.h tells. It is only the picture:
    /// their places and times are those of their paths. At 0 they are drawn through each other.
    float personalSpace = 0;
    /// A game that nobody will see spares itself that work, and plays the same.
    bool isSeen = true;

    void Initialize(double startTime) { _currentTime = _nextLookAround = startTime; }
    /// One frame: ProcessEvents, then StartJob.
    void Tick(float deltaTime);
    /// Takes every unit whose segment has ended on to its next one, or to the end of its walk.
    void ProcessEvents();
    /// Advances the walk clock and places the units. It is done when it returns: that is cheaper than waking a thread.
    void StartJob(float deltaTime);
    /// Stops everybody.
    void Reset();

    double GetCurrentTime() const { return _currentTime; }
    bool CanCreateMoreUnits() const { return !_freeSlots.empty() || _slots.size() < MAX_SIMULATENOUS_PEOPLE; }
    int WalkingCount() const;
    /// What the unit with that JobHandle walks now.
    const UnitWalkSegment& GetSegment(int handle) const { return _slots.at(handle).segment; }
    void SetSegment(int handle, const UnitWalkSegment& segment) { _slots.at(handle).segment = segment; }

private:
    friend class UnitWalkController;

    /// How a unit's picture gives way. It is back with the unit by the end of the walk.
    struct Picture
    {
        vec3 offset{0}; // from the unit, all in all
        vec3 leftOver{0}; // of a walk that was broken off
        float pace = 1;
        double lag = 0, longestLag = 0; // seconds that it is behind for having slowed down
        vec2 dodging{0}; // metres a second
        vec2 aside{0}; // how far it has got from the path by that
    };

    struct Slot
    {
        UnitWalkSegment segment;
        Transform* visual = nullptr;
        UnitWalkController* unit = nullptr;
        Picture picture;
    };

    /// -1 if all slots are taken.
    int AddNewUnit(UnitWalkController& unit, Transform& visual);
    void RemoveUnit(int handle);
    /// A walk begins or is over: what is left of the picture's offset fades away.
    void RestartPicture(int handle, float speed);
    void LookAround();
    void MovePicture(Slot& slot, float deltaTime) const;
    vec3 GiveWayOnPath(Slot& slot, float deltaTime) const;

    std::vector<Slot> _slots;
    std::vector<int> _freeSlots;
    double _currentTime = 0;
    double _nextLookAround = 0;
    std::vector<CrowdMember> _crowd; // kept for its memory
};
} // namespace Quendel
