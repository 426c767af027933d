/*
 * Shows on the research button either a progress bar or a badge with the number of affordable
 * investigations. A change in the advice passes both figures to SetData, which chooses between the
 * two. Each game minute moves just the bar, and a tap opens the research menu.
 */
#include "screens/hud/InvestigationButtonWidget.h"

#include "campus/advice/BuildAdvice.h"
#include "campus/research/InvestigationSystem.h"
#include "core-runtime/time/TimeService.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "screens/research/InvestigationMenu.h"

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
    // Running research hides the badge whatever the count: 4 with a progress of 0.25 shows the bar
    // at a quarter, 4 without progress shows the badge.
    _notificationGroup->SetActive(!progress && affordable != 0);
    _notificationsAmountLabel->SetText(std::to_string(affordable));
    _progressBarSlider->object.SetActive(progress.has_value());
    _progressBarSlider->SetValue(progress.value_or(0));
}

void InvestigationButtonWidget::InitializeInternal()
{
    object.Services().Fill(_advice, _investigationSystem);
}

void InvestigationButtonWidget::SubscribeToEventsInternal()
{
    Listen(_advice->onChanged,
        [this] { SetData(static_cast<int>(_advice->AvailableInvestigations().size()), Progress()); });
    // This doesn't show or hide anything; switching between bar and badge is left to SetData.
    Listen(object.Services().Get<TimeService>().onGameMinuteElapsed,
        [this](int) { _progressBarSlider->SetValue(Progress().value_or(0)); });
    Listen(object.Get<Button>().onClick, [this] { object.Services().Get<InvestigationMenuController>().ShowMenu(); });
}

std::optional<float> InvestigationButtonWidget::Progress() const
{
    // Despite its name this gives a pointer to the running investigation, null when there is none.
    const InvestigationController* running = _investigationSystem->IsAnyInvestigationLeveling();
    return running ? std::optional(running->Progress()) : std::nullopt;
}
} // namespace Quendel
