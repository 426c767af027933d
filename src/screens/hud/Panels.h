#pragma once

#include <vector>

namespace Quendel
{
class BaseWidget;
class CanvasGroup;
class GameObject;

// What the header and the main menu share.

/// Changes only its alpha; at once if the duration is 0.
void FadePanel(CanvasGroup& panel, bool show, float duration);
/// All below it, shown or not.
std::vector<BaseWidget*> WidgetsBelow(GameObject& owner);
} // namespace Quendel
