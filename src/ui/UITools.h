#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/data/Color.h"
#include "engine/time/Tweens.h"

namespace Quendel
{
class Image;
}

/// What menus, buttons and widgets do all the time. Each asks for its service only when it is called, so that their
/// templates can be made, and checked, without a running game.
namespace Quendel::UI
{
/// An empty one that ends with the component.
Tween Sequence(Component& owner);
Tweens& TweensOf(Component& component);
/// The seconds played so far.
double Now(Component& component);
/// An empty name is the usual click.
void PlaySound(Component& component, std::string_view name);
/// The text of this key in the sheet "UI".
std::string Translate(Component& component, std::string_view key);
/// "1h 5s". With a limit of units the smallest are dropped. Less than 0 reads as 0.
std::string ShortTime(Component& component, double seconds, int maxTimeUnits = 4);
/// Wraps it in the tags that a Text shows in this colour.
std::string Colored(const std::string& text, Color color);

/// A picture that the tables name: from a downloaded bundle if one has it, or one that the game comes with.
void ShowPicture(Image& image, const std::string& name);

/// For a Describe: a colour as the theme writes it.
void DescribeColor(Component& component, Fields& fields, std::string_view key, Color& color);
} // namespace Quendel::UI
