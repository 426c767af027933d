#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/time/Tweens.h"

#include <functional>

// Both move the images below them, which start inactive in their middle (x="0" y="0"). Neither draws on the game's
// chance, so that watching them changes nothing.
namespace Quendel
{
/// Its images scatter from its middle, and fade. Those that flutter are scraps of paper.
class BurstUIEffect : public UIComponent
{
public:
    /// From the start, also while it plays.
    void Play();

private:
    void Describe(Fields& fields) override;

    float _reach = 300;
    float _fall = 0.3f; // in the end, as a share of its reach
    float _seconds = 0.7f;
    bool _flutters = false;
    Tween _playing;
};

/// Its images fly one behind the other from one place to another.
class TrailUIEffect : public UIComponent
{
public:
    /// Places are units from its middle. The goal is asked for on the way, since the window may change. The last image
    /// arrives when the seconds are over.
    Tween Fly(vec2 from, std::function<vec2()> goal, float seconds);
};
} // namespace Quendel
