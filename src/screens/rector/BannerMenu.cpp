/*
 * Lets the player choose a name, a crest and a shield, and sends them to the player info service.
 * The selection widgets hold the choices; Refresh redraws the pictures from them and enables the
 * accept button by the name's length. Accepting opens the loading popup and then saves, and the
 * success or fail event closes that popup before the menu hides or an error shows. The error code
 * is kept until focus returns, when OnPopupClosed decides whether the menu closes too.
 */
#include "screens/rector/BannerMenu.h"

#include "campus/profile/PlayerInfo.h"
#include "engine/data/Letters.h"
#include "screens/rector/BannerSprites.h"
#include "server-client/ErrorCodes.h"
#include "ui/UITools.h"
#include "ui/popups/BinaryChoicePopup.h"
#include "ui/popups/LoadingPopup.h"
#include "ui/widgets/BannerNameSelectionWidget.h"
#include "ui/widgets/PaginationScroll.h"

namespace Quendel
{
namespace
{
const Registered<BannerMenu> bannerMenu;

// Both ends are allowed, in UTF-16 units: 4 plain letters are too few, 5 to 12 pass, and a
// character beyond the basic plane counts as 2.
constexpr int shortestName = 5, longestName = 12;

/// The keys of a title and a text.
std::pair<const char*, const char*> WordsFor(int errorCode)
{
    if (errorCode == ErrorCodes::UserAlreadyHasNick)
        return {"UI_ERROR_EXISTING_NAME_TITLE", "UI_ERROR_EXISTING_NAME"};
    if (errorCode == ErrorCodes::UsedOrInvalidNick)
        return {"UI_ERROR_INVALID_NAME_TITLE", "UI_ERROR_INVALID_NAME"};
    // Codes without words of their own fall back to the connection error.
    return {"UI_CONNECTION_ERROR_TITLE", "UI_CONNECTION_ERROR"};
}
} // namespace

void BannerMenu::Describe(Fields& fields)
{
    IdentityMenu::Describe(fields);
    fields("shieldImage", _shieldImage)("crestImage", _crestImage);
    fields("nameSelection", _nameSelection)("crestSelection", _crestSelection)("shieldSelection", _shieldSelection);
}

void BannerMenu::InitializeInternal()
{
    _nameSelection->Initialize();
    _crestSelection->Initialize();
    _shieldSelection->Initialize();
}

void BannerMenu::DisposeInternal()
{
    _nameSelection->Dispose();
    _crestSelection->Dispose();
    _shieldSelection->Dispose();
}

void BannerMenu::SubscribeToEventsInternal()
{
    // The event's argument is ignored whatever its type, as Refresh reads the widgets.
    const auto refresh = [this](auto&&) { Refresh(); };
    Listen(_nameSelection->onNameTyped, refresh);
    Listen(_crestSelection->onSelected, refresh);
    Listen(_shieldSelection->onSelected, refresh);
    Listen(_acceptButton->onClick, &Controller(), &BannerMenuController::OnAcceptButtonClicked);
}

void BannerMenu::GainFocusInternal()
{
    // Without a stored error the code is 0, so a first gain of focus closes nothing.
    Controller().OnPopupClosed();
    _nameSelection->Focus();
}

void BannerMenu::SetData(int crestsCount, int shieldsCount)
{
    _crestSelection->SetData(crestsCount, BannerSprites::crests);
    _shieldSelection->SetData(shieldsCount, BannerSprites::shields);
    // The pictures depend on the selected indexes, so the pickers get their data first.
    Refresh();
}

void BannerMenu::RefreshPickers()
{
    _crestSelection->Refresh();
    _shieldSelection->Refresh();
}

void BannerMenu::Refresh()
{
    UI::ShowPicture(*_crestImage, BannerSprites::Crest(SelectedCrestIndex()));
    UI::ShowPicture(*_shieldImage, BannerSprites::Shield(SelectedShieldIndex()));
    const int length = CountUtf16Units(SelectedName());
    _acceptButton->SetInteractable(length >= shortestName && length <= longestName);
}

const std::string& BannerMenu::SelectedName() const
{
    return _nameSelection->CampusName();
}

int BannerMenu::SelectedCrestIndex() const
{
    return _crestSelection->SelectedIndex();
}

int BannerMenu::SelectedShieldIndex() const
{
    return _shieldSelection->SelectedIndex();
}

void BannerMenuController::Inject(Container& container)
{
    container.Fill(_playerInfoService, _loading, _popup);
}

void BannerMenuController::SubscribeToEventsInternal()
{
    Listen(_playerInfoService->onSavePlayerSuccess, this, &BannerMenuController::OnBannerSetupSuccess);
    Listen(_playerInfoService->onSavePlayerFail, this, &BannerMenuController::OnBannerSetupFail);
}

void BannerMenuController::Show()
{
    View().SetData(_playerInfoService->TotalCrestsCount(), _playerInfoService->TotalShieldsCount());
    ShowMenu();
}

void BannerMenuController::OnAcceptButtonClicked()
{
    // The save starts in the callback of the loading popup, so its answer finds a popup to close.
    _loading->Show([this] { BannerSetup(); });
}

void BannerMenuController::BannerSetup()
{
    // The shield goes before the crest here, the reverse of SetData. Both are ints, so a swap
    // would compile unnoticed.
    _playerInfoService->SetPlayerInfo(View().SelectedName(), View().SelectedShieldIndex(), View().SelectedCrestIndex());
}

void BannerMenuController::OnBannerSetupSuccess()
{
    _loading->Close([this] { HideMenu(); });
}

void BannerMenuController::OnBannerSetupFail(int errorCode)
{
    _loading->Close([this, errorCode] { OnLoadingPopupClosed(errorCode); });
}

void BannerMenuController::OnLoadingPopupClosed(int errorCode)
{
    // Stored before the popup shows, because it is read when the menu gets the focus back.
    _lastErrorCode = errorCode;
    const auto [title, message] = WordsFor(errorCode);
    _popup->Show({
        .title = UI::Translate(View(), title),
        .message = UI::Translate(View(), message),
        .buttonText = UI::Translate(View(), "UI_RETURN"),
        .opensByItself = true,
    });
}

void BannerMenuController::OnPopupClosed()
{
    // The exchange clears the code, so a later gain of focus can't act on an old error.
    if (std::exchange(_lastErrorCode, 0) == ErrorCodes::UserAlreadyHasNick)
        HideMenu();
}
} // namespace Quendel
