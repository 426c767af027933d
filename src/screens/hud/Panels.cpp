/*
 * Helpers that fade a panel and collect the widgets beneath an object.
 */
#include "screens/hud/Panels.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasTweens.h"
#include "ui/UITools.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
void FadePanel(CanvasGroup& panel, bool show, float duration)
{
    // An earlier fade would go on changing the alpha that is set below.
    UI::TweensOf(panel).Kill(&panel);
    if (duration == 0)
        panel.alpha = show ? 1 : 0;
    else
        TweenAlpha(panel, show ? 1 : 0, duration);
}

std::vector<BaseWidget*> WidgetsBelow(GameObject& owner)
{
    std::vector<BaseWidget*> widgets = owner.FindAll<BaseWidget>(Which::All);
    // The owner may carry a widget itself, and that one isn't below it.
    std::erase_if(widgets, [&](const BaseWidget* widget) { return &widget->object == &owner; });
    return widgets;
}
} // namespace Quendel
