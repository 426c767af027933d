#pragma once

#include "engine/data/Color.h"
#include "engine/objects/Component.h"

namespace Quendel
{
class Graphic;

/// A bar that grows and changes its colour with a value from 0 to 1, on a screen or in a WorldLabel.
///
///     <SliderWidget minSize="12" maxSize="80" gradient="#e4483c #ffc53d #5cc46a"> <Stack id="bar" …/> </SliderWidget>
class SliderWidget : public Component
{
public:
    void SetData(float value);
    /// The gradient's colours lie evenly from 0 to 1.
    Color GetColor(float value) const;

private:
    void Describe(Fields& fields) override;

    Ref<Graphic> _bar;
    float _minSize = 0, _maxSize = 100;
    std::vector<Color> _gradient;
};
} // namespace Quendel
