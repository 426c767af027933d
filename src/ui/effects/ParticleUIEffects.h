#pragma once

#include "engine/canvas/Image.h"
#include "engine/time/Tweens.h"

namespace Quendel
{
/// An ease that a template draws: its values at even steps of time, joined by lines. "0 1 0" rises and falls again.
struct AnimationCurve
{
    std::vector<float> values{0, 1};

    float operator()(float time) const;
    void Describe(Fields& fields);
};

/// Something that sparkles on a screen. Its owner ticks it.
class IParticleUIEffect
{
public:
    virtual ~IParticleUIEffect() = default;
    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual void Tick(float deltaTime) = 0;
};

/// The images below it pop up as stars, one after the other, anywhere in its rectangle.
class StarsParticleUIEffect : public UIComponent, public IParticleUIEffect
{
public:
    /// The seconds between two stars.
    float starsRate = 0.15f;

    void Play() override;
    /// Brings the stars that shine to their end. New ones come as long as it is ticked.
    void Stop() override;
    void Tick(float deltaTime) override;

private:
    void Describe(Fields& fields) override;
    void Shine(Image& star);

    AnimationCurve _fadeAnimationCurve;
    std::vector<Ref<Image>> _stars;
    double _lastStarTime = -1e9;
};

/// A glint that travels from its part `startPosition` to `targetPosition`, again and again. All three are siblings.
class BarParticleUIEffect : public UIComponent, public IParticleUIEffect
{
public:
    void Play() override;
    void Stop() override { _sequence.Complete(); }
    void Tick(float) override {}

private:
    void Describe(Fields& fields) override;

    Ref<Image> _uiParticle;
    Ref<RectTransform> _startPosition;
    Ref<RectTransform> _targetPosition;
    AnimationCurve _moveCurve;
    AnimationCurve _fadeCurve;
    float _duration = 1;
    Tween _sequence;
};
} // namespace Quendel
