#pragma once

#include "engine/navigation/Pathfinder.h"
#include "world/walk/UnitWalkSystem.h"

namespace Quendel
{
/// The rotation that turns forward to this direction.
quat LookRotation(vec3 direction);
/// The degrees of the shortest turn from one to the other.
float AngleBetween(quat a, quat b);

/// What walks. The parent of its object must stand at the world's origin, unturned: walks are placed without
/// converting them, which is most of what a frame would cost.
class INavigationUnit
{
public:
    virtual ~INavigationUnit() = default;
    /// Metres a second.
    virtual float Speed() const = 0;
    virtual Transform& VisualUnit() = 0;
    /// From now on its picture is so far from it, in the world's directions.
    virtual void DrawAside(vec3 /*offset*/) {}
};

class INavigationEventsListener
{
public:
    virtual ~INavigationEventsListener() = default;
    virtual void OnNavigationCompleted() = 0;
    /// Whenever a segment starts, the first too.
    virtual void OnNavigationSegmentCompleted(vec3 directionNextPoint) = 0;
    virtual void OnNavigationError(const std::string& errorMessage) = 0;
};

/// Walks one unit. Its speed counts as it is when a walk begins; the listener may stop it or send it elsewhere.
class UnitWalkController
{
public:
    static constexpr int NO_JOB_HANDLE = -1;
    static constexpr size_t MAX_SEGMENTS = 2500;
    static constexpr float MIN_ANGLE_FOR_CURVE = 5; // degrees
    static constexpr float CURVE_DISTANCE = 1.4f;

    UnitWalkController(
        Pathfinder& pathfinder, INavigationUnit& unit, INavigationEventsListener& listener, bool useCurves);
    ~UnitWalkController() { Dispose(); }

    /// Takes a slot of the system. A unit that gets none stays where it is, and each of its walks is an error.
    void Initialize(UnitWalkSystem& walkSystem);
    /// Stops, and gives the slot back.
    void Dispose();

    /// Stops at once, and walks when the path has been found. A walk between named points is remembered.
    void MoveWithPathfinding(vec3 fromPoint, vec3 targetPoint, std::string from = "", std::string to = "");
    /// Jumps to the first point.
    void MoveWithPath(const std::vector<vec3>& pathPoints);
    /// Also forgets a path that it waits for. Nobody is told.
    void ForceStopWalk();
    /// Jumps to the end of its last path.
    void FinishInstantly(bool fireEvents);

    int JobHandle() const { return _jobHandle; }

private:
    friend class UnitWalkSystem;

    void OnPathCalculationCompleted(const WalkPath& path);
    void ResolvePath(const std::vector<vec3>& points);
    void AddNewSegment(vec3 from, vec3 to, const vec3* curvePivotPoint = nullptr);
    void StartWalk();
    void StartSegment();
    void OnSegmentCompleted();

    Pathfinder& _pathfinder;
    INavigationUnit& _unit;
    INavigationEventsListener& _listener;
    bool _useCurves;
    Seeker _seeker;
    Ref<UnitWalkSystem> _walkSystem;
    int _jobHandle = NO_JOB_HANDLE;

    std::vector<UnitWalkSegment> _segments;
    size_t _current = 0;
    UnitWalkSegment _lastSegment;
    std::string _pointFromName, _pointToName;
};
} // namespace Quendel
