/*
 * Drives two sparkles with tweens. Stars are started from Tick, which picks an idle image and lets
 * Shine place, grow, turn and fade it; the running tweens themselves tell which images are busy.
 * The bar needs no ticks: Play builds one endless sequence that pauses and then moves the glint.
 * Both fade through an AnimationCurve used as an ease.
 */
#include "ui/effects/ParticleUIEffects.h"

#include "engine/canvas/CanvasTweens.h"
#include "engine/data/Random.h"
#include "ui/UITools.h"

#include <algorithm>
#include <bit>

namespace Quendel
{
namespace
{
const Registered<StarsParticleUIEffect> starsParticleUIEffect;
const Registered<BarParticleUIEffect> barParticleUIEffect;

constexpr float starSeconds = 0.5f;
constexpr float glintPause = 1.5f;
} // namespace

float AnimationCurve::operator()(float time) const
{
    const float at = std::clamp(time, 0.0f, 1.0f) * static_cast<float>(values.size() - 1);
    // At time 1, `at` is the last index, and this cap keeps before + 1 inside. With "0 1 0" and
    // time 0.75, `at` is 1.5 and `before` is 1, so the result lies halfway from 1 to 0: 0.5.
    const size_t before = std::min(static_cast<size_t>(at), values.size() - 2);
    return std::lerp(values[before], values[before + 1], at - static_cast<float>(before));
}

void AnimationCurve::Describe(Fields& fields)
{
    fields.Visit(values);
    // The call operator subtracts 2 from the size, which would wrap around for fewer.
    if (values.size() < 2)
        fields.Fail("should be at least two numbers");
}

void StarsParticleUIEffect::Describe(Fields& fields)
{
    fields("fadeAnimationCurve", _fadeAnimationCurve)("starsRate", starsRate);
}

void StarsParticleUIEffect::Play()
{
    object.SetActive(true);
    const std::vector<Image*> images = object.FindAll<Image>(Which::All);
    _stars.assign(images.begin(), images.end());
}

void StarsParticleUIEffect::Stop()
{
    for (Image* star : _stars)
        UI::TweensOf(*this).Complete(star);
}

void StarsParticleUIEffect::Tick(float)
{
    if (!IsActive() || UI::Now(*this) <= _lastStarTime + starsRate)
        return;
    const auto isFree = [this](Image* star) { return star && !UI::TweensOf(*this).IsAnimating(star); };
    // If all are busy, _lastStarTime stays as it is and the next tick tries again.
    if (const auto star = std::ranges::find_if(_stars, isFree); star != _stars.end())
        Shine(**star);
}

void StarsParticleUIEffect::Shine(Image& star)
{
    // Not the game's own chance, or looking at the shop would change what comes out of its packs.
    const double spark = UI::Now(*this) + glm::dot(rect.WorldPosition(), vec2(1, 1.618f));
    Random random(std::bit_cast<uint64_t>(spark));
    const double x = random.Number(-0.5, 0.5);
    const double y = random.Number(-0.5, 0.5);
    star.rect.SetLocalPosition(vec2(x, y) * rect.Size());
    star.alpha = 0;

    Tweens& tweens = UI::TweensOf(*this);
    // Read before the scale is set to 0 below, since the star grows back to it.
    const vec3 scale = star.transform.Scale();
    const quat turned = star.transform.Rotation() * glm::angleAxis(glm::radians(90.0f), vec3(0, 0, 1));
    star.transform.SetScale(vec3(0));
    UI::Sequence(star)
        .Append(tweens.Scale(star.object, scale, starSeconds))
        .Join(tweens.Rotate(star.object, turned, starSeconds))
        .Join(TweenAlpha(star, 1, starSeconds).SetEase(_fadeAnimationCurve));
    star.object.SetActive(true);
    _lastStarTime = UI::Now(*this);
}

void BarParticleUIEffect::Describe(Fields& fields)
{
    fields("uiParticle", _uiParticle)("startPosition", _startPosition)("targetPosition", _targetPosition);
    fields("moveCurve", _moveCurve)("fadeCurve", _fadeCurve)("duration", _duration);
}

void BarParticleUIEffect::Play()
{
    object.SetActive(true);
    _uiParticle->alpha = 0;
    _uiParticle->rect.SetLocalPosition(_startPosition->LocalPosition());
    // Otherwise a second Play would leave two endless sequences moving the same glint.
    _sequence.Kill();
    _sequence = UI::Sequence(*this).AppendInterval(glintPause).SetLoops(Tween::endless);
    _sequence.Append(
        TweenLocalPosition(_uiParticle->rect, _targetPosition->LocalPosition(), _duration).SetEase(_moveCurve));
    _sequence.Join(TweenAlpha(*_uiParticle, 1, _duration).SetEase(_fadeCurve));
}
} // namespace Quendel
