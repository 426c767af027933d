/*
 * Runs a press from the pointer going down to the click and the bounce back. StartClick holds the
 * scroll view still and starts the shrinking; LetGo undoes both, and OnClickDetected raises
 * onClick if the button is interactable. The repeating button clicks from Update instead, when its
 * ClickRepeater says that one is due, and its release only lets go.
 */
#include "ui/buttons/ButtonBase.h"

#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/FilteredInputModule.h"
#include "engine/canvas/ScrollView.h"
#include "engine/look/Effects.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"

#include <utility>

namespace Quendel
{
using UIAnimations::usualDuration;

const Registered<ButtonBase> buttonBase;
const Registered<ButtonRepeatable> buttonRepeatable;

void ButtonBase::Describe(Fields& fields)
{
    fields("enabledSprite", _enabledSprite)("disabledSprite", _disabledSprite)("soundName", _soundName);
    fields.Optional("onClickedFx", _onClickedFx);
}

void ButtonBase::Awake()
{
    _originalColor = _background.GetColor();
    // Without a sprite of its own for this state, the button keeps the one its image began with,
    // so that SetInteractable can return to it.
    if (_enabledSprite.empty())
        _enabledSprite = _background.Sprite();
    SetInteractable(true);
}

void ButtonBase::SetInteractable(bool interactable)
{
    _isInteractable = interactable;
    _background.SetSprite(interactable || _disabledSprite.empty() ? _enabledSprite : _disabledSprite);
}

bool ButtonBase::IsParentCanvasInteractable() const
{
    const auto* parentCanvas = object.FindAbove<CanvasGroup>();
    return !parentCanvas || parentCanvas->interactable;
}

void ButtonBase::OnPointerDown(const PointerData&)
{
    if (_isInteractable && !_isPressedDown)
        StartClick();
}

void ButtonBase::OnPointerUp(const PointerData& pointer)
{
    if (_isPressedDown)
        pointer.cancelled ? LetGo() : ReleaseClick();
}

void ButtonBase::OnDisable()
{
    // ReleaseClick is virtual: hiding a pressed plain button clicks it, while a repeating one only
    // lets go.
    if (_isPressedDown)
        ReleaseClick();
}

void ButtonBase::StartClick()
{
    _isPressedDown = true;
    _parentScroll = object.FindAbove<ScrollView>();
    if (_parentScroll)
        _parentScroll->enabled = false;
    ScaleTo(0.9f, usualDuration);
    // A quarter of the way to black: a channel of 1 becomes 0.75.
    TintTo(Color::From(glm::mix(_originalColor.Rgba(), vec4(0, 0, 0, 1), 0.25f)));
}

void ButtonBase::ReleaseClick()
{
    // The press ends before the click is told. A listener that hides the button would otherwise
    // reach OnDisable with the press still on, and click again.
    LetGo();
    OnClickDetected();
}

void ButtonBase::LetGo()
{
    _isPressedDown = false;
    if (ScrollView* scroll = std::exchange(_parentScroll, nullptr))
        scroll->enabled = true;
    ScaleTo(1, usualDuration).SetEase(Ease::OutBack);
    TintTo(_originalColor).OnComplete([this] { onClickReleased(); });
}

void ButtonBase::OnClickDetected()
{
    if (!_isInteractable)
        return;
    ShowClickAnimation();
    _timeLastClick = UI::Now(*this);
    onClick();
}

void ButtonBase::ShowClickAnimation()
{
    if (_onClickedFx)
        _onClickedFx->Play();
    UI::PlaySound(*this, _soundName);
}

Tween ButtonBase::ScaleTo(float scale, float duration)
{
    _scaling.Kill();
    return _scaling = UI::TweensOf(*this).Scale(object, vec3(scale), duration);
}

Tween ButtonBase::TintTo(Color color)
{
    _tinting.Kill();
    return _tinting = TweenColor(_background, color, usualDuration);
}

void ButtonRepeatable::Describe(Fields& fields)
{
    ButtonBase::Describe(fields);
    _repeater.Describe(fields);
    fields("clickFxMinDelay", _clickFxMinDelay);
}

void ButtonRepeatable::StartClick()
{
    ButtonBase::StartClick();
    // The press itself makes no click. The next Update does, if the start delay has passed since
    // the last click, which may belong to an earlier press.
    _timeLastClickFx = 0;
    _repeater.Begin();
}

void ButtonRepeatable::Update(float)
{
    if (!IsPressedDown())
        return;
    const bool isLockedOut = !object.Services().Get<FilteredInputModule>().IsClickable(&object); // a menu comes or goes
    if (!Interactable() || isLockedOut)
        ReleaseClick();
    else if (_isPointerInside && _repeater.TakeClick(UI::Now(*this) - _timeLastClick))
        OnClickDetected();
}

void ButtonRepeatable::ShowClickAnimation()
{
    ScaleTo(0.95f, _repeater.ClickDelay()).SetEase(Ease::Flash, 2);
    if (const double now = UI::Now(*this); now >= _timeLastClickFx + _clickFxMinDelay)
    {
        // Clicks that come faster than the minimum delay stay silent. At 0.05 s apart and a
        // minimum of 0.07, every second one sounds.
        ButtonBase::ShowClickAnimation();
        _timeLastClickFx = now;
    }
}
} // namespace Quendel
