#pragma once

#include "screens/rector/IdentityMenu.h"

namespace Quendel
{
class BannerMenuController;
class BannerNameSelectionWidget;
class BinaryChoicePopupController;
class Image;
class LoadingPopupController;
class PaginationScrollSelectionWidget;
class PlayerInfoService;

/// Where the player names the campus, and picks its crest and shield. It closes only when the campus has a name.
class BannerMenu : public IdentityMenu<BannerMenuController>
{
public:
    void SetData(int crestsCount, int shieldsCount);

    const std::string& SelectedName() const;
    // From 0.
    int SelectedCrestIndex() const;
    int SelectedShieldIndex() const;

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void SubscribeToEventsInternal() override;
    void OnCloseButtonClicked() override {}
    void GainFocusInternal() override;
    void RefreshPickers() override;
    void Refresh();

    Ref<Image> _shieldImage;
    Ref<Image> _crestImage;
    Ref<BannerNameSelectionWidget> _nameSelection;
    Ref<PaginationScrollSelectionWidget> _crestSelection;
    Ref<PaginationScrollSelectionWidget> _shieldSelection;
};

class BannerMenuController : public MenuController<BannerMenu>
{
public:
    void Show();
    /// Asks the server, behind the waiting popup.
    void OnAcceptButtonClicked();
    /// In whatever way. A campus that has its name already can't get another, so then the menu closes too.
    void OnPopupClosed();

private:
    void Inject(Container& container) override;
    void SubscribeToEventsInternal() override;

    void BannerSetup();
    void OnBannerSetupSuccess();
    void OnBannerSetupFail(int errorCode);
    void OnLoadingPopupClosed(int errorCode);

    PlayerInfoService* _playerInfoService = nullptr;
    LoadingPopupController* _loading = nullptr;
    BinaryChoicePopupController* _popup = nullptr;
    int _lastErrorCode = 0; // while its popup is open
};
} // namespace Quendel
