/*
 * Runs the life of a screen, from its set-up through showing, focus and ticks to its disposal.
 * Show and Hide build a sequence of a start callback, the derived class's animation and a finish
 * callback; those callbacks change the flags and the canvas group and raise the events. The
 * instant variants use the same Pre and Post hooks without a tween. Focus is separate from
 * visibility: the caller gives and takes it, and the subscriptions follow it.
 */
#include "ui/menus/Menu.h"

#include "engine/data/Log.h"
#include "ui/UITools.h"

namespace Quendel
{
Menu::Menu() : _canvas(object.Need<Canvas>()), _canvasGroup(object.Need<CanvasGroup>())
{
    rect.Change([](Placement& wanted) { wanted.x = wanted.y = {Distance(), Distance()}; });
}

void Menu::Describe(Fields& fields)
{
    fields.Optional("closeButton", _closeButton);
}

void Menu::Initialize()
{
    if (_isInitialized)
        return;
    InitializeInternal();
    // Read after InitializeInternal, so that a derived class which switches the object there is
    // taken into account.
    _isVisible = object.IsActive();
    _isInitialized = true;
}

void Menu::Dispose()
{
    UnSubscribeToEvents();
    DisposeInternal();
    _isInitialized = false;
}

void Menu::SubscribeToOwnEvents()
{
    if (_closeButton)
        Listen(_closeButton->onClick, this, &Menu::OnCloseButtonClicked);
}

Tween Menu::Refusal(const std::string& why)
{
    return UI::Sequence(*this).AppendCallback([this, why] { LogWarning("#UI# Element " + object.name + why); });
}

Tween Menu::Show()
{
    // Checked in the call, not when the sequence runs. A refusal is a sequence too, so callers can
    // append to it either way.
    if (_isTransitioning)
        return Refusal(" is transitioning. Show operation ignored.");
    if (_isVisible)
        return Refusal(" is already visible. Show operation ignored.");
    return UI::Sequence(*this).AppendCallback([this] { StartShowing(); }).Append(ShowInternal()).AppendCallback([this] {
        FinishShowing();
    });
}

void Menu::StartShowing()
{
    LogInfo("#UI# Trying to show element " + object.name);
    PreShow();
    // Set with the first step, not in the call to Show. UISystem keeps its own list of
    // transitions, which covers the time between.
    _isTransitioning = true;
    _canvasGroup.interactable = false;
    _canvasGroup.blocksRaycasts = true;
}

void Menu::FinishShowing()
{
    LogInfo("#UI# Element " + object.name + " finished showing.");
    // The flags are settled before PostShow and onShow, so whoever hears of it finds the menu
    // visible and at rest.
    _isVisible = true;
    _isTransitioning = false;
    _canvasGroup.interactable = true;
    _visibleElapsedTime = 0;
    PostShow();
    onShow(this);
}

Tween Menu::Hide()
{
    if (_isTransitioning)
        return Refusal(" is transitioning. Hide operation ignored.");
    if (!_isVisible)
        return Refusal(" is already hidden. Hide operation ignored.");
    return UI::Sequence(*this).AppendCallback([this] { StartHiding(); }).Append(HideInternal()).AppendCallback([this] {
        FinishHiding();
    });
}

void Menu::StartHiding()
{
    LogInfo("#UI# Trying to hide element " + object.name);
    PreHide();
    onPreHide();
    _isTransitioning = true;
    _canvasGroup.interactable = false;
}

void Menu::FinishHiding()
{
    LogInfo("#UI# Element " + object.name + " finished hidding.");
    _isVisible = false;
    _isTransitioning = false;
    _canvasGroup.interactable = true;
    _canvasGroup.blocksRaycasts = false;
    PostHide();
    onPostHide();
    onHide(this);
}

void Menu::ShowInstantly()
{
    PreShow();
    _isVisible = true;
    _isTransitioning = false;
    ShowInstantlyInternal();
    PostShow();
}

void Menu::HideInstantly()
{
    PreHide();
    onPreHide();
    _isVisible = false;
    _isTransitioning = false;
    HideInstantlyInternal();
    PostHide();
    onPostHide();
}

void Menu::GainFocus()
{
    _hasFocus = true;
    SubscribeToEvents();
    GainFocusInternal();
}

void Menu::LoseFocus()
{
    _hasFocus = false;
    UnSubscribeToEvents();
    LoseFocusInternal();
}

void Menu::Tick(float deltaTime)
{
    if (!_isVisible)
        return;
    _visibleElapsedTime += deltaTime;
    TickInternal(deltaTime);
}

void Menu::OnAndroidBackButtonClicked()
{
    // Goes through the button's event, so that its other listeners hear of it as well.
    if (_closeButton)
        _closeButton->onClick();
    else
        OnCloseButtonClicked();
}

void Menu::ChangeSortOrder(const std::string& layerName, int order)
{
    // Going from 100 to 105 gives a shift of 5, and a canvas below at 102 moves to 107.
    const int shift = order - _canvas.sortingOrder;
    _canvas.overrideSorting = true;
    _canvas.sortingLayer = layerName;
    for (Canvas* canvas : object.FindAll<Canvas>(Which::All))
        canvas->sortingOrder += shift;
}
} // namespace Quendel
