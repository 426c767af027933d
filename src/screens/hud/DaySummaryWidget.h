#pragma once

#include "engine/data/Color.h"
#include "screens/hud/SlideNotice.h"

namespace Quendel
{
class Text;

/// Tells who came, gave up and graduated this year. It slides in with the next tick, and counts the time that it was
/// read by its ticks.
class DaySummaryWidget : public SlideNotice
{
public:
    void Show();

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void TickInternal(float seconds) override;
    void GiveWay();
    void Refresh();

    Ref<Text> _newEnrolmentsLabel;
    Ref<Text> _newEnrolmentsValue;
    Ref<Text> _giveUpValue;
    Ref<Text> _graduatedValue;
    Ref<GameObject> _graduatedStudentsBoard;
    Color _giveUpColor;
    Color _noGiveUpColor;

    bool _isNew = false;
    float _secondsLeft = 0;
};
} // namespace Quendel
