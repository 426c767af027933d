/*
 * Blocks input at once while something is awaited, but stays transparent until the wait has grown
 * long. Showing resets the clock, ticking advances it and fades the popup in, and a wish to close
 * is kept until the popup is on top with the focus.
 */
#include "ui/popups/LoadingPopup.h"

#include "engine/canvas/Canvases.h"
#include "engine/canvas/Text.h"
#include "ui/TavrinSounds.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"

#include <utility>

namespace Quendel
{
namespace
{
constexpr float secondsUnseen = 0.5f;
} // namespace

const Registered<LoadingPopup> loadingPopup;

void LoadingPopup::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("title", _title)("description", _description);
}

void LoadingPopup::SetData(const std::string& title, const std::string& description)
{
    _title->SetText(title.empty() ? UI::Translate(*this, "UI_LOADING") : title);
    _description->SetText(description.empty() ? UI::Translate(*this, "UI_WAITING_SERVER_TITLE") : description);
}

/// It keeps taps off what lies below from the start.
Tween LoadingPopup::ShowInternal()
{
    ShowInstantlyInternal();
    _canvasGroup.alpha = 0;
    _isSeen = false;
    _secondsWaited = 0;
    return UI::Sequence(*this);
}

void LoadingPopup::TickInternal(float deltaTime)
{
    const GameObject* front = object.Services().Get<Canvases>().Raycast(rect.WorldPosition());
    const bool isCovered = !front || !front->IsBelow(object); // by a store's question: it is the player who takes long
    // Time counts only while unseen and uncovered, as the sum comes last in the condition. Ticks
    // of 0.2 add up to 0.2, 0.4 and 0.6, so the third one shows the popup.
    if (_isSeen || isCovered || (_secondsWaited += deltaTime) < secondsUnseen)
        return;
    _isSeen = true;
    UI::PlaySound(*this, TavrinSounds::POPUP_APPEAR);
    _appearing = UIAnimations::FadeIn(_canvasGroup);
}

Tween LoadingPopup::HideInternal()
{
    // Ends a fade that is still running, so that it doesn't work against the hide on the same
    // alpha.
    _appearing.Complete();
    return _isSeen ? TavrinMenu::HideInternal() : UI::Sequence(*this);
}

void LoadingPopup::GainFocusInternal()
{
    Controller().CloseIfWanted();
}

Tween LoadingPopupController::Show(
    std::function<void()> onOpen, const std::string& title, const std::string& description)
{
    View().SetData(title, description);
    // If it is already up, the new `onOpen` is dropped and only the texts change.
    const bool isUp = uiSystem->IsOnStack(View()) || View().IsVisible();
    return isUp ? ShowMenu() : ShowMenu().OnComplete(std::move(onOpen));
}

void LoadingPopupController::Close(std::function<void()> onClosed)
{
    _wantsToClose = true;
    _onClosed = std::move(onClosed);
    CloseIfWanted();
}

void LoadingPopupController::CloseIfWanted()
{
    // The exchange comes last, so the wish survives a failed check and is tried again when the
    // focus returns.
    if (View().HasFocus() && uiSystem->TopMostMenu() == &View() && std::exchange(_wantsToClose, false))
        HideMenu().OnComplete(std::exchange(_onClosed, nullptr));
}
} // namespace Quendel
