#include "engine/look/drawing/View.h"

#include "engine/look/Camera.h"
#include "engine/look/ShaderGlobals.h"
#include "engine/objects/Transform.h"

#include <algorithm>

namespace Quendel::Look
{
namespace
{
/// No farther than `farthest`, so that a view of the horizon has an end too.
float DistanceToGround(const Ray& ray, float farthest)
{
    const std::optional<vec3> hit = Plane().Hit(ray);
    return hit ? std::min(glm::distance(ray.origin, *hit), farthest) : farthest;
}

float PixelsBetween(const Camera& camera, vec3 one, vec3 other)
{
    return glm::distance(vec2(camera.WorldToScreenPoint(one)), vec2(camera.WorldToScreenPoint(other)));
}
} // namespace

View::View(const Camera& camera, const ShaderGlobals& globals, float seconds)
    : matrix(camera.ViewProjection()),
      aspect(camera.Aspect()),
      eye(camera.transform.WorldPosition()),
      forward(camera.Forward()),
      right(camera.Right()),
      up(camera.Up()),
      distance(std::max(1.0f, DistanceToGround({eye, forward}, camera.farClip / 2))),
      pixelsPerMetre(PixelsBetween(camera, eye + forward * distance, eye + forward * distance + up)),
      light(DaylightAt(24 * globals.GetFloat("_CyclePosition", 10.0f / 24))),
      time(seconds)
{
    for (int corner = 0; corner < 4; ++corner)
    {
        const Ray ray = camera.ViewportPointToRay(vec2(corner % 2, corner / 2));
        groundCorners[corner] = ray.At(DistanceToGround(ray, distance * 2));
    }
    for (int plane = 0; plane < 4; ++plane)
    {
        const std::string name = "_Plane" + std::to_string(plane + 1);
        const vec3 normal(globals.GetVector(name + "Normal"));
        clipPlanes[plane] = vec4(normal, -glm::dot(normal, vec3(globals.GetVector(name + "Position"))));
    }
}
} // namespace Quendel::Look
