#pragma once

#include "campus/schedule/ScheduleEditing.h"
#include "engine/canvas/RectTransform.h"
#include "engine/objects/Pool.h"

namespace Quendel
{
class Image;
class Text;

/// One block of a day.
class ScheduleTabWidget : public UIComponent
{
public:
    void SetData(eScheduleType type, float sizeY);

private:
    void Describe(Fields& fields) override;

    Ref<Text> _typeText;
    Ref<Image> _icon;
};

/// A day: its hours in a column, and beside them a block for each activity. The blocks' gap is half that of the hours.
class ScheduleSubmenu : public UIComponent
{
public:
    void Initialize();
    void SetData(const ScheduleConverter::Windows& windows);
    /// A line across the day that is on.
    void ShowNow(int unifiedTime);

private:
    void Describe(Fields& fields) override;
    float GetSize(ScheduleTime window) const;

    Ref<RectTransform> _hourColumn;
    Pool<ScheduleTabWidget> _pool;
    Ref<RectTransform> _nowLine;
    Ref<Text> _nowLabel;
    float _verticalLayoutOffset = 0; // between two hours
    float _slotSizeY = 0; // of one
};
} // namespace Quendel
