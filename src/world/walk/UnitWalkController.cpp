/*
 * Turns a request to walk into a chain of timed segments and hands them to the walk system one at
 * a time. The points come from the pathfinder, from the cache of named walks or from the caller.
 * When the time of a segment is over, the system calls OnSegmentCompleted, which starts the next
 * or reports the end. A new walk first stops the old one, and Initialize must have taken a slot
 * before any walk. The listener is told last in a step, because it may stop the unit or send it
 * elsewhere.
 */
#include "world/walk/UnitWalkController.h"

#include "engine/data/Log.h"
#include "engine/objects/Transform.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
bool IsCorner(vec3 from, vec3 at, vec3 to)
{
    static const float straightEnough = std::cos(glm::radians(UnitWalkController::MIN_ANGLE_FOR_CURVE + 0.001f));
    // Equal points are ruled out first, since normalizing a zero vector gives no number. A smaller
    // cosine means a sharper turn.
    return from != at && at != to && glm::dot(glm::normalize(at - from), glm::normalize(to - at)) < straightEnough;
}

/// The point so far from `corner` towards `other`, but never beyond `part` of the way there.
vec3 TurnPoint(vec3 corner, vec3 other, float part)
{
    // With `part` 0.5, a neighbour 10 m away gives a point 1.4 m from the corner, one 2 m away a
    // point at 1 m.
    return glm::mix(corner, other, std::min(UnitWalkController::CURVE_DISTANCE / glm::distance(corner, other), part));
}
} // namespace

quat LookRotation(vec3 direction)
{
    // Turns about the vertical axis alone and ignores height: (1, 0, 0) gives 90 degrees.
    return glm::angleAxis(std::atan2(direction.x, direction.z), vec3(0, 1, 0));
}

float AngleBetween(quat a, quat b)
{
    // A quaternion and its negative are the same rotation, hence abs. Rounding may lift the
    // product above 1, where acos gives no number.
    return glm::degrees(2 * std::acos(std::min(std::abs(glm::dot(a, b)), 1.f)));
}

UnitWalkController::UnitWalkController(
    Pathfinder& pathfinder, INavigationUnit& unit, INavigationEventsListener& listener, bool useCurves)
    : _pathfinder(pathfinder), _unit(unit), _listener(listener), _useCurves(useCurves)
{
    // The callback holds `this`, so the controller must stay at its address.
    _seeker.pathCallback = [this](const WalkPath& path) { OnPathCalculationCompleted(path); };
}

void UnitWalkController::Initialize(UnitWalkSystem& walkSystem)
{
    Dispose();
    _walkSystem = &walkSystem;
    _jobHandle = walkSystem.AddNewUnit(*this, _unit.VisualUnit());
    _unit.DrawAside(vec3(0));
}

void UnitWalkController::Dispose()
{
    ForceStopWalk();
    if (_walkSystem && _jobHandle != NO_JOB_HANDLE)
        _walkSystem->RemoveUnit(_jobHandle);
    // Forgotten, so that a second Dispose doesn't put the same slot on the free list twice.
    _jobHandle = NO_JOB_HANDLE;
}

void UnitWalkController::ForceStopWalk()
{
    _seeker.CancelCurrentPathRequest();
    _segments.clear();
    _current = 0;
    if (!_walkSystem || _jobHandle == NO_JOB_HANDLE)
        return;
    // An empty segment isn't in use, so the system neither places this unit nor reports for it.
    _walkSystem->SetSegment(_jobHandle, {});
    _walkSystem->RestartPicture(_jobHandle, 0);
}

void UnitWalkController::MoveWithPathfinding(vec3 fromPoint, vec3 targetPoint, std::string from, std::string to)
{
    ForceStopWalk();
    _pointFromName = std::move(from);
    _pointToName = std::move(to);
    // Only a walk with a named start is looked up. If it is found, the two points given are
    // ignored.
    const auto* cached =
        _pointFromName.empty() ? nullptr : _walkSystem->cache.GetFromCache(_pointFromName, _pointToName);
    if (!cached)
        return _seeker.StartPath(_pathfinder, fromPoint, targetPoint);
    // The segments are built anew, because their times depend on the present time and the unit's
    // present speed.
    for (const UnitWalkSegment& segment : *cached)
        AddNewSegment(segment.start, segment.end, segment.isCurve ? &segment.curvePivotPoint : nullptr);
    StartWalk();
}

