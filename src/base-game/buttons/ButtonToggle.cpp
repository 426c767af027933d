/*
 * Animates a toggle between its two looks. A change of the toggle's value runs OnSelected or
 * OnDeselected, and both let ChangeTo start the colours in _change before they insert size, sprite
 * and name at their own times. ChangeTo kills the change still under way, so two opposite changes
 * don't drive the same graphics together. The events are raised once the tweens are set up, not
 * when they end.
 */
#include "base-game/buttons/ButtonToggle.h"

#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/Text.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<ButtonToggle> buttonToggle;

constexpr float duration = UIAnimations::usualDuration;
} // namespace

void ButtonToggle::Describe(Fields& fields)
{
    fields.Optional("label", _label).Optional("icon", _icon).Optional("nameGroup", _nameGroup)("soundName", _soundName);
    DescribeLook(fields, "normal", _normal);
    DescribeLook(fields, "expanded", _expanded);
}

void ButtonToggle::DescribeLook(Fields& fields, const std::string& name, Look& look)
{
    fields(name + ".size", look.size)(name + ".background", look.background);
    UI::DescribeColor(*this, fields, name + ".backgroundColor", look.backgroundColor);
    UI::DescribeColor(*this, fields, name + ".labelColor", look.labelColor);
}

void ButtonToggle::SubscribeToOwnEvents()
{
    Listen(toggle.onValueChanged, [this](bool isOn) { isOn ? OnSelected() : OnDeselected(); });
}

Tween ButtonToggle::ChangeTo(const Look& look)
{
    if (!_soundName.empty())
        UI::PlaySound(*this, _soundName);
    _change.Kill();
    _change = UI::Sequence(*this).Append(TweenColor(_background, look.backgroundColor, duration));
    // Both parts are optional and may be null here; those present change colour beside the
    // background.
    for (Graphic* ink : std::initializer_list<Graphic*>{_label, _icon})
        if (ink)
            _change.Join(TweenColor(*ink, look.labelColor, duration));
    return _change;
}

void ButtonToggle::OnSelected()
{
    const Tween change = ChangeTo(_expanded).Insert(0, TweenSize(rect, _expanded.size, duration));
    change.InsertCallback(0, [this] { _background.SetSprite(_expanded.background); });
    // The name fades in over the last quarter, when the button is nearly wide enough for it.
    if (_nameGroup)
        change.Insert(0.75f * duration, TweenAlpha(*_nameGroup, 1, 0.25f * duration));
    onSelected();
}

void ButtonToggle::OnDeselected()
{
    // Starts at 0.1 and lasts 0.9 of the duration, so the size ends together with the colours.
    const Tween change = ChangeTo(_normal).Insert(0.1f * duration, TweenSize(rect, _normal.size, 0.9f * duration));
    // The expanded background stays until the button has almost shrunk; on the way up the sprite
    // is swapped at the start.
    change.InsertCallback(0.9f * duration, [this] { _background.SetSprite(_normal.background); });
    if (_nameGroup)
        change.Insert(0, TweenAlpha(*_nameGroup, 0, 0.25f * duration));
    onDeselected();
}
} // namespace Quendel
