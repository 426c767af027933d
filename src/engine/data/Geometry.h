#pragma once

#include "engine/data/Math.h"

#include <optional>

namespace Quendel
{
struct Ray
{
    vec3 origin{0};
    vec3 direction{0, 0, 1}; // of length 1

    vec3 At(float distance) const { return origin + direction * distance; }
};

/// The ground, unless told otherwise.
struct Plane
{
    vec3 point{0};
    vec3 normal{0, 1, 0}; // of length 1

    /// Positive on the side to which the normal points.
    float DistanceTo(vec3 other) const { return glm::dot(other - point, normal); }
    bool IsOnPositiveSide(vec3 other) const { return DistanceTo(other) > 0; }

    /// None if the ray runs along the plane or away from it.
    std::optional<vec3> Hit(const Ray& ray) const
    {
        const float slope = glm::dot(ray.direction, normal);
        if (glm::abs(slope) < 1e-6f)
            return {};
        const float distance = -DistanceTo(ray.origin) / slope;
        return distance < 0 ? std::nullopt : std::optional(ray.At(distance));
    }
};

/// A box along the axes.
struct Bounds
{
    vec3 center{0};
    vec3 extents{0}; // half its size

    vec3 Min() const { return center - extents; }
    vec3 Max() const { return center + extents; }
    bool Contains(vec3 point) const { return Overlaps({point, vec3(0)}); }
    bool Overlaps(const Bounds& other) const
    {
        return glm::all(glm::lessThanEqual(glm::abs(other.center - center), extents + other.extents));
    }
};
} // namespace Quendel
