/*
 * Turns pointer events into a paired start and end of a press, and into a click that sounds, plays
 * its effect and then tells its listeners. The pair hangs on _isHeld: a pointer down sets it, and
 * the release, a disabling or CancelPress clears it, whichever comes first. The repeating button
 * overrides the hooks of that pair to start and stop the clicks that Update makes. The
 * notification button leaves presses alone and keeps a counter with two looks.
 */
#include "ui/buttons/TavrinButton.h"

#include "engine/canvas/FilteredInputModule.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Text.h"
#include "engine/look/Effects.h"
#include "ui/UITools.h"

#include <utility>

namespace Quendel
{
const Registered<TavrinButton> tavrinButton;
const Registered<TavrinButtonRepeatable> tavrinButtonRepeatable;
const Registered<TavrinNotificationButton> tavrinNotificationButton;

void TavrinButton::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("customSoundName", customSoundName)("changeTextColor", _changeTextColor);
    fields.Optional("onClickedFx", _onClickedFx);
    UI::DescribeColor(*this, fields, "enabledTextColor", _enabledTextColor);
    UI::DescribeColor(*this, fields, "disabledTextColor", _disabledTextColor);
}

void TavrinButton::OnPointerDown(const PointerData& pointer)
{
    Button::OnPointerDown(pointer);
    // Cleared here and not on release, so that a cancelled press still swallows the click its
    // release may bring.
    _isPressCancelled = false;
    if (!std::exchange(_isHeld, true))
        OnClickDown();
}

void TavrinButton::OnPointerUp(const PointerData& pointer)
{
    Button::OnPointerUp(pointer);
    // Already false after CancelPress, so a press that was cancelled doesn't end a second time.
    if (std::exchange(_isHeld, false))
        OnClickUp();
}

void TavrinButton::OnDisable()
{
    Button::OnDisable();
    // Else a button that goes while held could leave onClickDown without its onClickUp.
    CancelPress();
}

void TavrinButton::CancelPress()
{
    if (!std::exchange(_isHeld, false))
        return;
    _isPressCancelled = true;
    OnClickUp();
}

void TavrinButton::OnPointerClick(const PointerData&)
{
    if (_isPressCancelled || !IsActive() || !IsInteractable())
        return;
    UI::PlaySound(*this, customSoundName); // first: a listener may destroy the button
    PlayEffect();
    onClick();
}

void TavrinButton::PlayEffect()
{
    if (_onClickedFx)
        _onClickedFx->Play();
}

void TavrinButton::OnStateChanged(State state)
{
    Button::OnStateChanged(state);
    if (_changeTextColor)
        for (Text* text : object.FindAll<Text>(Which::All))
            text->SetColor(state == State::Disabled ? _disabledTextColor : _enabledTextColor);
}

void TavrinButtonRepeatable::Describe(Fields& fields)
{
    TavrinButton::Describe(fields);
    _repeater.Describe(fields);
}

void TavrinButtonRepeatable::OnClickDown()
{
    TavrinButton::OnClickDown();
    // Checked after the listeners have run: if one has disabled the button, the press is already
    // over, and going on would stop the scroll view with no release left to free it.
    if (!IsActive() || !IsInteractable())
        return;
    _isPressedDown = true;
    _timeLastClick = UI::Now(*this);
    _repeater.Begin();
    _parentScroll = object.FindAbove<ScrollView>();
    if (_parentScroll)
        _parentScroll->enabled = false;
}

void TavrinButtonRepeatable::OnClickUp()
{
    TavrinButton::OnClickUp();
    // Emptied as it is read; a press that never began to repeat finds null here and leaves
    // scrolling alone.
    if (ScrollView* scroll = std::exchange(_parentScroll, nullptr))
        scroll->enabled = true;
    _isPressedDown = false;
}

void TavrinButtonRepeatable::Update(float)
{
    if (!_isPressedDown)
        return;
    if (!object.Services().Get<FilteredInputModule>().IsClickable(&object)) // a menu comes or goes
        return CancelPress();
    // While the button is not interactable the repeater isn't asked for a click, but the press
    // goes on.
    if (const double now = UI::Now(*this); IsInteractable() && _repeater.TakeClick(now - _timeLastClick))
    {
        _timeLastClick = now;
        onClick();
    }
}

void TavrinNotificationButton::Describe(Fields& fields)
{
    TavrinButton::Describe(fields);
    fields("notification", _notification)("notificationText", _notificationText)("buttonIcon", _buttonIcon);
    fields("withNotificationSprite", _withNotification.sprite);
    fields("withoutNotificationsSprite", _withoutNotifications.sprite);
    UI::DescribeColor(*this, fields, "buttonNotificationColor", _withNotification.buttonColor);
    UI::DescribeColor(*this, fields, "iconNotificationColor", _withNotification.iconColor);
    UI::DescribeColor(*this, fields, "buttonWithoutNotificationColor", _withoutNotifications.buttonColor);
    UI::DescribeColor(*this, fields, "iconWithoutNotificationColor", _withoutNotifications.iconColor);
}

void TavrinNotificationButton::ResetNotifications()
{
    _totalNotifications = 0;
    ShowBadge(false);
}

void TavrinNotificationButton::IncreaseNotifications()
{
    // Written before the badge shows, as a reset leaves the old number in the text.
    _notificationText->SetText(std::to_string(++_totalNotifications));
    ShowBadge(true);
}

void TavrinNotificationButton::DecreaseNotifications()
{
    _notificationText->SetText(std::to_string(--_totalNotifications));
    // From 2 to 1 the badge stays with its new number; from 1 to 0 it goes.
    if (_totalNotifications <= 0)
        ShowBadge(false);
}

void TavrinNotificationButton::ShowBadge(bool shown)
{
    const Look& look = shown ? _withNotification : _withoutNotifications;
    _notification->SetActive(shown);
    object.Get<Image>().SetColor(look.buttonColor);
    _buttonIcon->SetSprite(look.sprite);
    _buttonIcon->SetColor(look.iconColor);
}
} // namespace Quendel
