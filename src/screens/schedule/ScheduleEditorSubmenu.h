#pragma once

#include "campus/schedule/ScheduleEditing.h"
#include "engine/canvas/Canvas.h"
#include "engine/objects/Pool.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
class Button;
class EditorInfoWidget;
class Image;
class ScheduleToggleType;
class Text;

/// One hour of the editor. It stands on a button.
class ScheduleEditorWidget : public UIComponent
{
public:
    void SetWidget(int hour, eScheduleType type);

private:
    void Describe(Fields& fields) override;

    Ref<Text> _hourText;
    Ref<Text> _titleText;
    Ref<Image> _icon;
    Ref<Image> _leftBackground;
    Ref<Image> _background;
};

/// Between two hours of different activities.
class ScheduleSeparatorWidget : public UIComponent
{};

/// Where the player picks an activity and taps the hours that it should fill. It stores nothing.
class ScheduleEditorSubmenu : public BaseWidget
{
public:
    /// Like a menu it has a canvas, so that a double click on it doesn't reach what it covers.
    ScheduleEditorSubmenu() { object.Need<Canvas>(); }

    Event<> onCancel;
    Event<> onRestore;
    Event<> onApply;

    void Open(const ScheduleConverter::Hours& hours);
    void Close();
    bool IsOpen() const { return object.IsSetActive(); }

    const ScheduleConverter::Hours& EditedSchedule() const { return _editedSchedule; }
    /// An hour was tapped since it opened, if only with the activity that it had.
    bool ScheduleModified() const { return _scheduleModified; }

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override { Close(); }
    void SubscribeToEventsInternal() override;

    void OnScheduleEditorWidgetClicked(ScheduleEditorWidget& row, size_t hour);
    void SetModified(bool modified);
    void RefreshSeparators();

    Ref<EditorInfoWidget> _editorInfoWidget;
    Ref<GameObject> _container; // of the rows, and the separators between them
    std::vector<Ref<ScheduleToggleType>> _toggles;
    Ref<Button> _backgroundButton;
    Ref<Button> _infoButton;
    Ref<Button> _restoreButton;
    Ref<Button> _cancelButton;
    Ref<Button> _applyButton;

    Pool<ScheduleEditorWidget> _scheduleWidgetPool;
    Pool<ScheduleSeparatorWidget> _separatorWidgetPool;
    ScheduleConverter::Hours _editedSchedule{};
    bool _scheduleModified = false;
};
} // namespace Quendel
