#pragma once

namespace Quendel
{
class CanvasGroup;

/// What is in the group takes no press for a moment, so that the second half of a double click on a button there buys
/// nothing. The group owns the tween.
void IgnoreDoubleClick(CanvasGroup& buttons);
} // namespace Quendel
