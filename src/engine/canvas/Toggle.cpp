#include "engine/canvas/Toggle.h"

namespace Quendel
{
namespace
{
const Registered<Toggle> toggle;
const Registered<ToggleGroup> toggleGroup;
} // namespace

void Toggle::Describe(Fields& fields)
{
    Selectable::Describe(fields);
    fields("on", _isOn).Optional("onMark", _onMark);
}

void Toggle::Awake()
{
    if (_onMark)
        _onMark->SetActive(_isOn);
}

void Toggle::SetOn(bool on)
{
    if (on == std::exchange(_isOn, on))
        return;
    if (auto* group = object.FindAbove<ToggleGroup>(); group && on)
        for (Toggle* other : group->object.FindAll<Toggle>(Which::All))
            if (other != this && other->object.FindAbove<ToggleGroup>() == group)
                other->SetOn(false);

    if (_onMark)
        _onMark->SetActive(on);
    onValueChanged(on);
}

void Toggle::OnPointerClick(const PointerData&)
{
    if (IsInteractable() && !(_isOn && object.FindAbove<ToggleGroup>()))
        SetOn(!_isOn);
}
} // namespace Quendel
