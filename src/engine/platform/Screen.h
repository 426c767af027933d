#pragma once

#include "engine/data/Math.h"

namespace Quendel
{
/// What the game is shown on. The window keeps it up to date; without one it is a phone, or what a test sets.
struct Screen
{
    /// In pixels.
    glm::ivec2 size{1080, 1920};
    /// The pixels at the top that a notch covers.
    int notch = 0;
};
} // namespace Quendel
