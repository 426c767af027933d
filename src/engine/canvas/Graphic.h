#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Theme.h"

namespace Quendel
{
struct CornerColors
{
    CornerColors(const Gradient& gradient = {})
        : topLeft(gradient.top), topRight(gradient.top), bottomLeft(gradient.bottom), bottomRight(gradient.bottom)
    {}

    Color topLeft;
    Color topRight;
    Color bottomLeft;
    Color bottomRight;
};

/// Something that is drawn, in a colour. Until it is given one it has that of its style, or of the button it stands on.
class Graphic : public UIComponent
{
public:
    /// Switches it alone; its object and the children stay.
    bool drawn = true;
    /// Without it, pointers pass through.
    bool raycastTarget = true;
    float alpha = 1;

    /// These two include the alpha.
    Color GetColor() const;
    void SetColor(Color color);
    /// Also takes a Gradient.
    void SetCornerColors(const CornerColors& colors) { _colors = colors; }

protected:
    using UIComponent::UIComponent;

    /// `colorKey` is the attribute that gives its colour.
    void DescribeGraphic(Fields& fields, std::string_view colorKey);
    /// Its own colours, or else the usual ones, with its alpha.
    CornerColors Colors() const;
    /// The same for letters and icons, which take the colour of a button's text.
    CornerColors InkColors(const Painter& painter) const;

private:
    virtual Gradient UsualColor() const { return {}; }
    bool Catches(vec2 point) const override { return drawn && raycastTarget && rect.Covers(point); }
    CornerColors Faded(CornerColors colors) const;

    std::optional<CornerColors> _colors;
};
} // namespace Quendel
