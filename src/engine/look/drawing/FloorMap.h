#pragma once

#include "engine/look/shapes/ShapeBuilder.h"

namespace Quendel::Look
{
/// Of the lamps in an opened building.
constexpr float RoomLight = 0.7f;

/// What each spot of the ground means to somebody who stands there. Asking costs one look into a table.
class FloorMap
{
public:
    struct Spot
    {
        float height = 0;
        float lampLight = 0;
        bool roofed = false;
    };

    FloorMap() = default;
    /// Both in the world.
    FloorMap(const std::vector<Floor>& floors, const std::vector<Lamp>& lamps);

    Spot At(vec3 place) const
    {
        const vec2 cell = (vec2(place.x, place.z) - _origin) / _cell;
        if (!(cell.x >= 0 && cell.y >= 0 && cell.x < _count.x && cell.y < _count.y))
            return {};
        return _spots[static_cast<size_t>(cell.y) * _count.x + static_cast<size_t>(cell.x)];
    }

private:
    /// Calls `change` with each spot of a rectangle, and the way to it from the middle.
    template <class Change>
    void Paint(vec3 middle, vec2 half, Change change);

    vec2 _origin{0};
    float _cell = 1; // metres
    glm::ivec2 _count{0};
    std::vector<Spot> _spots;
};
} // namespace Quendel::Look
