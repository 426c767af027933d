#pragma once

#include "engine/data/Math.h"

#include <cmath>

namespace Quendel::Look
{
/// Which spheres reach into the picture.
class Sight
{
public:
    explicit Sight(const mat4& view) : _rows(glm::transpose(view)) {}

    bool Sees(vec3 at, float radius) const
    {
        const vec4 point(at, 1);
        const float edge = glm::dot(_rows[3], point);
        return std::abs(glm::dot(_rows[0], point)) < edge + _perMetre.x * radius &&
            std::abs(glm::dot(_rows[1], point)) < edge + _perMetre.y * radius;
    }

private:
    mat4 _rows;
    vec2 _perMetre{glm::length(vec3(_rows[0] + _rows[3])), glm::length(vec3(_rows[1] + _rows[3]))};
};
} // namespace Quendel::Look
