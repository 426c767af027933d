#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class AccountingService;
class BackgroundParallax;
class BaseWidget;
class BinaryChoicePopupController;
class BuildersService;
class GameStaticModel;
class Localization;
class ManagersService;
class PurchasesService;
class ResourcesEffectsService;
class ScrollView;
class ShopBaseWidget;
class ShopMenuController;
class ShopSpinsTabWidget;
class SpinInfoPopupController;
class TavrinGachaSpinSystem;
class TeacherGachaMenuController;
struct InAppData;
struct TavrinGachaSpinStaticModel;

/// Every offer of the game in one list of sections. The offers are the widgets of ShopWidgets.h, as many as its
/// template holds.
class ShopMenu : public MenuView<ShopMenuController>
{
public:
    /// A section without an offer goes, with its tab, and doesn't come back in this start.
    void Refresh();
    void RefreshSpinWidget();

    /// Brings it into the middle of the list; if the menu is not up yet, as soon as it is.
    void ScrollToTarget(RectTransform& target, bool instant = false);
    void FocusOnNoAds() { ScrollToTarget(*_noAdsContainer); }
    void FocusOnPacks();
    void FocusOnManagers();
    void FocusOnBuilders() { ScrollToTarget(*_builders.container); }
    void FocusOnGachas() { ScrollToTarget(*_gachas.container); }
    void FocusOnGems() { ScrollToTarget(*_gems.container); }

private:
    struct Section
    {
        Ref<RectTransform> container;
        Ref<Button> tab;
    };

    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void SubscribeToEventsInternal() override;
    void PreShow() override;
    void PostShow() override;
    void PostHide() override;
    void TickInternal(float deltaTime) override;

    static void RefreshTabVisibility(RectTransform& container, Button* tab);
    void ScrollToCenter(RectTransform& target);
    /// From the top down.
    std::vector<const Section*> ShownSections() const;
    const Section* SectionInView();
    void MarkTab(const Section* open);

    Ref<BackgroundParallax> _backgroundParallax;
    Ref<ScrollView> _scrollRect;
    Ref<ShopSpinsTabWidget> _shopSpinsTabWidget;
    Ref<RectTransform> _noAdsContainer;
    Section _packs, _gachas, _managers, _builders, _gems;

    std::vector<BaseWidget*> _shopElements;
    std::vector<ShopBaseWidget*> _shopBaseElements;
    Ref<RectTransform> _scrollTarget;
    Tween _scrolling;
    float _markedOffset = 0; // of the list, when the open tab was last marked
};

class ShopMenuController : public MenuController<ShopMenu>
{
public:
    /// Also while the shop is open, as from the header: `shop.ShowAt(&ShopMenu::FocusOnGems);`
    void ShowAt(void (ShopMenu::*focus)());

    void OnPurchaseInApp(const InAppData& inApp);
    void OnPurchaseSpin(const TavrinGachaSpinStaticModel& spin);
    void OnFreeVideoSpin(const TavrinGachaSpinStaticModel& spin);
    /// After a purchase that has failed, here or on another screen.
    void ShowErrorPopup(bool isPaidFor, std::string_view buttonKey = "UI_RETURN");

private:
    void Inject(Container& container) override;
    void SubscribeToEventsInternal() override;
    void OnPurchased(const std::string& packId);
    void ShowMustWaitPopup();

    AccountingService* _accounting = nullptr;
    BinaryChoicePopupController* _errorPopup = nullptr;
    BuildersService* _builders = nullptr;
    GameStaticModel* _staticModel = nullptr;
    Localization* _texts = nullptr;
    ManagersService* _managers = nullptr;
    PurchasesService* _purchases = nullptr;
    ResourcesEffectsService* _effects = nullptr;
    SpinInfoPopupController* _spinInfo = nullptr;
    TavrinGachaSpinSystem* _gachaSystem = nullptr;
    TeacherGachaMenuController* _reveal = nullptr;

    bool _isLaunching = false; // a free spin, whose button stays until the server has answered
};
} // namespace Quendel
