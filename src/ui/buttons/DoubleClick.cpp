#include "ui/buttons/DoubleClick.h"

#include "engine/canvas/Canvas.h"
#include "ui/UITools.h"

namespace Quendel
{
/// The slowest that desktops take for one.
constexpr float doubleClickSeconds = 0.5f;

void IgnoreDoubleClick(CanvasGroup& buttons)
{
    buttons.blocksRaycasts = false;
    Tweens& tweens = UI::TweensOf(buttons);
    tweens.Kill(&buttons);
    tweens.After(&buttons, doubleClickSeconds, [&buttons] { buttons.blocksRaycasts = true; });
}
} // namespace Quendel
