/*
 * Fills a notice with the year's enrolments, drop-outs and graduates, and times how long it stays.
 * Show writes the figures at once but leaves sliding in to the next tick, by way of _isNew. The
 * ticks then run _secondsLeft down and slide the notice out. If the main menu is covered
 * meanwhile, GiveWay takes the notice away and queues it again with the same figures.
 */
#include "screens/hud/DaySummaryWidget.h"

#include "campus/calendar/Calendar.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "engine/canvas/Text.h"
#include "screens/hud/ResourcesEffectsService.h"
#include "screens/hud/TavrinMainMenu.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<DaySummaryWidget> daySummaryWidget;

constexpr float APPEARANCE_DURATION = 4;
} // namespace

void DaySummaryWidget::Describe(Fields& fields)
{
    fields("newEnrolmentsLabel", _newEnrolmentsLabel)("newEnrolmentsValue", _newEnrolmentsValue);
    fields("giveUpValue", _giveUpValue);
    fields("graduatedValue", _graduatedValue)("graduatedBoard", _graduatedStudentsBoard);
    UI::DescribeColor(*this, fields, "giveUpColor", _giveUpColor);
    UI::DescribeColor(*this, fields, "noGiveUpColor", _noGiveUpColor);
}

void DaySummaryWidget::SubscribeToEventsInternal()
{
    Listen(object.Services().Get<TavrinMainMenu>().onCovered, this, &DaySummaryWidget::GiveWay);
}

void DaySummaryWidget::Show()
{
    Refresh(); // now: the figures are about to start anew
    _isNew = true;
}

void DaySummaryWidget::TickInternal(float seconds)
{
    // The flag is cleared as it is read, so the slide-in and the caps come once each time it is
    // set.
    if (std::exchange(_isNew, false))
    {
        // With ticks of half a second, the eighth one after this brings the time to 0 and slides
        // the notice out. Later ticks fail the test for more than 0, so it isn't slid out twice.
        _secondsLeft = APPEARANCE_DURATION;
        SlideIn();
        if (_graduatedStudentsBoard->IsSetActive())
            object.Services().Get<ResourcesEffectsService>().ThrowCaps();
    }
    else if (_secondsLeft > 0 && (_secondsLeft -= seconds) <= 0)
        SlideOut();
}

void DaySummaryWidget::GiveWay()
{
    // Here the notice is still waiting for its tick or its time is up. Without this return, a
    // finished summary would be queued again.
    if (_secondsLeft <= 0)
        return;
    _secondsLeft = 0;
    _isNew = true;
    SlideOut();
}

void DaySummaryWidget::Refresh()
{
    const auto& statistics = object.Services().Get<TavrinStatisticsFacade>();
    const int givenUp = statistics.GetGivenUpStudentsThisYear();
    const int graduated = statistics.GetGraduatedStudentsThisYear();
    // On New Year's night those of the next year are here already, and the summary tells of the last.
    const bool isNewYear = object.Services().Get<CalendarService>().CurrentDay() == 0;
    _newEnrolmentsLabel->SetLabel(isNewYear ? "UI_YEAR_NEW_LAST_YEAR_LABEL" : "UI_YEAR_NEW_THIS_YEAR_LABEL");
    _newEnrolmentsValue->SetText(std::to_string(
        isNewYear ? statistics.GetEnrolledStudentsLastYear() : statistics.GetEnrolledStudentsThisYear()));
    _giveUpValue->SetText(std::to_string(givenUp));
    _giveUpValue->SetColor(givenUp > 0 ? _giveUpColor : _noGiveUpColor);
    _graduatedValue->SetText(std::to_string(graduated));
    _graduatedStudentsBoard->SetActive(graduated > 0);
}
} // namespace Quendel
