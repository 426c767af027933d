/*
 * Fills the popup that lists the rules a painted day breaks. SetData receives the broken rules and
 * the hours of the day, and takes one widget from the pool for each rule. The widget turns the
 * rule's type into a translated message, a colour and an icon through ScheduleLooks.
 */
#include "screens/schedule/EditorWarningPopup.h"

#include "core-runtime/time/TimeService.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "screens/schedule/ScheduleLooks.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<ScheduleWarningWidget> scheduleWarningWidget;
const Registered<EditorWarningPopup> editorWarningPopup;

constexpr auto MIN_ERROR = "UI_SCHEDULE_ERROR_MIN", MAX_ERROR = "UI_SCHEDULE_ERROR_MAX";
} // namespace

void ScheduleWarningWidget::Describe(Fields& fields)
{
    fields("iconBackground", _iconBackground)("icon", _icon)("errorMessage", _errorMessage);
}

void ScheduleWarningWidget::SetData(eScheduleType type, eWarningType warningType, int hours)
{
    const std::string message = UI::Translate(*this, warningType == eWarningType::MinRequired ? MIN_ERROR : MAX_ERROR);
    _errorMessage->SetText(FormatText(message, hours, UI::Translate(*this, ScheduleLooks::GetTabTitle(type))));
    _iconBackground->SetColor(ScheduleLooks::GetTypeColor(theme, type));
    UI::ShowPicture(*_icon, ScheduleLooks::GetTabIcon(type));
}

void EditorWarningPopup::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("warnings", _widgetPool);
}

void EditorWarningPopup::SetData(
    const std::vector<ScheduleEntryRestrictions>& broken, const ScheduleConverter::Hours& day)
{
    using enum ScheduleWarningWidget::eWarningType;
    _widgetPool.ReturnAll();
    for (const ScheduleEntryRestrictions& rule : broken)
    {
        // A maxDuration of 0 means no upper limit. Each matching entry of the day counts as one
        // hour, so with a limit of 4 hours and 5 painted the widget names the maximum, 4. Any
        // other broken rule is reported by its minimum.
        const bool isTooLong =
            rule.maxDuration > 0 && std::ranges::count(day, rule.type) * TimeService::UNIFIED_HOUR > rule.maxDuration;
        const int hours = TimeService::ConvertFromUnifiedTime(isTooLong ? rule.maxDuration : rule.minDuration).hours;
        _widgetPool.Take().SetData(rule.type, isTooLong ? MaxRequired : MinRequired, hours);
    }
}
} // namespace Quendel
