/*
 * Moves a group of images along paths that are worked out anew at each tween step. Both effects
 * hand MoveImages a function that places one image for a time from 0 to 1, and Scattered gives
 * each image its own direction, so no state is kept per image. Play holds on to its tween to
 * restart it; Fly gives its tween to the caller.
 */
#include "ui/effects/FlyingIcons.h"

#include "engine/canvas/Image.h"
#include "ui/UITools.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
const Registered<BurstUIEffect> burstUIEffect;
const Registered<TrailUIEffect> trailUIEffect;

/// The seeds of a sunflower: so many places that fill a circle of radius 1 evenly.
vec2 Scattered(size_t index, size_t count)
{
    constexpr float goldenAngle = 2.39996f;
    const float angle = goldenAngle * static_cast<float>(index);
    // The root keeps the density even: of 4 images, the first lies at sqrt(1/4) = 0.5 and the last
    // at 1.
    return vec2(std::cos(angle), std::sin(angle)) *
        std::sqrt(static_cast<float>(index + 1) / static_cast<float>(count));
}

/// Calls `place` for each of the effect's images, as the time goes from 0 to 1.
template <class Place>
Tween MoveImages(UIComponent& effect, float seconds, Place place)
{
    const auto placeAll = [images = effect.object.FindAll<Image>(Which::All), place](float time) {
        for (size_t i = 0; i < images.size(); ++i)
            place(*images[i], i, images.size(), time);
    };
    // Linear, since each place function bends the time itself.
    return UI::TweensOf(effect).Between(&effect, 0.0f, 1.0f, seconds, placeAll).SetEase(Ease::Linear);
}
} // namespace

void BurstUIEffect::Describe(Fields& fields)
{
    fields("reach", _reach)("fall", _fall)("seconds", _seconds)("flutters", _flutters);
}

void BurstUIEffect::Play()
{
    _playing.Kill();
    _playing = MoveImages(*this, _seconds, [this](Image& image, size_t index, size_t count, float time) {
        const vec2 fall(0, -_fall * time * time);
        const float turned = _flutters ? std::cos(static_cast<float>(index) + 20 * time) : 1;
        image.object.SetActive(time < 1);
        image.rect.SetAnchoredPosition((Scattered(index, count) * Eased(Ease::OutQuad, time) + fall) * _reach);
        // Full size from time 0.2 (5 * 0.2 = 1) until 2/3 (3 * 1/3 = 1), then down to 0.
        image.transform.SetScale(vec3(1, turned, 1) * std::min({1.0f, 5 * time, 3 * (1 - time)}));
    });
}

Tween TrailUIEffect::Fly(vec2 from, std::function<vec2()> goal, float seconds)
{
    constexpr float lastStart = 0.3f; // of all the time
    constexpr float swerve = 260;
    return MoveImages(*this, seconds, [from, goal](Image& image, size_t index, size_t count, float time) {
        // With 3 images the starts are 0.1, 0.2 and 0.3. Each flies for 0.7 of the time, so the
        // last arrives at 1.
        const float start = lastStart * static_cast<float>(index + 1) / static_cast<float>(count);
        const float own = std::clamp((time - start) / (1 - lastStart), 0.0f, 1.0f);
        // Zero at both ends, so the swerve shifts neither the start nor the goal.
        const vec2 aside = Scattered(index, count) * swerve * std::sqrt(own) * (1 - own);
        image.object.SetActive(own > 0 && own < 1 && time < 1);
        image.rect.SetAnchoredPosition(glm::mix(from, goal(), own * own) + aside);
        image.transform.SetScale(vec3(std::min(6 * own, 1 - 0.35f * own * own)));
    });
}
} // namespace Quendel
