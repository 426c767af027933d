/*
 * Turns calls from UI components into calls on the services of the game that their object belongs
 * to. The functions keep no state of their own: each goes from the component to its object and
 * from there to the service. Colored alone needs no service, as it only builds text.
 */
#include "ui/UITools.h"

#include "core-runtime/assets/AssetManager.h"
#include "core-runtime/audio/Audio.h"
#include "core-runtime/audio/Sounds.h"
#include "core-runtime/formats/DurationFormat.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Theme.h"
#include "engine/platform/Localization.h"
#include "engine/time/Frames.h"

#include <algorithm>

namespace Quendel::UI
{
Tween Sequence(Component& owner)
{
    // The owner serves twice: its object leads to the tweens, and its address ties the new
    // sequence to it.
    return TweensOf(owner).Sequence(&owner);
}

Tweens& TweensOf(Component& component)
{
    return component.object.Services().Get<Tweens>();
}

double Now(Component& component)
{
    return component.object.Services().Get<Frames>().Seconds();
}

void PlaySound(Component& component, std::string_view name)
{
    component.object.Services().Get<SoundService>().PlaySound(name.empty() ? Sounds::Click : name);
}

std::string Translate(Component& component, std::string_view key)
{
    return component.object.Services().Get<Localization>().Get(key);
}

std::string ShortTime(Component& component, double seconds, int maxTimeUnits)
{
    return component.object.Services().Get<DurationFormat>().ToShortReadableTime(std::max(seconds, 0.0), maxTimeUnits);
}

std::string Colored(const std::string& text, Color color)
{
    return "<color=" + color.Hex() + ">" + text + "</color>";
}

void ShowPicture(Image& image, const std::string& name)
{
    image.SetSprite(image.object.Services().Get<AssetManager>().ProvideSprite(name));
}

void DescribeColor(Component& component, Fields& fields, std::string_view key, Color& color)
{
    const Theme& theme = component.object.Services().Get<Theme>();
    // The text goes through the theme, so an attribute can hold a colour's name that the theme
    // knows, such as leaf.
    ParseAttribute(fields, key, [&](const std::string& text) { color = theme.ParseColor(text); });
}
} // namespace Quendel::UI
