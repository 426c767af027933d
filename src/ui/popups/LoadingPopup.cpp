#include "ui/popups/LoadingPopup.h"

#include "engine/canvas/Text.h"
#include "ui/UITools.h"

#include <utility>

namespace Quendel
{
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

void LoadingPopup::GainFocusInternal()
{
    Controller().CloseIfWanted();
}

Tween LoadingPopupController::Show(
    std::function<void()> onOpen, const std::string& title, const std::string& description)
{
    View().SetData(title, description);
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
    if (View().HasFocus() && uiSystem->TopMostMenu() == &View() && std::exchange(_wantsToClose, false))
        HideMenu().OnComplete(std::exchange(_onClosed, nullptr));
}
} // namespace Quendel
