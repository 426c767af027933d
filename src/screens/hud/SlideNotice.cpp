#include "screens/hud/SlideNotice.h"

#include "ui/UIAnimations.h"
#include "ui/UITools.h"

namespace Quendel
{
void SlideNotice::Slide(float secondsOnScreen)
{
    _slideSequence.Complete();
    const float out = -rect.Size().x;
    _slideSequence = UI::Sequence(*this)
                         .Append(UIAnimations::AppearHorizontal(_canvasGroup, out, 0))
                         .AppendInterval(secondsOnScreen)
                         .Append(UIAnimations::DisappearHorizontal(_canvasGroup, 0, out));
}
} // namespace Quendel
