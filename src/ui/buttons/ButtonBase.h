#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/PointerHandlers.h"
#include "engine/objects/Event.h"
#include "engine/time/Tweens.h"
#include "ui/buttons/ClickRepeater.h"

namespace Quendel
{
class Particles;
class ScrollView;

/// The framework's plain button, which shrinks and darkens its object's image while it is pressed and clicks wherever
/// it is let go. Its scroll view stands still meanwhile. The campus's screens use TavrinButton.
class ButtonBase : public UIComponent, public IPressHandler, public IHoverHandler
{
public:
    Event<> onClick;
    /// When it has bounced back.
    Event<> onClickReleased;

    bool Interactable() const { return _isInteractable; }
    void SetInteractable(bool interactable);
    bool IsParentCanvasInteractable() const;
    bool IsPressedDown() const { return _isPressedDown; }

    void OnPointerDown(const PointerData& pointer) override;
    void OnPointerUp(const PointerData& pointer) override;
    void OnPointerEnter(const PointerData&) override { _isPointerInside = true; }
    void OnPointerExit(const PointerData&) override { _isPointerInside = false; }

protected:
    void Describe(Fields& fields) override;

    virtual void StartClick();
    virtual void ReleaseClick();
    /// Ends the press without a click.
    void LetGo();
    virtual void OnClickDetected();
    virtual void ShowClickAnimation();
    /// Ends the scaling before it.
    Tween ScaleTo(float scale, float duration);

    bool _isPointerInside = false;
    double _timeLastClick = -1e9;

private:
    void Awake() override;
    void OnDisable() override;
    Tween TintTo(Color color);

    Image& _background = object.Need<Image>();
    std::string _enabledSprite;
    std::string _disabledSprite;
    Ref<Particles> _onClickedFx;
    std::string _soundName; // empty: the usual click

    bool _isInteractable = true;
    bool _isPressedDown = false;
    Color _originalColor;
    Ref<ScrollView> _parentScroll;
    Tween _scaling;
    Tween _tinting;
};

/// Clicks at the press, and again and again while the pointer stays down in it. Letting go is no click.
class ButtonRepeatable : public ButtonBase
{
public:
    int ClicksCount() const { return _repeater.ClicksCount(); }

private:
    void Describe(Fields& fields) override;
    void Update(float seconds) override;
    void StartClick() override;
    void ReleaseClick() override { LetGo(); }
    void ShowClickAnimation() override;

    ClickRepeater _repeater;
    float _clickFxMinDelay = 0.07f; // between two sounds
    double _timeLastClickFx = 0;
};
} // namespace Quendel
