#include "core-runtime/time/TimeService.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "ui/UIAnimations.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
namespace
{
/// What lies over the campus while no menu is open: the clock.
class TavrinMainMenu : public TavrinMenu
{
    void Describe(Fields& fields) override
    {
        TavrinMenu::Describe(fields);
        fields("clockLabel", _clockLabel)("dayBar", _dayBar);
    }

    void InitializeInternal() override { object.Services().Fill(_time); }
    // Without a sound: it makes way for a menu, which has its own.
    Tween ShowInternal() override { return UIAnimations::FadeIn(_canvasGroup, 0.22f); }
    Tween HideInternal() override { return UIAnimations::FadeOut(_canvasGroup, 0.15f); }
    void PreShow() override { ShowTime(); }

    void TickInternal(float) override
    {
        if (_time->GameTime() != _shownTime)
            ShowTime();
    }

    void ShowTime()
    {
        _shownTime = _time->GameTime();
        _clockLabel->SetText(_time->ToReadableGameTime(_shownTime));
        _dayBar->SetValue(_time->CyclePosition());
    }

    TimeService* _time = nullptr;
    Ref<Text> _clockLabel;
    Ref<Bar> _dayBar;
    int _shownTime = -1;
};

const Registered<TavrinMainMenu> tavrinMainMenu;
} // namespace
} // namespace Quendel
