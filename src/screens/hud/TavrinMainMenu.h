#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class BaseWidget;
class DaySummaryWidget;
class TavrinTutorialsHelper;
class TutorialsService;
class WelcomeMenuController;

/// What lies over the campus while no menu hides it. Each of its values, notices and buttons is a widget that listens
/// for itself; it starts and ends them all. The day's summary and the finished tasks are only ticked while nothing is
/// open and no lesson runs, so that they can be read and stand in nobody's way.
class TavrinMainMenu : public TavrinMenu
{
public:
    /// Something has opened, or a lesson has begun. What was telling something goes at once, and tells it again whole.
    Event<> onCovered;

    /// The part of this name, such as "QuestsPanel". One that is faded out still takes taps.
    void ShowPanel(std::string_view name, bool show, float duration);

    /// The day's summary takes its figures, so this comes before they start anew.
    void OnGameDayElapsed(int unifiedTime) override;

private:
    void Describe(Fields& fields) override;
    void Install(Container& container) override { container.BindInstance(*this); }
    void InitializeInternal() override;
    void DisposeInternal() override;
    void TickInternal(float seconds) override;
    Tween ShowInternal() override;
    Tween HideInternal() override;

    bool IsCovered() const;

    Ref<DaySummaryWidget> _daySummaryWidget;
    Ref<BaseWidget> _questAchievedWidget;
    TavrinTutorialsHelper* _tutorials = nullptr;
    TutorialsService* _lessons = nullptr;
    WelcomeMenuController* _welcome = nullptr;
    float _secondsInView = 0;
};
} // namespace Quendel
