#pragma once

#include "engine/canvas/RectTransform.h"

namespace Quendel
{
class Image;
class Text;

/// A subject's degree, with its icon and on its colour: `<CareerTagWidget id="careerTag"/>`
class CareerTagWidget : public UIComponent
{
public:
    /// The id of a stat, in any case. An unknown one is an error, and leaves the tag as it is.
    void SetCareer(std::string_view careerId);

private:
    void Describe(Fields& fields) override;

    Ref<Image> _typeIcon;
    Ref<Text> _typeLabel;
};
} // namespace Quendel
