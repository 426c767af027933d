#pragma once

#include "engine/objects/Service.h"
#include "engine/time/Tweens.h"

// What the build menu and the zone menu share.

namespace Quendel
{
class BuildersService;
class CameraService;
class CurrencyService;
class GemsPurchasePopupController;
class Menu;
class SaveService;
class SoundService;
class TavrinTutorialsHelper;
class TavrinZoneController;
class TavrinZoneView;
class UISystem;
class ZoneRequirementsService;
class ZonesSystem;

/// What the buttons of a ZoneOfferWidget do.
class ZonePurchases : public Service
{
public:
    /// Pays for the next level and sends a builder. With too few of them idle it spends nothing, and offers to finish
    /// the construction that ends soonest for gems.
    void OnBuildButtonClick(TavrinZoneController& zone);
    /// Offers to finish its construction for gems.
    void OnCompleteButtonClick(TavrinZoneController& zone);
    /// Finishes that construction unless it has ended by itself, and starts the one that waited for its builder.
    void OnGemsSpendSuccess();
    /// The last offer of gems was made to free a builder.
    bool WasForBuilder() const;

private:
    void Inject(Container& container) override;
    void Build(TavrinZoneController& zone);
    TavrinZoneController* SoonestConstruction() const;

    BuildersService* _builders = nullptr;
    CurrencyService* _currency = nullptr;
    GemsPurchasePopupController* _gemsPopup = nullptr;
    SaveService* _save = nullptr;
    SoundService* _sounds = nullptr;
    ZoneRequirementsService* _requirements = nullptr;
    ZonesSystem* _zones = nullptr;

    Ref<TavrinZoneController> _waitingZone;
};

/// While a zone's menu is open the camera shows that zone above the sheet, and the main menu is away.
class ZoneFocus : public Service
{
public:
    /// Fills what the menu leaves free with the zone. The menu has its data, but need not show yet.
    void FocusOn(const TavrinZoneController& zone, Menu& menu);
    /// Gives back the main menu, unless a lesson holds it back, and the zoom that the player had before the first FocusOn.
    void Release();

private:
    void Inject(Container& container) override;
    void Frame();
    void KeepFramed();

    CameraService* _camera = nullptr;
    TavrinTutorialsHelper* _tutorials = nullptr;
    Ref<UISystem> _ui;
    Ref<TavrinZoneView> _view;
    Ref<Menu> _menu;

    bool _isFocused = false;
    float _originalZoomFactor = 0;
    float _framedAspect = 0;
    bool _framedWithRoof = false;
    Tween _zoomingBack;
};

/// Outlines a zone; one that is neither built nor begun shows as the ghost of its first level.
void SelectZoneChangeMaterial(TavrinZoneController& zone);
void DeselectZoneChangeMaterial(TavrinZoneController& zone);

void InstallZoneMenus(Container& container);
} // namespace Quendel
