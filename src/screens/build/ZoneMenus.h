#pragma once

#include "engine/objects/Service.h"
#include "engine/time/Tweens.h"

// What the build menu and the zone menu share.

namespace Quendel
{
class CameraService;
class ConstructionService;
class GemsPurchasePopupController;
class Menu;
class SaveService;
class SoundService;
class TavrinTutorialsHelper;
class TavrinZoneController;
class TavrinZoneView;
class UISystem;

/// What the buttons of a ZoneOfferWidget do.
class ZonePurchases : public Service
{
public:
    /// Buys its next level. With too few builders idle it offers to finish the construction that ends soonest for gems.
    void OnBuildButtonClick(TavrinZoneController& zone);
    /// Offers to finish its construction for gems.
    void OnCompleteButtonClick(TavrinZoneController& zone);
    /// Finishes that construction unless it has ended by itself, and starts the one that waited for its builder.
    void OnGemsSpendSuccess();
    /// The last offer of gems was made to free a builder.
    bool WasForBuilder() const;

private:
    void Inject(Container& container) override;

    ConstructionService* _construction = nullptr;
    GemsPurchasePopupController* _gemsPopup = nullptr;
    SaveService* _save = nullptr;
    SoundService* _sounds = nullptr;

    Ref<TavrinZoneController> _waitingZone;
};

/// While a zone's menu is open the camera shows that zone above the sheet, and the main menu is away.
class ZoneFocus : public Service
{
public:
    /// Fills what the menu leaves free with the zone. The menu has its data, but need not show yet.
    void FocusOn(const TavrinZoneController& zone, Menu& menu);
    /// Gives back the main menu, unless a lesson holds it back, and the zoom that the player had before the first
    /// FocusOn.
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
