#include "world/walk/UnitWalkSystem.h"

#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Transform.h"
#include "world/walk/UnitWalkController.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const std::string cacheKey = "cache";

constexpr size_t lookingPerFrame = 6;
constexpr float slowSeconds = 0.4f;
constexpr float slowPace = 0.45f;
constexpr float shoulders = 1.1f; // metres that two need to walk side by side

std::string KeyOf(std::string_view from, std::string_view to)
{
    return std::string(from) + "-" + std::string(to);
}
} // namespace

vec3 UnitWalkSegment::Direction() const
{
    return start == end ? vec3(0) : glm::normalize(end - start);
}

float UnitWalkSegment::PartAt(double time) const
{
    return duration > 0 ? static_cast<float>(std::clamp((time - startTime) / duration, 0., 1.)) : 0;
}

vec3 UnitWalkSegment::GetPositionAt(double time) const
{
    const float part = PartAt(time), rest = 1 - part;
    if (isCurve)
        return rest * rest * start + 2 * rest * part * curvePivotPoint + part * part * end;
    return part == 1 ? end : start + (end - start) * part;
}

void UnitWalkSegment::Place(Transform& unit, double time) const
{
    unit.SetPosition(GetPositionAt(time));
    if (isCurve)
        unit.SetRotation(LookRotation(glm::mix(curvePivotPoint - start, end - curvePivotPoint, PartAt(time))));
}

void UnitWalkSegment::Describe(Fields& fields)
{
    fields("isCurve", isCurve)("Start", start)("End", end)("curvePivotPoint", curvePivotPoint);
}

const UnitWalkCache::Walk* UnitWalkCache::GetFromCache(std::string_view from, std::string_view to) const
{
    const auto found = _cache.find(KeyOf(from, to));
    return found == _cache.end() ? nullptr : &found->second;
}

void UnitWalkCache::AddToCache(std::string_view from, std::string_view to, const Walk& walk)
{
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
    ProcessEvents();
    StartJob(deltaTime);
}

void UnitWalkSystem::ProcessEvents()
{
    for (size_t i = 0; i < _slots.size(); ++i) // listeners may add units
        if (const Slot& slot = _slots[i]; slot.segment.inUse && slot.segment.EndTime() < _currentTime - slot.delay)
            slot.unit->OnSegmentCompleted();
}

void UnitWalkSystem::StartJob(float deltaTime)
{
    _currentTime += deltaTime;
    for (Slot& slot : _slots)
    {
        if (!slot.segment.inUse)
            continue;
        if (slot.slowFor > 0)
        {
            slot.slowFor -= deltaTime;
            slot.delay += deltaTime * (1 - slowPace);
        }
        slot.segment.Place(*slot.visual, _currentTime - slot.delay);
        slot.at = slot.visual->Position();
    }
    if (personalSpace > 0)
        KeepApart();
}

/// Only a few look ahead in each frame, in turn.
void UnitWalkSystem::KeepApart()
{
    for (size_t i = 0; i < std::min(lookingPerFrame, _slots.size()); ++i)
        if (Slot& slot = _slots[_nextToLook++ % _slots.size()]; slot.segment.inUse && IsCloseBehindAnother(slot))
            slot.slowFor = slowSeconds;
}

bool UnitWalkSystem::IsCloseBehindAnother(const Slot& slot) const
{
    const vec3 heading = slot.segment.Direction();
    return std::ranges::any_of(_slots, [&](const Slot& other) {
        const vec3 away = other.at - slot.at;
        const float squared = away.x * away.x + away.z * away.z;
        if (squared >= personalSpace * personalSpace || &other == &slot || !other.segment.inUse)
            return false;
        const float ahead = glm::dot(away, heading);
        return (ahead > 0 || (ahead == 0 && &other < &slot)) && squared - ahead * ahead < shoulders * shoulders &&
            glm::dot(heading, other.segment.Direction()) > 0.5f;
    });
}

void UnitWalkSystem::Reset()
{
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
    if (_freeSlots.empty())
    {
        _freeSlots.push_back(static_cast<int>(_slots.size()));
        _slots.emplace_back();
    }
    const int handle = _freeSlots.back();
    _freeSlots.pop_back();
    _slots[handle] = {{}, &visual, &unit};
    return handle;
}

void UnitWalkSystem::RemoveUnit(int handle)
{
    _slots[handle] = {};
    _freeSlots.push_back(handle);
}
} // namespace Quendel
