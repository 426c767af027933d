/*
 * Keeps an on or off state and moves a knob and a background to match it. A click sounds, tells
 * onClick and then flips the state through Toggle, which tells onValueChanged last; UpdateSwitch
 * changes the state without telling.
 */
#include "ui/buttons/ToggleButton.h"

#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/Image.h"
#include "ui/UITools.h"

namespace Quendel
{
const Registered<ToggleButton> toggleButton;

void ToggleButton::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("backgroundOff", _backgroundOff)("switchTransform", _switchTransform);
    fields("switchOnTransform", _switchOnTransform)("switchOffTransform", _switchOffTransform);
    fields("animationDuration", _animationDuration)("on", _isOn);
    fields("soundOnName", _soundOnName)("soundOffName", _soundOffName);
}

void ToggleButton::OnEnable()
{
    Button::OnEnable();
    UpdateSwitch(_isOn, true);
}

void ToggleButton::OnPointerClick(const PointerData&)
{
    if (!IsActive() || !IsInteractable())
        return;
    // The sound is that of the state to come, as the flip happens below.
    UI::PlaySound(*this, _isOn ? _soundOffName : _soundOnName);
    // A listener may destroy the button; the reference then tests false, and Toggle isn't called
    // on a dead object.
    const Ref<ToggleButton> self = this;
    onClick();
    if (self)
        Toggle();
}

void ToggleButton::Toggle()
{
    UpdateSwitch(!_isOn, false);
    onValueChanged(_isOn);
}

void ToggleButton::UpdateSwitch(bool isOn, bool immediateSwitch)
{
    _isOn = isOn;
    // Else a quick second flip would have two motions pulling the same knob.
    _motion.Kill();
    const vec2 anchor = (isOn ? _switchOnTransform : _switchOffTransform)->LocalPosition();
    _motion = UI::Sequence(*this)
                  .Append(TweenAlpha(*_backgroundOff, isOn ? 0 : 1, _animationDuration))
                  .Join(TweenLocalPosition(*_switchTransform, anchor, _animationDuration).SetEase(Ease::InOutCubic));
    if (immediateSwitch)
        _motion.Complete();
}
} // namespace Quendel
