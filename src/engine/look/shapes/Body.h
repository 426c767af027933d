#pragma once

#include "engine/look/Figure.h"
#include "engine/look/shapes/Mesh.h"

namespace Quendel::Look
{
/// Every kind of body: a person of 1.8 m with a big head. Skin, top, legs and hair take the instance's tints 1 to 4.
std::vector<Mesh> BuildBodies();

/// What tells one person from another.
struct Looks
{
    size_t body = 0; // of BuildBodies
    std::array<vec3, 4> tints{};
    float size = 1;
    float random = 0;
};

Looks LooksOf(Outfit outfit, int seed);
} // namespace Quendel::Look
