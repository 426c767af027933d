/*
 * Fades a tiled picture in and out and drifts it by moving its UV origin. Showing it recomputes
 * the tile counts first, and the drift advances only through Tick, so the owner has to keep
 * calling that.
 */
#include "ui/widgets/BackgroundParallax.h"

#include "engine/canvas/CanvasTweens.h"
#include "engine/platform/Screen.h"
#include "ui/UIAnimations.h"

namespace Quendel
{
const Registered<BackgroundParallax> backgroundParallax;

void BackgroundParallax::Describe(Fields& fields)
{
    fields("baseTile", _baseTile)("baseResolution", _baseResolution)("offsetSpeed", _offsetSpeed);
    fields("blockX", _blockX)("blockY", _blockY);
}

void BackgroundParallax::Initialize()
{
    AdjustWidthAndHeight();
    HideInstantly();
}

void BackgroundParallax::AdjustWidthAndHeight()
{
    const vec2 pixels = object.Services().Get<Screen>().size;
    const vec2 scale = pixels / _baseResolution;
    // Dividing by the scale of the axis that the canvas fits leaves that axis at its base count
    // and stretches the other. With 2 by 4 base tiles, 1080x2340 gives a scale of (1, 1.21875) and
    // so 2 by 4.875 tiles.
    const vec2 tiles = _baseTile * scale / (CanvasFit(pixels).wide ? scale.y : scale.x);
    if (!_blockX)
        _image.uvSize.x = tiles.x;
    if (!_blockY)
        _image.uvSize.y = tiles.y;
}

void BackgroundParallax::Tick(float deltaTime)
{
    // fract keeps the origin from 0 up to 1, so it doesn't lose precision as time passes. It wraps
    // downwards too: -0.05 becomes 0.95.
    _image.uvOrigin = glm::fract(_image.uvOrigin + _offsetSpeed * deltaTime);
}

Tween BackgroundParallax::ShowParallax(bool wasTransitioning)
{
    AdjustWidthAndHeight(); // the window may have changed
    return TweenAlpha(_canvasGroup, 1, wasTransitioning ? UIAnimations::usualDuration : 0.5f);
}

Tween BackgroundParallax::HideParallax()
{
    return TweenAlpha(_canvasGroup, 0, UIAnimations::usualDuration);
}
} // namespace Quendel
