#include "campus/calendar/Calendar.h"
#include "core-runtime/time/TimeService.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
/// The clock, and how far the academic year is.
class ScheduleInfoWidget : public BaseWidget
{
    void Describe(Fields& fields) override { fields("clockLabel", _timeLabel)("yearBar", _progressBar); }

    void InitializeInternal() override { object.Services().Fill(_calendar, _time); }
    void OnEnable() override { Refresh(); }

    void SubscribeToEventsInternal() override
    {
        Listen(_time->onGameMinuteElapsed, [this](int) { Refresh(); });
    }

    void Refresh()
    {
        if (!IsSubscribedToEvents() || !IsActive())
            return;
        _timeLabel->SetText(_time->ToReadableGameTime(_time->GameTime()));
        _progressBar->SetValue(_calendar->YearProgress());
    }

    CalendarService* _calendar = nullptr;
    TimeService* _time = nullptr;
    Ref<Text> _timeLabel;
    Ref<Bar> _progressBar;
};

const Registered<ScheduleInfoWidget> scheduleInfoWidget;
} // namespace
} // namespace Quendel
