#pragma once

#include "engine/canvas/Button.h"

namespace Quendel
{
class Image;

/// A switch that sounds; the template `Switch` is one. Its knob slides between two anchors, which are its siblings.
class ToggleButton : public Button
{
public:
    /// With the new state, after Toggle.
    Event<bool> onValueChanged;

    bool IsOn() const { return _isOn; }
    void Toggle();
    /// Tells nobody.
    void UpdateSwitch(bool isOn, bool immediateSwitch);

    void OnPointerClick(const PointerData& pointer) override;

private:
    void Describe(Fields& fields) override;
    void OnEnable() override;

    Ref<Image> _backgroundOff;
    Ref<RectTransform> _switchTransform;
    Ref<RectTransform> _switchOnTransform;
    Ref<RectTransform> _switchOffTransform;
    float _animationDuration = 0.2f;
    std::string _soundOnName;
    std::string _soundOffName;
    bool _isOn = true;
    Tween _motion;
};
} // namespace Quendel