void UnitWalkController::OnPathCalculationCompleted(const WalkPath& path)
{
    if (path.Failed())
    {
        LogError("Failed to calculate pathfinding. \n Error: " + path.error);
        return _listener.OnNavigationError(path.error);
    }
    ResolvePath(path.points);
    // Without curves, segment i - 1 runs from point i - 1 to point i, so it takes the leeways of
    // these two.
    if (!_useCurves) // else segments and points don't match
        for (size_t i = 1; i < path.leeways.size(); ++i)
        {
            _segments[i - 1].startLeeway = path.leeways[i - 1];
            _segments[i - 1].endLeeway = path.leeways[i];
        }
    // Stored before the walk starts: the listener may begin another walk at once, which replaces
    // the names and the segments.
    if (!_pointFromName.empty())
        _walkSystem->cache.AddToCache(_pointFromName, _pointToName, _segments);
    StartWalk();
}

void UnitWalkController::MoveWithPath(const std::vector<vec3>& pathPoints)
{
    ForceStopWalk();
    ResolvePath(pathPoints);
    StartWalk();
}

void UnitWalkController::ResolvePath(const std::vector<vec3>& points)
{
    if (points.size() < 2)
    {
        AddNewSegment(_unit.VisualUnit().Position(), _unit.VisualUnit().Position());
        _segments.back().startTime -= 1; // over already: the next event pass completes it
        return;
    }
    vec3 from = points[0];
    _unit.VisualUnit().SetPosition(from);
    for (size_t i = 1; i < points.size(); ++i)
    {
        if (_useCurves && i + 1 < points.size() && IsCorner(from, points[i], points[i + 1]))
        {
            // The way in may be used up whole, because `from` already lies behind the last curve.
            // Of the way out at most half is taken, which leaves the rest to the next corner.
            const vec3 out = TurnPoint(points[i], from, 1), in = TurnPoint(points[i], points[i + 1], 0.5f);
            AddNewSegment(from, out);
            AddNewSegment(out, in, &points[i]);
        }
        else
            AddNewSegment(from, points[i]);
        from = _segments.back().end;
    }
}

void UnitWalkController::AddNewSegment(vec3 from, vec3 to, const vec3* curvePivotPoint)
{
    // A segment starts when the one before it ends, so the chain has no gaps. At 1.5 m/s, 3 m take
    // 2 seconds. A curve is timed by the straight distance between its ends.
    _segments.push_back({.inUse = true,
        .isCurve = curvePivotPoint != nullptr,
        .startTime = _segments.empty() ? _walkSystem->GetCurrentTime() : _segments.back().EndTime(),
        .duration = from == to ? 0 : glm::distance(from, to) / _unit.Speed(),
        .start = from,
        .end = to,
        .curvePivotPoint = curvePivotPoint ? *curvePivotPoint : vec3(0)});
    if (_segments.size() == MAX_SEGMENTS)
        LogError("CharacterGameplayModel: Overwriting segments");
}

void UnitWalkController::StartWalk()
{
    if (_jobHandle == NO_JOB_HANDLE || _segments.empty())
    {
        ForceStopWalk();
        return _listener.OnNavigationError("The unit has no slot in the walk system, or nothing to walk.");
    }
    // Kept as a copy, since FinishInstantly needs the end after ForceStopWalk has cleared the
    // segments.
    _lastSegment = _segments.back();
    _walkSystem->RestartPicture(_jobHandle, _unit.Speed());
    StartSegment();
}

void UnitWalkController::StartSegment()
{
    _walkSystem->SetSegment(_jobHandle, _segments[_current]);
    _listener.OnNavigationSegmentCompleted(_segments[_current].Direction());
}

void UnitWalkController::OnSegmentCompleted()
{
    if (++_current < _segments.size())
        return StartSegment();
    // Stops before it tells, otherwise it would wipe out a walk that the listener starts from
    // within the notice.
    ForceStopWalk();
    _listener.OnNavigationCompleted();
}

void UnitWalkController::FinishInstantly(bool fireEvents)
{
    if (_lastSegment.inUse)
        _unit.VisualUnit().SetPosition(_lastSegment.end);
    ForceStopWalk();
    // This notice comes in either case; `fireEvents` decides about the completion alone.
    _listener.OnNavigationSegmentCompleted(_lastSegment.Direction());
    if (fireEvents)
        _listener.OnNavigationCompleted();
}
} // namespace Quendel
