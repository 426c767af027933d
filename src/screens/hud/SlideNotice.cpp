/*
 * Slides a notice between its place at zero and one full width to the left of it.
 */
#include "screens/hud/SlideNotice.h"

#include "ui/UIAnimations.h"

namespace Quendel
{
void SlideNotice::SlideIn()
{
    _slide.Complete();
    _slide = UIAnimations::AppearHorizontal(_canvasGroup, -rect.Size().x, 0);
}

void SlideNotice::SlideOut()
{
    _slide.Complete();
    _slide = UIAnimations::DisappearHorizontal(_canvasGroup, 0, -rect.Size().x);
}
} // namespace Quendel
