#pragma once

#include "ui/widgets/BaseWidget.h"

#include <optional>

namespace Quendel
{
class Bar;
class Text;

/// The button of the research: how far the running one is, or else how many the player can pay.
class InvestigationButtonWidget : public BaseWidget
{
public:
    /// No progress: nothing is being researched.
    void SetData(int affordable, std::optional<float> progress);
    void Refresh(float progress);

private:
    void Describe(Fields& fields) override;

    Ref<GameObject> _notificationGroup;
    Ref<Text> _notificationsAmountLabel;
    Ref<Bar> _progressBarSlider;
};
} // namespace Quendel
