/*
 * Moves the walking units along their segments and draws their pictures a little aside, so that
 * they don't run into each other. A tick first reports the segments that are over, then advances
 * the time and places the units, and last moves the pictures. A unit keeps strictly to its path
 * and its time; giving way changes only the offset of its picture. Controllers and the system
 * share slots, which they know by handle. The cache keeps walks between named points and can be
 * saved to the preferences.
 */
#include "world/walk/UnitWalkSystem.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/objects/Transform.h"
#include "engine/platform/Preferences.h"
#include "world/walk/UnitWalkController.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const std::string cacheKey = "cache";

constexpr double lookingAroundEvery = 0.1; // seconds
constexpr float longestLead = 2.5f; // personal spaces by which a unit may be ahead of its picture
constexpr double catchingUp = 0.05, finalSpurt = 0.5; // parts of its speed by which a picture that lags is faster
constexpr float dodgingSpeed = 2.2f; // metres a second
constexpr float shoving = 6; // metres a second, for each metre that others are too near
constexpr float returning = 0.6f; // the part of the way back to its path that a unit makes in a second

std::string KeyOf(std::string_view from, std::string_view to)
{
    return std::string(from) + "-" + std::string(to);
}
} // namespace

vec3 UnitWalkSegment::Direction() const
{
    // A segment without length has no direction, and normalizing it would give no number.
    return start == end ? vec3(0) : glm::normalize(end - start);
}

float UnitWalkSegment::PartAt(double time) const
{
    return duration > 0 ? static_cast<float>(std::clamp((time - startTime) / duration, 0., 1.)) : 0;
}

vec3 UnitWalkSegment::GetPositionAt(double time) const
{
    const float part = PartAt(time), rest = 1 - part;
    // A quadratic Bézier curve: halfway it is a quarter start, half pivot and a quarter end. The
    // pivot pulls the curve but isn't touched.
    if (isCurve)
        return rest * rest * start + 2 * rest * part * curvePivotPoint + part * part * end;
    // At the end it returns `end` itself, which the sum might miss by rounding.
    return part == 1 ? end : start + (end - start) * part;
}

WalkPath::Leeway UnitWalkSegment::GetLeewayAt(double time) const
{
    const float part = PartAt(time);
    return {glm::mix(startLeeway.middle, endLeeway.middle, part), glm::mix(startLeeway.radius, endLeeway.radius, part)};
}

void UnitWalkSegment::Place(Transform& unit, double time) const
{
    unit.SetPosition(GetPositionAt(time));
    // Blending the two legs gives the tangent of the curve, so the unit looks where it goes. A
    // straight segment leaves the rotation as it is.
    if (isCurve)
        unit.SetRotation(LookRotation(glm::mix(curvePivotPoint - start, end - curvePivotPoint, PartAt(time))));
}

void UnitWalkSegment::Describe(Fields& fields)
{
    // Times and leeways aren't saved. The times are worked out again when the walk is repeated.
    fields("isCurve", isCurve)("Start", start)("End", end)("curvePivotPoint", curvePivotPoint);
}

const UnitWalkCache::Walk* UnitWalkCache::GetFromCache(std::string_view from, std::string_view to) const
{
    const auto found = _cache.find(KeyOf(from, to));
    return found == _cache.end() ? nullptr : &found->second;
}

void UnitWalkCache::AddToCache(std::string_view from, std::string_view to, const Walk& walk)
{
    // The first walk stored between two names stays; emplace doesn't replace it. The way back has
    // a key of its own.
    _cache.emplace(KeyOf(from, to), walk);
}

void UnitWalkCache::Describe(Fields& fields)
{
    fields.Visit(_cache);
}

void UnitWalkCache::Save(Preferences& preferences)
{
    preferences.SetString(cacheKey, ToJson(*this));
}

void UnitWalkCache::Load(Preferences& preferences)
{
    _cache.clear();
    if (const std::string text = preferences.GetString(cacheKey); !text.empty())
        FromJson(text, *this);
}

void UnitWalkSystem::Tick(float deltaTime)
{
    // Events come first, so a segment that starts now is already used for placing in this tick.
    ProcessEvents();
    StartJob(deltaTime);
}

void UnitWalkSystem::ProcessEvents()
{
    for (size_t i = 0; i < _slots.size(); ++i) // listeners may add units
        if (const Slot& slot = _slots[i]; slot.segment.inUse && slot.segment.EndTime() < _currentTime)
            slot.unit->OnSegmentCompleted();
}

void UnitWalkSystem::StartJob(float deltaTime)
{
    _currentTime += deltaTime;
    for (const Slot& slot : _slots)
        if (slot.segment.inUse)
            slot.segment.Place(*slot.visual, _currentTime);
    // Unseen units walk on all the same; only the work on pictures is saved.
    if (!isSeen || personalSpace <= 0)
        return;
    for (Slot& slot : _slots)
        MovePicture(slot, deltaTime);
    // What this finds moves the pictures from the next tick on, and stays in force until the next
    // look around.
    if (_currentTime >= _nextLookAround)
        LookAround();
}

void UnitWalkSystem::RestartPicture(int handle, float speed)
{
    Picture& picture = _slots[handle].picture;
    // The present offset becomes a remainder that MovePicture shrinks, so the picture doesn't jump
    // when a walk starts or stops. The lag allowed is a distance turned into time: a personal
    // space of 1 m at 2 m/s gives 1.25 seconds.
    picture = {.offset = picture.offset,
        .leftOver = picture.offset,
        .longestLag = speed > 0 ? longestLead * personalSpace / speed : 0};
}

