#include "engine/look/Camera.h"

#include "engine/graphics/Display.h"
#include "engine/look/Stage.h"
#include "engine/objects/GameObject.h"
#include "engine/platform/Screen.h"

#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>

namespace Quendel
{
namespace
{
const Registered<Camera> camera;
}

void Camera::Describe(Fields& fields)
{
    fields("enabled", enabled)("fieldOfView", fieldOfView)("nearClip", nearClip)("farClip", farClip);
    fields("orthographic", orthographic)("orthographicSize", orthographicSize)("effectMaterial", effectMaterial);
}

void Camera::Inject(Container& container)
{
    _screen = &container.Get<Screen>();
    container.Get<Stage>().cameras.Add(*this);
}

vec2 Camera::Pixels() const
{
    return targetTexture ? targetTexture->size : _screen->size;
}

float Camera::Aspect() const
{
    return Pixels().x / Pixels().y;
}

vec3 Camera::Forward() const
{
    return transform.WorldForward();
}

vec3 Camera::Right() const
{
    return transform.WorldRotation() * vec3(-1, 0, 0); // who looks along +z has +x on the left
}

vec3 Camera::Up() const
{
    return transform.WorldRotation() * vec3(0, 1, 0);
}

vec2 Camera::HalfSizeAt(float depth) const
{
    return vec2(Aspect(), 1) * (orthographic ? orthographicSize : depth * std::tan(glm::radians(fieldOfView) / 2));
}

vec3 Camera::PointAt(vec2 viewport, float depth) const
{
    const vec2 aside = (viewport * 2.0f - 1.0f) * HalfSizeAt(depth);
    return transform.WorldPosition() + Forward() * depth + Right() * aside.x + Up() * aside.y;
}

Ray Camera::ScreenPointToRay(vec2 pixel) const
{
    return ViewportPointToRay(pixel / Pixels());
}

Ray Camera::ViewportPointToRay(vec2 point) const
{
    const vec3 origin = PointAt(point, nearClip);
    return {origin, glm::normalize(PointAt(point, farClip) - origin)};
}

vec3 Camera::WorldToScreenPoint(vec3 point) const
{
    return WorldToViewportPoint(point) * vec3(Pixels(), 1);
}

vec3 Camera::WorldToViewportPoint(vec3 point) const
{
    const vec3 way = point - transform.WorldPosition();
    const float depth = glm::dot(way, Forward());
    const vec2 aside(glm::dot(way, Right()), glm::dot(way, Up()));
    return {aside / HalfSizeAt(depth) * 0.5f + 0.5f, depth};
}

std::array<Plane, 6> Camera::FrustumPlanes() const
{
    const auto side = [this](vec2 edge, vec3 along) {
        const Ray ray = ViewportPointToRay(edge);
        return Plane{ray.origin, glm::normalize(glm::cross(ray.direction, along))};
    };
    const vec2 middle(0.5f);
    return {side({0, 0.5f}, Up()), side({1, 0.5f}, -Up()), side({0.5f, 0}, -Right()), side({0.5f, 1}, Right()),
        Plane{PointAt(middle, nearClip), Forward()}, Plane{PointAt(middle, farClip), -Forward()}};
}

/// Each side of the part is a plane through the camera. All four are pushed up to the points; of the two places where
/// opposite planes meet, the one farther back holds.
vec3 Camera::PositionThatFrames(std::span<const vec3> points, vec2 low, vec2 high) const
{
    const glm::mat3 axes(Right(), Up(), Forward());
    const vec2 lowSlope = (low * 2.0f - 1.0f) * HalfSizeAt(1), highSlope = (high * 2.0f - 1.0f) * HalfSizeAt(1);
    vec2 lowest(INFINITY), highest(-INFINITY);
    for (const vec3 point : points)
    {
        const vec3 seen = point * axes;
        lowest = glm::min(lowest, vec2(seen) - lowSlope * seen.z);
        highest = glm::max(highest, vec2(seen) - highSlope * seen.z);
    }
    const vec2 depths = (lowest - highest) / (highSlope - lowSlope);
    const float depth = std::min(depths.x, depths.y);
    return axes * vec3((lowest + highest + (lowSlope + highSlope) * depth) / 2.0f, depth);
}

mat4 Camera::ViewProjection() const
{
    const vec3 eye = transform.WorldPosition();
    const vec2 half = HalfSizeAt(nearClip);
    const mat4 lens = orthographic ? glm::ortho(-half.x, half.x, -half.y, half.y, nearClip, farClip)
                                   : glm::frustum(-half.x, half.x, -half.y, half.y, nearClip, farClip);
    return lens * glm::lookAt(eye, eye + Forward() * farClip, Up());
}
} // namespace Quendel
