/*
 * Starts and ends the widgets that lie over the campus, and decides on each tick whether the day's
 * summary and the finished tasks may run. TickInternal adds up the time for which nothing has
 * covered the view, and passes ticks on once that is long enough. OnGameDayElapsed may come while
 * the view is covered: it calls Show on the summary, whose ticks still wait.
 */
#include "screens/hud/TavrinMainMenu.h"

#include "campus/tutorial/TavrinTutorialsHelper.h"
#include "campus/tutorial/TutorialsService.h"
#include "screens/hud/DaySummaryWidget.h"
#include "screens/hud/Panels.h"
#include "screens/welcome/WelcomeMenu.h"
#include "ui/UIAnimations.h"

namespace Quendel
{
namespace
{
const Registered<TavrinMainMenu> tavrinMainMenu;
} // namespace

void TavrinMainMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("daySummary", _daySummaryWidget)("questAchievedWidget", _questAchievedWidget);
}

void TavrinMainMenu::InitializeInternal()
{
    object.Services().Fill(_tutorials, _lessons, _welcome);
    for (BaseWidget* widget : WidgetsBelow(object))
        widget->Initialize();
}

void TavrinMainMenu::DisposeInternal()
{
    for (BaseWidget* widget : WidgetsBelow(object))
        widget->Dispose();
}

void TavrinMainMenu::TickInternal(float seconds)
{
    if (IsCovered())
    {
        // Resets the time and tells whether there was any, so onCovered fires once when the view
        // gets covered and not on every covered tick.
        if (std::exchange(_secondsInView, 0) > 0)
            onCovered();
        return;
    }
    constexpr float secondsUntilNextMenu = 0.15f; // or a lesson, which may follow the one that has closed
    _secondsInView += seconds;
    // With ticks of 0.1 s the first one returns here and the second, at 0.2 s, goes on.
    if (_secondsInView < secondsUntilNextMenu)
        return;
    _daySummaryWidget->Tick(seconds);
    _questAchievedWidget->Tick(seconds);
}

bool TavrinMainMenu::IsCovered() const
{
    return IsTransitioning() || _tutorials->IsAnythingOpen() || _lessons->IsAnyTutorialRunning() || _welcome->hasToShow;
}

// Without a sound: it makes way for a menu, which has its own.
Tween TavrinMainMenu::ShowInternal()
{
    return UIAnimations::FadeIn(_canvasGroup, 0.22f);
}

Tween TavrinMainMenu::HideInternal()
{
    return UIAnimations::FadeOut(_canvasGroup, 0.15f);
}

void TavrinMainMenu::ShowPanel(std::string_view name, bool show, float duration)
{
    FadePanel(object.FindNamed(name, Which::All)->Need<CanvasGroup>(), show, duration);
}

void TavrinMainMenu::OnGameDayElapsed(int)
{
    _daySummaryWidget->Show();
}
} // namespace Quendel
