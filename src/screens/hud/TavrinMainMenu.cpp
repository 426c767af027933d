#include "screens/hud/TavrinMainMenu.h"

#include "screens/hud/DaySummaryWidget.h"
#include "screens/hud/Panels.h"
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
    fields("daySummary", _daySummaryWidget);
}

void TavrinMainMenu::InitializeInternal()
{
    for (BaseWidget* widget : WidgetsBelow(object))
        widget->Initialize();
}

void TavrinMainMenu::DisposeInternal()
{
    for (BaseWidget* widget : WidgetsBelow(object))
        widget->Dispose();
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
