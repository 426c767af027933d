#pragma once

#include "engine/canvas/Image.h"

namespace Quendel
{
/// "career_arts" runs from "career_arts_gradient" down to that colour.
inline void PaintWithGradient(Image& image, const Theme& theme, const std::string& colorKey)
{
    image.SetCornerColors(
        Gradient(theme.GetAssociatedColor(colorKey + "_gradient"), theme.GetAssociatedColor(colorKey)));
}
} // namespace Quendel
