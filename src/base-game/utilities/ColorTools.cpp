/*
 * Converts colours to and from hexadecimal text and measures how far apart two of them are.
 * ColorDistance takes each colour through RGBToXYZ and XYZToCIE_LAB, then weighs the differences
 * of lightness, chroma and hue.
 */
#include "base-game/utilities/ColorTools.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Quendel::Tools
{
Color HexToRGB(std::string_view hex)
{
    if (const auto color = Color::Parse("#" + std::string(hex.substr(0, 6))))
        return *color;
    throw std::invalid_argument("\"" + std::string(hex) + "\" should be six hexadecimal digits");
}

std::string ColorToHex(Color color)
{
    return color.Hex().substr(1, 6);
}

int Distance(Color a, Color b)
{
    // The conversion to integers cuts off the fraction of each channel: a difference of 0.5 gives
    // 127.5 and counts as 127.
    const glm::ivec3 steps(glm::abs(a.Rgb() - b.Rgb()) * 255.f);
    return steps.r + steps.g + steps.b;
}

vec3 RGBToXYZ(Color color)
{
    const auto linear = [](float c) { return c <= 0.04045f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f); };
    const vec3 rgb = 100.f * vec3(linear(color.r), linear(color.g), linear(color.b));
    return {glm::dot(rgb, vec3(0.4124f, 0.3576f, 0.1805f)), glm::dot(rgb, vec3(0.2126f, 0.7152f, 0.0722f)),
        glm::dot(rgb, vec3(0.0193f, 0.1192f, 0.9505f))};
}

CIE_LAB XYZToCIE_LAB(vec3 xyz)
{
    // Nothing is divided by a white, so white, with a Y of 100, gets an L of about 522.
    const auto f = [](float t) { return t > 0.008856f ? std::cbrt(t) : 7.787f * t + 16.f / 116; };
    return {116 * f(xyz.y) - 16, 500 * (f(xyz.x) - f(xyz.y)), 200 * (f(xyz.y) - f(xyz.z))};
}

float ColorDistance(Color a, Color b)
{
    const CIE_LAB first = XYZToCIE_LAB(RGBToXYZ(a));
    const CIE_LAB second = XYZToCIE_LAB(RGBToXYZ(b));
    const float firstChroma = std::hypot(first.A, first.B);
    const float chroma = firstChroma - std::hypot(second.A, second.B);
    const float apart = std::hypot(first.A - second.A, first.B - second.B);
    // Rounding can push the difference just below zero, where the root would be NaN.
    const float hue = std::sqrt(std::max(apart * apart - chroma * chroma, 0.f));
    return std::hypot(first.L - second.L, chroma / (1 + 0.045f * firstChroma), hue / (1 + 0.015f * firstChroma));
}
} // namespace Quendel::Tools
