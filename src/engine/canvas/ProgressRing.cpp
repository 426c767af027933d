#include "engine/canvas/Slider.h"
#include "engine/canvas/drawing/Painter.h"

#include <cmath>

namespace Quendel
{
namespace
{
/// A bar that runs clockwise round its square, from the top. It has no track: put it on a round box.
class ProgressRing : public Bar
{
    void Paint(Painter& painter) override
    {
        constexpr int dots = 40; // they overlap into one line
        const float radius = painter.Size().x / 2, thickness = radius / 2;
        for (int dot = 0; drawn && dot < Share() * dots; ++dot)
        {
            const float angle = glm::radians(360.0f * dot / dots);
            const vec2 middle = radius + vec2(std::sin(angle), -std::cos(angle)) * (radius - thickness / 2);
            painter.Box({GetColor(), unlimited}, middle - thickness / 2, vec2(thickness));
        }
    }
};
const Registered<ProgressRing> progressRing;
} // namespace
} // namespace Quendel
