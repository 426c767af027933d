#pragma once

#include "engine/data/Color.h"

namespace Quendel::Tools
{
/// Opaque, from the first six digits: "FF8000". Anything else throws.
Color HexToRGB(std::string_view hex);
/// "FF8000", without alpha.
std::string ColorToHex(Color color);

/// The differences of red, green and blue added up, from 0 to 765.
int Distance(Color a, Color b);
/// CIE94, in its graphic-arts form. It is measured from the first colour, so their order matters.
float ColorDistance(Color a, Color b);

struct CIE_LAB
{
    float L = 0, A = 0, B = 0;
};

/// On a scale to 100.
vec3 RGBToXYZ(Color color);
/// Takes the values as they are, relative to no white.
CIE_LAB XYZToCIE_LAB(vec3 xyz);
} // namespace Quendel::Tools
