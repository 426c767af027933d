/*
 * Describes the slots of the campus: filters pick them by type, and a slot's SlotLevel children
 * change its animations and remote point by the level of the zone.
 */
#include "campus/zones/TavrinSlotView.h"

#include "engine/data/Random.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
const Registered<TavrinSlotView> tavrinSlotView;
const Registered<SlotLevel> slotLevel;

// Wants a slot with a view, taken or not; FreeSlotOf asks IsFree instead.
SlotFilter SlotOf(eSlotType type)
{
    return [type](const SlotController& slot) { return slot.View() && TypeOf(slot) == type; };
}

SlotFilter FreeSlotOf(eSlotType type)
{
    return [type](const SlotController& slot) { return slot.IsFree() && TypeOf(slot) == type; };
}

void TavrinSlotView::Describe(Fields& fields)
{
    BaseSlotView::Describe(fields);
    fields("type", type);
}

// With entries for levels 1, 3 and 5, level 4 picks at random from those of 3. An entry without
// animations is passed over.
const std::string& TavrinSlotView::GetAnimation(int level) const
{
    const SlotLevel* nearest = nullptr;
    for (const SlotLevel* entry : object.FindAll<SlotLevel>(Which::All))
        if (entry->level <= level && !entry->animations.empty() && (!nearest || entry->level > nearest->level))
            nearest = entry;
    return nearest ? object.Services().Get<Random>().Pick(nearest->animations) : animationName;
}

// Unlike the animations, this takes an exact level only: lower entries don't count, and the slot's
// own point steps in.
GameObject* TavrinSlotView::GetPivotPoint(int level) const
{
    for (const SlotLevel* entry : object.FindAll<SlotLevel>(Which::All))
        if (entry->level == level && entry->remotePoint)
            return entry->remotePoint;
    return remotePoint;
}

void SlotLevel::Describe(Fields& fields)
{
    fields("level", level)("animations", animations).Optional("remotePoint", remotePoint);
}
} // namespace Quendel
