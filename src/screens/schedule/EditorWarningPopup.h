#pragma once

#include "campus/schedule/ScheduleEditing.h"
#include "campus/schedule/ScheduleValidator.h"
#include "engine/objects/Pool.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class EditorWarningPopupController;
class Image;
class Text;

/// One rule that a day breaks.
class ScheduleWarningWidget : public UIComponent
{
public:
    enum class eWarningType
    {
        MinRequired,
        MaxRequired,
    };

    void SetData(eScheduleType type, eWarningType warningType, int hours);

private:
    void Describe(Fields& fields) override;

    Ref<Image> _iconBackground;
    Ref<Image> _icon;
    Ref<Text> _errorMessage;
};

/// Says why a painted day can't be applied.
class EditorWarningPopup : public MenuView<EditorWarningPopupController>
{
public:
    void SetData(const std::vector<ScheduleEntryRestrictions>& broken, const ScheduleConverter::Hours& day);

private:
    void Describe(Fields& fields) override;

    Pool<ScheduleWarningWidget> _widgetPool;
};

class EditorWarningPopupController : public MenuController<EditorWarningPopup>
{
public:
    /// The day tells which end of each rule it has passed.
    void Show(const std::vector<ScheduleEntryRestrictions>& broken, const ScheduleConverter::Hours& day)
    {
        View().SetData(broken, day);
        ShowMenu();
    }
};
} // namespace Quendel
