#pragma once

#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
class BuildAdviceService;
class Image;

/// The light bulb: gold and lit while there is something worth building or researching.
class BuildAdviceButtonWidget : public BaseWidget
{
private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void SubscribeToEventsInternal() override;
    void Refresh();

    BuildAdviceService* _advice = nullptr;
    Ref<Image> _adviceIcon;
};
} // namespace Quendel
