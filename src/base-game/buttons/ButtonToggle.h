#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Toggle.h"
#include "ui/Subscriber.h"

namespace Quendel
{
class Text;

/// Makes its object a Toggle that changes its size and its colours while it is on. Its attributes `normal.…` and
/// `expanded.…` give the two looks; the parts `label`, `icon` and `nameGroup` are optional.
class ButtonToggle : public UIComponent, public Subscriber
{
public:
    Event<> onSelected;
    Event<> onDeselected;

    /// For its own switch, `interactable`, and whether it is on.
    Toggle& toggle = object.Need<Toggle>();

    /// It subscribes by itself in its first frame.
    void Initialize() { SubscribeToEvents(); }
    void Select() { toggle.SetOn(true); }
    void Deselect() { toggle.SetOn(false); }
    bool IsSelected() const { return toggle.IsOn(); }

protected:
    virtual void OnSelected();
    virtual void OnDeselected();

private:
    struct Look
    {
        vec2 size{0};
        std::string background;
        Color backgroundColor;
        Color labelColor;
    };

    void Describe(Fields& fields) override;
    void DescribeLook(Fields& fields, const std::string& name, Look& look);
    void Start() override { SubscribeToEvents(); }
    void SubscribeToOwnEvents() override;
    /// Begins a change with the colours, and plays its sound.
    Tween ChangeTo(const Look& look);

    Image& _background = object.Need<Image>();
    Ref<Text> _label;
    Ref<Image> _icon;
    Ref<CanvasGroup> _nameGroup; // shows only while it is expanded
    Look _normal;
    Look _expanded;
    std::string _soundName; // empty: none
    Tween _change;
};
} // namespace Quendel
