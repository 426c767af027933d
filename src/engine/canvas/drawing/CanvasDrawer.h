#pragma once

#include "engine/graphics/Display.h"

namespace Quendel
{
class Canvases;

/// What draws the canvases into the pictures of the Display.
std::unique_ptr<Drawer> MakeCanvasDrawer(Container& container, const Canvases& canvases);
} // namespace Quendel
