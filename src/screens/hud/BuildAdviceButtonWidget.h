#pragma once

#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
class Image;

/// The light bulb: gold and lit while there is something worth building or researching.
class BuildAdviceButtonWidget : public BaseWidget
{
public:
    void Refresh(bool anyAdviceAvailable);

private:
    void Describe(Fields& fields) override;

    Ref<Image> _adviceIcon;
};
} // namespace Quendel
