#pragma once

namespace Quendel
{
class CanvasGroup;

/// What is in the group takes no press for a moment. So nothing is bought by the second half of a double click, nor by
/// a tap that was meant for what has just been replaced. The group owns the tween.
void IgnoreDoubleClick(CanvasGroup& buttons);
} // namespace Quendel
