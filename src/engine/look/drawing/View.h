#pragma once

#include "engine/look/drawing/Daylight.h"

#include <array>

namespace Quendel
{
class Camera;
class ShaderGlobals;
} // namespace Quendel

namespace Quendel::Look
{
/// How the world is seen in one picture: from where, and in which light.
struct View
{
    View() = default;
    View(const Camera& camera, const ShaderGlobals& globals, float seconds);

    mat4 matrix{1};
    float aspect = 1;
    vec3 eye{0}, forward{0}, right{0}, up{0};
    float distance = 0; // to the ground in the middle of the picture
    float pixelsPerMetre = 0; // there
    std::array<vec3, 4> groundCorners{};
    Daylight light{};
    float time = 0; // for wind and clouds
    mat4 clipPlanes{0}; // one in each column: a point is kept where dot(plane, vec4(point, 1)) >= 0
    vec4 wash{0}; // over the whole picture
};
} // namespace Quendel::Look
