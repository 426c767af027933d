#pragma once

#include "engine/data/Color.h"
#include "screens/hud/SlideNotice.h"

namespace Quendel
{
class Text;

/// Tells who came, gave up and graduated this year.
class DaySummaryWidget : public SlideNotice
{
public:
    void Show();

private:
    void Describe(Fields& fields) override;
    void Refresh();

    Ref<Text> _newEnrolmentsLabel;
    Ref<Text> _newEnrolmentsValue;
    Ref<Text> _giveUpValue;
    Ref<Text> _graduatedValue;
    Ref<GameObject> _graduatedStudentsBoard;
    Color _giveUpColor;
    Color _noGiveUpColor;
};
} // namespace Quendel
