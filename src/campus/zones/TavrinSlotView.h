#pragma once

#include "world/zones/ZoneSlots.h"

namespace Quendel
{
enum class eSlotType
{
    Idle,
    Teach,
    Learn,
    Use,
    Builder,
    Garbage,
    Repair,
    Cook,
    Janitor,
    TeacherSpawnPoint,
    ServeFood,
    ReceiveFood,
    Rest,
};

inline std::vector<std::string_view> Names(eSlotType)
{
    return {"Idle", "Teach", "Learn", "Use", "Builder", "Garbage", "Repair", "Cook", "Janitor", "TeacherSpawnPoint",
        "ServeFood", "ReceiveFood", "Rest"};
}

inline eSlotType TypeOf(const SlotController& slot)
{
    return static_cast<eSlotType>(slot.Type());
}

/// These two pass the slots of a type: all, or the free ones.
SlotFilter SlotOf(eSlotType type);
SlotFilter FreeSlotOf(eSlotType type);

/// A slot of the campus. Most are made by the zone's view, at the places that its model has.
///
///     <TavrinSlotView type="Rest" animationName="idle" position="2 0 1">
///       <SlotLevel level="3" animations="sit read"/>
///     </TavrinSlotView>
class TavrinSlotView : public BaseSlotView
{
public:
    eSlotType type = eSlotType::Use;

    int Type() const override { return static_cast<int>(type); }
    /// One of those of the zone's level, or else of the nearest level below that has some, or else `animationName`.
    const std::string& GetAnimation(int level) const;
    /// Where a person stands who uses the slot from a distance; may be none.
    GameObject* GetPivotPoint(int level) const;

protected:
    void Describe(Fields& fields) override;
};

/// What is special about the slot above it at one level of the zone.
class SlotLevel : public Component
{
public:
    int level = 0;
    std::vector<std::string> animations;
    Ref<GameObject> remotePoint;

private:
    void Describe(Fields& fields) override;
};
} // namespace Quendel
