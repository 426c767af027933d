#include "screens/hud/TavrinMainMenu.h"

#include "screens/hud/DaySummaryWidget.h"
#include "screens/hud/Panels.h"
#include "ui/UIAnimations.h"

namespace Quendel
{
namespace
{
const Registered<TavrinMainMenu> tavrinMainMenu;

constexpr std::array panelParts{"schedulePanel", "topRightPanel", "profitsPanel", "boosterPanel", "bottomLeftPanel",
    "bottomRightPanel", "settingsPanel", "questsPanel", "shopButtonsPanel"};
} // namespace

void TavrinMainMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("daySummary", _daySummaryWidget);
    for (size_t panel = 0; panel < _panels.size(); ++panel)
        fields(panelParts[panel], _panels[panel]);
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

void TavrinMainMenu::ShowPanel(HudPanel panel, bool show, float duration)
{
    FadePanel(*_panels[static_cast<size_t>(panel)], show, duration);
}

void TavrinMainMenu::OnGameDayElapsed(int)
{
    _daySummaryWidget->Show();
}
} // namespace Quendel
