#include "engine/canvas/Toggle.h"

#include "engine/canvas/drawing/Painter.h"

namespace Quendel
{
namespace
{
const Registered<Toggle> toggle;
const Registered<ToggleGroup> toggleGroup;

const vec2 switchSize(136, 76);
constexpr float aroundKnob = 8;
} // namespace

void Toggle::Describe(Fields& fields)
{
    Selectable::Describe(fields);
    fields("on", _isOn).Optional("onMark", _onMark);
}

void Toggle::Awake()
{
    _isSwitch = object.Children().empty();
    _knob = _isOn ? 1 : 0;
    if (_onMark)
        _onMark->SetActive(_isOn);
}

void Toggle::SetOn(bool on)
{
    Switch(on, true);
}

void Toggle::SetOnWithoutNotify(bool on)
{
    Switch(on, false);
}

void Toggle::Switch(bool on, bool notify)
{
    if (on == std::exchange(_isOn, on))
        return;
    if (auto* group = object.FindAbove<ToggleGroup>(); group && on)
        for (Toggle* other : group->object.FindAll<Toggle>(Which::All))
            if (other != this && other->object.FindAbove<ToggleGroup>() == group)
                other->Switch(false, notify);

    _motion.Kill();
    _motion = object.Services().Get<Tweens>().Between(
        this, _knob, on ? 1.0f : 0.0f, theme.motions.Get("fade").seconds, [this](float knob) { _knob = knob; });
    if (!IsActive())
        _motion.Complete();
    if (_onMark)
        _onMark->SetActive(on);
    if (notify)
        onValueChanged(on);
}

void Toggle::OnPointerClick(const PointerData&)
{
    const auto* group = object.FindAbove<ToggleGroup>();
    const bool mustStayOn = _isOn && group && !group->allowSwitchOff;
    if (IsInteractable() && !mustStayOn)
        SetOn(!_isOn);
}

vec2 Toggle::Measure(float)
{
    return _isSwitch ? switchSize : vec2(0);
}

void Toggle::Paint(Painter& painter)
{
    if (!_isSwitch)
        return;
    const vec2 corner = (painter.Size() - switchSize) / 2.0f;
    const vec4 off = theme.ParseColor("inkFaint/56").Rgba();
    const vec4 on = theme.ParseColor(Interactable() ? "leaf" : "inkFaint").Rgba();
    painter.Box({Color::From(glm::mix(off, on, _knob)), unlimited}, corner, switchSize);

    const vec2 knob = corner + aroundKnob + vec2(_knob * (switchSize.x - switchSize.y), 0);
    painter.Box({theme.ParseColor(CurrentState() == State::Highlighted ? "skySoft" : "paper"), unlimited}, knob,
        vec2(switchSize.y - 2 * aroundKnob));
}
} // namespace Quendel
