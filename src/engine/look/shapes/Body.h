#pragma once

#include "engine/look/Figure.h"
#include "engine/look/shapes/Mesh.h"

namespace Quendel::Look
{
/// A person of 1.8 m with a big head. Skin, top, trousers and hair take the instance's tints 1 to 4.
/// The one for `afar` has a third fewer triangles, and looks the same in a few pixels.
Mesh BuildBody(const FigureLook::Cut& cut, bool afar = false);
} // namespace Quendel::Look
