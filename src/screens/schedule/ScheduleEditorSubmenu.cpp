/*
 * Lets the player paint a day hour by hour on a copy of the schedule. Open copies the hours, shows
 * the unlocked toggles and sets up one row for each hour. A tap on a row writes the picked
 * toggle's activity into the copy, redraws that row and lays the separators anew. The cancel,
 * restore and apply buttons only raise events, so saving and closing are left to the listener. The
 * pools are made in InitializeInternal, which has to run before Open.
 */
#include "screens/schedule/ScheduleEditorSubmenu.h"

#include "campus/research/ScheduleUnlocks.h"
#include "campus/schedule/ScheduleValidator.h"
#include "core-runtime/time/TimeService.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/Toggle.h"
#include "engine/platform/Localization.h"
#include "screens/schedule/ScheduleLooks.h"
#include "ui/menus/MenuAnimation.h"
#include "ui/UITools.h"

namespace Quendel
{
/// Says which activity the toggle of its object paints.
class ScheduleToggleType : public Component
{
public:
    eScheduleType type = eScheduleType::unknown;

    // IsActive keeps a toggle that Open has hidden as locked from painting, even if it is still
    // switched on.
    bool IsPicked() { return type != eScheduleType::unknown && IsActive() && object.Get<Toggle>().IsOn(); }
    bool ShouldBeUnlocked() { return object.Services().Get<TavrinScheduleUnlockedProvider>().IsScheduleUnlocked(type); }

private:
    void Describe(Fields& fields) override { fields("type", type); }
};

/// The least hours of one activity.
class ScheduleRequirimentWidget : public UIComponent
{
public:
    void SetData(const ScheduleEntryRestrictions& rule)
    {
        UI::ShowPicture(*_icon, ScheduleLooks::GetTabIcon(rule.type));
        _hourText->SetText(std::to_string(TimeService::ConvertFromUnifiedTime(rule.minDuration).hours) +
            object.Services().Get<Localization>().Get("CM_HOUR_SHORT", "COMMON"));
    }

private:
    void Describe(Fields& fields) override { fields("icon", _icon)("hourText", _hourText); }

    Ref<Image> _icon;
    Ref<Text> _hourText;
};

/// What every day needs. It comes and goes with the MenuAnimation of its object.
class EditorInfoWidget : public UIComponent
{
public:
    void Initialize()
    {
        // Returning the widgets first lets Initialize run again without doubling the list.
        _widgetPool.ReturnAll();
        for (const auto& rule : object.Services().Get<TavrinScheduleValidatorService>().Restrictions())
            if (rule.type != eScheduleType::unknown)
                _widgetPool.Take().SetData(rule);
    }

    void TogglePopup()
    {
        auto& animation = object.Get<MenuAnimation>();
        // A tap during the animation first brings the running one to its end, so that IsActive
        // reads a settled state and Show and Hide don't run against each other.
        _motion.Complete();
        _motion = IsActive() ? animation.Hide() : animation.Show();
    }

private:
    void Describe(Fields& fields) override { fields("requirements", _widgetPool); }