void UnitWalkSystem::MovePicture(Slot& slot, float deltaTime) const
{
    Picture& picture = slot.picture;
    const bool givesWay = slot.segment.inUse && (picture.pace < 1 || picture.dodging != vec2(0));
    if (!givesWay && picture.offset == vec3(0))
        return;
    // Shortens the remainder at a steady speed, 1.1 m in half a second, and stops at zero instead
    // of overshooting.
    if (picture.leftOver != vec3(0))
        picture.leftOver *= std::max(1 - dodgingSpeed * deltaTime / glm::length(picture.leftOver), 0.f);
    picture.offset = picture.leftOver + (slot.segment.inUse ? GiveWayOnPath(slot, deltaTime) : vec3(0));
    slot.unit->_unit.DrawAside(picture.offset);
}

/// The way from the unit to its picture.
vec3 UnitWalkSystem::GiveWayOnPath(Slot& slot, float deltaTime) const
{
    Picture& picture = slot.picture;
    const std::vector<UnitWalkSegment>& path = slot.unit->_segments;
    // At most half of the time that remains, so that picture and unit arrive together: one second
    // before the end the lag is 0.5 at most.
    const double longestLag = std::min(picture.longestLag, (path.back().EndTime() - _currentTime) * finalSpurt);
    // At a pace of 0.4 the picture falls behind by 0.6 seconds in a second; at full pace it makes
    // up 0.05.
    picture.lag += deltaTime * (picture.pace < 1 ? 1 - picture.pace : -catchingUp);
    // The bound above turns negative once the path is over, so the zero must be applied last.
    picture.lag = std::max(std::min(picture.lag, longestLag), 0.);

    const double time = _currentTime - picture.lag;
    size_t at = slot.unit->_current;
    // A picture that lags may still be on an earlier segment than its unit.
    while (at > 0 && path[at].startTime > time)
        --at;

    picture.aside += (picture.dodging - picture.aside * returning) * deltaTime;
    const auto [middle, radius] = path[at].GetLeewayAt(time);
    const vec2 fromMiddle = picture.aside - middle;
    // Holds the picture within the circle that the path leaves free here. Since the radius isn't
    // exceeded by a zero vector, the normalizing below has a length to work with.
    if (glm::dot(fromMiddle, fromMiddle) > radius * radius)
        picture.aside = middle + glm::normalize(fromMiddle) * radius;
    // The offset is measured from the unit, so its position is taken off. The y of `aside` is z in
    // the world.
    return path[at].GetPositionAt(time) + vec3(picture.aside.x, 0, picture.aside.y) - slot.visual->Position();
}

void UnitWalkSystem::LookAround()
{
    _nextLookAround = _currentTime + lookingAroundEvery;
    _crowd.clear();
    for (const Slot& slot : _slots)
    {
        if (!slot.unit)
            continue;
        // The crowd is made of the pictures' places, not the units', since those are what must not
        // overlap.
        const vec3 at = slot.visual->Position() + slot.picture.offset;
        CrowdMember& member = _crowd.emplace_back(static_cast<int>(&slot - _slots.data()), vec2(at.x, at.z));
        const vec2 along(slot.segment.end.x - slot.segment.start.x, slot.segment.end.z - slot.segment.start.z);
        // Those who stand keep a speed of 0. They stay in the crowd so that walkers go round them,
        // but don't react themselves.
        if (const float length = glm::length(along); slot.segment.inUse && length > 0)
        {
            member.heading = along / length;
            member.speed = length / static_cast<float>(slot.segment.duration);
            member.lastPace = slot.picture.pace;
        }
    }
    GiveWay(_crowd, personalSpace);
    for (const CrowdMember& member : _crowd)
    {
        // GiveWay has reordered the members, so the handle leads back to the slot.
        Picture& picture = _slots[member.handle].picture;
        picture.pace = member.pace;
        const float tooNear = glm::length(member.push);
        // Proportional at first, then capped: a push of 0.1 m gives 0.6 m/s, one of 1 m gives 2.2.
        const vec2 shove = member.push * std::min(shoving, dodgingSpeed / std::max(tooNear, 0.01f));
        picture.dodging = vec2(-member.heading.y, member.heading.x) * (member.sidestep * dodgingSpeed) + shove;
    }
}

void UnitWalkSystem::Reset()
{
    // Units keep their slots, and their listeners aren't told.
    for (const Slot& slot : _slots)
        if (slot.unit)
            slot.unit->ForceStopWalk();
}

int UnitWalkSystem::WalkingCount() const
{
    return static_cast<int>(std::ranges::count_if(_slots, [](const Slot& slot) { return slot.segment.inUse; }));
}

int UnitWalkSystem::AddNewUnit(UnitWalkController& unit, Transform& visual)
{
    if (!CanCreateMoreUnits())
    {
        LogError("MAX SIMULTANEOUS PEOPLE achieved. It's impossible to create more");
        return UnitWalkController::NO_JOB_HANDLE;
    }
    // The list grows only if no slot is free, so there are no more slots than units at the busiest
    // time.
    if (_freeSlots.empty())
    {
        _freeSlots.push_back(static_cast<int>(_slots.size()));
        _slots.emplace_back();
    }
    const int handle = _freeSlots.back();
    _freeSlots.pop_back();
    _slots[handle] = {{}, &visual, &unit, {}};
    return handle;
}

void UnitWalkSystem::RemoveUnit(int handle)
{
    // Emptied but not erased, because erasing would shift the handles of the units behind it.
    _slots[handle] = {};
    _freeSlots.push_back(handle);
}
} // namespace Quendel
