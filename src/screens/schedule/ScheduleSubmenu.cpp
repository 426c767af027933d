/*
 * Draws one day as a column of hour labels with blocks of activities beside it. Initialize makes
 * the labels and measures an hour's height and gap. SetData and ShowNow turn time into distances
 * with these two numbers, so Initialize must come first.
 */
#include "screens/schedule/ScheduleSubmenu.h"

#include "core-runtime/time/TimeService.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "screens/schedule/ScheduleLooks.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<ScheduleTabWidget> scheduleTabWidget;
const Registered<ScheduleSubmenu> scheduleSubmenu;

constexpr size_t premadeBlocks = 10;
} // namespace

void ScheduleTabWidget::Describe(Fields& fields)
{
    fields("typeText", _typeText)("icon", _icon);
}

void ScheduleTabWidget::SetData(eScheduleType type, float sizeY)
{
    _typeText->SetLabel(ScheduleLooks::GetTabTitle(type));
    UI::ShowPicture(*_icon, ScheduleLooks::GetTabIcon(type));
    object.Get<Image>().SetSprite(ScheduleLooks::GetTabBackground(type));
    rect.SetHeight(sizeY);
}

void ScheduleSubmenu::Describe(Fields& fields)
{
    fields("hourColumn", _hourColumn)("blocks", _pool)("nowLine", _nowLine)("nowLabel", _nowLabel);
}

void ScheduleSubmenu::Initialize()
{
    Pool<Text> labels(_hourColumn->object, "ScheduleHourLabel");
    for (int hour = 0; hour < std::ssize(ScheduleConverter::Hours()); ++hour)
        labels.Take().SetText(ScheduleLooks::HourOfClock(object.Services().Get<TimeService>(), hour));
    _verticalLayoutOffset = _hourColumn->Wanted().gap;
    // The labels have to exist by now, since the height is taken from the first child of the
    // column.
    _slotSizeY = _hourColumn->Children().front()->Size().y;
    _pool.Reserve(premadeBlocks);
}

void ScheduleSubmenu::SetData(const ScheduleConverter::Windows& windows)
{
    _pool.ReturnAll();
    for (const auto& [window, type] : windows)
        _pool.Take().SetData(type, GetSize(window));
}

void ScheduleSubmenu::ShowNow(int unifiedTime)
{
    const auto [hours, minutes] = TimeService::ConvertFromUnifiedTime(unifiedTime);
    const float hoursPassed = static_cast<float>(hours) + static_cast<float>(minutes) / TimeService::MINUTES_IN_HOUR;
    _nowLine->object.SetActive(true);
    // An hour takes its slot plus a gap. With slots of 40 and gaps of 8, 6:30 lies 6.5 * 48 = 312
    // down, and the minus sign makes the offset point downwards.
    _nowLine->SetAnchoredPosition({0, -hoursPassed * (_slotSizeY + _verticalLayoutOffset)});
    _nowLabel->SetText(object.Services().Get<TimeService>().ToReadableGameTime(unifiedTime));
}

/// Its whole hours, the gaps between them, and half a gap.
float ScheduleSubmenu::GetSize(ScheduleTime window) const
{
    const auto hours = static_cast<float>(
        TimeService::ConvertFromUnifiedTime(window.unifiedTimeEnds - window.unifiedTimeStarts).hours);
    // With slots of 40 and gaps of 8, 3 hours make 120 + 2.5 * 8 = 140. The blocks' own gap of 4
    // brings that to 144, three steps of 48, so the next block starts level with its hour.
    return _slotSizeY * hours + (std::max(hours - 1, 0.0f) + 0.5f) * _verticalLayoutOffset;
}
} // namespace Quendel
