/*
 * Maps a value to the width and colour of a bar. Both clamp it to the range from 0 to 1, so a
 * value outside gives the look of the nearer end.
 */
#include "ui/widgets/SliderWidget.h"

#include "engine/canvas/Graphic.h"
#include "engine/objects/GameObject.h"

#include <algorithm>

namespace Quendel
{
const Registered<SliderWidget> sliderWidget;

void SliderWidget::Describe(Fields& fields)
{
    fields("bar", _bar)("minSize", _minSize)("maxSize", _maxSize)("gradient", _gradient);
}

void SliderWidget::SetData(float value)
{
    _bar->rect.SetWidth(glm::mix(_minSize, _maxSize, std::clamp(value, 0.0f, 1.0f)));
    _bar->SetColor(GetColor(value));
}

Color SliderWidget::GetColor(float value) const
{
    // Also keeps the unsigned size() - 1 below from wrapping round.
    if (_gradient.empty())
        return {};
    const size_t last = _gradient.size() - 1;
    const float place = std::clamp(value, 0.0f, 1.0f) * static_cast<float>(last);
    const auto before = static_cast<size_t>(place);
    // With three colours, 0.75 gives place 1.5: halfway between the second and the third. At 1 the
    // place is the last index itself, and the min keeps the neighbour inside the gradient.
    return Color::From(
        glm::mix(_gradient[before].Rgba(), _gradient[std::min(before + 1, last)].Rgba(), glm::fract(place)));
}
} // namespace Quendel
