/*
 * Keeps the clock text and the year bar current, and plays a short tab animation when a schedule
 * entry starts. Refresh runs on enabling and on every game minute, and reads the time and the
 * calendar anew, so a missed minute leaves nothing to catch up on. The tab works apart from that:
 * its one running animation is brought to its end before the next begins, and on disposal.
 */
#include "campus/calendar/Calendar.h"
#include "campus/schedule/Schedule.h"
#include "core-runtime/time/TimeService.h"
#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "screens/schedule/ScheduleLooks.h"
#include "screens/schedule/ScheduleMenu.h"
#include "ui/UITools.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
/// The clock, and how far the academic year is. A tab slides out from behind it to name each activity that starts, and
/// a tap opens the day's schedule.
class ScheduleInfoWidget : public BaseWidget
{
    static constexpr float TOP_RECT_OPEN_WIDTH = 600;
    static constexpr float slideSeconds = 0.5f, holdSeconds = 2;

    void Describe(Fields& fields) override
    {
        fields("clockLabel", _timeLabel)("yearBar", _progressBar)("scheduleButton", _addButton);
        fields("topTab", _topTab)("scheduleLabel", _scheduleLabel)("icon", _scheduleIcon);
    }

    void InitializeInternal() override
    {
        object.Services().Fill(_calendar, _time, _schedule, _menu);
        // Read before any animation has widened the tab. It gives the height while the tab is open
        // and the size to which it shrinks back.
        _originalSize = _topTab->rect.Size();
    }
    void DisposeInternal() override { _animation.Complete(); }
    void OnEnable() override { Refresh(); }

    void SubscribeToEventsInternal() override
    {
        Listen(_time->onGameMinuteElapsed, [this](int) { Refresh(); });
        Listen(_schedule->onScheduleStarts, this, &ScheduleInfoWidget::OnScheduleStarts);
        Listen(_addButton->onClick, [this] { _menu->ShowMenu(); });
    }

    void Refresh()
    {
        // OnEnable leads here too, and the service pointers are null until InitializeInternal has
        // filled them. Minutes that pass while the widget is inactive are skipped, as OnEnable
        // refreshes.
        if (!IsSubscribedToEvents() || !IsActive())
            return;
        _timeLabel->SetText(_time->ToReadableGameTime(_time->GameTime()));
        _progressBar->SetValue(_calendar->YearProgress());
    }

    void OnScheduleStarts(eScheduleType type)
    {
        const Color color = ScheduleLooks::GetTypeColor(theme, type);
        UI::ShowPicture(*_scheduleIcon, _schedule->ScheduleEntries().at(type).staticModel.icon);
        _scheduleLabel->SetLabel(ScheduleLooks::GetTabTitle(type));

        // The end of an unfinished run is the closed size, so the new one opens from there even if
        // activities follow closely.
        _animation.Complete();
        // Join runs beside the step before it: 0.5 s to widen and recolour, 2 s open, 0.5 s to
        // close, 3 s in all. The colours stay until the next activity.
        _animation = UI::Sequence(*this)
                         .Append(TweenSize(_topTab->rect, {TOP_RECT_OPEN_WIDTH, _originalSize.y}, slideSeconds))
                         .Join(TweenColor(*_topTab, color, slideSeconds))
                         .Join(TweenColor(_scheduleIcon->object.Parent()->Get<Image>(), color, slideSeconds))
                         .AppendInterval(holdSeconds)
                         .Append(TweenSize(_topTab->rect, _originalSize, slideSeconds));
    }

    CalendarService* _calendar = nullptr;
    TimeService* _time = nullptr;
    TavrinScheduleService* _schedule = nullptr;
    ScheduleMenuController* _menu = nullptr;
    Ref<Text> _timeLabel;
    Ref<Bar> _progressBar;
    Ref<Button> _addButton;
    Ref<Image> _topTab;
    Ref<Text> _scheduleLabel;
    Ref<Image> _scheduleIcon; // on the clock's tile, which takes the activity's colour too
    vec2 _originalSize{0};
    Tween _animation;
};

const Registered<ScheduleInfoWidget> scheduleInfoWidget;
} // namespace
} // namespace Quendel
