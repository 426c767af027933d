#pragma once

#include "engine/look/Animator.h"
#include "engine/look/Figure.h"
#include "engine/look/shapes/Mesh.h"

namespace Quendel::Look
{
/// All that people hold or have around them. Each is drawn with the instance of its body, and moves with its joints.
std::vector<Mesh> BuildProps();
/// Which of them goes with a pose, if any.
std::optional<size_t> PropOf(Outfit outfit, FigurePose pose);
} // namespace Quendel::Look
