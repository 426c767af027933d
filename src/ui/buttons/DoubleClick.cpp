/*
 * Shuts a group to raycasts and opens it again after a delay.
 */
#include "ui/buttons/DoubleClick.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/FilteredInputModule.h"
#include "ui/UITools.h"

namespace Quendel
{
void IgnoreDoubleClick(CanvasGroup& buttons)
{
    buttons.blocksRaycasts = false;
    Tweens& tweens = UI::TweensOf(buttons);
    // Otherwise the timer of an earlier call would open the group too soon.
    tweens.Kill(&buttons);
    tweens.After(&buttons, FilteredInputModule::slowestDoubleClick, [&buttons] { buttons.blocksRaycasts = true; });
}
} // namespace Quendel
