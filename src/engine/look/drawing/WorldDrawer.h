#pragma once

#include "engine/graphics/Display.h"

namespace Quendel
{
class Container;
}

namespace Quendel::Look
{
/// Draws what the stage's main camera sees: Scenery and Cast fill a DrawList, the WorldRenderer draws it.
std::unique_ptr<Drawer> MakeWorldDrawer(Container& services);
} // namespace Quendel::Look