    Pool<ScheduleRequirimentWidget> _widgetPool;
    Tween _motion;
};

namespace
{
const Registered<ScheduleToggleType> scheduleToggleType;
const Registered<ScheduleRequirimentWidget> scheduleRequirimentWidget;
const Registered<EditorInfoWidget> editorInfoWidget;
const Registered<ScheduleEditorWidget> scheduleEditorWidget;
const Registered<ScheduleSeparatorWidget> scheduleSeparatorWidget;
const Registered<ScheduleEditorSubmenu> scheduleEditorSubmenu;

constexpr size_t premadeSeparators = 5;
} // namespace

void ScheduleEditorWidget::Describe(Fields& fields)
{
    fields("hourText", _hourText)("titleText", _titleText)("icon", _icon);
    fields("leftBackground", _leftBackground)("rowBackground", _background);
}

void ScheduleEditorWidget::SetWidget(int hour, eScheduleType type)
{
    _hourText->SetText(ScheduleLooks::HourOfClock(object.Services().Get<TimeService>(), hour));
    _titleText->SetLabel(ScheduleLooks::GetTabTitle(type));
    UI::ShowPicture(*_icon, ScheduleLooks::GetTabIcon(type));
    _leftBackground->SetSprite(ScheduleLooks::GetTabEditorBackground(type));
    _background->SetSprite(ScheduleLooks::GetTabBackground(type));
}

void ScheduleEditorSubmenu::Describe(Fields& fields)
{
    fields("editorInfo", _editorInfoWidget)("hours", _container)("toggles", _toggles);
    fields("backgroundButton", _backgroundButton)("infoButton", _infoButton)("restoreButton", _restoreButton);
    fields("cancelButton", _cancelButton)("applyButton", _applyButton);
}

void ScheduleEditorSubmenu::InitializeInternal()
{
    // Both pools put their widgets in the same container, where rows and separators share one run
    // of indices. RefreshSeparators depends on that.
    _scheduleWidgetPool = Pool<ScheduleEditorWidget>(*_container);
    _scheduleWidgetPool.Reserve(_editedSchedule.size());
    _separatorWidgetPool = Pool<ScheduleSeparatorWidget>(*_container);
    _separatorWidgetPool.Reserve(premadeSeparators);
    _editorInfoWidget->Initialize();
}

void ScheduleEditorSubmenu::SubscribeToEventsInternal()
{
    Listen(_cancelButton->onClick, [this] { onCancel(); });
    Listen(_backgroundButton->onClick, [this] { onCancel(); });
    Listen(_restoreButton->onClick, [this] { onRestore(); });
    Listen(_applyButton->onClick, [this] { onApply(); });
    Listen(_infoButton->onClick, [this] { _editorInfoWidget->TogglePopup(); });
}

void ScheduleEditorSubmenu::Open(const ScheduleConverter::Hours& hours)
{
    // Starting over from the given hours drops anything painted before, and clearing the flag
    // turns the apply button off until the first tap that paints.
    _editedSchedule = hours;
    SetModified(false);
    for (ScheduleToggleType* toggle : _toggles)
        toggle->object.SetActive(toggle->ShouldBeUnlocked());

    _scheduleWidgetPool.ReturnAll();
    for (size_t hour = 0; hour < hours.size(); ++hour)
    {
        ScheduleEditorWidget& row = _scheduleWidgetPool.Take();
        row.object.name = "Hour_" + std::to_string(hour); // for the lessons
        row.SetWidget(static_cast<int>(hour), hours[hour]);
        // The hour is copied into the handler because the loop variable moves on, while the row is
        // captured by reference and must outlive the handler.
        row.object.Get<Button>().onClick.Call(this, [this, &row, hour] { OnScheduleEditorWidgetClicked(row, hour); });
    }
    RefreshSeparators();
    object.SetActive(true);
}

void ScheduleEditorSubmenu::Close()
{
    object.SetActive(false);
}

void ScheduleEditorSubmenu::OnScheduleEditorWidgetClicked(ScheduleEditorWidget& row, size_t hour)
{
    // With no toggle picked, a tap changes nothing and doesn't count as a modification. If several
    // were on, the first in the list would win.
    const auto picked = std::ranges::find_if(_toggles, [](ScheduleToggleType* toggle) { return toggle->IsPicked(); });
    if (picked == _toggles.end())
        return;
    _editedSchedule[hour] = (*picked)->type;
    row.SetWidget(static_cast<int>(hour), _editedSchedule[hour]);
    SetModified(true);
    RefreshSeparators();
}

void ScheduleEditorSubmenu::SetModified(bool modified)
{
    // The flag also decides whether the menu's controller asks before it cancels.
    _scheduleModified = modified;
    _applyButton->SetInteractable(modified);
}

void ScheduleEditorSubmenu::RefreshSeparators()
{
    _separatorWidgetPool.ReturnAll();
    // Sending the separators to the end, idle ones included, leaves the rows together at the
    // front, so that a row's index equals its hour when the loop below starts.
    const size_t last = _container->Children().size() - 1;
    for (ScheduleSeparatorWidget* separator : _container->FindAll<ScheduleSeparatorWidget>(Which::All))
        separator->object.SetIndex(last);

    // Each separator placed pushes the later rows down by one, which `placed` makes up for. If the
    // activity changes at hours 8 and 16, the first separator goes to index 8 and the second to 16
    // + 1 = 17. Hour 0 has no hour before it, so the loop starts at 1.
    for (size_t hour = 1, placed = 0; hour < _editedSchedule.size(); ++hour)
        if (_editedSchedule[hour] != _editedSchedule[hour - 1])
            _separatorWidgetPool.Take().object.SetIndex(hour + placed++);
}
} // namespace Quendel
