#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/time/Tweens.h"

namespace Quendel
{
/// A tiled picture behind a screen that drifts while that screen ticks it.
///
///     <BackgroundParallax texture="icon_student" color="paper/10" baseTile="4.5 8" offsetSpeed="0.1 -0.05"/>
class BackgroundParallax : public UIComponent
{
public:
    /// Leaves it hidden.
    void Initialize();
    /// Sets the number of tiles for the screen's shape, so that they keep theirs.
    void AdjustWidthAndHeight();
    void Tick(float deltaTime);

    /// Quicker after a transition.
    Tween ShowParallax(bool wasTransitioning);
    Tween HideParallax();
    void ShowInstantly() { _canvasGroup.alpha = 1; }
    void HideInstantly() { _canvasGroup.alpha = 0; }
    void ChangeColor(Color color) { _image.SetColor(color); }

private:
    void Describe(Fields& fields) override;

    CanvasGroup& _canvasGroup = object.Need<CanvasGroup>();
    RawImage& _image = object.Need<RawImage>();
    vec2 _baseTile{1}; // across and down, on a screen of the base resolution
    vec2 _baseResolution{1080, 1920};
    vec2 _offsetSpeed{0}; // tiles a second
    bool _blockX = false; // leaves the number of tiles on that axis alone
    bool _blockY = false;
};
} // namespace Quendel
