#include "screens/hud/InvestigationButtonWidget.h"

#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"

namespace Quendel
{
const Registered<InvestigationButtonWidget> investigationButtonWidget;

void InvestigationButtonWidget::Describe(Fields& fields)
{
    fields("notification", _notificationGroup)("amountLabel", _notificationsAmountLabel);
    fields("researchBar", _progressBarSlider);
}

void InvestigationButtonWidget::SetData(int affordable, std::optional<float> progress)
{
    _notificationGroup->SetActive(!progress && affordable != 0);
    _notificationsAmountLabel->SetText(std::to_string(affordable));
    _progressBarSlider->object.SetActive(progress.has_value());
    Refresh(progress.value_or(0));
}

void InvestigationButtonWidget::Refresh(float progress)
{
    _progressBarSlider->SetValue(progress);
}
} // namespace Quendel
