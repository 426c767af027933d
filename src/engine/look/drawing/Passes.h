#pragma once

#include "engine/look/drawing/DrawCalls.h"
#include "engine/look/drawing/ShadowMap.h"

namespace Quendel::Look
{
/// The shaders of the world, and how each layer is drawn with them. All but Shadows draw into the current target.
class Passes
{
public:
    enum class Shadow
    {
        Hard,
        Soft,
    };
    using Some = std::span<const DrawCalls::Call>;

    explicit Passes(const Files& files);

    void Shadows(const ShadowMap& map, const DrawCalls& calls, Some some) const;

    void Clear(const View& view) const;
    void Solids(const View& view, const ShadowMap& map, Shadow shadow, const DrawCalls& calls, Some some) const;
    /// The still layers after the first.
    void StillMarks(const View& view, const DrawCalls& calls) const;
    /// All moving layers.
    void Moving(const View& view, const ShadowMap& map, Shadow shadow, const DrawCalls& calls) const;

private:
    enum class Mark
    {
        Darkens,
        Brightens,
        Shines,
        Covers,
    };

    void UseLit(const Program& program, const View& view, const ShadowMap& map) const;
    void MovingSolids(const View& view, const ShadowMap& map, Shadow shadow, const DrawCalls& calls) const;
    void Marks(const View& view, const DrawCalls& calls, Layer layer, Mark mark, float strength = 1) const;
    void Outline(const View& view, const DrawCalls& calls, Layer layer) const;
    void Wash(vec4 color) const;

    Program _hard, _soft, _movingHard, _movingSoft, _clipped, _shadow, _mark, _outline, _wash;
};
} // namespace Quendel::Look
